#pragma once

#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Dunrail {

/// Tells an attribution service, if the player agrees, that he plays. It tries again each time the network
/// comes back.
class AppUserAttribution {
public:
    AppUserAttribution();

    /// Once there is a profile. It is over at once.
    Engine::Task<void> Initialize();

private:
    void TryToInitialize();
    void Start();

    Core::Logging::Log _log;
};

}  // namespace QARVO::Dunrail
