/*
 * Declares the library that leads from a name, popup type, reward type or product type to a view,
 * with the row types of its three mappings. Content fills the lists through Describe, and the
 * public methods only read them. The separate UISettings holds default directories for tools.
 */
#pragma once

#include "Engine/DataObject.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/RewardItemData.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

class ViewConfig;

struct PopupViewConfigMapping {
    std::string PopupType;
    // The type is written with its namespace because the member has the same name and would
    // otherwise hide it.
    Engine::Ref<Dunrail::ViewConfig> ViewConfig;
};
struct SliceViewConfigMapping {
    // A row whose type isn't set counts as one for Default.
    Meta::Data::RewardType RewardType = Meta::Data::RewardType::Default;
    Engine::Ref<Dunrail::ViewConfig> ViewConfig;
};
struct ProductViewConfigMapping {
    Meta::Data::ProductType ProductType = Meta::Data::ProductType::CurrencyPack;
    Engine::Ref<Dunrail::ViewConfig> ViewConfig;
};

/// Finds views by what game data calls them. The first that fits; none when nothing does.
class ViewConfigLibrary final : public Engine::DataObject {
public:
    using View = Engine::Ref<Dunrail::ViewConfig>;

    // Returned by value, so that an empty reference can stand for no match.
    View GetViewConfig(std::string_view name) const;
    View GetViewConfigByRewardType(Meta::Data::RewardType type) const;
    View GetViewForPopup(std::string_view popupType) const;
    View GetInspectViewForProductType(Meta::Data::ProductType type) const;
    // Refers to the library's own list, so it lasts no longer than the library. Test each entry
    // before use, as GetViewConfig does.
    const std::vector<View>& All() const { return _allViewConfigs; }

private:
    friend void Describe(Engine::TypeBuilder<ViewConfigLibrary>& type);

    std::vector<View> _allViewConfigs;
    std::vector<PopupViewConfigMapping> _popupViewConfigs;
    std::vector<SliceViewConfigMapping> _sliceViewMapping;
    std::vector<ProductViewConfigMapping> _inspectViewMapping;
};

/// Where designers' tools put new files. The game doesn't read it.
struct UISettings {
    std::string NewViewConfigTargetDirectory = "Assets/Art/UI/ViewConfigs/";
    std::string NewTransitionConfigTargetDirectory = "Assets/Art/UI/TransitionConfigs/";
    std::string NewAnimatorTransitionTriggerTargetDirectory =
        "Assets/Art/UI/TransitionConfigs/AnimatorTransitionTriggers/";
    std::string SkinnedTemplateAssetSourceDirectory = "Assets/Art/UI/SkinnedTemplates/";
    std::string DefaultNavigationContextTargetDirectory = "Assets/";
};

}  // namespace QARVO::Dunrail
