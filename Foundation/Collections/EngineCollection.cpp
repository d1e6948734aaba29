#include "Foundation/Collections/EngineCollection.h"

namespace QARVO::Components::EngineCollections {

void Describe(Engine::TypeBuilder<EngineCollection>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<EngineCollection> collection;

void Describe(Engine::TypeBuilder<EngineCollectionConfiguration>& type) {
    using Configuration = EngineCollectionConfiguration;
    type.Field("IncludeAssets", &Configuration::IncludeAssets)
        .Field("IncludeFolders", &Configuration::IncludeFolders)
        .Field("ExcludeFolders", &Configuration::ExcludeFolders)
        .Field("ClearOnReload", &Configuration::ClearOnReload)
        .Field("SortOnReload", &Configuration::SortOnReload)
        .Field("UseIncludeAndExcludeFolders", &Configuration::UseIncludeAndExcludeFolders);
}
static const Engine::Described<EngineCollectionConfiguration> configuration;

}  // namespace QARVO::Components::EngineCollections
