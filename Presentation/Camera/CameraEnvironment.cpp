#include "Presentation/Camera/CameraEnvironment.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "Presentation/Camera/CameraController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

bool CameraEnvironmentModifier::Apply(CameraContext& context) {
    for (const auto& environment : _environments)
        if (environment && environment->Apply(context))
            return true;
    return false;
}
void CameraEnvironmentModifier::Register(ICameraEnvironment& environment) {
    Common::AddOnce(_environments, environment);
}
void CameraEnvironmentModifier::Unregister(const ICameraEnvironment& environment) {
    std::erase_if(_environments, [&](const auto& each) { return !each || each.Get() == &environment; });
}

void CameraEnvironment::OnCreated() { FindRunner(); }
void CameraEnvironment::FindRunner() {
    const auto system = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>();
    if (!system)
        return;
    if (const auto runner = system->MainCharacter())
        _characterMotor = runner->Motor();
    if (const auto camera = system->MainCamera())
        _environmentModifier = camera->EnvironmentModifier();
}
void CameraEnvironment::OnCharacterEnter(Engine::Ref<CharacterMotor> /*motor*/) {
    if (!_characterMotor || !_environmentModifier)
        FindRunner();  // pieces of track are made before the runner
    if (_characterMotor && _environmentModifier)
        _environmentModifier->Register(*this);
}
void CameraEnvironment::OnCharacterExit(Engine::Ref<CharacterMotor> /*motor*/) { OnDisabled(); }
void CameraEnvironment::OnDisabled() {
    if (_environmentModifier)
        _environmentModifier->Unregister(*this);
}

// The volume is read anew each time: the world may have moved back since the runner came in.
std::optional<float> CameraEnvironment::Progress() const {
    const Engine::Bounds volume = _collider->GetBounds();
    const float depth = volume.Size().z;
    const float progress = (_characterMotor->WorldBodyCenterPosition().z - volume.min.z) / depth;
    if (depth <= 0.0f || progress < 0.0f || progress > 1.0f)
        return std::nullopt;
    return progress;
}
float CameraEnvironment::ClampHeight(float y) const {
    const Engine::Bounds volume = _collider->GetBounds();
    return std::min(std::max(y, volume.min.y), volume.Size().y);
}

bool TunnelController::Apply(CameraContext& context) {
    if (!Progress())
        return false;
    context.Position.y = ClampHeight(context.Position.y);
    return true;
}
bool GateController::Apply(CameraContext& context) {
    const std::optional<float> progress = Progress();
    if (!progress)
        return false;
    const float lift = _cameraOffset.Evaluate(*progress);
    context.Position.y = ClampHeight(context.Position.y + lift);
    context.FocusOffset.y -= lift;
    return true;
}

void Describe(Engine::TypeBuilder<CameraEnvironmentModifier>& type) { type.Base<CameraModifier>(); }
void Describe(Engine::TypeBuilder<CameraEnvironment>& type) {
    type.Base<Engine::Component>()
        .Field<&CameraEnvironment::_collider>()
        .Operation("OnCharacterEnter", &CameraEnvironment::OnCharacterEnter)
        .Operation("OnCharacterExit", &CameraEnvironment::OnCharacterExit);
}
void Describe(Engine::TypeBuilder<TunnelController>& type) { type.Base<CameraEnvironment>(); }
void Describe(Engine::TypeBuilder<GateController>& type) {
    type.Base<CameraEnvironment>().Field<&GateController::_cameraOffset>();
}
static const Engine::Described<CameraEnvironmentModifier> modifier;
static const Engine::Described<CameraEnvironment> environment;
static const Engine::Described<TunnelController> tunnel;
static const Engine::Described<GateController> gate;

}  // namespace QARVO::Dunrail
