#pragma once

#include <string>

namespace QARVO::Dunrail::Meta {

/// What happened since the run began, or since the runner was revived in it.
struct PlayerRunStats {
    int RunNumber = 0;  // 1, and one more after each revive
    float RunTime = 0.0f;

    int HoverboardsUsed = 0;
    int HoverboardHits = 0;
    int HeadstartsUsed = 0;
    int ScoreBoostersUsed = 0;
    int TokensCollected = 0;
    int KeysCollected = 0;
    int BoxesCollected = 0;
    int LettersCollected = 0;
    int StumbleCount = 0;

    std::string ChunkBefore, ChunkCurrent, ChunkAfter;  // of the track around the runner
    int RunSpeed = 0;
    float AvgFps = 0.0f;
    float MaxFrameTimeLastSeconds = 0.0f;  // in milliseconds

    // The run's totals when they were told last, so that each part tells its own share.
    int CoinsCollectedLastRun = 0;
    int ScoreLastRun = 0;
};

}  // namespace QARVO::Dunrail::Meta
