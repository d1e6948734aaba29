/*
 * Fills the banners that drop down with news, and decides when they come. ShowWhatIsReached
 * subscribes a panel to the managers' events; most handlers queue a banner together with a
 * function that fills it when its turn comes. Values captured by that function are as they were at
 * the event, while whatever it reads through a reference or a manager is as it stands when the
 * banner shows. Some handlers also note a line for the result of the run, in a list that is
 * emptied when the next run is prepared.
 */
#include "Screens/Banners/GameDropdowns.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Files.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Math/ColorHelper.h"
#include "GameData/Records/MissionSets.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Missions/MissionText.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Season/WordHunt.h"
#include "UI/Banners/DropdownPanel.h"
#include "UI/Banners/UserWarningDropdown.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// The target stands out in a colour here; the line noted for the result is made from the same
// mission without one.
void MissionCompleteDropdown::Initialize(const Meta::MissionEntry& mission) {
    _missionDescription->SetText(
        GetMissionDescription(mission, "#" + Common::ColorHelper::ConvertToHTMLColor(_missionTargetColor)));
}
// Both objects are set each time, so just one of them is on whatever was on before. A null reward
// picks the story one and leaves the widget unfilled.
void MissionSetCompleteDropdown::Initialize(const Meta::Data::RewardItemData* reward) {
    _storyReward->SetActive(!reward);
    _repeatableReward->SetActive(reward != nullptr);
    if (reward)
        _rewardItemWidget->SetData(*reward);
}
void WordHuntProgressDropdown::Initialize(const Meta::WordHuntModel* state,
                                          const Meta::BaseWordHuntInstanceData& instance) {
    _wordHuntStateWidget->SetData(state, instance);
}
// Serves hunts that are given as a word and a letter index, with no model to read them from.
void WordHuntProgressDropdown::Initialize(std::string_view currentWord, int letterIndex) {
    _wordHuntStateWidget->ShowWordProgress(currentWord, letterIndex);
}
// A banner with _showReward off never touches its reward item. An empty message leaves the text as
// it was, which the season hunt relies on.
void RewardDropdown::Initialize(const Meta::Data::RewardItemData& reward, const std::string& message) {
    if (_showReward)
        _rewardItem->SetData(reward, false, true);
    if (!message.empty())
        _message->SetText(message);
}

// The amount is what was added, not the new balance.
void CurrencyDropdown::Initialize(const Meta::Currency& currency, int amount) {
    _image->SetSprite(_uiItemVisualsSystem->GetCurrencyIcon(currency.CurrencyType));
    _headerText->SetText(LocalizationHelper::GetUIDropdownText(YouReceived));
    _descriptionText->SetText(LocalizationHelper::ToFormattedNumber(amount));
}
void AchievementCompleteDropdown::Initialize(const Meta::Achievement& achievement) {
    // The icon asked for is one below the active tier: with 3 active, it is icon 2.
    _tierImage->SetSprite(_uiItemVisualsSystem->GetAchievementTierIcon(achievement.GetCurrentActiveTier() - 1));
    _headerText->SetText(LocalizationHelper::GetAchievementTitle(achievement.Type()));
    _descriptionText->SetText(LocalizationHelper::GetCommonText(CompleteText));
}

// Without a prize the whole widget is switched off, so no empty or outdated reward is seen.
void ChallengePrize::Initialize(const std::optional<Meta::Data::RewardItemData>& prize) {
    _prize->Object().SetActive(prize.has_value());
    if (prize)
        _prize->SetData(*prize);
}
/// Of the day's challenge, the highest one.
static std::optional<Meta::Data::RewardItemData> PrizeReachedByNow() {
    const Meta::ChallengeManager& challenges = AppManagers::Challenges();
    const auto points = static_cast<float>(AppManagers::CoreRunner().RunSessionData().PointsEarned());
    // All tiers are looked at, so their order in the list doesn't matter. RequirementForTier
    // decides whether a tier is met, RequiredScore which of those met is the highest. If 500, 1000
    // and 2000 are needed for both and he has 1200 points, the tier of 1000 is kept.
    const Meta::Data::RewardTier* reached = nullptr;
    if (challenges.CurrentChallenge)
        for (const auto& tier : challenges.CurrentChallenge->RewardTiers)
            if (challenges.RequirementForTier(tier) <= points &&
                (!reached || tier.RequiredScore > reached->RequiredScore))
                reached = &tier;
    // No challenge, no tier met and a tier without rewards all give an empty result, for which
    // ChallengePrize hides its widget.
    if (!reached || reached->Rewards.empty())
        return {};
    // A tier may hold several rewards; the banner has room for the first.
    return AppManagers::Rewards().ForPlayer(reached->Rewards.front());
}

// What the result says again

static Engine::PerWorld<std::vector<std::string>> reachedInRun;
// AddOnce keeps equal lines from piling up: every challenge tier notes the same text, so two tiers
// in a run need one line.
void RememberForResult(std::string line) { Common::AddOnce(*reachedInRun, std::move(line)); }
// This is the list itself, not a copy. Whoever needs the lines after the next run is prepared has
// to copy them before.
const std::vector<std::string>& ReachedInLastRun() { return *reachedInRun; }

// When banners come

static void TellOfMissions(DropdownPanel& panel) {
    // The handlers hold the panel by reference, so it must live as long as the subscriptions made
    // in its name.
    AppManagers::Missions().OnMissionCompleted.Add(
        {&panel, [&panel](const std::shared_ptr<Meta::MissionEntry>& mission) {
             RememberForResult(GetMissionDescription(*mission));
             // Capturing the shared pointer keeps the mission alive until its banner is filled,
             // even if the manager has let go of it by then.
             panel.QueueDropdown<MissionCompleteDropdown>(
                 DropdownType::MissionCompleteDropdown,
                 [mission](MissionCompleteDropdown& banner) { banner.Initialize(*mission); });
         }});
    AppManagers::Missions().OnMissionSetCompleted.Add(
        {&panel, [&panel](const Meta::Data::MissionSetData& set) {
             // The pointer to the reward is captured and not the set, which is just a reference
             // for the length of the event. A null goes through to the banner and picks its story
             // side.
             panel.QueueDropdown<MissionSetCompleteDropdown>(
                 DropdownType::MissionSetCompleteDropdown,
                 [reward = set.Reward](MissionSetCompleteDropdown& banner) { banner.Initialize(reward.get()); });
         }});
}

/// What was found shows how it stands when its banner comes, as several letters may follow each other.
static void TellOfWords(DropdownPanel& panel) {
    Meta::WordHuntManager& words = AppManagers::WordHunt();
    Meta::CharacterHuntManager& runners = AppManagers::CharacterHunt();
    words.OnWordHuntProgress.Add(
        {&panel, [&panel, &words] {
             // Two letters found before the first banner shows give two banners, and both show the
             // state with the second letter.
             panel.QueueDropdown<WordHuntProgressDropdown>(
                 DropdownType::WordHuntProgressDropdown, [&words](WordHuntProgressDropdown& banner) {
                     banner.Initialize(&Meta::ProfileManager::Current()->WordHunt, words.WordHuntInstance);
                 });
         }});
    words.OnWordHuntCompleted.Add(
        {&panel, [&panel, &words] {
             // Noted at the event and not when the banner is filled, so the result has the line
             // even if the run ends first.
             RememberForResult(LocalizationHelper::GetString("ui.run.wordHuntCompleted"));
             panel.QueueDropdown<RewardDropdown>(
                 DropdownType::WordHuntCompleteRewardDropdown, [&words](RewardDropdown& banner) {
                     // The reward is read when the banner is filled, so it is the one that the
                     // instance holds at that time.
                     banner.Initialize(words.WordHuntInstance.CurrentReward,
                                       LocalizationHelper::GetString("ui.run.wordHuntCompleted"));
                 });
         }});
    runners.OnCharacterHuntProgress.Add(
        {&panel, [&panel, &runners] {
             // Unlike the word hunt's, word and index are copied at the event. Letters 2 and 3
             // found in quick succession therefore show as two steps, each banner with its own
             // index.
             panel.QueueDropdown<WordHuntProgressDropdown>(
                 DropdownType::WordHuntProgressDropdown,
                 [word = runners.CharacterHuntInstance.CurrentWord,
                  found = runners.CharacterHuntInstance.CurrentLetterIndex()](WordHuntProgressDropdown& banner) {
                     banner.Initialize(word, found);
                 });
         }});
    runners.OnCharacterHuntCompleted.Add(
        {&panel, [&panel, &runners] {
             panel.QueueDropdown<RewardDropdown>(
                 DropdownType::WordHuntCompleteRewardDropdown, [&runners](RewardDropdown& banner) {
                     // Reward and name are both read when the banner is filled, so they belong to
                     // the same moment. The banner type is shared with the word hunt, and the
                     // message tells them apart.
                     banner.Initialize(
                         runners.CharacterHuntInstance.CurrentReward,
                         AppManagers::Localization().FormatString("ui.run.charHuntCompleted",
                                                                  Engine::InCapitals(runners.LastCharacterCompleted)));
                 });
         }});
}

/// "New: Coin doubler"
static std::string New(const std::string& name) {
    return LocalizationHelper::GetString("ui.boards.youUnlocked") + " " + name;
}
static void TellOfGifts(DropdownPanel& panel) {
    const auto& profile = Meta::ProfileManager::Current();
    // The return skips all the subscriptions below, not just the wallet's, so a profile has to be
    // loaded before this runs. The wallet listened to is that of the profile current at this
    // moment.
    if (!profile)
        return;
    profile->Wallet.OnCurrencyUpdated.Add(
        {&panel, [&panel](const Meta::Currency& currency, int delta, Meta::RewardOrigin) {
             // Spending comes with a negative change and gets no banner: 500 coins received and
             // then 200 spent give one banner, which says 500.
             if (delta > 0)
                 panel.QueueDropdown<CurrencyDropdown>(
                     DropdownType::CurrencyDropdown,
                     [currency, delta](CurrencyDropdown& banner) { banner.Initialize(currency, delta); });
         }});
    AppManagers::Shop().ProductAcquiredWithCurrency.Add(
        {&panel, [&panel](const Meta::ProductAcquiredEventData& bought) {
             if (bought.ProductData == AppManagers::Shop().GetCoinDoublerProduct())  // its card is gone at once
                 panel.HandleGenericDropdown(New(LocalizationHelper::GetString(bought.ProductData->Name)));
         }});
    AppManagers::SeasonHunt().OnSeasonHuntRewardUnlocked.Add(
        {&panel, [&panel](const auto&) {
             // The rewards may be gone by the time the banner's turn comes. The function therefore
             // returns whether there was still something to show, and the panel can drop the
             // banner if not.
             panel.QueueIfStillTrue<RewardDropdown>(DropdownType::SeasonHuntRewardDropdown, [](RewardDropdown& banner) {
                 // Of two tiers in quick succession both banners show what the later one gave.
                 const auto& rewards = AppManagers::SeasonHunt().NewSeasonHuntRewards;
                 if (!rewards.empty())
                     banner.Initialize(rewards.front(), "");
                 return !rewards.empty();
             });
         }});
    AppManagers::Characters().OnCharacterAdded.Add(
        {&panel, [&panel](const Meta::CharacterOutfitIdentifier& id, Meta::RewardOrigin) {
             if (AppManagers::Characters().GetSpecialCharacterTypeFromCharacter(id.Character) !=
                 Meta::SpecialCharacterType::FirstIAP)
                 return;
             // The text is made at the event and captured as a string, because the id is a
             // reference that may not outlast the call.
             panel.QueueDropdown<GenericDropdown>(DropdownType::ZentrikUnlockDropdown,
                                                  [text = New(LocalizationHelper::GetCharacterName(id.Character))](
                                                      GenericDropdown& banner) { banner.Initialize(text); });
         }});
    AppManagers::Characters().OnOutfitAdded.Add(
        {&panel, [](const Meta::CharacterOutfitIdentifier& id, Meta::RewardOrigin) {
             // Outfits that come outside a run are left out, or the result would list things that
             // this run didn't bring. Those from a run get a line but no banner here.
             if (AppManagers::CoreRunner().IsInActiveRun)  // a short run ends before its banner comes
                 RememberForResult(New(LocalizationHelper::GetOutfitName(id.Character, id.Outfit)));
         }});
    AppManagers::Challenges().OnChallengeTierReached.Add(
        {&panel, [&panel] {
             RememberForResult(LocalizationHelper::GetUIDropdownText("challengeTier"));
             // The event doesn't say which tier was reached, so the prize is worked out from the
             // points he has at this moment.
             panel.QueueDropdown<ChallengeDropdown>(
                 DropdownType::ChallengeDropdown, [prize = PrizeReachedByNow()](ChallengeDropdown& banner) {
                     banner.Object().Find<ChallengePrize>()->Initialize(prize);  // he may have reached the next one
                 });
         }});
    AppManagers::Challenges().OnChallengeRewardCollected.Add(
        {&panel, [&panel](const Meta::Data::RewardTier& tier, const auto&, const auto&) {
             // The check for an empty list also guards front() below, which must not be called on
             // one.
             if (!AppManagers::CoreRunner().IsInActiveRun || tier.Rewards.empty())
                 return;  // he took it himself
             // The prize is copied out of the tier at once, as the tier is a reference to the
             // event's argument.
             panel.QueueDropdown<RewardDropdown>(
                 DropdownType::WordHuntCompleteRewardDropdown,
                 [prize = AppManagers::Rewards().ForPlayer(tier.Rewards.front())](RewardDropdown& banner) {
                     banner.Initialize(prize, LocalizationHelper::GetUIDropdownText("earlierChallengeTier"));
                 });
         }});
}

/// Once each: what goes wrong with one save goes wrong with those after it, too.
static void TellOfLostSaves(DropdownPanel& panel) {
    // Each call makes a function with a told flag of its own, so the two headers used below are
    // told once each and don't silence one another. The flag lives inside the function and changes
    // there, which is why the lambdas that hold it have to be mutable.
    const auto tellOnce = [&panel](const char* header) {
        return [&panel, header, told = false](const char* reason) mutable {
            // A warning that comes while dropdowns aren't allowed doesn't count as told, so the
            // next failure can still bring it up.
            if (told || !panel.AreDropdownsAllowed)
                return;
            told = true;
            panel.HandleUserWarning(
                {LocalizationHelper::GetUIDropdownText(header), LocalizationHelper::GetUIDropdownText(reason), ""});
        };
    };
    AppManagers::Profiles().OnModelSaved.Add(
        {&panel, [tell = tellOnce("notKept")](Meta::ModelBase&, bool isKept) mutable {
             // The failed save gives no reason, so one is inferred: if the folder may be written
             // in, lack of space is the likelier cause, otherwise missing permission.
             if (!isKept)
                 tell(Engine::Files::MayWriteIn(AppManagers::Profiles().Folder()) ? "isItFull" : "isForbidden");
         }});
    AppManagers::Profiles().OnRemoteBlocked.Add(
        {&panel, [tell = tellOnce("savesOnlineStandStill")]() mutable { tell("isThereAnUpdate"); }});
}

// Each call adds the full set of subscriptions, so a panel needs just one.
void ShowWhatIsReached(DropdownPanel& panel) {
    AppManagers::CoreRunner().RunSessionData().OnCoinsChanged.Add(
        {&panel, [](int coins) {
             // Coins at zero during a run leave the list alone. It also outlasts the end of the
             // run, so that the result can still read it.
             if (coins == 0 && !AppManagers::CoreRunner().IsInActiveRun)  // a new run is prepared
                 reachedInRun->clear();
         }});
    TellOfLostSaves(panel);
    TellOfMissions(panel);
    TellOfWords(panel);
    TellOfGifts(panel);
}

// Fields named here are the ones the engine knows of; a new field that content should set has to
// be added to its type's list.
void Describe(Engine::TypeBuilder<MissionCompleteDropdown>& type) {
    type.Base<Dropdown>()
        .Field<&MissionCompleteDropdown::_missionDescription>()
        .Field<&MissionCompleteDropdown::_missionTargetColor>();
}
void Describe(Engine::TypeBuilder<MissionSetCompleteDropdown>& type) {
    type.Base<Dropdown>()
        .Field<&MissionSetCompleteDropdown::_storyReward>()
        .Field<&MissionSetCompleteDropdown::_repeatableReward>()
        .Field<&MissionSetCompleteDropdown::_rewardItemWidget>();
}
void Describe(Engine::TypeBuilder<WordHuntProgressDropdown>& type) {
    type.Base<Dropdown>().Field<&WordHuntProgressDropdown::_wordHuntStateWidget>();
}
void Describe(Engine::TypeBuilder<RewardDropdown>& type) {
    type.Base<Dropdown>()
        .Field<&RewardDropdown::_rewardItem>()
        .Field<&RewardDropdown::_showReward>()
        .Field<&RewardDropdown::_message>();
}
void Describe(Engine::TypeBuilder<CurrencyDropdown>& type) {
    type.Base<Dropdown>()
        .Field<&CurrencyDropdown::_image>()
        .Field<&CurrencyDropdown::_headerText>()
        .Field<&CurrencyDropdown::_descriptionText>()
        .Field<&CurrencyDropdown::_uiItemVisualsSystem>();
}
// A component and not a dropdown: it sits on the challenge banner's object, where the handler for
// reached tiers finds it.
void Describe(Engine::TypeBuilder<ChallengePrize>& type) {
    type.Base<Engine::Component>().Field<&ChallengePrize::_prize>();
}
void Describe(Engine::TypeBuilder<AchievementCompleteDropdown>& type) {
    type.Base<Dropdown>()
        .Field<&AchievementCompleteDropdown::_headerText>()
        .Field<&AchievementCompleteDropdown::_descriptionText>()
        .Field<&AchievementCompleteDropdown::_tierImage>()
        .Field<&AchievementCompleteDropdown::_uiItemVisualsSystem>();
}
// These are here to be constructed at start-up. A new banner type needs its own line besides its
// Describe.
static const Engine::Described<MissionCompleteDropdown> missionCompleteDropdown;
static const Engine::Described<MissionSetCompleteDropdown> missionSetCompleteDropdown;
static const Engine::Described<WordHuntProgressDropdown> wordHuntProgressDropdown;
static const Engine::Described<RewardDropdown> rewardDropdown;
static const Engine::Described<CurrencyDropdown> currencyDropdown;
static const Engine::Described<ChallengePrize> challengePrize;
static const Engine::Described<AchievementCompleteDropdown> achievementCompleteDropdown;

}  // namespace QARVO::Dunrail
