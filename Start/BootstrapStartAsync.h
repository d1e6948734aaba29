#pragma once

#include "Foundation/Systems/LastingSingletons.h"
#include "Start/BootstrapRunner.h"

namespace QARVO::Dunrail {

/// The second half of the start. It lies in the scene "Main", begins when that is shown, and ends with the
/// home screen.
class BootstrapStartAsync final : public Common::SingletonComponentAsync<BootstrapStartAsync>, public BootstrapRunner {
protected:
    void OnReady() override { Engine::Start(*this, Begin()); }

private:
    friend void Describe(Engine::TypeBuilder<BootstrapStartAsync>& type);

    Engine::Routine Begin();
};

}  // namespace QARVO::Dunrail
