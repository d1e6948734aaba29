/*
 * Runs small broken recipes through the writer that fits their file ending, loads what was written
 * and looks for a message that names the source line. Complaints of the writers and log messages
 * from loading end up in one list, so a mistake may be noticed at either stage. The order matters:
 * first the recipe is written, then the log is listened to, and only then is the folder loaded.
 */
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Log.h"
#include "Engine/World.h"
#include "Tests/TestFolders.h"
#include "Workshop/Channels.h"
#include "Workshop/Chunks.h"
#include "Workshop/Screens.h"
#include "Workshop/StateTable.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

// The ending of `file` picks the writer; `told` need only be a part of one message.
struct Mistake {
    const char *file, *text, *told;
};
const Mistake mistakes[] = {
    {"Try.json", "[{\"type\": \"EventChannel\", \"name\": \"A\"},\n{\"type\": \"EventChannel\",\n\"nam\": \"B\"}]",
     "Try.json:3: \"EventChannel\" has no field \"nam\""},
    {"Try.channels", "EventChannel\n  Started\n  Ended _noSuchField",
     "Try.channels:3: \"Ended\": no class has a field \"_noSuchField\""},
    {"Try.chunks", "sign a = Coin\nsign b = Crat\n\nTry\n....bbb.\n........\n........",
     "Try.chunks:2: there is no template \"Crat\""},
    {"Try.chunks", "sign T = Train* start\n\nTry\n........\n.TTTTT..\n........",
     "Try.chunks:5: there is no template \"Train5\""},
    {"Try.machine", "InitialState\n  -> Playing\nPlaying\n  RunStatePlaying _channel=Startd",
     "Try.machine:4: \"RuntimeReference\", field \"value\": there is no EngineObject \"Startd\""},
    {"Try.screen", "slice Try is PauseSlice\nQuit\n  Text  _mising",
     "Try.screen:3: \"PauseSlice\" has no field \"_mising\""},
    {"Try.screen", "slice Try is PauseSlice\nQuit  -> 600_Setings",
     "Try.screen:2: nothing called \"600_Setings\" can do \"Open\""},
    {"Try.screen", "slice Try\nQuit  like Leav\n\npart Leave\nText",
     "Try.screen:2: there is no part \"Leav\" (did you mean \"Leave\"?)"},
    {"Try.screen", "slice Try is PauseSlice {\"_a\": 1}\nQuit\nText  is Slice {\"_b\": \"#Qit\"}",
     "Try.screen:3: there is no line \"Qit\" (did you mean \"Quit\"?)"},
    {"Try.chunks", "sign a = Coin\nwith Tri Coin\n\nTry\n........\n........\n........",
     "Try.chunks:2: there is no chunk \"Tri\" (did you mean \"Try\"?)"},
    {"Try.screen", "slice Try\nQuit  like Leave {\"_vew\": 1}\n\npart Leave is PauseSlice\nText  -> Leav",
     "Try.screen:2: \"PauseSlice\" has no field \"_vew\""},
    {"Try.screen", "slice Try\nQuit  like Leave\n\npart Leave is PauseSlice\nText  -> HandleOnQuitButton",
     "Try.screen:5: nothing above can do \"HandleOnQuitButton\" (did you mean \"HandleOnQuitButtonClicked\"?)"},
};

/// The game finds them in what was made of the recipe; whoever wrote it wants to know his own line.
TEST(Origins, LeadFromWhatTheGameMissesToTheLineThatSomebodyWrote) {
    for (const auto& [name, text, told] : mistakes) {
        const TestFolders folders;
        const std::filesystem::path file = name, folder = folders.Persistent();
        // Stands outside `Try`, so an exception from here would end the test instead of being
        // collected.
        const Recipe recipe = Recipe::FromText(text, file);
        const Shapes shapes;
        Mistakes found;  // some are seen already there
        found.Try([&] {
            if (file.extension() == ".json") {
                // JSON goes into the folder as it is, which leaves its mistakes to the loading.
                WriteFile(folder / file, text);
            } else if (file.extension() == ".channels") {
                WriteChannels(recipe, folder);
            } else if (file.extension() == ".chunks") {
                // This writer takes a path instead of a recipe, so the text must be a file first.
                folders.PutApplicationData(name, text);
                WriteChunks(folders.ApplicationData() + "/" + name, folder);
            } else if (file.extension() == ".machine") {
                StateTable(recipe).Write(folder);
            } else {
                Screens screens(shapes);
                screens.Read(recipe);
                // Written by name, so each row for a screen has to define a slice called Try.
                screens.Write("Try", folder);
            }
        });
        const Engine::World world;
        std::vector<std::string> errors{found.Lines()};
        // Has to be there before `Load`, whose messages it adds to those of the writer.
        const auto reading = Engine::ReadLog([&](const Engine::LogLine& line) { errors.emplace_back(line.text); });
        Engine::ContentStore::Current().Load(folder);
        EXPECT_THAT(errors, testing::Contains(testing::HasSubstr(told))) << text;
    }
}

}  // namespace
}  // namespace Workshop
