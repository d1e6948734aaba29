/*
 * Describes the container to the engine as a data object, without fields of its own.
 */
#include "Foundation/Random/QarvoRandomContainer.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

static void Describe(Engine::TypeBuilder<QarvoRandomContainer>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<QarvoRandomContainer> container;

}  // namespace QARVO::Dunrail
