/*
 * Draws single batches and the sky of a picture, and keeps the shader programs for them. Begin
 * must come first for each picture: it sets the picture, the instance buffer and the shared values
 * that Draw and DrawSky rely on. Both find or build their program with ProgramFor and make it
 * current with Use, which skips the switch if nothing changed. One vertex array serves all meshes,
 * with its pointers set anew for each batch.
 */
#include "Engine/Rendering/OpenGl/Painter.h"

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/OpenGl/Prelude.h"
#include "Engine/Rendering/OpenGl/Uploads.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"

#include <GLES3/gl3.h>

namespace Engine {

namespace {

// Each input takes four floats, 16 bytes, so an instance of 80 bytes would add five inputs. Its
// size has to stay a multiple of 16, or its end would reach no shader.
constexpr GLuint Inputs = CornerInputs + sizeof(Instance) / 16;  // of the shaders

GLuint Compile(const Shader& shader, GLenum kind, const std::string& code) {
    const GLuint compiled = glCreateShader(kind);
    const char* text = code.c_str();
    glShaderSource(compiled, 1, &text, nullptr);
    glCompileShader(compiled);
    GLint isFine = 0;
    glGetShaderiv(compiled, GL_COMPILE_STATUS, &isFine);
    // The error is logged with the name of the shader, and the compiled object is returned all the
    // same, so the caller always has something to attach and delete.
    if (!isFine) {
        char message[2048] = "";
        glGetShaderInfoLog(compiled, sizeof message, nullptr, message);
        LogError("shader \"" + shader.Name() + "\": " + message);
    }
    return compiled;
}

}  // namespace

// A linked variant with the places of its uniforms, -1 for those it doesn't have. It owns the
// OpenGL program, so clearing the map frees it.
struct Painter::Program {
    struct Global {
        GLint place;
        int property;
    };

    GLuint name = 0;
    GLint bones = -1;
    GLint texturePlace = -1;      // scale and offset
    std::vector<Global> globals;  // floats that all materials see
    const Shader* shader = nullptr;

    ~Program() { glDeleteProgram(name); }
};

Painter::Painter(bool isSoftware) : _isSoftware(isSoftware) {
    glGenVertexArrays(1, &_inputs);
    glBindVertexArray(_inputs);
    for (GLuint input = 0; input < Inputs; ++input)
        glEnableVertexAttribArray(input);
    // Inputs below CornerInputs advance with each corner, those from there on with each instance.
    // The vertex array remembers this, so Draw needn't repeat it.
    for (GLuint input = CornerInputs; input < Inputs; ++input)
        glVertexAttribDivisor(input, 1);
}
// OpenGL ignores the name 0, so it doesn't matter whether the white texture was ever needed.
Painter::~Painter() {
    glDeleteVertexArrays(1, &_inputs);
    glDeleteTextures(1, &_white);
}

Painter::Program& Painter::ProgramFor(const Shader& shader, bool hasBones) {
    // Keywords are part of the compiled code, so when they change, no variant can be kept.
    // References from earlier calls end here too.
    if (_keywords != Quality::ShaderKeywords()) {
        _keywords = Quality::ShaderKeywords();
        _programs.clear();
    }
    // Taken by reference: a new key gives an empty entry, and filling it below puts the program
    // into the map.
    auto& program = _programs[{shader.InstanceId(), hasBones}];
    if (program)
        return *program;
    program = std::make_unique<Program>();
    program->shader = &shader;

    std::string head = "#version 300 es\n";
    for (const std::string& keyword : _keywords)
        head += "#define " + keyword + "\n";
    head += hasBones ? "#define HAS_BONES\n" : "";
    head += shader.Slides() ? "#define SLIDES\n" : "";
    if (shader.Bends())
        head += "#define BENDS\nconst highp float StraightWay = " + std::to_string(Shader::StraightWay) + ";\n";
    head += shader.TextureId() >= 0 ? "#define HAS_TEXTURE\nuniform lowp sampler2D u_texture;\n" : "";
    head += FramePrelude;
    const GLuint vertex = Compile(shader, GL_VERTEX_SHADER, head + VertexPrelude + shader.VertexCode());
    const GLuint fragment =
        Compile(shader, GL_FRAGMENT_SHADER, head + "precision mediump float;\n" + shader.FragmentCode());
    program->name = glCreateProgram();
    glAttachShader(program->name, vertex);
    glAttachShader(program->name, fragment);
    glLinkProgram(program->name);
    // Only marks them, as they are still attached. They are freed with the program.
    glDeleteShader(vertex);
    glDeleteShader(fragment);

    GLint count = 0;
    glGetProgramiv(program->name, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[128];
        GLint size = 0;
        GLenum kind = 0;
        glGetActiveUniform(program->name, i, sizeof name, nullptr, &size, &kind, name);
        // The underscore tells globals from the uniforms that are set by hand, such as u_bones.
        // Looking up places and property numbers once here spares Use the search by name.
        if (kind == GL_FLOAT && name[0] == '_')
            program->globals.push_back({glGetUniformLocation(program->name, name), PropertyId(name)});
    }
    program->bones = glGetUniformLocation(program->name, "u_bones");
    program->texturePlace = glGetUniformLocation(program->name, "u_texturePlace");
    // The same binding 0 to which Begin attaches the shared values.
    glUniformBlockBinding(program->name, glGetUniformBlockIndex(program->name, "Frame"), 0);
    return *program;
}

void Painter::Prepare(const Shader& shader) { ProgramFor(shader, false); }

// Only a pointer to the picture is kept, so it has to live until its last batch is drawn.
// Forgetting the used program makes the first Use send the globals again, and is needed if other
// code has switched programs meanwhile.
void Painter::Begin(const Picture& picture, unsigned instances, unsigned frameValues) {
    _picture = &picture;
    _instances = instances;
    _used = nullptr;
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, frameValues);
}

// Globals are sent only on a switch, so for batches in a row with the same program they are sent
// once.
void Painter::Use(const Program& program) {
    if (_used == &program)
        return;
    _used = &program;
    glUseProgram(program.name);
    for (const auto& global : program.globals)
        glUniform1f(global.place, GlobalFloat(global.property));
}

void Painter::UseTexture(const Program& program, const Material& material) {
    const Vec2 scale = material.TextureScale(), offset = material.Offset(program.shader->TextureId());
    glUniform4f(program.texturePlace, scale.x, scale.y, offset.x, offset.y);
    GLuint texture = material.GetTexture() ? Uploaded(*material.GetTexture()) : 0;
    // No texture, or an upload that gives 0, leads to a single white pixel. It is made the first
    // time it is needed and then kept.
    if (texture == 0) {
        if (_white == 0)
            _white = MakeTexture(1, 1, std::array<std::uint8_t, 4>{255, 255, 255, 255}.data());
        texture = _white;
    }
    glBindTexture(GL_TEXTURE_2D, texture);
}

void Painter::Draw(const Batch& batch) {
    const UploadedMesh& mesh = Uploaded(*batch.mesh);
    const Program& program = ProgramFor(*batch.shader, batch.boneCount > 0);
    Use(program);
    if (batch.textured)
        UseTexture(program, *batch.textured);
    if (batch.boneCount > 0) {
        // Room for 144 / 3 = 48 bones; further ones are left out. Rows and columns are swapped,
        // since the matrices are stored by column, and the fourth row isn't sent.
        std::array<std::array<float, 4>, 144> rows;
        const std::size_t count = std::min<std::size_t>(batch.boneCount, rows.size() / 3);
        for (std::size_t bone = 0; bone < count; ++bone)
            for (std::size_t row = 0; row < 3; ++row)
                for (std::size_t column = 0; column < 4; ++column)
                    rows[bone * 3 + row][column] = _picture->bones[batch.firstBone + bone].m[column][row];
        glUniform4fv(program.bones, static_cast<GLsizei>(count * 3), rows[0].data());
    }
    // The vertex array has to be bound before any pointer is set, as it stores them. The instance
    // buffer is bound after the mesh, because a pointer belongs to the buffer bound when it is
    // set.
    glBindVertexArray(_inputs);
    mesh.Bind();
    glBindBuffer(GL_ARRAY_BUFFER, _instances);
    // There is no draw call with a first instance in OpenGL ES 3.0, so the pointers start at that
    // instance instead.
    std::size_t offset = batch.firstInstance * sizeof(Instance);
    for (GLuint input = CornerInputs; input < Inputs; ++input, offset += 16)
        glVertexAttribPointer(input, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), InBuffer(offset));

    const auto& range = mesh.ranges[static_cast<std::size_t>(batch.part)][batch.detail];
    glDrawElementsInstanced(GL_TRIANGLES, range.count, GL_UNSIGNED_SHORT, InBuffer(range.first * sizeof(std::uint16_t)),
                            static_cast<GLsizei>(batch.instanceCount));

    // Where the processor draws, its other cores wait for the whole picture unless they are told to begin.
    constexpr std::size_t enough = 60'000;
    // Adds up over several batches: two with 40,000 indices each pass the limit together, and the
    // second one flushes.
    _waiting += static_cast<std::size_t>(range.count) * batch.instanceCount;
    if (_isSoftware && _waiting > enough) {
        glFlush();
        _waiting = 0;
    }
}

// Needs Begin as well. A picture without a sky, or a sky without a shader, draws nothing.
void Painter::DrawSky() {
    const Shader* shader = _picture->sky ? _picture->sky->GetShader().Get() : nullptr;
    if (!shader)
        return;
    Use(ProgramFor(*shader, false));
    glBindVertexArray(0);  // it has no corners
    const Color color = _picture->sky->MainColor();
    // With no array enabled for them, inputs 8 and 9 have these constant values at all three
    // corners.
    glVertexAttrib4f(8, color.r, color.g, color.b, color.a);
    std::array<float, Shader::MaxValues> values;
    // Slots that the shader leaves unused have a negative property and become 0, so no value of an
    // earlier sky stays behind.
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i] = shader->MaterialValues()[i] < 0 ? 0.0f : _picture->sky->Float(shader->MaterialValues()[i]);
    glVertexAttrib4fv(9, values.data());
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace Engine
