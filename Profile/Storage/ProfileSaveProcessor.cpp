/*
 * Collects changes to the profile, writes them on the pool, and then uploads. EnqueueLocalSave
 * marks a model and notes its profile in _changed; StartLocalSave takes all changes at once into a
 * Save; and Update takes finished results, starts the next save when none is left, and starts an
 * upload only when no local save is pending. When focus goes or the game quits, saves begin
 * without waiting for a frame. A process-wide count of running writes holds up the shutdown until
 * they are done.
 */
#include "Profile/Storage/ProfileSaveProcessor.h"

#include "Engine/Application.h"
#include "Engine/FramePart.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"
#include "Profile/Storage/ProfileReports.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

namespace {

enum class SaveStatus : std::uint8_t { Idle, Saving, Failed, Completed };
bool IsDone(SaveStatus status) { return status >= SaveStatus::Failed; }

std::atomic<int> writesRunning = 0;

/// The game ends when all of it lies on the disk.
class LastWrites final : public Engine::FramePart {
public:
    ~LastWrites() override { ProfileSaveProcessor::WaitForWrites(); }
    void Run(Engine::Phase) override {}
};
const Engine::RegisteredPart<LastWrites> lastWrites;

/// Runs on the pool, and counts until it is done.
template <class F>
Engine::Task<std::invoke_result_t<F&>> RunCounted(F write) {
    // Counted here and not on the pool, so that WaitForWrites also waits for a write that is still
    // queued.
    ++writesRunning;
    return Engine::RunOnPool([write = std::move(write)]() mutable {
        // A destructor does the count, so it goes down even when write throws; without the notify
        // a waiting thread would sleep on.
        struct End {
            ~End() {
                --writesRunning;
                writesRunning.notify_all();
            }
        } const end;
        return write();
    });
}

}  // namespace

struct ProfileSaveProcessor::Save {
    std::vector<ModelBase*> models;
    std::atomic<SaveStatus> status = SaveStatus::Saving;
};
struct ProfileSaveProcessor::Upload {
    ProfileModel& profile;
    SaveStatus status = SaveStatus::Idle;
};

ProfileSaveProcessor::ProfileSaveProcessor(const ProfileLocalProvider& localProvider,
                                           ProfileRemoteProvider& remoteProvider)
    : _localProvider(localProvider),
      _remoteProvider(remoteProvider),
      _focus(Engine::Application::OnFocus().Subscribe({this, &ProfileSaveProcessor::OnApplicationFocusChanged})) {
    Engine::Application::OnQuit().Add({this, [this] {
                                           _mayGetNoFrame = true;
                                           if (_changed)
                                               StartLocalSave();
                                       }});
}
ProfileSaveProcessor::~ProfileSaveProcessor() = default;

// Local saves

void ProfileSaveProcessor::EnqueueLocalSave(ProfileModel& profile, ModelBase& model) {
    model.MarkAsDirty();
    _changed = &profile;
    // If CloudSync counted, the hash that one upload leaves behind would be a reason for the next.
    if (&model != &profile.CloudSync)
        ++_changes;
    if (_mayGetNoFrame)
        StartLocalSave();
    if (_remoteWritePolicy == RemoteWritePolicy::AfterLocal)
        EnqueueRemoteSave(profile);
}
void ProfileSaveProcessor::ExecuteLocalSavePoint(ProfileModel& profile) {
    if (!_localProvider.HasData())
        profile.Wallet.MarkAsDirty();  // one will do: the first save takes all
    // While _mayGetNoFrame is set, the first dirty model starts a save that takes the others too,
    // and the loop then finds them no longer dirty.
    for (ModelBase* const model : profile.Models())
        if (model->Dirty)
            EnqueueLocalSave(profile, *model);
}

// Needs _changed to be set; the callers check it or set it first.
void ProfileSaveProcessor::StartLocalSave() {
    // From here on a change asks for another save, which comes after this one.
    auto changes = _localProvider.TakeChanges(*std::exchange(_changed, nullptr));
    const auto save = std::make_shared<Save>(std::move(changes.models));
    _localSaves.push_back(save);
    Engine::Detach(RunCounted([save, write = std::move(changes.write)] {
        save->status = write() ? SaveStatus::Completed : SaveStatus::Failed;
    }));
}
Engine::Task<bool> ProfileSaveProcessor::WriteAll(ProfileModel& profile) {
    for (ModelBase* const model : profile.Models())
        model->MarkAsDirty();
    // Goes past _localSaves, so OnModelSaved isn't raised here; after a failure the models are
    // dirty again, but no save is queued.
    const auto changes = _localProvider.TakeChanges(profile);
    const bool hasSucceeded = co_await RunCounted(changes.write);
    if (!hasSucceeded)
        for (ModelBase* const model : changes.models)
            model->MarkAsDirty();
    co_return hasSucceeded;
}
void ProfileSaveProcessor::TakeLocalResult() {
    // Looks at the front alone: if the second of two saves finishes first, its result waits for
    // that of the first.
    if (_localSaves.empty() || !IsDone(_localSaves.front()->status))
        return;
    const auto save = _localSaves.front();
    _localSaves.pop_front();
    const bool hasSucceeded = save->status == SaveStatus::Completed;
    for (ModelBase* const model : save->models) {
        if (!hasSucceeded)
            model->MarkAsDirty();  // the next save takes it along
        OnModelSaved.Raise(*model, hasSucceeded);
    }
}

// Uploads

void ProfileSaveProcessor::ExecuteRemoteSavePoint(ProfileModel& profile) {
    ExecuteLocalSavePoint(profile);
    if (_remoteWritePolicy == RemoteWritePolicy::BySavePoint)
        EnqueueRemoteSave(profile);
}
void ProfileSaveProcessor::EnableIf(RemoteWritePolicy defaultPolicyIs, bool value) {
    if (defaultPolicyIs == DefaultPolicy)
        _remoteWritePolicy = value ? DefaultPolicy : RemoteWritePolicy::Disabled;
}
void ProfileSaveProcessor::EnqueueRemoteSave(ProfileModel& profile) {
    // Equal counts mean that the cloud has it all; at the start both are 0, so nothing goes up
    // before a change.
    if (!_remoteProvider.CanSync() || !_remoteProvider.IsAvailable() ||
        _remoteWritePolicy == RemoteWritePolicy::Disabled || _uploadedChanges == _changes)
        return;
    // One that waits will take along whatever has changed until it starts.
    if (_remoteQueue.empty() || _remoteQueue.front()->status != SaveStatus::Idle)
        _remoteQueue.push_back(std::make_shared<Upload>(Upload{profile}));
}
Engine::Task<void> ProfileSaveProcessor::ExecuteRemoteSave(std::shared_ptr<Upload> upload) {
    upload->status = SaveStatus::Saving;
    // Read before the wait: with 7 changes at the start and 9 at the end, _uploadedChanges becomes
    // 7, and the next request isn't turned down as needless.
    const int changes = _changes;
    try {
        co_await _remoteProvider.Write(upload->profile);
        _uploadedChanges = changes;
        upload->status = SaveStatus::Completed;
    } catch (const std::exception& failure) {
        upload->status = SaveStatus::Failed;
        ProfileLog().Error("[ProfileSaveProcessor]::Write Remotely Failed - " + Engine::ToString(failure));
    }
}
void ProfileSaveProcessor::TakeRemoteResult() {
    // Searches the whole queue, as losing focus can start several uploads, which may finish in
    // another order.
    const auto done = std::ranges::find_if(_remoteQueue, [](const auto& upload) { return IsDone(upload->status); });
    if (done == _remoteQueue.end())
        return;
    const bool hasSucceeded = (*done)->status == SaveStatus::Completed;
    _remoteQueue.erase(done);
    OnRemoteSaved.Raise(hasSucceeded);
}

// When saves and uploads happen

void ProfileSaveProcessor::Update() {
    _mayGetNoFrame = false;
    TakeLocalResult();
    TakeRemoteResult();
    if (_changed && _localSaves.empty())
        StartLocalSave();
    if (_remoteWritePolicy != RemoteWritePolicy::Disabled && !HasLocalSaves() && !_remoteQueue.empty() &&
        _remoteQueue.front()->status == SaveStatus::Idle)
        Engine::Detach(ExecuteRemoteSave(_remoteQueue.front()));
}
void ProfileSaveProcessor::OnApplicationFocusChanged(bool hasFocus) {
    _mayGetNoFrame = !hasFocus;
    if (hasFocus)
        return;
    // Doesn't wait for earlier saves to give their results, as Update does, so _localSaves can
    // hold several.
    if (_changed)
        StartLocalSave();
    for (const auto& upload : std::deque(_remoteQueue))
        if (upload->status == SaveStatus::Idle)
            Engine::Detach(ExecuteRemoteSave(upload));
}

void ProfileSaveProcessor::WaitForWrites() {
    // A wait returns when the value is no longer the one that was read, so 2 going to 1 only
    // starts another round; 0 ends it.
    while (const int running = writesRunning)
        writesRunning.wait(running);
}

}  // namespace QARVO::Dunrail::Meta
