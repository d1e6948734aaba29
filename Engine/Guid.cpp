#include "Engine/Guid.h"

#include "Engine/Text.h"

#include <charconv>
#include <random>

namespace Engine {

Guid Guid::New() {
    thread_local std::random_device source;
    Guid guid;
    for (std::uint8_t& byte : guid.bytes)
        byte = static_cast<std::uint8_t>(source());
    guid.bytes[6] = 0x40 | (guid.bytes[6] & 0x0F);  // version 4: random
    guid.bytes[8] = 0x80 | (guid.bytes[8] & 0x3F);
    return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
    text = Trimmed(text);
    const bool isEnclosed = text.size() == 38 && ((text.front() == '{' && text.back() == '}') ||
                                                  (text.front() == '(' && text.back() == ')'));
    if (isEnclosed)
        text = text.substr(1, 36);
    std::string digits;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool isPlaceOfHyphen = text.size() == 36 && (i == 8 || i == 13 || i == 18 || i == 23);
        if (!isPlaceOfHyphen)
            digits += text[i];
        else if (text[i] != '-')
            return std::nullopt;
    }
    Guid guid;
    if (digits.size() != 32)
        return std::nullopt;
    for (std::size_t i = 0; i < 16; ++i) {
        const char* const end = digits.data() + 2 * i + 2;
        if (std::from_chars(end - 2, end, guid.bytes[i], 16).ptr != end)
            return std::nullopt;
    }
    return guid;
}

std::string Guid::ToText() const {
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        if (i == 4 || i == 6 || i == 8 || i == 10)
            text += '-';
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}

}  // namespace Engine
