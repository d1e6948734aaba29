#pragma once

#include "Backend/Requests/AppServiceBase.h"
#include "Backend/Requests/Requests.h"

#include <array>

namespace QARVO::Dunrail::Meta {

class MailBoxService final : public AppServiceBase {
public:
    MailBoxService() : AppServiceBase("mailbox") {}
    Reply<MailResponse> GetMail(Engine::CancellationToken cancellation);  // the request itself runs to its end
    Reply<BaseResponse> ReadMail(const MailRequest& request) { return Send<BaseResponse>("mail/read", request); }
    Reply<MailClaimResponse> ClaimMail(const MailRequest& request) {
        return Send<MailClaimResponse>("mail/claim", request);
    }
};

/// The copy of the player's progress that the back end keeps.
class ProfileService final : public AppServiceBase {
public:
    ProfileService() : AppServiceBase("profile") {}
    Reply<GetProfileResponse> GetProfile() { return Fetch<GetProfileResponse>("profile"); }
    Reply<RestResponse> StoreProfile(const StoreProfileRequest& request) {
        return Send<RestResponse>("profile", request);
    }
};

class PromoCodeService final : public AppServiceBase {
public:
    PromoCodeService() : AppServiceBase("promo_codes") {}
    Reply<PromoCodeRedeemResponse> RedeemPromoCode(std::string code) {
        return Send<PromoCodeRedeemResponse>("promocode/redeem", PromoCodeRedeemRequest{std::move(code)});
    }
};

/// The weekly tournament.
class TopRunService final : public AppServiceBase {
public:
    TopRunService() : AppServiceBase("top_run") {}
    Reply<TournamentResponse> CreateTournamentGroup(const TournamentRequest& request) {
        return Send<TournamentResponse>("tournament/group", request);
    }
    Reply<TournamentResponse> GetTournamentGroup() { return Fetch<TournamentResponse>("tournament/group"); }

protected:
    std::string ServiceVersion() const override { return "/v2.0"; }
};

class FriendsService final : public AppServiceBase {
public:
    using AuthProvider = Auth::Meta::AuthProvider;

    FriendsService() : AppServiceBase("friends") {}
    Reply<GetFriendsResponse> GetFriends() { return Fetch<GetFriendsResponse>("friends"); }
    Reply<BaseResponse> BefriendPlayers(const BefriendPlayersRequest& request) {
        return Send<BaseResponse>("friends/social/befriend", request);
    }
    Reply<BaseResponse> BefriendPlayers(const AuthProvider& provider);  // nobody: removes those of a provider
    Reply<BaseResponse> LinkToFriends(std::string id, const AuthProvider& provider);
    Reply<BaseResponse> UnlinkFromFriends(const AuthProvider& provider);
    Reply<BaseResponse> PostMetrics(const PostMetricsRequest& request) {
        return Send<BaseResponse>("metrics", request);
    }
    Reply<GetFriendMetricsResponse> GetFriendMetrics(const GetFriendMetricsRequest& request) {
        return Send<GetFriendMetricsResponse>("metrics/friends", request);
    }
};

/// The daily challenge, and the scores of all competitions.
class ChallengesService final : public AppServiceBase {
public:
    ChallengesService() : AppServiceBase("challenge") {}
    Reply<ChallengeResponse> CreateChallengeGroup(const CreateChallengeGroupRequest& request) {
        return Send<ChallengeResponse>("challenge/group", request);
    }
    Reply<ChallengeResponse> GetChallengeGroup(const std::string& challengeID);
    Reply<BaseResponse> SubmitNewHighScores(const SubmitChallengeScoresRequest& request) {
        return Send<BaseResponse>("challenge/score", request);
    }
};

/// Lists the sets of game data that are out. Its endpoint is the host that names them, not the back end.
class GameDataService final : public AppServiceBase {
public:
    GameDataService() : AppServiceBase("game_data") {}
    Reply<GamedataReferencesResponse> GetLatestGamedataReferences();

protected:
    std::string ServiceVersion() const override { return "/v1.0/dunrail"; }
};

/// The services of the back end, over the client that all share.
class AppServices {
public:
    static constexpr const char* ClientVersionHeader = "Client-Version";

    static AppServices& Instance();

    /// Once, right after the client was made. From then on all its requests name the game's version.
    void Initialize(std::shared_ptr<Engine::HttpClient> httpClient);
    void SetupEndpoint(const std::string& endpoint);  // the back end's base address, at any time

    MailBoxService MailBox;
    ProfileService Profile;
    PromoCodeService PromoCodes;
    TopRunService TopRun;
    FriendsService Friends;
    ChallengesService Challenges;
    std::array<AppServiceBase*, 6> AllServices() {
        return {&MailBox, &Profile, &PromoCodes, &TopRun, &Friends, &Challenges};
    }

    IIdentityTokens* Tokens = nullptr;  // without it nothing is sent

private:
    AppServices();
    Core::Logging::Log _log;
    std::shared_ptr<Engine::HttpClient> _httpClient;
};

}  // namespace QARVO::Dunrail::Meta
