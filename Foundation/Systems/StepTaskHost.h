/*
 * Offers a narrow interface for starting routines, so that callers need not know the component
 * behind it. The routine is started on the host, and its handle goes back to the caller.
 */
#pragma once

#include "Engine/Routine.h"
#include "Foundation/Singletons/SingletonComponent.h"

namespace QARVO::Common {

struct IStepTaskHost {
    virtual ~IStepTaskHost() = default;
    virtual Engine::RoutineHandle StartStepTask(Engine::Routine task) = 0;
};

/// Runs routines that must outlive who started them.
class StepTaskHost final : public Components::Utilities::SingletonComponent<StepTaskHost>, public IStepTaskHost {
public:
    Engine::RoutineHandle StartStepTask(Engine::Routine task) override { return Engine::Start(*this, std::move(task)); }
};

}  // namespace QARVO::Common
