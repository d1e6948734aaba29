#include "Components/Pools/PoolManager.h"
#include "Engine/Rendering/Mesh.h"
#include "Foundation/Events/EventChannel.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Track/Dressing/ChunkBlockRenderer.h"
#include "RunnerCore/Track/Route/RouteConfig.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "RunnerCore/Track/Sections/QuickPlay.h"
#include "Tests/Allocations.h"
#include "Tests/RunnerCore/Track/TrackContent.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Common::WorkerQueue;
using testing::ElementsAre;

const char* const kinds = R"([
    {"type": "EventChannelFloat", "name": "ScheduleLanding"},
    {"type": "EventChannelFloat", "name": "LandingPlaced"},
    {"type": "BlockConfig", "name": "Ground", "UseBlockModel": true},
    {"type": "BlockAssetType", "name": "Rails"},
    {"type": "BoundarySlotAssetType", "name": "Fence"},
    {"type": "BoundarySlotAssetType", "name": "Houses", "CellDepth": 4},
    {"type": "BoundarySlotAssetType", "name": "Walls", "Side": "Right"},
    {"type": "ThemedAssetType", "name": "Flower"},
    {"template": "RailsModel", "components": {"ThemedAsset": {}}},
    {"template": "FenceModel", "components": {"ThemedAsset": {}}, "children": [
        {"name": "Pot", "components": {"ChunkAssetPlacer": {"_assetType": "Flower"}}}]},
    {"template": "HousesA", "components": {"ThemedAsset": {}}},
    {"template": "HousesB", "components": {"ThemedAsset": {}, "BoundaryAssetConfig": {"SpawnCooldown": 500}}},
    {"template": "WallsModel", "components": {"ThemedAsset": {}}, "children": [
        {"name": "Mark", "components": {"RandomLane": {}}}]},
    {"type": "Mesh", "name": "Rose"},
    {"template": "Rose", "components": {"ThemedAsset": {}, "MeshFilter": {"mesh": "Rose"}}},
    {"template": "Lily", "components": {"ThemedAsset": {}}},
    {"type": "Theme", "name": "Town", "_groups": [{"Name": "All", "Entries": [
        {"Type": "Rails", "Templates": ["RailsModel"]}, {"Type": "Fence", "Templates": ["FenceModel"]},
        {"Type": "Houses", "Templates": ["HousesA", "HousesB"]}, {"Type": "Walls", "Templates": ["WallsModel"]},
        {"Type": "Flower", "Templates": ["Rose", "Lily"]}]}]},
    {"type": "ThemeConfig", "name": "Town_Config", "Theme": "Town"}])";

const char* const sections = R"([
    {"type": "SectionSequentialConfig", "name": "Intro", "Chunks": ["Plain"], "_constraints": [{"Left": "Fence"}]},
    {"type": "SectionDeckConfig", "name": "Mixed", "DeckChunks": ["Plain", "Lanes", "Mirrored"],
     "_constraints": [{"Left": "Fence"}, {"Left": "Houses"}, {}]},
    {"type": "SectionAlternatingOneConfig", "name": "Turns", "Chunks": ["Lanes", "Mirrored"]},
    {"type": "SectionSequentialConfig", "name": "Landing", "Chunks": ["Pad", "Plain"]},
    {"type": "WeightedScheduler", "name": "Scheduler", "_introSection": "Intro", "_fallbackSection": "Turns",
     "_landingSection": "Landing", "_scheduleLandingEvent": "ScheduleLanding", "_minimumRepeatDistance": 400,
     "_entries": [{"Section": "Mixed", "Weight": 2}, {"Section": "Turns", "Weight": 1}]},
    {"type": "RouteConfig", "name": "Free", "_scheduler": "Scheduler"},
    {"type": "RouteConfig", "name": "Route", "_scheduler": "Scheduler", "_forceSeed": {"On": true, "Value": 4711}}])";

/// A track that somebody runs along, at 300 units a second.
struct RouteWorld : TrackWorld {
    RouteWorld() {
        const std::string ground =
            R"({"name": "Ground", "components": {"Block": {"_size": [3, 1, 16], "_config": "Ground", "_assetType": "Rails"}}})";
        const std::string slots = R"(, "BoundarySlots": [
            {"Offset": [-2, 0, 0]}, {"Offset": [-2, 0, 4]}, {"Offset": [-2, 0, 8]}, {"Offset": [-2, 0, 12]},
            {"Side": "Right", "Offset": [2, 0, 0]}, {"Side": "Right", "Offset": [2, 0, 4]}])";
        Load(kinds);
        MakeChunk("Plain", 16, ground, slots);
        MakeChunk("Lanes", 16,
                  ground + R"(, {"name": "Gate", "components": {"RandomLane": {}, "ActivationRandomizer": {}}})",
                  slots);
        MakeChunk("Mirrored", 24, ground + R"(, {"name": "Bush", "position": [20, 0, 0]})", slots,
                  R"("MirrorRandomizer": {}, )");
        Load(R"({"template": "Pad", "components": {
            "DunrailChunk": {"_info": {"ExitAnchorOffset": [0, 0, 32]}, "_chunkBlockRenderer": ".",
                             "OnPrepared": [{"on": ".", "call": "OnPrepared"}]},
            "ChunkBlockRenderer": {}, "LandingChunkHelper": {"_landingPlacedEvent": "LandingPlaced"}}})");
        Load(sections);
        route.Initialize();
    }

    void Start(const char* config = "Route") {
        route.PrepareTheme(FindData<ThemeConfig>());
        route.Prepare(FindData<RouteConfig>(config));
        z = 0.0f;
        do
            Frame(0.0f);
        while (route.IsWorking() || WorkerQueue::Instance()->HasQueuedWork());
    }
    void Frame(float seconds) {
        Step(seconds);
        z += 300.0f * seconds;
        route.Process({0.0f, 0.0f, z});
        if (route.ShouldResetWorld()) {
            z -= route.WorldResetDistance();
            shift += route.WorldResetDistance();
            route.WorldReposition(route.WorldResetDistance());
        }
        for (const auto& chunk : route.Context().ChunkBuilder->Chunks())
            Note(*chunk);
    }
    void RunTo(float distance, float framesPerSecond = 60.0f) {
        while (z + shift < distance)
            Frame(1.0f / framesPerSecond);
    }

    /// Each chunk as it looked when it had been dressed, by its place.
    std::map<int, std::string> track;
    void Note(const Chunk& chunk) {
        if (!dynamic_cast<const DunrailChunk&>(chunk).GraphicsSpawned())
            return;
        std::string& told = track[Engine::NearestInt(chunk.GetTransform().Position().z + shift)];
        if (told.empty())
            Tell(chunk.GetTransform(), told);
    }
    static void Tell(const Engine::Transform& transform, std::string& told) {
        const std::string name = transform.Name().substr(0, transform.Name().find('('));
        if (!transform.Object().IsActive() || name == "Collider")
            return;
        const Engine::Vec3 place = transform.Parent() ? transform.LocalPosition() : Engine::Vec3();
        told += Engine::Format("{0} {1},{2}; ", name, place.x, place.z);
        std::vector<std::string> below;
        for (int i = 0; i < transform.ChildCount(); ++i)
            Tell(transform.Child(i), below.emplace_back());
        std::sort(below.begin(), below.end());  // pooled copies come in any order
        for (const auto& child : below)
            told += child;
    }

    RouteGenerationSystem& route = Data<RouteGenerationSystem>("RouteGeneration");
    float z = 0.0f;
    float shift = 0.0f;
};

TEST(Route, LiesReadyAheadOfTheRunnerAndGoesBehindHim) {
    RouteWorld world;
    world.Start();
    const auto& builder = *world.route.Context().ChunkBuilder;
    EXPECT_EQ(builder.Chunks().front()->GetTransform().Position().z, -180.0f);

    for (float distance = 100.0f; distance < 6000.0f; distance += 700.0f) {
        world.RunTo(distance);
        EXPECT_GE(builder.NextAnchorPosition().z, world.z + 1990.0f);
        EXPECT_LE(builder.NextAnchorPosition().z, world.z + 2300.0f);
        EXPECT_GE(builder.Chunks().front()->ExitAnchorWorldPosition().z, world.z - 301.0f);
        for (const auto& chunk : builder.Chunks())
            EXPECT_TRUE(chunk->GetTransform().Position().z > world.z + 1700.0f ||
                        dynamic_cast<DunrailChunk&>(*chunk).GraphicsSpawned());
    }
}

TEST(Route, GivesTheSameTrackForASeedWhateverTheFrameRate) {
    std::map<int, std::string> first;
    struct Case {
        float framesPerSecond, budget;
    };
    for (const Case each : {Case{60, 2}, Case{30, 0.0f}, Case{144, 50}}) {
        RouteWorld world;
        WorkerQueue::Instance()->MaxTimePerIteration_ms = each.budget;
        world.Start();
        world.RunTo(9000.0f, each.framesPerSecond);
        world.track.clear();
        world.Start();  // a second run in the same world, after one that was left in the middle
        world.RunTo(9000.0f, each.framesPerSecond);

        std::erase_if(world.track, [](const auto& chunk) { return chunk.first > 9000; });
        ASSERT_GT(world.track.size(), 30u);
        if (first.empty())
            first = world.track;
        EXPECT_EQ(world.track, first);
    }
}

TEST(Route, DiffersFromRunToRunWithoutAForcedSeed) {
    RouteWorld world;
    world.Start("Free");
    world.RunTo(5000.0f);
    const auto first = std::exchange(world.track, {});
    world.Start("Free");
    world.RunTo(5000.0f);
    EXPECT_NE(world.track, first);
}

TEST(Route, GoesOnUnseenWhenTheWorldIsMovedBack) {
    std::map<int, std::string> tracks[2];
    for (const float resetDistance : {50000.0f, 2000.0f}) {
        RouteWorld world;
        TestWorld::Fill(world.route, {{"_worldResetDistance", resetDistance}});
        world.Start();
        world.RunTo(9000.0f);
        EXPECT_EQ(world.shift, resetDistance == 2000.0f ? 8000.0f : 0.0f);
        tracks[world.shift > 0.0f] = std::move(world.track);
    }
    EXPECT_EQ(tracks[0], tracks[1]);
}

// A long frame, or a teleport, may carry the runner past what was placed and never shown.
TEST(Route, ForgetsWhatWasPassedBeforeItsTurn) {
    RouteWorld world;
    world.Start();
    std::map<const Chunk*, bool> isShown;
    for (int jump = 0; jump < 20; ++jump) {
        world.RunTo(world.z + 100.0f);
        for (const auto& chunk : world.route.Context().ChunkBuilder->Chunks())
            if (isShown.emplace(chunk.Get(), true).second) {
                chunk->OnSpawned.Add({&world.route, [&](Engine::Ref<Chunk> each) {
                                          EXPECT_FALSE(std::exchange(isShown[each.Get()], true));
                                      }});
                chunk->OnDespawned.Add({&world.route, [&](Engine::Ref<Chunk> each) { isShown[each.Get()] = false; }});
            }
        world.z += 4000.0f;
    }
}

TEST(Route, PutsALandingWhereAFlightEndsAlsoWhenSomebodyTriesOutAPiece) {
    for (const char* piece : {"", "Plain", "Turns"}) {
        SCOPED_TRACE(piece);
        RouteWorld world;
        if (piece == std::string("Plain"))
            QuickPlayChunkManager::SetAsset(world.Template(piece).Find<Chunk>());
        else if (*piece)
            QuickPlaySectionConfigManager::SetAsset(world.FindData<SectionConfig>(piece));
        world.Start();
        world.RunTo(1000.0f);
        float placedAt = 0.0f;
        auto& placed = world.Named<Common::EventChannelFloat>("LandingPlaced");
        placed.AddListener({&placed, [&](float at) { placedAt = at; }});

        world.Named<Common::EventChannelFloat>("ScheduleLanding").Raise(2500.0f);
        world.RunTo(1100.0f);

        EXPECT_NEAR(placedAt, 2500.0f, 500.0f);
        const auto pad = world.route.Context().ChunkBuilder->FindCurrentChunk({0, 0, placedAt + 1});
        EXPECT_EQ(pad->GetTransform().Position().z, placedAt) << "nothing of its section may push it on";
        EXPECT_EQ(pad->Next()->OwningSection, pad->OwningSection);
        world.RunTo(5000.0f);
    }
}

TEST(Route, ReturnsAllThatItHasBorrowed) {
    RouteWorld world;
    world.Start();
    world.RunTo(3000.0f);
    EXPECT_GT(world.route.Context().BlockPool->Count(), 20);
    world.route.CleanUpRoute();
    EXPECT_EQ(world.route.Context().BlockPool->Count(), 0);
    EXPECT_EQ(world.route.Context().ChunkPool->Count(), 0);
}

TEST(Route, TakesNoMemoryWhileNothingIsBuilt) {
    RouteWorld world;
    world.Start();
    world.RunTo(15000.0f);  // lists of physics have grown to their size by then
    int steadyFrames = 0;
    int sinceWork = 0;  // frames; physics takes in what was built one frame later
    for (int i = 0; i < 1000; ++i) {
        const auto last = world.route.Context().ChunkBuilder->Chunks().front();
        const long before = AllocationCount();
        const bool hadWork = WorkerQueue::Instance()->HasQueuedWork();
        world.Step(1.0f / 60.0f);
        world.route.Process({0.0f, 0.0f, world.z += 5.0f});
        const bool isBuilding = hadWork || WorkerQueue::Instance()->HasQueuedWork() ||
                                world.route.Context().ChunkBuilder->Chunks().front() != last;
        sinceWork = isBuilding ? 0 : sinceWork + 1;
        if (sinceWork < 2)
            continue;
        ++steadyFrames;
        ASSERT_EQ(AllocationCount(), before) << "in frame " << i;
    }
    EXPECT_GT(steadyFrames, 500);
}

TEST(Route, TakesAnotherThemeWhileItIsBuilt) {
    RouteWorld world;
    world.Load(R"({"type": "ThemeConfig", "name": "Beach_Config", "Theme": "Town"})");
    world.Start();
    world.RunTo(500.0f);
    const auto rose = world.FindData<Engine::Mesh>("Rose");
    rose->uploaded = std::make_shared<int>();
    std::string heard;
    world.route.OnThemeUpdate.Add({&world.route, [&](Engine::Ref<ThemeConfig> theme) { heard = theme->Name(); }});

    world.route.PrepareTheme(world.FindData<ThemeConfig>("Beach_Config"));
    world.RunTo(3000.0f);

    EXPECT_EQ(heard, "Beach_Config");
    EXPECT_FALSE(rose->uploaded) << "what a city has brought to the graphics leaves them with it";
    EXPECT_FALSE(world.route.ShouldSpawnMoreChunks() && !world.route.IsWorking());
}

}  // namespace
}  // namespace QARVO::Dunrail
