#include "Presentation/Camera/CameraEnvironment.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

bool CameraEnvironmentModifier::Apply(CameraContext& context) {
    for (const auto& environment : _environments)
        if (environment && environment->Apply(context))
            return true;
    return false;
}
void CameraEnvironmentModifier::Register(ICameraEnvironment& environment) {
    const Engine::Ref<ICameraEnvironment> entry(environment);
    if (std::find(_environments.begin(), _environments.end(), entry) == _environments.end())
        _environments.push_back(entry);
}
void CameraEnvironmentModifier::Unregister(const ICameraEnvironment& environment) {
    std::erase_if(_environments, [&](const auto& each) { return !each || each.Get() == &environment; });
}

void Describe(Engine::TypeBuilder<CameraEnvironmentModifier>& type) { type.Base<CameraModifier>(); }
static const Engine::Described<CameraEnvironmentModifier> modifier;

}  // namespace QARVO::Dunrail
