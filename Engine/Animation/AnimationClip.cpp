/*
 * Turns ".clip" files into clips that animators can play, and calls the operations that their
 * events name. The importer creates a clip and passes it the file's data; SetData makes curves of
 * the sampled fields and events of the calls. SetEvents and AddEvent keep the events in order of
 * time.
 */
#include "Engine/Animation/AnimationClip.h"

#include "Engine/Content/Importer.h"
#include "Engine/Platform/Log.h"
#include "Engine/World.h"

#include <algorithm>

namespace Engine {

static bool IsEarlier(const AnimationClip::Event& a, const AnimationClip::Event& b) { return a.time < b.time; }

void AnimationClip::SetEvents(std::vector<Event> events) {
    _events = std::move(events);
    std::stable_sort(_events.begin(), _events.end(), IsEarlier);
}
void AnimationClip::AddEvent(Event event) {
    // Goes behind events of the same time, so that they stay in the order they were added; the
    // stable sort above does the same.
    _events.insert(std::upper_bound(_events.begin(), _events.end(), event, IsEarlier), std::move(event));
}

void AnimationClip::Event::CallOn(SceneObject& animated) const {
    bool isHeard = !isReceiverRequired;
    animated.Search(Scope::Self, [&](Component& component) {
        if (const OperationInfo* operation = component.Type().FindOperation(function)) {
            isHeard = true;
            // The cast gives the address of the whole object, whatever its class, as the call
            // takes an untyped pointer.
            operation->call(dynamic_cast<void*>(&component), *operation, argument);
        }
        // False keeps the search going, so that the other components with this operation are
        // called too.
        return false;
    });
    if (!isHeard)
        LogError("A clip on \"" + animated.Name() + "\" calls \"" + function + "\", and no component there has it.");
}

void AnimationClip::SetData(ClipData data) {
    for (const ClipData::FieldTrack& track : data.fieldTracks) {
        std::vector<Curve::Key> keys;
        for (const float value : track.values) {
            const float time = static_cast<float>(keys.size()) / data.frameRate;
            // Makes straight lines between the samples: from 2 to 5 at 30 frames a second the
            // slope is 90, used both for leaving the last key and for reaching this one.
            const float slope = keys.empty() ? 0.0f : (value - keys.back().value) * data.frameRate;
            if (!keys.empty())
                keys.back().outTangent = slope;
            keys.push_back({time, value, slope, 0.0f});
        }
        _fieldTracks.push_back({track.path, track.component, track.field, Curve(std::move(keys))});
    }
    for (const ClipData::Call& call : data.calls)
        AddEvent({call.time, call.operation, {}, true});
    // Moved last, as both loops still read it.
    _data = std::move(data);
}

static const Importer importer(".clip", [](std::string name, const std::filesystem::path& file) -> DataObject& {
    auto& clip = World::Current().CreateData<AnimationClip>(std::move(name));
    clip.SetData(ClipData::FromBytes(ReadFile(file)));
    return clip;
});

void Describe(TypeBuilder<AnimationClip::Event>& type) {
    type.Field<&AnimationClip::Event::time>()
        .Field<&AnimationClip::Event::function>()
        .Field<&AnimationClip::Event::argument>()
        .Field<&AnimationClip::Event::isReceiverRequired>();
}
void Describe(TypeBuilder<AnimationClip::FieldTrack>& type) {
    type.Field<&AnimationClip::FieldTrack::path>()
        .Field<&AnimationClip::FieldTrack::component>()
        .Field<&AnimationClip::FieldTrack::field>()
        .Field<&AnimationClip::FieldTrack::curve>();
}
void Describe(TypeBuilder<AnimationClip>& type) {
    type.Base<DataObject>()
        .Field<&AnimationClip::_isLegacy>()
        .Field<&AnimationClip::_isHumanoid>()
        .Field<&AnimationClip::_fieldTracks>()
        .Field<&AnimationClip::_events>();
}
static const Described<AnimationClip::Event> event;
static const Described<AnimationClip::FieldTrack> fieldTrack;
static const Described<AnimationClip> clip;

}  // namespace Engine
