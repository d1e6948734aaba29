#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Physics/Queries.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class CharacterGraphicsController;

/// Collects what the runner runs through, with a short ray along his way in each frame.
class PickupDetector final : public Engine::Component {
public:
    void Reset();  // the first frame of a run collects nothing
    void CheckCollisions();

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<PickupDetector>& type);
    void PickUpHitPickups(Engine::Vec3 origin, Engine::Vec3 direction, float length);
    void HandleWorldRepositioned(float amount);

    // Set in content.
    Engine::Ref<CharacterMotor> _motor;
    Engine::Ref<CharacterGraphicsController> _graphicsController;
    Engine::Ref<CharacterCollision> _characterCollision;
    float _offset = 0.0f;  // where the ray starts, in lengths of the ray ahead
    Engine::Vec3 _raycastOutsetOffset;
    float _lookaheadModifier = 1.0f;  // length of the ray by the way since the last frame
    int _maxNumHitsPerFrame = 2;
    bool _debug = false;  // sketch the rays
    Engine::Ref<Common::EventChannel> _runStartedEvent;

    Engine::Vec3 _lastPosition;  // zero: none yet
    std::vector<Engine::RayHit> _hits;
};

}  // namespace QARVO::Dunrail
