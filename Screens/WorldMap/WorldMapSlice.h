#pragma once

#include "Engine/Curve.h"
#include "Engine/Tween.h"
#include "Screens/WorldMap/WorldMapRecords.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class CanvasGroup;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

class CityInteractionPopup;
class CityPanelCarousel;
class MapAutomation;
class MapConfig;
class MapExitFlowHelper;
class MapInformationDisplays;
class MapInput;
class MapScreenSpaceUI;
class PageIndicator;
class PaginationWidget;

/// The world tour. In world mode the globe turns under the finger; in city mode one city is looked at, with its card.
class WorldMapSlice final : public Slice {
public:
    void PrepareShow() override;
    void UpdateSlice() override;
    void PrepareHide() override;

    MapUIMode CurrentMode() const { return _currentMode; }
    void SwitchToWorldMode();
    void SwitchToCityMode(const std::string& cityId);
    void ChangeFocusedCity(const std::string& cityId);
    void ChangeFocusedCity(int direction);  // 1: to the next one, -1: to the one before

private:
    friend void Describe(Engine::TypeBuilder<WorldMapSlice>& type);

    void InitializeMap();
    void HandlePageClicked(int index);
    void HandleRelease();
    void HandleArrived();
    void EnterCityMode();
    void ShowWayOut(bool isShown);
    void FadeCityElements(float alpha);
    int IndexOf(const Engine::Ref<MapCityMarker>& marker) const;  // -1: none

    // Set in content.
    Engine::Ref<MapConfig> _config;
    Engine::Ref<MapInput> _mapInput;
    Engine::Ref<MapAutomation> _mapAutomation;
    Engine::Ref<MapScreenSpaceUI> _mapScreenSpaceUI;
    Engine::Ref<MapExitFlowHelper> _exitFlowHelper;
    Engine::Ref<CityInteractionPopup> _cityInteractionPopup;  // one of the two shows the city
    Engine::Ref<CityPanelCarousel> _cityPanelCarousel;
    Engine::Ref<MapInformationDisplays> _infoDisplays;
    Engine::Ref<PaginationWidget> _paginationWidget;
    Engine::Ref<Engine::RectTransform> _closeButton;
    Engine::Ref<MapCityDataEventVariable> _mapCityFocused;
    Engine::Ref<Engine::CanvasGroup> _cityModeElements;
    float _fadeDuration = 0.3f;  // seconds
    Engine::Curve _fadeCurve = Engine::Curve::Linear();
    Engine::Ref<Engine::RectTransform> _bottomTabs;  // slides in place of the close button
    Engine::Curve _slideOutCurve = Engine::Curve::Linear();
    float _slideOutDuration = 0.3f;  // seconds
    float _slideOffset = 0.0f;       // units

    bool _isSwitchingMode = false;  // on the way to the world
    Engine::Ref<IGlobeController> _globeController;
    Engine::Ref<MapCityMarker> _currentFocusedCity;
    Engine::Tween _bottomElementsTweener;
    Engine::Tween _fadeTweener;
    MapUIMode _currentMode = MapUIMode::Default;
    Engine::Subscription _cityFocused;  // by a variable that outlives the screen
};

}  // namespace QARVO::Dunrail
