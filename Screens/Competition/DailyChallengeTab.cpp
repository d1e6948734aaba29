/*
 * Shows the player how the challenge of the day stands for him and lets him collect what the last
 * one left. UpdateVisuals first lets ChallengeManager bring its state up to date, then fills the
 * top part and picks one of four bottom panels. It runs when the tab is enabled, when newly
 * processed game data finds no active challenge, and after the rewards have been claimed. A group
 * update refreshes the player's picture alone. The subscriptions live from OnEnabled to
 * OnDisabled.
 */
#include "Screens/Competition/DailyChallengeTab.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Competition/ChallengeWidget.h"
#include "Screens/Rewards/FlyingCurrency.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Season/EventCoins.h"
#include "Screens/Settings/ProfileImageLoaderWidget.h"
#include "UI/Controls/Buttons.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

#include <algorithm>
#include <iterator>

namespace QARVO::Dunrail {

using Meta::AppManagers;

bool DailyChallengeTab::HasAvailableChallenge() {
    return AppManagers::Challenges().DoesPlayerQualify() && AppManagers::Challenges().IsChallengeAvailable();
}

void DailyChallengeTab::OnEnabled() {
    TabbedPanel::OnEnabled();
    // Subscribed before UpdateVisuals, so that a group that arrives while it runs still reaches
    // ShowPlayer.
    _group = AppManagers::Challenges().OnChallengeGroupUpdated.Subscribe({this, [this](const auto&) { ShowPlayer(); }});
    _newDay =
        Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &DailyChallengeTab::ShowNextWhenOver});
    UpdateVisuals();
    _claimAll = _claimAllButton->OnClick.Subscribe({this, &DailyChallengeTab::HandleClaimAllPressed});
}
void DailyChallengeTab::OnDisabled() {
    TabbedPanel::OnDisabled();
    AppManagers::Challenges().CancelRequests();
    _claimAll.End();
    _group.End();
    _newDay.End();
}
void DailyChallengeTab::OnUpdate() {
    // Set anew each frame while it is shown, since the end time moves on when another challenge
    // begins.
    if (_timeIndicator->Object().IsActive())
        _timeIndicator->SetTargetTime(AppManagers::Challenges().GetNextEndTime());
}
void DailyChallengeTab::ShowNextWhenOver() {
    // New game data leaves a running challenge and its ladder as they are.
    if (AppManagers::Challenges().HasActiveChallenge())
        return;
    AppManagers::Challenges().HandleMainScreenEntered();  // begins the next one, unless a prize of the last one waits
    UpdateVisuals();
}
void DailyChallengeTab::UpdateVisuals() {
    AppManagers::Challenges().HandleChallengeScreenEntered();  // first: it may start a challenge
    ShowTopUI();
    PickAndShowBottomUI();
}

void DailyChallengeTab::ShowTopUI() {
    const Meta::ChallengeManager& challenges = AppManagers::Challenges();
    const bool isAvailable = HasAvailableChallenge();
    const std::string city = AppManagers::Cities().GetFeaturedOrDefault();
    if (_eventCoinsMiniBar)
        _eventCoinsMiniBar->Init();
    // The city "rome" gives "icon_city_rome_01". Without a city no icon is requested and the
    // headline is blank; the headline is blank as well when no challenge is available.
    if (!city.empty())
        _cityIconLoader->Request("icon_city_" + city + "_01");
    _cityHeadline->SetText(isAvailable && !city.empty() ? LocalizationHelper::GetCityName(city) : "");
    ShowPlayer();
    _headlineParent->SetActive(isAvailable);
    _playerScoreRoot->SetActive(isAvailable);
    _timeIndicator->Object().SetActive(isAvailable);
    // The values below belong to parts that have just been hidden, so they are left as they were.
    if (!isAvailable)
        return;
    _playerScore->SetText(LocalizationHelper::ToFormattedNumber(challenges.GetDefaultChallengeScore()));
    _timeIndicator->SetTargetTime(challenges.GetNextEndTime());
}

/// Among the competitors, who may still be on their way.
void DailyChallengeTab::ShowPlayer() {
    // Both the group and its Me can be missing. The picture stays hidden until both are there, and
    // a later group update calls this again.
    const auto& group = AppManagers::Challenges().LatestChallengeGroup;
    const bool isKnown = HasAvailableChallenge() && group && group->Me;
    _mainUserProfileWidget->Object().SetActive(isKnown);
    if (isKnown)
        _mainUserProfileWidget->SetData(group->Me, ProfileImageSize::Big, true);
}

void DailyChallengeTab::PickAndShowBottomUI() {
    // All four go off first and each way out below turns on exactly one, so no panel from an
    // earlier state stays behind. The order of the checks decides: a multiplier that is too low
    // hides even unclaimed rewards, and those come before the plain notice that there is no
    // challenge.
    for (const auto& each : {_noCurrentChallengeUI, _notEnoughModifierUI, _challengeUI, _claimAllRewardsUI})
        each->SetActive(false);
    const Meta::ChallengeManager& challenges = AppManagers::Challenges();
    if (!challenges.DoesPlayerQualify()) {
        _notEnoughModifierUI->SetActive(true);
        const int minimum = challenges.MinimumMultiplier();
        _notEnoughModifierText->SetText(
            AppManagers::Localization().FormatString("ui.dailyChallenge.challengeLocked", minimum));
        return _notEnoughModifierIconText->SetText(Engine::Format("x{0}", minimum));
    }
    if (!challenges.HasActiveChallenge() && challenges.HasUnclaimedReward())
        return _claimAllRewardsUI->SetActive(true);
    const auto* const profile = Meta::ProfileManager::Current();
    // Without a profile there is no state, and the tab falls back to the notice that no challenge
    // is on.
    auto state = profile ? profile->Challenge.DefaultChallengeState() : nullptr;
    if (!challenges.IsChallengeAvailable() || !challenges.CurrentChallenge || !state)
        return _noCurrentChallengeUI->SetActive(true);
    _challengeUI->SetActive(true);
    // Handed over before DisplayChallenge, so that the widget has them when it builds the ladder.
    // Either may be none.
    _challengeWidget->PrizeCamera = _renderCamera;
    _challengeWidget->PrizeModels = _renderModelsRoot;
    _challengeWidget->DisplayChallenge(*challenges.CurrentChallenge, std::move(state));
}
void DailyChallengeTab::FlyCurrencies(const std::vector<Meta::Data::RewardItemData>& rewards) const {
    constexpr float spawnTime = 0.4f, flightTime = 0.9f;  // seconds, as from the ladder
    const auto& flights = UIManager::Instance()->FlyingCurrencyController();
    const Engine::Transform& from = _claimAllButton->GetTransform();
    const auto canvas = Engine::CanvasAbove(from);
    // Without a controller or a canvas nothing flies; the claim itself goes on, as it does not
    // depend on the flight.
    if (!flights || !canvas)
        return;
    for (const Meta::Data::RewardItemData& reward : rewards)
        if (reward.IsCurrency())
            flights->TriggerFlyingCurrency(reward.GetCurrencyType(), from, *canvas->ViewCamera(), reward.Value,
                                           spawnTime, flightTime);
}
void DailyChallengeTab::HandleClaimAllPressed() {
    Meta::ChallengeManager& challenges = AppManagers::Challenges();
    std::vector<Meta::Data::RewardItemData> rewards;  // taken now: SetupLocalChallenge below forgets them
    if (const auto state = Meta::ProfileManager::Current()->Challenge.DefaultChallengeState())
        for (int tier = 0; tier < std::ssize(state->RewardStates); ++tier)
            std::ranges::copy(challenges.GetClaimableRewardsForTier(tier), std::back_inserter(rewards));
    FlyCurrencies(rewards);
    challenges.SetupLocalChallenge();
    UpdateVisuals();
    // Currency is left to the flight, so what remains gets reward views: of 100 coins and an
    // outfit, the coins fly and the outfit is presented.
    std::erase_if(rewards, [](const auto& reward) { return reward.IsCurrency(); });
    _rewardViewSystem->ShowMultipleRewardViews(rewards, RewardPlacement::Default, {}, nullptr);
}

void Describe(Engine::TypeBuilder<DailyChallengeTab>& type) {
    using Self = DailyChallengeTab;
    // Three fields may be none: the mini bar is checked before use, while the camera and the model
    // root are just passed on to the ladder.
    type.Base<TabbedPanel>()
        .Field<&Self::_cityIconLoader>()
        .Field<&Self::_headlineParent>()
        .Field<&Self::_cityHeadline>()
        .Field<&Self::_timeIndicator>()
        .Field<&Self::_playerScore>()
        .Field<&Self::_playerScoreRoot>()
        .Field<&Self::_eventCoinsMiniBar>(Engine::MayBeNone())
        .Field<&Self::_noCurrentChallengeUI>()
        .Field<&Self::_notEnoughModifierUI>()
        .Field<&Self::_notEnoughModifierText>()
        .Field<&Self::_notEnoughModifierIconText>()
        .Field<&Self::_challengeUI>()
        .Field<&Self::_challengeWidget>()
        .Field<&Self::_claimAllRewardsUI>()
        .Field<&Self::_claimAllButton>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_mainUserProfileWidget>()
        .Field<&Self::_renderCamera>(Engine::MayBeNone())
        .Field<&Self::_renderModelsRoot>(Engine::MayBeNone());
}
static const Engine::Described<DailyChallengeTab> dailyChallengeTab;

}  // namespace QARVO::Dunrail
