#pragma once

#include "Engine/Component.h"
#include "UI/Banners/Dropdown.h"

namespace QARVO::Dunrail {

/// While it is shown, its view keeps one kind of banner away, or is one of the few that show it. Nothing uses it yet.
class DropdownOverrideHelper final : public Engine::Component {
public:
    enum class OverrideType { AddToExclusiveShowList, AddToExclusionList };

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<DropdownOverrideHelper>& type);
    Dropdown::Views& ChangedList() const;

    // Set in content.
    DropdownType _type = DropdownType::GenericDropdown;
    Engine::Ref<ViewConfig> _viewConfig;
    OverrideType _overrideType = OverrideType::AddToExclusiveShowList;

    Engine::Ref<Dropdown> _targetDropdown;
};

}  // namespace QARVO::Dunrail
