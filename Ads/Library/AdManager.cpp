/*
 * Starts the ad library, then passes what the game asks for on to the one provider it found.
 * `Initialize` must run to its end first: it sets up the request queues, picks a provider and a
 * matching configuration, and runs the adapters' hooks around the provider's start. After that an
 * ad is requested, created, held under its placement until it is played, and then let go. Rewarded
 * ads and interstitials wait in separate lists, where a newer ad takes the place of an older one
 * of the same placement.
 */
#include "Ads/Library/AdManager.h"

#include "Ads/Library/AdRequestManager.h"

namespace QARVO::Ads {

using Interstitial::AbstractInterstitial;
using Provider::BaseAdManagerProvider;
using Provider::IAdapterOnPostInit;
using Provider::IAdapterOnPreInit;
using RewardedAd::AbstractRewardedAd;

// One of the two has a small first letter.
static const std::string& PlacementOf(const AbstractRewardedAd& ad) { return ad.placementName; }
static const std::string& PlacementOf(const AbstractInterstitial& ad) { return ad.PlacementName; }

// Returns a pointer of its own rather than a reference into the list, so the ad outlives its
// removal from there. Null when the placement holds none.
template <class Ad>
static std::shared_ptr<Ad> FindLoaded(const std::vector<std::shared_ptr<Ad>>& loaded, std::string_view placementName) {
    const auto found = std::ranges::find_if(loaded, [&](const auto& ad) { return PlacementOf(*ad) == placementName; });
    return found == loaded.end() ? nullptr : *found;
}
// With ads for "a" and "b" held, a new one for "a" leaves "b" and the new "a".
template <class Ad>
static std::shared_ptr<Ad> Hold(std::vector<std::shared_ptr<Ad>>& loaded, std::shared_ptr<Ad> ad) {
    // When the provider made none, the list stays as it was, and an earlier ad of the placement
    // can still be played.
    if (ad) {
        std::erase_if(loaded, [&](const auto& other) { return PlacementOf(*other) == PlacementOf(*ad); });
        loaded.push_back(ad);
    }
    return ad;
}

/// Runs the hooks of one kind. Each gets an object of its own.
template <class Hook>
static void CallHooks(const Utility::Utils::Types& types, const char* name, const Core::Logging::Log& logger,
                      void (Hook::*call)(const Data::AdUserData&), const Data::AdUserData& user) {
    for (const Engine::TypeInfo* type : types) {
        // The list holds classes with either hook, so those without this one are passed over.
        if (!type->DerivesFrom(Engine::Types::Of<Hook>()))
            continue;
        // Made anew in each call: a class with both hooks gets one object for each, and members
        // set in the first are not there in the second.
        const auto made = type->MakeShared();
        logger.InfoFormat("Calling {0} for class: {1}", name, type->name);
        (type->InterfaceOf<Hook>(made.get())->*call)(user);
    }
}

// Makes the manager on first use and finds it again later, so a repeated `Initialize` adds no
// second object. The instance is dereferenced right after `AddComponent`, so it must have
// registered itself by then.
static Network::AdRequestManager& RequestManager() {
    if (!Network::AdRequestManager::Instance()) {
        Engine::SceneObject& object = Engine::CreateObject("AdRequestManager");
        object.SetHideFlags(Engine::HideFlags::HideAndDontSave);
        object.AddComponent<Network::AdRequestManager>();
    }
    return *Network::AdRequestManager::Instance();
}

void AdManager::Initialize(Core::Logging::Log logger, const std::shared_ptr<const Data::AdUserData>& user) {
    // Comes before the checks, so even a refused call changes the log that the library writes to.
    SetAdLogger(logger);
    if (_isInitialized) {
        logger.Warning("Cannot initialize the ad system twice");
        return;
    }
    if (!user) {
        logger.Error("You must pass user data when initializing the ad manager.");
        return;
    }
    if (!user->Validate(logger)) {
        logger.Error("Invalid user data given. Check logs for more info.");
        return;
    }

    // The queues come before the provider, whose requests go into them. A repeated attempt looks
    // up the services again.
    RequestManager().Init(logger);
    logger.Info("Initializing Ad Manager");

    _provider = Utility::Utils::FindValidInstance<BaseAdManagerProvider>(logger);
    if (!_provider) {
        logger.Error("No provider found. Abort!");
        return;
    }
    // `Accepts` tests the class of the configuration here because the provider casts to that class
    // when it starts.
    _configuration = AdConfiguration::ActiveConfiguration();
    if (!_configuration || !_provider->Accepts(*_configuration)) {
        logger.Error("Unable to get active configuration");
        return;
    }

    const Engine::TypeInfo* const interfaces[] = {&Engine::Types::Of<IAdapterOnPreInit>(),
                                                  &Engine::Types::Of<IAdapterOnPostInit>()};
    // Searched once for both kinds of hook; `CallHooks` picks out its own.
    const auto hooks = Utility::Utils::Ads_GetAllClassesWithInterface(Utility::Utils::Modules, interfaces);
    CallHooks(hooks, "OnPreInit", logger, &IAdapterOnPreInit::OnPreInit, *user);
    _provider->Initialize(_configuration, user);
    CallHooks(hooks, "OnPostInit", logger, &IAdapterOnPostInit::OnPostInit, *user);
    // Set last, so a hook that asks the manager for an ad during the start still gets
    // `AdManagerNotInitialized`.
    _isInitialized = true;
}

// Tests the flag and not the pointer, since a run that failed over its configuration leaves
// `_provider` set.
BaseAdManagerProvider& AdManager::Provider() const {
    if (!_isInitialized)
        throw AdManagerNotInitialized();
    return *_provider;
}

bool AdManager::HasRewardedVideoReady(std::string_view placementName) const {
    return FindLoaded(_loadedRewardedVideos, placementName) != nullptr;
}
bool AdManager::HasInterstitialReady(std::string_view placementName) const {
    return FindLoaded(_loadedInterstitials, placementName) != nullptr;
}

// The provider takes the callback before the token and the type, so the arguments change places
// here.
void AdManager::RequestRewardedAd(std::string placementName, Services::RequestType type,
                                  Engine::CancellationSource tokenSource, OnResponse onResponse) {
    Provider().RequestRewardedAd(std::move(placementName), std::move(onResponse), std::move(tokenSource), type);
}
void AdManager::RequestInterstitial(std::string placement, Services::RequestType type,
                                    Engine::CancellationSource tokenSource, OnResponse onResponse) {
    Provider().RequestInterstitial(std::move(placement), std::move(onResponse), std::move(tokenSource), type);
}

// The ad is filed under the placement that it carries itself, not under the argument.
std::shared_ptr<AbstractRewardedAd> AdManager::CreateRewardedAd(const std::string& placementName,
                                                                Engine::Ref<RewardedAd::IRewardedAdListener> listener) {
    return Hold(_loadedRewardedVideos, Provider().CreateRewardedAd(placementName, std::move(listener)));
}
std::shared_ptr<AbstractInterstitial> AdManager::CreateInterstitial(
    const std::string& placementName, std::shared_ptr<Interstitial::IInterstitialListener> listener) {
    return Hold(_loadedInterstitials, Provider().CreateInterstitial(placementName, std::move(listener)));
}

// The ad is let go whether or not it started, so it must be created again for another try. It is
// matched by pointer: a new ad of the same placement, created while this one plays, stays held.
// `ad` must not be null.
bool AdManager::Play(const std::shared_ptr<AbstractRewardedAd>& ad) {
    const bool hasStarted = Provider().Play(*ad);
    std::erase(_loadedRewardedVideos, ad);
    return hasStarted;
}
// True says only that the provider's `Play` came back; what that returned is not used.
bool AdManager::Play(const std::shared_ptr<AbstractInterstitial>& ad) {
    Provider().Play(*ad);
    std::erase(_loadedInterstitials, ad);
    return true;
}
// `Provider()` is called first for its exception alone. Without it, a manager that is not
// initialised would find an empty list and quietly answer false.
bool AdManager::PlayLoadedRewardedVideo(std::string_view placementName) {
    (void)Provider();
    const auto ad = FindLoaded(_loadedRewardedVideos, placementName);
    return ad && Play(ad);
}
bool AdManager::PlayLoadedInterstitial(std::string_view placementName) {
    (void)Provider();
    const auto ad = FindLoaded(_loadedInterstitials, placementName);
    return ad && Play(ad);
}

// The order matters: before `Initialize` the first test is already true, so `_provider`, which may
// be null then, is not touched.
bool AdManager::IsRewardedAdCapped(const std::string& placementName) const {
    return IsPlacementClientCapped(AdUnit::RewardedAd, placementName) || _provider->IsRewardedAdCapped(placementName);
}
bool AdManager::IsInterstitialCapped(const std::string& placementName) const {
    return IsPlacementClientCapped(AdUnit::Interstitial, placementName) ||
           _provider->IsInterstitialCapped(placementName);
}
// Once initialised, a configuration without a capping list caps nothing.
bool AdManager::IsPlacementClientCapped(AdUnit adUnit, std::string_view placementName) const {
    if (!_isInitialized)
        return true;
    const auto& capping = _configuration->ClientCapping();
    return capping && capping->IsPlacementCapped(adUnit, placementName);
}

void AdManager::SetUserConsent(bool consentGiven) { Provider().SetUserConsent(consentGiven); }
void AdManager::ValidateIntegration() { Provider().ValidateIntegration(); }

// The handler joins the events of both kinds, which live outside the manager, so it has to be
// removed again with `RemoveOnAnyAdOpened`.
void AdManager::AddOnAnyAdOpened(const Engine::Delegate<>& handler) {
    if (!_isInitialized)
        return;
    BaseAdManagerProvider::OnAnyInterstitialOpened().Add(handler);
    BaseAdManagerProvider::OnAnyAdPlayedAction().Add(handler);
}
void AdManager::RemoveOnAnyAdOpened(const Engine::Delegate<>& handler) {
    if (!_isInitialized)
        return;
    BaseAdManagerProvider::OnAnyInterstitialOpened().Remove(handler);
    BaseAdManagerProvider::OnAnyAdPlayedAction().Remove(handler);
}
void AdManager::AddOnAnyAdClosed(const Engine::Delegate<>& handler) {
    if (!_isInitialized)
        return;
    BaseAdManagerProvider::OnAnyInterstitialClosed().Add(handler);
    BaseAdManagerProvider::OnAnyAdClosedAction().Add(handler);
}
void AdManager::RemoveOnAnyAdClosed(const Engine::Delegate<>& handler) {
    if (!_isInitialized)
        return;
    BaseAdManagerProvider::OnAnyInterstitialClosed().Remove(handler);
    BaseAdManagerProvider::OnAnyAdClosedAction().Remove(handler);
}

// Uses no member, so it can be called before `Initialize`. It yields once before the plugin is
// asked.
Engine::Task<Authorization::ATTrackingManagerAuthorizationStatus> AdManager::RequestATTrackingAuthorization(
    Engine::CancellationSource tokenSource, bool force) {
    co_await Engine::Yield();
    co_return co_await Authorization::ATTrackingAuthorizationPlugin::RequestAuthorization(force,
                                                                                          std::move(tokenSource));
}

}  // namespace QARVO::Ads
