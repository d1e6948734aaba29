/*
 * Looks up views in four lists that content fills in: all views by their own name, and three
 * mappings by popup type, reward type and product type. The mapped lookups share FirstWith, while
 * the lookup by name searches the views themselves. Each is a linear search that changes nothing,
 * so the order of the lists decides between duplicates.
 */
#include "UI/Navigation/ViewConfigLibrary.h"

#include "Engine/Types.h"
#include "UI/Navigation/ViewConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

// Compares the given member of each row with the key. The key has a type of its own so that a
// popup's string_view can be compared with the std::string in the row without making a new string.
// With rows A to view 1 and A to view 2, key A gives view 1.
template <class Mapping, class Key>
static ViewConfigLibrary::View FirstWith(const std::vector<Mapping>& mappings, Key Mapping::* member, const auto& key) {
    const auto found = std::ranges::find(mappings, key, member);
    // A row that fits but has no view set also gives an empty reference, so callers can't tell it
    // from a missing row.
    return found == mappings.end() ? ViewConfigLibrary::View() : found->ViewConfig;
}

ViewConfigLibrary::View ViewConfigLibrary::GetViewConfig(std::string_view name) const {
    // Empty entries are skipped before their name is read, so a lost reference in the list doesn't
    // stop the search.
    const auto found = std::ranges::find_if(
        _allViewConfigs, [&](const ViewConfigLibrary::View& view) { return view && view->Name() == name; });
    return found == _allViewConfigs.end() ? ViewConfigLibrary::View() : *found;
}
ViewConfigLibrary::View ViewConfigLibrary::GetViewConfigByRewardType(Meta::Data::RewardType type) const {
    return FirstWith(_sliceViewMapping, &SliceViewConfigMapping::RewardType, type);
}
ViewConfigLibrary::View ViewConfigLibrary::GetInspectViewForProductType(Meta::Data::ProductType type) const {
    return FirstWith(_inspectViewMapping, &ProductViewConfigMapping::ProductType, type);
}
// The text must match exactly, including upper and lower case.
ViewConfigLibrary::View ViewConfigLibrary::GetViewForPopup(std::string_view popupType) const {
    return FirstWith(_popupViewConfigs, &PopupViewConfigMapping::PopupType, popupType);
}

static void Describe(Engine::TypeBuilder<PopupViewConfigMapping>& type) {
    type.Field<&PopupViewConfigMapping::PopupType>().Field<&PopupViewConfigMapping::ViewConfig>();
}
static void Describe(Engine::TypeBuilder<SliceViewConfigMapping>& type) {
    type.Field<&SliceViewConfigMapping::RewardType>().Field<&SliceViewConfigMapping::ViewConfig>();
}
static void Describe(Engine::TypeBuilder<ProductViewConfigMapping>& type) {
    type.Field<&ProductViewConfigMapping::ProductType>().Field<&ProductViewConfigMapping::ViewConfig>();
}
// The order of rows within each described list matters, because the first fitting row wins.
void Describe(Engine::TypeBuilder<ViewConfigLibrary>& type) {
    type.Base<Engine::DataObject>()
        .Field<&ViewConfigLibrary::_allViewConfigs>()
        .Field<&ViewConfigLibrary::_popupViewConfigs>()
        .Field<&ViewConfigLibrary::_sliceViewMapping>()
        .Field<&ViewConfigLibrary::_inspectViewMapping>();
}
static void Describe(Engine::TypeBuilder<UISettings>& type) {
    type.Field<&UISettings::NewViewConfigTargetDirectory>()
        .Field<&UISettings::NewTransitionConfigTargetDirectory>()
        .Field<&UISettings::NewAnimatorTransitionTriggerTargetDirectory>()
        .Field<&UISettings::SkinnedTemplateAssetSourceDirectory>()
        .Field<&UISettings::DefaultNavigationContextTargetDirectory>();
}
static const Engine::Described<PopupViewConfigMapping> popupViewConfigMappingDescription;
static const Engine::Described<SliceViewConfigMapping> sliceViewConfigMappingDescription;
static const Engine::Described<ProductViewConfigMapping> productViewConfigMappingDescription;
static const Engine::Described<ViewConfigLibrary> viewConfigLibraryDescription;
static const Engine::Described<UISettings> uISettingsDescription;

}  // namespace QARVO::Dunrail
