/*
 * Shows one mission with its text and progress, and offers to skip it for a film or for coins.
 * InitializeDisplay takes the mission, and the display then follows it through the progress event
 * for as long as it is enabled. InitalizeCompletionButtons picks one of the two ways, and a film
 * that fails falls back to coins. Both ways end in the missions manager, which may move on to
 * another set during the call, so they work on their own copy of the mission pointer.
 */
#include "Screens/Missions/MissionDisplay.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Math/ColorHelper.h"
#include "Meta/Goals/MissionsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Missions/MissionText.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PriceDisplay.h"
#include "UI/Readouts/ProgressBar.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

std::string GetMissionDescription(const Meta::MissionEntry& mission, std::string_view color) {
    const std::string kind = Engine::Format("missions.{0}_{1}.", mission.Target, mission.Condition);
    std::string goal = std::to_string(mission.Goal);
    if (!color.empty())
        goal = "<color=" + std::string(color) + ">" + goal + "</color>";
    // A goal of 1 first tries the text under "once", such as one that needs no number. If there is
    // none, the empty fallback leads on to the general description.
    std::string text = mission.Goal == 1 ? LocalizationHelper::GetStringWithFallback(kind + "once", "") : "";
    if (text.empty())
        text = LocalizationHelper::GetString(kind + "description");
    // Only the first {0} is replaced, by its 3 characters, and other braces stay as they are. A
    // text without it is returned unchanged.
    const std::size_t place = text.find("{0}");
    return place == std::string::npos ? text : std::string(text).replace(place, 3, goal);
}

void MissionDisplay::OnEnabled() {
    // Missions are compared by pointer, so news of another mission is passed over. OnDisabled ends
    // the subscription.
    _progress = AppManagers::Missions().OnMissionProgressUpdated.Subscribe({this, [this](const Mission& mission) {
                                                                                if (mission == _activeMission)
                                                                                    ShowProgress();
                                                                            }});
    // Catches up on progress made while the display was disabled and heard nothing.
    if (_activeMission)
        ShowProgress();
}

void MissionDisplay::InitializeDisplay(const Mission& mission) {
    // Without a mission the display stays as it was.
    if (!mission)
        return;
    _activeMission = mission;
    // Given as a function that owns its share of the mission and the color, so it can be called
    // later without reading this display. The # is added here because GetMissionDescription puts
    // the color into the tag as it is.
    _missionDescription->SetText([mission, color = "#" + Common::ColorHelper::ConvertToHTMLColor(_missionTargetColor)] {
        return GetMissionDescription(*mission, color);
    });
    InitalizeCompletionButtons();
    ShowProgress();
}
// Needs _activeMission to be set; both callers see to that. A goal of 0 shows an empty bar,
// without asking for the ratio.
void MissionDisplay::ShowProgress() {
    const Meta::MissionEntry& mission = *_activeMission;
    _missionProgressBar->SetValueNormalized(mission.Goal > 0 ? mission.NormalizedProgress() : 0.0f);
    _missionProgressBar->UpdateVisuals(true);
    _missionProgressText->SetText(LocalizationHelper::ToFormattedNumber(mission.Progress));
    _inProgressGroup->SetActive(!mission.Completed);
    _completedGroup->SetActive(mission.Completed);
}

// Missions done by a film

void MissionDisplay::InitalizeCompletionButtons() {
    const Meta::AdPlacementOptionsId id = Meta::AdPlacementOptionsId::SkipMissionID;
    const Meta::AdPlacementsManager& placements = AppManagers::AdPlacements();
    // A film needs a placement, a mission that allows it and a cap not yet reached. If one of them
    // is missing, coins are offered.
    const bool isFilmOffered = placements.GetAdPlacement(id) && _activeMission->ValidForAdsBasedCompletion &&
                               !placements.IsRewardedAdCapped(id);
    OfferSkip(isFilmOffered);
    // Hooks up the film button once. A later mission can use the same subscriptions, since
    // WatchAdMissionComplete reads _activeMission when the film ends.
    if (isFilmOffered && _film.empty())
        InitializeAdButton();
}
void MissionDisplay::OfferSkip(bool forFilm) {
    _watchAdMissionCompleteButton->SetActive(forFilm);
    _purchaseMissionCompleteButton->SetActive(!forFilm);
    // The price is set in both cases, so it is ready if a failed film brings up the coin button.
    _missionCompletePriceDisplay->SetPrice(AppManagers::Missions().GetMissionSkipCost(), false);
}
void MissionDisplay::InitializeAdButton() {
    using Self = MissionDisplay;
    // Subscribed before Initialize, so that an outcome reported during that call is not missed.
    _film.push_back(_watchAdsButton->OnWatchedAdSuccess.Subscribe({this, &Self::WatchAdMissionComplete}));
    _film.push_back(_watchAdsButton->OnWatchedAdFailure.Subscribe({this, &Self::HandleSkipWithAdsFailure}));
    _film.push_back(_watchAdsButton->OnAdRequestFailure.Subscribe({this, &Self::HandleSkipWithAdsFailure}));
    _watchAdsButton->Initialize(AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::SkipMissionID),
                                Ads::Services::RequestType::Single);
}
void MissionDisplay::DismissAdRequests() { _film.clear(); }

void MissionDisplay::WatchAdMissionComplete() {
    const Mission mission = _activeMission;  // its end may bring the next set
    Common::Raise(_skipMissionEvent);
    // Cleared before the manager is called: if that brings a new mission into this display, _film
    // is empty and the button can be hooked up afresh.
    DismissAdRequests();
    // The set is marked while it is still the current one, as completing the mission may bring the
    // next.
    AppManagers::Missions().SetMissionSetAsCompletedWithAds();
    AppManagers::Missions().SetMissionAsCompletedByAds(mission);
}
// Holds until the next InitializeDisplay, which decides again whether a film is offered.
void MissionDisplay::HandleSkipWithAdsFailure() { OfferSkip(false); }

// Missions done for coins

void MissionDisplay::PurchaseMissionComplete() {
    const Mission mission = _activeMission;  // paying for it may end the set, and bring the next one
    // A press that comes after the mission is done must not cost anything.
    if (!mission || mission->Completed)
        return;
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    const Meta::Currency cost = AppManagers::Missions().GetMissionSkipCost();
    if (!wallet.CanAfford(cost)) {
        // Asks for just the missing part: at a cost of 500 with 320 in the wallet, that is 180.
        // The callback holds the system and not this display, so it does not depend on the display
        // still being there.
        _notEnoughCurrencySystem->Show(cost.CurrencyType, cost.Value - wallet.GetCurrency(cost.CurrencyType),
                                       [system = _notEnoughCurrencySystem](bool) { system->Dismiss(true); });
        return;
    }
    // Or else the price would count for a mission that wants coins to be spent.
    const bool isForSpending = mission->Target == Meta::MissionTarget::SpendCoins;
    wallet.RemoveCurrency(cost.CurrencyType, cost.Value,
                          isForSpending ? Meta::RewardOrigin::MissionSkip : Meta::RewardOrigin::Default);
    AppManagers::Missions().SetMissionAsPurchased(mission);
    Common::Raise(_skipMissionEvent);
}

void Describe(Engine::TypeBuilder<MissionDisplay>& type) {
    using Self = MissionDisplay;
    // The coin button calls its operation by name from content. The film needs none, as it comes
    // in through the subscriptions.
    type.Base<Engine::Component>()
        .Field<&Self::_missionDescription>()
        .Field<&Self::_missionTargetColor>()
        .Field<&Self::_missionProgressBar>()
        .Field<&Self::_missionProgressText>()
        .Field<&Self::_inProgressGroup>()
        .Field<&Self::_completedGroup>()
        .Field<&Self::_watchAdMissionCompleteButton>()
        .Field<&Self::_watchAdsButton>()
        .Field<&Self::_purchaseMissionCompleteButton>()
        .Field<&Self::_missionCompletePriceDisplay>()
        .Field<&Self::_skipMissionEvent>()
        .Field<&Self::_notEnoughCurrencySystem>()
        .Operation("PurchaseMissionComplete", &Self::PurchaseMissionComplete);
}
static const Engine::Described<MissionDisplay> missionDisplay;

}  // namespace QARVO::Dunrail
