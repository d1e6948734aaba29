/*
 * Draws a camera's view into a texture and writes it as numbered PNG files, one for a snapshot or
 * a series for an animation. Begin prepares storage, texture and camera and starts the Capture
 * routine, which takes a picture at each end of frame until the count runs out. CleanUp then
 * raises OnCaptureReady, on which the control shows the completion message. Encoding and writing
 * happen on a worker, so the event does not mean that the last file is already on disk.
 */
#include "DevTools/Previewer/Capture.h"

#include "DevTools/Previewer/CameraPresets.h"
#include "DevTools/Previewer/Player.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Stream.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Graphics.h"
#include "Engine/Rendering/Png.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/World.h"
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Storage/FileStorage.h"
#include "Presentation/Theme/ShaderConstants.h"

namespace QARVO::Dunrail {

static constexpr float PreviewSide = 512.0f;      // units of the longer side
static constexpr float FarBackground = 50000.0f;  // so that nothing of a city gets into the picture

void ScreenCaptureController::TakeScreenShot() { Begin(1); }
void ScreenCaptureController::CaptureAnimation() {
    _animPreviewerPlayer->StopCharacterAnimation();
    _animPreviewerPlayer->PlayCharacterAnimation();
    Begin(_animPreviewerPlayer->GetTotalFrames());
}

void ScreenCaptureController::Begin(int frames) {
    const auto settings = AnimationPreviewerSettings::Fetch();
    _captureName = settings->CaptureName;
    Engine::Files::MakeFolders(settings->Output);
    using namespace Core::Logging;
    // Made anew for each capture, so a changed output folder takes effect. Writes still under way
    // hold the earlier storage through their own pointer.
    _storage = std::make_shared<Core::Storage::FileStorage>(
        settings->Output, Log(LogChannels::Engine("ScreenCaptureController", LogLevel::All)));
    _framesLeftToCapture = frames;

    Engine::SetGlobalFloat(ShaderConstants::_BGDistanceFromPlayer, FarBackground);
    const Engine::Vec2 size = settings->UseScreenResolution
                                  ? Engine::Screen::Size()
                                  : Engine::Vec2{static_cast<float>(settings->ResolutionWidth),
                                                 static_cast<float>(settings->ResolutionHeight)};
    // Each capture makes a texture of the size now set, so the last one must go or they would pile
    // up.
    if (_lastRenderTexture)
        Engine::Destroy(*_lastRenderTexture);
    _lastRenderTexture = Engine::World::Current().CreateData<Engine::Texture>("Capture");
    _lastRenderTexture->SetTarget(static_cast<int>(size.x), static_cast<int>(size.y));
    _previewRender->Object().SetActive(true);
    _previewRender->SetTexture(_lastRenderTexture);
    // Brings the longer side to 512 units and keeps the proportions: 1920 by 1080 is shown as 512
    // by 288.
    _previewRender->GetTransform().Rectangle()->SetSizeDelta(size * (PreviewSide / std::max(size.x, size.y)));
    // Touched only if the kind of view differs, so a camera that is already orthographic keeps its
    // height, such as one from a loaded preset.
    if (settings->Orthographic != _camera->IsFlat())
        _camera->SetOrthographicHeight(settings->Orthographic ? 2.0f : 0.0f);
    // The exchange tells whether a capture was already running. If so, its routine carries on with
    // the count, name and texture set above, and no second one is started beside it.
    if (!std::exchange(_capturing, true))
        Engine::Start(*this, Capture());
}
Engine::Routine ScreenCaptureController::Capture() {
    while (_capturing) {
        co_await Engine::EndOfFrame();
        CaptureFrame();
        // Counted after the picture is taken: 3 goes to 2, 1, 0 and gives three pictures, and a
        // count of 0 would still give one.
        if (--_framesLeftToCapture <= 0)
            CleanUp();
    }
}
void ScreenCaptureController::CaptureFrame() {
    const Engine::Pixels seen =
        Engine::World::Current().Part<Engine::Rendering>().Capture(*_lastRenderTexture, _camera.Get());
    // The number is used up even if the frame turns out empty below. With the name "Run", the
    // eighth frame becomes Run_Frame_0007.png.
    const std::string name = Engine::Format("{0}_Frame_{1:D4}", _captureName, _framesCaptured++) + ".png";
    if (seen.pixels.empty())
        return;  // nothing is drawn here
    // The function captures nothing and gets its data as parameters, because a coroutine keeps
    // copies of its parameters while captures would vanish with the temporary function object. It
    // also uses no member, so it does not depend on the controller once it is on the worker.
    Engine::Detach([](std::shared_ptr<Core::Storage::FileStorage> storage, std::string file,
                      Engine::Pixels picture) -> Engine::Task<void> {
        co_await Engine::ToWorker{};
        Engine::MemoryStream bytes(Engine::EncodePng(picture));
        storage->Write(file, bytes);
    }(_storage, name, seen));
}
void ScreenCaptureController::CleanUp() {
    _framesCaptured = 0;
    // Ends the loop in Capture, which looks at this flag after each picture.
    _capturing = false;
    OnCaptureReady.Raise();
}

void AnimPreviewerCaptureDialog::OpenWaiting() {
    Object().SetActive(true);
    _groupWaitingMessages->SetActive(true);
    _waitingMessage->SetActive(true);
    _completeMessage->SetActive(false);
}
void AnimPreviewerCaptureDialog::OpenComplete() {
    Object().SetActive(true);
    _groupWaitingMessages->SetActive(true);
    _waitingMessage->SetActive(false);
    _completeMessage->SetActive(true);
    // Stops the closing routine of an earlier call, which would otherwise hide the message before
    // its new 1.5 seconds are over.
    Engine::StopAll(*this);
    // The dialog is passed as a parameter for the same reason as in CaptureFrame: the routine
    // outlives the function object that started it.
    Engine::Start(*this, [](Engine::Ref<AnimPreviewerCaptureDialog> self) -> Engine::Routine {
        co_await Engine::Seconds(1.5f);
        self->_completeMessage->SetActive(false);
        self->_groupWaitingMessages->SetActive(false);
        self->Object().SetActive(false);
    }(Engine::Ref(this)));
}

void AnimPreviewerCaptureControl::OnCreated() {
    _popupCaptureDialog->SetActive(false);
    _buttons->SetActive(false);
    _screenController->OnCaptureReady.Add({this, [this] { _captureSettingsDialog->OpenComplete(); }});
}
void AnimPreviewerCaptureControl::HandleShowMenu() { _buttons->SetActive(!_buttons->IsActive()); }
void AnimPreviewerCaptureControl::HandleTakeSnapshot() {
    _captureSettingsDialog->OpenWaiting();
    _screenController->TakeScreenShot();
    HandleShowMenu();
    _captureSettingsDialog->OpenComplete();
}
void AnimPreviewerCaptureControl::HandleCaptureAnimation() {
    _captureSettingsDialog->OpenWaiting();
    _screenController->CaptureAnimation();
    // The menu is open when its button is pressed, so the toggle closes it. The waiting message
    // stays until OnCaptureReady.
    HandleShowMenu();
}

void Describe(Engine::TypeBuilder<ScreenCaptureController>& type) {
    using Self = ScreenCaptureController;
    type.Base<Engine::Component>()
        .Field<&Self::_camera>()
        .Field<&Self::_animPreviewerPlayer>()
        .Field<&Self::_previewRender>();
}
void Describe(Engine::TypeBuilder<AnimPreviewerCaptureDialog>& type) {
    using Self = AnimPreviewerCaptureDialog;
    type.Base<Engine::Component>()
        .Field<&Self::_groupWaitingMessages>()
        .Field<&Self::_waitingMessage>()
        .Field<&Self::_completeMessage>();
}
void Describe(Engine::TypeBuilder<AnimPreviewerCaptureControl>& type) {
    using Self = AnimPreviewerCaptureControl;
    type.Base<Engine::Component>()
        .Field<&Self::_popupCaptureDialog>()
        .Field<&Self::_captureSettingsDialog>()
        .Field<&Self::_screenController>()
        .Field<&Self::_buttons>()
        .Operation("HandleShowMenu", &Self::HandleShowMenu)
        .Operation("HandleTakeSnapshot", &Self::HandleTakeSnapshot)
        .Operation("HandleCaptureAnimation", &Self::HandleCaptureAnimation);
}
static const Engine::Described<ScreenCaptureController> screenCaptureController;
static const Engine::Described<AnimPreviewerCaptureDialog> captureDialog;
static const Engine::Described<AnimPreviewerCaptureControl> captureControl;

}  // namespace QARVO::Dunrail
