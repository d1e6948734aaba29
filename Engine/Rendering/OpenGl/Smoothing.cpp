#include "Engine/Rendering/OpenGl/Smoothing.h"

#include "Engine/Platform/Log.h"

namespace Engine {

namespace {
constexpr const char* Corners = R"(#version 300 es
void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0); }
)";

/// Where the four diagonal neighbours differ, there is an edge: the pixel is mixed with those that lie along it.
constexpr const char* AlongEdges = R"(#version 300 es
precision highp float;
uniform lowp sampler2D u_picture;
uniform vec2 u_pixel;
out lowp vec4 f_color;

float Light(ivec2 at) { return dot(texelFetch(u_picture, at, 0).rgb, vec3(0.3, 0.59, 0.11)); }

void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    float a = Light(at + ivec2(-1, 1)), b = Light(at + ivec2(1, 1));
    float c = Light(at + ivec2(-1, -1)), d = Light(at + ivec2(1, -1));
    float darkest = min(min(a, b), min(c, d)), lightest = max(max(a, b), max(c, d));
    if (lightest - darkest < max(0.06, lightest * 0.125))
        discard;
    vec2 edge = vec2(c + d - a - b, a + c - b - d);
    edge = clamp(edge / (min(abs(edge.x), abs(edge.y)) + 0.03 * (a + b + c + d) + 0.01), -6.0, 6.0) * u_pixel;
    vec2 here = gl_FragCoord.xy * u_pixel;
    vec3 near = 0.5 * (texture(u_picture, here - edge / 6.0).rgb + texture(u_picture, here + edge / 6.0).rgb);
    vec3 far = 0.5 * near + 0.25 * (texture(u_picture, here - edge * 0.5).rgb + texture(u_picture, here + edge * 0.5).rgb);
    float light = dot(far, vec3(0.3, 0.59, 0.11));
    f_color = vec4(light < darkest || light > lightest ? near : far, 1.0);
}
)";

void Attach(GLuint program, GLenum kind, const char* code) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &code, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);
}
}  // namespace

Smoothing::Smoothing() : _program(glCreateProgram()) {
    Attach(_program, GL_VERTEX_SHADER, Corners);
    Attach(_program, GL_FRAGMENT_SHADER, AlongEdges);
    glLinkProgram(_program);
    GLint isFine = 0;
    glGetProgramiv(_program, GL_LINK_STATUS, &isFine);
    if (!isFine) {
        char message[2048] = "";
        glGetProgramInfoLog(_program, sizeof message, nullptr, message);
        LogError(std::string("smoothing: ") + message);
    }
    glGenTextures(1, &_copy);
    glGenVertexArrays(1, &_noCorners);
}
Smoothing::~Smoothing() {
    glDeleteProgram(_program);
    glDeleteTextures(1, &_copy);
    glDeleteVertexArrays(1, &_noCorners);
}

void Smoothing::Smooth(GLsizei width, GLsizei height) {
    glBindTexture(GL_TEXTURE_2D, _copy);
    if (_width != width || _height != height) {
        _width = width;
        _height = height;
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, width, height);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glUseProgram(_program);
    glUniform2f(glGetUniformLocation(_program, "u_pixel"), 1.0f / static_cast<float>(width),
                1.0f / static_cast<float>(height));
    glBindVertexArray(_noCorners);
    glViewport(1, 1, width - 2, height - 2);  // each pixel there has four neighbours
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glBindVertexArray(0);
}

}  // namespace Engine
