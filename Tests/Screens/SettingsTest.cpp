#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/LocalNotifications.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/Ui/ScrollView.h"
#include "Engine/Ui/TextInput.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "Meta/Collection/CharactersManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Settings/ChangeLanguageSlice.h"
#include "Screens/Settings/CustomerSupportUserInfo.h"
#include "Server/SignIn.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "UI/Navigation/ThinkingOverlay.h"

#include <gmock/gmock.h>

#include <cstring>

namespace QARVO::Dunrail {

// Keeps the calls instead of carrying them out. Links pile up in order, so a test can also show
// that none was opened, while a copied text replaces the one before.
struct RecordedServices final : Engine::SystemServices {
    void Open(const std::string& address) override { opened.push_back(address); }
    void CopyText(const std::string& text) override { copied = text; }
    std::vector<std::string> opened;
    std::string copied;
};

struct PhoneThatReminds final : Engine::LocalNotifications {
    bool AreSupported() const override { return true; }
    // Reads the flag when asked, so a test can let the phone refuse first and allow later without
    // a new object.
    Engine::Task<bool> AskPermission() override { co_return allows; }
    bool allows = false;
};

class SettingsScreen : public testing::Test {
protected:
    SettingsScreen() {
        Engine::SystemServices::SetCurrent(services);
        Engine::LocalNotifications::SetCurrent(phone);
        game.OpenMenu();
        game.Settle();
        game.Tap("Set");
        EXPECT_EQ(game.View(), "600_Settings");
    }
    ~SettingsScreen() override {
        Engine::SystemServices::SetCurrent(nullptr);
        Engine::LocalNotifications::SetCurrent(nullptr);
        Engine::HttpHosts::Forget();
    }

    std::shared_ptr<RecordedServices> services = std::make_shared<RecordedServices>();
    std::shared_ptr<PhoneThatReminds> phone = std::make_shared<PhoneThatReminds>();
    ScreenGame game;
};

TEST_F(SettingsScreen, SwitchesAreKeptAndSayHowTheyStand) {
    const Meta::SettingsModel& settings = Meta::ProfileManager::Current()->Settings;
    struct Case {
        const char *name, *on, *off;
        // A reference to the live setting, so reading it after the tap gives the new value. A copy
        // would still hold the one from before.
        const bool& isOn;
    };
    for (const auto& [name, on, off, isOn] :
         {Case{"Music", "On", "Off", settings.MusicEnabled}, Case{"Sound", "On", "Off", settings.SoundEnabled},
          Case{"Friends", "Yes", "No", settings.TopRunFriendsVisible}}) {
        const std::string state = std::string(name) + "/State";
        EXPECT_EQ(game.Text(state), on);
        game.Tap(name);
        EXPECT_FALSE(isOn) << name;
        EXPECT_EQ(game.Text(state), off);
    }
    EXPECT_TRUE(game.FindData<Common::BoolVariable>("MusicMuted")->Value());
    // Leaves and comes back, so the text must come from the kept setting and not from the row that
    // was just tapped.
    game.Back();
    game.Tap("Set");
    EXPECT_EQ(game.Text("Music/State"), "Off");
    game.Tap("Music");
    EXPECT_TRUE(settings.MusicEnabled);
}

TEST_F(SettingsScreen, RemindersStayOffWhenThePhoneRefuses) {
    const bool& areOn = Meta::ProfileManager::Current()->Settings.RemindersEnabled;
    game.Tap("Reminders");
    EXPECT_FALSE(areOn);
    // A refusal must not count as half a switch: if the first tap had left anything turned over,
    // the second would show it. Once the phone allows it, the same tap turns the reminders on.
    game.Tap("Reminders");
    EXPECT_FALSE(areOn);
    EXPECT_EQ(game.Text("Reminders/State"), "No");
    phone->allows = true;
    game.Tap("Reminders");
    EXPECT_TRUE(areOn);
    EXPECT_EQ(game.Text("Reminders/State"), "Yes");
}

TEST_F(SettingsScreen, OnlyWhoIsOldEnoughIsAskedForHisData) {
    struct Case {
        int age;
        Meta::ConsentStatus consent;
        bool mayGive, mayWithdraw;
    };
    using enum Meta::ConsentStatus;
    // Fixes the age limit so that the cases don't depend on the game data: 9 is below it, 30
    // above.
    Meta::GameDataManager::Instance().AgeGroups()->DataConsentAge.DefaultAge = 16;
    for (const auto& [age, consent, mayGive, mayWithdraw] :
         {Case{9, NotAsked, false, false}, {30, Refused, true, false}, {30, Given, false, true}}) {
        // The settings are already open, from the constructor or the pass before. They are left
        // before the profile changes and opened afterwards, so the rows are made from the new age
        // and consent.
        game.Back();
        Meta::ProfileManager::Current()->DataConsent.SetAge(age);
        Meta::ProfileManager::Current()->DataConsent.SetConsent(consent);
        game.Tap("Set");
        EXPECT_EQ(static_cast<bool>(game.Find("Rows/BetterAds")), mayGive) << age;
        EXPECT_EQ(static_cast<bool>(game.Find("Rows/Consent")), mayWithdraw) << age;
    }
}

/// Wherever he connects, and also when he did so before that brought somebody.
TEST(Connecting, BringsARunnerOnceToWhoMayHaveHim) {
    struct Case {
        const char* region;
        int age;
        bool isPromised;
    };
    for (const auto& [region, age, isPromised] : {Case{"us", 20, true}, {"de", 20, false}, {"us", 9, false}}) {
        // Each case gets its own back end and game, so a runner given in one can't be owned
        // already in the next. Only the first is promised one: the second fails by region, the
        // third by age.
        BackEndOfATest back;
        const Server::SignIn signIn{BackEndOfATest::Content()};
        ScreenGame game;
        game.OpenMenu();
        Engine::Preferences::SetInt("SignInExplained", 1);
        Meta::CharactersManager& runners = Meta::AppManagers::Characters();
        auto& answers = Meta::ProfileManager::Current()->DataConsent;
        answers.Region = region;
        answers.SetAge(age);
        game.Tap("Set");
        EXPECT_EQ(static_cast<bool>(game.Find("Facebook/Gift/Runner")), isPromised) << region << age;
        if (!isPromised)
            continue;
        game.Tap("Facebook/Join");
        // The answer takes an unknown number of frames, so this waits until the view changes, but
        // for 600 frames at most.
        for (int frame = 0; frame < 600 && game.View() == "600_Settings"; ++frame)
            game.Frame();
        EXPECT_EQ(game.View(), "502_Character");
        EXPECT_TRUE(runners.IsOwned(Meta::CharacterOutfitIdentifier("mellow")));
        // An empty name means that no gift is left, so signing in can't bring the runner a second
        // time.
        EXPECT_TRUE(runners.GiftForSigningIn().Character.empty());

        // There is a box for him each week, too.
        for (int taps = 0; game.View() != "600_Settings" && taps < 5; ++taps) {
            game.Press(Engine::Key::Enter);
            game.Run(1.0f);
        }
        game.Back();
        game.Tap("Nav/Shop");
        game.ScrollTo("FreeStuffSocialProviderEntry");
        game.Tap("FreeStuffSocialProviderEntry/Take");
        game.Run(0.5f);
        ASSERT_EQ(game.View(), "500_LootBox");
        // Enter opens the box and moves its contents on until the shop is back. The limit of eight
        // ends the loop if the view gets stuck.
        for (int taps = 0; game.View() != "400_Shop" && taps < 8; ++taps) {
            game.Press(Engine::Key::Enter);
            game.Run(1.0f);
        }
        EXPECT_EQ(Meta::ProfileManager::Current()->Wallet.GetLootBoxesOpened("mystery_box"), 1);
        EXPECT_FALSE(game.Find("FreeStuffSocialProviderEntry"));
    }
}

TEST(PromoCode, IsWrittenAtOnceAndAgainWhenNobodyKnowsIt) {
    BackEndOfATest back;
    ScreenGame game;
    game.OpenMenu();
    game.Tap("Set");
    game.Tap("Rows/Code");
    // Returns the whole text of the field and not just the typed letters. So the second call gives
    // NONE2, which shows that the field still takes letters after the error and has kept the old
    // ones.
    const auto write = [&](const char* letters) {
        game.Part<Engine::Input>().Type(letters);
        game.Frame();
        return game.Find("PromoCode/Panel/Input")->Find<Engine::TextInput>()->Text();
    };
    // Enter on an empty field must neither send anything that gets in the way nor take the field
    // out of use; the letters that follow still have to arrive.
    game.Press(Engine::Key::Enter);
    game.Run(0.1f);
    EXPECT_EQ(write("NONE"), "NONE") << "Enter was pressed too early";
    game.Press(Engine::Key::Enter);
    for (int frame = 0; frame < 600 && !game.Find("Panel/Error"); ++frame)
        game.Frame();
    EXPECT_EQ(game.Text("Panel/Error"), "We don't know this code.");
    EXPECT_EQ(write("2"), "NONE2");
}

TEST_F(SettingsScreen, AnotherLanguageComesAfterAQuestion) {
    game.Tap("Rows/Language");
    const auto list = game.Find("Languages")->Find<ChangeLanguageSlice>();
    // Answers the question and returns the kept language code together with the name on the page,
    // so one comparison covers both. The wait for the overlay matters after Yes, when the new
    // language is loaded.
    const auto choose = [&](const char* language, const char* answer) {
        list->HandleOnSelectLanguage(language);
        game.Settle();
        EXPECT_EQ(game.View(), "602_Confirm");
        game.Tap(answer);
        for (int frame = 0; frame < 5000 && ThinkingOverlay::IsShowing(); ++frame)
            game.Frame();
        EXPECT_EQ(game.View(), "601_Languages");
        return LocalizationPrefs::Language().name + " " + game.Text("Languages/Current");
    };
    EXPECT_EQ(choose("pt-BR", "No"), "en English");
    EXPECT_EQ(choose("de", "Yes"), "de Deutsch");
    // Choosing the language in use must not ask, so the view stays on the list instead of going to
    // the confirmation.
    list->HandleOnSelectLanguage("de");  // it is spoken already
    game.Settle();
    EXPECT_EQ(game.View(), "601_Languages");
    game.Back();
    EXPECT_EQ(game.Text("Language/State"), "Deutsch");
    EXPECT_NE(game.Text("Storage/State").find(','), std::string::npos) << "4,88 GB";

    Engine::OpenLink("https://dunrail.invalid/terms");
    // ASSERT, because the next line reads the first entry. The link was turned into a local file,
    // whose path is what remains without the scheme, and the page must be the German one.
    ASSERT_EQ(services->opened.size(), 1u);
    EXPECT_THAT(Engine::Files::ReadText(services->opened[0].substr(std::strlen("file://"))),
                testing::HasSubstr("lang=\"de\""));
}

TEST_F(SettingsScreen, APageOpensOnlyOnlineAndForThoseWhoWantToLeave) {
    game.Tap("Help");
    // Offline the question has a single button that closes it. The one that leads out of the game
    // appears only when the network can be reached.
    EXPECT_FALSE(game.Find("No")) << "offline there is nothing to choose";
    game.Tap("Yes");
    EXPECT_EQ(game.View(), "600_Settings");

    // The host answers 404, which is enough: any answer shows that the network is there. The state
    // is then refreshed by hand, so the next tap already sees it.
    Engine::HttpHosts::Lead("backend.test",
                            [](const Engine::HttpRequest&) { return Engine::HttpResponse{404, "", {}}; });
    Finish(AppCore::Network().UpdateNetworkReachability());
    game.Tap("Help");
    game.Tap("Yes");  // stay
    game.Tap("Help");
    game.Back();
    EXPECT_EQ(game.View(), "600_Settings") << "the back key stays, too";
    // Both ways of staying have been tried by now, so an empty list shows that neither opened the
    // page. Only No, the wish to leave, does.
    EXPECT_TRUE(services->opened.empty());
    game.Tap("Help");
    game.Tap("No");
    ASSERT_EQ(services->opened.size(), 1u);
}

TEST_F(SettingsScreen, TheReportTellsWhatHelpersAsk) {
    // A zone with half an hour in its offset and no summer time: the minutes must appear in the
    // report, and the expected line holds on whatever day the test runs.
    const Engine::ChosenClock clock(Engine::DateTime::UtcNow(), "Asia/Kolkata");
    game.Find("Rows")->Find<Engine::ScrollView>()->SetNormalizedPosition({0.0f, 0.0f});
    game.Settle();
    game.Tap("Report");
    // The tap has built the report once and the comparison builds it again, so indentation left
    // over from the first would show as a difference.
    const std::string& report = services->copied;
    EXPECT_EQ(report, CustomerSupportUserInfo::Build()) << "the second one is indented like the first";
    // The tabs belong to the expected text, so these lines check the nesting of the sections as
    // well as their words. On failure the whole report is printed.
    for (const char* line :
         {"System Information\n\tEngine Version: ", "\tDevice TimeZone: IST, GMT +5:30\n",
          "\t\tCharacters\n\t\t\tSelected: torvin", "\t\t\t\tOwned Upgrades: 0\n\t\t\t\tNo Upgrades Information\n",
          "\tWallet\n\t\tCoins::", "\tSeason Hunt\n\t\tTimeSlot: "})
        EXPECT_NE(report.find(line), std::string::npos) << line << "\nis missing in\n" << report;
    game.Tap("Rows/Version");
    EXPECT_TRUE(game.Text("Version/State").starts_with(Meta::GameDataManager::Instance().GamedataHash() + " ("));
}

}  // namespace QARVO::Dunrail
