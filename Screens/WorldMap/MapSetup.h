#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Routine.h"

#include <vector>

namespace Engine {
class RectTransform;
}
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class IGlobeController;
class MapCityDataEventVariable;
class MapConfig;
class MapScreenSpaceUI;
class Slice;

/// Puts the cities on the globe, with a button above each, and keeps up to date who owns which.
class MapSetup final : public Engine::Component {
public:
    void RefreshButtons();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MapSetup>& type);
    void PrepareShow();
    void PrepareHide();
    void AddMarkers();
    void AddButtons();
    void RenewCities();

    // Set in content.
    Engine::Ref<Slice> _slice;
    Engine::Ref<Engine::RectTransform> _foregroundCanvasRect;
    Engine::Ref<MapScreenSpaceUI> _mapScreenSpaceUI;
    Engine::Ref<MapCityDataEventVariable> _mapCityFocused;
    Engine::Ref<Common::EventChannel> _worldMapDisplayed;
    Engine::Ref<Common::EventChannel> _worldMapHidden;
    Engine::Ref<MapConfig> _mapConfig;

    Engine::Ref<IGlobeController> _globeController;
    std::vector<Engine::Subscription> _cities;
};

}  // namespace QARVO::Dunrail
