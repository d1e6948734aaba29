/*
 * Joins paths to the reader's root and reads the result from the packed files.
 */
#include "Foundation/Settings/AssetReader.h"

#include "Engine/Platform/Files.h"

namespace QARVO::Core::Settings {

std::string AssetReader::PathTo(std::string_view path) const {
    if (path.empty())
        return _root;
    // A leading slash bypasses the root: below "settings", "a.json" becomes "settings/a.json", but
    // "/a.json" stays as it is.
    if (_root.empty() || path.starts_with('/'))
        return std::string(path);
    const bool hasEnd = _root.ends_with('/') || _root.ends_with('\\');
    return _root + (hasEnd ? "" : "/") + std::string(path);
}
std::unique_ptr<Engine::Stream> AssetReader::ReadStream(std::string_view path) const {
    return Engine::PackedFiles::Open(PathTo(path));
}
std::string AssetReader::ReadString(std::string_view path) const { return Engine::PackedFiles::ReadText(PathTo(path)); }

}  // namespace QARVO::Core::Settings
