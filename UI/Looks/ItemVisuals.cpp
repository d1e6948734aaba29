/*
 * Looks up icons by id and describes the fields of the item visuals to the engine's type system.
 */
#include "UI/Looks/ItemVisuals.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Sprite.h"

namespace QARVO::Dunrail {

Engine::Ref<Engine::Sprite> IconCollection::GetIcon(std::string_view id) const {
    // Goes through the icons in order, comparing each Id exactly; the projection spares building
    // an entry to compare with.
    const auto found = std::ranges::find(_icons, id, &IDReferencedIcon::Id);
    // An entry that is found but has no icon gives an empty reference without a warning, so an
    // empty result alone doesn't prove that the id is missing.
    if (found != _icons.end())
        return found->Icon;
    // The id is copied into a string because a string_view can't be joined to the text with +.
    Engine::LogWarning("No icon found for id " + std::string(id) + " in collection " + Name());
    return {};
}

void Describe(Engine::TypeBuilder<LayoutCellSize>& type) {
    type.Field<&LayoutCellSize::SizeX>().Field<&LayoutCellSize::SizeY>();
}
void Describe(Engine::TypeBuilder<ItemVisualSet>& type) {
    // Only the model is marked as one that may be none; the icon carries no such mark.
    type.Field<&ItemVisualSet::_icon>().Field<&ItemVisualSet::_menuModel>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<IDReferencedItemVisuals>& type) {
    type.Base<Engine::DataObject>()
        .Field<&IDReferencedItemVisuals::_id>()
        .Field<&IDReferencedItemVisuals::_itemVisualSet>();
}
static void Describe(Engine::TypeBuilder<IDReferencedIcon>& type) {
    type.Field<&IDReferencedIcon::Id>().Field<&IDReferencedIcon::Icon>();
}
void Describe(Engine::TypeBuilder<IconCollection>& type) {
    type.Base<Engine::DataObject>().Field<&IconCollection::_icons>();
}
static const Engine::Described<LayoutCellSize> layoutCellSize;
static const Engine::Described<ItemVisualSet> itemVisualSet;
static const Engine::Described<IDReferencedItemVisuals> itemVisuals;
static const Engine::Described<IDReferencedIcon> referencedIcon;
static const Engine::Described<IconCollection> iconCollection;

}  // namespace QARVO::Dunrail
