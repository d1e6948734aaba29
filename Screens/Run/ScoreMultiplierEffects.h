#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Tween.h"

#include <optional>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
}
namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// The run's multiplier beside its points. It counts up, drops at once, and blinks in the colour of what raises it.
class ScoreMultiplierEffects final : public Engine::Component {
public:
    void Initialize();  // each time the run's screen is shown
    void UpdateMultiplierValue(bool immediate);

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<ScoreMultiplierEffects>& type);
    using Blinking = std::optional<float>;  // seconds since it began; none: it doesn't

    void HandleScoreBoosterTierChanged(int boosterValue);
    void HandleOnMysteryMultiplierValueChanged(int value);
    void HandleDoubleScorePowerupActiveChanged(bool active);
    void HandleBaseMultiplierChanged();
    void TryRefreshMultiplierText();
    void Blink(float seconds);
    Engine::Color NonBlinkColor() const;

    // Set in content.
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Engine::TextLabel> _label;
    float _countupTime = 2.5f;
    Engine::Color _idleColor{1.0f, 0.92f, 0.016f, 1.0f};
    Engine::Color _scoreBoosterBlinkColor{0.0f, 0.0f, 1.0f, 1.0f};
    Engine::Color _scoreDoublerPowerupBlinkColor{0.0f, 1.0f, 0.0f, 1.0f};
    Engine::Color _mysteryPowerupColor{0.0f, 1.0f, 1.0f, 1.0f};
    float _blinkFrequency = 3.0f;
    float _mysteryBlinkFrequency = 6.0f;
    float _boosterBlinkingDuration = 4.0f;

    Blinking _booster, _doubler, _mystery;  // one writes the label: the first of those that are on
    int _lastMultiplier = 0;                // as written; 0: nothing yet
    int _multiplierDisplayValue = 0;
    Engine::Tween _tweener;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
