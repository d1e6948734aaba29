#pragma once

#include "Profile/Storage/ProfileLocalProvider.h"
#include "Profile/Storage/ProfileRemoteProvider.h"

#include <deque>
#include <set>

namespace QARVO::Dunrail::Meta {

/// When the profile goes to the cloud. It goes after each local save, or at the moments that matter, such as
/// the end of a run.
enum class RemoteWritePolicy { AfterLocal, BySavePoint, Disabled };

/// Saves in the background. Changed models are written one at a time, and all that wait at once when the game
/// loses focus; the whole profile is uploaded at save points.
///
/// A phone may end the game without another frame then. So what is queued while the focus is away starts at
/// once, too, and no write needs a frame to reach the disk; only its result does.
class ProfileSaveProcessor {
public:
    static constexpr RemoteWritePolicy DefaultPolicy = RemoteWritePolicy::BySavePoint;

    ProfileSaveProcessor(const ProfileLocalProvider& localProvider, ProfileRemoteProvider& remoteProvider);
    ~ProfileSaveProcessor();

    // Whether it succeeded.
    Engine::Signal<ModelBase&, bool> OnModelSaved;
    Engine::Signal<bool> OnRemoteSaved;

    void EnqueueLocalSave(ProfileModel& profile, ModelBase& model);
    /// Queues every model that is dirty. While there is no whole profile on the disk, it writes one first.
    void ExecuteLocalSavePoint(ProfileModel& profile);
    Engine::Task<void> WriteAll(ProfileModel& profile);  // at once; what fails stays dirty
    void ExecuteRemoteSavePoint(ProfileModel& profile);
    void EnableIf(RemoteWritePolicy defaultPolicyIs, bool value);  // changes nothing under another policy
    void Update();                                                 // each frame

    bool HasPendingSaves() const { return !_localQueue.empty() || !_remoteQueue.empty(); }
    static void WaitForWrites();  // until none runs in the whole process; needs no frame

private:
    struct Request;
    struct Upload;

    void Start(std::vector<std::shared_ptr<Request>> requests);
    void StartAllThatWait();
    void EnqueueRemoteSave(ProfileModel& profile);
    Engine::Task<void> ExecuteRemoteSave(std::shared_ptr<Upload> upload);
    void TakeLocalResult();
    void TakeRemoteResult();
    void OnApplicationFocusChanged(bool hasFocus);

    const ProfileLocalProvider& _localProvider;
    ProfileRemoteProvider& _remoteProvider;
    std::deque<std::shared_ptr<Request>> _localQueue;  // each until its result was taken
    std::set<ModelBase*> _waiting;                     // whose request hasn't started
    std::deque<std::shared_ptr<Upload>> _remoteQueue;
    RemoteWritePolicy _remoteWritePolicy = DefaultPolicy;
    int _localSaves = 0;     // ever queued; the cloud's own hash doesn't count
    int _uploadedSaves = 0;  // how many of them the cloud copy holds
    bool _hasFocus = true;
    Engine::Subscription _focus;
};

}  // namespace QARVO::Dunrail::Meta
