#pragma once

#include "RunnerCore/Powers/Power.h"

namespace QARVO::Dunrail {

/// Publishes which share of its power's time is left, for the display.
class TimeTrackedPowerEffect : public PowerEffect {
public:
    void OnActivated() override;
    void OnUpdated() override;
    void OnDeactivated() override;

private:
    friend void Describe(Engine::TypeBuilder<TimeTrackedPowerEffect>& type);
    void Publish(float ratio) const;

    Engine::Ref<Common::FloatVariable> _durationVariable;  // set in content; may be none
};

}  // namespace QARVO::Dunrail
