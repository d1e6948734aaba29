#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace QARVO::Dunrail {

/// Lines up what lies below its object, by name, so that designers see all chunks at a glance.
class AutoLayoutChildren final : public Engine::Component {
public:
    static AutoLayoutChildren& GetAutoLayoutRoot();  // the scene's, made when there is none
    void LayoutChildren();

    bool BackToBack = false;  // chunks lie end to end, as in a run

private:
    friend void Describe(Engine::TypeBuilder<AutoLayoutChildren>& type);

    Engine::Vec3 _direction = Engine::Right;
    float _spacing = 200.0f;
};

}  // namespace QARVO::Dunrail
