/*
 * Checks how a device is rated: rules give points for the name and version of a part, the points
 * are added up, and the sum is mapped onto an interval. The rules are tried alone first, then the
 * whole rating on a made-up device, then the table of processor frequencies with its fallback.
 */
#include "Foundation/Device/DeviceQualityRating.h"

#include "Engine/Json/JsonObject.h"
#include "Tests/TestWorld.h"

namespace QARVO::Components::Utilities::Device {
namespace {

// Takes versions of exactly three digits and counts the first two.
RuleData Adreno() {
    RuleData rule;
    rule.Name = "adreno";
    rule.Val = 1.0f;
    rule.RuleMatchElementVersionMatchLength = 2;
    rule.RuleMatchElementVersionLength = 3;
    rule.SkipRuleFor = {"emulated"};
    return rule;
}

struct RuleCase {
    const char* element;
    float score;
};
// 730 gives 7.3 and 605 gives 6.0, since the third digit is dropped. 80 is too short and gives
// nothing, and 900 is not taken for the version because 605 comes first.
const RuleCase ruleCases[] = {
    {"Adreno (TM) 730", 7.3f}, {"ADRENO(TM)-605 @ 900 MHz", 6.0f}, {"Adreno 80", 0.0f},
    {"Adreno", 0.0f},          {"Adreno 640 (emulated)", 0.0f},    {"Mali 730", 0.0f},
};
TEST(DeviceQualityRating, ScoresAnElementByItsNameAndVersion) {
    for (const auto& [element, score] : ruleCases)
        EXPECT_FLOAT_EQ(DeviceQualityRating::GetElementRulesScore(element, {Adreno()}), score) << element;

    RuleData bad = Adreno();
    // Two digits from index 2 on would run past the end of "730". The whole rule then gives 0, and
    // even the 5 points of its matching sub-rule are lost.
    bad.RuleMatchElementVersionMatchStartIndex = 2;
    bad.SimpleSubRules = {{"adreno", 5.0f}};
    EXPECT_EQ(bad.Match("adreno 730", 730), 0.0f);

    RuleData parts;
    parts.Name = "mali.g7";
    parts.RuleType = RuleMatchType::RuleMultipleContained;
    parts.Val = -2.0f;
    parts.SimpleSubRules = {{"mp", 3.0f}};
    // All three digits of "mali-g72 mp3" count for the first pattern. The second has no brackets,
    // so it is plain text at the start, found 0 times as asked. The sum is -2 + 3 + 4 + 0.5 = 5.5.
    parts.RegexCountSubRules = {{"\\d", 3, 4.0f}, {"^a-z0-9 -", 0, 0.5f}};
    EXPECT_EQ(parts.Match("mali-g72 mp3", 723), 5.5f);
    // By the same sums this one would come to -1.5, but the score reported is 0.
    EXPECT_EQ(DeviceQualityRating::GetElementRulesScore("mali g7!", {parts}), 0.0f);
}

TEST(DeviceQualityRating, MapsTheScoreOntoAHundred) {
    Dunrail::TestWorld world;
    Engine::Device& device = Engine::Device::Current();
    // Set to zero so that only the two values below give points, 4.5 + 16 = 20.5.
    device.graphicsMemory = device.graphicsShaderLevel = device.processorFrequency = 0;
    device.processorCount = 6;       // 4.5 points
    device.systemMemory = 8 * 1024;  // 16 points
    auto& rating = world.CreateData<DeviceQualityRating>("Rating");

    rating.CalculateScore();
    EXPECT_FLOAT_EQ(rating.TotalScore, 20.5f);
    EXPECT_EQ(rating.TotalScoreInInterval, 50);

    // Only the fields named in the text change, so each step here keeps what the earlier ones set.
    Engine::OverwriteFromJson(rating, R"({"_osPlatformWeights": [{"_os": 1, "_weight": 2}]})");
    rating.CalculateScore();
    EXPECT_EQ(rating.TotalScoreInInterval, 100);

    // With both ends at 50 the interval has no width, and the score in it is 0.
    Engine::OverwriteFromJson(rating, R"({"_intervalMinScoreValue": 50, "_intervalMaxScoreValue": 50})");
    rating.CalculateScore();
    EXPECT_EQ(rating.TotalScoreInInterval, 0);
    Engine::OverwriteFromJson(rating, R"({"_intervalMinScoreValue": -1})");
    // A negative end leaves the last result alone, which the 7 makes visible.
    rating.TotalScoreInInterval = 7;
    rating.CalculateScore();
    EXPECT_EQ(rating.TotalScoreInInterval, 7);
}

TEST(IosProcessorFrequencyData, FallsBackToTheFamily) {
    IosProcessorFrequencyData data;
    data.Cache = {{"iphone14,5", 3230}, {"iphone9,1", 2340}, {"ipad7,1", 2380}};
    // Must follow the filling of Cache, as the fallback uses the highest value of each family:
    // 3230 for an unknown iPhone, not 2340.
    data.FindMaxValues();
    // Capitals, the space and the dot are evened out, so this finds "iphone9,1".
    EXPECT_EQ(data.TryGetFrequency("iPhone 9.1"), 2340);
    EXPECT_EQ(data.TryGetFrequency("iPhone99,9"), 3230);
    EXPECT_EQ(data.TryGetFrequency("iPad99,9"), 2380);
    EXPECT_EQ(data.TryGetFrequency("Toaster"), 0);
}

}  // namespace
}  // namespace QARVO::Components::Utilities::Device
