#include "Backend/Friends/MetaPlayer.h"

#include "Backend/Requests/Responses.h"
#include "Components/Json/JsonClassInfo.h"

#include <charconv>

namespace QARVO::Dunrail::Meta {

using Components::Json::SerializedAsAttribute;

const PlayerMetaData* BaseMetaPlayer::FindDataEntry(std::string_view key) const {
    const auto found = std::ranges::find(Metadata, key, &PlayerMetaData::key);
    return found == Metadata.end() ? nullptr : &*found;
}
PlayerMetaData& BaseMetaPlayer::GetOrCreateDataEntry(std::string_view key) {
    if (const PlayerMetaData* const known = FindDataEntry(key))
        return const_cast<PlayerMetaData&>(*known);
    return Metadata.emplace_back(PlayerMetaData{std::string(key), ""});
}
void BaseMetaPlayer::SetData(std::string_view key, std::string value) {
    GetOrCreateDataEntry(key).value = std::move(value);
}
std::int64_t BaseMetaPlayer::GetScore() const {
    const PlayerMetaData* const entry = FindDataEntry(ScoreKey);
    std::int64_t score = 0;
    if (entry) {
        const char* const end = entry->value.data() + entry->value.size();
        const auto [stopped, error] = std::from_chars(entry->value.data(), end, score);
        if (error != std::errc() || stopped != end)
            return 0;
    }
    return score;
}

Engine::Task<void> FriendMetaPlayer::FetchName() { co_return; }
void FriendMetaPlayer::SetMetrics(const FriendMetrics& metrics) {
    Highscore = metrics.TryGetMetric(Metric::Highscore);
    Runs = static_cast<std::int32_t>(metrics.TryGetMetric(Metric::NumOfRuns));
}

void Describe(Engine::TypeBuilder<MetaPlayerSocialID>& type) {
    type.Field("provider", &MetaPlayerSocialID::provider).Field("id", &MetaPlayerSocialID::id);
}
void Describe(Engine::TypeBuilder<BaseMetaPlayer>& type) {
    type.Field("SocialIds", &BaseMetaPlayer::SocialIds, SerializedAsAttribute("socialIds"))
        .Field("Metadata", &BaseMetaPlayer::Metadata, SerializedAsAttribute("metadata"));
}
void Describe(Engine::TypeBuilder<MetaPlayer>& type) {
    type.Base<BaseMetaPlayer>().Field("uid", &MetaPlayer::uid);
}
void Describe(Engine::TypeBuilder<FriendMetaPlayer>& type) { type.Base<MetaPlayer>(); }
static const Engine::Described<MetaPlayerSocialID> metaPlayerSocialID;
static const Engine::Described<BaseMetaPlayer> baseMetaPlayer;
static const Engine::Described<MetaPlayer> metaPlayer;
static const Engine::Described<FriendMetaPlayer> friendMetaPlayer;

}  // namespace QARVO::Dunrail::Meta
