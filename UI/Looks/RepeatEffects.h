#pragma once

#include "Engine/Math.h"
#include "Engine/Ui/Graphic.h"

namespace QARVO::Dunrail {

enum class FlipType { None, Horizontal, Vertical, Both };

/// Mirrors a graphic within its rectangle. Nothing uses it yet.
class FlipEffect final : public Engine::MeshEffect {
public:
    FlipType Flip() const { return _flip; }
    void SetFlip(FlipType flip);
    void ModifyMesh(Engine::MeshBuilder& mesh) override;

private:
    friend void Describe(Engine::TypeBuilder<FlipEffect>& type);
    FlipType _flip = FlipType::None;
};

enum class RepeatQuadType { Horizontal, Vertical, Both };

/// Draws a graphic several times in a row; "Both" is a diagonal. Nothing uses it yet.
class RepeatQuadImageEffect final : public Engine::MeshEffect {
public:
    void ModifyMesh(Engine::MeshBuilder& mesh) override;

private:
    friend void Describe(Engine::TypeBuilder<RepeatQuadImageEffect>& type);
    float _offsetX = 0.0f;  // between two of them
    float _offsetY = 0.0f;
    int _amount = 1;
    RepeatQuadType _type = RepeatQuadType::Horizontal;
};

/// Makes a pattern of a quarter of it: the picture, and its mirror images to the right and below.
class SquareRepeatImageEffect final : public Engine::MeshEffect {
public:
    Engine::Color GetColor() const { return _color; }
    void SetColor(Engine::Color color);
    void ModifyMesh(Engine::MeshBuilder& mesh) override;

private:
    friend void Describe(Engine::TypeBuilder<SquareRepeatImageEffect>& type);
    Engine::Color _color;  // in place of the graphic's
};

}  // namespace QARVO::Dunrail
