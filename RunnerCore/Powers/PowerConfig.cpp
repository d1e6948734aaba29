/*
 * Answers questions about the levels of a power and lists the fields of the config types for the
 * engine. A level is an index into the list of configs, and levels are compared by the whole
 * seconds that the player is shown, not by their exact durations.
 */
#include "RunnerCore/Powers/PowerConfig.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Powers/Power.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail {

// Rounds up, so 12.5 seconds are shown as 13 and 12.0 as 12.
int PowerConfig::ShownSeconds() const { return static_cast<int>(std::ceil(BaseDuration)); }

Engine::Ref<PowerConfig> PowerConfigSet::GetPowerAtLevel(int level) const {
    // The clamp below needs this test: without levels its upper bound would be -1, under the lower
    // one. With 6 levels, level 9 gives index 5 and level -1 gives index 0.
    if (_powerLevels.empty())
        return {};
    return _powerLevels[static_cast<std::size_t>(std::clamp(level, 0, static_cast<int>(_powerLevels.size()) - 1))];
}

bool PowerConfigSet::ShowsMoreAtEachLevel() const {
    // Looks for a neighbouring pair that does not rise. Durations of 10, 10.5 and 11 are shown as
    // 10, 11 and 11, so the last pair fails. With no level or just one there is no pair, and the
    // answer is true.
    return std::ranges::adjacent_find(_powerLevels, [](const auto& level, const auto& next) {
               return level->ShownSeconds() >= next->ShownSeconds();
           }) == _powerLevels.end();
}

void Describe(Engine::TypeBuilder<PropertyType>& type) { type.Base<Engine::DataObject>().Field<&PropertyType::Type>(); }
static const Engine::Described<PropertyType> propertyType;

void Describe(Engine::TypeBuilder<PropertyValue>& type) {
    type.Field<&PropertyValue::PropertyType>().Field<&PropertyValue::Value>();
}
static const Engine::Described<PropertyValue> propertyValue;

void Describe(Engine::TypeBuilder<PowerConfig>& type) {
    using P = PowerConfig;
    type.Base<Engine::DataObject>()
        .Field<&P::DurationType>()
        .Field<&P::ActivationType>()
        .Field<&P::BaseDuration>()
        .Field<&P::BaseCooldown>()
        .Field<&P::EffectTemplates>()
        .Field<&P::MutexGroupName>()
        .Field<&P::PauseGroupName>()
        .Field<&P::PausedByGroupName>()
        .Field<&P::PausedBy>()
        .Field<&P::PausedByHeadstart>()
        .Field<&P::ActivePropertyValues>()
        .Field<&P::PassivePropertyValues>()
        .Field<&P::OnActivated>()
        .Field<&P::OnDeactivated>()
        .Field<&P::OnExpired>()
        .Field<&P::IsRandomBoard>()
        .Field<&P::IsFlightPower>();
}
static const Engine::Described<PowerConfig> powerConfig;

void Describe(Engine::TypeBuilder<PowerConfigSet>& type) {
    type.Base<Engine::DataObject>()
        .Field<&PowerConfigSet::_powerLevelVariable>()
        .Field<&PowerConfigSet::_powerLevels>();
}
static const Engine::Described<PowerConfigSet> powerConfigSet;

}  // namespace QARVO::Dunrail
