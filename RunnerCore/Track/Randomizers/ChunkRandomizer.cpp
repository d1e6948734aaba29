/*
 * Shows one direct child of a transform and hides the others by comparing indices, so an index
 * that matches none hides them all.
 */
#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void ShowOnlyChild(const Engine::Transform& parent, int index) {
    for (int i = 0; i < parent.ChildCount(); ++i)
        parent.Child(i).Object().SetActive(i == index);
}

static void Describe(Engine::TypeBuilder<ChunkRandomizer>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<ChunkRandomizer> randomizer;

}  // namespace QARVO::Dunrail
