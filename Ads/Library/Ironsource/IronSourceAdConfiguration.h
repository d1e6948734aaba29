/*
 * Holds the settings for the ad network: which kinds of ad are on, the timing of requests, and the
 * app keys by store and age group. Age and a force flag together choose between the adult and the
 * child key of a store. Most of it is read through const accessors, but AdUnits fills a cache and
 * UserDataSetWithName hands out a pointer through which the caller can change the set.
 */
#pragma once

#include "Ads/Library/AdConfiguration.h"
#include "Ads/Library/AdUserData.h"

namespace QARVO::Ads::Mediation::Ironsource::Configuration {

class IronSourceAdConfiguration final : public AdConfiguration {
public:
    static constexpr int DefaultRewardedAdRequestTimeout = 20;
    static constexpr int DefaultInterstitialRequestTimeout = 20;
    static constexpr int DefaultInterstitialRequestRetryDelay = 20;
    static constexpr int DefaultAvailabilityCheckFrequency = 3;

    struct RewardedAdRequestConfiguration {
        int _requestTimeout = DefaultRewardedAdRequestTimeout;  // seconds
        int _availabilityCheckFrequency = DefaultAvailabilityCheckFrequency;
    };
    struct InterstitialRequestConfiguration {
        int _requestTimeout = DefaultInterstitialRequestTimeout;  // seconds
        int _requestRestartDelay = DefaultInterstitialRequestRetryDelay;
        int _availabilityCheckFrequency = DefaultAvailabilityCheckFrequency;
    };

    bool Debug() const { return _debug; }
    bool ValidateOnInitialize() const { return _validateOnInitialize; }
    const RewardedAdRequestConfiguration& RewardedAdRequestConfig() const { return _rewardedAdRequestConfig; }
    const InterstitialRequestConfiguration& InterstitialRequestConfig() const { return _interstitialRequestConfig; }

    // The first call fixes the list; a switch changed later no longer alters it. Callers get a
    // copy.
    std::vector<std::string> AdUnits();  // by the network's names

    // Players below the threshold have keys of their own, for ads that suit children.
    bool IsChildDirected(int age) const { return age < _adultAppAgeThreshold; }
    // Takes its key from the Google Play pair; the Amazon and iOS keys have to be asked for by
    // their own methods.
    const std::string& GetAppId(int age, bool forceChild) const {
        return GetAndroidGooglePlayStoreAppId(age, forceChild);
    }
    const std::string& GetAndroidGooglePlayStoreAppId(int age, bool forceChild) const;
    const std::string& GetAndroidAmazonStoreAppId(int age, bool forceChild) const;
    const std::string& GetIOSAppId(int age, bool forceChild) const;

    Data::UserDataSet* UserDataSetWithName(std::string_view name);  // or none
    // Runs the whole search, so a caller that also wants the set should call UserDataSetWithName
    // once and test for null.
    bool HasUserDataSetWithName(std::string_view name) { return UserDataSetWithName(name) != nullptr; }

private:
    friend void Describe(Engine::TypeBuilder<IronSourceAdConfiguration>& type);

    bool _debug = false;                 // print what the network's library logs
    bool _validateOnInitialize = false;  // together with _debug
    bool _rewardedVideo = true;
    bool _interstitials = true;
    bool _offerwall = false;
    bool _banner = false;
    RewardedAdRequestConfiguration _rewardedAdRequestConfig;
    InterstitialRequestConfiguration _interstitialRequestConfig;
    int _adultAppAgeThreshold = 16;  // the youngest who counts as adult
    // Empty until configured. IronSourceAdManagerProvider::InitializeInternal logs an error and
    // stops if the key it picks is empty.
    std::string _adultIOSAppKey, _childIOSAppKey;
    std::string _adultAndroidAppKey, _childAndroidAppKey;
    std::string _adultAmazonAppKey, _childAmazonAppKey;
    std::vector<Data::UserDataSet> _userDataSets;
    // Without a value until AdUnits is first called.
    std::optional<std::vector<std::string>> _adUnits;
};

}  // namespace QARVO::Ads::Mediation::Ironsource::Configuration
