/*
 * Adds a view to one of the two lists of a banner while this component is enabled, and takes it
 * out again afterwards. Both directions go through `ChangedList`, so they work on the same list as
 * long as `_overrideType` stays the same.
 */
#include "UI/Banners/DropdownOverrideHelper.h"

#include "Engine/Types.h"
#include "UI/Banners/DropdownPanel.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

Dropdown::Views& DropdownOverrideHelper::ChangedList() const {
    return _overrideType == OverrideType::AddToExclusiveShowList ? _targetDropdown->ExclusiveShow()
                                                                 : _targetDropdown->Exclusions();
}
void DropdownOverrideHelper::OnEnabled() {
    // Looked up once and then kept. Without screens, panel or banner nothing is added, and the
    // next enabling tries again.
    if (!_targetDropdown)
        if (const auto screens = UIManager::Instance(); screens && screens->DropdownPanel())
            _targetDropdown = screens->DropdownPanel()->GetDropdown(_type);
    if (_targetDropdown)
        ChangedList().push_back(_viewConfig);
}
void DropdownOverrideHelper::OnDisabled() {
    if (!_targetDropdown)
        return;
    Dropdown::Views& views = ChangedList();
    // Removes one entry only, so a second helper with the same view keeps its own.
    if (const auto own = std::ranges::find(views, _viewConfig); own != views.end())
        views.erase(own);
}

void Describe(Engine::TypeBuilder<DropdownOverrideHelper>& type) {
    type.Base<Engine::Component>()
        .Field<&DropdownOverrideHelper::_type>()
        .Field<&DropdownOverrideHelper::_viewConfig>()
        .Field<&DropdownOverrideHelper::_overrideType>();
}
static const Engine::Described<DropdownOverrideHelper> dropdownOverrideHelper;

}  // namespace QARVO::Dunrail
