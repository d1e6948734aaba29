#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace Engine {
class AudioSource;
}

namespace QARVO::Common {

/// Turns a sound up or down over some time. Two fades at once disturb each other: wait for the first.
/// Nothing uses it yet: an AudioSource has a fade of its own.
class AudioFader final : public Engine::Component {
public:
    void FadeIn(float duration) { Engine::Start(*this, FadeTo(_maxValue, duration)); }
    void FadeOut(float duration) { Engine::Start(*this, FadeTo(_minValue, duration)); }

private:
    friend void Describe(Engine::TypeBuilder<AudioFader>& type);
    Engine::Routine FadeTo(float volume, float duration);

    // Set in content.
    Engine::Ref<Engine::AudioSource> _source;
    float _minValue = 0.0f;  // at 0 the source is stopped, too
    float _maxValue = 1.0f;
};

}  // namespace QARVO::Common
