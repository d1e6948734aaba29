#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Brings up what loads pictures, texts and looks by id, with the catalogue that the client manifest names.
class AddressablesInitializeBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<AddressablesInitializeBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
