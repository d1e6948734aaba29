/*
 * Draws letters from grids of "#" by laying strokes along runs of filled cells, in four
 * directions. Writing does this for one glyph with one of two pens: WriteGlyphs takes the thick
 * round one and writes each letter as a mesh, PaintWord the flat one and sets letters side by side
 * on another model. Both get their drawings from ReadGlyphs.
 */
#include "Workshop/Glyphs.h"

#include "Workshop/Drawings.h"
#include "Workshop/Recipe.h"
#include "Workshop/Sculptor.h"

#include <set>

namespace Workshop {

using Engine::Vec3;

namespace {

struct Pen {
    float width, depth;
    bool isRound;
};
constexpr Pen letter{1.5f, 1.0f, true}, brush{1.45f, 0.1f, false};  // in cells

/// Cells in a row, upwards and slanting ones are joined by one stroke each; steps only where nothing else
/// joins their cells.
class Writing {
public:
    // Keeps a reference to the rows, so the drawing must outlive the Writing.
    explicit Writing(const Drawing& glyph, Engine::Color color = {}) : _rows(glyph.rows), _color(color) {}

    void Write(Pen pen) {
        _pen = pen;
        for (int y = 0; y < std::ssize(_rows); ++y)
            for (int x = 0; x < std::ssize(_rows[y]); ++x)
                if (IsFilled(x, y))
                    DrawFrom(x, y);
    }
    // Solid and Painted draw into the same sculptor: call one of them, and only once, or the
    // strokes are there twice.
    Engine::MeshData Solid() {
        Write(letter);
        return _sculptor.Mesh();
    }
    const Sculptor& Painted() {
        Write(brush);
        _sculptor.KeepFront();
        return _sculptor;
    }

private:
    bool IsFilled(int x, int y) const {
        return y >= 0 && y < std::ssize(_rows) && x >= 0 && x < std::ssize(_rows[y]) && _rows[y][x] == '#';
    }
    // In an L of three cells the two ends touch at a corner, but the third cell already joins
    // them, so no slanting stroke cuts across.
    bool Joins(int x, int y, int right, int down) const {
        const bool isStep = right != 0 && down != 0;
        return IsFilled(x, y) && IsFilled(x + right, y + down) &&
               !(isStep && (IsFilled(x + right, y) || IsFilled(x, y + down)));
    }
    // Rows count downwards but y goes up: of 7 rows, the top one has its middle at 6.5 and the
    // last at 0.5.
    Vec3 Middle(int x, int y) const {
        return {static_cast<float>(x) + 0.5f, static_cast<float>(_rows.size()) - static_cast<float>(y) - 0.5f, 0.0f};
    }

    void DrawFrom(int x, int y) {
        bool isAlone = true;
        for (const auto& [right, down] : {std::pair{1, 0}, {0, 1}, {1, 1}, {-1, 1}}) {
            // A stroke starts only at the first cell of its run. In "###" the first cell finds
            // length 2 and draws; the other two see that they are within.
            const bool isWithin = Joins(x - right, y - down, right, down);
            int length = 0;
            while (Joins(x + length * right, y + length * down, right, down))
                ++length;
            isAlone = isAlone && !isWithin && length == 0;
            if (!isWithin && length > 0)
                Stroke(x, y, x + length * right, y + length * down);
        }
        if (isAlone)
            Dot(x, y);
    }
    void Stroke(int x, int y, int toX, int toY) {
        const Vec3 from = Middle(x, y), way = Middle(toX, toY) - from;
        const float degrees = std::atan2(way.y, way.x) * Engine::ToDegrees;
        // Square strokes reach half a width beyond the middles of their end cells: three cells in
        // a row make a box 2 + 1.45 long. Round ones end in dots instead.
        const float ends = _pen.isRound ? 0.0f : _pen.width;
        _sculptor.AddBox({Length(way) + ends, _pen.width, _pen.depth},
                         {from + way * 0.5f, Engine::Quat::FromEuler({0.0f, 0.0f, degrees})}, _color);
        Dot(x, y);
        Dot(toX, toY);
    }
    void Dot(int x, int y) {
        // Several strokes can meet in one cell; the set lets only the first of them add its dot.
        if (_pen.isRound && _dots.insert({x, y}).second)
            _sculptor.AddCylinder(2, 1.0f, _pen.depth, {Middle(x, y), {}, {_pen.width * 0.5f, _pen.width * 0.5f, 1.0f}},
                                  _color);
    }

    const std::vector<std::string>& _rows;
    Engine::Color _color;
    Sculptor _sculptor;
    Pen _pen{};
    std::set<std::pair<int, int>> _dots;
};

}  // namespace

std::vector<Drawing> ReadGlyphs(const std::filesystem::path& file) {
    return ReadDrawings(file, [](const auto&) { return false; });
}

void WriteGlyphs(const std::filesystem::path& file, MeshFolder& folder) {
    for (const Drawing& glyph : ReadGlyphs(file))
        folder.Write("Glyph" + glyph.name, Writing(glyph).Solid());
}

void PaintWord(Sculptor& to, const std::vector<Drawing>& glyphs, const std::string& word, float height,
               const Pose& pose, Engine::Color color) {
    Sculptor painted;
    float width = 0.0f, rows = 1.0f;
    for (const char letter : word) {
        // With letters 5 cells wide, "A_B" puts B at 5 + 1.4 + 1.6 + 1.4 = 9.4, as the blank gets
        // a gap on both sides.
        if (width > 0.0f)
            width += 1.4f;  // cells between two letters
        if (letter == '_') {
            width += 1.6f;
            continue;
        }
        const auto glyph = std::find_if(glyphs.begin(), glyphs.end(),
                                        [&](const Drawing& drawing) { return drawing.name == std::string(1, letter); });
        if (glyph == glyphs.end())
            throw RecipeError(std::string("there is no letter \"") + letter + "\"");
        // Painted returns a reference into the temporary Writing, which lives just until the end
        // of this statement.
        painted.Add(Writing(*glyph, color).Painted(), {{width, 0.0f, 0.0f}, {}, Engine::One});
        width += static_cast<float>(glyph->rows[0].size());
        // The last letter's rows set the scale for the whole word, so the glyphs of a file should
        // be equally high.
        rows = static_cast<float>(glyph->rows.size());
    }
    painted.Move({width * -0.5f, rows * -0.5f, 0.0f});
    Pose written = pose;
    written.scale = pose.scale * (height / rows);
    to.Add(painted, written);
}

}  // namespace Workshop
