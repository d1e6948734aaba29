#include "Workshop/Glyphs.h"

#include "Workshop/Drawings.h"
#include "Workshop/Recipe.h"
#include "Workshop/Sculptor.h"

namespace Workshop {

void WriteGlyphs(const std::filesystem::path& file, const std::filesystem::path& folder) {
    for (const Drawing& glyph : ReadDrawings(file, [](const auto&) { return false; })) {
        Sculptor sculptor;
        const float height = static_cast<float>(glyph.rows.size());
        for (std::size_t row = 0; row < glyph.rows.size(); ++row) {
            const std::string& cells = glyph.rows[row];
            for (std::size_t start = 0, end; start < cells.size(); start = end) {  // neighbours share a box
                end = std::min(cells.find_first_not_of(cells[start], start), cells.size());
                if (cells[start] != '#')
                    continue;
                const auto length = static_cast<float>(end - start);
                sculptor.AddBox({length, 1.0f, 1.0f},
                                {{static_cast<float>(start) + length * 0.5f,
                                  height - static_cast<float>(row) - 0.5f, 0.0f},
                                 {}},
                                {});
            }
        }
        WriteFile(folder / ("Glyph" + glyph.name + ".mesh"), sculptor.Mesh().ToBytes());
    }
}

}  // namespace Workshop
