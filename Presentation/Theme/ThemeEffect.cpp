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

void ThemeEffect::OnEnabled() {
    if (_runOnly && _gameStartedRun)
        _started = _gameStartedRun->Subscribe({this, &ThemeEffect::Play});
    if (_runOnly && _gameEndedRun)
        _ended = _gameEndedRun->Subscribe({this, &ThemeEffect::Stop});
}
void ThemeEffect::OnDisabled() {
    _started.End();
    _ended.End();
}

void ThemeEffectFollowPlayer::Initialize(Engine::Transform& root) {
    _motor = _mainCharacterSystem->MainCharacter()->Motor();
    GetTransform().SetParent(&root, true);
    UpdateEffect();
}
void ThemeEffectFollowPlayer::UpdateEffect() {
    GetTransform().SetPosition(_motor->WorldBodyCenterPosition() + _offset);
}

void ThemeEffectFollowPlayerZOnly::Initialize(Engine::Transform& root) {
    _motor = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>()->MainCharacter()->Motor();
    _originalPosition = GetTransform().Position();
    GetTransform().SetParent(&root, true);
    UpdateEffect();
}
void ThemeEffectFollowPlayerZOnly::UpdateEffect() {
    GetTransform().SetPosition(
        Engine::Vec3{_originalPosition.x, _originalPosition.y, _motor->WorldBodyCenterPosition().z} + _offset);
}

void TextureOffsetAnimation::OnCreated() {
    _renderer = Object().Find<Engine::Renderer>();
    ApplyOffset();
}
void TextureOffsetAnimation::OnUpdate() {
    if (_runPaused->Value())
        return;
    _offset = _offset + _speed * Engine::Time::Delta();
    ApplyOffset();
}
void TextureOffsetAnimation::ApplyOffset() { _renderer->OwnMaterial()->SetOffset(ShaderConstants::_MainTex, _offset); }

void Describe(Engine::TypeBuilder<ThemeEffect>& type) {
    type.Base<Engine::Component>()
        .Field("_runOnly", &ThemeEffect::_runOnly)
        .Field("_gameStartedRun", &ThemeEffect::_gameStartedRun)
        .Field("_gameEndedRun", &ThemeEffect::_gameEndedRun)
        .Field("_offset", &ThemeEffect::_offset)
        .Field("_playEffect", &ThemeEffect::_playEffect)
        .Field("_stopEffect", &ThemeEffect::_stopEffect);
}
void Describe(Engine::TypeBuilder<ThemeEffectFollowPlayer>& type) {
    type.Base<ThemeEffect>().Field("_mainCharacterSystem", &ThemeEffectFollowPlayer::_mainCharacterSystem);
}
void Describe(Engine::TypeBuilder<ThemeEffectFollowPlayerZOnly>& type) { type.Base<ThemeEffect>(); }
void Describe(Engine::TypeBuilder<TextureOffsetAnimation>& type) {
    type.Base<Engine::Component>()
        .Field("_speed", &TextureOffsetAnimation::_speed)
        .Field("_offset", &TextureOffsetAnimation::_offset)
        .Field("_runPaused", &TextureOffsetAnimation::_runPaused);
}
static const Engine::Described<ThemeEffect> themeEffect;
static const Engine::Described<ThemeEffectFollowPlayer> followPlayer;
static const Engine::Described<ThemeEffectFollowPlayerZOnly> followPlayerZOnly;
static const Engine::Described<TextureOffsetAnimation> textureOffsetAnimation;

}  // namespace QARVO::Dunrail
