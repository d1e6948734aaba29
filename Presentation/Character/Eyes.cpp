/*
 * Makes a character's eyes blink and look at a point. The outfit's eye config hands its settings
 * to two components, which also need a face renderer; the two may come in either order, since both
 * paths check again whether the component can run. In each frame the blink component counts time
 * and flips one blend shape between open and closed, while the focus component measures the angle
 * to its target and shifts the texture of the eye material. When focus is lost or found again, it
 * asks the other component for a blink.
 */
#include "Presentation/Character/Eyes.h"

#include "Engine/Random.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Presentation/Character/BlendShapeListener.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Theme/ShaderConstants.h"

#include <algorithm>

namespace QARVO::Dunrail {

void CharacterEyesConfig::ApplyToCharacter(CharacterGraphics& graphics) const {
    // Either component may be absent. Disabled settings go in as nullopt, and that is what keeps
    // OnUpdate from doing anything, as Enable is not read again afterwards.
    if (const auto& blink = graphics.BlinkController()) {
        blink->Initialize(_blinkSettings.Enable ? std::optional(_blinkSettings) : std::nullopt);
        if (_blinkSettings.Enable)
            blink->EnableBlinkIfValid();
    }
    if (const auto& focus = graphics.EyeFocusController()) {
        focus->Initialize(graphics, _focusSettings.Enable ? std::optional(_focusSettings) : std::nullopt);
        if (_focusSettings.Enable)
            focus->EnableEyeFocusIfValid();
    }
}

// Blinking

void CharacterBlinkController::AssignMeshRenderer(Engine::Ref<Engine::SkinnedMeshRenderer> face) {
    if (!face)
        return;
    _faceRenderer = std::move(face);
    EnableBlinkIfValid();
}
void CharacterBlinkController::AssignHeadBlendShapeListener(Engine::Ref<BlendShapeListener> listener) {
    _headBlendShapeListener = std::move(listener);
}
void CharacterBlinkController::Initialize(std::optional<EyeBlinkSettings> settings) {
    // Must be stored first, as GetBlinkWaitTime below reads it.
    _blinkSettings = settings;
    _isBlinking = false;
    _blinkTimer = 0.0f;
    _blinkWaitTime = GetBlinkWaitTime();
}
void CharacterBlinkController::EnableBlinkIfValid() {
    if (!_faceRenderer || !_blinkSettings)
        return;
    // The index must be below the count: with 10 shapes, 9 passes and 10 leaves the component
    // disabled.
    const bool hasShape =
        _faceRenderer->GetMesh() && _faceRenderer->GetMesh()->BlendShapeCount() > _blinkBlendShapeIndex;
    SetEnabled(hasShape);
    if (hasShape)
        _faceRenderer->SetBlendShapeWeight(_blinkBlendShapeIndex, _openEyeValue);
}
void CharacterBlinkController::DisableBlink() {
    // The eyes are opened before the component goes off, because ToggleBlink does nothing once it
    // is disabled; otherwise the face could stay with closed eyes.
    if (_isBlinking) {
        ToggleBlink();
        _blinkWaitTime = GetBlinkWaitTime();
        _blinkTimer = 0.0f;
        _isBlinking = false;
    }
    SetEnabled(false);
}
void CharacterBlinkController::ToggleBlink() {
    if (!IsEnabled())
        return;
    _isBlinking = !_isBlinking;
    _faceRenderer->SetBlendShapeWeight(_blinkBlendShapeIndex, _isBlinking ? _closedEyeValue : _openEyeValue);
}
void CharacterBlinkController::Blink() {
    // Puts the timer at the end of the wait, so the next update that counts time closes the eyes.
    // During a blink the call is ignored, since a full timer would then open them early.
    if (!_isBlinking)
        _blinkTimer = _blinkWaitTime;
}
float CharacterBlinkController::GetBlinkWaitTime() const {
    return _blinkSettings
               ? Engine::Random::Range(_blinkSettings->MinTimeBetweenBlinks, _blinkSettings->MaxTimeBetweenBlinks)
               : 0.0f;
}
void CharacterBlinkController::OnUpdate() {
    if (!_faceRenderer || !_faceRenderer->Object().IsActiveInTree() || !_blinkSettings)
        return;
    // Told before the return below, so that the listener hears both when an animation takes over
    // the eyes and when it lets go.
    if (_headBlendShapeListener)
        _headBlendShapeListener->SetBlendShapeEnabled(_blinkBlendShapeIndex, IsEyeBeingAnimated);
    if (IsEyeBeingAnimated)
        return;
    _blinkTimer += Engine::Time::Delta();
    if (_blinkTimer < _blinkWaitTime)
        return;
    ToggleBlink();
    _blinkTimer = 0.0f;
    // The flag already holds the new state: after closing, the wait is BlinkDuration (0.15 s by
    // default), after opening a random one (0.4 to 5.7 s by default). The timer restarts at zero
    // instead of keeping the excess, so a long frame flips the eyes only once.
    _blinkWaitTime = _isBlinking ? _blinkSettings->BlinkDuration : GetBlinkWaitTime();
}

// Looking

void CharacterEyeFocusController::CacheMaterials() {
    if (!_faceRenderer || !_focusSettings)  // without settings the face wears what all share
        return;
    // Materials the renderer still returns are kept: with A and B before and B and C now, only A
    // is destroyed. The cache is replaced first, so the search runs through the new list.
    const auto before = std::exchange(_faceRendererMaterialsCache, _faceRenderer->OwnMaterials());
    for (const auto& old : before)  // the face has been dressed anew
        if (std::ranges::find(_faceRendererMaterialsCache, old) == _faceRendererMaterialsCache.end())
            Engine::Destroy(old);
}
void CharacterEyeFocusController::Initialize(CharacterGraphics& graphics, std::optional<EyeFocusSettings> settings) {
    _blinkController = graphics.BlinkController();
    _focusSettings = settings;
    if (settings) {
        _currentOffsetLimits = settings->TextureOffsetLimit;
        _focusAreaSize = {settings->FocusAreaSize.x * _focusAreaScale.x, settings->FocusAreaSize.y * _focusAreaScale.y};
    }
    CacheMaterials();
}
void CharacterEyeFocusController::AssignMeshRenderer(Engine::Ref<Engine::SkinnedMeshRenderer> face) {
    if (!face)
        return;
    _faceRenderer = std::move(face);
    // The cache must be filled before the check in the next line, which compares EyeMaterialIndex
    // with its size.
    CacheMaterials();
    EnableEyeFocusIfValid();
}
void CharacterEyeFocusController::EnableEyeFocusIfValid() {
    if (!_faceRenderer || !_focusSettings)
        return;
    const bool isValid = _faceRenderer->GetMesh() && _focusSettings->EyeMaterialIndex >= 0 &&
                         _focusSettings->EyeMaterialIndex < std::ssize(_faceRendererMaterialsCache);
    SetEnabled(isValid);
    if (isValid && _defaultFocusTarget)
        _defaultFocusTarget->SetLocalPosition(_originalFocusPosition);
}
void CharacterEyeFocusController::AssignScreenFocusPoint(Engine::Ref<Engine::Transform> focusPoint) {
    _defaultFocusTarget = std::move(focusPoint);
    // Read here as the centre for the glances, so outside debug mode a later move of the point by
    // other code lasts only until the next glance.
    if (_defaultFocusTarget)
        _originalFocusPosition = _defaultFocusTarget->LocalPosition();
}
// The limits depend on the state TurnEyes last saw: by default 0.5 while the eyes follow the point
// and 0.5 - 0.1 = 0.4 while they look away. At 0.45 they keep following but do not return, which
// stops flicker at the edge.
bool CharacterEyeFocusController::IsOffsetWithinLimit(float x, float y) const {
    return std::abs(x) <= _currentOffsetLimits.x && std::abs(y) <= _currentOffsetLimits.y;
}

void CharacterEyeFocusController::OnUpdate() {
    if (!_faceRenderer || !_focusSettings || !_defaultFocusTarget || !_faceRenderer->Object().IsActiveInTree())
        return;
    if (_debugMode) {
        _originalFocusPosition = _defaultFocusTarget->LocalPosition();
        IsEyeBeingAnimated = false;
        return TurnEyes(Aim());
    }
    // Moves the target first, so that Aim measures its new place in the same frame.
    Glance();
    const Engine::Vec2 offset = Aim();
    // An animated gaze counts as held however far it turns; TurnEyes then cuts it to the limit.
    const FocusState state = IsEyeBeingAnimated || IsOffsetWithinLimit(offset.x, offset.y)
                                 ? FocusState::LookingAtFocusPoint
                                 : FocusState::LookingAway;
    if (state != _currentState) {
        _currentState = state;
        if (state == FocusState::LookingAway)
            SetEyeOffset({});
        // Asked for on loss and on return alike, so the jump of the eyes falls close to a blink.
        if (_blinkController)
            _blinkController->Blink();
    }
    TurnEyes(offset);
}
void CharacterEyeFocusController::TurnEyes(Engine::Vec2 angles) {
    // Starts from the full limit each time, so the decrease below does not add up over the frames.
    _currentOffsetLimits = _focusSettings->TextureOffsetLimit;
    if (_currentState == FocusState::LookingAway) {
        // Once lost, the point must come further back in before the eyes return to it.
        _currentOffsetLimits = _currentOffsetLimits - _focusSettings->OutOfFocusOffsetDecrease;
        return;
    }
    const Engine::Vec2 limit = _currentOffsetLimits;
    SetEyeOffset({std::min(std::max(angles.x, -limit.x), limit.x), std::min(std::max(angles.y, -limit.y), limit.y)});
}

void CharacterEyeFocusController::Glance() {
    _focusShiftTimer += Engine::Time::Delta();
    // The timer has also run on while the eyes looked away, so a glance can follow soon after they
    // return. The wait starts at zero, hence the first update in focus already shifts the point.
    if (_currentState != FocusState::LookingAtFocusPoint || _focusShiftTimer < _focusShiftWaitTime)
        return;
    const Engine::Vec3 shift{Engine::Random::Range(-_focusAreaSize.x, _focusAreaSize.x),
                             Engine::Random::Range(-_focusAreaSize.y, _focusAreaSize.y), 0.0f};
    // Counted from the centre and not from the last place, so the shifts do not pile up.
    _defaultFocusTarget->SetLocalPosition(_originalFocusPosition + shift);
    _focusShiftTimer = 0.0f;
    _focusShiftWaitTime =
        Engine::Random::Range(_focusSettings->MinTimeBetweenShifts, _focusSettings->MaxTimeBetweenShifts);
}

Engine::Vec2 CharacterEyeFocusController::Aim() const {
    const auto& origin = IsEyeBeingAnimated ? _focusOriginWhenAnimated : _defaultFocusOrigin;
    const auto& target = IsEyeBeingAnimated ? _focusTargetWhenAnimated : _defaultFocusTarget;
    // The vector runs from the target to the origin, turned into the head's own axes. Along +z
    // both angles are 0; equal parts of x and z give about 0.785 radians, beyond the default limit
    // of 0.5.
    const Engine::Vec3 way =
        _headTransform->Rotation().Inverse() * Engine::Normalized(origin->Position() - target->Position());
    return {std::atan2(way.x, way.z), std::atan2(way.y, way.z)};
}

void CharacterEyeFocusController::SetEyeOffset(Engine::Vec2 angles) {
    // A negative index turns into a huge unsigned number and is caught by the size check.
    const auto index = static_cast<std::size_t>(_focusSettings->EyeMaterialIndex);
    if (index >= _faceRendererMaterialsCache.size() || !_faceRendererMaterialsCache[index])
        return;
    _faceRendererMaterialsCache[index]->SetOffset(
        ShaderConstants::_MainTex, {angles.x * _textureOffsetMultiplier.x, angles.y * _textureOffsetMultiplier.y});
    _faceRenderer->SetMaterials(_faceRendererMaterialsCache);
}

void Describe(Engine::TypeBuilder<EyeBlinkSettings>& type) {
    type.Field<&EyeBlinkSettings::Enable>()
        .Field<&EyeBlinkSettings::BlinkDuration>()
        .Field<&EyeBlinkSettings::MinTimeBetweenBlinks>()
        .Field<&EyeBlinkSettings::MaxTimeBetweenBlinks>();
}
void Describe(Engine::TypeBuilder<EyeFocusSettings>& type) {
    type.Field<&EyeFocusSettings::Enable>()
        .Field<&EyeFocusSettings::EyeMaterialIndex>()
        .Field<&EyeFocusSettings::FocusAreaSize>()
        .Field<&EyeFocusSettings::TextureOffsetLimit>()
        .Field<&EyeFocusSettings::OutOfFocusOffsetDecrease>()
        .Field<&EyeFocusSettings::MaxTimeBetweenShifts>()
        .Field<&EyeFocusSettings::MinTimeBetweenShifts>();
}
void Describe(Engine::TypeBuilder<CharacterEyesConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&CharacterEyesConfig::_blinkSettings>()
        .Field<&CharacterEyesConfig::_focusSettings>();
}
void Describe(Engine::TypeBuilder<CharacterBlinkController>& type) {
    type.Base<Engine::Component>()
        .Field<&CharacterBlinkController::_blinkBlendShapeIndex>()
        .Field<&CharacterBlinkController::_closedEyeValue>()
        .Field<&CharacterBlinkController::_openEyeValue>();
}
// The default target is not among the fields, as it comes from AssignScreenFocusPoint at run time.
void Describe(Engine::TypeBuilder<CharacterEyeFocusController>& type) {
    type.Base<Engine::Component>()
        .Field<&CharacterEyeFocusController::_textureOffsetMultiplier>()
        .Field<&CharacterEyeFocusController::_headTransform>()
        .Field<&CharacterEyeFocusController::_defaultFocusOrigin>()
        .Field<&CharacterEyeFocusController::_focusOriginWhenAnimated>()
        .Field<&CharacterEyeFocusController::_focusTargetWhenAnimated>()
        .Field<&CharacterEyeFocusController::_focusAreaScale>()
        .Field<&CharacterEyeFocusController::_debugMode>();
}
static const Engine::Described<EyeBlinkSettings> blinkSettings;
static const Engine::Described<EyeFocusSettings> focusSettings;
static const Engine::Described<CharacterEyesConfig> eyesConfig;
static const Engine::Described<CharacterBlinkController> blinkController;
static const Engine::Described<CharacterEyeFocusController> focusController;

}  // namespace QARVO::Dunrail
