/*
 * Shows a character and lets a movement be played, paused and set to a frame. The display part
 * receives the selection, dresses the character and then either puts him on a board or hands one
 * clip to the player part. The player drives that clip through a ClipPlayer on the animator's
 * object, from Init until Dispose. A new clip needs Dispose before Init, or the reference to the
 * previous ClipPlayer is overwritten while the component stays.
 */
#include "DevTools/Previewer/Player.h"

#include "DevTools/Previewer/Catalogue.h"
#include "DevTools/Previewer/Selector.h"
#include "Engine/Animation/AnimationClip.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Slider.h"
#include "Engine/Ui/TextLabel.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "Screens/Models/MenuCharacter.h"
#include "UI/Controls/Buttons.h"

#include <cmath>

namespace QARVO::Dunrail {

// One clip

void AnimPreviewerPlayer::OnCreated() {
    _slider->ValueChanged.Add({this, &AnimPreviewerPlayer::HandleSliderChange});
    UpdateStats();
    // Closed first, so that the toggle in HandleShowMenu ends with the menu open and the button
    // showing "-".
    _contentRoot->SetActive(false);
    HandleShowMenu();
    SetButtons(false);
}
void AnimPreviewerPlayer::OnUpdate() {
    if (IsPlayable())
        UpdateStats();
}
void AnimPreviewerPlayer::SetButtons(bool areOn) {
    for (const auto& button : {_stopButton, _playButton, _pauseButton})
        button->SetIsDisabled(!areOn);
}

void AnimPreviewerPlayer::Init(const Engine::Ref<CharacterGraphics>& graphics,
                               const Engine::Ref<Engine::AnimationClip>& clip) {
    _characterGraphics = graphics;
    _currentClip = clip;
    // The slider counts in frames: a clip of 2 seconds at 30 frames per second gives 0 to 60.
    _slider->SetRange(0.0f, static_cast<float>(GetTotalFrames()), true);
    // A new one each time: it writes its pose after the animator, which was there before.
    _playable = graphics->Animator()->Object().AddComponent<Engine::ClipPlayer>();
    _playable->SetClip(clip);
    _playable->Play(clip->Name());
    SetButtons(true);
}
void AnimPreviewerPlayer::Dispose() {
    if (!_currentClip)
        return;
    if (_playable)
        Engine::Destroy(*_playable);
    // Both are cleared before UpdateStats, which then shows the message for no clip and "0/0"
    // instead of the old numbers.
    _playable = {};
    _currentClip = {};
    UpdateStats();
    SetButtons(false);
}
bool AnimPreviewerPlayer::IsPlayable() const { return _currentClip && _playable; }

void AnimPreviewerPlayer::PlayCharacterAnimation() {
    if (!IsPlayable())
        return;
    _characterGraphics->UnpauseAnimator();
    _playable->SetSpeed(1.0f);
    _playable->Play();
}
void AnimPreviewerPlayer::PauseCharacterAnimation() {
    if (!IsPlayable())
        return;
    _characterGraphics->PauseAnimator();
    _playable->SetSpeed(0.0f);
}
void AnimPreviewerPlayer::StopCharacterAnimation() {
    if (!IsPlayable())
        return;
    // Clip and ClipPlayer stay in place, so it can be played again without another Init.
    PauseCharacterAnimation();
    _playable->Present()->time = 0.0f;
}
void AnimPreviewerPlayer::HandleSliderChange(float value) { SetAnimationToFrame(static_cast<int>(value)); }
void AnimPreviewerPlayer::SetAnimationToFrame(int frame) {
    if (!IsPlayable())
        return;
    // The pause comes last, so the speed ends at 0 and the time set below is held. In the other
    // order the clip would run on from it.
    PlayCharacterAnimation();
    PauseCharacterAnimation();
    const int total = GetTotalFrames();
    // Frame 15 of 60 in a clip of 2 seconds is 15 / 60 * 2 = 0.5 seconds. A clip too short for one
    // whole frame gives 0, which avoids dividing by zero.
    _playable->Present()->time =
        total > 0 ? static_cast<float>(frame) / static_cast<float>(total) * GetTotalTime() : 0.0f;
}

float AnimPreviewerPlayer::GetTotalTime() const { return _currentClip ? _currentClip->Length() : 0.0f; }
float AnimPreviewerPlayer::GetFrameRate() const { return _currentClip ? _currentClip->FrameRate() : 0.0f; }
void AnimPreviewerPlayer::SetFrameRate(float value) {
    if (!_currentClip)
        return;
    // Edits a copy and puts it back whole. This changes the clip itself, not just its playback
    // here, so the rate stays after Dispose.
    Engine::ClipData data = _currentClip->Data();
    data.frameRate = value;
    _currentClip->SetData(std::move(data));
}
float AnimPreviewerPlayer::GetCurrentTime() const {
    if (!IsPlayable() || GetTotalTime() <= 0.0f)
        return 0.0f;
    // Folds a time beyond the length back into the clip: 4.5 seconds in a clip of 2 seconds is
    // 0.5. Exactly the length gives 0.
    return static_cast<float>(std::fmod(_playable->Present()->time, GetTotalTime()));
}
int AnimPreviewerPlayer::GetCurrentFrame() const {
    // Rounded down: 0.99 seconds at 30 frames per second is 29.7, so frame 29.
    return static_cast<int>(std::floor(GetCurrentTime() * GetFrameRate()));
}
int AnimPreviewerPlayer::GetTotalFrames() const {
    return static_cast<int>(std::floor(GetTotalTime() * GetFrameRate()));
}

void AnimPreviewerPlayer::UpdateStats() {
    _clipsLabel->SetText(_currentClip ? "Clip: " + _currentClip->Name() : NoClipMessage);
    _framesLabel->SetText(Engine::Format(NoFramesMessageFormat, GetCurrentFrame(), GetTotalFrames()));
}
void AnimPreviewerPlayer::HandleShowMenu() {
    const bool wasOpen = _contentRoot->IsActive();
    _contentRoot->SetActive(!wasOpen);
    _showButtonText->SetText(wasOpen ? "+" : "-");
}

// The character

void AnimPreviewerCharacterDisplay::OnReady() {
    _currentSelection = AnimPreviewerSelection::Default();
    _selectionChanged = AnimPreviewerSelector::OnSelectionChanged().Subscribe(
        {this, &AnimPreviewerCharacterDisplay::HandleSelectionChanged});
    RefreshPreview();
}
void AnimPreviewerCharacterDisplay::HandleSelectionChanged(std::shared_ptr<AnimPreviewerSelection> selection) {
    _currentSelection = std::move(selection);
    RefreshPreview();
}

void AnimPreviewerCharacterDisplay::RefreshPreview() {
    _characterModel->Initialize();
    const auto config = AnimPreviewerSelectorHelper::GetCharacterConfig(_currentSelection->CharacterID);
    if (!config || config->Outfits.empty()) {
        Engine::LogWarning("Unable to refresh character. There isn't one selected.");
        return;
    }
    const auto wanted = std::ranges::find(config->Outfits, _currentSelection->OutfitID, &CharacterOutfit::OutfitId);
    // An outfit the character doesn't have, such as the selector's prompt, falls back to the
    // first; the check above ensures there is one.
    const CharacterOutfit& outfit = wanted == config->Outfits.end() ? config->Outfits[0] : *wanted;
    outfit.ApplyToCharacter(*_characterGraphics, OutfitVisualMode::Idle, true, true);
    _characterGraphics->Animator()->SetTrigger("OutfitChanged");
    // A board takes precedence: the chosen animation and ShowProps are not looked at.
    if (!_currentSelection->BoardID.empty())
        return ShowCharacterOnBoard();
    _characterModel->PropsController()->HideHoverboard();
    RefreshAnimation();
    RefreshCharacterProps();
}
void AnimPreviewerCharacterDisplay::ShowCharacterOnBoard() {
    // The ClipPlayer writes its pose after the animator, so it would cover the board movements if
    // it stayed.
    _animationControl->Dispose();
    _characterGraphics->UseMenuAnimations();
    _characterModel->PrepareForHoverboardPreview();
    _characterGraphics->CleanupProps();
    const auto& animator = _characterGraphics->Animator();
    animator->SetLayerWeight(animator->LayerIndex("Hoverboard"), 1.0f);
    const std::string& board = _currentSelection->BoardID;
    // The callback holds its own reference and checks it, since the model may be gone by the time
    // the board is loaded.
    _characterModel->LoadAndShowHoverboard(board, AnimPreviewerSelectorHelper::GetBoardUpgrades(board),
                                           [model = _characterModel](const auto&...) {
                                               if (model)
                                                   model->PlayHoverboardPreviewAnimation();
                                           });
    // A pause in the player also pauses the animator, and Dispose doesn't undo that.
    _characterGraphics->UnpauseAnimator();
}
void AnimPreviewerCharacterDisplay::RefreshAnimation() {
    // Has to come before Dispose, after which it would return without doing anything.
    _animationControl->StopCharacterAnimation();
    _animationControl->Dispose();
    const std::string& animation = _currentSelection->Animation;
    if (const auto clip = AnimPreviewerSelectorHelper::GetCharacterAnimationClip(animation))
        return _animationControl->Init(_characterGraphics, clip);
    // No clip has this name. The player is already disposed, so its buttons are off, and the
    // character is held still.
    _characterGraphics->PauseAnimator();
    Engine::LogWarning(
        Engine::Format("[AnimationPreviewerDisplay] AnimationClip not available, {0} - Default to Idle", animation));
}
void AnimPreviewerCharacterDisplay::RefreshCharacterProps() {
    if (_currentSelection->ShowProps)
        _characterGraphics->RefreshProps();
    else
        _characterGraphics->CleanupProps();
}

void Describe(Engine::TypeBuilder<AnimPreviewerPlayer>& type) {
    using Self = AnimPreviewerPlayer;
    // HandleSliderChange isn't listed among the operations, as OnCreated connects it in code.
    type.Base<Engine::Component>()
        .Field<&Self::_framesLabel>()
        .Field<&Self::_clipsLabel>()
        .Field<&Self::_showButtonText>()
        .Field<&Self::_contentRoot>()
        .Field<&Self::_stopButton>()
        .Field<&Self::_playButton>()
        .Field<&Self::_pauseButton>()
        .Field<&Self::_slider>()
        .Operation("PlayCharacterAnimation", &Self::PlayCharacterAnimation)
        .Operation("PauseCharacterAnimation", &Self::PauseCharacterAnimation)
        .Operation("StopCharacterAnimation", &Self::StopCharacterAnimation)
        .Operation("HandleShowMenu", &Self::HandleShowMenu);
}
void Describe(Engine::TypeBuilder<AnimPreviewerCharacterDisplay>& type) {
    using Self = AnimPreviewerCharacterDisplay;
    type.Base<Engine::Component>()
        .Field<&Self::_characterGraphics>()
        .Field<&Self::_characterModel>()
        .Field<&Self::_animationControl>();
}
static const Engine::Described<AnimPreviewerPlayer> animPreviewerPlayer;
static const Engine::Described<AnimPreviewerCharacterDisplay> animPreviewerCharacterDisplay;

}  // namespace QARVO::Dunrail
