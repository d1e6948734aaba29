/*
 * Reads and writes types and stored field values as JSON. A field's type is settled first, because
 * it and the field's flags decide whether "value" holds an id, a list of sub-fields or a value of
 * that type. Sub-fields go through the list methods, which call the single-field ones again, so
 * nesting can have any depth. Reading and writing test the cases in the same order and must be
 * changed together.
 */
#include "Components/VisualStateMachine/SchematicJson.h"

#include "Components/Json/JsonReflectionParser.h"
#include "Components/VisualStateMachine/StateMachineException.h"

#include "Engine/Content/ContentNames.h"
#include "Engine/EngineObject.h"

namespace QARVO::Components::VisualStateMachine::Schematic {

using Engine::TypeInfo;
using Engine::Value;
using GenericGraphEditor::SerializedField;
using Json::JsonContext;
using Json::JsonDict;
using Json::JsonList;
using Parser = Json::Internal::JsonReflectionParser;

// Used for the error text only: offers the names of all known types to the search for a likely
// one.
static std::string SuggestionFor(const std::string& type) {
    std::vector<std::string_view> names;
    for (const TypeInfo* const known : Engine::Types::All())
        names.push_back(known->name);
    return Engine::Suggestion(type, names);
}
// Without sub-types the name is looked up as it stands. With them only "List" is accepted, and the
// first sub-type, read by the same method, gives the element: "List" of "List" of "float" resolves
// from the inside out. Any other name with sub-types ends in the exception. "assembly" is written
// but not looked at here.
const TypeInfo* TypeSerializer::Read(const JsonDict& json) {
    const std::string name = json.GetString("name").value_or("");
    const auto subTypes = json.GetList("subTypes");
    const TypeInfo* type = nullptr;
    if (subTypes->Count() == 0)
        type = Engine::Types::Find(name);
    else if (name == "List")
        type = Engine::Types::ListOf(*Read(*subTypes->GetDict(0)));
    if (!type)
        throw StateMachineInstantiationException("Could not retrieve type \"" + name + "\"" + SuggestionFor(name));
    return type;
}
std::shared_ptr<JsonDict> TypeSerializer::Write(const TypeInfo& type) {
    auto subTypes = std::make_shared<JsonList>();
    // Type arguments are written by recursion; a type without any gets an empty list, which Read
    // takes as the sign for a plain lookup by name.
    for (const TypeInfo* argument : type.arguments)
        subTypes->Add(Write(*argument));
    auto json = std::make_shared<JsonDict>();
    json->Set("assembly", type.module);
    json->Set("name", type.name);
    json->Set("subTypes", subTypes);
    return json;
}
// The value being read is itself a pointer, so the result is a pointer to a TypeInfo pointer.
// Serialize undoes the same two levels.
std::shared_ptr<void> TypeSerializer::Deserialize(const JsonDict* json, JsonContext&) {
    return json ? std::make_shared<const TypeInfo*>(Read(*json)) : nullptr;
}
std::shared_ptr<JsonDict> TypeSerializer::Serialize(const void* type, JsonContext&) {
    const TypeInfo* known = *static_cast<const TypeInfo* const*>(type);
    return known ? Write(*known) : nullptr;
}

// Null stands for "no value" and is passed on as such; Builder turns it into the field's default.
std::shared_ptr<void> ReadValueOf(const TypeInfo& type, const Value& json, JsonContext& context) {
    if (json.IsNone())
        return nullptr;
    // Types without a value description are read member by member, which takes a dictionary; any
    // other JSON gives null.
    if (!type.value) {
        const auto dict = json.Dict();
        return dict ? Parser::ReflectionDeserialize(type, *dict, context) : nullptr;
    }
    const std::shared_ptr<void> value = type.value->make();
    Parser::Deserialize(*type.value, value.get(), json, &context);
    return value;
}
Value WriteValueOf(const TypeInfo& type, const void* value, JsonContext& context) {
    if (!value)
        return {};
    return type.value ? Parser::Serialize(*type.value, value, &context)
                      : Value(Parser::ReflectionSerialize(type, value, context));
}

// Gives null for a field that has neither a type nor injection. An injected field may come without
// a type, and then borrows that of the object its id leads to.
std::shared_ptr<void> SerializedFieldSerializer::Deserialize(const JsonDict* json, JsonContext& context) {
    if (!json)
        return nullptr;
    auto field = std::make_shared<SerializedField>();
    field->id = json->GetString("id").value_or("");
    field->useInjection = json->GetBool("useInjection");
    field->hasSubFields = json->GetBool("hasSubFields");
    field->isParameterReference = json->GetBool("isParameterReference");
    const Value& value = (*json)["value"];
    if (const auto type = (*json)["type"].Dict())
        field->type = TypeSerializer::Read(*type);

    if (!field->type) {
        if (!field->useInjection)
            return nullptr;
        field->reference = json->GetString("value").value_or("");
        // If the id is unknown or its object is gone, the type stays null. The field is still
        // returned, but DeserializeList leaves it out.
        if (_references.HasID(field->reference))
            if (const auto object = _references.Get(field->reference))
                field->type = &object->Type();
    } else if (field->isParameterReference || field->useInjection || field->type->IsEngineObject()) {
        // In these three cases "value" is an id and not the value itself, so it is kept as text
        // and resolved later.
        field->reference = json->GetString("value").value_or("");
    } else if (field->hasSubFields) {
        // If "value" is no list, subFields stays unset, which is different from an empty list:
        // Builder logs the first and makes an untouched object for the second.
        if (const auto fields = value.List())
            field->subFields =
                *std::static_pointer_cast<std::vector<SerializedField>>(DeserializeList(fields.get(), context));
    } else {
        field->value = ReadValueOf(*field->type, value, context);
    }
    return field;
}
// A field without a type can't be written, and null tells SerializeList to skip it.
std::shared_ptr<JsonDict> SerializedFieldSerializer::Serialize(const void* object, JsonContext& context) {
    const auto& field = *static_cast<const SerializedField*>(object);
    if (!field.type)
        return nullptr;
    auto json = std::make_shared<JsonDict>();
    json->Set("type", TypeSerializer::Write(*field.type));
    json->Set("id", field.id);
    json->Set("useInjection", field.useInjection);
    json->Set("hasSubFields", field.hasSubFields);
    json->Set("isParameterReference", field.isParameterReference);
    // Tested before the sub-fields, as in Deserialize: a reference with hasSubFields set is still
    // written as its id.
    if (field.isParameterReference || field.useInjection || field.type->IsEngineObject())
        json->Set("value", field.reference);
    else if (field.hasSubFields)
        json->Set("value", field.subFields ? SerializeList(&*field.subFields, context) : nullptr);
    else
        json->Set("value", WriteValueOf(*field.type, field.value.get(), context));
    return json;
}
// Never gives null: missing JSON becomes an empty list. Elements that are no dictionary or end up
// without a type are skipped, so the result can be shorter than the JSON.
std::shared_ptr<void> SerializedFieldSerializer::DeserializeList(const JsonList* json, JsonContext& context) {
    auto fields = std::make_shared<std::vector<SerializedField>>();
    if (json)
        for (const Value& element : *json) {
            const auto field = std::static_pointer_cast<SerializedField>(Deserialize(element.Dict().get(), context));
            if (field && field->type)
                fields->push_back(std::move(*field));
        }
    return fields;
}
std::shared_ptr<JsonList> SerializedFieldSerializer::SerializeList(const void* fields, JsonContext& context) {
    auto json = std::make_shared<JsonList>();
    for (const SerializedField& field : *static_cast<const std::vector<SerializedField>*>(fields))
        if (auto written = Serialize(&field, context))
            json->Add(std::move(written));
    return json;
}

}  // namespace QARVO::Components::VisualStateMachine::Schematic
