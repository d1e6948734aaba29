#include "Profile/Storage/ProfileLocalProvider.h"

#include "Engine/EnumNames.h"
#include "Engine/Guid.h"
#include "Profile/Storage/ProfileReports.h"

namespace QARVO::Dunrail::Meta {

static const std::string ProfileExistenceFlagFile = "profile_flag.json";

ProfileLocalProvider::ProfileLocalProvider(std::shared_ptr<const Core::Storage::FileStorage> storage,
                                           std::shared_ptr<const ModelStreamers> streamers)
    : _storage(std::move(storage)), _streamers(std::move(streamers)) {}

bool ProfileLocalProvider::HasData() const { return _storage->Exists(ProfileExistenceFlagFile); }

bool ProfileLocalProvider::Load() {
    _preparedProfile = nullptr;
    if (!HasData())
        return false;
    _preparedProfile = std::make_unique<ProfileModel>();
    bool isWhole = true;
    for (ModelBase* const model : _preparedProfile->Models()) {
        if (const auto stored = _streamers->Of(*model).Read()) {
            model->TakeFrom(*stored);
            model->Dirty = stored->Dirty;
        } else {
            isWhole = false;
        }
    }
    if (!isWhole) {  // these files hold less than the cloud copy whose hash they know
        _preparedProfile->CloudSync.LastSync.clear();
        _preparedProfile->CloudSync.MarkAsDirty();
    }
    return true;
}
std::unique_ptr<ProfileModel> ProfileLocalProvider::Migrate() {
    if (!_preparedProfile)
        _preparedProfile = std::make_unique<ProfileModel>();
    IdentityModel& identity = _preparedProfile->Identity;
    if (identity.ProfileID.empty()) {
        identity.ProfileID = Engine::Guid::New().ToText();
        identity.IsNewAccount = true;
    }
    return std::move(_preparedProfile);
}

std::function<std::vector<ModelBase*>()> ProfileLocalProvider::Write(ProfileModel& profile,
                                                                     ProfileOrigin origin) const {
    std::vector<std::pair<ModelBase*, std::function<void()>>> writes;
    for (ModelBase* const model : profile.Models())
        if (model != &profile.CloudSync)
            writes.emplace_back(model, Write(*model));
    writes.emplace_back(&profile.CloudSync, Write(profile.CloudSync));

    return [writes = std::move(writes), storage = _storage, origin] {
        std::vector<ModelBase*> failed;
        std::exception_ptr reason;
        for (const auto& [model, write] : writes) {
            try {
                if (failed.empty() || model != writes.back().first)
                    write();
                else
                    failed.push_back(model);
            } catch (...) {
                failed.push_back(model);
                reason = std::current_exception();
            }
        }
        try {
            if (failed.empty() && !storage->Exists(ProfileExistenceFlagFile)) {
                const auto name = Core::Storage::Convert::ToStream(
                    Engine::NameOf(Engine::EnumInfoOf<ProfileOrigin>(), static_cast<int>(origin)));
                storage->WriteTransactional(ProfileExistenceFlagFile, *name);
            }
        } catch (...) {
            reason = std::current_exception();
        }
        if (reason)
            ReportProfileFailure("[ProfileLocalProvider]::Write Profile Failed", reason);
        return failed;
    };
}

void ProfileLocalProvider::WriteNow(ProfileModel& profile, ProfileOrigin origin) const {
    for (ModelBase* const model : Write(profile, origin)())
        model->MarkAsDirty();
}
void ProfileLocalProvider::Delete() const {
    _storage->Delete(ProfileExistenceFlagFile);
    _streamers->DeleteAll();
}

}  // namespace QARVO::Dunrail::Meta
