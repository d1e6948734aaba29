#pragma once

#include "Engine/Event.h"
#include "UI/Controls/Clickable.h"

#include <functional>
#include <string>
#include <vector>

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

/// Flags of an animator, by name; each that it lacks is an error, once.
class AnimatorFlags {
public:
    using Missing = std::function<void(const char* parameter)>;
    void Find(const Engine::Ref<Engine::Animator>& animator, std::initializer_list<const char*> names,
              const Missing& missing);
    bool AreAllThere() const { return _areAllThere; }

private:
    bool _areAllThere = false;
};

/// The ordinary button. Its animator, if it has one, shows what fingers do to it.
class QARVOButton : public Clickable {
public:
    static constexpr const char* AnimatorParameterIsPointerOnTop = "IsPointerOnTop";
    static constexpr const char* AnimatorParameterIsPressed = "IsPressed";
    static constexpr const char* AnimatorParameterInteractionChanged = "InteractionChanged";
    static constexpr const char* AnimatorParameterIsDisabled = "IsDisabled";

    Engine::Event<> OnClick;

    bool IsDisabled() const { return _isDisabled; }
    void SetIsDisabled(bool isDisabled);

    void Clicked() override;
    void UpdateVisuals() override;

protected:
    void OnCreated() override;
    virtual void OnAwake() {}

private:
    friend void Describe(Engine::TypeBuilder<QARVOButton>& type);

    Engine::Ref<Engine::Animator> _animator;  // may be none

    AnimatorFlags _flags;
    bool _isDisabled = false;
    bool _hasDisabledVisuals = false;
};

class RadioGroup;

/// A button that stays on or off.
class ToggleButton final : public Clickable {
public:
    static constexpr const char* AnimatorParameterIsPointerOnTop = "IsPointerOnTop";
    static constexpr const char* AnimatorParameterIsPressed = "IsPressed";
    static constexpr const char* AnimatorParameterToggleState = "ToggleState";

    Engine::Event<bool> OnToggle;
    Engine::Event<> OnToggledOn;  // in a group, after the other one has gone off
    Engine::Event<> OnToggledOff;

    void Initialize(Engine::Ref<RadioGroup> radioGroup);  // once; none for one that stands alone
    bool ToggleState() const { return _toggleState; }
    void SetToggleState(bool state);
    void SilentToggle(bool state);
    void Toggle();
    void Toggled();

    void Clicked() override;
    void UpdateVisuals() override;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<ToggleButton>& type);

    // Set in content.
    bool _initializeOnAwake = true;  // off below a group, which does it
    Engine::Ref<Engine::Animator> _animator;
    bool _toggleState = false;

    bool _isInitialized = false;
    bool _updateVisualsOnInitialize = false;
    AnimatorFlags _flags;
    Engine::Ref<RadioGroup> _radioGroup;
};

/// One button for each state of something; only that of the present state is seen.
template <class T>
class MultiStateButton : public Engine::Component {
public:
    struct State {
        T StateType{};
        Engine::Ref<Engine::SceneObject> RootVisuals;
        Engine::Ref<QARVOButton> Button;   // may be none
        Engine::Ref<ToggleButton> Toggle;  // may be none
        std::function<void()> OnShow;
    };
    T ButtonType{};

    virtual std::vector<State>& GetButtonStates() = 0;
    virtual T GetButtonType() = 0;  // the state to show now

    void RefreshButton() {
        ButtonType = GetButtonType();
        UpdateButton(ButtonType);
    }
    void UpdateButton(const T& state) {
        for (State& each : GetButtonStates()) {
            const bool isShown = each.StateType == state;
            if (each.RootVisuals)
                each.RootVisuals->SetActive(isShown);
            if (isShown && each.OnShow)
                each.OnShow();
        }
    }
    void HookOnShowCallback(const T& state, const std::function<void()>& onShow) {
        for (State& each : GetButtonStates())
            if (each.StateType == state)
                each.OnShow = onShow;
    }
    bool IsCurrentType(const T& type) const { return ButtonType == type; }

protected:
    void OnCreated() override {
        for (const State& each : GetButtonStates()) {
            if (each.Button)
                each.Button->OnClick.Add({this, [this, state = each.StateType] { OnButtonClicked(state); }});
            if (each.Toggle)
                each.Toggle->OnToggle.Add(
                    {this, [this, state = each.StateType](bool isOn) { OnToggleClicked(state, isOn); }});
        }
    }
    virtual void OnButtonClicked(const T& /*state*/) {}
    virtual void OnToggleClicked(const T& /*state*/, bool /*isOn*/) {}
};
using TextStateButton = MultiStateButton<std::string>;

}  // namespace QARVO::Dunrail
