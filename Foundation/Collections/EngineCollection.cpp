/*
 * Describes the collection base class and the configuration to the engine's type system; the
 * description of the collection template stands in the header, because it depends on the element
 * type.
 */
#include "Foundation/Collections/EngineCollection.h"

namespace QARVO::Components::EngineCollections {

void Describe(Engine::TypeBuilder<EngineCollection>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<EngineCollection> collection;

// Unlike the collection, the configuration is a plain struct, so no base is named.
void Describe(Engine::TypeBuilder<EngineCollectionConfiguration>& type) {
    using Configuration = EngineCollectionConfiguration;
    type.Field<&Configuration::IncludeAssets>()
        .Field<&Configuration::IncludeFolders>()
        .Field<&Configuration::ExcludeFolders>()
        .Field<&Configuration::ClearOnReload>()
        .Field<&Configuration::SortOnReload>()
        .Field<&Configuration::UseIncludeAndExcludeFolders>();
}
static const Engine::Described<EngineCollectionConfiguration> configuration;

}  // namespace QARVO::Components::EngineCollections
