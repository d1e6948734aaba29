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
        : _typeName(std::move(shortName)), _typeFullName(std::move(fullName)), _assemblyHint(std::move(assemblyHint)) {}

    const Engine::TypeInfo* SystemType() const {
        if (!_systemType)
            _systemType = Engine::Types::Find(_typeFullName);
        return *_systemType;
    }
    void SetSystemType(const Engine::TypeInfo* type) { _systemType = type; }
    operator const Engine::TypeInfo*() const { return SystemType(); }

    // As stored last.
    const std::string& ShortTypeName() const { return _typeName; }
    const std::string& FullTypeName() const { return _typeFullName; }
    const std::string& SourceAssembly() const { return _assemblyHint; }
    std::string ToString() const {
        return !_typeFullName.empty() ? _typeFullName : SystemType() ? SystemType()->name : "null";
    }

    void OnBeforeSerialize() {
        const Engine::TypeInfo* const type = SystemType();
        _typeName = type ? type->ShortName() : "";
        _typeFullName = type ? type->name : "";
        _assemblyHint = type ? type->module : "";
    }
    void OnAfterDeserialize() { _systemType.reset(); }

    friend bool operator==(const SerializableSystemType& a, const SerializableSystemType& b) {
        return a.SystemType() == b.SystemType();
    }

private:
    friend void Describe(Engine::TypeBuilder<SerializableSystemType>& type);

    std::string _typeName, _typeFullName, _assemblyHint;
    mutable std::optional<const Engine::TypeInfo*> _systemType;  // looked up when somebody asks
};

/// All classes below the given one of which objects can be made, by module and name.
std::vector<const Engine::TypeInfo*> GetSubTypes(const Engine::TypeInfo& type);
template <class T>
std::vector<const Engine::TypeInfo*> GetSubTypes() {
    return GetSubTypes(Engine::Types::Of<T>());
}

/// Lets designers choose only among the classes below T, or among those that bear the marker T.
struct LimitTypeSelectionAttribute final : Engine::Marker {
    template <class T>
    static LimitTypeSelectionAttribute To() {
        return LimitTypeSelectionAttribute([] {
            if constexpr (std::derived_from<T, Engine::Marker>)
                return Engine::Types::MarkedWith<T>();
            else
                return Engine::Types::DerivedFrom(Engine::Types::Of<T>());
        });
    }
    std::vector<const Engine::TypeInfo*> GetApplicableTypes() const { return _applicable(); }

private:
    using Applicable = std::vector<const Engine::TypeInfo*> (*)();
    explicit LimitTypeSelectionAttribute(Applicable applicable) : _applicable(applicable) {}

    Applicable _applicable;
};

}  // namespace QARVO::Components::Utilities
