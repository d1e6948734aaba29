#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Something on the globe that can be tapped.
class MapInteractable : public Engine::Component {
public:
    virtual void Click() = 0;
};

/// Swallows taps: what lies behind it isn't meant.
class MapClickCatcher final : public MapInteractable {
public:
    void Click() override {}
};

/// Stands beside a collider, and says what a tap there is for.
class MapInteractableCollider final : public Engine::Component {
public:
    const Engine::Ref<MapInteractable>& ParentInteractable() const { return _parentInteractable; }

private:
    friend void Describe(Engine::TypeBuilder<MapInteractableCollider>& type);
    Engine::Ref<MapInteractable> _parentInteractable;  // set in content
};

}  // namespace QARVO::Dunrail
