/*
 * Each time its event channel is raised, starts one routine for each configured entry; the routine
 * waits its own delay and then sets its trigger on the shared animator.
 */
#include "UI/Controls/DelayedAnimationTrigger.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"

namespace QARVO::Dunrail {

void DelayedAnimationTrigger::OnCreated() {
    _raised = Common::Subscribe(_eventTrigger, {this, [this] { DelayedTrigger(); }});
}
void DelayedAnimationTrigger::DelayedTrigger() {
    if (!IsOn())
        return;
    // The waits run side by side: delays of 0.5 and 2 end 0.5 and 2 seconds after the event, not
    // 2.5.
    for (const DelayedTriggerInfo& info : _triggers)
        Start(*this, TriggerLater(_animator, info));
}
// Takes its arguments by value, so the routine has its own copies after the loop has gone on.
Engine::Routine DelayedAnimationTrigger::TriggerLater(Engine::Ref<Engine::Animator> animator, DelayedTriggerInfo info) {
    co_await Engine::Seconds(info._delay);
    // Asked after the wait, as the animator may have gone meanwhile.
    if (animator)
        animator->SetTrigger(info._triggerName);
}

static void Describe(Engine::TypeBuilder<DelayedTriggerInfo>& type) {
    type.Field<&DelayedTriggerInfo::_delay>().Field<&DelayedTriggerInfo::_triggerName>();
}
void Describe(Engine::TypeBuilder<DelayedAnimationTrigger>& type) {
    type.Base<Engine::Component>()
        .Field<&DelayedAnimationTrigger::_eventTrigger>(Engine::MayBeNone())
        .Field<&DelayedAnimationTrigger::_animator>()
        .Field<&DelayedAnimationTrigger::_triggers>()
        .Operation("DelayedTrigger", &DelayedAnimationTrigger::DelayedTrigger);
}
static const Engine::Described<DelayedTriggerInfo> delayedTriggerInfo;
static const Engine::Described<DelayedAnimationTrigger> delayedAnimationTrigger;

}  // namespace QARVO::Dunrail
