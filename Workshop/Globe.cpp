#include "Workshop/Globe.h"

namespace Workshop {

using Engine::Vec3;

void WriteGlobe(const Recipe& recipe, const Shapes& shapes, const std::filesystem::path& folder) {
    std::vector<std::string> rows;
    std::vector<std::pair<double, Engine::Color>> land;
    Engine::Color sea;
    recipe.ForEachLine([&](const Line& line) {
        const auto words = line.Words();
        if (words[0] == "sea")
            sea = shapes.FindColor(words.at(1));
        else if (words[0] == "land")
            land.emplace_back(Evaluate(words.at(1)), shapes.FindColor(words.at(2)));
        else
            rows.emplace_back(line.text).resize(60, '.');
    });
    const auto share = [&](int row, int column) {
        if (row < 0 || row >= static_cast<int>(rows.size()))
            return row < 0 ? 0.0f : 0.0f;
        const char sign = rows[static_cast<std::size_t>(row)][static_cast<std::size_t>((column + 60) % 60)];
        return sign == '.' ? 0.0f : static_cast<float>(sign - '0');
    };
    constexpr int Across = 120, Down = 60;  // tiles of 3 degrees
    const auto isLand = [&](int down, int across) {
        const float y = (static_cast<float>(down) + 0.5f) * 0.5f - 1.0f - 0.5f,
                    x = (static_cast<float>(across) + 0.5f) * 0.5f - 0.5f;
        const int r = Engine::FloorToInt(y), c = Engine::FloorToInt(x);
        const float v = y - static_cast<float>(r), u = x - static_cast<float>(c);
        if (down >= 53)
            return true;  // the south
        return Engine::Lerp(Engine::Lerp(share(r, c), share(r, c + 1), u),
                            Engine::Lerp(share(r + 1, c), share(r + 1, c + 1), u), v) > 3.9f;
    };
    const auto point = [&](int down, int across, float radius) {
        const float latitude = (90.0f - 3.0f * static_cast<float>(down)) * Engine::ToRadians,
                    longitude = (3.0f * static_cast<float>(across) - 180.0f) * Engine::ToRadians;
        return Vec3{std::sin(longitude) * std::cos(latitude), std::sin(latitude),
                    -std::cos(longitude) * std::cos(latitude)} *
               radius;
    };
    Sculptor globe;
    Pose sized;
    sized.scale = {2.5f, 2.5f, 2.5f};
    globe.AddSphere(1.0f, sized, sea, 24);
    const auto quad = [&](Vec3 a, Vec3 b, Vec3 c, Vec3 d, Engine::Color color, bool isFlat) {
        const Vec3 side = Normalized(Cross(b - a, d - a));
        const auto corner = [&](Vec3 at) {
            return Sculptor::Corner{at, isFlat ? side : Normalized(at), color};
        };
        globe.AddFace(corner(a), corner(b), corner(c), corner(d));
    };
    for (int down = 0; down < Down; ++down)
        for (int across = 0; across < Across; ++across) {
            if (!isLand(down, across))
                continue;
            Engine::Color color = land.front().second;
            const double latitude = std::abs(90.0 - 3.0 * (down + 0.5)) + 3.0 * std::sin(across * 0.37);
            for (const auto& [from, painted] : land)
                if (latitude >= from)
                    color = painted;
            constexpr float Low = 2.48f, High = 2.56f;
            quad(point(down, across, High), point(down, across + 1, High), point(down + 1, across + 1, High),
                 point(down + 1, across, High), color, false);
            const Engine::Color cliff = color * 0.8f;
            if (down > 0 && !isLand(down - 1, across))
                quad(point(down, across, Low), point(down, across + 1, Low), point(down, across + 1, High),
                     point(down, across, High), cliff, true);
            if (down + 1 < Down && !isLand(down + 1, across))
                quad(point(down + 1, across + 1, Low), point(down + 1, across, Low),
                     point(down + 1, across, High), point(down + 1, across + 1, High), cliff, true);
            if (!isLand(down, (across + Across - 1) % Across))
                quad(point(down + 1, across, Low), point(down, across, Low), point(down, across, High),
                     point(down + 1, across, High), cliff, true);
            if (!isLand(down, (across + 1) % Across))
                quad(point(down, across + 1, Low), point(down + 1, across + 1, Low),
                     point(down + 1, across + 1, High), point(down, across + 1, High), cliff, true);
        }
    WriteMesh(folder / (recipe.file.stem().string() + ".mesh"), globe.Mesh());
}

}  // namespace Workshop
