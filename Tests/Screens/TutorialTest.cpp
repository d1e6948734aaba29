#include "Foundation/Events/EventChannel.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {

TEST(Tutorial, PraisesForTheFirstBoardOnly) {
    ScreenGame game(Game::Player::Newcomer);
    game.StartRun();
    game.Settle();
    ASSERT_EQ(game.View(), "201_Tutorial");
    const auto words = game.Find("Words")->Find<Engine::TextLabel>();
    const auto ride = [&] {
        game.FindData<Common::EventChannel>("HoverboardOn")->Raise();
        game.Run(0.2f);
        return words->GetColor().a;
    };
    EXPECT_EQ(ride(), 1.0f);
    EXPECT_EQ(words->Text(), "You can run!");
    game.Run(3.5f);
    EXPECT_EQ(ride(), 0.0f);
}

}  // namespace QARVO::Dunrail
