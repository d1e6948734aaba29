#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Warns a player whose device has no room for his progress, before anything is written.
class StartupBootstrapItemAsync final : public BootstrapItemAsync {
public:
    void Initialize(const Core::Logging::Log& logger) override;

protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<StartupBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
