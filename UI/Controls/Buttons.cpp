/*
 * Turns clicks that Clickable lets through into events, and mirrors pointer, disabled and toggle
 * state into bool parameters of an animator. The parameters are looked up once through
 * AnimatorFlags, and UpdateVisuals writes none of them unless every required one was found. A
 * QARVOButton does this lookup on creation, a ToggleButton in Initialize, which either its own
 * creation or an outside caller runs. A toggle flips its state first, then raises its events, then
 * updates the animator.
 */
#include "UI/Controls/Buttons.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "UI/Log.h"
#include "UI/Navigation/InteractionBlocker.h"

#include <algorithm>

namespace QARVO::Dunrail {

static bool HasParameter(const Engine::Animator& animator, std::string_view name) {
    return std::ranges::find(animator.Parameters(), name, &Engine::AnimatorParameter::name) !=
           animator.Parameters().end();
}
// The animator must not be null. One absent name is enough to make AreAllThere false: with three
// names and one lacking, missing is called once and the other two count for nothing. The result
// starts anew with each call.
void AnimatorFlags::Find(const Engine::Ref<Engine::Animator>& animator, std::initializer_list<const char*> names,
                         const Missing& missing) {
    _areAllThere = true;
    for (const char* const name : names)
        if (!HasParameter(*animator, name)) {
            _areAllThere = false;
            missing(name);
        }
}

void QARVOButton::OnCreated() {
    if (_animator) {
        _flags.Find(_animator,
                    {AnimatorParameterIsPointerOnTop, AnimatorParameterIsPressed, AnimatorParameterInteractionChanged},
                    [](std::string_view name) {
                        UiLog().ErrorFormat(
                            "QARVOButton failed to find the {0} parameter in the attached animation controller - this "
                            "must be addressed for animations to work properly.",
                            name == AnimatorParameterInteractionChanged ? "IsInteractionChanged" : name);
                    });
        // Looked up apart from the required names, so a controller without it is no error and the
        // other parameters still work.
        _hasDisabledVisuals = HasParameter(*_animator, AnimatorParameterIsDisabled);
    }
    // Runs with or without an animator, after the flags are known, so a subclass can rely on them
    // in OnAwake.
    OnAwake();
}
// A click that comes while the button is disabled or input is blocked is dropped, not kept for
// later.
void QARVOButton::Clicked() {
    if (!_isDisabled && !InteractionBlocker::IsBlocking())
        OnClick.Raise();
}
// Before OnCreated has found the parameter only the flag is stored; a later UpdateVisuals passes
// it on.
void QARVOButton::SetIsDisabled(bool isDisabled) {
    _isDisabled = isDisabled;
    if (_hasDisabledVisuals)
        UpdateVisuals();
}
void QARVOButton::UpdateVisuals() {
    if (!_animator)
        return;
    if (!_flags.AreAllThere())
        return UiLog().Error(
            "QARVOButton failed to match string to parameters in attached animation controller, unable to update bool "
            "conditions");
    // Nothing is lost by skipping an inactive object: Clickable calls UpdateVisuals again when the
    // button is enabled.
    if (!Object().IsActiveInTree())
        return;
    _animator->SetBool(AnimatorParameterIsPointerOnTop, IsPointerOnTop());
    _animator->SetBool(AnimatorParameterIsPressed, IsPressed());
    _animator->SetBool(AnimatorParameterInteractionChanged, InteractionChanged());
    if (_hasDisabledVisuals)
        _animator->SetBool(AnimatorParameterIsDisabled, _isDisabled);
}

void ToggleButton::OnCreated() {
    if (_initializeOnAwake)
        Initialize({});
}
// Only the first call counts. A toggle that initializes itself on creation has no group, and a
// group handed over afterwards is ignored.
void ToggleButton::Initialize(Engine::Ref<RadioGroup> radioGroup) {
    if (_isInitialized)
        return;
    _radioGroup = std::move(radioGroup);
    if (_animator)
        _flags.Find(_animator,
                    {AnimatorParameterIsPointerOnTop, AnimatorParameterIsPressed, AnimatorParameterToggleState},
                    [](std::string_view name) {
                        UiLog().ErrorFormat(
                            "ToggleButton failed to find the {0} parameter in the attached animation controller - this "
                            "must be addressed for animations to work properly.",
                            name);
                    });
    _isInitialized = true;
    // Catches up on an update that was asked for before the flags were looked up. The exchange
    // clears the request, so it is served once.
    if (std::exchange(_updateVisualsOnInitialize, false))
        UpdateVisuals();
}
void ToggleButton::Clicked() {
    if (_radioGroup && _toggleState)
        return;  // a group always has one that is on
    Toggle();
}
void ToggleButton::Toggle() {
    _toggleState = !_toggleState;
    Toggled();
}
// Setting the state it already has raises no event and leaves the animator alone.
void ToggleButton::SetToggleState(bool state) {
    if (state != _toggleState)
        Toggle();
}
// Changes the state without telling listeners, and updates the animator even if the state is the
// same.
void ToggleButton::SilentToggle(bool state) {
    _toggleState = state;
    UpdateVisuals();
}
// The state is read again after OnToggle, so a listener that changes it there decides which event
// follows. The animator comes last and gets the state that the listeners have left.
void ToggleButton::Toggled() {
    OnToggle.Raise(_toggleState);
    if (_toggleState)
        OnToggledOn.Raise();
    if (!_toggleState)  // a listener may have switched it off
        OnToggledOff.Raise();
    UpdateVisuals();
}
void ToggleButton::UpdateVisuals() {
    // Enabling can ask for an update before Initialize has run. It is put off here, as the empty
    // flags would otherwise be reported as an error.
    if (!_isInitialized) {
        _updateVisualsOnInitialize = true;
        return;
    }
    if (!_animator)
        return UiLog().Error(
            "ToggleButton was unable to update bool conditions in animator because animator is null - this should not "
            "happen.");
    if (!_flags.AreAllThere())
        return UiLog().Error(
            "ToggleButton failed to match string to parameters in attached animation controller, unable to update bool "
            "conditions");
    _animator->SetBool(AnimatorParameterIsPointerOnTop, IsPointerOnTop());
    _animator->SetBool(AnimatorParameterIsPressed, IsPressed());
    _animator->SetBool(AnimatorParameterToggleState, _toggleState);
}

void Describe(Engine::TypeBuilder<QARVOButton>& type) {
    type.Base<Clickable>().Field<&QARVOButton::OnClick>().Field<&QARVOButton::_animator>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<ToggleButton>& type) {
    // Unlike that of QARVOButton, this animator is not marked as optional. The Toggle operation
    // skips the check in Clicked, so it can also switch off a toggle that belongs to a group.
    type.Base<Clickable>()
        .Field<&ToggleButton::OnToggle>()
        .Field<&ToggleButton::OnToggledOn>()
        .Field<&ToggleButton::OnToggledOff>()
        .Field<&ToggleButton::_initializeOnAwake>()
        .Field<&ToggleButton::_animator>()
        .Field<&ToggleButton::_toggleState>()
        .Operation("Toggle", &ToggleButton::Toggle);
}
static void Describe(Engine::TypeBuilder<TextStateButton::State>& type) {
    using State = TextStateButton::State;
    // OnShow is left out because it is a function, set in code through HookOnShowCallback.
    type.Field<&State::StateType>()
        .Field<&State::RootVisuals>()
        .Field<&State::Button>(Engine::MayBeNone())
        .Field<&State::Toggle>(Engine::MayBeNone());
}
static const Engine::Described<QARVOButton> qARVOButtonDescription;
static const Engine::Described<ToggleButton> toggleButtonDescription;
static const Engine::Described<TextStateButton::State> textStateButtonStateDescription;

}  // namespace QARVO::Dunrail
