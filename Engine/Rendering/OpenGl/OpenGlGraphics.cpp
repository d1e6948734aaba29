#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"

#include "Engine/Platform/Device.h"
#include "Engine/Rendering/Detail.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/OpenGl/Uploads.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Screen.h"
#include "Engine/Workers.h"

#include <GLES3/gl3.h>

#include <atomic>

namespace Engine {

static std::string Told(GLenum name) {
    const GLubyte* const found = glGetString(name);
    return found ? reinterpret_cast<const char*>(found) : "";
}

/// The nearest is seen, from its front. Without a target it's on the screen.
static void PrepareForSolid(const UploadedTarget* target) {
    glViewport(0, 0, target ? target->width : static_cast<GLsizei>(Screen::Size().x),
               target ? target->height : static_cast<GLsizei>(Screen::Size().y));
    glDepthMask(GL_TRUE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glDisable(GL_BLEND);
}

OpenGlGraphics::OpenGlGraphics() {
    glGenBuffers(1, &_frameValues);
    glGenBuffers(1, &_instances);
}
OpenGlGraphics::~OpenGlGraphics() {
    glDeleteBuffers(1, &_frameValues);
    glDeleteBuffers(1, &_instances);
}

void OpenGlGraphics::Prepare(const Shader& shader) { _painter.Prepare(shader); }
void OpenGlGraphics::Prepare(const Mesh& mesh) { Uploaded(mesh); }

/// Two threads take from what is left, whoever is ready first. What has a texture must wait until one of them is done.
void OpenGlGraphics::DrawSolid(const Picture& picture, const UploadedTarget* target) {
    std::atomic<std::size_t> next = 0;
    const auto drawPlain = [&](Painter& painter) {
        for (std::size_t i = next++; i < picture.opaque.size(); i = next++)
            if (!picture.opaque[i].textured)
                painter.Draw(picture.opaque[i]);
    };
    // Of two surfaces at the very same place the later one is seen. A replay must repeat itself, so one thread does
    // all.
    const bool isShared = _otherPainter.IsReady() && target && target == _world.get() && !WorksAtOnce();
    if (isShared) {
        glFlush();  // the ground is there before anybody draws on it
        _otherPainter.Begin([&](Painter& painter) {
            const GLuint frame = target->MakeFrame();
            PrepareForSolid(target);
            painter.Begin(picture, _instances, _frameValues);
            drawPlain(painter);
            glFlush();
            glDeleteFramebuffers(1, &frame);
        });
    }
    drawPlain(_painter);
    if (isShared)
        _otherPainter.Wait();
    for (const Batch& batch : picture.opaque)
        if (batch.textured)
            _painter.Draw(batch);
}

void OpenGlGraphics::DrawShadows(const Picture& picture) {
    glEnable(GL_STENCIL_TEST);  // where two shadows meet, it's no darker
    glStencilFunc(GL_EQUAL, 0, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    for (Batch batch : picture.opaque) {
        if (!batch.shader->CastsShadows() || batch.detail > ShadowDetail)
            continue;
        batch.shader = picture.shadows;
        batch.textured = nullptr;
        batch.detail = ShadowDetail;
        _painter.Draw(batch);
    }
    glDisable(GL_STENCIL_TEST);
}

/// What all shaders want to know of a picture.
void OpenGlGraphics::TellShaders(const Picture& picture) const {
    struct {
        Mat4 worldToClip;
        std::array<float, 4> rows[11];
    } values;
    const auto point = [](Vec3 v, float w) { return std::array<float, 4>{v.x, v.y, v.z, w}; };
    const auto color = [](Color c) { return std::array<float, 4>{c.r, c.g, c.b, c.a}; };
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
}

/// Nothing of an earlier picture shows through, but for the cameras before in this frame.
void OpenGlGraphics::Clear(const Picture& picture, const UploadedTarget* target) const {
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->drawn : 0);
    if (picture.target)
        glClearColor(0.0f, 0.0f, 0.0f, 0.0f);
    else
        glClearColor(picture.fog.r, picture.fog.g, picture.fog.b, 1.0f);
    GLbitfield cleared = picture.isFirst ? GL_COLOR_BUFFER_BIT : 0;
    if (picture.opaque.empty())
        glDisable(GL_DEPTH_TEST);
    if (_hasAdapter || !picture.opaque.empty())                  // the processor takes time for it
        cleared |= GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;  // in the same words: both are faster than one
    glClear(cleared);
}

/// None is the screen.
const UploadedTarget* OpenGlGraphics::TargetFor(const Picture& picture) {
    if (picture.target)
        return &TargetOf(*picture.target);
    if (_hasAdapter || !picture.sky)
        return nullptr;
    const Vec2 size = Screen::Size() * (Quality::Level() == 0 ? 0.7f : 1.0f);  // half of the pixels
    const auto width = static_cast<GLsizei>(size.x), height = static_cast<GLsizei>(size.y);
    if (!_world || _world->width != width || _world->height != height)
        _world = std::make_unique<UploadedTarget>(width, height, true);
    return _world.get();
}

void OpenGlGraphics::Smooth(const UploadedTarget& target) {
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
    TellShaders(picture);
    PrepareForSolid(target);
    Clear(picture, target);

    for (const auto batches : {picture.opaque, picture.transparent})
        for (const Batch& batch : batches)
            Uploaded(*batch.mesh);  // before the instances' buffer is bound
    glBindBuffer(GL_ARRAY_BUFFER, _instances);
    glBufferData(GL_ARRAY_BUFFER, picture.instances.size_bytes(), picture.instances.data(), GL_STREAM_DRAW);

    _painter.Begin(picture, _instances, _frameValues);
    DrawSolid(picture, target);
    // What covers a half transparent place by half leaves it less transparent.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthMask(GL_FALSE);
    if (picture.shadows) {
        glEnable(GL_BLEND);
        DrawShadows(picture);
        glDisable(GL_BLEND);
    }
    glDisable(GL_CULL_FACE);
    _painter.DrawSky();

    glEnable(GL_BLEND);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1.0f, -4.0f);  // shadows lie on the ground, not in it
    for (const Batch& batch : picture.transparent)
        _painter.Draw(batch);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDepthMask(GL_TRUE);
    glBindVertexArray(0);
    if (!target)
        return;
    target->Finish();
    if (!_hasAdapter && picture.isFirst)  // what is drawn over it, such as texts, stays sharp
        Smooth(*target);
    if (target == _world.get())
        target->CopyToScreen();
}

bool OpenGlGraphics::HasAdapter() {
    const std::string name = Told(GL_RENDERER);
    return std::ranges::none_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software"},
                                [&](const char* inSoftware) { return name.find(inSoftware) != name.npos; });
}

void OpenGlGraphics::TellOfAdapter(Device& device) const {
    device.graphicsName = Told(GL_RENDERER);
    device.graphicsVendor = Told(GL_VENDOR);
    device.graphicsVersion = Told(GL_VERSION);
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &device.maxTextureSize);
    if (!_hasAdapter)
        device.graphicsMemory = device.graphicsShaderLevel = 0;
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
