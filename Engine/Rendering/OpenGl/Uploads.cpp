#include "Engine/Rendering/OpenGl/Uploads.h"

#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/Texture.h"

#include <algorithm>
#include <memory>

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
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, step, InBuffer(offsetof(Corner, position)));
        glVertexAttribPointer(1, 3, GL_BYTE, GL_TRUE, step, InBuffer(offsetof(Corner, normal)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, step, InBuffer(offsetof(Corner, color)));
        glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, step, InBuffer(offsetof(Corner, uv)));
        glVertexAttribIPointer(4, 1, GL_UNSIGNED_BYTE, step, InBuffer(offsetof(Corner, bone)));
        for (GLuint attribute = 0; attribute < 10; ++attribute)
            glEnableVertexAttribArray(attribute);
        for (GLuint attribute = 5; attribute < 10; ++attribute)
            glVertexAttribDivisor(attribute, 1);
    }
    uploaded.version = mesh.Version();
    mesh.DropCorners();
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

}  // namespace

const UploadedMesh& Uploaded(const Mesh& mesh) {
    if (!mesh.uploaded)
        mesh.uploaded = std::make_shared<UploadedMesh>();
    auto& uploaded = *static_cast<UploadedMesh*>(mesh.uploaded.get());
    if (uploaded.version != mesh.Version())
        Upload(mesh, uploaded);
    return uploaded;
}

GLuint MakeTexture(int width, int height, const std::uint8_t* pixels, bool holdsDistances) {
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

UploadedTarget::UploadedTarget(GLsizei width, GLsizei height) : UploadedTexture{0} {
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
void UploadedTarget::Finish(GLsizei width, GLsizei height) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, drawn);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, shown);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

}  // namespace Engine
