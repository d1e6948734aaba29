#pragma once

#include "Profile/Storage/ModelStreamers.h"
#include "Profile/Storage/ProfileProvider.h"

namespace QARVO::Dunrail::Meta {

/// Where a profile on this device came from. The marker file holds the name.
enum class ProfileOrigin {
    FromMombo,    // converted from a save of the game's first publisher; the marker knows him so
    FromLegacy,   // converted from a save of the previous release
    FromDefault,  // begun here
};

/// The profile in today's form: a file for each model, and a marker that says that all of them are there. Without it
/// the next start looks for older saves, or begins anew.
class ProfileLocalProvider final : public ProfileProvider {
public:
    ProfileLocalProvider(std::shared_ptr<ProfileFiles> files, std::shared_ptr<const ModelStreamers> streamers)
        : _files(std::move(files)), _streamers(std::move(streamers)) {}

    bool HasData() const;
    bool Load() override;
    std::unique_ptr<ProfileModel> Migrate() override;  // a new player, when there is no profile
    void Delete() const;

    /// With what a later release had saved here, once this one can read it; none when there is no such thing.
    std::unique_ptr<ProfileModel> ReadLater() const;
    void DeleteLater(ProfileModel& profile) const;  // once it is merged

    /// What has changed, as it is at this moment; all of the profile, while it has no files yet.
    struct Changes {
        std::vector<ModelBase*> models;  // no longer dirty
        std::function<bool()> write;     // on any thread, even when the provider is gone. Reports why it fails
    };
    Changes TakeChanges(ProfileModel& profile, ProfileOrigin origin = ProfileOrigin::FromDefault) const;
    void WriteNow(ProfileModel& profile, ProfileOrigin origin) const;  // what fails stays dirty

private:
    std::shared_ptr<ProfileFiles> _files;
    std::shared_ptr<const ModelStreamers> _streamers;
    std::unique_ptr<ProfileModel> _preparedProfile;
};

}  // namespace QARVO::Dunrail::Meta
