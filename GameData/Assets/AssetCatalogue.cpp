/*
 * Looks an id up among the current world's data objects first and among the content store's
 * templates after that. Addresses of locations go through one replaceable rule, shared by all
 * callers.
 */
#include "GameData/Assets/AssetCatalogue.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Text.h"
#include "Engine/World.h"

#include <atomic>

namespace QARVO::Dunrail {

static std::atomic<AssetCatalogue::Rewrite> rewrite = nullptr;

Engine::EngineObject* AssetCatalogue::Find(const std::string& address, Fits fits) {
    // A namesake of another kind is passed over, and the search goes on.
    for (const auto& data : Engine::World::Current().Data())
        if (Engine::AreEqualInAnyCase(data->Name(), address) && fits(*data))
            return data.get();
    Engine::SceneObject* const found = Engine::ContentStore::Current().FindTemplate(address);
    return found && fits(*found) ? found : nullptr;
}

void AssetCatalogue::SetInternalIdTransform(Rewrite rule) { rewrite = rule; }
std::string AssetCatalogue::AddressOf(const ContentLocation& location) {
    // Read once, so the rule tested is also the rule called, even if it is replaced in between.
    const Rewrite rule = rewrite;
    return rule ? rule(location) : location.InternalId;
}

Engine::Task<std::vector<std::string>> AssetCatalogue::Update(std::vector<std::string> /*catalogues*/) {
    co_return std::vector<std::string>();
}

}  // namespace QARVO::Dunrail
