#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

/// Reads what this build and its environment are allowed to show, such as labels for developers.
class EnvironmentsBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;
};
void Describe(Engine::TypeBuilder<EnvironmentsBootstrapItemAsync>& type);

}  // namespace QARVO::Dunrail
