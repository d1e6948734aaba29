#pragma once

#include "Engine/Types.h"

#include <optional>

namespace QARVO::Components::Utilities {

/// A class that content refers to. It is stored by name, and survives the class's end: then it holds none,
/// but still tells the name.
class SerializableSystemType {
public:
    SerializableSystemType() = default;
    SerializableSystemType(const Engine::TypeInfo* type) : _systemType(type) {}
    SerializableSystemType(std::string shortName, std::string fullName, std::string assemblyHint)
        : _typeName(std::move(shortName)),
          _typeFullName(std::move(fullName)),
          _assemblyHint(std::move(assemblyHint)) {
        OnAfterDeserialize();
    }

    const Engine::TypeInfo* SystemType() const { return _systemType; }
    void SetSystemType(const Engine::TypeInfo* type) { _systemType = type; }
    operator const Engine::TypeInfo*() const { return _systemType; }

    // As stored last.
    const std::string& ShortTypeName() const { return _typeName; }
    const std::string& FullTypeName() const { return _typeFullName; }
    const std::string& SourceAssembly() const { return _assemblyHint; }
    std::string ToString() const {
        return !_typeFullName.empty() ? _typeFullName : _systemType ? _systemType->name : "null";
    }

    void OnBeforeSerialize() {
        _typeName = _systemType ? _systemType->ShortName() : "";
        _typeFullName = _systemType ? _systemType->name : "";
        _assemblyHint = _systemType ? _systemType->module : "";
    }
    void OnAfterDeserialize() { _systemType = Engine::Types::Find(_typeFullName); }

    friend bool operator==(const SerializableSystemType& a, const SerializableSystemType& b) {
        return a._systemType == b._systemType;
    }

private:
    friend void Describe(Engine::TypeBuilder<SerializableSystemType>& type);

    std::string _typeName, _typeFullName, _assemblyHint;
    const Engine::TypeInfo* _systemType = nullptr;
};

/// All classes below the given one of which objects can be made, by module and name.
std::vector<const Engine::TypeInfo*> GetSubTypes(const Engine::TypeInfo& type);
template <class T>
std::vector<const Engine::TypeInfo*> GetSubTypes() {
    return GetSubTypes(Engine::Types::Of<T>());
}

}  // namespace QARVO::Components::Utilities
