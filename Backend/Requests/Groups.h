#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Engine/Platform/DateTime.h"

namespace QARVO::Dunrail::Meta {

struct ChallengeMetaPlayer final : MetaPlayer {
    void SetScore(std::int64_t score) override;
    Engine::Task<void> FetchName() override;  // the one that he chose to send
    void CacheScore() { Score = GetScore(); }

    std::int32_t MatchmakingValue = 0;
    std::int64_t Score = 0;  // from the metadata
};

/// The players who compete for a day.
struct ChallengeGroup {
    Engine::DateTime Start;
    Engine::DateTime End;
    std::vector<std::shared_ptr<ChallengeMetaPlayer>> Players;

    // Not sent by the back end.
    std::shared_ptr<ChallengeMetaPlayer> Me;
};

struct TournamentScoreSet {
    std::int64_t current = 0;
    std::int64_t past = 0;  // of the week before
};
struct TournamentMetaPlayer final : MetaPlayer {
    Engine::Task<void> FetchName() override;

    TournamentScoreSet scores;
    std::string CurrentBracket;
    std::string PastBracket;
};

struct TopRunMatchmakingRules {
    Engine::OrderedMap<std::string, std::int32_t> bracketMaxUsers;  // 0: any number
};
struct TopRunTournamentDefinition {
    TopRunMatchmakingRules matchmaking;
    Engine::OrderedMap<std::string, std::int64_t> bounds;  // the score at which each bracket ends
};
struct TopRunBracketDefinitions {
    TopRunTournamentDefinition past;
    TopRunTournamentDefinition current;
};

/// The players who compete for a week.
struct TopRunGroup {
    /// Who is next above that score, the player himself left out; none when nobody is.
    std::shared_ptr<const TournamentMetaPlayer> GetNextMilestone(std::int64_t runScore) const;
    std::int64_t MyScore() const { return Me ? Me->scores.current : 0; }

    std::int32_t week = 0;
    Engine::DateTime start;
    Engine::DateTime end;
    std::string tournamentId;  // the country
    std::string currentTournamentId;
    TopRunBracketDefinitions brackets;
    std::vector<std::shared_ptr<TournamentMetaPlayer>> players;

    // Not sent by the back end.
    std::shared_ptr<TournamentMetaPlayer> Me;
};

}  // namespace QARVO::Dunrail::Meta
