/*
 * Slides the direct children sideways and wraps them round at the right end.
 */
#include "Presentation/Theme/SkyDrift.h"

#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void SkyDrift::OnUpdate() {
    for (int i = 0; i < GetTransform().ChildCount(); ++i) {
        Engine::Transform& cloud = GetTransform().Child(i);
        Engine::Vec3 place = cloud.LocalPosition();
        place.x += _speed * Engine::Time::Delta();
        // Takes off the full width and so keeps the overshoot: with a reach of 950, 951 becomes
        // -949, and the gaps between clouds stay.
        if (place.x > _reach)
            place.x -= 2.0f * _reach;
        cloud.SetLocalPosition(place);
    }
}

void Describe(Engine::TypeBuilder<SkyDrift>& type) {
    type.Base<Engine::Component>().Field<&SkyDrift::_speed>().Field<&SkyDrift::_reach>();
}
static const Engine::Described<SkyDrift> skyDrift;

}  // namespace QARVO::Dunrail
