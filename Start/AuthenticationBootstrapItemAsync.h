#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Finds out who the player is. Without an answer the game begins all the same.
class AuthenticationBootstrapItemAsync final : public BootstrapItemAsync {
public:
    static constexpr const char* AuthServiceVersion = "/v1.0";

protected:
    Engine::Task<void> RefreshImplementation() override;
};

}  // namespace QARVO::Dunrail
