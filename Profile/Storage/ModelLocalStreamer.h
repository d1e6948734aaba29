#pragma once

#include "Profile/Storage/ModelMigrators.h"
#include "Profile/Storage/ProfileFiles.h"

namespace QARVO::Dunrail::Meta {

/// How a model is stored, in its file and in the cloud copy.
struct ModelStoredData {
    int Version = 0;   // of the model's shape
    std::string Data;  // the model's own JSON text
};
void Describe(Engine::TypeBuilder<ModelStoredData>& type);

/// Reads and writes the models of one class, in the shapes of all its versions.
class ModelLocalStreamer {
public:
    ModelLocalStreamer(const Engine::TypeInfo& model, int currentVersion, std::string path,
                       std::shared_ptr<ProfileFiles> files, std::shared_ptr<const ModelMigrators> migrators);

    void AddEntry(int version, const Engine::TypeInfo& shape);  // what that version is read as
    int CurrentVersion() const { return _currentVersion; }

    /// None when there is no usable file. One that can't be understood is set aside.
    std::shared_ptr<ModelBase> Read() const;
    /// What a later release had saved; none while this one can't read it. When there is more, the next start finds it.
    std::shared_ptr<ModelBase> ReadLater() const { return FindLater().model; }
    void DeleteLater() const;  // once it is merged

    void Put(ModelBase& model) const;  // for the next save of the files, as it is at this moment
    void Delete() const { _files->Delete(_path); }

    ModelStoredData GetStoredModel(const ModelBase& model) const;
    std::shared_ptr<ModelBase> FromStoredData(const ModelStoredData& data) const;  // none: unknown version

private:
    struct Later {
        std::string file;
        std::shared_ptr<ModelBase> model;
    };
    Later FindLater() const;

    int _currentVersion;
    std::string _path;
    std::map<int, const Engine::TypeInfo*> _entries;
    std::shared_ptr<const ModelMigrators> _migrators;
    std::shared_ptr<ProfileFiles> _files;
};

}  // namespace QARVO::Dunrail::Meta
