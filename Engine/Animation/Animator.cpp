/*
 * Plays the state machines of a controller, layer by layer, and turns them into callbacks and a
 * pose. Begin sets up values, behaviours and layers in the order of the controller's graph, whose
 * numbers index them. An Advance moves the playing states, ends blends, takes transitions and
 * queues state callbacks and clip events. Deliver then makes these calls, and Pose follows only if
 * the animator and its base controller have outlived them. Conditions, blends and speeds all read
 * the same float values, while Play switches a layer at once and leaves its callbacks to the next
 * step.
 */
#include "Engine/Animation/Animator.h"

#include "Engine/Animation/PoseWriter.h"
#include "Engine/Platform/Log.h"
#include "Engine/World.h"

#include <algorithm>
#include <cmath>

namespace Engine {

// Defined here, where PoseWriter is a complete type; the header only declares it, and the
// unique_ptr needs the full type to delete it.
Animator::~Animator() = default;
void Animator::OnCreated() {
    if (!_base && _controller)
        Begin();
}
void Animator::OnAnimate() {
    // At speed 0 the whole step is left out, so there are no update callbacks and no pose is
    // written. A negative speed still steps, backwards.
    if (!_isStopped && _speed != 0.0f)
        Advance((_isUnscaled ? Time::UnscaledDelta() : Time::Delta()) * _speed);
}

// Controller

void Animator::SetController(Ref<RuntimeAnimatorController> controller) {
    if (controller == _controller)
        return;
    _controller = std::move(controller);
    // With the same base the graph is the same, so states, times and values stay valid, and
    // ClipFor of the new controller supplies the clips from the next use on.
    if (_controller && Ref(const_cast<AnimatorController&>(_controller->Base())) == _base)
        return;  // only its clips are others
    Begin();
}

void Animator::Begin() {
    // Everything below is indexed by the graph of this base, so it is all thrown away together,
    // including queued calls that carry old state numbers. Without a controller the animator is
    // left empty, with no layers.
    _base = _controller ? const_cast<AnimatorController*>(&_controller->Base()) : nullptr;
    _values.clear();
    _layers.clear();
    _behaviours.clear();
    _calls.clear();
    _isStopped = false;
    if (!_base)
        return;
    for (const AnimatorParameter& parameter : _base->Parameters())
        _values.push_back(parameter.value);
    // Answers null for each handle, so the copying of a behaviour maps no engine object to a copy.
    class NoCopies final : public CopyMap {
        EngineObject* CopyOf(ObjectHandle) const override { return nullptr; }
    };
    // The copies keep the graph's order, since firstBehaviour of a state or machine counts into
    // this list. The dynamic_cast to void gives the start of the complete object, so a derived
    // behaviour is copied whole. The pointer that is stored shares ownership with the copy and
    // takes its first byte for the AnimatorBehaviour, which must therefore lie at the start.
    for (const AnimatorBehaviour* behaviour : Graph().behaviours) {
        const std::shared_ptr<void> copy =
            CopyOfRecord(Types::Of(typeid(*behaviour)), dynamic_cast<const void*>(behaviour), NoCopies());
        _behaviours.emplace_back(copy, static_cast<AnimatorBehaviour*>(copy.get()));
    }
    for (const AnimatorLayer& layer : _base->Layers()) {
        Layer& made = _layers.emplace_back();
        made.weight = layer.weight;
        // Provisional, so that State has an answer before the first step. Advance chooses again
        // unless Play has chosen by then.
        made.now.state = FirstState(static_cast<int>(_layers.size()) - 1);
    }
    if (!_pose)
        _pose = std::make_unique<PoseWriter>(Object());
}

const std::vector<AnimatorParameter>& Animator::Parameters() const {
    static const std::vector<AnimatorParameter> none;
    return _base ? _base->Parameters() : none;
}
void Animator::SetParameter(AnimatorName parameter, float value) {
    if (!_base)
        return;
    const auto& known = Graph().parameters;
    // The position among the graph's hashes is also the position in _values. A name that is not
    // found is ignored without a message.
    if (const auto found = std::find(known.begin(), known.end(), parameter.hash); found != known.end())
        _values[found - known.begin()] = value;
}
float Animator::GetFloat(AnimatorName parameter) const {
    if (!_base)
        return 0.0f;
    const auto& known = Graph().parameters;
    const auto found = std::find(known.begin(), known.end(), parameter.hash);
    return found == known.end() ? 0.0f : _values[found - known.begin()];
}

int Animator::LayerIndex(std::string_view name) const {
    // Without a base there are no layers either, so the loop never touches a null _base.
    for (int i = 0; i < LayerCount(); ++i)
        if (_base->Layers()[i].name == name)
            return i;
    return -1;
}
float Animator::LayerWeight(int layer) const {
    if (layer < 0 || layer >= LayerCount())
        return 0.0f;
    return layer == 0 ? 1.0f : _layers[layer].weight;
}
void Animator::SetLayerWeight(int layer, float weight) {
    // Stored as given, even for layer 0, where LayerWeight ignores it; Pose clamps it to 0..1 when
    // it is used.
    if (layer >= 0 && layer < LayerCount())
        _layers[layer].weight = weight;
}

// States

const AnimatorGraph::State& Animator::StateData(int layer, int state) const {
    // Nothing is checked here: callers need a base, a valid layer and a state that is not -1.
    return Graph().layers[layer].states[state];
}

/// Each clip of a state with its share of the pose.
template <class F>
void Animator::ForClips(const AnimatorGraph::State& state, F visit) const {
    // A list of blended clips takes precedence over the single clip.
    const auto& blended = state.data->blended;
    if (blended.empty()) {
        if (state.data->clip)
            if (const Ref<AnimationClip>& clip = _controller->ClipFor(state.data->clip))
                visit(clip, 1.0f);
        return;
    }
    // Finds the first clip whose threshold lies above the value, which needs thresholds in
    // ascending order. A missing blend parameter counts as 0.
    const float value = state.blendParameter < 0 ? 0.0f : _values[state.blendParameter];
    std::size_t above = 0;
    while (above < blended.size() && blended[above].at <= value)
        ++above;
    // Outside the thresholds the nearest end plays alone. With thresholds 0, 1 and 3, a value of
    // -1 gives the first clip and 3 or more the last.
    if (above == 0 || above == blended.size())
        return visit(_controller->ClipFor(blended[above == 0 ? 0 : above - 1].clip), 1.0f);
    // With thresholds 0, 1 and 3 and a value of 2, the clips at 1 and 3 get 0.5 each. At a value
    // of exactly 1 the share is 0 and only the clip at 1 is visited, so shares always add up to 1.
    const float share = InverseLerp(blended[above - 1].at, blended[above].at, value);
    if (share < 1.0f)
        visit(_controller->ClipFor(blended[above - 1].clip), 1.0f - share);
    if (share > 0.0f)
        visit(_controller->ClipFor(blended[above].clip), share);
}
AnimatorStateInfo Animator::Info(int layer, const Playing& playing) const {
    if (playing.state < 0)
        return {};
    const AnimatorGraph::State& state = StateData(layer, playing.state);
    AnimatorStateInfo info{state.name, playing.time};
    ForClips(state, [&](const Ref<AnimationClip>& clip, float share) {
        // The length is the average by share: 2 s at 0.25 and 1 s at 0.75 give 1.25 s. One looping
        // clip is enough to make the whole state loop.
        info.length += clip->Length() * share;
        info.loops |= clip->Loops();
    });
    return info;
}
AnimatorStateInfo Animator::State(int layer) const {
    return layer < 0 || layer >= LayerCount() ? AnimatorStateInfo() : Info(layer, _layers[layer].now);
}
AnimatorStateInfo Animator::NextState(int layer) const {
    // IsInTransition also checks the range, so the layer is indexed only when it exists.
    return IsInTransition(layer) ? Info(layer, _layers[layer].next) : AnimatorStateInfo();
}
bool Animator::IsInTransition(int layer) const {
    return layer >= 0 && layer < LayerCount() && _layers[layer].next.state >= 0;
}
void Animator::Clips(int layer, std::vector<PlayingClip>& into) const {
    into.clear();
    if (layer < 0 || layer >= LayerCount())
        return;
    const Layer& playing = _layers[layer];
    const bool isBlending = playing.next.state >= 0;
    // A blend that is 0.1 s into 0.4 s gives the next state 0.25 and the present one 0.75. The
    // divisor is above 0 here, because TakeTransitions ends a blend without duration at once.
    const float next = isBlending ? Clamp01(playing.blended / playing.blend) : 0.0f;
    const auto add = [&](const Playing& one, float weight) {
        if (one.state >= 0 && weight > 0.0f)
            ForClips(StateData(layer, one.state),
                     [&](const Ref<AnimationClip>& clip, float share) { into.push_back({clip, weight * share}); });
    };
    add(playing.now, isBlending ? 1.0f - next : 1.0f);
    if (isBlending)
        add(playing.next, next);
}

constexpr float JustBefore = 1e-6f;  // an event at the very start is passed in the first step

void Animator::Play(AnimatorName state, int layer, double normalizedTime) {
    if (!_base || _layers.empty())
        return;
    // Comes before the search, so even a state that is not found ends StopPlayback.
    _isStopped = false;
    int index = -1;
    // Hash 0 restarts what the layer already plays; a negative layer then means layer 0.
    if (state.hash == 0) {
        layer = std::max(layer, 0);
        if (layer < LayerCount())
            index = _layers[layer].now.state;
    }
    // Layer -1 searches all layers and layer 2 only itself, while a layer past the end searches
    // none. The loop tests index first, so setting layer inside it cannot prolong the search.
    for (int each = std::max(layer, 0);
         index < 0 && each < (layer < 0 ? LayerCount() : std::min(layer + 1, LayerCount())); ++each) {
        const auto& states = Graph().layers[each].states;
        for (int i = 0; i < std::ssize(states) && index < 0; ++i)
            if (states[i].name == state.hash) {
                index = i;
                layer = each;
            }
    }
    if (index < 0)
        return;
    Layer& played = _layers[layer];
    // A blend is cut off, and the state that was coming in gets its exit too, since its enter has
    // already been queued.
    if (played.next.state >= 0) {
        Queue(Call::Kind::Exit, layer, played.next);
        played.next = {};
    }
    // Kept so that the exit below reports the state and time that were left, not the new ones.
    const Playing before = played.now;
    played.now = {index, normalizedTime, normalizedTime - JustBefore};
    // Tells the first step to keep this state instead of choosing one through the machines.
    played.isChosen = true;
    // Before the first step no enter is queued here; Advance does that for whatever state is set
    // by then.
    if (before.state == index || !played.isEntered)
        return;  // only its time has moved, or nobody has heard of the one before
    Queue(Call::Kind::Exit, layer, before);
    Queue(Call::Kind::Enter, layer, played.now);
}

// One step

void Animator::Advance(float seconds) {
    if (!_base)
        return;
    // A callback may call Advance itself. The outer step runs at depth 0 and nested ones at 1 to
    // 3; the next is refused, which ends an endless recursion.
    if (_depth >= 4) {
        LogError("The animator of \"" + Name() + "\" is moved by its own callbacks, again and again.");
        return;
    }
    for (int layer = 0; layer < LayerCount(); ++layer) {
        Layer& playing = _layers[layer];
        // True only in the first step of a layer, which owes the enter callback of its starting
        // state.
        if (!std::exchange(playing.isEntered, true)) {
            if (!playing.isChosen && !Graph().layers[layer].machines.empty()) {
                // A made-up transition to machine 0, the outermost of the layer, lets Choose run
                // the machine callbacks and conditional entries that FirstState leaves out.
                AnimatorGraph::Transition whole;
                whole.machine = 0;
                playing.now = {Choose(layer, whole), 0.0f, -JustBefore};
            }
            if (playing.now.state >= 0)
                Queue(Call::Kind::Enter, layer, playing.now);
        }
        if (playing.now.state < 0)
            continue;
        Move(layer, playing.now, seconds);
        if (playing.next.state >= 0) {
            Move(layer, playing.next, seconds);
            // The blend runs in real step time and forwards even when the animator plays
            // backwards, so it always comes to an end.
            playing.blended += std::abs(seconds);
            if (playing.blended >= playing.blend)
                EndBlend(layer);
        }
        // Runs after the blend may have ended, so a new transition can start in the same step.
        // Updates are queued last and therefore report the states as the transitions left them.
        TakeTransitions(layer);
        Queue(Call::Kind::Update, layer, playing.now);
        if (playing.next.state >= 0)
            Queue(Call::Kind::Update, layer, playing.next);
    }
    ++_depth;
    const bool goesOn = Deliver();
    --_depth;
    // After a change of controller the layers belong to another graph that has not been stepped
    // yet, so nothing is posed.
    if (goesOn)
        Pose();
}

void Animator::Move(int layer, Playing& playing, float seconds) {
    const AnimatorGraph::State& state = StateData(layer, playing.state);
    const float factor = state.speedParameter < 0 ? 1.0f : _values[state.speedParameter];
    const AnimatorStateInfo info = Info(layer, playing);
    playing.lastTime = std::min(playing.lastTime, playing.time);
    // Time is counted in plays: 0.5 s of a 2 s clip adds 0.25 at speed 1. A state without length
    // counts seconds instead of dividing by 0.
    playing.time += seconds * state.data->speed * factor / (info.length > 0.0f ? info.length : 1.0f);
    // A state that does not loop stays at 1 (or 0 when played backwards), and from then on its
    // steps span no time.
    if (!info.loops)
        playing.time = std::clamp(playing.time, 0.0, 1.0);
    // Needs both ends of the step, so lastTime catches up only afterwards.
    QueueEvents(layer, playing);
    playing.lastTime = playing.time;
}

void Animator::EndBlend(int layer) {
    Layer& playing = _layers[layer];
    // Queued before the exchange, while now is still the state being left. The new state keeps the
    // time it reached during the blend, and the emptied next marks that no blend runs.
    Queue(Call::Kind::Exit, layer, playing.now);
    playing.now = std::exchange(playing.next, {});
}

void Animator::TakeTransitions(int layer) {
    Layer& playing = _layers[layer];
    const AnimatorGraph::Layer& graph = Graph().layers[layer];
    // Transitions without a blend can follow one another within a step. The limit of 8 stops a
    // circle of them whose conditions all hold.
    for (int taken = 0; taken < 8 && playing.next.state < 0; ++taken) {
        const auto& own = graph.states[playing.now.state].transitions;
        const auto holds = [&](const AnimatorGraph::Transition& transition) { return Holds(transition, layer); };
        // Transitions from any state go before the state's own, and within each list the first
        // that holds wins.
        auto transition = std::find_if(graph.anyState.begin(), graph.anyState.end(), holds);
        if (transition == graph.anyState.end()) {
            transition = std::find_if(own.begin(), own.end(), holds);
            if (transition == own.end())
                return;
        }
        // Triggers are used up before Choose runs, so entries of a machine on the way already read
        // them as 0. They stay used up even if no state is found.
        for (const AnimatorGraph::Condition& condition : transition->conditions)
            if (condition.parameter >= 0 && Parameters()[condition.parameter].kind == AnimatorParameterKind::Trigger)
                _values[condition.parameter] = 0.0f;
        const int target = Choose(layer, *transition);
        if (target < 0)
            return;
        playing.next = {target, 0.0f, -JustBefore};
        playing.blended = 0.0f;
        playing.blend = transition->blend;
        // Enter is queued before EndBlend queues the exit, so listeners hear of the new state
        // first, even without a blend. Play does it the other way round.
        Queue(Call::Kind::Enter, layer, playing.next);
        if (playing.blend <= 0.0f)
            EndBlend(layer);
    }
}

bool Animator::Holds(const AnimatorGraph::Transition& transition, int layer) const {
    // A target name that was not found leaves both numbers at -1, and such a transition is never
    // taken.
    if (transition.state < 0 && transition.machine < 0)
        return false;
    // Measured in plays of the present state: 0.9 waits for 90 % of the first play, 1.5 for the
    // middle of the second if it loops.
    if (transition.exitTime && _layers[layer].now.time < *transition.exitTime)
        return false;
    // With no conditions this is true, so a transition without an exit time holds at once. A
    // condition on an unknown parameter never holds.
    return std::all_of(transition.conditions.begin(), transition.conditions.end(), [this](const auto& condition) {
        if (condition.parameter < 0)
            return false;
        const float value = _values[condition.parameter];
        switch (condition.mode) {
            case AnimatorConditionMode::If:
                return value != 0.0f;
            case AnimatorConditionMode::IfNot:
                return value == 0.0f;
            case AnimatorConditionMode::Greater:
                return value > condition.value;
            case AnimatorConditionMode::Less:
                return value < condition.value;
            case AnimatorConditionMode::Equals:
                return value == condition.value;
            case AnimatorConditionMode::NotEqual:
                return value != condition.value;
        }
        return false;
    });
}

/// The state to which a transition leads. Machines on the way may set parameters first.
int Animator::Choose(int layer, const AnimatorGraph::Transition& transition) {
    const AnimatorGraph::Layer& graph = Graph().layers[layer];
    const AnimatorGraph::Transition* way = &transition;
    // Follows machines until a state is reached. More steps than there are machines mean that
    // their entries lead in a circle, and the search gives up with -1.
    for (std::size_t depth = 0; way->state < 0 && way->machine >= 0 && depth <= graph.machines.size(); ++depth) {
        const AnimatorGraph::Machine& machine = graph.machines[way->machine];
        for (std::size_t i = 0; i < machine.data->behaviours.size(); ++i) {
            try {
                // Called directly, not queued, because the entries tested below must see the
                // parameters it sets.
                _behaviours[machine.firstBehaviour + i]->OnStateMachineEnter(*this);
            } catch (...) {
                LogFailure("a behaviour of an animator");
            }
        }
        const auto chosen = std::find_if(machine.entries.begin(), machine.entries.end(),
                                         [&](const auto& entry) { return Holds(entry, layer); });
        // The first conditional entry that holds, otherwise the machine's default entry.
        way = chosen == machine.entries.end() ? &machine.entry : &*chosen;
    }
    return way->state;
}
/// The same before the first step, when nothing may be called yet.
int Animator::FirstState(int layer) const {
    const AnimatorGraph::Layer& graph = Graph().layers[layer];
    int machine = graph.machines.empty() ? -1 : 0;
    for (std::size_t depth = 0; machine >= 0 && depth <= graph.machines.size(); ++depth) {
        // Only default entries are followed; conditional ones wait for Choose, so the first step
        // may start in another state.
        const AnimatorGraph::Transition& entry = graph.machines[machine].entry;
        if (entry.state >= 0)
            return entry.state;
        machine = entry.machine;
    }
    return -1;
}

// Callbacks

void Animator::Queue(Call::Kind kind, int layer, const Playing& playing) {
    // Info is taken now, so the listener gets the time at which it happened, not the one at
    // delivery.
    if (!StateData(layer, playing.state).data->behaviours.empty())
        _calls.push_back({kind, layer, playing.state, Info(layer, playing), {}, 0});
}

/// The events of its clips that a state has passed in this step, once for each loop.
void Animator::QueueEvents(int layer, const Playing& playing) {
    // A layer that adds nothing to the pose fires no events either.
    if (layer > 0 && LayerWeight(layer) <= 0.0f)
        return;
    ForClips(StateData(layer, playing.state), [&](const Ref<AnimationClip>& clip, float share) {
        // Of two blended clips only the heavier one fires, or both at exactly 0.5. A running
        // transition does not count here, so both of its states can fire.
        if (share >= 0.5f)
            clip->ForEventsPassed(playing.lastTime, playing.time, [&](std::size_t event) {
                _calls.push_back({Call::Kind::ClipEvent, layer, playing.state, {}, clip, event});
            });
    });
}

/// After the step, for listeners do all sorts of things: change parameters, swap the clips, destroy the
/// object.
bool Animator::Deliver() {
    // Moved out first, since a callback may queue more through Play or a nested Advance while this
    // list is being walked.
    std::vector<Call> calls = std::move(_calls);
    _calls.clear();
    const Ref<AnimatorController> base = _base;
    const Ref<Animator> self(this);
    // Asked before each call and at the end. Once the base has changed, the remaining calls hold
    // numbers of another graph and are dropped.
    const auto goesOn = [&] { return self && _base == base; };
    for (const Call& call : calls) {
        if (!goesOn())
            break;
        // Caught for each call, so one failing listener does not silence the others.
        try {
            Deliver(call);
        } catch (...) {
            LogFailure(("the animator of \"" + Name() + "\"").c_str());
        }
    }
    calls.clear();
    if (_calls.empty())
        _calls = std::move(calls);  // with its memory
    return goesOn();
}
void Animator::Deliver(const Call& call) {
    if (call.kind == Call::Kind::ClipEvent) {
        // An earlier listener may have changed the clip, so the number is checked against its
        // present events.
        if (call.clip && call.event < call.clip->Events().size())
            call.clip->Events()[call.event].CallOn(Object());
        return;
    }
    const AnimatorGraph::State& state = StateData(call.layer, call.state);
    for (std::size_t i = 0; i < state.data->behaviours.size(); ++i) {
        const auto index = state.firstBehaviour + i;
        if (index >= _behaviours.size())
            return;  // another controller came
        // The copied pointer keeps the behaviour alive while it runs, even if it swaps the
        // controller and Begin clears the list.
        const std::shared_ptr<AnimatorBehaviour> behaviour = _behaviours[index];
        if (call.kind == Call::Kind::Enter)
            behaviour->OnStateEnter(*this, call.info, call.layer);
        else if (call.kind == Call::Kind::Update)
            behaviour->OnStateUpdate(*this, call.info, call.layer);
        else
            behaviour->OnStateExit(*this, call.info, call.layer);
    }
}

void Animator::Pose() {
    _pose->Begin();
    for (int layer = 0; layer < LayerCount(); ++layer) {
        const Layer& playing = _layers[layer];
        const float weight = LayerWeight(layer);
        if (weight <= 0.0f || playing.now.state < 0)
            continue;
        const float next = playing.next.state >= 0 ? Clamp01(playing.blended / playing.blend) : 0.0f;
        _pose->BeginLayer(Clamp01(weight));
        const auto add = [&](const Playing& one, float part) {
            if (one.state >= 0 && part > 0.0f)
                ForClips(StateData(layer, one.state), [&](const Ref<AnimationClip>& clip, float share) {
                    // Loops wrap into one play: 2.25 becomes 0.25, or 0.5 s of a 2 s clip, and
                    // -0.25 becomes 0.75. This is decided for each clip, so one that does not loop
                    // holds its end inside a looping state. Blended clips share the normalized
                    // time and so stay in step whatever their lengths.
                    const double time =
                        clip->Loops() ? one.time - std::floor(one.time) : std::clamp(one.time, 0.0, 1.0);
                    _pose->Add(*clip, static_cast<float>(time) * clip->Length(), part * share);
                });
        };
        add(playing.now, 1.0f - next);
        add(playing.next, next);
        _pose->EndLayer();
    }
    _pose->Write();
}

// Lists only what content sets; the playing state is left out because Begin builds it anew.
void Describe(TypeBuilder<Animator>& type) {
    type.Base<Component>()
        .Field<&Animator::_controller>()
        .Field<&Animator::_speed>()
        .Field<&Animator::_isHumanoid>()
        .Field<&Animator::_isUnscaled>()
        .Operation("SetTrigger", &Animator::Trigger);
}
static const Described<Animator> animator;

}  // namespace Engine
