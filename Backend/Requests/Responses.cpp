/*
 * Looks up headers and metrics with a fallback for what isn't there, and describes the back end's
 * answers for JSON. Each answer builds on RestResponse, whose fields tell how the call went and
 * are kept out of the body's description. Some go through BaseResponse, which adds the time stamp,
 * error and kind that those bodies carry. The header only declares the group and mail types behind
 * the shared pointers, so their full definitions are included here.
 */
#include "Backend/Requests/Responses.h"

#include "Backend/Requests/Groups.h"
#include "Backend/Requests/Mail.h"
#include "Components/Json/JsonClassInfo.h"

namespace QARVO::Dunrail::Meta {

// The fallback serves both when no answer came, so there are no headers, and when this one is
// absent. A header that is there but empty gives the empty text, not the fallback.
std::string RestResponse::TryGetHeader(std::string_view header, std::string fallback) const {
    const std::string* const value = Headers ? Headers->Find(header) : nullptr;
    return value ? *value : fallback;
}
// A result of 0 doesn't tell a missing metric from one that is really 0.
std::int64_t FriendMetrics::TryGetMetric(Metric metric) const {
    const MetricData* const data = entries.Find(metric);
    return data ? data->value : 0;
}

// The empty description is still needed, since other answers name this type as their base.
void Describe(Engine::TypeBuilder<RestResponse>&) {}  // nothing of it comes from the body
void Describe(Engine::TypeBuilder<BaseResponse>& type) {
    type.Base<RestResponse>().Field<&BaseResponse::ts>().Field<&BaseResponse::error>().Field<&BaseResponse::kind>();
}
void Describe(Engine::TypeBuilder<MetricData>& type) { type.Field<&MetricData::id>().Field<&MetricData::value>(); }
void Describe(Engine::TypeBuilder<FriendMetrics>& type) {
    type.Field<&FriendMetrics::uid>().Field<&FriendMetrics::entries>();
}
void Describe(Engine::TypeBuilder<ChallengeResponse>& type) {
    type.Base<BaseResponse>().Field<&ChallengeResponse::Group>(Components::Json::SerializedAsAttribute("group"));
}
void Describe(Engine::TypeBuilder<GetFriendsResponse>& type) {
    // The total is a field of its own in the body and isn't worked out from the list.
    type.Base<BaseResponse>().Field<&GetFriendsResponse::friends>().Field<&GetFriendsResponse::total>();
}
void Describe(Engine::TypeBuilder<GetFriendMetricsResponse>& type) {
    type.Base<BaseResponse>().Field<&GetFriendMetricsResponse::metrics>();
}
void Describe(Engine::TypeBuilder<MailResponse>& type) {
    // Builds on RestResponse directly: the body's time stamp, error and kind aren't read for mail.
    type.Base<RestResponse>().Field<&MailResponse::Mailbox>(Components::Json::SerializedAsAttribute("mail"));
}
void Describe(Engine::TypeBuilder<MailClaimResponse>& type) {
    // A plain list, so no attachments and an empty list look alike here, unlike in
    // PromoCodeRedeemResponse.
    type.Base<RestResponse>().Field<&MailClaimResponse::Attachments>(
        Components::Json::SerializedAsAttribute("attachments"));
}
void Describe(Engine::TypeBuilder<GetProfileResponse>& type) {
    using Components::Json::SerializedAsAttribute;
    // Profile is described as one string, so the document inside it isn't taken apart at this
    // stage. Version starts as 1 in the record, while StoreProfileRequest starts at 0.
    type.Base<RestResponse>()
        .Field<&GetProfileResponse::Updated>(SerializedAsAttribute("updated"))
        .Field<&GetProfileResponse::Hash>(SerializedAsAttribute("hash"))
        .Field<&GetProfileResponse::Profile>(SerializedAsAttribute("profile"))
        .Field<&GetProfileResponse::Version>(SerializedAsAttribute("version"));
}
void Describe(Engine::TypeBuilder<PromoCodeRedeemResponse>& type) {
    // The optional list keeps "none" apart from an empty one.
    type.Base<RestResponse>().Field<&PromoCodeRedeemResponse::Attachments>(
        Components::Json::SerializedAsAttribute("attachments"));
}
void Describe(Engine::TypeBuilder<GamedataReference>& type) {
    type.Field<&GamedataReference::reference>()
        .Field<&GamedataReference::version>()
        .Field<&GamedataReference::branch>()
        .Field<&GamedataReference::experiment>()
        .Field<&GamedataReference::lastModified>();
}
// The collection isn't listed as a field because it is the whole body, so there is no key to read
// it from.
void Describe(Engine::TypeBuilder<GamedataReferencesResponse>& type) { type.Base<RestResponse>(); }
void Describe(Engine::TypeBuilder<TournamentResponse>& type) {
    type.Base<BaseResponse>().Field<&TournamentResponse::group>();
}
// A type used as a base or inside a list, such as MetricData, has its constant as well as the
// answers.
static const Engine::Described<RestResponse> restResponse;
static const Engine::Described<BaseResponse> baseResponse;
static const Engine::Described<MetricData> metricData;
static const Engine::Described<FriendMetrics> friendMetrics;
static const Engine::Described<ChallengeResponse> challengeResponse;
static const Engine::Described<GetFriendsResponse> getFriendsResponse;
static const Engine::Described<GetFriendMetricsResponse> getFriendMetricsResponse;
static const Engine::Described<MailResponse> mailResponse;
static const Engine::Described<MailClaimResponse> mailClaimResponse;
static const Engine::Described<GetProfileResponse> getProfileResponse;
static const Engine::Described<PromoCodeRedeemResponse> promoCodeRedeemResponse;
static const Engine::Described<GamedataReference> gamedataReference;
static const Engine::Described<GamedataReferencesResponse> gamedataReferencesResponse;
static const Engine::Described<TournamentResponse> tournamentResponse;

}  // namespace QARVO::Dunrail::Meta
