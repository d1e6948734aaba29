/*
 * A tip is shown and hidden by switching its scene object on and off. ShowTooltipFor stores the
 * text's key, moves the tip to its target, pushes it back within the canvas and only then
 * activates it. From then on each update looks for a fresh key stroke or a press that ends it. The
 * overrides of Hide call their base first, so one virtual call undoes what each level has added:
 * activity, parent, time indicator.
 */
#include "UI/Controls/Tooltips.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/SceneObject.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/RectTransform.h"
#include "UI/Controls/Glance.h"
#include "UI/Readouts/TimeWidgets.h"

#include <algorithm>

namespace QARVO::Dunrail {

void PassingTip::Hide() { Object().SetActive(false); }
void PassingTip::OnUpdate() {
    using Engine::Input, Engine::Key;
    // True for an empty list as well, so a frame without strokes ends here, like one with nothing
    // but repeats of a held key.
    if (std::ranges::all_of(Input::KeyStrokes(), &Engine::KeyStroke::isRepeat))
        return;
    if (Input::WentDown(Key::Enter) || Input::WentDown(Key::Escape))
        Glance::AtView().Begin();
    // Virtual: for the derived tips this also gives back the parent and switches off the time
    // indicator.
    Hide();
}

void BaseTooltip::OnUpdate() {
    PassingTip::OnUpdate();
    if (Engine::Pointers::WentDown())  // wherever: it may lie over what he wants to see or press now
        Hide();
}

/// What it points at may stand at the edge of the screen, and is narrower.
static void KeepOnScreen(Engine::Transform& tip) {
    constexpr float margin = 24.0f;
    const auto canvas = Engine::CanvasAbove(tip);
    if (!canvas || !tip.Rectangle())
        return;
    const Engine::Transform& screen = canvas->GetTransform();
    const Engine::Rect seen = screen.Rectangle()->OwnRect();
    const Engine::Rect own = tip.Rectangle()->OwnRect();
    Engine::Vec3 place = screen.ToLocal(tip.Position());
    // With a canvas from -500 to 500 and a tip from -100 to 100 around its place, x stays within
    // -376 and 376, so 450 becomes 376. The lower bound is applied last: a tip too wide for the
    // canvas keeps its left margin and runs over on the right.
    place.x = std::max(std::min(place.x, seen.max.x - margin - own.max.x), seen.min.x + margin - own.min.x);
    tip.SetPosition(screen.ToWorld(place));
}

void BaseTooltip::ShowTooltipFor(const Engine::Ref<Engine::Transform>& referenceElement, std::string localizationKey,
                                 bool reparent) {
    _currentLocalizationKey = std::move(localizationKey);
    _tooltipText->SetText([this] { return GetLocalizedText(); });
    // Taken only while none is known. A second show without a Hide in between would otherwise
    // record the borrowed parent as the home to return to.
    if (!_originalParent)
        _originalParent = GetTransform().Parent();
    if (reparent)
        GetTransform().SetParent(referenceElement->Parent(), false);
    // Comes after the change of parent and before KeepOnScreen, which starts from this position.
    GetTransform().SetPosition(referenceElement->Position());
    KeepOnScreen(GetTransform());
    Object().SetActive(true);
}
void BaseTooltip::Hide() {
    PassingTip::Hide();
    if (_originalParent)  // its screen may be gone
        GetTransform().SetParent(_originalParent.Get(), false);
}
std::string BaseTooltip::GetLocalizedText() const {
    return Meta::AppManagers::Localization().GetString(_currentLocalizationKey);
}

void TooltipText::ShowTimeIndicator(Engine::TimeSpan span) {
    if (!_timeIndicator)
        return;
    _timeIndicator->SetTimeSpan(span);
    _timeIndicator->Object().SetActive(true);
}
void TooltipText::Hide() {
    BaseTooltip::Hide();
    // Otherwise the next text shown without a time would still carry the old one.
    if (_timeIndicator)
        _timeIndicator->Object().SetActive(false);
}

void Describe(Engine::TypeBuilder<PassingTip>& type) {
    type.Base<Engine::Component>()
        .Operation("Hide", &PassingTip::Hide)
        .UpdatedAt(-1);  // before whatever else hears the key
}
void Describe(Engine::TypeBuilder<BaseTooltip>& type) { type.Base<PassingTip>().Field<&BaseTooltip::_tooltipText>(); }
void Describe(Engine::TypeBuilder<TooltipText>& type) {
    type.Base<BaseTooltip>().Field<&TooltipText::_timeIndicator>(Engine::MayBeNone());
}
static const Engine::Described<PassingTip> passingTip;
static const Engine::Described<BaseTooltip> baseTooltip;
static const Engine::Described<TooltipText> tooltipText;

}  // namespace QARVO::Dunrail
