/*
 * Checks how the markers on a described type turn into constraints of a JSON schema, and which
 * keywords a schema refuses. The first test builds the bare schema by hand, lets each validation
 * marker add its rule to it, and compares the resulting text. The properties have to exist before
 * the rules run, since those for weights and stamps change the schemas inside them.
 */
#include "Components/Json/Schema/ValidationMarkers.h"

#include "Engine/World.h"

#include <gtest/gtest.h>

namespace QARVO::Components::JsonValidator {
namespace {

using Common::RequiredIfAttribute;
using Common::TypedKeyReferenceAttribute;
using Type = JsonSchema::Type;

enum class Size : std::int32_t { Small, Large };
struct Parcel {
    std::vector<int> weights;
    Engine::OrderedMap<std::string, int> stamps;
    Size size = Size::Small;
    std::string note;
};
// The rules use the names of the text, not of the code: size appears as "kind", and Size::Large as
// "Large" because the field is written by name.
void Describe(Engine::TypeBuilder<Parcel>& type) {
    type.Named("QARVO.Test.Parcel")
        .Field<&Parcel::weights>(MinimumValueAttribute(0), ArrayMaxItemsAttribute(3))
        .Field<&Parcel::stamps>(MaximumValueAttribute(1.5),
                                TypedKeyReferenceAttribute(&Engine::Types::Of<Parcel>, true))
        .Field<&Parcel::size>(Json::EnumAsStringAttribute(), Json::SerializedAsAttribute("kind"))
        .Field<&Parcel::note>(RequiredAttribute(), RequiredIfAttribute("size", Size::Large));
}
const Engine::Described<Parcel> parcel;

TEST(JsonSchemas, TakeTheConstraintsOfEachField) {
    const Engine::World world;
    JsonSchema schema(Type::Object);
    const auto stamps = JsonSchema::Create(Type::Object);
    stamps->SetAdditionalPropertiesSchema(JsonSchema::Create(Type::Integer));
    stamps->SetPropertyNamesSchema(JsonSchema::Create(Type::String));
    const auto weights = JsonSchema::Create(Type::Array);
    weights->SetItemsSchema(JsonSchema::Create(Type::Integer));
    schema.AddProperty("weights", weights).AddProperty("stamps", stamps);

    for (const JsonFieldInfo& field :
         Json::JsonClassInfo::GetJsonTypeReflection(Engine::Types::Of<Parcel>()).CachedSerializedFields)
        for (const auto& marker : field.Field->markers)
            if (const auto* rule = dynamic_cast<const JsonPropertyValidationAttribute*>(marker.get()))
                rule->AddConstraint(schema, field);

    // The bounds on values go to the elements, so minimum lands in items and maximum in
    // additionalProperties, while maxItems stays on the array. The reference concerns the map's
    // keys and lands in propertyNames.
    EXPECT_EQ(schema.Serialize(),
              R"({"type":"object","properties":{"weights":{"type":"array","items":{"type":"integer","minimum":0},)"
              R"("maxItems":3},"stamps":{"type":"object","additionalProperties":{"type":"integer","maximum":1.5},)"
              R"("propertyNames":{"type":"string","$qarvoClassReference":"QARVO.Test.Parcel"}}},"required":["note"],)"
              R"("allOf":[{"if":{"properties":{"kind":{"const":"Large"}}},"then":{"required":["note"]}}]})");
}

TEST(JsonSchemas, RefuseKeywordsThatMeanNothingForTheirType) {
    const auto text = JsonSchema::Create(Type::String);
    EXPECT_THROW(text->AddProperty("a", JsonSchema::Create(Type::Null)), JsonSchemaGenerationException);
    // A type can be added only to a schema that already has one.
    EXPECT_THROW(JsonSchema().AddType(Type::Null), Engine::MissingKeyException);
    text->AddType(Type::Null);
    EXPECT_TRUE(text->AllowsType(Type::Null));
    EXPECT_FALSE(text->AllowsType(Type::Array));
    // Property names must be plain strings; this schema has just been widened to allow null, so it
    // is refused.
    EXPECT_THROW(JsonSchema(Type::Object).SetPropertyNamesSchema(text), JsonSchemaGenerationException);
}

}  // namespace
}  // namespace QARVO::Components::JsonValidator
