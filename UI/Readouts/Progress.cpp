/*
 * Holds a value between a minimum and a maximum and has its display updated when the value
 * changes. Set is the way in for new values, and SetValueNormalized passes through it too, so both
 * get the same limits and the same update.
 */
#include "UI/Readouts/Progress.h"

#include "Engine/Math.h"
#include "Engine/Types.h"
#include "UI/Log.h"

#include <algorithm>

namespace QARVO::Dunrail {

void Progress::OnCreated() {
    if (_isInitializeOnAwake)
        Initialize();
}

void Progress::Set(float input) {
    // The minimum is applied last, so it wins if the limits are crossed: limits 10 and 5 turn an
    // input of 7 into 10.
    const float value = std::max(_minimumValue, std::min(input, _maximumValue));
    // An unchanged value, also one that the limits bring back to the old one, starts no new
    // animation.
    if (value == _value)
        return;
    _value = value;
    if (_updateVisualsOnValueChanged)
        UpdateVisualsAnimated();
}

// With limits 20 and 120, a value of 45 gives 0.25. The checks before it keep the division from a
// zero or negative range.
float Progress::ValueNormalized() const {
    const auto& log = UiLog();
    if (Engine::Approximately(_minimumValue, _maximumValue)) {
        log.Warning("Minimum setting equals Maximum for this progress, this is not allowed - will return 0");
        return 0.0f;
    }
    if (_minimumValue > _maximumValue) {
        log.Warning("Minimum setting is larger than Maximum for this progress, this is not allowed - will return 0");
        return 0.0f;
    }
    return (_value - _minimumValue) / (_maximumValue - _minimumValue);
}
void Progress::SetValueNormalized(float value) {
    if (value > 1.0f) {
        UiLog().Warning("value is larger than expected max normalized value of 1. Setting bar to max value.");
        Set(_maximumValue);
    } else {
        Set(_maximumValue * value);
    }
}

// Updates the display on request, even when _updateVisualsOnValueChanged is off and Set leaves it
// alone.
void Progress::UpdateVisuals(bool updateImmediate) {
    if (updateImmediate)
        UpdateVisualsImmediate();
    else
        UpdateVisualsAnimated();
}

void Describe(Engine::TypeBuilder<Progress>& type) {
    type.Base<Engine::Component>()
        .Field<&Progress::_isInitializeOnAwake>()
        .Field<&Progress::_minimumValue>()
        .Field<&Progress::_maximumValue>()
        .Field<&Progress::_isWholeNumbers>()
        .Field<&Progress::_updateVisualsOnValueChanged>()
        .Field<&Progress::_value>();
}
static const Engine::Described<Progress> progress;

}  // namespace QARVO::Dunrail
