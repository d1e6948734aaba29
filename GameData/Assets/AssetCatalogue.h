#pragma once

#include "Engine/EngineObject.h"
#include "Engine/Task.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

/// A place from which a part of the catalogue comes, as the build wrote it down.
struct ContentLocation {
    enum class Kind { Text, ContentCatalogData, Bundle };
    std::string InternalId;
    Kind ResourceType = Kind::Bundle;
};

/// The game's own content as a catalogue: an id means the data object, asset or template of that name and
/// kind, whatever the case of its letters.
///
/// All of it comes with the game. So nothing is fetched, freed or out of date, and whoever asks for that is
/// done at once.
class AssetCatalogue {
public:
    using Fits = bool (*)(Engine::EngineObject& found);  // whether it is of the kind asked for
    using Rewrite = std::string (*)(const ContentLocation& location);

    static Engine::EngineObject* Find(const std::string& address, Fits fits);
    template <class T>
    static T* Find(const std::string& address) {
        return dynamic_cast<T*>(Find(address, Is<T>));
    }
    template <class T>
    static bool Is(Engine::EngineObject& found) {
        return dynamic_cast<T*>(&found) != nullptr;
    }

    /// By which address to fetch from a location; without a rule the location's own id.
    static void SetInternalIdTransform(Rewrite rewrite);
    static std::string AddressOf(const ContentLocation& location);

    /// Brings these catalogues up to date, and tells which ones have changed.
    static Engine::Task<std::vector<std::string>> Update(std::vector<std::string> catalogues);
    static void ClearRuntimeProperties() {}
    static void DeleteDownloadsUnusedFor(int /*seconds*/) {}
};

}  // namespace QARVO::Dunrail
