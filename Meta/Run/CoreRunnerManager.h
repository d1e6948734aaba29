#pragma once

#include "Engine/Task.h"
#include "Meta/Run/CoreRunMultiplier.h"
#include "Meta/Run/Milestone.h"
#include "Meta/Run/RunSessionData.h"
#include "Meta/Run/TimeScaleController.h"

#include <vector>

namespace QARVO::Dunrail::Meta {
class UserStatsModel;
class WalletOnRunModel;
class TutorialModel;
}  // namespace QARVO::Dunrail::Meta

namespace QARVO::Dunrail::Meta::CoreRunner {

/// The player's side of a run: what it brings, costs and counts for.
class CoreRunnerManager {
public:
    bool IsInActiveRun = false;
    bool IsRunPaused = false;

    Dunrail::RunSessionData& RunSessionData() { return _runSessionData; }
    CoreRunMultiplier& RunMultiplier() { return _runMultiplier; }
    CoreRunner::TimeScaleController& TimeScaleController() { return _timeScaleController; }

    void StartRun();
    void Update(float unscaledDeltaTime);
    void Pause();
    void Resume() { IsRunPaused = false; }
    void TransferRunWallet();
    Engine::Task<void> FinishRun();
    Engine::Task<bool> PostMetricsAsync();

    bool IsBoosterAllowed(CurrencyType boosterType) const;
    void ConsumeBooster(CurrencyType boosterType);
    int GetAvailableKeysForUse() const;  // of the run and the wallet
    void ConsumeKeys(int keys);          // the run's first

    void ProcessReviveAfterRun(int revivesThisRun, bool hasBonus, int maxAmountOfIgnoresBeforeUnrevivedReset);

    const Milestone* GetNextMilestone();  // drops those that the run has reached
    std::optional<Milestone> FetchNextScoreMilestoneData(bool onlyFriends) const;
    static bool SortScores(const Milestone& m1, const Milestone& m2) { return m1.Score < m2.Score; }

private:
    void BuildMilestones();
    void KeepRunWallet();

    Dunrail::RunSessionData _runSessionData;
    CoreRunMultiplier _runMultiplier;
    CoreRunner::TimeScaleController _timeScaleController;
    UserStatsModel* _statsModel = nullptr;     // of the profile that started the run
    WalletOnRunModel* _walletOnRun = nullptr;  // none once the run's takings lie in the player's own
    TutorialModel* _tutorialModel = nullptr;
    std::vector<Milestone> _milestones;
    float _secondsUnkept = 0.0f;  // since its takings were saved
};

}  // namespace QARVO::Dunrail::Meta::CoreRunner
