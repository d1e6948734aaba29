/*
 * Lists the classes that can be made below a given one, and describes which fields of a stored
 * class reference are kept.
 */
#include "Foundation/Reflection/SerializableSystemType.h"

namespace QARVO::Components::Utilities {

std::vector<const Engine::TypeInfo*> GetSubTypes(const Engine::TypeInfo& type) {
    std::vector<const Engine::TypeInfo*> subTypes = Engine::Types::DerivedFrom(type);
    std::erase_if(subTypes, [&](const Engine::TypeInfo* one) { return one == &type || one->isAbstract; });
    return subTypes;
}

// Only the names are described, not the resolved pointer, which has to be looked up again after
// loading.
void Describe(Engine::TypeBuilder<SerializableSystemType>& type) {
    type.Field<&SerializableSystemType::_typeName>()
        .Field<&SerializableSystemType::_typeFullName>()
        .Field<&SerializableSystemType::_assemblyHint>();
}
static const Engine::Described<SerializableSystemType> systemType;

}  // namespace QARVO::Components::Utilities
