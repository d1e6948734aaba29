#pragma once

#include "App/Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail::Meta {
class StartingProfile;
}

namespace QARVO::Dunrail {

/// Makes the player's profile ready for everybody, and gives a newcomer what a start gives.
class FinishProfileBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;

private:
    friend void Describe(Engine::TypeBuilder<FinishProfileBootstrapItemAsync>& type);

    Engine::Ref<Meta::StartingProfile> _startingProfile;  // set in content
};

}  // namespace QARVO::Dunrail
