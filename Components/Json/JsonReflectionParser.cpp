/*
 * Maps values to JSON trees and back by walking their type descriptions. Reading and Writing
 * recurse by kind: lists and maps element by element, classes field by field as JsonClassInfo
 * lists them, unless a converter in the context takes over. Objects with a key enter the context's
 * store on the way, while fields that hold only a key are queued in the context and filled later
 * through ReadReference. Deserialize and Serialize open and close a batch themselves; the entry
 * points that take a context by reference leave that to the caller.
 */
#include "Components/Json/JsonReflectionParser.h"

#include "Components/Json/JsonLog.h"
#include "Components/Json/JsonText.h"

#include "Engine/Guid.h"
#include "Engine/Platform/Log.h"

namespace QARVO::Components::Json::Internal {
namespace {

using Engine::ConversionError;
using Engine::Kind;
using Engine::TypeInfo;
using Engine::Value;
using Engine::ValueType;

/// Told by the address, since each value is asked: comparing type ids means comparing names.
template <class T>
bool Is(const ValueType& type) {
    return &type == &Engine::ValueTypeOf<T>();
}

JsonCustomSerializer* ConverterOf(const std::type_index type, const JsonContext& context) {
    return context.CustomSerializers && context.CustomSerializers->HasSerializer(type)
               ? &context.CustomSerializers->Of(type)
               : nullptr;
}
/// Converters are registered by C++ type: a class is the same by value and by pointer.
JsonCustomSerializer* ConverterOf(const ValueType& type, const JsonContext& context) {
    if (!context.CustomSerializers)
        return nullptr;
    const bool isClass = type.kind == Kind::Pointer || type.kind == Kind::Record;
    return ConverterOf(isClass ? type.record()->id : type.id, context);
}

/// Vectors are objects of numbers in JSON.
std::string_view AxesOf(const ValueType& type) {
    // The letters serve twice: each is a member name, and its position is the index of the float.
    // An empty result means that the type is no vector.
    if (Is<Engine::Vec2>(type))
        return "xy";
    if (Is<Engine::Vec3>(type))
        return "xyz";
    if (Is<Engine::Quat>(type))
        return "xyzw";
    return Is<Engine::Color>(type) ? "rgba" : "";
}
bool IsNumeric(const ValueType& type) {
    // Asks a fresh value whether it reads as a number, which spares a list of number types. A type
    // that cannot be made or read this way is not numeric.
    return type.kind == Kind::Plain && type.get && type.make && type.get(type.make().get()).IsNumber();
}
std::string NameOf(const ValueType& type) {
    const TypeInfo& info = type.record ? *type.record() : Engine::Types::Of(type.id);
    return info.name;
}

[[noreturn]] void FailToTranslate(const Value& json, const std::string& wanted, const JsonContext& context) {
    // A text of 81 units is shown as its first 80 and three dots, one of 80 in full. When excerpts
    // are omitted, the message still names the wanted type.
    std::string quoted = context.OmitExcerpts ? "" : json.As<std::string>();
    if (Engine::CountUnits(quoted) > 80)
        quoted = FirstUnits(quoted, 80) + "...";
    throw ConversionError(ConversionError::Reason::Format, "Cannot translate value " + quoted + " to a " + wanted);
}

/// What a list field is read from: an array, or a text with commas.
std::shared_ptr<JsonList> ElementsOf(const Value& json, const JsonContext& context) {
    // An array is handed on as it is, not copied. Anything else but an object goes through its
    // text, so "a,b" gives two elements.
    if (auto list = json.List())
        return list;
    if (json.Dict())
        FailToTranslate(json, "List", context);
    auto list = std::make_shared<JsonList>();
    for (std::string& part : SplitAtCommas(json.As<std::string>()))
        list->Add(std::move(part));
    return list;
}

/// A key as it lies in a map; none when the name means nothing.
std::shared_ptr<void> ResolveKey(const std::string& name, const ValueType& type, const JsonContext& context) {
    std::shared_ptr<void> key = type.make();
    if (type.kind == Kind::Enumeration) {
        // An unknown enumeration name is the one case that returns none, and callers then drop the
        // entry. An unknown object key or an unreadable Guid throws.
        const auto value = ParseEnum(*type.enumeration, name);
        if (!value)
            return nullptr;
        type.set(key.get(), *value);
    } else if (type.kind == Kind::Pointer) {
        // Looked up at once, so an object that serves as a map key must be in the store before the
        // map is read. Maps held by key only are resolved at the end of the batch and are free of
        // this order.
        type.point(key.get(), context.ObjectStore.Get(*type.record(), name));
    } else if (Is<Engine::Guid>(type)) {
        const auto guid = Engine::Guid::Parse(name);
        if (!guid)
            FailToTranslate(name, "Guid", context);
        *static_cast<Engine::Guid*>(key.get()) = *guid;
    } else {
        type.set(key.get(), name);
    }
    return key;
}

// Fills values from a tree. Its only state is the context, so a new one can be made for each call.
class Reading {
public:
    explicit Reading(JsonContext& context) : _context(context) {}

    /// Into a fresh value, which stays as it is when the tree says nothing.
    void Read(const ValueType& type, void* value, const Value& json) {
        if (json.IsNone())
            return;
        if (JsonCustomSerializer* converter = ConverterOf(type, _context))
            return ReadBy(*converter, type, value, json);
        switch (type.kind) {
            case Kind::Plain:
                return ReadPlain(type, value, json);
            case Kind::Enumeration:
                // An unknown name gives 0 here, whereas the same name as a map key drops the
                // entry.
                return type.set(value, ParseEnum(*type.enumeration, json).value_or(0));
            case Kind::Optional:
                // Null has returned above, so the optional is given a value only when there is
                // something to read into it.
                return Read(*type.element, type.emplace(value), json);
            case Kind::List:
                return ReadList(type, value, *ElementsOf(json, _context));
            case Kind::Map:
                return ReadMap(type, value, json);
            case Kind::Record:
                // The record lies inside its holder, so this pointer has an address but no owner.
                // If the class has a key, the store keeps that same address, and the holder must
                // stay in place while it is used.
                return Fill({type.record(), {std::shared_ptr<void>(), value}}, *DictOf(type, json));
            case Kind::Pointer:
                // A pointer that does not own would dangle once the new object is released. Fields
                // held by key only never come here, because ReadField queues them.
                if (!type.isOwner)
                    throw JsonReflectionException("Nobody would own this " + NameOf(type) +
                                                  ": hold it by shared_ptr, or by key only.");
                // Make can return none for an abstract class, and the pointer is then set to none.
                return type.point(value, Make(*type.record(), *DictOf(type, json)));
            case Kind::Ref:
            case Kind::Event:
                throw JsonReflectionException("JSON cannot hold a " + NameOf(type) + ": it belongs to the engine.");
        }
    }

    std::shared_ptr<void> Make(const TypeInfo& type, const JsonDict& json) {
        const JsonClassInfo& info = JsonClassInfo::GetJsonTypeReflection(type);
        const std::shared_ptr<void> object = info.Construct(_context);
        if (object) {
            Fill({&type, object}, json);
            return object;
        }
        // An abstract class is accepted only when the tree has none of its fields: {} gives none,
        // while one known member throws, even if that member is null.
        for (const JsonFieldInfo& field : info.CachedSerializedFields)
            if (field.ReadValue(json))
                throw JsonReflectionException("No " + type.name + " can be made: the class is abstract.");
        return nullptr;
    }

    void Fill(const JsonObject& object, const JsonDict& json) {
        const JsonClassInfo& info = JsonClassInfo::GetJsonTypeReflection(*object.type);
        for (const JsonFieldInfo& field : info.CachedSerializedFields)
            ReadField(field, object.place, json);
        if (_context.IncludeStatics)
            for (const JsonFieldInfo& field : info.CachedSerializedStaticFields)
                ReadField(field, object.place, json);
        // Comes after the fields, because the key is read from the filled object. Keyed objects
        // held inside this one are therefore stored before it, and a duplicate key throws.
        if (info.TypeHasKey())
            _context.ObjectStore.Set(*object.type, KeyOf(object, info, json), object.place);
        // The callback points into the object, so the lambda also holds the object's pointer to
        // keep an owned one alive until the batch ends. Inner objects register first and are
        // called first.
        if (auto* callback = object.type->InterfaceOf<ISerializationCallback>(object.place.get()))
            _context.RegisterSerializationCallBack(
                [callback, keptAlive = object.place] { callback->OnAfterDeserialize(); });
    }

    void ReadField(const JsonFieldInfo& field, const std::shared_ptr<void>& object, const JsonDict& json) {
        // A filter that returns true leaves the field out.
        if (_context.ShouldFilterField && _context.ShouldFilterField(field))
            return;
        // Such a field is not looked for in this tree. It is noted with its holder if the context
        // collects file references, and otherwise skipped.
        if (field.SerializedFileName) {
            if (_context.JsonFileReferences)
                _context.JsonFileReferences->push_back({*field.SerializedFileName, object, &field});
            return;
        }
        const Value* member = field.ReadValue(json);
        // A missing member and a null one are alike: the field keeps what the constructor gave it.
        if (!member || member->IsNone())
            return;
        const ValueType& type = *field.Field->type;
        void* const value = field.Field->In(object.get());
        // The object with this key may stand further on in the tree, so the member is queued and
        // the field stays untouched until then.
        if (field.SerializeByKey)
            return _context.RegisterDeserializeByKeyReference(object, field, *member);
        // What the holder's constructor put into a record or map counts no more.
        if ((type.kind == Kind::Record || type.kind == Kind::Map) && type.make && type.move)
            type.move(value, type.make().get());
        Read(type, value, *member);
    }

private:
    static std::string KeyOf(const JsonObject& object, const JsonClassInfo& info, const JsonDict& json) {
        const std::string name = info.KeySerializedName().value_or("");
        const auto key = info.GetKey(*object.type, object.place.get());
        const Value* const member = json.Find(name);
        // An empty key counts only when the tree states it: "" is accepted, but a missing or null
        // member with an empty field throws. A key that the constructor set passes even without a
        // member.
        if (!key || (key->empty() && (!member || member->IsNone())))
            throw JsonReflectionException("A " + object.type->name + " has no key: \"" + name + "\" is missing.");
        return *key;
    }

    void ReadBy(JsonCustomSerializer& converter, const ValueType& type, void* value, const Value& json) {
        // Inside an open batch this only adds a level, so references that the converter queues
        // wait for the outermost end.
        _context.BeginDeserialize();
        // A tree of another shape reaches the converter as a null pointer, for example when a text
        // stands where an object was expected.
        const std::shared_ptr<void> read = type.kind == Kind::List
                                               ? converter.DeserializeList(json.List().get(), _context)
                                               : converter.Deserialize(json.Dict().get(), _context);
        _context.EndDeserialize();
        // A pointer takes over a none from the converter. Other types keep the value they had.
        if (type.kind == Kind::Pointer)
            type.point(value, read);
        else if (read)
            type.move(value, read.get());
    }

    std::shared_ptr<JsonDict> DictOf(const ValueType& type, const Value& json) {
        auto dict = json.Dict();
        if (!dict)
            FailToTranslate(json, NameOf(type), _context);
        return dict;
    }

    void ReadPlain(const ValueType& type, void* value, const Value& json) {
        if (Is<bool>(type)) {
            // Taken strictly: neither 1 nor the text "true" passes for a bool.
            if (!json.If<bool>())
                FailToTranslate(json, "bool", _context);
        } else if (Is<std::shared_ptr<JsonDict>>(type)) {
            if (!json.Dict())
                FailToTranslate(json, "JsonDict", _context);
        } else if (Is<std::shared_ptr<JsonList>>(type)) {
            if (!json.List())
                FailToTranslate(json, "JsonList", _context);
        } else if (Is<Engine::Guid>(type)) {
            const auto* text = json.If<std::string>();
            const auto guid = text ? Engine::Guid::Parse(*text) : std::nullopt;
            if (!guid)
                FailToTranslate(json, text ? "Guid" : "DateTime", _context);
            *static_cast<Engine::Guid*>(value) = *guid;
            return;
        } else if (Is<Engine::DateTime>(type)) {
            return ReadDate(*static_cast<Engine::DateTime*>(value), json);
        } else if (!AxesOf(type).empty() && json.Dict()) {
            // Treats the vector as consecutive floats in the order of the letters, so the layout
            // of these types must keep to it. A value that is no object goes to type.set below.
            return ReadAxes(AxesOf(type), static_cast<float*>(value), *json.Dict());
        } else if (json.Dict() || json.List()) {
            // An object or array in place of a number gives 0 and a warning, and reading goes on.
            if (IsNumeric(type))
                return SetZero(type, value, json);
        }
        type.set(value, json);
    }
    void ReadDate(Engine::DateTime& date, const Value& json) {
        const auto* text = json.If<std::string>();
        if (!text)
            FailToTranslate(json, "DateTime", _context);
        const auto read = ParseDate(*text);
        // Copies of "never" were once written by the local clock: 05:00 of the first day.
        const bool isNever = !read || read->Ticks() < Engine::TimeSpan::TicksPerDay;
        // A text that cannot be read and a moment within the first 24 hours both become the
        // default date. That date is not converted to local time, which could shift it away from
        // the default.
        date = isNever ? Engine::DateTime() : read->ToLocal();
        if (read)
            return;
        // Only an unreadable text comes this far. It is logged and does not throw, so one bad date
        // does not stop the read.
        Engine::LogInfo(_context.OmitExcerpts ? "A date cannot be read." : *text);
        Engine::LogInfo("yyyy'-'MM'-'dd'T'HH':'mm':'ss.FFFFFFF'Z'");
        Engine::LogInfo("yyyy'-'MM'-'dd'T'HH':'mm':'ss'Z'");
    }
    static void ReadAxes(std::string_view axes, float* numbers, const JsonDict& json) {
        // Letters that are missing leave their number as it was: {"x": 1} changes only the first
        // of three.
        for (std::size_t i = 0; i < axes.size(); ++i)
            if (const Value* number = json.Find(axes.substr(i, 1)))
                numbers[i] = number->As<float>();
    }
    static void SetZero(const ValueType& type, void* value, const Value& json) {
        JsonLog::Warning("Input JSON is invalid: failed to parse field of type " + NameOf(type) +
                         " from data of type " + (json.Dict() ? "JsonDict" : "JsonList") + ".");
        type.set(value, 0);
    }

    void ReadList(const ValueType& type, void* list, const JsonList& json) {
        // Sized before reading, since references and the store may remember where an element lies
        // and a later resize could move it. A null element stays as resize left it.
        type.resize(list, json.Count());
        for (int i = 0; i < json.Count(); ++i)
            Read(*type.element, type.at(list, i), json[i]);
    }
    void ReadMap(const ValueType& type, void* map, const Value& json) {
        const auto dict = json.Dict();
        if (!dict)
            FailToTranslate(json, "Dictionary", _context);
        // All keys first: a new one moves the values, and others remember where a record lies.
        struct Member {
            std::shared_ptr<void> key;
            const Value* value;
            bool isAgain;  // "Red" and "red": the later one takes the other's place
        };
        // These point into dict, which is held here and not changed until both passes are done.
        std::vector<Member> members;
        for (const auto& [name, member] : *dict)
            if (auto key = ResolveKey(name, *type.key, _context)) {
                // An unchanged count shows that the key was there already: "Red" takes it from 0
                // to 1, then "red" leaves it at 1 and is marked.
                const int known = type.count(map);
                type.valueFor(map, key.get());
                members.push_back({std::move(key), &member, type.count(map) == known});
            }
        for (const Member& member : members) {
            void* const value = type.valueFor(map, member.key.get());
            // Starts the entry afresh, so that no field from the earlier member shows through
            // where the later one is silent.
            if (member.isAgain)
                type.element->move(value, type.element->make().get());
            Read(*type.element, value, *member.value);
        }
    }

    JsonContext& _context;
};

// Builds a new tree from values. The field is passed down the recursion because its marks decide
// how the values inside it are written.
class Writing {
public:
    explicit Writing(JsonContext& context) : _context(context) {}

    /// `field` is the one being written, also for the elements of its list; none at the top.
    Value Write(const ValueType& type, const void* value, const JsonFieldInfo* field) {
        // Comes first so that the cases below can follow a pointer or an optional without checking
        // it again.
        if (type.isEmpty && type.isEmpty(value))
            return {};
        // A field held by key only bypasses the converter, which would write the object itself
        // instead of its key.
        const bool isKeyOnly = field && field->SerializeByKey;
        if (JsonCustomSerializer* converter = ConverterOf(type, _context); converter && !isKeyOnly)
            return WriteBy(*converter, type, value);
        switch (type.kind) {
            case Kind::Plain:
                return WritePlain(type, value, field);
            case Kind::Enumeration:
                return field && field->EnumAsString ? Value(field->ToLimitedString(Engine::NameOf(
                                                          *type.enumeration, type.get(value).As<std::int32_t>())))
                                                    : type.get(value);
            case Kind::Optional:
                return Write(*type.element, type.target(value), field);
            case Kind::List:
                return WriteList(type, value, field);
            case Kind::Map:
                return WriteMap(type, value, field);
            case Kind::Record:
                return isKeyOnly ? WriteKey(*type.record(), value, *field) : WriteObject(*type.record(), value);
            case Kind::Pointer:
                // The class is asked of the present target, not taken from the declaration, so an
                // object of a derived class is written with its own fields.
                return isKeyOnly ? WriteKey(*type.targetType(value), type.target(value), *field)
                                 : WriteObject(*type.targetType(value), type.target(value));
            case Kind::Ref:
            case Kind::Event:
                break;
        }
        throw JsonReflectionException("JSON cannot hold a " + NameOf(type) + ": it belongs to the engine.");
    }

    std::shared_ptr<JsonDict> WriteFields(const TypeInfo& type, const void* object) {
        const JsonClassInfo& info = JsonClassInfo::GetJsonTypeReflection(type);
        auto json = std::make_shared<JsonDict>(static_cast<int>(info.CachedSerializedFields.size()));
        if (info.TypeHasKey()) {
            const auto key = info.GetKey(type, object);
            if (!key)
                throw JsonReflectionException("A " + type.name + " has no key.");
            // Stored so that EndSerialize can find the key. The pointer owns nothing, so the
            // object must outlive the use of the store. A second object with the same class and
            // key throws, as does the same object met twice.
            _context.ObjectStore.Set(type, *key, {std::shared_ptr<void>(), const_cast<void*>(object)});
        }
        for (const JsonFieldInfo& field : info.CachedSerializedFields)
            WriteField(field, object, *json);
        if (_context.IncludeStatics)
            for (const JsonFieldInfo& field : info.CachedSerializedStaticFields)
                WriteField(field, object, *json);
        return json;
    }

private:
    Value WriteBy(JsonCustomSerializer& converter, const ValueType& type, const void* value) {
        // A converter for a class is given the object itself, whether the field holds it by value
        // or by pointer.
        const void* const object = type.kind == Kind::Pointer ? type.target(value) : value;
        _context.BeginSerialize();
        Value written = type.kind == Kind::List ? Value(converter.SerializeList(object, _context))
                                                : Value(converter.Serialize(object, _context));
        _context.EndSerialize();
        return written;
    }

    void WriteField(const JsonFieldInfo& field, const void* object, JsonDict& json) {
        if (_context.ShouldFilterField && _context.ShouldFilterField(field))
            return;
        if (field.SerializedFileName) {
            // What is noted is the holder, not the field's value; the field description says where
            // in it to look. Nothing is set in this tree.
            if (_context.JsonFileReferences)
                _context.JsonFileReferences->push_back(
                    {*field.SerializedFileName, {std::shared_ptr<void>(), const_cast<void*>(object)}, &field});
            return;
        }
        const void* const value = field.Field->In(object);
        if (!field.IgnoreIfDefault || !IsDefault(field, value))
            field.WriteValue(Write(*field.Field->type, value, &field), json);
    }
    static bool IsDefault(const JsonFieldInfo& field, const void* value) {
        const ValueType& type = *field.Field->type;
        // Where a type can tell that it is empty, that answer is final and the tests below are not
        // reached.
        if (type.isEmpty)
            return type.isEmpty(value);
        // Value 0 counts as default only when the enumeration is written by name; written as a
        // number, it stays in the tree.
        if (type.kind == Kind::Enumeration)
            return field.EnumAsString && type.get(value).As<std::int32_t>() == 0;
        // Lists, maps and records that come this far are written even if they hold nothing.
        if (type.kind != Kind::Plain)
            return false;
        const Value held = type.get(value);
        if (const auto* text = held.If<std::string>())
            return text->empty();
        if (const bool* flag = held.If<bool>())
            return !*flag;
        // With the mark set, 0.0 is left out and 0.5 is written.
        return held.IsNone() || (held.IsNumber() && held.As<double>() == 0.0);
    }

    static Value WritePlain(const ValueType& type, const void* value, const JsonFieldInfo* field) {
        // Goes by the type, not the value, so even a small number throws. A filter can keep such a
        // field from getting here.
        if (Is<std::uint64_t>(type))
            throw JsonSerializationException("ulongs are not supported.");
        if (const std::string_view axes = AxesOf(type); !axes.empty()) {
            auto json = std::make_shared<JsonDict>(static_cast<int>(axes.size()));
            // Relies on the same layout as ReadAxes: the floats 1 and 2 of a Vec2 become {"x": 1,
            // "y": 2}.
            for (std::size_t i = 0; i < axes.size(); ++i)
                json->Set(std::string(1, axes[i]), static_cast<const float*>(value)[i]);
            return json;
        }
        if (Is<Engine::Guid>(type) || Is<Engine::DateTime>(type) || Is<std::string>(type)) {
            std::string text = TextOf(type, value).value_or("");
            // The size limit belongs to the field, so a text written at the top is not limited.
            return field ? field->ToLimitedString(std::move(text)) : text;
        }
        return type.get(value);
    }
    Value WriteList(const ValueType& type, const void* list, const JsonFieldInfo* field) {
        const int count = type.count(list);
        auto json = std::make_shared<JsonList>(count);
        // With the field passed on, its marks hold for each element: a list of objects marked as
        // key only becomes a list of keys.
        for (int i = 0; i < count; ++i)
            json->Add(Write(*type.element, type.at(const_cast<void*>(list), i), field));
        return json;
    }
    Value WriteMap(const ValueType& type, const void* map, const JsonFieldInfo* field) {
        const int count = type.count(map);
        auto json = std::make_shared<JsonDict>(count);
        // Key and element are taken by the same position, so the map must not change while it is
        // walked.
        for (int i = 0; i < count; ++i)
            json->Set(KeyText(*type.key, type.keyAt(map, i), field),
                      Write(*type.element, type.at(const_cast<void*>(map), i), field));
        return json;
    }
    static std::string KeyText(const ValueType& type, const void* key, const JsonFieldInfo* field) {
        // Map keys do not pass through ToLimitedString: a shortened key could coincide with
        // another.
        if (type.kind == Kind::Enumeration && field && field->EnumAsString)
            return Engine::NameOf(*type.enumeration, type.get(key).As<std::int32_t>());
        if (type.kind == Kind::Pointer)
            return KeyOf(*type.targetType(key), type.target(key), *type.record()).value_or("");
        return TextOf(type, key).value_or("");
    }
    static std::optional<std::string> KeyOf(const TypeInfo& type, const void* object, const TypeInfo& declared) {
        // The key field is the one that the declared class knows, while the object may be of a
        // derived class, hence the two types.
        return JsonClassInfo::GetJsonTypeReflection(declared).GetKey(type, object);
    }
    Value WriteKey(const TypeInfo& type, const void* object, const JsonFieldInfo& field) {
        // ValueType is that of the innermost element, so this also works for an object inside a
        // list or map. An object without a key is written as none and is not checked later.
        const auto key = KeyOf(type, object, *field.ValueType->record());
        if (!key)
            return {};
        _context.RegisterSerializeByKeyReference(field, *key);
        return *key;
    }
    Value WriteObject(const TypeInfo& type, const void* object) {
        // Each object adds a level, so objects that own each other in a circle end in an exception
        // at the depth limit and not in a stack overflow.
        _context.BeginSerialize();
        // Write looked for a converter by the declared type; this finds one registered for the
        // actual class of the object.
        JsonCustomSerializer* converter = ConverterOf(type.id, _context);
        Value written = converter ? converter->Serialize(object, _context) : WriteFields(type, object);
        _context.EndSerialize();
        return written;
    }

    JsonContext& _context;
};

}  // namespace

void JsonReflectionParser::Deserialize(const ValueType& type, void* value, const Value& json, JsonContext* context) {
    JsonContext fresh;
    // Without a context, the fresh one and its object store last for this call only. With one
    // whose batch is already open, this call joins it, and references are still unfilled on
    // return.
    JsonContext& used = context ? *context : fresh;
    used.BeginDeserialize();
    Reading(used).Read(type, value, json);
    used.EndDeserialize();
}
Value JsonReflectionParser::Serialize(const ValueType& type, const void* value, JsonContext* context) {
    JsonContext fresh;
    JsonContext& used = context ? *context : fresh;
    used.BeginSerialize();
    Value json = Writing(used).Write(type, value, nullptr);
    // The tree is complete by now, but this can still throw for a key without an object, and the
    // caller then gets no tree.
    used.EndSerialize();
    return json;
}

// Opens no level: without a batch around it, queued references and callbacks would wait until some
// later outermost EndDeserialize.
std::shared_ptr<void> JsonReflectionParser::ReflectionDeserialize(const TypeInfo& type, const JsonDict& json,
                                                                  JsonContext& context) {
    return Reading(context).Make(type, json);
}
void JsonReflectionParser::ReflectionDeserializeOnto(const JsonObject& object, const JsonDict& json,
                                                     JsonContext& context) {
    // Members that the tree lacks leave the object's present values alone. A class with a key is
    // entered in the store, so filling the same object twice in one context throws.
    Reading(context).Fill(object, json);
}
void JsonReflectionParser::DeserializeFieldOnto(const JsonFieldInfo& field, const std::shared_ptr<void>& object,
                                                const JsonDict& json, JsonContext& context) {
    // Reads this one field only. Storing the key and registering the callback are left out, since
    // Fill does both.
    Reading(context).ReadField(field, object, json);
}
std::shared_ptr<JsonDict> JsonReflectionParser::ReflectionSerialize(const TypeInfo& type, const void* object,
                                                                    JsonContext& context) {
    return object ? Writing(context).WriteFields(type, object) : nullptr;
}

void JsonReflectionParser::PrepareReflectionForSerialization(std::span<const TypeInfo* const> types) {
    // Classes may refer to themselves or to each other: a class met again is skipped here, which
    // is what ends the loop.
    std::set<const TypeInfo*> visited;
    std::vector<const TypeInfo*> waiting(types.begin(), types.end());
    while (!waiting.empty()) {
        const TypeInfo* type = waiting.back();
        waiting.pop_back();
        if (!visited.insert(type).second)
            continue;
        // Asking for the class info builds it ahead of the first real read or write. Static fields
        // are not followed.
        for (const JsonFieldInfo& field : JsonClassInfo::GetJsonTypeReflection(*type).CachedSerializedFields) {
            JsonParser::RegisterCommonString(field.SerializedName);
            // Also reaches the classes inside lists and maps, as ValueType is the innermost
            // element's.
            if (field.ValueType->record)
                waiting.push_back(field.ValueType->record());
        }
    }
}

void JsonReflectionParser::ReadReference(const ValueType& type, void* field, const Value& json,
                                         const JsonContext& context) {
    // A null element keeps its place: ["a", null] gives a list of two whose second stays as it was
    // made.
    if (json.IsNone())
        return;
    if (type.kind == Kind::List) {
        const auto elements = ElementsOf(json, context);
        type.resize(field, elements->Count());
        for (int i = 0; i < elements->Count(); ++i)
            ReadReference(*type.element, type.at(field, i), (*elements)[i], context);
    } else if (type.kind == Kind::Map) {
        const auto dict = json.Dict();
        if (!dict)
            FailToTranslate(json, "Dictionary", context);
        // Keys are resolved as well as values. An unknown enumeration name drops its entry, but an
        // unknown object throws.
        for (const auto& [name, member] : *dict)
            if (const auto key = ResolveKey(name, *type.key, context))
                ReadReference(*type.element, type.valueFor(field, key.get()), member, context);
    } else if (type.kind == Kind::Pointer) {
        // Throws when the object is not in the store. Resolve depends on that: it moves the result
        // into the field only after everything was found.
        type.point(field, context.ObjectStore.Get(*type.record(), json.As<std::string>()));
    } else {
        // Other kinds are logged and not thrown, so the rest of the batch still runs.
        JsonLog::Error("Unsupported data type in Settings: " + NameOf(type));
    }
}

void JsonReflectionParser::CollectReferenceUnknownKeys(const ValueType& type, const Value& json,
                                                       const JsonContext& context,
                                                       std::map<const TypeInfo*, std::set<std::string>>& output) {
    if (json.IsNone())
        return;
    // Follows the same shapes as ReadReference but gathers the missing keys instead of throwing at
    // the first. A text with commas is split here too.
    if (type.kind == Kind::List) {
        const auto elements = ElementsOf(json, context);
        for (const Value& element : *elements)
            CollectReferenceUnknownKeys(*type.element, element, context, output);
    } else if (type.kind == Kind::Map && json.Dict()) {
        for (const auto& [name, member] : *json.Dict()) {
            // Has an effect only when the map's keys are themselves objects; for other key types
            // the call falls through without adding anything.
            CollectReferenceUnknownKeys(*type.key, name, context, output);
            CollectReferenceUnknownKeys(*type.element, member, context, output);
        }
    } else if (type.kind == Kind::Pointer) {
        const auto key = json.As<std::string>();
        // The output is a set for each class, so a key that many fields lack is listed once.
        if (!context.ObjectStore.HasObject(*type.record(), key))
            output[type.record()].insert(key);
    }
}

}  // namespace QARVO::Components::Json::Internal
