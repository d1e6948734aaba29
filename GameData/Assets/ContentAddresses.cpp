#include "GameData/Assets/ContentAddresses.h"

#include "Engine/Http/Url.h"
#include "Engine/Text.h"

#include <algorithm>
#include <mutex>

namespace QARVO::Dunrail {

// Where a shop's own servers will be. Until then it is a host that never answers.
static constexpr const char* DefaultBaseURI = "https://content.invalid/v1.0";

static std::mutex mutex;
static std::string forceCatalogTag;

// Returns a copy made under the lock, since another thread may change the tag right after.
static std::string TagFor(const std::string& version) {
    const std::scoped_lock lock(mutex);
    return forceCatalogTag.empty() ? version : forceCatalogTag;
}
void CDN::SetForceCatalogTag(const std::string& tag) {
    const std::scoped_lock lock(mutex);
    forceCatalogTag = tag.find_first_not_of(" \t\r\n") == tag.npos ? std::string() : tag;
}

std::string CDN::FormatBaseURI(std::string uri) {
    // With nothing but slashes the search gives npos, and npos + 1 wraps to 0, so all is erased.
    // "a/b//" becomes "a/b".
    uri.erase(uri.find_last_not_of('/') + 1);
    return uri;
}
static const std::string& BaseURI() {
    static const std::string base = CDN::FormatBaseURI(DefaultBaseURI);
    return base;
}

std::string CDN::URLForCatalog(const std::string& project, const std::string& identifier, const std::string& version,
                               const std::string& resource) {
    return BaseURI() + "/" + project + "/" + identifier + "/catalog/" + TagFor(version) + "/" + resource;
}
std::string CDN::URLForBundle(const std::string& project, const std::string& identifier, const std::string& version,
                              const std::string& resource) {
    return BaseURI() + "/" + project + "/" + identifier + "/bundle/" + version + "/" + resource;
}

/// As it may stand in a path: blanks and letters beyond ASCII become "%20" and the like.
static std::string EscapedPath(std::string_view path) {
    // Goes byte by byte. "%" passes as it is, so an id that already holds "%20" is not escaped
    // twice.
    std::string escaped;
    for (const char c : path)
        if (c > ' ' && c < 0x7F && std::string_view("\"<>\\^`{|}").find(c) == std::string_view::npos)
            escaped += c;
        else
            escaped += Engine::EscapedSegment({&c, 1});
    return escaped;
}

std::string CDN::InternalIdTransformFunc(const ContentLocation& location) {
    static constexpr std::string_view Scheme = "qarvo://";
    if (!location.InternalId.starts_with(Scheme))
        return location.InternalId;
    const std::string id = EscapedPath(location.InternalId.substr(0, location.InternalId.find_first_of("?#")));
    const std::size_t host = std::min(id.find('/', Scheme.size()), id.size());
    const std::size_t path = std::min(id.find_first_not_of('/', host), id.size());
    const std::size_t version = id.find('/', path);
    const std::size_t resource = version == id.npos ? id.npos : id.find('/', version + 1);
    // The id goes back as it came, neither escaped nor cut at "?" or "#".
    if (resource == id.npos)
        return location.InternalId;
    const auto build = location.ResourceType == ContentLocation::Kind::Bundle ? URLForBundle : URLForCatalog;
    return build(Engine::InSmallLetters(id.substr(Scheme.size(), host - Scheme.size())),
                 id.substr(path, version - path), id.substr(version + 1, resource - version - 1),
                 id.substr(resource + 1));
}

}  // namespace QARVO::Dunrail
