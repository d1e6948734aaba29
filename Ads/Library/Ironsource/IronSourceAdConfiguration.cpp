/*
 * Answers questions about the ad settings: which ad units are switched on, which app key fits an
 * age and a store, and which user data set has a given name. It also describes the fields to the
 * engine's type system, the nested request settings included. The unit list is worked out once and
 * kept, while keys and data sets are looked up anew on each call.
 */
#include "Ads/Library/Ironsource/IronSourceAdConfiguration.h"

#include "Engine/Platform/Ads.h"
#include "Engine/Types.h"

namespace QARVO::Ads::Mediation::Ironsource::Configuration {

std::vector<std::string> IronSourceAdConfiguration::AdUnits() {
    // The optional tells "not worked out yet" from "nothing is switched on", so an empty list is
    // kept as well.
    if (!_adUnits) {
        using Engine::AdNetwork;
        _adUnits.emplace();
        // The order of the pairs is the order of the result. With the default switches the list
        // holds the rewarded unit, then the interstitial one.
        for (const auto& [isOn, unit] :
             {std::pair(_rewardedVideo, AdNetwork::RewardedVideoUnit),
              std::pair(_interstitials, AdNetwork::InterstitialUnit), std::pair(_offerwall, AdNetwork::OfferwallUnit),
              std::pair(_banner, AdNetwork::BannerUnit)})
            if (isOn)
                _adUnits->emplace_back(unit);
    }
    return *_adUnits;
}

// With the default threshold of 16, age 15 gets the child key and age 16 the adult one, unless
// forceChild is set. The reference points into this object.
const std::string& IronSourceAdConfiguration::GetAndroidGooglePlayStoreAppId(int age, bool forceChild) const {
    return forceChild || IsChildDirected(age) ? _childAndroidAppKey : _adultAndroidAppKey;
}
const std::string& IronSourceAdConfiguration::GetAndroidAmazonStoreAppId(int age, bool forceChild) const {
    return forceChild || IsChildDirected(age) ? _childAmazonAppKey : _adultAmazonAppKey;
}
const std::string& IronSourceAdConfiguration::GetIOSAppId(int age, bool forceChild) const {
    return forceChild || IsChildDirected(age) ? _childIOSAppKey : _adultIOSAppKey;
}

Data::UserDataSet* IronSourceAdConfiguration::UserDataSetWithName(std::string_view name) {
    // Takes the first match if two sets share a name. The pointer goes stale once the vector
    // reallocates.
    const auto found = std::ranges::find(_userDataSets, name, &Data::UserDataSet::Name);
    return found == _userDataSets.end() ? nullptr : &*found;
}

using Rewarded = IronSourceAdConfiguration::RewardedAdRequestConfiguration;
using Interstitials = IronSourceAdConfiguration::InterstitialRequestConfiguration;

static void Describe(Engine::TypeBuilder<Rewarded>& type) {
    type.Field<&Rewarded::_requestTimeout>().Field<&Rewarded::_availabilityCheckFrequency>();
}
static void Describe(Engine::TypeBuilder<Interstitials>& type) {
    type.Field<&Interstitials::_requestTimeout>()
        .Field<&Interstitials::_requestRestartDelay>()
        .Field<&Interstitials::_availabilityCheckFrequency>();
}
// Not static like the two above, since the header declares it as a friend to let it name private
// fields. _adUnits is left out, as it follows from the four switches.
void Describe(Engine::TypeBuilder<IronSourceAdConfiguration>& type) {
    using Self = IronSourceAdConfiguration;
    type.Base<AdConfiguration>()
        .Field<&Self::_debug>()
        .Field<&Self::_validateOnInitialize>()
        .Field<&Self::_rewardedVideo>()
        .Field<&Self::_interstitials>()
        .Field<&Self::_offerwall>()
        .Field<&Self::_banner>()
        .Field<&Self::_rewardedAdRequestConfig>()
        .Field<&Self::_interstitialRequestConfig>()
        .Field<&Self::_adultAppAgeThreshold>()
        .Field<&Self::_adultIOSAppKey>()
        .Field<&Self::_childIOSAppKey>()
        .Field<&Self::_adultAndroidAppKey>()
        .Field<&Self::_childAndroidAppKey>()
        .Field<&Self::_adultAmazonAppKey>()
        .Field<&Self::_childAmazonAppKey>()
        .Field<&Self::_userDataSets>();
}
static const Engine::Described<Rewarded> rewarded;
static const Engine::Described<Interstitials> interstitials;
static const Engine::Described<IronSourceAdConfiguration> described;

}  // namespace QARVO::Ads::Mediation::Ironsource::Configuration
