#pragma once

#include "Engine/Curve.h"
#include "Engine/EngineObject.h"
#include "Engine/Math.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Engine {

class Transform;

/// How a tween gathers and loses speed.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
    OutBounce,
    OutElastic,
};
float Eased(Ease ease, float t);

struct TweenOptions {
    Engine::Ease ease = Engine::Ease::OutQuad;
    std::optional<Curve> curve = {};  // instead of the ease; its last key is the end of the tween
    int loops = 1;                    // -1: endless
    bool backAndForth = false;        // each second loop leads back
    bool isUnscaled = false;          // real time
    float delay = 0.0f;
    std::function<void()> onStep = {};
    std::function<void()> onDone = {};  // after the last loop; it may start a tween or destroy the target
};

/// One running tween, or a finished one. Copies mean the same tween.
class Tween {
public:
    Tween() = default;

    bool IsPlaying() const;
    void Pause();
    void Resume();
    void Kill();  // stops where it is, without a word. Harmless on a finished one

private:
    friend class Tweens;
    friend Tween StartTween(EngineObject&, float, TweenOptions, std::function<void(float)>);
    friend Tween TweenGroup(std::vector<Tween>, std::function<void()>);
    friend Tween TweenSequence(EngineObject&, std::vector<struct TweenStep>);
    struct Running;
    explicit Tween(std::shared_ptr<Running> running) : _running(std::move(running)) {}
    std::shared_ptr<Running> _running;
};

/// Calls `apply` with 0 to 1 over some seconds, from the next frame on; at the end exactly with the end
/// value. It ends silently when the target dies.
Tween StartTween(EngineObject& target, float seconds, TweenOptions options, std::function<void(float)> apply);

/// From the present value to another one.
template <class T>
Tween TweenValue(EngineObject& target, std::function<T()> get, std::function<void(T)> set, T to, float seconds,
                 TweenOptions options = {}) {
    // The start is read when the tween begins to move, not when it is made: steps of a sequence follow each
    // other.
    return StartTween(
        target, seconds, std::move(options),
        [get = std::move(get), set = std::move(set), to, from = std::optional<T>()](float t) mutable {
            if (!from)
                from = get();
            if constexpr (std::is_integral_v<T>)
                set(static_cast<T>(NearestInt(LerpUnclamped(static_cast<float>(*from), static_cast<float>(to), t))));
            else
                set(t == 1.0f ? to : LerpUnclamped(*from, to, t));
        });
}
Tween TweenPosition(Transform& transform, Vec3 to, float seconds, TweenOptions options = {});
Tween TweenLocalPosition(Transform& transform, Vec3 to, float seconds, TweenOptions options = {});
Tween TweenLocalScale(Transform& transform, Vec3 to, float seconds, TweenOptions options = {});

/// Swings around the present value and ends on it. `vibrato` swings a second; each may miss the opposite of
/// the last one by `randomness` degrees.
Tween TweenShake(EngineObject& target, std::function<Vec3()> get, std::function<void(Vec3)> set, float seconds,
                 Vec3 strength, int vibrato = 10, float randomness = 90.0f, bool ignoreZ = true, bool fadeOut = true);

/// Several at the same time: over when all are, killed and paused together.
Tween TweenGroup(std::vector<Tween> tweens, std::function<void()> onDone = {});

/// One after the other. A step waits, then starts its tween, waits for its end, and calls back.
struct TweenStep {
    float wait = 0.0f;
    std::function<Tween()> start = {};
    std::function<void()> then = {};
};
Tween TweenSequence(EngineObject& target, std::vector<TweenStep> steps);

}  // namespace Engine
