#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <optional>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common
namespace Engine {
class Animator;
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class ActivePowerups;
class BoosterSystem;
class PowerSystem;
class QARVOButton;
class RunSessionData;
class Speedometer;
class TutorialSystem;

/// Offers head starts and score boosters: when a run begins, after a revive and after the lessons.
class BoosterPanel final : public Engine::Component {
public:
    static constexpr float EarlyRunDistance = 5.0f;  // up to there the buttons glow

    void Prepare();  // each time the run's screen is shown

    // For its buttons.
    void HandleOnHeadstartButtonPressed();
    void HandleOnScoreBoosterButtonPressed();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<BoosterPanel>& type);

    /// One of the two buttons while the game runs.
    struct Offer {
        bool isShown = false;
        std::optional<float> glowing;  // seconds since its first glow; below 0 it is still to come
    };

    void StartBoosterTimers();
    void RefreshActiveBoosterPanels();
    void HandleOnRunPlayStateEntered();
    void HandleTutorialCompleted();
    void HandlePowerupPickedUp();
    void UpdateCounters();
    void UpdateSpeedometers();
    void Show(Offer& offer, const Engine::Ref<Engine::Animator>& button, const Engine::Ref<Engine::Image>& glow,
              bool isShown);
    void Glow(Offer& offer, const Engine::Ref<Engine::Image>& glow) const;
    bool CanUseBooster() const;

    // Set in content.
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _isAlive;
    Engine::Ref<Common::BoolVariable> _countdownActive;
    Engine::Ref<Engine::SceneObject> _headstartsCountText;
    Engine::Ref<Engine::SceneObject> _headstartsGetText;  // in its place for who has none
    Engine::Ref<Engine::Image> _headstartGlow;
    Engine::Ref<Engine::Animator> _headstartButtonAnimator;
    Engine::Ref<Speedometer> _headstartSpeedometer;
    Engine::Ref<Engine::SceneObject> _scoreBoostersCountText;
    Engine::Ref<Engine::SceneObject> _scoreBoostersGetText;
    Engine::Ref<Engine::Image> _scoreBoosterGlow;
    Engine::Ref<Engine::Animator> _scoreBoosterAnimator;
    Engine::Ref<Speedometer> _scoreBoosterSpeedometer;
    float _glowAlphaTarget = 0.6f;
    float _initialDelay = 1.0f;
    float _glowTime = 0.2f;
    float _buttonInterval = 1.0f;  // one button glows after the other
    float _loopDelay = 1.0f;
    Engine::Ref<Common::EventChannel> _boostersOpenWindowEvent;
    Engine::Ref<Common::EventChannel> _runPlayStateEntered;
    Engine::Ref<Common::EventChannel> _jetpackStarted;
    Engine::Ref<Common::EventChannel> _pogostickStarted;

    Offer _headstart, _scoreBooster;
    std::vector<Engine::Ref<QARVOButton>> _buttons;
    RunSessionData* _runSessionData = nullptr;
    std::vector<Engine::Subscription> _subscriptions;
};

/// Says on whatever offers another score booster what it would add.
class ScoreBoosterGain final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<ScoreBoosterGain>& type);

    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<Engine::TextLabel> _text;
};

}  // namespace QARVO::Dunrail
