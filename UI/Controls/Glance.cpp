#include "UI/Controls/Glance.h"

#include "Engine/PerWorld.h"
#include "Engine/Time.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Time;

/// To read a price, or to notice that one has pressed too soon: shorter than between three taps a second.
constexpr float SecondsToLook = 0.31f;
constexpr float SecondsAtMost = 1.0f;
/// From a tap that came too late for a board to what comes after the fall.
constexpr float SecondsAtRun = 2.0f;

static Engine::PerWorld<Glance> atView;
Glance& Glance::AtView() { return *atView; }

void Glance::Begin() {
    const float slowness = Time::RealTime() < _endOfRun ? 2.5f : 1.0f;
    _end = Time::RealTime() + slowness * Seconds;
    _latestEnd = Time::RealTime() + slowness * SecondsAtMost;
}
void Glance::BeginAtPrice() {
    _end = Time::RealTime() + SecondsToLook;
    _latestEnd = std::max(_latestEnd, _end);
}
bool Glance::IsOver() const { return Time::RealTime() >= _end; }
void Glance::LookAtRun() { _endOfRun = Time::RealTime() + SecondsAtRun; }
bool Glance::TakesPress() {
    if (IsOver()) {
        _endOfRun = 0.0f;
        return true;
    }
    _end = std::max(_end, std::min(Time::RealTime() + SecondsToLook, _latestEnd));
    return false;
}

}  // namespace QARVO::Dunrail
