#pragma once

#include "Engine/Component.h"

#include <vector>

namespace QARVO::Dunrail {

/// One thing that is always here, and others that may take its place once a day: after a run, and each time
/// another.
class SharedPlace final : public Engine::Component {
protected:
    void OnReady() override;
    void OnUpdate() override;  // what is over hides itself at any time

private:
    friend void Describe(Engine::TypeBuilder<SharedPlace>& type);
    Engine::Ref<Engine::SceneObject> Guest() const;

    // Set in content. Each is active while it has something to say, and fades.
    Engine::Ref<Engine::SceneObject> _usual;
    std::vector<Engine::Ref<Engine::SceneObject>> _guests;

    std::size_t _first = 0;
    bool _isOpenForGuests = false;
    bool _hadGuest = false;
};

}  // namespace QARVO::Dunrail
