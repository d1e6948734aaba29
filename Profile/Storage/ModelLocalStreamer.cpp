#include "Profile/Storage/ModelLocalStreamer.h"

#include "Components/Json/JsonApi.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Profile/Storage/ProfileReports.h"
#include "Profile/Storage/StoredJson.h"

namespace QARVO::Dunrail::Meta {

using Components::Json::JsonApi;
using Core::Storage::Convert;

ModelLocalStreamer::ModelLocalStreamer(const Engine::TypeInfo& model, int currentVersion, std::string path,
                                       std::shared_ptr<const Core::Storage::FileStorage> storage,
                                       std::shared_ptr<const ModelMigrators> migrators)
    : _currentVersion(currentVersion), _migrators(std::move(migrators)), _file(std::make_shared<File>()) {
    _file->path = std::move(path);
    _file->storage = std::move(storage);
    AddEntry(currentVersion, model);
}
void ModelLocalStreamer::AddEntry(int version, const Engine::TypeInfo& shape) {
    if (!_entries.emplace(version, &shape).second)
        throw Engine::DuplicateKeyException(_file->path + " has a shape of version " +
                                            std::to_string(version) + " already.");
}

std::shared_ptr<ModelBase> ModelLocalStreamer::Read() const {
    const auto& storage = *_file->storage;
    const std::string& path = _file->path;
    if (!storage.Exists(path))
        return nullptr;
    try {
        const std::string text = Convert::ToString(storage.ReadStream(path));
        if (text.empty())
            return nullptr;
        const auto stored = JsonApi::Deserialize<ModelStoredData>(text);
        if (const auto model = stored ? FromStoredData(*stored) : nullptr) {
            if (stored->Version != _currentVersion)
                model->MarkAsDirty();  // the next save point brings the file up to date
            return model;
        }
    } catch (...) {
        ReportProfileFailure("[ModelLocalStreamer]::Read::" + path, std::current_exception());
    }
    const std::string kept = path.substr(0, path.rfind('.')) + ".damaged.json";
    storage.KeepAs(path, kept);
    ProfileLog().Error(path + " can't be understood. It is kept as " + kept);
    return nullptr;
}

std::function<void()> ModelLocalStreamer::Write(ModelBase& model) const {
    model.LastSaved = Engine::DateTime::UtcNow();
    return [file = _file, number = ++_file->textsMade,
            text = JsonApi::Serialize(GetStoredModel(model)).value()] {
        const std::scoped_lock lock(file->mutex);
        if (number < file->textWritten)
            return;
        file->storage->WriteTransactional(file->path, *Convert::ToStream(text));
        file->textWritten = number;
    };
}
void ModelLocalStreamer::Delete() const { _file->storage->Delete(_file->path); }

ModelStoredData ModelLocalStreamer::GetStoredModel(const ModelBase& model) const {
    return {_currentVersion, JsonApi::Serialize(dynamic_cast<const void*>(&model), model.Type()).value()};
}
std::shared_ptr<ModelBase> ModelLocalStreamer::FromStoredData(const ModelStoredData& data) const {
    const auto shape = _entries.find(data.Version);
    if (shape == _entries.end()) {
        const std::string message =
            "ProfileManager::Failed to read version - " + std::to_string(data.Version) + " - " + data.Data;
        ProfileLog().Error(message);
        FirebaseCrashlyticsWrapper::LogException(DunrailException(message));
        return nullptr;
    }
    const auto model = ReadStored(*shape->second, JsonApi::DeserializeDom(data.Data));
    return model ? _migrators->Migrate(std::static_pointer_cast<ModelBase>(model)) : nullptr;
}

void Describe(Engine::TypeBuilder<ModelStoredData>& type) {
    type.Field("version", &ModelStoredData::Version).Field("data", &ModelStoredData::Data);
}
static const Engine::Described<ModelStoredData> modelStoredData;

}  // namespace QARVO::Dunrail::Meta
