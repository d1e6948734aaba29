/*
 * Turns rows of digits into a ball of sea with raised tiles of land. WriteGlobe first reads the
 * whole recipe, because a tile also depends on the rows around it. Then it walks a grid of 120 by
 * 60 tiles: Map blends the digits to tell land from sea, and AddTile adds each tile of land to one
 * Sculptor. Coasts walks the same grid in squares of four tiles, and what it finds goes into a
 * JSON file beside the mesh.
 */
#include "Workshop/Globe.h"

#include "Workshop/Json.h"

#include <array>

namespace Workshop {

using Engine::Color;
using Engine::Value;
using Engine::Vec3;

namespace {

constexpr int Across = 120, Down = 60;  // tiles of 3 degrees, each a quarter of a sign

/// What the rows of signs say.
class Map {
public:
    // Short rows are filled up with sea and long ones cut, so that Share can index 60 columns in
    // each.
    void Add(const std::string& row) { _rows.emplace_back(row).resize(Columns, '.'); }

    bool IsLand(int down, int across) const {
        // 90 - 3 * 53 is latitude -69: from there to the pole all is land, whatever the rows say.
        constexpr int south = 53;  // the map ends here
        if (down >= south)
            return true;
        // In these units 0 is the middle of the first sign. For rows that is latitude 81, where
        // down + 0.5 is 3 and 3 * 0.5 - 1.5 = 0.
        const float y = (static_cast<float>(down) + 0.5f) * 0.5f - 1.5f,
                    x = (static_cast<float>(across) + 0.5f) * 0.5f - 0.5f;
        const int row = Engine::FloorToInt(y), column = Engine::FloorToInt(x);
        const float below = y - static_cast<float>(row), right = x - static_cast<float>(column);
        // The weights are 0.75 or 0.25 each way. A lone 7 among dots gives its own four tiles 7 *
        // 0.75 * 0.75 = 3.94, which is land; a lone 6 gives 3.38 and stays sea.
        return Engine::Lerp(Engine::Lerp(Share(row, column), Share(row, column + 1), right),
                            Engine::Lerp(Share(row + 1, column), Share(row + 1, column + 1), right), below) > 3.9f;
    }

private:
    static constexpr int Columns = 60;

    float Share(int row, int column) const {
        if (row < 0 || row >= std::ssize(_rows))
            return 0.0f;
        // The first and last tiles of a row ask for columns -1 and 60, which wrap to 59 and 0.
        const char sign = _rows[row][(column + Columns) % Columns];
        return sign == '.' ? 0.0f : static_cast<float>(sign - '0');
    }

    std::vector<std::string> _rows;
};

constexpr float Sea = 2.5f;  // its radius

// Gives a corner of the grid, not the middle of a tile. Down 30 and across 60 is latitude 0,
// longitude 0, at -z; from there east is +x and north +y.
Vec3 PointAt(int down, int across, float radius) {
    const float latitude = (90.0f - 3.0f * static_cast<float>(down)) * Engine::ToRadians,
                longitude = (3.0f * static_cast<float>(across) - 180.0f) * Engine::ToRadians;
    return Vec3{std::sin(longitude) * std::cos(latitude), std::sin(latitude),
                -std::cos(longitude) * std::cos(latitude)} *
           radius;
}

void AddTile(Sculptor& globe, const Map& map, int down, int across, Color color) {
    // One below and one above the sea's 2.5, so that cliffs begin under water.
    constexpr float low = 2.48f, high = 2.56f;
    const auto add = [&](const std::array<Vec3, 4>& corners, Color painted, bool isFlat) {
        const Vec3 side = Normalized(Cross(corners[1] - corners[0], corners[3] - corners[0]));
        // Tops take their normals from the globe's centre and look round; a cliff has one normal
        // for all four corners and keeps its edges.
        const auto corner = [&](Vec3 at) { return Sculptor::Corner{at, isFlat ? side : Normalized(at), painted}; };
        globe.AddFace(corner(corners[0]), corner(corners[1]), corner(corners[2]), corner(corners[3]));
    };
    struct Point {
        int down, across;
    };
    // They go round the tile in one sense, and each cliff takes its edge in the same sense, so
    // that the cross product above points away from the land.
    const Point corners[] = {{down, across}, {down, across + 1}, {down + 1, across + 1}, {down + 1, across}};
    const auto at = [](Point point, float radius) { return PointAt(point.down, point.across, radius); };
    add({at(corners[0], high), at(corners[1], high), at(corners[2], high), at(corners[3], high)}, color, false);
    const auto addCliff = [&](Point from, Point to) {
        add({at(from, low), at(to, low), at(to, high), at(from, high)}, color * 0.8f, true);
    };
    if (down > 0 && !map.IsLand(down - 1, across))
        addCliff(corners[0], corners[1]);
    if (down + 1 < Down && !map.IsLand(down + 1, across))
        addCliff(corners[2], corners[3]);
    if (!map.IsLand(down, (across + Across - 1) % Across))
        addCliff(corners[3], corners[0]);
    if (!map.IsLand(down, (across + 1) % Across))
        addCliff(corners[1], corners[2]);
}

/// Whoever keeps his bearing ends at a pole: ice stops him before.
bool StopsBoats(const Map& map, int down, int across) {
    constexpr int ice = 8;  // tiles from either pole
    // IsCoast looks two tiles aside, so across can be -2 or 120 and must wrap; a row outside the
    // grid already counts as ice.
    return down < ice || down >= Down - ice || map.IsLand(down, (across + Across) % Across);
}
bool IsCoast(const Map& map, int down, int across) {  // of squares of four tiles, of which the first counts
    const auto isOpen = [&](int aside, int along) { return !StopsBoats(map, down + aside, across + along); };
    return StopsBoats(map, down, across) && (isOpen(-2, 0) || isOpen(2, 0) || isOpen(0, -2) || isOpen(0, 2));
}
std::shared_ptr<Engine::JsonList> Coasts(const Map& map) {
    const auto balls = List();
    for (int down = 0; down < Down; down += 2)
        for (int across = 0; across < Across; across += 2)
            if (IsCoast(map, down, across))
                balls->Add(Object({{"copyOf", "Coast"}, {"position", Vector(PointAt(down + 1, across + 1, Sea))}}));
    return balls;
}

}  // namespace

void WriteGlobe(const Recipe& recipe, const Shapes& shapes, MeshFolder& folder) {
    Map map;
    std::vector<std::pair<double, Color>> land;  // by latitude, from the equator on
    Color sea;
    recipe.ForEachLine([&](const Line& line) {
        const auto words = line.Words();
        if (words[0] == "sea")
            sea = shapes.FindColor(words.at(1));
        else if (words[0] == "land")
            land.emplace_back(Evaluate(words.at(1)), shapes.FindColor(words.at(2)));
        else
            map.Add(line.text);
    });

    Sculptor globe;
    Pose sized;
    sized.scale = Engine::One * Sea;
    globe.AddSphere(1.0f, sized, sea, 24);
    for (int down = 0; down < Down; ++down)
        for (int across = 0; across < Across; ++across) {
            if (!map.IsLand(down, across))
                continue;
            // Row 8 has its middle at 64.5, and the sine moves that by up to 3: with "land 63
            // White" it is white at across 0, but not at across 13, where it comes to 61.5.
            const double latitude = std::abs(90.0 - 3.0 * (down + 0.5)) + 3.0 * std::sin(across * 0.37);  // no belts
            // The last line that fits wins, so the recipe must list them from the equator on. The
            // first color also serves where none fits, as the sine can bring a latitude near the
            // equator below 0.
            Color color = land.at(0).second;
            for (const auto& [from, painted] : land)
                if (latitude >= from)
                    color = painted;
            AddTile(globe, map, down, across, color);
        }
    const std::string name = recipe.file.stem();
    folder.Write(name, globe.Mesh());
    WriteJsonFile(folder.Path() / (name + "Coasts.json"),
                  List({Value(Object({{"template", name + "Coasts"}, {"children", Coasts(map)}}))}));
}

}  // namespace Workshop
