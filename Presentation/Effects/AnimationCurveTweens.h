#pragma once

#include "Engine/Curve.h"
#include "Engine/Math.h"
#include "Engine/Ref.h"
#include "Engine/Routine.h"

#include <functional>

namespace Engine {
class CanvasGroup;
class RawImage;
class SceneObject;
template <class T>
class TypeBuilder;
}  // namespace Engine

namespace QARVO::Dunrail {

/// How the width and the height of something change, in seconds.
struct AnimationCurveSet {
    Engine::Curve ScaleX;
    Engine::Curve ScaleY;
    float Duration() const { return std::max(ScaleX.Length(), ScaleY.Length()); }
};
void Describe(Engine::TypeBuilder<AnimationCurveSet>& type);

/// Animations along curves that designers drew. Whoever wants one starts the routine on his component.
class AnimationCurveTweens {
public:
    static Engine::Routine DoScale(Engine::Ref<Engine::SceneObject> scaleTarget, AnimationCurveSet curves);

    /// What colour the image has at the start stays, but for the alpha.
    static Engine::Routine DoImageFade(Engine::Ref<Engine::RawImage> image, Engine::Curve curve);
    static Engine::Routine DoCanvasGroupFade(Engine::Ref<Engine::CanvasGroup> canvasGroup, Engine::Curve curve);

private:
    /// At once, in each frame, and at the end, on which hardly any frame falls.
    static Engine::Routine Follow(float duration, std::function<void(float time)> apply);
};

}  // namespace QARVO::Dunrail
