#pragma once

#include "Engine/Animation/Animated.h"
#include "Engine/Animation/AnimatorController.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {

/// What a layer plays.
struct AnimatorStateInfo {
    int shortNameHash = 0;
    double normalizedTime = 0.0;  // 1 after one play; it keeps growing when the clip loops
    float length = 0.0f;          // seconds, at the state's speed 1
    bool loops = false;

    bool IsName(std::string_view name) const { return shortNameHash == AnimatorHash(name); }
};

/// What happens while a state of a controller is played. Each animator has its own copies.
///
/// What a behaviour does to the animator counts from the next step on.
class AnimatorBehaviour {
public:
    virtual ~AnimatorBehaviour() = default;
    virtual void OnStateEnter(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
    virtual void OnStateUpdate(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
    virtual void OnStateExit(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
    /// On a machine: before its first state is chosen, so a parameter set here decides it.
    virtual void OnStateMachineEnter(Animator& /*animator*/) {}
};

/// A parameter or a state, by name or by its number.
struct AnimatorName {
    AnimatorName(int hashed) : hash(hashed) {}
    AnimatorName(std::string_view name) : hash(AnimatorHash(name)) {}
    AnimatorName(const char* name) : hash(AnimatorHash(name)) {}
    AnimatorName(const std::string& name) : hash(AnimatorHash(name)) {}
    int hash;
};

/// Plays a controller on its object and the nodes below.
class Animator final : public Animated {
public:
    struct PlayingClip {
        Ref<AnimationClip> clip;
        float weight;  // within its layer; exactly 1 when it plays alone
    };

    ~Animator() override;

    const Ref<RuntimeAnimatorController>& Controller() const { return _controller; }
    /// Between a controller and those that only replace its clips nothing is lost; anything else begins anew.
    void SetController(Ref<RuntimeAnimatorController> controller);

    /// Stays set until a transition uses it up.
    void SetTrigger(AnimatorName trigger) { SetParameter(trigger, 1.0f); }
    void ResetTrigger(AnimatorName trigger) { SetParameter(trigger, 0.0f); }
    void Trigger(std::string name) { SetTrigger(name); }  // for content: "SetTrigger"
    void SetBool(AnimatorName parameter, bool value) { SetParameter(parameter, value ? 1.0f : 0.0f); }
    void SetInt(AnimatorName parameter, int value) { SetParameter(parameter, static_cast<float>(value)); }
    void SetFloat(AnimatorName parameter, float value) { SetParameter(parameter, value); }
    bool GetBool(AnimatorName parameter) const { return GetFloat(parameter) != 0.0f; }
    int GetInt(AnimatorName parameter) const { return static_cast<int>(GetFloat(parameter)); }
    float GetFloat(AnimatorName parameter) const;  // 0 when the controller has no such parameter
    const std::vector<AnimatorParameter>& Parameters() const;

    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }

    int LayerCount() const { return static_cast<int>(_layers.size()); }
    int LayerIndex(std::string_view name) const;  // -1 when there is none
    float LayerWeight(int layer) const;           // of the first one always 1
    void SetLayerWeight(int layer, float weight);

    AnimatorStateInfo State(int layer) const;  // during a blend the one that is left
    AnimatorStateInfo NextState(int layer) const;
    bool IsInTransition(int layer) const;
    void Clips(int layer, std::vector<PlayingClip>& into) const;

    /// At once, without a blend. State "" is the present one of the first layer, layer -1 the first that has
    /// the state.
    void Play(AnimatorName state, int layer = -1, double normalizedTime = 0.0);
    void StopPlayback() { _isStopped = true; }  // until the next Play only Advance moves it
    void Advance(float seconds);
    bool IsHumanoid() const { return _isHumanoid; }

    template <class T>
    std::vector<T*> Behaviours() const {
        std::vector<T*> found;
        for (const auto& behaviour : _behaviours)
            if (T* one = dynamic_cast<T*>(behaviour.get()))
                found.push_back(one);
        return found;
    }

protected:
    void OnCreated() override;
    void OnAnimate() override;

private:
    friend void Describe(TypeBuilder<Animator>& type);

    struct Playing {
        int state = -1;
        double time = 0.0;       // normalized
        double lastTime = -1.0;  // of the step before; clip events lie between the two
    };
    struct Layer {
        Playing now;
        Playing next;  // while a blend runs
        float blended = 0.0f;
        float blend = 0.0f;
        float weight = 1.0f;
        bool isChosen = false;   // by Play, before the first step
        bool isEntered = false;  // somebody has heard of the first state
    };
    struct Call {
        enum class Kind : std::uint8_t { Enter, Update, Exit, ClipEvent } kind;
        int layer;
        int state;
        AnimatorStateInfo info;
        Ref<AnimationClip> clip;  // that calls, with the number of its event
        std::size_t event = 0;
    };

    void SetParameter(AnimatorName parameter, float value);
    void Begin();
    const AnimatorGraph& Graph() const { return _base->Graph(); }
    const AnimatorGraph::State& StateData(int layer, int state) const;
    AnimatorStateInfo Info(int layer, const Playing& playing) const;
    template <class F>
    void ForClips(const AnimatorGraph::State& state, F visit) const;  // clip, share

    void Move(int layer, Playing& playing, float seconds);
    void TakeTransitions(int layer);
    bool Holds(const AnimatorGraph::Transition& transition, int layer) const;
    int Choose(int layer, const AnimatorGraph::Transition& transition);
    int FirstState(int layer) const;
    void EndBlend(int layer);
    void QueueEvents(int layer, const Playing& playing);
    void Queue(Call::Kind kind, int layer, const Playing& playing);
    bool Deliver();  // false when a listener has ended the animator or what it plays
    void Deliver(const Call& call);
    void Pose();

    // Set in content.
    Ref<RuntimeAnimatorController> _controller;
    float _speed = 1.0f;
    bool _isHumanoid = false;
    bool _isUnscaled = false;  // real time, for what lies over a run

    Ref<AnimatorController> _base;  // whose graph the rest refers to
    std::vector<float> _values;     // of the parameters
    std::vector<Layer> _layers;
    std::vector<std::shared_ptr<AnimatorBehaviour>> _behaviours;
    std::vector<Call> _calls;
    int _depth = 0;  // of Advance inside its own callbacks
    bool _isStopped = false;
    std::unique_ptr<class PoseWriter> _pose;
};

}  // namespace Engine
