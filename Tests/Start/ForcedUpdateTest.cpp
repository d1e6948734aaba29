/*
 * Runs the update check against a manifest in each of three lifecycles and checks that the retired
 * one alone holds up the start, behind a screen the player can't leave.
 */
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Start/CheckAppUpdateBootstrapItemAsync.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {

TEST(ForcedUpdate, StopsTheStartOfAVersionThatWasGivenUp) {
    ScreenGame game;
    game.OpenMenu();
    using enum Tolvar::ManifestLifecycle;
    // The retired case comes last, because its screen stays and the checks after the loop look at
    // it.
    for (const auto& [lifecycle, isGivenUp] : {std::pair{production, false}, {deprecated, false}, {retired, true}}) {
        auto manifest = std::make_shared<Tolvar::ClientManifest>(*TolvarHelperAsync::Instance().Manifest);
        manifest->Lifecycle = lifecycle;
        TolvarHelperAsync::Instance().Manifest = manifest;
        const Engine::Task<void> check = game.FindData<CheckAppUpdateBootstrapItemAsync>()->Refresh();
        game.Settle();
        EXPECT_EQ(check.IsDone(), !isGivenUp);
        EXPECT_EQ(game.View() == "613_ForcedUpdate", isGivenUp);
    }
    EXPECT_FALSE(game.Find("Panel/Later")) << "there is no way around it";
    game.Back();
    EXPECT_EQ(game.View(), "613_ForcedUpdate");
}

}  // namespace QARVO::Dunrail
