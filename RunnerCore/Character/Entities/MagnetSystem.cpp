/*
 * Pulls magnetized entities towards their targets, a step per update. Magnetize stores the target,
 * sets the flag and enters the entity in the system's list. When the entity spawns again its flag
 * is cleared, and the next update drops it from the list.
 */
#include "RunnerCore/Character/Entities/MagnetSystem.h"

#include "Engine/Physics/Collider.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Physics/Layers.h"
#include "RunnerCore/Character/Entities/EntityController.h"

#include <algorithm>

namespace QARVO::Dunrail {

void MagneticEntity::OnCreated() {
    _entity = Object().Find<EntityController>();
    if (_entity)
        _entity->OnSpawned.Add({this, &MagneticEntity::HandleSpawned});
}
void MagneticEntity::Magnetize(Engine::Transform& target) {
    OnMagnetized.Raise();
    _target = target;
    _isMagnetized = true;
    _magnetSystem->AddMagneticEntity(*this);
}
void Describe(Engine::TypeBuilder<MagneticEntity>& type) {
    type.Base<Engine::Component>().Field<&MagneticEntity::OnMagnetized>().Field<&MagneticEntity::_magnetSystem>();
}
static const Engine::Described<MagneticEntity> magneticEntity;

// Magnetizing an entity again gives it a new target but no second entry, which would move it twice
// per update.
void MagnetSystem::AddMagneticEntity(MagneticEntity& entity) { Common::AddOnce(_magnetizedEntities, entity); }
void MagnetSystem::UpdateMagneticEntities(float characterSpeed) {
    // Must come before the movement: the loop below uses the references without testing them.
    std::erase_if(_magnetizedEntities, [](const auto& entity) { return !entity || !entity->IsMagnetized(); });
    // At a character speed of 10 the minimum of 20 counts, doubled by the default boost to 40
    // units per second: 0.8 units in a frame of 0.02 seconds.
    const float step = std::max(_minSpeed, std::abs(characterSpeed)) * _relativeSpeedBoost * Engine::Time::Delta();
    for (const auto& entity : _magnetizedEntities)
        if (entity->Target()) {
            Engine::Transform& transform = entity->GetTransform();
            transform.SetPosition(Engine::MoveTowards(transform.Position(), entity->Target()->Position(), step));
        }
}
void MagnetSystem::FindMagneticEntities(Engine::Vec3 position, float radius,
                                        std::vector<Engine::Ref<MagneticEntity>>& results) {
    results.clear();
    // The buffer is a member with 100 places, which bounds how many colliders one search can look
    // at.
    const int count = Engine::OverlapSphere(position, radius, Common::Layers::Entity.Mask(), _colliders);
    // Results come per collider, so an entity whose body has two colliders in range is listed
    // twice.
    for (int i = 0; i < count; ++i)
        if (const auto body = _colliders[i]->AttachedBody())
            if (const auto entity = body->Object().Find<MagneticEntity>())
                results.push_back(entity);
}
void Describe(Engine::TypeBuilder<MagnetSystem>& type) {
    type.Base<Common::DataAssetSystem>().Field<&MagnetSystem::_relativeSpeedBoost>().Field<&MagnetSystem::_minSpeed>();
}
static const Engine::Described<MagnetSystem> magnetSystem;

}  // namespace QARVO::Dunrail
