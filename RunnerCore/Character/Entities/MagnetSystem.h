#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Physics/Queries.h"
#include "Foundation/Systems/DataAssetSystem.h"

#include <array>
#include <vector>

namespace QARVO::Dunrail {

class EntityController;
class MagnetSystem;

/// An entity that can be pulled to a target. Nothing uses it yet: coins are Magnetizable.
class MagneticEntity final : public Engine::Component {
public:
    void Magnetize(Engine::Transform& target);
    bool IsMagnetized() const { return _isMagnetized; }
    const Engine::Ref<EntityController>& Entity() const { return _entity; }
    const Engine::Ref<Engine::Transform>& Target() const { return _target; }

    Engine::Event<> OnMagnetized;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MagneticEntity>& type);
    void HandleSpawned() { _isMagnetized = false; }  // it came from its pool anew

    Engine::Ref<MagnetSystem> _magnetSystem;  // set in content

    bool _isMagnetized = false;
    Engine::Ref<EntityController> _entity;
    Engine::Ref<Engine::Transform> _target;
};

/// Moves what is magnetized straight to its targets. Nothing uses it yet: a Magnetizer pulls the coins.
class MagnetSystem final : public Common::DataAssetSystem {
public:
    void AddMagneticEntity(MagneticEntity& entity);
    void UpdateMagneticEntities(float characterSpeed);
    void FindMagneticEntities(Engine::Vec3 position, float radius, std::vector<Engine::Ref<MagneticEntity>>& results);

protected:
    void OnEnabled() override { _magnetizedEntities.clear(); }

private:
    friend void Describe(Engine::TypeBuilder<MagnetSystem>& type);

    // Set in content.
    float _relativeSpeedBoost = 2.0f;
    float _minSpeed = 20.0f;  // units per second

    std::vector<Engine::Ref<MagneticEntity>> _magnetizedEntities;
    std::array<Engine::Ref<Engine::Collider>, 100> _colliders;
};

}  // namespace QARVO::Dunrail
