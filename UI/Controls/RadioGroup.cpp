/*
 * Keeps one of several toggle buttons on and shows a pane for the chosen one. A button that goes
 * on reports to RadioGroup, which switches the others off and raises the index; TabController
 * hears it, hides the current pane and shows the one of that index. The index is the link between
 * button and pane, so templates must stand in the order of the buttons.
 */
#include "UI/Controls/RadioGroup.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

void RadioGroup::OnReady() {
    // A TabController on the same object passes its own start index and silence. If the group
    // began by itself first, that later call would return at once.
    if (_initializeOnAwake && !Object().Find<TabController>())
        Initialize(_silentInitialize, _activeStartIndex);
}

void RadioGroup::Initialize(bool silentInitialize, int activeStartIndex) {
    if (_isInitialized)
        return;
    _silentInitialize = silentInitialize;
    _activeStartIndex = activeStartIndex;
    // Collected just once: the indices stay fixed, and buttons that are added later don't belong
    // to the group.
    _toggleButtons = Object().FindAll<ToggleButton>(Engine::Scope::ActiveTree);
    const int count = static_cast<int>(_toggleButtons.size());
    if (count < 2)
        return UiLog().Error(
            "RadioGroup component should reference at least two ToggleButtons to be meaningful. This must be "
            "resolved.");
    for (int i = 0; i < count; ++i) {
        ToggleButton& button = *_toggleButtons[i];
        button.Initialize(this);
        // Subscribed before the start button is switched on, so that a start that isn't silent
        // goes the same way as a later choice.
        button.OnToggle.Add({this, [this, i](bool state) { HandleButtonToggled(i, state); }});
    }
    // With three buttons 0 to 2 are valid; 3 or -1 is logged and becomes 0.
    if (_activeStartIndex < 0 || _activeStartIndex >= count) {
        UiLog().Error(
            "RadioGroup has Active Start Index set to a value that does not match it's amount of buttons. Make sure "
            "the value is non-negative and no larger than the amount of buttons - 1. Enabling first as fallback.");
        _activeStartIndex = 0;
    }
    const Engine::Ref<ToggleButton> start = _toggleButtons[_activeStartIndex];
    if (_silentInitialize)
        start->SilentToggle(true);
    else
        start->SetToggleState(true);
    _isInitialized = true;
}
void RadioGroup::Choose(int index) { _toggleButtons.at(index)->SetToggleState(true); }
// Switching the others off calls this again with false for each that was on. The early return ends
// that, so one choice raises one index, after the others have been told to go off.
void RadioGroup::HandleButtonToggled(int index, bool state) {
    if (!state)
        return;
    for (int i = 0; i < std::ssize(_toggleButtons); ++i)
        if (i != index && _toggleButtons[i])
            _toggleButtons[i]->SetToggleState(false);
    OnIndexChosen.Raise(index);
}

void TabController::OnCreated() {
    if (_initializeOnAwake)
        Initialize();
}
void TabController::Initialize() {
    if (_isInitialized)
        return;
    _radioGroup = Object().Find<RadioGroup>();
    if (!_radioGroup)
        return UiLog().Error("TabController was unable to fetch a RadioGroup. This is needed to switch between panes.");
    // Must come before the group is initialized, or the index raised by a start that isn't silent
    // would be missed and no pane shown.
    _radioGroup->OnIndexChosen.Add({this, &TabController::HandleIndexChosen});
    _radioGroup->Initialize(_silentInitialize, _silentInitializeIndex);
    // A silent start raises no index, so the first pane is shown directly.
    if (_silentInitialize && HasDisplay(_silentInitializeIndex))
        Show(_silentInitializeIndex);
    _isInitialized = true;
}

// Logs the reason itself when it returns false. It checks only the range: an empty template within
// it passes, and Show then leaves nothing displayed.
bool TabController::HasDisplay(int index) const {
    if (index >= std::ssize(_tabDisplayTemplates))
        UiLog().ErrorFormat(
            "TabController was unable to instantiate a display or performs a navigation for index {0}, ensure that "
            "either has been set up as intended.",
            index);
    else if (index < 0)
        UiLog().Error(
            "TabController was unable to instantiate a display for index less than 0, this should never happen.");
    else
        return true;
    return false;
}
void TabController::HandleIndexChosen(int index) {
    // Checked before hiding, so a bad index leaves the current pane where it is.
    if (!HasDisplay(index))
        return;
    HideCurrent();
    Show(index);
}
void TabController::HideCurrent() {
    if (!_currentDisplay)
        return;
    // A cached pane is only switched off and keeps its state; else it is destroyed, and the next
    // visit starts from a new copy.
    if (_chacheNonCurrentDisplays)
        _currentDisplay->SetActive(false);
    else
        Engine::Destroy(*_currentDisplay);
    _currentDisplay = {};
}
// Expects an index that HasDisplay has accepted. Choosing 0, 1 and 0 again makes two copies with
// the cache and three without.
void TabController::Show(int index) {
    Engine::Ref<Engine::SceneObject> display;
    for (const IndexedPane& each : _cache)
        if (each.index == index)
            display = each.pane;
    const auto& original = _tabDisplayTemplates[index];
    if (!display && original) {
        display = Engine::Copy(*original, _displayRoot ? &_displayRoot->GetTransform() : nullptr);
        Engine::Transform& place = display->GetTransform();
        // Drops the placement the template had, so each pane sits at the origin of its parent.
        place.SetLocalPosition({});
        place.SetLocalRotation({});
        place.SetLocalScale(Engine::One);
        if (_chacheNonCurrentDisplays)
            _cache.push_back({index, display});
    }
    _currentDisplay = display;
    if (_currentDisplay)
        _currentDisplay->SetActive(true);
}

void Describe(Engine::TypeBuilder<RadioGroup>& type) {
    type.Base<Engine::Component>()
        .Field<&RadioGroup::OnIndexChosen>()
        .Field<&RadioGroup::_initializeOnAwake>()
        .Field<&RadioGroup::_silentInitialize>()
        .Field<&RadioGroup::_activeStartIndex>();
}
void Describe(Engine::TypeBuilder<TabController>& type) {
    type.Base<Engine::Component>()
        .Field<&TabController::_initializeOnAwake>()
        .Field<&TabController::_silentInitialize>()
        .Field<&TabController::_silentInitializeIndex>()
        .Field<&TabController::_displayRoot>()
        .Field<&TabController::_chacheNonCurrentDisplays>()
        .Field<&TabController::_tabDisplayTemplates>();
}
static const Engine::Described<RadioGroup> radioGroupDescription;
static const Engine::Described<TabController> tabControllerDescription;

}  // namespace QARVO::Dunrail
