/*
 * Keeps the Rendering part of the current world pointed at the light that was enabled last, and
 * stores colours unscaled, to be multiplied by their strengths on reading.
 */
#include "Engine/Rendering/DirectionalLight.h"

#include "Engine/Rendering/Rendering.h"
#include "Engine/World.h"

namespace Engine {

void DirectionalLight::OnEnabled() { World::Current().Part<Rendering>()._light = *this; }

void DirectionalLight::OnDisabled() {
    Ref<DirectionalLight>& shining = World::Current().Part<Rendering>()._light;
    if (shining == Ref<DirectionalLight>(*this))  // the next one may have come before this one goes
        shining = {};
}

// Both strengths go to 1, so that the getters return exactly the colours given here. Left at 0.6,
// a sun of 1.0 would come out as 0.6.
void DirectionalLight::Shine(Color sun, Color above, Color below) {
    _color = sun;
    _above = above;
    _below = below;
    _strength = _ambientStrength = 1.0f;
}

void Describe(TypeBuilder<DirectionalLight>& type) {
    type.Base<Component>()
        .Field("color", &DirectionalLight::_color)
        .Field("strength", &DirectionalLight::_strength)
        .Field("above", &DirectionalLight::_above)
        .Field("below", &DirectionalLight::_below)
        .Field("ambientStrength", &DirectionalLight::_ambientStrength);
}
static const Described<DirectionalLight> directionalLight;

}  // namespace Engine
