#pragma once

#include <array>
#include <charconv>
#include <concepts>
#include <cstdint>
#include <string_view>

namespace QARVO::Dunrail {

/// A number of points or coins, in the groups of the player's language: 12,345.
struct Grouped {
    std::uint64_t number;
    std::string_view separator;
};

/// Words and numbers in a row, without a heap, for what is written in each frame. At most 64 letters.
class Line {
public:
    template <class... Part>
    explicit Line(const Part&... parts) {
        (Add(parts), ...);
    }
    bool IsEmpty() const { return _length == 0; }
    operator std::string_view() const { return {_text.data(), _length}; }

private:
    void Add(std::string_view words) {
        words = words.substr(0, _text.size() - _length);
        _length += words.copy(_text.data() + _length, words.size());
    }
    void Add(const char* words) { Add(std::string_view(words)); }
    void Add(Grouped grouped) {
        std::array<char, 20> digits;
        const auto end = std::to_chars(digits.begin(), digits.end(), grouped.number).ptr;
        for (const char* digit = digits.begin(); digit != end; ++digit) {
            if (digit != digits.begin() && (end - digit) % 3 == 0)
                Add(grouped.separator);
            Add(*digit);
        }
    }
    void Add(char letter) { Add(std::string_view(&letter, 1)); }
    template <std::integral T>
    void Add(T number) {
        char* const end = std::to_chars(_text.data() + _length, _text.data() + _text.size(), number).ptr;
        _length = end - _text.data();
    }

    std::array<char, 64> _text;
    std::size_t _length = 0;
};

}  // namespace QARVO::Dunrail
