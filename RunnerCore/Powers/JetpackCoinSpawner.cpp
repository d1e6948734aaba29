/*
 * Lays coins along a path that changes lanes at random, one step per frame, until a target z is
 * reached. Spawn with a runner has to come first, as it sets the start and the component that the
 * trail routine runs on. SetTarget then gives the end and the parent of the coins, and starts the
 * routine. The routine and WorldReposition share the position and the target, so the world can be
 * shifted while a trail is still being laid.
 */
#include "RunnerCore/Powers/JetpackCoinSpawner.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

void JetpackCoinSpawner::Log(std::string_view line) const {
    if (_debug)
        Engine::LogInfo(line);
}

void JetpackCoinSpawner::Spawn(Engine::Vec3 position, Engine::Transform& /*parent*/) {
    Log("JetpackCoinSpawner.Spawn");
    Reset();
    // A generator given through SetRandom is kept; otherwise one is made here, since NextTrack
    // can't do without it.
    if (!_random)
        _random = std::make_shared<QarvoRandom>();
    _position = position.z;
    _track = 0;
}
void JetpackCoinSpawner::Spawn(Engine::Vec3 position, Engine::Component& runner) {
    Spawn(position, runner.GetTransform());
    _runner = runner;
}
void JetpackCoinSpawner::SetTarget(float target, Engine::Transform& parent) {
    Log(Engine::Format("Jetpack coin spawner - SetTarget (spawning coins), target {0}", target));
    _target = target;
    _coinParent = parent;
    _trail = Start(*_runner, LayTrail(*this));
}
void JetpackCoinSpawner::Reset() {
    _trail.Stop();
    _spawnedCoins.clear();
}

Engine::Routine JetpackCoinSpawner::LayTrail(Engine::Ref<JetpackCoinSpawner> self) {
    int nodesLeft = self->_coinsBetweenPathNodes;
    self->Log(Engine::Format("Spawn internal _position {0} target {1}", self->_position, self->_target));
    for (; self->_position < self->_target; co_await Engine::NextFrame()) {
        self->LayCoin(static_cast<float>(self->_track));
        if (--nodesLeft <= 0) {
            self->_track = self->NextTrack();
            nodesLeft = self->_coinsBetweenPathNodes;
        }
        self->_position += self->_distanceBetweenCoins;
    }
}
/// On the way to another lane a coin lies between the two.
int JetpackCoinSpawner::NextTrack() {
    // With the default spacing, a trail from z 0 has coins at z 0 and 30 in lane 0. A step of 1
    // then puts one at z 60 in lane 0.5, and the next comes at z 90 in lane 1. From lane 1 the
    // same step is clamped away, and no coin is laid between.
    const int step = _random->Range(-1, 2);
    const int next = std::clamp(_track + step, -1, 1);
    if (next != _track) {
        _position += _distanceBetweenCoins;
        LayCoin(static_cast<float>(_track) + static_cast<float>(step) * 0.5f);
    }
    return next;
}
void JetpackCoinSpawner::LayCoin(float lane) {
    // Without a parent the trail still advances, but no coin is laid.
    if (!_coinParent)
        return;
    _spawner->Spawn({lane * WorldConstants::CellWidth, FlightHeight + _coinYOffset, _position}, *_coinParent);
    if (_spawner->SpawnedTransform)
        _spawnedCoins.push_back(_spawner->SpawnedTransform);
}

void JetpackCoinSpawner::WorldReposition(float amount) {
    Log(Engine::Format("Jetpack coin spawner world repositions. Number of controlled transforms: {0}",
                       _spawnedCoins.size()));
    // Both move by the same amount, so the length still to be laid doesn't change.
    _position -= amount;
    _target -= amount;
    for (const auto& coin : _spawnedCoins) {
        if (!coin || !_coinParent || coin->GetTransform().Parent() != _coinParent.Get())
            continue;  // collected: somebody else may have it by now
        Engine::Transform& transform = coin->GetTransform();
        transform.SetPosition(transform.Position() - Engine::Forward * amount);
    }
}

void Describe(Engine::TypeBuilder<JetpackCoinSpawner>& type) {
    using S = JetpackCoinSpawner;
    type.Base<Spawner>()
        .Field<&S::FlightHeight>()
        .Field<&S::_spawner>()
        .Field<&S::_coinYOffset>()
        .Field<&S::_distanceBetweenCoins>()
        .Field<&S::_coinsBetweenPathNodes>()
        .Field<&S::_debug>();
}
static const Engine::Described<JetpackCoinSpawner> jetpackCoinSpawner;

}  // namespace QARVO::Dunrail
