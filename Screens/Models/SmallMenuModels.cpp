/*
 * Drives two small menu models. One component switches its child objects on and off in turns, lit
 * for a fixed time and dark for a random one, timed by the frame delta. The other passes requests
 * on to its animator, which has to be set in content.
 */
#include "Screens/Models/SmallMenuModels.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Random.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Presentation/Animation/AnimatorNames.h"

namespace QARVO::Dunrail {

// Takes the direct children once, so a child added later is not switched.
void MenuLightningEffect::OnCreated() {
    for (int i = 0; i < GetTransform().ChildCount(); ++i)
        _children.push_back(GetTransform().Child(i).Object());
    Enter(State::Disabled);
}
// Every change of state goes through here, which keeps the timer, the children and the next delay
// in step.
void MenuLightningEffect::Enter(State state) {
    _currentState = state;
    _stateTime = 0.0f;
    for (const auto& child : _children)
        if (child)
            child->SetActive(state == State::Enabled);
    // Drawn anew for each dark spell: with limits of 2 and 5, one may last 2.3 seconds and the
    // next 4.8.
    if (state == State::Disabled)
        _enableDelay = Engine::Random::Range(_minDelay, _maxDelay);
}
void MenuLightningEffect::OnUpdate() {
    _stateTime += Engine::Time::Delta();
    if (_currentState == State::Enabled && _stateTime >= _duration)
        Enter(State::Disabled);
    else if (_currentState == State::Disabled && _stateTime >= _enableDelay)
        Enter(State::Enabled);
}

void MenuLootboxController::SqueezeBox() { _animator->SetTrigger(AnimationConstants::Squeeze); }
void MenuLootboxController::OpenBox() { _animator->SetTrigger(AnimationConstants::Open); }
// Changes the speed of the whole animator, and nothing here sets it back.
void MenuLootboxController::OverrideOnSpeedup() { _animator->SetSpeed(_animatorBoostSpeed); }

void Describe(Engine::TypeBuilder<MenuLightningEffect>& type) {
    type.Base<Engine::Component>()
        .Field<&MenuLightningEffect::_duration>()
        .Field<&MenuLightningEffect::_minDelay>()
        .Field<&MenuLightningEffect::_maxDelay>();
}
void Describe(Engine::TypeBuilder<MenuLootboxController>& type) {
    type.Base<Engine::Component>()
        .Field<&MenuLootboxController::_animator>()
        .Field<&MenuLootboxController::_animatorBoostSpeed>()
        .Field<&MenuLootboxController::_hasStars>();
}
void Describe(Engine::TypeBuilder<MenuModelOffsetSync>& type) {
    type.Base<Engine::Component>().Field<&MenuModelOffsetSync::_sync>();
}
static const Engine::Described<MenuLightningEffect> lightning;
static const Engine::Described<MenuLootboxController> lootbox;
static const Engine::Described<MenuModelOffsetSync> offsetSync;

}  // namespace QARVO::Dunrail
