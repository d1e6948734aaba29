/*
 * Plays out a board's teleport in place of a lane change, in three variants. The first shrinks the
 * runner's model: the start of the lane change makes it Disappearing, a timer makes it Invisible
 * and releases the warp, the end of the lane change makes it Appearing, and a second wait of the
 * same length restores everything. The second hides the runner and follows its own animator and
 * timer, so the end of the lane change means nothing to it. The third adds a new colour to the
 * second at each start. State None means that nothing is borrowed from runner or board.
 */
#include "Presentation/Board/Teleport/TeleportEffects.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Animation/AnimatorNames.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterPropsController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

#include <cmath>

namespace QARVO::Dunrail {

using Engine::Ref;
using Engine::Time;
using Engine::Vec3;

static Engine::Transform& ModelOf(const Ref<CharacterGraphicsController>& graphics) {
    return graphics->ModelGraphics()->GetTransform();
}

// Shrink and warp

void DefaultTeleportEffectController::Initialize(CharacterInfo& character) {
    TeleportEffectController::Initialize(character);
    _characterGraphics = character.Graphics();
    _teleportState = TeleportEffectState::None;
    // Holds for the whole ride, not just during a teleport; Cleanup takes it back.
    _characterGraphics->StopLaneChangingAnimation = true;
}

void DefaultTeleportEffectController::OnLaneChangingStarted(int) {
    const float duration = Character()->Motor()->LaneChangeDuration();
    // The duration feeds timers and tweens. With an infinite or undefined one the timer would
    // never reach its end, so such values count as zero, as do negative ones.
    _teleportDuration = std::isfinite(duration) ? std::max(duration, 0.0f) : 0.0f;
    SetUpWarp();

    // The model leaves the runner, who moves on to the next lane, and stays behind with the board.
    // ReparentGraphics undoes this, both in OnLaneChangingFinished and in ComeBack.
    ModelOf(_characterGraphics).SetParent(&GetTransform(), true);
    _characterGraphics->ModelGraphics()->SetMaterials(_teleportFXMaterial);
    if (!_hoverboardRenderers)
        _hoverboardRenderers = _characterGraphics->PropsController()->GetCurrentHoverboardRenderers();
    // Only from rest. A lane change that starts during a teleport finds the board in the effect
    // material already; storing again would fill the cache with gaps and lose what the board has
    // to get back.
    if (_teleportState == TeleportEffectState::None)
        _hoverboardMaterialsCache =
            TeleportEffectHelper::AssignMaterialToAll(*_hoverboardRenderers, _teleportFXMaterial);

    _scaleTween.Kill();  // of a lane change that was taken back
    _scaleTween = Engine::TweenLocalScale(ModelOf(_characterGraphics), _endModelScale, _teleportDuration);
    FadeOffset();
    _timer = 0.0f;
    _teleportState = TeleportEffectState::Disappearing;
}

void DefaultTeleportEffectController::SetUpWarp() {
    DropUnplayedWarp();
    // With a lane change of 0.3 seconds and an offset of -0.01, the warp is due at 0.29, shortly
    // before the lane change ends. This time also ends Disappearing, so it is set even when there
    // is no warp effect.
    _warpPlayTime = _teleportDuration + _warpPlayOffset;
    if (!_warpEffect)
        return;
    const Ref<Engine::Transform> warp =
        _characterGraphics->EffectsController()->PlayEffectOnCharacter(_warpEffect, {}, false);
    _warpEffectAnimator = warp->Object().Find<Engine::Animator>(Engine::Scope::WholeTree);
    // The warp is created at the start of the lane change but stands still until PlayWarp gives it
    // speed.
    if (_warpEffectAnimator)
        _warpEffectAnimator->SetSpeed(0.0f);
}
void DefaultTeleportEffectController::PlayWarp() {
    if (!_warpEffectAnimator)
        return;
    // At a target speed of 20 and the default scale of 0.01, the animator gets 0.2.
    _warpEffectAnimator->SetFloat(AnimationConstants::GameSpeed,
                                  Character()->Motor()->ForwardSpeedTarget() * _warpSpeedScale);
    _warpEffectAnimator->SetSpeed(1.0f);
    // Letting go marks the warp as played, so that DropUnplayedWarp leaves it alone from now on.
    _warpEffectAnimator = {};
}
/// A warp takes itself away after playing; one that never plays would stay on the runner.
void DefaultTeleportEffectController::DropUnplayedWarp() {
    if (_warpEffectAnimator) {
        // The animator may sit deep inside the effect. Climbing to the object directly below the
        // effects root finds the whole copy, so that no empty parents stay behind.
        const Engine::Transform& root = _characterGraphics->EffectsController()->EffectsRoot();
        Engine::Transform* copy = &_warpEffectAnimator->GetTransform();
        while (copy->Parent() && copy->Parent() != &root)
            copy = copy->Parent();
        Engine::Destroy(copy->Object());
    }
    _warpEffectAnimator = {};
}

void DefaultTeleportEffectController::FadeOffset() {
    // Otherwise two tweens would write the same property while a new lane change overlaps the last
    // fade.
    _offsetTween.Kill();
    if (const Ref<Engine::Material> material = _teleportFXMaterial)
        _offsetTween = Engine::TweenValue<float>(
            *this, [material] { return material->Float("_Offset"); },
            [material](float offset) { material->SetFloat("_Offset", offset); }, 0.2f, _teleportDuration);
}

void DefaultTeleportEffectController::OnUpdate() {
    if (_teleportState == TeleportEffectState::None)
        return;
    if (_runPaused && _runPaused->Value())
        return ComeBack();  // or nobody would see in which lane he runs on
    _timer += Time::Delta();
    // The model follows the runner forwards only; x and y stay, so it shrinks in the lane that he
    // is leaving. Once Invisible, it is no longer moved, and nothing but OnLaneChangingFinished, a
    // pause or Cleanup leads on from there.
    if (_teleportState == TeleportEffectState::Disappearing) {
        Engine::Transform& model = ModelOf(_characterGraphics);
        Vec3 position = model.Position();
        position.z = Character()->Motor()->WorldPlacerPosition().z;
        model.SetPosition(position);
        if (_timer >= _warpPlayTime) {
            _teleportState = TeleportEffectState::Invisible;
            PlayWarp();
        }
    } else if (_teleportState == TeleportEffectState::Appearing && _timer >= _teleportDuration) {
        End();
    }
}

void DefaultTeleportEffectController::OnLaneChangingFinished() {
    if (_teleportState == TeleportEffectState::None)
        return;  // the motor also finishes lane changes that began before the ride, or not at all
    // The tween has to go before the scale is set, or it would keep writing its own values over
    // it. A warp that is still waiting is dropped here, so it must be released before the lane
    // change finishes to be seen at all.
    _scaleTween.Kill();
    DropUnplayedWarp();
    _characterGraphics->ReparentGraphics();
    ModelOf(_characterGraphics).SetLocalScale({});
    FadeOffset();
    // Appearing lasts a full _teleportDuration counted from here, however long the runner was
    // away. GiveBack then restores his scale in one step.
    _timer = 0.0f;
    _teleportState = TeleportEffectState::Appearing;
}

void DefaultTeleportEffectController::End() {
    // Needs the board's renderers, so it comes before they are forgotten.
    GiveBack();
    _teleportState = TeleportEffectState::None;
    _hoverboardRenderers.reset();  // the next teleport may happen on another board
}
void DefaultTeleportEffectController::GiveBack() {
    ModelOf(_characterGraphics).SetLocalScale(Engine::One);
    _characterGraphics->ModelGraphics()->ResetMaterials();
    // The cache was made from the same list of renderers, which stays in place for the whole
    // teleport, so both match by index.
    if (_hoverboardMaterialsCache)
        TeleportEffectHelper::AssignMaterials(_hoverboardRenderers, _hoverboardMaterialsCache);
}

void DefaultTeleportEffectController::Cleanup() {
    TeleportEffectController::Cleanup();
    if (!_characterGraphics)
        return;
    _characterGraphics->StopLaneChangingAnimation = false;
    // Between teleports there is nothing to give back, and the model is with the runner already.
    if (_teleportState != TeleportEffectState::None)
        ComeBack();
}
// Ends a teleport from whichever state it is in. The tween stops first, because it would go on
// shrinking the model after End has set its scale to one.
void DefaultTeleportEffectController::ComeBack() {
    _scaleTween.Kill();
    DropUnplayedWarp();
    _characterGraphics->ReparentGraphics();
    End();
}

// Hide and animate

void AnimatedTeleportEffectController::Initialize(CharacterInfo& character) {
    TeleportEffectController::Initialize(character);
    if (_reparentToCharacter) {
        GetTransform().SetParent(&character.GetTransform(), false);
        GetTransform().SetLocalPosition({});
    }
    if (!_hoverboardRenderers)
        _hoverboardRenderers = character.Graphics()->PropsController()->GetCurrentHoverboardRenderers();
    Object().SetActive(false);
}

void AnimatedTeleportEffectController::OnLaneChangingStarted(int direction) {
    Object().SetActive(true);
    // OnUpdate switches the animator off at the end of each animation, so every start has to
    // switch it on again.
    _animator->SetEnabled(true);
    // Direction and speed are set before the trigger, so that the transition it sets off already
    // finds them.
    _animator->SetInt(AnimationConstants::Direction, direction);
    _animator->SetFloat(AnimationConstants::GameSpeed,
                        Character()->Motor()->ForwardSpeedTarget() * _gameSpeedMultiplier);
    _animator->SetTrigger(AnimationConstants::LaneChangingStarted);
    ShowRunner(false);
    // OnUpdate keeps x and y of this place, so the animation plays in the lane where the teleport
    // began and only z follows the runner. A further lane change takes a new place and starts the
    // sequence over.
    _startPos = Character()->Motor()->WorldPlacerPosition();
    _teleportState = TeleportEffectState::Disappearing;
    _timer = 0.0f;
}

void AnimatedTeleportEffectController::OnUpdate() {
    if (_teleportState == TeleportEffectState::None)
        return;
    _timer += Time::Delta();
    // Tested before the step into Invisible below, so that the timer restarted there counts at
    // least one more frame. With the default _endTime, an animation of 0.3 seconds brings the
    // runner back after about 0.5.
    if (_teleportState == TeleportEffectState::Invisible && _timer >= _endTime) {
        End();
        return;
    }
    // Just after the trigger the animator may still report the state before it, which may have
    // played to its end. Without the minimum wait the teleport could be over as soon as it began.
    if (_teleportState == TeleportEffectState::Disappearing && _timer >= _minAnimationWaitTime &&
        _animator->State(0).normalizedTime >= 1.0f) {
        _animator->SetEnabled(false);
        _teleportState = TeleportEffectState::Invisible;
        _timer = 0.0f;
    }
    const float z = Character()->Motor()->WorldPlacerPosition().z;
    GetTransform().SetPosition(Vec3{_startPos.x, _startPos.y, z} + _positionOffset);
}

void AnimatedTeleportEffectController::OnLateUpdate() {
    if (_teleportState != TeleportEffectState::Invisible || !_endEffect)
        return;
    Vec3 position = _endEffect->Position();
    // Only the height follows the runner; x and z stay where the effect stands.
    position.y = Character()->GetTransform().Position().y + _positionOffset.y;
    _endEffect->SetPosition(position);
}

// Allows for a missing character, model or renderer, since Cleanup comes here through End after
// the base class has cleaned up.
void AnimatedTeleportEffectController::ShowRunner(bool visible) {
    if (const auto graphics = Character() ? Character()->Graphics() : Ref<CharacterGraphicsController>())
        if (graphics->ModelGraphics())
            graphics->ModelGraphics()->SetRenderersEnabled(visible);
    if (_hoverboardRenderers)
        for (const Ref<Engine::Renderer>& renderer : *_hoverboardRenderers)
            if (renderer)
                renderer->SetEnabled(visible);
}
void AnimatedTeleportEffectController::End() {
    ShowRunner(true);
    _teleportState = TeleportEffectState::None;
}
void AnimatedTeleportEffectController::Cleanup() {
    TeleportEffectController::Cleanup();
    End();
}

// Teleports in colours

void ColorChangingTeleportEffectController::Initialize(CharacterInfo& character) {
    // Comes first, because it looks up the board's renderers that are read below.
    AnimatedTeleportEffectController::Initialize(character);
    // Initialize runs for each ride; without this the list would grow with materials of earlier
    // ones.
    _affectedMaterials.clear();
    if (HoverboardRenderers())
        ColorBands::AddOwnMaterials(*HoverboardRenderers(), _affectedMaterials);
    ColorBands::AddOwnMaterials(_effectRenderers, _affectedMaterials);
}

void ColorChangingTeleportEffectController::OnLaneChangingStarted(int direction) {
    AnimatedTeleportEffectController::OnLaneChangingStarted(direction);
    // With fewer than two bands there is no other colour to change to, and a count of zero would
    // divide by zero below.
    if (_affectedMaterials.empty() || _colorCount < 2)
        return;
    const float step = 1.0f / static_cast<float>(_colorCount);
    int band = Engine::Random::Range(0, _colorCount);
    // The band drawn is the one on show, so another is taken. Of four bands, 0 turns into 1, 1
    // into 2, 2 into 0 and 3 into 1, never into itself. Two bands need their own case, since a
    // remainder by one is always 0 and would keep band 0. Offsets are floats, hence the
    // approximate comparison.
    if (Engine::Approximately(step * static_cast<float>(band), ColorBands::Shown(_affectedMaterials, _offsetInXAxis)))
        band = _colorCount == 2 ? 1 - band : (band + 1) % (_colorCount - 1);
    ColorBands::Show(_affectedMaterials, _offsetInXAxis, step * static_cast<float>(band));
}

// Lists the fields that content fills in; timers, tweens and caches are left out, as they belong
// to a running teleport.
void Describe(Engine::TypeBuilder<DefaultTeleportEffectController>& type) {
    using C = DefaultTeleportEffectController;
    type.Base<TeleportEffectController>()
        .Field<&C::_teleportFXMaterial>()
        .Field<&C::_warpEffect>()
        .Field<&C::_warpSpeedScale>()
        .Field<&C::_warpPlayOffset>()
        .Field<&C::_endModelScale>()
        .Field<&C::_runPaused>();
}
void Describe(Engine::TypeBuilder<AnimatedTeleportEffectController>& type) {
    using C = AnimatedTeleportEffectController;
    type.Base<TeleportEffectController>()
        .Field<&C::_animator>()
        .Field<&C::_gameSpeedMultiplier>()
        .Field<&C::_reparentToCharacter>()
        .Field<&C::_positionOffset>()
        .Field<&C::_endEffect>()
        .Field<&C::_minAnimationWaitTime>()
        .Field<&C::_endTime>();
}
void Describe(Engine::TypeBuilder<ColorChangingTeleportEffectController>& type) {
    using C = ColorChangingTeleportEffectController;
    type.Base<AnimatedTeleportEffectController>()
        .Field<&C::_colorCount>()
        .Field<&C::_effectRenderers>()
        .Field<&C::_offsetInXAxis>();
}
static const Engine::Described<DefaultTeleportEffectController> defaultTeleport;
static const Engine::Described<AnimatedTeleportEffectController> animatedTeleport;
static const Engine::Described<ColorChangingTeleportEffectController> colorChangingTeleport;

}  // namespace QARVO::Dunrail
