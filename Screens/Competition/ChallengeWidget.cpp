/*
 * Builds a ladder of reward tiers and places players' faces on it by score. DisplayChallenge
 * stores the challenge and its state, and RefreshUI makes one rung for each tier with its own
 * score band. A group update lays out the ladder, deals the players to the rungs and spreads their
 * faces over columns. A tap on an unclaimed rung comes back through its callback to the ladder,
 * which claims the prize and refreshes that rung. The navigation context at the end picks the tab
 * to open by whether everything is claimed.
 */
#include "Screens/Competition/ChallengeWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/FlyingCurrency.h"
#include "Screens/Rewards/ModularRewardWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Settings/ProfileImageLoaderWidget.h"
#include "UI/Lists/ScrollListSnapping.h"
#include "UI/Navigation/TabbedSlice.h"
#include "UI/Navigation/UIManager.h"

#include <algorithm>
#include <array>
#include <limits>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::RewardState;

// Faces

void ChallengePlayerWidget::BuildWidget(Player player) {
    _player = std::move(player);
    _imageLoaderWidget->ReleaseImageLoad();
    _imageLoaderWidget->SetData(_player, _player->IsMe ? ProfileImageSize::Big : ProfileImageSize::Small, true);
    // The text function may be called after the face is gone, as faces are destroyed whenever
    // players are shown anew, so it tests its reference first.
    _nameText->SetText([self = Engine::Ref(this)] {
        return !self                 ? std::string()
               : self->_player->IsMe ? AppManagers::Localization().GetString("ui", "dailyChallenge", "myScore")
                                     : self->GetName();
    });
    _scoreText->SetText(LocalizationHelper::ToFormattedNumber(_player->Score));
    _tooltipRoot->SetActive(false);
}
void ChallengePlayerWidget::OnRemoved() {
    if (_imageLoaderWidget)
        _imageLoaderWidget->ReleaseImageLoad();
}
void ChallengePlayerWidget::ToggleTooltip() {
    // Read before the ladder hides all tooltips, this one included; otherwise a second tap would
    // open it again instead of closing it.
    const bool wasShown = _tooltipRoot->IsActive();
    if (const auto ladder = Object().Find<ChallengeWidget>(Engine::Scope::Parents))
        ladder->HideIndicatorTooltips();
    GetTransform().SetSiblingIndex(GetTransform().Parent()->ChildCount() - 1);  // over the faces beside it
    _tooltipRoot->SetActive(!wasShown);
}
void ChallengePlayerWidget::HideTooltip() { _tooltipRoot->SetActive(false); }
std::string ChallengePlayerWidget::GetName() const {
    return LocalizationHelper::GetPlayerName(_player->GetNameInMetaData());
}

// Rungs

std::vector<ChallengeBand> ChallengeBand::Of(const std::vector<float>& requirements) {
    // Bands join without gaps, each ending halfway to the next requirement, and the last ends at
    // twice its own. Requirements 100, 300 and 500 give 0 to 200, 200 to 400 and 400 to 1000. No
    // requirements give no bands.
    std::vector<ChallengeBand> bands;
    float from = 0.0f;
    for (std::size_t i = 0; i < requirements.size(); ++i) {
        const float own = requirements[i];
        const float to = i + 1 < requirements.size() ? (own + requirements[i + 1]) / 2.0f : 2.0f * own;
        bands.push_back({from, own, to});
        from = to;
    }
    return bands;
}
// The requirement always lies at half height, and each side of it is scaled on its own. In the
// band 200, 300, 400 a score of 250 gives 0.25, 300 gives 0.5 and 350 gives 0.75. Scores above the
// band stop at 1. If the band ends at its requirement, the upper half has no width, and the result
// is 1 without a division.
float ChallengeBand::GetRelativeYPosition(float score) const {
    return score < Requirement      ? (score - ScoreMin) / (Requirement - ScoreMin) * 0.5f
           : ScoreMax > Requirement ? std::min(1.0f, (score - Requirement) / (ScoreMax - Requirement)) * 0.5f + 0.5f
                                    : 1.0f;
}

void DailyChallengeTierWidget::Initialize(ChallengeWidget& owner, const Meta::Data::RewardTier& tier, RewardState state,
                                          Callback callback, int tierIndex, const ChallengeBand& band) {
    _owningWidget = Engine::Ref(&owner);
    _rewardTier = tier;
    _callback = std::move(callback);
    _tierIndex = tierIndex;
    _band = band;
    // RefreshState reads the owner and the tier, so it comes after they are stored.
    RefreshState(state);
}
void DailyChallengeTierWidget::RefreshState(RewardState state) {
    _rewardState = state;
    // The number of widgets is the limit: with three widgets and two rewards the third is hidden,
    // and rewards beyond the last widget aren't shown.
    for (std::size_t i = 0; i < _rewardWidgets.size(); ++i) {
        const bool hasReward = i < _rewardTier.Rewards.size();
        _rewardWidgets[i]->Object().SetActive(hasReward);
        if (!hasReward)
            continue;
        _rewardWidgets[i]->SetRenderElements(_owningWidget->PrizeCamera, _owningWidget->PrizeModels);
        _rewardWidgets[i]->SetData(AppManagers::Rewards().ForPlayer(_rewardTier.Rewards[i]));
    }
    const float required = AppManagers::Challenges().RequirementForTier(_rewardTier);
    _scoreRequiredText->SetText([required] { return LocalizationHelper::ShortenValue(Engine::NearestInt(required)); });
    // An unlocked rung has two backgrounds on: this one for the score, and the unclaimed or
    // claimed one.
    _unlockedScoreBackground->SetActive(state != RewardState::Locked);
    _lockedBackground->SetActive(state == RewardState::Locked);
    _unclaimedBackground->SetActive(state == RewardState::Unclaimed);
    _claimedBackground->SetActive(state == RewardState::Claimed);
    _tooltipText->SetText([required] {
        return AppManagers::Localization().FormatString(
            "ui.dailyChallenge.rewardDescription",
            LocalizationHelper::ToFormattedNumber(static_cast<std::int64_t>(Engine::Nearest(required))));
    });
    // A refresh also closes an open tooltip.
    _tooltipRoot->SetActive(false);
}
void DailyChallengeTierWidget::ButtonClicked() {
    // Read first, because the next call closes this rung's tooltip too, and a locked rung has to
    // toggle it.
    const bool wasExplained = _tooltipRoot->IsActive();
    _owningWidget->HideIndicatorTooltips();
    switch (_rewardState) {
        case RewardState::Locked:
            return SetTooltipStatus(!wasExplained);
        case RewardState::Claimed:
            return;
        case RewardState::Unclaimed:
            if (_claimRewardAudio)
                _claimRewardAudio->Raise();
            _callback(_tierIndex);
    }
}
void DailyChallengeTierWidget::SetTooltipStatus(bool isShown) {
    // This comes back to this method with false for every rung, which ends there. It must run
    // before the line below, or it would close the tooltip just opened.
    if (isShown)
        _owningWidget->HideIndicatorTooltips();
    _tooltipRoot->SetActive(isShown);
}

void DailyChallengeTierWidget::ShowPlayers(const Players& players) {
    ClearPlayers();
    // The height is only right once the layout is done, which is why the group handler lays out
    // everything before showing players.
    const float height = GetTransform().Rectangle()->OwnRect().Size().y;
    for (const auto& player : players) {
        ChallengePlayerWidget& marker = Engine::Copy(player->IsMe ? *_me : *_player, _playerIndicatorRoot.Get());
        marker.BuildWidget(player);
        // On a rung 200 high, a relative place of 0.25 puts the face at 50.
        const float place = height * _band.GetRelativeYPosition(static_cast<float>(player->Score));
        marker.GetTransform().SetLocalPosition({0.0f, place, 0.0f});
        PlayerIndicators.push_back(Engine::Ref(&marker.Object()));
    }
}
void DailyChallengeTierWidget::ClearPlayers() {
    // Faces are found by this list and not as children, because ShowPlayerIndicators moves them
    // all below the first rung's root.
    for (const auto& marker : std::exchange(PlayerIndicators, {}))
        Engine::Destroy(marker);
}
Engine::Transform& DailyChallengeTierWidget::GetRewardRootForCurrency(Meta::CurrencyType type) {
    const auto found = std::ranges::find_if(_rewardWidgets, [type](const auto& widget) {
        // Hidden widgets have no reward of this tier and are passed over; without a match the
        // flight starts from the rung itself.
        return widget->Object().IsActive() && widget->IsRewardCurrencyOfType(type);
    });
    return found == _rewardWidgets.end() ? GetTransform() : (*found)->GetTransform();
}

// The ladder

void ChallengeWidget::OnCreated() {
    // A camera set in content wins over the canvas's own.
    if (!_challengeUICamera)
        _challengeUICamera = Engine::CanvasAbove(GetTransform())->ViewCamera();
    _group = AppManagers::Challenges().OnChallengeGroupUpdated.Subscribe(
        {this, [this](const std::shared_ptr<Meta::ChallengeGroup>& group) {
             if (!group)
                 return;
             // Rung heights are needed to place the faces, so the layout can't wait.
             Engine::LayoutAllNow();
             ShowPlayerIndicators(group->Players);
         }});
}
void ChallengeWidget::OnEnabled() {
    auto* const profile = Meta::ProfileManager::Current();
    // Onboarding counts as shown the first time a qualifying player sees the ladder; the flag is
    // set before the notification is updated.
    if (!profile || !AppManagers::Challenges().DoesPlayerQualify() || profile->Challenge.OnboardingShown)
        return;
    profile->Challenge.SetOnboardingShown(true);
    AppManagers::Challenges().UpdateNewChallengeNotification();
}
void ChallengeWidget::DisplayChallenge(const Meta::Data::Challenge& challenge,
                                       std::shared_ptr<Meta::ChallengeState> state) {
    // Only the address is kept, so the challenge has to outlive its display here.
    _challenge = &challenge;
    _state = std::move(state);
    RefreshUI();
}
void ChallengeWidget::HideIndicatorTooltips() {
    for (const auto& tier : _tierWidgets) {
        tier->SetTooltipStatus(false);
        for (const auto& player : tier->PlayerIndicators)
            player->Find<ChallengePlayerWidget>()->HideTooltip();
    }
}

// Makes all rungs anew. The faces listed by the old rungs aren't carried over, so the new ones
// stay empty until ShowPlayerIndicators runs.
void ChallengeWidget::RefreshUI() {
    for (const auto& tier : std::exchange(_tierWidgets, {}))
        if (tier)
            Engine::Destroy(tier->Object());
    const auto& tiers = _challenge->RewardTiers;
    // The loop below reads one state for each tier by index, so it relies on there being at least
    // as many states as tiers.
    if (tiers.size() != _state->RewardStates.size()) {
        Engine::LogWarning(Engine::Format("Number of tiers {0} doesn't match reward states {1}", tiers.size(),
                                          _state->RewardStates.size()));
        AppManagers::Challenges().SetNumberOfRewardStates(static_cast<int>(tiers.size()));
    }
    std::vector<float> requirements;
    for (const Meta::Data::RewardTier& tier : tiers)
        requirements.push_back(AppManagers::Challenges().RequirementForTier(tier));
    const std::vector<ChallengeBand> bands = ChallengeBand::Of(requirements);

    Engine::Ref<DailyChallengeTierWidget> target;
    for (int i = 0; i < std::ssize(tiers); ++i) {
        const auto widget = Engine::Ref(&Engine::Copy(*_tier, _contentRoot.Get()));
        // Each rung goes in front of the earlier ones, so tiers 0, 1, 2 stand as 2, 1, 0 in the
        // scene, while _tierWidgets keeps the tier order.
        widget->GetTransform().SetSiblingIndex(0);  // the highest stands on top
        _tierWidgets.push_back(widget);
        // The first unclaimed tier is the one scrolled to.
        if (!target && _state->RewardStates[i] == RewardState::Unclaimed)
            target = widget;
        widget->Initialize(
            *this, tiers[i], _state->RewardStates[i], [this](int index) { HandleClaimRewardClicked(index); }, i,
            bands[i]);
    }
    // The hint is shown while at least one tier is locked.
    if (_howToReach)
        _howToReach->SetActive(std::ranges::find(_state->RewardStates, RewardState::Locked) !=
                               _state->RewardStates.end());
    // The scroll needs the final places of the new rungs.
    Engine::LayoutAllNow();
    if (target)
        _scrollSnapping->ScrollToElement(*target->GetTransform().Rectangle());
}

void ChallengeWidget::HandleClaimRewardClicked(int index) {
    Meta::ChallengeManager& challenges = AppManagers::Challenges();
    const auto tier = _tierWidgets.at(index);
    const auto& flights = UIManager::Instance()->FlyingCurrencyController();
    // The rewards are fetched and the flights started before the claim changes the tier's state.
    // Without a flight controller the claim goes on all the same.
    auto rewards = challenges.GetClaimableRewardsForTier(index);
    for (const Meta::Data::RewardItemData& reward : rewards)
        if (flights && reward.IsCurrency())
            flights->TriggerFlyingCurrency(reward.GetCurrencyType(),
                                           tier->GetRewardRootForCurrency(reward.GetCurrencyType()),
                                           *_challengeUICamera, reward.Value, _spawnTime, _flightTime);
    challenges.ClaimReward(index);
    // The state is read again after the claim, so the rung shows what the claim made of it.
    tier->RefreshState(_state->RewardStates.at(index));
    // Currency is left out of the reward views; the rest is shown there.
    std::erase_if(rewards, [](const auto& reward) { return reward.IsCurrency(); });
    _rewardViewSystem->ShowMultipleRewardViews(rewards, RewardPlacement::Default, {}, nullptr);
}

void ChallengeWidget::ShowPlayerIndicators(const DailyChallengeTierWidget::Players& players) {
    // Players leave this list as soon as a rung takes them, so nobody stands on two rungs.
    DailyChallengeTierWidget::Players remaining = players;
    for (const auto& tier : _tierWidgets) {
        const bool isLast = tier == _tierWidgets.back();
        DailyChallengeTierWidget::Players here;
        std::erase_if(remaining, [&](const auto& player) {
            // The last rung takes whoever is left. With a last band up to 1000, a score of 1500
            // still gets a face, at the top of that rung.
            const bool isHere = isLast || tier->Band().Contains(static_cast<float>(player->Score));
            if (isHere)
                here.push_back(player);
            return isHere;
        });
        tier->ShowPlayers(here);
    }
    if (_tierWidgets.empty())
        return;
    // The first rung is the last sibling, so what is below it is drawn over the other rungs.
    Engine::Transform* const front = _tierWidgets.front()->PlayerIndicatorRoot().Get();  // above all rungs
    std::vector<Engine::Transform*> faces;
    for (const auto& tier : _tierWidgets)
        for (const auto& marker : tier->PlayerIndicators) {
            // Keeping the world position leaves each face at its height while giving all of them
            // one common origin, which PutSideBySide needs to compare them.
            marker->GetTransform().SetParent(front, true);
            faces.push_back(&marker->GetTransform());
        }
    PutSideBySide(faces);
}
// Goes through the faces from the bottom up and gives each the first column that is free at its
// height. Faces at 0, 40 and 60 take columns 0, 1 and 2, which are then free from 88, 128 and 148.
// One at 80 fits nowhere, so it goes to the column that frees up lowest and is raised to 88.
void ChallengeWidget::PutSideBySide(std::vector<Engine::Transform*> faces) {
    constexpr float size = 88.0f;
    std::array<float, 3> free{};  // the lowest free place of each column, from the rail to the left
    // The lowest float makes every column free at first, even for negative heights.
    free.fill(std::numeric_limits<float>::lowest());
    // The sort is stable, so faces of equal height keep their order from one call to the next.
    std::ranges::stable_sort(faces, {}, [](const Engine::Transform* face) { return face->LocalPosition().y; });
    for (Engine::Transform* const face : faces) {
        const float height = face->LocalPosition().y;
        auto column = std::ranges::find_if(free, [height](float lowest) { return lowest <= height; });
        if (column == free.end())
            column = std::ranges::min_element(free);
        const float place = std::max(height, *column);
        face->SetLocalPosition({-size * static_cast<float>(column - free.begin()), place, 0.0f});
        *column = place + size;
    }
}

std::shared_ptr<StateInfo> ChallengeNavigationContext::GetStateInfo() {
    const auto* const profile = Meta::ProfileManager::Current();
    const auto challenge = profile ? profile->Challenge.DefaultChallengeState() : nullptr;
    // Without a profile or challenge nothing counts as done and the challenge tab opens. A state
    // with no tiers counts as done, since all_of is true for an empty list.
    const bool isDone = challenge && std::ranges::all_of(challenge->RewardStates, [](RewardState state) {
                            return state == RewardState::Claimed;
                        });
    auto state = std::make_shared<TabbedSliceStateInfo>();
    state->SelectedIndex = isDone ? _eventIndex : _challengeIndex;
    return state;
}

void Describe(Engine::TypeBuilder<ChallengePlayerWidget>& type) {
    using Self = ChallengePlayerWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_imageLoaderWidget>()
        .Field<&Self::_nameText>()
        .Field<&Self::_scoreText>()
        .Field<&Self::_tooltipRoot>()
        .Operation("ToggleTooltip", &Self::ToggleTooltip);
}
void Describe(Engine::TypeBuilder<DailyChallengeTierWidget>& type) {
    using Self = DailyChallengeTierWidget;
    // Only the claim sound may be none, as ButtonClicked tests it; the other fields are used
    // untested.
    type.Base<Engine::Component>()
        .Field<&Self::_scoreRequiredText>()
        .Field<&Self::_lockedBackground>()
        .Field<&Self::_unclaimedBackground>()
        .Field<&Self::_claimedBackground>()
        .Field<&Self::_unlockedScoreBackground>()
        .Field<&Self::_rewardWidgets>()
        .Field<&Self::_tooltipRoot>()
        .Field<&Self::_tooltipText>()
        .Field<&Self::_player>()
        .Field<&Self::_me>()
        .Field<&Self::_playerIndicatorRoot>()
        .Field<&Self::_claimRewardAudio>(Engine::MayBeNone())
        .Operation("ButtonClicked", &Self::ButtonClicked);
}
void Describe(Engine::TypeBuilder<ChallengeWidget>& type) {
    using Self = ChallengeWidget;
    // The camera may be none because OnCreated then takes that of the canvas above.
    type.Base<Engine::Component>()
        .Field<&Self::_contentRoot>()
        .Field<&Self::_tier>()
        .Field<&Self::_challengeUICamera>(Engine::MayBeNone())
        .Field<&Self::_scrollSnapping>()
        .Field<&Self::_howToReach>(Engine::MayBeNone())
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_flightTime>()
        .Field<&Self::_spawnTime>()
        .Operation("HideIndicatorTooltips", &Self::HideIndicatorTooltips);
}
void Describe(Engine::TypeBuilder<ChallengeNavigationContext>& type) {
    type.Base<DefaultNavigationContextBase>()
        .Field<&ChallengeNavigationContext::_challengeIndex>()
        .Field<&ChallengeNavigationContext::_eventIndex>();
}
static const Engine::Described<ChallengePlayerWidget> challengePlayerWidget;
static const Engine::Described<DailyChallengeTierWidget> dailyChallengeTierWidget;
static const Engine::Described<ChallengeWidget> challengeWidget;
static const Engine::Described<ChallengeNavigationContext> challengeNavigationContext;

}  // namespace QARVO::Dunrail
