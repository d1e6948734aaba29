#pragma once

#include "Profile/Migration/ProfileLegacyModelMigrator.h"
#include "Profile/Storage/ProfileLocalProvider.h"

namespace QARVO::Dunrail::Meta {

/// The file of the previous release. It stays where it is: who goes back finds his old game.
class ProfileLegacyLocalProvider final : public ProfileProvider {
public:
    /// `game` is asked when the conversion needs it.
    ProfileLegacyLocalProvider(const std::string& persistentFolder, const ProfileLocalProvider& localProvider,
                               std::function<GameOnThatDay()> game);

    bool HasData() const;
    bool Load() override;
    std::unique_ptr<ProfileModel> Migrate() override;  // and writes it in today's form
    void Delete() const;

private:
    Core::Storage::FileStorage _storage;
    const ProfileLocalProvider& _localProvider;
    std::function<GameOnThatDay()> _game;
    std::shared_ptr<ProfileLegacy> _preparedProfile;
};

}  // namespace QARVO::Dunrail::Meta
