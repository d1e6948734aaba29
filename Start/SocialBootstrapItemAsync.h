#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Starts the sign-in services, and fetches the player's friends and rivals. Needs his profile.
class SocialBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};

}  // namespace QARVO::Dunrail
