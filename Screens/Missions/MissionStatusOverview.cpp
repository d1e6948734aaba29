/*
 * Fills the panel of the current mission set from the player's profile: its title, its reward, the
 * missions and the multiplier. PrepareShow subscribes and draws at once; events and a comparison
 * in OnUpdate redraw while the panel is open, and PrepareHide ends both. A filled _subscriptions
 * also serves as the mark that the panel is open, and _shown keeps the set last drawn, so that a
 * new set can be told from mere progress.
 */
#include "Screens/Missions/MissionStatusOverview.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Missions/MissionDisplay.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "UI/Controls/ButtonFocus.h"

#include <algorithm>
#include <utility>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void MissionStatusOverview::PrepareShow() {
    using Self = MissionStatusOverview;
    // A second PrepareShow without a PrepareHide between would otherwise handle each update twice.
    _subscriptions.clear();
    _subscriptions.push_back(
        AppManagers::Missions().OnActiveMissionSetUpdated.Subscribe({this, &Self::UpdateOnActiveMissions}));
    _subscriptions.push_back(
        AppManagers::ScoreMultiplier().OnScoreMultiplierUpdated.Subscribe({this, &Self::UpdateMultiplier}));
    // The events tell only of later changes, so the first drawing is done by hand.
    UpdateOnActiveMissions();
    UpdateMultiplier();
}
void MissionStatusOverview::PrepareHide() {
    for (const auto& display : _missionDisplays)
        display->TerminateDisplay();
    _subscriptions.clear();
}

/// The cloud may bring a later set while a run rests, and others hear of it only after the run. Nobody shall pay for
/// a mission that is gone.
void MissionStatusOverview::OnUpdate() {
    // The entries are compared as pointers: this notices a replaced mission, but not progress
    // within one, which comes by the event.
    if (!_subscriptions.empty() && _shown != Meta::ProfileManager::Current()->Missions.ActiveMissions)
        UpdateOnActiveMissions();
}
void MissionStatusOverview::UpdateOnActiveMissions() {
    const Meta::MissionsModel& missions = Meta::ProfileManager::Current()->Missions;
    // The exchange stores the new set and yields the old one, so focus is dropped when the set
    // differs and kept when only progress has changed.
    if (std::exchange(_shown, missions.ActiveMissions) != missions.ActiveMissions)
        ButtonFocus::LetGo();  // or a second Enter would pay for a mission that has just come
    // The index counts from zero: index 4 is shown as 5.
    _missionSetText->SetText([] {
        return LocalizationHelper::GetString(MissionSetKey) + " " +
               std::to_string(AppManagers::Missions().CurrentMissionSetIndex() + 1);
    });
    ShowReward();
    // The shorter of the two lists sets the limit, so neither is read past its end.
    for (std::size_t i = 0; i < std::min(_missionDisplays.size(), missions.ActiveMissions.size()); ++i)
        _missionDisplays[i]->InitializeDisplay(missions.ActiveMissions[i]);
    const auto completed = static_cast<std::size_t>(
        std::ranges::count_if(missions.ActiveMissions, [](const auto& mission) { return mission->Completed; }));
    // The marks show how many missions are done, not which. With three marks and only the last
    // mission completed, the first is on and the other two are off.
    for (std::size_t i = 0; i < _multiplierProgressOn.size(); ++i)
        _multiplierProgressOn[i]->SetActive(i < completed);
    for (std::size_t i = 0; i < _multiplierProgressOff.size(); ++i)
        _multiplierProgressOff[i]->SetActive(i >= completed);
}
void MissionStatusOverview::ShowReward() {
    // A null reward means that this set brings the story reward; one of the two is shown, never
    // both.
    const Meta::Data::RewardItemData* const reward = AppManagers::Missions().CurrentReward();
    for (const auto& part : _storyReward)
        part->SetActive(!reward);
    _repeatableReward->Object().SetActive(reward);
    if (reward)
        _repeatableReward->SetData(*reward, false, true);
}
void MissionStatusOverview::UpdateMultiplier() {
    const auto& multiplier = AppManagers::ScoreMultiplier();
    _currentMultiplierText->SetText(std::to_string(multiplier.MissionSetMultiplier()) + "/" +
                                    std::to_string(multiplier.MaxMissionMultiplier()));
}

// _shown and _subscriptions are left out, as they belong to the running panel and not to content.
void Describe(Engine::TypeBuilder<MissionStatusOverview>& type) {
    using Self = MissionStatusOverview;
    type.Base<TabbedPanel>()
        .Field<&Self::_multiplierProgressOff>()
        .Field<&Self::_multiplierProgressOn>()
        .Field<&Self::_currentMultiplierText>()
        .Field<&Self::_storyReward>()
        .Field<&Self::_repeatableReward>()
        .Field<&Self::_missionSetText>()
        .Field<&Self::_missionDisplays>();
}
static const Engine::Described<MissionStatusOverview> missionStatusOverview;

}  // namespace QARVO::Dunrail
