/*
 * Makes the loaded game data and progress into the active profile, and then puts to the player
 * what he has to answer or know. RefreshImplementation leads through game data, profile, consent,
 * the word to all listeners and the message about lost files. Several parts run through Attempt,
 * which keeps their failure from the caller, so what comes later has to look for itself at what an
 * earlier part has left. Without an active profile the step ends early.
 */
#include "Start/FinishProfileBootstrapItemAsync.h"

#include "Analytics/AnalyticsEventController.h"
#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/StartEvents.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "Meta/LiveOps/DataProcessor.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"
#include "Screens/Home/AgeGate.h"
#include "UI/Navigation/DialogWindow.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::ProfileManager;
using Meta::ProfileModel;

/// Waits for one part of the work. Its failure is logged and reported, and ends there.
static Engine::Task<void> Attempt(Engine::Task<void> part) {
    // Waits for the end and not for the result, so a failure stays in the task to be asked for,
    // and isn't thrown into the caller.
    co_await part.Ended();
    if (const std::exception_ptr failure = part.Failure()) {
        Engine::LogException(failure);
        FirebaseCrashlyticsWrapper::LogException(failure);
    }
}

// Keeps the time of the first start. The flag is 0 until that is done and 1 ever after, so a later
// start leaves the date alone. Month 3 is written as "03".
static void RememberFirstStart() {
    if (Engine::Preferences::GetInt("freshInstall") != 0)
        return;
    const Engine::DateTime now = AppCore::ClientTime();
    Engine::Preferences::SetText(
        "dateOfInstall", Engine::Format("{0}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}", now.Year(), now.Month(), now.Day(),
                                        now.Hour(), now.Minute(), now.Second()));
    Engine::Preferences::SetInt("freshInstall", 1);
    Engine::Preferences::Save();
}

/// What the background load has brought.
static Engine::Task<void> BringGameData() {
    TolvarHelperAsync& gameData = TolvarHelperAsync::Instance();
    // If the first call fails, nothing is applied, and Attempt logs it.
    gameData.ApplyGameData(co_await gameData.FirstTimeDeserializeGameData());
}

Engine::Task<void> FinishProfileBootstrapItemAsync::RefreshImplementation() {
    AppManagers::Instance().Initialize();
    if (_analyticsEventController)
        _analyticsEventController->Initialize();
    co_await Attempt(BringGameData());
    ProfileModel* const profile = co_await FinishProfile();
    // This is no failure to the runner, which goes on; but consent, the word to the listeners, the
    // date of install and the messages are left out.
    if (!profile)
        co_return;
    // A start that misses a file forgets which copy in the cloud it knew. It knows one again when that has given back
    // what it had.
    const bool isRestored = profile->CloudSync.HasReadAll();

    // Comes before the notification, so that whoever hears of the profile finds the player's
    // answer in it.
    co_await AskForConsent(*profile);
    AppManagers::Profiles().NotifyProfileLoaded();
    RememberFirstStart();
    co_await TellOfWhatIsMissing(isRestored);
}

// Owns the migrated profile until the manager takes it. Version, device and region are written
// before that, since the pointer is empty after the move. If the migration fails, nothing is made
// active.
static Engine::Task<void> ActivateProfile() {
    std::unique_ptr<ProfileModel> profile = co_await AppManagers::Profiles().ApplyMigration();
    profile->Identity.GameVersion = AppCore::Version();
    profile->Identity.Device = AppCore::DeviceName();
    profile->DataConsent.Region = AppCore::Instance().Language.DeviceRegion();
    AppManagers::Profiles().SetActiveProfile(std::move(profile));
    Meta::DataProcessor::ProcessPreparedData();  // events and offers change what there is, and what it costs
}

/// Gives him what a start gives.
static Engine::Task<void> GreetPlayer(const Meta::IdentityModel& player) {
    if (player.IsNewAccount)
        AppManagers::Profiles().ConfigureAsNewProfile();
    if (player.HasBeenMigratedFromMombi)
        AppManagers::Analytics().LogEvent(
            Meta::SaveGameTransferEvent().Configure(false, Meta::SaveGameTransferEvent::TransferStatus::Successful));
    // Nothing is awaited above, but this makes the function a coroutine: an exception is kept in
    // its task for Attempt to log, instead of leaving the call before Attempt has begun.
    co_return;
}

Engine::Task<ProfileModel*> FinishProfileBootstrapItemAsync::FinishProfile() {
    co_await Attempt(ActivateProfile());
    // The manager is asked because Attempt doesn't tell whether the part before it has failed.
    ProfileModel* const profile = ProfileManager::Current();
    if (!profile)
        co_return nullptr;
    co_await Attempt(AppManagers::Profiles().MergeRemoteIfNeeded());
    co_await Attempt(GreetPlayer(profile->Identity));
    profile->ApplyOnRunWallet();
    // Marked in any case, so that Identity counts as changed even if the merge and the greeting
    // did nothing to it.
    profile->Identity.MarkAsDirty();
    co_return profile;
}

/// Keeps those of the game.
template <class T>
static void RemoveUnknown(Engine::OrderedMap<std::string, T>& owned, const auto& isKnown) {
    // Collected first and removed afterwards, since removing from the map while the loop walks it
    // could break the loop. Of "a", "b" and "c" with "b" unknown, only "b" is noted and then
    // removed.
    std::vector<std::string> unknown;
    for (const auto& [id, state] : owned)
        if (!isKnown(id))
            unknown.push_back(id);
    for (const std::string& id : unknown)
        owned.Remove(id);
}
// The selection is checked against the game data and not against what is owned, so one that is
// known but not owned stays. An empty selection stays empty.
void FinishProfileBootstrapItemAsync::CleanInvalidEntries(ProfileModel& profile) {
    const Meta::GameDataManager& data = Meta::GameDataManager::Instance();
    const auto isBoard = [&](const std::string& id) { return data.Boards() && data.Boards()->BoardExists(id); };
    const auto isCharacter = [&](const std::string& id) {
        return data.Characters() && data.Characters()->GetCharacter(id);
    };
    RemoveUnknown(profile.Boards.OwnedBoards, isBoard);
    if (std::string& selected = profile.Boards.SelectedBoard; !selected.empty() && !isBoard(selected))
        selected = "default";
    RemoveUnknown(profile.Characters.OwnedCharacters, isCharacter);
    if (auto& selected = profile.Characters.SelectedCharacter;
        !selected.Character.empty() && !isCharacter(selected.Character))
        selected = Meta::CharacterOutfitIdentifier::DefaultFromCharacter("torvin");
}

/// Opens the age gate where it is due, and waits for whatever answer.
Engine::Task<void> FinishProfileBootstrapItemAsync::AskForConsent(ProfileModel& profile) {
    if (!AppManagers::DataProtection().ShouldAskForDataConsent())
        co_return;
    const auto question = std::make_shared<AgeGateStateInfo>();
    question->SkipAgeQuestion = AppManagers::DataProtection().IsOfLegalAgeForConsent();
    const auto isAnswered = std::make_shared<bool>(false);
    // Subscribed before the view opens, so that no answer is missed. Any status ends the wait, a
    // refusal too. The flag is shared, so it lives as long as the callback does.
    const Engine::Subscription answer = profile.DataConsent.OnConsentStatusChanged.Subscribe(
        {this, [isAnswered](Meta::ConsentStatus) { *isAnswered = true; }});

    _ageGateView->NavigateToHereAnyway(question);
    while (!*isAnswered)
        co_await Engine::NextFrame();
}

/// What a player would miss: the file that held it, and the text that names it.
static constexpr std::pair<std::string_view, std::string_view> Missed[] = {
    {"wallet", "products.coins.name"},
    {"wallet", "products.keys.name"},
    {"characters_inventory", "ui.tabs.characters"},
    {"boards_inventory", "ui.tabs.boards"},
    {"city_inventory", "ui.map.cities"},
    {"upgrades", "ui.store.upgrades"},
    {"missions", "ui.tabs.missions"},
    {"achievements", "ui.tabs.achievements"},
    {"trophies", "ui.openLootbox.trophies"},
    {"season_hunt", "ui.tabs.season"},
    {"top_run", "ui.toprun.title"},
    {"user_stats", "ui.home.best"},
    {"user_settings", "ui.settings.title"},
    {"journal", "ui.start.latest"}};

/// Of the files that this start has given such a name: "damaged", or "later".
static std::string NamesOfWhatIs(std::string_view kept) {
    // A file that begins with "wallet.damaged" matches two rows and gives two names, parted by a
    // comma. A file without a row is passed over.
    std::string names;
    for (const std::string& file : AppManagers::Profiles().FilesSetAside())
        for (const auto& [missed, text] : Missed)
            if (file.starts_with(std::string(missed) + "." + std::string(kept)))
                names += (names.empty() ? "" : ", ") + LocalizationHelper::GetString(text);
    return names;
}

/// Once: the next start no longer finds what was damaged, and what waits for a later one may be there again.
Engine::Task<void> FinishProfileBootstrapItemAsync::TellOfWhatIsMissing(bool isRestored) {
    // The two messages come one after the other, as Tell waits until the first is read. With a
    // damaged wallet and missions kept for later, the player sees both; once the cloud has given
    // everything back, he sees the first alone, with the folder but without the list of what was
    // lost.
    if (const std::string lost = NamesOfWhatIs("damaged"); !lost.empty()) {
        // The folder comes first: a long list may end with "…".
        std::string news =
            Engine::Format(LocalizationHelper::GetString("ui.start.whatIsLeft"), AppManagers::Profiles().Folder());
        if (!isRestored)
            news += "\n" + Engine::Format(LocalizationHelper::GetString("ui.start.lost"), lost);
        co_await Tell("ui.start.damaged", std::move(news));
    }
    if (const std::string waiting = NamesOfWhatIs("later"); !isRestored && !waiting.empty())
        co_await Tell("ui.start.missing", Engine::Format(LocalizationHelper::GetString("ui.start.later"), waiting));
}
// Ends when the dialog gives a result, whichever it is. The callback is set before the dialog
// opens, and shares the flag with the loop.
Engine::Task<void> FinishProfileBootstrapItemAsync::Tell(std::string_view header, std::string news) {
    const auto message = std::make_shared<UIDialogWindowStateInfo>();
    message->HeaderText = LocalizationHelper::GetString(header);
    message->ContentText = std::move(news);
    message->PositiveButtonText = UIDialogWindowHelper::DefaultOKText();
    const auto isRead = std::make_shared<bool>(false);
    message->OnResultCallback = [isRead](UIDialogWindowResult) { *isRead = true; };
    _messageView->NavigateToHereAnyway(message);
    while (!*isRead)
        co_await Engine::NextFrame();
}

void Describe(Engine::TypeBuilder<FinishProfileBootstrapItemAsync>& type) {
    type.Base<BootstrapItemAsync>()
        .Field<&FinishProfileBootstrapItemAsync::_ageGateView>()
        .Field<&FinishProfileBootstrapItemAsync::_messageView>()
        .Field<&FinishProfileBootstrapItemAsync::_analyticsEventController>();
}
static const Engine::Described<FinishProfileBootstrapItemAsync> finishProfileStep;

}  // namespace QARVO::Dunrail
