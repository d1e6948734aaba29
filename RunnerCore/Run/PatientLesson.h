#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Character/Input/GestureInputType.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class MainCharacterSystem;
class TutorialSystem;

/// Slows the game down before an obstacle of the lessons, and shows the gesture again and again, until a newcomer
/// makes it. For somebody who has been taken back twice the runner makes it by himself.
class PatientLesson final : public Engine::Component {
public:
    void Begin() { _isNear = true; }  // the runner comes near the obstacle, in a lane that it blocks
    void End();

protected:
    void OnUpdate() override;
    void OnDisabled() override { End(); }

private:
    friend void Describe(Engine::TypeBuilder<PatientLesson>& type);
    bool IsWaitedFor(const CharacterMotor& runner) const;
    void SetIsSlow(bool isSlow);
    void ShowGesture();

    // Set in content.
    GestureInputType _gesture = GestureInputType::Up;
    Engine::Ref<Common::EventChannel> _arrow;  // shows it
    float _timeScale = 0.12f;
    float _patience = 2.5f;  // real seconds until the runner helps himself
    Engine::Ref<TutorialSystem> _tutorialSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;

    bool _isNear = false;
    bool _isSlow = false;
    float _waited = 0.0f;  // real seconds
    float _shown = 0.0f;   // the same, at the last arrow
};

}  // namespace QARVO::Dunrail
