#pragma once

#include <algorithm>
#include <array>
#include <charconv>
#include <concepts>
#include <cstdint>
#include <string_view>

namespace QARVO::Dunrail {

/// A number to read at leisure: 12,345.
struct Grouped {
    std::int64_t number;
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
        const std::size_t begin = _length;
        Add(grouped.number);
        for (std::size_t comma = _length; comma > begin + 3 && _length < _text.size();) {
            comma -= 3;
            std::copy_backward(_text.begin() + comma, _text.begin() + _length, _text.begin() + _length + 1);
            _text[comma] = ',';
            ++_length;
        }
    }
    void Add(char letter) { Add(std::string_view(&letter, 1)); }
    template <std::integral T>
    void Add(T number) {
        char* const end = std::to_chars(_text.data() + _length, _text.data() + _text.size(), number).ptr;
        _length = static_cast<std::size_t>(end - _text.data());
    }

    std::array<char, 64> _text;
    std::size_t _length = 0;
};

}  // namespace QARVO::Dunrail
