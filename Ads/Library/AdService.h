/*
 * Gives the general service queue its form for ads: a request that knows its placement and type,
 * an empty response, and one service base for each kind of ad. A provider derives from these
 * bases.
 */
#pragma once

#include "Ads/Library/BaseService.h"
#include "Ads/Library/Discovery.h"

namespace QARVO::Ads::Services {

struct AdResponse : BaseServiceResponse {};

class AdRequest : public BaseServiceRequest<AdResponse> {
public:
    // Leaves retries and timeout to the defaults of the base class.
    AdRequest(std::string placementName, Callback callback, Engine::CancellationSource tokenSource, RequestType type)
        : BaseServiceRequest(std::move(callback), std::move(tokenSource)),
          Placement(std::move(placementName)),
          _requestType(type) {}
    AdRequest(std::string placementName, Callback callback, Engine::CancellationSource tokenSource, int retries,
              int timeout, RequestType type)
        : BaseServiceRequest(std::move(callback), std::move(tokenSource), retries, timeout),
          Placement(std::move(placementName)),
          _requestType(type) {}

    RequestType Type() const { return _requestType; }

    std::string Placement;

private:
    RequestType _requestType;
};

/// Waits for ads of one kind. Those of the active provider call themselves valid.
class BaseAdService : public BaseService<AdRequest, AdResponse>, public IInstanceValidator {
protected:
    // By default nothing is started and a request counts as completed as soon as it is asked
    // about; a service that has to wait overrides these.
    void OnStartRequest(AdRequest&) override {}
    bool IsRequestCompleted(AdRequest&) override { return true; }
};

}  // namespace QARVO::Ads::Services

namespace QARVO::Ads::RewardedAd::Services {
class BaseRewardedAdService : public Ads::Services::BaseAdService {
public:
    // The base is no usable service, so the search for a valid instance must pass it over. A
    // derived class has to override this to be found.
    bool IsValidInstance() const override { return false; }
};
}  // namespace QARVO::Ads::RewardedAd::Services

namespace QARVO::Ads::Interstitial::Services {
class BaseInterstitialAdService : public Ads::Services::BaseAdService {
public:
    bool IsValidInstance() const override { return false; }
};
}  // namespace QARVO::Ads::Interstitial::Services

namespace QARVO::Ads::Network::RewardedAd {
// Adds nothing but a type of its own, with the constructors of `AdRequest`.
struct MobileRewardedAdRequest final : Services::AdRequest {
    using AdRequest::AdRequest;
};
}  // namespace QARVO::Ads::Network::RewardedAd

namespace QARVO::Ads::Network::Interstitial {
struct MobileInterstitialRequest final : Services::AdRequest {
    using AdRequest::AdRequest;
};
}  // namespace QARVO::Ads::Network::Interstitial
