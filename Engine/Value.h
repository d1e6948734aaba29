#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <cstring>
#include <limits>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>
#include <variant>

namespace Engine {

class JsonDict;
class JsonList;

/// A value that cannot become what it was asked for.
class ConversionError : public std::runtime_error {
public:
    enum class Reason {
        Kind,      // the two kinds have nothing in common: an object is no number
        Format,    // the text does not say what it should
        Overflow,  // the number lies outside the range
    };
    ConversionError(Reason reason, const std::string& message) : std::runtime_error(message), _reason(reason) {}
    Reason Why() const { return _reason; }

private:
    Reason _reason;
};

/// A boxed value: what travels between content, JSON trees, wired operations and described fields.
class Value {
public:
    // Out of line, as every file that sees a component would compile what they do.
    Value();
    Value(const Value&);
    Value(Value&&) noexcept;
    ~Value();
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;

    Value(std::nullptr_t);
    Value(bool value);
    Value(float value);
    Value(double value);
    Value(std::string value);
    Value(std::string_view value);
    Value(const char* value);
    Value(std::shared_ptr<JsonDict> value);
    Value(std::shared_ptr<JsonList> value);
    template <std::integral T>
        requires(!std::same_as<T, bool> && !std::same_as<T, char>)
    Value(T value) : Value() {
        if (std::in_range<std::int64_t>(value))
            Hold(static_cast<std::int64_t>(value));
        else
            Hold(static_cast<std::uint64_t>(value));
    }
    template <class T>
    Value(const Ref<T>& value) : Value() {
        if constexpr (std::derived_from<T, EngineObject>)
            Hold(value);
        else
            Hold(Ref<EngineObject>(dynamic_cast<EngineObject*>(value.Get())));
    }
    template <class T>
        requires(std::is_enum_v<T>)
    Value(T value) : Value(static_cast<std::underlying_type_t<T>>(value)) {}
    template <class T>  // vectors, colours and other small plain records
        requires(std::is_class_v<T> && std::is_trivially_copyable_v<T> && sizeof(T) <= 24 &&
                 !std::convertible_to<T, std::string_view>)
    Value(const T& value) : Value() {
        Small small{&typeid(T), {}};
        std::memcpy(small.bytes, &value, sizeof(T));
        Hold(small);
    }

    /// For the length of a call: a record too large to be held is only pointed to.
    template <class T>
    static Value Passing(const T& value) {
        if constexpr (std::derived_from<T, EngineObject>)
            return Value(Ref<EngineObject>(const_cast<T*>(&value)));
        else if constexpr (std::convertible_to<const T&, Value>)
            return Value(value);
        else {
            Value passed;
            passed.Hold(Passed{&typeid(T), &value});
            return passed;
        }
    }

    bool IsNone() const { return _held.index() == 0; }

    /// The value itself when it is exactly of this kind: bool, std::int64_t, double, std::string.
    template <class T>
    const T* If() const {
        return std::get_if<T>(&_held);
    }
    bool IsNumber() const;
    std::shared_ptr<JsonDict> Dict() const;  // none when it is no JSON object
    std::shared_ptr<JsonList> List() const;  // none when it is no JSON array

    /// Converts by the general rules, else throws a ConversionError: floating numbers are rounded to the
    /// nearest whole one (ties to the even), ranges are checked, texts are read as numbers, anything plain
    /// has a text.
    template <class T>
    T As() const {
        if constexpr (std::same_as<T, bool>)
            return ToBool();
        else if constexpr (std::is_enum_v<T>)
            return static_cast<T>(As<std::underlying_type_t<T>>());
        else if constexpr (std::same_as<T, std::uint64_t>)
            return ToUnsigned();
        else if constexpr (std::integral<T>)
            return static_cast<T>(ToWhole(std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
        else if constexpr (std::same_as<T, float>)
            return ToFloat();
        else if constexpr (std::floating_point<T>)
            return static_cast<T>(ToDouble());
        else if constexpr (std::same_as<T, std::string>)
            return ToText();
        else if constexpr (std::same_as<T, std::shared_ptr<JsonDict>>)
            return Dict();
        else if constexpr (std::same_as<T, std::shared_ptr<JsonList>>)
            return List();
        else if constexpr (IsRefTo<T>::value)
            return ToRef<typename IsRefTo<T>::Target>();
        else
            return ToRecord<T>();
    }

    const char* KindName() const;  // "a text", for messages

private:
    struct Small {
        const std::type_info* type;
        alignas(8) std::byte bytes[24];
    };
    struct Passed {
        const std::type_info* type;
        const void* record;
    };
    template <class T>
    struct IsRefTo : std::false_type {};
    template <class T>
    struct IsRefTo<Ref<T>> : std::true_type {
        using Target = T;
    };

    void Hold(std::int64_t whole);
    void Hold(std::uint64_t whole);
    void Hold(Ref<EngineObject> object);
    void Hold(const Small& record);
    void Hold(const Passed& record);

    bool ToBool() const;
    std::int64_t ToWhole(std::int64_t least, std::int64_t most) const;
    std::uint64_t ToUnsigned() const;
    double ToDouble() const;
    float ToFloat() const;
    std::string ToText() const;
    EngineObject* ToObject() const;
    int ToFloats(float* numbers, int most) const;  // from a JSON array; how many it holds
    [[noreturn]] void FailToBecome(const char* wanted) const;

    template <class T>
    Ref<T> ToRef() const {
        EngineObject* const object = ToObject();
        if constexpr (std::same_as<T, EngineObject>) {
            return Ref<T>(object);
        } else {
            T* const wanted = dynamic_cast<T*>(object);
            if (object && !wanted)
                FailToBecome(typeid(T).name());
            return Ref<T>(wanted);
        }
    }
    template <class T>
    T ToRecord() const {
        if (const auto* small = std::get_if<Small>(&_held); small && *small->type == typeid(T))
            if constexpr (std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof small->bytes) {
                T record;
                std::memcpy(&record, small->bytes, sizeof(T));
                return record;
            }
        if (const auto* passed = std::get_if<Passed>(&_held); passed && *passed->type == typeid(T))
            return *static_cast<const T*>(passed->record);
        if constexpr (std::same_as<T, Vec2> || std::same_as<T, Vec3> || std::same_as<T, Vec4> ||
                      std::same_as<T, Color>) {
            float numbers[4] = {0.0f, 0.0f, 0.0f, 1.0f};
            constexpr int count = sizeof(T) / sizeof(float);
            const int given = ToFloats(numbers, count);
            if (given == count || (std::same_as<T, Color> && given == 3)) {
                T record;
                std::memcpy(&record, numbers, sizeof(T));
                return record;
            }
        }
        if constexpr (requires { T::FromVector(Vec3()); })  // the game's own kinds of vectors
            return T::FromVector(ToRecord<Vec3>());
        if constexpr (requires { requires std::same_as<decltype(T::x), int> && std::same_as<decltype(T::z), int>; }) {
            float numbers[3];
            if (ToFloats(numbers, 3) == 3)
                return T{NearestInt(numbers[0]), NearestInt(numbers[1]), NearestInt(numbers[2])};
        }
        FailToBecome(typeid(T).name());
    }

    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, Ref<EngineObject>,
                 std::shared_ptr<JsonDict>, std::shared_ptr<JsonList>, Small, Passed>
        _held;
};

}  // namespace Engine
