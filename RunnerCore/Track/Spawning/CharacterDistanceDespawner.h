#pragma once

#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Track/Entities/AutoDespawner.h"

namespace QARVO::Dunrail {

/// Gives its items back once the runner has passed a place, or his run has ended.
class CharacterDistanceDespawner final : public AutoDespawner {
public:
    void Init(CharacterMotor& character, float despawnDistance);  // world z
    bool ShouldDespawn() const override;
    void DespawnAll() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterDistanceDespawner>& type);
    void HandleWorldRepositioned(float amount);

    Engine::Ref<Common::EventChannel> _gameEndedRun;  // set in content

    float _despawnDistance = 0.0f;
    Engine::Ref<CharacterMotor> _character;
    Engine::Subscription _moves, _ends;
};

}  // namespace QARVO::Dunrail
