// The players who try the same challenge.

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Requests/AppServices.h"
#include "Engine/Platform/Exception.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "Meta/Competition/Account.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static constexpr double MinutesBetweenUpdates = 5.0, MinutesBetweenRequests = 1.0;

static const Core::Logging::Log& GroupLog() {
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("DailyChallengeManager", Core::Logging::LogLevel::Error));
    return log;
}
// Measured by the server's clock, while the two intervals above run on the client's. A group is
// still valid at the exact moment of its End.
static bool HasExpired(const ChallengeGroup& group) { return AppCore::Time().ServerTime() > group.End; }

// Each country has a challenge of its own: with "cz" this gives "dailyChallenge_cz". Fetching,
// creating and submitting must all use this one id.
std::string ChallengeManager::GetDailyChallengeId() const {
    return "dailyChallenge_" + AppManagers::TopRun().CurrentCountry();
}

bool ChallengeManager::HasCachedUsers() const {
    // The last test compares the account as well, so after a change of user the former player's
    // list is not shown again, however fresh it is.
    return LatestChallengeGroup && !LatestChallengeGroup->Players.empty() && !HasExpired(*LatestChallengeGroup) &&
           AppCore::ClientTime() <= _lastGroupUpdateTime.AddMinutes(MinutesBetweenUpdates) &&
           LatestChallengeGroup->Me && LatestChallengeGroup->Me->uid == Account::UserId();
}
bool ChallengeManager::ShouldRetryRequest() const {
    return AppCore::ClientTime() > _lastRequestTime.AddMinutes(MinutesBetweenRequests);
}
void ChallengeManager::ClearCachedGroup() {
    // Both times go back to their default too. Otherwise ShouldRetryRequest could hold back the
    // next request for up to a minute with nothing to show.
    LatestChallengeGroup = nullptr;
    _lastGroupUpdateTime = _lastRequestTime = {};
}
// The member gets its fresh source before the old one is cancelled, so the next screen visit
// doesn't start with a cancelled token.
void ChallengeManager::CancelRequests() { std::exchange(_requests, {}).Cancel(); }

void ChallengeManager::HandleChallengeScreenEntered() {
    if (!DoesPlayerQualify())
        return;
    if (!HasChallenge())
        SetupLocalChallenge();
    Engine::Detach(ShowCompetitors(_requests.Token()));
}
// Runs detached, so nobody is there to receive an exception: it ends here. Cancelling is caught
// apart from failures and therefore not logged.
Engine::Task<void> ChallengeManager::ShowCompetitors(Engine::CancellationToken token) {
    try {
        co_await ShowOrRequestCompetitorsAsync(token);
    } catch (const Engine::CancelledException&) {
        // The screen is gone.
    } catch (const std::exception& failure) {
        GroupLog().ErrorFormat("Exception while trying to fetch challenge competitors {0}", Engine::ToString(failure));
    }
}

Engine::Task<void> ChallengeManager::ShowOrRequestCompetitorsAsync(Engine::CancellationToken token) {
    // Three ways out: a usable group is raised again without a request, within a minute of the
    // last answer nothing is raised at all, and otherwise the back end is asked.
    if (HasCachedUsers()) {
        co_await Engine::Yield();
        OnChallengeGroupUpdated.Raise(LatestChallengeGroup);
        co_return;
    }
    if (!ShouldRetryRequest()) {
        co_await Engine::Yield();
        co_return;
    }
    const auto response = co_await GetChallengeGroup();
    // Thrown before the group is taken over, so a late answer changes nothing. The request still
    // counts for the one-minute limit, as its time is already set.
    token.ThrowIfCancelled();
    // A group that has ended is treated like a 404: a new one is created. A 503 is only logged,
    // and a 403 neither creates nor logs anything.
    const bool hasExpired = response->Group && HasExpired(*response->Group);
    if (response->IsSuccess && response->Group && !hasExpired)
        HandleGroupReceived(response->Group);
    else if (hasExpired || static_cast<int>(response->StatusCode) == 404)
        co_await CreateChallengeGroupAsync(token);
    else if (static_cast<int>(response->StatusCode) >= 500)
        GroupLog().ErrorFormat(" Get Challenge failed. Status Code: {0} - Error: {1}",
                               static_cast<int>(response->StatusCode), response->error);
}

Engine::Task<std::shared_ptr<ChallengeResponse>> ChallengeManager::GetChallengeGroup() {
    auto response = co_await AppServices::Instance().Challenges.GetChallengeGroup(GetDailyChallengeId());
    // Counted from the answer, not from the question: if it took 20 seconds, the next request can
    // go out after about 80. When the call throws, the time stays as it was.
    _lastRequestTime = AppCore::ClientTime();
    co_return response;
}

/// The back end must know the score before it looks for a group.
Engine::Task<void> ChallengeManager::CreateChallengeGroupAsync(Engine::CancellationToken token) {
    co_await ProgressTracker.SubmitLocalChallengeProgress(*this);
    const auto state = ProfileManager::Current()->Challenge.DefaultChallengeState();
    const auto* const records = GameDataManager::Instance().Challenges();
    CreateChallengeGroupRequest request;
    request.ChallengeID = GetDailyChallengeId();
    request.MatchMakingStartValue = state ? state->MultiplierOnStart : 1;
    request.MatchmakingId = records ? records->DailyChallenge.MatchmakingId : "";
    request.GamedataHash = GameDataManager::Instance().GamedataHash();
    const auto response = co_await AppServices::Instance().Challenges.CreateChallengeGroup(request);
    token.ThrowIfCancelled();
    if (response->IsSuccess && response->Group)
        HandleGroupReceived(response->Group);
    else if (!response->IsSuccess)
        GroupLog().ErrorFormat(" Create Challenge failed. Status Code: {0} - Error: {1}",
                               static_cast<int>(response->StatusCode), response->error);
}

void ChallengeManager::HandleGroupReceived(const std::shared_ptr<ChallengeGroup>& group) {
    // Must come first, since the loops below dereference each player.
    std::erase(group->Players, nullptr);  // whatever a server sends
    for (const auto& player : group->Players) {
        player->CacheScore();
        if (player->uid != Account::UserId())
            continue;
        player->IsMe = true;
        // Me and the entry in Players are one object, so a score set through Me shows in the list
        // as well.
        group->Me = player;
    }
    // The server may not list the player yet. After this, Me is set and is part of Players.
    if (!group->Me) {
        group->Me = std::make_shared<ChallengeMetaPlayer>();
        group->Me->IsMe = true;
        group->Me->uid = Account::UserId();
        group->Players.push_back(group->Me);
    }
    // The local score can only raise the server's: 1500 here against 1200 there gives 1500, while
    // 900 here leaves the 1200.
    if (group->Me->Score < GetDefaultChallengeScore())
        group->Me->SetScore(GetDefaultChallengeScore());
    int picture = 0;
    // Me takes no number: for A, Me, B the pictures are 0 for A and 1 for B.
    for (const auto& player : group->Players)
        if (player != group->Me)
            player->FallbackProfileImageIndex = picture++;
    LatestChallengeGroup = group;
    _lastGroupUpdateTime = AppCore::ClientTime();
    OnChallengeGroupUpdated.Raise(group);
}

bool ChallengeManager::ShouldSubmitProgress() const {
    const ProfileModel* const profile = ProfileManager::Current();
    // Different is enough, it needn't be higher: a score of 0 after 900 was sent is submitted too.
    return profile && profile->Challenge.HasDefaultChallenge() && IsScoreShared() &&
           GetDefaultChallengeScore() != _lastSubmittedScore;
}
ChallengeScore ChallengeManager::PackChallengeProgressForSubmission() {
    const auto state = ProfileManager::Current()->Challenge.DefaultChallengeState();
    ChallengeScore score;
    score.TournamentId = GetDailyChallengeId();
    score.MatchmakingValue = state->MultiplierOnStart;
    // With a group, the metadata of Me goes out whole; before there is one, only the saved score
    // can be sent. The profile and its challenge state must exist.
    if (LatestChallengeGroup && LatestChallengeGroup->Me)
        score.Metadata = LatestChallengeGroup->Me->Metadata;
    else
        score.SetScore(state->CurrentScore);
    return score;
}

}  // namespace QARVO::Dunrail::Meta
