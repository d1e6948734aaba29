/*
 * Plays runs in a whole ScreenGame and reads the screen back by path: whether the debug label
 * names the chunk, and how pickup messages share their place. Time passes only through Run and
 * Settle, so these must come between a cause and its check.
 */
#include "Engine/Platform/Preferences.h"
#include "Engine/Screen.h"
#include "Foundation/Events/EventChannel.h"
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
    // Without the two environment files the label stays hidden, though nobody turned it off; the
    // same call succeeds once they are written.
    EXPECT_FALSE(isNamed(true)) << "players see it";
    const TestFolders folders;
    folders.PutApplicationData("environments/environment_build", R"({"clientEnvironment": "ours"})");
    folders.PutApplicationData("environments/environment_client", R"({"id": "ours", "showDebugLabels": true})");
    EXPECT_TRUE(isNamed(true));
    EXPECT_FALSE(isNamed(false));
}

TEST(GameScreen, SaysOneThingAtATime) {
    ScreenGame game;
    Engine::Screen::SetSize({450, 975});
    game.StartRun();
    game.Settle();
    const auto gift = game.Find("Game/Surprise")->Find<Engine::TextLabel>();
    game.Channel("MysteryPowerupPickedUp")->Raise();
    game.Run(0.1f);
    EXPECT_EQ(gift->GetColor().a, 1.0f);
    game.Channel("PogostickPickedUp")->Raise();
    game.Run(0.1f);
    EXPECT_EQ(gift->GetColor().a, 0.0f) << "both stand in the same place";
    // Neither message may begin below the upper edge of Place, so they can't overlap it
    // vertically.
    const float place = Engine::PixelsOf(game.Find("Game/Place")->GetTransform())->max.y;
    EXPECT_GE(Engine::PixelsOf(gift->GetTransform())->min.y, place);
    EXPECT_GE(Engine::PixelsOf(game.Find("Game/Pogostick")->GetTransform())->min.y, place);
}

}  // namespace QARVO::Dunrail
