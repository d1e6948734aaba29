/*
 * Owns the active profile and takes it through loading, migrating, merging and saving. LoadProfile
 * comes before ApplyMigration, whose result goes to SetActiveProfile; only then can
 * MergeRemoteIfNeeded and NotifyProfileLoaded work, as they use _current. From there on each model
 * change is queued for a local save, while a remote save point may first have to fetch and merge
 * the cloud copy. TryToMerge and Merge don't raise the merge event, which is left to
 * NotifyProfileMerged.
 */
#include "Profile/ProfileManager.h"

#include "Analytics/AnalyticsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Application.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Preferences.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "GameData/Records/LiveEvents.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/Merging/ProfileMerging.h"
#include "Profile/Storage/ProfileReports.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Engine::Preferences;
using Engine::Task;

static constexpr const char *HighscoreKey = "Highscore", *TutorialKey = "RunTutorialCompleted", *MutedKey = "Muted",
                            *LastUnlockedTierSeen = "SeasonHunt.LastUnlockedTierSeen";
static constexpr std::int64_t OutOfFocusSaveTolerance = 3'600'000;  // milliseconds; then another device may have won

static std::shared_ptr<const ModelMigrators> MakeMigrators() {
    const auto migrators = std::make_shared<ModelMigrators>();
    RegisterMigrators(*migrators);
    return migrators;
}

ProfileModel* ProfileManager::Current() { return AppManagers::Profiles()._current.get(); }
bool ProfileManager::IsRunTutorialCompleted() {
    const ProfileModel* const profile = Current();
    // Without a profile the tutorial counts as done.
    return !profile || profile->Tutorial.RunTutorialCompleted;
}

// AppManagers makes this one first, and isn't there yet.
ProfileManager::ProfileManager()
    : _files(std::make_shared<ProfileFiles>(Engine::Folders::Persistent() + "/profile")),
      _streamers(std::make_shared<const ModelStreamers>(_files, MakeMigrators())),
      _localProvider(_files, _streamers),
      _legacyLocalProvider(Engine::Folders::Persistent(), _localProvider, [this] { return _thatDay; }),
      _mombiLocalProvider(_localProvider),
      _remoteProvider(_streamers, [this] { return ThatDay(); }),
      _saveProcessor(_localProvider, _remoteProvider),
      _focus(Engine::Application::OnFocus().Subscribe({this, &ProfileManager::OnAppFocusChanged})),
      _outOfFocusSince(Engine::MillisecondsSinceBoot()),
      _lastSeasonTokenTierSeen(Preferences::GetInt(LastUnlockedTierSeen)) {
    _saveProcessor.OnModelSaved.Add(
        {this, [this](ModelBase& model, bool hasSucceeded) { OnModelSaved.Raise(model, hasSucceeded); }});
    _saveProcessor.OnRemoteSaved.Add({this, [this](bool hasSucceeded) { OnRemoteSaved.Raise(hasSucceeded); }});
    // Without profile files the old preferences are the source, kept in members until
    // MigrateLocalProfile applies them. With files they are deleted, if they are numbers: a stored
    // 5 reads as 5 with either default, while a value of another kind gives back 0 and then 1, and
    // so stays.
    if (!_localProvider.HasData()) {
        _highscore = Preferences::GetInt(HighscoreKey);
        _hasRunBefore = Preferences::GetInt(TutorialKey) != 0;
        _wasMuted = Preferences::GetInt(MutedKey) != 0;
        return;
    }
    // They have been in the profile since its files are there. What is no number never was.
    for (const char* const key : {HighscoreKey, TutorialKey, MutedKey})
        if (Preferences::Has(key) && Preferences::GetInt(key, 0) == Preferences::GetInt(key, 1))
            Preferences::Delete(key);
}
/// The hunt's own manager learns of its event only when there is a profile.
static TimeSlotStatus CharacterHuntOfToday() {
    if (const auto* const events = GameDataManager::Instance().LiveEvents())
        for (const auto& [id, event] : events->Events) {
            const TimeSlotStatus status = AppManagers::Scheduler().GetTimeSlotStatus(event->TimeSlot);
            // The occurrence is used only while the event is happening. The first such event with
            // a character selection wins.
            const auto* const today = status.Happening ? event->GetRecurringData(status.Occurrence) : nullptr;
            if (today && today->CharacterSetSelection)
                return status;
        }
    return {};
}
GameOnThatDay ProfileManager::ThatDay() const {
    GameOnThatDay day;
    day.Now = AppCore::ClientTime();
    day.WordHuntOccurrence = AppManagers::WordHunt().GetCurrentWordIndex();
    day.CharacterHunt = CharacterHuntOfToday();
    day.LastSeasonTokenTierSeen = _lastSeasonTokenTierSeen;
    return day;
}

// The start

void ProfileManager::LoadLocalProfile() {
    _files->DeleteLeftovers();
    ProfileProvider* const providers[] = {&_localProvider, &_legacyLocalProvider, &_mombiLocalProvider};
    // The order is the priority: find_if stops at the first provider that loads, and later ones
    // aren't tried. If none does, the ordinary local one is prepared, so there is still something
    // to migrate.
    const auto found = std::ranges::find_if(providers, [](ProfileProvider* each) { return each->Load(); });
    _preparedLocalProvider = found == std::end(providers) ? &_localProvider : *found;
}
std::unique_ptr<ProfileModel> ProfileManager::MigrateLocalProfile() {
    if (!_preparedLocalProvider)
        throw DunrailException("The profile must be loaded before it is migrated.");
    auto profile = _preparedLocalProvider.load()->Migrate();
    // Laid over the migrated profile. The two flags below work one way: when false, they leave it
    // as it is.
    profile->Stats.SetHighscore(_highscore);
    if (_hasRunBefore)
        profile->Tutorial.MarkTutorialAsCompleted(AppCore::ClientTime());
    if (_wasMuted)
        profile->Settings.MusicEnabled = profile->Settings.SoundEnabled = false;
    return profile;
}
Task<void> ProfileManager::LoadProfile() {
    co_await Engine::RunOnPool([this] { LoadLocalProfile(); });
    co_await _remoteProvider.Load();
}
Task<std::unique_ptr<ProfileModel>> ProfileManager::ApplyMigration() {
    // The legacy provider reads this copy while migrating on the pool, whereas the remote one
    // calls ThatDay itself. So it must be filled before the task starts.
    _thatDay = ThatDay();  // the managers that know it belong to the main thread
    return Engine::RunOnPool([this] { return MigrateLocalProfile(); });
}
void ProfileManager::SetActiveProfile(std::unique_ptr<ProfileModel> profile) {
    // Destroys the former profile, so pointers from Current() don't outlive this call. Null isn't
    // allowed, as the ID is read at once.
    _current = std::move(profile);
    FirebaseCrashlyticsWrapper::SetProfileId(_current->Identity.ProfileID);
}
void ProfileManager::NotifyProfileLoaded() {
    ExecuteLocalSavePoint();  // what the start has changed
    // Subscribed after that save, so earlier changes don't reach OnAnyModelChanged. Its listeners
    // run before the save is queued.
    for (ModelBase* const model : _current->Models())
        model->OnChanged.Add({this, [this](ModelBase& changed) {
                                  OnAnyModelChanged.Raise(changed);
                                  _saveProcessor.EnqueueLocalSave(*_current, changed);
                              }});
    OnProfileLoaded.Raise(*_current);
}
void ProfileManager::NotifyProfileMerged() {
    OnProfileMerged.Raise(*_current);
    WalletModel& wallet = _current->Wallet;   // a merge has changed it in silence
    const auto balances = wallet.Currencies;  // a listener may change them
    // A change of 0 lets listeners refresh without taking it for a gain. The amount is read live,
    // not from the copy, as an earlier listener may have spent some.
    for (const auto& [type, balance] : balances)
        wallet.OnCurrencyUpdated.Raise({type, wallet.GetCurrency(type)}, 0, RewardOrigin::Default);
}
void ProfileManager::ConfigureAsNewProfile() {
    // The profile must be active already, as its ID is read below. Without general data there are
    // no rewards, but the event is still logged.
    if (const Data::GeneralData* const general = GameDataManager::Instance().General())
        for (const Data::RewardItemData& reward : general->NewProfileRewards)
            AppManagers::Rewards().AddRewardToWallet(&reward, RewardOrigin::Default);
    AnalyticsDataEvent created("account_created");
    created.AddParameter("user_id", _current->Identity.ProfileID);
    AppManagers::Analytics().LogEvent(created);
}

// The cloud

Task<void> ProfileManager::MergeRemoteIfNeeded() {
    co_await TryToMerge(_remoteProvider.Migrate());
    // The cloud copy goes first, then the profile that waited on this device. Whether he is in the
    // lessons is settled before Merge, which takes that profile and changes the current one.
    auto later = _localProvider.ReadLater();
    if (!later)
        co_return;
    // Unlike a copy in the cloud, what waited here is no sign that he has been through the lessons.
    const bool isInLessons = !_current->Tutorial.RunTutorialCompleted && !later->Tutorial.RunTutorialCompleted;
    const bool isKept = co_await Merge(std::move(later));
    if (isInLessons)
        _current->Tutorial.PlayTutorialOverride({});
    // Deleted only once the merged result is written; if that failed, it stays for another
    // attempt.
    if (isKept)
        _localProvider.DeleteLater(*_current);
}

Task<std::unique_ptr<ProfileModel>> ProfileManager::LoadRemoteAndMigrate() {
    // co_await binds tighter than the conditional, so a failed load gives null and Migrate isn't
    // called.
    co_return co_await _remoteProvider.Load() ? _remoteProvider.Migrate() : nullptr;
}
Task<bool> ProfileManager::LoadRemoteMigrateAndMerge() {
    co_return co_await TryToMerge(co_await LoadRemoteAndMigrate());
}

/// Afterwards this device holds at least what the other profile held; gives whether its disk does, too.
Task<bool> ProfileManager::Merge(std::unique_ptr<ProfileModel> other) {
    // Must precede the reading of CurrentSeasonHunt. If there is still no hunt, the merge gets an
    // empty ID and a default time slot.
    AppManagers::SeasonHunt().InitializeIfNotSet();
    const auto hunt = AppManagers::SeasonHunt().CurrentSeasonHunt;
    MergeProfiles(*_current, *other,
                  {AppCore::ClientTime(), hunt ? hunt->ID() : "", hunt ? hunt->TimeSlot : TimeSlotStatus()});
    FirebaseCrashlyticsWrapper::SetProfileId(_current->Identity.ProfileID);
    co_return co_await _saveProcessor.WriteAll(*_current);
}
Task<bool> ProfileManager::TryToMerge(std::unique_ptr<ProfileModel> remote) {
    bool isMerged = false;
    // An empty hash doesn't count as equal, so two profiles that both lack one are still merged.
    if (!remote) {
        ProfileLog().Info("Not merging because no profile was provided");
    } else if (const std::string& hash = remote->CloudSync.LastSync;
               !hash.empty() && hash == _current->CloudSync.LastSync) {
        ProfileLog().InfoFormat("Not merging remote profile because hash is the same as local {0}.", hash);
    } else {
        co_await Merge(std::move(remote));
        isMerged = true;
    }
    // Reached with or without a merge, unless Merge throws. The result tells of the merge, not of
    // the disk write.
    _remoteProvider.OpenWhenMerged();
    co_return isMerged;
}

void ProfileManager::ExecuteRemoteSavePoint() {
    if (!_current)
        return;
    // The processor takes over directly when no sync is possible or the cloud is already open.
    // Otherwise progress is saved locally at once, and the upload waits until the catch-up is
    // through.
    if (!_remoteProvider.CanSync() || _remoteProvider.IsOpen())
        return _saveProcessor.ExecuteRemoteSavePoint(*_current);
    ExecuteLocalSavePoint();
    Engine::Detach(CatchUpWithCloud());
}
/// The start had no network, or another player has logged in: first comes what he has reached elsewhere.
Task<void> ProfileManager::CatchUpWithCloud() {
    // Save points can come while an earlier catch-up still waits for the network or the end of a
    // run; the exchange lets just one through.
    if (std::exchange(_isCatchingUp, true))
        co_return;
    try {
        auto remote = co_await LoadRemoteAndMigrate();
        // Waits before merging, as a merge changes the profile under a run in progress.
        co_await Engine::Until([] { return !AppManagers::CoreRunner().IsInActiveRun; });
        if (co_await TryToMerge(std::move(remote)))
            NotifyProfileMerged();
    } catch (...) {
        // Without this, a single failure would make every later attempt return at once.
        _isCatchingUp = false;
        throw;
    }
    _isCatchingUp = false;
    if (_remoteProvider.IsOpen())
        _saveProcessor.ExecuteRemoteSavePoint(*_current);
    else if (_remoteProvider.IsBlocked())
        OnRemoteBlocked.Raise();
}

void ProfileManager::OnAppFocusChanged(bool hasFocus) {
    if (!_current)
        return;
    if (!hasFocus) {
        _outOfFocusSince = Engine::MillisecondsSinceBoot();
        ExecuteLocalSavePoint();
    } else if (Engine::MillisecondsSinceBoot() - _outOfFocusSince >= OutOfFocusSaveTolerance) {
        // An absence of 59 minutes is 3,540,000 ms and does nothing; from 3,600,000, a full hour,
        // the cloud is asked.
        Engine::Detach(MergeAfterAbsence());
    }
}
/// At once, for uploads go on. It may fall into a paused run, in which nothing may be built anew: the others hear
/// of it afterwards.
Task<void> ProfileManager::MergeAfterAbsence() {
    auto remote = co_await LoadRemoteAndMigrate();
    // Tested in order: without a remote copy, or while quitting, no merge is begun. Equal hashes
    // give false, so nobody is told of a merge that did not happen.
    if (!remote || Engine::Application::IsQuitting() || !co_await TryToMerge(std::move(remote)))
        co_return;
    co_await Engine::Until([] { return !AppManagers::CoreRunner().IsInActiveRun; });
    NotifyProfileMerged();
}

// What happens all the time

void ProfileManager::Update() { _saveProcessor.Update(); }
void ProfileManager::ExecuteLocalSavePoint() {
    if (_current)
        _saveProcessor.ExecuteLocalSavePoint(*_current);
}

void ProfileManager::DeleteAll() const {
    // These match the three providers that LoadLocalProfile tries in turn; data left in one could
    // be found at the next start.
    DeleteLocal();
    DeleteLegacy();
    DeleteMombi();
}

}  // namespace QARVO::Dunrail::Meta
