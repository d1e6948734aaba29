/*
 * Checks the texts a player reads: time spans, an expiring timer, banners that take turns, fading
 * text and grouped numbers. The fixture loads the shipped content and the English texts, so the
 * expected words come from there. Parts are made in code or copied from a shipped template, fed
 * with input, and read back through their labels after the world has run for a while.
 */
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppTime.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Platform/Culture.h"
#include "Engine/Ui/TextLabel.h"
#include "Tests/Finish.h"
#include "Tests/OnScreen.h"
#include "Tests/TestFolders.h"
#include "UI/Banners/DropdownPanel.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Controls/FadingText.h"
#include "UI/Line.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {
namespace {

using Engine::TimeSpan;

/// The shipped content, in English.
struct Readouts : private TestFolders, public testing::Test {
    // The folders are a base class and so exist before the world, and the world exists before the
    // localization manager is asked for.
    TestWorld world;
    Meta::LocalizationManager& texts = Meta::AppManagers::Localization();

    Readouts() {
        Engine::ContentStore::Current().Load(Engine::ContentStore::ShippedFolder());
        Finish(texts.Load(Engine::Culture::English()));
    }
    template <class T>
    T& Make(TestWorld::Fields fields) {
        auto& object = Engine::CreateObject("Part");
        // Inactive until its fields are filled, so that activation finds the references in place.
        object.SetActive(false);
        object.AddComponent<Engine::RectTransform>();
        T& made = object.AddComponent<T>();
        TestWorld::Fill(made, fields);
        object.SetActive(true);
        return made;
    }
};

TEST_F(Readouts, TimesAreWrittenAnewOnlyWhenTheyReadDifferently) {
    using enum UIHelper::TimeFormatPrecision;
    const auto span = [](int days, int hours, int minutes, int seconds) {
        return TimeSpan::Days(days) + TimeSpan::Hours(hours) + TimeSpan::Minutes(minutes) + TimeSpan::Seconds(seconds);
    };
    // The precision counts two digits for each unit, so FourDigits means two units. The larger
    // bound limits how many are written, the smaller how many must be, even when zero: 45 minutes
    // read "0 h 45 min" with four, while 3 hours read "3 h" when two are enough. What is left over
    // is cut off, not rounded.
    const struct {
        TimeSpan time;
        UIHelper::TimeFormatPrecision most, least;
        const char* text;
    } cases[] = {{span(2, 3, 4, 0), FourDigits, FourDigits, "2 d 3 h"},
                 {span(0, 0, 45, 30), FourDigits, FourDigits, "0 h 45 min"},
                 {span(0, 5, 0, 0), TwoDigits, TwoDigits, "5 h"},
                 {span(0, 3, 0, 0), EightDigits, TwoDigits, "3 h"},
                 {span(2, 3, 4, 0), SixDigits, TwoDigits, "2 d 3 h 4 min"},
                 {-span(0, 0, 5, 30), FourDigits, FourDigits, "0 h -5 min"}};
    // NoTime as the earlier time means nothing was written yet, so a text is due in every case.
    for (const auto& each : cases)
        EXPECT_EQ(UIHelper::TryFormatTime(UIHelper::NoTime, each.time, each.most, each.least), each.text);

    // Five seconds apart, both read "2 h 10 min", so nothing is written. One second before 2:10
    // reads "2 h 9 min", so the next line does get a text.
    EXPECT_FALSE(UIHelper::TryFormatTimeFourDigits(span(0, 2, 10, 5), span(0, 2, 10, 0)));
    EXPECT_TRUE(UIHelper::TryFormatTimeFourDigits(span(0, 2, 10, 5), span(0, 2, 9, 59)));
    // Half of 255 is 127.5, rounded up to 128, which is 80 in hexadecimal.
    EXPECT_EQ(UIHelper::ColorText("a", {1.0f, 0.5f, 0.0f, 1.0f}), "<color=#FF8000FF>a</color>");
}

TEST_F(Readouts, ATimerExpiresOnceInItsLastSecond) {
    auto& label = Make<Engine::TextLabel>({});
    auto& localized = label.Object().AddComponent<RichTextLocalized>();
    TestWorld::Fill(localized, {{"_textField", Engine::Ref(label)}});
    auto& timer = Make<UITimeUpdater>({{"_timerText", Engine::Ref<BaseLocalized>(localized)}});
    int expired = 0;
    timer.OnTimeExpired.Add({&timer, [&] { ++expired; }});
    const Engine::DateTime now = AppCore::ClientTime();
    // 2.49 hours are 2 hours and 29.4 minutes, of which the label shows the whole minutes.
    timer.Init(now + TimeSpan::Hours(2.49), false, "", true);
    world.Step(0.01f);
    EXPECT_EQ(label.Text(), "2 h 29 min");
    timer.Init(now + TimeSpan::Seconds(0.5), false, "", true);
    world.Step(0.01f);
    // A second step past the expiry, to show that the event is not raised again.
    world.Step(0.01f);
    EXPECT_EQ(expired, 1);
    // The expired timer leaves the earlier text in the label.
    EXPECT_EQ(label.Text(), "2 h 29 min");
}

TEST_F(Readouts, BannersWaitForEachOther) {
    auto& panel = *Engine::ContentStore::Current().FindTemplate("Banners")->Find<DropdownPanel>();
    DropdownPanel& banners = Engine::Copy(panel);
    // Searches active objects only, so a banner that is hidden reads as empty.
    const auto shown = [&](const char* name) -> std::string {
        for (const auto& label : banners.Object().FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree))
            if (label->Name() == name)
                return std::string(label->Text());
        return "";
    };
    // Banners are not allowed yet, so this one is dropped and not kept for later.
    banners.HandleGenericDropdown("lost");
    world.FindData<Common::EventChannelBool>("DropdownsAllowed")->Raise(true);
    banners.HandleGenericDropdown("first");
    world.FindData<Common::EventChannelString>("ShortNotice")->Raise("second");
    world.Step(0.01f);
    EXPECT_EQ(shown("Text"), "first");
    // A short banner stands for more than 2 seconds and has made way after 3.
    world.Run(2.0f);
    EXPECT_EQ(shown("Text"), "first");
    world.Run(1.0f);
    EXPECT_EQ(shown("Text"), "second");
    world.Run(3.0f);
    EXPECT_EQ(shown("Text"), "");

    const UserWarning warning{"No connection", "Try again later.", ""};
    banners.HandleUserWarning(warning);
    world.Run(0.1f);
    EXPECT_EQ(shown("Header"), "No connection");
    banners.HandleUserWarning(warning);  // it is being read
    banners.HandleUserWarning({"Another", "", ""});
    world.Run(6.0f);
    EXPECT_EQ(shown("Header"), "No connection") << "it has more words than others, and may come only once";
    // Had the repeated warning been queued, it would still be showing now.
    world.Run(1.0f);
    EXPECT_EQ(shown("Header"), "Another");
}

TEST_F(Readouts, ATextFadesFromItsLastShowing) {
    auto& label = Make<Engine::TextLabel>({});
    auto& fading = Make<FadingText>({{"_label", Engine::Ref(label)}});
    int first = 0, second = 0;
    fading.ShowText("a", 1.0f, 0.5f, [&] { ++first; });
    // One second of standing and 0.2 of the 0.5 seconds of fading, so the text is already paler.
    world.Run(1.2f);
    EXPECT_LT(label.GetColor().a, 0.9f);
    fading.ShowText("b", 1.0f, 0.5f, [&] { ++second; });
    EXPECT_EQ(label.GetColor().a, 1.0f);
    world.Run(1.6f);
    EXPECT_EQ(label.GetColor().a, 0.0f);
    // The second text replaced the first before it had faded, so the first callback is never made.
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
}

TEST(Lines, GroupLargeNumbersAsTheLanguageDoes) {
    // Three digits get no separator and seven get two. The no-break space takes two bytes in
    // UTF-8, so a separator may be longer than one char.
    for (const auto& [number, separator, text] : {std::tuple(0u, ",", "0"),
                                                  {999u, ",", "999"},
                                                  {19044u, ".", "19.044"},
                                                  {1234567u, "\u00a0", "1\u00a0234\u00a0567"}})
        EXPECT_EQ(std::string_view(Line(Grouped{number, separator})), text);
}

}  // namespace
}  // namespace QARVO::Dunrail
