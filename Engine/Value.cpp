/*
 * Stores one boxed value in a variant and converts it on request. The constructors and Hold choose
 * the alternative; the template As<T> in the header then sends a request to one of the To...
 * methods here, which tests the alternatives in turn. Whatever has no conversion ends in
 * FailToBecome, and a number outside the wanted range in FailToFit, both of which throw a
 * ConversionError. Nothing held counts as 0, an empty text or a null object, but not as a bool.
 */
#include "Engine/Value.h"

#include "Engine/EngineObject.h"
#include "Engine/Json/Json.h"
#include "Engine/Numbers.h"
#include "Engine/Text.h"

#include <cmath>

namespace Engine {
namespace {

// Turns the two faults of ReadNumber into the matching ConversionError reasons, so that a bad text
// and a bad number reach the caller of As in the same way. Spaces around the number are trimmed
// first.
template <class N>
N ReadText(const std::string& text) {
    N number{};
    switch (ReadNumber(Trimmed(text), number)) {
        case NumberFault::Format:
            throw ConversionError(ConversionError::Reason::Format, "The text is not a number.");
        case NumberFault::Overflow:
            throw ConversionError(ConversionError::Reason::Overflow, "The number in the text is too large.");
        case NumberFault::None:
            break;
    }
    return number;
}

[[noreturn]] void FailToFit() {
    throw ConversionError(ConversionError::Reason::Overflow, "The number is outside the range of its field.");
}

}  // namespace

Value::Value() = default;
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value::~Value() = default;
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&&) noexcept = default;

Value::Value(std::nullptr_t) {}
Value::Value(bool value) : _held(value) {}
// Widened without loss, so that the conversions need to know one floating kind and not two.
Value::Value(float value) : _held(double{value}) {}
Value::Value(double value) : _held(value) {}
Value::Value(std::string value) : _held(std::move(value)) {}
Value::Value(std::string_view value) : _held(std::string(value)) {}
Value::Value(const char* value) : _held(std::string(value)) {}
// A null pointer leaves the value at nothing, so IsNone is true for it and Dict never has to tell
// a null tree from a missing one.
Value::Value(std::shared_ptr<JsonDict> value) {
    if (value)
        _held = std::move(value);
}
Value::Value(std::shared_ptr<JsonList> value) {
    if (value)
        _held = std::move(value);
}
void Value::Hold(std::int64_t whole) { _held = whole; }
void Value::Hold(std::uint64_t whole) { _held = whole; }
// Unlike a null JSON pointer, a null Ref is held as a Ref: IsNone is false for it.
void Value::Hold(Ref<EngineObject> object) { _held = object; }
void Value::Hold(const Small& record) { _held = record; }
// Holds the address alone. The value and its copies must not outlive the record that was passed.
void Value::Hold(const Passed& record) { _held = record; }

bool Value::IsNumber() const {
    return If<std::int64_t>() || If<double>() || std::holds_alternative<std::uint64_t>(_held);
}
std::shared_ptr<JsonDict> Value::Dict() const {
    const auto* dict = std::get_if<std::shared_ptr<JsonDict>>(&_held);
    return dict ? *dict : nullptr;
}
std::shared_ptr<JsonList> Value::List() const {
    const auto* list = std::get_if<std::shared_ptr<JsonList>>(&_held);
    return list ? *list : nullptr;
}

const char* Value::KindName() const {
    // Indexed by the variant's alternatives, so the order must match that of _held: three numbers
    // (signed, unsigned, double) and two records (Small, Passed). The assertion notices a missing
    // name, but not two that were swapped.
    constexpr const char* names[] = {"nothing", "true or false",         "a number",  "a number", "a number",
                                     "a text",  "an object of the game", "an object", "a list",   "a record",
                                     "a record"};
    static_assert(std::size(names) == std::variant_size_v<decltype(_held)>);
    return names[_held.index()];
}
void Value::FailToBecome(const char* wanted) const {
    throw ConversionError(ConversionError::Reason::Kind,
                          std::string("Expected ") + wanted + ", found " + KindName() + ".");
}

bool Value::ToBool() const {
    if (const bool* flag = If<bool>())
        return *flag;
    FailToBecome("true or false");
}
// Nothing held gives 0, true gives 1, and a text is read as a whole number. The limits come from
// the type asked for: As<std::uint8_t> passes 0 and 255, so 255.4 becomes 255, while 255.5 rounds
// to 256 and throws.
std::int64_t Value::ToWhole(std::int64_t least, std::int64_t most) const {
    std::int64_t whole = 0;
    if (const auto* integer = If<std::int64_t>()) {
        whole = *integer;
    } else if (const auto* number = If<double>()) {
        const double rounded = std::nearbyint(*number);
        // Casting a double outside the range of the integer would be undefined, so this comes
        // before the cast. The upper bound is excluded because the largest std::int64_t is 2^63 -
        // 1. Written as a negation, the test also catches NaN, which fails every comparison.
        if (!(rounded >= -0x1p63 && rounded < 0x1p63))
            FailToFit();
        whole = static_cast<std::int64_t>(rounded);
    } else if (const auto* text = If<std::string>()) {
        whole = ReadText<std::int64_t>(*text);
    } else if (const auto* flag = If<bool>()) {
        whole = *flag;
    } else if (std::holds_alternative<std::uint64_t>(_held)) {
        // The constructor keeps an unsigned number just when it exceeds std::int64_t, so it can't
        // fit here.
        FailToFit();
    } else if (!IsNone()) {
        FailToBecome("a number");
    }
    if (whole < least || whole > most)
        FailToFit();
    return whole;
}
std::uint64_t Value::ToUnsigned() const {
    if (const auto* large = std::get_if<std::uint64_t>(&_held))
        return *large;
    // Doubles this large are 2048 or more apart and therefore whole, so they need no rounding.
    // 1e19 takes this way; smaller ones go through ToWhole.
    if (const auto* number = If<double>(); number && *number >= 0x1p63 && *number < 0x1p64)
        return static_cast<std::uint64_t>(*number);
    return static_cast<std::uint64_t>(ToWhole(0, std::numeric_limits<std::int64_t>::max()));
}
double Value::ToDouble() const {
    if (const auto* number = If<double>())
        return *number;
    if (const auto* integer = If<std::int64_t>())
        return static_cast<double>(*integer);
    if (const auto* large = std::get_if<std::uint64_t>(&_held))
        return static_cast<double>(*large);
    if (const auto* text = If<std::string>())
        return ReadText<double>(*text);
    if (const auto* flag = If<bool>())
        return *flag ? 1.0 : 0.0;
    if (IsNone())
        return 0.0;
    FailToBecome("a number");
}
float Value::ToFloat() const {
    const double number = ToDouble();
    const auto narrow = static_cast<float>(number);
    // A finite number such as 1e39 that turns infinite is too large for a float; one that was
    // infinite before passes.
    if (std::isinf(narrow) && !std::isinf(number))
        FailToFit();
    return narrow;
}
std::string Value::ToText() const {
    if (const auto* text = If<std::string>())
        return *text;
    if (const auto* integer = If<std::int64_t>())
        return std::to_string(*integer);
    if (const auto* large = std::get_if<std::uint64_t>(&_held))
        return std::to_string(*large);
    if (const auto* number = If<double>())
        return Engine::ToText(*number);
    if (const auto* flag = If<bool>())
        return *flag ? "True" : "False";
    if (IsNone())
        return {};
    if (Dict() || List())
        return WriteJson(*this).value_or("");
    FailToBecome("a text");
}
EngineObject* Value::ToObject() const {
    if (IsNone())
        return nullptr;
    if (const auto* object = std::get_if<Ref<EngineObject>>(&_held))
        return object->Get();
    FailToBecome("an object of the game");
}
// Returns 0 for a missing or too long list. A shorter one is read and its real count returned,
// which lets ToRecord compare: three numbers for a Color leave the fourth at the 1 it was preset
// with. An element that is no number throws.
int Value::ToFloats(float* numbers, int most) const {
    const auto list = List();
    if (!list || list->Count() > most)
        return 0;
    for (int i = 0; i < list->Count(); ++i)
        numbers[i] = (*list)[i].As<float>();
    return list->Count();
}

}  // namespace Engine
