#pragma once

#include "Engine/DataObject.h"

#include <array>

namespace Engine {

template <class T>
class TypeBuilder;

/// How a kind of surface is drawn: a text of content, with what the engine must know of it in front.
///
///     bends                   its corners follow the bend of the world
///     slide _Displacement     a material's value by which its corners move along z
///     value _Offset           another value that each material has for itself; four with the slide
///     texture _MainTex        shows the material's texture; its offset has this name
///     casts                   the sun throws a shadow of it on the ground
///     vertex                  GLSL ES 3.0; OpenGl/Prelude.h stands in front of it
///     fragment
///
/// In Content/, a line "include Paint" stands for the lines of Paint.glsl.
class Shader final : public DataObject {
public:
    static constexpr std::size_t MaxValues = 4;

    void Read(std::string_view text);  // throws with the line that is wrong

    const std::string& VertexCode() const { return _vertexCode; }
    const std::string& FragmentCode() const { return _fragmentCode; }

    bool Bends() const { return _bends; }
    static constexpr float StraightWay = 130.0f;  // so that one can tell from near in which lane a thing stands
    bool CastsShadows() const { return _castsShadows; }
    bool Slides() const { return _slides; }                                       // by the first of its values
    int TextureId() const { return _texture; }                                    // id of its offset, below 0 for none
    const std::array<int, MaxValues>& MaterialValues() const { return _values; }  // ids, below 0 for none

private:
    int _texture = -1;
    bool _bends = false;
    bool _castsShadows = false;
    bool _slides = false;
    std::array<int, MaxValues> _values{-1, -1, -1, -1};
    std::string _vertexCode;
    std::string _fragmentCode;
};
void Describe(TypeBuilder<Shader>& type);

}  // namespace Engine
