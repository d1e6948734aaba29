/*
 * Starts the attribution service for the current profile and reports the login, a fresh
 * registration and a missing Firebase. Initialize tries at once and again whenever the network
 * comes back. TryToInitialize does nothing once the manager is initialized, so Start completes its
 * reports after the one successful start.
 */
#include "Analytics/Attribution/AppUserAttribution.h"

#include "Analytics/Attribution/UserAttributionManager.h"
#include "Analytics/FirebaseInitHelper.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Types.h"
#include "Foundation/Logging/LogChannels.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail {

using UserAttribution::UserAttributionManager;

static constexpr const char* DidRegister = "did_register";  // 1 once the player has an account

AppUserAttribution::AppUserAttribution()
    : _log(Core::Logging::LogChannels::Engine("UserAttribution", Core::Logging::LogLevel::All)) {}

Engine::Task<void> AppUserAttribution::Initialize() {
    AppCore::Network().AvailabilityChanged.Add({this, [this](bool isAvailable) {
                                                    if (isAvailable)
                                                        TryToInitialize();
                                                }});
    TryToInitialize();
    // Nothing is awaited here, so this statement is what makes the function a coroutine and gives
    // the caller its task.
    co_return;
}

// Catches just the exception by which the manager says that it can't begin; the next return of the
// network tries again. Other exceptions pass through.
void AppUserAttribution::TryToInitialize() {
    if (UserAttributionManager::Instance().IsInitialized())
        return;
    try {
        Start();
    } catch (const UserAttribution::UserAttributionInitException& failure) {
        _log.ErrorFormat("There was an exception while initializing UserAttribution: {0}", failure.what());
    }
}
void AppUserAttribution::Start() {
    const Meta::ProfileModel& profile = *Meta::ProfileManager::Current();
    UserAttributionManager& manager = UserAttributionManager::Instance();
    // Throws when the service can't begin. The lines below are then skipped, and the did_register
    // mark stays for the next attempt.
    manager.Initialize(_log, {profile.Identity.ProfileID, profile.DataConsent.IsConsentGiven()});
    manager.TrackLogin();
    if (Engine::Preferences::GetInt(DidRegister) == 1) {
        // The mark is cleared and saved before the event goes out, so a crash in between can't
        // make the next start report the same registration twice.
        Engine::Preferences::SetInt(DidRegister, 0);
        Engine::Preferences::Save();
        manager.TrackCompleteRegistration();
    }
    if (const auto status = FirebaseInitHelper::FirebaseStatus(); status != FirebaseInitHelper::Status::Available)
        manager.TrackEvent("firebase_disabled", {{"status", Engine::Format("{0}", status)}});
}

}  // namespace QARVO::Dunrail
