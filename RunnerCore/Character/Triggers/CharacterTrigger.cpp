/*
 * Turns physics contacts with the runner into enter and exit events that other components can
 * listen to. A volume gets or checks its collider when it is created, looks for a CharacterMotor
 * on whatever touches it, and raises its event with that motor. SpeedTrigger has no volume: it
 * listens to a CharacterTrigger and answers with a speed boost. ThemedAssetCharacterTrigger has
 * none either, and passes on the entries of a trigger found above its spawned asset.
 */
#include "RunnerCore/Character/Triggers/CharacterTrigger.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"
#include "Presentation/Theme/ThemedAsset.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

using Common::Layers;
using namespace Engine;

// Empty when the collider's object has no motor, which is how the handlers below tell the runner
// from anything else.
static Ref<CharacterMotor> MotorOf(const Collider& collider) { return collider.Object().Find<CharacterMotor>(); }

static void AddVolume(SceneObject& object, Vec3 center, Vec3 size) {
    object.SetLayer(Layers::CharacterTrigger.Value());
    auto& box = object.AddComponent<BoxCollider>();
    box.SetSize(size);
    box.SetCenter(center);
    box.SetIsTrigger(true);
}

// CharacterTrigger

void CharacterTrigger::OnCreated() {
    switch (_colliderType) {
        case ColliderType::Custom:
            return UseOwnCollider();
        case ColliderType::LowCell:
            return MakeBox(WorldConstants::CellHeight / 3.0f);
        case ColliderType::Default:
            LogWarning("CharacterTrigger " + Name() +
                       " is puttin a weird collider on itself because it has collider type default. Are you SURE "
                       "you want to do that??");
            return MakeBox(WorldConstants::CellHeight);
    }
}
void CharacterTrigger::MakeBox(float height) {
    const Vec3 size{WorldConstants::CellWidth, height, WorldConstants::CellDepth};
    // Raised by half its height and moved forward by half its depth, the box stands on the
    // object's origin and begins there, while it stays centred across the lane. A height of 3 puts
    // the centre at 1.5 and covers 0 to 3.
    AddVolume(Object(), {0.0f, size.y * 0.5f, size.z * 0.5f}, size);
}
void CharacterTrigger::UseOwnCollider() {
    // An object with its own collider may come on another layer. It is moved to the one AddVolume
    // uses, so that both kinds of trigger meet the same colliders.
    if (const int layer = Layer(); layer != Layers::CharacterTrigger.Value()) {
        LogWarning(
            Format("Changing layer on Character Trigger from {0} to CharacterTrigger. GO Name: {1}", layer, Name()));
        Object().SetLayer(Layers::CharacterTrigger.Value());
    }
    if (!Object().Find<Collider>())
        LogError("Missing collider on CharacterTrigger " + Name());
}

// Rearms a trigger that fires once: from Exited it goes back to Ready.
void CharacterTrigger::OnEnabled() { _state = TriggerState::Ready; }
void CharacterTrigger::OnDisabled() {
    // Leaves by the ordinary exit, with its checks and its change of state. Once the runner has
    // gone the state is no longer Entered, so his exit isn't raised a second time.
    if (_forceComplete && _state == TriggerState::Entered && _lastCollider)
        OnTriggerExit(*_lastCollider);
}

void CharacterTrigger::OnTriggerEnter(Collider& other) {
    const auto motor = MotorOf(other);
    if (_forceComplete && motor)  // what is no runner must not take his place
        _lastCollider = other;
    // With _triggerOnce the state goes from Ready to Entered to Exited, and further entries are
    // refused until OnEnabled. Without it the state has no say in who may enter.
    if (!DetectCollisions || (_triggerOnce && _state != TriggerState::Ready) || !motor)
        return;
    // Set before the event goes out, so whatever a listener sets off already finds the trigger
    // entered.
    _state = TriggerState::Entered;
    OnCharacterEnter.Raise(motor);
}
void CharacterTrigger::OnTriggerExit(Collider& other) {
    const auto motor = MotorOf(other);
    if (!DetectCollisions || _state != TriggerState::Entered || !motor)
        return;
    _state = _triggerOnce ? TriggerState::Exited : TriggerState::Ready;
    OnCharacterExit.Raise(motor);
}

void Describe(TypeBuilder<TriggerBase>& type) {
    type.Base<Component>().Field<&TriggerBase::OnCharacterEnter>().Field<&TriggerBase::OnCharacterExit>();
}
static const Described<TriggerBase> triggerBase;

void Describe(TypeBuilder<CharacterTrigger>& type) {
    type.Base<TriggerBase>()
        .Field<&CharacterTrigger::DetectCollisions>()
        .Field<&CharacterTrigger::_colliderType>()
        .Field<&CharacterTrigger::_triggerOnce>()
        .Field<&CharacterTrigger::_forceComplete>();
}
static const Described<CharacterTrigger> characterTrigger;

// ProximityTrigger

Vec3 ProximityTrigger::GetBoxSize() const {
    // Centred on its position, the box reaches 200 to either side and 210 up and down.
    constexpr float kTriggerWidth = 400.0f, kTriggerHeight = 420.0f, kTriggerDepth = 1.0f;
    return {kTriggerWidth, kTriggerHeight, kTriggerDepth};
}
// Lies before the object along z: with a distance of 40 and a depth of 1 it spans -40.5 to -39.5.
void ProximityTrigger::OnCreated() { AddVolume(Object(), {0.0f, 0.0f, -_distance}, GetBoxSize()); }
void ProximityTrigger::OnTriggerEnter(Collider& other) {
    if (const auto motor = MotorOf(other))
        OnCharacterEnter.Raise(motor);
}
void Describe(TypeBuilder<ProximityTrigger>& type) { type.Base<TriggerBase>().Field<&ProximityTrigger::_distance>(); }
static const Described<ProximityTrigger> proximityTrigger;

// SpeedTrigger

void SpeedTrigger::OnCreated() { _trigger->OnCharacterEnter.Add({this, &SpeedTrigger::HandleEnter}); }
// Runs for each entry the trigger reports, so that trigger's _triggerOnce decides whether the
// runner can be boosted again.
void SpeedTrigger::HandleEnter(Ref<CharacterMotor> motor) {
    motor->AddSpeedBoost(_additiveAmount, _multiplerAmount, _boostDuration);
}
void Describe(TypeBuilder<SpeedTrigger>& type) {
    type.Base<Component>()
        .Field<&SpeedTrigger::_trigger>()
        .Field<&SpeedTrigger::_additiveAmount>()
        .Field<&SpeedTrigger::_multiplerAmount>()
        .Field<&SpeedTrigger::_boostDuration>();
}
static const Described<SpeedTrigger> speedTrigger;

// ThemedAssetCharacterTrigger

void ThemedAssetCharacterTrigger::OnCreated() {
    if (!_asset) {
        LogError("Missing ThemedAsset reference");
        return;
    }
    _asset->OnAssetSpawned.Add({this, &ThemedAssetCharacterTrigger::HandleSpawned});
    _asset->OnAssetDespawned.Add({this, &ThemedAssetCharacterTrigger::HandleDespawned});
}
void ThemedAssetCharacterTrigger::HandleSpawned() {
    HandleDespawned();  // from where it stood before
    // Looked up at each spawn, because the asset may stand under another piece of track than last
    // time.
    _trigger = _asset->Object().Find<TriggerBase>(Scope::Parents);
    if (_trigger) {
        _trigger->OnCharacterEnter.Add({this, &ThemedAssetCharacterTrigger::HandleEnter});
        return;
    }
    const Transform* parent = GetTransform().Parent();
    LogError("ThemedAsset " + Name() +
             " is spawned on in a hiearchy that does not have a TriggerBase: Parent=" + (parent ? parent->Name() : ""));
}
void ThemedAssetCharacterTrigger::HandleDespawned() {
    if (_trigger)
        _trigger->OnCharacterEnter.Remove({this, &ThemedAssetCharacterTrigger::HandleEnter});
    _trigger = {};
}
void ThemedAssetCharacterTrigger::HandleEnter(Ref<CharacterMotor> motor) {
    // The subscription outlasts a deactivation of this object, so entries are dropped here while
    // it is inactive. Exits are not passed on.
    if (Object().IsActiveInTree())
        OnCharacterEnter.Raise(motor);
}
void Describe(TypeBuilder<ThemedAssetCharacterTrigger>& type) {
    type.Base<TriggerBase>().Field<&ThemedAssetCharacterTrigger::_asset>();
}
static const Described<ThemedAssetCharacterTrigger> themedAssetCharacterTrigger;

}  // namespace QARVO::Dunrail
