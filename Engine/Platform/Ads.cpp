/*
 * Supplies the ad network in use and the answers of one that has no ads. Current makes a plain
 * AdNetwork when none is set, and its shows end in a posted failure. That failure looks the
 * network up when it runs, so it goes to the listeners of whichever is current by then.
 */
#include "Engine/Platform/Ads.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Format.h"
#include "Engine/Task.h"

namespace Engine {

static PerWorld<std::shared_ptr<AdNetwork>> current;

std::vector<std::pair<std::string, std::string>> AdSegment::AsTexts() const {
    std::vector<std::pair<std::string, std::string>> texts{{"age", Format("{0}", age)},
                                                           {"lvl", Format("{0}", level)},
                                                           {"pay", isPaying ? "1" : "0"},
                                                           {"iapt", Format("{0}", iapt)},
                                                           {"ucd", Format("{0}", userCreationDate)}};
    // A custom key that equals a fixed one, such as "lvl", adds a second pair and replaces
    // nothing.
    texts.insert(texts.end(), customs.begin(), customs.end());
    return texts;
}

AdNetwork& AdNetwork::Current() {
    if (!*current)
        *current = std::make_shared<AdNetwork>();
    return **current;
}
void AdNetwork::SetCurrent(std::shared_ptr<AdNetwork> network) { *current = std::move(network); }

void AdNetwork::ShowRewarded(const std::string&) {
    // Raised right here, the failure would come inside the caller's own call.
    Post([] { Current().RewardedShowFailed.Raise({0, "there are no ads"}); });
}
void AdNetwork::ShowInterstitial(const std::string&) {
    Post([] { Current().InterstitialShowFailed.Raise({0, "there are no ads"}); });
}

}  // namespace Engine
