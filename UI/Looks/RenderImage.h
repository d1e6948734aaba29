#pragma once

#include "Engine/Rendering/CommandList.h"
#include "Engine/Ui/Graphic.h"

namespace Engine {
class Camera;
class SceneObject;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Shows a model on a screen: a camera draws it into a texture of the image's own.
class RenderImage : public Engine::Graphic {
public:
    const Engine::Ref<Engine::Camera>& Camera() const { return _camera; }
    void SetCamera(Engine::Ref<Engine::Camera> camera);
    const Engine::Ref<Engine::SceneObject>& Target() const { return _target; }
    void SetTarget(Engine::Ref<Engine::SceneObject> target);
    void SetRenderOneFrame(bool renderOneFrame);  // a still picture costs nothing afterwards
    void SetDirty();                              // the model has changed

    struct Size {
        int width = 0;
        int height = 0;
        friend bool operator==(Size, Size) = default;
    };
    Size Resolution() const;  // powers of two, at most 512

    Engine::Ref<Engine::Texture> MainTexture() override { return _renderTexture; }
    void BuildMesh(Engine::MeshBuilder& mesh) override;
    void UpdateMaterial() override;

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnRemoved() override;
    virtual void OnInnerDestroy() {}

private:
    friend void Describe(Engine::TypeBuilder<RenderImage>& type);
    void MakeTexture(Size size);
    void Record(Size size);
    void AttachCommands();
    void DetachCommands();

    // Set in content.
    Engine::Ref<Engine::Camera> _camera;       // none: the main one
    Engine::Ref<Engine::SceneObject> _target;  // whose renderers are drawn, with all below it
    bool _setDirtyWhenEnabled = true;
    Engine::Vec2 _forceResolution;  // a smaller texture; 0: as the image needs it
    bool _renderOneFrame = false;

    Engine::Ref<Engine::Texture> _renderTexture;
    Engine::CommandList _commandBuffer;
    bool _hasBuffer = false;  // the camera has the commands
};
void Describe(Engine::TypeBuilder<RenderImage>& type);

}  // namespace QARVO::Dunrail
