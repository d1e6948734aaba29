#pragma once

#include "Engine/Component.h"
#include "Engine/Task.h"
#include "UI/Lists/ScrollingSelector.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class Slider;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class QARVOButton;
class RichTextClickLink;

/// How the age gate begins.
struct AgeGateStateInfo final : StateInfo {
    bool SkipAgeQuestion = false;  // it is known, and high enough: only the consent is open
};

/// Lets the player tell his age.
class AgeSelectionSlider final : public Engine::Component {
public:
    static constexpr int MaxAge = 65;  // and all that are older

    int Age() const { return _age; }  // 0: not told yet
    void UpdateSelection(float value);
    void Add(int years);  // for buttons

protected:
    void OnCreated() override;
    void OnReady() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<AgeSelectionSlider>& type);
    void TypeDigit(int digit);
    void ShowTyped(int years);

    // Set in content.
    Engine::Ref<Engine::Slider> _slider;
    Engine::Ref<Engine::TextLabel> _ageText;
    Engine::Ref<QARVOButton> _confirmButton;

    int _age = 0;
    double _nextDigitUntil = 0.0;  // real time
};

/// An entry of a list of months or years. Nothing uses it yet: the age gate has an AgeSelectionSlider.
class AgeScrollEntry final : public ScrollingSelectorElement {
public:
    void ShowMonth(int month);  // 1 to 12
    void ShowYear(int year);
    void ShowBlank();

private:
    friend void Describe(Engine::TypeBuilder<AgeScrollEntry>& type);
    Engine::Ref<Engine::TextLabel> _text;  // set in content
};

/// Asks a player how old he is, tells him what the game wants of his data, and whether it may have more.
/// Start-up waits for his answer; the settings can ask again.
class AgeGateSlice final : public Slice {
public:
    void PrepareShow() override;

    // What its buttons do.
    void HandleAgeConfirmed();  // some devices ask then whether they may track him
    void HandleDataHandlingDismissed();
    void HandleConsentChosen(bool consentGiven);

    /// All answers at once, for whoever tries the game without a player.
    void SkipChecks(int age, bool consentGiven);

private:
    friend void Describe(Engine::TypeBuilder<AgeGateSlice>& type);
    static Engine::Task<void> TryToShowATTPrompt();
    static Engine::Task<void> GoOn(Engine::Ref<AgeGateSlice> self);
    void Close();

    // Set in content.
    Engine::Ref<AgeSelectionSlider> _ageSlider;
    Engine::Ref<Engine::SceneObject> _dataHandlingPanel;
    Engine::Ref<Engine::SceneObject> _consentPanel;
    Engine::Ref<Engine::TextLabel> _regionText;  // may be none
};

/// What the game needs data for, with links to all of it.
class DataHandlingPanel final : public Engine::Component {
public:
    void HandleOnLinkClicked(std::string link, int linkIndex);
    void SendDataHandlingEvent(const std::string& action);
    void SendDataHandlingConfirmEvent() { SendDataHandlingEvent("Confirm"); }

protected:
    void OnEnabled() override;
    void OnDisabled() override { _clicks.End(); }

private:
    friend void Describe(Engine::TypeBuilder<DataHandlingPanel>& type);

    Engine::Ref<RichTextClickLink> _clickLink;  // set in content
    Engine::Subscription _clicks;
};

/// Shows its part of a screen only to players with a certain answer.
class DataConsentSensitiveUIElement final : public Engine::Component {
public:
    enum class VisibilityType { Default, OnlyOnReduced, OnlyOnFull, OnlyOnReducedAboveLegalAge };

    void UpdateVisibility();
    bool ShouldBeDisplayed() const;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<DataConsentSensitiveUIElement>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _visibleRoot;
    VisibilityType _visibility = VisibilityType::Default;

    Engine::Subscription _answers;
};

}  // namespace QARVO::Dunrail
