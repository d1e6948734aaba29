// How the players of a tournament's group share out its brackets.

#include "App/AppCore.h"
#include "Backend/Requests/Groups.h"
#include "GameData/Records/Tournaments.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Player = std::shared_ptr<TournamentMetaPlayer>;
using Ids = std::vector<std::string>;

// At the very moment of the end the group still counts as running. The clock is the server's.
bool TopRunGroup::HasExpired() const { return AppCore::Time().ServerTime() > end; }
// Turns negative once the end has passed.
Engine::TimeSpan TopRunGroup::TimeLeft() const { return end - AppCore::Time().ServerTime(); }

// Fills the sorted id lists that entry conditions and evaluation rely on, so it has to run before
// them. The caller's list is itself put in order, lowest bracket first.
void TopRunGroup::Initialize(std::vector<Data::TopRunBracketData>& bracketsData) {
    std::ranges::stable_sort(bracketsData, {}, &Data::TopRunBracketData::SortingOrder);
    const auto initialize = [&bracketsData](TopRunTournamentDefinition& definition, Ids& sorted) {
        // A bracket that has a user limit but no bound gets the bound 0; without it the loop below
        // would leave it out.
        for (const auto& [id, maxUsers] : definition.matchmaking.bracketMaxUsers)
            if (!definition.bounds.Find(id))
                definition.bounds.Set(id, 0);
        // Lets Initialize run again without doubling the ids.
        sorted.clear();
        for (const Data::TopRunBracketData& bracket : bracketsData)
            if (definition.bounds.Find(bracket.Bracket))
                sorted.push_back(bracket.Bracket);
    };
    initialize(brackets.past, sortedPastBracketIds);
    initialize(brackets.current, sortedBracketIds);
}

static std::int64_t Bound(const TopRunTournamentDefinition& definition, std::string_view id) {
    const std::int64_t* const bound = definition.bounds.Find(id);
    return bound ? *bound : 0;
}
// A bound is the upper end of its bracket, so entry takes the bound of the one below. With bounds
// A 100, B 500 and C 900, C asks for 500, B for 100 and A for 0. An unknown id or a bound of 0
// asks for 0, too.
static std::int64_t EntryCondition(const TopRunTournamentDefinition& definition, const Ids& sorted,
                                   std::string_view id) {
    const auto at = std::ranges::find(sorted, id);
    return at == sorted.end() || at == sorted.begin() || Bound(definition, id) == 0 ? 0 : Bound(definition, *(at - 1));
}
// Evaluation takes 0 as no limit.
static std::int32_t MaxUsers(const TopRunTournamentDefinition& definition, std::string_view id) {
    const std::int32_t* const users = definition.matchmaking.bracketMaxUsers.Find(id);
    return users ? *users : 0;
}
std::int64_t TopRunGroup::GetCurrentBracketEntryCondition(std::string_view bracketId) const {
    return EntryCondition(brackets.current, sortedBracketIds, bracketId);
}
std::int32_t TopRunGroup::GetCurrentBracketMaxUsers(std::string_view bracketId) const {
    return MaxUsers(brackets.current, bracketId);
}
// Null when the bracket has no rewards. The list stays the group's own.
const std::vector<Data::RewardItemData>* TopRunGroup::TryGetBracketRewards(std::string_view bracketId) const {
    return rewards.Find(bracketId);
}

/// From the top: nobody gets a higher bracket than who is better, and who finds one full goes lower.
static void EvaluateBrackets(const std::vector<Player>& players, const Ids& sorted,
                             const TopRunTournamentDefinition& definition, std::int64_t TournamentScoreSet::* score,
                             std::string TournamentMetaPlayer::* bracket) {
    // Expects players sorted best first. Say A has bound 100, and B above it has bound 500 and
    // room for one. Scores 300, 200 and 50 then give B, A and A: the second finds B full, and the
    // third starts the search at A.
    auto highest = static_cast<int>(sorted.size()) - 1;
    int inHighest = 0;
    for (const Player& player : players) {
        const std::int64_t points = player->scores.*score;
        (*player).*bracket = "";
        // The count belongs to the bracket at highest. Each step down sets it to 0, as nobody has
        // been placed lower yet.
        int count = inHighest;
        inHighest = 0;
        for (int i = highest; i >= 0; --i, count = 0) {
            const std::string& id = sorted[i];
            const std::int32_t maxUsers = MaxUsers(definition, id);
            // Without points just the lowest bracket is open.
            if ((points <= 0 && i != 0) || points < EntryCondition(definition, sorted, id) ||
                (maxUsers != 0 && count >= maxUsers))
                continue;
            (*player).*bracket = id;
            highest = i;
            inHighest = count + 1;
            break;
        }
    }
}
// Equal scores keep their earlier order, which decides who gets the last place in a bracket.
static void SortByScore(std::vector<Player>& players, std::int64_t TournamentScoreSet::* score) {
    std::ranges::stable_sort(players, std::greater(), [score](const Player& player) { return player->scores.*score; });
}
// Leaves the group's own player list sorted by current score.
void TopRunGroup::ReevaluateBrackets() {
    SortByScore(players, &TournamentScoreSet::current);
    EvaluateBrackets(players, sortedBracketIds, brackets.current, &TournamentScoreSet::current,
                     &TournamentMetaPlayer::CurrentBracket);
}
void TopRunGroup::EvaluatePastBrackets() {
    // Sorts a copy, so the group's list keeps its order. The pointers are shared, so the past
    // brackets still reach the same players.
    std::vector<Player> byPastScore = players;
    SortByScore(byPastScore, &TournamentScoreSet::past);
    EvaluateBrackets(byPastScore, sortedPastBracketIds, brackets.past, &TournamentScoreSet::past,
                     &TournamentMetaPlayer::PastBracket);
}

}  // namespace QARVO::Dunrail::Meta
