#pragma once

#include "Engine/Component.h"

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

/// Leaves the last picture on the screen while a new track is laid, so that nobody sees it grow.
class PictureHold final : public Engine::Component {
protected:
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<PictureHold>& type);

    // Set in content.
    Engine::Ref<Common::BoolVariable> _preparing;

    bool _isLaying = false;
};

}  // namespace QARVO::Dunrail
