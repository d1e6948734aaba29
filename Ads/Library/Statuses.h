#pragma once

namespace QARVO::Ads {

enum class AdUnit { RewardedAd, Interstitial };

}  // namespace QARVO::Ads

namespace QARVO::Ads::Services {

enum class RequestType { Single, Multiple };  // one try, or as many as the configuration allows
enum class RequestStatus { Inactive, Pending, Finished };
enum class ResponseStatus { Timeout, Success, Cancel };

}  // namespace QARVO::Ads::Services

namespace QARVO::Ads::Authorization {

enum class ATTrackingManagerAuthorizationStatus {
    ATTrackingManagerAuthorizationStatusNotDetermined,
    ATTrackingManagerAuthorizationStatusRestricted,
    ATTrackingManagerAuthorizationStatusDenied,
    ATTrackingManagerAuthorizationStatusAuthorized,
    ATTrackingManagerAuthorizationNotSupported = 99999,
};

}  // namespace QARVO::Ads::Authorization
