/*
 * Turns a tree of values into JSON text, compact or indented with tabs, whose strings are plain
 * ASCII. WriteJson makes one Writer for each call; it walks the tree by recursion, appends to a
 * single string and tracks the depth. Strings are copied in runs, and what lies between the runs
 * is decoded into 16-bit units and escaped. A value of an unknown kind makes the result none,
 * while infinity, NaN or too much depth throws.
 */
#include "Engine/Json/CharacterSet.h"
#include "Engine/Json/Json.h"
#include "Engine/Json/Levels.h"
#include "Engine/Numbers.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstring>

namespace Engine {
namespace {

/// Calls `take` with each 16-bit unit of a UTF-8 text. What isn't UTF-8 counts as one replacement character a
/// byte.
template <class F>
void ForEachUnit(std::string_view text, F take) {
    for (std::size_t i = 0; i < text.size();) {
        const auto first = static_cast<unsigned char>(text[i]);
        // A byte from 0x80 to 0xBF can't begin a character and gets length 0, which leads to the
        // replacement below.
        const int length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 0;
        // The mask keeps the payload of the first byte. For E2 82 AC it leaves 2, and the loop
        // makes 0x82 and then 0x20AC of it.
        std::uint32_t code = length == 1 ? first : first & (0x7Fu >> length);
        int read = 1;
        while (read < length && i + read < text.size() && (text[i + read] & 0xC0) == 0x80)
            code = code << 6 | (text[i + read++] & 0x3F);
        // Only one byte is skipped, so what follows a broken start is still read: C3 41 gives a
        // replacement and then "A".
        if (length == 0 || read < length || code > 0x10FFFF) {
            take(0xFFFDu);
            ++i;
            continue;
        }
        i += static_cast<std::size_t>(length);
        if (code < 0x10000) {
            take(code);
        } else {
            // Two surrogates carry the 20 bits above 0xFFFF: 0x1F600 becomes D83D and DE00.
            take(0xD800 + ((code - 0x10000) >> 10));
            take(0xDC00 + ((code - 0x10000) & 0x3FF));
        }
    }
}

// Bytes from 0x80 up are left out, so a run never holds part of a longer UTF-8 sequence.
constexpr CharacterSet writtenAsTheyAre([](unsigned char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; });

/// Where the first character of a text stands that isn't written as it is: sixteen at a time, as long as there are.
std::size_t EndOfRun(std::string_view text, std::size_t at) {
    using Characters = std::uint8_t __attribute__((ext_vector_type(16)));
    // The condition keeps the 16-byte load inside the text, and memcpy allows any alignment.
    for (Characters c; at + sizeof c <= text.size(); at += sizeof c) {
        std::memcpy(&c, text.data() + at, sizeof c);
        // The bytes are unsigned, so one comparison covers both ends: a line feed gives 10 - 32 =
        // 234, which is above 94.
        if (__builtin_reduce_or((c - ' ' > '~' - ' ') | (c == '"') | (c == '\\')) != 0)
            break;
    }
    // Finds the exact place within the block that stopped the loop, or goes through a tail shorter
    // than sixteen.
    return writtenAsTheyAre.EndOfRun(text, at);
}

// Serves for one text: after a false result or an exception, _text is partial and _level isn't
// restored.
class Writer {
public:
    Writer(JsonLayout layout, std::size_t expectedLength) : _isIndented(layout == JsonLayout::Indented) {
        _text.reserve(expectedLength);
    }

    // Whole numbers are tried before IsNumber(), since a double would round large ones:
    // 9007199254740993 would end in 2.
    bool Write(const Value& value) {
        if (value.IsNone())
            _text += "null";
        else if (const bool* flag = value.If<bool>())
            _text += *flag ? "true" : "false";
        else if (const auto* text = value.If<std::string>())
            Write(*text);
        else if (const auto* whole = value.If<std::int64_t>())
            WriteWhole(*whole);
        else if (const auto* large = value.If<std::uint64_t>())
            WriteWhole(*large);
        else if (const auto* dict = value.If<std::shared_ptr<JsonDict>>())
            return Write(**dict);
        else if (const auto* list = value.If<std::shared_ptr<JsonList>>())
            return Write(**list);
        else if (value.IsNumber())
            Write(value.As<double>());
        else
            return false;
        return true;
    }

    bool Write(const JsonDict& dict) {
        Open('{');
        bool isFirst = true;
        for (const auto& [name, value] : dict) {
            Separate(isFirst);
            Write(name);
            _text += ':';
            if (!Write(value))
                return false;
        }
        // The level drops before the line break, so the closing bracket lines up with the line
        // that opened it.
        --_level;
        BreakLine();
        _text += '}';
        return true;
    }

    std::string Taken() { return std::move(_text); }

private:
    bool Write(const JsonList& list) {
        // An empty list stays on one line even when indented, yet it counts as a level against the
        // limit.
        if (list.Count() == 0) {
            Enter();
            _text += "[]";
            --_level;
            return true;
        }
        Open('[');
        bool isFirst = true;
        for (const Value& element : list) {
            Separate(isFirst);
            if (!Write(element))
                return false;
        }
        --_level;
        BreakLine();
        _text += ']';
        return true;
    }
    void WriteWhole(auto whole) {
        // The longest 64-bit numbers take 20 characters with their sign, so to_chars can't run out
        // of room.
        std::array<char, 24> digits;
        _text.append(digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), whole).ptr);
    }
    void Write(double number) {
        if (std::isinf(number))
            throw JsonSerializationException("Cannot serialize infinity to JSON.");
        if (std::isnan(number))
            throw JsonSerializationException("Cannot serialize NaN to JSON.");
        _text += ToText(number);
    }
    void Write(const std::string& text) {
        _text += '"';
        for (std::size_t at = 0; at < text.size();) {  // most texts are one run
            const std::size_t special = EndOfRun(text, at);
            _text.append(text.data() + at, special - at);
            at = writtenAsTheyAre.Next(text, special);
            // The whole stretch between two runs is passed at once, so that the decoder sees
            // complete sequences.
            ForEachUnit(std::string_view(text).substr(special, at - special),
                        [this](std::uint32_t unit) { WriteUnit(unit); });
        }
        _text += '"';
    }
    void WriteUnit(std::uint32_t unit) {
        // The two strings match by position: a line feed is at 4 in the first, and the "n" at 4 in
        // the second.
        constexpr std::string_view special = "\"\\\b\t\n\f\r", letters = "\"\\btnfr";
        // Without the test for 0x80, the cast would cut 0x122 down to 0x22 and take it for a
        // quote.
        const std::size_t i = unit < 0x80 ? special.find(static_cast<char>(unit)) : std::string_view::npos;
        if (i != std::string_view::npos) {
            _text += '\\';
            _text += letters[i];
        } else if (unit >= 32 && unit <= 126) {
            _text += static_cast<char>(unit);
        } else {
            _text += "\\u";
            // Four hex digits from the highest down: 0x20AC gives 20ac. Units never exceed 16
            // bits, as ForEachUnit splits larger codes.
            for (int shift = 12; shift >= 0; shift -= 4)
                _text += "0123456789abcdef"[unit >> shift & 15];
        }
    }

    void Enter() {
        // Level 512 still passes and 513 throws, which also ends the walk through a tree that
        // holds itself. Each Enter() is paired with a decrement of _level by its caller.
        if (++_level > MostJsonLevels)
            throw JsonSerializationException("The tree is too deep to write, or holds itself.");
    }
    void Open(char bracket) {
        Enter();
        _text += bracket;
    }
    void Separate(bool& isFirst) {
        if (!isFirst)
            _text += ',';
        isFirst = false;
        if (_isIndented)
            BreakLine();
    }
    void BreakLine() {
        if (!_isIndented)
            return;
        _text += '\n';
        _text.append(_level, '\t');
    }

    std::string _text;
    bool _isIndented;
    int _level = 0;
};

}  // namespace

// The expected length only reserves memory; a longer text still fits.
std::optional<std::string> WriteJson(const Value& value, JsonLayout layout, std::size_t expectedLength) {
    Writer writer(layout, expectedLength);
    return writer.Write(value) ? std::optional(writer.Taken()) : std::nullopt;
}
std::optional<std::string> WriteJson(const JsonDict& dict, JsonLayout layout) {
    Writer writer(layout, 0);
    return writer.Write(dict) ? std::optional(writer.Taken()) : std::nullopt;
}

// Gives the length in UTF-16 units: a character above 0xFFFF counts as two, a broken byte as one.
std::size_t CountUnits(std::string_view text) {
    std::size_t count = 0;
    ForEachUnit(text, [&](std::uint32_t) { ++count; });
    return count;
}

}  // namespace Engine
