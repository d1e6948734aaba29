/*
 * Works out the runs of invented rivals from their id and the time, without storing any. Chance
 * turns id and number into a fixed fraction, and Between uses it to place and score one run in
 * each stretch of ten hours.
 */
#include "Server/HouseRunners.h"

#include <algorithm>

namespace Server {

using Engine::DateTime;
using Engine::TimeSpan;

/// From 0 to 1, always the same for the same runner and number.
static double Chance(std::string_view id, std::int64_t number) {
    auto mixed = static_cast<std::uint64_t>(number);
    for (const char c : id)
        mixed = (mixed ^ static_cast<unsigned char>(c)) * 0x100000001B3u;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9u;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EBu;
    // Keeps the upper 53 bits, which a double holds exactly; the result can be 0 but never reaches
    // 1.
    return ((mixed ^ mixed >> 31) >> 11) * 0x1p-53;
}

HouseRunners::HouseRunners(const Engine::JsonDict& people) {
    for (const Engine::Value& each : *people.GetList("houseRunners"))
        if (const auto runner = each.Dict())
            _runners.push_back({runner->GetString("id").value_or(""), runner->GetString("name").value_or(""),
                                runner->GetDouble("pace", 1.0), runner->GetBool("isFriend")});
}
const HouseRunners::Runner* HouseRunners::Find(const std::string& id) const {
    const auto found = std::ranges::find(_runners, id, &Runner::id);
    return found == _runners.end() ? nullptr : &*found;
}

HouseRunners::Tally HouseRunners::Between(const Runner& runner, DateTime from, DateTime to, const Level& level) {
    constexpr std::int64_t pause = 10 * 3600 * TimeSpan::TicksPerSecond;
    Tally tally;
    // Stretches are counted from tick 0 and not from the start asked for, so a run keeps its
    // moment whatever interval is looked at.
    for (std::int64_t run = from.Ticks() / pause; run * pause < to.Ticks(); ++run) {
        const DateTime at(run * pause + static_cast<std::int64_t>(Chance(runner.id, 2 * run) * pause));
        // The first and last stretch may reach beyond the interval, and so may their runs.
        if (at < from || at >= to)
            continue;
        const double luck = Chance(runner.id, 2 * run + 1);  // squared: good runs are rare
        // Luck of 0.5 gives 0.1 + 0.9 * 0.25 = 0.325 of the runner's best. The level is that of
        // the run's own day, not of the day of asking.
        const double score = level(at.Date()) * runner.pace * (0.1 + 0.9 * luck * luck);
        ++tally.runs;
        // Capped because a larger double would not fit into 64 bits.
        tally.best = std::max(tally.best, static_cast<std::int64_t>(std::min(score, 9e18)));
    }
    return tally;
}

}  // namespace Server
