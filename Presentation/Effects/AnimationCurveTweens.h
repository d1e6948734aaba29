#pragma once

#include "Engine/Curve.h"
#include "Engine/Math.h"
#include "Engine/Ref.h"
#include "Engine/Routine.h"

#include <functional>

namespace Engine {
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

    /// Whatever has a colour. What it is at the start stays, but for the alpha.
    template <class Image>
    static Engine::Routine DoImageFade(Engine::Ref<Image> image, Engine::Curve curve) {
        const Engine::Color color = image->GetColor();
        return Follow(curve.Length(), [image, curve, color](float time) {
            if (image)
                image->SetColor({color.r, color.g, color.b, curve.Evaluate(time)});
        });
    }
    template <class CanvasGroup>
    static Engine::Routine DoCanvasGroupFade(Engine::Ref<CanvasGroup> group, Engine::Curve curve) {
        return Follow(curve.Length(), [group, curve](float time) {
            if (group)
                group->SetAlpha(curve.Evaluate(time));
        });
    }

private:
    /// At once and in each frame, until the duration has passed.
    static Engine::Routine Follow(float duration, std::function<void(float time)> apply);
};

}  // namespace QARVO::Dunrail
