#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Backend/Requests/HttpStatusCode.h"
#include "Engine/Http/HttpClient.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Records/RewardItemData.h"

namespace QARVO::Dunrail::Meta {

struct ChallengeGroup;
struct Mail;
struct TopRunGroup;

/// What a call to the back end came to. Failures are records, too: nothing is thrown.
struct RestResponse {
    virtual ~RestResponse() = default;

    std::string TryGetHeader(std::string_view header, std::string fallback) const;

    bool IsSuccess = false;
    HttpStatusCode StatusCode{};  // 503 without a body: there is no identity, so nothing was sent. 502: no answer
    std::optional<Engine::HttpHeaders> Headers;  // none when no answer came
    std::optional<std::string> RawResponse;      // none without a body
};
struct BaseResponse : RestResponse {
    Engine::DateTime ts;
    std::string error;
    std::int32_t kind = 0;
};

/// What the back end counts of each player.
enum class Metric : std::int32_t { Highscore, NumOfRuns };
struct MetricData {
    Metric id = Metric::Highscore;
    std::int64_t value = 0;
};
struct FriendMetrics {
    std::string uid;
    Engine::OrderedMap<Metric, MetricData> entries;

    std::int64_t TryGetMetric(Metric metric) const;  // 0 when it isn't there
};

struct ChallengeResponse final : BaseResponse {
    std::shared_ptr<ChallengeGroup> Group;
};
struct GetFriendsResponse final : BaseResponse {
    std::vector<std::shared_ptr<FriendMetaPlayer>> friends;
    std::int32_t total = 0;
};
struct GetFriendMetricsResponse final : BaseResponse {
    std::vector<FriendMetrics> metrics;
};
struct MailResponse final : RestResponse {
    std::vector<std::shared_ptr<Mail>> Mailbox;
};
struct MailClaimResponse final : RestResponse {
    std::vector<Data::RewardItemData> Attachments;
};
struct GetProfileResponse final : RestResponse {
    Engine::DateTime Updated;
    std::string Hash;
    std::string Profile;  // the document, as text
    std::int32_t Version = 1;
};
struct PromoCodeRedeemResponse final : RestResponse {
    std::optional<std::vector<Data::RewardItemData>> Attachments;  // none: it was worth nothing
};
/// One set of game data that is out.
struct GamedataReference {
    std::string reference;
    std::string version;
    std::string branch;
    std::string experiment;
    Engine::DateTime lastModified;
};
struct GamedataReferencesResponse final : RestResponse {
    std::vector<GamedataReference> ReferenceCollection;  // the whole body
};
struct TournamentResponse final : BaseResponse {
    std::shared_ptr<TopRunGroup> group;
};

}  // namespace QARVO::Dunrail::Meta
