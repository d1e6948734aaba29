#pragma once

#include "Profile/Migration/ProfileLegacyLocalProvider.h"
#include "Profile/Migration/ProfileMombiLocalProvider.h"
#include "Profile/Storage/ProfileSaveProcessor.h"

namespace QARVO::Dunrail::Meta {

/// Owns the player's profile: finds it at start, saves what changes, and merges what another device has
/// reached.
class ProfileManager {
public:
    Engine::Signal<ProfileModel&> OnProfileLoaded;
    Engine::Signal<ProfileModel&> OnProfileMerged;
    Engine::Signal<ModelBase&> OnAnyModelChanged;
    Engine::Signal<ModelBase&, bool> OnModelSaved;  // whether it succeeded
    Engine::Signal<bool> OnRemoteSaved;
    Engine::Signal<> OnRemoteBlocked;  // by a cloud copy that only a later release can read

    ProfileManager();

    /// What this start couldn't read: the files' new names, such as "wallet.damaged.json", in Folder().
    std::vector<std::string> FilesSetAside() const { return _files->FilesSetAside(); }
    std::string Folder() const { return _files->Folder(); }

    static ProfileModel* Current();  // none before a profile is active
    /// The player knows how to run. So he does before a profile is active: there is nobody to teach.
    static bool IsRunTutorialCompleted();

    void ConnectCloud(IProfileCloud* cloud) { _remoteProvider.Connect(cloud); }

    // The start, step by step.
    Engine::Task<void> LoadProfile();
    bool IsLocalPrepared() const { return _preparedLocalProvider != nullptr; }
    bool IsRemotePrepared() const { return _remoteProvider.IsPrepared(); }
    Engine::Task<std::unique_ptr<ProfileModel>> ApplyMigration();
    void SetActiveProfile(std::unique_ptr<ProfileModel> profile);
    Engine::Task<void> MergeRemoteIfNeeded();  // the copy that LoadProfile has found
    void ConfigureAsNewProfile();              // gives what the game data has for newcomers
    void NotifyProfileLoaded();                // from here on each change is saved

    void Update();  // each frame
    void ExecuteLocalSavePoint();
    void ExecuteRemoteSavePoint();
    bool HasPendingSaves() const { return _isCatchingUp || _saveProcessor.HasPendingSaves(); }
    void EnableRemoteSave(bool enable) {
        _saveProcessor.EnableIf(RemoteWritePolicy::AfterLocal, enable);  // so uploads go on during a run
    }

    /// When the player has linked an account: whether there was something to merge.
    Engine::Task<bool> LoadRemoteMigrateAndMerge();
    void NotifyProfileMerged();

    // For tools.
    void DeleteAll() const;
    void DeleteLocal() const { _localProvider.Delete(); }
    void DeleteLegacy() const { _legacyLocalProvider.Delete(); }
    void DeleteMombi() const { _mombiLocalProvider.Delete(); }
    bool HasLocal() const { return _localProvider.HasData(); }
    bool HasLegacy() const { return _legacyLocalProvider.HasData(); }
    bool HasMombi() const { return _mombiLocalProvider.HasData(); }
    std::string GenerateRemoteData(ProfileModel& profile) const { return _remoteProvider.GenerateRemoteData(profile); }
    std::unique_ptr<ProfileModel> GenerateRemoteProfile(int version, const std::string& data) const {
        return _remoteProvider.GenerateRemoteProfile(version, data);
    }

private:
    GameOnThatDay ThatDay() const;
    void LoadLocalProfile();
    std::unique_ptr<ProfileModel> MigrateLocalProfile();
    Engine::Task<std::unique_ptr<ProfileModel>> LoadRemoteAndMigrate();
    Engine::Task<bool> TryToMerge(std::unique_ptr<ProfileModel> remote);
    Engine::Task<bool> Merge(std::unique_ptr<ProfileModel> other);
    Engine::Task<void> CatchUpWithCloud();
    Engine::Task<void> MergeAfterAbsence();
    void OnAppFocusChanged(bool hasFocus);

    std::shared_ptr<ProfileFiles> _files;
    std::shared_ptr<const ModelStreamers> _streamers;
    ProfileLocalProvider _localProvider;
    ProfileLegacyLocalProvider _legacyLocalProvider;
    ProfileMombiLocalProvider _mombiLocalProvider;
    ProfileRemoteProvider _remoteProvider;
    ProfileSaveProcessor _saveProcessor;
    Engine::Subscription _focus;  // after the processor's own: it starts what waits, then we add what is dirty
    std::atomic<ProfileProvider*> _preparedLocalProvider = nullptr;
    std::unique_ptr<ProfileModel> _current;
    GameOnThatDay _thatDay;  // of the migration
    bool _isCatchingUp = false;
    std::int64_t _outOfFocusSince;  // milliseconds, of a clock that goes on while the device sleeps

    // What earlier versions kept among the preferences.
    int _highscore = 0;
    bool _hasRunBefore = false;
    bool _wasMuted = false;
    int _lastSeasonTokenTierSeen = 0;
};

}  // namespace QARVO::Dunrail::Meta
