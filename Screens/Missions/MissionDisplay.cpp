#include "Screens/Missions/MissionDisplay.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Platform/Format.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Goals/MissionsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Missions/MissionText.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "UI/Readouts/ProgressBar.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

std::string GetMissionDescription(const Meta::MissionEntry& mission, std::string_view color) {
    const std::string key = Engine::Format("missions.{0}_{1}.description", mission.Target, mission.Condition);
    std::string goal = LocalizationHelper::ToFormattedNumber(mission.Goal);
    if (!color.empty())
        goal = "<color=" + std::string(color) + ">" + goal + "</color>";
    const std::string text = LocalizationHelper::GetString(key);
    const std::size_t place = text.find("{0}");
    return place == std::string::npos ? text : std::string(text).replace(place, 3, goal);
}

void MissionDisplay::OnEnabled() {
    _progress =
        AppManagers::Missions().OnMissionProgressUpdated.Subscribe({this, [this](const Mission& mission) {
                                                                        if (mission == _activeMission)
                                                                            Refresh();
                                                                    }});
    Refresh();
}

void MissionDisplay::InitializeDisplay(const Mission& mission) {
    if (!mission)
        return;
    _activeMission = mission;
    _missionDescription->SetText(GetMissionDescription(*mission, _missionTargetColor));
    Refresh();
}
void MissionDisplay::Refresh() {
    if (!_activeMission)
        return;
    const Meta::MissionEntry& mission = *_activeMission;
    _missionProgressBar->SetValueNormalized(mission.NormalizedProgress());
    _missionProgressBar->UpdateVisuals(true);
    _missionProgressText->SetText(LocalizationHelper::ToFormattedNumber(mission.Progress));
    _inProgressGroup->SetActive(!mission.Completed);
    _completedGroup->SetActive(mission.Completed);
    _missionCompletePriceDisplay->SetText(
        LocalizationHelper::ToFormattedNumber(AppManagers::Missions().GetMissionSkipCost().Value));
}

void MissionDisplay::PurchaseMissionComplete() {
    if (!_activeMission || _activeMission->Completed)
        return;
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    const Meta::Currency cost = AppManagers::Missions().GetMissionSkipCost();
    if (!wallet.CanAfford(cost)) {
        _notEnoughCurrencySystem->Show(cost.CurrencyType, cost.Value - wallet.GetCurrency(cost.CurrencyType),
                                       [system = _notEnoughCurrencySystem](bool) { system->Dismiss(true); });
        return;
    }
    // Or else the price would count for a mission that wants coins to be spent.
    const bool isForSpending = _activeMission->Target == Meta::MissionTarget::SpendCoins;
    wallet.RemoveCurrency(cost.CurrencyType, cost.Value,
                          isForSpending ? Meta::RewardOrigin::MissionSkip : Meta::RewardOrigin::Default);
    AppManagers::Missions().SetMissionAsPurchased(_activeMission);
    _missionSkipped->Raise();
}

void Describe(Engine::TypeBuilder<MissionDisplay>& type) {
    using Self = MissionDisplay;
    type.Base<Engine::Component>()
        .Field("_missionDescription", &Self::_missionDescription)
        .Field("_missionTargetColor", &Self::_missionTargetColor)
        .Field("_missionProgressBar", &Self::_missionProgressBar)
        .Field("_missionProgressText", &Self::_missionProgressText)
        .Field("_inProgressGroup", &Self::_inProgressGroup)
        .Field("_completedGroup", &Self::_completedGroup)
        .Field("_missionCompletePriceDisplay", &Self::_missionCompletePriceDisplay)
        .Field("_missionSkipped", &Self::_missionSkipped)
        .Field("_notEnoughCurrencySystem", &Self::_notEnoughCurrencySystem)
        .Operation("PurchaseMissionComplete", &Self::PurchaseMissionComplete);
}
static const Engine::Described<MissionDisplay> missionDisplay;

}  // namespace QARVO::Dunrail
