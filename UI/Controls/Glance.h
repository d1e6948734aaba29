#pragma once

namespace QARVO::Dunrail {

/// The moment in which a player sees what has come. Nobody means what he can't have seen yet: a press before it is over
/// was meant for what was there before, and does nothing.
///
/// The screen has one for its view, and each button one for what it shows.
class Glance final {
public:
    /// Longer than between the taps of a double one, and shorter than of somebody who goes back two steps.
    static constexpr float Seconds = 0.27f;

    static Glance& AtView();

    void Begin();         // something else is there
    void BeginAtPrice();  // only the price is another: who taps on and on wants the next one, too
    bool IsOver() const;
    /// Asked once for each press. Who goes on pressing too fast to see anything hasn't looked yet: for him it begins
    /// anew. After a second he means it.
    bool TakesPress();

private:
    double _end = 0.0;  // real seconds
    double _latestEnd = 0.0;
};

}  // namespace QARVO::Dunrail
