#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <memory>
#include <vector>

namespace Engine {
class AnimationClip;
class ClipPlayer;
class Slider;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class CharacterGraphics;
class MenuCharacter;
class QARVOButton;
struct AnimPreviewerSelection;

/// Plays one movement, forwards and frame by frame. Without a clip its operations do nothing.
class AnimPreviewerPlayer final : public Engine::Component {
public:
    static constexpr const char* NoClipMessage = "NO CLIP SELECTED YET!!";
    static constexpr const char* NoFramesMessageFormat = "{0}/{1}";

    void Init(const Engine::Ref<CharacterGraphics>& graphics, const Engine::Ref<Engine::AnimationClip>& clip);
    void Dispose();

    // For buttons.
    void PlayCharacterAnimation();
    void PauseCharacterAnimation();
    void StopCharacterAnimation();  // and back to the start
    void HandleSliderChange(float value);
    void HandleShowMenu();

    void SetAnimationToFrame(int frame);  // and holds it
    float GetCurrentTime() const;         // seconds
    int GetCurrentFrame() const;
    int GetTotalFrames() const;
    float GetTotalTime() const;
    float GetFrameRate() const;
    void SetFrameRate(float value);

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerPlayer>& type);
    bool IsPlayable() const;
    void UpdateStats();
    void SetButtons(bool areOn);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _framesLabel;
    Engine::Ref<Engine::TextLabel> _clipsLabel;
    Engine::Ref<Engine::TextLabel> _showButtonText;
    Engine::Ref<Engine::SceneObject> _contentRoot;
    Engine::Ref<QARVOButton> _stopButton;
    Engine::Ref<QARVOButton> _playButton;
    Engine::Ref<QARVOButton> _pauseButton;
    Engine::Ref<Engine::Slider> _slider;

    Engine::Ref<CharacterGraphics> _characterGraphics;
    Engine::Ref<Engine::AnimationClip> _currentClip;
    Engine::Ref<Engine::ClipPlayer> _playable;
};

/// Shows whom the selector has chosen: in his outfit, with a movement, or on a board.
class AnimPreviewerCharacterDisplay final : public Engine::Component {
protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerCharacterDisplay>& type);
    void HandleSelectionChanged(std::shared_ptr<AnimPreviewerSelection> selection);
    void RefreshPreview();
    void ShowCharacterOnBoard();
    void RefreshAnimation();
    void RefreshCharacterProps();

    // Set in content.
    Engine::Ref<CharacterGraphics> _characterGraphics;
    Engine::Ref<MenuCharacter> _characterModel;
    Engine::Ref<AnimPreviewerPlayer> _animationControl;

    std::shared_ptr<AnimPreviewerSelection> _currentSelection;
    Engine::Subscription _selectionChanged;
};

}  // namespace QARVO::Dunrail
