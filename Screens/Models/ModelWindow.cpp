/*
 * Fits 3D models into the rectangles of a canvas and sets up the cameras that see them.
 * ModelWindow scales and turns its stand, and ModelCamera keeps the distance at which a canvas
 * unit equals a world unit, so the scale of a window holds without a camera of its own. RenderLens
 * works apart from them, with a layer of its own.
 */
#include "Screens/Models/ModelWindow.h"

#include "Engine/Layers.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/RectTransform.h"

#include <cmath>

namespace QARVO::Dunrail {

using Engine::Quat;

void ModelWindow::Arrange() {
    constexpr float ground = 1.4f;     // above the lower edge, units of the world
    constexpr float towardsUs = 9.0f;  // degrees: so one sees on what he stands
    const Engine::Rect box = GetTransform().Rectangle()->OwnRect();
    // The shorter side decides, so nothing is cut off: 620 by 800 with a height of 12.4 gives 50
    // canvas units for each unit of the model.
    const float scale = std::min(box.Size().x, box.Size().y) / _height;
    const Engine::Vec2 middle = box.Center();
    // In a square of 620 the feet stand at (1.4 - 6.2) * 50 = -240 from the middle, which is 70
    // above the lower edge.
    const float foot = _isInMiddle ? middle.y : middle.y + (ground - _height * 0.5f) * scale;
    _stand->SetLocalPosition({middle.x, foot, 0.0f});
    // The right factor acts first: he is turned to face the camera, then tilted about the window's
    // own level axis, whatever _turn is.
    _stand->SetLocalRotation(Quat::FromEuler({-towardsUs, 0.0f, 0.0f}) * Quat::FromEuler({0.0f, 180.0f + _turn, 0.0f}));
    _stand->SetLocalScale({scale, scale, scale});
    _stand->Object().SetTreeLayer(Engine::LayerIndex("3DUI"));  // outfits bring their parts later
}

void ModelCamera::Place() {
    constexpr float deepest = 1500.0f;  // model, before and behind the canvas; depth is stored in few steps
    const Engine::Ref<Engine::Camera> camera = Object().Find<Engine::Camera>();
    const float height = Engine::Screen::Size().y / Engine::Canvas::ScaleFactor();
    // A canvas 1000 units high and a view of 30 degrees give 500 / tan(15) = about 1866, with
    // planes at 366 and 3366. The distance must exceed 1500, or the near plane is not in front of
    // the camera.
    const float distance = height * 0.5f / std::tan(camera->FieldOfView() * 0.5f * Engine::ToRadians);
    GetTransform().SetLocalPosition({0.0f, 0.0f, -distance});
    camera->SetNearPlane(distance - deepest);
    camera->SetFarPlane(distance + deepest);
}

void RenderLens::OnCreated() {
    Object().Find<Engine::Camera>()->SetLayers(0);
    _models->SetLocalPosition({0.0f, -_height, _distance});
    _models->SetLocalRotation(Quat::FromEuler({0.0f, 180.0f, 0.0f}));
    // Sets the layer at once, without waiting for the first late update.
    OnLateUpdate();
}
void RenderLens::OnLateUpdate() {
    _models->Object().SetTreeLayer(Engine::LayerIndex("3DUIOrtho"));  // screens hang theirs in, and outfits grow
}

void Describe(Engine::TypeBuilder<ModelWindow>& type) {
    type.Base<Engine::Component>()
        .Field("height", &ModelWindow::_height)
        .Field("isInMiddle", &ModelWindow::_isInMiddle)
        .Field("turn", &ModelWindow::_turn)
        .Field("stand", &ModelWindow::_stand);
}
static void Describe(Engine::TypeBuilder<ModelCamera>& type) { type.Base<Engine::Component>(); }
void Describe(Engine::TypeBuilder<RenderLens>& type) {
    type.Base<Engine::Component>()
        .Field("distance", &RenderLens::_distance)
        .Field("height", &RenderLens::_height)
        .Field("models", &RenderLens::_models);
}
static const Engine::Described<ModelWindow> modelWindowDescription;
static const Engine::Described<ModelCamera> modelCameraDescription;
static const Engine::Described<RenderLens> renderLensDescription;

}  // namespace QARVO::Dunrail
