#pragma once

#include <cstdint>
#include <string>

namespace QARVO::Dunrail {

/// Stand-in: no language is loaded, so every text is empty. Numbers are grouped as in English.
struct LocalizationHelper {
    static std::string GetString(const std::string& /*key*/) { return {}; }
    static std::string GetReviveCommunicationText(const std::string& /*id*/) { return {}; }
    static std::string ToFormattedNumber(std::int64_t value);
};

}  // namespace QARVO::Dunrail
