#pragma once

#include "Engine/Event.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

class BootstrapItemAsync;

/// Where the bar of the loading view stands. Both runners move it.
struct BootstrapItemStateInfoAsync final : StateInfo {
    Engine::Signal<> OnBootstrapItemChanged;  // after each change of Progress

    float Progress = 0.0f;                          // 0 to 1
    Engine::Ref<BootstrapItemAsync> BootstrapItem;  // the step that runs
    float StartProgress = 0.0f;                     // its share of the bar
    float EndProgress = 0.0f;

    void StartUpdateCurrentItem(Engine::Ref<BootstrapItemAsync> step, float start, float end);
    void EndUpdateCurrentItem(Engine::Ref<BootstrapItemAsync> step, float progress);

private:
    void HandleItemLoading(float progress);
    void MoveTo(float progress);

    Engine::Subscription _loading;  // of the step that runs
};

}  // namespace QARVO::Dunrail
