/*
 * Provides the steps with which derived views show a reward as a model and open its details in a
 * second view on top. PrepareForShowingReward locks the coin and key counters, and
 * DisplayRewardDetails unlocks them, so the one has to be followed by the other. In between,
 * CreateRewardModel puts a copy of the fitting template under the reward root. Close takes the
 * views off in order, the details first and this view last.
 */
#include "Screens/Rewards/RewardSlice.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Screens/Models/MenuBoard.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Season/EventCoins.h"
#include "UI/Controls/IntValueWidget.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Meta::Data::RewardType;

void RewardSlice::LockCounters(bool isLocked) {
    for (const auto& counter : {_currentCoinsText, _currentKeysText})
        isLocked ? counter->LockText() : counter->UnlockText();
}
void RewardSlice::PrepareForShowingReward() {
    // CreateRewardModel overwrites this reference without destroying what it held, so the last
    // model has to go first.
    Engine::Destroy(_rewardInstance);
    LockCounters(true);
}
void RewardSlice::ShowEventCoins(bool areGiven) {
    if (!_eventCoinsMiniBar)
        return;
    // The bar is switched off as well as on, so it does not stay from an earlier reward. Init runs
    // only when it is shown.
    _eventCoinsMiniBar->Object().SetActive(areGiven);
    if (areGiven)
        _eventCoinsMiniBar->Init();
}

// Gives a template that must not be changed or shown itself. A missing board template gives none
// silently; an unsupported kind is logged too.
RewardSlice::Model RewardSlice::GetRewardModel(const Reward& reward) const {
    switch (reward.Type) {
        case RewardType::Hoverboard:
            return _hoverboardContainerTemplate ? Engine::Ref(&_hoverboardContainerTemplate->Object()) : Model();
        case RewardType::Trophy:
            return _itemVisualsSystem->GetTrophyModel(reward.ID);
        case RewardType::Currency:
            return _itemVisualsSystem->GetCurrencyPackMenuModel(reward.GetCurrencyType(), reward.Value);
        default:
            UiLog().ErrorFormat("Unsupported reward format: {0}", reward.Type);
            return {};
    }
}
RewardSlice::Model RewardSlice::CreateRewardModel(const Reward& reward) {
    const Model model = GetRewardModel(reward);
    if (!model)
        return {};
    _rewardInstance = Engine::Ref(&Engine::Copy(*model, _rewardRoot.Get()));
    // All boards share one container template, so the copy has to be told which board and upgrade
    // to show. Other models have no such container and are ready as copied.
    if (const auto board = _rewardInstance->Find<MenuHoverboardContainer>())
        board->ShowHoverboard(reward.GetBoardUpgradeId().Board, reward.GetBoardUpgradeId().Upgrade);
    return _rewardInstance;
}

void RewardSlice::OnRewardDisplayed() {
    if (_stateInfo && _stateInfo->RewardDisplayedCallback)
        _stateInfo->RewardDisplayedCallback();
}
void RewardSlice::DisplayRewardDetails(const Reward& reward) {
    auto details = std::make_shared<RewardDetailsStateInfo>();
    details->Reward = reward;
    auto context = std::make_shared<Dunrail::NavigationContext>(_rewardDetailsView);
    context->Set(std::move(details));
    // The season's information travels on to the details only if this view was opened with it.
    if (auto hunt = NavigationContext()->TryGet<SeasonHuntRewardStateInfo>())
        context->Set(std::move(hunt));
    UIManager::Instance()->NavigationManager().NavigateTo(std::move(context));
    _onRewardDisplayed.Raise();
    // Undoes the lock from PrepareForShowingReward, after the details have been asked for and the
    // event raised.
    LockCounters(false);
}
void RewardSlice::CloseRewardDetails() {
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    // Without this test, GoBack would close whatever else is on top, possibly this view itself.
    if (navigation.CurrentView() == _rewardDetailsView)
        navigation.GoBack();
}
void RewardSlice::Close() {
    _isClosing = true;
    CloseRewardDetails();
    // The view is passed as a parameter, not captured: a coroutine keeps its parameters, while the
    // captures would be gone with the temporary lambda at the first wait.
    Engine::Start(*this, [](Engine::Ref<RewardSlice> self) -> Engine::Routine {
        NavigationManager& navigation = UIManager::Instance()->NavigationManager();
        const auto isReady = [&navigation] { return navigation.IsReadyForNavigation(); };
        co_await Engine::Until(isReady);
        // Whatever a quick finger has opened over this one meanwhile would be closed in its place.
        while (navigation.CurrentViewContext() != self->NavigationContext() &&
               navigation.Knows(self->NavigationContext())) {
            // With two views opened on top, this runs twice, waiting after each step until
            // navigation is ready again. The loop also ends once navigation no longer knows this
            // view, as going back could then never reach it.
            navigation.GoBack();
            co_await Engine::Until(isReady);
        }
        self->_isClosing = false;
        self->CloseView();
    }(Engine::Ref(this)));
}

void Describe(Engine::TypeBuilder<RewardSlice>& type) {
    // The two fields marked MayBeNone are tested before use; the others are used without a test
    // and have to be set.
    type.Base<BaseRewardSlice>()
        .Field<&RewardSlice::_rewardRoot>()
        .Field<&RewardSlice::_currentCoinsText>()
        .Field<&RewardSlice::_currentKeysText>()
        .Field<&RewardSlice::_eventCoinsMiniBar>(Engine::MayBeNone())
        .Field<&RewardSlice::_itemVisualsSystem>()
        .Field<&RewardSlice::_hoverboardContainerTemplate>(Engine::MayBeNone())
        .Field<&RewardSlice::_rewardDetailsView>()
        .Field<&RewardSlice::_onRewardDisplayed>();
}
static const Engine::Described<RewardSlice> rewardSlice;

}  // namespace QARVO::Dunrail
