/*
 * Tests the mailbox against a back end that runs inside the test. The fixture fetches one letter
 * with a gift of 100 coins and opens it from the home screen, so each of its tests starts with the
 * letter on show. From there the tests claim the gift, make single requests fail, or exchange the
 * list of letters behind the screen's back, and then compare the coins, the unread count and what
 * is visible. The size of a letter's picture is a plain function and is tested without a fixture.
 */
#include "App/AppManagers.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Mail/MailboxSlice.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "UI/Navigation/ThinkingOverlay.h"

namespace QARVO::Dunrail {
namespace {

// A small picture grows by a whole number: 300 x 200 is tripled to 900 x 600, while 600 x 400
// keeps its size, as doubling would make it 1200 wide. One that is too large shrinks in
// proportion, so 2048 x 1024 is halved. A side of zero or less gives no size at all.
TEST(MailPicture, GrowsByWholeFactorsAndFitsTheScreen) {
    struct {
        int width, height;
        float shownWidth, shownHeight;
    } const cases[] = {{300, 200, 900, 600}, {600, 400, 600, 400}, {1024, 512, 1024, 512}, {2048, 1024, 1024, 512}};
    for (const auto& [width, height, shownWidth, shownHeight] : cases) {
        const auto size = MailPictureSize(width, height);
        ASSERT_TRUE(size);
        EXPECT_EQ(*size, (Engine::Vec2{shownWidth, shownHeight})) << width << " x " << height;
    }
    EXPECT_FALSE(MailPictureSize(0, 200));
    EXPECT_FALSE(MailPictureSize(200, -1));
}

/// At home, with the first letter of the back end: some coins.
class Mailbox : public testing::Test {
protected:
    // The members are built before this body runs, so the back end already answers when the letter
    // is fetched, and the coins are counted before a gift can change them.
    Mailbox() {
        game.OpenMenu();
        Fetch();
        EXPECT_EQ(game.Text("Mail/Unread/Disc/Count"), "1");
        game.Tap("Home/Letters/Mail");
    }
    void Fetch() {
        Letters().NeedsRefresh = true;
        Finish(Letters().FetchMail({}));
    }
    static Meta::MailBoxManager& Letters() { return Meta::AppManagers::MailBox(); }
    static int Coins() { return Meta::ProfileManager::Current()->Wallet.GetCurrency(Meta::CurrencyType::Coins); }

    ScreenGame game;
    ServedByBackEnd back;
    const int before = Coins();
};

/// The back key closes the screen while the gift is on its way.
TEST_F(Mailbox, GivesAndShowsTheGiftWithoutTheScreen) {
    EXPECT_EQ(game.Text("Panel/Head"), "Welcome");
    game.Run(Glance::Seconds);
    // Claims directly, without a tap that might let time pass, so that the key on the next line
    // comes while the request is still open.
    Engine::FindInScenes<MailboxSlice>()->HandleClaimClick();
    game.Game::Press(Engine::Key::Escape);  // at once
    game.Run(1.5f);

    EXPECT_FALSE(ThinkingOverlay::IsShowing());
    EXPECT_EQ(Coins(), before + 100);
    EXPECT_EQ(Letters().UnreadCount(), 0);
    EXPECT_TRUE(game.Find("Reward/Ok"));
}

TEST_F(Mailbox, LosesNoGiftAndGivesNoneTwice) {
    // The fault hits one request: the second claim below goes through without its being removed.
    back.faults.Add("/v1.0/mail/claim", {.instead = Engine::HttpResponse{500}});
    game.Tap("Buttons/Claim");
    game.Run(0.5f);
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(game.View(), "350_Mailbox") << "it stays until its gift can be taken";

    // Now the claim succeeds but marking the letter as read fails. The letter stays unread, yet it
    // has lost its attachment, so the coins can't be claimed again.
    back.faults.Add("/v1.0/mail/read", {.instead = Engine::HttpResponse{500}});
    game.Tap("Buttons/Claim");
    game.Run(0.5f);
    EXPECT_EQ(Coins(), before + 100);
    ASSERT_EQ(Letters().UnreadCount(), 1) << "nobody could tell the back end";
    EXPECT_FALSE(Letters().Mailbox[0]->HasAttachments());
    game.errors.Take();
}

TEST_F(Mailbox, OffersNoLetterThatWasReadOnAnotherDevice) {
    game.Back();
    // A copy of the list from before the letter was read. Putting it back below makes the game
    // look like a device that still believes in the letter, until the merged profile makes it ask
    // again.
    const auto letters = Letters().Mailbox;
    Finish(Letters().MarkRead(letters[0]));
    Letters().Mailbox = letters;  // this one hasn't heard of it
    Letters().OnMailUpdated();
    ASSERT_TRUE(game.Find("Letters/Mail"));
    Meta::AppManagers::Profiles().NotifyProfileMerged();
    game.Run(0.5f);
    EXPECT_FALSE(game.Find("Letters/Mail"));
}

// The merge renews the list while the letter is open, so the screen may hold another object than
// the list does. Claiming must still take the letter out of the unread ones.
TEST_F(Mailbox, TakesAwayALetterThatCameAnewWhileItWasRead) {
    Meta::AppManagers::Profiles().NotifyProfileMerged();
    game.Run(0.5f);
    game.Tap("Buttons/Claim");
    game.Run(0.5f);
    EXPECT_EQ(Coins(), before + 100);
    EXPECT_EQ(Letters().UnreadCount(), 0);
}

TEST_F(Mailbox, ShowsTheWordsTogetherWithAPicture) {
    // Works on a copy, so that the letter that was fetched keeps its own pictures.
    const auto letter = std::make_shared<Meta::Mail>(*Letters().Mailbox.front());
    for (const auto& [width, height] : {std::pair(300, 200), std::pair(512, 512), std::pair(500, 1000)}) {
        letter->ImageReferences = {{"http://pictures.test/Lantern.png", width, height}};
        // The screen is left and entered again for each size, so that it builds the letter anew
        // from the changed list.
        game.Back();
        Letters().Mailbox = {letter};
        game.Tap("Home/Letters/Mail");

        const Engine::Transform& window = game.Find("Panel/Body")->GetTransform();
        const Engine::Transform& words =
            game.Find("Panel/Body")->Find<Engine::TextLabel>(Engine::Scope::ActiveTree)->GetTransform();
        const Engine::Vec2 middle = words.Rectangle()->OwnRect().Center();
        // Brings the middle of the text into the coordinates of the window around it. It must lie
        // more than 100 units above the lower edge, or a tall picture has pushed the words out of
        // sight.
        const Engine::Vec3 seen = window.ToLocal(words.ToWorld({middle.x, middle.y, 0.0f}));
        EXPECT_GT(seen.y, window.Rectangle()->OwnRect().min.y + 100.0f) << width << " x " << height;
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
