/*
 * Drives the ad library from request to answer and from play to close, mostly against a network
 * that just records calls and whose events the tests raise by hand. The fixture puts that network
 * and a configuration in place before a test calls Start, because the manager takes its key and
 * its consent settings from there to the network. Results are looked for after the world has run
 * for a while, so a check placed directly after an event may come too early. Tracking permission
 * and capping conditions are tried apart from this path.
 */
#include "Ads/InterstitialAd.h"
#include "Ads/Library/AdDispatcher.h"
#include "Ads/Library/AdManager.h"
#include "Ads/Library/Ironsource/IronSourceAdManagerProvider.h"
#include "Ads/Library/TrackingAuthorization.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/NativeCalls.h"
#include "Server/Ads.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>

#include <thread>

namespace QARVO::Ads {
namespace {

using Interstitial::InterstitialStatus;
using RewardedAd::RewardedAdStatus;
using Services::AdResponse;
using Services::RequestType;
using Services::ResponseStatus;
using testing::ElementsAre;

/// Keeps what the library asks of the network, and reports what a test says.
struct ScriptedNetwork final : Engine::AdNetwork {
    void Init(const std::string& appKey, const std::vector<std::string>&) override { key = appKey; }
    void SetMetaData(const std::string& name, const std::string& text) override { metaData[name] = text; }
    void SetConsent(bool isGiven) override { hasConsent = isGiven; }
    void SetSegment(const Engine::AdSegment& given) override { segment = given; }
    bool HasRewarded() const override { return hasRewarded; }
    void ShowRewarded(const std::string& placement) override { shown.push_back(placement); }
    bool IsRewardedCapped(const std::string&) const override { return false; }
    bool HasInterstitial() const override { return hasInterstitial; }
    void ShowInterstitial(const std::string& placement) override { shown.push_back(placement); }

    std::string key;
    std::map<std::string, std::string> metaData;
    // Empty until SetConsent is called, so a test can tell a refusal from no call at all.
    std::optional<bool> hasConsent;
    Engine::AdSegment segment;
    // An ad is ready from the beginning, so requests succeed unless a test clears this.
    bool hasRewarded = true;
    bool hasInterstitial = false;
    std::vector<std::string> shown;
};

struct RewardedListener final : Engine::Component, RewardedAd::IRewardedAdListener {
    void OnRewardedAdClosed(RewardedAdStatus status, const std::shared_ptr<const Data::Placement>& placement) override {
        // Turns each end into text, so that one list holds both outcome and prize. A success gives
        // the placement's text, such as "revive : life : 1"; for another status the placement
        // isn't touched.
        ends.push_back(status == RewardedAdStatus::Success ? placement->ToString() : "closed early");
    }
    void OnRewardedAdWatchFailure() override { ends.emplace_back("failed"); }
    std::vector<std::string> ends;
};
void Describe(Engine::TypeBuilder<RewardedListener>& type) { type.Base<Engine::Component>(); }
const Engine::Described<RewardedListener> listenerType;

struct InterstitialListener final : Interstitial::IInterstitialListener {
    void OnInterstitialClosed(InterstitialStatus) override { ++closed; }
    void OnInterstitialWatchFailure() override { ++failed; }
    int closed = 0, failed = 0;
};

class AdLibraryTest : public testing::Test {
protected:
    AdLibraryTest() {
        Engine::AdNetwork::SetCurrent(network);
        // The two keys differ, so the key that reaches the network shows which of them was chosen
        // for the player.
        Engine::ContentStore::Current().Load(
            R"({"type": "IronSourceAdConfiguration", "name": "AdConfiguration",
                "_adultAndroidAppKey": "adult", "_childAndroidAppKey": "child"})",
            "Content/GeneratedBuildResources/AdConfiguration.json");
    }
    void Start(int age = 30, bool hasConsent = true) {
        ads.Initialize(Core::Logging::Log::Null, std::make_shared<Data::AdUserData>(
                                                     "player", 3, age, 0, hasConsent, Engine::DateTime::UnixEpoch(),
                                                     Data::CustomParameters{{"accountLifetime", 3600}}));
        ASSERT_TRUE(ads.IsInitialized());
    }
    void Request(RequestType type) {
        ads.RequestRewardedAd("revive", type, token,
                              [this](AdResponse& response) { answers.push_back(response.Status); });
    }

    // Must stay above button: members are built in the order of their declaration, and button is
    // spawned in this world.
    Dunrail::TestWorld world;
    std::shared_ptr<ScriptedNetwork> network = std::make_shared<ScriptedNetwork>();
    AdManager& ads = AdManager::Instance();
    RewardedListener& button = world.Spawn<RewardedListener>("Button");
    Engine::CancellationSource token;
    std::vector<ResponseStatus> answers;
};

TEST_F(AdLibraryTest, WithoutAStartEveryPlacementIsCappedAndNothingCanBeAsked) {
    EXPECT_TRUE(ads.IsRewardedAdCapped("revive"));
    EXPECT_FALSE(ads.IsAdActive());
    // A request before the start throws at once instead of calling back with a status.
    EXPECT_THROW(Request(RequestType::Single), AdManagerNotInitialized);
}

// At 15 the player gets the child's key and counts as child-directed, yet his consent stands and
// "do_not_sell" is "False". At 12, in the next test, the same consent is turned into a refusal.
// Being treated as a child and being able to consent therefore hang on different ages.
TEST_F(AdLibraryTest, TellsTheNetworkWhoPlays) {
    Start(15, true);

    EXPECT_EQ(network->key, "child");
    EXPECT_EQ(network->metaData["do_not_sell"], "False");
    EXPECT_EQ(network->metaData["is_child_directed"], "True");
    EXPECT_EQ(network->hasConsent, true);
    EXPECT_EQ(network->segment.customs["accountLifetime"], "3600");
    EXPECT_EQ(network->segment.customs["consentGiven"], "true");
    // Exactly these two calls, in this order; one more native call during the start would fail the
    // test.
    EXPECT_THAT(Engine::NativeCalls::Current().Calls(),
                ElementsAre("com.qarvo.ads.FacebookAds.EnableLDUHelper.EnableLDU(false)",
                            "com.qarvo.ads.AdColony.ConsentAPIHelper.SetAdColonyConsent(true, true)"));
}

TEST_F(AdLibraryTest, TakesNoConsentFromChildren) {
    Start(12, true);
    EXPECT_EQ(network->metaData["do_not_sell"], "True");
    EXPECT_EQ(network->hasConsent, false);
    EXPECT_EQ(network->segment.customs["consentGiven"], "false");
}

// The cancelled request stands between two live ones, and its callback fails the test if it is
// ever called. Two successes show that it is passed over without holding up the one behind it.
TEST_F(AdLibraryTest, AnswersRequestsOneAfterTheOtherAndCancelledOnesNever) {
    Start();
    Request(RequestType::Single);
    Engine::CancellationSource other;
    ads.RequestRewardedAd("coins", RequestType::Single, other, [](AdResponse&) { FAIL() << "it was cancelled"; });
    other.Cancel();
    Request(RequestType::Single);
    world.Run(1.0f);
    EXPECT_THAT(answers, ElementsAre(ResponseStatus::Success, ResponseStatus::Success));
}

TEST_F(AdLibraryTest, GivesUpOnARequestInTime) {
    Start();
    network->hasRewarded = false;
    Request(RequestType::Single);
    // No answer after 19 seconds and a timeout by 21: the limit for a single request lies between
    // them.
    world.Run(19.0f);
    EXPECT_TRUE(answers.empty());
    world.Run(2.0f);
    EXPECT_THAT(answers, ElementsAre(ResponseStatus::Timeout));

    Request(RequestType::Multiple);  // tries again, and finds the ad that came late
    // A single request would have ended long before 50 seconds. This one has sent no answer by
    // then, as the list below has room for just one more, the success.
    world.Run(50.0f);
    network->hasRewarded = true;
    world.Run(1.0f);
    EXPECT_THAT(answers, ElementsAre(ResponseStatus::Timeout, ResponseStatus::Success));
}

// The close is raised first, the reward later or not at all. After 0 or 1 second the prize still
// counts; after 3 the ad has already ended as "closed early", and the late reward adds no second
// end.
TEST_F(AdLibraryTest, PaysForARewardUpToTwoSecondsAfterTheClose) {
    struct Case {
        std::optional<float> reward;  // seconds after the close
        const char* end;
    };
    Start();
    int opened = 0, closed = 0;
    ads.AddOnAnyAdOpened({&button, [&] { ++opened; }});
    ads.AddOnAnyAdClosed({&button, [&] { ++closed; }});
    for (const Case& c : {Case{0.0f, "revive : life : 1"}, Case{1.0f, "revive : life : 1"}, Case{3.0f, "closed early"},
                          Case{{}, "closed early"}}) {
        button.ends.clear();
        // A new ad for each case, because an ad can be played only once.
        ASSERT_TRUE(ads.Play(ads.CreateRewardedAd("revive", &button)));
        EXPECT_TRUE(ads.IsAdActive());
        network->RewardedClosed.Raise();
        if (c.reward) {
            world.Run(*c.reward);
            network->Rewarded.Raise({"revive", "life", 1});
        }
        // Lets the wait for a reward run out where none has come; before that the ad would still
        // be open.
        world.Run(3.0f);
        EXPECT_THAT(button.ends, ElementsAre(c.end));
        EXPECT_FALSE(ads.IsAdActive());
    }
    EXPECT_EQ(opened, 4);
    EXPECT_EQ(closed, 4);
}

TEST_F(AdLibraryTest, AnAdThatCantBeShownEndsAsWell) {
    Start();
    const auto ad = ads.CreateRewardedAd("revive", &button);
    ads.Play(ad);
    network->RewardedShowFailed.Raise({7, "no film"});
    world.Run(0.1f);
    EXPECT_THAT(button.ends, ElementsAre("failed"));
    EXPECT_FALSE(ads.IsAdActive());
    // An ad is spent by the attempt to play it, even when the network couldn't show it.
    EXPECT_FALSE(ads.Play(ad)) << "it was played already";
}

TEST_F(AdLibraryTest, AnInterstitialHearsOnlyOfItsOwnEnd) {
    Start();
    const auto waiting = std::make_shared<InterstitialListener>(), playing = std::make_shared<InterstitialListener>();
    ads.CreateInterstitial("after a reward", waiting);
    ads.CreateInterstitial("home", playing);
    ASSERT_TRUE(ads.PlayLoadedInterstitial("home"));
    // Comes while "home" is playing and concerns neither ad: the waiting listener must hear
    // nothing of it and its ad must stay ready.
    network->InterstitialLoadFailed.Raise({1, "the next one didn't load"});
    network->InterstitialClosed.Raise();
    world.Run(0.1f);

    EXPECT_EQ(playing->closed, 1);
    EXPECT_EQ(waiting->closed + waiting->failed, 0);
    // The network's hasInterstitial is false throughout, so readiness here comes from the ad that
    // was created, and playing uses it up.
    EXPECT_TRUE(ads.HasInterstitialReady("after a reward"));
    EXPECT_FALSE(ads.HasInterstitialReady("home"));
}

TEST_F(AdLibraryTest, OfTwoWhoShareAPlacementHeHearsWhoPlayed) {
    Start();
    network->hasInterstitial = true;
    int first = 0, second = 0;
    const auto ad = std::make_shared<Dunrail::Meta::BaseInterstitialAd>([&] { ++first; });
    const auto other = std::make_shared<Dunrail::Meta::BaseInterstitialAd>([&] { ++second; });
    for (const auto& each : {ad, other})
        each->RequestInterstitial("after a reward", RequestType::Single, {});
    world.Run(1.0f);

    // Both ads have asked for the same placement, so its name can't tell whose end it is. The
    // close has to reach the one that was played, and only that one.
    ASSERT_TRUE(ad->TryPlayInterstitial("after a reward"));
    network->InterstitialClosed.Raise();
    world.Run(0.1f);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 0);
}

TEST_F(AdLibraryTest, BringsNotificationsOfAnyThreadInOrder) {
    Start();
    std::vector<int> heard;
    // The list has no lock. That holds only because this thread does no more than queue the calls,
    // while the world's steps below run them on the test's own thread.
    std::thread network_([&] {
        for (int i = 0; i < 7; ++i)
            AdDispatcher::Enqueue([&heard, i] { heard.push_back(i); });
    });
    while (heard.size() < 7)
        world.Step(0.01f);
    network_.join();
    // Queued after the join, so these seven can't overtake the first seven, and one order from 0
    // to 13 can be expected.
    for (int i = 7; i < 14; ++i)
        AdDispatcher::Enqueue([&heard, i] { heard.push_back(i); });
    world.Run(0.2f);
    EXPECT_THAT(heard, ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13));
}

TEST_F(AdLibraryTest, TheOwnNetworkShowsOneAdAtATime) {
    Server::Ads::Ended end;
    // Keeps the callback of the shown ad, so that the test decides when the film ends; until then
    // the network has no other ad to offer.
    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>(
        [&](Server::Ads::Kind, const std::string&, Server::Ads::Ended ended) { end = std::move(ended); }));
    Start();
    ads.Play(ads.CreateRewardedAd("revive", &button));
    world.Run(0.1f);
    EXPECT_FALSE(Engine::AdNetwork::Current().HasRewarded());
    end(true);
    world.Run(0.1f);
    // The prize is "reward" here, where the scripted network's event named "life": the text comes
    // from what the network reports.
    EXPECT_THAT(button.ends, ElementsAre("revive : reward : 1"));
    EXPECT_TRUE(Engine::AdNetwork::Current().HasRewarded());
}

TEST_F(AdLibraryTest, TrackingNeedsNoPermissionHere) {
    auto status = Authorization::ATTrackingAuthorizationPlugin::RequestAuthorization(true, {});
    world.Run(0.1f);
    EXPECT_EQ(status.Result(),
              Authorization::ATTrackingManagerAuthorizationStatus::ATTrackingManagerAuthorizationNotSupported);
}

TEST(ClientCapping, APlacementsOwnConditionCountsForAllKindsOfAds) {
    struct Switch final : Conditionals::ClientCappingConditional {
        bool isOn = true;
        bool IsPlacementCapped() override { return isOn; }
    };
    Dunrail::TestWorld world;
    Switch own, all;
    // The first condition is tied to "revive" alone, whatever the kind of ad; the second to
    // rewarded ads, whatever the placement. An interstitial for "coins" falls under neither.
    auto& list = world.Data<Conditionals::ClientCappingConditionalList>(
        "Capping",
        {{"_placementConditionals", std::vector{Conditionals::PlacementConditionalEntry{"revive", &own}}},
         {"_rewardedAdConditionals", std::vector{Engine::Ref<Conditionals::ClientCappingConditional>(&all)}}});
    EXPECT_TRUE(list.IsPlacementCapped(AdUnit::Interstitial, "revive"));
    EXPECT_FALSE(list.IsPlacementCapped(AdUnit::Interstitial, "coins"));
    EXPECT_TRUE(list.IsPlacementCapped(AdUnit::RewardedAd, "coins"));
    // Both have to be off, since a rewarded ad for "revive" is subject to both.
    own.isOn = all.isOn = false;
    EXPECT_FALSE(list.IsPlacementCapped(AdUnit::RewardedAd, "revive"));
}

}  // namespace
}  // namespace QARVO::Ads
