/*
 * Puts the children of one object in the order of their names and spreads them out, either at a
 * fixed spacing or each at the exit of the chunk in front.
 */
#include "RunnerCore/Track/Chunks/AutoLayoutChildren.h"

#include "Engine/Scene.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Chunks/Chunk.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

#include <algorithm>

namespace QARVO::Dunrail {

AutoLayoutChildren& AutoLayoutChildren::GetAutoLayoutRoot() {
    const auto existing = Engine::FindInScenes<AutoLayoutChildren>();
    return existing ? *existing : Engine::CreateObject("_layout").AddComponent<AutoLayoutChildren>();
}

void AutoLayoutChildren::LayoutChildren() {
    // Gathered before the loop below, as setting sibling indices there would change which child an
    // index gives.
    std::vector<Engine::Transform*> children;
    for (int i = 0; i < GetTransform().ChildCount(); ++i)
        children.push_back(&GetTransform().Child(i));
    std::stable_sort(children.begin(), children.end(), [](const Engine::Transform* a, const Engine::Transform* b) {
        return a->Object().Name() < b->Object().Name();
    });

    Engine::Vec3 end;
    // With a spacing of 200 the children land at 0, 200 and 400 along the direction. Back to back,
    // only a child with a Chunk moves the end on, so whatever follows one without it gets the same
    // place.
    for (int i = 0; i < std::ssize(children); ++i) {
        children[i]->SetSiblingIndex(i);
        children[i]->SetLocalPosition(BackToBack ? end : _direction * (_spacing * static_cast<float>(i)));
        if (const auto chunk = children[i]->Object().Find<Chunk>())
            end += WorldConstants::WorldFromCellPosition(chunk->Info().ExitAnchorOffset);
    }
}

void Describe(Engine::TypeBuilder<AutoLayoutChildren>& type) {
    type.Base<Engine::Component>()
        .Field<&AutoLayoutChildren::BackToBack>()
        .Field<&AutoLayoutChildren::_direction>()
        .Field<&AutoLayoutChildren::_spacing>()
        .Operation("LayoutChildren", &AutoLayoutChildren::LayoutChildren);
}
static const Engine::Described<AutoLayoutChildren> autoLayoutChildren;

}  // namespace QARVO::Dunrail
