/*
 * Looks up layer numbers by name, moves object trees to a layer, and finds the nearest hit of a
 * ray.
 */
#include "Foundation/Physics/Layers.h"

#include "Engine/Layers.h"
#include "Engine/SceneObject.h"
#include "Engine/World.h"

namespace QARVO::Common {

int Layers::Layer::Value() const {
    // The number is kept until the world changes; a name that wasn't found is looked up again on
    // each call.
    if (const int world = Engine::World::Current().Number(); _layer < 0 || _world != world) {
        _layer = Engine::LayerIndex(_layerName);
        _world = world;
    }
    return _layer;
}

void LayerExtensions::SetLayerRecursively(Engine::SceneObject& sceneObject, int layer) {
    sceneObject.SetTreeLayer(layer);
}

bool RayCastHelper::RaycastNearest(Engine::Vec3 origin, Engine::Vec3 direction, float distance, int layerMask) {
    if (Engine::RayCast(origin, direction, distance, layerMask, Engine::Triggers::Default, MoreResults) == 0)
        return false;
    // After a miss LastResult still holds the earlier hit.
    LastResult[0] = MoreResults[0];  // the engine gives the nearest first
    return true;
}

}  // namespace QARVO::Common
