#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail::Meta {

namespace Data {
struct ProductData;
}
class MissionConditionHelper;
class MissionTargetHelper;

/// Tells the missions what happens in runs and in the shop.
class MissionSystem final : public Common::DataAssetSystem {
public:
    void Initialize() override;

protected:
    void OnDisabled() override { _subscriptions.clear(); }

private:
    friend void Describe(Engine::TypeBuilder<MissionSystem>& type);
    void OnRunStarted();
    void OnPlayerDied();
    void OnPurchaseComplete(const Data::ProductData* product);

    // Set in content.
    Engine::Ref<MissionTargetHelper> _missionTargetHelper;
    Engine::Ref<MissionConditionHelper> _missionConditionHelper;
    Engine::Ref<Common::EventChannel> _runStarted;  // these may be none
    Engine::Ref<Common::EventChannel> _playerQuitRun;
    Engine::Ref<Common::EventChannel> _characterDied;

    double _runStartTime = 0.0;  // of the game's clock, which stands still in pauses
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail::Meta
