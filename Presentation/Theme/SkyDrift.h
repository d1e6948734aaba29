#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Lets the wind carry what hangs below its object to the side, and brings it back on the other one.
class SkyDrift final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SkyDrift>& type);

    // Set in content.
    float _speed = 6.0f;    // units per second
    float _reach = 950.0f;  // to each side of the middle
};

}  // namespace QARVO::Dunrail
