/*
 * Checks the parts of the app that depend on the device and on the back end: language, free space,
 * reachability, server time and links. Each test first sets the process-wide device, host or
 * services and then asks the code under test. The Online tests share a fixture whose back end
 * answers with the status that the test chose last, and which notes each change of availability
 * that is announced.
 */
#include "App/AppCore.h"
#include "App/AppLanguage.h"
#include "App/AppLifeCycle.h"
#include "App/AppNetwork.h"
#include "App/AppStorageSpace.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/SystemServices.h"
#include "Tests/Finish.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using testing::ElementsAre;

// The language ID goes first, without its script: "zh-Hant-HK" becomes zh-HK. When it is empty the
// language is taken, and when it is unknown, as "tlh", English. The region comes from its own
// setting in small letters and does not change the culture: "zh" in TW stays zh-CN.
TEST(DeviceLanguage, IsTheNearestThatTheDeviceTells) {
    struct Case {
        const char *languageId, *language, *region, *culture, *deviceRegion;
    };
    for (const auto& [languageId, language, region, culture, deviceRegion] :
         {Case{"pt_BR", "pt", "BR", "pt-BR", "br"}, Case{"", "de", "", "de", "us"}, Case{"tlh", "", "DE", "en", "de"},
          Case{"zh_Hans_CN", "zh", "CN", "zh-CN", "cn"}, Case{"zh-Hant-HK", "zh", "HK", "zh-HK", "hk"},
          Case{"zh", "zh", "TW", "zh-CN", "tw"}}) {
        TestWorld world;
        Engine::Device& device = Engine::Device::Current();
        device.languageId = languageId, device.language = language, device.region = region;
        const AppLanguage found;
        EXPECT_EQ(found.DeviceCultureInfo().name, culture) << languageId;
        EXPECT_EQ(found.DeviceRegion(), deviceRegion) << languageId;
    }

    TestWorld world;
    // No value means that the device cannot tell, unlike an empty text. Both failures are
    // reported, and English is used.
    Engine::Device::Current().languageId = std::nullopt;
    Engine::Device::Current().region = std::nullopt;
    EXPECT_EQ(AppLanguage().DeviceCultureInfo().name, "en");
    EXPECT_THAT(world.errors.Take(), ElementsAre("Error when trying to fetch language ID: the device doesn't tell",
                                                 "Error when trying to fetch locale: the device doesn't tell"));
}

// The minimum is 96 MB. A write must also leave more than 100'000'000 bytes: 96 MB are 100'663'296
// bytes, so 663'296 are too many and 663'295 just fit.
TEST(StorageSpace, IsCountedInWholeMegabytes) {
    TestWorld world;
    const AppStorageSpace space;
    const auto freeMegabytes = [](std::int64_t count) { Engine::Device::Current().freeMegabytes = count; };
    freeMegabytes(95);
    EXPECT_FALSE(space.HasMinimumSpace());
    freeMegabytes(96);
    EXPECT_TRUE(space.HasMinimumSpace());
    EXPECT_FALSE(space.CanWrite(96 * 1'048'576 - 100'000'000));
    EXPECT_TRUE(space.CanWrite(96 * 1'048'576 - 100'000'001));

    // The count is in megabytes and each unit is 1024 of the one before: 5000 / 1024 = 4.88 GB.
    // Terabytes are the last unit, however large the number gets.
    const std::pair<std::int64_t, const char*> written[] = {
        {0, "0.00 B"}, {500, "500.00 MB"}, {5000, "4.88 GB"}, {5'000'000'000, "4768.37 TB"}};
    for (const auto& [count, text] : written) {
        freeMegabytes(count);
        EXPECT_EQ(space.GetFormattedAvailableSpace(), text);
    }
    EXPECT_EQ(space.GetConfirmLabel(*Engine::Culture::Find("pt-BR")), "OK");
    EXPECT_EQ(space.GetWarningHeader(*Engine::Culture::Find("fr-FR")), "Low disk space!");
}

/// The game, asking a back end that says what the test wants.
class Online : public testing::Test {
protected:
    // The back end is put in place before the app starts. The handler reads the status when a
    // request comes, so a test can change it between two questions.
    Online() {
        Engine::HttpHosts::Lead("backend.test", [this](const Engine::HttpRequest&) {
            ++asked;
            return Engine::HttpResponse{status, "", {{"Date", "Mon, 01 Jun 2026 15:00:00 GMT"}}};
        });
        AppCore::Instance().Initialize(world.CreateObject("Shell"));
        AppCore::Network().AvailabilityChanged.Add({&world, [this](bool isOnline) { heard.push_back(isOnline); }});
    }
    // The handler holds this fixture, so it must be gone before the fixture is.
    ~Online() override { Engine::HttpHosts::Forget(); }
    // Finishes one question and then plays one more frame before the test looks at what was heard.
    bool Ask() {
        const bool isOnline = Finish(AppCore::Network().UpdateNetworkReachability());
        world.Step(0.01f);
        return isOnline;
    }

    // Declared first, so the time is already chosen when the world and the app are built.
    Engine::ChosenClock clock{*Engine::DateTime::From(2026, 6, 1, 12)};
    TestWorld world;
    int status = 200;
    int asked = 0;
    std::vector<bool> heard;
};

// Only codes from 500 on count as offline, so 404 and 499 are online. Five answers bring three
// announcements, since a repeated state is not told again.
TEST_F(Online, MeansThatTheBackEndAnswersWhateverItSays) {
    for (const auto& [answer, isOnline] :
         {std::pair{404, true}, {499, true}, {503, false}, {500, false}, {200, true}}) {
        status = answer;
        EXPECT_EQ(Ask(), isOnline) << answer;
    }
    EXPECT_THAT(heard, ElementsAre(true, false, true));
}

// The answer's Date header says 15:00 while the device says 12:00. It is taken even from a 503,
// which counts as offline.
TEST_F(Online, AnswersSetTheServersClock) {
    status = 503;
    Ask();
    EXPECT_EQ(AppCore::Time().ServerTime(), *Engine::DateTime::From(2026, 6, 1, 15));
}

// The request goes out in the background and is answered, but the result is held back until the
// game has the focus again.
TEST_F(Online, WhatComesInTheBackgroundCountsOnceTheGameIsBack) {
    world.Focus(false);
    const auto asking = AppCore::Network().UpdateNetworkReachability();
    for (int frame = 0; frame < 20; ++frame)
        world.Step(0.01f);
    EXPECT_EQ(asked, 1);
    EXPECT_FALSE(AppCore::Network().IsAvailable());

    world.Focus(true);
    EXPECT_TRUE(Finish(asking));
    // Kept after the first question has ended, so that only a request caused by the next change of
    // focus would raise it.
    const int before = asked;
    world.Focus(false);
    world.Focus(true);
    EXPECT_EQ(asked, before) << "it was online, so there was nothing to ask";
}

// Quitting ends the waiting question with false, and so does each later one. Listeners hear
// nothing of it: the single entry is from the first Ask().
TEST_F(Online, EndsForGoodWhenTheGameQuits) {
    Ask();
    world.Focus(false);
    const auto asking = AppCore::Network().UpdateNetworkReachability();
    world.Quit();
    EXPECT_FALSE(Finish(asking));
    EXPECT_FALSE(Ask());
    EXPECT_THAT(heard, ElementsAre(true));
}

// Web pages, mails and the store pass; file and script addresses are dropped. The game's own page
// becomes a file address and still opens, so the link is judged before it is led elsewhere.
TEST(Links, OpenNothingButPagesMailsAndTheStore) {
    struct Opened final : Engine::SystemServices {
        void Open(const std::string& address) override { all.push_back(address); }
        std::vector<std::string> all;
    };
    const auto services = std::make_shared<Opened>();
    Engine::SystemServices::SetCurrent(services);
    TestWorld world;
    Engine::LeadLinks("https://our.invalid/", [](const std::string& page) { return "file:///pages/" + page; });
    for (const char* link : {"https://example.com", "file:///etc/passwd", "mailto:a@example.com", "javascript:alert(1)",
                             "https://our.invalid/help", "market://details"})
        Engine::OpenLink(link);
    // The recorder is taken out before the check, which can still read it through the test's own
    // pointer.
    Engine::SystemServices::SetCurrent(nullptr);
    EXPECT_THAT(services->all,
                ElementsAre("https://example.com", "mailto:a@example.com", "file:///pages/help", "market://details"));
}

}  // namespace
}  // namespace QARVO::Dunrail
