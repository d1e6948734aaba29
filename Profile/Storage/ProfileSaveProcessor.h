#pragma once

#include "Profile/Storage/ProfileLocalProvider.h"
#include "Profile/Storage/ProfileRemoteProvider.h"

#include <deque>

namespace QARVO::Dunrail::Meta {

/// When the profile goes to the cloud. It goes after each local save, or at the moments that matter, such as
/// the end of a run.
enum class RemoteWritePolicy { AfterLocal, BySavePoint, Disabled };

/// Saves in the background: once a frame all that has changed, together; so a purchase is on the disk whole, or not at
/// all. The profile is uploaded at save points.
///
/// A phone may end the game without another frame when it loses focus. So what changes until the next one is written at
/// once, and no write needs a frame to reach the disk; only its result does.
class ProfileSaveProcessor {
public:
    static constexpr RemoteWritePolicy DefaultPolicy = RemoteWritePolicy::BySavePoint;

    ProfileSaveProcessor(const ProfileLocalProvider& localProvider, ProfileRemoteProvider& remoteProvider);
    ~ProfileSaveProcessor();

    // Whether it succeeded.
    Engine::Signal<ModelBase&, bool> OnModelSaved;
    Engine::Signal<bool> OnRemoteSaved;

    void EnqueueLocalSave(ProfileModel& profile, ModelBase& model);
    void ExecuteLocalSavePoint(ProfileModel& profile);   // also what changed without telling anybody
    Engine::Task<bool> WriteAll(ProfileModel& profile);  // at once, and whether it succeeded
    void ExecuteRemoteSavePoint(ProfileModel& profile);
    void EnableIf(RemoteWritePolicy defaultPolicyIs, bool value);  // changes nothing under another policy
    void Update();                                                 // each frame

    bool HasPendingSaves() const { return HasLocalSaves() || !_remoteQueue.empty(); }
    static void WaitForWrites();  // until none runs in the whole process; needs no frame

private:
    struct Save;
    struct Upload;

    bool HasLocalSaves() const { return _changed || !_localSaves.empty(); }
    void StartLocalSave();
    void EnqueueRemoteSave(ProfileModel& profile);
    Engine::Task<void> ExecuteRemoteSave(std::shared_ptr<Upload> upload);
    void TakeLocalResult();
    void TakeRemoteResult();
    void OnApplicationFocusChanged(bool hasFocus);

    const ProfileLocalProvider& _localProvider;
    ProfileRemoteProvider& _remoteProvider;
    ProfileModel* _changed = nullptr;               // since the last save began
    std::deque<std::shared_ptr<Save>> _localSaves;  // each until its result was taken
    std::deque<std::shared_ptr<Upload>> _remoteQueue;
    RemoteWritePolicy _remoteWritePolicy = DefaultPolicy;
    int _changes = 0;             // ever; the cloud's own hash doesn't count
    int _uploadedChanges = 0;     // how many of them the cloud copy holds
    bool _mayGetNoFrame = false;  // the focus has gone, and no frame has come since
    Engine::Subscription _focus;
};

}  // namespace QARVO::Dunrail::Meta
