/*
 * Reads two environment texts on the pool, joins them into one build environment and keeps it in
 * state that belongs to the world, not to a handler. LoadEnvironments starts this, and Load fills
 * the cache and then raises the signal. Requests are answered from the cache, or added to the
 * signal while it is empty.
 */
#include "Foundation/Build/EnvironmentHandler.h"

#include "Engine/Json/JsonObject.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"

namespace QARVO::Build::Environment {
namespace {

struct State {
    std::shared_ptr<const BuildEnvironment> cached;
    Engine::Signal<const BuildEnvironment&> onBuildEnvironmentLoaded;
};
Engine::PerWorld<State> state;

std::shared_ptr<const BuildEnvironment> Read(const Core::Settings::IAssetReader& reader) {
    const std::string buildText = reader.ReadString("environments/environment_build");
    const std::string clientText = reader.ReadString("environments/environment_client");
    const auto client = BaseEnvironment::CreateDummyEnvironment<ClientEnvironment>();
    const auto build = BaseEnvironment::CreateDummyEnvironment<BuildEnvironment>();
    Engine::OverwriteFromJson(*client, clientText);
    Engine::OverwriteFromJson(*build, buildText);
    // Comes last, so that the match works with both environments as filled from their texts and
    // not with the dummies.
    build->TryMatchClientEnvironmentId(client);
    return build;
}

}  // namespace

bool EnvironmentHandler::IsEnvironmentsLoaded() { return state->cached != nullptr; }

void EnvironmentHandler::LoadEnvironments() {
    // A finished task does not block another load, so one can follow after a failure or an unload.
    if (IsEnvironmentsLoaded() || (_loadingTask && !_loadingTask->IsDone())) {
        _logger.Warning("Trying to load environments again when it's already loaded");
        return;
    }
    _loadingTask = Load(_packedFilesReader);
}

Engine::Task<void> EnvironmentHandler::Load(std::shared_ptr<const Core::Settings::IAssetReader> reader) {
    try {
        // The lambda holds its own share of the reader, so the read does not depend on the
        // handler's. The cache is set before the signal is raised, so a callback that asks again
        // is answered at once.
        state->cached = co_await Engine::RunOnPool([reader] { return Read(*reader); });
        state->onBuildEnvironmentLoaded.Raise(*state->cached);
    } catch (const std::exception& failure) {
        // After a failed read the cache is still empty and the signal was not raised, so those
        // waiting are not called.
        Engine::LogException(failure, "loading the environments");
    }
}

void EnvironmentHandler::UnloadBuildEnvironment() { state->cached = nullptr; }

void EnvironmentHandler::RequestBuildEnvironment(const Engine::Delegate<const BuildEnvironment&>& callback) {
    if (state->cached)
        callback(*state->cached);
    else
        state->onBuildEnvironmentLoaded.Add(callback);
}
void EnvironmentHandler::RequestClientEnvironment(const Engine::Delegate<const ClientEnvironment*>& callback) {
    const auto answer = [callback](const BuildEnvironment& environment) {
        // The wrapper is registered with the state as its owner, so the caller's own delegate must
        // be asked here whether its owner still lives.
        if (callback.HasLivingOwner())
            callback(environment.ClientEnvironment().get());
    };
    RequestBuildEnvironment({&*state, answer});
}

}  // namespace QARVO::Build::Environment
