#pragma once

#include "Engine/Event.h"
#include "Presentation/Animation/AnimatorNames.h"
#include "Presentation/Audio/AudioHandler.h"

#include <string>
#include <vector>

namespace Engine {
class AnimationClip;
class Animator;
}  // namespace Engine

namespace QARVO::Dunrail {

class CharacterAnimationConfig;

enum class AudioDurationType { OneShot, LoopStart, LoopStop };

/// The operation that a moment of a clip calls, by this name.
enum class AnimationCallback { PlayKeyframeAnimation, PlayJump };

/// A sound at a frame of a clip.
struct KeyFrameInfo {
    int Keyframe = 0;
    Engine::Ref<AudioClipInfo> Audio;
    AnimationCallback Callback = AnimationCallback::PlayKeyframeAnimation;
    AudioDurationType DurationType = AudioDurationType::OneShot;
    std::vector<CharacterAnimatorConstants::Layer> MutedOnLayers;  // those of the whole clip
};

/// The sounds of one clip.
class KeyFrameAudioEventObject final : public Engine::DataObject {
public:
    std::string AnimationClipName;
    std::vector<CharacterAnimatorConstants::Layer> MutedOnLayers;  // silent while one of them has weight
    std::vector<KeyFrameInfo> KeyFrameInfomation;
};

/// Lets a character be heard at the frames of his clips where his feet touch the ground or he jumps off.
///
/// The clips are shared: what is written into them stays there as long as the game runs.
class CharacterAnimationAudio final : public AudioHandler {
public:
    using AnimationCallback = Dunrail::AnimationCallback;

    void AddEventToAnimationClip(KeyFrameAudioEventObject& key, Engine::AnimationClip& clip);

    // Called by the clips.
    void PlayKeyframeAnimation(int soundIndex);
    void PlayJump(int soundIndex);
    bool ShouldMute(const KeyFrameInfo& info) const;

protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterAnimationAudio>& type);
    const KeyFrameInfo* Find(int soundIndex) const;
    bool IsMuted() const;

    // Set in content.
    std::vector<Engine::Ref<KeyFrameAudioEventObject>> _keyFrameAudioEventObjects;
    std::vector<std::string> _excludedClips;
    Engine::Ref<CharacterAnimationConfig> _animationConfig;
    Engine::Ref<AudioClipInfo> _superJumpAudio;  // in jumping shoes, instead of the clip's own

    std::vector<KeyFrameInfo> _audioClipsInitialized;  // by the number that the clips pass on
    Engine::Ref<Engine::Animator> _targetAnimator;
};

/// Passes on what clips call at their frames.
class AnimationEventBroadcaster final : public Engine::Component {
public:
    Engine::Signal<int> SendPlayKeyframeAnimation;
    void PlayKeyframeAnimation(int soundIndex) { SendPlayKeyframeAnimation.Raise(soundIndex); }
};

}  // namespace QARVO::Dunrail
