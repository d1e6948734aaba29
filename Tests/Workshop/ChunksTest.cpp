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
        EXPECT_THAT([&] { WriteChunks(folders.ApplicationData() + "/Wrong.chunks", folders.Persistent()); },
                    testing::ThrowsMessage<RecipeError>(testing::HasSubstr(mistake)))
            << text;
    }
}

}  // namespace
}  // namespace Workshop
