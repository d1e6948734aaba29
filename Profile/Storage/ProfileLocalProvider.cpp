/*
 * Moves the profile between memory and its files. At the start Load fills a prepared profile and
 * Migrate hands it over, with a new identity if it has none. Later TakeChanges turns the dirty
 * models into waiting texts at once and returns a function that does the slow saving; WriteNow
 * does both in a row. A marker file tells whether there is a saved profile: without it a save
 * takes all models, not just the dirty ones.
 */
#include "Profile/Storage/ProfileLocalProvider.h"

#include "Engine/EnumNames.h"
#include "Engine/Guid.h"
#include "Profile/Storage/ProfileReports.h"

namespace QARVO::Dunrail::Meta {

static const std::string ProfileExistenceFlagFile = "profile_flag.json";

bool ProfileLocalProvider::HasData() const { return _files->Exists(ProfileExistenceFlagFile); }

bool ProfileLocalProvider::Load() {
    _preparedProfile = nullptr;
    // Where somebody has copied the folder, the marker may be missing. All models are there when one of the last is.
    if (!HasData() && !_files->Exists("cloud_sync.json"))
        return false;
    _preparedProfile = std::make_unique<ProfileModel>();
    bool isWhole = _files->FilesSetAside().empty();  // so far only a damaged journal: the last save went with it
    for (ModelBase* const model : _preparedProfile->Models()) {
        if (const auto stored = _streamers->Of(*model).Read()) {
            model->TakeFrom(*stored);
            // Read marks a model of an earlier version dirty. The mark is passed on, so that the
            // next save writes the file in today's version.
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
    // With nothing loaded, the player starts with a fresh profile. The profile is moved out below,
    // so a second call without a Load gives a fresh one too.
    if (!_preparedProfile)
        _preparedProfile = std::make_unique<ProfileModel>();
    IdentityModel& identity = _preparedProfile->Identity;
    if (identity.ProfileID.empty()) {
        identity.ProfileID = Engine::Guid::New().ToText();
        identity.IsNewAccount = _preparedProfile->Wallet.Currencies.IsEmpty();  // else only this file was lost
    }
    return std::move(_preparedProfile);
}

ProfileLocalProvider::Changes ProfileLocalProvider::TakeChanges(ProfileModel& profile, ProfileOrigin origin) const {
    // Exists also counts a marker that still waits in memory, so the next call takes only dirty
    // models even if this save hasn't been written yet.
    const bool isWhole = !HasData();
    Changes changes;
    changes.models = profile.Models();
    if (!isWhole)
        std::erase_if(changes.models, [](const ModelBase* model) { return !model->Dirty; });
    std::vector<std::string> names;
    // Held until this method returns, so a save on another thread gets all these texts or none.
    // The returned function must not run before that, since Save takes the same lock.
    const auto together = _files->Together();
    for (ModelBase* const model : changes.models) {
        // Cleared as the text is taken: a model that is marked again during the writing goes with
        // the next save.
        model->Dirty = false;
        _streamers->Of(*model).Put(*model);
        names.push_back(model->Type().name);
    }
    if (isWhole)
        _files->Put(ProfileExistenceFlagFile,
                    Engine::NameOf(Engine::EnumInfoOf<ProfileOrigin>(), static_cast<int>(origin)));

    // Holds the files and the names but no models, so it doesn't touch the profile. It reports a
    // failure and returns false; marking the models dirty again is up to the caller, as in
    // WriteNow.
    changes.write = [files = _files, names = std::move(names), isWhole] {
        try {
            files->Save();
            return true;
        } catch (...) {
            const std::exception_ptr reason = std::current_exception();
            if (isWhole)
                ReportProfileFailure("[ProfileLocalProvider]::Write Profile Failed", reason);
            else
                for (const std::string& name : names)
                    ReportProfileError("[ProfileSaveProcessor]::Write Locally Failed::" + name, reason);
            return false;
        }
    };
    return changes;
}
void ProfileLocalProvider::WriteNow(ProfileModel& profile, ProfileOrigin origin) const {
    const Changes changes = TakeChanges(profile, origin);
    if (!changes.write())
        for (ModelBase* const model : changes.models)
            model->MarkAsDirty();
}
std::unique_ptr<ProfileModel> ProfileLocalProvider::ReadLater() const {
    auto profile = std::make_unique<ProfileModel>();
    std::vector<ModelBase*> others;
    for (ModelBase* const model : profile->Models()) {
        if (const auto later = _streamers->Of(*model).ReadLater())
            model->TakeFrom(*later);
        else
            others.push_back(model);
    }
    // No model had a later file that can be read, so there is nothing to merge.
    if (others.size() == profile->Models().size())
        return nullptr;
    for (ModelBase* const model : others)  // as they lie here: merged, they change nothing
        if (const auto stored = _streamers->Of(*model).Read())
            model->TakeFrom(*stored);
    return profile;
}
void ProfileLocalProvider::DeleteLater(ProfileModel& profile) const {
    // The profile only says which classes to go through. Of each, one readable later file is
    // deleted, and further ones wait for another start.
    for (const ModelBase* const model : profile.Models())
        _streamers->Of(*model).DeleteLater();
}
void ProfileLocalProvider::Delete() const {
    // Without the marker the next save writes all models, including those that haven't changed
    // since.
    _files->Delete(ProfileExistenceFlagFile);
    _streamers->DeleteAll();
}

}  // namespace QARVO::Dunrail::Meta
