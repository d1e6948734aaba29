#pragma once

#include "App/AppManagers.h"
#include "Engine/Workers.h"
#include "Profile/ProfileManager.h"
#include "Start/FinishProfileBootstrapItemAsync.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {

/// What a start of the game does for the profile, but for what it asks the player.
inline Engine::Task<void> StartProfile() {
    co_await AppManagers::Profiles().LoadProfile();
    AppManagers::Instance().Initialize();
    co_await FinishProfileBootstrapItemAsync::FinishProfile();
    AppManagers::Profiles().NotifyProfileLoaded();
}

/// The same in this call, where no server has to answer first.
inline ProfileModel& LoadProfile() {
    Engine::WorkAtOnce();
    Engine::Detach(StartProfile());
    Engine::WorkAtOnce(false);
    return *ProfileManager::Current();
}

/// A start of the game, as far as the profile is concerned. Two on the same TestFolders are two starts of one
/// player.
struct ProfileStart : TestWorld {
    ProfileModel& profile = LoadProfile();

    /// Until all that was changed lies on the disk.
    void Save() {
        AppManagers::Profiles().ExecuteLocalSavePoint();
        while (AppManagers::Profiles().HasPendingSaves()) {
            AppManagers::Profiles().Update();
            ProfileSaveProcessor::WaitForWrites();
        }
    }
};

}  // namespace QARVO::Dunrail::Meta
