#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Powers/PropertyValues.h"

#include <functional>
#include <string_view>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class Power;
class PowerConfig;

/// Holds the powers of the run: who has come, who pauses whom, and who waits for a double tap.
class PowerSystem final : public Common::DataAssetSystem {
public:
    /// At once active, unless it waits for a double tap. Others of its mutex group end before.
    Power& AddPower(const Engine::Ref<PowerConfig>& powerConfig,
                    const std::function<void(Power&)>& afterInitialize = {});
    void UpdatePowers();  // once a frame of a run, before everything else

    void TriggerDoubleTap();
    bool CanActivateDoubleTap() const;  // a power waits for it, and no borrowed board is ridden
    bool CanTriggerDoubleTap() const;   // none that waits for it is in use
    void SetPowerOffCooldown(const Engine::Ref<PowerConfig>& config);
    bool IsFlightPowerActive() const;

    void ExpireMutexGroup(std::string_view mutexGroup);
    void DeactivateMutexGroup(std::string_view mutexGroup);
    void RemoveAllNonPermanentPowers();
    void RemoveAllPowers();
    void DeactivateAndRemoveAllPowers();  // permanent ones stay, inactive

    const std::vector<Engine::Ref<Power>>& ActivePowers() const { return _activePowers; }  // all that there are

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<PowerSystem>& type);

    bool IsRandomBoardActive() const;
    void ClearExpired();
    void HandleHeadstartStart();
    void HandleHeadstartEnd();

    // Set in content.
    Engine::Ref<Common::EventChannel> _onPowerActivated;  // by a double tap
    Engine::Ref<Common::EventChannel> _onGameEndedRun;
    Engine::Ref<Common::EventChannel> _onHeadstartStart;
    Engine::Ref<Common::EventChannel> _onHeadstartEnd;
    Engine::Ref<Power> _powerTemplate;

    std::vector<Engine::Ref<Power>> _activePowers;
    std::vector<Engine::Ref<Power>> _updated;  // kept for its memory
    PropertyValues _propertyValues;
    std::vector<Engine::Subscription> _whileEnabled;
};

}  // namespace QARVO::Dunrail
