#pragma once

#include "Engine/Physics/Queries.h"

#include <array>
#include <string_view>

namespace Engine {
class SceneObject;
}

namespace QARVO::Common {

/// The physics layers that code asks for by name. Which number each has is content's affair.
struct Layers {
    class Layer {
    public:
        constexpr explicit Layer(std::string_view layerName) : _layerName(layerName) {}
        int Value() const;  // -1 when content has no such layer
        int Mask() const { return static_cast<int>(1u << (Value() & 31)); }

    private:
        mutable int _layer = -1;
        mutable int _world = 0;  // whose table was asked
        std::string_view _layerName;
    };

    static inline const Layer CharacterNoCollision{"CharacterNoCollision"}, Character{"Character"},
        CharacterTrigger{"CharacterTrigger"}, Environment{"Environment"}, EnvironmentTrigger{"EnvironmentTrigger"},
        Entity{"Entity"}, EntityTrigger{"EntityTrigger"}, LanePushTrigger{"LanePushTrigger"}, Default{"Default"},
        UI{"UI"}, UI3D{"3DUI"}, UI3DOrtho{"3DUIOrtho"}, Ground{"Ground"}, UpperFloor{"UpperFloor"}, Pickup{"Pickup"};
};

struct LayerExtensions {
    static void SetLayerRecursively(Engine::SceneObject& sceneObject, int layer);
};

/// Ray casts that leave what they hit in shared buffers: read it before the next cast.
struct RayCastHelper {
    static inline std::array<Engine::RayHit, 1> LastResult;
    static inline std::array<Engine::RayHit, 5> MoreResults;

    static bool Raycast(Engine::Vec3 origin, Engine::Vec3 direction, float distance, int layerMask,
                        Engine::Triggers triggers = Engine::Triggers::Default) {
        return Engine::RayCast(origin, direction, distance, layerMask, triggers, LastResult) > 0;
    }
    static bool Raycast(Engine::Vec3 origin, Engine::Vec3 direction, int layerMask) {
        return Raycast(origin, direction, Engine::Endless, layerMask);
    }
    static bool RaycastNearest(Engine::Vec3 origin, Engine::Vec3 direction, float distance, int layerMask);
};

}  // namespace QARVO::Common
