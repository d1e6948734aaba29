/*
 * Keeps track of whether a camera config is wanted, and gives camera modifiers their common
 * arithmetic for place and height. A wrapper reports each change of its state through
 * StateChanged, and the event variant turns two channels into such changes. The modifier helpers
 * read the config last passed to SetConfig, so that call has to come first.
 */
#include "Presentation/Camera/CameraConfig.h"

#include "Engine/Screen.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

void CameraConfigWrapper::SetIsActive(bool isActive) {
    // Repeated requests stay silent, so listeners hear real changes only.
    if (_isActive == isActive)
        return;
    // Set before the signal, because listeners ask IsActive while they handle it.
    _isActive = isActive;
    StateChanged.Raise(_config);
}

void CameraConfigEventWrapper::Initialize() {
    SetIsActive(false);
    _on = Common::Subscribe(_onEvent, {this, &CameraConfigEventWrapper::SwitchOn});
    _off = Common::Subscribe(_offEvent, {this, &CameraConfigEventWrapper::SwitchOff});
}
// Leaves the active flag as it is; the next Initialize clears it.
void CameraConfigEventWrapper::Uninitialize() {
    _on.End();
    _off.End();
}

Engine::Vec3 CameraModifier::OffsetPosition(const CameraContext& context) const {
    // The narrower the picture, the closer the camera keeps beside the runner: else it cuts off his arms and coins.
    constexpr float usual = 9.0f / 16.0f;
    Engine::Vec3 bias = _config->OffsetBias();
    // At an aspect of 0.45, which is 0.8 of the usual, a bias of 0.5 becomes 1 - 0.5 * 0.8 = 0.6.
    // A bias of 1 stays 1, and wider pictures change nothing.
    bias.x = 1.0f - (1.0f - bias.x) * std::min(Engine::Screen::Aspect() / usual, 1.0f);
    return Scaled(context.Anchor->Position() + _config->Offset(), bias);
}
Engine::Vec3 CameraModifier::ClampPosition(const CameraContext& context, Engine::Vec3 position) const {
    const float usual = context.Anchor->Position().y + _config->Offset().y * _config->OffsetBias().y;
    // With a usual height of 6, y ends up between -19 and 6.
    position.y = std::min(std::max(position.y, usual + FrameCapYMin), usual + FrameCapYMax);
    return position;
}

void Describe(Engine::TypeBuilder<CameraConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&CameraConfig::_priority>()
        .Field<&CameraConfig::_speed>()
        .Field<&CameraConfig::_offset>()
        .Field<&CameraConfig::_offsetBias>()
        .Field<&CameraConfig::_fieldOfView>()
        .Field<&CameraConfig::_applyInstantly>()
        .Field<&CameraConfig::_modifiers>();
}
void Describe(Engine::TypeBuilder<CameraConfigWrapper>& type) { type.Field<&CameraConfigWrapper::_config>(); }
void Describe(Engine::TypeBuilder<CameraConfigEventWrapper>& type) {
    type.Base<CameraConfigWrapper>()
        .Field<&CameraConfigEventWrapper::_onEvent>()
        .Field<&CameraConfigEventWrapper::_offEvent>();
}
// The modifier's config is not listed, since it is handed over at run time.
void Describe(Engine::TypeBuilder<CameraModifier>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<CameraConfig> cameraConfig;
static const Engine::Described<CameraConfigWrapper> cameraConfigWrapper;
static const Engine::Described<CameraConfigEventWrapper> cameraConfigEventWrapper;
static const Engine::Described<CameraModifier> cameraModifier;

}  // namespace QARVO::Dunrail
