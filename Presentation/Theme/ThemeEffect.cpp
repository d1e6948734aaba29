/*
 * Keeps scenery beside the runner and lets textures slide with time. A ThemeEffect raises its play
 * and stop events when the run channels fire, while its subclasses look up the runner's motor in
 * Initialize and read it in UpdateEffect, so Initialize has to come first. TextureOffsetAnimation
 * stands apart from them and moves itself in its own OnUpdate.
 */
#include "Presentation/Theme/ThemeEffect.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

// Each channel is checked by itself, so an effect may have a start and no end. Without _runOnly it
// listens to neither, and Play and Stop are left to direct callers.
void ThemeEffect::OnEnabled() {
    if (_runOnly && _gameStartedRun)
        _started = _gameStartedRun->Subscribe({this, &ThemeEffect::Play});
    if (_runOnly && _gameEndedRun)
        _ended = _gameEndedRun->Subscribe({this, &ThemeEffect::Stop});
}
// Both are ended without asking whether OnEnabled filled them. Enabling again subscribes anew.
void ThemeEffect::OnDisabled() {
    _started.End();
    _ended.End();
}

void ThemeEffectFollowPlayer::Initialize(Engine::Transform& root) {
    // The main character has to exist by now. His motor is kept, so another character would need a
    // new Initialize.
    _motor = _mainCharacterSystem->MainCharacter()->Motor();
    GetTransform().SetParent(&root, true);
    UpdateEffect();
}
void ThemeEffectFollowPlayer::UpdateEffect() {
    GetTransform().SetPosition(_motor->WorldBodyCenterPosition() + _offset);
}

void ThemeEffectFollowPlayerZOnly::Initialize(Engine::Transform& root) {
    _motor = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>()->MainCharacter()->Motor();
    // Read before UpdateEffect moves the object, else the offset would already be in it.
    _originalPosition = GetTransform().Position();
    GetTransform().SetParent(&root, true);
    UpdateEffect();
}
// Counts from the original position each time, so the offset does not add up over the frames: from
// (3, 10, 0) with an offset of (0, 0, 20) and the runner at z 100 it comes to (3, 10, 120).
void ThemeEffectFollowPlayerZOnly::UpdateEffect() {
    GetTransform().SetPosition(
        Engine::Vec3{_originalPosition.x, _originalPosition.y, _motor->WorldBodyCenterPosition().z} + _offset);
}

// Shows the offset set in content at once, even if the run is paused. The renderer has to be found
// first, for ApplyOffset uses it.
void TextureOffsetAnimation::OnCreated() {
    _renderer = Object().Find<Engine::Renderer>();
    ApplyOffset();
}
void TextureOffsetAnimation::OnUpdate() {
    if (_runPaused->Value())
        return;
    // Scaled by the frame's time, so the frame rate does not matter: a speed of 0.5 over 0.02
    // seconds adds 0.01. A pause keeps the offset, and the texture goes on from there.
    _offset = _offset + _speed * Engine::Time::Delta();
    ApplyOffset();
}
void TextureOffsetAnimation::ApplyOffset() { _renderer->OwnMaterial()->SetOffset(ShaderConstants::_MainTex, _offset); }

void Describe(Engine::TypeBuilder<ThemeEffect>& type) {
    type.Base<Engine::Component>()
        .Field<&ThemeEffect::_runOnly>()
        .Field<&ThemeEffect::_gameStartedRun>()
        .Field<&ThemeEffect::_gameEndedRun>()
        .Field<&ThemeEffect::_offset>()
        .Field<&ThemeEffect::_playEffect>()
        .Field<&ThemeEffect::_stopEffect>();
}
void Describe(Engine::TypeBuilder<ThemeEffectFollowPlayer>& type) {
    type.Base<ThemeEffect>().Field<&ThemeEffectFollowPlayer::_mainCharacterSystem>();
}
// Has no fields of its own for content: it asks the SystemProvider for the character system, and
// takes its original position from the scene.
void Describe(Engine::TypeBuilder<ThemeEffectFollowPlayerZOnly>& type) { type.Base<ThemeEffect>(); }
void Describe(Engine::TypeBuilder<TextureOffsetAnimation>& type) {
    type.Base<Engine::Component>()
        .Field<&TextureOffsetAnimation::_speed>()
        .Field<&TextureOffsetAnimation::_offset>()
        .Field<&TextureOffsetAnimation::_runPaused>();
}
static const Engine::Described<ThemeEffect> themeEffect;
static const Engine::Described<ThemeEffectFollowPlayer> followPlayer;
static const Engine::Described<ThemeEffectFollowPlayerZOnly> followPlayerZOnly;
static const Engine::Described<TextureOffsetAnimation> textureOffsetAnimation;

}  // namespace QARVO::Dunrail
