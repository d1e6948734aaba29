#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "UI/Navigation/StateInfo.h"

#include <memory>
#include <vector>

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
class EventChannelString;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class BaseLocalized;
class MapConfig;
class Slice;
class ThemeSystem;
class ViewConfig;
namespace Meta::Data {
struct CityData;
}

/// To which city the player travels.
struct CityLoadingStateInfo final : StateInfo {
    const Meta::Data::CityData* CityData = nullptr;
    bool AutoStartRun = false;
};

/// Shows the way to another city while its look is loaded and the track laid anew, then leads home. When a city can't
/// be loaded, the journey ends in another one.
class CityLoading final : public Engine::Component {
public:
    static constexpr const char* LoadingFailedMessageKey = "ui.city.cityLoadFallbackMessage";

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<CityLoading>& type);
    using City = const Meta::Data::CityData*;
    enum class Waiting { ForTheme, ForRun, ForTheEye, ForNothing };

    void PrepareShow();
    void Update();
    void Hide();
    void TryToLoadCity(City city);
    void HandleThemeLoaded();
    void HandleThemeError();
    bool WasAttempted(City city) const;
    void NavigateToMainView();

    // Set in content.
    Engine::Ref<Slice> _slice;
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<Common::BoolVariable> _reloadTheme;
    Engine::Ref<Common::BoolVariable> _preparingRun;
    Engine::Ref<Common::EventChannelString> _genericDropdownShow;
    Engine::Ref<Common::EventChannel> _startRunEvent;
    Engine::Ref<ThemeSystem> _themeSystem;
    Engine::Ref<BaseLocalized> _cityNameLabel;
    Engine::Ref<ViewConfig> _mainMenuView;

    std::shared_ptr<CityLoadingStateInfo> _stateInfo;
    City _requestedCity = nullptr;
    std::vector<City> _citiesAttemptedLoaded;
    float _shownTime = 0.0f;  // seconds
    bool _didFallback = false;
    Waiting _waiting = Waiting::ForNothing;
    Engine::Subscription _loaded, _failed;
};

}  // namespace QARVO::Dunrail
