#pragma once

#include "Engine/OrderedMap.h"
#include "Foundation/Storage/FileStorage.h"
#include "GameData/Delivery/Documents.h"

#include <optional>

namespace QARVO::Tolvar {

/// Fields of a client manifest as a developer edits them.
struct MutableClientManifestOverride {
    std::string Game, Secret, Version, Platform, Lifecycle, GameData, AssetBundle;

    bool IsEnabled() const;  // all of them say something
    bool IsEqual(const MutableClientManifestOverride& other) const { return *this == other; }
    friend bool operator==(const MutableClientManifestOverride&, const MutableClientManifestOverride&) = default;
};

/// Fields of a client manifest as they are kept: what is empty leaves the manifest as it is.
struct ClientManifestOverride {
    using Texts = Engine::OrderedMap<std::string, std::string>;

    std::string Game, Secret, Version, Platform, Lifecycle, GameData, Experiment, AssetBundle;

    ClientManifestOverride() = default;
    explicit ClientManifestOverride(const MutableClientManifestOverride& edited);
    MutableClientManifestOverride ToMutable() const;
    bool IsEnabled() const;  // one of them says something

    static std::string Apply(const std::string& overrider, const std::string& own);
    static ManifestLifecycle Apply(const std::string& overrider, ManifestLifecycle own);
    static Texts Apply(const std::optional<Texts>& overrider, const std::optional<Texts>& own);
};

/// Keeps an override for developers' tools. No manifest is changed by it in this game.
class ClientManifestOverrideHandler {
public:
    static constexpr const char* StorageFolder = "tolvar";
    static constexpr const char* StorageKey = "manifestoverride";

    static std::string StreamingAssetsRelativePath() { return std::string(StorageFolder) + "/" + StorageKey; }
    static std::string StreamingAssetsFullPath();

    const std::optional<Tolvar::ClientManifestOverride>& ClientManifestOverride() const { return _saved; }
    std::optional<Tolvar::ClientManifestOverride> LoadOverride(bool /*forceReload*/) const { return {}; }
    const ClientManifest& OverrideManifest(const ClientManifest& manifest) const { return manifest; }
    void SaveOverride(const MutableClientManifestOverride& edited);

private:
    std::optional<Tolvar::ClientManifestOverride> _saved;  // in this process
};

}  // namespace QARVO::Tolvar
