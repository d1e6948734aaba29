#include "Server/Form.h"

#include "Server/Times.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <vector>

namespace Server {

using Engine::DateTime;

// What is told counts from the next day on, so that no rival answers at once.
static DateTime Tomorrow() { return DateTime::UtcNow().Date().AddDays(1); }

void KeepRecord(Account& account) {
    const std::int64_t* const best = account.metrics.Find("0");
    const bool isFirst = account.records.IsEmpty();
    if (!best || *best <= (isFirst ? 0 : std::prev(account.records.end())->second))
        return;
    // Who comes with runs that nobody here has heard of may have set his record in any of them: about six a day.
    const std::int64_t* const runs = account.metrics.Find("1");
    const double daysAgo = isFirst && runs ? static_cast<double>(*runs) / 6.0 : 0.0;
    account.records.Set(Tomorrow().AddDays(-daysAgo).Ticks(), *best);
}
void KeepMultiplier(Account& account, std::int32_t multiplier) {
    if (multiplier > 0)
        account.multipliers.Set(Tomorrow().Ticks(), multiplier);
}

/// Before he told it for the first time, it was the same.
static double MultiplierOn(const Account& account, std::int64_t day) {
    double multiplier = account.multipliers.IsEmpty() ? 1.0 : account.multipliers.begin()->second;
    for (const auto& [from, told] : account.multipliers)
        if (from <= day)
            multiplier = told;
    return multiplier;
}

double FormOn(const Account& account, DateTime day) {
    if (day.Ticks() <= account.since)
        return 0.0;
    // A record counts from the next Monday on, so that a very good run wins its week, or as soon as it is beaten: then
    // it was no exception. In his first week, when somebody gets better from run to run, it counts from the next day
    // on.
    const DateTime monday = MondayOf(day);
    const std::int64_t last = (account.since < monday.Ticks() ? monday : day).Ticks();
    std::vector<double> worth;  // on that day
    for (auto each = account.records.begin(); each != account.records.end(); ++each) {
        const auto next = std::next(each);
        const bool isBeaten = next != account.records.end() && next->first <= day.Ticks();
        if (each->first > last && !isBeaten)
            continue;
        // The longer it has stood, the rarer a run it was.
        const double weeks = (day - DateTime(each->first)).TotalHours() / (7 * 24);
        worth.push_back(static_cast<double>(each->second) * MultiplierOn(account, day.Ticks()) /
                        MultiplierOn(account, each->first) / std::pow(1.0 + weeks, 0.3));
    }
    // One may have been luck, and a newcomer's first ones say little: so the later half, or three of them.
    const auto count = std::min<std::ptrdiff_t>((std::ssize(worth) + 1) / 2, 3);
    return count > 0 ? std::accumulate(worth.end() - count, worth.end(), 0.0) / static_cast<double>(count) : 0.0;
}

}  // namespace Server
