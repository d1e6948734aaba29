#pragma once

#include "Engine/Math.h"
#include "GameData/Currency.h"
#include "UI/Banners/Dropdown.h"

#include <optional>

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

namespace Meta {
class Achievement;
class WordHuntModel;
class BaseWordHuntInstanceData;
struct MissionEntry;
namespace Data {
struct RewardItemData;
}
}  // namespace Meta
class DropdownPanel;
class RewardItemWidget;
class UIItemVisualsSystem;
class WordHuntStateWidget;

/// From now on the panel tells what the player reaches: missions, words, rewards; and when nothing of it is kept.
void ShowWhatIsReached(DropdownPanel& panel);

/// One line is all that a run has time for: its result says it again.
void RememberForResult(std::string line);
const std::vector<std::string>& ReachedInLastRun();

class MissionCompleteDropdown final : public Dropdown {
public:
    void Initialize(const Meta::MissionEntry& mission);

private:
    friend void Describe(Engine::TypeBuilder<MissionCompleteDropdown>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _missionDescription;
    Engine::Color _missionTargetColor{1.0f, 1.0f, 0.0f, 1.0f};  // of the number in it
};

/// Tells that a whole set of missions is done: it has raised the multiplier, or brings a reward.
class MissionSetCompleteDropdown final : public Dropdown {
public:
    void Initialize(const Meta::Data::RewardItemData* reward);  // may be none

private:
    friend void Describe(Engine::TypeBuilder<MissionSetCompleteDropdown>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _storyReward;  // shown in place of the other when there is no reward
    Engine::Ref<Engine::SceneObject> _repeatableReward;
    Engine::Ref<RewardItemWidget> _rewardItemWidget;
};

/// The word that is being collected: the letters that are there, and those to come.
class WordHuntProgressDropdown final : public Dropdown {
public:
    void Initialize(const Meta::WordHuntModel* state, const Meta::BaseWordHuntInstanceData& instance);
    void Initialize(std::string_view currentWord, int letterIndex);

private:
    friend void Describe(Engine::TypeBuilder<WordHuntProgressDropdown>& type);
    Engine::Ref<WordHuntStateWidget> _wordHuntStateWidget;  // set in content
};

/// A reward, and what it is for.
class RewardDropdown final : public Dropdown {
public:
    void Initialize(const Meta::Data::RewardItemData& reward, const std::string& message);

private:
    friend void Describe(Engine::TypeBuilder<RewardDropdown>& type);

    // Set in content.
    Engine::Ref<RewardItemWidget> _rewardItem;
    bool _showReward = true;
    Engine::Ref<Engine::TextLabel> _message;
};

/// What came into the player's purse.
class CurrencyDropdown final : public Dropdown {
public:
    static constexpr const char* YouReceived = "youReceived";
    void Initialize(const Meta::Currency& currency, int amount);

private:
    friend void Describe(Engine::TypeBuilder<CurrencyDropdown>& type);

    // Set in content.
    Engine::Ref<Engine::Image> _image;
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _descriptionText;
    Engine::Ref<UIItemVisualsSystem> _uiItemVisualsSystem;
};

/// The prize of the day's challenge that his run has reached.
class ChallengePrize final : public Engine::Component {
public:
    void Initialize(const std::optional<Meta::Data::RewardItemData>& prize);

private:
    friend void Describe(Engine::TypeBuilder<ChallengePrize>& type);
    Engine::Ref<RewardItemWidget> _prize;  // set in content
};

class AchievementCompleteDropdown final : public Dropdown {
public:
    static constexpr const char* CompleteText = "complete";
    void Initialize(const Meta::Achievement& achievement);

private:
    friend void Describe(Engine::TypeBuilder<AchievementCompleteDropdown>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _descriptionText;
    Engine::Ref<Engine::Image> _tierImage;
    Engine::Ref<UIItemVisualsSystem> _uiItemVisualsSystem;
};

}  // namespace QARVO::Dunrail
