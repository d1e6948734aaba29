#include "Tests/TestFolders.h"
#include "Workshop/Chunks.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

struct WrongMap {
    const char *text, *mistake;
};
const WrongMap wrongMaps[] = {
    {"sign T = start Train", ":1: \"start\" stands behind the template"},
    {"sign T = Train up high", ":1: "},
    {"Short\n....\n....\n....", "\"Short\" needs lanes of the same length"},
    {"Odd\n...?....\n........\n........", "\"Odd\" uses the sign \"?\", which stands for nothing"},
};

TEST(MapsOfChunks, SayWhatIsWrongWithThem) {
    const TestFolders folders;
    for (const auto& [text, mistake] : wrongMaps) {
        folders.PutApplicationData("Wrong.chunks", text);
        try {
            WriteChunks(folders.ApplicationData() + "/Wrong.chunks", folders.Persistent());
            ADD_FAILURE() << text;
        } catch (const RecipeError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(mistake));
        }
    }
}

}  // namespace
}  // namespace Workshop
