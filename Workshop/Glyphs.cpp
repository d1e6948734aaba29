#include "Workshop/Glyphs.h"

#include "Workshop/Drawings.h"
#include "Workshop/Recipe.h"
#include "Workshop/Sculptor.h"

#include <set>

namespace Workshop {

using Engine::Vec3;

namespace {

struct Pen {
    float width, depth, back;
};
constexpr Pen letter{1.5f, 1.0f, 0.0f}, outline{3.1f, 1.0f, 1.0f};  // in cells

/// Cells in a row, upwards and slanting ones are joined by one stroke each; steps only where nothing else
/// joins their cells.
class Writing {
public:
    explicit Writing(const Drawing& glyph) : _rows(glyph.rows) {}

    void Write(Pen pen) {
        _pen = pen;
        _dots.clear();
        for (int y = 0; y < static_cast<int>(_rows.size()); ++y)
            for (int x = 0; x < static_cast<int>(_rows[static_cast<std::size_t>(y)].size()); ++x)
                if (IsFilled(x, y))
                    DrawFrom(x, y);
    }
    Engine::MeshData Solid() {
        Write(letter);
        return _sculptor.Mesh();
    }
    Engine::MeshData Sign() {
        Write(letter);
        _sculptor.part = 1;
        Write(outline);
        _sculptor.KeepFront();
        return _sculptor.Mesh();
    }

private:
    bool IsFilled(int x, int y) const {
        return y >= 0 && y < static_cast<int>(_rows.size()) && x >= 0 &&
               x < static_cast<int>(_rows[static_cast<std::size_t>(y)].size()) &&
               _rows[static_cast<std::size_t>(y)][static_cast<std::size_t>(x)] == '#';
    }
    bool Joins(int x, int y, int right, int down) const {
        const bool isStep = right != 0 && down != 0;
        return IsFilled(x, y) && IsFilled(x + right, y + down) &&
               !(isStep && (IsFilled(x + right, y) || IsFilled(x, y + down)));
    }
    Vec3 Middle(int x, int y) const {
        return {static_cast<float>(x) + 0.5f, static_cast<float>(_rows.size()) - static_cast<float>(y) - 0.5f,
                _pen.back};
    }

    void DrawFrom(int x, int y) {
        bool isAlone = true;
        for (const auto& [right, down] : {std::pair{1, 0}, {0, 1}, {1, 1}, {-1, 1}}) {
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
        _sculptor.AddBox({Length(way), _pen.width, _pen.depth},
                         {from + way * 0.5f, Engine::Quat::FromEuler({0.0f, 0.0f, degrees})}, {});
        Dot(x, y);
        Dot(toX, toY);
    }
    void Dot(int x, int y) {
        if (_dots.insert({x, y}).second)
            _sculptor.AddCylinder(2, 1.0f, _pen.depth,
                                  {Middle(x, y), {}, {_pen.width * 0.5f, _pen.width * 0.5f, 1.0f}}, {});
    }

    const std::vector<std::string>& _rows;
    Sculptor _sculptor;
    Pen _pen{};
    std::set<std::pair<int, int>> _dots;
};

}  // namespace

void WriteGlyphs(const std::filesystem::path& file, const std::filesystem::path& folder) {
    for (const Drawing& glyph : ReadDrawings(file, [](const auto&) { return false; })) {
        WriteMesh(folder / ("Glyph" + glyph.name + ".mesh"), Writing(glyph).Solid());
        WriteMesh(folder / ("Sign" + glyph.name + ".mesh"), Writing(glyph).Sign());
    }
}

}  // namespace Workshop
