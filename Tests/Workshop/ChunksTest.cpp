/*
 * Writes maps of chunks as text into test folders, runs WriteChunks on them and looks at what
 * comes out: an error that names the mistake, or a JSON file.
 */
#include "Engine/Platform/Files.h"
#include "Tests/TestFolders.h"
#include "Workshop/Chunks.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

struct WrongMap {
    // The mistake is only a part of the expected message, so a case may ask for no more than ":1:
    // ".
    const char *text, *mistake;
};
const WrongMap wrongMaps[] = {
    {"sign T = start Train", ":1: \"start\" stands behind the template"},
    {"sign T = Train up high", ":1: "},
    {"Short\n....\n....\n....", "\"Short\" needs lanes of the same length"},
    {"Odd\n...?....\n........\n........", "\"Odd\" uses the sign \"?\", which stands for nothing"},
    {"sign T = Train\nsign K = Train\nsign / = Ramp then T\n\nSteep\n//KK....\n........\n........",
     "\"Steep\" needs one of \"T\" behind its \"/\""},
};

TEST(MapsOfChunks, SayWhatIsWrongWithThem) {
    const TestFolders folders;
    for (const auto& [text, mistake] : wrongMaps) {
        folders.PutApplicationData("Wrong.chunks", text);
        EXPECT_THAT([&] { WriteChunks(folders.ApplicationData() + "/Wrong.chunks", folders.Persistent()); },
                    testing::ThrowsMessage<RecipeError>(testing::HasSubstr(mistake)))
            << text;
    }
}

/// Who is revived has them cleared away together, and nothing else.
TEST(MapsOfChunks, TieRoofsTogetherThatStandEndToEnd) {
    const TestFolders folders;
    // A roof is named by its template, length, lane and first column: TTTT in lane 0 becomes
    // "Train4 0-0", and the UUUU behind it "Tram4 0-4".
    folders.PutApplicationData("Roofs.chunks",
                               "sign T = Train* start + Behind end\nsign U = Tram* start\n\n"
                               "Roofs\nTTTTUUUU........\nTTTT........UUUU\n................");
    WriteChunks(folders.ApplicationData() + "/Roofs.chunks", folders.Persistent());
    const std::string text = Engine::Files::ReadText(folders.Persistent() + "/Roofs.json");
    // A tie shows as a path that begins with "../". In lane 0 the Train ends where the Tram
    // begins, at column 4; in lane 1 eight empty columns lie between them.
    for (const auto& [roof, isTied] : {std::pair("Train4 0-0", true), {"Tram4 0-4", true}, {"Train4 1-0", false}})
        EXPECT_EQ(text.find("\"../" + std::string(roof) + '"') != text.npos, isTied) << roof;
    EXPECT_NE(text.find("Behind 1-0"), text.npos);
    EXPECT_EQ(text.find("Behind 0-0"), text.npos) << "the next roof goes on there";
}

}  // namespace
}  // namespace Workshop
