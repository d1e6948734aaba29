/*
 * Turns controllers as written in content, where states and parameters are linked by name, into a
 * graph of numbers that an animator can follow quickly. Graph builds it on first use: the
 * parameters first, then each layer through a GraphBuilder, which collects machines and states
 * before it resolves the names in transitions. The graph points back into the controller's own
 * machines and states, so these must stay where they are as long as it is used. The rest finds
 * clips and describes the fields of the content types.
 */
#include "Engine/Animation/AnimatorController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"

#include <algorithm>

namespace Engine {

AnimatorController::AnimatorController() = default;
AnimatorController::~AnimatorController() = default;

std::vector<Ref<AnimationClip>> AnimatorController::Clips() const {
    std::vector<Ref<AnimationClip>> clips;
    const auto add = [&clips](const Ref<AnimationClip>& clip) {
        // Null clips are left out and each clip is listed once, in the order in which it is first
        // met.
        if (clip && std::find(clips.begin(), clips.end(), clip) == clips.end())
            clips.push_back(clip);
    };
    // The lambda gets itself as an argument because it cannot name itself in its own body. A
    // machine's own states come before those of the machines inside it.
    const auto collect = [&](const auto& self, const AnimatorMachine& machine) -> void {
        for (const AnimatorState& state : machine.states) {
            add(state.clip);
            for (const AnimatorState::Blended& blended : state.blended)
                add(blended.clip);
        }
        for (const AnimatorMachine& inner : machine.machines)
            self(self, inner);
    };
    for (const AnimatorLayer& layer : _layers)
        collect(collect, layer.machine);
    for (const Ref<AnimationClip>& clip : _moreClips)
        add(clip);
    return clips;
}

// The result is a reference into the overrides or the argument itself, so the argument must
// outlive it. If a clip is replaced twice, the first entry counts.
const Ref<AnimationClip>& AnimatorOverrideController::ClipFor(const Ref<AnimationClip>& clip) const {
    for (const Override& override : _overrides)
        if (override.original == clip)
            return override.clip;
    return clip;
}

namespace {
/// Turns the names of one layer into numbers.
class GraphBuilder {
public:
    GraphBuilder(const AnimatorController& controller, AnimatorGraph& graph) : _controller(controller), _graph(graph) {}

    void Add(const AnimatorLayer& layer) {
        // Points into a vector that the next layer may move, so it is set anew for each layer and
        // used only during this call.
        _layer = &_graph.layers.emplace_back();
        // All states and machines must have their numbers before anything is translated, since a
        // transition may lead to a state listed later or inside another machine.
        AddMachine(layer.machine);
        _layer->anyState = Translated(layer.anyState);
        for (AnimatorGraph::State& state : _layer->states)
            state.transitions = Translated(state.data->transitions);
        for (AnimatorGraph::Machine& machine : _layer->machines) {
            machine.entries = Translated(machine.data->entries);
            // The entry named in content comes first, then the first state, then the first inner
            // machine. With no entry named and the states Idle and Run, the machine starts in
            // Idle.
            std::string first = machine.data->entry;
            if (first.empty() && !machine.data->states.empty())
                first = machine.data->states.front().name;
            else if (first.empty() && !machine.data->machines.empty())
                first = machine.data->machines.front().name;
            // Made as a transition without conditions, exit time or blend, so that Choose can
            // follow it like any other. If the machine is empty the name stays empty too, and no
            // error is logged for that.
            machine.entry = Translated(AnimatorTransition{first, {}, {}, 0.0f});
        }
    }

private:
    void AddMachine(const AnimatorMachine& machine) {
        // Added before its inner machines, which makes the outermost machine number 0, where
        // Advance and FirstState begin.
        _layer->machines.push_back({&machine, {}, {}, AddBehaviours(machine.behaviours)});
        for (const AnimatorState& state : machine.states)
            _layer->states.push_back({&state,
                                      AnimatorHash(state.name),
                                      Parameter(state.blendParameter),
                                      Parameter(state.speedParameter),
                                      {},
                                      AddBehaviours(state.behaviours)});
        for (const AnimatorMachine& inner : machine.machines)
            AddMachine(inner);
    }
    int AddBehaviours(const std::vector<std::shared_ptr<AnimatorBehaviour>>& behaviours) {
        // The behaviours of one owner lie side by side, so the first number and the owner's own
        // count are enough to find them. If a machine has two and its first state one, they begin
        // at 0 and 2. An empty list also gets a number, which is then not used.
        const int first = static_cast<int>(_graph.behaviours.size());
        for (const auto& behaviour : behaviours)
            _graph.behaviours.push_back(behaviour.get());
        return first;
    }
    int Parameter(const std::string& name) const {
        // No name and an unknown name both give -1, but only the unknown one is logged. The
        // animator then blends at 0, plays with a speed factor of 1 and lets no condition hold.
        // The graph's parameters must be filled in before this is called.
        if (name.empty())
            return -1;
        const auto found = std::find(_graph.parameters.begin(), _graph.parameters.end(), AnimatorHash(name));
        if (found == _graph.parameters.end())
            LogError("The controller \"" + _controller.Name() + "\" has no parameter \"" + name + "\".");
        return found == _graph.parameters.end() ? -1 : static_cast<int>(found - _graph.parameters.begin());
    }
    std::vector<AnimatorGraph::Transition> Translated(const std::vector<AnimatorTransition>& transitions) const {
        std::vector<AnimatorGraph::Transition> translated;
        for (const AnimatorTransition& transition : transitions)
            translated.push_back(Translated(transition));
        return translated;
    }
    AnimatorGraph::Transition Translated(const AnimatorTransition& transition) const {
        AnimatorGraph::Transition made;
        made.exitTime = transition.exitTime;
        made.blend = transition.blend;
        // A state goes before a machine of the same name. Among states of the same name the last
        // is taken, among machines the first.
        for (int i = 0; i < std::ssize(_layer->states); ++i)
            if (_layer->states[i].data->name == transition.to)
                made.state = i;
        for (int i = 0; i < std::ssize(_layer->machines) && made.state < 0; ++i)
            if (_layer->machines[i].data->name == transition.to)
                made.machine = i;
        // The transition is kept with both numbers at -1, and Holds refuses it.
        if (made.state < 0 && made.machine < 0 && !transition.to.empty())
            LogError("The controller \"" + _controller.Name() + "\" has no state \"" + transition.to +
                     "\" to which a transition leads.");
        for (const AnimatorCondition& condition : transition.conditions)
            made.conditions.push_back({Parameter(condition.parameter), condition.mode, condition.value});
        return made;
    }

    const AnimatorController& _controller;
    AnimatorGraph& _graph;
    AnimatorGraph::Layer* _layer = nullptr;
};
}  // namespace

const AnimatorGraph& AnimatorController::Graph() const {
    // Built once and then reused, so messages about missing names appear when it is built and not
    // in each step.
    if (!_graph) {
        auto graph = std::make_unique<AnimatorGraph>();
        // In the order of the controller's list, because the animator uses the same position for
        // its values and for the kind of a parameter.
        for (const AnimatorParameter& parameter : _parameters)
            graph->parameters.push_back(AnimatorHash(parameter.name));
        // One builder for each layer, all adding to the same graph: behaviours are numbered across
        // layers, while states and machines start at 0 in each.
        for (const AnimatorLayer& layer : _layers)
            GraphBuilder(*this, *graph).Add(layer);
        // Stored only when complete; if building throws, the next call starts afresh.
        _graph = std::move(graph);
    }
    return *_graph;
}

void Describe(TypeBuilder<AnimatorBehaviour>&) {}
static const Described<AnimatorBehaviour> behaviour;

// The value is a float for every kind, and an animator starts with it.
void Describe(TypeBuilder<AnimatorParameter>& type) {
    type.Field<&AnimatorParameter::name>().Field<&AnimatorParameter::kind>().Field<&AnimatorParameter::value>();
}
// The modes If and IfNot look only at the parameter and ignore the value.
void Describe(TypeBuilder<AnimatorCondition>& type) {
    type.Field<&AnimatorCondition::parameter>().Field<&AnimatorCondition::mode>().Field<&AnimatorCondition::value>();
}
void Describe(TypeBuilder<AnimatorTransition>& type) {
    type.Field<&AnimatorTransition::to>()
        .Field<&AnimatorTransition::conditions>()
        .Field<&AnimatorTransition::exitTime>()
        .Field<&AnimatorTransition::blend>();
}
// Blended clips belong in ascending order of their thresholds, since the animator stops at the
// first one above its value.
void Describe(TypeBuilder<AnimatorState::Blended>& type) {
    type.Field<&AnimatorState::Blended::clip>().Field<&AnimatorState::Blended::at>();
}
// The single clip plays only while the list of blended ones is empty.
void Describe(TypeBuilder<AnimatorState>& type) {
    type.Field<&AnimatorState::name>()
        .Field<&AnimatorState::clip>()
        .Field<&AnimatorState::blendParameter>()
        .Field<&AnimatorState::blended>()
        .Field<&AnimatorState::speed>()
        .Field<&AnimatorState::speedParameter>()
        .Field<&AnimatorState::transitions>()
        .Field<&AnimatorState::behaviours>();
}
// The entries are tried in order, and the single entry is used when none of them holds.
void Describe(TypeBuilder<AnimatorMachine>& type) {
    type.Field<&AnimatorMachine::name>()
        .Field<&AnimatorMachine::entry>()
        .Field<&AnimatorMachine::entries>()
        .Field<&AnimatorMachine::states>()
        .Field<&AnimatorMachine::machines>()
        .Field<&AnimatorMachine::behaviours>();
}
void Describe(TypeBuilder<AnimatorLayer>& type) {
    type.Field<&AnimatorLayer::name>()
        .Field<&AnimatorLayer::weight>()
        .Field<&AnimatorLayer::anyState>()
        .Field<&AnimatorLayer::machine>();
}
// Has no fields of its own; as the common base it lets an animator hold either a full controller
// or one that replaces clips.
void Describe(TypeBuilder<RuntimeAnimatorController>& type) { type.Base<DataObject>(); }
// The graph is not listed, as it is derived from these fields.
void Describe(TypeBuilder<AnimatorController>& type) {
    type.Base<RuntimeAnimatorController>()
        .Field<&AnimatorController::_parameters>()
        .Field<&AnimatorController::_layers>()
        .Field<&AnimatorController::_moreClips>();
}
void Describe(TypeBuilder<AnimatorOverrideController::Override>& type) {
    type.Field<&AnimatorOverrideController::Override::original>().Field<&AnimatorOverrideController::Override::clip>();
}
// Holds only the controller it builds on and the replaced clips, so states and parameters come
// from that controller.
void Describe(TypeBuilder<AnimatorOverrideController>& type) {
    type.Base<RuntimeAnimatorController>()
        .Field<&AnimatorOverrideController::_controller>()
        .Field<&AnimatorOverrideController::_overrides>();
}
// Static, so these short names stay private to this file; they are initialized in the order
// written here.
static const Described<AnimatorParameter> parameter;
static const Described<AnimatorCondition> condition;
static const Described<AnimatorTransition> transition;
static const Described<AnimatorState::Blended> blended;
static const Described<AnimatorState> state;
static const Described<AnimatorMachine> machine;
static const Described<AnimatorLayer> layer;
static const Described<RuntimeAnimatorController> runtimeController;
static const Described<AnimatorController> controller;
static const Described<AnimatorOverrideController::Override> replaced;
static const Described<AnimatorOverrideController> overrideController;

}  // namespace Engine
