/*
 * Shows a scene object inside the UI by drawing it into a texture through a camera. UpdateMaterial
 * makes the texture, records the draw commands and attaches them to the camera; BuildMesh lays the
 * quad and notices when the size no longer fits. Changes to the target or the mode go through
 * SetDirty, which detaches the commands and asks for another UpdateMaterial. _hasBuffer keeps
 * attaching and detaching in pairs.
 */
#include "UI/Looks/RenderImage.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/World.h"
#include "Foundation/Math/MathUtils.h"

namespace QARVO::Dunrail {

void RenderImage::SetCamera(Engine::Ref<Engine::Camera> camera) {
    if (camera == _camera)
        return;
    // Must come before the new camera is stored, because DetachCommands works on _camera and would
    // otherwise leave the buffer on the old one.
    DetachCommands();
    _camera = std::move(camera);
    AttachCommands();
}
void RenderImage::SetTarget(Engine::Ref<Engine::SceneObject> target) {
    _target = std::move(target);
    SetDirty();
}
void RenderImage::SetRenderOneFrame(bool renderOneFrame) {
    _renderOneFrame = renderOneFrame;
    SetDirty();
}
void RenderImage::SetDirty() {
    // Taken off until UpdateMaterial has recorded it anew and attaches it again.
    DetachCommands();
    // A single frame needs a camera that runs, so it is switched on even if it was left off.
    if (_renderOneFrame && _camera)
        _camera->SetEnabled(true);
    MarkMaterialDirty();
}

RenderImage::Size RenderImage::Resolution() const {
    constexpr int largest = 512;
    const Engine::Vec2 size = OwnRect().Size();
    // Both sides must be positive for the limit to count; one alone is ignored.
    const bool isForced = _forceResolution.x > 0.0f && _forceResolution.y > 0.0f;
    const auto fitting = [&](float wanted, float forced) {
        // The forced size only limits: an element 100 wide with 256 forced stays at 100 before
        // rounding, while one 2000 wide with 1024 forced goes on with 1024 and ends at 512 through
        // the cap below.
        const int length = static_cast<int>(isForced ? std::min(wanted, forced) : wanted);
        return std::min(Common::MathUtils::NearestPowerOf2(length), largest);
    };
    return {fitting(size.x, _forceResolution.x), fitting(size.y, _forceResolution.y)};
}

void RenderImage::BuildMesh(Engine::MeshBuilder& mesh) {
    mesh.AddQuad(OwnRect(), {{0.0f, 0.0f}, {1.0f, 1.0f}}, GetColor());
    // Compares the rounded sizes, so a small resize that leads to the same resolution keeps the
    // texture.
    if (_renderTexture && Size{_renderTexture->Width(), _renderTexture->Height()} != Resolution())
        SetDirty();  // it has another size now
}

void RenderImage::UpdateMaterial() {
    if (!_camera)
        _camera = Engine::Camera::Main();
    // The texture has to exist before Record, which names it as the target of the commands.
    if (_target && _camera)
        MakeTexture(Resolution());
    Record(Resolution());
    AttachCommands();
    Graphic::UpdateMaterial();
}
void RenderImage::MakeTexture(Size size) {
    if (_renderTexture && Size{_renderTexture->Width(), _renderTexture->Height()} != size)
        Engine::Destroy(_renderTexture);
    // A texture of the right size is used again. After a change of size, this test relies on
    // Destroy having left the reference empty.
    if (_renderTexture)
        return;
    _renderTexture = Engine::World::Current().CreateData<Engine::Texture>(Name());
    _renderTexture->SetTarget(size.width, size.height);
}

void RenderImage::Record(Size size) {
    // Cleared before the checks, so that without a target or camera no old commands remain.
    _commandBuffer.Clear();
    if (!_target || !_camera)
        return;
    _commandBuffer.SetTarget(_renderTexture);
    if (size.width > 0 && size.height > 0) {
        // The texture's pixels are squares, whatever the camera's own picture is like.
        Engine::Mat4 projection = _camera->Projection();
        // For a texture of 256 by 128 the horizontal scale becomes half the vertical one, so the
        // object isn't stretched. The check above keeps a zero width out of the division.
        projection.m[0][0] = projection.m[1][1] * static_cast<float>(size.height) / static_cast<float>(size.width);
        _commandBuffer.SetProjection(projection);
    }
    _target->Search(Engine::Scope::ActiveTree, [this](Engine::Component& component) {
        if (auto* const renderer = Engine::As<Engine::Renderer>(component))
            _commandBuffer.Draw(*renderer);
        return false;
    });
}

void RenderImage::AttachCommands() {
    // Does nothing when already attached, so callers needn't check, and the buffer is never
    // attached twice.
    if (_hasBuffer || !_camera || !IsOn())
        return;
    _camera->Attach(_commandBuffer);
    _hasBuffer = true;
}
void RenderImage::DetachCommands() {
    // The mark is cleared even if the camera is gone, so a later camera can get the buffer.
    if (std::exchange(_hasBuffer, false) && _camera)
        _camera->Detach(_commandBuffer);
}

void RenderImage::OnEnabled() {
    Graphic::OnEnabled();
    AttachCommands();
    if (_setDirtyWhenEnabled)
        SetDirty();
}
void RenderImage::OnUpdate() {
    // Once the single frame is drawn, the texture keeps the picture and the commands needn't run
    // again.
    if (_renderOneFrame && _commandBuffer.WasDrawn())
        DetachCommands();
}
void RenderImage::OnDisabled() {
    Graphic::OnDisabled();
    // Detached before the texture goes, since the commands draw into it.
    DetachCommands();
    Engine::Destroy(_renderTexture);
}
void RenderImage::OnRemoved() {
    DetachCommands();
    _commandBuffer.Clear();
    OnInnerDestroy();
}

void Describe(Engine::TypeBuilder<RenderImage>& type) {
    using Engine::MayBeNone;
    type.Base<Engine::Graphic>()
        .Field<&RenderImage::_camera>(MayBeNone())
        .Field<&RenderImage::_target>(MayBeNone())
        .Field<&RenderImage::_setDirtyWhenEnabled>()
        .Field<&RenderImage::_forceResolution>()
        .Field<&RenderImage::_renderOneFrame>();
}
static const Engine::Described<RenderImage> renderImage;

}  // namespace QARVO::Dunrail
