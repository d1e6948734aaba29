/*
 * Holds back presses until a deadline in real time; each early press may push the deadline on, up
 * to a limit.
 */
#include "UI/Controls/Glance.h"

#include "Engine/PerWorld.h"
#include "Engine/Time.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Time;

constexpr float SecondsToReadPrice = 0.31f;  // shorter than between three taps a second
constexpr float SecondsAtMost = 1.0f;

static Engine::PerWorld<Glance> atView;
Glance& Glance::AtView() { return *atView; }

void Glance::Begin() {
    _end = Time::RealTime() + Seconds;
    _latestEnd = Time::RealTime() + SecondsAtMost;
}
void Glance::BeginAtPrice() {
    _end = Time::RealTime() + SecondsToReadPrice;
    _latestEnd = std::max(_latestEnd, _end);
}
bool Glance::IsOver() const { return Time::RealTime() >= _end; }
bool Glance::TakesPress() {
    if (IsOver())
        return true;
    // Begun at 0, a press at 0.2 moves the end from 0.27 to 0.47; one at 0.9 gets 1.0, not 1.17.
    _end = std::max(_end, std::min(Time::RealTime() + Seconds, _latestEnd));
    return false;
}

}  // namespace QARVO::Dunrail
