/*
 * Wraps a model's JSON text together with its version, and unwraps it again. Reading looks up the
 * shape for the stored version, fills it and passes it through the migrators, which bring an
 * earlier shape up to date. A file that can't be read is set aside under another name, and
 * FindLater tries the "later" names again, for a release that has since learned the version.
 * Writing only hands text to ProfileFiles; it reaches the disk with the next Save.
 */
#include "Profile/Storage/ModelLocalStreamer.h"

#include "Components/Json/JsonApi.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Profile/Storage/ProfileReports.h"
#include "Profile/Storage/StoredJson.h"

namespace QARVO::Dunrail::Meta {

using Components::Json::JsonApi;

ModelLocalStreamer::ModelLocalStreamer(const Engine::TypeInfo& model, int currentVersion, std::string path,
                                       std::shared_ptr<ProfileFiles> files,
                                       std::shared_ptr<const ModelMigrators> migrators)
    : _currentVersion(currentVersion),
      _path(std::move(path)),
      _migrators(std::move(migrators)),
      _files(std::move(files)) {
    AddEntry(currentVersion, model);
}
void ModelLocalStreamer::AddEntry(int version, const Engine::TypeInfo& shape) {
    if (!_entries.emplace(version, &shape).second)
        throw Engine::DuplicateKeyException(_path + " has a shape of version " + std::to_string(version) + " already.");
}

std::shared_ptr<ModelBase> ModelLocalStreamer::Read() const {
    if (!_files->Exists(_path))
        return nullptr;
    // Chooses the new name if reading fails: true gives "later", false "damaged". It is true until
    // the text is in hand, false while that is parsed, and true again for a version above ours.
    // With current version 2, a stored 3 is kept as later and a broken text as damaged.
    bool mayBeWhole = true;  // a disk may hiccup
    try {
        const std::string text = _files->Read(_path);
        mayBeWhole = false;
        const auto stored = JsonApi::Deserialize<ModelStoredData>(text);
        mayBeWhole = stored && stored->Version > _currentVersion;
        if (const auto model = stored ? FromStoredData(*stored) : nullptr) {
            if (stored->Version != _currentVersion)
                model->MarkAsDirty();  // the next save point brings the file up to date
            return model;
        }
    } catch (...) {
        ReportProfileFailure("[ModelLocalStreamer]::Read::" + _path, std::current_exception());
    }
    _files->SetAside(_path, mayBeWhole);
    return nullptr;
}
ModelLocalStreamer::Later ModelLocalStreamer::FindLater() const {
    for (const std::string& file : _files->LaterFilesOf(_path)) {
        try {
            const auto stored = JsonApi::Deserialize<ModelStoredData>(_files->Read(file));
            // A version that is still too high is passed over here, since FromStoredData would
            // report it as a failure.
            if (auto model = stored && stored->Version <= _currentVersion ? FromStoredData(*stored) : nullptr)
                return {file, std::move(model)};
        } catch (...) {  // it waits on
            ReportProfileFailure("[ModelLocalStreamer]::Read::" + file, std::current_exception());
        }
    }
    return {};
}
void ModelLocalStreamer::DeleteLater() const {
    // It searches again, so this is the file whose model ReadLater gave, as long as the files
    // haven't changed in between.
    if (const Later later = FindLater(); later.model)
        _files->Delete(later.file);
}

void ModelLocalStreamer::Put(ModelBase& model) const {
    model.LastSaved = Engine::DateTime::UtcNow();
    _files->Put(_path, JsonApi::Serialize(GetStoredModel(model)).value());
}

ModelStoredData ModelLocalStreamer::GetStoredModel(const ModelBase& model) const {
    // The cast gives the address of the whole object, which is what the description from Type()
    // goes with; the address of its ModelBase part could differ.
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
    // A wallet of version 1 is read as WalletModelV1 and leaves as what the migrator for that
    // class makes of it.
    return model ? _migrators->Migrate(std::static_pointer_cast<ModelBase>(model)) : nullptr;
}

void Describe(Engine::TypeBuilder<ModelStoredData>& type) {
    type.Field("version", &ModelStoredData::Version).Field("data", &ModelStoredData::Data);
}
static const Engine::Described<ModelStoredData> modelStoredData;

}  // namespace QARVO::Dunrail::Meta
