#pragma once

#include "Engine/Platform/Stopwatch.h"

namespace QARVO::Components::Utilities::Tickable {

/// Says when it is time for the next turn of something that needs fewer of them than there are frames.
/// Nothing uses it yet.
///
/// It goes by a clock that nobody can set back, or it would stand still until the old time is reached again.
class DelayedTickTimer {
public:
    static constexpr float UnsetFloat = -1.0f;

    explicit DelayedTickTimer(float targetFPS) : _targetFPS(targetFPS) {}

    float TargetFPS() const { return _targetFPS; }
    void SetTargetFPS(float targetFPS) { _targetFPS = targetFPS; }
    float DeltaTime() const { return _deltaTime; }  // seconds since the last turn
    void SetDeltaTime(float seconds) { _deltaTime = seconds; }

    bool Tick() {
        _deltaTime = static_cast<float>(static_cast<double>(_sinceLast.ElapsedTicks()) /
                                        static_cast<double>(Engine::Stopwatch::TicksPerSecond));
        if (1.0f / _targetFPS > _deltaTime)
            return false;
        _sinceLast.Restart();
        return true;
    }

private:
    float _targetFPS;
    float _deltaTime = 0.0f;
    Engine::Stopwatch _sinceLast = Engine::Stopwatch::Started();
};

}  // namespace QARVO::Components::Utilities::Tickable
