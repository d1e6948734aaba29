#pragma once

#include "Presentation/Theme/ThemeEffect.h"

namespace QARVO::Dunrail {

/// Lets the track ahead swing to the left and to the right, and over crests, as the runner gets farther.
///
/// Only the eye is led: where he runs, the track stays straight. It begins with a bend to the left.
class WindingTrack final : public ThemeEffect {
public:
    void Initialize(Engine::Transform&) override { UpdateEffect(); }
    void UpdateEffect() override;

private:
    friend void Describe(Engine::TypeBuilder<WindingTrack>& type);

    // Set in content.
    float _sideways = 5000.0f;  // world units from one left bend to the next
    float _upwards = 4000.0f;   // from one crest to the next
    float _strength = 1.5f;     // of the usual bend
};

}  // namespace QARVO::Dunrail
