#include "Start/BootstrapItemStateInfoAsync.h"

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail {

void BootstrapItemStateInfoAsync::StartUpdateCurrentItem(Engine::Ref<BootstrapItemAsync> step, float start, float end) {
    BootstrapItem = step;
    StartProgress = start;
    EndProgress = end;
    _loading = step->OnItemLoading.Subscribe({this, &BootstrapItemStateInfoAsync::HandleItemLoading});
    MoveTo(start);
}
void BootstrapItemStateInfoAsync::EndUpdateCurrentItem(Engine::Ref<BootstrapItemAsync>, float progress) {
    _loading.End();
    MoveTo(progress);
}

void BootstrapItemStateInfoAsync::HandleItemLoading(float progress) {
    // Exactly the end when it is full, or rounding would let the bar step back a little at the next step.
    MoveTo(progress >= 1.0f ? EndProgress : StartProgress + std::max(progress, 0.0f) * (EndProgress - StartProgress));
}
void BootstrapItemStateInfoAsync::MoveTo(float progress) {
    Progress = progress;
    OnBootstrapItemChanged.Raise();
}

}  // namespace QARVO::Dunrail
