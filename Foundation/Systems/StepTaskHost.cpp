/*
 * Describes the routine host to the engine, with the creation order its class supplies.
 */
#include "Foundation/Systems/StepTaskHost.h"

namespace QARVO::Common {

static void Describe(Engine::TypeBuilder<StepTaskHost>& type) {
    type.Base<Engine::Component>().CreatedAt(StepTaskHost::CreationOrder);
}
static const Engine::Described<StepTaskHost> host;

}  // namespace QARVO::Common
