/*
 * Holds the numbers and offsets that shaders read from a material, as short lists of id and value
 * that are searched from the front. Content names its floats; OnEnabled turns the names into ids,
 * and from then on reading and writing go through the lists. The calls that take a name look up
 * its id and pass it on to those that take an id.
 */
#include "Engine/Rendering/Material.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/World.h"

namespace Engine {

namespace {
// The return type is that of the member itself, not a reference, so a missing id can give a fresh
// zero value.
template <class List>
auto Read(const List& list, int id) -> decltype(list.front().value) {
    for (const auto& each : list)
        if (each.id == id)
            return each.value;
    return {};
}
// Replaces the value if the id is there and appends it if not, so an id stands in a list at most
// once and Read may stop at the first match.
template <class List, class T>
void Write(List& list, int id, T value) {
    for (auto& each : list)
        if (each.id == id) {
            each.value = value;
            return;
        }
    list.push_back({id, value});
}
}  // namespace

// Takes the values as they stand now, with whatever was set since loading, and so has no need of
// `_floats`. The lists are copied: a later SetFloat on one material doesn't reach the other.
// Shader and texture remain shared.
Material& Material::CopyOf(const Material& original) {
    auto& copy = World::Current().CreateData<Material>(original.Name());
    copy._shader = original._shader;
    copy._color = original._color;
    copy._texture = original._texture;
    copy._textureScale = original._textureScale;
    copy._transparent = original._transparent;
    copy._values = original._values;
    copy._offsets = original._offsets;
    return copy;
}
void Material::OnEnabled() {
    for (const auto& [name, value] : _floats)
        SetFloat(name, value);
}

float Material::Float(int id) const { return Read(_values, id); }
void Material::SetFloat(int id, float value) { Write(_values, id, value); }
float Material::Float(std::string_view name) const { return Float(PropertyId(name)); }
void Material::SetFloat(std::string_view name, float value) { SetFloat(PropertyId(name), value); }
Vec2 Material::Offset(int id) const { return Read(_offsets, id); }
void Material::SetOffset(int id, Vec2 offset) { Write(_offsets, id, offset); }

void Describe(TypeBuilder<Material>& type) {
    type.Base<DataObject>()
        .Field("shader", &Material::_shader)
        .Field("color", &Material::_color)
        .Field("texture", &Material::_texture, MayBeNone())
        .Field("textureScale", &Material::_textureScale)
        .Field("transparent", &Material::_transparent)
        .Field("floats", &Material::_floats);
}
static const Described<Material> material;

}  // namespace Engine
