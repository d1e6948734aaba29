/*
 * Builds a draft 7 schema directly as the JSON it will be: a JsonSchema is a JsonDict whose
 * members are keywords, and its subschemas are held by shared pointers. Setters return a
 * reference, so calls chain, while the getters hand back subschemas that later steps refine in
 * place. The static functions of JsonSchemaExtensions work on such a schema from outside and add
 * the keywords for conditions and combinations.
 */
#pragma once

#include "Components/Json/JsonParser.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Types.h"

namespace QARVO::Components::JsonValidator {

class JsonSchemaGenerationException : public Engine::Exception {
public:
    // A caught exception can be passed on as `inner`; null stands for no cause.
    explicit JsonSchemaGenerationException(const std::string& message = "Failed to generate JSON Schema.",
                                           std::exception_ptr inner = nullptr)
        : Exception(message, std::move(inner)) {}
};

/// A JSON Schema (draft 7) that is built step by step: each setter returns the schema itself.
///
/// A keyword that means nothing for the schema's type is refused. Two keywords are the game's own: a value
/// that is the key of another record, and a collection whose records others may name.
class JsonSchema final : public Engine::JsonDict {
public:
    // By the standard, Integer also accepts a number without a fraction, such as 2.0, and Number
    // accepts both.
    enum class Type : std::int32_t { Null, Boolean, Object, Array, Number, Integer, String };
    // Apart from Default, the names match draft 7's format values: DateTime is date-time, IdnEmail
    // is idn-email.
    enum class StringFormatType : std::int32_t {
        Default,
        DateTime,
        Time,
        Date,
        Email,
        IdnEmail,
        Hostname,
        IdnHostname,
        Ipv4,
        Ipv6,
        Uri,
        UriReference,
        Iri,
        IriReference,
        UriTemplate,
        JsonPointer,
        RelativeJsonPointer,
        Regex
    };
    using Ptr = std::shared_ptr<JsonSchema>;

    // The two $qarvo keywords lie outside the draft. A standard validator ignores keywords it does
    // not know, so they restrict nothing there.
    static constexpr const char *TypeKey = "type", *EnumKey = "enum", *ItemsKey = "items",
                                *PropertiesKey = "properties", *AdditionalPropertiesKey = "additionalProperties",
                                *PropertyNamesKey = "propertyNames", *RequiredKey = "required", *FormatKey = "format",
                                *MinItemsKey = "minItems", *MaxItemsKey = "maxItems",
                                *MinPropertiesKey = "minProperties", *MaxPropertiesKey = "maxProperties",
                                *MinimumKey = "minimum", *MaximumKey = "maximum", *DefinitionsKey = "definitions",
                                *RefKey = "$ref", *QarvoClassReferenceKey = "$qarvoClassReference",
                                *QarvoReferenceableKey = "$qarvoReferenceable";

    // Sets no type, which in draft 7 leaves the type open. The parts of a RequiredIfAttribute rule
    // start from this.
    JsonSchema() = default;
    explicit JsonSchema(Type schemaType) { OverrideType(schemaType); }
    static Ptr Create(Type schemaType) { return std::make_shared<JsonSchema>(schemaType); }

    JsonSchema& OverrideType(Type newType);
    // A text that may be null is Create(Type::String) followed by AddType(Type::Null).
    JsonSchema& AddType(Type schemaType);  // one more that is allowed
    bool AllowsType(Type schemaType) const;

    // Objects.
    JsonSchema& AddProperty(const std::string& name, Ptr schema);
    // Check the result for null: PropertyOf turns it into an exception that names the field.
    Ptr GetPropertyOrNull(std::string_view name) const;
    // In draft 7 this asks for presence alone, and the name need not be a declared property:
    // RequiredIfAttribute adds it to a schema that declares none.
    JsonSchema& AddRequired(const std::string& propertyName);
    // The count attributes keep member pointers to this, SetMaxProperties, SetMinItems and
    // SetMaxItems, so the four must share one signature.
    JsonSchema& SetMinProperties(std::int32_t n);
    JsonSchema& SetMaxProperties(std::int32_t n);
    // Applies to members that `properties` does not name. The values of a map are described here,
    // so bounds on a map field go to this schema.
    JsonSchema& SetAdditionalPropertiesSchema(Ptr schema);
    // False forbids undeclared members. A raw pointer would choose this overload, since it
    // converts to bool while the constructor of shared_ptr is explicit: pass a Ptr.
    JsonSchema& SetAdditionalPropertiesSchema(bool areAllowed);
    Ptr GetAdditionalPropertiesSchema() const;
    // Checks the keys of an object, not its values.
    JsonSchema& SetPropertyNamesSchema(Ptr propertyNamesSchema);

    // Arrays.
    JsonSchema& SetItemsSchema(Ptr itemsSchema);
    Ptr GetItemsSchemaOrNull() const { return SchemaAt(ItemsKey); }
    JsonSchema& SetMinItems(std::int32_t n);
    JsonSchema& SetMaxItems(std::int32_t n);

    // Numbers: whole or floating, as given.
    JsonSchema& SetMinimum(Engine::Value value);
    // In draft 7 both bounds are inclusive: with a maximum of 10, 10 passes and 11 does not.
    JsonSchema& SetMaximum(Engine::Value value);

    // Texts.
    JsonSchema& SetStringFormat(StringFormatType formatType);
    JsonSchema& SetPattern(const std::string& pattern);

    JsonSchema& SetEnumValues(std::vector<Engine::Value> enumValues);
    std::shared_ptr<Engine::JsonList> GetEnumValuesOrNull() const { return (*this)[EnumKey].List(); }

    // Classes of records.
    bool HasDefinitionSchema(const Engine::TypeInfo& dataModel) const;
    // Definitions give $ref something to point at, which lets a class contain itself without
    // endless nesting.
    JsonSchema& AddDefinitionSchema(const Engine::TypeInfo& dataModel, Ptr objectSchema);
    // Draft 7 validators ignore the keywords beside a $ref, so a constraint put on the referring
    // schema has no effect there.
    JsonSchema& SetSchemaRef(const Engine::TypeInfo& targetType);
    JsonSchema& SetQarvoClassReference(const Engine::TypeInfo& targetType);
    JsonSchema& SetQarvoReferenceable(const Engine::TypeInfo& type);
    JsonSchema& SetJsonSchema7();

    Ptr SchemaAt(std::string_view name) const;  // none when the member is no schema

private:
    void AssertType(const char* reason, std::initializer_list<Type> types) const;
    JsonSchema& With(const char* keyword, Engine::Value value);
};

}  // namespace QARVO::Components::JsonValidator

namespace QARVO::Common {

using Components::JsonValidator::JsonSchema;

// AllOf needs every condition to hold, OneOf exactly one, AnyOf at least one. If two of three
// hold, AnyOf alone passes.
enum class JsonSchemaCombinationMethod : std::int32_t { AllOf, OneOf, AnyOf };

/// Keywords that combine schemas.
class JsonSchemaExtensions {
public:
    static constexpr const char *AllOfKey = "allOf", *OneOfKey = "oneOf", *AnyOfKey = "anyOf", *NotKey = "not",
                                *ConstKey = "const", *IfKey = "if", *ThenKey = "then";
    using Ptr = JsonSchema::Ptr;

    static JsonSchema& SetConstValue(JsonSchema& jsonSchema, Engine::Value value);
    // In draft 7 a failed `if` is no error: it only decides whether `then` is applied.
    static JsonSchema& If(JsonSchema& jsonSchema, const std::string& propertyName, Ptr propertySchema);
    static JsonSchema& Then(JsonSchema& jsonSchema, const std::string& propertyName, Ptr propertySchema);
    static JsonSchema& Then(JsonSchema& jsonSchema, Ptr thenSchema);
    static JsonSchema& Not(JsonSchema& jsonSchema, Ptr negatedSchema);
    static JsonSchema& AddSchemaCombination(JsonSchema& jsonSchema, JsonSchemaCombinationMethod method,
                                            const std::vector<Ptr>& conditions);
    static JsonSchema& AddAllOf(JsonSchema& jsonSchema, const std::vector<Ptr>& conditions);
    static JsonSchema& AddOneOf(JsonSchema& jsonSchema, const std::vector<Ptr>& conditions);
    static JsonSchema& AddAnyOf(JsonSchema& jsonSchema, const std::vector<Ptr>& conditions);
    static Ptr GetOrCreateSchema(JsonSchema& jsonSchema, const std::string& name);
    // Expect null: the markers pass the result through Required before they use it.
    static Ptr GetPropertyNamesSchema(const JsonSchema& schema);
};

}  // namespace QARVO::Common
