/*
 * Writes sound events into animation clips and plays the sounds when the clips call back. OnReady
 * matches the configured objects to the animator's clips by name, and AddEventToAnimationClip
 * stores each sound in a list and gives its index to the event. PlayKeyframeAnimation and PlayJump
 * later find the sound by that index, so entries must not be moved or removed while the events
 * exist.
 */
#include "Presentation/Character/CharacterAnimationAudio.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Animation/CharacterAnimationConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

void CharacterAnimationAudio::OnReady() {
    _targetAnimator = Object().Find<Engine::Animator>();
    if (!_targetAnimator || !_targetAnimator->Controller())
        return;
    const std::vector<Engine::Ref<Engine::AnimationClip>> clips = _targetAnimator->Controller()->Base().Clips();
    for (const auto& key : _keyFrameAudioEventObjects) {
        // Empty entries and excluded clips are passed over before the clip is touched, so an
        // excluded clip keeps the events it has.
        if (!key ||
            std::find(_excludedClips.begin(), _excludedClips.end(), key->AnimationClipName) != _excludedClips.end())
            continue;
        const auto clip = std::find_if(clips.begin(), clips.end(),
                                       [&](const auto& each) { return each->Name() == key->AnimationClipName; });
        if (clip == clips.end()) {
            Engine::LogWarning("<color=#008000ff>" + key->AnimationClipName +
                               "</color> Query produced no valid result. check: correct enum is selected in "
                               "keyframe audio object and that all needed information in the object is present");
            continue;
        }
        (*clip)->SetEvents({});
        // The clip has just been emptied because it is shared, and older events would carry
        // indexes that belong to another list. If two objects name the same clip, only the events
        // of the later one remain.
        AddEventToAnimationClip(*key, **clip);
    }
}

void CharacterAnimationAudio::AddEventToAnimationClip(KeyFrameAudioEventObject& key, Engine::AnimationClip& clip) {
    // Guards the division below, which turns frames into seconds: frame 15 at 30 frames per second
    // becomes 0.5.
    if (clip.FrameRate() <= 0.0f)
        return;
    for (KeyFrameInfo& info : key.KeyFrameInfomation) {
        // The index is the size of the list before the sound is added, so the event and the push
        // below must stay in this order.
        clip.AddEvent({static_cast<float>(info.Keyframe) / clip.FrameRate(), Engine::Format("{0}", info.Callback),
                       static_cast<int>(_audioClipsInitialized.size())});
        // Copied before the sound is stored, so that ShouldMute later needs only the stored entry.
        info.MutedOnLayers = key.MutedOnLayers;
        _audioClipsInitialized.push_back(info);
    }
}

// Gives null for a negative or too large index. The pointer goes into the vector and holds only
// until another sound is added.
const KeyFrameInfo* CharacterAnimationAudio::Find(int soundIndex) const {
    const auto index = static_cast<std::size_t>(soundIndex);
    return soundIndex >= 0 && index < _audioClipsInitialized.size() ? &_audioClipsInitialized[index] : nullptr;
}
bool CharacterAnimationAudio::IsMuted() const { return _isSoundEffectsMuted && _isSoundEffectsMuted->Value(); }

void CharacterAnimationAudio::PlayKeyframeAnimation(int soundIndex) {
    if (const KeyFrameInfo* info = Find(soundIndex); info && info->Audio && !IsMuted() && !ShouldMute(*info))
        PlayClip(info->Audio);
}
// The enum value serves as the animator's layer number. Any weight above zero silences the sound,
// and an empty list never does.
bool CharacterAnimationAudio::ShouldMute(const KeyFrameInfo& info) const {
    return std::any_of(info.MutedOnLayers.begin(), info.MutedOnLayers.end(),
                       [this](auto layer) { return _targetAnimator->LayerWeight(static_cast<int>(layer)) > 0.0f; });
}
void CharacterAnimationAudio::PlayJump(int soundIndex) {
    if (IsMuted())
        return;
    // The special sound needs no valid index. Unlike PlayKeyframeAnimation, a jump is not silenced
    // by layers, only by the general mute.
    if (_superJumpAudio && _animationConfig && _animationConfig->SuperSneakersOverride().IsApplied(*_targetAnimator))
        PlayClip(_superJumpAudio);
    else if (const KeyFrameInfo* info = Find(soundIndex); info && info->Audio)
        PlayClip(info->Audio);
}

// MutedOnLayers is left out because it is filled from the whole clip's object at run time.
void Describe(Engine::TypeBuilder<KeyFrameInfo>& type) {
    type.Field<&KeyFrameInfo::Keyframe>()
        .Field<&KeyFrameInfo::Audio>()
        .Field<&KeyFrameInfo::Callback>()
        .Field<&KeyFrameInfo::DurationType>();
}
void Describe(Engine::TypeBuilder<KeyFrameAudioEventObject>& type) {
    type.Base<Engine::DataObject>()
        .Field<&KeyFrameAudioEventObject::AnimationClipName>()
        .Field<&KeyFrameAudioEventObject::MutedOnLayers>()
        .Field<&KeyFrameAudioEventObject::KeyFrameInfomation>();
}
void Describe(Engine::TypeBuilder<CharacterAnimationAudio>& type) {
    using C = CharacterAnimationAudio;
    // The operation names must match the AnimationCallback entries, since the events refer to them
    // as text.
    type.Base<AudioHandler>()
        .Field<&C::_keyFrameAudioEventObjects>()
        .Field<&C::_excludedClips>()
        .Field<&C::_animationConfig>()
        .Field<&C::_superJumpAudio>()
        .Operation("PlayKeyframeAnimation", &C::PlayKeyframeAnimation)
        .Operation("PlayJump", &C::PlayJump);
}
void Describe(Engine::TypeBuilder<AnimationEventBroadcaster>& type) {
    type.Base<Engine::Component>().Operation("PlayKeyframeAnimation",
                                             &AnimationEventBroadcaster::PlayKeyframeAnimation);
}
static const Engine::Described<KeyFrameInfo> keyFrameInfo;
static const Engine::Described<KeyFrameAudioEventObject> keyFrameAudio;
static const Engine::Described<CharacterAnimationAudio> animationAudio;
static const Engine::Described<AnimationEventBroadcaster> broadcaster;

}  // namespace QARVO::Dunrail
