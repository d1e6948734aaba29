/*
 * Describes the component that asks for the console's bridge, for the engine's type system.
 */
#include "DevTools/TouchConsole.h"

#include "Engine/Types.h"

namespace QARVO::TouchConsole {

static void Describe(Engine::TypeBuilder<TouchConsoleIntializer>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<TouchConsoleIntializer> touchConsoleIntializer;

}  // namespace QARVO::TouchConsole
