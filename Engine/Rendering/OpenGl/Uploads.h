#pragma once

#include "Engine/Rendering/Detail.h"

#include <GLES3/gl31.h>

#include <array>
#include <cstdint>
#include <vector>

namespace Engine {

class Mesh;
class Texture;

// What lies on the graphics card. Meshes and textures are brought there when they are first drawn.

struct UploadedMesh {
    GLuint corners = 0, indices = 0;
    struct Range {
        std::size_t first;
        GLsizei count;
    };
    using Ranges = std::array<Range, std::tuple_size_v<DetailLevels>>;  // of the indices, the finest form first
    std::vector<Ranges> ranges;                                         // one for each part
    int version = -1;

    ~UploadedMesh() {
        glDeleteBuffers(1, &corners);
        glDeleteBuffers(1, &indices);
    }
};
struct UploadedTexture {
    GLuint name;
    ~UploadedTexture() { glDeleteTextures(1, &name); }
};
/// A texture that is drawn into. Its edges are as smooth as those on the screen. Where that has several samples a
/// pixel, a buffer with as many is drawn first, and then brought together in the texture; else the texture itself is
/// drawn.
struct UploadedTarget : UploadedTexture {
    const GLsizei width, height;
    GLenum format = GL_RGBA;
    GLuint drawn = 0;  // frame buffers
    GLuint shown = 0;
    std::array<GLuint, 2> buffers{};  // colour, if it has several samples, and depth

    /// One for the screen is quickly copied there.
    UploadedTarget(GLsizei width, GLsizei height, bool isForScreen = false);
    ~UploadedTarget() {
        glDeleteFramebuffers(1, &drawn);
        glDeleteFramebuffers(1, &shown);
        glDeleteRenderbuffers(2, buffers.data());
    }
    void Finish() const;  // it has been drawn
    void CopyToScreen() const;
};

/// A place in the buffer that is bound, as OpenGL wants it.
inline const void* InBuffer(std::size_t offset) { return reinterpret_cast<const void*>(offset); }

const UploadedMesh& Uploaded(const Mesh& mesh);
void DescribeCorners(const UploadedMesh& mesh);  // to the vertex array that is bound, as the shaders' inputs 0 to 4
GLuint Uploaded(const Texture& texture);         // its name; 0 without a picture
const UploadedTarget& TargetOf(const Texture& texture);

GLuint MakeTexture(int width, int height, const std::uint8_t* pixels, bool holdsDistances = false);

}  // namespace Engine
