/*
 * Writes whole numbers with a comma between groups of three digits.
 */
#include "App/Localization.h"

namespace QARVO::Dunrail {

std::string LocalizationHelper::ToFormattedNumber(std::int64_t value) {
    std::string text = std::to_string(value);
    const std::size_t first = value < 0 ? 1 : 0;
    // Goes from right to left, so inserted commas don't shift the places still to come. For
    // -123456 the comma goes in at 4, and the loop ends there, before one could follow the sign.
    for (std::size_t at = text.size(); at > first + 3;)
        text.insert(at -= 3, 1, ',');
    return text;
}

}  // namespace QARVO::Dunrail
