/*
 * Drives the effects that go with a runner's pogo stick, jetpack, stumble, roll and speed. The
 * attach methods take transforms looked up through ModelAttachPoints and keep them, and the frame
 * callbacks then read those transforms to place and turn the effects. The pogo cloud is moved by
 * its SmoothFollow and only gets a sway added here, while the jetpack clouds move themselves and
 * are attached through JetpackEffectsController. A shared pause variable holds back the swaying
 * and the boost animation.
 */
#include "Presentation/Effects/PowerEffects.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/ParticleRenderer.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "Presentation/Effects/SmoothFollow.h"
#include "Presentation/Theme/ThemeConfig.h"

namespace QARVO::Dunrail {

using Engine::Ref;
using Engine::Time;
using Engine::Transform;
using Engine::Vec3;

// Pogo stick

void PogostickEffectsController::AttachToPogostick(const ModelAttachPoints& attachPoints) {
    // SmoothFollow reads Target in its own update, so the cloud starts to follow there and is not
    // moved by this call.
    _cloud->Target = attachPoints.GetAttachPoint(_cloudAttachPoint);
}
// Clearing Target stops both the following and the sway, and the cloud stays where it is. The
// cloud is tested first, so this may be called when the reference is empty.
void PogostickEffectsController::Dettach() {
    if (_cloud)
        _cloud->Target = {};
}
void PogostickEffectsController::OnLateUpdate() {
    // While there is no target, SmoothFollow doesn't rewrite the angles, and a sway added now
    // would pile up from frame to frame.
    if (_runPaused->Value() || !_cloud->Target)
        return;
    Vec3 angles = _cloud->GetTransform().LocalEulerAngles();
    // The sine runs from -1 to 1, so an intensity of 5.5 sways the cloud by up to 5.5 degrees
    // either way. The sum inside is in radians.
    const double sway = std::sin(_extraRotationOffset + _extraRotationSpeed * Time::Now());
    angles.y += static_cast<float>(sway) * _cloudRotationIntensity;
    _cloud->GetTransform().SetLocalEulerAngles(angles);
}

// Jetpack

void JetpackCloudController::OnCreated() { _baseRotation = GetTransform().LocalEulerAngles(); }
// A cloud that is enabled again starts without the target or the turning speed of its last use, so
// Attach has to come after enabling.
void JetpackCloudController::OnEnabled() {
    _rotationVelocity = 0.0f;
    Detach();
}
// An empty target is accepted and leaves the cloud unattached. Otherwise the cloud jumps to its
// place at once instead of showing for a moment where it was last.
void JetpackCloudController::Attach(Ref<Transform> target) {
    _target = target;
    _attached = static_cast<bool>(target);
    if (target)
        GetTransform().SetPosition(target->Position());
    // From here on this clock advances only in unpaused frames, so after a pause the wobble goes
    // on from where it stopped.
    _localTime = Time::Now();
}
void JetpackCloudController::Detach() {
    _target = {};
    _attached = false;
}
void JetpackCloudController::OnLateUpdate() {
    // The target is tested as well as the flag, as the reference may have become empty since
    // Attach.
    if (!_attached || !_target)
        return;
    // The position follows even while the run is paused; only the turning waits.
    GetTransform().SetPosition(_target->Position());
    if (_runPaused->Value())
        return;
    _localTime += Time::Delta();
    const float yaw = Engine::SmoothDampAngle(_baseRotation.y, _target->LocalEulerAngles().y, _rotationVelocity,
                                              _rotationTime, Time::Delta());
    const float wobble =
        static_cast<float>(std::sin(_rotationOffset + _localTime * _rotationSpeed)) * _rotationIntensity;
    // The wobble is added to the yaw alone, and pitch and roll keep their values from creation.
    // With an intensity of 4 and a sine of 0.5 it adds 2 degrees.
    GetTransform().SetLocalEulerAngles({_baseRotation.x, yaw + wobble, _baseRotation.z});
}

// This pose is what OnUpdate adds its lean and stretch to, and what OnDisabled restores. The
// rotation is taken in the world and the scale locally, matching the setters used there.
void JetpackEffectsController::OnCreated() {
    _baseRotation = GetTransform().EulerAngles();
    _baseScale = GetTransform().LocalScale();
}
// If either lookup gives an empty transform, Attach leaves just that cloud unattached.
void JetpackEffectsController::AttachToJetpack(const ModelAttachPoints& attachPoints) {
    _leftCloud->Attach(attachPoints.GetAttachPoint(_leftCloudAttachPoint));
    _rightCloud->Attach(attachPoints.GetAttachPoint(_rightCloudAttachPoint));
}
// A running boost is left alone; OnDisabled is what ends it and resets the pose.
void JetpackEffectsController::Detach() {
    _leftCloud->Detach();
    _rightCloud->Detach();
}
void JetpackEffectsController::OnUpdate() {
    if (_runPaused->Value() || _boostTimer <= 0.0f)
        return;
    _boostTimer -= Time::Delta();
    // The timer has already counted down by now, so a boost still runs out when no adjustment time
    // is set. Leaving here also avoids a division by zero.
    if (_heightAdjustmentTime <= 0.0f)
        return;
    // With an adjustment time of 2 and 1.5 seconds left, the curve is read at 0.25. A boost
    // started with 3 seconds begins at -0.5, and the last step may land a little above 1, so the
    // curve must give sensible values outside 0 to 1.
    const float amount = _heightAdjustmentCurve.Evaluate(1.0f - _boostTimer / _heightAdjustmentTime);
    // Both are worked out from the base pose, so nothing adds up over the frames. After the boost
    // the last pose stays until the next boost or until the object is disabled.
    GetTransform().SetEulerAngles(_baseRotation + _heightAdjustmentRotationVector * amount);
    GetTransform().SetLocalScale(_baseScale + _heightAdjustmentScaleVector * amount);
}
void JetpackEffectsController::OnDisabled() {
    _boostTimer = 0.0f;
    GetTransform().SetEulerAngles(_baseRotation);
    GetTransform().SetLocalScale(_baseScale);
}

// The runner

void DizzyStarsEffectsController::AttachToCharacter(Ref<Transform> character, const ModelAttachPoints& attachPoints) {
    _characterTransform = character;
    _targetTransform = attachPoints.GetAttachPoint(_dizzyStarsAttachPoint);
}
void DizzyStarsEffectsController::OnLateUpdate() {
    if (!_characterTransform || !_targetTransform)
        return;
    const Vec3 head = _targetTransform->Position();
    // The sideways place comes from the character and the rest from the attach point, so the stars
    // don't follow the head when it swings left or right. A head at height 1.5 with an offset of 3
    // puts them at 4.5.
    GetTransform().SetPosition({_characterTransform->Position().x, head.y + _heightOffset, head.z});
}

void RollDirtEffectController::ApplyTheme(const ThemeConfig& themeConfig) {
    // The rocks are tinted through their material, and are skipped when the renderer or its own
    // material is absent.
    if (const auto rocks = _rockEffect->Object().Find<Engine::ParticleRenderer>(); rocks && rocks->OwnMaterial())
        rocks->OwnMaterial()->SetMainColor(themeConfig.RollDirtRockColor);
    // The colour mode set in content is kept, and only the two ends of the range change.
    _dustEffect->SetStartColor(
        {_dustEffect->StartColor().mode, themeConfig.RollDirtDustColorMin, themeConfig.RollDirtDustColorMax});
}

// The renderers are gathered once, so any added to the tree later are not switched by Activate.
// They start hidden, until the first Activate(true).
void SpeedStripesEffectController::OnCreated() {
    _renderers = Object().FindAll<Engine::Renderer>(Engine::Scope::WholeTree);
    for (const auto& renderer : _renderers)
        renderer->SetEnabled(false);
}
void SpeedStripesEffectController::Activate(bool active) {
    static constexpr int ParamBool_Active = Engine::AnimatorHash("Active");
    if (_animator)
        _animator->SetBool(ParamBool_Active, active);
    // The renderers switch in the same call, without waiting for the animator. Each is tested
    // because it may have gone since OnCreated.
    for (const auto& renderer : _renderers)
        if (renderer)
            renderer->SetEnabled(active);
}

// Lists the fields that content fills in. State that the code sets while running is left out, here
// and in the descriptions below.
void Describe(Engine::TypeBuilder<PogostickEffectsController>& type) {
    type.Base<Engine::Component>()
        .Field<&PogostickEffectsController::_cloudRotationIntensity>()
        .Field<&PogostickEffectsController::_cloud>()
        .Field<&PogostickEffectsController::_cloudAttachPoint>()
        .Field<&PogostickEffectsController::_extraRotationSpeed>()
        .Field<&PogostickEffectsController::_extraRotationOffset>()
        .Field<&PogostickEffectsController::_runPaused>();
}
void Describe(Engine::TypeBuilder<JetpackCloudController>& type) {
    type.Base<Engine::Component>()
        .Field<&JetpackCloudController::_runPaused>()
        .Field<&JetpackCloudController::_rotationOffset>()
        .Field<&JetpackCloudController::_rotationSpeed>()
        .Field<&JetpackCloudController::_rotationIntensity>()
        .Field<&JetpackCloudController::_rotationTime>();
}
void Describe(Engine::TypeBuilder<JetpackEffectsController>& type) {
    type.Base<Engine::Component>()
        .Field<&JetpackEffectsController::_runPaused>()
        .Field<&JetpackEffectsController::_leftCloud>()
        .Field<&JetpackEffectsController::_leftCloudAttachPoint>()
        .Field<&JetpackEffectsController::_rightCloud>()
        .Field<&JetpackEffectsController::_rightCloudAttachPoint>()
        .Field<&JetpackEffectsController::_heightAdjustmentCurve>()
        .Field<&JetpackEffectsController::_heightAdjustmentTime>()
        .Field<&JetpackEffectsController::_heightAdjustmentRotationVector>()
        .Field<&JetpackEffectsController::_heightAdjustmentScaleVector>();
}
void Describe(Engine::TypeBuilder<DizzyStarsEffectsController>& type) {
    type.Base<Engine::Component>()
        .Field<&DizzyStarsEffectsController::_heightOffset>()
        .Field<&DizzyStarsEffectsController::_dizzyStarsAttachPoint>();
}
void Describe(Engine::TypeBuilder<RollDirtEffectController>& type) {
    type.Base<Engine::Component>()
        .Field<&RollDirtEffectController::_rockEffect>()
        .Field<&RollDirtEffectController::_dustEffect>();
}
void Describe(Engine::TypeBuilder<SpeedStripesEffectController>& type) {
    // The animator may be left empty, which is why Activate tests it. The renderers are found in
    // OnCreated and so are not listed.
    type.Base<Engine::Component>().Field<&SpeedStripesEffectController::_animator>(Engine::MayBeNone());
}
// Nothing here refers to these objects by name: they take effect by being constructed, one for
// each type described above.
static const Engine::Described<PogostickEffectsController> pogostickEffects;
static const Engine::Described<JetpackCloudController> jetpackCloud;
static const Engine::Described<JetpackEffectsController> jetpackEffects;
static const Engine::Described<DizzyStarsEffectsController> dizzyStars;
static const Engine::Described<RollDirtEffectController> rollDirt;
static const Engine::Described<SpeedStripesEffectController> speedStripes;

}  // namespace QARVO::Dunrail
