#pragma once

#include "Engine/Component.h"

#include <vector>

namespace QARVO::Dunrail {

class FTUEPopupItem;
class ViewConfig;
class ViewConfigLibrary;

/// Chooses what opens by itself over the home screen: one pop-up at most, the first that is due.
class MainMenuPopupHelper final : public Engine::Component {
public:
    static constexpr double HoursBetweenUpdateNotices = 8.0;

    bool AttemptShowPopup();  // whether one opens

    // One step each, in their order.
    bool TryShowRateUsPopUp();
    bool TryShowFTUEPopup();
    bool TryShowUpdateNotification();
    bool TryShowSeasonOverPopup();
    bool TryShowWelcomeCityPopup();

private:
    friend void Describe(Engine::TypeBuilder<MainMenuPopupHelper>& type);

    // Set in content.
    Engine::Ref<ViewConfig> _rateDunrailGlidorsView;
    std::vector<Engine::Ref<FTUEPopupItem>> _ftuePopupItems;  // the first that is due wins
    Engine::Ref<ViewConfig> _updateAppView;
    Engine::Ref<ViewConfig> _welcomeCityPopup;  // may be none, as the next
    Engine::Ref<ViewConfig> _seasonEndPopup;
    Engine::Ref<ViewConfigLibrary> _viewConfigLibrary;  // of promotions' pop-ups
};

}  // namespace QARVO::Dunrail
