/*
 * Draws whole pictures with OpenGL ES. A picture first gets its target, then the values its
 * shaders share and its instances go into two buffers, and then the batches are drawn in a fixed
 * order: opaque meshes, their shadows, the sky, transparent meshes. Meshes, shadows and sky all
 * get their program through Use, which builds variants on demand, remembers the current one and
 * skips draws that a mere preparation doesn't need. Without a graphics card, a picture with a sky
 * goes to a texture of its own, which the processor smooths before it is copied to the screen.
 */
#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"

#include "Engine/Numbers.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Detail.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/OpenGl/Prelude.h"
#include "Engine/Rendering/OpenGl/Uploads.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/ShaderValues.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Screen.h"
#include "Engine/World.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace Engine {

namespace {

// Doesn't ask whether it went well: a shader that failed to compile can't be linked either, so the
// link status in ProgramFor reveals both.
GLuint Compile(GLenum kind, const std::string& code) {
    const GLuint compiled = glCreateShader(kind);
    const char* text = code.c_str();
    glShaderSource(compiled, 1, &text, nullptr);
    glCompileShader(compiled);
    return compiled;
}

/// What the graphics library said of a shader's code, or of the program that it made of it.
std::string Remarks(GLuint made, decltype(&glGetShaderInfoLog) read) {
    // Starts as an empty text, so there is something to return if nothing is written. Remarks
    // beyond 2047 characters are cut off.
    char remarks[2048] = "";
    read(made, sizeof remarks, nullptr, remarks);
    return remarks;
}

/// The one through which all meshes are drawn. The shaders' inputs from 5 on come from the instances, once for each.
GLuint MakeVertexArray(GLuint instances) {
    GLuint array = 0;
    glGenVertexArrays(1, &array);
    glBindVertexArray(array);
    // The vertex array remembers which inputs are enabled and how often they advance, so DrawBatch
    // has only the pointers to set.
    for (GLuint attribute = 0; attribute < 10; ++attribute)
        glEnableVertexAttribArray(attribute);
    for (GLuint attribute = 5; attribute < 10; ++attribute)
        glVertexAttribDivisor(attribute, 1);
    // Mesa compiles each shader a second time for arrays that keep changing, and takes one for such from its fifth
    // change on. So these come first, with draws of nothing.
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    // Seven changes, with offsets from 16 to 112 bytes, go past the fifth. Each offset differs
    // from the one before, so none is a mere repetition. Drawing 0 corners reads nothing, so the
    // buffer may still be empty.
    for (std::size_t change = 1; change < 8; ++change) {
        glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), InBuffer(change * 16));
        glDrawArrays(GL_TRIANGLES, 0, 0);
    }
    return array;
}

GLuint MakeWhite() {
    const std::uint8_t white[] = {255, 255, 255, 255};
    return MakeTexture(1, 1, white);
}

}  // namespace

// One linked variant of a shader and the places of its uniforms. A place of -1 means that the
// linked code has no such uniform; OpenGL ignores values sent there.
struct OpenGlGraphics::Program {
    struct Global {
        GLint place;
        int property;
    };

    GLuint name = 0;
    GLint bones = -1;
    GLint texturePlace = -1;      // scale and offset
    std::vector<Global> globals;  // floats that all materials see
    const Shader* shader = nullptr;
    bool hasDrawn = false;

    ~Program() { glDeleteProgram(name); }
};

// The instance buffer must have its name before MakeVertexArray points an input at it. _hasAdapter
// was found out even earlier, with the other member initializers, so the context has to be current
// before construction.
OpenGlGraphics::OpenGlGraphics() {
    glGenBuffers(1, &_frameValues);
    glGenBuffers(1, &_instances);
    _corners = MakeVertexArray(_instances);
    glGenVertexArrays(1, &_noCorners);
    _white = MakeWhite();
}
// The programs are deleted after this body, along with the map that owns them, so the context is
// needed until the whole object is gone.
OpenGlGraphics::~OpenGlGraphics() {
    glDeleteBuffers(1, &_frameValues);
    glDeleteBuffers(1, &_instances);
    glDeleteVertexArrays(1, &_corners);
    glDeleteVertexArrays(1, &_noCorners);
    glDeleteTextures(1, &_white);
}

// Finds or builds the variant of a shader for meshes with or without bones. The keywords are
// compiled into the code, so one change of them throws all variants away, and references handed
// out earlier are no longer valid.
OpenGlGraphics::Program& OpenGlGraphics::ProgramFor(const Shader& shader, bool hasBones) {
    if (_keywords != Quality::ShaderKeywords()) {
        _keywords = Quality::ShaderKeywords();
        _programs.clear();
    }
    // The lookup itself adds an empty entry, which is filled below. A program that fails to link
    // keeps its entry too, so its error is logged once and not with each draw.
    auto& program = _programs[{shader.InstanceId(), hasBones}];
    if (program)
        return *program;
    program = std::make_unique<Program>();
    program->shader = &shader;

    // GLSL wants the version on the very first line, and the defines must come before the code
    // that asks for them.
    std::string head = "#version 300 es\n";
    for (const std::string& keyword : _keywords)
        head += "#define " + keyword + "\n";
    head += hasBones ? "#define HAS_BONES\n" : "";
    head += shader.Slides() ? "#define SLIDES\n" : "";
    // GLSL ES doesn't turn whole numbers into floats by itself. The float() keeps the constant
    // valid even if its text has no decimal point.
    if (shader.Bends())
        head += "#define BENDS\nconst highp float StraightWay = float(" + ToText(Shader::StraightWay) + ");\n";
    head += shader.TextureId() >= 0 ? "#define HAS_TEXTURE\nuniform lowp sampler2D u_texture;\n" : "";
    head += FramePrelude;
    // Both halves get the same head, so what it declares for both matches when they are linked.
    // Only the fragment half needs a default precision for floats, as GLSL ES gives it none.
    const GLuint vertex = Compile(GL_VERTEX_SHADER, head + VertexPrelude + shader.VertexCode());
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, head + "precision mediump float;\n" + shader.FragmentCode());
    program->name = glCreateProgram();
    glAttachShader(program->name, vertex);
    glAttachShader(program->name, fragment);
    glLinkProgram(program->name);
    GLint isFine = 0;  // each half may be, and both not fit
    glGetProgramiv(program->name, GL_LINK_STATUS, &isFine);
    if (!isFine)
        LogError("shader \"" + shader.Name() + "\": " + Remarks(vertex, glGetShaderInfoLog) +
                 Remarks(fragment, glGetShaderInfoLog) + Remarks(program->name, glGetProgramInfoLog));
    // Attached shaders are only marked here. They go when the program is deleted.
    glDeleteShader(vertex);
    glDeleteShader(fragment);

    GLint count = 0;
    glGetProgramiv(program->name, GL_ACTIVE_UNIFORMS, &count);
    // Collects the global floats: a float uniform named "_Wave" is kept, while a vec4 "_Wave" or a
    // float "u_wave" is not. Use sends their values whenever it switches to the program.
    for (GLint i = 0; i < count; ++i) {
        char name[128];
        GLint size = 0;
        GLenum kind = 0;
        glGetActiveUniform(program->name, i, sizeof name, nullptr, &size, &kind, name);
        if (kind == GL_FLOAT && name[0] == '_')
            program->globals.push_back({glGetUniformLocation(program->name, name), PropertyId(name)});
    }
    program->bones = glGetUniformLocation(program->name, "u_bones");
    program->texturePlace = glGetUniformLocation(program->name, "u_texturePlace");
    // Block binding 0 is where TellShaders puts its buffer, so one upload serves all programs.
    glUniformBlockBinding(program->name, glGetUniformBlockIndex(program->name, "Frame"), 0);
    return *program;
}

// Only drops the handles of textures and meshes; the next Uploaded call for each one sends it
// again. The white texture has no such check in UseTexture, so it is made again at once.
void OpenGlGraphics::BringAllAnew() {
    glDeleteTextures(1, &_white);
    _white = MakeWhite();
    for (const auto& data : World::Current().Data()) {
        if (const auto* const texture = dynamic_cast<const Texture*>(data.get()))
            texture->uploaded.reset();
        else if (const auto* const mesh = dynamic_cast<const Mesh*>(data.get()))
            mesh->uploaded.reset();
    }
}

// Builds only the variant without bones. The other one waits for a batch that has them.
void OpenGlGraphics::Prepare(const Shader& shader) { ProgramFor(shader, false); }
void OpenGlGraphics::Prepare(const Mesh& mesh) { Uploaded(mesh); }

/// A graphics library compiles a shader only when something is drawn with it, and for just that kind of picture. So
/// each new one draws into a single pixel here, until that has taken enough of the frame.
void OpenGlGraphics::Prepare(const Picture& picture) {
    if (!_unseen)
        _unseen = std::make_unique<UploadedTarget>(1, 1, !_hasAdapter);
    // While this stopwatch exists, Use turns down shaders that have drawn before and those that
    // come too late. It must be gone before the next real picture, or meshes would be missing
    // there.
    _preparing = Stopwatch::Started();
    Draw(picture, _unseen.get());
    _preparing.reset();
}

/// None while a picture is only prepared, if this shader is ready or has to wait for a later frame.
const OpenGlGraphics::Program* OpenGlGraphics::Use(const Shader& shader, bool hasBones) {
    constexpr int enough = 60;  // milliseconds: a loading bar still moves
    // Asked before ProgramFor, so that no further compilation starts once the time is up. One that
    // began at 59 milliseconds still runs to its end.
    if (_preparing && _preparing->ElapsedMilliseconds() >= enough)
        return nullptr;
    Program& program = ProgramFor(shader, hasBones);
    // The exchange stands first so that real draws mark the program too. A shader that has been
    // seen on the screen is then not prepared again.
    if (std::exchange(program.hasDrawn, true) && _preparing)
        return nullptr;
    // Batches in a row with the same program skip the switch and the globals. A global that
    // changes in the middle of a picture therefore reaches a program only at its next switch.
    if (std::exchange(_used, &program) == &program)
        return _used;
    glUseProgram(program.name);
    for (const auto& global : program.globals)
        glUniform1f(global.place, GlobalFloat(global.property));
    return _used;
}

void OpenGlGraphics::UseTexture(const Program& program, const Material& material) {
    const Vec2 scale = material.TextureScale(), offset = material.Offset(program.shader->TextureId());
    glUniform4f(program.texturePlace, scale.x, scale.y, offset.x, offset.y);
    // A material without a texture, or one whose upload gives 0, gets the white pixel, so the
    // shader never samples an unbound texture.
    const GLuint texture = material.GetTexture() ? Uploaded(*material.GetTexture()) : 0;
    glBindTexture(GL_TEXTURE_2D, texture == 0 ? _white : texture);
}

void OpenGlGraphics::DrawBatch(const Batch& batch, const Picture& picture) {
    // Comes before the mesh is looked up, so a batch that is skipped in a preparation doesn't
    // upload its mesh.
    const Program* const program = Use(*batch.shader, batch.boneCount > 0);
    if (!program)
        return;
    const UploadedMesh& mesh = Uploaded(*batch.mesh);
    if (batch.textured)
        UseTexture(*program, *batch.textured);
    if (batch.boneCount > 0) {
        // Three rows for each bone make room for 48 bones; with 50, the last two are left out. The
        // matrices are stored by column, so this turns them around and drops the fourth row, which
        // saves a quarter of the uniforms.
        std::array<std::array<float, 4>, 144> rows;
        const std::size_t count = std::min<std::size_t>(batch.boneCount, rows.size() / 3);
        for (std::size_t bone = 0; bone < count; ++bone)
            for (std::size_t row = 0; row < 3; ++row)
                for (std::size_t column = 0; column < 4; ++column)
                    rows[bone * 3 + row][column] = picture.bones[batch.firstBone + bone].m[column][row];
        glUniform4fv(program->bones, static_cast<GLsizei>(count * 3), rows[0].data());
    }
    const auto part = static_cast<std::size_t>(batch.part);
    // The pointers are stored in the bound vertex array, so it comes first. Each pointer also
    // takes the buffer bound at that moment, hence the binding of the instances after the mesh's
    // own corners.
    glBindVertexArray(_corners);
    DescribeCorners(mesh);
    glBindBuffer(GL_ARRAY_BUFFER, _instances);
    // OpenGL ES 3.0 can't start at a later instance, so the pointers are moved instead: a batch
    // from instance 3 on begins at 3 * sizeof(Instance), and each further input lies 16 bytes
    // behind the last.
    std::size_t offset = batch.firstInstance * sizeof(Instance);
    for (GLuint attribute = 5; attribute < 10; ++attribute, offset += 16)
        glVertexAttribPointer(attribute, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), InBuffer(offset));

    // The range counts in indices of two bytes each: one that begins at index 300 starts at byte
    // 600.
    const auto& range = mesh.ranges[part][batch.detail];
    glDrawElementsInstanced(GL_TRIANGLES, range.count, GL_UNSIGNED_SHORT, InBuffer(range.first * sizeof(std::uint16_t)),
                            static_cast<GLsizei>(batch.instanceCount));

    // Where the processor draws, its other cores wait for the whole picture unless they are told to begin.
    constexpr std::size_t enough = 60'000;
    // Counts across batches and pictures until a flush: 3000 indices for 25 instances are 75,000,
    // which is enough at once. A flush only starts the work and doesn't wait for it.
    _waiting += static_cast<std::size_t>(range.count) * batch.instanceCount;
    if (!_hasAdapter && _waiting > enough) {
        glFlush();
        _waiting = 0;
    }
}

void OpenGlGraphics::DrawSky(const Picture& picture) {
    const Shader* shader = picture.sky ? picture.sky->GetShader().Get() : nullptr;
    if (!shader || !Use(*shader, false))
        return;
    // No input is enabled in this array, so the shader must place the three corners itself, and
    // inputs 8 and 9 take the constant values set below instead of those of an instance.
    glBindVertexArray(_noCorners);
    const Color color = picture.sky->MainColor();
    glVertexAttrib4f(8, color.r, color.g, color.b, color.a);
    std::array<float, Shader::MaxValues> values;
    // A negative property means that the shader doesn't use this slot.
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i] = shader->MaterialValues()[i] < 0 ? 0.0f : picture.sky->Float(shader->MaterialValues()[i]);
    glVertexAttrib4fv(9, values.data());
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

// A pixel passes only while its stencil is 0, and the first shadow there raises it to 1, so a
// second one is rejected. This relies on Clear having emptied the stencil for this picture.
void OpenGlGraphics::DrawShadows(const Picture& picture) {
    glEnable(GL_STENCIL_TEST);  // where two shadows meet, it's no darker
    glStencilFunc(GL_EQUAL, 0, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    // A copy, because the shader, texture and detail are replaced for the shadow while the picture
    // stays as it is. Instances and bones are kept, so shadows follow the same pose.
    for (Batch batch : picture.opaque) {
        if (!batch.shader->CastsShadows() || batch.detail > ShadowDetail)
            continue;
        batch.shader = picture.shadows;
        batch.textured = nullptr;
        batch.detail = ShadowDetail;
        DrawBatch(batch, picture);
    }
    glDisable(GL_STENCIL_TEST);
}

/// What all shaders want to know of a picture.
void OpenGlGraphics::TellShaders(const Picture& picture) const {
    // Must match the Frame block of the shaders byte for byte. A matrix followed by rows of four
    // floats leaves no gaps in the std140 layout, which is why even single numbers are packed into
    // fours.
    struct {
        Mat4 worldToClip;
        std::array<float, 4> rows[11];
    } values;
    const auto point = [](Vec3 v, float w) { return std::array<float, 4>{v.x, v.y, v.z, w}; };
    const auto color = [](Color c) { return std::array<float, 4>{c.r, c.g, c.b, c.a}; };
    // The fog's range is sent as its inverse, so shaders can multiply: from 20 to 70 gives 0.02.
    // The lower bound of 0.001 limits it to 1000 when start and end coincide or are swapped.
    values = {
        picture.worldToClip,
        {point(picture.cameraPosition, picture.time),
         point(picture.cameraForward, 0.0f),
         point(picture.sunDirection, 0.0f),
         color(picture.sun),
         color(picture.above),
         color(picture.below),
         color(picture.fog),
         {picture.fogStart, 1.0f / std::max(picture.fogEnd - picture.fogStart, 0.001f), picture.bend.x, picture.bend.y},
         point(picture.skyCorners[0], 0.0f),
         point(picture.skyCorners[1], 0.0f),
         point(picture.skyCorners[2], 0.0f)}};
    glBindBuffer(GL_UNIFORM_BUFFER, _frameValues);
    glBufferData(GL_UNIFORM_BUFFER, sizeof values, &values, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, _frameValues);
}

/// Nothing of an earlier picture shows through, but for the cameras before in this frame.
static void Clear(const Picture& picture, const UploadedTarget* target) {
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->drawn : 0);
    glViewport(0, 0, target ? target->width : static_cast<GLsizei>(Screen::Size().x),
               target ? target->height : static_cast<GLsizei>(Screen::Size().y));
    // Clearing obeys the depth mask, so with writing switched off the old depth would stay.
    glDepthMask(GL_TRUE);
    // A texture starts out fully transparent, so that what isn't drawn on can be seen through. The
    // screen starts in the color of the fog.
    if (picture.target)
        glClearColor(0.0f, 0.0f, 0.0f, 0.0f);
    else
        glClearColor(picture.fog.r, picture.fog.g, picture.fog.b, 1.0f);
    // Depth and stencil lie in the same words: both are written faster than one.
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT | (picture.isFirst ? GL_COLOR_BUFFER_BIT : 0));
}

/// None is the screen.
const UploadedTarget* OpenGlGraphics::TargetFor(const Picture& picture) {
    if (picture.target)
        return &TargetOf(*picture.target);
    // Pictures without a sky are drawn straight to the screen, over what is there.
    if (_hasAdapter || !picture.sky)
        return nullptr;
    // At the lowest quality, 1000 by 500 pixels become 700 by 350, which is 49% of them. The
    // target is made anew only when this size changes.
    const Vec2 size = Screen::Size() * (Quality::Level() == 0 ? 0.7f : 1.0f);  // half of the pixels
    const auto width = static_cast<GLsizei>(size.x), height = static_cast<GLsizei>(size.y);
    if (!_world || _world->width != width || _world->height != height)
        _world = std::make_unique<UploadedTarget>(width, height, true);
    return _world.get();
}

void OpenGlGraphics::Smooth(const UploadedTarget& target) {
    // Four bytes for each pixel. The vector is kept between frames, so it grows only when the
    // target does.
    _pixels.resize(static_cast<std::size_t>(target.width) * static_cast<std::size_t>(target.height));
    glBindFramebuffer(GL_FRAMEBUFFER, target.shown);
    glReadPixels(0, 0, target.width, target.height, target.format, GL_UNSIGNED_BYTE, _pixels.data());
    _smoothing.Smooth(_pixels, target.width);
    glBindTexture(GL_TEXTURE_2D, target.name);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, target.width, target.height, target.format, GL_UNSIGNED_BYTE,
                    _pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void OpenGlGraphics::Draw(const Picture& picture) {
    const UploadedTarget* const target = TargetFor(picture);
    Draw(picture, target);
    if (!target)
        return;
    // Finish comes before the pixels are read, and the copy to the screen comes last, so that it
    // shows the smoothed ones.
    target->Finish();
    if (!_hasAdapter && picture.isFirst)  // what is drawn over it, such as texts, stays sharp
        Smooth(*target);
    if (target == _world.get())
        target->CopyToScreen();
}

void OpenGlGraphics::Draw(const Picture& picture, const UploadedTarget* target) {
    TellShaders(picture);
    Clear(picture, target);
    glEnable(GL_DEPTH_TEST);
    // Equal depth passes too, so something drawn exactly at the far plane still shows where the
    // depth was only cleared.
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glDisable(GL_BLEND);

    // All instances go up at once, and each batch reads its own stretch of them. This has to
    // happen before the first DrawBatch.
    glBindBuffer(GL_ARRAY_BUFFER, _instances);
    glBufferData(GL_ARRAY_BUFFER, picture.instances.size_bytes(), picture.instances.data(), GL_STREAM_DRAW);

    // Makes the first batch switch its program even if it is the last one used, so that changed
    // globals arrive.
    _used = nullptr;
    for (const Batch& batch : picture.opaque)
        DrawBatch(batch, picture);
    // What covers a half transparent place by half leaves it less transparent.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // From here on depth is tested but not written: shadows, sky and transparent meshes hide
    // behind opaque ones but not behind each other, so the order of the transparent batches
    // decides what covers what.
    glDepthMask(GL_FALSE);
    if (picture.shadows) {
        glEnable(GL_BLEND);
        DrawShadows(picture);
        glDisable(GL_BLEND);
    }
    // Stays off for the transparent batches as well, which therefore show both sides.
    glDisable(GL_CULL_FACE);
    DrawSky(picture);

    glEnable(GL_BLEND);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1.0f, -4.0f);  // shadows lie on the ground, not in it
    for (const Batch& batch : picture.transparent)
        DrawBatch(batch, picture);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDepthMask(GL_TRUE);
    // Index buffers that are bound later would otherwise be recorded in the array that was used
    // last.
    glBindVertexArray(0);
}

// OpenGL gives null when it can't answer, and a string can't be made from that.
static std::string Told(GLenum name) {
    const GLubyte* const found = glGetString(name);
    return found ? reinterpret_cast<const char*>(found) : "";
}

bool OpenGlGraphics::HasAdapter() {
    const std::string name = Told(GL_RENDERER);
    // Looks for a part of the name, with exact case: "llvmpipe (LLVM)" counts as software. A name
    // that contains none of these counts as a card.
    return std::ranges::none_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software"},
                                [&](const char* inSoftware) { return name.find(inSoftware) != name.npos; });
}

void OpenGlGraphics::TellOfAdapter(Device& device) const {
    device.graphicsName = Told(GL_RENDERER);
    device.graphicsVendor = Told(GL_VENDOR);
    device.graphicsVersion = Told(GL_VERSION);
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &device.maxTextureSize);
    // With a card, these two keep what the device already had.
    if (!_hasAdapter)
        device.graphicsMemory = device.graphicsShaderLevel = 0;
}

Pixels OpenGlGraphics::Read() {
    const Vec2 size = Screen::Size();
    return ReadPixels(static_cast<int>(size.x), static_cast<int>(size.y));
}
Pixels OpenGlGraphics::Read(const Texture& target) {
    // Reads from the side of the target that is shown, and goes back to the screen afterwards, as
    // ReadPixels takes whatever framebuffer is bound.
    glBindFramebuffer(GL_FRAMEBUFFER, TargetOf(target).shown);
    Pixels image = ReadPixels(target.Width(), target.Height());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return image;
}
Pixels OpenGlGraphics::ReadPixels(int wide, int high) {
    Pixels image{wide, high, {}};
    const auto width = static_cast<std::size_t>(image.width), height = static_cast<std::size_t>(image.height);
    // Read with alpha although only three parts are kept, because OpenGL ES guarantees RGBA in
    // bytes for ordinary color buffers, but not RGB.
    std::vector<std::uint8_t> read(width * height * 4);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    image.pixels.reserve(width * height * 3);
    // OpenGL begins with the bottom row and the image with the top one, so the rows are taken from
    // the last to the first. Testing before the decrement lets the unsigned counter end after row
    // 0, and a height of 0 gives no rows.
    for (std::size_t row = height; row-- > 0;)
        for (std::size_t column = 0; column < width; ++column)
            for (std::size_t part = 0; part < 3; ++part)
                image.pixels.push_back(read[(row * width + column) * 4 + part]);
    return image;
}

}  // namespace Engine
