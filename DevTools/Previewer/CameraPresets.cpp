/*
 * Keeps named camera views in a JSON file and lets a dialog save, list, delete and load them. Each
 * of these actions fetches the settings anew and, if it changed them, stores them again, so the
 * actions share the file rather than an object in memory. List items pass a preset's name to the
 * events of the scroll view; the dialog subscribes to these when its load page opens and holds the
 * chosen name until the load button asks for it. RotateAroundObject stands apart from this and
 * swings its object about a pivot.
 */
#include "DevTools/Previewer/CameraPresets.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Files.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextInput.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Settings/Settings.h"
#include "UI/Controls/Buttons.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Preset = AnimationPreviewerCameraPreset;
using Components::Json::JsonApi;

// What is stored

void Preset::CloneSettings(const Engine::Camera& camera) {
    const Engine::Transform& place = camera.GetTransform();
    Position = place.Position();
    Rotation = place.Rotation();
    Fov = camera.FieldOfView();
    Near = camera.NearPlane();
    Far = camera.FarPlane();
    IsOrthographic = camera.IsFlat();
    // A perspective view keeps the default of 1, as its half height has no meaning.
    OrthographicSize = IsOrthographic ? camera.HalfHeight() : 1.0f;
}
void Preset::ApplySettings(Engine::Camera& camera) const {
    Engine::Transform& place = camera.GetTransform();
    place.SetPosition(Position.AsVector3());
    place.SetRotation({Rotation.a, Rotation.b, Rotation.c, Rotation.d});
    camera.SetFieldOfView(Fov);
    camera.SetNearPlane(Near);
    camera.SetFarPlane(Far);
    // The preset holds half the height and the camera takes the whole: a stored 5 becomes 10. A
    // height of 0 makes the camera perspective again, so such a preset also undoes an orthographic
    // one applied before it.
    camera.SetOrthographicHeight(IsOrthographic ? OrthographicSize * 2.0f : 0.0f);
}

static std::string StoredFile() { return Engine::Folders::Persistent() + "/settings/animation_previewer.json"; }

AnimationPreviewerSettings::AnimationPreviewerSettings() : Output(DefaultOutput()) {}
std::string AnimationPreviewerSettings::DefaultOutput() { return Engine::Folders::Persistent() + "/recordings"; }
std::shared_ptr<AnimationPreviewerSettings> AnimationPreviewerSettings::Fetch() {
    // A missing file, or one that Deserialize can make nothing of, leads on to the settings
    // fetched below.
    if (Engine::Files::Exists(StoredFile()))
        if (const auto stored = JsonApi::Deserialize<AnimationPreviewerSettings>(Engine::Files::ReadText(StoredFile())))
            return stored;
    return Core::Settings::Settings::Fetch<AnimationPreviewerSettings>(true);
}
void AnimationPreviewerSettings::Store() const {
    // The folder comes before the file, as neither may exist when settings are stored for the
    // first time.
    Engine::Files::MakeFolders(Engine::Folders::Persistent() + "/settings");
    Engine::Files::WriteText(StoredFile(), JsonApi::Serialize(*this).value());
}

// The pointer leads into Presets, so it must not be used after a preset was added or removed.
const Preset* AnimationPreviewerSettings::GetCameraPreset(const std::string& name) const {
    const auto found = std::ranges::find(Presets, name, &Preset::Name);
    return found == Presets.end() ? nullptr : &*found;
}
bool AnimationPreviewerSettings::AddCameraPreset(const std::string& name, const Engine::Camera& camera) {
    // An empty name would mean "none selected" to the dialog. A second preset under a taken name
    // could not be reached, as the search stops at the first match.
    if (name.empty() || GetCameraPreset(name))
        return false;
    Presets.emplace_back();
    Presets.back().Name = name;
    Presets.back().CloneSettings(camera);
    return true;
}
void AnimationPreviewerSettings::RemovePreset(const std::string& name) {
    // AddCameraPreset keeps names unique, so erasing the first match is enough. An unknown name
    // changes nothing.
    if (const auto found = std::ranges::find(Presets, name, &Preset::Name); found != Presets.end())
        Presets.erase(found);
}
// Zero and the empty string count as unset here; a size, folder or name that was chosen stays.
void AnimationPreviewerSettings::InitializeIfEmpty() {
    if (Output.empty())
        Output = DefaultOutput();
    if (CaptureName.empty())
        CaptureName = "Default-Capture";
    if (ResolutionWidth == 0)
        ResolutionWidth = 1920;
    if (ResolutionHeight == 0)
        ResolutionHeight = 1090;
    UseScreenResolution = false;
}

// The list of presets

void AnimPreviewerPresetItem::Init(const Preset& preset, Told onSelected, Told onDeleted) {
    Object().SetName(preset.Name);
    _text->SetText(preset.Name);
    // The copy takes over the state of its template, which may be switched off.
    Object().SetActive(true);
    const auto tell = [this](const Engine::Ref<QARVOButton>& button, Told told) {
        // The name is read from the label, so the label must be set first. Init is for a fresh
        // copy: called twice, it would add a second pair of handlers. What is handed on is a
        // string of its own, as a deletion leads back to the list's Init, which destroys this item
        // while its click is still being handled.
        button->OnClick.Add({this, [told = std::move(told), name = _text->Text()] { told(std::string(name)); }});
    };
    tell(_selectButton, std::move(onSelected));
    tell(_deleteButton, std::move(onDeleted));
}
void AnimPreviewerCameraPresetsScrollView::Init(const std::vector<Preset>& presets) {
    // The exchange leaves _items empty for the new entries, and entries that are already gone are
    // skipped.
    for (const auto& item : std::exchange(_items, {}))
        if (item)
            Engine::Destroy(*item);
    for (const Preset& preset : presets) {
        Engine::SceneObject& item = Engine::Copy(*_listEntryTemplate, _contentRoot.Get());
        item.Find<AnimPreviewerPresetItem>()->Init(
            preset, [this](const std::string& name) { OnSelectionChanged.Raise(name); },
            [this](const std::string& name) { OnSelectionDeleted.Raise(name); });
        _items.push_back(item);
    }
}

// The dialog

void AnimPreviewerCameraDialog::OnCreated() {
    _inputText->ValueChanged.Add({this, &AnimPreviewerCameraDialog::HandleInputTextChanged});
}
// Both messages are hidden first, so the result of an earlier save does not show on a newly opened
// page. Comparing the page with both references switches one on and the other off.
void AnimPreviewerCameraDialog::ShowPage(const Engine::Ref<Engine::SceneObject>& page) {
    Object().SetActive(true);
    _warningText->Object().SetActive(false);
    _successText->Object().SetActive(false);
    _saveDialog->SetActive(page == _saveDialog);
    _loadDialog->SetActive(page == _loadDialog);
}
void AnimPreviewerCameraDialog::OpenSaveCameraDialog() {
    ShowPage(_saveDialog);
    _inputText->SetText("");
    // The field starts empty, so the button starts disabled; HandleInputTextChanged enables it
    // once there is text.
    _saveCameraButton->SetIsDisabled(true);
}
void AnimPreviewerCameraDialog::HandleInputTextChanged(std::string text) {
    // Typing takes back the warning about a refused name, while emptying the field leaves the
    // warning as it is.
    if (!text.empty())
        _warningText->Object().SetActive(false);
    _saveCameraButton->SetIsDisabled(text.empty());
}
// A refused name leaves the page open under the warning, so that another can be tried, and nothing
// is written. On success the page closes and only the message remains.
void AnimPreviewerCameraDialog::HandleSaveCamera() {
    const auto settings = AnimationPreviewerSettings::Fetch();
    const bool isAdded = settings->AddCameraPreset(_inputText->Text(), *_renderCamera);
    if (isAdded) {
        settings->Store();
        _saveDialog->SetActive(false);
    }
    _warningText->Object().SetActive(!isAdded);
    _successText->Object().SetActive(isAdded);
    (isAdded ? _successText : _warningText)->SetText(isAdded ? SuccessMessage : WarningMessage);
}

void AnimPreviewerCameraDialog::OpenLoadDialog() {
    ShowPage(_loadDialog);
    _scrollView->Init(AnimationPreviewerSettings::Fetch()->Presets);
    // Drops the subscriptions of an earlier opening; without this, a second opening would have
    // each click handled twice.
    _listening.clear();
    _listening.push_back(
        _scrollView->OnSelectionChanged.Subscribe({this, [this](const std::string& name) { UpdateLoadButton(name); }}));
    _listening.push_back(_scrollView->OnSelectionDeleted.Subscribe(
        {this, [this](const std::string& name) { OnDeleteSelection(name); }}));
    // The selection survives closing the dialog, so the load button starts enabled if a name is
    // still held.
    UpdateLoadButton(_cameraPresetSelected);
}
void AnimPreviewerCameraDialog::UpdateLoadButton(const std::string& name) {
    // OpenLoadDialog passes this very field in; assigning a string to itself leaves it unchanged.
    _cameraPresetSelected = name;
    _loadCameraButton->SetIsDisabled(name.empty());
}
void AnimPreviewerCameraDialog::OnDeleteSelection(const std::string& name) {
    const auto settings = AnimationPreviewerSettings::Fetch();
    settings->RemovePreset(name);
    settings->Store();
    // Deleting the selected preset clears the selection and disables loading. With "A" selected,
    // deleting "B" keeps "A".
    UpdateLoadButton(_cameraPresetSelected == name ? "" : _cameraPresetSelected);
    _scrollView->Init(settings->Presets);
}
void AnimPreviewerCameraDialog::HandleLoadCamera() {
    const auto settings = AnimationPreviewerSettings::Fetch();
    // If no preset has the selected name, the camera stays as it is and the dialog stays open.
    if (const Preset* const preset = settings->GetCameraPreset(_cameraPresetSelected)) {
        preset->ApplySettings(*_renderCamera);
        HandleCloseCamera();
    }
}
void AnimPreviewerCameraDialog::HandleCloseCamera() {
    Object().SetActive(false);
    _listening.clear();
}

void AnimPreviewerCameraControl::OnCreated() {
    _popupCameraDialog->SetActive(false);
    _buttons->SetActive(false);
}
void AnimPreviewerCameraControl::HandleShowMenu() { _buttons->SetActive(!_buttons->IsActive()); }
void AnimPreviewerCameraControl::HandleSave() { _cameraDialog->OpenSaveCameraDialog(); }
void AnimPreviewerCameraControl::HandleLoad() { _cameraDialog->OpenLoadDialog(); }

// Around the character

void RotateAroundObject::Turn(float aroundUp, float aroundRight) {
    Engine::Transform& own = GetTransform();
    const Engine::Vec3 center = _pivot->GetTransform().Position();
    // Both axes are fixed ones, not the object's own, and the second turn starts from the result
    // of the first. Moving the position and turning the rotation by the same amount keeps the
    // pivot at the same spot in the object's view. With the pivot at the origin and up along y,
    // 180 degrees around up takes (0, 0, -10) to (0, 0, 10).
    for (const auto& [axis, degrees] : {std::pair{Engine::Up, aroundUp}, std::pair{Engine::Right, aroundRight}}) {
        const Engine::Quat turn = Engine::Quat::AboutAxis(axis, degrees);
        own.SetPosition(center + turn * (own.Position() - center));
        own.SetRotation(turn * own.Rotation());
    }
}
void RotateAroundObject::OnUpdate() {
    if (!_pivot)
        return;
    const float delta = Engine::Time::Delta();
    // Here the speeds are degrees per second: 30 gives 0.6 degrees in a frame of 0.02 seconds.
    // Input is not read at all.
    if (_autoRotate)
        return Turn(_rotationSpeeds.x * delta, _rotationSpeeds.y * delta);
    const auto touches = Engine::Input::Touches();
    // Only the first touch counts, and not while it is over the UI, so using a button or a list
    // does not turn the object.
    const bool isHeld = !touches.empty() && touches[0].fingerId >= 0 && !Engine::Input::IsOverUi(touches[0].fingerId);
    // Stores this frame's position and takes out the last one. A touch has none in its first frame
    // and so only records; letting go empties the store, so the next touch starts without a jump
    // from the old place.
    const auto before = std::exchange(_finger, isHeld ? std::optional(touches[0].position) : std::nullopt);
    if (!isHeld || !before)
        return;
    const Engine::Vec2 way = touches[0].position - *before;  // pixels
    constexpr float Sensitivity = 10.0f;
    // Sideways movement turns around up, vertical movement around right. At speed 30, a drag of 4
    // pixels in a frame of 0.02 seconds gives 4 * 30 * 10 * 0.02 = 24 degrees.
    Turn(way.x * _rotationSpeeds.x * (_invertMouseX ? -Sensitivity : Sensitivity) * delta,
         way.y * _rotationSpeeds.y * (_invertMouseY ? -Sensitivity : Sensitivity) * delta);
}

static void Describe(Engine::TypeBuilder<Preset>& type) {
    type.Field<&Preset::Name>()
        .Field<&Preset::Position>()
        .Field<&Preset::Rotation>()
        .Field<&Preset::Fov>()
        .Field<&Preset::Near>()
        .Field<&Preset::Far>()
        .Field<&Preset::CameraType>()
        .Field<&Preset::IsOrthographic>()
        .Field<&Preset::OrthographicSize>();
}
static void Describe(Engine::TypeBuilder<AnimationPreviewerSettings>& type) {
    using Self = AnimationPreviewerSettings;
    type.Marked(Core::Settings::SettingsAttribute("animation_previewer"))
        .Field<&Self::Output>()
        .Field<&Self::CaptureName>()
        .Field<&Self::ResolutionWidth>()
        .Field<&Self::ResolutionHeight>()
        .Field<&Self::UseScreenResolution>()
        .Field<&Self::Orthographic>()
        .Field<&Self::Presets>();
}
// This overload and those after it cannot be static like the two above: the header declares them
// as friends, which is what lets them name private fields.
void Describe(Engine::TypeBuilder<AnimPreviewerPresetItem>& type) {
    using Self = AnimPreviewerPresetItem;
    type.Base<Engine::Component>().Field<&Self::_selectButton>().Field<&Self::_deleteButton>().Field<&Self::_text>();
}
void Describe(Engine::TypeBuilder<AnimPreviewerCameraPresetsScrollView>& type) {
    using Self = AnimPreviewerCameraPresetsScrollView;
    type.Base<Engine::Component>().Field<&Self::_contentRoot>().Field<&Self::_listEntryTemplate>();
}
void Describe(Engine::TypeBuilder<AnimPreviewerCameraDialog>& type) {
    using Self = AnimPreviewerCameraDialog;
    type.Base<Engine::Component>()
        .Field<&Self::_renderCamera>()
        .Field<&Self::_loadCameraButton>()
        .Field<&Self::_saveCameraButton>()
        .Field<&Self::_saveDialog>()
        .Field<&Self::_loadDialog>()
        .Field<&Self::_inputText>()
        .Field<&Self::_warningText>()
        .Field<&Self::_successText>()
        .Field<&Self::_scrollView>()
        .Operation("HandleSaveCamera", &Self::HandleSaveCamera)
        .Operation("HandleLoadCamera", &Self::HandleLoadCamera)
        .Operation("HandleCloseCamera", &Self::HandleCloseCamera);
}
void Describe(Engine::TypeBuilder<AnimPreviewerCameraControl>& type) {
    using Self = AnimPreviewerCameraControl;
    type.Base<Engine::Component>()
        .Field<&Self::_popupCameraDialog>()
        .Field<&Self::_cameraDialog>()
        .Field<&Self::_buttons>()
        .Operation("HandleShowMenu", &Self::HandleShowMenu)
        .Operation("HandleSave", &Self::HandleSave)
        .Operation("HandleLoad", &Self::HandleLoad);
}
void Describe(Engine::TypeBuilder<RotateAroundObject>& type) {
    using Self = RotateAroundObject;
    type.Base<Engine::Component>()
        .Field<&Self::_pivot>()
        .Field<&Self::_rotationSpeeds>()
        .Field<&Self::_invertMouseX>()
        .Field<&Self::_invertMouseY>()
        .Field<&Self::_autoRotate>();
}
// Each Describe overload above is paired with one object here, so a newly described type needs
// both.
static const Engine::Described<Preset> cameraPreset;
static const Engine::Described<AnimationPreviewerSettings> previewerSettings;
static const Engine::Described<AnimPreviewerPresetItem> presetItem;
static const Engine::Described<AnimPreviewerCameraPresetsScrollView> presetsScrollView;
static const Engine::Described<AnimPreviewerCameraDialog> cameraDialog;
static const Engine::Described<AnimPreviewerCameraControl> cameraControl;
static const Engine::Described<RotateAroundObject> rotateAroundObject;

}  // namespace QARVO::Dunrail
