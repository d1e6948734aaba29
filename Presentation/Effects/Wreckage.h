#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <span>
#include <vector>

namespace Engine {
class MeshFilter;
class MeshRenderer;
class ParticleSystem;
}  // namespace Engine

namespace QARVO::Dunrail {

class DunrailEntity;
class MainCharacterSystem;
class ReviveSystem;
struct DeathCause;

/// Throws aside what is cleared out of the runner's way, wagon by wagon, so that one sees why it is gone.
///
/// Only the looks fly: the things themselves are gone at once, and nobody runs into a picture. While nothing flies it
/// is switched off, and keeps the pieces for the next crash.
class Wreckage final : public Engine::Component {
protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<Wreckage>& type);

    struct Piece {
        Engine::Ref<Engine::MeshFilter> shape;
        Engine::Ref<Engine::MeshRenderer> look;
        Engine::Vec3 from;  // its place in the world when it was hit
        Engine::Quat turned;
        Engine::Vec3 scale;
        Engine::Vec3 velocity;
        Engine::Vec3 spin;  // degrees a second
    };
    void HandleClearing(std::span<const Engine::Ref<DunrailEntity>> things);
    void HandleKnockingOver(Engine::Ref<DunrailEntity> thing);
    void HandleKilled(const DeathCause& cause);
    void Begin();
    void Burst();
    void Throw(const DunrailEntity& thing);
    void Throw(const Engine::MeshRenderer& look);
    Piece& TakePiece();
    void Move();
    void PutAway();

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<ReviveSystem> _reviveSystem;
    std::vector<Engine::Ref<Engine::ParticleSystem>> _bursts;  // where he crashed
    float _seconds = 0.5f;                                     // until all is gone
    float _ahead = 2.2f;                                       // as fast as the runner, and more
    Engine::Vec3 _push{150.0f, 130.0f, 0.0f};                  // aside and up, in units a second
    float _gravity = 200.0f;                                   // units a second, each second
    Engine::Vec3 _spin{-160.0f, 120.0f, 260.0f};               // degrees a second

    std::vector<Piece> _pieces;
    std::size_t _flying = 0;  // of them, from the first on
    float _time = 0.0f;
};

}  // namespace QARVO::Dunrail
