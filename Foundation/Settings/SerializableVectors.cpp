/*
 * Describes the fields of both vector types to the engine, so that they can be handled by type
 * information.
 */
#include "Foundation/Settings/SerializableVectors.h"

#include "Engine/Types.h"

namespace QARVO::Core::Settings {

void Describe(Engine::TypeBuilder<SerializableVector3>& type) {
    type.Field<&SerializableVector3::a>().Field<&SerializableVector3::b>().Field<&SerializableVector3::c>();
}
void Describe(Engine::TypeBuilder<SerializableVector4>& type) {
    type.Field<&SerializableVector4::a>()
        .Field<&SerializableVector4::b>()
        .Field<&SerializableVector4::c>()
        .Field<&SerializableVector4::d>();
}
// These objects tie the descriptions above to their types; a field missing there stays unknown to
// the engine.
static const Engine::Described<SerializableVector3> vector3;
static const Engine::Described<SerializableVector4> vector4;

}  // namespace QARVO::Core::Settings
