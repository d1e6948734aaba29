#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

class CharacterInfo;
class TeleportEffectController;

/// Tells the parts of a board what its rider does. Designers wire animations and particles to it.
///
/// While the board teleports, it also owns the effect that shows this.
class RunHoverboardEventPropagator final : public Engine::Component {
public:
    void LaneChangeStarted() { _laneChangedStarted.Raise(); }
    void LaneChangeFinished() { _laneChangedFinished.Raise(); }
    void Jump() { _jump.Raise(); }
    void DoubleJump() { _doubleJump.Raise(); }
    void Land() { _land.Raise(); }
    void StartGlide() { _startGlide.Raise(); }
    void EndGlide() { _endGlide.Raise(); }

    void Initialize(CharacterInfo& character);
    void Cleanup();
    void PauseEffects();  // while something else carries the rider
    void StartEffects(CharacterInfo& character);

    const Engine::Ref<Engine::Animator>& HoverboardAnimator() const { return _animator; }

protected:
    void OnRemoved() override { Cleanup(); }

private:
    friend void Describe(Engine::TypeBuilder<RunHoverboardEventPropagator>& type);

    // Set in content.
    Engine::Ref<Engine::Animator> _animator;
    Engine::Event<> _laneChangedStarted;
    Engine::Event<> _laneChangedFinished;
    Engine::Event<> _startGlide;
    Engine::Event<> _endGlide;
    Engine::Event<> _doubleJump;
    Engine::Event<> _jump;
    Engine::Event<> _land;
    Engine::Ref<TeleportEffectController> _teleportVFXTemplate;  // may be none

    Engine::Ref<TeleportEffectController> _teleportVFX;
};

}  // namespace QARVO::Dunrail
