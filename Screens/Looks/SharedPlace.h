#pragma once

#include "Engine/Component.h"

#include <vector>

namespace QARVO::Dunrail {

/// Several things that the player may like to do, in one place: he sees one at a time, and after his next run another.
class SharedPlace final : public Engine::Component {
protected:
    void OnReady() override;
    void OnUpdate() override;  // what is over hides itself at any time

private:
    friend void Describe(Engine::TypeBuilder<SharedPlace>& type);

    // Set in content. Each is active while it has something to offer, and fades.
    std::vector<Engine::Ref<Engine::SceneObject>> _things;

    std::size_t _first = 0;
};

}  // namespace QARVO::Dunrail
