#include "Engine/Physics/Collider.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/Rendering/Sketch.h"
#include "Presentation/Theme/Theme.h"
#include "RunnerCore/Track/Blocks/Authoring.h"
#include "RunnerCore/Track/Blocks/Block.h"
#include "RunnerCore/Track/Blocks/BlockAssetType.h"
#include "RunnerCore/Track/Blocks/BlockCollider.h"
#include "Tests/KeepsPicture.h"
#include "Tests/MeshOf.h"
#include "Tests/RunnerCore/Track/TrackContent.h"

namespace QARVO::Dunrail {
namespace {

struct ColliderCase {
    const char* config;
    const char* size;
    Engine::Vec3 center, extent;
    float pitch;
};

TEST(Block, MakesTheColliderThatItsKindWants) {
    const ColliderCase cases[] = {
        {R"({"name": "Box"})", "[3, 1, 4]", {20, 7, 22.5f}, {60, 14, 45}, 0},
        {R"({"name": "Thin", "GenerateThinCollider": true})", "[1, 2, 2]", {0, 21, 11.25f}, {20, 14, 22.5f}, 0},
        {R"({"name": "Up", "ColliderType": "Ramp"})", "[1, 1, 2]", {0, -7, 13.25f}, {20, 14, 26.5f}, -31.891f},
        {R"({"name": "Down", "ColliderType": "ReverseRamp"})", "[1, 1, 2]", {0, -7, 13.25f}, {20, 14, 26.5f}, 31.891f},
    };
    for (const ColliderCase& each : cases) {
        TrackWorld world;
        world.Load(R"({"type": "BlockConfig", )" + std::string(each.config + 1));
        const auto& config = *world.FindData<BlockConfig>();
        world.MakeChunk("Chunk", 4,
                        R"({"name": "Block", "components": {"Block": {"_size": )" + std::string(each.size) +
                            R"(, "_config": ")" + config.Name() + R"("}}})");

        Engine::SceneObject& chunk = Engine::Copy(world.Template("Chunk"));
        const auto box = chunk.Find<Engine::BoxCollider>(Engine::Scope::WholeTree);

        SCOPED_TRACE(config.Name());
        EXPECT_LT(Length(box->Center() - each.center), 0.01f);
        EXPECT_LT(Length(box->Size() - each.extent), 0.01f);
        EXPECT_NEAR(std::remainder(box->GetTransform().LocalEulerAngles().x, 360.0f), each.pitch, 0.01f);
        EXPECT_EQ(box->Tag(), each.pitch == 0.0f ? "" : "Ramp");
    }
}

// The runner slides on the top face: it must meet the ground before and behind the slope.
TEST(Block, ARampLeadsFromTheGroundToItsTop) {
    for (const bool rises : {true, false}) {
        TrackWorld world;
        world.Load(Engine::Format(R"({{"type": "BlockConfig", "name": "Slope", "ColliderType": "{0}"}})",
                                  rises ? "Ramp" : "ReverseRamp"));
        world.MakeChunk("Chunk", 4,
                        R"({"name": "Block", "components": {"Block": {"_size": [1, 2, 4], "_config": "Slope"}}})");
        Engine::SceneObject& chunk = Engine::Copy(world.Template("Chunk"));
        const auto box = chunk.Find<Engine::BoxCollider>(Engine::Scope::WholeTree);
        const auto top = [&](float along) {
            const Engine::Vec3 half = box->Size() * 0.5f;
            return box->GetTransform().ToWorld(box->Center() + Engine::Vec3{0, half.y, along * half.z});
        };
        EXPECT_LT(Length(top(-1) - Engine::Vec3{0, rises ? 0.0f : 28.0f, 0}), 0.01f);
        EXPECT_LT(Length(top(1) - Engine::Vec3{0, rises ? 28.0f : 0.0f, 45}), 0.01f);
    }
}

TEST(Block, TheWallOfTheWorldSendsTheRevivedBackToTheTrack) {
    TrackWorld world;
    auto& chunk = *Engine::Copy(world.MakeChunk("Chunk", 8)).Object().Find<Chunk>();
    const auto side = ChunkBoundarySlot::SideType::Left;
    const Block& wall = Block::MakeInvisibleBoundaryCollider(chunk, {-2, 0, 8}, 4, side);

    EXPECT_EQ(wall.GetTransform().LocalPosition(), Engine::Vec3(-140, -140, 90));
    EXPECT_EQ(wall.GetRevivePosition({0, 5, 100}), Engine::Vec3(-20, 5, 100));
}

TEST(Block, ItsPreviewShowsTheThemesModelInItsPlace) {
    TrackWorld world;
    Engine::KeepsPicture graphics(world);
    world.Load(R"([
        {"type": "BlockAssetType", "name": "Rails"},
        {"template": "RailsModel", "components": {"ThemedAsset": {}}, "children": [
            {"name": "Mesh", "position": [1, 0, 0], "components": {"MeshFilter": {}, "MeshRenderer": {}}}]},
        {"type": "Theme", "name": "Town", "_groups": [{"Name": "All", "Entries": [
            {"Type": "Rails", "Templates": ["RailsModel"]}]}]}])");
    const Engine::Ref<Engine::Shader> shader = world.CreateData<Engine::Shader>("Flat");
    const Engine::Ref<Engine::Material> paint = world.Data<Engine::Material>("Paint", {{"shader", shader}});
    auto& model = world.Template("RailsModel").GetTransform().Child(0).Object();
    model.Find<Engine::MeshFilter>()->SetMesh(Engine::MeshOf(3));
    model.Find<Engine::MeshRenderer>()->SetMaterials({paint});
    const Engine::Ref<BlockAssetType> rails = world.FindData<BlockAssetType>();
    Block& block = world.Spawn<Block>("Block", {{"_assetType", rails}, {"_size", Vector3i{1, 1, 2}}});
    block.GetTransform().SetPosition({20, 0, 50});
    Engine::Sketch::Begin(paint);

    const auto draw = [](const Block& each, PreviewDrawProperties properties) -> Engine::Routine {
        co_await Engine::NextFrame();
        each.DrawPreview(properties);
    };
    const Engine::Ref<Engine::Camera> blind = world.Spawn<Engine::Camera>("Blind");
    blind->Object().SetActive(false);
    Engine::Start(block, draw(block, {world.FindData<Theme>(), blind}));
    Engine::Start(block, draw(block, {world.FindData<Theme>()}));
    world.Step(0.01f);

    ASSERT_EQ(graphics.picture.instances.size(), 1u);
    EXPECT_EQ(graphics.picture.instances[0].place[0][3], 21.0f);
    EXPECT_EQ(block.PreviewBounds().max, Engine::Vec3(40, 14, 72.5f));
}

TEST(Snappable, GoesToTheNearestCellOrHalfCell) {
    const auto snap = [](Engine::Vec3 p, bool halfZ = false, bool halfY = false) {
        return Snappable::Snap(p, true, true, true, halfZ, halfY);
    };
    EXPECT_EQ(snap({25, 10, 6}), Engine::Vec3(20, 14, 11.25f));
    EXPECT_EQ(snap({25, 10, 6}, true, true), Engine::Vec3(20, 7, 5.625f));
    EXPECT_EQ(snap({30, 0, 0}), Engine::Vec3(40, 0, 0)) << "in the middle it goes to the even one";
    EXPECT_EQ(Snappable::Snap({25, 10, 6}, false, false, false, true, true), Engine::Vec3(25, 10, 6));
}

}  // namespace
}  // namespace QARVO::Dunrail
