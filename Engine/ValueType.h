/*
 * Builds, for each C++ type asked for, a table of function pointers through which code that knows
 * a field just by its address can copy, read, write and walk it. Detail::Shape sorts the type into
 * a Kind at compile time, and ValueTypeOf then lets the matching Fill function set the entries
 * that make sense for it. Containers point to the tables of their elements and copy through them,
 * so a CopyMap handed in at the top reaches the Refs deep inside. Described classes are looked up
 * through RecordOf when an entry is called, not while the table is built.
 */
#pragma once

#include "Engine/EnumNames.h"
#include "Engine/Event.h"
#include "Engine/NewShared.h"
#include "Engine/OrderedMap.h"
#include "Engine/Value.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

namespace Engine {

class DateTime;
struct TimeSpan;
struct TypeInfo;

/// Leads from the objects of a template to those of its copy.
class CopyMap {
public:
    virtual EngineObject* CopyOf(ObjectHandle original) const = 0;  // none when it lies outside the template

protected:
    // Protected and not virtual: a map is lent by reference for the length of a copy and can't be
    // deleted through this base.
    ~CopyMap() = default;
};

enum class Kind {
    Plain,        // numbers, texts, vectors, dates, JSON trees: copied as a whole
    Enumeration,  // see `enumeration`
    Ref,          // to an engine object; see `record` for its class
    Event,
    List,      // std::vector, std::array; see `element`
    Map,       // OrderedMap; see `key` and `element`
    Optional,  // see `element`
    Record,    // a described class, held by value; see `record`
    Pointer,   // to a described plain class; see `record`
};

/// How the values of one C++ type are copied, boxed, and read from content and JSON.
///
/// Operations that make no sense for a kind are none.
struct ValueType {
    Kind kind = Kind::Plain;
    // The type void stands here until ValueTypeOf enters the real one.
    std::type_index id = typeid(void);
    // None when the type has no default constructor.
    std::shared_ptr<void> (*make)() = nullptr;  // a new value, as its constructor leaves it
    // Both addresses must be of this very type, as the functions cast from void without a check.
    // `to` must already hold a constructed value, which is assigned to and not built in place.
    void (*copy)(void* to, const void* from, const CopyMap& copies) = nullptr;

    // None when the type can't be move-assigned. Unlike `copy`, it leads no Ref to another object.
    void (*move)(void* to, void* from) = nullptr;  // by the class's own assignment

    // Present for plain values, enumerations, Refs and optionals. Lists, maps, events, records and
    // pointers have neither `set` nor `get`; they are reached through their elements, their calls
    // or their record.
    void (*set)(void* field, const Value& value) = nullptr;  // converts, or throws a ConversionError
    // The result may merely point to the field, when its type is too large for a Value to hold.
    // Use it while the field lives and stays unchanged.
    Value (*get)(const void* field) = nullptr;
    bool (*isEmpty)(const void* field) = nullptr;     // of a Ref, an optional, a pointer
    bool (*accepts)(EngineObject& object) = nullptr;  // of a Ref: whether it may refer to that one
    WiredCalls& (*calls)(void* event) = nullptr;      // of an event

    // Points to the table that ValueTypeOf keeps for the element type; it lives as long as the
    // program's statics and is owned by nobody here.
    const ValueType* element = nullptr;
    const ValueType* key = nullptr;
    const TypeInfo* (*record)() = nullptr;
    const EnumInfo* enumeration = nullptr;

    // Lists and maps.
    int (*count)(const void* holder) = nullptr;
    // The address is good until the holder grows, shrinks or is assigned. The index isn't checked:
    // keep it from 0 to below `count`.
    void* (*at)(void* holder, int index) = nullptr;  // the element, or the value of the map's entry
    const void* (*keyAt)(const void* map, int index) = nullptr;
    // A std::vector loses its old elements even when the count stays the same; a std::array keeps
    // them.
    void (*resize)(void* list, int count) = nullptr;          // throws when a fixed array is too short
    void* (*valueFor)(void* map, const void* key) = nullptr;  // made when missing

    // Optionals and pointers.
    void* (*emplace)(void* optional) = nullptr;
    // Follows the pointer or optional without a test, so ask `isEmpty` first. The same holds for
    // `targetType`.
    void* (*target)(const void* pointer) = nullptr;  // what it holds: a whole object or value
    const TypeInfo* (*targetType)(const void* pointer) = nullptr;
    bool isOwner = false;  // a plain pointer only names what somebody else owns
    // Lets a pointer name the object. An owning one shares the ownership, a plain one drops it, so
    // somebody else must keep the object alive.
    void (*point)(void* pointer, const std::shared_ptr<void>& object) = nullptr;
};

/// Marks a class that is copied as a whole and has no fields of its own for content. Specialize it beside the
/// class.
template <class T>
inline constexpr bool IsWhole = false;
template <>
inline constexpr bool IsWhole<Vec2> = true;
template <>
inline constexpr bool IsWhole<Vec3> = true;
template <>
inline constexpr bool IsWhole<Vec4> = true;
template <>
inline constexpr bool IsWhole<Quat> = true;
template <>
inline constexpr bool IsWhole<Color> = true;
template <>
inline constexpr bool IsWhole<Bounds> = true;
// The class is merely declared above, which is enough here, since the specialization names the
// type and needs none of its contents.
template <>
inline constexpr bool IsWhole<DateTime> = true;
template <>
inline constexpr bool IsWhole<TimeSpan> = true;
template <>
inline constexpr bool IsWhole<std::string> = true;
template <>
inline constexpr bool IsWhole<Value> = true;
// Without this the pointer would match Shape<T*> and be treated as one to a described object. As a
// whole value it is simply copied.
template <>
inline constexpr bool IsWhole<const TypeInfo*> = true;
// Keeps JSON trees out of Shape<std::shared_ptr<T>>. Being plain, they are copied by copying the
// pointer: the original and the copy share one tree.
template <>
inline constexpr bool IsWhole<std::shared_ptr<JsonDict>> = true;
template <>
inline constexpr bool IsWhole<std::shared_ptr<JsonList>> = true;

const TypeInfo* RecordOf(std::type_index id);
void CopyRecord(const TypeInfo& type, void* to, const void* from, const CopyMap& copies);
std::shared_ptr<void> CopyOfRecord(const TypeInfo& type, const void* from, const CopyMap& copies);

template <class T>
const ValueType& ValueTypeOf();

namespace Detail {

// The fallback for whatever no specialization below matches. An int or a Vec3 is plain and an enum
// an enumeration; any other class is taken for a described record. A new container type therefore
// needs its own Shape, or it would be looked up as a record.
template <class T>
struct Shape {
    static constexpr Kind kind = std::is_arithmetic_v<T> || IsWhole<T> ? Kind::Plain
                                 : std::is_enum_v<T>                   ? Kind::Enumeration
                                                                       : Kind::Record;
};
template <class T>
struct Shape<Ref<T>> {
    static constexpr Kind kind = Kind::Ref;
    using Target = T;
};
template <class... A>
struct Shape<Event<A...>> {
    static constexpr Kind kind = Kind::Event;
};
template <class T>
struct Shape<std::vector<T>> {
    static constexpr Kind kind = Kind::List;
    using Element = T;
};
// Inherits the kind and the element type, so FillList serves both. It tells them apart by whether
// they have a `resize`.
template <class T, std::size_t N>
struct Shape<std::array<T, N>> : Shape<std::vector<T>> {};
template <class K, class V>
struct Shape<OrderedMap<K, V>> {
    static constexpr Kind kind = Kind::Map;
    using Element = V;
};
template <class T>
struct Shape<std::optional<T>> {
    static constexpr Kind kind = Kind::Optional;
    using Element = T;
};
template <class T>
    requires(!IsWhole<std::shared_ptr<T>>)
struct Shape<std::shared_ptr<T>> {
    static constexpr Kind kind = Kind::Pointer;
    using Target = T;
};
// The requirement leaves a pointer marked as whole to the general Shape, where it becomes plain.
template <class T>
    requires(!IsWhole<T*>)
struct Shape<T*> {
    static constexpr Kind kind = Kind::Pointer;
    using Target = T;
};

// Sets the entries of plain values and enumerations; their `copy` is added by ValueTypeOf.
template <class T>
void FillPlain(ValueType& made) {
    if constexpr (std::same_as<T, Value>) {
        // A field that is itself a Value takes what it is given unconverted: a text stays a text.
        // As<T> below would instead force a kind.
        made.set = [](void* field, const Value& value) { *static_cast<Value*>(field) = value; };
        made.get = [](const void* field) { return *static_cast<const Value*>(field); };
    } else {
        made.set = [](void* field, const Value& value) { *static_cast<T*>(field) = value.As<T>(); };
        // Passing avoids a copy of records that don't fit into a Value by holding their address,
        // hence the short life of the result.
        made.get = [](const void* field) { return Value::Passing(*static_cast<const T*>(field)); };
    }
    if constexpr (std::is_enum_v<T>)
        made.enumeration = &EnumInfoOf<T>();
}

template <class T>
void FillRef(ValueType& made) {
    using Target = typename Shape<T>::Target;
    // A Ref to an object inside the template is led to that object's copy. When the map knows no
    // copy, the object lies outside and the Ref keeps naming the same one as before.
    made.copy = [](void* to, const void* from, const CopyMap& copies) {
        const T& source = *static_cast<const T*>(from);
        EngineObject* copy = copies.CopyOf(source.Handle());
        *static_cast<T*>(to) = copy ? T(dynamic_cast<Target*>(copy)) : source;
    };
    // Nothing held gives an empty Ref; an object of another class throws a ConversionError.
    made.set = [](void* field, const Value& value) { *static_cast<T*>(field) = value.As<T>(); };
    made.get = [](const void* field) { return Value(*static_cast<const T*>(field)); };
    made.isEmpty = [](const void* field) { return !*static_cast<const T*>(field); };
    // The same test that `set` applies to an object, but without the exception, for asking
    // beforehand.
    made.accepts = [](EngineObject& object) { return dynamic_cast<Target*>(&object) != nullptr; };
    made.record = [] { return RecordOf(typeid(Target)); };
}

template <class T>
void FillList(ValueType& made) {
    using Element = typename Shape<T>::Element;
    // Its elements are packed bits, so `at` would have no element to point to.
    static_assert(!std::same_as<Element, bool>, "std::vector<bool> has no addresses: take std::uint8_t");
    made.element = &ValueTypeOf<Element>();
    made.count = [](const void* list) { return static_cast<int>(static_cast<const T*>(list)->size()); };
    made.at = [](void* list, int index) -> void* { return &(*static_cast<T*>(list))[index]; };
    made.resize = [](void* list, int count) {
        T& changed = *static_cast<T*>(list);
        if constexpr (requires { changed.resize(1); }) {
            // Cleared first, so that no element carries over an old value: each is new, as its
            // constructor leaves it.
            changed.clear();
            // The std::array branch below changes nothing when the count fits. Two elements read
            // into an array of three leave the third as it was.
            changed.resize(count);
        } else if (static_cast<std::size_t>(count) > changed.size()) {
            throw ConversionError(ConversionError::Reason::Overflow, "The list has more elements than fit.");
        }
    };
    // `to` and `from` must be two different lists, because the target is cleared before the source
    // is read. Elements are copied one by one through their own table, so that a list of Refs is
    // led to the copies, too.
    made.copy = [](void* to, const void* from, const CopyMap& copies) {
        const T& source = *static_cast<const T*>(from);
        T& copy = *static_cast<T*>(to);
        if constexpr (requires { copy.resize(1); }) {
            copy.clear();
            copy.resize(source.size());
        }
        for (std::size_t i = 0; i < source.size(); ++i)
            ValueTypeOf<Element>().copy(&copy[i], &source[i], copies);
    };
}

template <class T>
void FillMap(ValueType& made) {
    using Key = typename T::Key;
    using Element = typename Shape<T>::Element;
    made.key = &ValueTypeOf<Key>();
    made.element = &ValueTypeOf<Element>();
    made.count = [](const void* map) { return static_cast<const T*>(map)->Count(); };
    // Counts from the beginning of the map, so the index follows its order, the same one for
    // `keyAt`.
    made.at = [](void* map, int index) -> void* { return &(static_cast<T*>(map)->begin() + index)->second; };
    made.keyAt = [](const void* map, int index) -> const void* {
        return &(static_cast<const T*>(map)->begin() + index)->first;
    };
    made.valueFor = [](void* map, const void* key) -> void* {
        return &(*static_cast<T*>(map))[*static_cast<const Key*>(key)];
    };
    // Keys go through their own table as well, since a Ref used as a key has to lead to the copy.
    // The result is gathered aside and moved in at the end, so the target keeps its old entries
    // until the whole copy stands.
    made.copy = [](void* to, const void* from, const CopyMap& copies) {
        T copy;
        for (const auto& [key, value] : *static_cast<const T*>(from)) {
            Key copiedKey{};
            ValueTypeOf<Key>().copy(&copiedKey, &key, copies);
            ValueTypeOf<Element>().copy(&copy[copiedKey], &value, copies);
        }
        *static_cast<T*>(to) = std::move(copy);
    };
}

template <class T>
void FillOptional(ValueType& made) {
    using Element = typename Shape<T>::Element;
    made.element = &ValueTypeOf<Element>();
    made.isEmpty = [](const void* field) { return !*static_cast<const T*>(field); };
    made.emplace = [](void* field) -> void* { return &static_cast<T*>(field)->emplace(); };
    made.target = [](const void* field) -> void* { return const_cast<Element*>(&**static_cast<const T*>(field)); };
    // Nothing held empties the optional, and so does a value whose element type has no `set`.
    // Otherwise a new element is made and converted into: 2.5 given to an optional int leaves 2.
    // The old element is gone by then, even if the conversion throws.
    made.set = [](void* field, const Value& value) {
        T& changed = *static_cast<T*>(field);
        changed.reset();
        if (value.IsNone())
            return;
        if (const auto set = ValueTypeOf<Element>().set)
            set(&changed.emplace(), value);
    };
    // Nothing for an empty optional and for an element type without a `get`, such as a list.
    made.get = [](const void* field) {
        const T& held = *static_cast<const T*>(field);
        const auto get = ValueTypeOf<Element>().get;
        return held && get ? get(&*held) : Value();
    };
    // Resets the target before reading the source, so the two must differ. The element is made
    // anew and then filled by its own `copy`, which leads Refs on.
    made.copy = [](void* to, const void* from, const CopyMap& copies) {
        const T& source = *static_cast<const T*>(from);
        T& copy = *static_cast<T*>(to);
        copy.reset();
        if (source)
            ValueTypeOf<Element>().copy(&copy.emplace(), &*source, copies);
    };
}

template <class T>
void FillPointer(ValueType& made) {
    using Target = std::remove_const_t<typename Shape<T>::Target>;
    made.record = [] { return RecordOf(typeid(Target)); };
    made.isEmpty = [](const void* field) { return !*static_cast<const T*>(field); };
    // For a class with virtual methods the cast to void gives the start of the complete object,
    // even when the pointer names a base. That is the address that fits the class found by
    // `targetType`.
    made.target = [](const void* field) -> void* {
        auto* object = const_cast<Target*>(&**static_cast<const T*>(field));
        if constexpr (std::is_polymorphic_v<Target>)
            return dynamic_cast<void*>(object);
        else
            return object;
    };
    // With virtual methods, typeid sees the class the object really has: a pointer to a base that
    // holds a derived object yields the derived record. Without them it is the declared class.
    made.targetType = [](const void* field) { return RecordOf(typeid(**static_cast<const T*>(field))); };
    made.isOwner = !std::is_pointer_v<T>;
    if constexpr (std::is_pointer_v<T>) {
        // Casting from void moves no address, so the object must begin with its Target part. This
        // also holds for the owning pointer below.
        made.point = [](void* field, const std::shared_ptr<void>& object) {
            *static_cast<T*>(field) = static_cast<Target*>(object.get());
        };
        // The copy names the same object as the original, whatever the map says, because this
        // pointer doesn't own it.
        made.copy = [](void* to, const void* from, const CopyMap&) {
            *static_cast<T*>(to) = *static_cast<const T*>(from);
        };
    } else {
        made.point = [](void* field, const std::shared_ptr<void>& object) {
            *static_cast<T*>(field) = std::static_pointer_cast<Target>(object);
        };
        // An owner gets an object of its own, made by the real class of the source, so a derived
        // object isn't cut down to its base. Null stays null.
        made.copy = [](void* to, const void* from, const CopyMap& copies) {
            const T& source = *static_cast<const T*>(from);
            *static_cast<T*>(to) =
                source
                    ? std::static_pointer_cast<Target>(CopyOfRecord(*RecordOf(typeid(*source)), source.get(), copies))
                    : nullptr;
        };
    }
}

}  // namespace Detail

// Made on the first request and kept for good, so its address can be stored and compared. A record
// holding a list of itself is possible: the list asks for the record's table, and that one doesn't
// look at its fields while it is made.
template <class T>
const ValueType& ValueTypeOf() {
    static const ValueType type = [] {
        constexpr Kind kind = Detail::Shape<T>::kind;
        ValueType made;
        made.kind = kind;
        made.id = typeid(T);
        if constexpr (std::default_initializable<T>)
            made.make = &NewShared<T>;
        if constexpr (std::is_move_assignable_v<T>)
            made.move = [](void* to, void* from) { *static_cast<T*>(to) = std::move(*static_cast<T*>(from)); };
        if constexpr (kind == Kind::Plain || kind == Kind::Enumeration) {
            Detail::FillPlain<T>(made);
            made.copy = [](void* to, const void* from, const CopyMap&) {
                *static_cast<T*>(to) = *static_cast<const T*>(from);
            };
        } else if constexpr (kind == Kind::Ref) {
            Detail::FillRef<T>(made);
        } else if constexpr (kind == Kind::List) {
            Detail::FillList<T>(made);
        } else if constexpr (kind == Kind::Map) {
            Detail::FillMap<T>(made);
        } else if constexpr (kind == Kind::Optional) {
            Detail::FillOptional<T>(made);
        } else if constexpr (kind == Kind::Pointer) {
            Detail::FillPointer<T>(made);
        } else if constexpr (kind == Kind::Event) {
            made.calls = [](void* field) -> WiredCalls& { return static_cast<T*>(field)->Wired; };
            // Copies the wired calls and nothing else of the event, with their targets handed
            // through the map.
            made.copy = [](void* to, const void* from, const CopyMap& copies) {
                static_cast<T*>(to)->Wired = static_cast<const T*>(from)->Wired.CopiedWith(copies);
            };
        } else {
            // No `set` or `get` here: a record is filled and read field by field by means of its
            // TypeInfo.
            made.record = [] { return RecordOf(typeid(T)); };
            made.copy = [](void* to, const void* from, const CopyMap& copies) {
                CopyRecord(*RecordOf(typeid(T)), to, from, copies);
            };
        }
        return made;
    }();
    return type;
}

}  // namespace Engine
