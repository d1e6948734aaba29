/*
 * Checks what the attribution service is told at the start, depending on the player's consent. The
 * fixture loads a configuration whose event prefix is "test" and marks a fresh registration;
 * Start() then initializes the attribution and returns the list of calls made so far.
 */
#include "Analytics/Attribution/AppUserAttribution.h"
#include "Engine/Platform/Attribution.h"
#include "Engine/Platform/Preferences.h"
#include "Tests/Meta/Days.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail::Meta {
namespace {

using testing::ElementsAre;

struct Attribution : testing::Test {
    Attribution() {
        Engine::ContentStore::Current().Load(
            R"({"type": "AppsFlyerConfiguration", "name": "UserAttributionConfiguration", "_eventsPrefix": "test"})",
            "Content/GeneratedBuildResources/UserAttributionConfiguration.json");
        // Marks an account that was just made, which the first start with consent reports and
        // clears.
        Engine::Preferences::SetInt("did_register", 1);
        game.profile.Identity.ProfileID = "ada";
    }
    std::vector<std::string> Start() {
        Engine::Detach(attribution.Initialize());
        return Engine::Attribution::Current().Calls();
    }

    Days game{*Engine::DateTime::From(2030, 6, 3, 10)};
    AppUserAttribution attribution;
};

TEST_F(Attribution, TellsOfTheStartAndOnceOfANewAccount) {
    game.profile.DataConsent.Consent = ConsentStatus::Given;
    const std::vector<std::string> calls = Start();
    // Guards begin() + 6 below, which would run past the end of a shorter list.
    ASSERT_GE(calls.size(), 6u);  // one more where analytics are missing
    EXPECT_THAT(std::vector(calls.begin(), calls.begin() + 6),
                ElementsAre("no debug", "user ada", "init", "start", "event test_af_login",
                            "event test_af_complete_registration"));
    EXPECT_EQ(Engine::Preferences::GetInt("did_register"), 0);
    // The list holds all calls so far, so an equal list means that the second start added none.
    EXPECT_EQ(Start(), calls) << "it has begun already";
}

// The service is still set up and told the user, but then stopped, and no event follows, although
// a registration is waiting.
TEST_F(Attribution, SaysNothingOfWhoDoesNotAgree) {
    game.profile.DataConsent.Consent = ConsentStatus::Refused;
    EXPECT_THAT(Start(), ElementsAre("no debug", "user ada", "init", "stop"));
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
