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

/// The profile in today's form: a file for each model, and a marker that says that all of them are there.
///
/// Two files vouch for others, and are written last. The marker: without it the next start looks for older
/// saves, or begins anew. The cloud-sync model: with its hash the device claims to know that cloud copy.
class ProfileLocalProvider final : public ProfileProvider {
public:
    ProfileLocalProvider(std::shared_ptr<const Core::Storage::FileStorage> storage,
                         std::shared_ptr<const ModelStreamers> streamers);

    bool HasData() const;
    bool Load() override;
    std::unique_ptr<ProfileModel> Migrate() override;  // a new player, when there is no profile
    void Delete() const;

    // Both make their texts at once. What they give writes them, on any thread.
    std::function<void()> Write(ModelBase& model) const { return _streamers->Of(model).Write(model); }
    /// Gives the models that couldn't be written, and reports why.
    std::function<std::vector<ModelBase*>()> Write(ProfileModel& profile, ProfileOrigin origin) const;
    void WriteNow(ProfileModel& profile, ProfileOrigin origin) const;  // what fails stays dirty

private:
    std::shared_ptr<const Core::Storage::FileStorage> _storage;
    std::shared_ptr<const ModelStreamers> _streamers;
    std::unique_ptr<ProfileModel> _preparedProfile;
};

}  // namespace QARVO::Dunrail::Meta
