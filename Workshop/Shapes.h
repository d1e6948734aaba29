#pragma once

#include "Workshop/Drawings.h"
#include "Workshop/Formula.h"
#include "Workshop/Recipe.h"
#include "Workshop/Sculptor.h"

#include <map>
#include <set>

namespace Workshop {

/// The models of all ".shapes" files, and the colours of the palette.
///
/// A model is a name, then its shapes, set further in, one a line:
///
///     b 17,23,44 @0,15.2,22 Denim      a box of that width, height and depth, with its middle there
///     c 1.6,14 @0,7,0 Wood             an upright cylinder: radius, height; cx and cz lie along x and z.
///                                      "c 3.5,0.5,44" has 44 sides, for what fills a screen
///     s 9 @0,20,0 Leaf                 a sphere; "s 9,12" has 12 rings and looks rounder
///     t LISBOA,3 @-50,22,40 White     a word in letters of that height, for who looks along z
///     use Window @-63.8,10/22,13+11k   another model
///
/// Behind the place may stand /x, /y or /z with degrees, "scale 1,0.6,1", and for boxes "Signal|White:5" for
/// five stripes along the longest side. "printed" shows the material's texture on the front. "5x" before a
/// line repeats it, with k from 0 to 4 in its numbers. "a/b" makes one for each value; "+-5" makes two, and
/// what else has +- or -+ in the line follows.
///
/// Lines about the whole model: "bevel 0.12" rounds the edges of the boxes that follow, "darken 8" shades
/// the lowest 8 units towards the ground, "move 20,14,0" shifts everything, "fronts only" leaves out what a
/// runner who comes from z 0 never sees, "passed closely" lets long sides follow the bend of the track
/// finely, "next material" begins the part that the renderer's next material paints. "paint White Sun Coral Teal" gives
/// what stands above it other colours: White becomes Sun, Coral Teal.
class Shapes {
public:
    void ReadPalette(const Recipe& recipe);
    void ReadLetters(const std::filesystem::path& glyphs);
    void Read(const Recipe& recipe);

    std::vector<std::string> Names() const;
    const Sculptor& Model(const std::string& name);

    void AddShape(Sculptor& to, const Line& line);
    Engine::Color FindColor(const std::string& name) const;

private:
    std::vector<std::pair<Engine::Color, Engine::Color>> PairsIn(const std::vector<std::string>& words) const;
    void AddOne(Sculptor& to, const std::vector<std::string>& words, const Variables& variables);
    void AddBox(Sculptor& to, Engine::Vec3 size, const Pose& pose, const std::string& color) const;

    std::map<std::string, Engine::Color> _palette;
    std::vector<Drawing> _letters;
    std::map<std::string, Recipe> _written;
    std::map<std::string, Sculptor> _models;
    std::set<std::string> _inWork;
};

Engine::Vec3 ReadVector(std::string_view text, const Variables& variables = {});

}  // namespace Workshop
