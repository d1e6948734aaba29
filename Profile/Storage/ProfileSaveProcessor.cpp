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
using Models = std::vector<ModelBase*>;
using Write = std::function<Models()>;  // gives those that failed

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
    ++writesRunning;
    return Engine::RunOnPool([write = std::move(write)]() mutable {
        struct End {
            ~End() {
                --writesRunning;
                writesRunning.notify_all();
            }
        } const end;
        return write();
    });
}

Write WriteOne(const ProfileLocalProvider& provider, ModelBase& model) {
    return [write = provider.Write(model), &model, name = model.Type().name]() -> Models {
        try {
            write();
            return {};
        } catch (...) {
            ReportProfileError("[ProfileSaveProcessor]::Write Locally Failed::" + name,
                               std::current_exception());
            return {&model};
        }
    };
}

}  // namespace

struct ProfileSaveProcessor::Request {
    Models models;  // one, or all of the profile
    std::function<Write()> makeTexts;
    Write write;
    Models failed;  // final once the status says that it is done
    std::atomic<SaveStatus> status = SaveStatus::Idle;
};
struct ProfileSaveProcessor::Upload {
    ProfileModel& profile;
    SaveStatus status = SaveStatus::Idle;
};

ProfileSaveProcessor::ProfileSaveProcessor(const ProfileLocalProvider& localProvider,
                                           ProfileRemoteProvider& remoteProvider)
    : _localProvider(localProvider),
      _remoteProvider(remoteProvider),
      _focus(Engine::Application::OnFocus().Subscribe(
          {this, &ProfileSaveProcessor::OnApplicationFocusChanged})) {}
ProfileSaveProcessor::~ProfileSaveProcessor() = default;

// Local saves

void ProfileSaveProcessor::EnqueueLocalSave(ProfileModel& profile, ModelBase& model) {
    if (&model != &profile.CloudSync)
        ++_localSaves;
    if (!_waiting.insert(&model).second)
        return;
    const auto request = std::make_shared<Request>();
    request->models = {&model};
    request->makeTexts = [this, &model] { return WriteOne(_localProvider, model); };
    // The wallet passes the run's own one. Killed between the two, a run's coins count twice; the other way
    // round they would be lost.
    const auto firstWaiting =
        std::ranges::find_if(_localQueue, [](const auto& each) { return each->status == SaveStatus::Idle; });
    _localQueue.insert(dynamic_cast<WalletModel*>(&model) ? firstWaiting : _localQueue.end(), request);
    if (!_hasFocus)
        StartAllThatWait();
    if (_remoteWritePolicy == RemoteWritePolicy::AfterLocal)
        EnqueueRemoteSave(profile);
}

void ProfileSaveProcessor::ExecuteLocalSavePoint(ProfileModel& profile) {
    const bool isWholeOneOnItsWay =
        std::ranges::any_of(_localQueue, [](const auto& request) { return request->models.size() > 1; });
    if (!isWholeOneOnItsWay && !_localProvider.HasData()) {
        const auto request = std::make_shared<Request>();
        request->models = profile.Models();
        request->makeTexts = [this, &profile] {
            return _localProvider.Write(profile, ProfileOrigin::FromDefault);
        };
        std::erase_if(_localQueue, [](const auto& each) { return each->status == SaveStatus::Idle; });
        _localQueue.push_back(request);
        ++_localSaves;
        Start({request});
    }
    for (ModelBase* const model : profile.Models())
        if (model->Dirty)
            EnqueueLocalSave(profile, *model);
}

void ProfileSaveProcessor::Start(std::vector<std::shared_ptr<Request>> requests) {
    for (const auto& request : requests) {
        // From here on a change asks for another save, which comes after this one.
        for (ModelBase* const model : request->models) {
            model->Dirty = false;
            _waiting.erase(model);
        }
        request->write = request->makeTexts();
        request->status = SaveStatus::Saving;
    }
    Engine::Detach(RunCounted([requests = std::move(requests)] {
        for (const auto& request : requests) {
            request->failed = request->write();
            request->status = request->failed.empty() ? SaveStatus::Completed : SaveStatus::Failed;
        }
    }));
}
Engine::Task<void> ProfileSaveProcessor::WriteAll(ProfileModel& profile) {
    for (ModelBase* const failed :
         co_await RunCounted(_localProvider.Write(profile, ProfileOrigin::FromDefault)))
        failed->MarkAsDirty();
}
void ProfileSaveProcessor::StartAllThatWait() {
    std::vector<std::shared_ptr<Request>> waiting;
    std::ranges::copy_if(_localQueue, std::back_inserter(waiting),
                         [](const auto& request) { return request->status == SaveStatus::Idle; });
    if (!waiting.empty())
        Start(std::move(waiting));
}
void ProfileSaveProcessor::TakeLocalResult() {
    const auto done =
        std::ranges::find_if(_localQueue, [](const auto& request) { return IsDone(request->status); });
    if (done == _localQueue.end())
        return;
    const auto request = *done;
    _localQueue.erase(done);
    for (ModelBase* const model : request->models) {
        const bool hasFailed = std::ranges::find(request->failed, model) != request->failed.end();
        if (hasFailed)
            model->MarkAsDirty();  // the next save point tries again
        OnModelSaved.Raise(*model, !hasFailed);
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
    if (!_remoteProvider.CanSync() || !_remoteProvider.IsAvailable() ||
        _remoteWritePolicy == RemoteWritePolicy::Disabled || _uploadedSaves == _localSaves)
        return;
    // One that waits will take along whatever has changed until it starts.
    if (_remoteQueue.empty() || _remoteQueue.front()->status != SaveStatus::Idle)
        _remoteQueue.push_back(std::make_shared<Upload>(Upload{profile}));
}
Engine::Task<void> ProfileSaveProcessor::ExecuteRemoteSave(std::shared_ptr<Upload> upload) {
    upload->status = SaveStatus::Saving;
    const int saves = _localSaves;
    try {
        co_await _remoteProvider.Write(upload->profile);
        _uploadedSaves = saves;
        upload->status = SaveStatus::Completed;
    } catch (const std::exception& failure) {
        upload->status = SaveStatus::Failed;
        ProfileLog().Error("[ProfileSaveProcessor]::Write Remotely Failed - " + Engine::ToString(failure));
    }
}
void ProfileSaveProcessor::TakeRemoteResult() {
    const auto done =
        std::ranges::find_if(_remoteQueue, [](const auto& upload) { return IsDone(upload->status); });
    if (done == _remoteQueue.end())
        return;
    const bool hasSucceeded = (*done)->status == SaveStatus::Completed;
    _remoteQueue.erase(done);
    OnRemoteSaved.Raise(hasSucceeded);
}

// Both

void ProfileSaveProcessor::Update() {
    TakeLocalResult();
    TakeRemoteResult();
    if (!_localQueue.empty() && _localQueue.front()->status == SaveStatus::Idle)
        Start({_localQueue.front()});
    if (_remoteWritePolicy != RemoteWritePolicy::Disabled && _localQueue.empty() && !_remoteQueue.empty() &&
        _remoteQueue.front()->status == SaveStatus::Idle)
        Engine::Detach(ExecuteRemoteSave(_remoteQueue.front()));
}
void ProfileSaveProcessor::OnApplicationFocusChanged(bool hasFocus) {
    _hasFocus = hasFocus;
    if (hasFocus)
        return;
    StartAllThatWait();
    for (const auto& upload : std::deque(_remoteQueue))
        if (upload->status == SaveStatus::Idle)
            Engine::Detach(ExecuteRemoteSave(upload));
}

void ProfileSaveProcessor::WaitForWrites() {
    while (const int running = writesRunning)
        writesRunning.wait(running);
}

}  // namespace QARVO::Dunrail::Meta
