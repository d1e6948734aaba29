/*
 * Plays whole sessions through the real screens with keys, taps and an autopilot, and checks that
 * they bring enough gains, few interruptions and no growing number of objects. A Day subscribes to
 * the managers' events when it is built, so gains and pop-ups are counted by callbacks while Play
 * alternates runs with visits to the menus. What he opens with a tap is told apart from what opens
 * by itself through one shared flag, which has to be set around each tap. The tests set the clock
 * and the random seed before they build a Day, and read its counters and story after Play has
 * returned.
 */
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Random.h"
#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"
#include "Engine/Rendering/Png.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Window.h"
#include "GameData/Records/MissionSets.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "Profile/Storage/ProfileSaveProcessor.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Missions/MissionText.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Meta/Days.h"
#include "Tests/Profile/Saved.h"
#include "Tests/RunnerCore/Autopilot.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"

#include <filesystem>
#include <fstream>
#include <random>
#include <set>
#include <sstream>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;
using Engine::Key;

/// A day of somebody who has found the game this week. He runs, is caught, follows each badge, takes what is free,
/// and buys what he can. The longer he has had the game, the less often he misses a move.
class Day : public ScreenGame {
public:
    // The number sets both skill and dice: day 1 misses 12 moves of a hundred, day 5 misses 8, and
    // from day 9 on it stays at 4. The clock is kept by reference and has to outlive the Day.
    Day(Clock& clock, DateTime morning, int number, Player player = Player::Newcomer)
        : ScreenGame(player),
          _clock(clock),
          _morning(morning),
          _slips(std::max(13 - number, 4)),
          _chance(number),
          _pilot(*Runner().Motor()) {
        Listen();
    }

    /// The last run may take longer.
    void Play(float minutes) {
        // The limit counts from the making of the Day, not from this call. Whoever calls it again
        // has to pass a growing total, or no run is started at all.
        while (Now() < minutes * 60.0f) {
            RunOnce();
            // After runs 1, 3, 6, 9 and so on.
            if (runs == 1 || runs % 3 == 0)
                LookAround();
        }
        GoHome();
    }

    /// By the world map, to a city that he owns from now on.
    void TravelTo(const std::string& city) {
        GoHome();
        CitiesManager& cities = AppManagers::Cities();
        // He has to own the city before its card is opened, since the tap below goes to the part
        // of the card for a city that is his.
        if (!cities.GetCity(city)->IsPermanentlyOwned())
            cities.SetCityPermanentlyOwned(cities.GetCity(city));
        // Tap, unlike Tries, does not set the flag, so it is held here for the whole journey.
        // Otherwise the screens on the way could count as pop-ups, and the offers on them as new
        // ones.
        _isTapping = true;
        Tap("Cities/World");
        Pass(5.0f);
        Tap("Dots/" + city);
        Pass(3.0f);
        Tap(city + "/Card/Yours/Go");
        // The limit of 900 frames keeps a journey that never arrives from hanging the test.
        for (int frame = 0; View() != "100_Home" && frame < 900; ++frame)
            Frame();
        Pass(2.0f);
        _isTapping = false;
        EXPECT_EQ(ThemeSystem::GetThemeBundleId(*FindData<ThemeSystem>()->Theme()), city);
    }

    float Now() const { return Engine::Time::Since(_began); }

    int runs = 0, popups = 0, gains = 0;
    int films = 0, filmsAtOnce = 0;  // offers that came by themselves; the most in one picture
    // Stays endless on a day without a gain, so that a check for an early first gain fails then
    // too.
    float firstGain = Engine::Endless;
    std::string story;  // what happened when, a line each

private:
    // After 75.4 seconds the line begins with " 1:15", and the kind is padded to eight letters so
    // that the diary stays in columns.
    void Tell(const char* kind, const std::string& what) {
        const int second = static_cast<int>(Now());
        char time[40];
        std::snprintf(time, sizeof time, "  %2d:%02d  %-8s ", second / 60, second % 60, kind);
        story += time + what + '\n';
    }
    void Gain(const char* kind, const std::string& what) {
        Tell(kind, what);
        ++gains;
        firstGain = std::min(firstGain, Now());
    }
    void Listen() {
        Navigation().OnNavigationDone.Add({this, [this](const Engine::Ref<ViewConfig>& view) {
                                               // A view that is reported twice in a row is told
                                               // once. The name is stored before Opened looks at
                                               // it.
                                               if (view->Name() != _seen)
                                                   Opened(_seen = view->Name());
                                           }});
        ProfileManager::Current()->Wallet.OnCurrencyUpdated.Add(
            {this, [this](const Currency& balance, int change, RewardOrigin origin) {
                 // What a run itself brings is no gain, or each day would pass by running alone. A
                 // negative change is money spent, and the purchase is counted by its own event
                 // below.
                 if (origin != RewardOrigin::Run && origin != RewardOrigin::Pickup && change > 0)
                     Gain("got", std::to_string(change) + " " + Engine::Format("{0}", balance.CurrencyType));
             }});
        AppManagers::Missions().OnMissionCompleted.Add(
            {this, [this](const auto& mission) { Gain("reached", GetMissionDescription(*mission)); }});
        AppManagers::Missions().OnMissionSetCompleted.Add(
            {this, [this](const Data::MissionSetData&) { Gain("reached", "a mission set"); }});
        AppManagers::WordHunt().OnWordHuntCompleted.Add({this, [this] { Gain("reached", "the word"); }});
        AppManagers::Shop().ProductAcquiredWithCurrency.Add(
            {this, [this](const ProductAcquiredEventData& sale) { Gain("bought", sale.ProductData->Id); }});
    }
    // The entries are beginnings of view names, so "37" covers each view whose name starts with
    // these two digits. While he is tapping, a view is the answer to his own tap and is not
    // counted.
    void Opened(std::string_view view) {
        static constexpr std::string_view byThemselves[] = {"302", "313", "314", "37",  "42",  "611", "612",
                                                            "700", "701", "702", "703", "704", "705"};
        if (_isTapping || std::ranges::none_of(byThemselves, [&](auto each) { return view.starts_with(each); }))
            return;
        Tell("pop-up", std::string(view));
        ++popups;
    }

    void Frame() {
        ScreenGame::Frame();
        // Searching all slices is done on one frame in thirty only, so an offer that comes and
        // goes between two looks is not seen.
        if (++_frame % 30 == 0 && View() != "200_Game")
            CountFilms();
    }
    /// Those that a finger could meet. What he sees again before his next run is no new one.
    void CountFilms() {
        std::vector<Engine::Ref<Slice>> slices;
        Navigation().SliceManager().AddAllActiveSlices(slices);
        int count = 0;
        for (const auto& slice : slices)
            for (const auto& film : slice->Object().FindAll<AdsButtonWidget>(Engine::Scope::ActiveTree)) {
                // The button counts only if the thing under its middle belongs to it. One that is
                // covered by a pop-up or lies outside the picture is passed over.
                const auto met = Engine::Pointers::Under(MiddleOf(film->Object()));
                if (!met || !met->GetTransform().IsChildOf(film->GetTransform()))
                    continue;
                ++count;
                // An offer is remembered by view and name until the next run starts. While he is
                // tapping, the insertion is not even tried, so an offer first met then still
                // counts as new if it is there afterwards. The number at once includes those met
                // while tapping.
                if (!_isTapping && _films.insert(View() + '/' + film->Name()).second) {
                    Tell("film", View() + '/' + film->Name());
                    ++films;
                }
            }
        filmsAtOnce = std::max(filmsAtOnce, count);
    }
    void Pass(float seconds) {
        for (double end = Engine::Time::Now() + seconds; Engine::Time::Now() < end;)
            Frame();
        // The wall clock follows the time played, but is set only here. During a run it is not
        // moved, and catches up in the first Pass after it.
        _clock.Set(_morning.AddSeconds(Now()));
    }
    /// Whatever has opened by itself: the large button, else back.
    void Answer() {
        // Presses Enter, Enter, Escape in turn, a second apart, because some views do not close by
        // their main button. After sixty presses it gives up rather than hang.
        for (int step = 0; step < 60 && !IsAtRest(); ++step) {
            Press(step % 3 == 2 ? Key::Escape : Key::Enter);
            Pass(1.0f);
        }
    }
    // The places where nothing has to be answered first: views whose name starts with "10", and
    // the end of a run, from where the next run can start directly.
    bool IsAtRest() const { return View().starts_with("10") || View() == "810_EndRun"; }

    void RunOnce() {
        Answer();
        StartRun();
        // Cleared once the run has started, so that offers on the screens after it count as new
        // again.
        _films.clear();
        ++runs;
        const float began = Now();
        int handsFree = 0, frames = 0;
        while (State() == "Playing" || State() == "BeingMoved" || State() == "EnterRun") {
            // True on one frame of a run at most, so he spends no more than one hoverboard in it.
            if (++frames == 600 && ProfileManager::Current()->Wallet.HasCurrency(CurrencyType::Hoverboards))
                Press(Key::Space);
            // After a press the counter is 6, which leaves five frames without a move before the
            // autopilot is asked again. It is not asked while the hand is busy, and the counter
            // goes on below zero while there is nothing to do.
            const auto gesture = --handsFree > 0 ? GestureInputType::None : _pilot.Next();
            if (gesture != GestureInputType::None) {
                // A slip presses nothing but still ties the hand for 30 frames. Without that the
                // autopilot could ask for the same move on the next frame, and hardly any slip
                // would matter.
                const bool slips = static_cast<int>(_chance() % 100) < _slips;
                handsFree = slips ? 30 : 6;
                if (!slips)
                    Press(KeyFor(gesture));
            } else if (handsFree <= 0 && _chance() % 150 == 0) {  // it is fun, and missions ask for it
                Press(_chance() % 2 == 0 ? Key::Up : Key::Down);
                handsFree = 30;
            }
            Frame();
        }
        Tell("ran", std::to_string(static_cast<int>(Now() - began)) + " s");
        // Gets past whatever follows a run with an Enter every 60 frames, and stops waiting after
        // 3600.
        for (int frame = 0; !IsAtRest() && frame < 3600; ++frame) {
            if (frame % 60 == 59)
                Press(Key::Enter);
            Frame();
        }
        Pass(2.0f);
        BuyTheCheapest();
    }
    void GoHome() {
        // Answer takes the end of a run for a place of rest and would stay there, so this screen
        // has to be left by its own key first.
        if (View() == "810_EndRun")
            Press(Key('Q'));
        Pass(1.5f);
        Answer();
    }
    /// Goes wherever something may wait for him, and takes it.
    void LookAround() {
        // What to tap on the home screen, which tab to open there, and the button that takes the
        // gift. Tab 0 means that no tab is tapped.
        static constexpr struct {
            const char* tile;
            int tab;
            const char* gift;
        } errands[] = {{"Nav/Tasks", 1, "Take"}, {"Hunt", 0, "Ready"},       {"Today", 1, "Go"},
                       {"Nav/Shop", 0, "Buy"},   {"Nav/Shop", 0, "Present"}, {"Next/Have", 0, "Buy"}};
        for (const auto& [tile, tab, gift] : errands) {
            GoHome();
            if (!Tries(Find(tile)))
                continue;
            if (const auto tabs = Find("Tabs"); tabs && tab > 0)
                Tries(tabs->GetTransform().Child(tab).Object());
            const std::string screen = View();
            // The condition does the work: it taps up to five times, and stops when the button is
            // gone or the tap has led to another view.
            for (int step = 0; step < 5 && View() == screen && Tries(Find(gift)); ++step) {
            }
            for (int step = 0; step < 5 && View() != "100_Home"; ++step) {
                Press(Key::Escape);
                Pass(1.0f);
            }
        }
        GoHome();
    }
    /// By a tap, when it is in the picture.
    bool Tries(Engine::Ref<Engine::SceneObject> button) {
        // Takes null, so that the result of Find can be passed on unchecked. A button whose middle
        // is outside the screen is not tapped, as a finger could not reach it either.
        if (!button || !Engine::Rect{{}, Engine::Screen::Size()}.Contains(MiddleOf(*button)))
            return false;
        _isTapping = true;
        TapAt(MiddleOf(*button));
        Pass(1.0f);
        // Views that start with 5 are confirmed while the flag is still set, so a reward that he
        // asked for is no pop-up.
        for (int step = 0; step < 20 && View()[0] == '5'; ++step) {  // a reward
            Press(Key::Enter);
            Pass(1.0f);
        }
        _isTapping = false;
        return true;
    }

    Clock& _clock;
    const DateTime _morning;
    const int _slips;  // of a hundred moves
    // Dice of his own, apart from the engine's, so that his slips and jumps do not shift the
    // random numbers of the game.
    std::mt19937 _chance;
    Autopilot _pilot;
    const double _began = Engine::Time::Now();
    std::string _seen;
    std::set<std::string> _films;  // since his last run
    int _frame = 0;
    bool _isTapping = false;
};

/// Ten minutes a day. No day may pass without anything reached, and none may be full of pop-ups.
///
/// For whoever changes a price: `WEEK=FOLDER` lives through seven days, and puts there a diary and a picture of each
/// evening. `WEEK_DAYS="1 2 3 13"` chooses other days.
TEST(Week, BringsSomethingEveryDayAndLeavesThePlayerInPeace) {
    // Without a folder there is neither window nor diary, and only day 1 is lived through.
    const char* const folder = std::getenv("WEEK");
    const TestFolders folders;
    BackEndOfATest backEnd;
    std::optional<Engine::Window> window;
    std::optional<Engine::OpenGlGraphics> graphics;
    std::ofstream diary;
    if (folder) {
        std::filesystem::create_directories(folder);
        diary.open(std::string(folder) + "/diary.txt");
        window.emplace(Engine::Window::Options{"", {540, 960}, true});
        graphics.emplace();
    }
    const DateTime monday = *DateTime::From(2030, 6, 3, 17);
    const char* const asked = std::getenv("WEEK_DAYS");
    std::istringstream days(asked ? asked : folder ? "1 2 3 4 5 6 7" : "1");
    // Ends with the text or at the first word that is no number. Day 1 is the Monday itself, and
    // day 13 the Saturday of the following week.
    for (int number = 0; days >> number;) {
        const DateTime morning = monday.AddDays(number - 1);
        Clock clock(morning, "UTC");
        // Comes before the Day is built, so that whatever the game draws while starting is
        // repeatable too.
        Engine::Random::Seed(static_cast<unsigned>(number));
        Day day(clock, morning, number);
        // Each film ends at once and counts as watched, so offers pay out without waiting.
        Engine::AdNetwork::SetCurrent(
            std::make_shared<Server::Ads>([](auto, auto&, const Server::Ads::Ended& ended) { ended(true); }));
        Engine::Screen::SetSize({540.0f, 960.0f});
        Finish(AppCore::Network().UpdateNetworkReachability());
        day.Play(10.0f);
        // The limits allow four pop-ups and two offers in one picture. On the first day something
        // has to be gained within two minutes.
        EXPECT_GT(day.gains, 0) << "day " << number;
        EXPECT_LT(day.popups, 5) << "day " << number;
        EXPECT_LT(day.filmsAtOnce, 3) << "day " << number;
        if (number == 1) {
            EXPECT_LT(day.firstGain, 120.0f);
        }
        if (folder) {
            const ProfileModel& profile = *ProfileManager::Current();
            diary << "Day " << number << ": " << day.runs << " runs, " << day.popups << " pop-ups, " << day.films
                  << " offers of a film, best " << profile.Stats.Highscore << ", x"
                  << AppManagers::ScoreMultiplier().BaseMultiplier();
            for (const auto& [type, balance] : profile.Wallet.Currencies)
                if (balance.Value > 0)
                    diary << ", " << balance.Value << ' ' << Engine::Format("{0}", type);
            diary << "\n  badges:";
            for (const auto& notice : AppManagers::InGameNotifications().GetNotifications("", true))
                if (!notice->Seen())
                    diary << ' ' << notice->Path;
            diary << '\n' << day.story;
            // The renderer gets the real graphics only now, after the play is over. The half
            // second that follows draws the picture that is read back.
            day.Part<Engine::Rendering>().DrawOn(&*graphics);
            day.Run(0.5f);
            Engine::WritePng(graphics->Read(), std::string(folder) + "/day" + std::to_string(number) + ".png");
        }
        // The order matters: losing the focus comes first, then the wait for the writes, and only
        // then the comparison with what is stored.
        day.Focus(false);
        ProfileSaveProcessor::WaitForWrites();
        ExpectAllIsSaved();
    }
}

/// Runs, menus, the shop and journeys. `JOURNEY=60` makes it an hour: worth it with `./test --asan`.
TEST(Journey, LeadsAroundTheWorldAndBackWithoutWearingOut) {
    const char* const asked = std::getenv("JOURNEY");
    // A text that is no number gives 0. Then no run is played and only the journeys remain.
    const float minutes = asked ? std::strtof(asked, nullptr) : 3.0f;
    const TestFolders folders;
    BackEndOfATest backEnd;
    const DateTime morning = *DateTime::From(2030, 6, 4, 9);  // a Tuesday: no city is free
    Clock clock(morning, "UTC");
    Engine::Random::Seed(5);
    // Day 8 misses 5 moves of a hundred.
    Day day(clock, morning, 8, Day::Player::Experienced);
    Engine::Screen::SetSize({540.0f, 960.0f});
    Finish(AppCore::Network().UpdateNetworkReachability());

    int objects = 0;
    float until = 0.0f;
    // The first city is also the last, so that the objects are counted in the same place both
    // times.
    for (const char* city : {"lisbon", "kyoto", "nairobi", "valparaiso", "newyork", "lisbon"}) {
        day.TravelTo(city);
        if (objects == 0)
            objects = day.ObjectCount();
        // The sum grows because Play counts from the start of the Day. With 3 minutes the legs end
        // at 0.5, 1.0 and so on up to 3.0, and the travelling is part of them.
        day.Play(until += minutes / 6.0f);
    }
    // A quarter more is allowed for: with 1000 objects after the first arrival, 1249 pass and 1250
    // do not.
    EXPECT_LT(day.ObjectCount(), objects * 5 / 4);
    day.Focus(false);
    ProfileSaveProcessor::WaitForWrites();
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
