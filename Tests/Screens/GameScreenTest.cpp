#include "Engine/Platform/Preferences.h"
#include "Tests/Screens.h"
#include "Tests/TestFolders.h"

namespace QARVO::Dunrail {

TEST(GameScreen, NamesTheChunkOnlyToDevelopersWhoWantIt) {
    const auto isNamed = [](bool isWanted) {
        ScreenGame game;
        if (!isWanted)
            Engine::Preferences::SetInt("showChunkInfo", 0);
        game.StartRun();
        game.Run(0.6f);
        return game.Text("Debug/Chunk").starts_with("Chunk: ");
    };
    EXPECT_FALSE(isNamed(true)) << "players see it";
    const TestFolders folders;
    folders.PutApplicationData("environments/environment_build", R"({"clientEnvironment": "ours"})");
    folders.PutApplicationData("environments/environment_client", R"({"id": "ours", "showDebugLabels": true})");
    EXPECT_TRUE(isNamed(true));
    EXPECT_FALSE(isNamed(false));
}

}  // namespace QARVO::Dunrail
