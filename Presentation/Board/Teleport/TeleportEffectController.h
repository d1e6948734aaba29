#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace QARVO::Dunrail {

class CharacterInfo;

enum class TeleportEffectState { None, Disappearing, Invisible, Appearing };

/// What a board shows instead of a lane change while it teleports the runner.
///
/// It listens between Initialize and Cleanup: those who own it call them in pairs, also when a jetpack comes
/// between.
class TeleportEffectController : public Engine::Component {
public:
    virtual void Initialize(CharacterInfo& character);
    virtual void Cleanup();

    const Engine::Ref<CharacterInfo>& Character() const { return _character; }

protected:
    virtual void OnLaneChangingStarted(int direction) = 0;  // -1 to the left, 1 to the right
    virtual void OnLaneChangingFinished() = 0;

    TeleportEffectState _teleportState = TeleportEffectState::None;

private:
    friend void Describe(Engine::TypeBuilder<TeleportEffectController>& type);

    Engine::Ref<CharacterInfo> _character;
    Engine::Subscription _started, _finished;
    bool _isInitialized = false;
};

}  // namespace QARVO::Dunrail
