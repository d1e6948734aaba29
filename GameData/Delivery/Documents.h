#pragma once

#include "GameData/Delivery/Identifiers.h"

#include "Engine/OrderedMap.h"
#include "Engine/Platform/DateTime.h"

#include <string>
#include <vector>

/// What the service publishes, and what the device remembers. All of it is JSON.
namespace QARVO::Tolvar {

/// Where a build stands in its life. Players of a cancelled or retired one have to update.
enum class ManifestLifecycle { unknown, planned, testing, development, qa, production, deprecated, canceled, retired };

struct CatalogVersion {
    std::string BuildIdentifier;
    std::string ContentTag;
};

/// What one build of the game should use now.
struct ClientManifest {
    std::string Game;
    std::string Secret;
    std::string Version;
    std::string Platform;
    ManifestLifecycle Lifecycle = ManifestLifecycle::unknown;
    std::string Gamedata;  // the key of the newest set; may be empty
    std::vector<CatalogVersion> CatalogVersions;
    Engine::OrderedMap<std::string, std::string> Services;  // addresses by name
    Engine::OrderedMap<std::string, std::string> Metadata;  // settings, read by `GetMetadata`

    bool IsValid() const;
    std::string GetCatalogContentTag(const std::string& buildIdentifier) const;  // empty when there is none
};

struct GamedataManifestObject {
    std::string Filename;
    std::string Key;

    std::string ToString() const { return Filename + "/" + Key; }
};
/// What a set consists of.
struct GamedataManifest {
    std::string Game;
    std::string Spec;
    std::string Version;
    std::string VariantOfSet;
    std::string Experiment;
    Engine::OrderedMap<std::string, GamedataManifestObject> Objects;

    bool IsValid() const { return !Game.empty() && !Version.empty(); }
    const std::string& Variant() const { return VariantOfSet.empty() ? Experiment : VariantOfSet; }
};

/// For whom a set was made, when several are tried side by side.
struct ClientExperiment {
    std::string Experiment = "default";
    std::string Variant = "default";

    std::string ToString() const { return Experiment + "/" + Variant; }
    friend bool operator==(const ClientExperiment&, const ClientExperiment&) = default;
};

/// The set that an applied update left for the next start.
struct PinnedGamedata {
    std::string Version;  // of the build that applied it: others ignore it
    std::string Key;
    ClientExperiment Experiment;
};

/// A set under a name that people can read.
struct GamedataReference {
    std::string Reference;
    std::string Version;
    std::string Branch;
    Engine::DateTime LastModified;

    friend bool operator==(const GamedataReference& a, const GamedataReference& b) {
        return a.Reference == b.Reference && a.Version == b.Version && a.Branch == b.Branch &&
               a.LastModified.ToUtc() == b.LastModified.ToUtc();
    }
};
struct GamedataReferenceIndex {
    std::vector<GamedataReference> References;
};

/// A set in use, and its objects.
struct GamedataSet {
    GamedataIdentifier Identifier;
    GamedataManifest Manifest;
};
struct GamedataObject {
    GamedataObjectIdentifier Identifier;
    std::string Bytes;
};
using GamedataObjects = std::vector<GamedataObject>;

}  // namespace QARVO::Tolvar
