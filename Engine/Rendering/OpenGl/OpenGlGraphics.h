#pragma once

#include "Engine/Platform/Stopwatch.h"
#include "Engine/Rendering/Graphics.h"
#include "Engine/Rendering/OpenGl/Smoothing.h"

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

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
    void Prepare(const Picture& picture) override;
    void Draw(const Picture& picture) override;
    /// Some cards forget what they hold while the computer sleeps. They get it once more, as it is needed.
    void BringAllAnew();
    Pixels Read() override;
    Pixels Read(const Texture& target) override;

    /// Whether there is a graphics card. Else the processor draws. The window's context must be current.
    static bool HasAdapter();
    void TellOfAdapter(Device& device) const;

private:
    static Pixels ReadPixels(int wide, int high);

    struct Program;
    Program& ProgramFor(const Shader& shader, bool hasBones);
    const Program* Use(const Shader& shader, bool hasBones);
    void UseTexture(const Program& program, const Material& material);
    void TellShaders(const Picture& picture) const;
    const UploadedTarget* TargetFor(const Picture& picture);
    void Draw(const Picture& picture, const UploadedTarget* target);
    void Smooth(const UploadedTarget& target);
    void DrawShadows(const Picture& picture);
    void DrawSky(const Picture& picture);
    void DrawBatch(const Batch& batch, const Picture& picture);

    /// By shader; with bones or without.
    std::map<std::pair<std::int32_t, bool>, std::unique_ptr<Program>> _programs;
    std::set<std::string, std::less<>> _keywords;  // that they were made with
    const Program* _used = nullptr;
    const bool _hasAdapter = HasAdapter();
    std::optional<Stopwatch> _preparing;      // runs while a picture is only prepared
    std::unique_ptr<UploadedTarget> _unseen;  // into which that one is drawn
    std::size_t _waiting = 0;                 // corners that nobody draws yet
    unsigned _frameValues = 0;                // buffers
    unsigned _instances = 0;
    unsigned _corners = 0;  // vertex arrays
    unsigned _noCorners = 0;
    unsigned _white = 0;  // the texture of materials without one

    // Where no graphics card smooths edges.
    std::unique_ptr<UploadedTarget> _world;  // what is seen of it, before others draw over it
    Smoothing _smoothing;
    std::vector<std::uint32_t> _pixels;  // that are being smoothed
};

}  // namespace Engine
