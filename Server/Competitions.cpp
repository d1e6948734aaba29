/*
 * Takes in the scores that players tell and works out who stands where in a challenge or a
 * tournament. A group is not stored anywhere as a list: each account holds a Membership with an
 * id, a start and an end, and accounts whose id and start agree are in it together. The joining
 * methods store that membership and then hand over to the reading methods, which compute the
 * standing anew from the scores kept in the accounts. House runners are added from the clock
 * alone, with the caller's own form as their measure.
 */
#include "Engine/Json/Json.h"
#include "Engine/Json/JsonMake.h"
#include "Server/BackEnd.h"
#include "Server/Form.h"
#include "Server/Times.h"

#include <algorithm>
#include <cmath>

// The part of the back end that lets players compete: for a day in a challenge, for a week in a tournament.

namespace Server {

using Engine::DateTime;
using Engine::JsonDict;
using Engine::MakeDict;
using Engine::MakeList;
using Engine::TimeSpan;
using Engine::Value;

// Tournament memberships all lie under this one key, whatever the tournament's id, so an account
// is in one at a time. Challenges lie under their own ids.
static constexpr const char* tournament = "tournament";

/// The best that somebody told within that time; none when he told nothing.
static const Score* BestOf(const Account& account, const std::string& competition, DateTime from, DateTime to) {
    // The start counts and the end does not, so a score told at the very turn of the week belongs
    // to the new week alone. Of equal scores the one stored first stays. The result points into
    // the account and holds only until its scores change.
    const Score* best = nullptr;
    if (const auto* const scores = account.scores.Find(competition))
        for (const Score& score : *scores)
            if (score.at >= from.Ticks() && score.at < to.Ticks() && (!best || score.value > best->value))
                best = &score;
    return best;
}
static std::shared_ptr<JsonDict> Entry(const char* key, const std::string& value) {
    return MakeDict({{"key", key}, {"value", value}});
}
static std::shared_ptr<JsonDict> Player(const std::string& uid, Value metadata) {
    return MakeDict({{"uid", uid}, {"socialIds", MakeList({})}, {"metadata", std::move(metadata)}});
}
static Value MetadataOf(const Score* score) {
    // Metadata is kept as JSON text and read back here. Without a score, or when the text yields
    // nothing, the player gets an empty list.
    const Value metadata = score ? Engine::ReadJson(score->metadata).value : Value();
    return metadata.IsNone() ? Value(MakeList({})) : metadata;
}

HouseRunners::Level BackEnd::LevelOf(const Account& account) const {
    // The function returned keeps a reference to the account, so it must not outlive it; the
    // newcomer's value is copied.
    return [&account, newcomer = _content->GetDouble("newcomer")](DateTime day) {
        const double form = FormOn(account, day);
        // Three days after the account began, a newcomer's level is 1.4 * 1.4 * 1.4 = 2.744 times
        // the content's value. Days before the beginning count as 0, and growth stops at six days.
        // A form above 0 replaces all this.
        const double days = std::clamp((day - DateTime(account.since)).TotalHours() / 24.0, 0.0, 6.0);
        return form > 0.0 ? form : newcomer * std::pow(1.4, days);  // in his first week he gets better every day
    };
}
const std::vector<HouseRunners::Runner>& BackEnd::Rivals() const {
    // Static, because the method returns a reference that has to stay good after the call.
    static const std::vector<HouseRunners::Runner> nobody;
    return _rules.isForOnePlayer ? _house.All() : nobody;
}

std::vector<std::pair<std::string, const Account*>> BackEnd::Members(const Call& call, const std::string& key,
                                                                     const Membership& group) const {
    std::vector<std::pair<std::string, const Account*>> members;
    for (const auto& [user, account] : _accounts.byUser) {
        const Membership* const theirs = account.memberships.Find(key);
        // The id alone is not enough: the same competition joined for another day or week has
        // another start and is another group.
        const bool isMember = theirs && theirs->id == group.id && theirs->start == group.start;
        // Other accounts of the same computer are the player's own earlier ones.
        if (isMember && (!_rules.isForOnePlayer || user == call.user))
            members.emplace_back(user, &account);
    }
    return members;
}

BackEnd::Json BackEnd::SubmitScores(const Call& call) {
    // Scores count from the moment they arrive, and all those of one request share that moment.
    const DateTime now = DateTime::UtcNow();
    for (const Value& each : *call.body.GetList("scores")) {
        const Json told = each.Dict();
        if (!told)
            continue;
        const std::string id = told->GetString("tournamentId").value_or("");
        const auto metadata = told->GetList("metadata");
        Score score{now.Ticks(), told->GetInt64("matchmakingValue"), *Engine::WriteJson(Value(metadata))};
        // A daily challenge takes its value from the metadata entry whose key is "score", in place
        // of matchmakingValue; if there are several, the last one wins.
        if (id.starts_with("dailyChallenge_"))
            for (const Value& data : *metadata)
                if (const Json entry = data.Dict(); entry && entry->GetString("key") == "score")
                    score.value = entry->GetInt64("value");
        std::vector<Score>& scores = call.account.scores[id];
        // While a tournament's week runs, the week before it began less than 14 days ago, so
        // Tournament still finds every score that it compares. Only the list of this competition
        // is thinned out.
        std::erase_if(scores, [&now](const Score& old) { return old.at < now.AddDays(-14).Ticks(); });
        scores.push_back(std::move(score));
    }
    return MakeDict({});
}

BackEnd::Json BackEnd::JoinChallenge(const Call& call) {
    // From midnight to midnight where the player lives: that is when his next challenge begins.
    const DateTime today = DateTime::UtcNow().ToLocal().Date();
    const std::string id = call.body.GetString("challengeID").value_or("");
    // The second midnight is found in local time and then converted, rather than by adding 24
    // hours to the first in UTC. Joining again on the same day gives the same start and end, so it
    // does no harm to repeat it.
    call.account.memberships.Set(id, {id, today.ToUtc().Ticks(), today.AddDays(1).ToUtc().Ticks()});
    return Challenge(call, id);
}
BackEnd::Json BackEnd::Challenge(const Call& call, const std::string& id) {
    const DateTime now = DateTime::UtcNow();
    const Membership* const group = call.account.memberships.Find(id);
    // A challenge can't be read once its day is over: the player has to join again first.
    if (!group || group->start > now.Ticks() || group->end <= now.Ticks())
        throw Refusal{404, "No group yet"};

    const DateTime start(group->start), end(group->end);
    std::vector<Value> players;
    for (const auto& [user, account] : Members(call, id, *group))
        players.push_back(Player(user, MetadataOf(BestOf(*account, id, start, end))));
    for (const auto& runner : Rivals()) {
        // Counted up to now and not to the end of the day, so rivals' later runs don't show early.
        // Their score goes into the metadata as text, under the same key that SubmitScores looks
        // for.
        const std::int64_t best = HouseRunners::Between(runner, start, now, LevelOf(call.account)).best;
        players.push_back(
            Player(runner.id, MakeList({Entry("name", runner.name), Entry("score", std::to_string(best))})));
    }
    return MakeDict(
        {{"group",
          MakeDict({{"start", TimeText(start)}, {"end", TimeText(end)}, {"players", MakeList(std::move(players))}})}});
}

BackEnd::Json BackEnd::JoinTournament(const Call& call) {
    const DateTime monday = MondayOf(DateTime::UtcNow());
    const Membership* const group = call.account.memberships.Find(tournament);
    // Only a membership of this very week stands in the way; one from an earlier week is replaced.
    if (group && group->start == monday.Ticks())
        throw Refusal{409, "In a running group"};
    call.account.memberships.Set(
        tournament, {call.body.GetString("tournamentId").value_or(""), monday.Ticks(), monday.AddDays(7).Ticks()});
    return Tournament(call);
}
BackEnd::Json BackEnd::Tournament(const Call& call) {
    if (_rules.countsResults)
        throw Refusal{412, "Results are being counted"};
    const DateTime now = DateTime::UtcNow();
    const Membership* const group = call.account.memberships.Find(tournament);
    // Unlike in a challenge, the end is not checked: a finished week can be read until the player
    // joins the next one.
    if (!group || group->start > now.Ticks())
        throw Refusal{404, "No group yet"};

    const DateTime start(group->start), end(group->end), weekBefore = start.AddDays(-7);
    std::vector<Value> players;
    // Tournament players carry "scores" beside what Player gives them, with this week's best and
    // that of the week before.
    const auto add = [&players](Json player, std::int64_t current, std::int64_t past) {
        player->Set("scores", MakeDict({{"current", current}, {"past", past}}));
        players.push_back(std::move(player));
    };
    for (const auto& [user, account] : Members(call, tournament, *group)) {
        // Both weeks are looked up under the same tournament id. A week without a score counts as
        // 0, and the metadata shown is that of the current best.
        const Score* const current = BestOf(*account, group->id, start, end);
        const Score* const past = BestOf(*account, group->id, weekBefore, start);
        add(Player(user, MetadataOf(current)), current ? current->value : 0, past ? past->value : 0);
    }
    const auto level = LevelOf(call.account);
    // The smaller of now and end keeps a running week from showing runs to come, and a finished
    // one from growing any further.
    for (const auto& runner : Rivals())
        add(Player(runner.id, MakeList({Entry("name", runner.name)})),
            HouseRunners::Between(runner, start, std::min(now, end), level).best,
            HouseRunners::Between(runner, weekBefore, start, level).best);

    const Json brackets = _content->GetDict("brackets");
    return MakeDict({{"group", MakeDict({{"week", WeekOf(start)},
                                         {"start", TimeText(start)},
                                         {"end", TimeText(end)},
                                         {"tournamentId", group->id},
                                         {"currentTournamentId", group->id},
                                         {"brackets", MakeDict({{"past", brackets}, {"current", brackets}})},
                                         {"players", MakeList(std::move(players))}})}});
}

}  // namespace Server
