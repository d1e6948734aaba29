/*
 * Brings meshes, textures and render targets to the graphics card when they are first asked for,
 * and keeps the result in the `uploaded` member of each. Meshes go through Gather, which joins all
 * their detail levels, and are sent again when their version changes; textures are sent once. A
 * target has a frame buffer to draw into and one over its texture, and Finish brings the first
 * into the second. All of it needs a current context, and changes what is bound there.
 */
#include "Engine/Rendering/OpenGl/Uploads.h"

#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Screen.h"

#include <GLES2/gl2ext.h>

#include <algorithm>
#include <memory>

namespace Engine {

namespace {

/// A corner, as it lies in a buffer of the graphics card.
struct Corner {
    float position[3];
    std::int8_t normal[3];
    // Fills the fourth byte after the normal, so that the color begins on a multiple of four and a
    // corner takes 28 bytes.
    std::uint8_t bone;
    std::uint8_t color[4];
    float uv[2];
};

void Append(const MeshData& data, std::vector<Corner>& corners) {
    // Clamped first, as a float too large for the type would be undefined. The rest is cut off
    // towards zero: 1 becomes 127, and -0.5 becomes -63.
    const auto byte = [](float part) { return static_cast<std::int8_t>(std::clamp(part, -1.0f, 1.0f) * 127.0f); };
    for (const auto& [position, normal, uv, color, bone] : data.vertices)
        corners.push_back({{position.x, position.y, position.z},
                           {byte(normal.x), byte(normal.y), byte(normal.z)},
                           static_cast<std::uint8_t>(bone),
                           {color[0], color[1], color[2], color[3]},
                           {uv.x, uv.y}});
}

/// A mesh with its coarser forms behind it, as the card's buffers take it.
struct Buffers {
    std::vector<Corner> corners;
    std::vector<std::uint16_t> indices;
};
// Puts the forms one behind the other into one pair of buffers, and notes which stretch of the
// indices draws each part at each level. A mesh that is written anew gets the range of its full
// form at all levels.
Buffers Gather(const Mesh& mesh, std::vector<UploadedMesh::Ranges>& allRanges) {
    const MeshData& data = mesh.Data();
    Buffers all;
    allRanges.assign(data.parts.size(), {});
    const bool hasDistantLooks = !mesh.IsWrittenAnew();  // what changes all the time is drawn in full
    const std::vector<MeshData> made =
        hasDistantLooks && data.coarser.empty() ? CoarserForms(data) : std::vector<MeshData>();
    const std::vector<MeshData>& coarser = data.coarser.empty() ? made : data.coarser;
    for (std::size_t level = 0; level < std::tuple_size_v<DetailLevels>; ++level) {
        const MeshData* const seen = level == 0 ? &data : hasDistantLooks ? &coarser[level - 1] : nullptr;
        const std::size_t first = all.corners.size();
        // Indices have 16 bits and count from the start of the shared buffer: behind 40000
        // corners, a form with 30000 more can't be reached.
        if (!seen || first + seen->vertices.size() >= 65536) {  // no room for it: the form before serves
            for (auto& ranges : allRanges)
                ranges[level] = ranges[level - 1];
            continue;
        }
        Append(*seen, all.corners);
        for (std::size_t part = 0; part < data.parts.size(); ++part) {
            allRanges[part][level] = {all.indices.size(), static_cast<GLsizei>(seen->parts[part].size())};
            // Indices of a form count from its own first corner: behind a form of 100 corners, 5
            // becomes 105.
            for (const std::uint16_t corner : seen->parts[part])
                all.indices.push_back(static_cast<std::uint16_t>(first + corner));
        }
    }
    return all;
}

template <class T>
void Fill(GLenum target, GLuint& buffer, const std::vector<T>& values) {
    // The name is made once and kept; later calls replace the whole content.
    if (buffer == 0)
        glGenBuffers(1, &buffer);
    glBindBuffer(target, buffer);
    glBufferData(target, values.size() * sizeof(T), values.data(), GL_STATIC_DRAW);
}

void Upload(const Mesh& mesh, UploadedMesh& uploaded) {
    const Buffers all = Gather(mesh, uploaded.ranges);
    glBindVertexArray(0);  // or the one that is bound would take these indices
    Fill(GL_ARRAY_BUFFER, uploaded.corners, all.corners);
    Fill(GL_ELEMENT_ARRAY_BUFFER, uploaded.indices, all.indices);
    uploaded.version = mesh.Version();
    // Only now, as Gather reads the corners from the mesh.
    mesh.DropCorners();
}

/// The same picture, half as wide and half as high.
std::vector<std::uint8_t> Halved(const std::uint8_t* pixels, int width, int height) {
    const int columns = std::max(1, width / 2), rows = std::max(1, height / 2);
    std::vector<std::uint8_t> halved;
    halved.reserve(columns * rows * 4);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const std::uint8_t* const first = pixels + (row * 2 * width + column * 2) * 4;
            // A side of one pixel has no neighbour, so the same pixel counts twice. Of an odd side
            // the last pixel is left out: 5 become 2. The 2 added below rounds: 10, 10, 11 and 11
            // give 11.
            const int right = width > 1 ? 4 : 0, up = height > 1 ? width * 4 : 0;
            for (int part = 0; part < 4; ++part)
                halved.push_back(static_cast<std::uint8_t>(
                    (first[part] + first[part + right] + first[part + up] + first[part + up + right] + 2) / 4));
        }
    return halved;
}

}  // namespace

const UploadedMesh& Uploaded(const Mesh& mesh) {
    if (!mesh.uploaded)
        mesh.uploaded = std::make_shared<UploadedMesh>();
    auto& uploaded = *static_cast<UploadedMesh*>(mesh.uploaded.get());
    // A new UploadedMesh has version -1, so that its first use fills it.
    if (uploaded.version != mesh.Version())
        Upload(mesh, uploaded);
    return uploaded;
}

// Each pointer call remembers the corner buffer bound at that moment, and the vertex array keeps
// the index buffer, so both are bound first. Normals and colours arrive as fractions, while the
// bone stays a whole number for the shader's uint. The inputs aren't enabled here.
void DescribeCorners(const UploadedMesh& mesh) {
    constexpr GLsizei step = sizeof(Corner);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.indices);
    glBindBuffer(GL_ARRAY_BUFFER, mesh.corners);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, step, InBuffer(offsetof(Corner, position)));
    glVertexAttribPointer(1, 3, GL_BYTE, GL_TRUE, step, InBuffer(offsetof(Corner, normal)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, step, InBuffer(offsetof(Corner, color)));
    glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, step, InBuffer(offsetof(Corner, uv)));
    glVertexAttribIPointer(4, 1, GL_UNSIGNED_BYTE, step, InBuffer(offsetof(Corner, bone)));
}

GLuint MakeTexture(int width, int height, const std::uint8_t* pixels, bool holdsDistances) {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    const GLenum format = holdsDistances ? GL_ALPHA : GL_RGBA;
    // Rows lie without gaps. By default each would begin at a multiple of 4 bytes, and one of 5
    // distances would be taken for 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, format, width, height, 0, format, GL_UNSIGNED_BYTE, pixels);
    if (holdsDistances) {  // letters are as sharp without small copies, which cost time at each pixel
        // The default filter wants small copies, and without them the texture would be incomplete.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        return name;
    }
    // Far away, small copies flicker less. Made here, as a graphics library that draws by itself would first have to
    // compile a program for it.
    std::vector<std::uint8_t> copy;
    // Goes on until both sides are 1, as the filter needs the whole chain: 8 by 2, then 4 by 1, 2
    // by 1 and 1 by 1.
    for (int level = 1; width > 1 || height > 1; ++level) {
        copy = Halved(level == 1 ? pixels : copy.data(), width, height);
        width = std::max(1, width / 2);
        height = std::max(1, height / 2);
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, copy.data());
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    return name;
}

// The first call for a texture makes the target, which leaves frame buffer 0 bound; so call it
// before binding another.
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
    // No version is compared here: once uploaded, a texture keeps its picture.
    if (!texture.uploaded) {
        texture.uploaded = std::make_shared<UploadedTexture>(
            MakeTexture(texture.Width(), texture.Height(), texture.Pixels().data(), texture.HoldsDistances()));
        texture.DropPixels();
    }
    return static_cast<UploadedTexture*>(texture.uploaded.get())->name;
}

UploadedTarget::UploadedTarget(GLsizei width, GLsizei height, bool isForScreen)
    : UploadedTexture{0}, width(width), height(height), format(isForScreen ? GL_BGRA_EXT : GL_RGBA) {
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexImage2D(GL_TEXTURE_2D, 0, format, width, height, 0, format, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &shown);
    glBindFramebuffer(GL_FRAMEBUFFER, shown);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
    glClearColor(0.0f, 0.0f, 0.0f, 0.0f);
    glClear(GL_COLOR_BUFFER_BIT);

    // The number of samples is asked of the frame buffer that is bound, and here that must be the
    // screen's.
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    GLint samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    glGenFramebuffers(1, &drawn);
    glBindFramebuffer(GL_FRAMEBUFFER, drawn);
    const auto attach = [&](GLuint& buffer, GLenum kind, GLenum place) {
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, kind, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    // With one sample a pixel, both frame buffers share the texture, and buffers[0] stays 0, which
    // tells Finish that nothing is left to do.
    if (samples > 0)
        attach(buffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
    else
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
    // Depth takes the same number of samples as colour, or the frame buffer would be incomplete.
    attach(buffers[1], GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
    // A window's rows lie in memory from the top down. In the same order they are copied as they are, where the library
    // knows how; else each pixel is drawn anew, which takes ten times as long.
    if (isForScreen)
        glFramebufferParameteri(GL_FRAMEBUFFER, GL_FRAMEBUFFER_FLIP_Y_MESA, GL_TRUE);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

// Copies the colour only, pixel for pixel if the widths agree and smoothed if not. Afterwards
// frame buffer 0 is bound for reading and drawing.
static void Copy(const UploadedTarget& target, GLuint to, GLsizei width, GLsizei height) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target.drawn);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(0, 0, target.width, target.height, 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                      width == target.width ? GL_NEAREST : GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}
void UploadedTarget::Finish() const {
    if (buffers[0] != 0)
        Copy(*this, shown, width, height);
}
// Reads what was drawn, not the texture, so it doesn't depend on Finish.
void UploadedTarget::CopyToScreen() const {
    Copy(*this, 0, static_cast<GLsizei>(Screen::Size().x), static_cast<GLsizei>(Screen::Size().y));
}

}  // namespace Engine
