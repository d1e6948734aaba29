#pragma once

#include "Engine/Component.h"
#include "Presentation/Audio/AudioClipInfo.h"

#include <vector>

namespace QARVO::Dunrail {

/// Plays sounds, each on a source that has nothing to do. It makes more of them when all are busy.
class AudioHandler : public Engine::Component {
public:
    using Source = Engine::Ref<Engine::AudioSource>;

    void SetupAudioSources();  // makes some ahead
    /// None when the sound is switched off.
    Source PlayClip(const Engine::Ref<AudioClipInfo>& info);
    void StopAllSources();
    virtual void SetMuteState(bool mute);
    const std::vector<Source>& AudioSources() const { return _audioSources; }  // in the order of their making

protected:
    friend void Describe(Engine::TypeBuilder<AudioHandler>& type);
    Source GetAvailableSource();

    // Set in content.
    int _numberOfAudioSources = 10;
    Engine::Ref<Common::BoolVariable> _isSoundEffectsMuted;
    bool _debug = false;  // log when more sources are needed

private:
    Source CreateAudioSource();
    std::vector<Source> _audioSources;
};

}  // namespace QARVO::Dunrail
