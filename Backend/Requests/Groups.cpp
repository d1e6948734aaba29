/*
 * Gives the groups of the daily challenge and the weekly tournament their small behaviours, and
 * describes their records field by field for the JSON code. Members that a description leaves out
 * are those the game fills in for itself, such as Me. Score and Name are copies of what the
 * metadata holds, so the methods here bring them up to date.
 */
#include "Backend/Requests/Groups.h"

#include "Components/Json/JsonClassInfo.h"

namespace QARVO::Dunrail::Meta {

// Both places are written, so that Score agrees with the metadata without a call to CacheScore.
void ChallengeMetaPlayer::SetScore(std::int64_t score) {
    MetaPlayer::SetScore(score);
    Score = score;
}
// Nothing is awaited; the co_return makes this a coroutine, as the interface wants a task.
Engine::Task<void> ChallengeMetaPlayer::FetchName() {
    Name = GetNameInMetaData();
    co_return;
}
Engine::Task<void> TournamentMetaPlayer::FetchName() {
    Name = GetNameInMetaData();
    co_return;
}

// Keeps the lowest score that is still above runScore, so the list needn't be sorted. For 500 and
// players with 900, 500 and 700 it takes 900, passes over 500 because equal isn't above, and ends
// with 700. Of two equal scores the first in the list stays. Me is compared by pointer, so it has
// to be the very object in the list, not a copy. Entries must not be null.
std::shared_ptr<const TournamentMetaPlayer> TopRunGroup::GetNextMilestone(std::int64_t runScore) const {
    std::shared_ptr<const TournamentMetaPlayer> next;
    for (const auto& player : players)
        if (player != Me && player->scores.current > runScore &&
            (!next || player->scores.current < next->scores.current))
            next = player;
    return next;
}

// Score isn't described: it is derived from the metadata.
void Describe(Engine::TypeBuilder<ChallengeMetaPlayer>& type) {
    type.Base<MetaPlayer>().Field<&ChallengeMetaPlayer::MatchmakingValue>(
        Components::Json::SerializedAsAttribute("matchmakingValue"));
}
void Describe(Engine::TypeBuilder<ChallengeGroup>& type) {
    using Components::Json::SerializedAsAttribute;
    // The members begin with capitals and the JSON names don't, so each name is given explicitly.
    type.Field<&ChallengeGroup::Start>(SerializedAsAttribute("start"))
        .Field<&ChallengeGroup::End>(SerializedAsAttribute("end"))
        .Field<&ChallengeGroup::Players>(SerializedAsAttribute("players"));
}
void Describe(Engine::TypeBuilder<TournamentScoreSet>& type) {
    type.Field<&TournamentScoreSet::current>().Field<&TournamentScoreSet::past>();
}
// CurrentBracket and PastBracket are left out, so they aren't part of the described record.
void Describe(Engine::TypeBuilder<TournamentMetaPlayer>& type) {
    type.Base<MetaPlayer>().Field<&TournamentMetaPlayer::scores>();
}
void Describe(Engine::TypeBuilder<TopRunMatchmakingRules>& type) {
    type.Field<&TopRunMatchmakingRules::bracketMaxUsers>();
}
void Describe(Engine::TypeBuilder<TopRunTournamentDefinition>& type) {
    type.Field<&TopRunTournamentDefinition::matchmaking>().Field<&TopRunTournamentDefinition::bounds>();
}
void Describe(Engine::TypeBuilder<TopRunBracketDefinitions>& type) {
    type.Field<&TopRunBracketDefinitions::past>().Field<&TopRunBracketDefinitions::current>();
}
// Only the upper part of the class is described. Me, pastWeek, rewards, the update flag and the
// sorted ids stay out.
void Describe(Engine::TypeBuilder<TopRunGroup>& type) {
    type.Field<&TopRunGroup::week>()
        .Field<&TopRunGroup::start>()
        .Field<&TopRunGroup::end>()
        .Field<&TopRunGroup::tournamentId>()
        .Field<&TopRunGroup::currentTournamentId>()
        .Field<&TopRunGroup::brackets>()
        .Field<&TopRunGroup::players>();
}
static const Engine::Described<ChallengeMetaPlayer> challengeMetaPlayer;
static const Engine::Described<ChallengeGroup> challengeGroup;
static const Engine::Described<TournamentScoreSet> tournamentScoreSet;
static const Engine::Described<TournamentMetaPlayer> tournamentMetaPlayer;
static const Engine::Described<TopRunMatchmakingRules> topRunMatchmakingRules;
static const Engine::Described<TopRunTournamentDefinition> topRunTournamentDefinition;
static const Engine::Described<TopRunBracketDefinitions> topRunBracketDefinitions;
static const Engine::Described<TopRunGroup> topRunGroup;

}  // namespace QARVO::Dunrail::Meta
