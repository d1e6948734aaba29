/*
 * Leads a new player through the first run: it shows arrows for the gestures to make, takes the
 * runner back to a checkpoint and records progress in the profile. Arrows are called up by event
 * channels and go away once the gesture is made. Checkpoints report themselves when reached;
 * RewindToLastCheckpoint() starts the way back, and UpdateRewind() must then be called each frame
 * until FinishRewind() hands him back to the motor. The _rewinding flag ties these together and
 * keeps new arrows away in the meantime.
 */
#include "RunnerCore/Run/TutorialSystem.h"

#include "Analytics/Attribution/UserAttributionManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"

namespace QARVO::Dunrail {

using Engine::Vec3;
using UserAttribution::UserAttributionManager;

// Needs a current profile. ShouldShowFinalHoverboardNudge() has to work without one, so it checks
// for itself.
static Meta::TutorialModel& Progress() { return Meta::ProfileManager::Current()->Tutorial; }

bool TutorialSystem::IsRunTutorialActive() const { return !Meta::ProfileManager::IsRunTutorialCompleted(); }
bool TutorialSystem::ShouldShowFinalHoverboardNudge() const {
    const Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    return profile && !profile->Tutorial.FinalHoverboardNudgeShown;
}
// Once the tutorial is over the stored flag no longer matters; until then, AllowHoverboard() has
// to set it.
bool TutorialSystem::HoverboardAllowed() const { return Progress().HoverboardAllowed || !IsRunTutorialActive(); }
bool TutorialSystem::IsShowingHoverboardTutorialUI() const { return _showingHoverboardUI->Value(); }

void TutorialSystem::StartedRunTutorial() { UserAttributionManager::Instance().TrackTutorialStart(); }
void TutorialSystem::CompleteRunTutorial() {
    DebugLog("CompleteRunTutorial");
    UserAttributionManager::Instance().TrackTutorialEnd();
    // Marked before TutorialCompleted is raised, so its listeners find the progress already up to
    // date.
    Progress().MarkTutorialAsCompleted(AppCore::ClientTime());
    Engine::Input::SuggestKeys(false);
    TutorialCompleted.Raise();
}
void TutorialSystem::AllowHoverboard() {
    DebugLog("AllowHoverboards");
    Progress().SetHoverboardAllowed(true);
}
void TutorialSystem::DebugLog(const std::string& text) const {
    if (_debug)
        Engine::LogInfo(text);
}

// Arrows

void TutorialSystem::OnEnabled() {
    // Ties a channel to its gesture and to the arrow's turn in degrees, with 0 pointing up.
    // Gesture and rotation are copied into the handler, since it runs long after this call has
    // returned.
    const auto pointTo = [this](const Engine::Ref<Common::EventChannel>& channel, GestureInputType gesture,
                                float rotation) {
        _subscriptions.push_back(
            Subscribe(channel, {this, [this, gesture, rotation] { ShowArrow(gesture, rotation); }}));
    };
    pointTo(_arrowUpEvent, GestureInputType::Up, 0.0f);
    pointTo(_arrowDownEvent, GestureInputType::Down, 180.0f);
    pointTo(_arrowLeftEvent, GestureInputType::Left, -90.0f);
    pointTo(_arrowRightEvent, GestureInputType::Right, 90.0f);
    _subscriptions.push_back(Subscribe(_hoverboardEnabled, {this, &TutorialSystem::HandleHoverboardEnabled}));
    // "Swipe left" would tell nothing to who has clicked on "Run!", and clicks on.
    _subscriptions.push_back(
        Subscribe(_runStarted, {this, [this] { Engine::Input::SuggestKeys(IsRunTutorialActive()); }}));
}
void TutorialSystem::OnDisabled() {
    _subscriptions.clear();
    _moves.End();
}

void TutorialSystem::ShowArrow(GestureInputType gesture, float rotation) {
    if (_rewinding)
        return;
    DebugLog(Engine::Format("Showing arrow, rotation {0}", rotation));
    // Copied on first use, under the camera's arrow root, and then used again: HideArrow() just
    // switches the object off.
    if (!_arrow)
        _arrow = Engine::Ref(Engine::Copy(*_arrowTemplate, _mainCharacterSystem->MainCamera()->ArrowRoot().Get()));
    _arrow->ShowArrow(rotation);
    // _moves holds the handler for the arrow shown last. If an Up arrow follows a Left one, a
    // swipe to the left no longer hides it.
    if (const auto input = QarvoInput::Instance())
        _moves = input->OnGestureInput.Subscribe({this, [this, gesture](GestureInputType made) {
                                                      if (made == gesture && _arrow)
                                                          _arrow->HideArrow();
                                                  }});
}
void TutorialArrow::HideArrow() { Object().SetActive(false); }
void TutorialArrow::ShowArrow(float rotation) {
    Object().SetActive(true);
    GetTransform().SetRotation(Engine::Quat::FromEuler({0.0f, 180.0f, rotation}));
    _animator->SetTrigger("Play");
}

/// The last lesson, once.
void TutorialSystem::HandleHoverboardEnabled() {
    if (Meta::GameDataManager::Instance().General()->ForceTutorialHoverboardInteraction)
        Meta::AppManagers::CoreRunner().TimeScaleController().StartScaling(1.0f, 2.0f);
    // Takes off the handler that OnEnabled() added, so another hoverboard doesn't lead here again
    // until the system is enabled anew.
    _hoverboardEnabled->RemoveListener({this, &TutorialSystem::HandleHoverboardEnabled});
    // False without a profile as well, so Progress() is reached here only when there is one.
    if (ShouldShowFinalHoverboardNudge())
        Progress().SetFinalHoverboardNudgeShown(true);
}

// Rewinds

void TutorialCheckpoint::Reach() { _tutorialSystem->PlayerReachedCheckpoint(Engine::Ref(GetTransform())); }
void TutorialCheckpoint::OnEnabled() {
    // Gives a rewind somewhere to go before the runner has reached a further checkpoint.
    if (_isInitialPoint)
        Reach();
}
void TutorialSystem::PlayerReachedCheckpoint(const Engine::Ref<Engine::Transform>& checkpoint) {
    const Vec3 position = checkpoint->Position();
    DebugLog(Engine::Format("Player reached checkpoing at ({0}, {1}, {2})", position.x, position.y, position.z));
    // The transform is kept, not the position read above, so CheckpointPosition() sees where it is
    // at the time of the rewind and whether its object is still active.
    _lastCheckpoint = checkpoint;
}

void TutorialSystem::RewindToLastCheckpoint() {
    const auto character = _mainCharacterSystem->MainCharacter();
    // Set before the events are raised, so a listener that asks for an arrow is already turned
    // away.
    _rewinding = true;
    ++_rewinds;
    _playerMovedEvent->Raise();
    character->Motor()->ResetMotor(true);
    _stumbleGroundPos = character->GetTransform().Position();
    _stumbleGroundPos.y = _fallHeightTarget;
    _fallVelocity = {};  // what is left of the last fall would push him into the ground
    _time = 0.0f;
    character->Stumble()->ResetStumbleState();
    character->Graphics()->ShowFakeTutorialDeath(_lastDeathCause, _fakeReviveDelay);
    _mainCharacterSystem->MainCamera()->SetCameraConfig(_rewindCameraConfig);
    PlayerRewindTriggered.Raise();
}

// Two parts on one clock. With a _fakeFallTime of 0.5, a _fakeReviveDelay of 1.5 and a _rewindTime
// of 1, say, he falls until 0.5 s, lies until 1.5 s and is carried back until 2.5 s; at 2 s,
// progress is 0.5. _rewindTime must be above zero, as it is divided by.
void TutorialSystem::UpdateRewind() {
    if (!_rewinding)
        return;
    _time += Engine::Time::Delta();
    Engine::Transform& character = _mainCharacterSystem->MainCharacter()->GetTransform();
    if (_time < _fakeReviveDelay) {
        if (_time < _fakeFallTime)
            character.SetPosition(Engine::SmoothDamp(character.Position(), _stumbleGroundPos, _fallVelocity,
                                                     _fakeFallTime, Engine::Time::Delta()));
        return;
    }
    const float progress = (_time - _fakeReviveDelay) / _rewindTime;
    if (progress >= 1.0f)
        FinishRewind();
    else
        character.SetPosition(Engine::Lerp(_stumbleGroundPos, CheckpointPosition(), Engine::SmoothStep(progress)));
}

/// A checkpoint may have gone with its part of the track; then the way back ends where the track begins.
Vec3 TutorialSystem::CheckpointPosition() const {
    // Asked anew in each frame of the way back, so a target that moves or vanishes midway is
    // allowed for. With no track either, the fallback makes both ends of the Lerp the same and he
    // stays where he is.
    if (_lastCheckpoint && _lastCheckpoint->Object().IsActiveInTree())
        return _lastCheckpoint->Position();
    const auto route = Common::SystemProvider::Instance().GetSystem<RouteGenerationSystem>();
    const auto& builder = route->Context().ChunkBuilder;
    return builder && !builder->Chunks().empty() ? builder->Chunks().front()->GetTransform().Position()
                                                 : _stumbleGroundPos;
}

void TutorialSystem::FinishRewind() {
    // Lowered first, so listeners of the end event can show arrows again. The motor is put back
    // into running and told of a landing, since the rewind moved the transform without it.
    _rewinding = false;
    const auto motor = _mainCharacterSystem->MainCharacter()->Motor();
    motor->SwitchState<RunnerCore::Character::RunningState>();
    motor->NotifyLanding();
    motor->SetCanAccelerateForward(true);
    Raise(_playerMovedEndEvent);
    _mainCharacterSystem->MainCamera()->ResetCameraConfig();
}

void Describe(Engine::TypeBuilder<TutorialArrow>& type) {
    type.Base<Engine::Component>().Field<&TutorialArrow::_animator>();
}
static const Engine::Described<TutorialArrow> tutorialArrow;

void Describe(Engine::TypeBuilder<TutorialCheckpoint>& type) {
    type.Base<Engine::Component>()
        .Field<&TutorialCheckpoint::_tutorialSystem>()
        .Field<&TutorialCheckpoint::_isInitialPoint>()
        .Operation("Reach", &TutorialCheckpoint::Reach);
}
static const Engine::Described<TutorialCheckpoint> tutorialCheckpoint;

// Offers three operations by name, beside the fields that content fills in. What a rewind keeps
// for itself, such as its clock, velocity and last checkpoint, isn't listed.
void Describe(Engine::TypeBuilder<TutorialSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&TutorialSystem::_playerMovedEvent>()
        .Field<&TutorialSystem::_playerMovedEndEvent>()
        .Field<&TutorialSystem::_mainCharacterSystem>()
        .Field<&TutorialSystem::_rewindTime>()
        .Field<&TutorialSystem::_fakeReviveDelay>()
        .Field<&TutorialSystem::_fakeFallTime>()
        .Field<&TutorialSystem::_fallHeightTarget>()
        .Field<&TutorialSystem::_arrowTemplate>()
        .Field<&TutorialSystem::_arrowUpEvent>()
        .Field<&TutorialSystem::_arrowDownEvent>()
        .Field<&TutorialSystem::_arrowLeftEvent>()
        .Field<&TutorialSystem::_arrowRightEvent>()
        .Field<&TutorialSystem::_hoverboardEnabled>()
        .Field<&TutorialSystem::_runStarted>()
        .Field<&TutorialSystem::_showingHoverboardUI>()
        .Field<&TutorialSystem::_rewindCameraConfig>()
        .Field<&TutorialSystem::_debug>()
        .Operation("StartedRunTutorial", &TutorialSystem::StartedRunTutorial)
        .Operation("CompleteRunTutorial", &TutorialSystem::CompleteRunTutorial)
        .Operation("AllowHoverboard", &TutorialSystem::AllowHoverboard);
}
static const Engine::Described<TutorialSystem> tutorialSystem;

}  // namespace QARVO::Dunrail
