/*
 * Splits friend metric queries into portions and describes the request records for JSON. A caller
 * fills a record, and its Describe overload says which fields go into the body and under which
 * names. Fields in capitalised spelling get their JSON name through SerializedAsAttribute, while
 * those already in lower case are listed without one. Requests that extend another record name it
 * as their base, so its fields aren't listed again.
 */
#include "Backend/Requests/Requests.h"

#include "Backend/Requests/Mail.h"
#include "Components/Json/JsonClassInfo.h"

namespace QARVO::Dunrail::Meta {

// The limit must be above zero, because the index is divided by it. Order and duplicates of the
// ids are kept, and an empty list gives no requests at all.
std::vector<GetFriendMetricsRequest> GetFriendMetricsRequest::GenerateRequests(const std::vector<std::string>& uids,
                                                                               std::size_t maxRequestSize) {
    std::vector<GetFriendMetricsRequest> requests;
    for (std::size_t i = 0; i < uids.size(); ++i) {
        // Starts a new request at each multiple of the limit. Five ids with a limit of 2 open one
        // at 0, 2 and 4, which hold 2, 2 and 1 ids. Index 0 opens the first, so back() has
        // something to return.
        if (i % maxRequestSize == 0)
            requests.emplace_back();
        requests.back().uids.push_back(uids[i]);
    }
    return requests;
}
// Takes just the id, not the letter. It is defined here because the header knows Mail by
// declaration alone, and reading its ID needs the full type.
MailRequest::MailRequest(const Mail& mail) : ID(mail.ID) {}

void Describe(Engine::TypeBuilder<CreateChallengeGroupRequest>& type) {
    using Components::Json::SerializedAsAttribute;
    // The JSON spelling differs from the members in places: "matchmakingStartValue" has a small
    // second m, and "challengeID" ends in capitals where "matchmakingId" doesn't. The hash is
    // marked to be ignored at its default, which is an empty optional and not an empty string.
    type.Field<&CreateChallengeGroupRequest::MatchMakingStartValue>(SerializedAsAttribute("matchmakingStartValue"))
        .Field<&CreateChallengeGroupRequest::GamedataHash>(SerializedAsAttribute("gamedataHash"),
                                                           Common::IgnoreIfDefaultAttribute())
        .Field<&CreateChallengeGroupRequest::ChallengeID>(SerializedAsAttribute("challengeID"))
        .Field<&CreateChallengeGroupRequest::MatchmakingId>(SerializedAsAttribute("matchmakingId"));
}
void Describe(Engine::TypeBuilder<ChallengeScore>& type) {
    using Components::Json::SerializedAsAttribute;
    // The player's own fields come from BaseMetaPlayer, and the two here are added to them.
    type.Base<BaseMetaPlayer>()
        .Field<&ChallengeScore::TournamentId>(SerializedAsAttribute("tournamentId"))
        .Field<&ChallengeScore::MatchmakingValue>(SerializedAsAttribute("matchmakingValue"));
}
void Describe(Engine::TypeBuilder<SubmitChallengeScoresRequest>& type) {
    type.Field<&SubmitChallengeScoresRequest::Scores>(Components::Json::SerializedAsAttribute("scores"));
}
void Describe(Engine::TypeBuilder<BefriendPlayersRequest>& type) {
    // Lists its own provider, as this record doesn't derive from SocialProviderRequest.
    type.Field<&BefriendPlayersRequest::ids>().Field<&BefriendPlayersRequest::provider>();
}
void Describe(Engine::TypeBuilder<SocialProviderRequest>& type) { type.Field<&SocialProviderRequest::provider>(); }
void Describe(Engine::TypeBuilder<SocialIDRequest>& type) {
    // The provider is described by the base, so only the id is added.
    type.Base<SocialProviderRequest>().Field<&SocialIDRequest::id>();
}
void Describe(Engine::TypeBuilder<GetFriendMetricsRequest>& type) { type.Field<&GetFriendMetricsRequest::uids>(); }
void Describe(Engine::TypeBuilder<PostMetricsRequest>& type) { type.Field<&PostMetricsRequest::metrics>(); }
void Describe(Engine::TypeBuilder<MailRequest>& type) {
    type.Field<&MailRequest::ID>(Components::Json::SerializedAsAttribute("id"));
}
void Describe(Engine::TypeBuilder<StoreProfileRequest>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field<&StoreProfileRequest::Profile>(SerializedAsAttribute("profile"))
        .Field<&StoreProfileRequest::Version>(SerializedAsAttribute("version"));
}
void Describe(Engine::TypeBuilder<PromoCodeRedeemRequest>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field<&PromoCodeRedeemRequest::Code>(SerializedAsAttribute("code"))
        .Field<&PromoCodeRedeemRequest::Platform>(SerializedAsAttribute("platform"));
}
void Describe(Engine::TypeBuilder<TournamentRequest>& type) {
    // A renamed member needs a SerializedAsAttribute with the old name here, as no other name is
    // given. The hash is treated as in CreateChallengeGroupRequest.
    type.Field<&TournamentRequest::tournamentId>().Field<&TournamentRequest::gamedataHash>(
        Common::IgnoreIfDefaultAttribute());
}
// Every type with a Describe overload above has its constant here; a new request needs both.
static const Engine::Described<CreateChallengeGroupRequest> createChallengeGroupRequest;
static const Engine::Described<ChallengeScore> challengeScore;
static const Engine::Described<SubmitChallengeScoresRequest> submitChallengeScoresRequest;
static const Engine::Described<BefriendPlayersRequest> befriendPlayersRequest;
static const Engine::Described<SocialProviderRequest> socialProviderRequest;
static const Engine::Described<SocialIDRequest> socialIDRequest;
static const Engine::Described<GetFriendMetricsRequest> getFriendMetricsRequest;
static const Engine::Described<PostMetricsRequest> postMetricsRequest;
static const Engine::Described<MailRequest> mailRequest;
static const Engine::Described<StoreProfileRequest> storeProfileRequest;
static const Engine::Described<PromoCodeRedeemRequest> promoCodeRedeemRequest;
static const Engine::Described<TournamentRequest> tournamentRequest;

}  // namespace QARVO::Dunrail::Meta
