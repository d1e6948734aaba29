#pragma once

#include "Engine/Component.h"

#include <vector>

namespace QARVO::Common {
class BoolVariable;
class DataAssetSystem;
}  // namespace QARVO::Common
namespace QARVO::Common::DeviceRating {
class DeviceRatingSystem;
}
namespace QARVO::Dunrail::Meta {
class StartingProfile;
}

namespace QARVO::Dunrail {

/// Stand-in: starts the game without loading screens. The player's profile comes first, since all others ask
/// for it.
class RunBoot final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunBoot>& type);
    void StartSystems();

    // Set in content.
    Engine::Ref<Meta::StartingProfile> _startingProfile;
    Engine::Ref<Common::DeviceRating::DeviceRatingSystem> _deviceRatingSystem;
    std::vector<Engine::Ref<Common::DataAssetSystem>> _systems;  // in the order in which they start
    Engine::Ref<Common::BoolVariable> _preparingRun;

    int _frames = 0;
    bool _isBalancingGently = false;
};

}  // namespace QARVO::Dunrail
