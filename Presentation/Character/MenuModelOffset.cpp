/*
 * Places a model for a given menu screen by taking the first offset listed for that screen and
 * writing it to the model's local transform.
 */
#include "Presentation/Character/MenuModelOffset.h"

#include "Engine/Transform.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void MenuModelTransformOffset::Apply(Engine::Transform& model) const {
    model.SetLocalPosition(Position);
    model.SetLocalEulerAngles(Rotation);
    // Without UseScale the model keeps the scale it already has.
    if (UseScale)
        model.SetLocalScale(Scale);
}

void MenuModelTransformOffset::CopyFrom(const MenuModelTransformOffset& other) {
    // Saved beforehand because the assignment overwrites all fields, this one too.
    const bool usedScale = UseScale;
    *this = other;
    UseScale = usedScale;
}

bool TryToApplyOffset(const IModelOffsetProvider& provider, MenuModelPlacement placement, Engine::Transform& model) {
    for (const MenuModelTransformOffset& offset : provider.Offsets())
        if (offset.Placement == placement) {
            offset.Apply(model);
            return true;
        }
    // The model has not been touched in this case, so it stays where it was.
    return false;
}

void Describe(Engine::TypeBuilder<MenuModelTransformOffset>& type) {
    type.Field("_placement", &MenuModelTransformOffset::Placement)
        .Field("_position", &MenuModelTransformOffset::Position)
        .Field("_rotation", &MenuModelTransformOffset::Rotation)
        .Field("_useScale", &MenuModelTransformOffset::UseScale)
        .Field("_scale", &MenuModelTransformOffset::Scale);
}
static const Engine::Described<MenuModelTransformOffset> offset;

}  // namespace QARVO::Dunrail
