/*
 * Tries the editor's own ads in two parts: the services must answer requests as their
 * configuration says, and a played ad must pay only those who watch long enough. Ask drives a
 * service without a game, by stepping the world and the service together. The second test plays
 * ads in a running game, closes them with a key and then empties AdDispatcher, through which their
 * ends arrive.
 */
#include "Ads/Library/AdDispatcher.h"
#include "Ads/Library/Editor/EditorAds.h"
#include "Engine/Input/Input.h"
#include "Tests/Screens.h"

#include <gmock/gmock.h>

namespace QARVO::Ads::Editor {
namespace {

using Configuration::AdAvailability;
using Configuration::WatchFailureType;
using Services::ResponseStatus;
using Rewarded = EditorAdConfiguration::RewardedAdRequestConfiguration;
using Interstitials = EditorAdConfiguration::InterstitialRequestConfiguration;

template <class Service, class Configuration>
std::vector<ResponseStatus> Ask(Dunrail::TestWorld& world, const Configuration& configuration, float seconds) {
    std::vector<ResponseStatus> answers;
    // A new service for each call, so a request that got no answer can't show up in the next
    // call's list.
    const auto service = std::make_shared<Service>();
    service->EnqueueRequest(std::make_shared<EditorRequest<Configuration>>(
        "p", [&](Services::AdResponse& response) { answers.push_back(response.Status); }, Engine::CancellationSource(),
        Services::RequestType::Single, 0, configuration));
    for (float time = 0.0f; time < seconds; time += 0.05f) {
        world.Step(0.05f);
        // Nobody else updates this service, so it is done by hand after each step of the world; 4
        // seconds make about 80 rounds.
        service->Update();
    }
    return answers;
}

TEST(EditorAds, LoadAsTheyAreToldTo) {
    using testing::ElementsAre;
    Dunrail::TestWorld world;
    Rewarded rewarded;
    // No answer within 2.8 seconds but a success within 4: loading takes time even when an ad is
    // available.
    EXPECT_THAT(Ask<EditorRewardedAdService>(world, rewarded, 2.8f), ElementsAre());
    EXPECT_THAT(Ask<EditorRewardedAdService>(world, rewarded, 4.0f), ElementsAre(ResponseStatus::Success));
    rewarded._adAvailability = AdAvailability::Never;
    EXPECT_THAT(Ask<EditorRewardedAdService>(world, rewarded, 4.0f), ElementsAre(ResponseStatus::Timeout));
    Interstitials interstitials;
    EXPECT_THAT(Ask<EditorInterstitialAdService>(world, interstitials, 4.0f), ElementsAre(ResponseStatus::Success));
    // Lies above a full chance of 1, so the failure doesn't hang on luck.
    interstitials._requestFailureRate = 1.1f;
    EXPECT_THAT(Ask<EditorInterstitialAdService>(world, interstitials, 4.0f), ElementsAre(ResponseStatus::Timeout));

    // "All" caps whatever is asked for and "None" nothing; another text caps just the placement of
    // that name.
    for (const auto& [capped, isCapped] : {std::pair{"All", true}, {"None", false}, {"p", true}, {"q", false}}) {
        rewarded._cappedAdPlacement = capped;
        EXPECT_EQ(rewarded.IsAdPlacementCapped("p"), isCapped) << capped;
    }
}

struct Viewer final : Engine::Component, RewardedAd::IRewardedAdListener {
    void OnRewardedAdClosed(RewardedAd::RewardedAdStatus status,
                            const std::shared_ptr<const Data::Placement>&) override {
        end = status;
    }
    void OnRewardedAdWatchFailure() override {}
    // Empty until a close is reported, so an ad that never tells its listener fails the comparison
    // too.
    std::optional<RewardedAd::RewardedAdStatus> end;
};
void Describe(Engine::TypeBuilder<Viewer>& type) { type.Base<Engine::Component>(); }
const Engine::Described<Viewer> viewer;

TEST(EditorAds, PayWhoWatchesToTheEnd) {
    using RewardedAd::RewardedAdStatus;
    struct Case {
        float watched, failureRate;
        WatchFailureType failure;
        bool closesItself;
        RewardedAdStatus end;
    };
    Dunrail::Game game;
    for (const auto& [watched, rate, failure, closesItself, end] :
         {Case{2.0f, 0.0f, WatchFailureType::ManualClose, false, RewardedAdStatus::Failure},
          {5.5f, 0.0f, WatchFailureType::ManualClose, false, RewardedAdStatus::Success},
          {5.5f, 2.0f, WatchFailureType::ManualClose, false, RewardedAdStatus::Failure},
          {5.5f, 2.0f, WatchFailureType::ForceClose, true, RewardedAdStatus::Failure}}) {
        auto& listener = game.Spawn<Viewer>("Viewer");
        int closed = 0;
        // With a length of 5 seconds, 2 watched are too few and 5.5 are enough. A failure rate of
        // 2 spoils even the full watch.
        const auto ad = std::make_shared<EditorRewardedAd>(Core::Logging::Log::Null, &listener, "p", 5.0f, 0.0f, rate,
                                                           failure, 3, [&closed] { ++closed; });
        ASSERT_TRUE(ad->Play());
        game.Run(watched);
        EXPECT_EQ(closed, closesItself ? 1 : 0);
        // Pressed in all four cases. Where the ad has already closed itself, the key must not
        // count a second close.
        game.Press(Engine::Key::LeftControl);
        game.Run(0.1f);
        // Delivers what the ad has queued; the listener's end is checked right after.
        AdDispatcher::Update();
        EXPECT_EQ(closed, 1);
        EXPECT_EQ(listener.end, end);
    }
}

}  // namespace
}  // namespace QARVO::Ads::Editor
