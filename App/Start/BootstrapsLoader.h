#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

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
    std::shared_ptr<BootstrapItemStateInfoAsync> OpenLoadingView() const;

    // Set in content.
    Engine::Ref<BootstrapAsync> _bootstrapTemplate;
    Engine::Ref<ViewConfig> _loadingViewConfig;  // may be none
};

}  // namespace QARVO::Dunrail
