/*
 * Carries the result of a run to the challenges and on to the server, and announces during a run
 * that a tier has been reached. After a run, UpdateLocalProgress lets the providers save it and
 * returns those that improved; SubmitChallengesProgress then sends their scores in one request.
 * ChallengeReporter works beside this: it watches the points of the run and raises a signal, but
 * leaves the saved reward states alone.
 */
#include "Meta/Competition/ChallengeProgress.h"

#include "App/AppManagers.h"
#include "Backend/Requests/AppServices.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Meta/Competition/Account.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Providers = std::vector<IChallengeProgressProvider*>;

// Only the pointer is kept, so a provider must outlive the tracker. Registering it twice has no
// further effect.
void ChallengeProgressTracker::RegisterProgressProvider(IChallengeProgressProvider& provider) {
    Common::AddOnce(_progressProviders, &provider);
}
Providers ChallengeProgressTracker::UpdateLocalProgress(const RunSessionData& run) {
    Providers improved;
    // Each provider is asked, even after one has improved, because the call is also what saves its
    // progress.
    for (IChallengeProgressProvider* provider : _progressProviders)
        if (provider->UpdateLocalChallengeProgress(run))
            improved.push_back(provider);
    return improved;
}

// The provider fills in its challenge; who the player is gets added here, the same way for all of
// them.
static ChallengeScore Pack(IChallengeProgressProvider& provider) {
    ChallengeScore score = provider.PackChallengeProgressForSubmission();
    score.SocialIds = Account::SocialIds();
    score.SetNameInMetaData(Account::Name());
    return score;
}

// The list is taken by value, so the coroutine has its own copy while it waits for the server.
Engine::Task<void> ChallengeProgressTracker::SubmitChallengesProgress(Providers improved) {
    SubmitChallengeScoresRequest request;
    for (IChallengeProgressProvider* provider : improved)
        if (provider->ShouldSubmitProgress())
            request.Scores.push_back(Pack(*provider));
    // With nothing to send, the task gives way once and ends without a request.
    if (request.Scores.empty()) {
        co_await Engine::Yield();
        co_return;
    }
    const auto response = co_await AppServices::Instance().Challenges.SubmitNewHighScores(request);
    if (response->IsSuccess)
        for (IChallengeProgressProvider* provider : _progressProviders)  // also who had nothing to send
            provider->OnProgressSubmittedSuccessfully();
}

// The provider is held by reference across the wait, so it must live until the task is done.
Engine::Task<void> ChallengeProgressTracker::SubmitLocalChallengeProgress(IChallengeProgressProvider& provider) {
    if (!provider.ShouldSubmitProgress()) {
        co_await Engine::Yield();
        co_return;
    }
    SubmitChallengeScoresRequest request;
    request.Scores.push_back(Pack(provider));
    const auto response = co_await AppServices::Instance().Challenges.SubmitNewHighScores(request);
    if (response->IsSuccess)
        provider.OnProgressSubmittedSuccessfully();
}

// In runs

ChallengeReporter::ChallengeReporter() { Reset(); }

void ChallengeReporter::Reset() {
    // Comes first, so that the handler can't run while the list is empty or half built.
    StopObservingScore();
    _unfulfilledRequirements.clear();
    const ProfileModel* const profile = ProfileManager::Current();
    const auto state = profile ? profile->Challenge.DefaultChallengeState() : nullptr;
    const ChallengeManager& challenges = AppManagers::Challenges();
    if (!challenges.CurrentChallenge || !state)
        return;
    const std::size_t tiers = std::min(challenges.CurrentChallenge->RewardTiers.size(), state->RewardStates.size());
    for (std::size_t i = 0; i < tiers; ++i)
        if (state->RewardStates[i] == RewardState::Locked)
            _unfulfilledRequirements.push_back(
                static_cast<int>(challenges.RequirementForTier(challenges.CurrentChallenge->RewardTiers[i])));
    if (_unfulfilledRequirements.empty())
        return;
    // The handler looks only at the front, which must therefore be the lowest goal.
    std::ranges::sort(_unfulfilledRequirements);
    _observing = AppManagers::CoreRunner().RunSessionData().OnPointsChanged.Subscribe(
        {this, &ChallengeReporter::HandleOnPointsChanged});
}

/// One at a time: banners come one after the other.
void ChallengeReporter::HandleOnPointsChanged() {
    // With goals of 1500 and 3000, a jump from 1400 to 3200 points announces only the first; the
    // second follows at the next change of points.
    if (AppManagers::CoreRunner().RunSessionData().PointsEarned() < _unfulfilledRequirements.front())
        return;
    _unfulfilledRequirements.erase(_unfulfilledRequirements.begin());
    // Reading the front of an empty list is undefined, so watching ends with the last goal. The
    // signal goes out after that, when the list is settled and a listener may call Reset.
    if (_unfulfilledRequirements.empty())
        StopObservingScore();
    OnChallengeTierReached.Raise();
}

}  // namespace QARVO::Dunrail::Meta
