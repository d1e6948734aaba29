#pragma once

#include "Presentation/Audio/AudioHandler.h"

namespace QARVO::Dunrail {

/// Lets something on the track be heard. Its events in content call `Play`.
class TrackSound final : public AudioHandler {
public:
    void Play();

protected:
    void OnCreated() override { GetAvailableSource(); }  // ahead, or the first sound would take memory in a run

private:
    friend void Describe(Engine::TypeBuilder<TrackSound>& type);

    Engine::Ref<AudioClipInfo> _sound;  // set in content
};

}  // namespace QARVO::Dunrail
