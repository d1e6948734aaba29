/*
 * Holds the player's entry in a tournament: countries, scores and friends' run counts. SetScore
 * only raises the current score, Reset turns it into the previous one, and SwapCountry does the
 * like for countries; the two are separate calls. Changes go through Set or end in NotifyChanges,
 * and Describe lists the fields by name.
 */
#include "Profile/Models/TopRunModel.h"

namespace QARVO::Dunrail::Meta {

void TopRunModel::SetScore(std::int64_t score) {
    if (score > CurrentScore)
        Set(CurrentScore, score);
}
void TopRunModel::Reset() {
    // A second call in a row would replace the kept result: 1200 becomes the previous score, then
    // the 0 left behind takes its place. StartDate is emptied without being copied, so read it
    // first if SetPreviousScoreWeek needs it.
    PreviousScore = CurrentScore;
    CurrentScore = 0;
    CurrentTopScoreMetadata.clear();
    Set(StartDate, {});
}
void TopRunModel::SetNextCountry(const std::string& country) {
    Set(NextCountry, NextCountry == country ? "" : country);
}
void TopRunModel::ReplaceCountry(std::string country) {
    NextCountry.clear();
    Set(CurrentCountry, std::move(country));
}
void TopRunModel::SwapCountry() {
    // With NL current and BE chosen, NL becomes previous and BE current. Without a choice, NL ends
    // up as both.
    if (!CurrentCountry.empty())
        PreviousCountry = CurrentCountry;
    if (!NextCountry.empty())
        CurrentCountry = std::exchange(NextCountry, {});
    NotifyChanges();
}
int TopRunModel::GetFriendRuns(const std::string& userId) const {
    const int* const runs = FriendRuns.Find(userId);
    return runs ? *runs : 0;
}
void TopRunModel::SetFriendRun(const std::string& userId, int runs) {
    FriendRuns.Set(userId, runs);
    NotifyChanges();
}

void Describe(Engine::TypeBuilder<PlayerMetaData>& type) {
    type.Field<&PlayerMetaData::key>().Field<&PlayerMetaData::value>();
}
void Describe(Engine::TypeBuilder<TopRunModel>& type) {
    type.Base<ModelBase>()
        .Field("hasUnclaimedReward", &TopRunModel::HasUnclaimedReward)
        .Field("currentCountry", &TopRunModel::CurrentCountry)
        .Field("nextCountry", &TopRunModel::NextCountry)
        .Field("previousCountry", &TopRunModel::PreviousCountry)
        .Field("currentScore", &TopRunModel::CurrentScore)
        .Field("previousScore", &TopRunModel::PreviousScore)
        .Field("previousScoreWeek", &TopRunModel::PreviousScoreWeek)
        .Field("previousStartDate", &TopRunModel::PreviousStartDate)
        .Field("startDate", &TopRunModel::StartDate)
        .Field("friendRuns", &TopRunModel::FriendRuns)
        .Field("previousRank", &TopRunModel::PreviousRank)
        .Field("previousBracket", &TopRunModel::PreviousBracket)
        .Field("currentTopScoreMetadata", &TopRunModel::CurrentTopScoreMetadata);
}
static const Engine::Described<PlayerMetaData> playerMetaData;
static const Engine::Described<TopRunModel> topRunModel;

}  // namespace QARVO::Dunrail::Meta
