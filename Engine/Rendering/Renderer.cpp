/*
 * Keeps a renderer's materials and tells Scenery when it comes, goes, moves or is dressed anew.
 * Scenery may be told of changes only while it keeps the renderer, that is while _layer isn't
 * negative; materials set before that are picked up when OnEnabled adds it.
 */
#include "Engine/Rendering/Renderer.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/World.h"

namespace Engine {

static Scenery& All() { return World::Current().Part<Rendering>().scenery; }

void Renderer::SetMaterials(const std::vector<Ref<Material>>& materials) {
    _materials = materials;
    if (_layer >= 0)
        All().Dress(*this);
}
void Renderer::SetMaterial(Ref<Material> material, std::size_t part) {
    _materials.resize(std::max(_materials.size(), part + 1));
    _materials[part] = material;
    if (_layer >= 0)
        All().Dress(*this);
}
// Copies only what isn't a copy yet, so asking again makes no new ones. A shared material worn on
// two parts becomes two separate copies.
const std::vector<Ref<Material>>& Renderer::OwnMaterials() {
    for (Ref<Material>& worn : _materials)
        if (worn && std::find(_copies.begin(), _copies.end(), worn) == _copies.end())
            worn = _copies.emplace_back(Material::CopyOf(*worn));
    return _materials;
}

bool Renderer::IsVisible() const { return _layer >= 0 && _seenIn == Scenery::Frame(); }
void Renderer::OnPlaceChanged() {
    if (_layer >= 0)
        All().HasChanged(*this);
}
void Renderer::OnEnabled() {
    All().Add(*this);
    GetTransform().AddListener(*this);
}
void Renderer::OnDisabled() {
    GetTransform().RemoveListener(*this);
    All().Remove(*this);
}
// Only the copies belong to the renderer; shared materials live on.
void Renderer::OnRemoved() {
    for (const Ref<Material>& copy : _copies)
        Destroy(copy);
}

void Describe(TypeBuilder<Renderer>& type) { type.Base<Component>().Field("materials", &Renderer::_materials); }
static const Described<Renderer> renderer;

}  // namespace Engine
