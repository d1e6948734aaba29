/*
 * Finds a migrator by the address of the model's type description. A model whose type has none
 * passes through untouched, and a second migrator for the same type throws.
 */
#include "Profile/Storage/ModelMigrators.h"

#include "Engine/Platform/Exception.h"

namespace QARVO::Dunrail::Meta {

void ModelMigrators::Add(const Engine::TypeInfo& earlier, Migrator migrator) {
    if (!_migrators.emplace(&earlier, std::move(migrator)).second)
        throw Engine::DuplicateKeyException(earlier.name + " has a migrator already.");
}
std::shared_ptr<ModelBase> ModelMigrators::Migrate(std::shared_ptr<ModelBase> model) const {
    const auto found = _migrators.find(&model->Type());
    return found == _migrators.end() ? model : found->second(*model);
}

}  // namespace QARVO::Dunrail::Meta
