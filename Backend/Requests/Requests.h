/*
 * Holds what the game sends to the back end, as plain records with a default for each number and
 * enum. Most are filled field by field. A mail request can be made from a letter, friend queries
 * come in portions from GenerateRequests, and metrics are gathered with AddMetric.
 */
#pragma once

#include "Backend/Requests/Responses.h"

namespace QARVO::Dunrail::Meta {

struct CreateChallengeGroupRequest {
    std::int32_t MatchMakingStartValue = 0;
    // None is kept apart from an empty hash.
    std::optional<std::string> GamedataHash;
    std::string ChallengeID;
    std::string MatchmakingId;
};
struct ChallengeScore final : BaseMetaPlayer {
    std::string TournamentId;
    std::int64_t MatchmakingValue = 0;
};
struct SubmitChallengeScoresRequest {
    std::vector<ChallengeScore> Scores;
};

struct BefriendPlayersRequest {
    std::vector<std::string> ids;  // of the players at the provider
    SocialProviderID provider = SocialProviderID::None;
};
struct SocialProviderRequest {
    SocialProviderID provider = SocialProviderID::None;
};
struct SocialIDRequest final : SocialProviderRequest {
    std::string id;  // the player's own
};

struct GetFriendMetricsRequest {
    std::vector<std::string> uids;

    /// As many requests as it takes, with at most that many players in each.
    static std::vector<GetFriendMetricsRequest> GenerateRequests(const std::vector<std::string>& uids,
                                                                 std::size_t maxRequestSize);
};
struct PostMetricsRequest {
    Engine::OrderedMap<Metric, MetricData> metrics;

    // The metric goes in twice, as the key and as the id inside the data, so that the two agree.
    void AddMetric(Metric metric, std::int64_t value) { metrics.Set(metric, {metric, value}); }
};

struct MailRequest {
    MailRequest() = default;
    // Explicit, so a letter isn't turned into a request unnoticed.
    explicit MailRequest(const Mail& mail);

    std::string ID;
};

struct StoreProfileRequest {
    std::string Profile;
    std::int32_t Version = 0;
};

// The numbers follow from the order, 0 to 2, so a value put in between would shift those after it.
enum class PromoCodePlatform : std::int32_t { Unknown, Google, IOS };
struct PromoCodeRedeemRequest {
    static PromoCodePlatform GetPromoCodePlatform() { return PromoCodePlatform::Google; }

    std::string Code;
    // Starts as Google, the value that GetPromoCodePlatform returns.
    PromoCodePlatform Platform = GetPromoCodePlatform();
};

struct TournamentRequest {
    std::string tournamentId;
    std::optional<std::string> gamedataHash;
};

}  // namespace QARVO::Dunrail::Meta
