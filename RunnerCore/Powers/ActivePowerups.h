#pragma once

#include "Engine/DataObject.h"

#include <vector>

namespace QARVO::Common {
class BoolVariable;
class FloatVariable;
class IntVariable;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

/// What powers are at work in this run, for all who show or use it.
class ActivePowerups final : public Engine::DataObject {
public:
    void Reset();  // before each run

    // Set in content.
    Engine::Ref<Common::BoolVariable> DoubleCoinsPowerupActive;
    Engine::Ref<Common::IntVariable> HeadstartTier;
    Engine::Ref<Common::IntVariable> ScoreBoosterTier;

private:
    friend void Describe(Engine::TypeBuilder<ActivePowerups>& type);
    void HandleScoreBoosterTier(int tier);

    /// Shares of time left, which a reset clears.
    std::vector<Engine::Ref<Common::FloatVariable>> _powerupDurations;
};

}  // namespace QARVO::Dunrail
