#include "Server/Form.h"

#include "Server/Times.h"

#include <cmath>

namespace Server {

using Engine::DateTime;

void KeepRecord(Account& account) {
    const std::int64_t* const best = account.metrics.Find("0");
    const bool isFirst = account.records.IsEmpty();
    if (!best || *best <= (isFirst ? 0 : std::prev(account.records.end())->second))
        return;
    // Who comes with runs that nobody here has heard of may have set his record in any of them: 175 count like a week.
    const std::int64_t* const runs = account.metrics.Find("1");
    const double weeksAgo = isFirst && runs ? std::floor(static_cast<double>(*runs) / 175.0) : 0.0;
    account.records.Set(MondayOf(DateTime::UtcNow()).AddDays(7.0 * (1.0 - weeksAgo)).Ticks(), *best);
}

double FormOn(const Account& account, DateTime day) {
    const DateTime monday = MondayOf(day);
    double form = 0.0;
    if (account.since < monday.Ticks())
        for (const auto& [from, record] : account.records)
            if (from <= monday.Ticks()) {
                // The longer it has stood, the rarer a run it was.
                const double weeks = (monday - DateTime(from)).TotalHours() / (7 * 24);
                form = static_cast<double>(record) / std::pow(1.0 + weeks, 0.4);
            }
    return form;
}

}  // namespace Server
