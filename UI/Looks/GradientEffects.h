#pragma once

#include "Engine/Gradient.h"
#include "Engine/Ui/Graphic.h"

namespace QARVO::Dunrail {

enum class GradientDirection { None, Vertical, Horizontal, DiagonalTopBottom, DiagonalBottomTop };

/// Tints a graphic from one colour towards another, half as strong as they are. Nothing uses it yet.
class GradientEffect final : public Engine::MeshEffect {
public:
    void SetStartColor(Engine::Color color) { Set(_startColor, color); }
    void SetEndColor(Engine::Color color) { Set(_endColor, color); }
    void SetDirection(GradientDirection direction) { Set(_direction, direction); }
    void SetBlendColors(bool blendColors) { Set(_blendColors, blendColors); }

    void ModifyMesh(Engine::MeshBuilder& mesh) override;

private:
    friend void Describe(Engine::TypeBuilder<GradientEffect>& type);
    template <class T>
    void Set(T& field, T value) {
        if (field == value)
            return;
        field = value;
        MarkVerticesDirty();
    }

    // Set in content.
    Engine::Color _startColor;
    Engine::Color _endColor{0.0f, 0.0f, 0.0f, 1.0f};
    GradientDirection _direction = GradientDirection::None;
    bool _blendColors = false;  // with the graphic's own, else with white
};

/// Lays a gradient over a graphic. Only its corners take colours: keys between the ends are seen on sliced
/// pictures alone.
class GradientImageEffect final : public Engine::MeshEffect {
public:
    enum class Type { Horizontal, Vertical };
    enum class Blend { Override, Add, Multiply };

    void SetBlendMode(Blend mode);
    void SetEffectGradient(Engine::Gradient gradient);
    void SetGradientType(Type type);
    void SetOffset(float offset);
    void ApplyColors(Engine::Color begin, Engine::Color end);

    void ModifyMesh(Engine::MeshBuilder& mesh) override;

private:
    friend void Describe(Engine::TypeBuilder<GradientImageEffect>& type);

    // Set in content.
    Type _gradientType = Type::Horizontal;
    Blend _blendMode = Blend::Multiply;
    float _offset = 0.0f;  // a share of the graphic
    Engine::Gradient _effectGradient{{{{0.0f, 0.0f, 0.0f, 1.0f}, 0.0f}, {{}, 1.0f}}, {}};
};

}  // namespace QARVO::Dunrail
