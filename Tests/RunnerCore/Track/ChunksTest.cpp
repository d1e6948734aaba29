#include "Components/Pools/PoolManager.h"
#include "RunnerCore/Track/Chunks/ChunkBuilder.h"
#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"
#include "RunnerCore/Track/Sections/SectionConfig.h"
#include "Tests/RunnerCore/Track/TrackContent.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using testing::ElementsAre;

TEST(Chunk, JoinsBoundarySlotsIntoStreaks) {
    TrackWorld world;
    world.Load(R"({"type": "BoundarySlotAssetType", "name": "House", "CellDepth": 8})");
    world.MakeChunk("Chunk", 16, "", R"(, "BoundarySlots": [
        {"Offset": [-2, 0, 0], "Constraint": "House"}, {"Offset": [-2, 0, 4]},
        {"Offset": [-2, 0, 8]}, {"Offset": [-2, 0, 12]}, {"Side": "Right", "Offset": [2, 0, 0]}])");
    auto& chunk = *Engine::Copy(world.Template("Chunk")).Find<Chunk>();
    const auto told = [&] {
        std::vector<std::string> told;
        for (const auto& streak : chunk.Info().BoundaryStreaks)
            told.push_back(Engine::Format("{0} {1} from {2},{3}: {4}", streak.Side, streak.Length, streak.StartOffset.x,
                                          streak.StartOffset.z, streak.Constraint ? streak.Constraint->Name() : "any"));
        return told;
    };

    EXPECT_THAT(told(), ElementsAre("Left 2 from -2,0: House", "Left 2 from -2,8: any", "Right 1 from 2,0: any"));
    chunk.MirrorCallback();
    EXPECT_THAT(told(), ElementsAre("Right 2 from 2,0: House", "Right 2 from 2,8: any", "Left 1 from -2,0: any"));
}

/// A row of chunks of 90 units each, from z = 0.
struct Row : testing::Test {
    TrackWorld world;
    Chunk& piece = world.MakeChunk("Piece", 8);
    ChunkBuilder builder{*Components::PoolManager::Pools().Create("Chunks")};
    SectionConfig& a = world.Data<SectionSequentialConfig>("A");
    SectionConfig& b = world.Data<SectionSequentialConfig>("B");

    Engine::Ref<Chunk> Append(const Engine::Ref<SectionConfig>& section = {}) {
        const auto chunk = builder.BeginChunkPlacement(piece);
        chunk->OwningSection = section;
        builder.FinishChunkPlacement();
        return chunk;
    }
    std::vector<float> Starts() {
        std::vector<float> starts;
        for (const auto& chunk : builder.Chunks())
            starts.push_back(chunk->GetTransform().Position().z);
        return starts;
    }
};

TEST_F(Row, GrowsAtItsEndAndLosesWhatWasPassed) {
    const auto first = Append(), second = Append();
    Append();
    EXPECT_THAT(Starts(), ElementsAre(0, 90, 180));
    EXPECT_EQ(builder.NextAnchorPosition().z, 270);
    EXPECT_EQ(second->Previous, first);
    EXPECT_EQ(first->Next(), second);

    builder.CleanupPassedChunks(400);
    EXPECT_THAT(Starts(), ElementsAre(90, 180));

    const auto again = Append();  // the first copy, used again
    EXPECT_EQ(again, first);
    EXPECT_FALSE(again->Next());
    EXPECT_EQ(builder.FindCurrentChunk({0, 0, 90}), Engine::Ref<Chunk>());
    EXPECT_EQ(builder.FindCurrentChunk({0, 0, 91}), second);
    EXPECT_EQ(builder.FindNextChunk({0, 0, 200}), again);

    builder.WorldReposition(1000);
    EXPECT_THAT(Starts(), ElementsAre(-910, -820, -730));
    EXPECT_EQ(builder.NextAnchorPosition().z, -640);
}

TEST_F(Row, TakesInAChunkBetweenTwoSections) {
    struct Case {
        float wanted;
        std::size_t place;  // in the row
    };
    for (const Case each : {Case{0, 1}, Case{200, 3}, Case{500, 5}}) {
        builder.CleanAllChunks();
        builder.Prepare({});
        for (const auto& section : {&a, &a, &b, &b, &b})
            Append(section);

        const auto inserted = builder.BeginChunkInsertPlacement(piece, each.wanted);
        builder.FinishChunkPlacement();

        SCOPED_TRACE(each.wanted);
        EXPECT_EQ(builder.Chunks()[each.place], inserted);
        EXPECT_THAT(Starts(), ElementsAre(0, 90, 180, 270, 360, 450));
        EXPECT_EQ(inserted->Previous->Next(), inserted);
        if (inserted->Next()) {
            EXPECT_EQ(inserted->Next()->Previous, inserted);
        }
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
