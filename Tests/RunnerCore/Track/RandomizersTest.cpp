#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"
#include "Tests/RunnerCore/Track/TrackContent.h"

namespace QARVO::Dunrail {
namespace {

/// Gives the same unit value again and again, and counts.
struct Always final : IRandomGen {
    explicit Always(double value) : draw(static_cast<std::uint32_t>(value * 4294967295.0)) {}
    std::uint32_t NextUint() override {
        ++count;
        return draw;
    }
    std::uint32_t draw;
    int count = 0;
};

/// One randomizer on an object "X" with three children; tells which of them are shown, and where they are.
struct Randomized : TrackWorld {
    explicit Randomized(const std::string& type, const std::string& fields) {
        MakeChunk("Chunk", 4, R"({"name": "X", "components": {")" + type + R"(": )" + fields + R"(}, "children": [
                  {"name": "a", "position": [-20, 0, 0], "components": {"Block": {"_size": [3, 1, 1]}}},
                  {"name": "b", "position": [20, 0, 0]},
                  {"name": "c", "position": [0, 0, 0], "components": {"Block": {"_size": [2, 1, 1]}}}]})");
        chunk = Engine::Copy(Template("Chunk")).Find<Chunk>();
    }
    int Prepare(double value) {  // gives the number of draws
        const auto source = std::make_shared<Always>(value);
        chunk->Prepare(QarvoRandom(source));
        return source->count;
    }
    Engine::Transform& X() { return chunk->GetTransform().Child(0); }
    std::string Shown() {
        std::string shown;
        for (int i = 0; i < 3; ++i)
            if (X().Child(i).Object().IsActive())
                shown += X().Child(i).Name();
        return shown;
    }
    Engine::Ref<Chunk> chunk;
};

TEST(Randomizers, DrawEvenWhenNothingIsShown) {
    {
        Randomized world("ActivationRandomizer", R"({"_activationProbability": 0})");
        EXPECT_EQ(world.Prepare(0.0), 1);
        EXPECT_FALSE(world.X().Object().IsActive());
    }
    Randomized world("RandomChildRandomizer", R"({"_activationProbability": 0.5})");
    EXPECT_EQ(world.Prepare(0.9), 2);
    EXPECT_EQ(world.Shown(), "");
}

TEST(Randomizers, DrawForASingleLaneButNotForASingleGroup) {
    {
        Randomized world("RandomLane", R"({"_left": false, "_middle": false})");
        EXPECT_EQ(world.Prepare(0.3), 1);
        EXPECT_EQ(world.X().LocalPosition().x, 20.0f);
    }
    Randomized world("GroupActivationRandomizer", R"({"_groups": [{"SceneObjects": ["./a", "./c"]}]})");
    EXPECT_EQ(world.Shown(), "b");
    EXPECT_EQ(world.Prepare(0.3), 0);
    EXPECT_EQ(world.Shown(), "abc");
}

TEST(Randomizers, HideWhatAnEarlierPlacementHasShown) {
    Randomized world("WeightedChildRandomizer", R"({"_children": [{"SceneObject": "./a", "Weight": 1},
                                                                  {"SceneObject": "./b", "Weight": 1}]})");
    EXPECT_EQ(world.Shown(), "");
    world.Prepare(0.0);
    EXPECT_EQ(world.Shown(), "a");
    const auto source = std::make_shared<Always>(0.0);
    source->draw = 1;
    world.chunk->Prepare(QarvoRandom(source));
    EXPECT_EQ(world.Shown(), "b");
}

TEST(Randomizers, MirrorOnceAndBack) {
    Randomized world("MirrorRandomizer", R"({"_mirrorProbability": 0.5})");
    const auto places = [&] {
        std::vector<float> x;
        for (int i = 0; i < 3; ++i)
            x.push_back(world.X().Child(i).LocalPosition().x);
        return x;
    };
    const std::vector<float> asBuilt = places(), mirrored = {-20, -20, -20};  // widths 3, 1 and 2
    for (int time = 0; time < 2; ++time) {
        world.Prepare(0.1);
        EXPECT_EQ(places(), mirrored);
        world.Prepare(0.1);
        EXPECT_EQ(places(), mirrored) << "it was mirrored already";
        world.Prepare(0.9);
        EXPECT_EQ(places(), asBuilt);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
