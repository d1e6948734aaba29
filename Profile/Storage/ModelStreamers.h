#pragma once

#include "Profile/Storage/ModelLocalStreamer.h"

namespace QARVO::Dunrail::Meta {

/// Knows of each model of the profile in which file it lies, and in which version.
class ModelStreamers {
public:
    ModelStreamers(std::shared_ptr<ProfileFiles> files, std::shared_ptr<const ModelMigrators> migrators);

    const ModelLocalStreamer& Of(const ModelBase& model) const { return _streamers.at(&model.Type()); }
    void DeleteAll() const;

private:
    template <class Model>
    ModelLocalStreamer& Add(const char* file, int version = 1);

    std::shared_ptr<ProfileFiles> _files;
    std::shared_ptr<const ModelMigrators> _migrators;
    std::map<const Engine::TypeInfo*, ModelLocalStreamer> _streamers;
};

}  // namespace QARVO::Dunrail::Meta
