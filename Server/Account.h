#pragma once

#include "Engine/OrderedMap.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Server {

// Times are ticks of UTC.

/// A best score that somebody told, for one competition.
struct Score {
    std::int64_t at = 0;
    std::int64_t value = 0;
    std::string metadata;  // what came with it, as JSON
};

/// That somebody takes part in a competition.
struct Membership {
    std::string id;  // the challenge, or the tournament's country
    std::int64_t start = 0;
    std::int64_t end = 0;
};

/// All that the back end knows of one user.
struct Account {
    std::int64_t since = 0;
    std::vector<std::string> refreshTokens;                        // one for each device
    Engine::OrderedMap<std::string, std::int64_t> identityTokens;  // until when
    Engine::OrderedMap<std::string, std::string> links;            // sign-in provider to the id there

    std::string profile;  // the copy of his progress, as it came
    std::int32_t profileVersion = 0;
    std::int64_t profileUpdated = 0;  // 0: there is no copy

    // By the number of the provider.
    Engine::OrderedMap<std::string, std::string> toldIds;                 // his own, for friends to find
    Engine::OrderedMap<std::string, std::vector<std::string>> friendIds;  // of those whom he knows

    Engine::OrderedMap<std::string, std::int64_t> metrics;       // by number: 0 best score, 1 runs
    Engine::OrderedMap<std::int64_t, std::int64_t> records;      // best scores by the Monday from which they count
    Engine::OrderedMap<std::string, std::vector<Score>> scores;  // by competition
    Engine::OrderedMap<std::string, Membership> memberships;     // by challenge, and "tournament"

    std::vector<std::string> readMails;
    std::vector<std::string> usedCodes;  // with an earlier release: now the player's wallet knows them
};

struct Accounts {
    Engine::OrderedMap<std::string, Account> byUser;
    std::int32_t lastNumber = 0;  // of a registered user
};

}  // namespace Server
