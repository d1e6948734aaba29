#pragma once

#include "Engine/Event.h"
#include "Engine/Task.h"

#include <vector>

namespace QARVO::Dunrail {
class RunSessionData;
}

namespace QARVO::Dunrail::Meta {

struct ChallengeScore;

/// A competition for which runs count.
struct IChallengeProgressProvider {
    virtual ~IChallengeProgressProvider() = default;
    virtual bool UpdateLocalChallengeProgress(const RunSessionData& run) = 0;  // whether the player got better
    virtual bool ShouldSubmitProgress() const = 0;
    virtual ChallengeScore PackChallengeProgressForSubmission() = 0;
    virtual void OnProgressSubmittedSuccessfully() = 0;
};

/// Takes a run into all competitions, and sends what has become better to the back end in one request.
class ChallengeProgressTracker {
public:
    void RegisterProgressProvider(IChallengeProgressProvider& provider);

    /// At once, before anybody waits for a network: who got better.
    std::vector<IChallengeProgressProvider*> UpdateLocalProgress(const RunSessionData& run);
    Engine::Task<void> SubmitChallengesProgress(std::vector<IChallengeProgressProvider*> improved);
    Engine::Task<void> SubmitChallengesProgress() { return SubmitChallengesProgress(_progressProviders); }
    Engine::Task<void> SubmitLocalChallengeProgress(IChallengeProgressProvider& provider);

private:
    std::vector<IChallengeProgressProvider*> _progressProviders;
};

/// Tells during a run each time that its points unlock a reward of the day's challenge.
class ChallengeReporter {
public:
    Engine::Signal<> OnChallengeTierReached;

    ChallengeReporter();
    void Reset();  // the open rewards have changed
    void StopObservingScore() { _observing.End(); }

private:
    void HandleOnPointsChanged();

    std::vector<int> _unfulfilledRequirements;  // points, the lowest first
    Engine::Subscription _observing;
};

}  // namespace QARVO::Dunrail::Meta
