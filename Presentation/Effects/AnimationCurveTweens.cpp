/*
 * Plays drawn curves as coroutines on an image's alpha, a canvas group's alpha or an object's
 * scale. Each public routine awaits Follow, which hands the elapsed time to a lambda once a frame,
 * and the lambda writes the curve's value.
 */
#include "Presentation/Effects/AnimationCurveTweens.h"

#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"

namespace QARVO::Dunrail {

Engine::Routine AnimationCurveTweens::Follow(float duration, std::function<void(float time)> apply) {
    for (float time = 0.0f; time <= duration; time += Engine::Time::Delta()) {
        apply(time);
        co_await Engine::NextFrame();
    }
    // With 0.1 seconds and frames of 0.04 the loop applies 0, 0.04 and 0.08; this adds 0.1, so the
    // curve's end is reached.
    apply(duration);
}

Engine::Routine AnimationCurveTweens::DoImageFade(Engine::Ref<Engine::RawImage> image, Engine::Curve curve) {
    const Engine::Color color = image->GetColor();
    // The curve can be captured by reference because the parameter lives in this coroutine's
    // frame, which waits here until Follow ends. The image is tested at each call, as it may go
    // meanwhile.
    co_await Follow(curve.Length(), [image, &curve, color](float time) {
        if (image)
            image->SetColor({color.r, color.g, color.b, curve.Evaluate(time)});
    });
}
Engine::Routine AnimationCurveTweens::DoCanvasGroupFade(Engine::Ref<Engine::CanvasGroup> canvasGroup,
                                                        Engine::Curve curve) {
    co_await Follow(curve.Length(), [canvasGroup, &curve](float time) {
        if (canvasGroup)
            canvasGroup->SetAlpha(curve.Evaluate(time));
    });
}

Engine::Routine AnimationCurveTweens::DoScale(Engine::Ref<Engine::SceneObject> scaleTarget, AnimationCurveSet curves) {
    scaleTarget->SetActive(true);
    // Curves of 0.3 and 0.5 seconds run for 0.5, the shorter one being evaluated beyond its end.
    co_await Follow(curves.Duration(), [scaleTarget, &curves](float time) {
        if (scaleTarget)
            scaleTarget->GetTransform().SetLocalScale(
                {curves.ScaleX.Evaluate(time), curves.ScaleY.Evaluate(time), 1.0f});
    });
    // Full size, whatever value the curves end on.
    if (scaleTarget)
        scaleTarget->GetTransform().SetLocalScale(Engine::One);
}

void Describe(Engine::TypeBuilder<AnimationCurveSet>& type) {
    type.Field<&AnimationCurveSet::ScaleX>().Field<&AnimationCurveSet::ScaleY>();
}
static const Engine::Described<AnimationCurveSet> animationCurveSet;

}  // namespace QARVO::Dunrail
