#pragma once

#include "GameData/Currency.h"
#include "UI/Banners/Dropdown.h"

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

namespace Meta {
class Achievement;
struct MissionEntry;
namespace Data {
struct RewardItemData;
}
}  // namespace Meta
class DropdownPanel;
class UIItemVisualsSystem;

/// From now on the panel tells what the player reaches: missions, words, rewards.
void ShowWhatIsReached(DropdownPanel& panel);

class MissionCompleteDropdown final : public Dropdown {
public:
    void Initialize(const Meta::MissionEntry& mission);

private:
    friend void Describe(Engine::TypeBuilder<MissionCompleteDropdown>& type);
    Engine::Ref<Engine::TextLabel> _missionDescription;  // set in content
};

/// Of a whole set that has raised the multiplier.
class MissionSetCompleteDropdown final : public Dropdown {
public:
    void Initialize(int multiplier);

private:
    friend void Describe(Engine::TypeBuilder<MissionSetCompleteDropdown>& type);
    Engine::Ref<Engine::TextLabel> _text;  // set in content
};

/// The word that is being collected: the letters that are there, and those to come.
class WordHuntProgressDropdown final : public Dropdown {
public:
    void Initialize(std::string_view currentWord, int letterIndex);

private:
    friend void Describe(Engine::TypeBuilder<WordHuntProgressDropdown>& type);
    Engine::Ref<Engine::TextLabel> _word;  // set in content
};

/// A reward, and what it is for.
class RewardDropdown final : public Dropdown {
public:
    void Initialize(const Meta::Data::RewardItemData& reward, const std::string& message);

private:
    friend void Describe(Engine::TypeBuilder<RewardDropdown>& type);
    Engine::Ref<Engine::TextLabel> _labelText;  // set in content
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
