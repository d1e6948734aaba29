#include "Foundation/Settings/SerializableVectors.h"

#include "Engine/Types.h"

namespace QARVO::Core::Settings {

void Describe(Engine::TypeBuilder<SerializableVector3>& type) {
    type.Field("a", &SerializableVector3::a).Field("b", &SerializableVector3::b).Field("c", &SerializableVector3::c);
}
void Describe(Engine::TypeBuilder<SerializableVector4>& type) {
    type.Field("a", &SerializableVector4::a)
        .Field("b", &SerializableVector4::b)
        .Field("c", &SerializableVector4::c)
        .Field("d", &SerializableVector4::d);
}
static const Engine::Described<SerializableVector3> vector3;
static const Engine::Described<SerializableVector4> vector4;

}  // namespace QARVO::Core::Settings
