/*
 * Carries values between C++ objects and JSON trees, guided by the descriptions of their types. On
 * the way in Fill walks an object's fields and Read converts a member by the kind of its type,
 * going back to Fill for nested objects; on the way out WrittenFields and Written mirror this.
 * Objects are passed as untyped pointers, so the type beside them must be the one that describes
 * them. Absent is handed down through the whole descent.
 */
#include "Engine/Json/JsonObject.h"

namespace Engine {
namespace {

// What happens to a field that the text leaves out. Under SetToDefault a null member counts as
// left out, too; under Keep it goes on to Read, which has its own rule for null.
enum class Absent { Keep, SetToDefault };

void Read(const ValueType& type, void* value, const Value& json, Absent absent);

// A declared default comes first. Without one, numbers and enumerations become 0, a bool false,
// and other plain types but texts get a freshly made value. What matches no branch, such as a
// list, stays as it is.
void SetToDefault(const FieldInfo& field, void* value) {
    const auto* declared = field.markers.Find<DeclaredDefault>();
    const ValueType& type = *field.type;
    if (declared)
        type.set(value, declared->value);
    else if (type.kind == Kind::Enumeration || (type.kind == Kind::Plain && type.get(value).IsNumber()))
        type.set(value, 0);
    else if (type.id == typeid(bool))
        type.set(value, false);
    else if (type.kind == Kind::Plain && type.id != typeid(std::string) && type.make)
        type.move(value, type.make().get());
}

void Fill(const TypeInfo& type, void* object, const JsonDict& json, Absent absent) {
    for (const FieldInfo* field : type.AllFields()) {
        void* const value = field->In(object);
        const Value* member = json.Find(field->name);
        if (absent == Absent::SetToDefault && (!member || member->IsNone())) {
            SetToDefault(*field, value);
            continue;
        }
        if (!member)
            continue;
        // Every nested field puts its name in front, so an error from deep inside arrives with its
        // path, as in `sound: volume: ...`. The reason is passed on unchanged.
        try {
            Read(*field->type, value, *member, absent);
        } catch (const ConversionError& error) {
            throw ConversionError(error.Why(), std::string(field->name) + ": " + error.what());
        }
    }
}

JsonDict& DictOf(const Value& json) {
    const auto dict = json.Dict();  // the tree holds it, too
    if (!dict)
        throw ConversionError(ConversionError::Reason::Kind,
                              std::string("Expected an object, found ") + json.KindName() + ".");
    return *dict;
}

void ReadList(const ValueType& type, void* value, const Value& json, Absent absent) {
    const auto list = json.List();
    if (!list)
        throw ConversionError(ConversionError::Reason::Kind,
                              std::string("Expected a list, found ") + json.KindName() + ".");
    type.resize(value, list->Count());
    for (int i = 0; i < list->Count(); ++i)
        Read(*type.element, type.at(value, i), (*list)[i], absent);
}

void ReadMap(const ValueType& type, void* value, const Value& json, Absent absent) {
    // A map starts afresh even under Keep: entries that the text doesn't name are gone.
    type.move(value, type.make().get());
    for (const auto& [name, member] : DictOf(json)) {
        const std::shared_ptr<void> key = type.key->make();
        // The name goes through Read as a text, so a key that is an enumeration can be given by
        // name.
        Read(*type.key, key.get(), name, absent);
        Read(*type.element, type.valueFor(value, key.get()), member, absent);
    }
}

void Read(const ValueType& type, void* value, const Value& json, Absent absent) {
    // Null gives a freshly made value, except that a record is left as it is.
    if (json.IsNone()) {
        if (type.kind != Kind::Record && type.make && type.move)
            type.move(value, type.make().get());
        return;
    }
    switch (type.kind) {
        case Kind::Enumeration: {
            // A known name gives its number. A number or an unknown name goes to set unchanged.
            const auto* name = json.If<std::string>();
            const EnumInfo::Entry* known = name ? type.enumeration->Find(*name) : nullptr;
            return type.set(value, known ? Value(known->value) : json);
        }
        // One that holds something is read in place, so under Keep a record inside it keeps the
        // fields that the text leaves out.
        case Kind::Optional:
            return Read(*type.element, type.isEmpty(value) ? type.emplace(value) : type.target(value), json, absent);
        case Kind::List:
            return ReadList(type, value, json, absent);
        case Kind::Map:
            return ReadMap(type, value, json, absent);
        case Kind::Record:
            return Fill(*type.record(), value, DictOf(json), absent);
        case Kind::Pointer:
            // An empty pointer first gets a new object of the declared type. Filling then goes by
            // the type of the object it points to, not by the declared one.
            if (type.isOwner) {
                if (type.isEmpty(value))
                    type.point(value, type.record()->MakeShared());
                return Fill(*type.targetType(value), type.target(value), DictOf(json), absent);
            }
            [[fallthrough]];
        case Kind::Ref:
        case Kind::Event:
            throw ConversionError(ConversionError::Reason::Kind, "Only content can fill this field.");
        case Kind::Plain:
            type.set(value, json);
    }
}

Value Written(const ValueType& type, const void* value);

std::shared_ptr<JsonDict> WrittenFields(const TypeInfo& type, const void* object) {
    auto json = std::make_shared<JsonDict>();
    // Events and refs are left out, as Read refuses to fill them.
    for (const FieldInfo* field : type.AllFields())
        if (field->type->kind != Kind::Event && field->type->kind != Kind::Ref)
            json->Set(std::string(field->name), Written(*field->type, field->In(object)));
    return json;
}

Value Written(const ValueType& type, const void* value) {
    // An empty optional or pointer is written as null, and its target is not asked for below.
    if (type.isEmpty && type.isEmpty(value))
        return {};
    switch (type.kind) {
        case Kind::Optional:
            return Written(*type.element, type.target(value));
        case Kind::Record:
            return WrittenFields(*type.record(), value);
        case Kind::Pointer:
            return WrittenFields(*type.targetType(value), type.target(value));
        case Kind::List: {
            auto list = std::make_shared<JsonList>();
            for (int i = 0; i < type.count(value); ++i)
                list->Add(Written(*type.element, type.at(const_cast<void*>(value), i)));
            return list;
        }
        case Kind::Map: {
            auto dict = std::make_shared<JsonDict>();
            for (int i = 0; i < type.count(value); ++i)
                dict->Set(type.key->get(type.keyAt(value, i)).As<std::string>(),
                          Written(*type.element, type.at(const_cast<void*>(value), i)));
            return dict;
        }
        default:
            return type.get(value);
    }
}

}  // namespace

/// Else an object of a class without a description would silently be read and written empty.
static void DemandFields(const TypeInfo& type) {
    if (!type.isDescribed)
        FailDescription(type, "has no fields for JSON: call Types::Fill first, or describe it");
}

std::shared_ptr<void> ReadSettings(const TypeInfo& type, std::string_view json) {
    DemandFields(type);
    const JsonReading reading = ReadJson(json);
    // Only malformed text gives null. Well-formed text whose outermost value is no object throws
    // in DictOf.
    if (reading.error)
        return nullptr;
    std::shared_ptr<void> settings = type.MakeShared();
    if (settings)
        Fill(type, settings.get(), DictOf(reading.value), Absent::SetToDefault);
    return settings;
}

void OverwriteFromJson(const TypeInfo& type, void* object, std::string_view json) {
    DemandFields(type);
    const JsonReading reading = ReadJson(json);
    if (reading.error)
        throw std::runtime_error(reading.error->ToText());
    // The text has been parsed as a whole before the object is touched. A member that doesn't fit
    // throws midway, though, and fields set before it stay changed.
    Fill(type, object, DictOf(reading.value), Absent::Keep);
}

std::string WriteObject(const TypeInfo& type, const void* object, JsonLayout layout) {
    DemandFields(type);
    const auto json = WriteJson(*WrittenFields(type, object), layout);
    if (!json)
        throw JsonSerializationException("A field of " + type.name + " has no JSON form.");
    return *json;
}

}  // namespace Engine
