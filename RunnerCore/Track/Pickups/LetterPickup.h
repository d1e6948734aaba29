#pragma once

#include "RunnerCore/Track/Pickups/Pickup.h"
#include "RunnerCore/Track/Spawning/Spawner.h"

#include <vector>

namespace Engine {
class Animator;
class Mesh;
class MeshFilter;
}  // namespace Engine

namespace QARVO::Dunrail {

/// The next letter of a word that is collected in runs. While it lies on the track it turns into whichever
/// letter comes next.
class LetterPickup final : public Pickup {
public:
    enum class LetterType { WordHunt = 0, CharacterHunt = 1 };

    static std::optional<char> CurrentLetter(LetterType type);

    void PickUp(CharacterMotor& motor) override;
    void ResetPickup();
    void UpdateLetterModel(char letter);  // "a" to "z"
    static int GetMeshIndex(char letter) { return letter - 'a'; }
    LetterType Type() const { return _letterType; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<LetterPickup>& type);
    void HandleProgress();
    void HandlePause();

    // Set in content.
    LetterType _letterType = LetterType::WordHunt;
    std::vector<Engine::Ref<Engine::Mesh>> _letterMeshes;  // from "a" on
    Engine::Ref<Engine::MeshFilter> _letterMeshFilter;
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Animator> _glowAnimator;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Engine::Transform> _animationRoot;

    bool _isPickedUp = false;
    Engine::Subscription _progress, _pauses;
};

/// Puts the next letter of its word on the track, as long as there is one to find.
class LetterSpawner final : public SingleSpawner {
public:
    void Spawn(Engine::Vec3 position, Engine::Transform& parent) override;

private:
    friend void Describe(Engine::TypeBuilder<LetterSpawner>& type);
    LetterPickup::LetterType _letterType = LetterPickup::LetterType::WordHunt;  // set in content
};

}  // namespace QARVO::Dunrail
