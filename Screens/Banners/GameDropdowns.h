#pragma once

#include "UI/Banners/Dropdown.h"

namespace QARVO::Dunrail {

namespace Meta {
struct MissionEntry;
namespace Data {
struct RewardItemData;
}
}  // namespace Meta
class DropdownPanel;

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

}  // namespace QARVO::Dunrail
