#pragma once

#include "Engine/Math.h"

#include <vector>

namespace Engine {

template <class T>
class TypeBuilder;

/// Colours from one end, 0, to the other, 1. Colour and opacity have keys of their own, which hold beyond the
/// last one.
class Gradient {
public:
    struct ColorKey {
        Color color;
        float time = 0.0f;
    };
    struct AlphaKey {
        float alpha = 1.0f;
        float time = 0.0f;
    };

    Gradient() = default;
    Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

    Color Evaluate(float time) const;  // white without keys

private:
    friend void Describe(TypeBuilder<Gradient>& type);
    std::vector<ColorKey> _colors;  // by time
    std::vector<AlphaKey> _alphas;
};

}  // namespace Engine
