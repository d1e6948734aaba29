/*
 * Turns the markers on a class's fields into keywords of its object schema. Most AddConstraint
 * methods find the property by the field's serialized name, step down to the subschema that the
 * marker is about (elements, map values or map keys) and set one keyword there. RequiredAttribute
 * and RequiredIfAttribute write to the object schema itself. The property schemas must be complete
 * beforehand, since a subschema that is looked up and not found ends in a
 * JsonSchemaGenerationException.
 */
#include "Components/Json/Schema/ValidationMarkers.h"

namespace QARVO::Components::JsonValidator {
namespace {

// With `type` given, a property that does not allow it is reported just like a missing one: a
// count limit for lists on a number field says "Array property not found: " and the name.
JsonSchema& PropertyOf(JsonSchema& objectSchema, const JsonFieldInfo& field, const char* complaint,
                       std::optional<JsonSchema::Type> type = {}) {
    const JsonSchema::Ptr property = objectSchema.GetPropertyOrNull(field.SerializedName);
    if (!property || (type && !property->AllowsType(*type)))
        throw JsonSchemaGenerationException(complaint + field.SerializedName);
    return *property;  // the object's schema holds it
}
// Turns a null subschema into an exception. The reference outlives the pointer passed in, so it
// stays valid only while the parent schema holds the subschema.
JsonSchema& Required(const JsonSchema::Ptr& schema, const JsonFieldInfo& field) {
    if (!schema)
        throw JsonSchemaGenerationException("Property not found: " + field.SerializedName);
    return *schema;
}
/// Where a bound on the field's numbers belongs.
JsonSchema& NumbersOf(JsonSchema& objectSchema, const JsonFieldInfo& field) {
    JsonSchema& property = PropertyOf(objectSchema, field, "Property not found: ");
    // The field's declared kind decides, and one level is unwrapped: a minimum of 1 on a list of
    // numbers binds each element, not the list.
    switch (field.Field->type->kind) {
        case Engine::Kind::List:
            return Required(property.GetItemsSchemaOrNull(), field);
        case Engine::Kind::Map:
            return Required(property.GetAdditionalPropertiesSchema(), field);
        default:
            return property;
    }
}

}  // namespace

void CountLimitAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    // `_type` picks the wording and is checked as well; `_set` is the setter to call.
    // ArrayMinItemsAttribute(2) thus ends as SetMinItems(2) on a property that must allow Array.
    const char* const complaint =
        _type == JsonSchema::Type::Array ? "Array property not found: " : "Dictionary property not found: ";
    (PropertyOf(objectSchema, fieldInfo, complaint, _type).*_set)(_count);
}
void MinimumValueAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    NumbersOf(objectSchema, fieldInfo).SetMinimum(_minimum);
}
void MaximumValueAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    NumbersOf(objectSchema, fieldInfo).SetMaximum(_maximum);
}
void RequiredAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    // Presence is a matter of the enclosing object, so the name goes into its list and the
    // property's own schema stays as it is.
    objectSchema.AddRequired(fieldInfo.SerializedName);
}

void Describe(Engine::TypeBuilder<ValidatedData>& type) {
    type.Field<&ValidatedData::DataType>().Field<&ValidatedData::DataAssetName>();
}
void Describe(Engine::TypeBuilder<ValidatedDataContainer>& type) {
    type.Base<Engine::DataObject>().Field<&ValidatedDataContainer::DataSources>();
}
// Nothing here reads these two objects; they are kept for what their construction does.
static const Engine::Described<ValidatedData> validatedData;
static const Engine::Described<ValidatedDataContainer> container;

}  // namespace QARVO::Components::JsonValidator

namespace QARVO::Common {

using Components::JsonValidator::PropertyOf;
using Components::JsonValidator::Required;

void RequiredIfAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    // The condition is looked up among the described fields of the same class. Its serialized name
    // is needed only later, for the rule itself.
    const Engine::FieldInfo* condition = fieldInfo.Field->owner->FindField(ConditionFieldPath);
    if (!condition)
        throw Components::JsonValidator::JsonSchemaGenerationException("Property not found: " + ConditionFieldPath);
    Engine::Value value = ReferenceValue;
    // The constant must equal what the data hold. For an enumeration written as text, a reference
    // value of 2 is replaced by the name of the enumerator 2; without the marker the given value
    // stays.
    if (condition->type->enumeration && condition->markers.Find<Components::Json::EnumAsStringAttribute>())
        value = Engine::NameOf(*condition->type->enumeration, ReferenceValue.As<std::int32_t>());

    // For a field Price that depends on IsSold being true, the rule reads: if IsSold is the
    // constant true, then Price is required.
    const auto wanted = std::make_shared<JsonSchema>();
    JsonSchemaExtensions::SetConstValue(*wanted, value);
    const auto then = std::make_shared<JsonSchema>();
    then->AddRequired(fieldInfo.SerializedName);
    const auto rule = std::make_shared<JsonSchema>();
    JsonSchemaExtensions::If(*rule, Components::Json::JsonClassInfo::GetSerializedName(*condition), wanted);
    JsonSchemaExtensions::Then(*rule, then);
    // A schema has room for one if/then pair, so the rule gets a schema of its own and joins the
    // object through allOf. Several such fields can then coexist in one class.
    JsonSchemaExtensions::AddAllOf(objectSchema, {rule});
}
void ReferenceableAsAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    PropertyOf(objectSchema, fieldInfo, "Property not found: ").SetQarvoReferenceable(_referencedType());
}
void ReferenceableDictionaryAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    const JsonSchema& property = PropertyOf(objectSchema, fieldInfo, "Property not found: ");
    // The keys are what others refer to, so the mark goes on the property names. ValueType is
    // dereferenced and must be set, which limits this marker to maps.
    Required(JsonSchemaExtensions::GetPropertyNamesSchema(property), fieldInfo)
        .SetQarvoReferenceable(Engine::Types::Of(*fieldInfo.ValueType));
}
void TypedKeyReferenceAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    JsonSchema& property = PropertyOf(objectSchema, fieldInfo, "Property not found: ");
    const bool isMap = fieldInfo.Field->type->kind == Engine::Kind::Map;
    // For a field that is no map, `_referenceByKey` has no effect and the mark goes on the
    // property itself. For a map it chooses between the keys and the values.
    JsonSchema& names = !isMap            ? property
                        : _referenceByKey ? Required(JsonSchemaExtensions::GetPropertyNamesSchema(property), fieldInfo)
                                          : Required(property.GetAdditionalPropertiesSchema(), fieldInfo);
    names.SetQarvoClassReference(_referencedType());
}

}  // namespace QARVO::Common
