#pragma once

#include <GLES3/gl3.h>

namespace Engine {

/// Softens the stairs on the edges of a finished picture. What is drawn afterwards, such as texts, stays as sharp.
class Smoothing {
public:
    Smoothing();
    ~Smoothing();

    /// The screen as it has been drawn so far.
    void Smooth(GLsizei width, GLsizei height);

private:
    GLuint _program = 0;
    GLuint _copy = 0;  // a texture of the screen's size
    GLuint _noCorners = 0;
    GLsizei _width = 0, _height = 0;
};

}  // namespace Engine
