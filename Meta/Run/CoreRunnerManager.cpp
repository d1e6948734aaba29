/*
 * Carries a run from its start through updates and pauses to the booking of its result. StartRun
 * takes pointers into the current profile, and the later steps write statistics and the run's
 * wallet through them. What the run earned lives in _runSessionData, is copied to the run's wallet
 * every few seconds, and reaches the real wallet in TransferRunWallet. FinishRun books the result
 * locally before it waits for any service. Milestones are built at the start and used up as the
 * points rise.
 */
#include "Meta/Run/CoreRunnerManager.h"

#include "App/AppManagers.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Backend/Requests/AppServices.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Log.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::CoreRunner {

static constexpr float SecondsBetweenSaves = 3.0f;

void CoreRunnerManager::StartRun() {
    IsInActiveRun = true;
    IsRunPaused = false;
    AppManagers::Challenges().HandleRunStarted();
    if (ProfileModel* profile = ProfileManager::Current()) {
        // These point into the profile itself, so they are good only as long as that profile
        // lives.
        _statsModel = &profile->Stats;
        _walletOnRun = &profile->WalletOnRun;
        _tutorialModel = &profile->Tutorial;
        _runSessionData.CoinsBeforeRun = profile->Wallet.GetCurrency(CurrencyType::Coins);
        _runSessionData.KeysBeforeRun = profile->Wallet.GetCurrency(CurrencyType::Keys);
    }
    // Comes after the pointers are set, because it reads the highscore through _statsModel.
    BuildMilestones();
    // Stays off until FinishRun turns it on again. In between, Pause asks for a save point of its
    // own.
    AppManagers::Profiles().EnableRemoteSave(false);
    AppManagers::SeasonHunt().TakeProgressSnapshot();
}

// Takes unscaled time, so slowing or speeding up the game changes neither the time played nor the
// rhythm of saving.
void CoreRunnerManager::Update(float unscaledDeltaTime) {
    if (!IsInActiveRun || IsRunPaused)
        return;
    if (_statsModel)
        _statsModel->AddTimeInRuns(unscaledDeltaTime);
    _timeScaleController.Update(unscaledDeltaTime);
    if ((_secondsUnkept += unscaledDeltaTime) >= SecondsBetweenSaves)
        KeepRunWallet();
}

/// Should the run never end, the next start gives the player what lies there.
void CoreRunnerManager::KeepRunWallet() {
    // Reset even without a wallet, and by every caller, so a pause or spent keys also start the
    // interval anew.
    _secondsUnkept = 0.0f;
    if (!_walletOnRun)
        return;
    // Sets totals and adds nothing, so keeping the same state twice does no harm.
    _walletOnRun->SetCoins(_runSessionData.TotalCoins());
    _walletOnRun->SetKeys(_runSessionData.AvailableKeysForUse());
    _walletOnRun->SetLootboxes(_runSessionData.LootboxQueue());
}

void CoreRunnerManager::Pause() {
    IsRunPaused = true;
    // Before the save point, so that what is saved includes the latest coins and keys.
    KeepRunWallet();
    AppManagers::Profiles().ExecuteRemoteSavePoint();
}

void CoreRunnerManager::TransferRunWallet() {
    // The run's wallet is emptied because its contents move to the real one; left there, the next
    // start would give them a second time. Clearing the pointer keeps a later KeepRunWallet from
    // filling it again.
    if (WalletOnRunModel* const onRun = std::exchange(_walletOnRun, nullptr))
        onRun->Reset();
    ProfileModel* profile = ProfileManager::Current();
    if (!profile)
        return;
    // Read again before the transfer, because the wallet may have changed since the start, for
    // instance through ConsumeKeys.
    _runSessionData.CoinsBeforeRun = profile->Wallet.GetCurrency(CurrencyType::Coins);
    _runSessionData.KeysBeforeRun = profile->Wallet.GetCurrency(CurrencyType::Keys);
    profile->Wallet.TransferFrom(_runSessionData);
}

/// Each of them may fail without keeping the others from happening.
template <class T>
static Engine::Task<void> Try(Engine::Task<T> step) {
    // The task is owned by this coroutine and its result is dropped. Only exceptions derived from
    // std::exception are stopped here.
    try {
        co_await std::move(step);
    } catch (const std::exception& failure) {
        Engine::LogError("After the run: " + Engine::ToString(failure));
    }
}

Engine::Task<void> CoreRunnerManager::FinishRun() {
    AppManagers::Profiles().EnableRemoteSave(true);
    const bool hasProfile = _statsModel && _tutorialModel;  // else the run counts for nobody
    if (hasProfile) {
        _statsModel->MarkAsDirty();
        // Runs before the tutorial is completed don't raise the count.
        if (_tutorialModel->RunTutorialCompleted)
            _statsModel->AddTotalRuns(1);
        _statsModel->SetHighscore(_runSessionData.EndGamePoints());
    }
    // Cleared before the first wait, so that another run can begin while the rest is still under
    // way.
    IsInActiveRun = false;
    IsRunPaused = false;
    if (!hasProfile)
        co_return;

    // The run counts before anybody waits for a network: the player may close the game, or begin another one.
    Dunrail::RunSessionData run;
    // A copy of just what the challenges need. After a wait, _runSessionData may already belong to
    // the next run.
    run.SetEndGamePoints(_runSessionData.EndGamePoints());
    run.SetMultiplierUsed(_runSessionData.MultiplierUsed());
    ChallengeProgressTracker& progress = AppManagers::Challenges().ProgressTracker;
    // Collects the providers whose progress rose, so that only those are submitted later.
    auto improved = progress.UpdateLocalProgress(run);

    auto tournament = Try(AppManagers::TopRun().FetchAndSetTournamentAsync(false));
    co_await Try(AppManagers::Leaderboards().RefreshLeaderboards());
    // Must be done before the top run's progress is updated below, which needs the tournament.
    // That provider may be in the list from the first update already, and AddOnce keeps it from
    // being submitted twice.
    co_await std::move(tournament);
    // A tournament may have come only now. A new day's challenge may have come, too: the run isn't of that day.
    if (AppManagers::TopRun().UpdateLocalChallengeProgress(run))
        Common::AddOnce<IChallengeProgressProvider*>(improved, &AppManagers::TopRun());
    co_await Try(progress.SubmitChallengesProgress(std::move(improved)));
    co_await Try(PostMetricsAsync());
}

Engine::Task<bool> CoreRunnerManager::PostMetricsAsync() {
    PostMetricsRequest request;
    if (_statsModel) {
        request.AddMetric(Metric::Highscore, _statsModel->Highscore);
        request.AddMetric(Metric::NumOfRuns, _statsModel->TotalRuns);
    }
    const auto response = co_await AppServices::Instance().Friends.PostMetrics(request);
    co_return response->IsSuccess;
}

// Asks for the mark that ConsumeBooster sets and not for the balance, so a booster remains allowed
// after the last one was spent.
bool CoreRunnerManager::IsBoosterAllowed(CurrencyType boosterType) const {
    const ProfileModel* profile = ProfileManager::Current();
    return profile && profile->Wallet.IsCurrencyAllowedInRun(boosterType);
}
void CoreRunnerManager::ConsumeBooster(CurrencyType boosterType) {
    if (ProfileModel* profile = ProfileManager::Current()) {
        profile->Wallet.MarkCurrencyAsAllowedInRun(boosterType);
        profile->Wallet.RemoveCurrency(boosterType, 1, RewardOrigin::Run);
    }
}
int CoreRunnerManager::GetAvailableKeysForUse() const {
    const ProfileModel* profile = ProfileManager::Current();
    return _runSessionData.AvailableKeysForUse() + (profile ? profile->Wallet.GetCurrency(CurrencyType::Keys) : 0);
}
// The run's own keys go first and the wallet pays the rest: with 3 in the run, 5 keys take 2 from
// the wallet. Callers should compare with GetAvailableKeysForUse beforehand.
void CoreRunnerManager::ConsumeKeys(int keys) {
    const int remaining = _runSessionData.ConsumeKeysAndGetRemaining(keys);
    if (ProfileModel* profile = ProfileManager::Current(); profile && remaining > 0)
        profile->Wallet.RemoveCurrency(CurrencyType::Keys, remaining);
    // Kept at once and not at the next interval, or keys already spent could come back after a
    // crash.
    KeepRunWallet();
}

void CoreRunnerManager::ProcessReviveAfterRun(int revivesThisRun, bool hasBonus,
                                              int maxAmountOfIgnoresBeforeUnrevivedReset) {
    ProfileModel* profile = ProfileManager::Current();
    // A run with a revive changes nothing, not even the counters.
    if (!profile || revivesThisRun != 0)
        return;
    ReviveModel& revive = profile->Revive;
    revive.IncrementRunsWithoutReviving();
    if (hasBonus)
        revive.IncrementNumberOfIgnoredReviveBonuses();
    // Both counters start over when the ignored bonuses reach exactly the limit. With a limit of
    // 3, the third ignored bonus does it.
    if (revive.NumberOfIgnoredReviveBonuses != maxAmountOfIgnoresBeforeUnrevivedReset)
        return;
    revive.ResetRunsWithoutReviving();
    revive.ResetNumberOfIgnoredReviveBonuses();
}

void CoreRunnerManager::BuildMilestones() {
    _milestones.clear();
    // A rival is listed only if ahead of both the player's earlier best and the points of this
    // run.
    const std::int64_t points = _runSessionData.PointsEarned();
    if (const auto group = AppManagers::TopRun().ActiveTopRun())
        for (const auto& player : group->players)
            if (player->scores.current > std::max(group->MyScore(), points))
                _milestones.push_back({player, player->scores.current, MilestoneType::TopRun});
    const std::int64_t highscore = _statsModel ? _statsModel->Highscore : 0;
    for (const auto& player : AppManagers::Leaderboards().GetLeaderboardsPlayers(false))
        if (player->Highscore > std::max(highscore, points))
            _milestones.push_back({player, player->Highscore, MilestoneType::Leaderboard});
    const ChallengeManager& challenges = AppManagers::Challenges();
    for (const Data::RewardTier* tier : challenges.GetLockedRewardTiersForActiveDefault()) {
        // Limited before the cast, since a double outside the range of the 64-bit integer has no
        // defined result; 9.0e18 lies just below its maximum.
        const double requirement = std::clamp(static_cast<double>(challenges.RequirementForTier(*tier)), 0.0, 9.0e18);
        _milestones.push_back({nullptr, static_cast<std::int64_t>(requirement), MilestoneType::Challenge});
    }
    // GetNextMilestone cuts from the front and so depends on ascending scores.
    std::stable_sort(_milestones.begin(), _milestones.end(), SortScores);
}

// Removes what has been passed, so each call shortens the list. With 100, 250 and 400 at 250
// points, the first two go and 400 is returned. The pointer holds only until the list changes
// again.
const Milestone* CoreRunnerManager::GetNextMilestone() {
    const std::int64_t points = _runSessionData.PointsEarned();
    const auto next = std::find_if(_milestones.begin(), _milestones.end(),
                                   [points](const Milestone& milestone) { return milestone.Score > points; });
    _milestones.erase(_milestones.begin(), next);
    return _milestones.empty() ? nullptr : &_milestones.front();
}

// Asks the managers afresh and leaves the prepared list alone. Challenge tiers aren't considered
// here.
std::optional<Milestone> CoreRunnerManager::FetchNextScoreMilestoneData(bool onlyFriends) const {
    const std::int64_t points = _runSessionData.PointsEarned();
    std::shared_ptr<const TournamentMetaPlayer> rival;
    if (const auto group = onlyFriends ? nullptr : AppManagers::TopRun().ActiveTopRun())
        rival = group->GetNextMilestone(std::max(group->MyScore(), points));
    const std::int64_t highscore = _statsModel ? _statsModel->Highscore : 0;
    const auto friendAhead = AppManagers::Leaderboards().GetNextMilestone(std::max(highscore, points));
    // The nearer score wins, and a tie goes to the friend: with a friend at 500, a rival at 500
    // loses and one at 400 wins.
    if (friendAhead && !(rival && rival->scores.current < friendAhead->Highscore))
        return Milestone{friendAhead, friendAhead->Highscore, MilestoneType::Leaderboard};
    if (rival)
        return Milestone{rival, rival->scores.current, MilestoneType::TopRun};
    return std::nullopt;
}

}  // namespace QARVO::Dunrail::Meta::CoreRunner
