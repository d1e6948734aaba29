/*
 * Takes the reward's state from the navigation context before the screen shows, hands it to the
 * derived screen, and on closing goes to the next view named in it, or back if there is none.
 */
#include "Screens/Rewards/BaseRewardSlice.h"

#include "Engine/Content/MayBeNone.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

void BaseRewardSlice::PrepareShow() {
    Slice::PrepareShow();
    Common::Raise(_stopAllGameAudio);
    if (auto state = NavigationContext()->TryGet<RewardSliceStateInfo>()) {
        // Stored before SetData runs, so an override can already read the member.
        _stateInfo = std::move(state);
        SetData(_stateInfo);
    }
}

void BaseRewardSlice::CloseView() {
    const auto state = _stateInfo;  // leaving may end this screen
    if (state && state->NextView)
        state->NextView->NavigateToHere(true, true);
    else
        UIManager::Instance()->NavigationManager().GoBack();
    // Runs after the navigation, and needs only the local copy.
    if (state && state->CloseCallback)
        state->CloseCallback();
}

void Describe(Engine::TypeBuilder<BaseRewardSlice>& type) {
    type.Base<Slice>().Field<&BaseRewardSlice::_stopAllGameAudio>(Engine::MayBeNone());
}
static const Engine::Described<BaseRewardSlice> baseRewardSlice;

}  // namespace QARVO::Dunrail
