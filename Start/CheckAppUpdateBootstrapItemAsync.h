#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

class ViewConfig;

/// Lets no player in whose version of the game has been given up: he sees where to get the new one.
class CheckAppUpdateBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;

private:
    friend void Describe(Engine::TypeBuilder<CheckAppUpdateBootstrapItemAsync>& type);
    Engine::Ref<ViewConfig> _updateAppView;  // set in content
};

}  // namespace QARVO::Dunrail
