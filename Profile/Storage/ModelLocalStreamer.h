#pragma once

#include "Foundation/Storage/FileStorage.h"
#include "Profile/Storage/ModelMigrators.h"

#include <mutex>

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
                       std::shared_ptr<const Core::Storage::FileStorage> storage,
                       std::shared_ptr<const ModelMigrators> migrators);

    void AddEntry(int version, const Engine::TypeInfo& shape);  // what that version is read as

    /// None when there is no usable file. What can't be understood is kept beside it before anything takes
    /// its place, as "wallet.damaged.json".
    std::shared_ptr<ModelBase> Read() const;

    /// Makes the text at once, so that it holds one moment of the model. What it gives writes the file, on
    /// any thread; it throws when that fails, and does nothing when a younger text was faster.
    std::function<void()> Write(ModelBase& model) const;
    void Delete() const;

    ModelStoredData GetStoredModel(const ModelBase& model) const;
    std::shared_ptr<ModelBase> FromStoredData(const ModelStoredData& data) const;  // none: unknown version

private:
    struct File {
        std::string path;
        std::shared_ptr<const Core::Storage::FileStorage> storage;
        std::atomic<int> textsMade = 0;
        std::mutex mutex;  // of the file, and of the number of the text that it holds
        int textWritten = 0;
    };

    int _currentVersion;
    std::map<int, const Engine::TypeInfo*> _entries;
    std::shared_ptr<const ModelMigrators> _migrators;
    std::shared_ptr<File> _file;  // writes may outlive the streamer
};

}  // namespace QARVO::Dunrail::Meta
