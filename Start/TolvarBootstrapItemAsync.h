#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Gets the client manifest, which many later steps read, and lets the game data load beside them.
class TolvarBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<TolvarBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
