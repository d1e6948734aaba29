#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <memory>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class IGlobeController;
class QARVOButton;
class Slice;
class ViewConfig;
namespace Meta {
class MapCity;
}

/// The way out of the map: home, or first to another city.
class MapExitFlowHelper final : public Engine::Component {
public:
    /// A city that may not be played is replaced by one that may. None: home.
    void SelectCityAndExitScreen(std::shared_ptr<Meta::MapCity> requestedCity);

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MapExitFlowHelper>& type);
    void Initialize();
    void PrepareShow();
    void ExitWithSelectedCity();
    void Travel(const Meta::MapCity& city);
    void GoHome();

    // Set in content.
    Engine::Ref<Slice> _slice;
    Engine::Ref<Common::EventChannel> _startRunEvent;
    Engine::Ref<QARVOButton> _closeButton;
    Engine::Ref<ViewConfig> _mainMenuView;
    Engine::Ref<ViewConfig> _cityLoadingView;
    Engine::Ref<Common::EventChannel> _backHandlingEvent;

    Engine::Ref<IGlobeController> _globeController;
    bool _isLeaving = false;  // one way out for each showing
    Engine::Subscription _back;
};

}  // namespace QARVO::Dunrail
