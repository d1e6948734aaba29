/*
 * Keeps a letter on the track in step with the hunt it belongs to. The spawner asks for the
 * current letter, spawns the pick-up, and then resets it and gives it its model. From then on the
 * hunt's progress event swaps the model, or despawns the pick-up. Both classes read the letter
 * through CurrentLetter, and an empty result means that there is nothing to show.
 */
#include "RunnerCore/Track/Pickups/LetterPickup.h"

#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

std::optional<char> LetterPickup::CurrentLetter(LetterType type) {
    return type == LetterType::WordHunt ? AppManagers::WordHunt().WordHuntInstance.GetCurrentLetter()
                                        : AppManagers::CharacterHunt().CharacterHuntInstance.GetCurrentLetter();
}

void LetterPickup::PickUp(CharacterMotor& motor) {
    _isPickedUp = true;  // first: the hunt goes on at once, and this one must not turn into the next letter
    Pickup::PickUp(motor);
}

// Clears the flag, for a pick-up that is used again would otherwise ignore the hunt's progress,
// and puts back whatever has moved or turned the animation root.
void LetterPickup::ResetPickup() {
    _isPickedUp = false;
    _animationRoot->SetLocalRotation({});
    _animationRoot->SetLocalPosition({});
}

// The letter "c" gives index 2 and so needs at least three meshes. A capital "C" gives -30, which
// is logged, and the old mesh stays.
void LetterPickup::UpdateLetterModel(char letter) {
    const int index = GetMeshIndex(letter);
    if (index >= 0 && index < std::ssize(_letterMeshes))
        _letterMeshFilter->SetMesh(_letterMeshes[index]);
    else
        Engine::LogError(Engine::Format("Couldn't find mesh for letter {0}", std::string(1, letter)));
}

void LetterPickup::OnEnabled() {
    auto& progress = _letterType == LetterType::WordHunt ? AppManagers::WordHunt().OnWordHuntProgress
                                                         : AppManagers::CharacterHunt().OnCharacterHuntProgress;
    _progress = progress.Subscribe({this, &LetterPickup::HandleProgress});
    if (_runPaused)
        _pauses = _runPaused->OnChanged.Subscribe({this, &LetterPickup::HandlePause});
}

void LetterPickup::OnDisabled() {
    _progress.End();
    _pauses.End();
}

void LetterPickup::HandleProgress() {
    if (_isPickedUp)
        return;
    if (const auto letter = CurrentLetter(_letterType))
        UpdateLetterModel(*letter);
    else
        Despawn();
}

// Runs through the subscription that OnEnabled makes only when _runPaused is set, so that one
// needs no check here. Either animator may be none.
void LetterPickup::HandlePause() {
    for (const auto& animator : {_animator, _glowAnimator})
        if (animator)
            animator->SetEnabled(!_runPaused->Value());
}

void LetterSpawner::Spawn(Engine::Vec3 position, Engine::Transform& parent) {
    // Asked before anything is spawned, so that no pick-up without a letter gets onto the track.
    const auto letter = LetterPickup::CurrentLetter(_letterType);
    if (!letter)
        return;
    SingleSpawner::Spawn(position, parent);
    const auto pickup = SpawnedTransform ? SpawnedTransform->Find<LetterPickup>() : Engine::Ref<LetterPickup>();
    if (!pickup)
        return;
    // A pick-up follows the hunt of its own type, so with a mismatch the next progress would turn
    // it into a letter of the other hunt. It gets neither the reset nor a model here.
    if (pickup->Type() != _letterType) {
        Engine::LogError(
            Engine::Format("The letter type on the pickup: {0} is not the same as the type set "
                           "on the spawner: {1}",
                           pickup->Type(), _letterType));
        return;
    }
    pickup->ResetPickup();
    pickup->UpdateLetterModel(*letter);
}

void Describe(Engine::TypeBuilder<LetterPickup>& type) {
    type.Base<Pickup>()
        .Field<&LetterPickup::_letterType>()
        .Field<&LetterPickup::_letterMeshes>()
        .Field<&LetterPickup::_letterMeshFilter>()
        .Field<&LetterPickup::_animator>()
        .Field<&LetterPickup::_glowAnimator>()
        .Field<&LetterPickup::_runPaused>()
        .Field<&LetterPickup::_animationRoot>();
}
static const Engine::Described<LetterPickup> pickup;

void Describe(Engine::TypeBuilder<LetterSpawner>& type) {
    type.Base<SingleSpawner>().Field<&LetterSpawner::_letterType>();
}
static const Engine::Described<LetterSpawner> spawner;

}  // namespace QARVO::Dunrail
