/*
 * Records how a group of objects looks under named states and puts those looks back later.
 * StateSwitcher holds the list of states and the list of targets; each target keeps one BaseState
 * for each state saved for it, matched by id. A BaseState records whether the object is active and
 * hands the rest to sub-states for its transform or rectangle and its image. Saving and applying
 * both run down this tree, and both first match the sub-states with the components that the object
 * has now.
 */
#include "UI/Controls/StateSwitcher.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Guid.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/Sprite.h"

#include <algorithm>

namespace QARVO::Dunrail {

void PlacementState::Save() {
    // Sets the flag that BaseState::Apply asks for; without it the values below would be stored
    // but never put back.
    ObjectState::Save();
    _savedPosition = _target->LocalPosition();
    _savedRotation = _target->LocalRotation();
    _savedScale = _target->LocalScale();
}
void PlacementState::Apply() {
    _target->SetLocalPosition(_savedPosition);
    _target->SetLocalRotation(_savedRotation);
    _target->SetLocalScale(_savedScale);
}

void RectangleState::Save() {
    ObjectState::Save();
    _savedAnchorMin = _target->AnchorMin();
    _savedAnchorMax = _target->AnchorMax();
    _savedAnchored3DPosition = _target->AnchoredPosition();
    _savedSizeDelta = _target->SizeDelta();
    _savedPivot = _target->Pivot();
    _savedLocalRotation = _target->GetTransform().LocalRotation();
    _savedLocalScale = _target->GetTransform().LocalScale();
    // The place among the siblings is part of the look, so applying a state can reorder the
    // children of the parent.
    _savedSiblingIndex = _target->GetTransform().SiblingIndex();
}
void RectangleState::Apply() {
    _target->SetAnchorMin(_savedAnchorMin);
    _target->SetAnchorMax(_savedAnchorMax);
    _target->SetAnchoredPosition(_savedAnchored3DPosition);
    _target->SetSizeDelta(_savedSizeDelta);
    _target->SetPivot(_savedPivot);
    _target->GetTransform().SetLocalRotation(_savedLocalRotation);
    _target->GetTransform().SetLocalScale(_savedLocalScale);
    _target->GetTransform().SetSiblingIndex(_savedSiblingIndex);
}

void ImageState::Save() {
    ObjectState::Save();
    _savedColor = _target->GetColor();
    _savedSprite = _target->GetSprite();
}
void ImageState::Apply() {
    _target->SetColor(_savedColor);
    _target->SetSprite(_savedSprite);
}

// The target belongs to the base class, which has no constructor for it, so it is assigned in the
// body.
BaseState::BaseState(std::string stateID, Engine::Ref<Engine::SceneObject> target) : _stateID(std::move(stateID)) {
    _target = std::move(target);
}

/// Keeps what was saved of the same part; of another one nothing is known yet.
template <class S, class T>
static void KeepOrReplace(std::shared_ptr<S>& state, T* part) {
    // A part that is gone takes its saved values with it; they don't return if the part does.
    if (!part) {
        state = nullptr;
    } else if (!state || state->Target().Get() != part) {
        // Starts out unsaved, so Apply passes over it until the next Save. The colour of a removed
        // image is thus not put on the one that replaced it.
        state = std::make_shared<S>();
        state->SetTarget(part);
    }
}
void BaseState::FindSubStates() {
    KeepOrReplace(_rectangleState, _target->GetTransform().Rectangle());
    // Needs the line above to have run: an object with a rectangle gets no placement state, so its
    // position isn't saved and applied twice in different terms.
    KeepOrReplace(_placementState, _rectangleState ? nullptr : &_target->GetTransform());
    KeepOrReplace(_imageState, _target->Find<Engine::Image>().Get());
}
void BaseState::Save() {
    ObjectState::Save();
    // Comes first, so that a component added since the last save has a sub-state to be saved in.
    FindSubStates();
    _activeSelf = _target->IsActive();
    if (_placementState)
        _placementState->Save();
    if (_rectangleState)
        _rectangleState->Save();
    if (_imageState)
        _imageState->Save();
}
void BaseState::Apply() {
    // Guards against components that were removed or exchanged after the save: those are dropped
    // or left as they are, while the other parts are still applied.
    FindSubStates();
    _target->SetActive(_activeSelf);
    // Generic because the three sub-states are of unrelated types.
    const auto apply = [](const auto& state) {
        if (state && state->Saved())
            state->Apply();
    };
    apply(_placementState);
    apply(_rectangleState);
    apply(_imageState);
}

// Names may repeat and change; the id is what ties a state to the looks kept in the targets.
StateSwitcher::State::State() : _stateID(Engine::Guid::New().ToText()) {}

// Turns the name into an id and leaves the work to SwitchStateUsingID. Of two states with one
// name, the second can be reached only by its id.
void StateSwitcher::SwitchState(std::string stateName) {
    const auto state = std::ranges::find(_states, stateName, &State::StateName);
    if (state != _states.end())
        SwitchStateUsingID(std::string(state->StateID()));
}
void StateSwitcher::SwitchStateUsingID(const std::string& stateID) {
    // An unknown id ends here, before any target is touched, and the current state stays.
    if (std::ranges::find(_states, stateID, &State::StateID) == _states.end())
        return;
    for (StateTarget& target : _targets) {
        const auto own = std::ranges::find(target._states, stateID, &BaseState::StateID);
        // A target without a look for this state keeps its present one, and one whose object is
        // gone is passed over. The state becomes current all the same.
        if (own != target._states.end() && target._target)
            own->Apply();
    }
    _currentStateID = stateID;
}

void StateSwitcher::SaveState(const std::string& stateID) {
    if (std::ranges::find(_states, stateID, &State::StateID) == _states.end())
        return;
    for (StateTarget& target : _targets) {
        if (!target._target)
            continue;
        auto own = std::ranges::find(target._states, stateID, &BaseState::StateID);
        // The first save for a target adds a look, later ones overwrite it. insert returns the
        // place of the new element, so Save below works on the stored one and not on a copy.
        if (own == target._states.end())
            own = target._states.insert(own, BaseState(stateID, target._target));
        own->Save();
    }
}
void StateSwitcher::AddState(std::string stateName) {
    State& state = _states.emplace_back();
    state.SetStateName(std::move(stateName));
    // The state must already be in the list, as SaveState ignores ids it doesn't find there. The
    // reference holds because nothing is added to the list in between.
    SaveState(state.StateID());
    // The first state becomes the current one at once.
    if (_states.size() == 1)
        SwitchStateUsingID(std::string(state.StateID()));
}
void StateSwitcher::DeleteState(const std::string& stateID) {
    const std::string id = stateID;  // it may be that of the state
    std::erase_if(_states, [&](const State& state) { return state.StateID() == id; });
    // The looks go with the state; otherwise each target would keep entries that no id in the list
    // leads to.
    for (StateTarget& target : _targets)
        std::erase_if(target._states, [&](const BaseState& state) { return state.StateID() == id; });
    // If the current state was deleted, the first of those left is applied. Searching by its name
    // finds that same one even if others share the name, since the search starts at the front.
    if (_currentStateID == id && !_states.empty())
        SwitchState(std::string(_states.front().StateName()));
}
// A new target has no looks yet, not even for existing states: until SaveState is called for a
// state, switching to it leaves this object alone.
void StateSwitcher::AddTarget(Engine::Ref<Engine::SceneObject> target) {
    _targets.emplace_back()._target = std::move(target);
}
// Its saved looks are lost with it; the object itself stays as it looks now.
void StateSwitcher::DeleteTarget(const Engine::Ref<Engine::SceneObject>& target) {
    std::erase_if(_targets, [&](const StateTarget& each) { return each._target == target; });
}
// Switching and saving pass over such targets anyway; this removes their entries and the looks in
// them.
void StateSwitcher::ValidateTargets() {
    std::erase_if(_targets, [](const StateTarget& each) { return !each._target; });
}

// The saved flag is described together with the values, here and in the types below, because Apply
// skips a sub-state whose flag isn't set.
void Describe(Engine::TypeBuilder<PlacementState>& type) {
    type.Field<&PlacementState::_target>()
        .Field<&PlacementState::_saved>()
        .Field<&PlacementState::_savedPosition>()
        .Field<&PlacementState::_savedRotation>()
        .Field<&PlacementState::_savedScale>();
}
void Describe(Engine::TypeBuilder<RectangleState>& type) {
    using Self = RectangleState;
    type.Field<&Self::_target>()
        .Field<&Self::_saved>()
        .Field<&Self::_savedAnchorMin>()
        .Field<&Self::_savedAnchorMax>()
        .Field<&Self::_savedAnchored3DPosition>()
        .Field<&Self::_savedSizeDelta>()
        .Field<&Self::_savedPivot>()
        .Field<&Self::_savedLocalRotation>()
        .Field<&Self::_savedLocalScale>()
        .Field<&Self::_savedSiblingIndex>();
}
void Describe(Engine::TypeBuilder<ImageState>& type) {
    type.Field<&ImageState::_target>()
        .Field<&ImageState::_saved>()
        .Field<&ImageState::_savedColor>()
        .Field<&ImageState::_savedSprite>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<BaseState>& type) {
    type.Field<&BaseState::_target>()
        .Field<&BaseState::_saved>()
        .Field<&BaseState::_stateID>()
        .Field<&BaseState::_activeSelf>()
        .Field<&BaseState::_placementState>()
        .Field<&BaseState::_rectangleState>()
        .Field<&BaseState::_imageState>();
}
void Describe(Engine::TypeBuilder<StateSwitcher::State>& type) {
    type.Field<&StateSwitcher::State::_stateName>().Field<&StateSwitcher::State::_stateID>();
}
void Describe(Engine::TypeBuilder<StateSwitcher::StateTarget>& type) {
    type.Field<&StateSwitcher::StateTarget::_target>().Field<&StateSwitcher::StateTarget::_states>();
}
// Offers only switching by name as an operation; the methods that edit states and targets are left
// to code.
void Describe(Engine::TypeBuilder<StateSwitcher>& type) {
    type.Base<Engine::Component>()
        .Field<&StateSwitcher::_states>()
        .Field<&StateSwitcher::_targets>()
        .Field<&StateSwitcher::_currentStateID>()
        .Operation("SwitchState", &StateSwitcher::SwitchState);
}
static const Engine::Described<PlacementState> placementStateDescription;
static const Engine::Described<RectangleState> rectangleStateDescription;
static const Engine::Described<ImageState> imageStateDescription;
static const Engine::Described<BaseState> baseStateDescription;
static const Engine::Described<StateSwitcher::State> stateSwitcherStateDescription;
static const Engine::Described<StateSwitcher::StateTarget> stateTargetDescription;
static const Engine::Described<StateSwitcher> stateSwitcherDescription;

}  // namespace QARVO::Dunrail
