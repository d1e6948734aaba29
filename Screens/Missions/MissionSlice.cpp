/*
 * Ties the missions and the awards to the showing and hiding of one tabbed screen.
 */
#include "Screens/Missions/MissionSlice.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Screens/Missions/AchievementsStatusOverview.h"
#include "Screens/Missions/MissionStatusOverview.h"

namespace QARVO::Dunrail {

void MissionSlice::PrepareShow() {
    TabbedSlice::PrepareShow();
    _missionStatusOverview->PrepareShow();
    // Called once by hand, since the subscription below reports later changes only.
    _achievementStatusOverview->UpdateAchievements();
    _achievements = Meta::AppManagers::Achievements().AchievementsUpdated.Subscribe(
        {this, [this] { _achievementStatusOverview->UpdateAchievements(); }});
}
void MissionSlice::UpdateContext() {
    TabbedSlice::UpdateContext();
    // Sorts the awards already held and does not fetch them again.
    _achievementStatusOverview->RefreshElements();
}
void MissionSlice::PrepareHide() {
    TabbedSlice::PrepareHide();
    _missionStatusOverview->PrepareHide();
    // A hidden screen must not go on rebuilding its list; PrepareShow subscribes anew.
    _achievements.End();
}

void Describe(Engine::TypeBuilder<MissionSlice>& type) {
    type.Base<TabbedSlice>()
        .Field<&MissionSlice::_missionStatusOverview>()
        .Field<&MissionSlice::_achievementStatusOverview>();
}
static const Engine::Described<MissionSlice> missionSlice;

}  // namespace QARVO::Dunrail
