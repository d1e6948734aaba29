#pragma once

#include "Engine/Event.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

/// Stand-in: remembers which view was asked for last, and shows none. It is always ready for the next one.
///
/// A view that somebody waits for, told by a close callback in its context, is closed in the next frame.
class NavigationManager {
public:
    Engine::Signal<ViewOcclusion> OnOcclusionUpdate;

    void NavigateTo(const Engine::Ref<ViewConfig>& view);
    void NavigateTo(std::shared_ptr<NavigationContext> context);
    bool IsReadyForNavigation() const { return true; }
    const Engine::Ref<ViewConfig>& CurrentView() const { return _currentView; }
    const std::shared_ptr<NavigationContext>& CurrentContext() const { return _context; }

private:
    Engine::Ref<ViewConfig> _currentView;
    std::shared_ptr<NavigationContext> _context;
};

}  // namespace QARVO::Dunrail
