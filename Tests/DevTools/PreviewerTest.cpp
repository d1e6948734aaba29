/*
 * Runs the animation previewer inside a whole game and works its five lists as a user would:
 * choose, apply, let the game run, then look at the player or at the selection. A choice changes
 * the other lists at once, but the animation only after HandleApplySelection. The last test needs
 * no lists and checks how views of the camera are kept under names.
 */
#include "DevTools/Previewer/CameraPresets.h"
#include "DevTools/Previewer/Catalogue.h"
#include "DevTools/Previewer/ChoiceList.h"
#include "DevTools/Previewer/Player.h"
#include "DevTools/Previewer/Selector.h"
#include "DevTools/ToolsPanel.h"
#include "Engine/Rendering/Camera.h"
#include "Tests/Game.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

/// The previewer over the whole game, with the art of the game.
struct Previewer : testing::Test {
    // The link to the art is laid before the previewer opens, and the game runs a moment before
    // the objects of the previewer are looked for.
    Previewer() {
        std::filesystem::create_directory_symlink(Engine::ContentStore::ShippedFolder() / "Art",
                                                  Engine::Folders::ApplicationData() + "/Art");
        DevTools::ShowAnimations();
        game.Run(0.1f);
        selector = Engine::FindInScenes<AnimPreviewerSelector>();
        player = Engine::FindInScenes<AnimPreviewerPlayer>();
        const auto lists = selector->Object().FindAll<ChoiceList>(Engine::Scope::WholeTree);
        // Only their order in the tree tells the lists apart. A sixth one would make at(i) throw,
        // and a new one in between would shift the rest.
        for (std::size_t i = 0; i < lists.size(); ++i)
            *std::array{&runners, &outfits, &moves, &boards, &upgrades}.at(i) = lists[i];
    }
    // A list is set by number, so the text is looked up first. A missing option fails the test but
    // only leaves this function: the test itself goes on.
    static void Choose(const Engine::Ref<ChoiceList>& list, const std::string& option) {
        ASSERT_GE(list->IndexOf(option), 0) << "there is no " << option;
        list->SetValue(list->IndexOf(option));
    }

    Game game;
    Engine::Ref<ChoiceList> runners, outfits, moves, boards, upgrades;
    Engine::Ref<AnimPreviewerSelector> selector;
    Engine::Ref<AnimPreviewerPlayer> player;
};

TEST_F(Previewer, PlaysWhatIsChosenAndHoldsAnyFrame) {
    EXPECT_EQ(runners->Options().front(), "Select a character");
    EXPECT_THAT(runners->Options(), testing::IsSupersetOf({"fennel", "torvin"}));
    const int framesAtFirst = player->GetTotalFrames();
    EXPECT_GT(framesAtFirst, 0) << "he breathes";
    Choose(moves, "Run");
    EXPECT_EQ(player->GetTotalFrames(), framesAtFirst) << "not before it is applied";
    selector->HandleApplySelection();
    game.Run(0.1f);
    EXPECT_NE(player->GetTotalFrames(), framesAtFirst);
    EXPECT_GT(player->GetCurrentFrame(), 0);

    player->SetAnimationToFrame(4);
    game.Run(0.5f);
    EXPECT_EQ(player->GetCurrentFrame(), 4);
    // Frame 4 of 20 in an animation of one second stands at 0.2 seconds.
    EXPECT_NEAR(player->GetCurrentTime(), player->GetTotalTime() * 4.0f / static_cast<float>(player->GetTotalFrames()),
                0.001f);
    player->PlayCharacterAnimation();
    game.Run(0.1f);
    EXPECT_GT(player->GetCurrentFrame(), 4);
}

TEST_F(Previewer, ABoardTakesThePlaceOfAMovement) {
    Choose(moves, "Run");
    Choose(boards, "trolley");
    // Entry 0 is the line that asks for a choice, so the board has taken back the movement.
    EXPECT_EQ(moves->Value(), 0);
    EXPECT_THAT(upgrades->Options(),
                testing::ElementsAre("Select a board upgrade", "bell", "rockets", "sail", "springs"));
    selector->HandleApplySelection();
    EXPECT_EQ(AnimPreviewerSelection::Default()->BoardID, "trolley");
    EXPECT_EQ(AnimPreviewerSelection::Default()->Animation, "");
    game.Run(0.5f);

    Choose(runners, "pim");
    EXPECT_THAT(outfits->Options(), testing::ElementsAre("Select an outfit", "copper", "default"));
    boards->SetValue(0);
    EXPECT_THAT(upgrades->Options(), testing::ElementsAre("NO UPGRADES FOR SELECTED BOARD"));
}

TEST_F(Previewer, AnotherRunnerWearsWhatTheListShows) {
    // Pim has no outfit of this name, so the list has to settle on something else, and the
    // selection must follow it.
    Choose(outfits, "rain");
    Choose(runners, "pim");
    selector->HandleApplySelection();
    EXPECT_EQ(AnimPreviewerSelection::Default()->OutfitID, outfits->Options().at(outfits->Value()));
}

TEST_F(Previewer, RemembersViewsByTheirNames) {
    Engine::Camera& camera = Engine::CreateObject("Eye").AddComponent<Engine::Camera>();
    camera.GetTransform().SetPosition({1.0f, 2.0f, 3.0f});
    camera.SetFieldOfView(42.0f);
    const auto settings = AnimationPreviewerSettings::Fetch();
    EXPECT_TRUE(settings->AddCameraPreset("left", camera));
    EXPECT_FALSE(settings->AddCameraPreset("left", camera));
    EXPECT_FALSE(settings->AddCameraPreset("", camera));
    settings->Store();

    // Moves the camera away first, so that only the stored view can bring it back.
    camera.GetTransform().SetPosition({});
    camera.SetFieldOfView(60.0f);
    const auto later = AnimationPreviewerSettings::Fetch();
    ASSERT_NE(later->GetCameraPreset("left"), nullptr);
    later->GetCameraPreset("left")->ApplySettings(camera);
    EXPECT_EQ(camera.GetTransform().Position(), Engine::Vec3(1.0f, 2.0f, 3.0f));
    EXPECT_EQ(camera.FieldOfView(), 42.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
