#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Routine.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <functional>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class CharacterGraphicsController;
class ModelAttachPointType;
class Pickup;

/// Lets a pick-up fly to whoever pulls it.
class Magnetizable final : public Engine::Component {
public:
    void StartMagnetizer(Engine::Transform& goal, Engine::Vec3 characterCenter, float speed, bool isSneakersMagnet,
                         std::function<void(Magnetizable&)> onCompleted);
    void StopMagnetizer();
    const Engine::Ref<Pickup>& AssociatedPickup() const { return _associatedPickup; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<Magnetizable>& type);
    static Engine::Routine Pull(Engine::Ref<Magnetizable> self, Engine::Ref<Engine::Transform> goal,
                                Engine::Vec3 offset, float duration);

    // Set in content.
    Engine::Ref<Engine::Transform> _rootTransform;  // what flies
    bool _onlyMagnetizedBySneakers = false;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Engine::Collider> _magnetizableCollider;  // off while it flies
    Engine::Ref<Pickup> _associatedPickup;
    Engine::Vec3 _offset{0.0f, -8.0f, 0.0f};  // of the place to which the sneakers' magnet pulls

    Engine::RoutineHandle _magnetizeTask;
    std::function<void(Magnetizable&)> _onMagnetizeCompletedCallback;
};

/// Pulls pick-ups to the runner while somebody wants it to. Its volume is its reach.
class Magnetizer final : public Engine::Component {
public:
    void AddMagnetOwner(const Engine::EngineObject& owner);
    void RemoveMagnetOwner(const Engine::EngineObject& owner);
    void RefreshState();
    void MagnetizerEnabled();
    void MagnetizerDisabled();
    void HandleMagnetizeCompleted(Magnetizable& item);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnTriggerEnter(Engine::Collider& other) override;

private:
    friend void Describe(Engine::TypeBuilder<Magnetizer>& type);

    // Set in content.
    Engine::Ref<Common::EventChannel> _enableChannel;
    Engine::Ref<Common::EventChannel> _disableChannel;
    Engine::Ref<Engine::Collider> _collider;
    Engine::Ref<ModelAttachPointType> _magnetizerAttachPoint;  // where on the runner things fly
    float _speed = 150.0f;                                     // units per second at the initial speed
    Engine::Ref<CharacterMotor> _characterMotor;
    Engine::Ref<CharacterGraphicsController> _characterGraphicsController;
    bool _isSneakersMagnet = false;

    std::vector<Engine::ObjectHandle> _magnetOwners;
    Engine::Subscription _enabling, _disabling;
};

}  // namespace QARVO::Dunrail
