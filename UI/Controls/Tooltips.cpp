#include "UI/Controls/Tooltips.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/RectTransform.h"
#include "UI/Readouts/TimeWidgets.h"

#include <algorithm>

namespace QARVO::Dunrail {

void BaseTooltip::OnCreated() { _originalParent = GetTransform().Parent(); }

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
    place.x = std::max(std::min(place.x, seen.max.x - margin - own.max.x), seen.min.x + margin - own.min.x);
    tip.SetPosition(screen.ToWorld(place));
}

void BaseTooltip::ShowTooltipFor(const Engine::Ref<Engine::Transform>& referenceElement, std::string localizationKey,
                                 bool reparent) {
    _currentLocalizationKey = std::move(localizationKey);
    _tooltipText->SetText([this] { return GetLocalizedText(); });
    if (reparent)
        GetTransform().SetParent(referenceElement->Parent(), false);
    GetTransform().SetPosition(referenceElement->Position());
    KeepOnScreen(GetTransform());
    Object().SetActive(true);
}
void BaseTooltip::Hide() {
    Object().SetActive(false);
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
    if (_timeIndicator)
        _timeIndicator->Object().SetActive(false);
}

void Describe(Engine::TypeBuilder<BaseTooltip>& type) {
    type.Base<Engine::Component>().Field<&BaseTooltip::_tooltipText>().Operation("Hide", &BaseTooltip::Hide);
}
void Describe(Engine::TypeBuilder<TooltipText>& type) {
    type.Base<BaseTooltip>().Field<&TooltipText::_timeIndicator>(Engine::MayBeNone());
}
static const Engine::Described<BaseTooltip> baseTooltip;
static const Engine::Described<TooltipText> tooltipText;

}  // namespace QARVO::Dunrail
