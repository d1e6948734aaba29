/*
 * Spreads coins evenly over t along a curve and, if set so, stretches the row and adds coins as
 * the speed modifier rises. Spawn settles the count first, then asks the curve for each place. A
 * coin with a repositioner remembers its t and, when the speed-change event comes, asks the same
 * spawner for its place again.
 */
#include "RunnerCore/Track/Spawning/CurveSpawner.h"

#include "Engine/Rendering/Sketch.h"
#include "Foundation/Events/EventChannel.h"
#include "Presentation/Effects/PickupEffects.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Pickups/Pickup.h"
#include "RunnerCore/Track/Spawning/Curve.h"

namespace QARVO::Dunrail {

// Needs a main character with a motor. It is asked only when _scaleWithSpeed is set, so a row of
// fixed size works without one.
float CurveSpawner::SpeedModifier() const { return _mainCharacterSystem->MainCharacter()->Motor()->SpeedModifier(); }

int CurveSpawner::NumberOfItems() const {
    if (!_scaleWithSpeed)
        return _baseNumItems;
    // Half an item is taken off so that a small rounding error can't tip the floor: 5 items give
    // floor(4.5) + 1 = 5 at modifier 1 and floor(6.75) + 1 = 7 at modifier 1.5.
    return Engine::FloorToInt((static_cast<float>(_baseNumItems) - 0.5f) * SpeedModifier()) + 1;
}

Engine::Vec3 CurveSpawner::GetCurvePositionAt(float t) const {
    return _scaleWithSpeed ? _curve->SpeedScaledPosition(t, _scaleT, SpeedModifier())
                           : _curve->GetRelativePositionAt(t);
}

void CurveSpawner::Spawn(Engine::Vec3 position, Engine::Transform& parent) {
    if (Engine::Sketch::HasBegun())
        _curve->DrawGizmo(position);
    const int count = NumberOfItems();
    for (int i = 0; i < count; ++i) {
        // A single coin lies in the middle, as count - 1 would be a division by zero. Otherwise
        // the first lies at t = 0 and the last at t = 1.
        const float t = count == 1 ? 0.5f : static_cast<float>(i) / static_cast<float>(count - 1);
        const Engine::Vec3 place = position + GetCurvePositionAt(t);
        const auto item = SpawnItem(place, {}, parent);
        const auto coin = item ? item->Find<CoinPickup>() : Engine::Ref<CoinPickup>();
        if (!coin)
            continue;
        coin->IsInAir = _isInAir && i > 0;
        if (_scaleWithSpeed && _repositionWithSpeed && coin->CurveItemRepositioner)
            coin->CurveItemRepositioner->Initialize(*this, t);
        if (coin->Rotator())
            coin->Rotator()->SetSpawnZ(place.z);
    }
}

void CurveItemRepositioner::Initialize(CurveSpawner& spawner, float t) {
    _curveSpawner = spawner;
    _t = t;
    _speedChanges = Subscribe(_speedChangeEventChannel, {this, &CurveItemRepositioner::HandleSpeedChange});
}

void CurveItemRepositioner::HandleSpeedChange() {
    // The number of coins isn't worked out again, so those already there only move along the curve
    // with their old t.
    GetTransform().SetLocalPosition(_curveSpawner->GetCurvePositionAt(_t));
}

void Describe(Engine::TypeBuilder<CurveSpawner>& type) {
    type.Base<Spawner>()
        .Field<&CurveSpawner::_curve>()
        .Field<&CurveSpawner::_baseNumItems>()
        .Field<&CurveSpawner::_scaleWithSpeed>()
        .Field<&CurveSpawner::_repositionWithSpeed>()
        .Field<&CurveSpawner::_scaleT>()
        .Field<&CurveSpawner::_mainCharacterSystem>()
        .Field<&CurveSpawner::_isInAir>();
}
static const Engine::Described<CurveSpawner> spawner;

void Describe(Engine::TypeBuilder<CurveItemRepositioner>& type) {
    type.Base<Engine::Component>().Field<&CurveItemRepositioner::_speedChangeEventChannel>();
}
static const Engine::Described<CurveItemRepositioner> repositioner;

}  // namespace QARVO::Dunrail
