#pragma once

#include "Engine/DataObject.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

template <class T>
class TypeBuilder;

/// A picture on surfaces and screens, from a PNG file. It repeats beyond its edges.
///
/// One from content unpacks its pixels when the graphics ask for them, and they keep them then.
/// A font's picture holds distances to the edges of its letters instead of colours: one byte a pixel.
class Texture final : public DataObject {
public:
    int Width() const { return _width; }  // 0 for a picture without pixels, which shows as white
    int Height() const { return _height; }
    const std::vector<std::uint8_t>& Pixels() const;  // RGBA; the lowest row first
    void DropPixels() const;  // once the graphics have them. Whoever asks for them later has them unpacked again
    bool HoldsDistances() const { return _holdsDistances; }
    bool IsTarget() const { return _isTarget; }

    void ReadPng(std::string_view bytes);   // throws when they are none
    void KeepPng(std::string bytes);        // the same, but only its size is read so far
    void SetTarget(int width, int height);  // for a camera to draw into; transparent until then
    void SetDistances(int side, std::vector<std::uint8_t> pixels);

    /// What the graphics keep of it. It dies with the picture.
    mutable std::shared_ptr<void> uploaded;

private:
    int _width = 0;
    int _height = 0;
    bool _holdsDistances = false;
    bool _isTarget = false;
    std::string _png;
    mutable std::vector<std::uint8_t> _pixels;
};
void Describe(TypeBuilder<Texture>& type);

}  // namespace Engine
