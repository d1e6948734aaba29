/*
 * Lets the player pick a language, asks for consent and then loads the texts. PrepareShow builds
 * one button per available language; a click sends the button's Data to HandleOnSelectLanguage,
 * which remembers the wish and opens the popup. Its answer comes back through a callback and,
 * unless negative, starts ChangeLanguage, which saves the choice, waits for the texts, moves the
 * mark and publishes the name of the language. Culture names such as "es-MX" are the key
 * throughout.
 */
#include "Screens/Settings/ChangeLanguageSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Variables/Variables.h"
#include "UI/Navigation/ThinkingOverlay.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Engine::Culture;

void SettingsButtonWidget::InitializeButton(const std::string& text, std::string data) {
    _buttonText->SetText(text);
    Data = std::move(data);
}
void SettingsButtonWidget::SetSelected(bool isSelected) { _checkBox->SetEnabled(isSelected); }

void LanguageSettingsButtonWidget::InitializeButton(const Culture& culture) {
    // Data has to be the exact culture name, because MarkCurrentLanguage compares it and a click
    // passes it on.
    Data = culture.name;
    // "es-MX" asks for "lang_es-mx_lc".
    _languageImageLoader->Request("lang_" + Engine::InSmallLetters(culture.name) + "_lc");
    // The function holds its own copy of the name, so it can run after the culture reference is
    // gone.
    _languageLabel->SetText([name = culture.name] { return LocalizationHelper::GetLanguage(name); });
}

void ChangeLanguageSlice::PrepareShow() {
    Slice::PrepareShow();
    // The buttons of the last showing go first, or each showing would add another full set below
    // the root.
    for (const auto& button : std::exchange(_buttons, {}))
        Engine::Destroy(button->Object());
    for (const char* const id : Meta::LocalizationManager::AvailableLanguages) {
        auto& button = Engine::Copy(*_settingsButtonTemplate, &_settingsButtonRoot->GetTransform());
        // The result of Find is used directly, so each id in AvailableLanguages must be a known
        // culture.
        button.InitializeButton(*Culture::Find(id));
        button.OnClicked.Add({this, &ChangeLanguageSlice::HandleOnSelectLanguage});
        _buttons.emplace_back(&button);
    }
    _currentLanguage = LocalizationPrefs::Language().name;
    // Must follow the loop, since it sets the check box of the buttons just made.
    MarkCurrentLanguage();
}
void ChangeLanguageSlice::MarkCurrentLanguage() {
    _currentLanguageLabel->SetText(LocalizationHelper::GetLanguage(_currentLanguage));
    for (const auto& button : _buttons)
        button->SetSelected(button->Data == _currentLanguage);
}

void ChangeLanguageSlice::HandleOnSelectLanguage(const std::string& culture) {
    if (culture == _currentLanguage)
        return;
    // Kept in a member, because the dialog's callback brings back a result but no language.
    _wantedLanguage = culture;
    auto question = std::make_shared<ChangeLanguagePopupStateInfo>();
    question->DialogWindowType = UIDialogWindowType::Choice;
    question->ShowCornerCloseButton = true;
    // Closing by the corner counts as a refusal, so the language stays.
    question->CornerCloseButtonResult = UIDialogWindowResult::Negative;
    question->HeaderText = LocalizationHelper::GetString(ChangeHeaderKey);
    question->ContentText = LocalizationHelper::GetString(ChangeContentKey);
    question->PositiveButtonText = UIDialogWindowHelper::DefaultOKText();
    question->NegativeButtonText = UIDialogWindowHelper::DefaultCancelText();
    // The slice may be gone by the time the answer comes; the Ref is tested instead of trusting a
    // bare this.
    question->OnResultCallback = [self = Engine::Ref(this)](UIDialogWindowResult result) {
        if (self)
            self->HandleOnChangeLanguageResult(result);
    };
    question->language = Culture::Find(culture);
    _confirmView->NavigateToHere(std::move(question));
}
void ChangeLanguageSlice::HandleOnChangeLanguageResult(UIDialogWindowResult result) {
    // Every result other than Negative counts as consent.
    if (result != UIDialogWindowResult::Negative)
        Engine::Detach(ChangeLanguage());
}
Engine::Task<void> ChangeLanguageSlice::ChangeLanguage() {
    const Culture& wanted = *Culture::Find(_wantedLanguage);
    // The preference is saved before the load, whereas the mark in the list waits until the texts
    // are there.
    LocalizationPrefs::SetLanguage(wanted);
    Meta::LocalizationManager& texts = Meta::AppManagers::Localization();
    // Taken before the wait, so that it can tell afterwards whether this slice still exists.
    const Engine::Ref self(this);
    ThinkingOverlay::Show();
    co_await texts.Load(wanted);  // without them, English ones come
    // Hidden ahead of the test on self; otherwise the overlay would stay up if the slice went away
    // during the load.
    ThinkingOverlay::Hide();
    if (!self)
        co_return;
    // Read back from the manager rather than from the wish, so that after a fallback the mark
    // stands at the language really loaded.
    _currentLanguage = texts.CurrentCulture().name;
    MarkCurrentLanguage();
    _languageLoaded->SetValue(_currentLanguage);
}

void ChangeLanguagePopupSlice::SetDialogContentFromContext() {
    // There may be no context at all, or one that holds another kind of state; both end in the
    // same null.
    const auto state = NavigationContext() ? NavigationContext()->TryGet<ChangeLanguagePopupStateInfo>() : nullptr;
    if (!state) {
        Engine::LogWarning("No state info given to ChangeLanguagePopup. Closing immediately");
        return CloseUnanswered();
    }
    _languageImageLoader->Request("lang_" + state->language->name + "_cm");
    SetDialogContentFromStateInfo(*state);
}

// The operation is registered under a string, which does not follow when the method is renamed.
void Describe(Engine::TypeBuilder<SettingsButtonWidget>& type) {
    type.Base<UIRecycleScrollingElement>()
        .Field<&SettingsButtonWidget::_buttonText>()
        .Field<&SettingsButtonWidget::_checkBox>()
        .Operation("HandleOnClicked", &SettingsButtonWidget::HandleOnClicked);
}
void Describe(Engine::TypeBuilder<LanguageSettingsButtonWidget>& type) {
    type.Base<SettingsButtonWidget>()
        .Field<&LanguageSettingsButtonWidget::_languageImageLoader>()
        .Field<&LanguageSettingsButtonWidget::_languageLabel>();
}
void Describe(Engine::TypeBuilder<ChangeLanguageSlice>& type) {
    type.Base<Slice>()
        .Field<&ChangeLanguageSlice::_currentLanguageLabel>()
        .Field<&ChangeLanguageSlice::_settingsButtonTemplate>()
        .Field<&ChangeLanguageSlice::_settingsButtonRoot>()
        .Field<&ChangeLanguageSlice::_confirmView>()
        .Field<&ChangeLanguageSlice::_languageLoaded>();
}
void Describe(Engine::TypeBuilder<ChangeLanguagePopupSlice>& type) {
    type.Base<UIDialogWindow>().Field<&ChangeLanguagePopupSlice::_languageImageLoader>();
}
static const Engine::Described<SettingsButtonWidget> settingsButtonWidgetDescription;
static const Engine::Described<LanguageSettingsButtonWidget> languageSettingsButtonWidgetDescription;
static const Engine::Described<ChangeLanguageSlice> changeLanguageSliceDescription;
static const Engine::Described<ChangeLanguagePopupSlice> changeLanguagePopupSliceDescription;

}  // namespace QARVO::Dunrail
