#include "Screens/Banners/GameDropdowns.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/MissionSets.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Missions/MissionText.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "UI/Banners/DropdownPanel.h"

#include <cctype>

namespace QARVO::Dunrail {

using Meta::AppManagers;

static std::string InCapitals(std::string_view word) {
    std::string capitals(word);
    for (char& letter : capitals)
        letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return capitals;
}

void MissionCompleteDropdown::Initialize(const Meta::MissionEntry& mission) {
    _missionDescription->SetText(GetMissionDescription(mission));
}
void MissionSetCompleteDropdown::Initialize(int multiplier) {
    _text->SetText(AppManagers::Localization().FormatString("ui.missions.setDone", multiplier));
}
void WordHuntProgressDropdown::Initialize(std::string_view currentWord, int letterIndex) {
    std::string text;
    for (std::size_t i = 0; i < currentWord.size(); ++i) {
        const std::string letter = InCapitals(currentWord.substr(i, 1));
        text += i ? " " : "";
        text += static_cast<int>(i) < letterIndex ? letter : "<color=#1E2A4540>" + letter + "</color>";
    }
    _word->SetText(text);
}
void RewardDropdown::Initialize(const Meta::Data::RewardItemData& reward, const std::string& message) {
    std::string text = message;
    if (reward.Type == Meta::Data::RewardType::Currency)
        text += (text.empty() ? "+" : "  +") + LocalizationHelper::GetCurrencyValue(reward);
    _labelText->SetText(text);
}

void CurrencyDropdown::Initialize(const Meta::Currency& currency, int amount) {
    _image->SetSprite(_uiItemVisualsSystem->GetCurrencyIcon(currency.CurrencyType));
    _headerText->SetText(LocalizationHelper::GetUIDropdownText(YouReceived));
    _descriptionText->SetText(std::to_string(amount));
}
void AchievementCompleteDropdown::Initialize(const Meta::Achievement& achievement) {
    _tierImage->SetSprite(_uiItemVisualsSystem->GetAchievementTierIcon(achievement.GetCurrentActiveTier() - 1));
    _headerText->SetText(LocalizationHelper::GetAchievementTitle(achievement.Type()));
    _descriptionText->SetText(LocalizationHelper::GetCommonText(CompleteText));
}

// What makes them

static void TellOfMissions(DropdownPanel& panel) {
    AppManagers::Missions().OnMissionCompleted.Add(
        {&panel, [&panel](const std::shared_ptr<Meta::MissionEntry>& mission) {
             panel.QueueDropdown<MissionCompleteDropdown>(
                 DropdownType::MissionCompleteDropdown,
                 [mission](MissionCompleteDropdown& banner) { banner.Initialize(*mission); });
         }});
    AppManagers::Missions().OnMissionSetCompleted.Add(
        {&panel, [&panel](const Meta::Data::MissionSetData& set) {
             if (set.Reward)  // it is shown by itself
                 return;
             panel.QueueDropdown<MissionSetCompleteDropdown>(
                 DropdownType::MissionSetCompleteDropdown, [](MissionSetCompleteDropdown& banner) {
                     banner.Initialize(AppManagers::ScoreMultiplier().MissionSetMultiplier());
                 });
         }});
}

static void TellOfWords(DropdownPanel& panel) {
    const auto showWord = [&panel](const Meta::BaseWordHuntInstanceData& hunt) {
        panel.QueueDropdown<WordHuntProgressDropdown>(
            DropdownType::WordHuntProgressDropdown,
            [word = hunt.CurrentWord, found = hunt.CurrentLetterIndex()](WordHuntProgressDropdown& banner) {
                banner.Initialize(word, found);
            });
    };
    const auto showReward = [&panel](const Meta::Data::RewardItemData& reward, std::string message) {
        panel.QueueDropdown<RewardDropdown>(DropdownType::WordHuntCompleteRewardDropdown,
                                            [reward, message = std::move(message)](RewardDropdown& banner) {
                                                banner.Initialize(reward, message);
                                            });
    };
    AppManagers::WordHunt().OnWordHuntProgress.Add(
        {&panel, [showWord] { showWord(AppManagers::WordHunt().WordHuntInstance); }});
    AppManagers::WordHunt().OnWordHuntCompleted.Add(
        {&panel, [showReward] {
             showReward(AppManagers::WordHunt().WordHuntInstance.CurrentReward,
                        LocalizationHelper::GetString("ui.run.wordHuntCompleted"));
         }});
    AppManagers::CharacterHunt().OnCharacterHuntProgress.Add(
        {&panel, [showWord] { showWord(AppManagers::CharacterHunt().CharacterHuntInstance); }});
    AppManagers::CharacterHunt().OnCharacterHuntCompleted.Add(
        {&panel, [showReward] {
             const Meta::CharacterHuntManager& hunt = AppManagers::CharacterHunt();
             showReward(hunt.CharacterHuntInstance.CurrentReward,
                        AppManagers::Localization().FormatString("ui.run.charHuntCompleted",
                                                                 InCapitals(hunt.LastCharacterCompleted)));
         }});
}

static void TellOfGifts(DropdownPanel& panel) {
    const auto& profile = Meta::ProfileManager::Current();
    if (!profile)
        return;
    profile->Wallet.OnCurrencyUpdated.Add(
        {&panel, [&panel](const Meta::Currency& currency, int delta, Meta::RewardOrigin) {
             if (delta > 0)
                 panel.QueueDropdown<CurrencyDropdown>(
                     DropdownType::CurrencyDropdown,
                     [currency, delta](CurrencyDropdown& banner) { banner.Initialize(currency, delta); });
         }});
    AppManagers::SeasonHunt().OnSeasonHuntRewardUnlocked.Add({&panel, [&panel](const auto&) {
        panel.QueueDropdown<RewardDropdown>(DropdownType::SeasonHuntRewardDropdown, [](RewardDropdown& banner) {
            // Of two tiers in quick succession both banners show what the later one gave.
            if (const auto& rewards = AppManagers::SeasonHunt().NewSeasonHuntRewards; !rewards.empty())
                banner.Initialize(rewards.front(), "");
        });
    }});
    AppManagers::Characters().OnCharacterAdded.Add(
        {&panel, [&panel](const Meta::CharacterOutfitIdentifier& id, Meta::RewardOrigin) {
             if (AppManagers::Characters().GetSpecialCharacterTypeFromCharacter(id.Character) !=
                 Meta::SpecialCharacterType::FirstIAP)
                 return;
             panel.QueueDropdown<GenericDropdown>(
                 DropdownType::ZentrikUnlockDropdown,
                 [text = LocalizationHelper::GetString("ui.boards.youUnlocked") + " " +
                         LocalizationHelper::GetCharacterName(id.Character)](GenericDropdown& banner) {
                     banner.Initialize(text);
                 });
         }});
    if (const auto& reporter = AppManagers::Challenges().ChallengeReporter)
        reporter->OnChallengeTierReached.Add({&panel, [&panel] {
                                                  panel.QueueDropdown<ChallengeDropdown>(
                                                      DropdownType::ChallengeDropdown, {});
                                              }});
}

void ShowWhatIsReached(DropdownPanel& panel) {
    TellOfMissions(panel);
    TellOfWords(panel);
    TellOfGifts(panel);
}

void Describe(Engine::TypeBuilder<MissionCompleteDropdown>& type) {
    type.Base<Dropdown>().Field("_missionDescription", &MissionCompleteDropdown::_missionDescription);
}
void Describe(Engine::TypeBuilder<MissionSetCompleteDropdown>& type) {
    type.Base<Dropdown>().Field("_text", &MissionSetCompleteDropdown::_text);
}
void Describe(Engine::TypeBuilder<WordHuntProgressDropdown>& type) {
    type.Base<Dropdown>().Field("_word", &WordHuntProgressDropdown::_word);
}
void Describe(Engine::TypeBuilder<RewardDropdown>& type) {
    type.Base<Dropdown>().Field("_labelText", &RewardDropdown::_labelText);
}
void Describe(Engine::TypeBuilder<CurrencyDropdown>& type) {
    type.Base<Dropdown>()
        .Field("_image", &CurrencyDropdown::_image)
        .Field("_headerText", &CurrencyDropdown::_headerText)
        .Field("_descriptionText", &CurrencyDropdown::_descriptionText)
        .Field("_uiItemVisualsSystem", &CurrencyDropdown::_uiItemVisualsSystem);
}
void Describe(Engine::TypeBuilder<AchievementCompleteDropdown>& type) {
    type.Base<Dropdown>()
        .Field("_headerText", &AchievementCompleteDropdown::_headerText)
        .Field("_descriptionText", &AchievementCompleteDropdown::_descriptionText)
        .Field("_tierImage", &AchievementCompleteDropdown::_tierImage)
        .Field("_uiItemVisualsSystem", &AchievementCompleteDropdown::_uiItemVisualsSystem);
}
static const Engine::Described<MissionCompleteDropdown> missionCompleteDropdown;
static const Engine::Described<MissionSetCompleteDropdown> missionSetCompleteDropdown;
static const Engine::Described<WordHuntProgressDropdown> wordHuntProgressDropdown;
static const Engine::Described<RewardDropdown> rewardDropdown;
static const Engine::Described<CurrencyDropdown> currencyDropdown;
static const Engine::Described<AchievementCompleteDropdown> achievementCompleteDropdown;

}  // namespace QARVO::Dunrail
