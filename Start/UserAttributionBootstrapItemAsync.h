#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Begins to ask which advertisement brought the player here.
class UserAttributionBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<UserAttributionBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
