/*
 * Passes the share of time left from the owning power to a shared variable, on activation and in
 * each update, and sets it to 0 at the end.
 */
#include "RunnerCore/Powers/TimeTrackedPowerEffect.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void TimeTrackedPowerEffect::Publish(float ratio) const {
    if (_durationVariable)
        _durationVariable->SetValue(ratio);
}
void TimeTrackedPowerEffect::OnActivated() { Publish(Owner()->ActiveDurationRatio()); }
void TimeTrackedPowerEffect::OnUpdated() {
    // An earlier effect may have ended the power in this same round; the 0 then must not be
    // overwritten.
    Publish(Owner()->Status() == Power::StatusType::Active ? Owner()->ActiveDurationRatio() : 0.0f);
}
void TimeTrackedPowerEffect::OnDeactivated() { Publish(0.0f); }

void Describe(Engine::TypeBuilder<TimeTrackedPowerEffect>& type) {
    type.Base<PowerEffect>().Field<&TimeTrackedPowerEffect::_durationVariable>(Engine::MayBeNone());
}
static const Engine::Described<TimeTrackedPowerEffect> timeTrackedPowerEffect;

}  // namespace QARVO::Dunrail
