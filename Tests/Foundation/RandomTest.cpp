/*
 * Checks a seeded generator against known numbers, and then what QarvoRandom makes of single
 * draws. For the latter a scripted generator hands out chosen draws, so a test fixes not only the
 * result but also how many draws it costs. That count matters because a generator is restored from
 * its seed and the number of draws made.
 */
#include "Foundation/Random/QarvoRandom.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

/// Gives the draws that a test wants.
struct Scripted : IRandomGen {
    explicit Scripted(std::vector<std::uint32_t> all) : draws(std::move(all)) {}
    // Throws when the script has run out, so a draw that a test didn't plan for makes it fail.
    std::uint32_t NextUint() override { return draws.at(next++); }
    std::vector<std::uint32_t> draws;
    std::size_t next = 0;
};

std::vector<std::uint32_t> Draws(IRandomGen& generator, int count) {
    std::vector<std::uint32_t> draws;
    while (count-- > 0)
        draws.push_back(generator.NextUint());
    return draws;
}

TEST(MTRandomGen, GivesTheSameStreamForASeedEverywhere) {
    MTRandomGen standard(0);
    EXPECT_THAT(Draws(standard, 5), ElementsAre(2147567593u, 4052455449u, 4190045083u, 4229068816u, 2877640617u));
    // Together with the five above these use up the 624 words of the state.
    Draws(standard, 619);
    EXPECT_EQ(standard.NextUint(), 2775740009u);  // the first after the state was renewed

    MTRandomGen one(1), unsynced(666);
    EXPECT_THAT(Draws(one, 3), ElementsAre(3796174982u, 4182529786u, 2180050607u));
    EXPECT_THAT(Draws(unsynced, 3), ElementsAre(2709807649u, 1630776482u, 3086734981u));
}

TEST(MTRandomGen, GoesOnWhereAnotherOneStopped) {
    // Chosen around the renewal of the state: just before it, exactly on it, after it and at twice
    // 624.
    for (const int drawn : {0, 623, 624, 700, 1248, 10000}) {
        MTRandomGen first(123554);
        Draws(first, drawn);
        // The seed and the count are enough to restore the stream; the copy takes the skipped
        // draws into its own count, as the last check shows.
        MTRandomGen second(first.Seed(), first.SeedIncrement());

        EXPECT_EQ(Draws(first, 700), Draws(second, 700)) << "after " << drawn << " draws";
        EXPECT_EQ(second.SeedIncrement(), drawn + 700);
    }
}

TEST(QarvoRandom, DrawsOnlyWhenThereIsAChoice) {
    // Empty, so a single draw would throw.
    auto script = std::make_shared<Scripted>(std::vector<std::uint32_t>{});
    QarvoRandom random(script);
    const std::vector<int> one = {7};

    EXPECT_EQ(random.Range(5, 5), 5);
    // A reversed range gives its first bound instead of failing.
    EXPECT_EQ(random.Range(7, 3), 7);
    EXPECT_EQ(random.Range(1.5f, 1.5f), 1.5f);
    // The element to avoid is returned all the same when there is no other.
    EXPECT_EQ(random.RandomElementNoRepeats(one, 7), 7);
    EXPECT_THROW(random.RandomElement(std::vector<int>{}), std::out_of_range);
}

TEST(QarvoRandom, TurnsDrawsIntoRangesToTheDigit) {
    // 3 fits 1431655765 times: the highest draw is the limit itself, and counts.
    QarvoRandom random(std::make_shared<Scripted>(
        std::vector<std::uint32_t>{0, 1, 4294967295u, 4294967295u, 4294967295u, 4294967294u, 6}));
    EXPECT_EQ(random.Range(-1, 2), -1);
    EXPECT_EQ(random.Range(-1, 2), 0);
    // The highest draw is 3 * 1431655765, so its remainder is 0 and the result is the lower bound.
    EXPECT_EQ(random.Range(-1, 2), -1);
    // For floats the upper bound can be reached, unlike for integers.
    EXPECT_EQ(random.Range(0.0f, 10.0f), 10.0f);
    // 7 leaves a rest of three draws above the limit, which are drawn again.
    EXPECT_EQ(random.Range(0, 7), 6);
}

TEST(QarvoRandom, PicksByWeight) {
    struct Token {
        char id;
        int Weight;
    };
    // The weights add up to 4: draw 0 falls to a, and 1 to 3 fall to c. A weight of 0 is never
    // picked.
    const std::vector<Token> tokens = {{'a', 1}, {'b', 0}, {'c', 3}};
    QarvoRandom random(std::make_shared<Scripted>(std::vector<std::uint32_t>{0, 1, 2, 3}));
    std::string picked;
    for (int i = 0; i < 4; ++i)
        picked += random.WeightedElement(tokens)->id;
    EXPECT_EQ(picked, "accc");

    const std::vector<Token> weightless = {{'a', 0}, {'b', 0}};
    const std::vector<Token> none;
    // The script is used up by now, so these calls also show that nothing is drawn when the total
    // weight is zero.
    EXPECT_EQ(random.WeightedElement(weightless), nullptr);
    EXPECT_EQ(random.WeightedElement(none), nullptr);
}

TEST(QarvoRandom, ShufflesFromTheEnd) {
    // Each shuffle of two takes one draw, the partner of the last element: 0 swaps the two, and 1
    // leaves the last where it is.
    QarvoRandom random(std::make_shared<Scripted>(std::vector<std::uint32_t>{0, 1, 0}));
    std::vector<int> list = {1, 2};
    random.Shuffle(list);
    EXPECT_THAT(list, ElementsAre(2, 1));
    random.Shuffle(list);
    EXPECT_THAT(list, ElementsAre(2, 1));
}

}  // namespace
