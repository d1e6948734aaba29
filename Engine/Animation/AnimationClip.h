#pragma once

#include "Engine/Animation/ClipData.h"
#include "Engine/Curve.h"
#include "Engine/DataObject.h"
#include "Engine/Value.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

namespace Engine {

class SceneObject;
template <class T>
class TypeBuilder;

/// A movement: poses over time, values of components, and calls at certain moments. All animators share it.
class AnimationClip final : public DataObject {
public:
    /// Calls an operation by name on every component of the animated object that has it.
    struct Event {
        float time = 0.0f;  // seconds
        std::string function;
        Value argument;
        bool isReceiverRequired = true;

        void CallOn(SceneObject& animated) const;
    };
    /// Moves a number or a flag of a component below the animated object; or, without a component, whether
    /// the object itself is active.
    struct FieldTrack {
        std::string path;
        std::string component;  // name of its class
        std::string field;
        Curve curve;
    };

    float Length() const { return _data.length; }
    float FrameRate() const { return _data.frameRate; }
    bool Loops() const { return _data.loops; }
    bool IsLegacy() const { return _isLegacy; }  // made for the simple player
    bool IsHumanoid() const { return _isHumanoid; }
    const ClipData& Data() const { return _data; }
    void SetData(ClipData data);
    const std::vector<FieldTrack>& FieldTracks() const { return _fieldTracks; }

    const std::vector<Event>& Events() const { return _events; }  // by time
    void SetEvents(std::vector<Event> events);
    void AddEvent(Event event);
    /// Shows the events that lie between two moments, once for each loop. 1 is one play of the clip; the
    /// first moment itself is left out.
    template <class F>
    void ForEventsPassed(double after, double until, F visit) const {
        if (_events.empty() || _data.length <= 0.0f)
            return;
        const double last = _data.loops ? std::floor(until) : 0.0;  // one that ends does not begin again
        for (double loop = std::max(0.0, std::floor(after)); loop <= last; ++loop)
            for (std::size_t i = 0; i < _events.size(); ++i)
                if (const double at = loop + _events[i].time / _data.length; at > after && at <= until)
                    visit(i);
    }

private:
    friend void Describe(TypeBuilder<AnimationClip>& type);

    ClipData _data;
    bool _isLegacy = false;
    bool _isHumanoid = false;
    std::vector<FieldTrack> _fieldTracks;
    std::vector<Event> _events;
};

}  // namespace Engine
