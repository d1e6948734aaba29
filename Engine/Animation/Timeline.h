#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"

#include <memory>
#include <span>
#include <vector>

namespace Engine {

/// What a clip of a timeline brings along while it is played.
class PlayableBehaviour {
public:
    virtual ~PlayableBehaviour() = default;
    virtual void OnPlayableCreate() {}
};

/// A clip on its track, at one moment.
struct PlayableInput {
    PlayableBehaviour& behaviour;
    double duration;  // seconds
    double time;      // since its start; below 0 before, beyond the duration after it
};

/// Turns all clips of a track into one effect on the bound object, once a frame.
class TrackMixer {
public:
    virtual ~TrackMixer() = default;
    virtual void ProcessFrame(std::span<const PlayableInput> inputs, const Ref<EngineObject>& boundObject) = 0;
};

class TimelineClip : public DataObject {
public:
    virtual std::unique_ptr<PlayableBehaviour> CreatePlayable() const = 0;  // from the clip's template
};

class TimelineTrack : public DataObject {
public:
    struct Placed {
        Ref<TimelineClip> clip;
        double start = 0.0;  // seconds
        double duration = 1.0;
    };

    const std::vector<Placed>& Clips() const { return _clips; }
    virtual bool Accepts(const TimelineClip& clip) const = 0;
    virtual std::unique_ptr<TrackMixer> CreateTrackMixer() const = 0;

private:
    friend void Describe(TypeBuilder<TimelineTrack>& type);
    std::vector<Placed> _clips;  // set in content
};

/// Plays tracks side by side, each on its own object. Nothing uses it yet.
class TimelinePlayer final : public Component {
public:
    struct Binding {
        Ref<TimelineTrack> track;
        Ref<EngineObject> object;
    };

    void Play();  // from the start
    void Stop() { _playing.clear(); }
    bool IsPlaying() const { return !_playing.empty(); }
    void Evaluate(double time);  // seconds after the start

protected:
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnUpdate() override;

private:
    friend void Describe(TypeBuilder<TimelinePlayer>& type);
    struct Playing {
        Binding binding;
        std::unique_ptr<TrackMixer> mixer;
        std::vector<std::unique_ptr<PlayableBehaviour>> behaviours;
        std::vector<TimelineTrack::Placed> places;
        std::vector<PlayableInput> inputs;
    };

    // Set in content.
    std::vector<Binding> _tracks;
    bool _playsAtOnce = true;

    std::vector<Playing> _playing;
    double _time = 0.0;
};

}  // namespace Engine
