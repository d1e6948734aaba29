/*
 * Gives read access to packed files, as a stream or as text, relative to a root folder. Both ways
 * of reading resolve their path through PathTo. The root is fixed when a reader is made, so a
 * narrower scope means another reader.
 */
#pragma once

#include "Engine/Platform/Stream.h"

#include <memory>
#include <string>
#include <string_view>

namespace QARVO::Core::Settings {

struct IAssetReader {
    virtual ~IAssetReader() = default;
    virtual std::unique_ptr<Engine::Stream> ReadStream(std::string_view path) const = 0;
    virtual std::string ReadString(std::string_view path) const = 0;
};

/// Reads the files that came with the game, below one of their folders.
class AssetReader final : public IAssetReader {
public:
    // With an empty root, paths are used as given.
    static AssetReader Make() { return AssetReader(""); }
    static AssetReader MakeScoped(std::string path) { return AssetReader(std::move(path)); }
    // Scopes add up, since the new root is resolved against this one; a path with a leading slash
    // replaces it.
    AssetReader ScopeTo(std::string_view path) const { return AssetReader(PathTo(path)); }

    const std::string& Root() const { return _root; }
    std::string PathTo(std::string_view path) const;

    std::unique_ptr<Engine::Stream> ReadStream(std::string_view path) const override;
    std::string ReadString(std::string_view path) const override;

private:
    explicit AssetReader(std::string root) : _root(std::move(root)) {}

    std::string _root;
};

}  // namespace QARVO::Core::Settings
