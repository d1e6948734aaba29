/*
 * Declares the component that turns four event channels into short texts. Its subscriptions last
 * from OnEnabled to OnDisabled, so nothing is announced while it is disabled.
 */
#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class FadingText;

/// Says for a moment what a mystery pick-up has given.
class MysteryPowerupTextWidget final : public Engine::Component {
public:
    // These are keys for the localization, not texts to show. They are string literals, so the
    // subscribed functions can keep the bare pointers.
    static constexpr const char* DoubleJumpKey = "ui.mysteryPowerup.doubleJump";
    static constexpr const char* ScoreMultiplierKey = "ui.mysteryPowerup.plusMultiplier";
    static constexpr const char* DoubleCoinsKey = "ui.mysteryPowerup.doubleCoins";
    static constexpr const char* RandomBoardKey = "ui.mysteryPowerup.randomBoard";

protected:
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.clear(); }

private:
    friend void Describe(Engine::TypeBuilder<MysteryPowerupTextWidget>& type);
    void ShowText(const char* key);

    // Set in content.
    Engine::Ref<FadingText> _fadingText;
    // Passed on to the fading text with _fadeTime: by default the words stand for 1 second and
    // then fade for 0.3.
    float _fadeWait = 1.0f;  // seconds
    float _fadeTime = 0.3f;
    Engine::Ref<Common::EventChannel> _doubleJumpEnabled;
    Engine::Ref<Common::EventChannel> _scoreMultiplierEnabled;
    Engine::Ref<Common::EventChannel> _randomBoardEnabled;
    Engine::Ref<Common::EventChannel> _doubleCoinsEnabled;

    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
