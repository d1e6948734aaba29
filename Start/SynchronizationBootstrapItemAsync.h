#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Waits for what earlier steps have begun: the player's files, the copy in the cloud, the game data. Without
/// game data the start ends here, and says why.
class SynchronizationBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<SynchronizationBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
