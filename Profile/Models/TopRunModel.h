#pragma once

#include "Engine/OrderedMap.h"
#include "Profile/ModelBase.h"
#include "Profile/Models/PlayerMetaData.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// How the player stands in the tournament of the week.
class TopRunModel final : public ModelBase {
public:
    bool HasUnclaimedReward = false;
    std::string CurrentCountry;
    std::string NextCountry;  // chosen for the next tournament
    std::string PreviousCountry;
    std::int64_t CurrentScore = 0;
    std::int64_t PreviousScore = 0;
    int PreviousScoreWeek = 0;
    Engine::DateTime PreviousStartDate;  // of that week; earlier releases only kept its number
    Engine::DateTime StartDate;
    Engine::OrderedMap<std::string, int> FriendRuns;  // by user id
    int PreviousRank = 0;
    std::string PreviousBracket;
    std::vector<PlayerMetaData> CurrentTopScoreMetadata;

    std::string_view Identifier() const override { return "topRun"; }

    void SetScore(std::int64_t score);  // keeps the higher one
    void Reset();                       // a new tournament begins
    void ResetPreviousScore() { Set(PreviousScore, 0); }
    void SetNextCountry(const std::string& country);  // the same one again takes it back
    void ReplaceCountry(std::string country);
    void SwapCountry();  // the chosen one comes into force
    int GetFriendRuns(const std::string& userId) const;
    void SetFriendRun(const std::string& userId, int runs);

    void SetStartDate(Engine::DateTime date) { Set(StartDate, date); }
    void SetHasUnclaimedReward(bool value) { Set(HasUnclaimedReward, value); }
    void SetCurrentTopScoreMetadata(std::vector<PlayerMetaData> metadata) {
        Set(CurrentTopScoreMetadata, std::move(metadata));
    }
    void SetPreviousBracket(std::string bracket) { Set(PreviousBracket, std::move(bracket)); }
    void SetPreviousRank(int rank) { Set(PreviousRank, rank); }
    void SetPreviousScoreWeek(int week, Engine::DateTime start) {
        PreviousStartDate = start;
        Set(PreviousScoreWeek, week);
    }
};
void Describe(Engine::TypeBuilder<TopRunModel>& type);

}  // namespace QARVO::Dunrail::Meta
