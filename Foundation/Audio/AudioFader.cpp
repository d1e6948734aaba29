/*
 * Fades a source's volume in a routine that sets it once a frame, starting a silent source first
 * and stopping it after a fade to zero.
 */
#include "Foundation/Audio/AudioFader.h"

#include "Engine/Audio/AudioSource.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

#include <cmath>

namespace QARVO::Common {

Engine::Routine AudioFader::FadeTo(float volume, float duration) {
    if (volume > 0.0f && !_source->IsPlaying()) {
        _source->SetVolume(0.0f);
        _source->Play();
    }
    // Read only after a stopped source was set to 0, so that its fade begins in silence.
    const float start = _source->Volume();
    for (float time = 0.0f; time < duration; time += Engine::Time::Delta()) {
        _source->SetVolume(std::lerp(start, volume, time / duration));
        co_await Engine::NextFrame();
    }
    // The loop ends before the full volume is reached, so the exact value is set here; a duration
    // of 0 skips the loop and lands here directly.
    _source->SetVolume(volume);
    if (volume <= 0.0f)
        _source->Stop();
}

void Describe(Engine::TypeBuilder<AudioFader>& type) {
    type.Base<Engine::Component>()
        .Field<&AudioFader::_source>()
        .Field<&AudioFader::_minValue>()
        .Field<&AudioFader::_maxValue>()
        .Operation("FadeIn", &AudioFader::FadeIn)
        .Operation("FadeOut", &AudioFader::FadeOut);
}
static const Engine::Described<AudioFader> fader;

}  // namespace QARVO::Common
