#pragma once

#include "Engine/DataObject.h"
#include "Foundation/Variables/ToggleValue.h"
#include "RunnerCore/Track/Chunks/ChunkBoundarySlot.h"

#include <memory>

class MTRandomGen;

namespace QARVO::Dunrail {

class Scheduler;

/// A way through the world: who chooses its sections, and what all of it has in common.
class RouteConfig final : public Engine::DataObject {
public:
    const Engine::Ref<Dunrail::Scheduler>& GetScheduler() const { return _scheduler; }
    const ConstraintPair& Constraints() const { return _forceConstraints; }
    bool IsSeedForced() const { return _forceSeed.On; }
    std::uint32_t Seed();  // another one at each call, unless it is forced

private:
    friend void Describe(Engine::TypeBuilder<RouteConfig>& type);

    // Set in content.
    Engine::Ref<Dunrail::Scheduler> _scheduler;
    Common::ToggleInt _forceSeed;
    ConstraintPair _forceConstraints;  // stronger than those of the sections

    std::shared_ptr<MTRandomGen> _seeds;  // of the runs after the first
};

}  // namespace QARVO::Dunrail
