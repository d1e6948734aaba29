/*
 * Finds the transforms of a model that content has listed under a given type, either the first or
 * all of them in list order.
 */
#include "Presentation/Character/ModelAttachPoints.h"

#include "Engine/Platform/Log.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

Engine::Ref<Engine::Transform> ModelAttachPoints::GetAttachPoint(const Engine::Ref<ModelAttachPointType>& type) const {
    // No type gives an empty result without a warning, unlike a type that is not in the list.
    if (!type)
        return {};
    for (const ModelAttachPoint& point : _attachPoints)
        if (AreSame(point.Type, type))
            return point.Transform;
    // Reached only when no entry matches; a matching entry whose Transform is unset is returned as
    // it is.
    Engine::LogWarning("Failed to find attachpoint for type \"" + type->Name() + "\"");
    return {};
}

std::vector<Engine::Ref<Engine::Transform>> ModelAttachPoints::GetAttachPoints(
    const Engine::Ref<ModelAttachPointType>& type) const {
    std::vector<Engine::Ref<Engine::Transform>> found;
    if (!type)
        return found;
    // Goes on after a match, so several points of one type all come back, entries without a
    // transform included.
    for (const ModelAttachPoint& point : _attachPoints)
        if (AreSame(point.Type, type))
            found.push_back(point.Transform);
    if (found.empty())
        Engine::LogWarning("Failed to find attachpoints for type '" + type->Name() + "'");
    return found;
}

void Describe(Engine::TypeBuilder<ModelAttachPointType>& type) { type.Base<Common::KeyDataAsset>(); }
void Describe(Engine::TypeBuilder<ModelAttachPoint>& type) {
    type.Field<&ModelAttachPoint::Type>().Field<&ModelAttachPoint::Transform>();
}
void Describe(Engine::TypeBuilder<ModelAttachPoints>& type) {
    type.Base<Engine::Component>().Field<&ModelAttachPoints::_attachPoints>();
}
static const Engine::Described<ModelAttachPointType> attachPointType;
static const Engine::Described<ModelAttachPoint> attachPoint;
static const Engine::Described<ModelAttachPoints> attachPoints;

}  // namespace QARVO::Dunrail
