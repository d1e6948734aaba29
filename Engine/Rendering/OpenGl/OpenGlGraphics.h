#pragma once

#include "Engine/Rendering/Graphics.h"
#include "Engine/Rendering/OpenGl/PaintingThread.h"
#include "Engine/Rendering/OpenGl/Smoothing.h"

#include <memory>
#include <vector>

namespace Engine {

struct Device;
struct UploadedTarget;

/// Draws with OpenGL ES 3.0, on the context that is current. The context must outlive it, all meshes and all
/// textures.
class OpenGlGraphics final : public Graphics {
public:
    OpenGlGraphics();
    ~OpenGlGraphics() override;

    void Prepare(const Shader& shader) override;
    void Prepare(const Mesh& mesh) override;
    void Draw(const Picture& picture) override;
    Pixels Read() override;
    Pixels Read(const Texture& target) override;

    /// Whether there is a graphics card. Else the processor draws. The window's context must be current.
    static bool HasAdapter();
    void TellOfAdapter(Device& device) const;

private:
    static Pixels ReadPixels(int wide, int high);

    void TellShaders(const Picture& picture) const;
    const UploadedTarget* TargetFor(const Picture& picture);
    void Clear(const Picture& picture, const UploadedTarget* target) const;
    void DrawSolid(const Picture& picture, const UploadedTarget* target);
    void DrawShadows(const Picture& picture);
    void Smooth(const UploadedTarget& target);

    const bool _hasAdapter = HasAdapter();
    unsigned _frameValues = 0;  // buffers
    unsigned _instances = 0;
    Painter _painter{!_hasAdapter};
    PaintingThread _otherPainter;

    // Where no graphics card smooths edges.
    std::unique_ptr<UploadedTarget> _world;  // what is seen of it, before others draw over it
    Smoothing _smoothing;
    std::vector<std::uint32_t> _pixels;  // that are being smoothed
};

}  // namespace Engine
