#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {

/// The sun: light along the z of its object, and what sky and ground give back of it.
class DirectionalLight final : public Component {
public:
    void Shine(Color sun, Color above, Color below);  // from now on, whatever content said
    Color Sun() const { return _color * _strength; }
    Color Above() const { return _above * _ambientStrength; }
    Color Below() const { return _below * _ambientStrength; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<DirectionalLight>& type);

    // Set in content.
    Color _color;
    float _strength = 0.6f;
    Color _above;  // falls on what faces upwards
    Color _below;
    float _ambientStrength = 0.6f;
};

}  // namespace Engine
