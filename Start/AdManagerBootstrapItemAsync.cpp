/*
 * Hands the ad library what it should know of the player and ties the game's mute variables to the
 * opening and closing of ads. The step does its work without waiting for an ad to load. Profile
 * and client manifest must be there before it runs, since both are read at once.
 */
#include "Start/AdManagerBootstrapItemAsync.h"

#include "Ads/Library/AdManager.h"
#include "App/AppCore.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

using Ads::AdManager;
using Ads::Data::AdUserData;
using Core::Logging::LogChannels;

static constexpr const char* AccountLifetimeUserKey = "accountLifetime";  // in seconds
static constexpr const char* CoppaAppIdForceFlagKey = "force_coppa_only";

static std::shared_ptr<AdUserData> PlayerForAds() {
    const Meta::ProfileModel& profile = *Meta::ProfileManager::Current();
    const Engine::DateTime created = profile.Identity.CreationDate;
    // Whole seconds; the creation date is made local to match the client's clock. A clock set back
    // can make this negative.
    const std::int64_t lifetime = (AppCore::ClientTime() - created.ToLocal()).ticks / Engine::TimeSpan::TicksPerSecond;
    // The custom parameter is an int, so the lifetime is clamped to its range, which ends after
    // about 68 years, rather than wrapping.
    const auto player = std::make_shared<AdUserData>(
        profile.Identity.ProfileID, profile.Stats.TotalRuns, profile.DataConsent.GetAge(), profile.Stats.TotalIAPs,
        profile.DataConsent.IsConsentGiven(), created,
        Ads::Data::CustomParameters{
            {AccountLifetimeUserKey, static_cast<int>(std::clamp<std::int64_t>(lifetime, INT32_MIN, INT32_MAX))}});
    const auto& settings = TolvarHelperAsync::Instance().Manifest->Metadata;
    // Without the key the default stays. "TRUE" counts as "true", but any other word throws, and
    // as the player is built before Initialize() is entered, the ads then stay uninitialized.
    if (const std::string* const text = settings.Find(CoppaAppIdForceFlagKey)) {
        const std::string answer = Engine::InSmallLetters(*text);
        if (answer != "true" && answer != "false")
            throw Engine::FormatException("force_coppa_only is neither true nor false: " + *text);
        player->ForceCOPPAOnlyConfiguration = answer == "true";
    }
    return player;
}

Engine::Task<void> AdManagerBootstrapItemAsync::RefreshImplementation() {
    AdManager& ads = AdManager::Instance();
    // Also keeps a second run from adding the two listeners again.
    if (ads.IsInitialized())
        co_return;
    ads.Initialize(Core::Logging::Log(LogChannels::Engine("AdManager", Core::Logging::LogLevel::Error)),
                   PlayerForAds());
    ads.AddOnAnyAdOpened({this, [this] { SetMuted(true, true); }});
    ads.AddOnAnyAdClosed({this, [this] {
                              // Read when the ad closes, not when it opens, so the sound returns
                              // as the settings stand by then. They say what is enabled and the
                              // variables what is muted, hence the negation.
                              const auto& settings = Meta::ProfileManager::Current()->Settings;
                              SetMuted(!settings.MusicEnabled, !settings.SoundEnabled);
                          }});
}
void AdManagerBootstrapItemAsync::SetMuted(bool isMusicMuted, bool areSoundsMuted) {
    _isMusicMuted->SetValue(isMusicMuted);
    _isSoundEffectMuted->SetValue(areSoundsMuted);
}

void Describe(Engine::TypeBuilder<AdManagerBootstrapItemAsync>& type) {
    type.Base<BootstrapItemAsync>()
        .Field<&AdManagerBootstrapItemAsync::_isMusicMuted>()
        .Field<&AdManagerBootstrapItemAsync::_isSoundEffectMuted>();
}
static const Engine::Described<AdManagerBootstrapItemAsync> adStep;

}  // namespace QARVO::Dunrail
