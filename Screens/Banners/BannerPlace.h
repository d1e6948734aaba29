#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Lifts the banners' camera, so that they come down below the numbers of the run or menu and not over them.
class BannerPlace final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<BannerPlace>& type);

    // Units of the canvas; set in content.
    float _wayUp = 270.0f;  // in a run
    float _wayUpInMenus = 44.0f;
};

}  // namespace QARVO::Dunrail
