#pragma once

#include "Engine/Audio/Mixer.h"
#include "Engine/FramePart.h"
#include "Engine/Ref.h"

namespace Engine {

class AudioListener;
class AudioSource;

/// Runs the clocks of all sources, and tells the mixer what is to be heard.
class Audio final : public FramePart {
public:
    void Run(Phase phase) override;
    void PlayOn(std::shared_ptr<Mixer> mixer) { _mixer = std::move(mixer); }  // none: silence

private:
    friend class AudioListener;
    friend class AudioSource;
    void Hear(AudioSource& source);
    float ShiftOf(AudioSource& source, float distance) const;

    std::shared_ptr<Mixer> _mixer;  // the sound device has it, too
    std::vector<AudioSource*> _sources;
    Ref<AudioListener> _listener;
    std::vector<Mixer::Voice> _voices;
};

}  // namespace Engine
