/*
 * Keeps a label in step with a shared number, written in the format of the current language,
 * except while the widget is locked.
 */
#include "UI/Controls/IntValueWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void IntValueWidget::OnReady() {
    Show(_currencyVariable->Value());
    _currencyVariable->OnChanged.Add({this, [this](int value) {
                                          if (!Locked)
                                              Show(value);
                                      }});
    // Formats the number again for the new language. A label locked at 100 stays at 100 here, even
    // if the variable has reached 150.
    Meta::AppManagers::Localization().OnLocalizationLoaded.Add({this, [this] { Show(_shown); }});
}
void IntValueWidget::UnlockText() {
    Locked = false;
    // Changes that came while it was locked were dropped, so the value is read afresh.
    Show(_currencyVariable->Value());
}
void IntValueWidget::Show(int value) {
    _shown = value;
    _currencyValueText->SetText(LocalizationHelper::ToFormattedNumber(value));
}

void Describe(Engine::TypeBuilder<IntValueWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&IntValueWidget::_currencyVariable>()
        .Field<&IntValueWidget::_currencyValueText>()
        .Operation("LockText", &IntValueWidget::LockText)
        .Operation("UnlockText", &IntValueWidget::UnlockText);
}
static const Engine::Described<IntValueWidget> intValueWidget;

}  // namespace QARVO::Dunrail
