#pragma once

#include "Engine/Animation/Animated.h"
#include "Engine/Animation/AnimationClip.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Plays one clip at a time on its object, for things that have no states.
class ClipPlayer final : public Animated {
public:
    /// Where the player is in one of its clips.
    struct State {
        std::string name;
        Ref<AnimationClip> clip;
        double time = 0.0;  // seconds; it keeps growing when the clip loops

        float Length() const { return clip ? clip->Length() : 0.0f; }
    };

    ~ClipPlayer() override;

    void Play();                  // the present clip; one that plays goes on
    void Play(std::string name);  // from its start; an unknown name changes nothing
    void Stop();                  // and back to the start
    bool IsPlaying() const { return _isPlaying; }
    void SetSpeed(float speed) { _speed = speed; }  // at 0 its object holds the pose

    const Ref<AnimationClip>& Clip() const { return _clip; }  // may be none
    void SetClip(Ref<AnimationClip> clip);
    void Add(Ref<AnimationClip> clip, std::string name);  // nothing when there is one of that name
    State* FindState(std::string_view name);              // none for a clip that was never added
    State* Present();                                     // of the present clip; none without one

protected:
    void OnCreated() override;
    void OnAnimate() override;

private:
    friend void Describe(TypeBuilder<ClipPlayer>& type);

    // Set in content.
    Ref<AnimationClip> _clip;
    std::vector<Ref<AnimationClip>> _clips;  // the others, under their own names
    bool _playsAtOnce = true;
    bool _isUnscaled = false;  // real time, for what lies over a run
    float _speed = 1.0f;

    std::vector<std::unique_ptr<State>> _states;
    bool _isPlaying = false;
    double _lastTime = 0.0;            // of the step before; clip events lie between the two
    std::vector<std::size_t> _passed;  // events of this step
    std::unique_ptr<class PoseWriter> _pose;
};

}  // namespace Engine
