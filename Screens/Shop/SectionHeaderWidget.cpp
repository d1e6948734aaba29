/*
 * Fills a shop page's header with a headline, an optional description and an info button that
 * opens a tooltip. BuildElement connects the button and lets ShopWidget store the record, which in
 * turn calls RefreshWidget; the texts and the tooltip are then read from that record.
 */
#include "Screens/Shop/SectionHeaderWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "UI/Controls/Buttons.h"
#include "UI/Controls/Tooltips.h"

namespace QARVO::Dunrail {

void SectionHeaderWidget::BuildElement(const Record* record, int index, TryPurchase /*onTryPurchaseProduct*/) {
    if (!record)
        return;
    _click = _infoButton->OnClick.Subscribe({this, &SectionHeaderWidget::HandleInfoClick});
    // Passes an empty purchase callback, since a header sells nothing; HandleOnClickPurchaseButton
    // then does nothing.
    ShopWidget::BuildElement(record, index, {});
}
void SectionHeaderWidget::RefreshWidget() {
    UpdateHeader();
    // Without a tooltip text there is nothing to explain, so the button is hidden.
    _infoButton->Object().SetActive(!ShopWidgetData()->Tooltip.empty());
    if (!_descriptionText || ShopWidgetData()->Description.empty())
        return;
    _descriptionText->Object().SetActive(true);
    // Hands over a function, not a string: the record and the localization are read whenever it is
    // called.
    _descriptionText->SetText([this] { return LocalizedDescription(); });
}
// Virtual, so a derived header can fill its headline differently and keep the rest of
// RefreshWidget.
void SectionHeaderWidget::UpdateHeader() {
    _headerText->SetText([this] { return LocalizedHeadline(); });
}
std::string SectionHeaderWidget::LocalizedHeadline() const {
    return Meta::AppManagers::Localization().GetString(ShopWidgetData()->Text);
}
std::string SectionHeaderWidget::LocalizedDescription() const {
    return Meta::AppManagers::Localization().GetString(ShopWidgetData()->Description);
}
void SectionHeaderWidget::HandleInfoClick() {
    if (_tooltip)
        _tooltip->ShowTooltipFor(_infoRoot, ShopWidgetData()->Tooltip, false);
}

void Describe(Engine::TypeBuilder<SectionHeaderWidget>& type) {
    using Self = SectionHeaderWidget;
    type.Base<ShopWidget>()
        .Field<&Self::_headerText>()
        .Field<&Self::_descriptionText>(Engine::MayBeNone())
        .Field<&Self::_infoButton>()
        .Field<&Self::_infoRoot>()
        .Field<&Self::_tooltip>(Engine::MayBeNone());
}
static const Engine::Described<SectionHeaderWidget> sectionHeader;

}  // namespace QARVO::Dunrail
