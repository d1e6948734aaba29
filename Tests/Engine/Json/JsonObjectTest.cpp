/*
 * Checks two ways from JSON to described objects. ReadSettings makes a new object and also sets
 * plain fields that the text leaves out, while OverwriteFromJson changes an existing object and
 * leaves unnamed fields alone. Both results are compared as written JSON.
 */
#include "Engine/Json/JsonObject.h"

#include "Engine/World.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

enum class Loudness : std::int32_t { Off, Soft, Loud };
struct Speaker {
    int volume = 5;
    Loudness loudness = Loudness::Soft;
};
struct Stereo {
    std::string title = "made";
    int count = 3;
    // Starts at 3 but is described with 9, so the result shows which default was taken.
    int declared = 3;
    bool isOn = true;
    Speaker left;
    std::vector<Speaker> others = {Speaker(), Speaker()};
    OrderedMap<std::string, int> levels;
    std::optional<std::string> note = "made";
};
void Describe(TypeBuilder<Speaker>& type) { type.Field<&Speaker::volume>().Field<&Speaker::loudness>(); }
void Describe(TypeBuilder<Stereo>& type) {
    type.Field<&Stereo::title>()
        .Field<&Stereo::count>()
        .Field<&Stereo::declared>(DeclaredDefault(9))
        .Field<&Stereo::isOn>()
        .Field<&Stereo::left>()
        .Field<&Stereo::others>()
        .Field<&Stereo::levels>()
        .Field<&Stereo::note>();
}
const Described<Speaker> speaker;
const Described<Stereo> stereo;

TEST(Settings, SetAlsoWhatTheFileLeavesOut) {
    const World world;
    // Absent numbers and flags become zero and false, not their initial values, unless a default
    // is declared: count goes from 3 to 0, declared to 9. This reaches into left, whose loudness
    // becomes 0, while the absent title, others and note stay as made.
    const auto read = ReadSettings<Stereo>(R"({"levels":{"Json":3,"storage":-1},"left":{"volume":7}})");
    EXPECT_EQ(WriteObject(*read),
              R"({"title":"made","count":0,"declared":9,"isOn":false,"left":{"volume":7,"loudness":0},)"
              R"("others":[{"volume":5,"loudness":1},{"volume":5,"loudness":1}],)"
              R"("levels":{"Json":3,"storage":-1},"note":"made"})");
    // Malformed text gives an empty result, but a value of the wrong kind throws.
    EXPECT_FALSE(ReadSettings<Stereo>(R"({"count":1,})"));
    EXPECT_THROW(ReadSettings<Stereo>(R"({"count":"many"})"), ConversionError);
}

TEST(Overwrite, ChangesOnlyWhatTheTextNames) {
    const World world;
    Stereo changed;
    // Inside left only loudness changes. The list takes the length of the text, one instead of
    // two, null empties the note, and the unknown name is passed over.
    OverwriteFromJson(changed, R"({"left":{"loudness":2},"unknown":1,"others":[{"volume":1}],"note":null})");
    EXPECT_EQ(WriteObject(changed),
              R"({"title":"made","count":3,"declared":3,"isOn":true,"left":{"volume":5,"loudness":2},)"
              R"("others":[{"volume":1,"loudness":1}],"levels":{},"note":null})");
    EXPECT_THROW(OverwriteFromJson(changed, "{"), std::runtime_error);
    try {
        OverwriteFromJson(changed, R"({"others":[{"volume":"x"}]})");
        FAIL();
    } catch (const ConversionError& error) {
        // The names lead from the outer field to the inner one.
        EXPECT_STREQ(error.what(), "others: volume: The text is not a number.");
    }
}

}  // namespace
}  // namespace Engine
