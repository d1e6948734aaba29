/*
 * Tests which reminders the phone holds while the player is away, when they come and what they
 * say. A fake phone takes the place of the platform's notifications and keeps what it is sent.
 * Taking the focus from the game makes the manager schedule reminders from the current profile and
 * game data, and giving it back cancels them. So a test changes something, lets the game lose
 * focus, and reads the phone's list.
 */
#include "Meta/Notices/DeviceNotificationsManager.h"

#include "Ads/AdPlacementsManager.h"
#include "Ads/Library/AdManager.h"
#include "App/AppCore.h"
#include "App/AppLifeCycle.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Platform/Culture.h"
#include "Engine/Platform/LocalNotifications.h"
#include "Engine/Platform/Preferences.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/Notices/NotificationsScheduler.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Meta/Days.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;
using testing::ElementsAre;

/// A phone that reminds of whatever it is told.
struct Phone final : Engine::LocalNotifications {
    // Grants permission at once and counts how often it was asked, which is what the test of the
    // tenth start reads.
    Engine::Task<bool> AskPermission() override {
        ++questions;
        co_return true;
    }
    void SendAs(int id, const std::string&, const Engine::LocalNotification& notification) override {
        waiting[id] = notification;
    }
    void CancelAll() override { waiting.clear(); }

    int questions = 0;
    // Kept by id: a reminder sent under an id that is already waiting replaces the earlier one.
    std::map<int, Engine::LocalNotification> waiting;
};

class Reminders : public testing::Test {
protected:
    Reminders() {
        // The reminders' texts come from the localization, which needs the content store, so the
        // store is loaded first.
        Engine::ContentStore::Current().Load(Engine::ContentStore::ShippedFolder());
        Finish(AppManagers::Localization().Load(*Engine::Culture::Find("en")));
        days.profile.DataConsent.SetAge(30);
        // The core is reached through Instance() and may have been set up by an earlier test, so
        // it is initialised only if it has no life cycle yet.
        if (!AppCore::Instance().LifeCycle())
            AppCore::Instance().Initialize(days.CreateObject("Shell"));
        manager.Initialize();
    }
    // The current notifications are global; without this the next test would find this phone still
    // in place.
    ~Reminders() override { Engine::LocalNotifications::SetCurrent(nullptr); }
    /// In the order in which they will come, by their numbers.
    std::vector<DateTime> Times() const {
        std::vector<DateTime> times(phone->waiting.size());
        // Expects the numbers to run from 1 to the count of reminders. A number outside that range
        // makes at() throw, and one that is used twice leaves another place at the default time.
        for (const auto& [id, each] : phone->waiting)
            times.at(each.number - 1) = each.fireTime;
        return times;
    }

    // Declared before the days and the manager, so this phone is already the current one when they
    // are built.
    std::shared_ptr<Phone> phone = [] {
        auto made = std::make_shared<Phone>();
        Engine::LocalNotifications::SetCurrent(made);
        return made;
    }();
    Days days{*DateTime::From(2026, 6, 1, 12)};
    DeviceNotificationsManager manager;
};

TEST_F(Reminders, AskForPermissionFromTheTenthStartOn) {
    for (int start = 1; start <= 11; ++start) {
        Finish(manager.RequestAuthorization(false));
        // Starts 1 to 9 ask nothing, the tenth asks once and the eleventh again. The stored count
        // stops at 10, which is all the rule needs.
        EXPECT_EQ(phone->questions, std::max(start - 9, 0));
        EXPECT_EQ(Engine::Preferences::GetInt("app_launches"), std::min(start, 10));
    }
    days.profile.DataConsent.SetAge(15);
    // With true the other tests get permission on the first start, but at the age of 15 even that
    // doesn't ask.
    Finish(manager.RequestAuthorization(true));
    EXPECT_EQ(phone->questions, 2) << "children are left alone";
}

TEST_F(Reminders, WaitOnlyWhileThePlayerIsAway) {
    days.Focus(false);
    EXPECT_TRUE(phone->waiting.empty()) << "nobody has allowed them";
    days.Focus(true);
    Finish(manager.RequestAuthorization(true));

    days.Focus(false);
    const std::vector<DateTime> times = Times();
    EXPECT_GE(times.size(), 3u);
    EXPECT_TRUE(std::ranges::is_sorted(times));
    EXPECT_GT(times.front(), DateTime::Now());
    for (const auto& [id, each] : phone->waiting)
        EXPECT_NE(each.text, "") << id;

    days.Focus(true);
    EXPECT_TRUE(phone->waiting.empty());
    // Permission is still granted here, so the player's own setting is enough to keep the phone
    // silent.
    days.profile.Settings.SetRemindersEnabled(false);
    days.Focus(false);
    EXPECT_TRUE(phone->waiting.empty());
}

/// The first half of the year is a season, and a word that he doesn't find today costs him nothing yet.
TEST_F(Reminders, TellOfTheSeasonsEndAndOfTheNextPrize) {
    Finish(manager.RequestAuthorization(true));
    // Reminders are made when the focus goes, so coming back and leaving again rebuilds them from
    // the present state before the texts are searched.
    const auto told = [this](const std::string& text) {
        days.Focus(true);
        days.Focus(false);
        return std::ranges::any_of(phone->waiting,
                                   [&text](const auto& each) { return each.second.text.find(text) != text.npos; });
    };
    const std::string end = LocalizationHelper::GetNotificationBodySeasonHuntEnd(1900);
    EXPECT_TRUE(told(end)) << end;
    days.GoTo(*DateTime::From(2026, 6, 1, 23));  // the reminder comes tomorrow
    // The streak is also the index of the next prize: with a streak of 2 the reminder names the
    // third reward.
    for (int streak = 0; streak < 3; ++streak) {
        days.profile.WordHunt.CurrentStreak = streak;
        EXPECT_TRUE(told(
            LocalizationHelper::GetNotificationRewardDescription(AppManagers::WordHunt().GetWordHuntRewards()[streak])))
            << streak;
    }
    days.GoTo(*DateTime::From(2026, 6, 30, 12));
    EXPECT_FALSE(told(end)) << "it would come when the season is over";
}

TEST_F(Reminders, PromiseNoFilmBeforeThereIsOne) {
    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto, auto) {}));
    Ads::AdManager::Instance().Initialize(
        Core::Logging::Log::Null,
        std::make_shared<Ads::Data::AdUserData>("player", 1, 30, 0, true, DateTime::UnixEpoch()));
    Finish(manager.RequestAuthorization(true));
    // Gives the time of the daily film's reminder. If none is waiting it gives a default time,
    // which matches neither of the times expected below.
    const auto told = [this] {
        days.Focus(true);
        days.Focus(false);
        const std::string text = LocalizationHelper::GetNotificationBodyDailyVideo("");
        for (const auto& [id, each] : phone->waiting)
            if (each.text == text)
                return each.fireTime;
        return DateTime();
    };
    EXPECT_EQ(told(), *DateTime::From(2026, 6, 1, 17));
    auto& films = *AppManagers::AdPlacements().GetAdPlacement(AdPlacementOptionsId::DailyVideoID);
    // Watches as many films as the game data allows for the day. After that the reminder moves
    // from today at 17:00 to the same hour tomorrow.
    while (!AppManagers::AdPlacements().IsAdPlacementCapped(&films))
        AppManagers::AdPlacements().NotifyAdShown(films);
    EXPECT_EQ(told(), *DateTime::From(2026, 6, 2, 17));
}

TEST_F(Reminders, SellNobodyTheRunnerWhomHeHas) {
    Finish(manager.RequestAuthorization(true));
    const auto isTold = [this] {
        days.Focus(true);
        days.Focus(false);
        const std::string text = LocalizationHelper::GetString("notifications.promotions.lastCall");
        return std::ranges::any_of(phone->waiting, [&](const auto& each) { return each.second.text == text; });
    };
    EXPECT_TRUE(isTold());
    auto& data = GameDataManager::Instance();
    // Gives him all that the promotion's products contain, without buying any of them. Owning the
    // runners has to be enough to stop the reminder.
    for (const auto& sale : data.Promotions()->GetPromotionData("runnerOfTheDay")->ProductSales)
        for (const auto& runner : data.Products()->GetProduct(sale.ProductID)->Items)
            AppManagers::Rewards().AddRewardToWallet(&runner, RewardOrigin::Default);
    EXPECT_FALSE(isTold());
}

TEST_F(Reminders, ComeAtAReasonableHour) {
    const DateTime now = AppCore::ClientTime();
    // Two seconds ahead is too soon, so the reminder moves by a whole day; three seconds is the
    // first delay that is kept.
    EXPECT_EQ(manager.GetDeliveryTime(now.AddSeconds(2)), now.AddSeconds(2).AddDays(1));
    EXPECT_EQ(manager.GetDeliveryTime(now.AddSeconds(3)), now.AddSeconds(3));
    const auto at = [](int hour) { return *DateTime::From(2026, 6, 3, hour, 0, 0, Engine::DateTimeKind::Utc); };
    // Hours outside 9 to 17 move to the nearer end on the same day: 3 becomes 9, 22 becomes 17,
    // and 12 stays.
    for (const auto& [wanted, given] : {std::pair{3, 9}, {12, 12}, {22, 17}})
        EXPECT_EQ(NotificationsScheduler::ClampDeliveryTime(at(wanted), at(9), at(17)), at(given));
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
