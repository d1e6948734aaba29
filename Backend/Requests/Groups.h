#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Records/RewardItemData.h"

namespace QARVO::Dunrail::Meta {

namespace Data {
struct TopRunBracketData;
}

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
    std::string FetchMyName() override { return MyNameAtFacebook(); }
    Engine::Task<void> FetchName() override;

    TournamentScoreSet scores;
    std::string CurrentBracket;
    std::string PastBracket;

    void SetCharacterId(std::string id) { SetData(CharacterKey, std::move(id)); }
    void SetBoardId(std::string id) { SetData(BoardKey, std::move(id)); }
    void SetMultiplier(int multiplier) { SetData(MultiplierKey, std::to_string(multiplier)); }
    int GetMultiplier() const { return static_cast<int>(GetNumber(MultiplierKey)); }  // 0: he has sent none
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

    /// Brackets are known by their ids; the lowest comes first. `end` is met with what the back end's clock
    /// says.
    void Initialize(std::vector<Data::TopRunBracketData>& bracketsData);
    bool HasExpired() const;
    Engine::TimeSpan TimeLeft() const;
    const std::vector<std::string>& SortedBracketIds() const { return sortedBracketIds; }
    std::int64_t GetCurrentBracketEntryCondition(std::string_view bracketId) const;
    std::int32_t GetCurrentBracketMaxUsers(std::string_view bracketId) const;  // 0: any number
    const std::vector<Data::RewardItemData>* TryGetBracketRewards(std::string_view bracketId) const;
    void ReevaluateBrackets();    // sorts the players, too: the best comes first
    void EvaluatePastBrackets();  // of the week before

    std::int32_t week = 0;
    Engine::DateTime start;
    Engine::DateTime end;
    std::string tournamentId;  // the country
    std::string currentTournamentId;
    TopRunBracketDefinitions brackets;
    std::vector<std::shared_ptr<TournamentMetaPlayer>> players;

    // Not sent by the back end.
    std::shared_ptr<TournamentMetaPlayer> Me;
    std::int32_t pastWeek = 0;
    Engine::OrderedMap<std::string, std::vector<Data::RewardItemData>> rewards;  // by bracket
    bool ShouldUpdateRemoteScore = false;
    std::vector<std::string> sortedBracketIds;
    std::vector<std::string> sortedPastBracketIds;
};

}  // namespace QARVO::Dunrail::Meta
