#pragma once

#include "Engine/Rendering/Graphics.h"

#include <map>
#include <memory>
#include <set>
#include <string>

namespace Engine {

/// Draws batches, on the context that is current. Each thread that draws has its own.
class Painter {
public:
    explicit Painter(bool isSoftware);  // whether the processor draws
    ~Painter();

    void Prepare(const Shader& shader);
    /// Before the first batch of a picture; the buffers hold its instances, and what all shaders want to know of it.
    void Begin(const Picture& picture, unsigned instances, unsigned frameValues);
    void Draw(const Batch& batch);
    void DrawSky();

private:
    struct Program;
    Program& ProgramFor(const Shader& shader, bool hasBones);
    void Use(const Program& program);
    void UseTexture(const Program& program, const Material& material);

    const bool _isSoftware;
    /// By shader; with bones or without.
    std::map<std::pair<std::int32_t, bool>, std::unique_ptr<Program>> _programs;
    std::set<std::string, std::less<>> _keywords;  // that they were made with
    const Program* _used = nullptr;
    const Picture* _picture = nullptr;
    unsigned _instances = 0;
    unsigned _inputs = 0;      // a vertex array
    unsigned _white = 0;       // the texture of materials without one
    std::size_t _waiting = 0;  // corners that nobody draws yet
};

}  // namespace Engine
