/*
 * Keeps the sorted list of awards and serves it to a recycling scroll list. UpdateAchievements
 * fetches the awards anew and hands the list over, while OnEnabled and RefreshElements just sort
 * again what is there. The scroll list then asks back through the provider methods for the count,
 * the parent, a template and the filling of each row. A row reports a press on its collect button
 * to CollectReward, which opens the reward view.
 */
#include "Screens/Missions/AchievementsStatusOverview.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Accounts/AuthProvider.h"
#include "Backend/Accounts/AuthSocialIntegration.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Screens/Missions/AchievementWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Settings/ConnectSocialProviderWidget.h"
#include "Screens/StateInfos.h"
#include "UI/Lists/UIRecycleScrolling.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void AchievementsStatusOverview::OnEnabled() {
    TabbedPanel::OnEnabled();
    RefreshAchievements(true);
}
void AchievementsStatusOverview::UpdateAchievements() {
    _achievements = AppManagers::Achievements().AllAchievements();
    // Awards that need Facebook could not be done where it is not allowed, so they are left out.
    // The list is this object's own vector, and the manager's stays whole.
    if (!AppManagers::Auth().SocialIntegration().IsProviderAllowed(Auth::Meta::AuthProvider::Facebook))
        std::erase_if(_achievements, [](const Award& each) { return each->RequiresFacebook(); });
    // False, because NotifyNewData below already tells the scroll list, and the provider has to be
    // set before that.
    RefreshAchievements(false);
    _recycleScrolling->SetProvider(*this);  // this may come before the tab was ever open
    _recycleScrolling->NotifyNewData(true);
}
void AchievementsStatusOverview::RefreshAchievements(bool refreshExisting) {
    // Before the sort, so that the comparison and the bars of the rows work with fresh ratios.
    AppManagers::Achievements().RefreshProgressRatios();
    std::ranges::sort(_achievements, [](const Award& a, const Award& b) { return a->CompareTo(*b) < 0; });
    if (refreshExisting)
        _recycleScrolling->NotifyDataReordered();
}
void AchievementsStatusOverview::RefreshElements() {
    if (_connectToFacebookWidget)
        _connectToFacebookWidget->RefreshState();
    RefreshAchievements(true);
}

void AchievementsStatusOverview::CollectReward(const Award& achievement) {
    if (!achievement->NextReward)
        return;
    // A copy, so that setting the origin does not change the award's own reward. The award travels
    // along in the state, for the reward view to know what is being collected.
    Meta::Data::RewardItemData reward = *achievement->NextReward;
    reward.RewardOrigin = Meta::RewardOrigin::Achievement;
    auto state = std::make_shared<AchievementRewardStateInfo>();
    state->Achievement = achievement;
    _rewardViewSystem->ShowRewardView(reward, RewardPlacement::AchievementsScreen, {}, state);
}

// The list

int AchievementsStatusOverview::GetNumberOfChildren(UIRecycleScrolling&) {
    return static_cast<int>(_achievements.size());
}
Engine::Transform* AchievementsStatusOverview::GetElementParent(UIRecycleScrolling&, int) { return _content.Get(); }
// Both templates are AchievementWidgets, and BuildElement depends on it: its cast to a reference
// throws std::bad_cast for another kind of row.
Engine::Ref<UIRecycleScrollingElement> AchievementsStatusOverview::GetElementTemplate(UIRecycleScrolling&, int index) {
    if (_achievements[index]->IsTrophy())
        return _awardSet;
    return _award;
}
void AchievementsStatusOverview::BuildElement(UIRecycleScrollingElement& element, int index) {
    auto& row = dynamic_cast<AchievementWidget&>(element);
    // Set at each build and before the award. The callback holds this object by a bare pointer, so
    // the overview has to outlive its rows' use of it.
    row.OnAchievementCollected = [this](const Award& achievement) { CollectReward(achievement); };
    row.BuildAchievement(_achievements[index], _renderCamera);
}

void Describe(Engine::TypeBuilder<AchievementsStatusOverview>& type) {
    using Engine::MayBeNone;
    using Self = AchievementsStatusOverview;
    type.Base<TabbedPanel>()
        .Field<&Self::_connectToFacebookWidget>(MayBeNone())
        .Field<&Self::_renderCamera>(MayBeNone())
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_recycleScrolling>()
        .Field<&Self::_content>()
        .Field<&Self::_award>()
        .Field<&Self::_awardSet>();
}
static const Engine::Described<AchievementsStatusOverview> achievementsStatusOverview;

}  // namespace QARVO::Dunrail
