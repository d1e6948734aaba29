#pragma once

#include "Engine/Animation/AnimationClip.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Animator;
class AnimatorBehaviour;
class AnimatorController;
struct AnimatorGraph;

/// The number by which an animator knows a name; 0 for none. It is the same in every run.
constexpr int AnimatorHash(std::string_view name) {
    if (name.empty())
        return 0;
    std::uint32_t hash = 2166136261u;
    for (const char c : name)
        hash = (hash ^ static_cast<std::uint8_t>(c)) * 16777619u;
    return static_cast<int>(hash);
}

enum class AnimatorParameterKind { Float, Int, Bool, Trigger };

struct AnimatorParameter {
    std::string name;
    AnimatorParameterKind kind = AnimatorParameterKind::Trigger;
    float value = 0.0f;  // at the start; flags are 0 or 1
};

enum class AnimatorConditionMode { If, IfNot, Greater, Less, Equals, NotEqual };

struct AnimatorCondition {
    std::string parameter;
    AnimatorConditionMode mode = AnimatorConditionMode::If;
    float value = 0.0f;
};

/// Leads to a state, or to a machine that chooses one of its own.
struct AnimatorTransition {
    std::string to;
    std::vector<AnimatorCondition> conditions;  // all of them must hold
    std::optional<float> exitTime;              // in plays of the state that is left; without one it may go at once
    float blend = 0.0f;                         // seconds
};

struct AnimatorState {
    struct Blended {
        Ref<AnimationClip> clip;
        float at = 0.0f;  // value of the parameter at which it plays alone
    };

    std::string name;
    Ref<AnimationClip> clip;
    std::string blendParameter;  // instead of one clip: several, mixed by a parameter
    std::vector<Blended> blended;
    float speed = 1.0f;
    std::string speedParameter;  // multiplies the speed
    std::vector<AnimatorTransition> transitions;
    std::vector<std::shared_ptr<AnimatorBehaviour>> behaviours;  // each animator gets its own copies
};

struct AnimatorMachine {
    std::string name;
    std::string entry;                        // a state or machine in it; the first state when empty
    std::vector<AnimatorTransition> entries;  // asked before
    std::vector<AnimatorState> states;
    std::vector<AnimatorMachine> machines;
    std::vector<std::shared_ptr<AnimatorBehaviour>> behaviours;
};

struct AnimatorLayer {
    std::string name;
    float weight = 1.0f;                       // at the start; that of the first layer is always 1
    std::vector<AnimatorTransition> anyState;  // asked before those of the present state
    AnimatorMachine machine;
};

/// What an animator plays: a controller, or one with other clips.
class RuntimeAnimatorController : public DataObject {
public:
    virtual const AnimatorController& Base() const = 0;
    virtual const Ref<AnimationClip>& ClipFor(const Ref<AnimationClip>& clip) const { return clip; }
};

/// States and the ways between them, drawn by designers. Names of states and machines are unique within a
/// layer.
class AnimatorController final : public RuntimeAnimatorController {
public:
    AnimatorController();
    ~AnimatorController() override;

    const AnimatorController& Base() const override { return *this; }
    const std::vector<AnimatorParameter>& Parameters() const { return _parameters; }
    const std::vector<AnimatorLayer>& Layers() const { return _layers; }
    std::vector<Ref<AnimationClip>> Clips() const;  // each once, those of `_moreClips` last

    const AnimatorGraph& Graph() const;  // worked out on first use

private:
    friend void Describe(TypeBuilder<AnimatorController>& type);

    std::vector<AnimatorParameter> _parameters;
    std::vector<AnimatorLayer> _layers;
    std::vector<Ref<AnimationClip>> _moreClips;  // that only override controllers play
    mutable std::unique_ptr<const AnimatorGraph> _graph;
};

/// Another controller with some of its clips replaced. All else stays, also in the middle of a movement.
class AnimatorOverrideController final : public RuntimeAnimatorController {
public:
    struct Override {
        Ref<AnimationClip> original;
        Ref<AnimationClip> clip;
    };

    const AnimatorController& Base() const override { return *_controller; }
    const Ref<AnimationClip>& ClipFor(const Ref<AnimationClip>& clip) const override;

private:
    friend void Describe(TypeBuilder<AnimatorOverrideController>& type);

    Ref<AnimatorController> _controller;
    std::vector<Override> _overrides;
};

/// A controller made ready for playing: names are numbers.
struct AnimatorGraph {
    struct Condition {
        int parameter;  // -1: unknown, never holds
        AnimatorConditionMode mode;
        float value;
    };
    struct Transition {
        int state = -1;  // one of the two
        int machine = -1;
        std::vector<Condition> conditions;
        std::optional<float> exitTime;
        float blend;
    };
    struct State {
        const AnimatorState* data;
        int name;
        int blendParameter;
        int speedParameter;
        std::vector<Transition> transitions;
        int firstBehaviour;  // of all in the controller
    };
    struct Machine {
        const AnimatorMachine* data;
        Transition entry;
        std::vector<Transition> entries;
        int firstBehaviour;
    };
    struct Layer {
        std::vector<Transition> anyState;
        std::vector<State> states;
        std::vector<Machine> machines;  // the first one holds all
    };

    std::vector<int> parameters;  // hashes
    std::vector<Layer> layers;
    std::vector<const AnimatorBehaviour*> behaviours;
};

}  // namespace Engine
