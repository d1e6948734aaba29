#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Routine.h"

#include <memory>
#include <string>

namespace Engine {
class Camera;
class RawImage;
class Texture;
}  // namespace Engine
namespace QARVO::Core::Storage {
class FileStorage;
}

namespace QARVO::Dunrail {

class AnimPreviewerPlayer;

/// Writes what its camera sees into files: one picture, or one for each frame of a movement.
class ScreenCaptureController final : public Engine::Component {
public:
    Engine::Event<> OnCaptureReady;

    void TakeScreenShot();
    void CaptureAnimation();

private:
    friend void Describe(Engine::TypeBuilder<ScreenCaptureController>& type);
    void Begin(int frames);
    Engine::Routine Capture();
    void CaptureFrame();
    void CleanUp();

    // Set in content.
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<AnimPreviewerPlayer> _animPreviewerPlayer;
    Engine::Ref<Engine::RawImage> _previewRender;  // shows what was captured

    Engine::Ref<Engine::Texture> _lastRenderTexture;  // none before the first capture
    std::string _captureName;
    int _framesLeftToCapture = 0;
    int _framesCaptured = 0;
    bool _capturing = false;
    std::shared_ptr<Core::Storage::FileStorage> _storage;
};

/// Says that a capture runs, and then that it is done.
class AnimPreviewerCaptureDialog final : public Engine::Component {
public:
    void OpenWaiting();
    void OpenComplete();

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerCaptureDialog>& type);
    Engine::Ref<Engine::SceneObject> _groupWaitingMessages;  // set in content, as the next two
    Engine::Ref<Engine::SceneObject> _waitingMessage;
    Engine::Ref<Engine::SceneObject> _completeMessage;
};

/// The buttons that capture.
class AnimPreviewerCaptureControl final : public Engine::Component {
public:
    void HandleShowMenu();
    void HandleTakeSnapshot();
    void HandleCaptureAnimation();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerCaptureControl>& type);
    Engine::Ref<Engine::SceneObject> _popupCaptureDialog;  // set in content, as the next three
    Engine::Ref<AnimPreviewerCaptureDialog> _captureSettingsDialog;
    Engine::Ref<ScreenCaptureController> _screenController;
    Engine::Ref<Engine::SceneObject> _buttons;
};

}  // namespace QARVO::Dunrail
