/*
 * Describes how game data fills the records of the weekly tournament and of the leaderboards.
 * Brackets with their rewards sit inside rules, which sit inside the tournament's record; the
 * leaderboards are a separate record with their own entries.
 */
#include "GameData/Records/Tournaments.h"

#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

// sortingOrder may be left out and is then 0, so brackets without it share one rank.
static void Describe(Engine::TypeBuilder<TopRunBracketData>& type) {
    type.Field("bracket", &TopRunBracketData::Bracket, Required)
        .Field("name", &TopRunBracketData::Name, Required)
        .Field("sortingOrder", &TopRunBracketData::SortingOrder)
        .Field("rewards", &TopRunBracketData::Rewards, Required);
}
static const Engine::Described<TopRunBracketData> topRunBracketData;

static void Describe(Engine::TypeBuilder<TopRunRulesData>& type) {
    // One bracket isn't enough: the list needs two or more.
    type.Field("brackets", &TopRunRulesData::Brackets, Required, Components::JsonValidator::ArrayMinItemsAttribute(2));
}
static const Engine::Described<TopRunRulesData> topRunRulesData;

// An update frequency of 0 is out of range, so there is at least a second between updates. The
// field's default of 900 doesn't spare data from giving a value, as the key is required.
static void Describe(Engine::TypeBuilder<TopRunData>& type) {
    type.Field("updateFrequency", &TopRunData::UpdateFrequency, Required, AtLeast(1))
        .Field("countries", &TopRunData::Countries, Required, NotEmpty)
        .Field("rules", &TopRunData::Rules, Required);
}
static const Engine::Described<TopRunData> topRunData;

static void Describe(Engine::TypeBuilder<LeaderboardEntryData>& type) {
    type.Field("name", &LeaderboardEntryData::Name).Field("score", &LeaderboardEntryData::Score, AtLeast(0));
}
static const Engine::Described<LeaderboardEntryData> leaderboardEntryData;

// The fields start at 0, which lies below the minimum of 1, so usable numbers have to come from
// data.
static void Describe(Engine::TypeBuilder<LeaderboardsData>& type) {
    type.Field("updateFrequency", &LeaderboardsData::UpdateFrequency, Required, AtLeast(1))
        .Field("friendRunsNeeded", &LeaderboardsData::FriendRunsNeeded, Required, AtLeast(1))
        .Field("defaultLeaderboards", &LeaderboardsData::DefaultLeaderboards, Required, NotEmpty);
}
static const Engine::Described<LeaderboardsData> leaderboardsData;

}  // namespace QARVO::Dunrail::Meta::Data
