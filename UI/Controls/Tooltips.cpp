#include "UI/Controls/Tooltips.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

void BaseTooltip::OnCreated() { _originalParent = GetTransform().Parent(); }

void BaseTooltip::ShowTooltipFor(const Engine::Ref<Engine::Transform>& referenceElement, std::string localizationKey,
                                 bool reparent) {
    _currentLocalizationKey = std::move(localizationKey);
    _tooltipText->SetText([this] { return GetLocalizedText(); });
    if (reparent)
        GetTransform().SetParent(referenceElement->Parent(), false);
    GetTransform().SetPosition(referenceElement->Position());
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
    type.Base<Engine::Component>()
        .Field("_tooltipText", &BaseTooltip::_tooltipText)
        .Operation("Hide", &BaseTooltip::Hide);
}
void Describe(Engine::TypeBuilder<TooltipText>& type) {
    type.Base<BaseTooltip>().Field("_timeIndicator", &TooltipText::_timeIndicator, Engine::MayBeNone());
}
static const Engine::Described<BaseTooltip> baseTooltip;
static const Engine::Described<TooltipText> tooltipText;

}  // namespace QARVO::Dunrail
