/*
 * Builds JSON Schema documents keyword by keyword, where each schema is itself the dictionary that
 * holds its keywords. Setters return the schema they changed, so calls can be chained. Those that
 * suit only certain types first ask AssertType, which reads the "type" keyword as it stands at
 * that moment; set the type first, since a later change doesn't check earlier constraints again.
 * Nested schemas are stored as plain dictionary pointers and cast back when read. The extensions
 * add conditions and combinations to the same dictionaries.
 */
#include "Components/Json/Schema/JsonSchema.h"

#include <algorithm>

namespace QARVO::Components::JsonValidator {
namespace {

using Node = std::shared_ptr<Engine::JsonDict>;

const char* TextOf(JsonSchema::Type type) {
    constexpr const char* texts[] = {"null", "boolean", "object", "array", "number", "integer", "string"};
    const auto index = static_cast<std::size_t>(type);
    // The texts are indexed by the enumeration's values, so both must keep the same order. A value
    // past the end throws before the table is read.
    if (index >= std::size(texts))
        throw JsonSchemaGenerationException("Invalid schema type.");
    return texts[index];
}
Engine::Value TextOf(JsonSchema::StringFormatType format) {
    // The position of a text is the value of its format. The first entry has no text and turns
    // into a none value.
    constexpr const char* texts[] = {nullptr,
                                     "date-time",
                                     "time",
                                     "date",
                                     "email",
                                     "idn-email",
                                     "hostname",
                                     "idn-hostname",
                                     "ipv4",
                                     "ipv6",
                                     "uri",
                                     "uri-reference",
                                     "iri",
                                     "iri-reference",
                                     "uri-template",
                                     "json-pointer",
                                     "relative-json-pointer",
                                     "regex"};
    const char* const text = texts[static_cast<std::size_t>(format)];
    return text ? Engine::Value(text) : Engine::Value();
}

}  // namespace

JsonSchema& JsonSchema::With(const char* keyword, Engine::Value value) {
    Set(keyword, std::move(value));
    return *this;
}
// The cast finds only nodes that were created as JsonSchema. A plain dictionary under the keyword
// gives null, even if its content would make a schema.
JsonSchema::Ptr JsonSchema::SchemaAt(std::string_view name) const {
    return std::dynamic_pointer_cast<JsonSchema>((*this)[name].Dict());
}
// One allowed type out of the list is enough. A schema of type "string" makes SetMinItems throw,
// while one without a type passes every such check. The reason becomes part of the error text.
void JsonSchema::AssertType(const char* reason, std::initializer_list<Type> types) const {
    if (std::none_of(types.begin(), types.end(), [this](Type type) { return AllowsType(type); }))
        throw JsonSchemaGenerationException("This schema does not allow " + std::string(reason));
}

// Replaces whatever was there, including a list of several types; AddType keeps the earlier ones.
JsonSchema& JsonSchema::OverrideType(Type newType) { return With(TypeKey, TextOf(newType)); }
// Widens a type that must already be set, because a missing one means "all types" and adding to it
// would narrow the schema instead.
JsonSchema& JsonSchema::AddType(Type schemaType) {
    const Engine::Value* known = Find(TypeKey);
    if (!known)
        throw Engine::MissingKeyException("The schema has no \"type\" yet.");
    auto types = known->List();
    // A single text becomes a list first: "string" with Null added gives ["string", "null"]. An
    // existing list is extended, without a search for duplicates.
    if (!types)
        types = std::make_shared<Engine::JsonList>(std::vector{*known});
    types->Add(TextOf(schemaType));
    return With(TypeKey, types);
}
// Compares names exactly, so a schema of type "number" doesn't count as allowing Integer. Callers
// that accept both must list both, as SetMinimum does.
bool JsonSchema::AllowsType(Type schemaType) const {
    const auto isMeant = [text = TextOf(schemaType)](const Engine::Value& value) {
        const auto* known = value.If<std::string>();
        return known && *known == text;
    };
    const Engine::Value* types = Find(TypeKey);
    // A schema without a type restricts nothing, so every type is allowed.
    if (!types)
        return true;
    const auto list = types->List();
    return list ? std::any_of(list->begin(), list->end(), isMeant) : isMeant(*types);
}

JsonSchema& JsonSchema::AddProperty(const std::string& name, Ptr schema) {
    AssertType("object properties", {Type::Object});
    // The conversion to Node shares the schema and doesn't copy it. Its real class stays
    // JsonSchema, which is what lets GetPropertyOrNull cast it back.
    GetOrCreateDict(PropertiesKey)->Add(name, Node(std::move(schema)));
    return *this;
}
JsonSchema::Ptr JsonSchema::GetPropertyOrNull(std::string_view name) const {
    return std::dynamic_pointer_cast<JsonSchema>((*GetDict(PropertiesKey))[name].Dict());
}
// Only records the name. Whether AddProperty has described that property isn't checked, so the two
// calls can come in either order.
JsonSchema& JsonSchema::AddRequired(const std::string& propertyName) {
    AssertType("object property requirements", {Type::Object});
    GetOrCreateList(RequiredKey)->Add(propertyName);
    return *this;
}
JsonSchema& JsonSchema::SetMinProperties(std::int32_t n) {
    AssertType("dictionary length constraint", {Type::Object});
    return With(MinPropertiesKey, n);
}
JsonSchema& JsonSchema::SetMaxProperties(std::int32_t n) {
    AssertType("dictionary length constraint", {Type::Object});
    return With(MaxPropertiesKey, n);
}
// Shares its keyword with the overload for a bool, so the later of the two calls decides.
JsonSchema& JsonSchema::SetAdditionalPropertiesSchema(Ptr schema) {
    AssertType("object property schemas", {Type::Object});
    return With(AdditionalPropertiesKey, Node(std::move(schema)));
}
JsonSchema& JsonSchema::SetAdditionalPropertiesSchema(bool areAllowed) {
    AssertType("object property schemas", {Type::Object});
    return With(AdditionalPropertiesKey, areAllowed);
}
// A bool under this keyword is no schema. To learn whether further properties are allowed at all,
// read the keyword itself.
JsonSchema::Ptr JsonSchema::GetAdditionalPropertiesSchema() const { return SchemaAt(AdditionalPropertiesKey); }
JsonSchema& JsonSchema::SetPropertyNamesSchema(Ptr propertyNamesSchema) {
    AssertType("property names schemas", {Type::Object});
    // Stricter than AssertType: the names schema must state the type "string" itself, and one
    // without a type is refused. Keys of JSON objects are always strings.
    if (propertyNamesSchema->GetString(TypeKey) != "string")
        throw JsonSchemaGenerationException("propertyNames schemas MUST be 'string' type schemas");
    return With(PropertyNamesKey, Node(std::move(propertyNamesSchema)));
}

JsonSchema& JsonSchema::SetItemsSchema(Ptr itemsSchema) {
    AssertType("array elements", {Type::Array});
    return With(ItemsKey, Node(std::move(itemsSchema)));
}
JsonSchema& JsonSchema::SetMinItems(std::int32_t n) {
    AssertType("array length constraint", {Type::Array});
    return With(MinItemsKey, n);
}
JsonSchema& JsonSchema::SetMaxItems(std::int32_t n) {
    AssertType("array length constraint", {Type::Array});
    return With(MaxItemsKey, n);
}

// Takes a Value so that whole and fractional bounds go through one method. The bound itself isn't
// compared with the maximum or with the schema's type.
JsonSchema& JsonSchema::SetMinimum(Engine::Value value) {
    AssertType("the minimum keyword", {Type::Integer, Type::Number});
    return With(MinimumKey, std::move(value));
}
JsonSchema& JsonSchema::SetMaximum(Engine::Value value) {
    AssertType("the maximum keyword", {Type::Integer, Type::Number});
    return With(MaximumKey, std::move(value));
}

JsonSchema& JsonSchema::SetStringFormat(StringFormatType formatType) {
    AssertType("setting string format", {Type::String});
    return With(FormatKey, TextOf(formatType));
}
JsonSchema& JsonSchema::SetPattern(const std::string& pattern) {
    AssertType("setting string pattern", {Type::String});
    return With("pattern", pattern);
}
// Makes no type check, since the values of an enumeration may be of any JSON type, even mixed.
JsonSchema& JsonSchema::SetEnumValues(std::vector<Engine::Value> enumValues) {
    return With(EnumKey, std::make_shared<Engine::JsonList>(std::move(enumValues)));
}

bool JsonSchema::HasDefinitionSchema(const Engine::TypeInfo& dataModel) const {
    return GetDict(DefinitionsKey)->Contains(dataModel.name);
}
// Definitions are filed under the class name alone, the same key that HasDefinitionSchema looks up
// and SetSchemaRef points to. Two classes of equal name would share one entry.
JsonSchema& JsonSchema::AddDefinitionSchema(const Engine::TypeInfo& dataModel, Ptr objectSchema) {
    GetOrCreateDict(DefinitionsKey)->Set(dataModel.name, Node(std::move(objectSchema)));
    return *this;
}
// The path starts at the root of the document, so the definition must be added to the root schema
// and not to the nested one that refers to it. Nothing here checks that it exists.
JsonSchema& JsonSchema::SetSchemaRef(const Engine::TypeInfo& targetType) {
    return With(RefKey, "#/" + std::string(DefinitionsKey) + "/" + targetType.name);
}
// Stores just the class name under a keyword of its own. Unlike SetSchemaRef it forms no path and
// needs no definition.
JsonSchema& JsonSchema::SetQarvoClassReference(const Engine::TypeInfo& targetType) {
    return With(QarvoClassReferenceKey, targetType.name);
}
JsonSchema& JsonSchema::SetQarvoReferenceable(const Engine::TypeInfo& type) {
    return With(QarvoReferenceableKey, type.name);
}
// Names the dialect for the whole document, so it belongs on the root schema.
JsonSchema& JsonSchema::SetJsonSchema7() { return With("$schema", "http://json-schema.org/draft-07/schema#"); }

}  // namespace QARVO::Components::JsonValidator

namespace QARVO::Common {

using Ptr = JsonSchema::Ptr;
using Node = std::shared_ptr<Engine::JsonDict>;

JsonSchema& JsonSchemaExtensions::SetConstValue(JsonSchema& jsonSchema, Engine::Value value) {
    jsonSchema.Set(ConstKey, std::move(value));
    return jsonSchema;
}
// Calls add up: each puts one more property into the same condition. The condition is created
// without a type, so the object check in AddProperty passes.
JsonSchema& JsonSchemaExtensions::If(JsonSchema& jsonSchema, const std::string& propertyName, Ptr propertySchema) {
    GetOrCreateSchema(jsonSchema, IfKey)->AddProperty(propertyName, std::move(propertySchema));
    return jsonSchema;
}
JsonSchema& JsonSchemaExtensions::Then(JsonSchema& jsonSchema, const std::string& propertyName, Ptr propertySchema) {
    GetOrCreateSchema(jsonSchema, ThenKey)->AddProperty(propertyName, std::move(propertySchema));
    return jsonSchema;
}
// Replaces the whole branch, including properties set through the other overload. Properties added
// afterwards go into the very schema passed here, because it is shared.
JsonSchema& JsonSchemaExtensions::Then(JsonSchema& jsonSchema, Ptr thenSchema) {
    jsonSchema.Set(ThenKey, Node(std::move(thenSchema)));
    return jsonSchema;
}
JsonSchema& JsonSchemaExtensions::Not(JsonSchema& jsonSchema, Ptr negatedSchema) {
    jsonSchema.Set(NotKey, Node(std::move(negatedSchema)));
    return jsonSchema;
}
JsonSchema& JsonSchemaExtensions::AddSchemaCombination(JsonSchema& jsonSchema, JsonSchemaCombinationMethod method,
                                                       const std::vector<Ptr>& conditions) {
    // The order must match the enumeration, whose value picks the keyword.
    constexpr const char* keys[] = {AllOfKey, OneOfKey, AnyOfKey};
    // Conditions join a list that may already exist, so a second call with the same method extends
    // the first.
    const auto list = jsonSchema.GetOrCreateList(keys[static_cast<std::size_t>(method)]);
    for (const Ptr& condition : conditions)
        list->Add(Node(condition));
    return jsonSchema;
}
JsonSchema& JsonSchemaExtensions::AddAllOf(JsonSchema& jsonSchema, const std::vector<Ptr>& conditions) {
    return AddSchemaCombination(jsonSchema, JsonSchemaCombinationMethod::AllOf, conditions);
}
// Exactly one condition may hold, so a value that fits two of them is rejected. For conditions
// that overlap, AddAnyOf is the fitting choice.
JsonSchema& JsonSchemaExtensions::AddOneOf(JsonSchema& jsonSchema, const std::vector<Ptr>& conditions) {
    return AddSchemaCombination(jsonSchema, JsonSchemaCombinationMethod::OneOf, conditions);
}
JsonSchema& JsonSchemaExtensions::AddAnyOf(JsonSchema& jsonSchema, const std::vector<Ptr>& conditions) {
    return AddSchemaCombination(jsonSchema, JsonSchemaCombinationMethod::AnyOf, conditions);
}
Ptr JsonSchemaExtensions::GetOrCreateSchema(JsonSchema& jsonSchema, const std::string& name) {
    Ptr schema = jsonSchema.SchemaAt(name);
    if (!schema) {
        schema = std::make_shared<JsonSchema>();
        // The new schema is attached before it is returned, so what the caller adds through the
        // pointer appears in the parent without another Set.
        jsonSchema.Add(name, Node(schema));
    }
    return schema;
}
Ptr JsonSchemaExtensions::GetPropertyNamesSchema(const JsonSchema& schema) {
    return schema.SchemaAt(JsonSchema::PropertyNamesKey);
}

}  // namespace QARVO::Common
