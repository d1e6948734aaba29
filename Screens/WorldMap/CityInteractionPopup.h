#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Routine.h"
#include "Screens/WorldMap/WorldMapRecords.h"

#include <functional>

namespace Engine {
class Camera;
class RectTransform;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

struct AnimationCurveSet;
class AdsButtonWidget;
class BaseLocalized;
class CityButtonColorConfig;
class MapCityIcon;
class MapConfig;
class MapExitFlowHelper;
class PriceDisplay;
class PurchaseFlowController;
class QARVOButton;
class SeasonHuntProgressWidget;
class Slice;
class ViewConfig;

/// The card of the city that is looked at: travel there, visit it for an ad, or buy it. It stands above the city's
/// marker, or as one page of several.
class CityInteractionPopup final : public Engine::Component {
public:
    static constexpr const char* UnlockHeaderKey = "ui.city.unlockHeader";
    static constexpr const char* UnlockMessageKey = "ui.city.unlockMessage";

    Engine::Event<> OnClosed;

    void Initialize(Engine::Ref<MapExitFlowHelper> exitFlowHelper);  // none: the one that content has set
    void Show(const Engine::Ref<MapCityMarker>& cityMarker);
    void Hide();
    void ClearCurrentMarker();
    void RefreshFeedbackAndInteractions(bool useAnimations);
    void UpdatePosition(const Engine::Ref<MapCityMarker>& target);
    const Engine::Ref<Engine::RectTransform>& RectTransform() const { return _rectTransform; }

protected:
    void OnCreated() override;
    void OnLateUpdate() override;  // after the camera has moved
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<CityInteractionPopup>& type);
    using Objects = std::vector<Engine::Ref<Engine::SceneObject>>;

    void TakeGlobe();
    void ListenToCities();
    void ListenToAd();
    void StopListening() { _listening.clear(); }
    void StopAnimations();
    std::shared_ptr<Meta::MapCity> FocusedCity() const;
    CityUIState FocusedState() const;
    void ShowState(CityUIState state);
    void ChangeState(CityUIState state);
    void ShowWaysToOwnIt();
    void ShowOpening();
    void Buy();
    void OpenInformation();
    void HandleAdWatched();
    void HandleAdFailed();
    Engine::Routine Scale(Engine::Ref<Engine::SceneObject> target, AnimationCurveSet curves,
                          std::function<void()> onDone);
    Engine::Routine Exchange(Objects hidden, Objects shown);

    // Set in content.
    Engine::Ref<Slice> _slice;  // none for a page, which is initialized by its owner
    Engine::Ref<CityButtonColorConfig> _colorConfig;
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<MapExitFlowHelper> _exitFlowHelper;
    Engine::Ref<Engine::Camera> _renderCamera;  // of the season's token
    Engine::Ref<Engine::RectTransform> _foregroundCanvasRect;
    Engine::Ref<Engine::SceneObject> _nonAnimatedRoot;
    Engine::Ref<Engine::SceneObject> _citySelectionPopupRoot;
    Engine::Ref<MapCityIcon> _cityIconWidget;
    Engine::Ref<BaseLocalized> _cityNameLabel;
    Engine::Ref<AdsButtonWidget> _tryForAdButton;
    Engine::Ref<QARVOButton> _purchaseButton;
    Engine::Ref<PriceDisplay> _purchaseButtonPriceDisplay;
    Engine::Ref<PurchaseFlowController> _purchaseFlow;
    Engine::Ref<Engine::TextLabel> _openingLabel;  // when everybody may run there for a while
    std::vector<Engine::Ref<QARVOButton>> _availableCityButtons;
    Engine::Ref<QARVOButton> _lockedCityButton;
    Engine::Ref<QARVOButton> _selectedCityButton;
    Engine::Ref<QARVOButton> _closeButton;
    std::vector<MapCityStateHelper> _stateElements;
    Engine::Ref<SeasonHuntProgressWidget> _huntProgressWidget;  // how near the season's rewards are; may be none
    bool _updatePosition = true;                                // it follows its marker
    bool _animateShow = true;
    Engine::Ref<ViewConfig> _dialoguePopupView;

    Engine::Ref<MapCameraController> _mapCameraController;
    Engine::Ref<MapCityMarker> _currentFocusedCityMarker;
    Engine::Ref<MapCityMarker> _previouslyFocusedMapMarker;  // still followed while the card closes
    std::shared_ptr<Meta::MapCity> _currentCityToUnlock;     // for which an ad runs
    Engine::Ref<Engine::RectTransform> _rectTransform;
    std::vector<Engine::Subscription> _listening;
};

}  // namespace QARVO::Dunrail
