/*
 * Shows and hides a single banner and decides whether the present view allows it. `Show` switches
 * the object on and starts its clip; the clip's end calls `OnDropdownHidden`, which switches it
 * off and tells whoever called `Configure`.
 */
#include "UI/Banners/Dropdown.h"

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

void Dropdown::OnCreated() {
    _active = false;
    Sound = _soundType;
    Object().SetActive(false);
}

// Without a current view `view` is empty. A banner with only exclusions then shows, while one
// bound to certain views doesn't find its view and stays away. As soon as `_exclusiveShow` has an
// entry, `_exclusions` no longer counts.
bool Dropdown::ShouldShow() const {
    const Engine::Ref<UIManager> screens = UIManager::Instance();
    const bool hasView = screens && screens->NavigationManager().HasCurrentView();
    const Engine::Ref<ViewConfig> view =
        hasView ? screens->NavigationManager().CurrentView() : Engine::Ref<ViewConfig>();
    const auto holdsView = [&](const Views& views) { return std::ranges::find(views, view) != views.end(); };
    return _exclusiveShow.empty() ? !holdsView(_exclusions) : holdsView(_exclusiveShow);
}

void Dropdown::Show() {
    if (!std::exchange(_active, true))
        Object().SetActive(true);
    // Also reached when the banner is already on, so its clip starts over.
    _animation->Stop();
    _animation->Play(std::string(DropDownAnim));
}
void Dropdown::OnDropdownHidden() {
    _active = false;
    Object().SetActive(false);
    // Comes last, so the callback finds the banner already switched off.
    if (_onHideFunction)
        _onHideFunction();
}

void GenericDropdown::Initialize(std::string_view text) { _labelText->SetText(text); }

// The clip calls OnDropdownHidden by this name, so the two must be changed together.
void Describe(Engine::TypeBuilder<Dropdown>& type) {
    type.Base<Engine::Component>()
        .Field<&Dropdown::_soundType>()
        .Field<&Dropdown::_dropdownType>()
        .Field<&Dropdown::_exclusions>()
        .Field<&Dropdown::_exclusiveShow>()
        .Field<&Dropdown::_animation>()
        .Operation("OnDropdownHidden", &Dropdown::OnDropdownHidden);
}
void Describe(Engine::TypeBuilder<GenericDropdown>& type) {
    type.Base<Dropdown>().Field<&GenericDropdown::_labelText>();
}
static void Describe(Engine::TypeBuilder<ChallengeDropdown>& type) { type.Base<Dropdown>(); }
static const Engine::Described<Dropdown> dropdown;
static const Engine::Described<GenericDropdown> genericDropdown;
static const Engine::Described<ChallengeDropdown> challengeDropdown;

}  // namespace QARVO::Dunrail
