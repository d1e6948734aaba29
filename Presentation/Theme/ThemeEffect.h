#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace Engine {
class Renderer;
}
namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class MainCharacterSystem;

/// Scenery that travels with the runner: snow, leaves, a flock of birds. His effects place it in each frame.
class ThemeEffect : public Engine::Component {
public:
    virtual void Initialize(Engine::Transform& root) = 0;
    virtual void Play() { _playEffect.Raise(); }
    virtual void Stop() { _stopEffect.Raise(); }
    virtual void UpdateEffect() = 0;

protected:
    friend void Describe(Engine::TypeBuilder<ThemeEffect>& type);
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in content.
    bool _runOnly = true;  // plays from the start of a run to its end
    Engine::Ref<Common::EventChannel> _gameStartedRun;
    Engine::Ref<Common::EventChannel> _gameEndedRun;
    Engine::Vec3 _offset;  // from the runner
    Engine::Event<> _playEffect;
    Engine::Event<> _stopEffect;

    Engine::Ref<CharacterMotor> _motor;

private:
    Engine::Subscription _started, _ended;
};

/// Goes wherever the runner goes. Nothing uses it yet: petals have a ThemeEffectFollowPlayerZOnly.
class ThemeEffectFollowPlayer final : public ThemeEffect {
public:
    void Initialize(Engine::Transform& root) override;
    void UpdateEffect() override;

private:
    friend void Describe(Engine::TypeBuilder<ThemeEffectFollowPlayer>& type);
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;  // set in content
};

/// Goes along the track with him, but neither aside nor up.
class ThemeEffectFollowPlayerZOnly final : public ThemeEffect {
public:
    void Initialize(Engine::Transform& root) override;
    void UpdateEffect() override;

private:
    Engine::Vec3 _originalPosition;
};
void Describe(Engine::TypeBuilder<ThemeEffectFollowPlayerZOnly>& type);

/// Lets a texture run over its object: water, conveyor belts. Nothing uses it yet.
class TextureOffsetAnimation final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<TextureOffsetAnimation>& type);
    void ApplyOffset();

    // Set in content.
    Engine::Vec2 _speed;  // widths and heights of the texture a second
    Engine::Vec2 _offset;
    Engine::Ref<Common::BoolVariable> _runPaused;

    Engine::Ref<Engine::Renderer> _renderer;
};

}  // namespace QARVO::Dunrail
