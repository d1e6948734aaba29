/*
 * Holds the calls that need more than a path and a record, and the set-up that all services share.
 * Answers with extra work, such as mail and game data, are awaited here and completed before the
 * caller sees them; the others just hand on the task. AppServices lives once per world, and passes
 * the client, the log and the endpoint to each service that AllServices lists.
 */
#include "Backend/Requests/AppServices.h"

#include "Backend/Requests/Groups.h"
#include "Backend/Requests/Mail.h"
#include "Engine/Http/Url.h"
#include "Engine/PerWorld.h"
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Versions/GameVersion.h"

namespace QARVO::Dunrail::Meta {

Reply<MailResponse> MailBoxService::GetMail(Engine::CancellationToken /*cancellation*/) {
    auto response = co_await Fetch<MailResponse>("mail");
    // After a failure the mailbox isn't touched. Empty entries are skipped, not removed, so
    // whoever reads the list later still meets them.
    if (response->IsSuccess)
        for (const auto& mail : response->Mailbox)
            if (mail)
                mail->Process();
    co_return response;
}

// The empty braces are the list of players. The request is a temporary, which is fine because Send
// has written it out before it returns.
Reply<BaseResponse> FriendsService::BefriendPlayers(const AuthProvider& provider) {
    return BefriendPlayers(BefriendPlayersRequest{{}, ToLegacySocialProviderId(provider)});
}
Reply<BaseResponse> FriendsService::LinkToFriends(std::string id, const AuthProvider& provider) {
    SocialIDRequest request;
    request.provider = ToLegacySocialProviderId(provider);
    request.id = std::move(id);
    return Send<BaseResponse>("friends/social/link", request);
}
Reply<BaseResponse> FriendsService::UnlinkFromFriends(const AuthProvider& provider) {
    return Send<BaseResponse>("friends/social/unlink", SocialProviderRequest{ToLegacySocialProviderId(provider)});
}

// Without the escaping, a "/" in the id would split it into two segments and ask for another path.
Reply<ChallengeResponse> ChallengesService::GetChallengeGroup(const std::string& challengeID) {
    // The id holds a country that others have sent.
    return Fetch<ChallengeResponse>("challenge/" + Engine::EscapedSegment(challengeID) + "/group");
}

Reply<GamedataReferencesResponse> GameDataService::GetLatestGamedataReferences() {
    // Fetch would use Get, so CallAsync is called directly. GetNoAuth is protected, and C++ lets a
    // derived class take its address only through its own name, not through AppServiceBase.
    auto response =
        co_await CallAsync<GamedataReferencesResponse>("latest.json", std::nullopt, &GameDataService::GetNoAuth);
    // The list is read from the raw text, and only after a success; otherwise ReferenceCollection
    // stays as it came.
    if (response->IsSuccess && response->RawResponse)
        response->ReferenceCollection =
            Components::Json::JsonApi::Deserialize<std::vector<GamedataReference>>(*response->RawResponse);
    co_return response;
}

AppServices::AppServices() : _log(Core::Logging::LogChannels::Engine("AppServices", Core::Logging::LogLevel::Error)) {}
AppServices& AppServices::Instance() {
    static Engine::PerWorld<std::unique_ptr<AppServices>> instance;
    // The constructor is private, so std::make_unique could not reach it.
    if (!*instance)
        instance->reset(new AppServices);
    return **instance;
}
// The client must not be null, as its headers are changed at once.
void AppServices::Initialize(std::shared_ptr<Engine::HttpClient> httpClient) {
    _httpClient = std::move(httpClient);
    const auto version = Engine::World::Current().FindData<Common::GameVersion>("Version");
    Engine::HttpHeaders& headers = _httpClient->DefaultHeaders();
    // Removed first, so that a client that already has this header doesn't end up with two.
    // Without a version in the world the header is sent empty.
    headers.Remove(ClientVersionHeader);
    headers.Add(ClientVersionHeader, version ? version->GetCleanVersion() : "");
    for (AppServiceBase* const service : AllServices())
        service->Setup(_log, _httpClient);
}
// GameDataService is not in AllServices, so this leaves its endpoint alone.
void AppServices::SetupEndpoint(const std::string& endpoint) {
    for (AppServiceBase* const service : AllServices())
        service->Setup(endpoint);
}

}  // namespace QARVO::Dunrail::Meta
