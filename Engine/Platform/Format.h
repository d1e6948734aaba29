#pragma once

#include "Engine/EnumNames.h"

#include <concepts>
#include <span>
#include <string>
#include <string_view>

namespace Engine {

/// Something that can stand for a placeholder. Lives no longer than the call that it is made for.
class FormatArgument {
public:
    FormatArgument(std::string_view text) : _text(text) {}
    FormatArgument(const std::string& text) : _text(text) {}
    FormatArgument(const char* text) : _text(text ? text : "") {}
    FormatArgument(bool flag) : _text(flag ? "True" : "False") {}
    FormatArgument(double number) : _kind(Kind::Double), _real(number) {}
    FormatArgument(float number) : _kind(Kind::Float), _real(number) {}
    template <std::integral T>
    FormatArgument(T number)
        : _kind(std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned),
          _bytes(sizeof(T)),
          _whole(static_cast<std::uint64_t>(number)) {}
    template <class E>
        requires std::is_enum_v<E>
    FormatArgument(E value) : _owned(NameOf(EnumInfoOf<E>(), static_cast<std::int32_t>(value))) {}

    void AppendTo(std::string& text, std::string_view form) const;

private:
    enum class Kind : std::uint8_t { Text, Signed, Unsigned, Float, Double };

    Kind _kind = Kind::Text;
    std::uint8_t _bytes = 8;  // of a whole number: -1 is "FF" or "FFFFFFFF"
    std::uint64_t _whole = 0;
    double _real = 0.0;
    std::string_view _text;
    std::string _owned;
};

std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments);

/// Fills the numbered placeholders of a pattern, which may come from content: "{0} of {1:000}". "{{" gives a
/// brace.
///
/// It never fails. A placeholder without an argument stays as written, and arguments are not searched for
/// placeholders. Forms of numbers: "x2" and "X" hexadecimal, "D4" digits, "#000", "0.0#", "#,##0" by digit.
template <class... A>
std::string Format(std::string_view pattern, const A&... arguments) {
    if constexpr (sizeof...(A) == 0) {
        return FormatList(pattern, {});
    } else {
        const FormatArgument list[] = {FormatArgument(arguments)...};
        return FormatList(pattern, list);
    }
}

/// A number by a pattern of digits: "0" always stands, "#" only when it is needed.
std::string FormatNumber(double number, std::string_view digits);

}  // namespace Engine
