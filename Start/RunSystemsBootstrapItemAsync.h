#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Common {
class BoolVariable;
class DataAssetSystem;
class EventChannelBool;
}  // namespace QARVO::Common
namespace QARVO::Common::DeviceRating {
class DeviceRatingSystem;
}

namespace QARVO::Dunrail {

class UIViewController;

/// The last step of the start: sets up the systems of the run, lets the first track be laid behind the
/// loading view, and leaves for the home screen.
class RunSystemsBootstrapItemAsync final : public BootstrapItemAsync {
public:
    void Initialize(const Core::Logging::Log& logger) override;

protected:
    Engine::Task<void> RefreshImplementation() override;

private:
    friend void Describe(Engine::TypeBuilder<RunSystemsBootstrapItemAsync>& type);

    Engine::Task<void> BlockUntilFinished();
    void HandleOnPreparingRunChanged(bool preparing);
    Engine::Task<void> Finalise();

    // Set in content.
    std::vector<Engine::Ref<Common::DataAssetSystem>> _systems;  // in the order in which they start
    Engine::Ref<UIViewController> _uiViewController;
    Engine::Ref<Common::EventChannelBool> _uiDropdownsAllowedEvent;
    Engine::Ref<Common::BoolVariable> _preparingRun;
    Engine::Ref<Common::DeviceRating::DeviceRatingSystem> _deviceRatingSystem;

    int IronSourcetimeout = 0;  // seconds that an ad may take to be ready: the better the device, the fewer
    bool hasFinished = false;   // on the way to the home screen
};

}  // namespace QARVO::Dunrail
