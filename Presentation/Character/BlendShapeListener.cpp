/*
 * Copies single components of a controller's transform into the blend shape weights of a skinned
 * mesh on every update. OnCreated looks for the renderer and AssignController brings the
 * transform; until both and a mesh are there, updates do nothing.
 */
#include "Presentation/Character/BlendShapeListener.h"

#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

#include <cmath>

namespace QARVO::Dunrail {

void BlendShapeListener::OnCreated() { _renderer = Object().Find<Engine::SkinnedMeshRenderer>(); }

void BlendShapeListener::SetBlendShapeEnabled(int index, bool enabled) {
    // One shape may have several connections, and all of them are switched. A disabled one is no
    // longer written, so the mesh keeps its last weight.
    for (BlendShapeConnection& connection : _connections)
        if (connection.TargetIndex == index)
            connection.Disabled = !enabled;
}

void BlendShapeListener::OnUpdate() {
    if (!_blendShapeController || !_renderer || !_renderer->GetMesh())
        return;
    const int count = _renderer->GetMesh()->BlendShapeCount();
    for (const BlendShapeConnection& connection : _connections)
        if (!connection.Disabled && connection.TargetIndex < count)
            _renderer->SetBlendShapeWeight(connection.TargetIndex,
                                           GetAdjustedValue(GetParameterValue(connection.Source)));
}

float BlendShapeListener::GetParameterValue(BlendShapeControlParameter parameter) const {
    // Depends on the order of the enum: the index divided by 3 picks position, rotation or scale,
    // and the remainder picks the axis. Rotation_Y is 4, which gives row 1, component 1.
    const int index = static_cast<int>(parameter);
    if (index < 0 || index > 8)
        return 0.0f;
    const Engine::Quat rotation = _blendShapeController->LocalRotation();
    const Engine::Vec3 values[] = {_blendShapeController->LocalPosition(),
                                   {rotation.x, rotation.y, rotation.z},
                                   _blendShapeController->LocalScale()};
    return values[index / 3][index % 3];
}
float BlendShapeListener::GetAdjustedValue(float value) const {
    // With adjustment, -0.25 becomes 25 and 1.7 is cut to 100; without it the value passes
    // unchanged.
    return _adjustBlendShapes ? Engine::Clamp01(std::abs(value)) * 100.0f : value;
}

void Describe(Engine::TypeBuilder<BlendShapeListener::BlendShapeConnection>& type) {
    type.Field<&BlendShapeListener::BlendShapeConnection::Source>()
        .Field<&BlendShapeListener::BlendShapeConnection::TargetIndex>();
}
void Describe(Engine::TypeBuilder<BlendShapeListener>& type) {
    type.Base<Engine::Component>()
        .Field<&BlendShapeListener::_connections>()
        .Field<&BlendShapeListener::_adjustBlendShapes>();
}
static const Engine::Described<BlendShapeListener::BlendShapeConnection> connection;
static const Engine::Described<BlendShapeListener> listener;

}  // namespace QARVO::Dunrail
