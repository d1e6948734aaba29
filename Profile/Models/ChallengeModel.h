#pragma once

#include "Engine/OrderedMap.h"
#include "Profile/ModelBase.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

enum class RewardState { Locked, Unclaimed, Claimed };  // stored by number

struct ChallengeState {
    std::int64_t CurrentScore = 0;
    Engine::DateTime StartDate;
    int MultiplierOnStart = 1;
    std::string TimeSlotId;
    std::vector<RewardState> RewardStates;  // one for each tier
};

/// How the player stands in the challenge of the day.
class ChallengeModel final : public ModelBase {
public:
    static constexpr const char* DefaultChallengeId = "dailyChallenge";

    Engine::Signal<RewardState> OnChallengeUpdated;

    Engine::OrderedMap<std::string, std::shared_ptr<ChallengeState>> ChallengeStates;
    bool OnboardingShown = false;

    std::string_view Identifier() const override { return "challenge"; }

    std::shared_ptr<ChallengeState> DefaultChallengeState() const;  // none before the first challenge
    bool HasDefaultChallenge() const { return HasChallenge(DefaultChallengeId); }
    bool HasChallenge(const std::string& id) const { return ChallengeStates.Contains(id); }

    void SetNewDefaultChallengeState();  // in silence
    void ResetDailyChallenge();

    // These need a default challenge, else they throw.
    void SetNewChallengeState(int multiplierOnStart, Engine::DateTime startTime, int numTiers, std::string timeSlotId);
    void SetScore(std::int64_t score);  // keeps the higher one
    void SetRewardState(int rewardIndex, RewardState newState);

    bool CanRewardTierBeClaimed(int index) const;
    void SetOnboardingShown(bool shown = true) { Set(OnboardingShown, shown); }

private:
    ChallengeState& TheDefault() const;
};
void Describe(Engine::TypeBuilder<ChallengeModel>& type);

}  // namespace QARVO::Dunrail::Meta
