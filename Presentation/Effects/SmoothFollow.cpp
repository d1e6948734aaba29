/*
 * Moves an object after a target, axis by axis, and separately switches renderers by their
 * distance from a place. SmoothFollow works from whatever Target holds at each update and stands
 * still while it is empty, so other code steers it just by setting that field. OcclusionPlane
 * gathers its renderers once, at the end of its first frame, and then tests each of them in every
 * update.
 */
#include "Presentation/Effects/SmoothFollow.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

using Engine::Vec3;

// A default target replaces any Target that was set before creation.
void SmoothFollow::OnCreated() {
    _baseRotation = GetTransform().LocalEulerAngles();
    if (_defaultTarget)
        Target = _defaultTarget;
}
// Takes over the target's position and angles on all axes, whatever the toggles say and without
// the offset.
void SmoothFollow::FastForward() {
    if (!Target)
        return;
    GetTransform().SetPosition(Target->Position());
    GetTransform().SetLocalEulerAngles(Target->LocalEulerAngles());
}

void SmoothFollow::OnUpdate() {
    if (!Target)
        return;
    const float seconds = Engine::Time::Delta();
    // The arrays let the loops below pick the toggle for x, y and z by index.
    const Common::ToggleFloat* const position[] = {&_smoothPosX, &_smoothPosY, &_smoothPosZ};
    const Common::ToggleFloat* const rotation[] = {&_smoothRotX, &_smoothRotY, &_smoothRotZ};

    const Vec3 from = GetTransform().Position();
    Vec3 to = Target->Position();
    // An axis whose toggle is off keeps the target's own coordinate, without the offset: a target
    // at height 4 puts the object at 4.
    for (int axis = 0; axis < 3; ++axis)
        if (position[axis]->On)
            to[axis] = Engine::SmoothDamp(from[axis], to[axis], _posSmoothVelocity, position[axis]->Value, seconds) +
                       _positionOffset[axis];
    GetTransform().SetPosition(to);

    const Vec3 wanted = Target->LocalEulerAngles();
    // Here an axis that is off keeps its angle from creation instead of taking the target's,
    // unlike the positions above.
    Vec3 angles = _baseRotation;
    for (int axis = 0; axis < 3; ++axis)
        if (rotation[axis]->On)
            angles[axis] = Engine::SmoothDampAngle(_baseRotation[axis], wanted[axis], _rotSmoothVelocity,
                                                   rotation[axis]->Value, seconds);
    // All three angles are written afresh, which also wipes out the sway that
    // PogostickEffectsController added to them.
    GetTransform().SetLocalEulerAngles(angles);
}

/// Only what is active by the end of the first frame is looked after.
static Engine::Routine Collect(std::vector<Engine::Ref<Engine::Transform>> roots,
                               std::vector<Engine::Ref<Engine::Renderer>>& into) {
    // The roots are passed by value so that the coroutine has its own copy across this wait. The
    // result list is a reference to the component's member, so the component must still exist when
    // the wait ends.
    co_await Engine::EndOfFrame();
    for (const auto& root : roots)
        if (root && root->Object().IsActiveInTree())
            for (const auto& renderer : root->Object().FindAll<Engine::Renderer>(Engine::Scope::ActiveTree))
                into.push_back(renderer);
}
// Until the routine has run the list is empty, and OnUpdate has nothing to switch.
void OcclusionPlane::OnReady() { Engine::Start(*this, Collect(_elementRoots, _affectedRenderers)); }

void OcclusionPlane::OnUpdate() {
    for (const auto& renderer : _affectedRenderers)
        if (renderer)
            renderer->SetEnabled(IsVisible(*renderer));
}
bool OcclusionPlane::IsVisible(const Engine::Renderer& renderer) const {
    const Vec3 place = _useMeshCenter ? renderer.GetBounds().Center() : renderer.GetTransform().Position();
    const float beyond = Engine::Distance(GetTransform().Position(), place) - _distance;
    const float reach = _showWhenPositive ? -beyond : beyond;
    // The renderer's enabled state chooses the threshold. With a distance of 1, an enter threshold
    // of 0.5 and an exit threshold of 0.2, a hidden one appears beyond 1.5 and a shown one stays
    // until it is nearer than 1.2. Keep the enter threshold at or above the exit threshold, or
    // renderers between the two flicker.
    return renderer.IsEnabled() ? reach >= _exitThreshold : reach > _enterThreshold;
}

// Target is not listed, as code sets it; content gives _defaultTarget, which may be left empty.
void Describe(Engine::TypeBuilder<SmoothFollow>& type) {
    type.Base<Engine::Component>()
        .Field<&SmoothFollow::_defaultTarget>(Engine::MayBeNone())
        .Field<&SmoothFollow::_smoothPosX>()
        .Field<&SmoothFollow::_smoothPosY>()
        .Field<&SmoothFollow::_smoothPosZ>()
        .Field<&SmoothFollow::_positionOffset>()
        .Field<&SmoothFollow::_smoothRotX>()
        .Field<&SmoothFollow::_smoothRotY>()
        .Field<&SmoothFollow::_smoothRotZ>();
}
void Describe(Engine::TypeBuilder<OcclusionPlane>& type) {
    type.Base<Engine::Component>()
        .Field<&OcclusionPlane::_distance>()
        .Field<&OcclusionPlane::_showWhenPositive>()
        .Field<&OcclusionPlane::_useMeshCenter>()
        .Field<&OcclusionPlane::_enterThreshold>()
        .Field<&OcclusionPlane::_exitThreshold>()
        .Field<&OcclusionPlane::_elementRoots>();
}
static const Engine::Described<SmoothFollow> smoothFollow;
static const Engine::Described<OcclusionPlane> occlusionPlane;

}  // namespace QARVO::Dunrail
