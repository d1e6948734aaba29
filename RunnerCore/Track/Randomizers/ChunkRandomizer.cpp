#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void ChunkRandomizer::SetChildrenActive(int shown) {
    const Engine::Transform& transform = GetTransform();
    for (int i = 0; i < transform.ChildCount(); ++i)
        transform.Child(i).Object().SetActive(i == shown);
}

static void Describe(Engine::TypeBuilder<ChunkRandomizer>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<ChunkRandomizer> randomizer;

}  // namespace QARVO::Dunrail
