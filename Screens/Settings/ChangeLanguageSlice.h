#pragma once

#include "UI/Lists/UIRecycleScrollingElement.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/DialogWindow.h"

namespace Engine {
struct Culture;
}
namespace QARVO::Common {
class StringVariable;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class ViewConfig;

/// One of several buttons of which one is chosen.
class SettingsButtonWidget : public UIRecycleScrollingElement {
public:
    Engine::Event<std::string> OnClicked;  // its data
    std::string Data;

    void InitializeButton(const std::string& text, std::string data);
    void SetSelected(bool isSelected);
    void HandleOnClicked() { OnClicked.Raise(Data); }

private:
    friend void Describe(Engine::TypeBuilder<SettingsButtonWidget>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _buttonText;
    Engine::Ref<Engine::Image> _checkBox;
};

/// A language that can be chosen, under the name that its speakers call it by.
class LanguageSettingsButtonWidget final : public SettingsButtonWidget {
public:
    using SettingsButtonWidget::InitializeButton;
    void InitializeButton(const Engine::Culture& culture);

private:
    friend void Describe(Engine::TypeBuilder<LanguageSettingsButtonWidget>& type);

    // Set in content.
    Engine::Ref<ImageLoader> _languageImageLoader;
    Engine::Ref<BaseLocalized> _languageLabel;
};

/// The list of languages. Who chooses another one is asked before all texts change.
class ChangeLanguageSlice final : public Slice {
public:
    static constexpr const char* ChangeHeaderKey = "ui.settings.change";
    static constexpr const char* ChangeContentKey = "ui.shortTexts.confirmLanguage";

    void PrepareShow() override;
    void HandleOnSelectLanguage(const std::string& culture);
    void HandleOnChangeLanguageResult(UIDialogWindowResult result);

private:
    friend void Describe(Engine::TypeBuilder<ChangeLanguageSlice>& type);
    Engine::Task<void> ChangeLanguage();
    void MarkCurrentLanguage();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _currentLanguageLabel;
    Engine::Ref<LanguageSettingsButtonWidget> _settingsButtonTemplate;
    Engine::Ref<Engine::SceneObject> _settingsButtonRoot;
    Engine::Ref<ViewConfig> _confirmView;
    Engine::Ref<Common::StringVariable> _languageLoaded;

    std::vector<Engine::Ref<LanguageSettingsButtonWidget>> _buttons;
    std::string _currentLanguage;  // both are names of cultures: "es-MX"
    std::string _wantedLanguage;
};

struct ChangeLanguagePopupStateInfo final : UIDialogWindowStateInfo {
    const Engine::Culture* language = nullptr;
};

/// Asks whether the game should go on in another language.
class ChangeLanguagePopupSlice final : public UIDialogWindow {
protected:
    void SetDialogContentFromContext() override;

private:
    friend void Describe(Engine::TypeBuilder<ChangeLanguagePopupSlice>& type);
    Engine::Ref<ImageLoader> _languageImageLoader;  // set in content
};

}  // namespace QARVO::Dunrail
