/*
 * Describes the two named data types to the engine, with KeyDataAsset based on NamedDataAsset as
 * in the C++ classes.
 */
#include "Foundation/Systems/NamedDataAsset.h"

#include "Engine/Types.h"

namespace QARVO::Common {

void Describe(Engine::TypeBuilder<NamedDataAsset>& type) { type.Base<Engine::DataObject>(); }
void Describe(Engine::TypeBuilder<KeyDataAsset>& type) { type.Base<NamedDataAsset>(); }
static const Engine::Described<NamedDataAsset> named;
static const Engine::Described<KeyDataAsset> key;

}  // namespace QARVO::Common
