#pragma once

#include "Engine/EnumNames.h"
#include "RunnerCore/Character/Triggers/TriggerBase.h"

namespace QARVO::Dunrail {

/// A volume in the track that reacts to the runner.
class CharacterTrigger final : public TriggerBase {
public:
    enum class ColliderType {
        Default = 0,    // one cell of the track
        LowCell = 1,    // its lower third
        Custom = 9999,  // the object brings its own
    };

    bool DetectCollisions = true;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnTriggerEnter(Engine::Collider& other) override;
    void OnTriggerExit(Engine::Collider& other) override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterTrigger>& type);
    void MakeBox(float height);
    void UseOwnCollider();

    enum class TriggerState { Ready, Entered, Exited };

    // Set in content.
    ColliderType _colliderType = ColliderType::Custom;
    bool _triggerOnce = true;     // until it is enabled again
    bool _forceComplete = false;  // who is inside when it is disabled counts as gone

    Engine::Ref<Engine::Collider> _lastCollider;
    TriggerState _state = TriggerState::Ready;
};

/// Notices the runner a distance before its object, on every lane and at any height. Nothing uses it yet: the track has
/// CharacterTriggers.
class ProximityTrigger final : public TriggerBase {
public:
    Engine::Vec3 GetBoxSize() const;

protected:
    void OnCreated() override;
    void OnTriggerEnter(Engine::Collider& other) override;

private:
    friend void Describe(Engine::TypeBuilder<ProximityTrigger>& type);

    float _distance = 40.0f;  // set in content
};

/// Makes whoever enters a trigger faster.
class SpeedTrigger final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<SpeedTrigger>& type);
    void HandleEnter(Engine::Ref<CharacterMotor> motor);

    // Set in content.
    Engine::Ref<CharacterTrigger> _trigger;
    float _additiveAmount = 0.0f;
    float _multiplerAmount = 1.0f;
    float _boostDuration = 1.5f;  // seconds
};

class ThemedAsset;

/// Hands on to a theme's decoration what the piece of track notices under which it stands.
class ThemedAssetCharacterTrigger final : public TriggerBase {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<ThemedAssetCharacterTrigger>& type);
    void HandleSpawned();
    void HandleDespawned();
    void HandleEnter(Engine::Ref<CharacterMotor> motor);

    Engine::Ref<ThemedAsset> _asset;  // set in content

    Engine::Ref<TriggerBase> _trigger;
};

}  // namespace QARVO::Dunrail

template <>
inline constexpr std::array Engine::FarValues<QARVO::Dunrail::CharacterTrigger::ColliderType>{
    QARVO::Dunrail::CharacterTrigger::ColliderType::Custom};
