/*
 * Rounds positions to the cells of the track, axis by axis, and registers the fields of two
 * components for building chunks. Snap is static and works on its arguments alone, so it can be
 * called without a Snappable.
 */
#include "RunnerCore/Track/Blocks/Authoring.h"

#include "Engine/Types.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

Engine::Vec3 Snappable::Snap(Engine::Vec3 p, bool snapX, bool snapY, bool snapZ, bool halfSnapZ, bool halfSnapY) {
    // Rounds to the nearest whole number of steps: with a step of 2, 4.6 becomes 2.3 steps, then
    // 2, then 4. An axis whose flag is off passes through unchanged, and x has no half step.
    const auto nearest = [](float value, float step) {
        return static_cast<float>(Engine::NearestInt(value / step)) * step;
    };
    using namespace WorldConstants;
    return {snapX ? nearest(p.x, CellWidth) : p.x,
            snapY ? nearest(p.y, halfSnapY ? CellHeight / 2.0f : CellHeight) : p.y,
            snapZ ? nearest(p.z, halfSnapZ ? HalfCellDepth : CellDepth) : p.z};
}

static void Describe(Engine::TypeBuilder<Snappable>& type) {
    type.Base<Engine::Component>()
        .Field<&Snappable::SnapX>()
        .Field<&Snappable::SnapY>()
        .Field<&Snappable::SnapZ>()
        .Field<&Snappable::HalfSnapZ>()
        .Field<&Snappable::HalfSnapY>();
}
static const Engine::Described<Snappable> snappable;

static void Describe(Engine::TypeBuilder<ToolboxTemplate>& type) {
    type.Base<Engine::Component>()
        .Field<&ToolboxTemplate::PlacementLocation>()
        .Field<&ToolboxTemplate::TransformParentPath>()
        .Field<&ToolboxTemplate::ToolboxHierarchyPath>()
        .Field<&ToolboxTemplate::RequireSelectedChunk>();
}
static const Engine::Described<ToolboxTemplate> toolboxTemplate;

}  // namespace QARVO::Dunrail
