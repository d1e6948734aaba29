/*
 * Sets up the ad network for one user and makes the requests and ads that run on it.
 * InitializeInternal picks the app key, hands over consent, user and segment, and then starts the
 * network. The create methods take timeouts and retries from the configuration and give each ad a
 * callback that leads back to this provider when the ad ends. The short methods forward to
 * AdNetwork::Current(), which is looked up on each call, so no pointer to the network is stored.
 */
#include "Ads/Library/Ironsource/IronSourceAdManagerProvider.h"

#include "Ads/Library/AdRequestManager.h"
#include "Ads/Library/Ironsource/IronSourceAds.h"

namespace QARVO::Ads::Mediation::Ironsource {

using Engine::AdNetwork;

Engine::AdSegment IronsourceUserData::GenerateSegment() const {
    // The values are matched by position, so their order must follow the fields of AdSegment. The
    // custom parameters start empty and are filled below.
    Engine::AdSegment segment{Level, UserCreationDateUnixTimestamp(), NumberOfIAPs, Age, IsPaying(), {}};
    for (const auto& [key, parameter] : AllCustomParameters()) {
        // get_if gives null for any other type, so the pointer is tested before it is read.
        // Booleans are spelled out here in lower case; the other types go through Format, which
        // turns the number 7 into "7".
        const bool* const flag = std::get_if<bool>(&parameter);
        segment.customs[key] =
            flag ? (*flag ? "true" : "false")
                 : std::visit([](const auto& value) { return Engine::Format("{0}", value); }, parameter);
    }
    return segment;
}

void IronSourceAdManagerProvider::InitializeInternal(const Data::AdUserData& adUserData) {
    const IronsourceUserData user(adUserData);
    // The force flag outweighs the age: a user of 30 with ForceCOPPAOnlyConfiguration set gets the
    // child key.
    const std::string& appKey = _configuration->GetAppId(user.Age, user.ForceCOPPAOnlyConfiguration);
    // Tested before the network is touched, so without a key no listener is added and no setting
    // is sent.
    if (appKey.empty()) {
        _logger.Error("App Key for IronSource cannot be empty.");
        return;
    }

    AdNetwork& network = AdNetwork::Current();
    // The lambda captures nothing and looks the network up when a pause comes, so it depends
    // neither on this provider nor on the local reference.
    Network::AdRequestManager::Instance()->OnApplicationPauseEvent.Add(
        {Network::AdRequestManager::Instance().Get(),
         [](bool isPaused) { AdNetwork::Current().OnApplicationPause(isPaused); }});

    // Capitalised, unlike the "true" and "false" that GenerateSegment writes for custom
    // parameters.
    const auto text = [](bool flag) { return flag ? "True" : "False"; };
    // The sense is reversed: consent given sends "False" here, but true to SetConsent below.
    network.SetMetaData("do_not_sell", text(!user.ConsentGiven()));
    network.SetMetaData("Facebook_IS_CacheFlag", "ALL");
    network.SetUserId(user.UserId);
    network.SetConsent(user.ConsentGiven());
    // Built once, so that the logged segment is the one that is sent.
    const Engine::AdSegment segment = user.GenerateSegment();
    if (_configuration->Debug()) {
        std::string line = "Setting user segment: ";
        for (const auto& [key, value] : segment.AsTexts())
            line += key + ": " + value + ", ";
        _logger.Info(line + ".");
    }
    network.SetSegment(segment);
    // User id, consent and segment have been handed over by now, so they are in place when the
    // network starts.
    network.Init(appKey, _configuration->AdUnits());
    network.SetAdaptersDebug(_configuration->Debug());
    network.ShouldTrackNetworkState(false);
    for (const char* childFlag : {"AdMob_TFCD", "AdMob_TFUA", "AppLovin_AgeRestrictedUser", "is_child_directed",
                                  "AdColony_COPPA", "UnityAds_COPPA"})
        network.SetMetaData(childFlag, text(_configuration->IsChildDirected(user.Age)));
    // Both switches are needed; ValidateOnInitialize has no effect while Debug is off.
    if (_configuration->Debug() && _configuration->ValidateOnInitialize())
        ValidateIntegration();
}

// A Single request gets 0 retries, a Multiple one the configured maximum.
std::shared_ptr<Services::AdRequest> IronSourceAdManagerProvider::CreateRewardedAdRequest(
    std::string placementName, OnResponse onResponse, Engine::CancellationSource tokenSource,
    Services::RequestType requestType) {
    return std::make_shared<Network::RewardedAd::MobileRewardedAdRequest>(
        std::move(placementName), std::move(onResponse), std::move(tokenSource), RetriesOf(requestType),
        _configuration->RewardedAdRequestConfig()._requestTimeout, requestType);
}
std::shared_ptr<Services::AdRequest> IronSourceAdManagerProvider::CreateInterstitialAdRequest(
    std::string placementName, OnResponse onResponse, Engine::CancellationSource tokenSource,
    Services::RequestType requestType) {
    // The timeout comes from the interstitial settings, so it can differ from that of rewarded
    // ads.
    return std::make_shared<Network::Interstitial::MobileInterstitialRequest>(
        std::move(placementName), std::move(onResponse), std::move(tokenSource), RetriesOf(requestType),
        _configuration->InterstitialRequestConfig()._requestTimeout, requestType);
}

void IronSourceAdManagerProvider::SetupSegmentReceivedListener(Engine::Delegate<std::string> listener) {
    // The listener goes straight into the network's event, and the caller gets no handle to remove
    // it.
    AdNetwork::Current().SegmentReceived.Add(std::move(listener));
}
bool IronSourceAdManagerProvider::IsRewardedAdCapped(const std::string& placementName) {
    return AdNetwork::Current().IsRewardedCapped(placementName);
}
bool IronSourceAdManagerProvider::IsInterstitialCapped(const std::string& placementName) {
    return AdNetwork::Current().IsInterstitialCapped(placementName);
}
void IronSourceAdManagerProvider::SetUserConsent(bool consentGiven) { AdNetwork::Current().SetConsent(consentGiven); }
void IronSourceAdManagerProvider::ValidateIntegration() { AdNetwork::Current().ValidateIntegration(); }

std::shared_ptr<RewardedAd::AbstractRewardedAd> IronSourceAdManagerProvider::CreateRewardedAd(
    std::string placementName, Engine::Ref<RewardedAd::IRewardedAdListener> listener) {
    // The callback captures a bare `this`, so the provider must live until the ad has ended.
    return IronSourceRewardedAd::Create(_logger, std::move(placementName), std::move(listener),
                                        [this] { OnRewardedAdClosed(); });
}
std::shared_ptr<Interstitial::AbstractInterstitial> IronSourceAdManagerProvider::CreateInterstitial(
    std::string placementName, std::shared_ptr<Interstitial::IInterstitialListener> listener) {
    // An interstitial runs this callback before it tells its listener, whereas a rewarded ad runs
    // it last.
    return IronSourceInterstitial::Create(_logger, std::move(placementName), std::move(listener),
                                          [this] { OnInterstitialClosed(); });
}

static void Describe(Engine::TypeBuilder<IronSourceAdManagerProvider>& type) {
    type.Base<Provider::BaseAdManagerProvider>().Marked(MadeWithLog::For<IronSourceAdManagerProvider>());
}
static const Engine::Described<IronSourceAdManagerProvider> ironSourceAdManagerProvider;

}  // namespace QARVO::Ads::Mediation::Ironsource
