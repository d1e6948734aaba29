#pragma once

#include "Ads/Library/Statuses.h"
#include "Engine/Cancellation.h"
#include "Engine/Task.h"

namespace QARVO::Ads::Authorization {

/// Asks the player, through the platform, whether he may be tracked.
class ATTrackingAuthorizationPlugin {
public:
    /// One request at a time: a newer one takes the answer, and the older never ends.
    static Engine::Task<ATTrackingManagerAuthorizationStatus> RequestAuthorization(
        bool force, Engine::CancellationSource tokenSource);
    static void OnRequestComplete(ATTrackingManagerAuthorizationStatus status);
};

}  // namespace QARVO::Ads::Authorization
