#include "Engine/Http/Url.h"

#include "Engine/Platform/Exception.h"

#include <curl/curl.h>

namespace Engine {

namespace {

/// The library's own way to take addresses apart.
class ParsedUrl {
public:
    ParsedUrl() = default;
    ParsedUrl(const ParsedUrl&) = delete;
    ~ParsedUrl() { curl_url_cleanup(_url); }

    bool Set(const std::string& text) { return curl_url_set(_url, CURLUPART_URL, text.c_str(), 0) == CURLUE_OK; }
    std::string Get(CURLUPart part) const {
        char* text = nullptr;
        if (curl_url_get(_url, part, &text, 0) != CURLUE_OK)
            return "";
        const std::string copy = text;
        curl_free(text);
        return copy;
    }

private:
    CURLU* const _url = curl_url();
};

}  // namespace

std::string EscapedSegment(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        const bool isPlain = (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_' ||
                             c == '-' || c == '~';  // dots are no plain letters: ".." leads upwards
        if (isPlain) {
            escaped += c;
            continue;
        }
        constexpr const char* digits = "0123456789ABCDEF";
        const auto byte = static_cast<unsigned char>(c);
        escaped += {'%', digits[byte >> 4], digits[byte & 15]};
    }
    return escaped;
}

std::string ResolvedUrl(const std::string& base, const std::string& reference) {
    ParsedUrl url;
    if (!IsAbsoluteUrl(base) || !url.Set(base) || !url.Set(reference))
        throw FormatException("\"" + base + "\" is no address from which \"" + reference + "\" can be found");
    return url.Get(CURLUPART_URL);
}

bool IsAbsoluteUrl(const std::string& url) {
    ParsedUrl parsed;
    return (url.starts_with("http://") || url.starts_with("https://")) && parsed.Set(url) &&
           !parsed.Get(CURLUPART_HOST).empty();
}

bool IsSafeForSecrets(const std::string& url) {
    ParsedUrl parsed;
    if (!IsAbsoluteUrl(url) || !parsed.Set(url))
        return false;
    const std::string host = parsed.Get(CURLUPART_HOST);
    return url.starts_with("https://") || host == "localhost" || host == "127.0.0.1" || host == "[::1]";
}

}  // namespace Engine
