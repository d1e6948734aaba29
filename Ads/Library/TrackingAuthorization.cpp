/*
 * Asks the phone for tracking permission and lets a coroutine wait for the answer.
 * RequestAuthorization leaves a shared completion in `running`, and OnRequestComplete takes it out
 * and settles it.
 */
#include "Ads/Library/TrackingAuthorization.h"

#include "Engine/Completion.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/NativeCalls.h"

namespace QARVO::Ads::Authorization {

using Status = ATTrackingManagerAuthorizationStatus;

static Engine::PerWorld<std::shared_ptr<Engine::Completion<Status>>> running;

Engine::Task<Status> ATTrackingAuthorizationPlugin::RequestAuthorization(bool force,
                                                                         Engine::CancellationSource tokenSource) {
    const auto request = std::make_shared<Engine::Completion<Status>>();
    *running = request;
    tokenSource.Token().ThrowIfCancelled();
    Engine::NativeCalls::Current().RequestTrackingPermission(
        force, [](int status) { OnRequestComplete(static_cast<Status>(status)); });
    co_return co_await request->Wait();
}

void ATTrackingAuthorizationPlugin::OnRequestComplete(Status status) {
    // The slot is emptied before settling, so a second answer finds null and does nothing.
    if (const auto request = std::exchange(*running, nullptr))
        request->Settle(status);
}

}  // namespace QARVO::Ads::Authorization
