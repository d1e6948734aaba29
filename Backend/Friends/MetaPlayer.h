#pragma once

#include "Backend/Accounts/AuthProvider.h"
#include "Engine/OrderedMap.h"
#include "Engine/Task.h"
#include "Profile/Models/PlayerMetaData.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail::Meta {

struct FriendMetrics;

/// Somebody's account at a sign-in provider.
struct MetaPlayerSocialID {
    SocialProviderID provider = SocialProviderID::None;
    std::string id;
};
void Describe(Engine::TypeBuilder<MetaPlayerSocialID>& type);

/// What the back end keeps of somebody who plays.
struct BaseMetaPlayer {
    static constexpr const char* NameKey = "name";
    static constexpr const char* ScoreKey = "score";

    virtual ~BaseMetaPlayer() = default;
    virtual void SetScore(std::int64_t score) { SetData(ScoreKey, std::to_string(score)); }

    const PlayerMetaData* FindDataEntry(std::string_view key) const;
    PlayerMetaData& GetOrCreateDataEntry(std::string_view key);
    void SetData(std::string_view key, std::string value);
    void SetNameInMetaData(std::string name) { SetData(NameKey, std::move(name)); }
    std::string GetNameInMetaData() const;  // as he wrote it; may be empty

    std::int64_t GetNumber(std::string_view key) const;  // 0 when it isn't there, or isn't a number
    /// What the metadata say. Friends and rivals have none there: their scores are fields of their classes.
    std::int64_t GetScore() const { return GetNumber(ScoreKey); }

    std::vector<MetaPlayerSocialID> SocialIds;
    std::vector<PlayerMetaData> Metadata;
};
void Describe(Engine::TypeBuilder<BaseMetaPlayer>& type);

/// Somebody on a leaderboard, in a tournament or in a challenge.
///
/// Lists of players are replaced while somebody still asks for a name: so all hold them by shared_ptr.
struct MetaPlayer : BaseMetaPlayer, std::enable_shared_from_this<MetaPlayer> {
    using AuthProvider = Auth::Meta::AuthProvider;
    using SocialIDMap = Engine::OrderedMap<std::string, std::string>;  // provider to user id

    static constexpr const char* CharacterKey = "character";
    static constexpr const char* BoardKey = "board";
    static constexpr const char* MultiplierKey = "multiplier";
    static constexpr const char* MeKey = "ui.common.me";
    static constexpr const char* MeFormattedKey = "ui.common.leaderboardMe";

    /// Sets Name, in the player's language when it is he, and gives the player himself.
    Engine::Task<std::shared_ptr<MetaPlayer>> GetName();
    Engine::Task<std::string> GetSocialName();  // as the sign-in services know him

    const SocialIDMap& MappedSocialIDs();
    void RefreshSocialIDMapping();
    void RemoveSocialProvider(const AuthProvider& provider);
    bool IsStillConnectedToFacebook() const;  // both he and the player here
    bool IsStillConnectedToAnySocialProvider() const;

    virtual std::string FetchMyName() { return ""; }
    virtual Engine::Task<void> FetchName() = 0;  // sets Name
    virtual void ReleaseImage() {}

    std::string uid;

    // Not sent to the back end.
    std::string Name;
    bool IsMe = false;
    std::int32_t FallbackProfileImageIndex = 0;  // among the pictures for those who have none

protected:
    static std::string MyNameAtFacebook();  // "" when the player isn't connected

private:
    std::optional<SocialIDMap> _mappedSocialIDs;  // made on first use
};
void Describe(Engine::TypeBuilder<MetaPlayer>& type);

struct LeaderboardMetaPlayer : MetaPlayer {
    std::int64_t Highscore = 0;
};

struct FriendMetaPlayer final : LeaderboardMetaPlayer {
    std::string FetchMyName() override { return MyNameAtFacebook(); }
    Engine::Task<void> FetchName() override;
    void SetDummyName(std::string name) { Name = std::move(name); }

    void SetMetrics(const FriendMetrics& metrics);
    std::int64_t RunsSinceLastCollect() const { return Runs - LastClaimedRuns; }
    bool IsReadyToCollect(int runsNeeded) const { return !IsMe && RunsSinceLastCollect() >= runsNeeded; }

    std::int32_t Runs = 0;
    std::int64_t LastClaimedRuns = 0;  // at the player's last collection from this friend
};
void Describe(Engine::TypeBuilder<FriendMetaPlayer>& type);

/// A made-up row, as long as there are no friends.
struct DefaultLeaderboardMetaPlayer final : LeaderboardMetaPlayer {
    Engine::Task<void> FetchName() override { co_return; }
};

}  // namespace QARVO::Dunrail::Meta
