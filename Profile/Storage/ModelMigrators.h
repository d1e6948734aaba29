#pragma once

#include "Profile/ModelBase.h"

#include <functional>
#include <map>
#include <memory>

namespace QARVO::Dunrail::Meta {

/// Turns models as earlier versions of the game stored them into today's.
class ModelMigrators {
public:
    using Migrator = std::function<std::shared_ptr<ModelBase>(ModelBase& earlier)>;

    template <class From, class To>
    void Add(std::shared_ptr<To> (*migrate)(From& earlier)) {
        Add(Engine::Types::Of<From>(), [migrate](ModelBase& earlier) { return migrate(static_cast<From&>(earlier)); });
    }
    void Add(const Engine::TypeInfo& earlier, Migrator migrator);

    /// In one step. What needs none comes back as it is.
    std::shared_ptr<ModelBase> Migrate(std::shared_ptr<ModelBase> model) const;

private:
    std::map<const Engine::TypeInfo*, Migrator> _migrators;
};

}  // namespace QARVO::Dunrail::Meta
