#include "RunnerCore/Powers/PowerConfig.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Powers/Power.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail {

int PowerConfig::ShownSeconds() const { return static_cast<int>(std::ceil(BaseDuration)); }

Engine::Ref<PowerConfig> PowerConfigSet::GetPowerAtLevel(int level) const {
    if (_powerLevels.empty())
        return {};
    return _powerLevels[static_cast<std::size_t>(std::clamp(level, 0, static_cast<int>(_powerLevels.size()) - 1))];
}

bool PowerConfigSet::ShowsMoreAtEachLevel() const {
    return std::ranges::adjacent_find(_powerLevels, [](const auto& level, const auto& next) {
               return level->ShownSeconds() >= next->ShownSeconds();
           }) == _powerLevels.end();
}

void Describe(Engine::TypeBuilder<PropertyType>& type) {
    type.Base<Engine::DataObject>().Field("Type", &PropertyType::Type);
}
static const Engine::Described<PropertyType> propertyType;

void Describe(Engine::TypeBuilder<PropertyValue>& type) {
    type.Field("PropertyType", &PropertyValue::PropertyType).Field("Value", &PropertyValue::Value);
}
static const Engine::Described<PropertyValue> propertyValue;

void Describe(Engine::TypeBuilder<PowerConfig>& type) {
    using P = PowerConfig;
    type.Base<Engine::DataObject>()
        .Field("DurationType", &P::DurationType)
        .Field("ActivationType", &P::ActivationType)
        .Field("BaseDuration", &P::BaseDuration)
        .Field("BaseCooldown", &P::BaseCooldown)
        .Field("EffectTemplates", &P::EffectTemplates)
        .Field("MutexGroupName", &P::MutexGroupName)
        .Field("PauseGroupName", &P::PauseGroupName)
        .Field("PausedByGroupName", &P::PausedByGroupName)
        .Field("PausedBy", &P::PausedBy)
        .Field("PausedByHeadstart", &P::PausedByHeadstart)
        .Field("ActivePropertyValues", &P::ActivePropertyValues)
        .Field("PassivePropertyValues", &P::PassivePropertyValues)
        .Field("OnActivated", &P::OnActivated)
        .Field("OnDeactivated", &P::OnDeactivated)
        .Field("OnExpired", &P::OnExpired)
        .Field("IsRandomBoard", &P::IsRandomBoard)
        .Field("IsFlightPower", &P::IsFlightPower);
}
static const Engine::Described<PowerConfig> powerConfig;

void Describe(Engine::TypeBuilder<PowerConfigSet>& type) {
    type.Base<Engine::DataObject>()
        .Field("_powerLevelVariable", &PowerConfigSet::_powerLevelVariable)
        .Field("_powerLevels", &PowerConfigSet::_powerLevels);
}
static const Engine::Described<PowerConfigSet> powerConfigSet;

}  // namespace QARVO::Dunrail
