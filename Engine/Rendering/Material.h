#pragma once

#include "Engine/DataObject.h"
#include "Engine/Math.h"
#include "Engine/OrderedMap.h"

#include <vector>

namespace Engine {

class Shader;
class Texture;
template <class T>
class TypeBuilder;

/// What a surface is made of. Shared by all that wear it; a renderer can have copies of its own.
class Material final : public DataObject {
public:
    static Material& CopyOf(const Material& original);  // lives until it is destroyed

    Color MainColor() const { return _color; }
    void SetMainColor(Color color) { _color = color; }

    float Float(int id) const;  // 0 for a value that was never set
    void SetFloat(int id, float value);
    float Float(std::string_view name) const;
    void SetFloat(std::string_view name, float value);

    Ref<Texture> GetTexture() const { return _texture; }
    void SetTexture(Ref<Texture> texture) { _texture = texture; }
    Vec2 TextureScale() const { return _textureScale; }  // how often it fits into one of its places
    Vec2 Offset(int id) const;                           // of a texture, in texture units
    void SetOffset(int id, Vec2 offset);

    Ref<Shader> GetShader() const { return _shader; }
    bool IsTransparent() const { return _transparent; }

protected:
    void OnEnabled() override;

private:
    friend void Describe(TypeBuilder<Material>& type);

    template <class T>
    struct Property {
        int id;
        T value;
    };

    // Set in content.
    Ref<Shader> _shader;
    Color _color;
    Ref<Texture> _texture;  // for shaders that show one; none is white
    Vec2 _textureScale{1.0f, 1.0f};
    bool _transparent = false;               // drawn after all that isn't, from far to near, and hides nothing
    OrderedMap<std::string, float> _floats;  // what the shader reads, as it is at first

    std::vector<Property<float>> _values;
    std::vector<Property<Vec2>> _offsets;
};

}  // namespace Engine
