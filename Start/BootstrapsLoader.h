#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace QARVO::Common::DeviceRating {
class DeviceRatingSystem;
}

namespace QARVO::Dunrail {

class BootstrapAsync;
class ViewConfig;
struct BootstrapItemStateInfoAsync;

/// Opens the loading view, and then lets the start begin.
class BootstrapsLoader final : public Engine::Component {
protected:
    void OnReady() override { Engine::Start(*this, Begin()); }

private:
    friend void Describe(Engine::TypeBuilder<BootstrapsLoader>& type);

    Engine::Routine Begin();
    void HandleFirstCompletion() const;
    std::shared_ptr<BootstrapItemStateInfoAsync> OpenLoadingView() const;

    // Set in content.
    Engine::Ref<BootstrapAsync> _bootstrapTemplate;
    Engine::Ref<Common::DeviceRating::DeviceRatingSystem> _deviceRatingSystem;
    Engine::Ref<ViewConfig> _loadingViewConfig;  // may be none

    std::int64_t _startTime = 0;  // client time, in milliseconds
};

}  // namespace QARVO::Dunrail
