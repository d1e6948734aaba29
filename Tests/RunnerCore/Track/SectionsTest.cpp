/*
 * Builds small sections of track from text, walks them chunk by chunk and compares the letters of
 * the chunk names. The fixture makes the chunks A, B, C and P and sections of five kinds from
 * them, with a fixed random seed so that a run can be repeated. The later tests put a scheduler on
 * top of these sections and ask it for the next one at chosen distances. There the order of calls
 * matters, since what was given before decides what may come next.
 */
#include "Foundation/Events/EventChannel.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "RunnerCore/Track/Sections/QuickPlay.h"
#include "RunnerCore/Track/Sections/Scheduler.h"
#include "Tests/RunnerCore/Track/TrackContent.h"

namespace QARVO::Dunrail {
namespace {

struct Sections : testing::Test {
    Sections() {
        for (const char* name : {"A", "B", "C", "P"})
            world.MakeChunk(name, 8);
        world.Load(R"([
            {"type": "SectionRandomOneConfig", "name": "One", "Chunks": ["A", "B", "C"]},
            {"type": "SectionAlternatingOneConfig", "name": "Turns", "Chunks": ["A", "B"]},
            {"type": "SectionSequentialConfig", "name": "Row", "Chunks": ["A", "B", "C"]},
            {"type": "SectionDeckConfig", "name": "Deck", "PreludeChunk": "P", "DeckChunks": ["A", "B"]},
            {"type": "SectionDeckConfig", "name": "Lone", "PreludeChunk": "P"},
            {"type": "SectionCompositeConfig", "name": "All", "Sections": ["Row", "Lone", "Deck"]}])");
    }
    std::string Chunks(const char* section) {
        SectionInstance instance = world.Named<SectionConfig>(section).MakeInstance(random);
        std::string chunks;
        // A chunk is taken before the iterator is asked for more, so a section needs at least one.
        do {
            chunks += instance.Iterator->GetNextChunkTemplate(random)->Name();
        } while (instance.Iterator->HasNextChunk());
        return chunks;
    }

    TrackWorld world;
    QarvoRandom random{std::make_shared<MTRandomGen>(7)};
};

TEST_F(Sections, GiveTheirChunksInTheirOwnOrder) {
    EXPECT_EQ(Chunks("One").size(), 1u);
    EXPECT_EQ(Chunks("Row"), "ABC");
    // Every call of Chunks makes a new instance. The first and third agree and the second differs,
    // so the turn must be kept outside the instances.
    const std::string first = Chunks("Turns");
    EXPECT_NE(Chunks("Turns"), first);
    EXPECT_EQ(Chunks("Turns"), first);
    // The prelude leads, then A and B follow once each in either order.
    const std::string deck = Chunks("Deck");
    EXPECT_TRUE(deck == "PAB" || deck == "PBA") << deck;
    EXPECT_EQ(Chunks("Lone"), "P");
    // Row gives ABC, Lone its P, and Deck begins with its own P. The rest is cut off because the
    // deck may deal A and B either way.
    EXPECT_EQ(Chunks("All").substr(0, 5), "ABCPP");
    EXPECT_EQ(world.Named<SectionConfig>("All").MaxSize(), 270.0f);
}

TEST_F(Sections, AreScheduledByDistanceWeightAndRequest) {
    world.Load(R"([
        {"type": "EventChannelFloat", "name": "Landing"},
        {"type": "WeightedScheduler", "name": "Scheduler", "_introSection": "Lone", "_landingSection": "Deck",
         "_fallbackSection": "All", "_scheduleLandingEvent": "Landing", "_minimumRepeatDistance": 1900, "_entries": [
            {"Section": "One", "Weight": 1, "MinimumZ": 500}, {"Section": "Row", "MaximumZ": 300}]}])");
    auto& scheduler = world.Named<WeightedScheduler>("Scheduler");
    auto& landing = world.Named<Common::EventChannelFloat>("Landing");
    // GetNextSection writes the distance of a served landing here. -1 is none of those raised
    // below.
    float requested = -1.0f;
    const auto next = [&](int distance) { return scheduler.GetNextSection(distance, random, requested)->Name(); };
    for (int run = 0; run < 2; ++run) {  // what the first one leaves must not disturb the second
        // The second round expects the intro again and One at 501, although One was last given at
        // 5000.
        scheduler.OnPrepare(random);
        EXPECT_EQ(next(0), "Lone");
        EXPECT_EQ(next(299), "Row") << "the only one, whatever its weight";
        EXPECT_EQ(next(300), "All") << "too far for one, too near for the other";
        EXPECT_EQ(next(501), "One");
        // One came at 501 and its repeat distance counts from 591. At 2490 it is one short of 1900
        // and the fallback steps in, at 2491 it may come again.
        EXPECT_EQ(next(501 + 90 + 1899), "All");
        EXPECT_EQ(next(501 + 90 + 1900), "One");

        landing.Raise(8000.0f);
        landing.Raise(6000.0f);
        landing.Raise(std::numeric_limits<float>::quiet_NaN());
        EXPECT_TRUE(scheduler.HasQueuedSection());
        // Requests are served by distance, not in the order they were raised: at 5000 neither is
        // due, at 6100 the one for 6000 is, and at 8000 the other is due exactly. The NaN leaves
        // nothing queued.
        EXPECT_EQ(next(5000), "One");
        EXPECT_EQ(next(6100), "Deck");
        EXPECT_EQ(requested, 6000.0f);
        EXPECT_EQ(next(8000), "Deck");
        EXPECT_FALSE(scheduler.HasQueuedSection());
    }
}

TEST_F(Sections, StayInTheirCity) {
    world.Load(R"([
        {"type": "ThemeConfig", "name": "paris_Config"}, {"type": "ThemeSystem", "name": "Themes"},
        {"type": "WeightedScheduler", "name": "Scheduler", "_themeSystem": "Themes", "_fallbackSection": "Lone", "_entries": [
            {"Section": "Deck", "Weight": 1000, "City": "oslo"}, {"Section": "Row", "Weight": 1, "City": "paris"}]}])");
    world.Named<ThemeSystem>("Themes").SelectTheme("paris");
    world.Run(0.5f);
    auto& scheduler = world.Named<WeightedScheduler>("Scheduler");
    float requested = 0.0f;
    // If the city didn't count, Deck would win about 1000 times in 1001, so Row hardly comes by
    // chance.
    EXPECT_EQ(scheduler.GetNextSection(100, random, requested)->Name(), "Row");
    // Row alone has three chunks. Deck shares A and B with it, so only P could show up as a
    // fourth.
    EXPECT_EQ(scheduler.GetAllChunkTemplates().size(), 3u) << "nothing is kept ready for other cities";
}

TEST_F(Sections, AreReplacedByWhatSomebodyTriesOut) {
    auto& chunks = QuickPlayChunkManager::GetOrCreateInstance();
    auto& sections = QuickPlaySectionConfigManager::GetOrCreateInstance();
    const Engine::Ref<Engine::EngineObject> chunk = world.Template("A"), row = world.Named<SectionConfig>("Row"),
                                            bare = world.CreateObject("Bare");

    // The answer tells whether the asset changed. A refused object leaves the earlier one in
    // place.
    EXPECT_TRUE(chunks.TryAssignFromObject(chunk));
    EXPECT_FALSE(chunks.TryAssignFromObject(chunk)) << "it is the same";
    EXPECT_FALSE(chunks.TryAssignFromObject(row)) << "that is no chunk";
    EXPECT_EQ(chunks.QuickPlayAsset(), world.Template("A").Find<Chunk>());
    // An object without a chunk is accepted and clears the asset, while the sections below refuse
    // the same object and keep theirs.
    EXPECT_TRUE(chunks.TryAssignFromObject(bare));
    EXPECT_FALSE(chunks.QuickPlayAsset());

    EXPECT_TRUE(sections.TryAssignFromObject(row));
    EXPECT_FALSE(sections.TryAssignFromObject(bare)) << "objects carry no sections";
    EXPECT_EQ(sections.QuickPlayAsset(), row);
}

}  // namespace
}  // namespace QARVO::Dunrail
