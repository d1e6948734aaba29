#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Lifts the banners' camera during a run, so that they come down below its numbers and not over them.
class BannerPlace final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<BannerPlace>& type);

    float _wayUp = 230.0f;  // units of the canvas; set in content
};

}  // namespace QARVO::Dunrail
