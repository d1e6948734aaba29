#pragma once

#include "Engine/Platform/DateTime.h"
#include "Profile/ModelBase.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

class WalletModel;

/// The coins and keys of a run that is going on, kept so that they survive a run that never ends.
class WalletOnRunModel final : public ModelBase {
public:
    int Coins() const { return _coins; }
    int Keys() const { return _keys; }
    void SetCoins(int total) { Set(_coins, total); }
    void SetKeys(int total) { Set(_keys, total); }
    void Reset();
    void TransferTo(WalletModel& wallet);

private:
    void Set(int& field, int total) {
        if (field == total)
            return;
        field = total;
        NotifyChanges();
    }

    int _coins = 0;
    int _keys = 0;
};

class UserStatsModel final : public ModelBase {
public:
    Engine::Signal<std::int64_t> OnHighScoreChanged;

    int TotalRuns() const { return _totalRuns; }
    int CurrentRun() const { return _totalRuns + 1; }
    void AddTotalRuns(int runs) {
        _totalRuns += runs;
        NotifyChanges();
    }
    float TotalTimeInRuns() const { return _totalTimeInRuns; }
    void AddTimeInRuns(float seconds) {  // each frame of a run, so it tells nobody
        _totalTimeInRuns += seconds;
        MarkAsDirty();
    }
    std::int64_t Highscore() const { return _highscore; }
    void SetHighscore(std::int64_t score) {
        if (score <= _highscore)
            return;
        _highscore = score;
        OnHighScoreChanged.Raise(score);
        NotifyChanges();
    }

private:
    int _totalRuns = 0;
    float _totalTimeInRuns = 0.0f;
    std::int64_t _highscore = 0;
};

class TutorialModel final : public ModelBase {
public:
    bool RunTutorialCompleted() const { return _runTutorialCompleted; }
    Engine::DateTime TutorialCompletionTime() const { return _tutorialCompletionTime; }
    void MarkTutorialAsCompleted(Engine::DateTime time) {
        _tutorialCompletionTime = time;
        Set(_runTutorialCompleted, true);
    }
    bool HoverboardAllowed() const { return _hoverboardAllowed; }
    void SetHoverboardAllowed(bool allowed) { Set(_hoverboardAllowed, allowed); }
    bool FinalHoverboardNudgeShown() const { return _finalHoverboardNudgeShown; }
    void SetFinalHoverboardNudgeShown(bool shown) { Set(_finalHoverboardNudgeShown, shown); }

private:
    void Set(bool& field, bool value) {
        field = value;
        NotifyChanges();
    }

    bool _runTutorialCompleted = false;
    Engine::DateTime _tutorialCompletionTime;
    bool _hoverboardAllowed = false;
    bool _finalHoverboardNudgeShown = false;
};

/// Counts runs that ended without a revive, for offers that come after several of them.
class ReviveModel final : public ModelBase {
public:
    int RunsWithoutReviving() const { return _runsWithoutReviving; }
    int NumberOfIgnoredReviveBonuses() const { return _numberOfIgnoredReviveBonuses; }
    void IncrementRunsWithoutReviving() { Set(_runsWithoutReviving, _runsWithoutReviving + 1); }
    void IncrementNumberOfIgnoredReviveBonuses() {
        Set(_numberOfIgnoredReviveBonuses, _numberOfIgnoredReviveBonuses + 1);
    }
    void ResetRunsWithoutReviving() { Set(_runsWithoutReviving, 0); }
    void ResetNumberOfIgnoredReviveBonuses() { Set(_numberOfIgnoredReviveBonuses, 0); }

private:
    void Set(int& field, int value) {
        field = value;
        NotifyChanges();
    }

    int _runsWithoutReviving = 0;
    int _numberOfIgnoredReviveBonuses = 0;
};

class SettingsModel final : public ModelBase {
public:
    bool MusicEnabled() const { return _musicEnabled; }
    bool SoundEnabled() const { return _soundEnabled; }

private:
    bool _musicEnabled = true;
    bool _soundEnabled = true;
};

class UpgradesModel final : public ModelBase {
public:
    bool DoubleCoinsActive() const { return _doubleCoinsActive; }
    int GetPowerupLevel(const std::string& powerupId) const {
        const auto found = _powerupLevels.find(powerupId);
        return found == _powerupLevels.end() ? 0 : found->second;
    }

private:
    bool _doubleCoinsActive = false;
    std::map<std::string, int> _powerupLevels;
};

/// Stand-in: the one board that every player has, without upgrades. Another choice is kept in memory.
class BoardsInventoryModel final : public ModelBase {
public:
    const std::string& SelectedBoard() const { return _selectedBoard; }
    void SetSelectedBoard(const std::string& id) { _selectedBoard = id; }
    const std::vector<std::string>& GetSelectedBoardActiveUpgrades() const { return _noUpgrades; }
    const std::vector<std::string>& GetBoardActiveUpgrades(const std::string& /*boardId*/) const {
        return _noUpgrades;
    }

private:
    std::string _selectedBoard = "default";
    std::vector<std::string> _noUpgrades;
};

/// Stand-in: no character hunt has been won, so no reward waits.
class CharacterHuntModel final : public ModelBase {
public:
    int PeekNextPendingCharacterReward() const { return -1; }
};

}  // namespace QARVO::Dunrail::Meta
