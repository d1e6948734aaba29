#pragma once

#include "Components/Json/JsonClassInfo.h"
#include "Components/Json/Schema/JsonSchema.h"
#include "Foundation/Reflection/SerializableSystemType.h"

#include "Engine/DataObject.h"

/// What a record says of the values that its fields may hold. Whoever generates its schema asks each marker
/// to add its constraint.
namespace QARVO::Components::JsonValidator {

using Json::JsonFieldInfo;

struct JsonPropertyValidationAttribute : Engine::Marker {
    /// `objectSchema` has a property for each written field of the class.
    virtual void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const = 0;
};

/// How many elements a list or map has.
class CountLimitAttribute : public JsonPropertyValidationAttribute {
public:
    std::int32_t Count() const { return _count; }
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;

protected:
    using Setter = JsonSchema& (JsonSchema::*)(std::int32_t);
    CountLimitAttribute(JsonSchema::Type type, Setter set, std::int32_t count)
        : _type(type), _set(set), _count(count) {}

private:
    JsonSchema::Type _type;
    Setter _set;
    std::int32_t _count;
};
struct ArrayMinItemsAttribute final : CountLimitAttribute {
    explicit ArrayMinItemsAttribute(std::int32_t minItems)
        : CountLimitAttribute(JsonSchema::Type::Array, &JsonSchema::SetMinItems, minItems) {}
};
struct ArrayMaxItemsAttribute final : CountLimitAttribute {
    explicit ArrayMaxItemsAttribute(std::int32_t maxItems)
        : CountLimitAttribute(JsonSchema::Type::Array, &JsonSchema::SetMaxItems, maxItems) {}
};
struct DictionaryMinItemsAttribute final : CountLimitAttribute {
    explicit DictionaryMinItemsAttribute(std::int32_t minItems)
        : CountLimitAttribute(JsonSchema::Type::Object, &JsonSchema::SetMinProperties, minItems) {}
};
struct DictionaryMaxItemsAttribute final : CountLimitAttribute {
    explicit DictionaryMaxItemsAttribute(std::int32_t maxItems)
        : CountLimitAttribute(JsonSchema::Type::Object, &JsonSchema::SetMaxProperties, maxItems) {}
};

/// The least that the field, or each element of a list or map, may be. Whole or floating, as given.
class MinimumValueAttribute final : public JsonPropertyValidationAttribute {
public:
    explicit MinimumValueAttribute(Engine::Value minimum) : _minimum(std::move(minimum)) {}
    const Engine::Value& Minimum() const { return _minimum; }
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;

private:
    Engine::Value _minimum;
};
class MaximumValueAttribute final : public JsonPropertyValidationAttribute {
public:
    explicit MaximumValueAttribute(Engine::Value maximum) : _maximum(std::move(maximum)) {}
    const Engine::Value& Maximum() const { return _maximum; }
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;

private:
    Engine::Value _maximum;
};

struct RequiredAttribute final : JsonPropertyValidationAttribute {
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;
};

// Of classes.
struct FailOnAdditionalPropertiesAttribute final : Engine::Marker {};
struct ValidatableDataAttribute final : Engine::Marker {};

struct ValidatedData {
    Utilities::SerializableSystemType DataType;
    std::string DataAssetName;
};
/// Lists the stored data that are to be checked. Nothing uses it yet.
class ValidatedDataContainer final : public Engine::DataObject {
public:
    std::vector<ValidatedData> DataSources;
};

}  // namespace QARVO::Components::JsonValidator

namespace QARVO::Common {

using Components::JsonValidator::JsonFieldInfo;
using Components::JsonValidator::JsonPropertyValidationAttribute;

/// Required when another field of the class has the given value.
struct RequiredIfAttribute final : JsonPropertyValidationAttribute {
    explicit RequiredIfAttribute(std::string conditionFieldPath, Engine::Value referenceValue = true)
        : ConditionFieldPath(std::move(conditionFieldPath)), ReferenceValue(std::move(referenceValue)) {}
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;

    std::string ConditionFieldPath;
    Engine::Value ReferenceValue;
};

// Classes are given as `&Types::Of<T>`, since they may be described later than the field.
using TypeOfClass = const Engine::TypeInfo& (*)();

/// Others may name records of that class by the values of this field.
class ReferenceableAsAttribute final : public JsonPropertyValidationAttribute {
public:
    explicit ReferenceableAsAttribute(TypeOfClass referencedType) : _referencedType(referencedType) {}
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;

private:
    TypeOfClass _referencedType;
};
/// Others may name the map's records by their keys.
struct ReferenceableDictionaryAttribute final : JsonPropertyValidationAttribute {
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;
};
/// Names a record of that class: by its value, or by the keys of a map.
class TypedKeyReferenceAttribute final : public JsonPropertyValidationAttribute {
public:
    explicit TypedKeyReferenceAttribute(TypeOfClass type, bool referenceByKey = false)
        : _referencedType(type), _referenceByKey(referenceByKey) {}
    const Engine::TypeInfo& ReferencedType() const { return _referencedType(); }
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;

private:
    TypeOfClass _referencedType;
    bool _referenceByKey;
};

}  // namespace QARVO::Common
