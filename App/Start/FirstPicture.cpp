/*
 * Draws the loading picture afresh on each update: page, title, then a bar filled as far as the
 * current view's context says. OnCreated gives the pen its camera, which the drawing needs. The
 * dropdown event switches the object off, whichever value it brings.
 */
#include "App/Start/FirstPicture.h"

#include "App/Start/BootstrapItemStateInfoAsync.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

void FirstPicture::OnCreated() {
    _pen.Load(*this, _camera);
    _dropdownAllowedEvent->AddListener({this, [this](bool) { Object().SetActive(false); }});
}

void FirstPicture::OnUpdate() {
    const auto& context = UIManager::Instance()->NavigationManager().CurrentViewContext();
    const auto bar = context ? context->TryGet<BootstrapItemStateInfoAsync>() : nullptr;
    _pen.Begin();
    // Without a context the bar is drawn empty; a context that carries no progress draws nothing,
    // though Begin and End still run.
    if (bar || !context)  // another view, such as a question to the player, must not be hidden
        Draw(bar ? bar->Progress : 0.0f);
    _pen.End();
}
void FirstPicture::Draw(float progress) {
    // Half the bar's width is 80% of the right edge, but at most 40: an edge at 30 gives 24, one
    // at 80 gives 40.
    const float right = _pen.Right(), side = std::min(right * 0.8f, 40.0f);
    _pen.Fill({{-right, -50}, {right, 50}}, _page, 3.0f);
    _pen.Write("DUNRAIL", _pen.Measure("DUNRAIL", {0, 8}, 12), _bright, _dark);
    _pen.Fill({{-side, -32}, {side, -28}}, _ground, 1.0f);
    // A start that has begun shows at least 5%: with a side of 40, progress 0.01 fills 4 of the 80
    // units. At 0 the bare ground stays.
    if (progress > 0.0f)
        _pen.Fill({{-side, -32}, {-side + 2.0f * side * std::max(progress, 0.05f), -28}}, _bar, 0.5f);
}

void Describe(Engine::TypeBuilder<FirstPicture>& type) {
    type.Base<Engine::Component>()
        .Field("_camera", &FirstPicture::_camera)
        .Field("_page", &FirstPicture::_page)
        .Field("_bright", &FirstPicture::_bright)
        .Field("_dark", &FirstPicture::_dark)
        .Field("_ground", &FirstPicture::_ground)
        .Field("_bar", &FirstPicture::_bar)
        .Field("_dropdownAllowedEvent", &FirstPicture::_dropdownAllowedEvent);
}
static const Engine::Described<FirstPicture> firstPicture;

}  // namespace QARVO::Dunrail
