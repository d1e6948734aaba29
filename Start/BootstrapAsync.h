#pragma once

#include "Foundation/Systems/LastingSingletons.h"
#include "Start/BootstrapRunner.h"

namespace QARVO::Common::DeviceRating {
class DeviceRatingSystem;
}

namespace QARVO::Dunrail {

/// The first half of the start: brings up what needs no scene, from the player's profile to the back end,
/// while the scene "Main" loads. Then it shows that scene, in which the second half waits.
class BootstrapAsync final : public Common::SingletonComponentAsync<BootstrapAsync>, public BootstrapRunner {
public:
    static constexpr const char* MainSceneName = "Main";

protected:
    void OnReady() override { Engine::Start(*this, Begin()); }

private:
    friend void Describe(Engine::TypeBuilder<BootstrapAsync>& type);

    Engine::Routine Begin();
    static void ReachBackEnd();
    void Initialize();
    Engine::Task<void> Refresh();

    Engine::Ref<Common::DeviceRating::DeviceRatingSystem> _deviceRatingSystem;  // set in content

    bool _isInitialized = false;
    Engine::CancellationSource _cancellationToken;  // cancelled when the game quits
    Core::Logging::Log _logger = Core::Logging::Log::Null;
};

}  // namespace QARVO::Dunrail
