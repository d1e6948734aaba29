/*
 * Builds an indented plain-text report for customer support out of device, game, clock, account
 * and profile data. Build empties one shared text buffer and runs the Tell functions in a fixed
 * order, each writing through Append. Nesting comes from a shared indent count that Section raises
 * and lowers with its scope, so where a Section variable lives decides which lines stand under its
 * title. Buffer and count are static, so two reports can't be built at once.
 */
#include "Screens/Settings/CustomerSupportUserInfo.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "App/AppTime.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Platform/SystemFacts.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Meta/Notices/DeviceNotificationsManager.h"
#include "Profile/ProfileManager.h"

#include <cstdlib>

namespace QARVO::Dunrail {

using Info = CustomerSupportUserInfo;

/// All lines written while it lives belong to the line that it begins with.
class Section {
public:
    explicit Section(std::string_view title) {
        // The title is written before the indent grows, so it stands one level above its lines.
        Info::Append(title);
        Info::AddIndent();
    }
    // A copy would lower the indent a second time when it is destroyed.
    Section(const Section&) = delete;
    ~Section() { Info::RemoveIndent(); }
};

template <class... A>
static void Say(std::string_view pattern, const A&... values) {
    Info::Append(Engine::Format(pattern, values...));
}

static void TellSystem(const Engine::Device& device, const Engine::SystemFacts& facts) {
    const Section section("System Information");
    Say("Engine Version: {0}", Engine::SystemFacts::EngineVersion);
    Say("Native Platform: {0}", device.platform);
    Info::Breakline();
    Say("Installer Name: {0}", facts.installer);
    Say("Install Mode: {0}", facts.installMode);
    Info::Breakline();
    Say("Network Status: {0}", AppCore::Network().IsAvailable());
    Say("Network Reachability: {0}", device.reachability);
    Info::Breakline();
    Say("Device Notifications Status: {0}", Meta::AppManagers::DeviceNotifications().HasAuthorization());
    Info::Breakline();
}

static void TellGame() {
    const Section section("Game Information");
    const TolvarHelperAsync& data = TolvarHelperAsync::Instance();
    // With no manifest loaded, the lines below print the values of a default-made one instead of
    // reading through null.
    const Tolvar::ClientManifest none, &manifest = data.Manifest ? *data.Manifest : none;
    Say("Native Client Version: {0}", AppCore::Version());
    Say("Manifest Client Version: {0}", manifest.Version);
    Say("Manifest GameData: {0}", manifest.Gamedata);
    Say("Manifest Platform: {0}", manifest.Platform);
    Say("Bootstrap Mode: {0}", data.TolvarConnectionMode);
    Info::Breakline();
}

static void TellDevice(const Engine::Device& device, const Engine::SystemFacts& facts) {
    const Section section("Device Information");
    Say("Device Model: {0}", device.model);
    Say("Device Name: {0}", facts.deviceName);
    Say("Device Type: {0}", facts.deviceType);
    Info::Breakline();
    Say("Device OS Family: {0}", facts.family);
    Say("Device OS: {0}", device.operatingSystem);
    Info::Breakline();
    Say("Graphics Device Name: {0}", device.graphicsName);
    Say("Graphics Device Type: {0}", device.graphicsVersion);
    Info::Breakline();
    // Language "en" with region "US" gives the locale "en_US"; without a region it is just "en",
    // and without a language "unknown".
    const std::string language = device.language.value_or("unknown"), region = device.region.value_or("");
    Say("Device Locale: {0}", region.empty() ? language : language + "_" + region);
    Say("Device Language: {0}", language);
    Info::Breakline();
}

static void TellTime() {
    const Section section("Time Information");
    const auto zone = Engine::TimeZone::Current();
    const Engine::TimeSpan offset = zone.baseOffset;
    // The sign is printed on its own, so both parts lose theirs: -3 hours and -30 minutes give
    // "GMT -3:30", not "--3:-30".
    Say("Device TimeZone: {0}, GMT {1}{2}:{3}", zone.standardName, offset.ticks >= 0 ? "+" : "-",
        std::abs(offset.HoursPart()), std::abs(offset.MinutesPart()));
    Say("Device Time: {0}", Engine::SystemText(AppCore::Time().ClientTime()));
    Say("Server Time: {0}", Engine::SystemText(AppCore::Time().ServerTime()));
    Info::Breakline();
}

static void TellAccount(const Meta::AuthManager& account) {
    const Section section("Auth Information");
    const std::string user = account.GetUserId();
    const auto links = account.GetLinks();
    // An empty user id is taken to mean offline, and the links are then not listed at all.
    if (user.empty()) {
        Info::Append("No Information Available - User is offline");
    } else {
        Say("User ID: {0}", user);
        for (const auto& link : links) {
            Say("{0}: {1}", link.Provider.ToString(), link.ID.value_or(""));
            Info::Breakline();
        }
        // Reached only with a user id, so this line tells a player without links from one who is
        // offline.
        if (links.empty())
            Info::Append("No Providers Connected");
    }
    Info::Breakline();
}

// Shows how deep the nesting goes: called under User Information and Inventory, the title gets two
// tabs, "Selected" three, each runner's id four and his outfits five.
static void TellCharacters(const Meta::CharactersInventoryModel& characters) {
    const Section section("Characters");
    Say("Selected: {0}", characters.SelectedCharacter.ToString());
    Say("Total: {0}", characters.OwnedCharacters.Count());
    const Section list("List");
    for (const auto& [id, owned] : characters.OwnedCharacters) {
        Info::Append(id);
        if (owned->LastSelectedOutfit.empty())
            Info::Append("Not Outfit Selected");
        else
            Say("Selected Outfit: {0}", owned->LastSelectedOutfit);
        // Lives for one turn of the loop, so the next runner's id falls back to the level of the
        // list.
        const Section outfits("Outfits");
        for (const std::string& outfit : owned->OwnedOutfits)
            Info::Append(outfit);
    }
}

static void TellBoards(const Meta::BoardsInventoryModel& boards) {
    const Section section("Boards");
    Say("Selected: {0}", boards.SelectedBoard);
    Say("Total: {0}", boards.OwnedBoards.Count());
    const Section list("List");
    for (const auto& [id, owned] : boards.OwnedBoards) {
        Info::Append(id);
        Say("Owned Upgrades: {0}", owned->OwnedUpgrades.Count());
        // The title itself says when there are no upgrades; the loop then adds nothing beneath it.
        const Section upgrades(owned->OwnedUpgrades.IsEmpty() ? "No Upgrades Information" : "Upgrades");
        for (const auto& [upgrade, isOn] : owned->OwnedUpgrades)
            Say("{0}::{1}", upgrade, isOn);
    }
}

// The braces end each Section early. Without them Wallet would be indented under Inventory, and
// Products under both.
static void TellPossessions(const Meta::ProfileModel& profile) {
    {
        const Section inventory("Inventory");
        TellCharacters(profile.Characters);
        Info::Breakline();
        TellBoards(profile.Boards);
        Info::Breakline();
    }
    {
        const Section wallet("Wallet");
        // An entry reads as currency::value - expiration type - expiration value.
        for (const auto& [currency, entry] : profile.Wallet.Currencies)
            Say("{0}::{1} - {2} - {3}", currency, entry.Value, entry.ExpirationType, entry.ExpirationValue);
        Info::Breakline();
    }
    const Section products("Products");
    for (const std::string& product : profile.Wallet.OwnedOnlyBuyOnceProducts)
        Info::Append(product);
    if (profile.Wallet.OwnedOnlyBuyOnceProducts.empty())
        Info::Append("No Products Purchased");
    Info::Breakline();
}

static void TellProgress(const Meta::ProfileModel& profile) {
    {
        const Section stats("Stats");
        Say("Highscore: {0}", profile.Stats.Highscore);
        Say("Total Runs: {0}", profile.Stats.TotalRuns);
        Say("Total Time In Runs: {0}", profile.Stats.TotalTimeInRuns);
        Info::Breakline();
    }
    // Stands outside the blocks, so it is a line of User Information itself, beside Stats and
    // Upgrades.
    Say("Mission Sets Completed: {0}", profile.Missions.CurrentMissionSet);
    Info::Breakline();
    {
        const Section upgrades("Upgrades");
        Say("Double Coins: {0}", profile.Upgrades.DoubleCoinsActive);
        Info::Append("PowerUp Levels");
        // Indented by hand here, so the RemoveIndent below has to stay matched; a missing one
        // would shift all that follows, in later reports too.
        Info::AddIndent();
        for (const auto& [powerup, level] : profile.Upgrades.PowerupLevels)
            Say("{0}::{1}", powerup, level);
        if (profile.Upgrades.PowerupLevels.IsEmpty())
            Info::Append("No Powerups Information");
        Info::RemoveIndent();
        Info::Breakline();
    }
    // Needs no braces, as nothing follows it in this function.
    const Section season("Season Hunt");
    Say("TimeSlot: {0}", profile.SeasonHunt.CurrentTimeSlotId);
    Say("Tokens: {0}", profile.SeasonHunt.CollectedTokens);
}

// The section stays open across both calls at the end, which puts possessions and progress under
// User Information.
static void TellPlayer(const Meta::ProfileModel& profile) {
    const Section section("User Information");
    // Comes from the preferences on this device, while the creation date below belongs to the
    // profile; after a reinstall or on a second device the two can differ.
    Say("Install Date: {0}", Engine::Preferences::GetText("dateOfInstall"));
    Say("Account Creation Date: {0}", Engine::SystemText(profile.Identity.CreationDate));
    Say("Migrated: {0}", profile.Identity.HasBeenMigratedFromMombi);
    Say("Profile ID: {0}", profile.Identity.ProfileID);
    Say("Region: {0}", profile.DataConsent.Region);
    Say("Consent: {0}", profile.DataConsent.Consent);
    Say("Age: {0}", profile.DataConsent.Age);
    Info::Breakline();
    TellPossessions(profile);
    TellProgress(profile);
}

void CustomerSupportUserInfo::Append(std::string_view text) {
    // With an indent of 2, "Total: 3" becomes two tabs, the text and a line end. The clamp matters
    // because a negative count would turn into a huge length and make append throw.
    _builder.append(std::max(_indent, 0), '\t').append(text) += '\n';
}

std::string CustomerSupportUserInfo::Build() {
    // Only the text is reset, not the indent: each AddIndent must have had its RemoveIndent by the
    // time a report ends.
    _builder.clear();
    const Engine::Device& device = Engine::Device::Current();
    TellSystem(device, Engine::SystemFacts::Current());
    TellGame();
    TellDevice(device, Engine::SystemFacts::Current());
    TellTime();
    TellAccount(Meta::AppManagers::Auth());
    // The profile is dereferenced unchecked, so one must be loaded before a report is asked for.
    TellPlayer(*Meta::ProfileManager::Current());
    // Returns a copy; the buffer keeps its text until the next Build.
    return _builder;
}

}  // namespace QARVO::Dunrail
