/*
 * Copies what is driven on one object to a list of others, and places children of a canvas by
 * shares of its size. A propagator syncs once when ready and afterwards in late update, but only
 * if its values differ from those it last handed on. Each Sync therefore has to store what it
 * sent, or it would run every frame. Position takes two steps: the propagator only sets shares on
 * its controllers, which then move their own objects later in the same frame.
 */
#include "UI/Readouts/Propagators.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/RectTransform.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

void AlphaPropagator::Sync() {
    // Clips end a little beside the whole number that they mean.
    if (const float whole = Engine::Nearest(Alpha); std::abs(whole - Alpha) < 0.01f)
        Alpha = whole;
    for (const auto& member : _members)
        if (member)
            member->SetAlpha(Alpha);
    _lastFrameAlpha = Alpha;
}

// The rotation compared is the world one, so turning a parent counts as a change too.
bool ScaleRotationPropagator::HasPropertiesChanged() const {
    return !AreEqual(GetTransform().LocalScale(), _lastFrameLocalScale) ||
           !AreEqual(GetTransform().Rotation(), _lastFrameRotation);
}
void ScaleRotationPropagator::Sync() {
    // Both are read once, before any member is touched. If a member were a parent of this object,
    // setting it would change this object's own world rotation halfway through the list.
    _lastFrameLocalScale = GetTransform().LocalScale();
    _lastFrameRotation = GetTransform().Rotation();
    for (const auto& member : _members)
        if (member) {
            // The scale is local: members below differently scaled parents end up with different
            // sizes on screen.
            member->GetTransform().SetLocalScale(_lastFrameLocalScale);
            member->GetTransform().SetRotation(_lastFrameRotation);
        }
}

void NormalizedPositionController::OnCreated() {
    // Only the direct parent is looked at, and only now. Without a canvas there, _canvasRect stays
    // empty and OnLateUpdate does nothing.
    const Engine::Transform* const parent = GetTransform().Parent();
    if (parent && parent->Object().Find<Engine::Canvas>())
        _canvasRect = parent->Rectangle();
    else
        UiLog().Error(
            "NormalizedPositionController is expected to be placed on the child of a canvas! This must be addressed "
            "for position related animations to function.");
}
void NormalizedPositionController::OnLateUpdate() {
    // The remembered shares begin at 0, so an object whose shares are (0, 0) keeps its position
    // from content until one of them changes.
    if (!_canvasRect || (_xPositionNormalized == _xPositionNormalizedLastFrame &&
                         _yPositionNormalized == _yPositionNormalizedLastFrame))
        return;
    // On a canvas of 1080 by 1920, (1, 0.5) gives the local position (1080, 960). The depth is
    // kept.
    const Engine::Vec2 size = _canvasRect->SizeDelta();
    GetTransform().SetLocalPosition(
        {size.x * _xPositionNormalized, size.y * _yPositionNormalized, GetTransform().LocalPosition().z});
    _xPositionNormalizedLastFrame = _xPositionNormalized;
    _yPositionNormalizedLastFrame = _yPositionNormalized;
}

bool NormalizedPositionPropagator::HasPropertiesChanged() const {
    return XPositionNormalized != _lastFrameXPositionNormalized || YPositionNormalized != _lastFrameYPositionNormalized;
}
// Sets the shares only. The members notice the difference to their last frame in their own late
// update, which runs after this one.
void NormalizedPositionPropagator::Sync() {
    for (const auto& member : _members)
        if (member) {
            member->SetXPositionNormalized(XPositionNormalized);
            member->SetYPositionNormalized(YPositionNormalized);
        }
    _lastFrameXPositionNormalized = XPositionNormalized;
    _lastFrameYPositionNormalized = YPositionNormalized;
}

// Lists must hear of this frame's scrolling first, and controllers of what their propagators say: else what slides in
// shows for one frame where it will rest.
constexpr int PropagatorsOrder = -30, ControllersOrder = -20;

// The propagators name this type as their base and skip the template between them, so each
// describes _members itself.
static void Describe(Engine::TypeBuilder<RootPropagator>& type) { type.Base<Engine::Component>(); }
void Describe(Engine::TypeBuilder<AlphaPropagator>& type) {
    type.Base<RootPropagator>().Field<&AlphaPropagator::_members>().Field<&AlphaPropagator::Alpha>().UpdatedAt(
        PropagatorsOrder);
}
void Describe(Engine::TypeBuilder<ScaleRotationPropagator>& type) {
    // Has no value of its own to describe: it reads the transform of its object.
    type.Base<RootPropagator>().Field<&ScaleRotationPropagator::_members>().UpdatedAt(PropagatorsOrder);
}
void Describe(Engine::TypeBuilder<NormalizedPositionController>& type) {
    type.Base<Engine::Component>()
        .Field<&NormalizedPositionController::_xPositionNormalized>()
        .Field<&NormalizedPositionController::_yPositionNormalized>()
        .UpdatedAt(ControllersOrder);
}
void Describe(Engine::TypeBuilder<NormalizedPositionPropagator>& type) {
    type.Base<RootPropagator>()
        .Field<&NormalizedPositionPropagator::_members>()
        .Field<&NormalizedPositionPropagator::XPositionNormalized>()
        .Field<&NormalizedPositionPropagator::YPositionNormalized>()
        .UpdatedAt(PropagatorsOrder);
}
static const Engine::Described<RootPropagator> rootPropagatorDescription;
static const Engine::Described<AlphaPropagator> alphaPropagatorDescription;
static const Engine::Described<ScaleRotationPropagator> scaleRotationPropagatorDescription;
static const Engine::Described<NormalizedPositionController> normalizedPositionControllerDescription;
static const Engine::Described<NormalizedPositionPropagator> normalizedPositionPropagatorDescription;

}  // namespace QARVO::Dunrail
