#include "Ads/Library/Ironsource/IronSourceAdConfiguration.h"

#include "Engine/Platform/Ads.h"
#include "Engine/Types.h"

namespace QARVO::Ads::Mediation::Ironsource::Configuration {

std::vector<std::string> IronSourceAdConfiguration::AdUnits() {
    if (!_adUnits) {
        using Engine::AdNetwork;
        _adUnits.emplace();
        for (const auto& [isOn, unit] :
             {std::pair(_rewardedVideo, AdNetwork::RewardedVideoUnit),
              std::pair(_interstitials, AdNetwork::InterstitialUnit), std::pair(_offerwall, AdNetwork::OfferwallUnit),
              std::pair(_banner, AdNetwork::BannerUnit)})
            if (isOn)
                _adUnits->emplace_back(unit);
    }
    return *_adUnits;
}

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
    const auto found = std::ranges::find(_userDataSets, name, &Data::UserDataSet::Name);
    return found == _userDataSets.end() ? nullptr : &*found;
}

using Rewarded = IronSourceAdConfiguration::RewardedAdRequestConfiguration;
using Interstitials = IronSourceAdConfiguration::InterstitialRequestConfiguration;

static void Describe(Engine::TypeBuilder<Rewarded>& type) {
    type.Field("_requestTimeout", &Rewarded::_requestTimeout)
        .Field("_availabilityCheckFrequency", &Rewarded::_availabilityCheckFrequency);
}
static void Describe(Engine::TypeBuilder<Interstitials>& type) {
    type.Field("_requestTimeout", &Interstitials::_requestTimeout)
        .Field("_requestRestartDelay", &Interstitials::_requestRestartDelay)
        .Field("_availabilityCheckFrequency", &Interstitials::_availabilityCheckFrequency);
}
void Describe(Engine::TypeBuilder<IronSourceAdConfiguration>& type) {
    using Self = IronSourceAdConfiguration;
    type.Base<AdConfiguration>()
        .Field("_debug", &Self::_debug)
        .Field("_validateOnInitialize", &Self::_validateOnInitialize)
        .Field("_rewardedVideo", &Self::_rewardedVideo)
        .Field("_interstitials", &Self::_interstitials)
        .Field("_offerwall", &Self::_offerwall)
        .Field("_banner", &Self::_banner)
        .Field("_rewardedAdRequestConfig", &Self::_rewardedAdRequestConfig)
        .Field("_interstitialRequestConfig", &Self::_interstitialRequestConfig)
        .Field("_adultAppAgeThreshold", &Self::_adultAppAgeThreshold)
        .Field("_adultIOSAppKey", &Self::_adultIOSAppKey)
        .Field("_childIOSAppKey", &Self::_childIOSAppKey)
        .Field("_adultAndroidAppKey", &Self::_adultAndroidAppKey)
        .Field("_childAndroidAppKey", &Self::_childAndroidAppKey)
        .Field("_adultAmazonAppKey", &Self::_adultAmazonAppKey)
        .Field("_childAmazonAppKey", &Self::_childAmazonAppKey)
        .Field("_userDataSets", &Self::_userDataSets);
}
static const Engine::Described<Rewarded> rewarded;
static const Engine::Described<Interstitials> interstitials;
static const Engine::Described<IronSourceAdConfiguration> described;

}  // namespace QARVO::Ads::Mediation::Ironsource::Configuration
