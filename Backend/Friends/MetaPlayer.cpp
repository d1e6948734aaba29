/*
 * Holds what is common to players on leaderboards and in competitions: metadata as pairs of texts,
 * accounts at sign-in providers, and names. GetName is the way in for names; it settles the
 * player's own name itself and leaves the others to the FetchName of their class. SocialIds is the
 * source for accounts and the map by provider is a cache made from it, so code that changes
 * SocialIds must call RefreshSocialIDMapping. The descriptions at the end name the fields that are
 * serialized.
 */
#include "Backend/Friends/MetaPlayer.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/Responses.h"
#include "Components/Json/JsonClassInfo.h"

#include <algorithm>
#include <charconv>

namespace QARVO::Dunrail::Meta {

using Components::Json::SerializedAsAttribute;

// The pointer leads into the Metadata vector and is good until an entry is added or removed.
const PlayerMetaData* BaseMetaPlayer::FindDataEntry(std::string_view key) const {
    const auto found = std::ranges::find(Metadata, key, &PlayerMetaData::key);
    return found == Metadata.end() ? nullptr : &*found;
}
PlayerMetaData& BaseMetaPlayer::GetOrCreateDataEntry(std::string_view key) {
    // The cast is sound because this method isn't const, so the entry found belongs to an object
    // that may be changed.
    if (const PlayerMetaData* const known = FindDataEntry(key))
        return const_cast<PlayerMetaData&>(*known);
    return Metadata.emplace_back(PlayerMetaData{std::string(key), ""});
}
void BaseMetaPlayer::SetData(std::string_view key, std::string value) {
    GetOrCreateDataEntry(key).value = std::move(value);
}
std::string BaseMetaPlayer::GetNameInMetaData() const {
    const PlayerMetaData* const entry = FindDataEntry(NameKey);
    return entry ? entry->value : "";
}
std::int64_t BaseMetaPlayer::GetNumber(std::string_view key) const {
    const PlayerMetaData* const entry = FindDataEntry(key);
    std::int64_t number = 0;
    if (entry) {
        const char* const end = entry->value.data() + entry->value.size();
        const auto [stopped, error] = std::from_chars(entry->value.data(), end, number);
        // The whole text has to be a number: "120" gives 120, while "12a" stops at the letter and
        // gives 0. An empty text or a number too large for 64 bits is an error and gives 0 as
        // well.
        if (error != std::errc() || stopped != end)
            return 0;
    }
    return number;
}

Engine::Task<std::shared_ptr<MetaPlayer>> MetaPlayer::GetName() {
    // Keeps the player alive while his name is fetched. He must already be held by a shared_ptr,
    // or this throws.
    const auto self = shared_from_this();
    if (IsMe) {
        const std::string name = FetchMyName();
        Name = name.empty() ? LocalizationHelper::GetString(MeKey)
                            : Engine::Format(LocalizationHelper::GetString(MeFormattedKey), name);
    } else {
        co_await FetchName();
    }
    co_return self;
}
Engine::Task<std::string> MetaPlayer::GetSocialName() {
    return AppManagers::Auth().SocialIntegration().GetUserName(MappedSocialIDs());
}

// The reference must not be kept across a refresh, which destroys the old map and makes a new one.
const MetaPlayer::SocialIDMap& MetaPlayer::MappedSocialIDs() {
    if (!_mappedSocialIDs)
        RefreshSocialIDMapping();
    return *_mappedSocialIDs;
}
void MetaPlayer::RefreshSocialIDMapping() {
    _mappedSocialIDs.emplace();
    for (const MetaPlayerSocialID& socialId : SocialIds)
        _mappedSocialIDs->Set(ToAuthProvider(socialId.provider).ID(), socialId.id);
}
void MetaPlayer::RemoveSocialProvider(const AuthProvider& provider) {
    std::erase_if(SocialIds, [&provider](const MetaPlayerSocialID& socialId) {
        return ToAuthProvider(socialId.provider) == provider;
    });
    // Without this, a map made earlier would still list the account that was just removed.
    RefreshSocialIDMapping();
}

std::string MetaPlayer::MyNameAtFacebook() {
    return AppManagers::Auth().SocialIntegration().GetLocalProviderName(AuthProvider::Facebook);
}

// SocialIds hold the legacy ids, so the provider is converted before comparing.
static bool HasAccountAt(const MetaPlayer& player, const Auth::Meta::AuthProvider& provider) {
    return std::ranges::count(player.SocialIds, ToLegacySocialProviderId(provider), &MetaPlayerSocialID::provider) > 0;
}
bool MetaPlayer::IsStillConnectedToFacebook() const {
    return HasAccountAt(*this, AuthProvider::Facebook) &&
           AppManagers::Auth().IsConnectedToProvider(AuthProvider::Facebook);
}
bool MetaPlayer::IsStillConnectedToAnySocialProvider() const {
    const AuthManager& auth = AppManagers::Auth();
    // Both sides must meet at the same provider: an account of his at one and a connection of the
    // player at another don't count.
    return std::ranges::any_of(auth.SocialIntegration().GetAllowedProviders(), [&](const SocialProvider* provider) {
        return HasAccountAt(*this, provider->ID()) && auth.IsConnectedToProvider(*provider);
    });
}

Engine::Task<void> FriendMetaPlayer::FetchName() {
    // A name that is already there, such as one from SetDummyName, is kept. If the services give
    // none, the next call asks again.
    if (Name.empty())
        Name = co_await GetSocialName();
}
// Overwrites both numbers even when the metrics lack one of them, which is why
// UpdateFriendsMetrics checks separately whether a run count came. LastClaimedRuns is left to its
// caller.
void FriendMetaPlayer::SetMetrics(const FriendMetrics& metrics) {
    Highscore = metrics.TryGetMetric(Metric::Highscore);
    Runs = static_cast<std::int32_t>(metrics.TryGetMetric(Metric::NumOfRuns));
}

void Describe(Engine::TypeBuilder<MetaPlayerSocialID>& type) {
    type.Field<&MetaPlayerSocialID::provider>().Field<&MetaPlayerSocialID::id>();
}
void Describe(Engine::TypeBuilder<BaseMetaPlayer>& type) {
    type.Field<&BaseMetaPlayer::SocialIds>(SerializedAsAttribute("socialIds"))
        .Field<&BaseMetaPlayer::Metadata>(SerializedAsAttribute("metadata"));
}
void Describe(Engine::TypeBuilder<MetaPlayer>& type) { type.Base<BaseMetaPlayer>().Field<&MetaPlayer::uid>(); }
// Adds no field of its own: score and runs come from the metrics, not from the list of friends.
void Describe(Engine::TypeBuilder<FriendMetaPlayer>& type) { type.Base<MetaPlayer>(); }
static const Engine::Described<MetaPlayerSocialID> metaPlayerSocialID;
static const Engine::Described<BaseMetaPlayer> baseMetaPlayer;
static const Engine::Described<MetaPlayer> metaPlayer;
static const Engine::Described<FriendMetaPlayer> friendMetaPlayer;

}  // namespace QARVO::Dunrail::Meta
