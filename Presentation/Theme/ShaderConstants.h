#pragma once

#include "Engine/Math.h"
#include "Engine/Rendering/ShaderValues.h"

namespace QARVO::Dunrail {

/// The values of the game's shaders that code sets.
struct ShaderConstants {
    static inline const int _Displacement = Engine::PropertyId("_Displacement");  // of a train, along the track
    static inline const int _BGDistanceFromPlayer = Engine::PropertyId("_BGDistanceFromPlayer");
    static inline const int _MainTex = Engine::PropertyId("_MainTex");  // its offset
    static inline const int _BendX = Engine::PropertyId("_BendX");
    static inline const int _BendY = Engine::PropertyId("_BendY");
    static inline const int _DiscX = Engine::PropertyId("_DiscX");  // where sun or moon is seen
    static inline const int _DiscY = Engine::PropertyId("_DiscY");
    static inline const int _Lamps = Engine::PropertyId("_Lamps");  // how bright they are, 0 to 1
    static inline const int _MaskProgress = Engine::PropertyId("_MaskProgress");
    static inline const int _IconMap = Engine::PropertyId("_IconMap");
};

/// Bends the whole world away from the runner: to the side, and down.
class BendShaderController {
public:
    static BendShaderController& Instance();  // the first call bends the world

    void ApplyBend(float x, float y);
    void ResetBend() { ApplyBend(_defaultBend.x, _defaultBend.y); }
    static Engine::Vec2 DefaultBend() { return _defaultBend; }
    void DisableBend() { ApplyBend(0.0f, 0.0f); }

private:
    static constexpr Engine::Vec2 _defaultBend{-0.0005f, -0.0003f};  // times the square of the distance
};

}  // namespace QARVO::Dunrail
