#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {

class DrawList;
class Material;
class Mesh;

/// Shows something at the place of its object, in materials that it wears.
///
/// A renderer wears shared materials until somebody asks for its own: then it wears copies, which live as
/// long as it does, also while others are worn.
class Renderer : public Component {
public:
    const std::vector<Ref<Material>>& SharedMaterials() const { return _materials; }
    Ref<Material> SharedMaterial() const { return _materials.empty() ? Ref<Material>() : _materials[0]; }
    void SetMaterials(const std::vector<Ref<Material>>& materials) { _materials = materials; }
    void SetMaterial(Ref<Material> material, std::size_t part = 0);  // the others stay

    const std::vector<Ref<Material>>& OwnMaterials();
    Ref<Material> OwnMaterial() { return OwnMaterials().empty() ? Ref<Material>() : OwnMaterials()[0]; }

    virtual Bounds GetBounds() const = 0;          // around what it shows, in the world; else a mere point
    bool IsVisible() const { return _isVisible; }  // a camera saw it in the last frame

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnRemoved() override;

    virtual void Draw(DrawList& list) const = 0;

private:
    friend class Rendering;
    friend void Describe(TypeBuilder<Renderer>& type);

    std::vector<Ref<Material>> _materials;  // one for each part of the mesh

    std::vector<Ref<Material>> _copies;
    std::size_t _place = 0;  // in the list of Rendering
    bool _isVisible = false;
};

}  // namespace Engine
