/*
 * Places a button on the canvas for each city marker, following the camera. Initialize measures
 * the globe as the camera sees it, and AddCityButton then fills the list that the other methods
 * walk through. OnLateUpdate projects each marker in every frame, moves those on the far side to
 * the rim and scales buttons by their distance from the middle. The rim's radius on the canvas is
 * kept between frames and worked out again when the camera's field of view changes.
 */
#include "Screens/WorldMap/MapScreenSpaceUI.h"

#include "App/AppManagers.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Collection/CitiesManager.h"
#include "Screens/WorldMap/CityButton.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "Screens/WorldMap/MapConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Vec2;
using Engine::Vec3;

Vec2 CanvasPlaceOf(Vec3 worldPoint, const Engine::Camera& camera, const Engine::RectTransform& canvas) {
    // The viewport runs from 0 to 1, so half is taken off to measure from the middle: (0.75, 0.5)
    // on a canvas of 1000 by 600 gives (250, 0).
    const Vec3 seen = camera.WorldToViewport(worldPoint);
    return Scaled({seen.x - 0.5f, seen.y - 0.5f}, canvas.Size());
}

void MapScreenSpaceUI::Initialize(Engine::Ref<Engine::RectTransform> canvasRect,
                                  Engine::Ref<MapCameraController> cameraController, Vec3 globeCenter) {
    _canvasRect = std::move(canvasRect);
    _cameraController = std::move(cameraController);
    _globeCenter = globeCenter;
    _squaredVisibleDepth = _visibleDepth * _visibleDepth;
    _globeRadius = _mapConfig->GlobeRadius + _radiusOffset;
    const Vec3 way = _cameraController->MapCamera()->GetTransform().Position() - _globeCenter;
    // The length of the line of sight that just touches the sphere, by Pythagoras: a camera 5 from
    // the centre of a globe of radius 3 gives 4. The camera must be outside the sphere, or the
    // root is of a negative number. It is measured only here, so it holds as long as the camera
    // keeps its distance.
    _distanceToSphereHorizon = std::sqrt(Dot(way, way) - _globeRadius * _globeRadius);
    // No real half height is 0, so this forces the radius to be worked out even if the field of
    // view is the same as at the last call.
    _lastHalfHeight = 0.0f;
    UpdateProjectedRadius();
}
void MapScreenSpaceUI::UpdateProjectedRadius() {
    const float halfHeight = _cameraController->MapCamera()->HalfHeight();
    if (halfHeight == _lastHalfHeight)
        return;
    _lastHalfHeight = halfHeight;
    // Radius over tangent length is the slope at which the rim is seen. With 3 / 4, a half height
    // of 1.5 and a canvas 600 high, the rim lies 0.75 / 1.5 * 300 = 150 from the middle.
    _projectedRadius = _globeRadius / _distanceToSphereHorizon / halfHeight * _canvasRect->Size().y * 0.5f;
}

CityButton& MapScreenSpaceUI::AddCityButton(std::shared_ptr<Meta::MapCity> mapCity,
                                            Engine::Ref<Engine::Transform> worldAnchor) {
    CityButton& button = Engine::Copy(*_cityButton, _cityButtonRoot.Get());
    // The id has to be read before the next line moves the pointer away.
    button.SetName(mapCity->ID());
    button.SetData(std::move(mapCity), std::move(worldAnchor));
    _cityButtons.emplace_back(button);
    return button;
}
void MapScreenSpaceUI::SortButtons() {
    // Sorted by falling height, so the northernmost gets index 0. MapInteraction walks the buttons
    // backwards to find the topmost. Call this after the last button is added; each one needs its
    // Target here.
    std::ranges::stable_sort(_cityButtons, std::greater(),
                             [](const Engine::Ref<CityButton>& each) { return each->Target->Position().y; });
    for (int i = 0; i < std::ssize(_cityButtons); ++i)
        _cityButtons[i]->GetTransform().SetSiblingIndex(i);
}
void MapScreenSpaceUI::Refresh() {
    for (const auto& button : _cityButtons)
        button->Refresh();
}
void MapScreenSpaceUI::RenewCities() {
    // The buttons hold their own pointers to cities, which are swapped by id. A city that the
    // manager no longer knows keeps its old object, so City doesn't become null.
    for (const auto& button : _cityButtons)
        if (auto city = Meta::AppManagers::Cities().GetCity(button->City->ID()))
            button->City = std::move(city);
    Refresh();
}
void MapScreenSpaceUI::SetCitySelected(const std::string& cityId) {
    // An id that no button has dims them all. ResetButtons undoes this.
    for (const auto& button : _cityButtons)
        button->SetAlpha(button->City->ID() == cityId ? 1.0f : _mapConfig->CityModeUnselectedButtonAlpha);
}
void MapScreenSpaceUI::ResetButtons() {
    for (const auto& button : _cityButtons)
        button->SetAlpha(1.0f);
}

void MapScreenSpaceUI::OnLateUpdate() {
    // Before Initialize has run there is no camera, and so nothing to place.
    if (!_cameraController || !_cameraController->MapCamera())
        return;
    UpdateProjectedRadius();
    const Engine::Camera& camera = *_cameraController->MapCamera();
    for (const auto& button : _cityButtons) {
        if (!button->Target)
            continue;
        const Vec3 target = button->Target->Position();
        const Vec3 way = target - camera.GetTransform().Position();
        Vec2 place = CanvasPlaceOf(target, camera, *_canvasRect);
        // Compared as squares, which saves a root for each button.
        if (Dot(way, way) >= _squaredVisibleDepth) {
            // Stretches the direction to the city until it reaches the rim: (30, 40) has length
            // 50, so with a radius of 150 it becomes (90, 120). The lower bound avoids dividing by
            // zero for a city exactly behind the middle.
            const float length = std::max(Length(place), 0.001f);
            place = CanvasPlaceOf(_globeCenter, camera, *_canvasRect) + place * (_projectedRadius / length);
        }
        Engine::RectTransform& rectangle = *button->GetTransform().Rectangle();
        rectangle.SetAnchoredPosition({place.x, place.y, 0.0f});
        // The curve is read at 0 in the middle of the canvas and at 1 at the rim, so a button 75
        // out of 150 away takes its value at 0.5.
        const float scale =
            _scaleCurve.Evaluate(Engine::InverseLerp(0.0f, _projectedRadius, Length(place))) * _defaultScale;
        rectangle.GetTransform().SetLocalScale(Engine::One * scale);
    }
}

void Describe(Engine::TypeBuilder<MapScreenSpaceUI>& type) {
    using Self = MapScreenSpaceUI;
    type.Base<Engine::Component>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_radiusOffset>()
        .Field<&Self::_visibleDepth>()
        .Field<&Self::_scaleCurve>()
        .Field<&Self::_defaultScale>()
        .Field<&Self::_cityButtonRoot>()
        .Field<&Self::_cityButton>();
}
static const Engine::Described<MapScreenSpaceUI> mapScreenSpaceUIDescription;

}  // namespace QARVO::Dunrail
