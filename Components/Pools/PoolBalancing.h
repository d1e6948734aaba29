#pragma once

#include "Components/Pools/SpawnPool.h"
#include "Engine/Platform/Stopwatch.h"

namespace QARVO::Components {

/// Fills the pools ahead, and destroys what they have too many of, within a budget of time in each frame.
///
/// The pools are served in the order of their priorities.
class PoolBalancing {
public:
    int BudgetMS = 5;

    void SetEnabled(bool isEnabled);
    void Begin(std::function<void(float)> onProgress);
    void Trigger();
    bool IsWorking() const { return !_working.expired(); }

private:
    struct PoolPriority {
        int Priority;
        bool IsSpawnPriority;  // of filling, not of culling
        Engine::Ref<SpawnPool> Pool;
    };

    static Engine::Routine Run(PoolBalancing& self, std::shared_ptr<const bool> working);
    static bool DoOne(const PoolPriority& entry, int templatePool);
    int UpdatePriorityList();  // gives how much there is to do
    void StartClock();
    void Report(float progress) const;

    bool _isEnabled = false;
    bool _restart = false;               // another pass is wanted
    bool _forceRestart = false;          // and the running one must stop
    std::weak_ptr<const bool> _working;  // held by the routine: however it ends, this reads as ended
    std::function<void(float)> _onProgress, _nextOnProgress;
    std::vector<PoolPriority> _priorities;
    Engine::Stopwatch _clock;  // of this frame's work
    int _clockFrame = -1;
};

}  // namespace QARVO::Components
