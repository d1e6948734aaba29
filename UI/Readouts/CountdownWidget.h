/*
 * Declares a countdown label driven by two shared variables, whose subscriptions are renewed each
 * time the widget is enabled.
 */
#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Tween.h"
#include "Foundation/Variables/Variables.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// Counts down in large numbers, each of which grows until the next.
class CountdownWidget final : public Engine::Component {
public:
    static constexpr float MinCountdownTextSize = 100.0f;
    static constexpr float MaxCountdownTextSize = 200.0f;
    // The time for the whole growth from smallest to largest size. At one number a second, the
    // text rests at full size for the last 0.25 seconds.
    static constexpr float CountdownTextScaleSpeed = 0.75f;  // seconds

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<CountdownWidget>& type);
    void Show(int number);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _labelCountdown;
    Engine::Ref<Engine::SceneObject> _mainGroup;
    Engine::Ref<Common::BoolVariable> _countdownActive;
    Engine::Ref<Common::IntVariable> _countdownVariable;

    // Kept so that the next number can stop it.
    Engine::Tween _tweener;
    Engine::Subscription _activeChanged;
    Engine::Subscription _numberChanged;
};

}  // namespace QARVO::Dunrail
