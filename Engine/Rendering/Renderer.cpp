#include "Engine/Rendering/Renderer.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/World.h"

namespace Engine {

void Renderer::SetMaterial(Ref<Material> material, std::size_t part) {
    _materials.resize(std::max(_materials.size(), part + 1));
    _materials[part] = material;
}
const std::vector<Ref<Material>>& Renderer::OwnMaterials() {
    for (Ref<Material>& worn : _materials)
        if (worn && std::find(_copies.begin(), _copies.end(), worn) == _copies.end())
            worn = _copies.emplace_back(Material::CopyOf(*worn));
    return _materials;
}

void Renderer::OnEnabled() { World::Current().Part<Rendering>().Add(*this); }
void Renderer::OnDisabled() { World::Current().Part<Rendering>().Remove(*this); }
void Renderer::OnRemoved() {
    for (const Ref<Material>& copy : _copies)
        Destroy(copy);
}

void Describe(TypeBuilder<Renderer>& type) {
    type.Base<Component>().Field("materials", &Renderer::_materials);
}
static const Described<Renderer> renderer;

}  // namespace Engine
