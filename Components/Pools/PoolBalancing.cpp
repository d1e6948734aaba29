/*
 * Spreads the filling and culling of pools over many frames with a single routine. Begin and
 * Trigger set flags and start Run unless it is alive; Run sorts the work with UpdatePriorityList
 * and calls DoOne until the frame's budget is spent. While it runs, `_restart` asks for another
 * pass afterwards and `_forceRestart` also cuts the current one short.
 */
#include "Components/Pools/PoolBalancing.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Application.h"
#include "Engine/Time.h"

#include <algorithm>

namespace QARVO::Components {

void PoolBalancing::SetEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    if (isEnabled)
        Trigger();
}

void PoolBalancing::Begin(std::function<void(float)> onProgress) {
    // The callback waits here until a pass takes it up. If balancing is disabled, that happens
    // after SetEnabled(true).
    _nextOnProgress = std::move(onProgress);
    if (_nextOnProgress)
        _nextOnProgress(0.0f);
    _forceRestart = _restart = true;
    Trigger();
}

void PoolBalancing::Trigger() {
    if (!_isEnabled || Engine::Application::IsQuitting())
        return;
    // Set before the check below, so that a running routine sees it and makes another pass.
    _restart = true;
    if (IsWorking())
        return;
    // Working already now: the default pool may have to be made, and each new pool comes here again.
    auto working = std::make_shared<const bool>(true);
    _working = working;
    const auto host = PoolManager::GetDefaultSpawnPool();
    Engine::Start(*host, Run(*this, std::move(working)));
}

Engine::Routine PoolBalancing::Run(PoolBalancing& self, std::shared_ptr<const bool> working) {
    co_await Engine::NextFrame();
    while (self._restart) {
        // Cleared before the work starts: a request that arrives during the pass must survive
        // until the loop tests it.
        self._restart = self._forceRestart = false;
        self._onProgress = std::exchange(self._nextOnProgress, {});
        self.StartClock();
        // At least 1, since it is a divisor.
        const auto total = static_cast<float>(std::max(self.UpdatePriorityList(), 1));
        float done = 0.0f;

        // The pools may change while a frame passes, so each step looks them up anew.
        for (std::size_t i = 0; i < self._priorities.size() && !self._forceRestart; ++i) {
            const PoolPriority entry = self._priorities[i];
            for (int pool = 0; entry.Pool && pool < entry.Pool->TemplatePoolCount();) {
                // The index moves on only when this template has nothing left to do.
                if (!DoOne(entry, pool)) {
                    ++pool;
                    continue;
                }
                ++done;
                // Tested after the operation, so a frame does at least one, however small the
                // budget.
                if (self._clock.ElapsedMilliseconds() < self.BudgetMS)
                    continue;
                self._clock.Stop();
                // Pools may grow after the total was counted: 5 done of 4 is reported as 1.
                self.Report(std::min(done / total, 1.0f));
                co_await Engine::NextFrame();
                self.StartClock();
                if (self._forceRestart)
                    break;
            }
        }
        // Also reached after a forced restart, so the replaced listener still hears of an end.
        self.Report(1.0f);
        self._onProgress = {};
    }
    self._clock.Stop();
    working.reset();
}

// False means that nothing is left to do, or that no copy could be made; the caller then goes on
// to the next template.
bool PoolBalancing::DoOne(const PoolPriority& entry, int index) {
    TemplatePool& pool = entry.Pool->GetTemplatePool(index);
    if (!entry.IsSpawnPriority) {
        if (pool.SurplusCount() <= 0)
            return false;
        pool.DestroyOneDespawned();
        return true;
    }
    if (!pool.template_ || pool.TotalCount() >= pool.WantedCount())
        return false;
    const auto instance = pool.SpawnNew();
    if (!instance)
        return false;
    // Despawned at once, so that the new copy lies ready in the pool.
    pool.DespawnInstance(*instance, false);
    return true;
}

int PoolBalancing::UpdatePriorityList() {
    int operations = 0;
    _priorities.clear();
    for (const auto& [name, pool] : PoolManager::Pools()) {
        if (!pool)
            continue;
        // Dead copies must go first, or they would distort the counts below.
        for (int i = 0; i < pool->TemplatePoolCount(); ++i)
            pool->GetTemplatePool(i).DropDead();
        _priorities.push_back({pool->spawnPriority, true, pool});
        _priorities.push_back({pool->despawnPriority, false, pool});
        operations += pool->GetBalanceOperations();
    }
    // Lower numbers come first. A pool with 0 for filling and 10 for culling is filled before, and
    // culled after, one with 5 for both. On a tie the stable sort keeps filling ahead of culling
    // within a pool.
    std::stable_sort(_priorities.begin(), _priorities.end(),
                     [](const PoolPriority& a, const PoolPriority& b) { return a.Priority < b.Priority; });
    return operations;
}

void PoolBalancing::StartClock() {
    // A second start in the same frame keeps the time already spent, so a new pass gets no fresh
    // budget.
    if (_clockFrame != Engine::Time::Frame())
        _clock.Reset();
    _clockFrame = Engine::Time::Frame();
    _clock.Start();
}

void PoolBalancing::Report(float progress) const {
    if (_onProgress)
        _onProgress(progress);
}

}  // namespace QARVO::Components
