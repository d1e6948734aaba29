// Stand-in: answers that everybody has finished the tutorial.
#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

struct DeathCause;

/// Guides a new player through his first run.
class TutorialSystem final : public Common::DataAssetSystem {
public:
    Engine::Signal<> PlayerRewindTriggered;

    bool IsRunTutorialActive() const { return false; }
    void SetDeathCause(const DeathCause& /*cause*/) {}
    void RewindToLastCheckpoint() {}  // in place of a death

private:
    friend void Describe(Engine::TypeBuilder<TutorialSystem>& type);
    Engine::Ref<Common::EventChannel> _hoverboardEnabled;
};

}  // namespace QARVO::Dunrail
