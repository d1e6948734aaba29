#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Engine/Transform.h"

#include <vector>

namespace Engine {

class DrawList;
class Material;
class Mesh;

/// Shows something at the place of its object, in materials that it wears.
///
/// A renderer wears shared materials until somebody asks for its own: then it wears copies, which live as
/// long as it does, also while others are worn.
class Renderer : public Component, private PlaceListener {
public:
    const std::vector<Ref<Material>>& SharedMaterials() const { return _materials; }
    Ref<Material> SharedMaterial() const { return _materials.empty() ? Ref<Material>() : _materials[0]; }
    void SetMaterials(const std::vector<Ref<Material>>& materials);
    void SetMaterial(Ref<Material> material, std::size_t part = 0);  // the others stay

    const std::vector<Ref<Material>>& OwnMaterials();
    Ref<Material> OwnMaterial() { return OwnMaterials().empty() ? Ref<Material>() : OwnMaterials()[0]; }

    virtual Bounds GetBounds() const = 0;  // around what it shows, in the world; else a mere point
    bool IsVisible() const;                // a camera saw it in the last frame

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnRemoved() override;

    virtual void Draw(DrawList& list) const = 0;
    virtual bool ChangesByItself() const { return true; }  // its box, also while its object stands still

private:
    friend class Rendering;
    friend class Scenery;
    friend void Describe(TypeBuilder<Renderer>& type);

    std::vector<Ref<Material>> _materials;  // one for each part of the mesh

    std::vector<Ref<Material>> _copies;

    void OnPlaceChanged() final;
    int _layer = -1;            // under which Scenery keeps it; below 0 while it is off
    std::size_t _place = 0;     // in there
    bool _hasChanged = false;   // since it was last looked at
    std::uint32_t _seenIn = 0;  // the last frame in which a camera saw it
};

}  // namespace Engine
