/*
 * Splits the text of a .shader file into settings and two pieces of GLSL. Lines above the first
 * "vertex" or "fragment" set flags and ids; the lines below such a word go unchanged into its
 * code. Read adds to what the shader already holds, so the importer calls it once on a new one.
 */
#include "Engine/Rendering/Shader.h"

#include "Engine/Content/Importer.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/World.h"

#include <sstream>
#include <stdexcept>

namespace Engine {

void Shader::Read(std::string_view text) {
    std::istringstream lines{std::string(text)};
    std::string* code = nullptr;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (line == "vertex" || line == "fragment") {
            code = line == "vertex" ? &_vertexCode : &_fragmentCode;
            *code = "#line " + std::to_string(number + 1) + "\n";
            continue;
        }
        if (code) {
            *code += line + "\n";
            continue;
        }
        std::istringstream words(line);
        std::string word, first;
        words >> word >> first;
        // -1 marks a free place, and places fill from the front. A slide is taken only while the
        // first is free, so the sliding value stands at index 0: "slide A", then "value B" give A,
        // B, -1, -1, while "value B" before "slide A" throws, as does a fifth value.
        const auto place = std::find(_values.begin(), _values.end(), -1);
        if (word.empty() || word.starts_with("//"))
            continue;
        if (word == "bends") {
            _bends = true;
        } else if (word == "casts") {
            _castsShadows = true;
        } else if (word == "texture" && !first.empty()) {
            _texture = PropertyId(first);
        } else if ((word == "value" || (word == "slide" && place == _values.begin())) && !first.empty() &&
                   place != _values.end()) {
            *place = PropertyId(first);
            _slides = _slides || word == "slide";
        } else {
            throw std::runtime_error(
                "line " + std::to_string(number) + ": \"" + line +
                "\" is neither \"bends\", nor \"casts\", nor \"texture X\", nor \"slide X\" before "
                "all values, nor one of at most " +
                std::to_string(MaxValues) + " lines \"value X\", nor \"vertex\" or \"fragment\"");
        }
    }
    if (_vertexCode.empty() || _fragmentCode.empty())
        throw std::runtime_error("a shader needs a line \"vertex\" and a line \"fragment\", each with code below it");
}

void Describe(TypeBuilder<Shader>& type) { type.Base<DataObject>(); }
static const Described<Shader> shader;
static const Importer importer(".shader", [](std::string name, const std::filesystem::path& file) -> DataObject& {
    auto& made = World::Current().CreateData<Shader>(std::move(name));
    made.Read(ReadFile(file));
    return made;
});

}  // namespace Engine
