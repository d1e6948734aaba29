/*
 * Adds rules to the JSON schema of game data that a field's type alone can't express. Each
 * validator gets the schema of the object that holds the field and finds the field by its
 * serialized name. The rules for reward ids and product items depend on a sibling member, so they
 * are added to the object as if/then conditions. Those for enumerated texts and colours narrow the
 * schema of the property itself, which must exist by then and allow strings.
 */
#include "GameData/Records/Constraints.h"

#include "Engine/Platform/Log.h"
#include "Engine/Platform/TypeNames.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Cities.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/RewardItemData.h"

namespace QARVO::Dunrail::Meta::Data {
namespace {

using Common::JsonSchemaExtensions;
using Schema = JsonSchema::Ptr;
using SchemaType = JsonSchema::Type;

// A schema that just one text meets, used both to test a member such as "type" and to demand a
// value.
Schema Constant(const char* value) {
    Schema schema = JsonSchema::Create(SchemaType::String);
    JsonSchemaExtensions::SetConstValue(*schema, value);
    return schema;
}
Schema AnyText() { return JsonSchema::Create(SchemaType::String); }
// Text that is marked as referring to a record of type T, so that the schema carries the link and
// not just "some string".
template <class T>
Schema KeyOf() {
    Schema schema = AnyText();
    schema->SetQarvoClassReference(Engine::Types::Of<T>());
    return schema;
}

/// "If this member is so, then that one must be so."
void AddCondition(JsonSchema& object, const char* member, Schema isSo, const std::string& other, Schema mustBe) {
    // Each condition gets a schema of its own within allOf, because a JSON schema object can hold
    // only one if/then pair. Conditions added one after another therefore all apply side by side.
    const auto condition = std::make_shared<JsonSchema>();
    JsonSchemaExtensions::If(*condition, member, std::move(isSo));
    JsonSchemaExtensions::Then(*condition, other, std::move(mustBe));
    JsonSchemaExtensions::AddAllOf(object, {condition});
}

}  // namespace

// Adds one condition for each reward type, each tying the sibling member "type" to what the id may
// be. With the type "Character" the id has to refer to a CharacterData, with "City" to a CityData.
// A type without a condition here leaves the id unrestricted by this rule, so a new reward type
// needs its own line.
void RewardIDValidator::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    const std::string& id = fieldInfo.SerializedName;
    std::vector<Engine::Value> currencies;
    // The names come from the enum's own description, so a new currency is allowed without a
    // change here.
    for (const auto& currency : Engine::EnumInfoOf<CurrencyType>().entries)
        currencies.emplace_back(currency.name);
    const Schema currency = AnyText();
    currency->SetEnumValues(std::move(currencies));
    const Schema isCurrency = AnyText();
    isCurrency->SetEnumValues({"Currency"});

    AddCondition(objectSchema, "type", isCurrency, id, currency);
    AddCondition(objectSchema, "type", Constant("LootBox"), id, KeyOf<LootBoxData>());
    AddCondition(objectSchema, "type", Constant("Character"), id, KeyOf<CharacterData>());
    AddCondition(objectSchema, "type", Constant("Hoverboard"), id, KeyOf<BoardData>());
    AddCondition(objectSchema, "type", Constant("City"), id, KeyOf<CityData>());
    // A trophy's id may be any text: it carries no reference to a record type.
    AddCondition(objectSchema, "type", Constant("Trophy"), id, AnyText());
}

// Two kinds of rules work together: one limits the number of items, the others their type. A
// "City" product meets both and so has at most one item, of type "City". A "Bundle" meets none of
// the conditions and stays free in number and kind.
void ProductItemsValidator::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    const std::string& items = fieldInfo.SerializedName;
    // Stated as "not a bundle", so that the limit also covers product types that the list below
    // doesn't name.
    const auto isNoBundle = std::make_shared<JsonSchema>();
    JsonSchemaExtensions::Not(*isNoBundle, Constant("Bundle"));
    const Schema atMostOne = JsonSchema::Create(SchemaType::Array);
    atMostOne->SetMaxItems(1);
    AddCondition(objectSchema, "productType", isNoBundle, items, atMostOne);

    for (const char* kind : {"Character", "Hoverboard", "City", "LootBox", "Upgrade"}) {
        const Schema item = JsonSchema::Create(SchemaType::Object);
        item->AddProperty("type", Constant(kind));
        const Schema all = JsonSchema::Create(SchemaType::Array);
        // The item schema applies to each element, so an empty array passes as well.
        all->SetItemsSchema(item);
        AddCondition(objectSchema, "productType", Constant(kind), items, all);
    }
}

// Limits a string property to the values collected from the provider. When the property or the
// values are missing, it logs an error and leaves the schema as it was, so generation goes on
// without this rule.
void EnumSchemaFromAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    const Schema property = objectSchema.GetPropertyOrNull(fieldInfo.SerializedName);
    if (!property || !property->AllowsType(SchemaType::String))
        return Engine::LogError("Can't add enum values for " + fieldInfo.SerializedName +
                                ". EnumSchemaFromAttribute has to be used with a string field!");
    // An empty list of allowed values would leave no text valid, so it is reported and not
    // written.
    if (_values.empty())
        return Engine::LogError("No enum values found for type " + Engine::ShortNameOf(*_provider) +
                                ". It needs static or const string fields.");
    property->SetEnumValues({_values.begin(), _values.end()});
}

// Unlike the enum rule, this one throws when the string property isn't there, which ends the
// schema's generation unless a caller catches it.
void HexColorStringAttribute::AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const {
    const Schema property = objectSchema.GetPropertyOrNull(fieldInfo.SerializedName);
    if (!property || !property->AllowsType(SchemaType::String))
        throw Components::JsonValidator::JsonSchemaGenerationException("Color string not found: " +
                                                                       fieldInfo.SerializedName);
    // The anchors are needed because a schema pattern may otherwise match anywhere in the text.
    // "#ffcc00" passes, "ffcc00" and "#fc0" don't.
    property->SetPattern("^#([0-9a-fA-F]{6})$");
}

}  // namespace QARVO::Dunrail::Meta::Data
