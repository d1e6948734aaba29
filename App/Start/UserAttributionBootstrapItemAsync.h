#pragma once

#include "App/Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Starts to tell where players come from, as soon as there is one.
class UserAttributionBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<UserAttributionBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
