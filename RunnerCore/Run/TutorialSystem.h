#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Character/DeathCause.h"
#include "RunnerCore/Character/Input/GestureInputType.h"

namespace Engine {
class Animator;
}
namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common
namespace QARVO::Dunrail::Meta {
class TutorialModel;
}

namespace QARVO::Dunrail {

class CameraConfig;
class MainCharacterSystem;

/// Shows a new player which gesture to make next, until he has made it.
class TutorialArrow final : public Engine::Component {
public:
    void ShowArrow(float rotation);  // degrees; 0 points up
    void HideArrow();

private:
    friend void Describe(Engine::TypeBuilder<TutorialArrow>& type);

    Engine::Ref<Engine::Animator> _animator;  // set in content
};

/// Guides a new player through his first runs: arrows show the gestures, and a crash takes the runner back to
/// the last checkpoint instead of ending the run.
///
/// How far the player has come is kept in his profile.
class TutorialSystem final : public Common::DataAssetSystem {
public:
    bool IsRunTutorialActive() const;
    bool ShouldShowFinalHoverboardNudge() const;
    bool ShowTutorialUI() const { return IsRunTutorialActive() || ShouldShowFinalHoverboardNudge(); }
    bool HoverboardAllowed() const;
    bool IsShowingHoverboardTutorialUI() const;

    // Called by the track of the tutorial.
    void StartedRunTutorial();
    void CompleteRunTutorial();
    void AllowHoverboard();
    void PlayerReachedCheckpoint(const Engine::Ref<Engine::Transform>& checkpoint);

    void SetDeathCause(const DeathCause& cause) { _lastDeathCause = cause; }  // of the fall that a rewind shows
    void RewindToLastCheckpoint();                                            // in place of a death
    void UpdateRewind();                                                      // once a frame while it lasts
    int Rewinds() const { return _rewinds; }                                  // so far

    Engine::Signal<> TutorialCompleted;
    Engine::Signal<> PlayerRewindTriggered;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TutorialSystem>& type);

    void ShowArrow(GestureInputType gesture, float rotation);
    void HandleHoverboardEnabled();
    Engine::Vec3 CheckpointPosition() const;
    void FinishRewind();
    void DebugLog(const std::string& text) const;

    // Set in content.
    Engine::Ref<Common::EventChannel> _playerMovedEvent;
    Engine::Ref<Common::EventChannel> _playerMovedEndEvent;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    float _rewindTime = 2.0f;       // seconds to glide back
    float _fakeReviveDelay = 1.0f;  // seconds on the ground before that
    float _fakeFallTime = 0.2f;     // seconds to fall there
    float _fallHeightTarget = 0.2f;
    Engine::Ref<TutorialArrow> _arrowTemplate;
    Engine::Ref<Common::EventChannel> _arrowUpEvent;
    Engine::Ref<Common::EventChannel> _arrowDownEvent;
    Engine::Ref<Common::EventChannel> _arrowLeftEvent;
    Engine::Ref<Common::EventChannel> _arrowRightEvent;
    Engine::Ref<Common::EventChannel> _hoverboardEnabled;
    Engine::Ref<Common::EventChannel> _runStarted;
    Engine::Ref<Common::BoolVariable> _showingHoverboardUI;
    Engine::Ref<CameraConfig> _rewindCameraConfig;
    bool _debug = false;

    Engine::Ref<Engine::Transform> _lastCheckpoint;
    Engine::Ref<TutorialArrow> _arrow;  // made when the first one is shown
    Engine::Subscription _moves;
    DeathCause _lastDeathCause;
    bool _rewinding = false;
    int _rewinds = 0;
    float _time = 0.0f;  // seconds since the fall
    Engine::Vec3 _stumbleGroundPos;
    Engine::Vec3 _fallVelocity;
    std::vector<Engine::Subscription> _subscriptions;
};

/// A place on the track to which a rewind returns.
class TutorialCheckpoint final : public Engine::Component {
public:
    void Reach();  // called when the runner enters its volume

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TutorialCheckpoint>& type);

    // Set in content.
    Engine::Ref<TutorialSystem> _tutorialSystem;
    bool _isInitialPoint = false;  // counts as reached from the start
};

}  // namespace QARVO::Dunrail
