/*
 * Builds a world that shows every chunk template with children, in rows like text, under one fixed
 * eye. ShowAllChunks copies the chunks and their names, estimates a width that suits the picture,
 * lays out the rows, places the eye by their extent and only then puts the names where that eye
 * sees the chunks. The order matters, as each step needs the result of the one before. Afterwards
 * the ChunkSheet component keeps drawing the previews.
 */
#include "DevTools/ChunkSheet.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/DirectionalLight.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/Screen.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Engine/World.h"
#include "Presentation/Theme/Theme.h"
#include "RunnerCore/Track/Chunks/Chunk.h"
#include "RunnerCore/Track/Dressing/Preview.h"
#include "RunnerCore/Track/Spawning/SpawnLocation.h"

#include <algorithm>
#include <span>

namespace QARVO::Dunrail::DevTools {

using Engine::Vec3;

namespace {

constexpr float BetweenChunks = 40.0f, BetweenRows = 145.0f, LetterSize = 40.0f;
constexpr float Tilt = 70.0f;  // of the eye, degrees

template <class T>
Engine::Ref<T> Find(std::string_view name) {
    return Engine::World::Current().FindData<T>(name);
}

/// Draws the chunks below it anew in each frame.
class ChunkSheet final : public Engine::Component {
protected:
    void OnUpdate() override {
        const PreviewDrawProperties look{Find<Theme>("StreetTheme")};
        for (const auto& part : Object().FindAll<IPreviewable>(Engine::Scope::ActiveTree))
            part->DrawPreview(look);
        // Marks each spawn location with a yellow box, 4 units to a side.
        for (const auto& item : Object().FindAll<SpawnLocation>(Engine::Scope::ActiveTree)) {
            const Vec3 place = item->GetTransform().Position();
            Engine::Sketch::Box({place - Engine::One * 2.0f, place + Engine::One * 2.0f}, {1.0f, 0.8f, 0.1f, 1.0f});
        }
    }
};
void Describe(Engine::TypeBuilder<ChunkSheet>& type) { type.Base<Engine::Component>(); }
const Engine::Described<ChunkSheet> chunkSheet;

/// With its name below it.
struct NamedChunk {
    Engine::Ref<Chunk> chunk;
    Engine::Ref<Engine::TextLabel> name;

    float Length() const {  // of the longer one
        // The name's width is scaled from its present font size to LetterSize: 300 wide at size 30
        // makes 400 here, so a chunk 360 deep counts as 400 and its neighbour's name isn't
        // overlapped. The huge limit keeps the name from being wrapped.
        return std::max(chunk->Depth, name->PreferredSize(1e6f).x / name->FontSize() * LetterSize);
    }
};

std::vector<NamedChunk> CopyAll(Engine::Transform& sheet) {
    auto& content = Engine::ContentStore::Current();
    const auto names = Engine::Copy(*content.FindTemplate("ChunkNames")).Find<Engine::Canvas>(Engine::Scope::WholeTree);
    std::vector<NamedChunk> chunks;
    // Templates without children are passed over, even if they have a Chunk.
    for (const Engine::SceneObject* original : content.Templates())
        if (original->Find<Chunk>() && original->GetTransform().ChildCount() > 0) {
            const auto chunk = Engine::Copy(*original, &sheet).Find<Chunk>();
            chunk->Prepare(QarvoRandom());  // chooses trains and barriers
            const auto name =
                Engine::Copy(*content.FindTemplate("ChunkName"), &names->GetTransform()).Find<Engine::TextLabel>();
            name->SetText(original->Name());
            chunks.push_back({chunk, name});
        }
    return chunks;
}

/// In lines, as words on a page; a run goes to the right. Tells how far down it reaches.
float LayOut(std::span<const NamedChunk> chunks, float width) {
    float right = 0.0f, down = 0.5f * BetweenRows;
    for (const NamedChunk& each : chunks) {
        // With a width of 500 and three chunks of 200, the first two start at 0 and 240; the third
        // would reach from 480 to 680 and starts a new row. The check for right > 0 lets a chunk
        // wider than the page have a row to itself instead of leaving an empty one above it.
        if (right > 0.0f && right + each.Length() > width) {
            right = 0.0f;
            down += BetweenRows;
        }
        each.chunk->GetTransform().SetPosition({down, 0.0f, right});
        right += each.Length() + BetweenChunks;
    }
    // The last row's middle is at down, so this adds its lower half and a little margin. Two rows
    // give 217.5 + 101.5 = 319.
    return down + 0.7f * BetweenRows;
}

void WriteName(const NamedChunk& each, const Engine::Camera& eye) {
    // 62 is less than half of BetweenRows, so the name stays within its own row.
    const Vec3 seen = eye.WorldToViewport(each.chunk->GetTransform().Position() + Engine::Right * 62.0f);
    auto* const place = each.name->GetTransform().Rectangle();
    place->SetAnchorMin({seen.x, seen.y});
    place->SetAnchorMax({seen.x, seen.y});
    // From world units to a share of the picture's height, then to pixels, then to the canvas's
    // units: with a half height of 500, a screen 1000 high and a scale of 2, 40 becomes 20.
    each.name->SetFontSize(LetterSize / (2.0f * eye.HalfHeight()) * Engine::Screen::Size().y /
                           Engine::Canvas::ScaleFactor());
}

/// Without perspective, from above and a little from behind the runner, or a hurdle would be as thin as a hair. He runs
/// to the right.
Engine::Camera& LookAt(float width, float depth) {
    auto& eye = Engine::CreateObject("Eye").AddComponent<Engine::Camera>();
    eye.GetTransform().SetEulerAngles({Tilt, 0.0f, 90.0f});
    // The tilt shortens what runs along the rows: at 70 degrees a width of 1000 looks about 940
    // wide.
    const float seenWidth = width * std::sin(Tilt * Engine::ToRadians);
    // Whichever needs more room decides: 940 at an aspect of 2 needs a height of 470, which wins
    // over a depth of 400.
    eye.SetOrthographicHeight(std::max(depth, seenWidth / eye.Aspect()));
    constexpr float Distance = 2000.0f;
    eye.SetFarPlane(2.0f * Distance);
    // Backs away from the sheet's middle against the line of sight, which puts the middle halfway
    // to the far plane. Without perspective the distance doesn't change the size.
    eye.GetTransform().SetPosition(Vec3{0.5f * depth, 0.0f, 0.5f * width} - eye.GetTransform().Forward() * Distance);
    return eye;
}

}  // namespace

void ShowAllChunks() {
    Engine::GetRenderSettings().fogColor = {0.8f, 0.9f, 0.95f};
    Engine::Sketch::Begin(Find<Engine::Material>("SeeThrough"));  // else previews draw nothing
    auto& sheet = Engine::CreateObject("Chunks").AddComponent<ChunkSheet>();
    const auto chunks = CopyAll(sheet.GetTransform());
    std::printf("%zu chunks\n", chunks.size());
    float area = 0.0f;
    for (const NamedChunk& each : chunks)
        area += (each.Length() + BetweenChunks) * BetweenRows;
    // Width times height shall be the area, and width by height the screen's aspect: an area of
    // 1000000 on 1600 x 900 gives about 1333. Rows are seldom full, so the real depth comes from
    // LayOut.
    const float width = std::sqrt(area * Engine::Screen::Size().x / Engine::Screen::Size().y);  // as the picture is
    const float depth = LayOut(chunks, width);
    const Engine::Camera& eye = LookAt(width, depth);
    for (const NamedChunk& each : chunks)
        WriteName(each, eye);

    auto& sun = Engine::CreateObject("Sun").AddComponent<Engine::DirectionalLight>();
    sun.GetTransform().SetEulerAngles({50.0f, 30.0f, 0.0f});
}

}  // namespace QARVO::Dunrail::DevTools
