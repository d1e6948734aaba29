#pragma once

#include "Engine/Content/MayBeNone.h"
#include "Engine/DataObject.h"
#include "Engine/Types.h"

#include <algorithm>
#include <string_view>
#include <vector>

namespace QARVO::Components::EngineCollections {

class EngineCollection : public Engine::DataObject {};
void Describe(Engine::TypeBuilder<EngineCollection>& type);

/// How the designers' tools fill a collection. The game takes it as it is filled.
struct EngineCollectionConfiguration {
    std::vector<Engine::Ref<Engine::EngineObject>> IncludeAssets;
    std::vector<std::string> IncludeFolders, ExcludeFolders;
    bool ClearOnReload = false;
    bool SortOnReload = true;
    bool UseIncludeAndExcludeFolders = true;

    template <class T>
    std::vector<Engine::Ref<T>> FindConfiguredAssetsOfType() const {
        return {};
    }
};
void Describe(Engine::TypeBuilder<EngineCollectionConfiguration>& type);

/// Named objects of one kind, which code finds by their exact name.
template <class T>
class EngineCollectionOf : public EngineCollection {
public:
    const std::vector<Engine::Ref<T>>& LoadedAssets() const { return _loadedAssets; }
    int Count() const { return static_cast<int>(_loadedAssets.size()); }
    static const Engine::TypeInfo& GetAssetType() { return Engine::Types::Of<T>(); }

    virtual Engine::Ref<T> GetAsset(std::string_view name) const {
        Engine::Ref<T> asset;
        TryGetAsset(name, asset);
        return asset;
    }
    /// False when there is none of that name; `asset` is then the default one.
    virtual bool TryGetAsset(std::string_view name, Engine::Ref<T>& asset) const {
        const auto found = std::find_if(_loadedAssets.begin(), _loadedAssets.end(),
                                        [&](const auto& each) { return each && each->Name() == name; });
        const bool isThere = !name.empty() && found != _loadedAssets.end();
        asset = isThere ? *found : DefaultAsset;
        return isThere;
    }

    // Set in content.
    std::vector<Engine::Ref<T>> _loadedAssets;
    Engine::Ref<T> DefaultAsset;
    EngineCollectionConfiguration Configuration;
};

template <class T>
void Describe(Engine::TypeBuilder<EngineCollectionOf<T>>& type) {
    type.template Base<EngineCollection>()
        .Field("_loadedAssets", &EngineCollectionOf<T>::_loadedAssets)
        .Field("DefaultAsset", &EngineCollectionOf<T>::DefaultAsset, Engine::MayBeNone())
        .Field("Configuration", &EngineCollectionOf<T>::Configuration);
}

}  // namespace QARVO::Components::EngineCollections
