#include "Screens/Missions/MissionStatusOverview.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Missions/MissionDisplay.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void MissionStatusOverview::PrepareShow() {
    using Self = MissionStatusOverview;
    _subscriptions.clear();
    _subscriptions.push_back(
        AppManagers::Missions().OnActiveMissionSetUpdated.Subscribe({this, &Self::UpdateOnActiveMissions}));
    _subscriptions.push_back(
        AppManagers::ScoreMultiplier().OnScoreMultiplierUpdated.Subscribe({this, &Self::UpdateMultiplier}));
    UpdateOnActiveMissions();
    UpdateMultiplier();
}

void MissionStatusOverview::UpdateOnActiveMissions() {
    const Meta::MissionsModel& missions = Meta::ProfileManager::Current()->Missions;
    _missionSetText->SetText(LocalizationHelper::GetString("ui.missions.missionSet") + " " +
                             std::to_string(missions.CurrentMissionSet + 1));
    for (std::size_t i = 0; i < std::min(_missionDisplays.size(), missions.ActiveMissions.size()); ++i)
        _missionDisplays[i]->InitializeDisplay(missions.ActiveMissions[i]);
}
void MissionStatusOverview::UpdateMultiplier() {
    const auto& multiplier = AppManagers::ScoreMultiplier();
    _currentMultiplierText->SetText("x" + std::to_string(multiplier.MissionSetMultiplier()) + " / " +
                                    std::to_string(multiplier.MaxMissionMultiplier()));
}

void Describe(Engine::TypeBuilder<MissionStatusOverview>& type) {
    type.Base<TabbedPanel>()
        .Field("_missionSetText", &MissionStatusOverview::_missionSetText)
        .Field("_currentMultiplierText", &MissionStatusOverview::_currentMultiplierText)
        .Field("_missionDisplays", &MissionStatusOverview::_missionDisplays);
}
static const Engine::Described<MissionStatusOverview> missionStatusOverview;

}  // namespace QARVO::Dunrail
