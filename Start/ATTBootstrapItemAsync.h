#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Asks whether the game may track the player, where game data wants that after his consent and not before.
class ATTBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<ATTBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
