#include "Engine/Http/HttpDate.h"

#include <curl/curl.h>

namespace Engine {

std::optional<DateTime> ReadHttpDate(const std::string& text) {
    const time_t seconds = curl_getdate(text.c_str(), nullptr);
    if (seconds < 0)
        return std::nullopt;
    return DateTime::UnixEpoch() + TimeSpan::Seconds(static_cast<double>(seconds));
}

}  // namespace Engine
