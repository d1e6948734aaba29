/*
 * Judges the smoothing filter on pictures of two tones. Drawn takes a shape at the middle of each
 * pixel, which gives hard stairs, and Smooth changes those pixels in place. Slanting edges are
 * compared with a finely sampled ideal; corners and tiny shapes must come back unchanged.
 */
#include "Engine/Rendering/OpenGl/Smoothing.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>

namespace Engine {
namespace {

constexpr int Width = 150, Height = 130;  // no whole number of words
constexpr std::uint32_t Dark = 0xff282828, Light = 0xffc8c8c8;

std::vector<std::uint32_t> Drawn(const std::function<bool(double x, double y)>& isLight) {
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < Height; ++y)
        for (int x = 0; x < Width; ++x)
            pixels.push_back(isLight(x + 0.5, y + 0.5) ? Light : Dark);
    return pixels;
}

TEST(Smoothing, GivesEachPixelOfASlantingEdgeTheShareThatLiesBeyondIt) {
    for (const double slope : {0.04, 0.13, 0.3, 0.5, 0.77, 1.0, 1.6, 3.3, 9.0})
        for (const double sign : {1.0, -1.0}) {
            const auto isLight = [&](double x, double y) { return y - 65.0 > sign * slope * (x - 75.0); };
            std::vector<std::uint32_t> pixels = Drawn(isLight);
            Smoothing().Smooth(pixels, Width);

            double sum = 0.0, stairs = 0.0;
            for (int y = 16; y < Height - 16; ++y)
                for (int x = 16; x < Width - 16; ++x) {
                    // Counts 64 points of an 8 by 8 grid inside the pixel. Part 10, for example,
                    // lies at 2.5 / 8 across and 1.5 / 8 down.
                    int light = 0;
                    for (int part = 0; part < 64; ++part)
                        light += isLight(x + (part % 8 + 0.5) / 8.0, y + (part / 8 + 0.5) / 8.0);
                    const double share = light / 64.0;
                    // Turns the lowest channel back into a share: 0x28 gives 0, and 0xc8, which is
                    // 160 more, gives 1.
                    const double seen = ((pixels[static_cast<std::size_t>(y * Width + x)] & 0xff) - 0x28) / 160.0;
                    sum += (seen - share) * (seen - share);
                    stairs += std::pow(isLight(x + 0.5, y + 0.5) - share, 2.0);
                }
            // The error of the untouched stairs is the measure, so steep and flat edges are judged
            // alike.
            EXPECT_LT(sum, 0.6 * stairs) << "slope " << sign * slope;
        }
}

TEST(Smoothing, LeavesCornersAndSmallThingsSharp) {
    const auto isLight = [](double x, double y) {
        const bool isInSquare = x > 20 && x < 90 && y > 10 && y < 100;
        // Sampled at the middles, the eye is a single dark pixel, and the letter is 2 wide and 9
        // high.
        const bool isEye = x > 40 && x < 41 && y > 30 && y < 31;
        const bool isLetter = x > 110 && x < 112 && y > 20 && y < 29;
        return (isInSquare && !isEye) || isLetter;
    };
    const std::vector<std::uint32_t> before = Drawn(isLight);
    std::vector<std::uint32_t> pixels = before;
    Smoothing().Smooth(pixels, Width);
    EXPECT_EQ(pixels, before);
}

}  // namespace
}  // namespace Engine
