#include "DevTools/ChunkSheet.h"

#include "DevTools/HudPen.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/DirectionalLight.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/Text.h"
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

constexpr std::size_t InARow = 26;
constexpr float BetweenChunks = 110.0f, BetweenRows = 70.0f;

template <class T>
Engine::Ref<T> Find(std::string_view name) {
    return Engine::World::Current().FindData<T>(name);
}

/// Draws the chunks below it anew in each frame, and writes their names.
class ChunkSheet final : public Engine::Component {
public:
    void ShowTo(Engine::Camera& eye) {
        _eye = eye;
        _pen.Load(eye, eye);
    }

protected:
    void OnUpdate() override {
        _pen.Begin();
        for (int i = 0; i < GetTransform().ChildCount(); ++i)
            WriteName(i);
        _pen.End();
        const PreviewDrawProperties look{Find<Theme>("StreetTheme")};
        for (const auto& part : Object().FindAll<IPreviewable>(Engine::Scope::ActiveTree))
            part->DrawPreview(look);
        for (const auto& item : Object().FindAll<SpawnLocation>(Engine::Scope::ActiveTree)) {
            const Vec3 place = item->GetTransform().Position();
            Engine::Sketch::Box({place - Engine::One * 2.0f, place + Engine::One * 2.0f}, {1.0f, 0.8f, 0.1f, 1.0f});
        }
    }

private:
    /// Below it, those of neighbours on two lines, since most names are wider than a chunk.
    void WriteName(int index) {
        const Engine::Transform& chunk = GetTransform().Child(index);
        const Engine::Vec2 place = OnPicture(chunk.Position() - Vec3{0.0f, 0.0f, index % 2 == 0 ? 22.0f : 46.0f});
        const float room =
            1.8f * (OnPicture(chunk.Position() + Engine::Right * BetweenChunks) - OnPicture(chunk.Position())).x;
        std::string name = chunk.Object().Name();
        name.resize(std::min(name.find('('), name.size()));  // what marks a copy
        name = Engine::InCapitals(std::move(name));
        const float height = std::min(0.9f, room / _pen.Measure(name, place, 1.0f).Width());
        _pen.Write(name, _pen.Measure(name, place, height), Find<Engine::Material>("HudDark"), {});
    }
    Engine::Vec2 OnPicture(Vec3 place) const {
        const Vec3 seen = _eye->WorldToViewport(place);
        return {(seen.x * 2.0f - 1.0f) * _pen.Right(), seen.y * 100.0f - 50.0f};
    }

    Engine::Ref<Engine::Camera> _eye;
    HudPen _pen;
};
void Describe(Engine::TypeBuilder<ChunkSheet>& type) { type.Base<Engine::Component>(); }
const Engine::Described<ChunkSheet> chunkSheet;

std::vector<Engine::Ref<Chunk>> CopyAll(Engine::Transform& sheet) {
    std::vector<Engine::Ref<Chunk>> chunks;
    for (const Engine::SceneObject* original : Engine::ContentStore::Current().Templates())
        if (original->Find<Chunk>() && original->GetTransform().ChildCount() > 0) {
            chunks.push_back(Engine::Copy(*original, &sheet).Find<Chunk>());
            chunks.back()->Prepare(QarvoRandom());  // chooses trains and barriers
        }
    return chunks;
}

/// In rows, the next one nearer. Tells how deep they are together.
float LayOut(std::span<const Engine::Ref<Chunk>> chunks) {
    float depth = 0.0f;
    for (; !chunks.empty(); chunks = chunks.subspan(std::min(InARow, chunks.size()))) {
        const auto row = chunks.first(std::min(InARow, chunks.size()));
        depth += (*std::ranges::max_element(row, {}, [](const auto& chunk) { return chunk->Depth; }))->Depth;
        for (std::size_t i = 0; i < row.size(); ++i)
            row[i]->GetTransform().SetPosition({static_cast<float>(i) * BetweenChunks, 0.0f, -depth});
        depth += BetweenRows;
    }
    return depth;
}

}  // namespace

void ShowAllChunks() {
    Engine::GetRenderSettings().fogColor = {0.8f, 0.9f, 0.95f};
    Engine::Sketch::Begin(Find<Engine::Material>("SeeThrough"));  // else previews draw nothing
    auto& sheet = Engine::CreateObject("Chunks").AddComponent<ChunkSheet>();
    const auto chunks = CopyAll(sheet.GetTransform());
    const float depth = LayOut(chunks);
    std::printf("%zu chunks\n", chunks.size());

    auto& sun = Engine::CreateObject("Sun").AddComponent<Engine::DirectionalLight>();
    sun.GetTransform().SetEulerAngles({50.0f, 30.0f, 0.0f});
    auto& eye = Engine::CreateObject("Eye").AddComponent<Engine::Camera>();
    // From far above, so that those at the edge are seen like those in the middle.
    constexpr float Tilt = 65.0f, Angle = 12.0f;
    const float width = InARow * BetweenChunks;
    const float halfHeight = 0.52f * std::max(depth, width / eye.Aspect());
    const float distance = halfHeight / std::tan(Angle * 0.5f * Engine::ToRadians);
    eye.SetFieldOfView(Angle);
    eye.SetFarPlane(2.0f * distance);
    eye.GetTransform().SetEulerAngles({Tilt, 0.0f, 0.0f});
    const Vec3 middle{0.5f * (width - BetweenChunks), 0.0f, -0.5f * depth};
    eye.GetTransform().SetPosition(middle - eye.GetTransform().Forward() * distance);
    sheet.ShowTo(eye);
}

}  // namespace QARVO::Dunrail::DevTools
