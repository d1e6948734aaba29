#pragma once

#include "Engine/DataObject.h"
#include "Foundation/Variables/Variables.h"

#include <string>
#include <vector>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class PowerEffect;

/// What happens when a power's time is up.
enum class PowerDurationType {
    ExpireAfterDuration = 0,
    Permanent = 1,  // cools down, and can be used again
};
enum class PowerActivationType {
    Immediate = 0,
    DoubleTap = 1,  // waits for the player
    Passive = 2,    // a permanent one never ends
};

/// A quantity that powers can change.
class PropertyType final : public Engine::DataObject {
public:
    enum class ValueType { Float = 0 };
    ValueType Type = ValueType::Float;
};
struct PropertyValue {
    Engine::Ref<Dunrail::PropertyType> PropertyType;
    float Value = 0.0f;
};

/// One power at one level.
class PowerConfig final : public Engine::DataObject {
public:
    // Set in content.
    PowerDurationType DurationType = PowerDurationType::ExpireAfterDuration;
    PowerActivationType ActivationType = PowerActivationType::Immediate;
    float BaseDuration = 10.0f;  // seconds
    float BaseCooldown = 10.0f;
    std::vector<Engine::Ref<PowerEffect>> EffectTemplates;
    // Groups; empty for none.
    std::string MutexGroupName;  // its powers exclude each other
    std::string PauseGroupName;  // pauses those who are paused by this group
    std::string PausedByGroupName;
    std::vector<Engine::Ref<PowerConfig>> PausedBy;
    bool PausedByHeadstart = false;
    std::vector<PropertyValue> ActivePropertyValues;   // hold while it is active
    std::vector<PropertyValue> PassivePropertyValues;  // hold as long as it exists
    std::vector<Engine::Ref<Common::EventChannel>> OnActivated;
    std::vector<Engine::Ref<Common::EventChannel>> OnDeactivated;
    std::vector<Engine::Ref<Common::EventChannel>> OnExpired;
    bool IsRandomBoard = false;
    bool IsFlightPower = false;

    int ShownSeconds() const;  // whole ones, as the shop tells them
};

/// One power at all its levels.
class PowerConfigSet final : public Engine::DataObject {
public:
    Engine::Ref<PowerConfig> GetPower() const { return GetPowerAtLevel(_powerLevelVariable.Value()); }
    Engine::Ref<PowerConfig> GetPowerAtLevel(int level) const;  // the nearest there is; none without levels
    /// Else somebody would pay for a level and see no gain.
    bool ShowsMoreAtEachLevel() const;

private:
    friend void Describe(Engine::TypeBuilder<PowerConfigSet>& type);

    // Set in content.
    Common::IntReference _powerLevelVariable;
    std::vector<Engine::Ref<PowerConfig>> _powerLevels;
};

}  // namespace QARVO::Dunrail
