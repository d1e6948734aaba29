#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Platform/RemoteConfig.h"

#include <atomic>
#include <string>
#include <utility>

namespace QARVO::Dunrail {

/// Brings up crash reporting and the values that the makers set from afar, beside the first steps of the
/// start.
class FirebaseInitHelper final : public Engine::Component {
public:
    using Status = Engine::RemoteConfig::DependencyStatus;

    /// The attempt is over, whether it succeeded or not. Any thread.
    static bool Initialized();
    static Status FirebaseStatus() { return _status; }

    /// Which experiment this player takes part in, and in which of its variants.
    static std::pair<std::string, std::string> GetExperimentFromRemoteConfig();

protected:
    void OnReady() override;

private:
    static Engine::Task<void> InitFirebase();

    static inline std::atomic<Status> _status = Status::UnavailableDisabled;
    Engine::Subscription _reading;
};
void Describe(Engine::TypeBuilder<FirebaseInitHelper>& type);

}  // namespace QARVO::Dunrail
