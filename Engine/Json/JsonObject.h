#pragma once

#include "Engine/Json/Json.h"
#include "Engine/Types.h"

namespace Engine {

/// What a settings file that leaves out the field sets it to. Without one a number becomes 0 and a flag false;
/// texts, lists and records stay as the constructor leaves them.
struct DeclaredDefault final : Marker {
    explicit DeclaredDefault(Value declared) : value(std::move(declared)) {}
    Value value;
};

/// Makes an object and sets the fields that the text names; plain ones that it leaves out, or calls null, get
/// their declared default. None for a malformed text; a ConversionError names the member that does not fit.
std::shared_ptr<void> ReadSettings(const TypeInfo& type, std::string_view json);
template <class T>
std::shared_ptr<T> ReadSettings(std::string_view json) {
    return std::static_pointer_cast<T>(ReadSettings(Types::Of<T>(), json));
}

/// Changes only the fields that the text names, in nested objects, too. Throws for a malformed text.
void OverwriteFromJson(const TypeInfo& type, void* object, std::string_view json);
template <class T>
void OverwriteFromJson(T& object, std::string_view json) {
    OverwriteFromJson(Types::Of<T>(), &object, json);
}

/// All described fields under their names, enumerations as numbers.
std::string WriteObject(const TypeInfo& type, const void* object, JsonLayout layout = JsonLayout::Compact);
template <class T>
std::string WriteObject(const T& object, JsonLayout layout = JsonLayout::Compact) {
    return WriteObject(Types::Of<T>(), &object, layout);
}

}  // namespace Engine
