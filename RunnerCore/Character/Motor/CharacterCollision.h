#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Character/Motor/ImpactFrameState.h"

#include <vector>

namespace Engine {
class BoxCollider;
class CapsuleMover;
}  // namespace Engine

namespace QARVO::RunnerCore::Character {

/// Reads what the runner touches in a move: the ground, an obstacle's side, or its front at legs, body or
/// head.
class CharacterCollision final : public Engine::Component {
public:
    struct Hit {
        Engine::Vec3 point;
        Engine::Vec3 normal;
        Engine::Ref<Engine::Collider> collider;
    };

    void ClearImpactFrame();  // before each move
    const ImpactFrameState& ImpactFrame() const { return _impactFrameState; }
    const std::vector<Hit>& Hits() const { return _hitsThisFrame; }

    bool ColliderEnable() const;  // off in flights: he passes through everything, and no volume notices him
    void SetColliderEnable(bool enable);

    // How a contact is put down, by what was touched

    void SetFrontalImpact(const Engine::Ref<Dunrail::EntityType>& entityType, const Engine::Ref<Dunrail::Block>& block,
                          const Engine::Ref<Dunrail::IEntityProvider>& entity);
    void SetLowerFrontalImpact(const Engine::Ref<Dunrail::EntityType>& entityType, float topY);
    void SetUpperFrontalImpact(const Engine::Ref<Dunrail::EntityType>& entityType,
                               const Engine::Ref<Dunrail::IEntityProvider>& entity);
    void SetFrontalImpactOffset(float hitX, float minX, float maxX);
    void SetSideImpactDepth(float hitZ, float sizeZ, float minZ, float maxZ);

protected:
    void OnControllerContact(const Engine::Contact& contact) override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterCollision>& type);

    struct Thing {  // that was touched
        Engine::Ref<Dunrail::Block> block;
        Engine::Ref<Dunrail::IEntityProvider> entity;
        Engine::Ref<Dunrail::EntityType> entityType;
    };
    void ReadSide(const Engine::Contact& contact, const Engine::BoxCollider& box, const Thing& thing);
    void ReadFront(const Engine::Contact& contact, const Engine::BoxCollider& box, const Thing& thing);
    bool CanGetOverEdge(float topY) const;

    // Set in content.
    Engine::Ref<CharacterMotor> _motor;
    Engine::Ref<CharacterMotorConfig> _config;
    Engine::Ref<Engine::CapsuleMover> _controller;

    ImpactFrameState _impactFrameState;
    std::vector<Hit> _hitsThisFrame;
};

}  // namespace QARVO::RunnerCore::Character
