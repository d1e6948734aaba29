#pragma once

#include "Engine/Animation/Timeline.h"

#include <vector>

namespace Engine {
class Texture;
}

/// Still pictures, one after the other, on a screen.
namespace QARVO::Common::Playables {

class StoryboardBehaviour final : public Engine::PlayableBehaviour {
public:
    std::vector<Engine::Ref<Engine::Texture>> Frames;  // shown equally long
};

/// Some pictures for a StoryboardTrack. Nothing uses it yet.
class StoryboardClip final : public Engine::TimelineClip {
public:
    std::unique_ptr<Engine::PlayableBehaviour> CreatePlayable() const override {
        return std::make_unique<StoryboardBehaviour>(_template);
    }

private:
    friend void Describe(Engine::TypeBuilder<StoryboardClip>& type);
    StoryboardBehaviour _template;  // set in content
};

class StoryboardMixerBehaviour final : public Engine::TrackMixer {
public:
    void ProcessFrame(std::span<const Engine::PlayableInput> inputs,
                      const Engine::Ref<Engine::EngineObject>& boundObject) override;
};

/// Shows storyboards one after the other in the RawImage that it is bound to. Nothing uses it yet.
class StoryboardTrack final : public Engine::TimelineTrack {
public:
    bool Accepts(const Engine::TimelineClip& clip) const override {
        return dynamic_cast<const StoryboardClip*>(&clip) != nullptr;
    }
    std::unique_ptr<Engine::TrackMixer> CreateTrackMixer() const override {
        return std::make_unique<StoryboardMixerBehaviour>();
    }
};

}  // namespace QARVO::Common::Playables
