/*
 * Tells the player what a reward is, in three labels and a progress display for tokens, and offers
 * more of it for watching an ad. PrepareShow reads the reward from the navigation context and
 * shows it at once or has Climb count it up; both ways end in ShowRewardDetails, which picks the
 * texts by kind. A watched ad arrives in HandleRewardedAdSuccess, which pays the extra amount and
 * counts on from the old one. PrepareHide ends the subscription and the tween, since both call
 * back into this slice.
 */
#include "Screens/Rewards/RewardDetailsSlice.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/StateInfos.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::CurrencyType;
using Meta::Data::RewardType;

void RewardDetailsSlice::PrepareShow() {
    Slice::PrepareShow();
    // Without this state the labels and the ad control stay as they were.
    if (const auto state = NavigationContext()->TryGet<RewardDetailsStateInfo>()) {
        if (state->Reward.Type == RewardType::Currency && state->Reward.Value >= LeastWorthCounting)
            Climb(state->Reward, 0, state->Reward.Value);
        else
            ShowRewardDetails(state->Reward);
        OfferMore(state->Reward);
    }
    _seasonHuntTitle->SetActive(NavigationContext()->TryGet<SeasonHuntRewardStateInfo>() != nullptr);
}
void RewardDetailsSlice::PrepareHide() {
    Slice::PrepareHide();
    Common::Raise(_stopAllGameAudio);
    _watched.End();
    _growth.Kill();
}

void RewardDetailsSlice::OfferMore(const Meta::Data::RewardItemData& reward) {
    // Returns before subscribing, so no ad can pay out for a trophy or for a reward with too small
    // a multiplier.
    if (reward.Multiplier < MinimumMultiplier || reward.Type == RewardType::Trophy)
        return _adWatchingControl->SetVisualsActive(false);
    // Placements are counted from zero at the smallest multiplier: if that were 2, a multiplier of
    // 3 would ask for number 1.
    _adWatchingControl->Initialize(
        AppManagers::AdPlacements().GetAdPlacementForMultiplier(reward.Multiplier - MinimumMultiplier));
    _watched = _adWatchingControl->OnAdWatchedSuccess.Subscribe({this, &RewardDetailsSlice::HandleRewardedAdSuccess});
}
/// He has the reward itself already.
void RewardDetailsSlice::HandleRewardedAdSuccess(const Meta::Data::RewardItemData& reward) {
    // Pays only what is missing. For 50 with a multiplier of 3 that is (3 - 1) * 50 = 100, and its
    // own multiplier is 1, so that it isn't multiplied again.
    Meta::Data::RewardItemData more{reward.Type, reward.ID, (reward.Multiplier - 1) * reward.Value, 1};
    // Comes before Climb, because ShowToken reads the wallet when Climb writes the first amount.
    AppManagers::Rewards().AddRewardToWallet(&more, Meta::RewardOrigin::BoxDuplication);
    // For 50 times 3 the label climbs from 50 to 150 under the header "50 x3". Other kinds are
    // paid too, but their texts stay.
    if (reward.Type == RewardType::Currency)
        Climb(reward, reward.Value, reward.Multiplier * reward.Value,
              LocalizationHelper::ToFormattedNumber(reward.Value) + " x" + std::to_string(reward.Multiplier));
    Common::Raise(_onRewardMultiplied);
    Common::Raise(_playMultiplierAudioEvent);
}

void RewardDetailsSlice::Climb(const Meta::Data::RewardItemData& reward, int from, int to, const std::string& header) {
    // Captures copies, since the tween goes on calling this after Climb has returned and its
    // parameters are gone.
    const auto show = [this, reward, from, to, header](float share) {
        Meta::Data::RewardItemData shown = reward;
        // From 50 to 150, a share of 0.25 gives 75 and a share of 1 ends on 150.
        shown.Value = from + Engine::NearestInt(share * static_cast<float>(to - from));
        ShowRewardDetails(shown);
        if (header.empty())
            return;
        // Has to follow ShowRewardDetails, which writes the header anew at each step and would
        // hide this one or replace it.
        _rewardHeaderText->Object().SetActive(true);
        _rewardHeaderText->SetText(header);
    };
    // Writes the starting amount at once, so the labels don't show old text until the tween's
    // first step.
    show(0.0f);
    _growth = Engine::StartTween(*this, SecondsOfGrowth, {}, show);
}

/// What is empty hides.
void RewardDetailsSlice::Write(const std::string& header, const std::string& text, const std::string& subtitle) {
    const auto put = [](const Engine::Ref<Engine::TextLabel>& label, const std::string& line) {
        // Switches the whole label object off or on, so whoever fills a label later without Write
        // must switch it on, as ShowToken does.
        label->Object().SetActive(!line.empty());
        label->SetText(line);
    };
    put(_rewardHeaderText, header);
    put(_rewardText, text);
    put(_rewardSubtitleText, subtitle);
}
void RewardDetailsSlice::ShowRewardDetails(const Meta::Data::RewardItemData& reward) {
    // Off first for every kind, so a token's progress can't stay under another reward. ShowToken
    // switches it on again.
    _tokenProgressDisplay->Object().SetActive(false);
    switch (reward.Type) {
        case RewardType::Currency:
            return ShowCurrency(reward);
        case RewardType::Trophy:
            return Write(LocalizationHelper::GetString("ui.rewardDetails.trophy"),
                         LocalizationHelper::GetTrophyName(reward.ID), "");
        case RewardType::Hoverboard:
            return Write(LocalizationHelper::GetString("ui.boards.youUnlocked"),
                         LocalizationHelper::GetBoardName(reward.GetBoardUpgradeId().Board), "");
        default:
            // Clears all three labels, so nothing remains of a reward shown before.
            Write("", "", "");
    }
}
void RewardDetailsSlice::ShowCurrency(const Meta::Data::RewardItemData& reward) {
    const CurrencyType type = reward.GetCurrencyType();
    // Event coins use all three labels and return here, before the token check.
    if (type == CurrencyType::EventCoins)
        return Write(LocalizationHelper::GetCityName(AppManagers::Cities().GetFeaturedOrDefault()),
                     AppManagers::Localization().FormatString("ui.eventCoins.amountEventCoins",
                                                              LocalizationHelper::ToFormattedNumber(reward.Value)),
                     LocalizationHelper::GetString("ui.eventCoins.aboutEventCoins_02"));
    const bool isExplained =
        type == CurrencyType::Hoverboards || type == CurrencyType::HeadStarts || type == CurrencyType::ScoreBoosters;
    Write("", LocalizationHelper::GetCurrencyValue(reward),
          isExplained ? LocalizationHelper::GetCurrencyRewardSubtitle(type) : "");
    // After Write, which may just have hidden the subtitle that ShowToken fills.
    if (Meta::Currency::IsTokenType(type))
        ShowToken(type);
}
void RewardDetailsSlice::ShowToken(CurrencyType type) {
    // Filled in by the call below with the number of tokens that the outfit needs.
    int target = 0;
    const auto next = AppManagers::Characters().GetNextTokenUnlockableOutfit(type, target);
    // The whole balance and not this reward's amount, so the progress doesn't climb along with the
    // number above it.
    const int have = Meta::ProfileManager::Current()->Wallet.GetCurrency(type);
    _rewardSubtitleText->Object().SetActive(true);
    _rewardSubtitleText->SetText(
        have < target
            ? LocalizationHelper::GetTokenCollectToUnlockText(type, target - have, next.Character, next.Outfit)
            : LocalizationHelper::GetCharacterOutfitUnlockedText(next.Character, next.Outfit));
    _tokenProgressDisplay->Object().SetActive(true);
    // Capped at the target: 60 tokens of 50 read 50/50.
    _tokenProgressDisplay->SetTokenPrice({type, target}, std::min(have, target), "{0}/{1}");
}

void Describe(Engine::TypeBuilder<RewardDetailsSlice>& type) {
    using Self = RewardDetailsSlice;
    type.Base<Slice>()
        .Field<&Self::_rewardHeaderText>()
        .Field<&Self::_rewardText>()
        .Field<&Self::_rewardSubtitleText>()
        .Field<&Self::_tokenProgressDisplay>()
        .Field<&Self::_seasonHuntTitle>()
        .Field<&Self::_adWatchingControl>()
        .Field<&Self::_stopAllGameAudio>(Engine::MayBeNone())
        .Field<&Self::_playMultiplierAudioEvent>(Engine::MayBeNone())
        .Field<&Self::_onRewardMultiplied>();
}
static const Engine::Described<RewardDetailsSlice> rewardDetailsSlice;

}  // namespace QARVO::Dunrail
