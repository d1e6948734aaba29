#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <string>

// What the tools read in which chunks are built. A run has no use for it.
namespace QARVO::Dunrail {

/// Keeps its object on the grid of the track. Nothing uses it yet: chunks are drawn as text, on the grid.
class Snappable final : public Engine::Component {
public:
    static Engine::Vec3 Snap(Engine::Vec3 p, bool snapX, bool snapY, bool snapZ, bool halfSnapZ, bool halfSnapY);

    // Set in content.
    bool SnapX = true;
    bool SnapY = true;
    bool SnapZ = true;
    bool HalfSnapZ = false;  // half cells, too
    bool HalfSnapY = false;
};

/// Where a toolbox offers its template, and where a new copy goes. Nothing uses it yet.
class ToolboxTemplate final : public Engine::Component {
public:
    enum class PlacementLocationType { Default = 0, Top = 1, Back = 2 };

    // Set in content.
    PlacementLocationType PlacementLocation = PlacementLocationType::Default;
    std::string TransformParentPath;
    std::string ToolboxHierarchyPath;
    bool RequireSelectedChunk = true;
};

}  // namespace QARVO::Dunrail
