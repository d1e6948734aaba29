#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Brings the texts of the player's language.
class LocalizationBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<LocalizationBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
