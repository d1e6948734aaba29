/*
 * Hangs props on a character and passes the events of his animations on to them. Initialize comes
 * first, as it finds the attach point or the props that the other calls work with; Refresh takes
 * up what the character's graphics now offer, and Cleanup removes what was made. A set hands these
 * calls on to the props it has found.
 */
#include "Presentation/Character/CharacterAnimationProps.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Character/ModelAttachPoints.h"

namespace QARVO::Dunrail {

Engine::Transform& CharacterAnimationProp::MovedPart() const { return _root ? *_root : GetTransform(); }

void CharacterAnimationProp::Initialize(CharacterGraphics& graphics) {
    _attachPointTransform = graphics.AttachPoints()->GetAttachPoint(_attachPoint);
    if (!_attachPointTransform)
        return;
    // Has to be read before the part is moved, since Detach gives it back to this parent.
    _originalParent = MovedPart().Parent();
    MovedPart().SetParent(_attachPointTransform.Get(), false);
}
void CharacterAnimationProp::Cleanup() {
    if (_root)
        Engine::Destroy(_root->Object());  // it may hang on the character by now, not below this object
    Engine::Destroy(Object());
}
void CharacterAnimationProp::AttachToAttachPoint() {
    if (!_attachPointTransform)
        return;
    MovedPart().SetParent(_attachPointTransform.Get(), false);
    // Initialize leaves the local position alone, but this call puts the part right on the point.
    // Rotation and scale are left to ResetTransform.
    MovedPart().SetLocalPosition({});
}
void CharacterAnimationProp::Detach() { MovedPart().SetParent(_originalParent.Get(), true); }
void CharacterAnimationProp::ResetTransform() {
    MovedPart().SetLocalRotation({});
    MovedPart().SetLocalScale(Engine::One);
}

void CharacterAnimationPropSet::Initialize(CharacterGraphics& graphics) {
    _props = Object().FindAll<ICharacterAnimationProp>(Engine::Scope::ActiveTree);
    // The set implements the same interface and may find itself. Left in the list, it would call
    // its own Initialize without end.
    std::erase(_props, Engine::Ref<ICharacterAnimationProp>(this));
    for (const auto& prop : _props)
        prop->Initialize(graphics);
    GetTransform().SetParent(&graphics.GetTransform(), true);
}
void CharacterAnimationPropSet::Refresh(CharacterGraphics& graphics) {
    for (const auto& prop : _props)
        if (prop)
            prop->Refresh(graphics);
}
void CharacterAnimationPropSet::Cleanup() {
    // The props go first because their moved parts may hang on the character, where destroying the
    // set's own object would not reach them. Props already gone are skipped.
    for (const auto& prop : _props)
        if (prop)
            prop->Cleanup();
    Engine::Destroy(Object());
}

void PropAnimationEventListener::Refresh(CharacterGraphics& graphics) {
    if (!graphics.Animator())
        return;
    // The triggers belong to the animator, so the listener has to be set again through Refresh
    // when the character gets another one.
    for (CharacterAnimationEventTrigger* trigger : graphics.Animator()->Behaviours<CharacterAnimationEventTrigger>())
        trigger->SetListener(this);
}
void PropAnimationEventListener::OnEventTriggered(const Engine::Ref<CharacterAnimationEventType>& eventType) {
    // Every handler gets every event, with no selection by type at this point.
    for (const CharacterAnimationEventHandler& handler : _eventHandlers)
        handler.OnEventTriggered(eventType);
}

void Describe(Engine::TypeBuilder<CharacterAnimationProp>& type) {
    type.Base<Engine::Component>()
        .Field<&CharacterAnimationProp::_attachPoint>()
        .Field<&CharacterAnimationProp::_root>()
        .Operation("AttachToAttachPoint", &CharacterAnimationProp::AttachToAttachPoint)
        .Operation("Detach", &CharacterAnimationProp::Detach)
        .Operation("ResetTransform", &CharacterAnimationProp::ResetTransform);
}
void Describe(Engine::TypeBuilder<CharacterAnimationPropSet>& type) { type.Base<Engine::Component>(); }
void Describe(Engine::TypeBuilder<PropAnimationEventListener>& type) {
    type.Base<Engine::Component>().Field<&PropAnimationEventListener::_eventHandlers>();
}
// Its connections are described by the base type, so nothing is added.
void Describe(Engine::TypeBuilder<PropBlendShapeListener>& type) { type.Base<BlendShapeListener>(); }
static const Engine::Described<CharacterAnimationProp> prop;
static const Engine::Described<CharacterAnimationPropSet> propSet;
static const Engine::Described<PropAnimationEventListener> eventListener;
static const Engine::Described<PropBlendShapeListener> blendShapeListener;

}  // namespace QARVO::Dunrail
