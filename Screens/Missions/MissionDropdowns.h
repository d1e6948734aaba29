#pragma once

#include "UI/Banners/Dropdown.h"

namespace QARVO::Dunrail {

namespace Meta {
struct MissionEntry;
}

/// Tells in the middle of a run that a mission is done.
class MissionCompleteDropdown final : public Dropdown {
public:
    void Initialize(const Meta::MissionEntry& mission);

private:
    friend void Describe(Engine::TypeBuilder<MissionCompleteDropdown>& type);
    Engine::Ref<Engine::TextLabel> _missionDescription;  // set in content
};

/// Tells that a whole set is done, and what it has brought.
class MissionSetCompleteDropdown final : public Dropdown {
public:
    void Initialize(int multiplier);

private:
    friend void Describe(Engine::TypeBuilder<MissionSetCompleteDropdown>& type);
    Engine::Ref<Engine::TextLabel> _text;  // set in content
};

}  // namespace QARVO::Dunrail
