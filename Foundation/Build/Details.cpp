/*
 * Finds the build's data object in the current world by the name "BuildDetails", and describes its
 * identifier as a field.
 */
#include "Foundation/Build/Details.h"

#include "Engine/World.h"

namespace QARVO::Build {

Engine::Ref<Details> Details::Instance() { return Engine::World::Current().FindData<Details>("BuildDetails"); }

void Describe(Engine::TypeBuilder<Details>& type) {
    type.Base<Engine::DataObject>().Field<&Details::_buildIdentifier>();
}
static const Engine::Described<Details> details;

}  // namespace QARVO::Build
