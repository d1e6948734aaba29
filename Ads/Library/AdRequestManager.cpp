/*
 * Finds the services for the two kinds of ad, puts requests into their queues and moves all of it
 * forward once per update. Updates do nothing until `Init` has run.
 */
#include "Ads/Library/AdRequestManager.h"

#include "Ads/Library/AdDispatcher.h"
#include "Engine/Application.h"

namespace QARVO::Ads::Network {

// Takes a null service, as the lookup in `Init` may have found none for this kind of ad.
static void Enqueue(Services::BaseAdService* service, std::shared_ptr<Services::AdRequest> request) {
    if (service)
        service->EnqueueRequest(std::move(request));
    else
        AdLogger().ErrorFormat("No ad service for a request of {0}: it is dropped.", request->Placement);
}

void AdRequestManager::OnCreated() {
    SingletonComponent::OnCreated();
    // The dispatcher's queue is static and outlives this component, so old notifications must go
    // before the first update.
    AdDispatcher::Clear();
    Engine::Application::OnPause().Add({this, &AdRequestManager::PassPauseOn});
}

void AdRequestManager::Init(const Core::Logging::Log& logger) {
    using Utility::Utils;
    _rewardAdservice = Utils::FindValidInstance<Ads::RewardedAd::Services::BaseRewardedAdService>(logger);
    _interstitialAdService = Utils::FindValidInstance<Ads::Interstitial::Services::BaseInterstitialAdService>(logger);
    _initialized = true;
}

void AdRequestManager::OnUpdate() {
    if (!_initialized)
        return;
    // Runs at most one waiting notification, and does so first, so the services see its effect in
    // the same update.
    AdDispatcher::Update();
    // The copy keeps the service alive through its own update, even if a callback calls `Init` and
    // replaces the member.
    if (const auto service = _rewardAdservice)
        service->Update();
    if (const auto service = _interstitialAdService)
        service->Update();
}

void AdRequestManager::EnqueueRewardedAd(std::shared_ptr<Services::AdRequest> request) {
    Enqueue(_rewardAdservice.get(), std::move(request));
}
void AdRequestManager::EnqueueInterstitial(std::shared_ptr<Services::AdRequest> request) {
    Enqueue(_interstitialAdService.get(), std::move(request));
}

static void Describe(Engine::TypeBuilder<AdRequestManager>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<AdRequestManager> adRequestManager;

}  // namespace QARVO::Ads::Network
