/*
 * Describes EngineCollection through its base, Engine::DataObject, and lists no fields for it.
 */
#include "Components/Collections/EngineCollection.h"

namespace QARVO::Components::EngineCollections {

void Describe(Engine::TypeBuilder<EngineCollection>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<EngineCollection> collection;

}  // namespace QARVO::Components::EngineCollections
