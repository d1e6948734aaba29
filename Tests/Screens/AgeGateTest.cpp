#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {

using Meta::ConsentStatus;

/// What the player answers, by touch and by keys.
TEST(AgeGate, AsksOnlyWhoIsOldEnoughForHisConsent) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    auto& answers = Meta::ProfileManager::Current()->DataConsent;
    Meta::GameDataManager::Instance().AgeGroups()->DataConsentAge.DefaultAge = 16;
    const auto begin = [&](int age, bool isByKey) {
        answers.Consent = ConsentStatus::Default;
        answers.Age = 0;
        game.FindData<ViewConfig>("015_AgeGate")->NavigateToHere();
        game.Settle();
        EXPECT_EQ(game.Text("Age/Years"), "_ _");
        for (int year = 0; year < age; ++year) {
            game.Press(Engine::Key::Right);
            game.Frame();
        }
        EXPECT_EQ(game.Text("Age/Years"), std::to_string(age));
        isByKey ? game.Press(Engine::Key::Enter) : game.Tap("Age/Next");  // the arrows have led to no other button
        game.Run(0.2f);
    };

    begin(15, false);
    EXPECT_EQ(answers.Consent, ConsentStatus::NotAsked);
    EXPECT_EQ(answers.Age, 15);
    EXPECT_NE(game.View(), "015_AgeGate");

    begin(16, true);
    game.Frame();  // the device might ask something of its own first
    game.Tap("Notice/Ok");
    game.Tap("Consent/Yes");
    EXPECT_EQ(answers.Consent, ConsentStatus::Given);
    EXPECT_NE(game.View(), "015_AgeGate");
}

}  // namespace QARVO::Dunrail
