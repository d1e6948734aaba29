#include "Screens/Banners/GameDropdowns.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/MissionSets.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Missions/MissionText.h"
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

void ShowWhatIsReached(DropdownPanel& panel) {
    TellOfMissions(panel);
    TellOfWords(panel);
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
static const Engine::Described<MissionCompleteDropdown> missionCompleteDropdown;
static const Engine::Described<MissionSetCompleteDropdown> missionSetCompleteDropdown;
static const Engine::Described<WordHuntProgressDropdown> wordHuntProgressDropdown;
static const Engine::Described<RewardDropdown> rewardDropdown;

}  // namespace QARVO::Dunrail
