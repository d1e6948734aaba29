/*
 * Finds a look of a board by its upgrade and tells the engine which fields of the sets and their
 * configs come from content. A HoverboardSet holds a list of variations, and each of these refers
 * to one config for runs, one for menus and one for thumbnails.
 */
#include "Presentation/Board/HoverboardVariations.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

// Ids must be equal, case included, and the first match ends the search even if a later entry has
// the same id. The answer is the config for runs, and null when no id matches.
const IHoverboardVariationConfig* HoverboardSet::GetVariation(std::string_view variationId) const {
    for (const HoverboardVariation& variation : _variations)
        if (variation.UpgradeId == variationId)
            return variation.RunConfig.Get();
    return nullptr;
}

void Describe(Engine::TypeBuilder<BaseHoverboardVariationConfig>& type) {
    // The template is described here once; the three configs below name this type as their base
    // and add only their own fields.
    type.Base<Engine::DataObject>().Field<&BaseHoverboardVariationConfig::_boardTemplate>();
}
void Describe(Engine::TypeBuilder<HoverboardRunVariationConfig>& type) {
    type.Base<BaseHoverboardVariationConfig>()
        .Field<&HoverboardRunVariationConfig::_customPowerEffectIds>()
        .Field<&HoverboardRunVariationConfig::_animationData>();
}
void Describe(Engine::TypeBuilder<HoverboardMenuVariationConfig>& type) {
    using C = HoverboardMenuVariationConfig;
    type.Base<BaseHoverboardVariationConfig>()
        .Field<&C::_menuIntroAnimations>()
        .Field<&C::_menuIdleAnimations>()
        .Field<&C::_menuUnlockAnimations>()
        .Field<&C::_screenOffsets>();
}
void Describe(Engine::TypeBuilder<HoverboardThumbnailVariationConfig>& type) {
    type.Base<BaseHoverboardVariationConfig>().Field<&HoverboardThumbnailVariationConfig::_screenOffsets>();
}
void Describe(Engine::TypeBuilder<HoverboardVariation>& type) {
    // A plain struct with public fields, so this needs neither a base nor a friend declaration.
    type.Field<&HoverboardVariation::UpgradeId>()
        .Field<&HoverboardVariation::RunConfig>()
        .Field<&HoverboardVariation::MenuConfig>()
        .Field<&HoverboardVariation::ThumbnailConfig>();
}
void Describe(Engine::TypeBuilder<HoverboardSet>& type) {
    type.Base<Engine::DataObject>().Field<&HoverboardSet::_boardId>().Field<&HoverboardSet::_variations>();
}
static const Engine::Described<BaseHoverboardVariationConfig> baseVariation;
static const Engine::Described<HoverboardRunVariationConfig> runVariation;
static const Engine::Described<HoverboardMenuVariationConfig> menuVariation;
static const Engine::Described<HoverboardThumbnailVariationConfig> thumbnailVariation;
static const Engine::Described<HoverboardVariation> variation;
static const Engine::Described<HoverboardSet> boardSet;

}  // namespace QARVO::Dunrail
