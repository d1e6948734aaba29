/*
 * Switches scene objects on or off by drawing from the random source that the caller passes in.
 * Initialize hides things, and ApplyRandomizer may run again for a later placement, so a call
 * settles the state anew instead of building on the last one. The Describe functions list the
 * fields that content sets.
 */
#include "RunnerCore/Track/Randomizers/ActivationRandomizers.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

// Groups are compared by address, so shown must point into _groups; null hides them all. An object
// listed in two groups follows the later one: if group 0 is shown and group 1 has it too, it ends
// up hidden.
void GroupActivationRandomizer::Show(const Group* shown) {
    for (const Group& group : _groups)
        for (const auto& object : group.SceneObjects)
            if (object)
                object->SetActive(&group == shown);
}

void RandomChildRandomizer::ApplyRandomizer(QarvoRandom& random) {
    const int count = GetTransform().ChildCount();
    if (count == 0)
        return;
    // If the second draw hung on the first, the outcome here would shift what later randomizers
    // get from the same seed.
    const bool showsAny = random.Value() <= _activationProbability;
    const int child = random.Range(0, count);  // drawn in any case
    ShowOnlyChild(GetTransform(), showsAny ? child : -1);
}

void WeightedChildRandomizer::ApplyRandomizer(QarvoRandom& random) {
    if (_children.empty())
        return;
    // What was shown at an earlier placement must go, or a part of the track that is used again collects all.
    for (const WeightedChild& child : _children)
        if (child.SceneObject)
            child.SceneObject->SetActive(false);
    if (random.Value() > _activationProbability)
        return;
    // An entry without an object can be picked too, and then nothing is shown.
    if (const WeightedChild* picked = random.WeightedElement(_children); picked && picked->SceneObject)
        picked->SceneObject->SetActive(true);
}

void Describe(Engine::TypeBuilder<ActivationRandomizer>& type) {
    type.Base<ChunkRandomizer>().Field<&ActivationRandomizer::_activationProbability>();
}
static const Engine::Described<ActivationRandomizer> activation;

static void Describe(Engine::TypeBuilder<GroupActivationRandomizer::Group>& type) {
    type.Field<&GroupActivationRandomizer::Group::Weight>().Field<&GroupActivationRandomizer::Group::SceneObjects>();
}
static const Engine::Described<GroupActivationRandomizer::Group> group;

void Describe(Engine::TypeBuilder<GroupActivationRandomizer>& type) {
    type.Base<ChunkRandomizer>().Field<&GroupActivationRandomizer::_groups>();
}
static const Engine::Described<GroupActivationRandomizer> groups;

void Describe(Engine::TypeBuilder<RandomChildRandomizer>& type) {
    type.Base<ChunkRandomizer>().Field<&RandomChildRandomizer::_activationProbability>();
}
static const Engine::Described<RandomChildRandomizer> child;

static void Describe(Engine::TypeBuilder<WeightedChild>& type) {
    type.Field<&WeightedChild::SceneObject>().Field<&WeightedChild::Weight>();
}
static const Engine::Described<WeightedChild> weightedChild;

void Describe(Engine::TypeBuilder<WeightedChildRandomizer>& type) {
    type.Base<ChunkRandomizer>()
        .Field<&WeightedChildRandomizer::_activationProbability>()
        .Field<&WeightedChildRandomizer::_children>();
}
static const Engine::Described<WeightedChildRandomizer> weightedChildren;

}  // namespace QARVO::Dunrail
