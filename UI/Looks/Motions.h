#pragma once

#include "Engine/Component.h"

namespace Engine {
class Image;
class Material;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Turns slowly, as rays behind a prize do.
class UIRotate final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<UIRotate>& type);
    float _degreesPerSecond = 50.0f;
};

/// Lets a clip move the shine over a picture: its material reads how far it has come. Nothing uses it yet.
class UIShineMaterialModifier final : public Engine::Component {
public:
    Engine::Ref<Engine::Material> Material;  // none: that of the image
    Engine::Ref<Engine::Image> Image;        // none: that of its own object

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<UIShineMaterialModifier>& type);
    float _progress = 0.0f;
    float _prevProgress = 0.0f;
};

}  // namespace QARVO::Dunrail
