/*
 * Reacts to the runner's entering a trigger: one activator fires an animation, the other steps
 * through its children by time. Both hook onto the trigger once, at creation, and switch
 * themselves off on enabling if they have no children. The sequence starts over at each enabling
 * and each entry.
 */
#include "RunnerCore/Track/Randomizers/Activators.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/Triggers/CharacterTrigger.h"
#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

namespace QARVO::Dunrail {

void AnimationActivator::OnCreated() {
    if (_triggerOrNull)
        _triggerOrNull->OnCharacterEnter.Add({this, &AnimationActivator::HandleEnter});
}

void AnimationActivator::OnEnabled() {
    if (GetTransform().ChildCount() == 0)
        SetEnabled(false);
}

void AnimationActivator::HandleEnter() { _animator->Trigger(_triggerName); }

void SequenceActivator::OnCreated() {
    if (_triggerOrNull)
        _triggerOrNull->OnCharacterEnter.Add({this, &SequenceActivator::HandleEnter});
}

void SequenceActivator::OnEnabled() {
    _timer = 0.0f;
    // Without a trigger nothing would start the sequence later, so it runs at once.
    _running = !_triggerOrNull;
    // No child has this index, so the first running update shows child 0.
    _activeIndex = -1;
    // OnUpdate divides by the child count, so it mustn't run with none.
    if (GetTransform().ChildCount() == 0)
        SetEnabled(false);
    else if (_hideAllByDefault)
        Show(-1);
}

void SequenceActivator::HandleEnter() {
    _running = true;
    _timer = 0.0f;
}

void SequenceActivator::OnUpdate() {
    if (!_running)
        return;
    // An interval of 0 leaves the timer at 0 and the first child shown.
    if (_interval > 0.0f)
        _timer += Engine::Time::Delta() / _interval;
    // With 3 children and an interval of 0.5, 1.75 seconds make a timer of 3.5, and 3 % 3 shows
    // the first child again.
    const int index = Engine::FloorToInt(_timer) % GetTransform().ChildCount();
    if (index != _activeIndex)
        Show(index);
}

void SequenceActivator::Show(int index) {
    _activeIndex = index;
    ShowOnlyChild(GetTransform(), index);
}

void Describe(Engine::TypeBuilder<AnimationActivator>& type) {
    type.Base<Engine::Component>()
        .Field<&AnimationActivator::_triggerOrNull>()
        .Field<&AnimationActivator::_animator>()
        .Field<&AnimationActivator::_triggerName>();
}
static const Engine::Described<AnimationActivator> animationActivator;

void Describe(Engine::TypeBuilder<SequenceActivator>& type) {
    type.Base<Engine::Component>()
        .Field<&SequenceActivator::_triggerOrNull>(Engine::MayBeNone())
        .Field<&SequenceActivator::_interval>()
        .Field<&SequenceActivator::_hideAllByDefault>();
}
static const Engine::Described<SequenceActivator> sequenceActivator;

}  // namespace QARVO::Dunrail
