/*
 * Runs one frame: Step advances the clock, then calls the parts, starts, updates and routines in a
 * fixed order. Components wait in _waitForStart, go through Enlist to _arrivals and are merged
 * into the sorted _updated by TakeArrivals. Idle ones are only noted during the updates and leave
 * together in ForgetIdle at the end.
 */
#include "Engine/World.h"

#include <algorithm>

namespace Engine {

void World::Step(float unscaledSeconds) {
    Time::Advance(unscaledSeconds);
    RunParts(Phase::Platform);
    RunParts(Phase::Pointers);
    RunParts(Phase::PostedWork);
    RunStarts();
    if (Time::Delta() > 0.0f)
        RunParts(Phase::Contacts);
    RunUpdates(false);
    RunParts(Phase::Updates);
    RunRoutines(false);
    RunParts(Phase::Routines);
    RunParts(Phase::Tweens);
    RunParts(Phase::Animation);
    RunParts(Phase::Particles);
    // Components made since the first RunStarts become ready here, in time for the late updates of
    // this frame.
    RunStarts();
    RunParts(Phase::Arrangement);
    RunUpdates(true);
    RunParts(Phase::LateUpdates);
    RunParts(Phase::Layout);
    RunParts(Phase::Canvases);
    RunParts(Phase::Audio);
    RunParts(Phase::Rendering);
    RunRoutines(true);
    RunParts(Phase::EndOfFrame);
    CleanUp();
    ForgetIdle();
    RunParts(Phase::CleanUp);
}

void World::RunParts(Phase phase) {
    for (const auto& part : _parts) {
        // Guarded one by one, so a part that throws doesn't keep the others from the phase.
        try {
            part->Run(phase);
        } catch (...) {
            const FramePart& failed = *part;
            LogFailure(typeid(failed).name());
        }
    }
}

void World::RunStarts() {
    // A started component may make more that wait.
    for (std::size_t i = 0; i < _waitForStart.size(); ++i) {
        Component& component = *_waitForStart[i];
        if (component._started || !component._on)
            continue;
        // Set before OnReady, so that a second entry of the same component is passed over.
        component._started = true;
        Enlist(component);
        Guard(component, "OnReady", [&] { component.OnReady(); });
    }
    _waitForStart.clear();
}

// Updates

/// A class that doesn't say when is updated like its base.
static int OrderOf(const TypeInfo& type) {
    // An order of 0 counts as not given, so the nearest base with another value decides.
    return type.updateOrder || !type.base ? type.updateOrder : OrderOf(*type.base);
}
void World::Enlist(Component& component) {
    const TypeInfo& type = *component._type;
    if (component._isListed || !(type.hasUpdate || type.hasLateUpdate))
        return;
    component._isListed = true;
    _arrivals.push_back({OrderOf(type), component.InstanceId(), &component, &type});
}
void World::TakeArrivals() {
    if (_arrivals.empty())
        return;
    std::sort(_arrivals.begin(), _arrivals.end());
    // Merged from the back, so that neither list needs more memory than it has.
    std::size_t old = _updated.size(), arrived = _arrivals.size();
    _updated.resize(old + arrived);
    // With 1 and 5 in _updated and 3 arriving, 5 moves to the end and 3 goes before it; then no
    // arrival is left and 1 already stands right. On a tie the older entry stays in front.
    for (std::size_t to = _updated.size(); arrived > 0;)
        _updated[--to] = old > 0 && _arrivals[arrived - 1] < _updated[old - 1] ? _updated[--old] : _arrivals[--arrived];
    _arrivals.clear();
}

void World::RunUpdates(bool late) {
    // Enlist writes only to _arrivals, so _updated doesn't change under the loop when an update
    // starts something new.
    TakeArrivals();  // whoever comes from now on waits for the next updates
    for (const Updated& each : _updated) {
        const TypeInfo& type = *each.type;
        if (!(late ? type.hasLateUpdate : type.hasUpdate)) {
            _hasIdle = _hasIdle || !(type.hasUpdate || type.hasLateUpdate);
            continue;
        }
        Component& component = *each.component;
        if (!component._on) {
            _hasIdle = true;
            continue;
        }
        if (late)
            Guard(component, "OnLateUpdate", [&] { component.OnLateUpdate(); });
        else
            Guard(component, "OnUpdate", [&] { component.OnUpdate(); });
    }
}

/// A pool hides hundreds at once: they leave the list together.
void World::ForgetIdle() {
    if (!std::exchange(_hasIdle, false))
        return;
    // Clears _isListed along with the entry; otherwise Enlist would refuse a component that is
    // switched on again.
    std::erase_if(_updated, [](const Updated& each) {
        const TypeInfo& type = *each.type;
        each.component->_isListed = each.component->_on && (type.hasUpdate || type.hasLateUpdate);
        return !each.component->_isListed;
    });
}

// The clock

void Time::Reset() {
    _delta = _unscaledDelta = 0.0f;
    _now = _realTime = 0.0;
    _frame = 0;
    _scale = 1.0f;
}
void Time::Advance(float unscaledSeconds) {
    ++_frame;
    _unscaledDelta = unscaledSeconds;
    // The limit comes before the scale: a step of 0.5 seconds at scale 2 gives a delta of about
    // 0.133, while _realTime gains the full 0.5.
    _delta = std::min(unscaledSeconds, 1.0f / 15.0f) * _scale;  // longer steps would tear the run apart
    _now += _delta;
    _realTime += unscaledSeconds;
}

}  // namespace Engine
