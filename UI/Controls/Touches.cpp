/*
 * Turns pointer and key state into clicks. The click detector and the key button poll the input in
 * each update, so they hear it whatever lies under the pointer, while the text link waits for the
 * engine's click event. A key has to pass checks of the button's state, the navigation and its
 * place in a scroll view before it becomes a click on the button of the same object. The small
 * caps that show the keys are brought up to date in the same update, before the keys are heard.
 */
#include "UI/Controls/Touches.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Controls/ButtonFocus.h"
#include "UI/Controls/Buttons.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

void DetectClickWidget::OnReady() {
    // A camera set in content wins over that of the canvas. If the field stays empty, IsOutside
    // takes the main camera at each call.
    if (_referenceCamera || !_getCameraFromCanvas)
        return;
    if (const auto canvas = Engine::CanvasAbove(GetTransform()))
        _referenceCamera = canvas->ViewCamera();
    else
        Engine::LogWarning(
            "TouchOutsideButton: 'Get Camera from Canvas' selected, but no Canvas found in parent hierarchy");
}
bool DetectClickWidget::IsOutside() const {
    const Engine::Ref<Engine::Camera> camera = _referenceCamera ? _referenceCamera : Engine::Camera::Main();
    // Whatever is lacking counts as outside: the check is off, or there is no area or no camera.
    // Only a pointer within the area gives false.
    return !_useNegativeAreaCheck || !_noClickArea || !camera ||
           !_noClickArea->ContainsScreenPoint(Engine::Pointers::Position(), *camera);
}
void DetectClickWidget::OnUpdate() {
    if (Engine::Pointers::WentDown() && !_isClicking && IsOutside()) {
        // With _activateOnTouchDown the event rises at the press and _isClicking stays false, so
        // the release raises nothing more. Otherwise the press only sets the flag and the release
        // decides.
        if (!_activateOnTouchDown) {
            _isClicking = true;
            return;
        }
        _onClick.Raise();
    }
    // The flag is cleared before the place is tested, so letting go inside the area cancels the
    // click. Both the press and the release must be outside for the event to rise.
    if (Engine::Pointers::WentUp() && std::exchange(_isClicking, false) && IsOutside())
        _onClick.Raise();
}

void RichTextClickLink::OnPointerClick(const Engine::PointerEvent& event) {
    // Looked up at the first click if content has set none, and kept for later ones.
    if (!_textComponent)
        _textComponent = Object().Find<Engine::TextLabel>(Engine::Scope::SelfAndParents);
    const auto canvas = Engine::CanvasAbove(GetTransform());
    const Engine::Ref<Engine::Camera> camera =
        _camera || !canvas ? _camera : Engine::Ref<Engine::Camera>(canvas->ViewCamera());
    // -1 stands for no link, so a missing text or camera ends like a click beside the links. 0 is
    // a valid link, hence the test for >= 0.
    const int link = _textComponent && camera ? _textComponent->LinkAt(event.position, *camera) : -1;
    if (link >= 0)
        OnLinkClicked.Raise(std::string(_textComponent->LinkId(link)), link);
}

void KeyButton::OnReady() {
    _button = Object().Find<QARVOButton>();
    // The loop runs on after a match: of several children named "Key", the last one is used.
    for (int i = 0; i < GetTransform().ChildCount(); ++i)
        if (GetTransform().Child(i).Name() == "Key")
            _cap = GetTransform().Child(i).Object();
    // Only the first key is written on the cap, though each key in the list can click.
    if (const auto label = _cap ? _cap->Find<Engine::TextLabel>() : Engine::Ref<Engine::TextLabel>(); label)
        label->SetText(_keys.empty() ? "" : _keys.front());
    ShowCap();  // or it would be seen for a frame on a phone
}
/// Of cards side by side only the one in the middle has keys: what is meant is what one looks at.
static bool IsOnACardAside(const Engine::Transform& button) {
    const auto list = button.Object().Find<Engine::ScrollView>(Engine::Scope::Parents);
    if (!list || !list->IsHorizontal())
        return false;
    const Engine::Transform* card = &button;
    // Climbs to the direct child of the list's content, which is the whole card. A button that is
    // not under the content ends with null and counts as not aside.
    while (card && card->Parent() != &list->Content()->GetTransform())
        card = card->Parent();
    const auto seen = Engine::PixelsOf(list->View().GetTransform());
    const auto place = card ? Engine::PixelsOf(*card) : std::nullopt;
    // In a view 1000 pixels wide the centre is at 500: a card from 100 to 900 holds it, its
    // neighbour from 920 to 1720 does not and is aside.
    return seen && place && !place->Contains(seen->Center());
}
void KeyButton::ShowCap() const {
    if (!_cap)
        return;
    // Concerns Enter alone: its cap goes while ButtonFocus takes that key or the button's slice is
    // not on top. Caps of other keys stay.
    const bool isTaken = NamesEnter() && (ButtonFocus::TakesEnter() || !Slice::IsOnTop(Object()));
    _cap->SetActive(Engine::Input::AreKeysAtHand() && !isTaken && !IsOnACardAside(GetTransform()));
}
bool KeyButton::NamesEnter() const { return !_keys.empty() && _keys.front() == "Enter"; }
// Reads the cap as ShowCap last left it. A button without a cap gives false even if Enter would
// click it.
bool KeyButton::ShowsEnter() const { return _cap && _cap->IsActive() && NamesEnter() && CanBeClicked(); }
bool KeyButton::CanBeClicked() const {
    if (!_button || !_button->IsOn() || _button->IsDisabled() || IsOnACardAside(GetTransform()) ||
        !UIManager::Instance()->NavigationManager().CanNavigate())
        return false;
    // What lies over the run lets fingers through, and so keys.
    return Slice::IsOnTop(Object()) || Engine::Pointers::CanMeet(GetTransform());
}
void KeyButton::OnUpdate() {
    // Asked anew in each update, since scrolling, focus and the keys at hand can change without
    // any call to this component.
    ShowCap();
    for (const std::string& key : _keys)
        if (Engine::Input::WentDown(Engine::KeyNamed(key)) && CanBeClicked() &&
            !(key == "Enter" && ButtonFocus::TakesEnter()))
            return _button->Click();
}

static void Describe(Engine::TypeBuilder<HitBox>& type) { type.Base<Engine::HitArea>(); }
static void Describe(Engine::TypeBuilder<ClickCatcher>& type) { type.Base<Engine::Component>(); }
void Describe(Engine::TypeBuilder<DetectClickWidget>& type) {
    using Widget = DetectClickWidget;
    // The two fields marked as optional are those that IsOutside tests for null.
    type.Base<Engine::Component>()
        .Field<&Widget::_referenceCamera>(Engine::MayBeNone())
        .Field<&Widget::_useNegativeAreaCheck>()
        .Field<&Widget::_getCameraFromCanvas>()
        .Field<&Widget::_activateOnTouchDown>()
        .Field<&Widget::_noClickArea>(Engine::MayBeNone())
        .Field<&Widget::_onClick>();
}
void Describe(Engine::TypeBuilder<RichTextClickLink>& type) {
    type.Base<Engine::Component>()
        .Field<&RichTextClickLink::_camera>(Engine::MayBeNone())
        .Field<&RichTextClickLink::_textComponent>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<KeyButton>& type) { type.Base<Engine::Component>().Field<&KeyButton::_keys>(); }
static const Engine::Described<HitBox> hitBoxDescription;
static const Engine::Described<ClickCatcher> clickCatcherDescription;
static const Engine::Described<DetectClickWidget> detectClickWidgetDescription;
static const Engine::Described<RichTextClickLink> richTextClickLinkDescription;
static const Engine::Described<KeyButton> keyButtonDescription;

}  // namespace QARVO::Dunrail
