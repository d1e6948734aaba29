#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Detail.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/OpenGl/Prelude.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Screen.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace Engine {

namespace {

/// A corner, as it lies in a buffer of the graphics card.
struct Corner {
    float position[3];
    std::int8_t normal[3];
    std::uint8_t bone;
    std::uint8_t color[4];
    float uv[2];
};

/// A mesh in buffers of the graphics card.
struct UploadedMesh {
    GLuint corners = 0, indices = 0;
    std::vector<GLuint> arrays;  // one for each part
    struct Range {
        std::size_t first;
        GLsizei count;
    };
    std::vector<std::array<Range, std::size(DetailLevels)>> ranges;  // of the indices, for each part
    int version = -1;

    ~UploadedMesh() {
        glDeleteVertexArrays(static_cast<GLsizei>(arrays.size()), arrays.data());
        glDeleteBuffers(1, &corners);
        glDeleteBuffers(1, &indices);
    }
};

const void* At(std::size_t offset) { return reinterpret_cast<const void*>(offset); }

void Append(const MeshData& data, std::vector<Corner>& corners) {
    const auto byte = [](float part) {
        return static_cast<std::int8_t>(std::clamp(part, -1.0f, 1.0f) * 127.0f);
    };
    for (const auto& [position, normal, uv, color, bone] : data.vertices)
        corners.push_back({{position.x, position.y, position.z},
                           {byte(normal.x), byte(normal.y), byte(normal.z)},
                           static_cast<std::uint8_t>(bone),
                           {color[0], color[1], color[2], color[3]},
                           {uv.x, uv.y}});
}

void Upload(const Mesh& mesh, UploadedMesh& uploaded) {
    const MeshData& data = mesh.Data();
    std::vector<Corner> corners;
    std::vector<std::uint16_t> indices;
    uploaded.ranges.assign(data.parts.size(), {});
    const bool hasDistantLooks = !mesh.IsWrittenAnew();  // what changes all the time is drawn in full
    const std::vector<MeshData> made =
        hasDistantLooks && data.coarser.empty() ? CoarserForms(data) : std::vector<MeshData>();
    const std::vector<MeshData>& coarser = data.coarser.empty() ? made : data.coarser;
    for (std::size_t level = 0; level < std::size(DetailLevels); ++level) {
        if (level > 0 && !hasDistantLooks) {
            for (auto& ranges : uploaded.ranges)
                ranges[level] = ranges[0];
            continue;
        }
        const MeshData& seen = level == 0 ? data : coarser[level - 1];
        const std::size_t first = corners.size();
        const bool hasRoom = first + seen.vertices.size() < 65536;
        if (hasRoom)
            Append(seen, corners);
        for (std::size_t part = 0; part < data.parts.size(); ++part) {
            auto& ranges = uploaded.ranges[part];
            ranges[level] =
                hasRoom ? UploadedMesh::Range{indices.size(), static_cast<GLsizei>(seen.parts[part].size())}
                        : ranges[level - 1];
            if (hasRoom)
                for (const std::uint16_t corner : seen.parts[part])
                    indices.push_back(static_cast<std::uint16_t>(first + corner));
        }
    }

    if (uploaded.corners == 0) {
        glGenBuffers(1, &uploaded.corners);
        glGenBuffers(1, &uploaded.indices);
    }
    glBindVertexArray(0);
    glBindBuffer(GL_ARRAY_BUFFER, uploaded.corners);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, uploaded.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(std::uint16_t)),
                 indices.data(), GL_STATIC_DRAW);

    glDeleteVertexArrays(static_cast<GLsizei>(uploaded.arrays.size()), uploaded.arrays.data());
    uploaded.arrays.assign(data.parts.size(), 0);
    glGenVertexArrays(static_cast<GLsizei>(uploaded.arrays.size()), uploaded.arrays.data());
    for (std::size_t i = 0; i < data.parts.size(); ++i) {
        glBindVertexArray(uploaded.arrays[i]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, uploaded.indices);
        constexpr GLsizei step = sizeof(Corner);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, step, At(offsetof(Corner, position)));
        glVertexAttribPointer(1, 3, GL_BYTE, GL_TRUE, step, At(offsetof(Corner, normal)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, step, At(offsetof(Corner, color)));
        glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, step, At(offsetof(Corner, uv)));
        glVertexAttribIPointer(4, 1, GL_UNSIGNED_BYTE, step, At(offsetof(Corner, bone)));
        for (GLuint attribute = 0; attribute < 10; ++attribute)
            glEnableVertexAttribArray(attribute);
        for (GLuint attribute = 5; attribute < 10; ++attribute)
            glVertexAttribDivisor(attribute, 1);
    }
    uploaded.version = mesh.Version();
    mesh.DropCorners();
}

const UploadedMesh& Uploaded(const Mesh& mesh) {
    if (!mesh.uploaded)
        mesh.uploaded = std::make_shared<UploadedMesh>();
    auto& uploaded = *static_cast<UploadedMesh*>(mesh.uploaded.get());
    if (uploaded.version != mesh.Version())
        Upload(mesh, uploaded);
    return uploaded;
}

/// The same picture, half as wide and half as high.
std::vector<std::uint8_t> Halved(const std::uint8_t* pixels, int width, int height) {
    const int columns = std::max(1, width / 2), rows = std::max(1, height / 2);
    std::vector<std::uint8_t> halved;
    halved.reserve(static_cast<std::size_t>(columns * rows * 4));
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const std::uint8_t* const first = pixels + (row * 2 * width + column * 2) * 4;
            const int right = width > 1 ? 4 : 0, up = height > 1 ? width * 4 : 0;
            for (int part = 0; part < 4; ++part)
                halved.push_back(static_cast<std::uint8_t>(
                    (first[part] + first[part + right] + first[part + up] + first[part + up + right] + 2) / 4));
        }
    return halved;
}

GLuint MakeTexture(int width, int height, const std::uint8_t* pixels, bool holdsDistances = false) {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    const GLenum format = holdsDistances ? GL_ALPHA : GL_RGBA;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), width, height, 0, format, GL_UNSIGNED_BYTE,
                 pixels);
    if (holdsDistances) {  // letters are as sharp without small copies, which cost time at each pixel
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        return name;
    }
    // Far away, small copies flicker less. Made here, as a graphics library that draws by itself would first have to
    // compile a program for it.
    std::vector<std::uint8_t> copy;
    for (int level = 1; width > 1 || height > 1; ++level) {
        copy = Halved(level == 1 ? pixels : copy.data(), width, height);
        width = std::max(1, width / 2);
        height = std::max(1, height / 2);
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, copy.data());
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    return name;
}

struct UploadedTexture {
    GLuint name;
    ~UploadedTexture() { glDeleteTextures(1, &name); }
};
/// A texture that is drawn into. Its edges are as smooth as those on the screen: for that, a buffer with several samples
/// a pixel is drawn first, and then brought together in the texture.
struct UploadedTarget : UploadedTexture {
    GLuint drawn = 0;  // frame buffers
    GLuint shown = 0;
    std::array<GLuint, 2> buffers{};  // colour and depth

    UploadedTarget(GLsizei width, GLsizei height) : UploadedTexture{0} {
        glGenTextures(1, &name);
        glBindTexture(GL_TEXTURE_2D, name);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glGenFramebuffers(1, &shown);
        glBindFramebuffer(GL_FRAMEBUFFER, shown);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
        glClearColor(0.0f, 0.0f, 0.0f, 0.0f);
        glClear(GL_COLOR_BUFFER_BIT);

        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        GLint samples = 0;
        glGetIntegerv(GL_SAMPLES, &samples);
        glGenRenderbuffers(2, buffers.data());
        glGenFramebuffers(1, &drawn);
        glBindFramebuffer(GL_FRAMEBUFFER, drawn);
        for (const auto& [buffer, format, place] :
             {std::tuple{buffers[0], GLenum{GL_RGBA8}, GLenum{GL_COLOR_ATTACHMENT0}},
              std::tuple{buffers[1], GLenum{GL_DEPTH24_STENCIL8}, GLenum{GL_DEPTH_STENCIL_ATTACHMENT}}}) {
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    }
    ~UploadedTarget() {
        glDeleteFramebuffers(1, &drawn);
        glDeleteFramebuffers(1, &shown);
        glDeleteRenderbuffers(2, buffers.data());
    }
    void Finish(GLsizei width, GLsizei height) const {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, drawn);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, shown);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    }
};
const UploadedTarget& TargetOf(const Texture& texture) {
    if (!texture.uploaded)
        texture.uploaded = std::make_shared<UploadedTarget>(texture.Width(), texture.Height());
    return *static_cast<UploadedTarget*>(texture.uploaded.get());
}

GLuint Uploaded(const Texture& texture) {
    if (texture.Width() == 0)
        return 0;
    if (texture.IsTarget())
        return TargetOf(texture).name;
    if (!texture.uploaded) {
        texture.uploaded = std::make_shared<UploadedTexture>(MakeTexture(
            texture.Width(), texture.Height(), texture.Pixels().data(), texture.HoldsDistances()));
        texture.DropPixels();
    }
    return static_cast<UploadedTexture*>(texture.uploaded.get())->name;
}

GLuint Compile(const Shader& shader, GLenum kind, const std::string& code) {
    const GLuint compiled = glCreateShader(kind);
    const char* text = code.c_str();
    glShaderSource(compiled, 1, &text, nullptr);
    glCompileShader(compiled);
    GLint isFine = 0;
    glGetShaderiv(compiled, GL_COMPILE_STATUS, &isFine);
    if (!isFine) {
        char message[2048] = "";
        glGetShaderInfoLog(compiled, sizeof message, nullptr, message);
        LogError("shader \"" + shader.Name() + "\": " + message);
    }
    return compiled;
}

}  // namespace

struct OpenGlGraphics::Program {
    struct Global {
        GLint place;
        int property;
    };

    GLuint name = 0;
    GLint bend = -1;
    GLint bones = -1;
    GLint texturePlace = -1;      // scale and offset
    std::vector<Global> globals;  // floats that all materials see
    const Shader* shader = nullptr;

    ~Program() { glDeleteProgram(name); }
};

OpenGlGraphics::OpenGlGraphics() {
    glGenBuffers(1, &_frameValues);
    glGenBuffers(1, &_instances);
    glGenVertexArrays(1, &_noCorners);
    const std::uint8_t white[] = {255, 255, 255, 255};
    _white = MakeTexture(1, 1, white);
}
OpenGlGraphics::~OpenGlGraphics() {
    glDeleteBuffers(1, &_frameValues);
    glDeleteBuffers(1, &_instances);
    glDeleteVertexArrays(1, &_noCorners);
    glDeleteTextures(1, &_white);
}

OpenGlGraphics::Program& OpenGlGraphics::ProgramFor(const Shader& shader, bool hasBones) {
    if (_keywords != Quality::ShaderKeywords()) {
        _keywords = Quality::ShaderKeywords();
        _programs.clear();
    }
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
    head += shader.Bends() ? "#define BENDS\nuniform highp vec2 u_bend;\n" : "";
    head += shader.TextureId() >= 0 ? "#define HAS_TEXTURE\nuniform lowp sampler2D u_texture;\n" : "";
    head += FramePrelude;
    const GLuint vertex = Compile(shader, GL_VERTEX_SHADER, head + VertexPrelude + shader.VertexCode());
    const GLuint fragment =
        Compile(shader, GL_FRAGMENT_SHADER, head + "precision mediump float;\n" + shader.FragmentCode());
    program->name = glCreateProgram();
    glAttachShader(program->name, vertex);
    glAttachShader(program->name, fragment);
    glLinkProgram(program->name);
    glDeleteShader(vertex);
    glDeleteShader(fragment);

    GLint count = 0;
    glGetProgramiv(program->name, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[128];
        GLint size = 0;
        GLenum kind = 0;
        glGetActiveUniform(program->name, static_cast<GLuint>(i), sizeof name, nullptr, &size, &kind, name);
        if (kind == GL_FLOAT && name[0] == '_')
            program->globals.push_back({glGetUniformLocation(program->name, name), PropertyId(name)});
    }
    program->bend = glGetUniformLocation(program->name, "u_bend");
    program->bones = glGetUniformLocation(program->name, "u_bones");
    program->texturePlace = glGetUniformLocation(program->name, "u_texturePlace");
    glUniformBlockBinding(program->name, glGetUniformBlockIndex(program->name, "Frame"), 0);
    return *program;
}

void OpenGlGraphics::Prepare(const Shader& shader) { ProgramFor(shader, false); }

void OpenGlGraphics::Use(const Program& program) {
    if (_used == &program)
        return;
    _used = &program;
    glUseProgram(program.name);
    if (program.bend >= 0)
        glUniform2f(program.bend, _bends ? GlobalFloat(program.shader->BendX()) : 0.0f,
                    _bends ? GlobalFloat(program.shader->BendY()) : 0.0f);
    for (const auto& global : program.globals)
        glUniform1f(global.place, GlobalFloat(global.property));
}

void OpenGlGraphics::UseTexture(const Program& program, const Material& material) {
    const Vec2 scale = material.TextureScale(), offset = material.Offset(program.shader->TextureId());
    glUniform4f(program.texturePlace, scale.x, scale.y, offset.x, offset.y);
    const GLuint texture = material.GetTexture() ? Uploaded(*material.GetTexture()) : 0;
    glBindTexture(GL_TEXTURE_2D, texture == 0 ? _white : texture);
}

void OpenGlGraphics::DrawBatch(const Batch& batch, const Picture& picture) {
    const UploadedMesh& mesh = Uploaded(*batch.mesh);
    const Program& program = ProgramFor(*batch.shader, batch.boneCount > 0);
    Use(program);
    if (batch.textured)
        UseTexture(program, *batch.textured);
    if (batch.boneCount > 0) {
        std::array<std::array<float, 4>, 144> rows;
        const std::size_t count = std::min<std::size_t>(batch.boneCount, rows.size() / 3);
        for (std::size_t bone = 0; bone < count; ++bone)
            for (std::size_t row = 0; row < 3; ++row)
                for (std::size_t column = 0; column < 4; ++column)
                    rows[bone * 3 + row][column] = picture.bones[batch.firstBone + bone].m[column][row];
        glUniform4fv(program.bones, static_cast<GLsizei>(count * 3), rows[0].data());
    }
    const auto part = static_cast<std::size_t>(batch.part);
    glBindVertexArray(mesh.arrays[part]);
    std::size_t offset = batch.firstInstance * sizeof(Instance);
    for (GLuint attribute = 5; attribute < 10; ++attribute, offset += 16)
        glVertexAttribPointer(attribute, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), At(offset));

    const auto& range = mesh.ranges[part][static_cast<std::size_t>(batch.detail)];
    glDrawElementsInstanced(GL_TRIANGLES, range.count, GL_UNSIGNED_SHORT,
                            At(range.first * sizeof(std::uint16_t)),
                            static_cast<GLsizei>(batch.instanceCount));
}

void OpenGlGraphics::DrawSky(const Picture& picture) {
    const Shader* shader = picture.sky ? picture.sky->GetShader().Get() : nullptr;
    if (!shader)
        return;
    Use(ProgramFor(*shader, false));
    glBindVertexArray(_noCorners);
    const Color color = picture.sky->MainColor();
    glVertexAttrib4f(8, color.r, color.g, color.b, color.a);
    std::array<float, Shader::MaxValues> values;
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i] = shader->MaterialValues()[i] < 0 ? 0.0f : picture.sky->Float(shader->MaterialValues()[i]);
    glVertexAttrib4fv(9, values.data());
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

void OpenGlGraphics::DrawShadows(const Picture& picture) {
    glEnable(GL_STENCIL_TEST);  // where two shadows meet, it's no darker
    glStencilFunc(GL_EQUAL, 0, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    constexpr int farthest = static_cast<int>(std::size(DetailLevels)) - 1;
    for (Batch batch : picture.opaque) {
        if (!batch.shader->CastsShadows() || batch.detail == farthest)
            continue;
        batch.shader = picture.shadows;
        batch.textured = nullptr;
        batch.detail = farthest - 1;  // an outline is enough
        DrawBatch(batch, picture);
    }
    glDisable(GL_STENCIL_TEST);
}

void OpenGlGraphics::Draw(const Picture& picture) {
    struct {
        Mat4 worldToClip;
        std::array<float, 4> rows[11];
    } values;
    const auto point = [](Vec3 v, float w) { return std::array<float, 4>{v.x, v.y, v.z, w}; };
    const auto color = [](Color c) { return std::array<float, 4>{c.r, c.g, c.b, c.a}; };
    values = {picture.worldToClip,
              {point(picture.cameraPosition, picture.time),
               point(picture.cameraForward, 0.0f),
               point(picture.sunDirection, 0.0f),
               color(picture.sun),
               color(picture.above),
               color(picture.below),
               color(picture.fog),
               {picture.fogStart, 1.0f / std::max(picture.fogEnd - picture.fogStart, 0.001f), 0.0f, 0.0f},
               point(picture.skyCorners[0], 0.0f),
               point(picture.skyCorners[1], 0.0f),
               point(picture.skyCorners[2], 0.0f)}};
    glBindBuffer(GL_UNIFORM_BUFFER, _frameValues);
    glBufferData(GL_UNIFORM_BUFFER, sizeof values, &values, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, _frameValues);

    const Texture* const target = picture.target;
    const Vec2 size = target ? Vec2{static_cast<float>(target->Width()), static_cast<float>(target->Height())}
                             : Screen::Size();
    if (target)
        glBindFramebuffer(GL_FRAMEBUFFER, TargetOf(*target).drawn);
    glViewport(0, 0, static_cast<GLsizei>(size.x), static_cast<GLsizei>(size.y));
    glDepthMask(GL_TRUE);
    if (target)
        glClearColor(0.0f, 0.0f, 0.0f, 0.0f);
    else
        glClearColor(picture.fog.r, picture.fog.g, picture.fog.b, 1.0f);
    glClear(picture.isFirst ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT
                            : GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glDisable(GL_BLEND);

    for (const auto batches : {picture.opaque, picture.transparent})
        for (const Batch& batch : batches)
            Uploaded(*batch.mesh);  // before the instances' buffer is bound
    glBindBuffer(GL_ARRAY_BUFFER, _instances);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(picture.instances.size_bytes()),
                 picture.instances.data(), GL_STREAM_DRAW);

    _used = nullptr;
    _bends = picture.bends;
    for (const Batch& batch : picture.opaque)
        DrawBatch(batch, picture);
    // What covers a half transparent place by half leaves it less transparent.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthMask(GL_FALSE);
    if (picture.shadows) {
        glEnable(GL_BLEND);
        DrawShadows(picture);
        glDisable(GL_BLEND);
    }
    glDisable(GL_CULL_FACE);
    DrawSky(picture);

    glEnable(GL_BLEND);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1.0f, -4.0f);  // shadows lie on the ground, not in it
    for (const Batch& batch : picture.transparent)
        DrawBatch(batch, picture);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDepthMask(GL_TRUE);
    glBindVertexArray(0);
    if (target)
        TargetOf(*target).Finish(target->Width(), target->Height());
}

void OpenGlGraphics::TellOfAdapter(Device& device) const {
    const auto text = [](GLenum name) {
        const GLubyte* found = glGetString(name);
        return std::string(found ? reinterpret_cast<const char*>(found) : "");
    };
    device.graphicsName = text(GL_RENDERER);
    device.graphicsVendor = text(GL_VENDOR);
    device.graphicsVersion = text(GL_VERSION);
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &device.maxTextureSize);
    for (const char* inSoftware : {"llvmpipe", "softpipe", "SwiftShader"})
        if (device.graphicsName.find(inSoftware) != std::string::npos)
            device.graphicsMemory = device.graphicsShaderLevel = 0;  // there is no adapter
}

Pixels OpenGlGraphics::Read() {
    const Vec2 size = Screen::Size();
    return ReadPixels(static_cast<int>(size.x), static_cast<int>(size.y));
}
Pixels OpenGlGraphics::Read(const Texture& target) {
    glBindFramebuffer(GL_FRAMEBUFFER, TargetOf(target).shown);
    Pixels image = ReadPixels(target.Width(), target.Height());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return image;
}
Pixels OpenGlGraphics::ReadPixels(int wide, int high) {
    Pixels image{wide, high, {}};
    const auto width = static_cast<std::size_t>(image.width), height = static_cast<std::size_t>(image.height);
    std::vector<std::uint8_t> read(width * height * 4);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    image.pixels.reserve(width * height * 3);
    for (std::size_t row = height; row-- > 0;)
        for (std::size_t column = 0; column < width; ++column)
            for (std::size_t part = 0; part < 3; ++part)
                image.pixels.push_back(read[(row * width + column) * 4 + part]);
    return image;
}

}  // namespace Engine
