#pragma once

#include "Engine/Ref.h"

#include <optional>
#include <vector>

namespace Engine {
class Material;
class Renderer;
}  // namespace Engine

namespace QARVO::Dunrail {

using Renderers = std::vector<Engine::Ref<Engine::Renderer>>;
using Materials = std::vector<Engine::Ref<Engine::Material>>;  // with gaps

/// Dresses renderers in other materials, and back. Own copies that a renderer has stay untouched.
struct TeleportEffectHelper {
    /// Gives what each wore before; none for those that wore it already.
    static Materials AssignMaterialToAll(const Renderers& renderers, const Engine::Ref<Engine::Material>& material);
    /// One material each, up to the first gap.
    static void AssignMaterials(const std::optional<Renderers>& renderers, const std::optional<Materials>& materials);
    /// Fills all parts of a mesh; the last material serves the parts that are left. Gives what was replaced.
    static Materials ReassignMaterial(Engine::Renderer& renderer, const Materials& materials);
};

/// Moves one texture of several materials along the bands of colour that it holds.
struct ColorBands {
    static float Shown(const Materials& materials, bool alongX);
    static void Show(const Materials& materials, bool alongX, float offset);
    /// The own materials of the renderers, in order.
    static void AddOwnMaterials(const Renderers& renderers, Materials& into);
};

}  // namespace QARVO::Dunrail
