/*
 * Moves values over time: a list that is run once a frame works out how far each tween is, shapes
 * that fraction by an ease or a curve and hands it to the tween's callback. The list and the
 * handles that callers hold share one state, so pausing or killing through a handle only sets
 * marks, which the next run obeys. What is over leaves the list after the pass. Position, scale
 * and shake tweens differ only in their callback, a group just watches its members, and a sequence
 * is an endless tween whose callback starts one step after another.
 */
#include "Engine/Tween.h"

#include "Engine/Random.h"
#include "Engine/World.h"

#include <algorithm>
#include <cmath>

namespace Engine {

// The In shapes are written out and the others are made from them by mirroring. The result may
// leave 0 to 1: InBack gives about -0.088 at 0.5, and OutBack about 1.088.
float Eased(Ease ease, float t) {
    // Turns the shape around both axes: OutQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
    const auto out = [](auto in, float at) { return 1.0f - in(1.0f - at); };
    // Half of the shape forwards, then half of it mirrored, meeting at 0.5. InOutQuad gives 0.125
    // at 0.25 and 0.875 at 0.75.
    const auto inOut = [&](auto in, float at) {
        return at < 0.5f ? in(at * 2.0f) * 0.5f : 1.0f - in(2.0f - at * 2.0f) * 0.5f;
    };
    const auto sine = [](float at) { return 1.0f - std::cos(at * Pi / 2.0f); };
    const auto quad = [](float at) { return at * at; };
    const auto cubic = [](float at) { return at * at * at; };
    const auto back = [](float at) { return at * at * (2.70158f * at - 1.70158f); };
    switch (ease) {
        case Ease::Linear:
            return t;
        case Ease::InSine:
            return sine(t);
        case Ease::OutSine:
            return out(sine, t);
        case Ease::InOutSine:
            return inOut(sine, t);
        case Ease::InQuad:
            return quad(t);
        case Ease::OutQuad:
            return out(quad, t);
        case Ease::InOutQuad:
            return inOut(quad, t);
        case Ease::InCubic:
            return cubic(t);
        case Ease::OutCubic:
            return out(cubic, t);
        case Ease::InOutCubic:
            return inOut(cubic, t);
        case Ease::InBack:
            return back(t);
        case Ease::OutBack:
            return out(back, t);
        case Ease::InOutBack:
            return inOut(back, t);
        case Ease::OutBounce: {
            if (t >= 1.0f)
                return 1.0f;  // the formula only comes close
            // Four parabolas that touch 1 where they meet. The first does so at t = 1 / d, because
            // n equals d * d.
            constexpr float n = 7.5625f, d = 2.75f;
            if (t < 1.0f / d)
                return n * t * t;
            // The lowest point of the present arc, in units of 1 / d. At t = 2 / d the second arc
            // has 7.5625 * (0.5 / 2.75)² + 0.75 = 1, so there is no jump to the third.
            const float middle = t < 2.0f / d ? 1.5f : t < 2.5f / d ? 2.25f : 2.625f;
            const float at = t - middle / d;
            return n * at * at + (t < 2.0f / d ? 0.75f : t < 2.5f / d ? 0.9375f : 0.984375f);
        }
        case Ease::OutElastic:
            // The swing has not quite died down at 1, where the formula gives about 1.0005, so
            // both ends are returned exactly.
            return t <= 0.0f || t >= 1.0f
                       ? Clamp01(t)
                       : std::pow(2.0f, -10.0f * t) * std::sin((t * 10.0f - 0.75f) * (2.0f * Pi / 3.0f)) + 1.0f;
    }
    return t;
}

// Shared by the list and all copies of a Tween. It lives until both have let go of it.
struct Tween::Running {
    ObjectHandle target;
    float seconds = 0.0f;  // of one loop
    TweenOptions options;
    std::function<void(float)> apply;
    double elapsed = 0.0;  // with the delay
    int from = 0;          // the frame in which it was started
    bool isPaused = false;
    bool isOver = false;
    bool isGroup = false;        // over when all its members are
    std::vector<Tween> members;  // they move by themselves, and are paused and killed with this one
};

/// Moves all tweens once a frame.
class Tweens final : public FramePart {
public:
    void Run(Phase phase) override {
        if (phase != Phase::Tweens)
            return;
        // Counts by index, because a callback may start a tween and so make the vector move its
        // memory. Such a newcomer is still reached in this pass, but Move leaves it alone in the
        // frame of its start.
        for (std::size_t i = 0; i < _tweens.size(); ++i) {
            // A copy of the pointer, so that the state outlives whatever its callbacks do.
            const std::shared_ptr<Tween::Running> tween = _tweens[i];
            try {
                Move(*tween);
            } catch (...) {
                // A callback that throws ends only its own tween; the others still move in this
                // frame.
                tween->isOver = true;
                LogFailure("a tween");
            }
        }
        // Only now, since taking entries out during the loop would shift those that have not had
        // their turn.
        std::erase_if(_tweens, [](const auto& tween) { return tween->isOver; });
    }
    void Add(std::shared_ptr<Tween::Running> tween) {
        tween->from = Time::Frame();
        _tweens.push_back(std::move(tween));
    }

private:
    // Brings one tween forward by a frame. Nothing is called for a tween whose target has died,
    // not even onDone.
    static void Move(Tween::Running& tween) {
        if (tween.target.Id() != 0 && !tween.target.IsAlive())
            tween.isOver = true;
        if (tween.isOver || tween.isPaused || tween.from == Time::Frame())
            return;
        // A paused member still counts as playing, a killed one does not. A group without members
        // is therefore over at its first move.
        if (tween.isGroup) {
            if (std::none_of(tween.members.begin(), tween.members.end(),
                             [](const Tween& each) { return each.IsPlaying(); }))
                End(tween);
            return;
        }
        tween.elapsed += tween.options.isUnscaled ? Time::UnscaledDelta() : Time::Delta();
        // The delay is taken off the total instead of being counted down, so the part of a frame
        // beyond it is not lost.
        const double played = tween.elapsed - tween.options.delay;
        if (played < 0.0)
            return;
        // Without a usable length there is nothing to divide by. A tween of 0 seconds with 3 loops
        // counts as 3 loops played and goes straight to its end.
        const bool isTimed = std::isfinite(tween.seconds) && tween.seconds > 0.0f;
        const double loops = isTimed ? played / tween.seconds : std::max(tween.options.loops, 1);
        // With 2 seconds, 3 loops and 5 seconds played, loops is 2.5: loop 2, half way. From 6
        // seconds on it is the last, and loop and way are pinned to 2 and 1, so that a late frame
        // does not overshoot.
        const bool isLast = tween.options.loops >= 0 && loops >= tween.options.loops;
        const double loop = isLast ? std::max(tween.options.loops, 1) - 1 : std::floor(loops);
        const float way = isLast ? 1.0f : static_cast<float>(loops - loop);
        // Loops count from 0, so the odd ones lead back. Two loops back and forth end with 0, at
        // the start value.
        const bool leadsBack = tween.options.backAndForth && std::fmod(loop, 2.0) == 1.0;
        tween.apply(Shaped(tween.options, leadsBack ? 1.0f - way : way));
        if (tween.options.onStep)
            tween.options.onStep();
        // The callbacks above may have killed the tween, and a killed one must not call onDone.
        if (isLast && !tween.isOver)
            End(tween);
    }
    // A curve is read along its own length: half way through a curve of length 3 is read at 1.5.
    static float Shaped(const TweenOptions& options, float t) {
        return options.curve ? options.curve->Evaluate(t * options.curve->Length()) : Eased(options.ease, t);
    }
    // Marks the tween as over before calling onDone, so that the handler already finds it
    // finished. The handler is moved out first and thus runs once at most.
    static void End(Tween::Running& tween) {
        tween.isOver = true;
        if (const auto done = std::exchange(tween.options.onDone, nullptr))
            done();
    }

    std::vector<std::shared_ptr<Tween::Running>> _tweens;
};
static const RegisteredPart<Tweens> tweens;

// A paused tween is playing, too. The target is checked here as well, since it may have died after
// the last pass.
bool Tween::IsPlaying() const {
    return _running && !_running->isOver && (_running->target.Id() == 0 || _running->target.IsAlive());
}
// Goes down through the members, thus also to the step that a sequence is at, and to groups within
// groups.
void Tween::Pause() {
    if (!_running)
        return;
    _running->isPaused = true;
    for (Tween& member : _running->members)
        member.Pause();
}
// Wakes all members, including those that were paused by themselves before.
void Tween::Resume() {
    if (!_running)
        return;
    _running->isPaused = false;
    for (Tween& member : _running->members)
        member.Resume();
}
// Only marks; the list drops the tween at the end of its next pass. Works from within the tween's
// own callbacks, too, as Move looks at the mark again after them.
void Tween::Kill() {
    if (!_running)
        return;
    _running->isOver = true;
    for (Tween& member : _running->members)
        member.Kill();
}

// The list holds the state as well, so a tween goes on when the caller throws the returned handle
// away.
Tween StartTween(EngineObject& target, float seconds, TweenOptions options, std::function<void(float)> apply) {
    auto running = std::make_shared<Tween::Running>();
    running->target = target.Handle();
    running->seconds = seconds;
    running->options = std::move(options);
    running->apply = std::move(apply);
    World::Current().Part<Tweens>().Add(running);
    return Tween(std::move(running));
}

// The callbacks keep a plain reference to the transform. That holds because Move checks the
// target's handle before it calls apply.
Tween TweenPosition(Transform& transform, Vec3 to, float seconds, TweenOptions options) {
    return TweenValue<Vec3>(
        transform, [&transform] { return transform.Position(); },
        [&transform](Vec3 position) { transform.SetPosition(position); }, to, seconds, std::move(options));
}
Tween TweenLocalPosition(Transform& transform, Vec3 to, float seconds, TweenOptions options) {
    return TweenValue<Vec3>(
        transform, [&transform] { return transform.LocalPosition(); },
        [&transform](Vec3 position) { transform.SetLocalPosition(position); }, to, seconds, std::move(options));
}
Tween TweenLocalScale(Transform& transform, Vec3 to, float seconds, TweenOptions options) {
    return TweenValue<Vec3>(
        transform, [&transform] { return transform.LocalScale(); },
        [&transform](Vec3 scale) { transform.SetLocalScale(scale); }, to, seconds, std::move(options));
}

// Each swing is a straight way from the last offset to a new one, roughly on the other side.
Tween TweenShake(EngineObject& target, std::function<Vec3()> get, std::function<void(Vec3)> set, float seconds,
                 Vec3 strength, int vibrato, float randomness, bool ignoreZ, bool fadeOut) {
    struct Swings {
        std::optional<Vec3> rest;
        int swing = -1;
        float angle = 0.0f;
        Vec3 from, to;
    };
    TweenOptions options;
    options.ease = Ease::Linear;
    // How many swings fit in, with fractions: 0.55 seconds at 10 a second give 5.5, and the last
    // one is cut off half way. At least one, however short the time.
    const float swings = std::max(1.0f, seconds * static_cast<float>(vibrato));
    return StartTween(
        target, seconds, std::move(options),
        [=, get = std::move(get), set = std::move(set), state = Swings()](float t) mutable {
            // The rest value is read once, at the first move. Every later value is set from it, so
            // what others write meanwhile is overwritten.
            if (!state.rest) {
                state.rest = get();
                state.angle = Random::Range(0.0f, 360.0f);
            }
            const int swing = std::min(FloorToInt(t * swings), FloorToInt(swings));
            if (swing != state.swing) {
                state.swing = swing;
                // An angle of 40 with a randomness of 90 becomes something from 130 to 310.
                state.angle += 180.0f + Random::Range(-randomness, randomness);
                // With 5 swings the strength falls from 5/6 in the first to 1/6 in the fifth.
                const float left = fadeOut ? 1.0f - (static_cast<float>(swing) + 1.0f) / (swings + 1.0f) : 1.0f;
                state.from = state.to;
                state.to = {std::cos(state.angle * ToRadians) * strength.x * left,
                            std::sin(state.angle * ToRadians) * strength.y * left,
                            ignoreZ ? 0.0f : Random::Range(-strength.z, strength.z) * left};
            }
            set(t == 1.0f ? *state.rest
                          : *state.rest + Lerp(state.from, state.to, t * swings - static_cast<float>(swing)));
        });
}

// Has no target of its own and so does not depend on the life of any object. Members whose targets
// die count as finished.
Tween TweenGroup(std::vector<Tween> members, std::function<void()> onDone) {
    auto running = std::make_shared<Tween::Running>();
    running->isGroup = true;
    running->members = std::move(members);
    running->options.onDone = std::move(onDone);
    World::Current().Part<Tweens>().Add(running);
    return Tween(std::move(running));
}

Tween TweenSequence(EngineObject& target, std::vector<TweenStep> steps) {
    struct State {
        std::vector<TweenStep> steps;
        std::size_t next = 0;
        float waited = 0.0f;
        bool isStarted = false;
    };
    // An endless tween that looks each frame how far the present step is.
    auto state = std::make_shared<State>();
    state->steps = std::move(steps);
    auto running = std::make_shared<Tween::Running>();
    running->target = target.Handle();
    // Length and fraction mean nothing here; the endless loops only make Move call apply every
    // frame.
    running->seconds = 1.0f;
    running->options.loops = -1;
    // The callback is stored in the state it needs, so a shared pointer would keep that state
    // alive forever. Run holds one during the call, so the lock succeeds.
    running->apply = [state, weak = std::weak_ptr(running)](float) {
        const auto self = weak.lock();
        state->waited += Time::Delta();
        // Steps with neither a wait nor a running tween pass in the same frame. A step may also
        // kill the sequence, which stops the loop.
        while (state->next < state->steps.size() && !self->isOver) {
            TweenStep& step = state->steps[state->next];
            if (state->waited < step.wait)
                break;
            // Starts the step's tween once; in later frames the mark is already set and only the
            // look at the member below remains.
            if (!std::exchange(state->isStarted, true) && step.start)
                self->members = {step.start()};
            // A step without a start finds the finished tween of an earlier step here, or none,
            // and goes on at once.
            if (!self->members.empty() && self->members.front().IsPlaying())
                break;
            if (step.then)
                step.then();
            ++state->next;
            // Time beyond the wait is not carried over: each step counts from zero.
            state->waited = 0.0f;
            state->isStarted = false;
        }
        if (state->next == state->steps.size())
            self->isOver = true;
    };
    World::Current().Part<Tweens>().Add(running);
    return Tween(std::move(running));
}

}  // namespace Engine
