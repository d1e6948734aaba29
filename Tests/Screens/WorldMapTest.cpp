/*
 * Drives the world map, a globe with pins, cards, page dots and a list of cities, and checks what
 * it shows, what it sells and where it leads. The WorldMap fixture opens the map before a test
 * body begins, on a fixed date, and its helpers wait for views, feed touches and look up the live
 * map objects. Tests bring a city to the middle by a pin, a dot, a row or a direct call, and let
 * the game run until the camera has arrived before they read the card. WorldMapPages adds swiping
 * from one city to the next.
 */
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "DevTools/ViewCheck.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Layers.h"
#include "Engine/Physics/Queries.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Ui/CanvasGroup.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/CitiesManager.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Track/Entities/GlobeBoats.h"
#include "Screens/WorldMap/CityList.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "Screens/WorldMap/MapSceneController.h"
#include "Screens/WorldMap/WorldMapSlice.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"
#include "UI/Lists/PaginationWidget.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

/// The game with its map open.
class WorldMap : public testing::Test {
protected:
    WorldMap() { game.OpenMenu(), Open(); }

    void Open() {
        game.Tap("Home/Side/Cities/World");
        Until("300_WorldMap");
        game.Run(1.0f);  // it comes nearer, and goes back
    }
    // Gives up after 600 frames, ten seconds at 60 frames a second. ASSERT_EQ returns from this
    // function only, so the calling test goes on after a failure here.
    void Until(const std::string& view) {
        for (int frame = 0; game.View() != view && frame < 600; ++frame)
            game.Frame();
        ASSERT_EQ(game.View(), view);
        game.Settle();
    }
    // Runs a frame after each phase, so that two phases in a row do not fall into the same frame.
    void Finger(int id, Engine::TouchPhase phase, Engine::Vec2 pixels) {
        game.Part<Engine::Input>().Finger(id, phase, pixels);
        game.Frame();
    }
    Engine::Camera& Camera() { return *Globe()->CameraController()->MapCamera(); }
    // Looks the scene up anew at each call, and is empty once the map is closed. Camera follows it
    // without a check, so it needs the map open.
    static Engine::Ref<MapSceneController> Globe() { return Engine::FindInScenes<MapSceneController>(); }
    static Meta::CitiesManager& Cities() { return Meta::AppManagers::Cities(); }
    static Meta::ProfileModel& Profile() { return *Meta::ProfileManager::Current(); }
    std::string Theme() { return ThemeSystem::GetThemeBundleId(*game.FindData<ThemeSystem>()->Theme()); }

    // Stands before the game, since members are built in this order: the chosen date must already
    // hold when the game starts.
    const Engine::ChosenClock day{*Engine::DateTime::From(2030, 12, 17, 10)};  // a Tuesday: no city is free
    ScreenGame game;
};

TEST_F(WorldMap, LeavesAHomeThatNamesNoFreeCityNotEvenForAFrame) {
    game.Press(Engine::Key::Escape);
    // 120 frames are two seconds. Looking after each of them also catches a button that appears
    // for one frame only.
    for (int frame = 0; frame < 120; ++frame) {
        game.Frame();
        ASSERT_FALSE(game.Find("World/Open")) << "frame " << frame;
    }
    EXPECT_EQ(game.View(), "100_Home");
}

TEST_F(WorldMap, FitsTheGlobeIntoAWindowThatGetsAnotherShape) {
    const float upright = Camera().FieldOfView();
    Engine::Screen::SetSize({960.0f, 540.0f});
    game.Run(0.1f);
    EXPECT_LT(Camera().FieldOfView(), upright) << "it has room at its sides";
    Engine::Screen::SetSize({540.0f, 960.0f});
    game.Run(0.1f);
    EXPECT_FLOAT_EQ(Camera().FieldOfView(), upright) << "it is cut off";
}

TEST_F(WorldMap, KeepsItsBoatsOffTheLand) {
    const int sea = Engine::LayerMask({"Sea"});
    std::array<Engine::Ref<Engine::Collider>, 1> coast;
    // Makes sure that there is a coast at all; without one, the zero expected below would hold for
    // a boat anywhere.
    ASSERT_EQ(Engine::OverlapSphere(Globe()->GlobeCenter(), 3.0f, sea, coast), 1) << "nothing stops them";
    const auto boats = Engine::FindInScenes<BoatManager>()->Object().FindAll<BoatMotion>(Engine::Scope::WholeTree);
    // 18,000 steps stand for five minutes at 60 frames a second. The boats are moved directly,
    // without running the game's own frames.
    for (int frame = 0; frame < 5 * 60 * 60; ++frame)
        for (const auto& boat : boats) {
            boat->UpdatePosition();
            ASSERT_EQ(Engine::OverlapSphere(boat->GetTransform().Position(), 0.0f, sea, coast), 0)
                << boat->Name() << " after " << frame / 60 << " seconds";
        }
}

TEST_F(WorldMap, BreaksNoWordOfACityInAnyLanguage) {
    // The callback of this film does nothing, so the film never ends; it only has to be on offer.
    // The host's 404 is still an answer, and the network check that follows needs no more.
    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto&, const auto&) {}));
    Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
    Finish(AppCore::Network().UpdateNetworkReachability());  // a film pays for a visit
    game.Tap("lisbon/Pin");
    game.Run(2.0f);
    ASSERT_EQ(game.Text("lisbon/Card/Locked/Film/Ready"), "Visit");
    for (const char* const language : Meta::LocalizationManager::AvailableLanguages) {
        Finish(Meta::AppManagers::Localization().Load(*Engine::Culture::Find(language)));
        game.Run(0.1f);
        // An empty list of faults passes as well. The one kind let through is something that
        // reaches out of the picture, as neighbouring cards do; any other fault fails.
        EXPECT_THAT(DevTools::FindFaultsOfView(), testing::Each(testing::HasSubstr("it reaches out of")))  // neighbours
            << language;
    }
    Engine::HttpHosts::Forget();
}

/// A wide window shows the neighbours, too; else they lie beside the picture.
TEST_F(WorldMap, TakesEnterForTheCityThatIsLookedAt) {
    game.Tap("Dots/lisbon");
    // Lisbon is still locked, so Enter must not leave the map in either shape, even when the wide
    // window shows a neighbour beside it.
    for (const Engine::Vec2 window : {Engine::Vec2{540.0f, 960.0f}, Engine::Vec2{1280.0f, 720.0f}}) {
        Engine::Screen::SetSize(window);
        game.Run(2.0f);
        ASSERT_TRUE(game.Find("lisbon/Card/Locked")) << "there is nothing to press on it";
        game.Press(Engine::Key::Enter);
        game.Run(1.0f);
        ASSERT_EQ(game.View(), "300_WorldMap") << "it led to its neighbour";
    }
    // The counterpart: with New York in the middle, the same key does leave the map.
    game.Tap("Dots/newyork");
    game.Run(2.0f);
    game.Press(Engine::Key::Enter);
    game.Run(0.5f);
    EXPECT_NE(game.View(), "300_WorldMap");
}

TEST_F(WorldMap, ATapOnTheNameOfACityLeadsToItsCard) {
    // Turned this way, Lisbon's name lies over New York's label, which the assertion below
    // confirms; without the overlap the tap would not show which of the two wins.
    Globe()->CameraController()->SetRotation(130.0f, 0.0f);
    game.Run(0.1f);
    const Engine::Vec2 name = game.MiddleOf(*game.Find("Pins/lisbon/Name"));
    ASSERT_TRUE(Engine::PixelsOf(game.Find("newyork/Name/Word")->GetTransform())->Contains(name)) << "it covers none";
    game.TapAt(name);
    game.Run(2.0f);
    EXPECT_TRUE(Engine::Pointers::CanMeet(game.Find("lisbon/Card")->GetTransform())) << "another one is shown";
}

TEST_F(WorldMap, SellsACityAndLeadsThere) {
    game.Tap("lisbon/Pin");
    game.Run(2.0f);
    EXPECT_EQ(game.Text("lisbon/Card/Name"), LocalizationHelper::GetCityName("lisbon"));
    EXPECT_FALSE(game.Find("WorldMap/Icon")) << "the way home, below a card that has its own way back";
    // Exactly the price, so the sale also proves that no more than that is needed.
    Profile().Wallet.SetCurrency(Meta::CurrencyType::Coins,
                                 Cities().GetCity("lisbon")->MapCityData->UnlockProduct->Cost.Value);
    game.Channel("FanfareSound");

    game.Tap("lisbon/Card/Buy");
    game.Run(0.5f);
    // The city is owned half a second after the tap, while the counter still says 1/5. The counter
    // must have reached 2/5 five seconds later.
    EXPECT_TRUE(Cities().GetCity("lisbon")->IsPermanentlyOwned());
    EXPECT_EQ(game.Text("City/Words/Mine"), "1/5");
    game.Run(5.0f);
    EXPECT_EQ(game.Text("City/Words/Mine"), "2/5") << "it counts the new one";
    game.Tap("Reward/Ok");
    EXPECT_EQ(game.Raised("FanfareSound"), 1);
    game.Tap("lisbon/Card/Yours/Go");
    EXPECT_EQ(game.View(), "301_CityLoading");
    EXPECT_FALSE(Globe());
    Until("100_Home");
    EXPECT_EQ(Profile().Cities.SelectedCityID, "lisbon");
    EXPECT_EQ(Theme(), "lisbon");
    game.StartRun();
}

TEST_F(WorldMap, SellsACityByKeysAlone) {
    game.Tap("lisbon/Pin");
    game.Run(2.0f);
    Profile().Wallet.SetCurrency(Meta::CurrencyType::Coins, 1'000'000);
    using Engine::Key;
    // A frame after each key lets the focus move on before the next one is pressed.
    for (const Key key : {Key::Up, Key::Up, Key::Right, Key::Right, Key::Enter}) {  // the price stands on the right
        game.Press(key);
        game.Frame();
    }
    game.Run(0.6f);
    EXPECT_TRUE(Cities().GetCity("lisbon")->IsPermanentlyOwned()) << "the ring went to the card beside the picture";
    game.Press(Key::Enter);
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "300_WorldMap") << "\"OK\" waited for the end of the celebration";
}

/// A visit is short, so the run begins at once. When it is over, the way out of the map leads to another city.
TEST_F(WorldMap, VisitsACityForAFilm) {
    // This film reports success at once, so the visit is earned without any waiting.
    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto&, const auto& ended) { ended(true); }));
    Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
    Finish(AppCore::Network().UpdateNetworkReachability());
    game.Tap("Dots/kyoto");  // it lies behind the globe
    game.Run(2.0f);
    game.Tap("kyoto/Card/Locked/Film");
    game.Run(1.0f);
    game.Tap("kyoto/Card/Guest/Go");
    game.Until("Playing", 10.0f);
    EXPECT_EQ(Theme(), "kyoto");
    Engine::HttpHosts::Forget();
}
TEST_F(WorldMap, LetsEverybodyIntoTheFeaturedCity) {
    // 14 December 2030 is a Saturday. It takes over from the fixture's Tuesday while the map is
    // already open, and the second that follows gives the map time to notice.
    const Engine::ChosenClock weekend{*Engine::DateTime::From(2030, 12, 14, 10)};  // it begins while the map is open
    game.Run(1.0f);
    const std::string city = Cities().FeaturedCity()->ID();
    game.Tap("Dots/" + city);
    game.Run(2.0f);
    EXPECT_TRUE(game.Find(city + "/Card/Buy")) << "it can be kept, too";
    EXPECT_EQ(game.Text(city + "/Card/Today/Word"), "Free") << "also for who runs elsewhere";
    game.Tap(city + "/Card/Today/Go");
    Until("100_Home");
    EXPECT_EQ(Theme(), city);

    Until("302_WelcomeCity");
    EXPECT_EQ(game.Text("CityDescription/Main"), LocalizationHelper::GetCityFlavourText(city));
    EXPECT_TRUE(game.Find("Models/Runner")) << "whom the season gives";
    EXPECT_TRUE(game.Find("Panel/Time")) << "how long the city stays open";
    game.Tap("Panel/Go");
    EXPECT_EQ(game.View(), "100_Home");
}
TEST_F(WorldMap, LeavesACityWhoseVisitIsOver) {
    // Selects a city he has no right to, which is the state a visit leaves behind when its time is
    // up.
    Profile().Cities.SetSelectedCity("kyoto");
    game.Back();
    EXPECT_EQ(game.View(), "301_CityLoading");
    Until("100_Home");
    EXPECT_EQ(Profile().Cities.SelectedCityID, Cities().GetFeaturedOrDefault());
}

/// "Home" and "again" both end at a pop-up then: without its way to the map he could never leave.
TEST_F(WorldMap, OpensFromTheResultWhenAVisitIsOver) {
    game.Back();
    game.StartRun();
    // Set only once the run has begun, so the visit is already over when the result appears.
    Profile().Cities.SetSelectedCity("kyoto");
    game.Channel("PlayerPausedRun")->Raise();
    game.Run(0.5f);
    game.Channel("PlayerQuitRun")->Raise();
    for (int frame = 0; game.View() != "810_EndRun" && frame < 600; ++frame) {
        // Presses Enter once a second, at frames 59, 119 and so on, for as long as the high score
        // is in the way.
        if (game.View() == "800_Highscore" && frame % 60 == 59)
            game.Press(Engine::Key::Enter);
        game.Frame();
    }
    game.Run(3.0f);
    game.Back();
    ASSERT_EQ(game.View(), "303_CityExpired");
    EXPECT_EQ(game.Text("Panel/Title"), LocalizationHelper::GetCityName("kyoto"));

    game.Tap("Panel/Go");
    Until("300_WorldMap");
    game.Run(1.0f);
    game.Back();
    Until("100_Home");
    EXPECT_EQ(Profile().Cities.SelectedCityID, Cities().GetFeaturedOrDefault());
    EXPECT_FALSE(Globe());
}

TEST_F(WorldMap, TakesTheGlobeAwayOnTheWayHome) {
    game.Back();
    EXPECT_EQ(game.View(), "100_Home");
    EXPECT_FALSE(Globe());
    Open();
    // A reopened map must have one marker per city; markers left over from the first time would
    // raise the count.
    EXPECT_EQ(Globe()->CityMarkers().size(), Cities().GetCities().size());
}

TEST_F(WorldMap, ShowsCitiesOfTheFarSideAtTheRimOfTheGlobe) {
    const Engine::Rect name = *Engine::PixelsOf(game.Find("nairobi/Name")->GetTransform());
    EXPECT_LT(name.max.x, Engine::Screen::Size().x) << "it is cut off";
    game.Tap("kyoto/Pin");
    game.Run(2.0f);
    EXPECT_EQ(game.Text("kyoto/Card/Name"), LocalizationHelper::GetCityName("kyoto"));
    EXPECT_LT(game.Find("lisbon/Pin")->Find<Engine::CanvasGroup>(Engine::Scope::Parents)->Alpha(), 0.5f)
        << "they stand back while one is looked at";
}

TEST_F(WorldMap, BringsEachCityToTheMiddle) {
    auto& map = *Engine::FindInScenes<WorldMapSlice>();
    for (const auto& marker : Globe()->CityMarkers()) {
        map.SwitchToCityMode(marker->CityId());
        game.Run(2.0f);
        // x and y run from 0 to 1 across the picture, so 0.5 is the middle. z is the distance from
        // the camera, and the limit of 9 rules out a city that is centred but hidden behind the
        // globe.
        const Engine::Vec3 seen = Camera().WorldToViewport(marker->GetTransform().Position());
        EXPECT_NEAR(seen.x, 0.5f, 0.01f) << marker->CityId();
        EXPECT_NEAR(seen.y, 0.5f, 0.01f) << marker->CityId();
        EXPECT_LT(seen.z, 9.0f) << marker->CityId() << " lies on the far side";
    }
    // Turns back after 0.1 seconds, so the end of the way out must not undo the city chosen in the
    // meantime.
    map.SwitchToWorldMode();
    game.Run(0.1f);  // on the way out he thinks better of it
    map.SwitchToCityMode("nairobi");
    game.Run(2.0f);
    EXPECT_EQ(map.CurrentMode(), MapUIMode::City);
    EXPECT_EQ(game.Text("nairobi/Card/Name"), LocalizationHelper::GetCityName("nairobi"));
    map.SwitchToWorldMode();
    game.Run(1.0f);
    EXPECT_EQ(map.CurrentMode(), MapUIMode::World);
}

TEST_F(WorldMap, FollowsFingers) {
    using enum Engine::TouchPhase;
    const auto turn = [&] { return Globe()->CameraController()->CurrentRotation().y; };
    const auto drag = [&](int finger, Engine::Vec2 from, Engine::Vec2 to) {
        for (float way = 0.1f; way <= 1.0f; way += 0.1f)
            Finger(finger, Moved, Engine::Lerp(from, to, way));
    };
    const Engine::Vec2 size = Engine::Screen::Size(), left = Scaled(size, {0.3f, 0.4f}),
                       right = Scaled(size, {0.7f, 0.4f});
    const float before = turn(), wide = Camera().FieldOfView();
    Finger(0, Began, left);
    drag(0, left, right);
    EXPECT_GT(Engine::DeltaAngle(before, turn()), 5.0f) << "the globe follows to the right";

    const float dragged = turn();
    // The first finger rests on the right and the second moves 50 pixels towards it from the left:
    // that must widen the view without turning the globe.
    Finger(1, Began, left);
    drag(1, left, left + Engine::Vec2{50.0f, 0.0f});
    EXPECT_GT(Camera().FieldOfView(), wide) << "closing fingers show more";
    EXPECT_NEAR(turn(), dragged, 0.01f);

    Finger(0, Ended, right);
    drag(1, left + Engine::Vec2{50.0f, 0.0f}, left);
    EXPECT_LT(Engine::DeltaAngle(dragged, turn()), -1.0f) << "the other finger goes on";
    Finger(1, Ended, left);
    const float released = turn();
    game.Frame();
    EXPECT_NE(turn(), released) << "it swings on";
}

TEST_F(WorldMap, FollowsAlsoAFingerThatCameDownOnAName) {
    using enum Engine::TouchPhase;
    const Engine::Vec2 name = game.MiddleOf(*game.Find("Pins/lisbon/Name"));
    const float before = Globe()->CameraController()->CurrentRotation().y;
    Finger(0, Began, name);
    // Ten moves of 10 pixels make 100, far enough to be a drag. The half second after the release
    // would give a mistaken tap time to open the city.
    for (float way = 10.0f; way <= 100.0f; way += 10.0f)
        Finger(0, Moved, name + Engine::Vec2{way, 0.0f});
    EXPECT_GT(Engine::DeltaAngle(before, Globe()->CameraController()->CurrentRotation().y), 5.0f);
    Finger(0, Ended, name + Engine::Vec2{100.0f, 0.0f});
    game.Run(0.5f);
    EXPECT_EQ(Engine::FindInScenes<WorldMapSlice>()->CurrentMode(), MapUIMode::World) << "that was no tap";
}

TEST_F(WorldMap, TurnsAsFarAsTheFingerGoesHoweverQuickTheFramesAre) {
    using enum Engine::TouchPhase;
    const Engine::Vec2 from = Scaled(Engine::Screen::Size(), {0.3f, 0.4f});
    std::vector<float> turns, swings;
    // Both rounds cover 100 pixels in 0.2 seconds: 4 frames of 0.05 seconds with 25 pixels each,
    // or 40 of 0.005 seconds with 2.5 pixels each.
    for (const float frames : {4.0f, 40.0f}) {  // for the same way in the same time
        Finger(0, Began, from);
        const float before = Globe()->CameraController()->CurrentRotation().y;
        for (float frame = 1.0f; frame <= frames; ++frame) {
            game.Part<Engine::Input>().Finger(0, Moved, from + Engine::Vec2{100.0f * frame / frames, 0.0f});
            game.Step(0.2f / frames);
        }
        turns.push_back(Engine::DeltaAngle(before, Globe()->CameraController()->CurrentRotation().y));
        Finger(0, Ended, from);
        // Five times as many frames make one second in both rounds. The swing is what the globe
        // has turned by then beyond the drag itself.
        for (float frame = 0.0f; frame < 5.0f * frames; ++frame)
            game.Step(0.2f / frames);
        swings.push_back(Engine::DeltaAngle(before, Globe()->CameraController()->CurrentRotation().y) - turns.back());
    }
    // Without the lower bounds, a globe that does not turn at all would pass the comparisons.
    EXPECT_GT(turns[0], 5.0f);
    EXPECT_NEAR(turns[0], turns[1], 0.1f);
    EXPECT_GT(swings[0], 0.5f);
    EXPECT_NEAR(swings[0], swings[1], 0.1f);
}

class WorldMapPages : public WorldMap {
protected:
    // A negative way goes left and leafs to the next city: -0.4 on a screen 540 pixels wide ends
    // 216 pixels to the left. The two seconds let the page come to rest.
    void Swipe(float way) {  // in parts of the screen's width
        const Engine::Vec2 size = Engine::Screen::Size(), from{size.x * 0.5f, size.y * 0.3f};
        Finger(0, Engine::TouchPhase::Began, from);
        for (float part = 0.1f; part <= 1.0f; part += 0.1f)
            Finger(0, Engine::TouchPhase::Moved, from + Engine::Vec2{size.x * way * part, 0.0f});
        Finger(0, Engine::TouchPhase::Ended, from + Engine::Vec2{size.x * way, 0.0f});
        game.Run(2.0f);
    }
    // The page number is used as an index into the markers, so dots and markers must have the same
    // order. A negative page means no city and gives an empty string.
    std::string Page() {
        const auto dots = Engine::FindInScenes<PaginationWidget>();
        return dots->CurrentPage() < 0 ? "" : Globe()->CityMarkers()[dots->CurrentPage()]->CityId();
    }
};

TEST_F(WorldMapPages, LeafThroughTheCities) {
    const auto city = [](int page) { return Globe()->CityMarkers()[page]->CityId(); };
    Engine::FindInScenes<WorldMapSlice>()->SwitchToCityMode(city(0));
    game.Run(2.0f);
    // The swipes lead to pages 0, 0, 1, 2 and 1: a tenth of the width is too little, a fifth is
    // enough, and twice that still moves by a single page.
    Swipe(0.4f);
    EXPECT_EQ(Page(), city(0)) << "nothing comes before the first one";
    Swipe(-0.1f);
    EXPECT_EQ(Page(), city(0)) << "that was too little";
    Swipe(-0.2f);
    EXPECT_EQ(Page(), city(1)) << "a thumb goes no further";
    Swipe(-0.4f);
    EXPECT_EQ(Page(), city(2));
    Swipe(0.4f);
    EXPECT_EQ(Page(), city(1));
    EXPECT_EQ(game.Text(city(2) + "/Card/Name"), LocalizationHelper::GetCityName(city(2)))
        << "its neighbour, the last of three pages";
}

TEST_F(WorldMapPages, ListWhatIsOpenFirst) {
    // Ownership changes while the map is closed, so the list is checked as it stands after opening
    // anew.
    game.Back();
    Cities().SetCityTemporarilyOwned(Cities().GetCity("valparaiso"));
    Open();
    Engine::FindInScenes<CityList>()->SetShownState(true, true);
    game.Run(0.1f);  // until its rows stand where they belong
    const Engine::Transform& rows = *game.Find("Rows/valparaiso")->GetTransform().Parent();
    std::string order;
    // The space after each name makes the comparison below match whole names.
    for (int i = 0; i < rows.ChildCount(); ++i)
        order += rows.Child(i).Name() + " ";
    EXPECT_TRUE(order.starts_with("valparaiso newyork ")) << order;
    game.Tap("Rows/kyoto");
    game.Run(2.0f);
    EXPECT_EQ(Page(), "kyoto");
    // The row has just led to its page; now a dot changes the page, and the focus in the list must
    // follow.
    game.Tap("Dots/lisbon");
    game.Run(2.0f);
    EXPECT_TRUE(game.Find("Rows/lisbon/Focus")) << "its row goes with the page";
}

}  // namespace
}  // namespace QARVO::Dunrail
