#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Foundation/Settings/SerializableVectors.h"

#include <functional>
#include <memory>
#include <optional>

#include <string>
#include <vector>

namespace Engine {
class Camera;
class TextInput;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class QARVOButton;

/// From where the previewer looks, under a name.
struct AnimationPreviewerCameraPreset {
    std::string Name;
    Core::Settings::SerializableVector3 Position;
    Core::Settings::SerializableVector4 Rotation;
    float Fov = 60.0f;
    float Near = 0.3f;
    float Far = 100.0f;
    int CameraType = 1;  // one of the game
    bool IsOrthographic = false;
    float OrthographicSize = 1.0f;  // half of the height that is seen

    void CloneSettings(const Engine::Camera& camera);
    void ApplySettings(Engine::Camera& camera) const;
};

/// What the previewer remembers. Whoever reads it fetches it anew.
struct AnimationPreviewerSettings {
    std::string Output;  // a folder
    std::string CaptureName = "Default-Capture";
    int ResolutionWidth = 1920;
    int ResolutionHeight = 1090;
    bool UseScreenResolution = false;
    bool Orthographic = false;
    std::vector<AnimationPreviewerCameraPreset> Presets;

    AnimationPreviewerSettings();
    static std::string DefaultOutput();
    /// With what was stored on this computer, over what the game came with.
    static std::shared_ptr<AnimationPreviewerSettings> Fetch();
    void Store() const;

    bool AddCameraPreset(const std::string& name, const Engine::Camera& camera);  // false: no name, or a taken one
    void RemovePreset(const std::string& name);
    const AnimationPreviewerCameraPreset* GetCameraPreset(const std::string& name) const;  // or none
    void InitializeIfEmpty();
};

/// One preset in the list.
class AnimPreviewerPresetItem final : public Engine::Component {
public:
    using Told = std::function<void(const std::string& name)>;
    void Init(const AnimationPreviewerCameraPreset& preset, Told onSelected, Told onDeleted);

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerPresetItem>& type);
    Engine::Ref<QARVOButton> _selectButton;  // set in content, as the next two
    Engine::Ref<QARVOButton> _deleteButton;
    Engine::Ref<Engine::TextLabel> _text;
};
class AnimPreviewerCameraPresetsScrollView final : public Engine::Component {
public:
    Engine::Event<std::string> OnSelectionChanged;
    Engine::Event<std::string> OnSelectionDeleted;

    void Init(const std::vector<AnimationPreviewerCameraPreset>& presets);

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerCameraPresetsScrollView>& type);
    Engine::Ref<Engine::Transform> _contentRoot;  // set in content, as the next
    Engine::Ref<Engine::SceneObject> _listEntryTemplate;
    std::vector<Engine::Ref<Engine::SceneObject>> _items;
};

/// Stores the present view under a name, or goes back to one.
class AnimPreviewerCameraDialog final : public Engine::Component {
public:
    static constexpr const char* WarningMessage =
        "Invalid name!! Choose a different name to save your camera settings : )";
    static constexpr const char* SuccessMessage =
        "Camera settings added! You can access to all camera presets upon 'camera/load' selection";

    void OpenSaveCameraDialog();
    void OpenLoadDialog();

    // For buttons.
    void HandleSaveCamera();
    void HandleLoadCamera();
    void HandleCloseCamera();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerCameraDialog>& type);
    void HandleInputTextChanged(std::string text);
    void UpdateLoadButton(const std::string& name);
    void OnDeleteSelection(const std::string& name);
    void ShowPage(const Engine::Ref<Engine::SceneObject>& page);

    // Set in content.
    Engine::Ref<Engine::Camera> _renderCamera;
    Engine::Ref<QARVOButton> _loadCameraButton;
    Engine::Ref<QARVOButton> _saveCameraButton;
    Engine::Ref<Engine::SceneObject> _saveDialog;
    Engine::Ref<Engine::SceneObject> _loadDialog;
    Engine::Ref<Engine::TextInput> _inputText;
    Engine::Ref<Engine::TextLabel> _warningText;
    Engine::Ref<Engine::TextLabel> _successText;
    Engine::Ref<AnimPreviewerCameraPresetsScrollView> _scrollView;

    std::string _cameraPresetSelected;  // empty: none
    std::vector<Engine::Subscription> _listening;
};

/// The buttons that lead there.
class AnimPreviewerCameraControl final : public Engine::Component {
public:
    void HandleShowMenu();
    void HandleSave();
    void HandleLoad();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerCameraControl>& type);
    Engine::Ref<Engine::SceneObject> _popupCameraDialog;  // set in content, as the next two
    Engine::Ref<AnimPreviewerCameraDialog> _cameraDialog;
    Engine::Ref<Engine::SceneObject> _buttons;
};

/// Turns its object around another one: by the mouse, or by itself.
class RotateAroundObject final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RotateAroundObject>& type);
    void Turn(float aroundUp, float aroundRight);  // degrees

    // Set in content.
    Engine::Ref<Engine::SceneObject> _pivot;
    Engine::Vec2 _rotationSpeeds{30.0f, 30.0f};
    bool _invertMouseX = false;
    bool _invertMouseY = false;
    bool _autoRotate = false;

    std::optional<Engine::Vec2> _finger;  // where it was in the frame before
};

}  // namespace QARVO::Dunrail
