/*
 * Makes, places, plays and removes the effects around a character, from the templates in its
 * config. Effects that come and go are held as LentEffect and return to a pool when hidden; others
 * are kept in fields and played again or switched on and off. ShowEffect is the common path: it
 * gets a copy, puts it below a parent and resets its scale. PrepareForRun must come before coin
 * moves and roll dirt, which do nothing until their copies exist. A theme may be set before or
 * after it.
 */
#include "Presentation/Character/CharacterEffectsController.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Random.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Presentation/Animation/AnimatorNames.h"
#include "Presentation/Character/CharacterEffectsConfig.h"
#include "Presentation/Character/CharacterShadow.h"
#include "Presentation/Effects/PickupEffects.h"
#include "Presentation/Effects/PowerEffects.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeEffect.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::ParticleSystem;
using Engine::Ref;
using Engine::SceneObject;
using Engine::Transform;

/// A template that is named by one of its components.
template <class T>
static Ref<SceneObject> TemplateOf(const Ref<T>& component) {
    // An empty component gives an empty template, which ShowEffect answers with no copy.
    return component ? Ref(component->Object()) : Ref<SceneObject>();
}

// Lent copies

void CharacterEffectsController::LentEffect::Take(const Ref<Transform>& copy) {
    // Records the parent the copy has at this moment, so ShowEffect sets the parent before the
    // copy gets here. An empty copy clears both fields.
    _copy = copy;
    _parent = copy ? Ref<Transform>(copy->Parent()) : Ref<Transform>();
}
bool CharacterEffectsController::LentEffect::IsShown() const {
    // The loan counts only while the copy is active and still below the recorded parent. One that
    // went back to the pool and now hangs below somebody else's parent fails the last test, so it
    // is neither used nor taken away from there.
    return _copy && _copy->Object().IsActive() && Ref<Transform>(_copy->Parent()) == _parent;
}
Ref<Transform> CharacterEffectsController::LentEffect::Copy() const { return IsShown() ? _copy : Ref<Transform>(); }
template <class T>
Ref<T> CharacterEffectsController::LentEffect::Find() const {
    return IsShown() ? _copy->Object().Find<T>() : Ref<T>();
}
void CharacterEffectsController::LentEffect::GiveBack() {
    // Despawns only what is still on loan, as the copy could belong to another user by now. The
    // reference is dropped either way, so a second call does nothing.
    if (IsShown())
        Components::PoolManager::Despawn(_copy->Object());
    _copy = {};
}

// Set-up

void CharacterEffectsController::OnReady() {
    CreateEffectsPool();
    if (_mysteryPowerupSelected)
        _mysteryPowerupSelected->AddListener({this, &CharacterEffectsController::ShowMysteryPowerupEffect});
}
// Lend calls this too, so an effect can be lent before OnReady has run. Whoever comes first picks
// the pool; later calls keep it.
void CharacterEffectsController::CreateEffectsPool() {
    if (_pool)
        return;
    _pool = _effectsPoolName.empty() ? Components::PoolManager::GetDefaultSpawnPool()
                                     : Components::PoolManager::Pools().GetOrCreate(_effectsPoolName);
}
// Returns the copy as the same type as the original. No parent or pose is set here; ShowEffect
// does that for its own copies.
template <class T>
Ref<T> CharacterEffectsController::Lend(const Ref<T>& original) {
    if (!original)
        return {};
    CreateEffectsPool();
    return _pool->Spawn(*original);
}

Transform& CharacterEffectsController::EffectsRoot() const { return _effectsRoot ? *_effectsRoot : GetTransform(); }
// Falls back in two steps: the given root, then the effects root, then the character's own
// transform. So there is a parent to use whatever content leaves out.
Transform& CharacterEffectsController::RootOr(const Ref<Transform>& root) const { return root ? *root : EffectsRoot(); }
// Empty when the type or the character's attach points are missing. RootOr turns that into the
// effects root, so the effect is still shown, only less exactly placed.
Ref<Transform> CharacterEffectsController::AttachPoint(const Ref<ModelAttachPointType>& type) const {
    return type && CharacterAttachPoints ? CharacterAttachPoints->GetAttachPoint(type) : Ref<Transform>();
}

// Can be called before each run: copies that exist are kept, and the coin effect is moved back
// from the magnet at the end.
void CharacterEffectsController::PrepareForRun() {
    if (!_coinEffectsTransform)
        _coinEffectsTransform = ShowEffect(_config->CoinPickupFX(), EffectsRoot(), false);
    if (!_powerupEffectsTransform)
        _powerupEffectsTransform = ShowEffect(_config->PowerupPickupFX(), EffectsRoot(), false);
    if (!_rollDirtEffect && _config->RollDirtFX()) {
        // A theme set earlier found no roll dirt to change, so it is applied to the new copy here.
        _rollDirtEffect = Engine::Copy(*_config->RollDirtFX(), &EffectsRoot());
        if (_currentTheme)
            _rollDirtEffect->ApplyTheme(*_currentTheme);
        HideRollDirt();
    }
    ResetCoinVFX();
}

void CharacterEffectsController::SetTheme(const Ref<ThemeConfig>& theme) {
    // The exchange empties the member list while the old effects are destroyed from the returned
    // one, so the new theme starts with an empty list.
    for (const Ref<ThemeEffect>& effect : std::exchange(_currentThemeEffects, {}))
        if (effect)
            Engine::Destroy(effect->Object());
    _currentTheme = theme;
    // Without a theme the old effects are gone, and the roll dirt keeps the look it had last.
    if (!theme)
        return;
    for (const Ref<ThemeEffect>& original : theme->ThemeEffects) {
        if (!original)
            continue;
        ThemeEffect& effect = Engine::Copy(*original, &EffectsRoot());
        // Initialized before it enters the list that OnUpdate walks.
        effect.Initialize(EffectsRoot());
        _currentThemeEffects.push_back(effect);
    }
    if (_rollDirtEffect)
        _rollDirtEffect->ApplyTheme(*theme);
}
void CharacterEffectsController::OnUpdate() {
    for (const Ref<ThemeEffect>& effect : _currentThemeEffects)
        if (effect)
            effect->UpdateEffect();
}

// Any effect

Ref<Transform> CharacterEffectsController::ShowEffect(const Ref<SceneObject>& effectTemplate, Transform& parent,
                                                      bool usePool) {
    if (!effectTemplate)
        return {};
    const Ref<SceneObject> copy = usePool ? Lend(effectTemplate) : Engine::Copy(*effectTemplate, &parent);
    if (!copy)
        return {};
    // A pooled copy may still have the parent and pose of its last use, so all three are set anew.
    // A copy of its own is made below the parent at once, and its position and rotation are left
    // alone.
    if (usePool) {
        copy->GetTransform().SetParent(&parent, false);
        copy->GetTransform().SetLocalPosition({});
        copy->GetTransform().SetLocalRotation({});
    }
    // Applies to both kinds of copy, so a scale set on the template's root has no effect.
    copy->GetTransform().SetLocalScale(Engine::One);
    return copy->GetTransform();
}
Ref<Transform> CharacterEffectsController::PlayEffectOnCharacter(const Ref<SceneObject>& effectTemplate,
                                                                 const Ref<ModelAttachPointType>& attachPointType,
                                                                 bool usePool) {
    return ShowEffect(effectTemplate, RootOr(AttachPoint(attachPointType)), usePool);
}
void CharacterEffectsController::StopEffectOnCharacter(const Ref<Transform>& effect) {
    if (effect)
        Components::PoolManager::Despawn(effect->Object());
}
// The first call makes the copy and stores its particle system in `effect`; later calls find it
// there and only play it again. The whole tree is searched, so the particles may sit below the
// copy's root.
void CharacterEffectsController::PlayOnce(Ref<ParticleSystem>& effect, const Ref<SceneObject>& effectTemplate,
                                          Transform& parent, bool usePool) {
    if (!effect)
        if (const Ref<Transform> copy = ShowEffect(effectTemplate, parent, usePool))
            effect = copy->Object().Find<ParticleSystem>(Engine::Scope::WholeTree);
    if (effect)
        effect->Play();
}

// Shadow

Ref<Transform> CharacterEffectsController::ShowShadow() {
    // Take overwrites the old reference, so a shadow still shown has to go back first or nobody
    // could return it.
    HideShadow();
    _shadowEffect.Take(ShowEffect(TemplateOf(_config->ShadowTemplate()), RootOr(_shadowRoot), true));
    // Set at each loan, since a pooled follower may still hold the centre of its last character.
    if (const auto follower = _shadowEffect.Find<ShadowEffectController>())
        follower->CharacterCenter = AttachPoint(_config->ShadowReferenceCenterPoint());
    return CurrentShadow();
}
void CharacterEffectsController::HideShowShadow() {
    if (_shadowEffect.IsShown())
        HideShadow();
    else
        ShowShadow();
}

// What carries the runner

void CharacterEffectsController::ShowJetpackEffects(bool show, const Ref<ModelAttachPoints>& jetpackAttachPoints) {
    // Compares the wish with the real state, so repeated calls change nothing. If the clouds went
    // back by themselves, showing them lends new ones and hiding them ends here.
    if (show == _jetpackEffects.IsShown())
        return;
    if (!show) {
        // Let go of the jetpack while the copy is still ours; after GiveBack, Find would return
        // nothing.
        if (const auto clouds = _jetpackEffects.Find<JetpackEffectsController>())
            clouds->Detach();
        return _jetpackEffects.GiveBack();
    }
    const auto clouds = Lend(_config->JetpackCloud());
    if (!clouds)
        return;
    _jetpackEffects.Take(clouds->GetTransform());
    if (jetpackAttachPoints)
        clouds->AttachToJetpack(*jetpackAttachPoints);
    clouds->StartBoost();
}
// Reaches only clouds that are shown now; a boost without them is not kept for later.
void CharacterEffectsController::ShowJetpackBoostEffect(float seconds) {
    if (const auto clouds = _jetpackEffects.Find<JetpackEffectsController>())
        clouds->StartBoost(seconds);
}
void CharacterEffectsController::ShowJetpackPuffEffect() {
    // No reference is kept, so puffs can overlap and HideAll doesn't reach them.
    const Ref<Transform> puff = ShowEffect(_config->JetpackPuff(), RootOr(_jetpackPuffEffectRoot), true);
    if (!puff)
        return;
    if (const auto particles = puff->Object().Find<ParticleSystem>(Engine::Scope::WholeTree))
        particles->Play();
    else
        Engine::LogError("[CharacterEffectsController] Jetpack puff effect doesn't have a particle system!");
}

// Works like ShowJetpackEffects, but has no boost to start.
void CharacterEffectsController::ShowPogostickEffects(bool show, const Ref<ModelAttachPoints>& pogostickAttachPoints) {
    if (show == _pogostickEffects.IsShown())
        return;
    if (!show) {
        if (const auto cloud = _pogostickEffects.Find<PogostickEffectsController>())
            cloud->Dettach();
        return _pogostickEffects.GiveBack();
    }
    const auto cloud = Lend(_config->PogostickCloud());
    if (!cloud)
        return;
    _pogostickEffects.Take(cloud->GetTransform());
    if (pogostickAttachPoints)
        cloud->AttachToPogostick(*pogostickAttachPoints);
}

// Stumbles, rolls and sparks

void CharacterEffectsController::ShowDizzyStars() {
    if (_dizzyStarsEffect.IsShown())
        return;
    // Hangs below the character's own transform, not the effects root. Without attach points the
    // stars stay where ShowEffect put them.
    _dizzyStarsEffect.Take(ShowEffect(_config->DizzyStarsFX(), GetTransform(), true));
    const auto follower = _dizzyStarsEffect.Find<DizzyStarsEffectsController>();
    if (follower && CharacterAttachPoints)
        follower->AttachToCharacter(GetTransform(), *CharacterAttachPoints);
}
void CharacterEffectsController::ShowBushLeaves() {
    if (!_bushLeavesEffect.IsShown())
        _bushLeavesEffect.Take(ShowEffect(_config->BushLeavesFX(), EffectsRoot(), true));
}
void CharacterEffectsController::ShowGrind() {
    if (!_grindEffect.IsShown())
        _grindEffect.Take(ShowEffect(_config->GrindFX(), EffectsRoot(), true));
}
void CharacterEffectsController::ShowRollDirt() {
    if (_rollDirtEffect)
        _rollDirtEffect->Object().SetActive(true);
}
void CharacterEffectsController::HideRollDirt() {
    if (_rollDirtEffect)
        _rollDirtEffect->Object().SetActive(false);
}
// Clouds, theme effects and flashes are left alone. The clouds end through their own Show methods,
// called with false.
void CharacterEffectsController::HideAll() {
    HideBushLeaves();
    HideShadow();
    HideDizzyStars();
    HideGrind();
    HideRollDirt();
}

// Flashes

void CharacterEffectsController::ShowHoverboardCrashEffect() {
    PlayOnce(_hoverboardCrashEffect, _config->HoverboardCrashEffect(), RootOr(_hoverboardCrashEffectRoot), false);
}
void CharacterEffectsController::ShowReviveEffect() {
    if (_reviveEffect)
        _reviveEffect->Play();
}
void CharacterEffectsController::ShowMysteryPowerupEffect(bool board) {
    if (board)
        return PlayOnce(_mysterPickupEffect, _config->MysteryPowerupFX(), RootOr(_mysteryPickupEffectRoot), false);
    // Looked up at first need and kept once found. A failed search is repeated at the next call,
    // so an animation that becomes active later is still found.
    if (!_powerupPickupAnimation)
        _powerupPickupAnimation = Object().Find<PowerupPickupAnimation>(Engine::Scope::ActiveTree);
    if (_powerupPickupAnimation)
        _powerupPickupAnimation->StartAnimation();
    else
        Engine::LogWarning("No powerup pickup animation found");
}

// Moves the one coin effect instead of making another. If the attach point can't be resolved, the
// offset counts from the effects root.
void CharacterEffectsController::PutCoinVFX(const Ref<ModelAttachPointType>& type, Engine::Vec3 offset) {
    if (!_coinEffectsTransform)
        return;
    _coinEffectsTransform->SetParent(&RootOr(AttachPoint(type)), false);
    _coinEffectsTransform->SetLocalPosition(offset);
}
void CharacterEffectsController::MoveCoinVFXToMagnet() { PutCoinVFX(_magnetVFXAttachPoint, {}); }
void CharacterEffectsController::ResetCoinVFX() {
    PutCoinVFX(_regularCoinVFXAttachPoint, _regularCoinVFXAttachPointOffset);
}

// Both parameters are taken by value, because the routine goes on after the loop that started it
// has ended.
static Engine::Routine PlayRing(Ref<Engine::Animator> ring, float delay) {
    if (delay > 0.0f)
        co_await Engine::Seconds(delay);
    // Tested after the wait, as the ring may have gone in the meantime.
    if (!ring)
        co_return;
    // A new random turn at each play, so that rings on the same spot don't look alike.
    ring->GetTransform().SetEulerAngles({0.0f, 0.0f, Engine::Random::Range(0.0f, 360.0f)});
    ring->SetTrigger(AnimationConstants::Play);
}
void CharacterEffectsController::ShowScoreBoosterEffects(int tier, bool maxed) {
    // Limits the tier to the slots there are: -1 gives 0 rings, 2 gives 2 and 5 gives 3. The
    // negative case is cut off before the cast, which would otherwise make it a huge number.
    const auto count = std::min(static_cast<std::size_t>(std::max(tier, 0)), _scoreBoosterEffectAnimators.size());
    for (std::size_t i = 0; i < count; ++i) {
        Ref<Engine::Animator>& ring = _scoreBoosterEffectAnimators[i];
        // Each slot gets its ring when a tier first needs it, so a low tier makes no rings it
        // doesn't show.
        if (!ring)
            if (const auto copy = ShowEffect(_config->ScoreBoosterFx(), RootOr(_effectsRootUpper), true))
                ring = copy->Object().Find<Engine::Animator>(Engine::Scope::WholeTree);
        if (ring)
            Engine::Start(*this, PlayRing(ring, static_cast<float>(i) * _config->ScoreBoosterFxDelay()));
    }
    // Doesn't depend on the tier: with tier 0 and `maxed` there are no rings, but this effect
    // still plays.
    if (maxed)
        PlayOnce(_scoreBoosterMaxEffect, _config->ScoreBoosterMaxFx(), RootOr(_effectsRootUpper), true);
}

void Describe(Engine::TypeBuilder<CharacterEffectsController>& type) {
    using C = CharacterEffectsController;
    // Only what content sets is listed; copies, loans and the pool exist at run time alone. The
    // revive effect may be left empty, and ShowReviveEffect then does nothing.
    type.Base<Engine::Component>()
        .Field<&C::_effectsPoolName>()
        .Field<&C::_config>()
        .Field<&C::_effectsRoot>()
        .Field<&C::_effectsRootUpper>()
        .Field<&C::_hoverboardCrashEffectRoot>()
        .Field<&C::_jetpackPuffEffectRoot>()
        .Field<&C::_mysteryPickupEffectRoot>()
        .Field<&C::_shadowRoot>()
        .Field<&C::_reviveEffect>(Engine::MayBeNone())
        .Field<&C::_magnetVFXAttachPoint>()
        .Field<&C::_regularCoinVFXAttachPoint>()
        .Field<&C::_regularCoinVFXAttachPointOffset>()
        .Field<&C::_mysteryPowerupSelected>();
}
static const Engine::Described<CharacterEffectsController> effectsController;

}  // namespace QARVO::Dunrail
