#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Engine/Routine.h"
#include "Engine/Tween.h"

#include <vector>

namespace Engine {
class RectTransform;
class ScrollView;
}  // namespace Engine

namespace QARVO::Dunrail {

class CityInteractionPopup;
class MapCityMarker;
class MapExitFlowHelper;
class UIElementSpawner;

/// Shows the card of a city as a page, with its neighbours at both sides: three pages live at any time.
class CityPanelCarousel final : public Engine::Component {
public:
    using Marker = Engine::Ref<MapCityMarker>;

    Engine::Event<> OnClosed;
    Engine::Event<int> OnElementChanged;  // the player has moved on to that city
    float CurrentSwipeDelta = 0.0f;       // the way to the next page, below 0 to the one before; -1 to 1

    void SetData(Engine::Ref<MapExitFlowHelper> exitFlowHelper, std::vector<Marker> cityMarkers);
    void Show(int currentPage);
    void Show(const Marker& currentMarker);
    void Hide();
    void OnClickRelease();  // when the finger leaves the pages

    int CycleIndex(int index) const;
    const Marker& GetMarker(int index) const;

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CityPanelCarousel>& type);
    using Page = Engine::Ref<Engine::RectTransform>;

    Page AddPage(int index);
    void FollowSwipe();
    bool CanMove(int direction) const;
    void SlideTo(float offset);
    Engine::Routine Snap(int direction);
    Engine::Routine Return();
    void TakePagesOut();
    void PutPagesBack();
    void LetFingersThrough(bool doesLet);
    void EndSnap();
    Engine::RectTransform& Content() const;

    // Set in content.
    Engine::Ref<UIElementSpawner> _uiElementSpawner;
    Engine::Ref<CityInteractionPopup> _panel;
    Engine::Ref<Engine::RectTransform> _emptyPanel;  // beside the first and the last city
    Engine::Ref<Engine::ScrollView> _scrollRect;
    float _switchPageThreshold = 0.5f;  // share of the content's width
    float _snapDuration = 0.5f;         // seconds
    Engine::Curve _snapCurve = Engine::Curve::Linear();
    bool _allowCycling = false;  // after the last city comes the first

    int _currentPagePosition = -1;  // among the living pages
    int _currentPage = -1;          // among the cities; -1: hidden
    bool _isSnapping = false;
    bool _isHeld = false;
    Engine::RoutineHandle _snap;
    std::vector<Engine::Tween> _tweens;
    Engine::Ref<MapExitFlowHelper> _exitFlowHelper;
    std::vector<Marker> _cityMarkers;
    std::vector<Page> _panelInstances;  // from left to right
};

}  // namespace QARVO::Dunrail
