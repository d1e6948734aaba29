#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Gradient.h"

namespace QARVO::Common {
class FloatVariable;
class IntVariable;
}  // namespace QARVO::Common
namespace Engine {
class CanvasGroup;
class ClipPlayer;
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class ProgressBar;

/// Shows one power of the run, with a bar for what is left of its time.
class PowerupIndicator final : public Engine::Component {
public:
    Engine::Signal<PowerupIndicator&> Shown;
    Engine::Signal<PowerupIndicator&> Hidden;

    void Initialize();     // each time the run's screen is enabled
    void ShowIndicator();  // for the channel of its power
    bool IsShown() const { return _isShown; }
    float Duration() const;  // the share that is left
    void SetPosition(Engine::Vec2 place);

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<PowerupIndicator>& type);
    bool InCooldown() const;
    bool ShouldHideIndicator() const;
    void HideIndicator();
    void RefreshCount();
    void ShowDuration();

    // Set in content.
    Engine::Ref<Engine::CanvasGroup> _rootCanvas;
    Engine::Ref<Engine::CanvasGroup> _durationBarCanvas;
    Engine::Ref<Engine::TextLabel> _countLabel;
    Engine::Ref<ProgressBar> _durationBar;
    Engine::Ref<Engine::Image> _durationBarBase;
    Engine::Gradient _durationBarGradient{{{{0.9f, 0.22f, 0.27f}, 0.0f}, {{1.0f, 0.78f, 0.12f}, 0.35f}},
                                          {}};               // by what is left
    Engine::Ref<Common::IntVariable> _powerUpCountVariable;  // may be none
    Engine::Ref<Common::FloatVariable> _durationVariable;
    Engine::Ref<Common::FloatVariable> _cooldownVariable;  // may be none
    Engine::Ref<Engine::ClipPlayer> _cooldownAnimation;    // tells that it rests; may be none

    bool _isShown = false;
};

}  // namespace QARVO::Dunrail
