#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Finds the player's progress, on this device and in the cloud.
class PlayerProfileBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<PlayerProfileBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
