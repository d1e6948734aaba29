#include "Backend/Requests/Groups.h"

#include "Components/Json/JsonClassInfo.h"

namespace QARVO::Dunrail::Meta {

static std::string SentName(const MetaPlayer& player) {
    const PlayerMetaData* const name = player.FindDataEntry(MetaPlayer::NameKey);
    return name ? name->value : "";
}

void ChallengeMetaPlayer::SetScore(std::int64_t score) {
    MetaPlayer::SetScore(score);
    Score = score;
}
Engine::Task<void> ChallengeMetaPlayer::FetchName() {
    Name = SentName(*this);
    co_return;
}
Engine::Task<void> TournamentMetaPlayer::FetchName() {
    Name = SentName(*this);
    co_return;
}

std::shared_ptr<const TournamentMetaPlayer> TopRunGroup::GetNextMilestone(std::int64_t runScore) const {
    std::shared_ptr<const TournamentMetaPlayer> next;
    for (const auto& player : players)
        if (player != Me && player->scores.current > runScore &&
            (!next || player->scores.current < next->scores.current))
            next = player;
    return next;
}

void Describe(Engine::TypeBuilder<ChallengeMetaPlayer>& type) {
    type.Base<MetaPlayer>().Field("MatchmakingValue", &ChallengeMetaPlayer::MatchmakingValue,
                                  Components::Json::SerializedAsAttribute("matchmakingValue"));
}
void Describe(Engine::TypeBuilder<ChallengeGroup>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field("Start", &ChallengeGroup::Start, SerializedAsAttribute("start"))
        .Field("End", &ChallengeGroup::End, SerializedAsAttribute("end"))
        .Field("Players", &ChallengeGroup::Players, SerializedAsAttribute("players"));
}
void Describe(Engine::TypeBuilder<TournamentScoreSet>& type) {
    type.Field("current", &TournamentScoreSet::current).Field("past", &TournamentScoreSet::past);
}
void Describe(Engine::TypeBuilder<TournamentMetaPlayer>& type) {
    type.Base<MetaPlayer>().Field("scores", &TournamentMetaPlayer::scores);
}
void Describe(Engine::TypeBuilder<TopRunMatchmakingRules>& type) {
    type.Field("bracketMaxUsers", &TopRunMatchmakingRules::bracketMaxUsers);
}
void Describe(Engine::TypeBuilder<TopRunTournamentDefinition>& type) {
    type.Field("matchmaking", &TopRunTournamentDefinition::matchmaking)
        .Field("bounds", &TopRunTournamentDefinition::bounds);
}
void Describe(Engine::TypeBuilder<TopRunBracketDefinitions>& type) {
    type.Field("past", &TopRunBracketDefinitions::past).Field("current", &TopRunBracketDefinitions::current);
}
void Describe(Engine::TypeBuilder<TopRunGroup>& type) {
    type.Field("week", &TopRunGroup::week)
        .Field("start", &TopRunGroup::start)
        .Field("end", &TopRunGroup::end)
        .Field("tournamentId", &TopRunGroup::tournamentId)
        .Field("currentTournamentId", &TopRunGroup::currentTournamentId)
        .Field("brackets", &TopRunGroup::brackets)
        .Field("players", &TopRunGroup::players);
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
