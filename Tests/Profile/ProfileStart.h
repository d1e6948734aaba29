#pragma once

#include "App/AppManagers.h"
#include "Profile/ProfileManager.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {

/// A start of the game, as far as the profile is concerned. Two on the same TestFolders are two starts of one
/// player.
struct ProfileStart : TestWorld {
    ProfileModel& profile = Load();

    /// Until all that was changed lies on the disk.
    void Save() {
        AppManagers::Profiles().ExecuteLocalSavePoint();
        while (AppManagers::Profiles().HasPendingSaves()) {
            AppManagers::Profiles().Update();
            ProfileSaveProcessor::WaitForWrites();
        }
    }

private:
    static ProfileModel& Load() {
        AppManagers::Profiles().Load();
        return *ProfileManager::Current();
    }
};

}  // namespace QARVO::Dunrail::Meta
