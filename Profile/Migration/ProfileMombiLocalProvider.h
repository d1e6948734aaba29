#pragma once

#include "Profile/Migration/MombiCloudSave.h"
#include "Profile/Storage/ProfileLocalProvider.h"

namespace QARVO::Dunrail::Meta {

/// The save of the game's first publisher. It stays where it is.
class ProfileMombiLocalProvider final : public ProfileProvider {
public:
    explicit ProfileMombiLocalProvider(const ProfileLocalProvider& localProvider);

    /// Where that publisher's game keeps its data on this device. Only the phone's own system knows it there;
    /// an empty answer is a failure.
    static std::function<std::string()> AskAndroidForUserdataPath;

    bool HasData() const;
    bool Load() override;
    std::unique_ptr<ProfileModel> Migrate() override;  // and writes it in today's form
    void Delete() const;

private:
    const ProfileLocalProvider& _localProvider;
    std::string _fileName;  // empty: unknown
    std::shared_ptr<Migration::MombiCloudSave> _preparedProfile;
};

}  // namespace QARVO::Dunrail::Meta
