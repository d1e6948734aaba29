/*
 * Tests the badges that count news below a dotted path, from the notification manager through to
 * the label on the screen. News is added by hand or gathered by the manager; it goes away when the
 * badge is cleared, when the player visits the screen, or when he gets what was offered. The
 * notifications lie in the current profile, so tests empty that list where they need a known
 * start.
 */
#include "App/AppManagers.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/DateTime.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Tests/Meta/Days.h"
#include "Tests/Screens.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

using Meta::UINotificationType;

TEST(Badges, CountWhatIsNewBelowTheirPath) {
    ScreenGame game;
    game.OpenMenu();
    auto& badge = Engine::Copy(*Engine::LoadResource<Engine::SceneObject>("ScreenBadge"));
    const auto node = badge.Find<BreadcrumbNotificationNode>();
    // Searches active objects only, so a badge that has switched its label off reads as "hidden"
    // and not as "0".
    const auto number = [&] {
        const auto label = badge.Find<Engine::TextLabel>(Engine::Scope::ActiveTree);
        return label ? std::string(label->Text()) : "hidden";
    };
    node->SetPath("test.runners");
    node->CheckForNotifications();
    EXPECT_EQ(number(), "hidden");

    auto& news = Meta::AppManagers::InGameNotifications();
    news.AddOrUpdateNotification("test.runners.lia", UINotificationType::Generic, {}, true);
    // Begins with the same letters as the path but is no child of it, since no dot follows
    // "runners". The count has to stay at 1.
    news.AddOrUpdateNotification("test.runnersup", UINotificationType::Generic, {}, true);
    EXPECT_EQ(number(), "1");
    news.AddOrUpdateNotification("test.runners.pim", UINotificationType::Gift, {}, false);
    EXPECT_EQ(number(), "2");
    node->ClearNotification();
    EXPECT_EQ(number(), "1") << "a gift stays until it is taken";
}

TEST(Badges, GoOutOneByOneAsThePlayerLooks) {
    ScreenGame game;
    game.OpenMenu();
    // Throws out what the start of the game has gathered, so that only the two runners below are
    // counted.
    Meta::ProfileManager::Current()->InGameNotifications.CurrentNotifications.clear();
    auto& news = Meta::AppManagers::InGameNotifications();
    for (const char* const runner : {"me.characters.fennel", "me.characters.rollo"})
        news.AddOrUpdateNotification(runner, UINotificationType::Generic, {}, true);
    // Each visit to the screen uses up one piece of news, not all at once: two before, then one,
    // then none.
    for (const std::size_t left : {1u, 0u}) {
        game.Tap("Nav/Me");
        game.Run(1.0f);
        game.Back();
        EXPECT_EQ(news.GetNotifications("me.characters", false).size(), left);
    }
}

TEST(Badges, GoOutWhenThePlayerHasWhatTheyOffer) {
    // Comes before the game, which therefore starts on a day when the event is on.
    const Engine::ChosenClock day{Meta::DayOf("newBoards", *Engine::DateTime::From(2030, 12, 15))};
    ScreenGame game;
    game.OpenMenu();
    const auto offers = [](const std::string& path) {
        auto news = Meta::AppManagers::InGameNotifications().GetNotifications(path, false);
        std::erase_if(news, [](const auto& each) { return each->Type != UINotificationType::LimitedTimeOffer; });
        return news;
    };
    for (const std::string category : {"me.characters", "me.boards"}) {
        const auto present = offers(category);
        // Without any offer the loop below would do nothing and the test would pass without having
        // tested anything.
        ASSERT_FALSE(present.empty()) << category;
        for (const auto& offer : present) {
            // What is left of the path below the category is the identifier of the runner or
            // board.
            const std::string id = Meta::InGameNotificationsHelper::GetRelativePath(offer->Path, category);
            if (category == "me.boards")
                Meta::AppManagers::Boards().AddBoardOrUpgrade(Meta::BoardUpgradeIdentifier::FromID(id), {});
            else
                Meta::AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier::FromID(id), {});
        }
        EXPECT_TRUE(offers(category).empty()) << category;
        // Emptying the list and gathering again shows that owned things are not offered anew,
        // which is more than that their old offers were removed.
        Meta::ProfileManager::Current()->InGameNotifications.CurrentNotifications.clear();
        Meta::AppManagers::InGameNotifications().GatherNotifications();  // as on each new day
        EXPECT_TRUE(offers(category).empty()) << category;
    }
}

}  // namespace QARVO::Dunrail
