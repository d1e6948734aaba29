#pragma once

#include "Components/Json/JsonParser.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Types.h"

#include <functional>

namespace QARVO::Components::Json {

class JsonReflectionException : public Engine::Exception {
public:
    explicit JsonReflectionException(const std::string& message = "An error occurred in JSON reflection.")
        : Exception(message) {}
};
class SizeLimitException : public Engine::Exception {
public:
    using Exception::Exception;
};

/// An object on its way through the mapper. The pointer may own it, or only say where it lies.
struct JsonObject {
    const Engine::TypeInfo* type = nullptr;
    std::shared_ptr<void> place;
};

/// How one field is written and read.
struct JsonFieldInfo {
    const Engine::FieldInfo* Field = nullptr;
    const Engine::ValueType* ValueType = nullptr;  // of the innermost elements of a list or map
    bool IsKeyField = false;
    bool SerializeByKey = false;  // only the key of the object it holds is written
    bool EnumAsString = false;
    bool FailOnSizeLimit = false;
    bool IgnoreIfDefault = false;
    int SizeLimit = -1;  // most characters of a written text; negative: no limit
    std::string SerializedName;
    std::optional<std::string> SerializedFileName;  // the value has a file of its own

    const Engine::Value* ReadValue(const JsonDict& json) const { return json.Find(SerializedName); }
    void WriteValue(Engine::Value value, JsonDict& json) const { json.Set(SerializedName, std::move(value)); }
    std::string ToLimitedString(std::string text) const;
};

// What a class may say of its fields in its description.

struct JsonFieldInfoModifierAttribute : Engine::Marker {
    virtual void ModifyFieldInfo(JsonFieldInfo& fieldInfo) const = 0;
};
/// Other objects may refer to this one by the field's value.
struct JsonKeyAttribute final : JsonFieldInfoModifierAttribute {
    void ModifyFieldInfo(JsonFieldInfo& fieldInfo) const override { fieldInfo.IsKeyField = true; }
};
struct JsonSerializeKeyOnlyAttribute final : JsonFieldInfoModifierAttribute {
    void ModifyFieldInfo(JsonFieldInfo& fieldInfo) const override { fieldInfo.SerializeByKey = true; }
};
struct EnumAsStringAttribute final : JsonFieldInfoModifierAttribute {
    void ModifyFieldInfo(JsonFieldInfo& fieldInfo) const override { fieldInfo.EnumAsString = true; }
};
struct SerializeFileAttribute final : JsonFieldInfoModifierAttribute {
    explicit SerializeFileAttribute(std::string name) : SerializedFilename(std::move(name)) {}
    void ModifyFieldInfo(JsonFieldInfo& fieldInfo) const override { fieldInfo.SerializedFileName = SerializedFilename; }
    std::string SerializedFilename;
};
struct SerializedSizeLimitAttribute final : JsonFieldInfoModifierAttribute {
    explicit SerializedSizeLimitAttribute(int size, bool failOnLimit = false) : Size(size), FailOnLimit(failOnLimit) {}
    void ModifyFieldInfo(JsonFieldInfo& fieldInfo) const override {
        fieldInfo.SizeLimit = Size;
        fieldInfo.FailOnSizeLimit = FailOnLimit;
    }
    int Size;
    bool FailOnLimit;
};
struct SerializedAsAttribute final : Engine::Marker {
    explicit SerializedAsAttribute(std::string name) : SerializedAsName(std::move(name)) {}
    std::string SerializedAsName;
};
/// The field is described for others, but never written to JSON nor read from it.
struct NonSerializedAttribute final : Engine::Marker {};

/// What the mapper knows of one class.
class JsonClassInfo {
public:
    static const JsonClassInfo& GetJsonTypeReflection(const Engine::TypeInfo& type);  // any thread
    static bool IsClassInfoCached(const Engine::TypeInfo& type);
    static void DiscardClassInfoCache();
    static std::string GetSerializedName(const Engine::FieldInfo& field);

    const Engine::TypeInfo* type;
    std::vector<JsonFieldInfo> CachedSerializedFields;
    std::vector<JsonFieldInfo> CachedSerializedStaticFields;

    bool TypeHasKey() const { return _keyField != nullptr; }
    std::optional<std::string> KeySerializedName() const;
    const JsonFieldInfo* GetSerializationFieldInfoOrNull(std::string_view fieldName) const;

    /// A new object; none when the class is abstract.
    std::shared_ptr<void> Construct(JsonContext& context) const;
    std::optional<std::string> GetKey(const Engine::TypeInfo& objectType, const void* object) const;

private:
    explicit JsonClassInfo(const Engine::TypeInfo& type);
    JsonClassInfo(const JsonClassInfo&) = delete;

    const JsonFieldInfo* _keyField = nullptr;
    const Engine::FieldInfo* _jsonContextField = nullptr;
};

}  // namespace QARVO::Components::Json

template <>
inline constexpr bool Engine::IsWhole<QARVO::Components::Json::JsonContext*> = true;

namespace QARVO::Common {

/// The member is left out when it holds 0, false, "" or nothing.
struct IgnoreIfDefaultAttribute final : Components::Json::JsonFieldInfoModifierAttribute {
    void ModifyFieldInfo(Components::Json::JsonFieldInfo& fieldInfo) const override {
        fieldInfo.IgnoreIfDefault = true;
    }
};

}  // namespace QARVO::Common
