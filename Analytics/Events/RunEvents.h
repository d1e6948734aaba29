#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "Analytics/PlayerRunStats.h"

namespace QARVO::Dunrail {
class RunSessionData;
struct ReviveChoiceInfo;
struct ReviveHintInfo;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

enum class RunEndedReason { None, Hit, Stumble, Leave, Quit };

/// What the player set out with.
class GameStartedEvent final : public AnalyticsDataEvent {
public:
    GameStartedEvent() : AnalyticsDataEvent("game_started") {}
    GameStartedEvent& Configure();
};

/// A run ended, or was interrupted by a crash from which the runner may be revived.
class RunFinishedEvent final : public AnalyticsDataEvent {
public:
    RunFinishedEvent() : AnalyticsDataEvent("run_finished") {}
    /// It also takes the run's totals into the numbers, for the part after this one.
    RunFinishedEvent& Configure(RunEndedReason reason, const RunSessionData& run, PlayerRunStats& stats);
};

class ReviveOfferedEvent final : public AnalyticsDataEvent {
public:
    ReviveOfferedEvent() : AnalyticsDataEvent("revive_offered") {}
    ReviveOfferedEvent& Configure(const ReviveChoiceInfo& choice, const ReviveHintInfo* hint, const std::string& bonus,
                                  int runNumber);
};

enum class FTUEStep {
    None,
    TapToPlay,
    Jump1,
    Jump2,
    Roll1,
    Roll2,
    Left1,
    Right1,
    Right2,
    Left2,
    FirstHighScore,
    UseHoverboard,
    TokenBoxPopup,
    TokenBoxClaimed,
    GreatRun,
    ConnectAndCollect,
    NeedHelpHoverboards,
    PlayWithFriends,
    RateDunrailGlidors,
    GetHigherScores,
    DataHandleShown,
    SyncProgress,
};

/// A new player came one step further.
class FTUEStepEvent final : public AnalyticsDataEvent {
public:
    FTUEStepEvent() : AnalyticsDataEvent("ftue_step") {}
    FTUEStepEvent& Configure(FTUEStep step) {
        Clear();
        AddParameter("step", step);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
