/*
 * Decides whether the player gets the tracking prompt, shows it and spreads the answer. ShouldAsk
 * reads the client manifest, the stored preference and the profile; Show then logs the prompt,
 * waits for the answer, and hands it to the profile, the analytics and the preferences. The
 * preference is what keeps the prompt from coming back, and it is written last.
 */
#include "App/Consent/AppATTDialog.h"

#include "Ads/Library/AdManager.h"
#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/ConsentEvents.h"
#include "App/AppManagers.h"
#include "Engine/Numbers.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Text.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

using Ads::AdManager;
using Meta::AppManagers;

// Capitals don't matter, but anything else does: "True" is read, while "1" or an empty text
// throws.
static bool ReadFlag(const std::string& text) {
    const std::string answer = Engine::InSmallLetters(text);
    if (answer != "true" && answer != "false")
        throw Engine::FormatException("neither true nor false: " + text);
    return answer == "true";
}
static std::int64_t ReadYears(const std::string& text) {
    std::int64_t years = 0;
    if (Engine::ReadNumber(text, years) != Engine::NumberFault::None)
        throw Engine::FormatException("no number of years: " + text);
    return years;
}

Engine::Task<AttDialogAbstractImplementation::Status> AttDialogIOSImplementation::Show() {
    return AdManager::RequestATTrackingAuthorization({}, false);
}

AppATTDialog::AppATTDialog() : AppATTDialog(std::make_unique<AttDialogAndroidImplementation>()) {}
AppATTDialog::AppATTDialog(std::unique_ptr<AttDialogAbstractImplementation> implementation)
    : _implementation(std::move(implementation)) {}

bool AppATTDialog::ShouldAsk() const {
    const auto& manifest = TolvarHelperAsync::Instance().Manifest;
    // These checks come before any manifest text is read, so a device that was asked before can't
    // fail on an unreadable value. The preference counts by being there, whatever status it holds.
    if (!manifest || !_implementation->IsSupported() || Engine::Preferences::Has(ATTPlayerPref))
        return false;
    const auto& settings = manifest->Metadata;
    const std::string* const isOn = settings.Find(ATTKey);
    if (!isOn)
        return false;
    const std::string* const sampling = settings.Find(ATTSamplingKey);
    const std::string* const age = settings.Find(ATTAgeKey);
    // Sampling and age are read before the main switch is looked at, so an unreadable one throws
    // even when the switch says false.
    const bool isForSample = sampling && ReadFlag(*sampling);
    // Without an age in the manifest the limit is -1, and the check below then asks nobody. With a
    // limit of 13, a player of 13 is asked and one of 12 is not.
    const std::int64_t minimumAge = age ? ReadYears(*age) : -1;
    return ReadFlag(*isOn) && minimumAge >= 0 && Meta::ProfileManager::Current()->DataConsent.Age >= minimumAge &&
           (!isForSample || AppManagers::Analytics().IsSampled());
}

Engine::Task<void> AppATTDialog::Show() {
    if (!ShouldAsk()) {
        co_await Engine::Yield();
        co_return;
    }
    Meta::ATTPromptShow shown;
    AppManagers::Analytics().LogEvent(shown);
    const int status = static_cast<int>(co_await _implementation->Show());
    co_await AdManager::RequestATTrackingAuthorization({}, false);  // ads learn the answer
    Meta::ProfileManager::Current()->DataConsent.SetATTAuthorizationStatus(status);
    AppManagers::Analytics().LogEvent(Meta::ATTPromptResponse().Configure(status));
    Engine::Preferences::SetInt(ATTPlayerPref, status);
    Engine::Preferences::Save();
}

}  // namespace QARVO::Dunrail
