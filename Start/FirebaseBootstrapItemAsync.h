#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Lets analytics begin, once it is known whether this player's events are wanted.
class FirebaseBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<FirebaseBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
