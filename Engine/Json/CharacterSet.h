#pragma once

#include <string_view>

namespace Engine {

/// Some characters of one byte. Runs of them are found with one look at each.
class CharacterSet {
public:
    template <class F>
    explicit constexpr CharacterSet(F isIn) {
        for (int c = 0; c < 256; ++c)
            _isIn[c] = isIn(static_cast<unsigned char>(c));
    }
    std::size_t EndOfRun(std::string_view text, std::size_t at) const { return FirstThat(false, text, at); }
    std::size_t Next(std::string_view text, std::size_t at) const { return FirstThat(true, text, at); }

private:
    std::size_t FirstThat(bool isIn, std::string_view text, std::size_t at) const {
        while (at < text.size() && _isIn[static_cast<unsigned char>(text[at])] != isIn)
            ++at;
        return at;
    }

    bool _isIn[256] = {};
};

}  // namespace Engine
