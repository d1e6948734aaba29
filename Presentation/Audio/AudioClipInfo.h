#pragma once

#include "Engine/Audio/AudioSource.h"
#include "Engine/DataObject.h"

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

/// One sound of the game, and how much it may differ each time.
class AudioClipInfo final : public Engine::DataObject {
public:
    const Engine::Ref<Engine::AudioClip>& Clip() const { return _clip; }
    float MinPitch() const { return _minPitch; }
    void SetMinPitch(float pitch) { _minPitch = pitch; }
    float MaxPitch() const { return _maxPitch; }
    void SetMaxPitch(float pitch) { _maxPitch = pitch; }
    float MinVolume() const { return _minVolume; }
    float MaxVolume() const { return _maxVolume; }
    float Side() const { return _side; }
    int Rank() const { return _rank; }
    Engine::AudioRolloff Rolloff() const { return _rolloff; }
    const Engine::Ref<Common::BoolVariable>& OverrideMute() const { return _overrideMute; }

    float DrawPitch() const;
    float DrawVolume() const;
    std::string ToString() const;

private:
    friend void Describe(Engine::TypeBuilder<AudioClipInfo>& type);

    // Set in content.
    Engine::Ref<Engine::AudioClip> _clip;
    float _minPitch = 0.8f;
    float _maxPitch = 1.1f;
    float _minVolume = 0.5f;
    float _maxVolume = 0.7f;
    float _side = 0.0f;  // -1 is heard on the left, 1 on the right
    int _rank = 0;       // of what celebrates: the greatest is in front, or several fanfares would sound at once
    Engine::AudioRolloff _rolloff = Engine::AudioRolloff::Linear;
    Engine::Ref<Common::BoolVariable> _overrideMute;  // while it is true, the sound isn't played at all
};

}  // namespace QARVO::Dunrail
