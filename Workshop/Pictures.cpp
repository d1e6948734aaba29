/*
 * Turns the lines of a picture recipe into PNG files, with a small JSON sprite beside each.
 * WritePictures reads a line and either draws a model's mesh through DrawModel and Canvas or sets
 * letters on a coloured circle with Discs. Both ways end in a list of Paint, top row first, which
 * WriteFile turns into bytes. A "discs" line sets font and colour for the lines below it, so the
 * order of lines matters.
 */
#include "Workshop/Pictures.h"

#include "Workshop/Formula.h"
#include "Workshop/Json.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <png.h>

#include <cmath>
#include <optional>

namespace Workshop {
namespace {

using Engine::Vec3;

// The colour isn't multiplied by the opacity: a half covered edge keeps its full colour. A lit
// colour may rise above 1 until WriteFile clamps it.
struct Paint {
    Vec3 color;
    float opacity = 0.0f;
};

/// Draws triangles with colours from corner to corner, finer than the picture will be: so its edges are
/// smooth.
class Canvas {
public:
    static constexpr int Finer = 4;

    // At(_fine, 0) is where the row behind the last would start, and so the number of fine pixels:
    // 1024 * 1024 for a side of 256. The members must stay declared in this order, for each is
    // made from those before it.
    explicit Canvas(int side) : _side(side), _fine(side * Finer), _depth(At(_fine, 0), Far), _color(_depth.size()) {}

    float Width() const { return static_cast<float>(_fine); }

    struct Corner {
        Vec3 place;  // in fine pixels, y upwards
        Vec3 color;
    };
    void Draw(const Corner& a, const Corner& b, const Corner& c) {
        // Twice the area, with a sign: negative if the corners run clockwise with y upwards. Only
        // those triangles are drawn, and an area of zero leaves here too, before anything is
        // divided by it.
        const float area = Side(a.place, b.place, c.place.x, c.place.y);
        if (area >= 0.0f)
            return;  // its back
        const auto [left, right] = std::minmax({a.place.x, b.place.x, c.place.x});
        const auto [low, high] = std::minmax({a.place.y, b.place.y, c.place.y});
        // Walks the box around the triangle, cut to the canvas, so parts outside never become an
        // index.
        for (int y = std::max(0, static_cast<int>(low)); y <= std::min(_fine - 1, static_cast<int>(high)); ++y)
            for (int x = std::max(0, static_cast<int>(left)); x <= std::min(_fine - 1, static_cast<int>(right)); ++x) {
                const float px = static_cast<float>(x) + 0.5f, py = static_cast<float>(y) + 0.5f;
                // The weight of a corner is the share of the triangle that lies across from it.
                // Inside, each side has the sign of the area, so all weights are positive though
                // the area is negative.
                const float ofA = Side(b.place, c.place, px, py) / area, ofB = Side(c.place, a.place, px, py) / area,
                            ofC = 1.0f - ofA - ofB;
                const float depth = ofA * a.place.z + ofB * b.place.z + ofC * c.place.z;
                // A pixel centre right on an edge counts as inside, so triangles that share the
                // edge leave no gap. Smaller z is nearer, and of equal depths the first one drawn
                // stays.
                if (ofA < 0.0f || ofB < 0.0f || ofC < 0.0f || depth >= _depth[At(y, x)])
                    continue;
                _depth[At(y, x)] = depth;
                _color[At(y, x)] = a.color * ofA + b.color * ofB + c.color * ofC;
            }
    }

    /// The picture from its top row on.
    std::vector<Paint> Finish() const {
        std::vector<Paint> picture;
        for (int y = 0; y < _side; ++y)
            for (int x = 0; x < _side; ++x)
                picture.push_back(Average(x, y));
        SpreadColors(picture);
        return picture;
    }

private:
    // Also marks a fine pixel that nothing has covered. Average may compare with it exactly, as
    // the value is copied and never computed.
    static constexpr float Far = 1e9f;

    // Positive if the point lies left of the way between the two places, with y upwards, and zero
    // on it.
    static float Side(Vec3 from, Vec3 to, float x, float y) {
        return (to.x - from.x) * (y - from.y) - (to.y - from.y) * (x - from.x);
    }
    std::size_t At(int y, int x) const { return y * static_cast<std::size_t>(_fine) + static_cast<std::size_t>(x); }

    Paint Average(int x, int y) const {
        Paint paint;
        for (int i = 0; i < Finer * Finer; ++i) {
            // The canvas counts its rows from the bottom, the picture from the top: with a side of
            // 256, row 0 of the picture gathers the fine rows 1023 down to 1020.
            const std::size_t from = At(_fine - 1 - y * Finer - i / Finer, x * Finer + i % Finer);
            if (_depth[from] == Far)
                continue;
            paint.color = paint.color + _color[from];
            paint.opacity += 1.0f;
        }
        // Only covered fine pixels share in the colour, but the opacity counts all 16. With 4
        // covered, the colour is the mean of those 4 and the opacity is 0.25.
        if (paint.opacity > 0.0f)
            paint.color = paint.color / paint.opacity;
        paint.opacity /= Finer * Finer;
        return paint;
    }

    /// Clear pixels take the colour beside them: in smaller copies of the picture the edges would get dark
    /// else.
    void SpreadColors(std::vector<Paint>& picture) const {
        constexpr int Reach = 16;
        std::vector<bool> isKnown;
        for (const Paint& paint : picture)
            isKnown.push_back(paint.opacity > 0.0f);
        for (int pass = 0; pass < Reach; ++pass) {
            // Each pass reads what was known before it, so colours move on by one pixel a pass.
            // Else they would run along the whole row in the direction of the loops.
            const auto before = isKnown;
            // Leaves out the outermost pixels, which lack a neighbour on some side.
            for (int y = 1; y + 1 < _side; ++y)
                for (int x = 1; x + 1 < _side; ++x)
                    for (const int step : {-1, 1, -_side, _side}) {
                        const auto at = static_cast<std::size_t>(y * _side + x),
                                   from = static_cast<std::size_t>(y * _side + x + step);
                        if (isKnown[at] || !before[from])
                            continue;
                        picture[at].color = picture[from].color;
                        isKnown[at] = true;
                    }
        }
    }

    int _side, _fine;
    std::vector<float> _depth;
    std::vector<Vec3> _color;
};

void WriteFile(const std::vector<Paint>& picture, int side, const std::filesystem::path& file) {
    std::vector<std::uint8_t> bytes;
    for (const Paint& paint : picture)
        for (const float part : {paint.color.x, paint.color.y, paint.color.z, paint.opacity})
            bytes.push_back(static_cast<std::uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255.0f)));
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = image.height = side;
    image.format = PNG_FORMAT_RGBA;
    std::filesystem::create_directories(file.parent_path());
    // The second 0 tells libpng that the rows follow each other without gaps, as they were pushed
    // above.
    if (!png_image_write_to_file(&image, file.c_str(), 0, bytes.data(), 0, nullptr))
        throw RecipeError(file.string() + " can't be written: " + image.message);
}

/// The whole model, as large as the picture has room for.
std::vector<Paint> DrawModel(const Engine::MeshData& mesh, const Engine::Quat& turn, int side) {
    constexpr float Margin = 0.03f;
    const Vec3 light = Engine::Normalized(Vec3{-0.35f, 0.75f, -0.55f});
    std::vector<Canvas::Corner> corners;
    Vec3 low{1e9f, 1e9f, 0.0f}, high{-1e9f, -1e9f, 0.0f};
    for (const auto& vertex : mesh.vertices) {
        const Vec3 place = turn * vertex.position;
        // From 0.60 for what is turned away from the light to 1.08 for what faces it. Dividing by
        // 255 brings the colour's bytes to 0 to 1 as well.
        const float brightness = (0.84f + 0.24f * Engine::Dot(turn * vertex.normal, light)) / 255.0f;
        const auto& color = vertex.color;
        corners.push_back(
            {place, Vec3{static_cast<float>(color[0]), static_cast<float>(color[1]), static_cast<float>(color[2])} *
                        brightness});
        low = {std::min(low.x, place.x), std::min(low.y, place.y), 0.0f};
        high = {std::max(high.x, place.x), std::max(high.y, place.y), 0.0f};
    }

    Canvas canvas(side);
    // The longer of the two extents decides, so the model keeps its proportions: with a side of
    // 256 it fills 0.94 of 1024 fine pixels. The middle has z 0, so depths are only scaled and
    // keep their order.
    const float scale = canvas.Width() * (1.0f - 2.0f * Margin) / std::max(high.x - low.x, high.y - low.y);
    const Vec3 middle = (low + high) * 0.5f, center = Vec3{0.5f, 0.5f, 0.0f} * canvas.Width();
    for (Canvas::Corner& corner : corners)
        corner.place = (corner.place - middle) * scale + center;
    for (const auto& part : mesh.parts)
        for (std::size_t i = 0; i + 2 < part.size(); i += 3)
            canvas.Draw(corners[part[i]], corners[part[i + 1]], corners[part[i + 2]]);
    return canvas.Finish();
}

/// White letters on a round ground.
class Discs {
public:
    Discs(const std::filesystem::path& font, Engine::Color ground) : _ground(ground), _bytes(ReadText(font)) {
        if (FT_Init_FreeType(&_library) != 0 ||
            FT_New_Memory_Face(_library, reinterpret_cast<const FT_Byte*>(_bytes.data()), _bytes.size(), 0, &_face) !=
                0)
            throw RecipeError(font.string() + " is no font");
    }
    // A copy would free the same library a second time.
    Discs(const Discs&) = delete;
    // FreeType frees the face together with its library.
    ~Discs() { FT_Done_FreeType(_library); }

    std::vector<Paint> Draw(std::string_view letters, int side) const {
        const auto width = static_cast<float>(side);
        std::vector<Paint> picture;
        for (int i = 0; i < side * side; ++i) {
            const float x = static_cast<float>(i % side) + 0.5f - width / 2.0f,
                        y = static_cast<float>(i / side) + 0.5f - width / 2.0f;
            // The rim is one pixel soft: with a side of 96 the radius is 48, and a pixel centre
            // 47.5 from the middle gets an opacity of 0.5.
            picture.push_back(
                {{_ground.r, _ground.g, _ground.b}, std::clamp(width / 2.0f - std::hypot(x, y), 0.0f, 1.0f)});
        }
        FT_Set_Pixel_Sizes(_face, 0, static_cast<FT_UInt>(side * 5 / 9));
        long length = 0;
        for (const char letter : letters)
            length += Load(letter).advance.x / 64;
        long pen = (side - length) / 2;
        // The row on which the letters stand, chosen so that a capital H is centred. If H is 38
        // high on a side of 96, this is 67, and H fills the rows 29 to 66. Other letters share
        // that row whatever their height.
        const long foot = (side + Load('H').bitmap_top) / 2;
        for (const char letter : letters) {
            // The face has one slot for its glyph, so this holds only until the next Load.
            const FT_GlyphSlotRec_& drawn = Load(letter);
            for (long y = 0; y < drawn.bitmap.rows; ++y)
                for (long x = 0; x < drawn.bitmap.width; ++x) {
                    const long at = (foot - drawn.bitmap_top + y) * side + pen + drawn.bitmap_left + x;
                    Vec3& color = picture.at(at).color;
                    // Rows of the bitmap are pitch bytes apart, which may be more than its width.
                    const float covered = drawn.bitmap.buffer[y * drawn.bitmap.pitch + x] / 255.0f;
                    color = color + (Vec3{1.0f, 1.0f, 1.0f} - color) * covered;
                }
            pen += drawn.advance.x / 64;
        }
        return picture;
    }

private:
    const FT_GlyphSlotRec_& Load(char letter) const {
        if (FT_Load_Char(_face, letter, FT_LOAD_RENDER) != 0)
            throw RecipeError("the font can't draw all letters of a disc");
        return *_face->glyph;
    }

    Engine::Color _ground;
    std::string _bytes;  // the face reads from them
    FT_Library _library = nullptr;
    FT_Face _face = nullptr;
};

}  // namespace

void WritePictures(const Recipe& recipe, Shapes& shapes, const std::filesystem::path& folder) {
    std::optional<Discs> discs;
    const auto write = [&](const Line& line) {
        const auto words = line.Words();
        if (words[0] == "discs") {
            discs.emplace(recipe.file.parent_path() / words.at(1), shapes.FindColor(words.at(2)));
            return;
        }
        if (words.size() < 2)
            throw RecipeError("a picture has an id and a model");
        const bool isDisc = discs && words[1][0] == '"';
        // A model may have its turn before the size, a disc has none, so the size stands one word
        // earlier there: word 2 in `lang_de_lc "DE" 96`, word 3 in `postcard Pagoda -16,28,0 768`.
        const std::size_t last = isDisc ? 2 : 3;
        const int side = words.size() > last ? static_cast<int>(Evaluate(words[last])) : 256;
        const Vec3 turn = !isDisc && words.size() > 2 ? ReadVector(words[2]) : Vec3{-16.0f, 28.0f, 0.0f};
        WriteFile(isDisc ? discs->Draw(std::string_view(words[1]).substr(1, words[1].size() - 2), side)
                         : DrawModel(shapes.Model(words[1]).Mesh(), Engine::Quat::FromEuler(turn), side),
                  side, folder / (words[0] + ".png"));
        WriteJsonFile(folder / (words[0] + ".json"),
                      Object({{"type", "Sprite"}, {"name", words[0]}, {"texture", words[0]}}));
    };
    Mistakes mistakes;
    // Each line is tried by itself: the good ones get their pictures even if others fail, and the
    // mistakes are thrown together after the last.
    for (const Line& line : recipe.lines)
        mistakes.Try([&] { AtLine(recipe.file, line.number, [&] { write(line); }); });
    mistakes.Throw();
}

}  // namespace Workshop
