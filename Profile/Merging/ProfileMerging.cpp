/*
 * Folds the remote profile into the local one, model by model, with MergeProfiles at the end
 * handing each pair of models to its rule. Helpers at the top carry the rules that recur: the
 * union of two lists, the larger number, a flag that stays on or goes off. Values that mean
 * something only together aren't mixed: the two sides are compared, by WinsOver or an early
 * return, and the winner's values move as a group. Data flows from remote to local alone. Rules
 * that depend on the present day or season get it from the MergeGameSnapshot, which the caller
 * fills.
 */
#include "Profile/Merging/ProfileMerging.h"

#include "Profile/ProfileModel.h"

#include <algorithm>
#include <set>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;
using Engine::OrderedMap;

// What several models need

template <class T>
void Unite(std::vector<T>& local, const std::vector<T>& remote) {
    // A lookup in the set replaces a search of the list for each item. It also takes in what the
    // loop adds, so a repeat within remote is dropped too: [a, b] with [b, c, c] gives [a, b, c].
    // Local order stays, and new items go to the end.
    std::set<T> known(local.begin(), local.end());  // after years there are thousands of letters
    for (const T& item : remote)
        if (known.insert(item).second)
            local.push_back(item);
}
// Takes the larger number and never the sum. Both copies may have counted the same coins, so a sum
// would grow with each merge: 500 here and 800 there give 800, and a second merge changes nothing.
template <class K>
void KeepHighest(OrderedMap<K, int>& local, const OrderedMap<K, int>& remote) {
    for (const auto& [key, number] : remote) {
        int* const known = local.Find(key);
        if (!known)
            local.Set(key, number);
        else
            *known = std::max(*known, number);
    }
}
// Only a true flag travels. A key that is false or absent on the other side neither clears a local
// true nor adds an entry.
template <class K>
void KeepTrue(OrderedMap<K, bool>& local, const OrderedMap<K, bool>& remote) {
    for (const auto& [key, flag] : remote)
        if (flag)
            local.Set(key, true);
}
/// Something that expires later on the other device counts as it is there, but keeps its end here.
void KeepHighest(OrderedMap<CurrencyType, ExpirableValue<int>>& local,
                 const OrderedMap<CurrencyType, ExpirableValue<int>>& remote) {
    // A currency not known here comes over whole, with its end. Otherwise amounts compare directly
    // only if ours never expires or both end at the same time. If theirs ends later, its value is
    // taken even when smaller: 5 until Monday against 3 until Friday gives 3 until Monday. If
    // theirs ends earlier, ours stays untouched.
    for (const auto& [currency, theirs] : remote) {
        ExpirableValue<int>* const ours = local.Find(currency);
        if (!ours)
            local.Set(currency, theirs);
        else if (ours->ExpirationType == ExpirationType::None || ours->ExpirationValue == theirs.ExpirationValue)
            ours->Value = std::max(ours->Value, theirs.Value);
        else if (theirs.ExpirationValue > ours->ExpirationValue)
            ours->Value = theirs.Value;
    }
}
// Needs nothing of T but a less-than, so anything with an order can use it. On a tie the local
// value stays.
template <class T>
void KeepHigher(T& local, const T& remote) {
    local = std::max(local, remote);
}
void KeepOn(bool& local, bool remote) { local = local || remote; }
// The opposite of KeepOn: off on either side gives off, and only two that are on stay on.
void KeepOff(bool& local, bool remote) { local = local && remote; }

// What is owned

void Merge(WalletModel& local, const WalletModel& remote) {
    KeepHighest(local.Currencies, remote.Currencies);
    KeepTrue(local.CurrencyAllowedInRun, remote.CurrencyAllowedInRun);
    KeepHighest(local.LootBoxesOpened, remote.LootBoxesOpened);
    Unite(local.OwnedOnlyBuyOnceProducts, remote.OwnedOnlyBuyOnceProducts);
    Unite(local.EmptiedMails, remote.EmptiedMails);
    local.LootboxQueue.Merge(remote.LootboxQueue);
}
// The map is keyed by the ID within the entry, not by the key under which remote holds it, so an
// entry filed under another key still meets its local twin. Entries that are null or have no ID
// are passed over. One that is new here is the same object in both profiles afterwards, so a later
// change to it shows in both.
template <class T>
void MergeOwned(OrderedMap<std::string, std::shared_ptr<T>>& local,
                const OrderedMap<std::string, std::shared_ptr<T>>& remote) {
    for (const auto& [key, theirs] : remote) {
        if (!theirs || theirs->ID.empty())
            continue;
        if (const auto* const ours = local.Find(theirs->ID))
            (*ours)->Merge(*theirs);
        else
            local.Set(theirs->ID, theirs);
    }
}
void Merge(CityInventoryModel& local, const CityInventoryModel& remote) {
    // Entries is a plain list, so the search by ID is what keeps a city from standing in it twice.
    for (const auto& theirs : remote.Entries) {
        if (const auto ours = local.GetById(theirs->ID))
            ours->Merge(*theirs);
        else
            local.Entries.push_back(theirs);
    }
}
void Merge(UpgradesModel& local, const UpgradesModel& remote) {
    KeepOn(local.DoubleCoinsActive, remote.DoubleCoinsActive);
    KeepHighest(local.PowerupLevels, remote.PowerupLevels);
}

// Who the player is, and what he has settled

void Merge(IdentityModel& local, const IdentityModel& remote) {
    // The older account gives the identity. Date and ID move together, or the ID of one account
    // would carry the age of the other. A copy without an ID can't win, however old it is.
    if (!remote.ProfileID.empty() && remote.CreationDate < local.CreationDate) {
        local.CreationDate = remote.CreationDate;
        local.ProfileID = remote.ProfileID;
    }
    // Cleared whichever side won, since a profile that has met its cloud copy is no longer new.
    local.IsNewAccount = local.HasBeenMigratedFromMombi = false;
}
void Merge(DataConsentModel& local, const DataConsentModel& remote) {
    // A copy with no registration date or with age 0 holds no answer and changes nothing. Of two
    // dates the later one loses, and on equal dates the remote answer is taken.
    if (remote.RegistrationDate == DateTime() || remote.Age == 0 || remote.RegistrationDate > local.RegistrationDate)
        return;
    local.Age = remote.Age;
    local.Consent = remote.Consent;
    local.RegistrationDate = remote.RegistrationDate;
    // A remote status of 0 is not copied, so it can't wipe out one that is known here.
    if (remote.ATTAuthorizationStatus != 0)
        local.ATTAuthorizationStatus = remote.ATTAuthorizationStatus;
}
// Whatever the player switched off on one device stays off after the merge, even if the other has
// it on.
void Merge(SettingsModel& local, const SettingsModel& remote) {
    KeepOff(local.MusicEnabled, remote.MusicEnabled);
    KeepOff(local.SoundEnabled, remote.SoundEnabled);
    KeepOff(local.RemindersEnabled, remote.RemindersEnabled);
    KeepOff(local.TopRunFriendsVisible, remote.TopRunFriendsVisible);
}
void Merge(UserStatsModel& local, const UserStatsModel& remote) {
    KeepHigher(local.TotalRuns, remote.TotalRuns);
    KeepHigher(local.TotalIAPs, remote.TotalIAPs);
    KeepHigher(local.TotalTimeInRuns, remote.TotalTimeInRuns);
    // The score goes through its setter and not through KeepHigher, so that whatever hangs on a
    // new highscore happens here as well.
    local.SetHighscore(remote.Highscore);
}
/// Whoever has a copy in the cloud has played before.
void Merge(TutorialModel& local, DateTime now) {
    // Takes no remote model, because the mere existence of one is the proof. A tutorial finished
    // here returns early and so keeps its own completion time.
    if (local.RunTutorialCompleted)
        return;
    local.RunTutorialCompleted = local.HoverboardAllowed = local.FinalHoverboardNudgeShown = true;
    local.TutorialCompletionTime = now;
}
void Merge(UISeenModel& local, const UISeenModel& remote) {
    KeepHigher(local.UpdateAppViewLastSeen, remote.UpdateAppViewLastSeen);
    KeepOn(local.HasSeenFirstTimeWelcome, remote.HasSeenFirstTimeWelcome);
    Unite(local.FTUEPopupsSeen, remote.FTUEPopupsSeen);
}
void Merge(RateAppModel& local, const RateAppModel& remote) {
    KeepOn(local.HasRated, remote.HasRated);
    KeepOn(local.NeverAskForRating, remote.NeverAskForRating);
}
void Merge(InGameNotificationsModel& local, const InGameNotificationsModel& remote) {
    for (const auto& theirs : remote.CurrentNotifications) {
        // Path and type together make the key, so two notifications with the same path but
        // different types both stay.
        if (const auto ours = local.GetById(theirs->Path, theirs->Type))
            ours->Merge(*theirs);
        else
            local.CurrentNotifications.push_back(theirs);
    }
}

// What he is after

void Merge(MissionsModel& local, const MissionsModel& remote) {
    if (remote.CurrentMissionSet < local.CurrentMissionSet)
        return;
    // The missions belong to their set, so they come over together with its number and its state
    // of ads. With set 4 here and set 5 there, nothing of set 4 is left, whatever its progress.
    if (remote.CurrentMissionSet > local.CurrentMissionSet) {
        local.ActiveMissions = remote.ActiveMissions;
        local.CurrentMissionSet = remote.CurrentMissionSet;
        local.IsCurrentSetCompletedOnceWithAds = remote.IsCurrentSetCompletedOnceWithAds;
        local.CurrentCompleteWithAdsMissionSetAt = remote.CurrentCompleteWithAdsMissionSetAt;
        local.CurrentSkipWithAdsMission = remote.CurrentSkipWithAdsMission;
        return;
    }
    // Only a remote true is taken over. If both sides have it, the remote value of
    // CurrentCompleteWithAdsMissionSetAt replaces the local one.
    if (remote.IsCurrentSetCompletedOnceWithAds) {
        local.IsCurrentSetCompletedOnceWithAds = true;
        local.CurrentCompleteWithAdsMissionSetAt = remote.CurrentCompleteWithAdsMissionSetAt;
    }
    // Both sides are in the same set here, so missions are paired by their position. Those beyond
    // the end of the local list are added.
    for (std::size_t i = 0; i < remote.ActiveMissions.size(); ++i) {
        if (i < local.ActiveMissions.size())
            local.ActiveMissions[i]->Merge(*remote.ActiveMissions[i]);
        else
            local.ActiveMissions.push_back(remote.ActiveMissions[i]);
    }
}
void Merge(AchievementsModel& local, const AchievementsModel& remote) {
    for (const auto& theirs : remote.Achievements) {
        if (const auto ours = local.GetByType(theirs->Type))
            ours->Merge(*theirs);
        else
            local.Achievements.push_back(theirs);
    }
}

// A run with a start date beats one without, then the later start wins, and only for the same
// start does the score decide. With 900 here and 900 there the remote run wins, since a tie goes
// to it.
bool WinsOver(const TopRunModel& remote, const TopRunModel& local) {
    const DateTime never;
    const bool isLocalSet = local.StartDate != never, isRemoteSet = remote.StartDate != never;
    if (isLocalSet != isRemoteSet)
        return isRemoteSet;
    if (local.StartDate != remote.StartDate)
        return remote.StartDate > local.StartDate;
    return local.CurrentScore <= remote.CurrentScore;
}
void Merge(TopRunModel& local, const TopRunModel& remote) {
    if (!WinsOver(remote, local))
        return;
    local.CurrentScore = remote.CurrentScore;
    local.CurrentCountry = remote.CurrentCountry;
    local.NextCountry = remote.NextCountry;
    local.HasUnclaimedReward = remote.HasUnclaimedReward;
    local.CurrentTopScoreMetadata = remote.CurrentTopScoreMetadata;
}

void Merge(ChallengeState& local, const ChallengeState& remote) {
    KeepHigher(local.CurrentScore, remote.CurrentScore);
    // The states are paired by index, which means something only if both lists are of one length.
    // Otherwise the local states stay as they are, while the higher score has already been taken.
    if (local.RewardStates.size() == remote.RewardStates.size())
        for (std::size_t i = 0; i < remote.RewardStates.size(); ++i)
            KeepHigher(local.RewardStates[i], remote.RewardStates[i]);
}
void Merge(ChallengeModel& local, const ChallengeModel& remote) {
    // For each id the later start replaces the local state whole. The same start is the same
    // round, so score and rewards are merged, and an earlier start is ignored.
    for (const auto& [id, theirs] : remote.ChallengeStates) {
        const auto* const ours = local.ChallengeStates.Find(id);
        if (!ours || theirs->StartDate > (*ours)->StartDate)
            local.ChallengeStates.Set(id, theirs);
        else if (theirs->StartDate == (*ours)->StartDate)
            Merge(**ours, *theirs);
    }
}

// Only the hunt that is on now can win. With none on, or a remote copy of a past season, local
// stays, and a local copy of a past season gives way to a current one. Then tokens decide, and
// after them the last claimed reward: at 120 tokens each, index 5 beats index 3. Unlike a top run,
// a full tie stays local.
bool WinsOver(const SeasonHuntModel& remote, const SeasonHuntModel& local, const MergeGameSnapshot& game) {
    const auto isCurrent = [&game](const SeasonHuntModel& hunt) {
        return hunt.IsOf(game.CurrentSeasonHuntId, game.CurrentSeason);
    };
    if (game.CurrentSeasonHuntId.empty() || !isCurrent(remote))
        return false;
    if (!isCurrent(local))
        return true;
    if (local.CollectedTokens != remote.CollectedTokens)
        return remote.CollectedTokens > local.CollectedTokens;
    return remote.GetLastRewardIndexWith(SeasonRewardStatus::Claimed) >
           local.GetLastRewardIndexWith(SeasonRewardStatus::Claimed);
}
void Merge(SeasonHuntModel& local, const SeasonHuntModel& remote, const MergeGameSnapshot& game) {
    if (!WinsOver(remote, local, game))
        return;
    // Tokens and rewards come from the same copy, so no reward is marked as claimed beside a token
    // count it wasn't claimed with.
    local.CollectedTokens = remote.CollectedTokens;
    local.Rewards = remote.Rewards;
    local.ShownNewSeasonPopup = remote.ShownNewSeasonPopup;
    local.CurrentTimeSlotId = remote.CurrentTimeSlotId;
    local.CurrentSeasonStart = remote.StartOrLastSaved();
    local.LastUnlockedTierSeen = remote.LastUnlockedTierSeen;
    local.HasClaimedFirstSeasonHuntReward = remote.HasClaimedFirstSeasonHuntReward;
}

void Merge(CharacterHuntModel& local, const CharacterHuntModel& remote) {
    // Puts word and letter into one number in which the word weighs more: word 2, letter 3 gives
    // 203 and beats word 1, letter 9 with 109. This order holds while letter indices stay below
    // 100.
    const auto progress = [](const CharacterHuntModel& hunt) {
        return hunt.CurrentWordIndex * 100 + hunt.CurrentLetterIndex;
    };
    // Progress is compared only within the same event. Between different events the later start
    // wins, even if nothing has been collected in it.
    const bool isRemoteAhead = local.IsOf(remote.CurrentEventStart)
                                   ? progress(remote) >= progress(local)
                                   : remote.CurrentEventStart > local.CurrentEventStart;
    if (isRemoteAhead)
        local.OverrideWith(remote);
}

/// A streak goes on as long as its word was looked at today or yesterday. When one does and the other ended
/// right before it began, the two are one.
void Merge(WordHuntModel& local, const WordHuntModel& remote, DateTime today) {
    // A streak of 3 last checked on the 10th starts on the 7th. Its progress ranks the streak
    // before the letters: 3 days and 4 letters give 304, more than 2 days and 9 letters with 209.
    struct Streak {
        explicit Streak(const WordHuntModel& hunt, DateTime day)
            : end(hunt.LastCheckedDay()),
              start(end - Engine::TimeSpan::Days(hunt.CurrentStreak)),
              isActive((day - end).DaysPart() <= 1),
              progress(hunt.CurrentStreak * 100 + hunt.CurrentLetterIndex) {}
        DateTime end, start;
        bool isActive;
        int progress;
    };
    // Both are computed before anything is overwritten. They hold their own copies of the days, so
    // the comparison with the loser further down still sees the old local streak.
    const Streak ours(local, today), theirs(remote, today);
    // A running streak beats a broken one. Of two running ones the greater progress wins, and of
    // two broken ones only the letters count. Ties go to remote.
    const bool isRemoteBetter = ours.isActive != theirs.isActive ? theirs.isActive
                                : ours.isActive                  ? theirs.progress >= ours.progress
                                                : remote.CurrentLetterIndex >= local.CurrentLetterIndex;
    if (isRemoteBetter) {
        local.LastCheckedDate = remote.LastCheckedDate;
        local.CurrentStreak = remote.CurrentStreak;
        local.CurrentLetterIndex = remote.CurrentLetterIndex;
    }
    const Streak &winner = isRemoteBetter ? theirs : ours, &loser = isRemoteBetter ? ours : theirs;
    if (!loser.isActive && winner.isActive && (winner.start - loser.end).DaysPart() <= 1)
        local.CurrentStreak = (winner.end - loser.start).DaysPart();
}

// What he was given and shown

void Merge(AdPlacementsModel& local, const AdPlacementsModel& remote) {
    // When both were reset at the same time, the higher count wins: 2 films here and 5 there leave
    // 5, so films seen on the other device still use up the day. The count, the indices and the
    // views with their reset then move together.
    const DateTime ours = local.AdPlacementsDailyViews.LastCapReset;
    const DateTime theirs = remote.AdPlacementsDailyViews.LastCapReset;
    // The earlier reset wins, or a second device would bring a second day's worth of films.
    if (theirs > ours || (theirs == ours && remote.TotalDailyCount <= local.TotalDailyCount))
        return;
    local.TotalDailyCount = remote.TotalDailyCount;
    local.DailyVideoRewardIndex = remote.DailyVideoRewardIndex;
    local.DailyVideoLootableEntryIndex = remote.DailyVideoLootableEntryIndex;
    local.AdPlacementsDailyViews = remote.AdPlacementsDailyViews;
}
void Merge(ShopModel& local, const ShopModel& remote) {
    Unite(local.SocialMediaRewardsClaimed, remote.SocialMediaRewardsClaimed);
    KeepHigher(local.LastCollectedFreeLootboxTime, remote.LastCollectedFreeLootboxTime);
    KeepHigher(local.LastWeekFacebookGiftWasCollected, remote.LastWeekFacebookGiftWasCollected);
    KeepOn(local.FreeTokenBoxClaimed, remote.FreeTokenBoxClaimed);
    // The later offer wins for each id. Here the contents are copied into the local record, so
    // whoever holds that record sees the new offer, while an id that is new here shares the remote
    // record.
    for (const auto& [id, theirs] : remote.ResolvedPromotions) {
        const auto ours = local.GetResolvedPromotion(id);
        if (!ours)
            local.ResolvedPromotions.Set(id, theirs);
        else if (theirs->OfferTime > ours->OfferTime)
            *ours = *theirs;
    }
}
void Merge(ReviveModel& local, const ReviveModel& remote) {
    // The ignored bonuses belong to the count of runs beside them, so both come from the side with
    // more runs.
    if (remote.RunsWithoutReviving <= local.RunsWithoutReviving)
        return;
    local.RunsWithoutReviving = remote.RunsWithoutReviving;
    local.NumberOfIgnoredReviveBonuses = remote.NumberOfIgnoredReviveBonuses;
}

}  // namespace

void MergeProfiles(ProfileModel& local, const ProfileModel& remote, const MergeGameSnapshot& game) {
    Merge(local.Wallet, remote.Wallet);
    // Without this flag the remote consent model isn't looked at, and the local answer stands.
    if (remote.HasDataConsent)
        Merge(local.DataConsent, remote.DataConsent);
    Merge(local.Settings, remote.Settings);
    Merge(local.Stats, remote.Stats);
    Merge(local.Identity, remote.Identity);
    MergeOwned(local.Boards.OwnedBoards, remote.Boards.OwnedBoards);
    MergeOwned(local.Characters.OwnedCharacters, remote.Characters.OwnedCharacters);
    Merge(local.Cities, remote.Cities);
    Merge(local.Missions, remote.Missions);
    Merge(local.Achievements, remote.Achievements);
    Unite(local.Trophies.TrophiesEarned, remote.Trophies.TrophiesEarned);
    Merge(local.TopRun, remote.TopRun);
    Merge(local.Challenge, remote.Challenge);
    Merge(local.SeasonHunt, remote.SeasonHunt, game);
    // Word streaks are counted in days, so the time of day is cut off first. The tutorial below
    // gets the full time, as it stores a moment.
    Merge(local.WordHunt, remote.WordHunt, game.DateTime.Date());
    Merge(local.CharacterHunt, remote.CharacterHunt);
    Merge(local.Tutorial, game.DateTime);
    Merge(local.InGameNotifications, remote.InGameNotifications);
    Merge(local.RateApp, remote.RateApp);
    Merge(local.AdPlacement, remote.AdPlacement);
    Merge(local.UISeen, remote.UISeen);
    Merge(local.Shop, remote.Shop);
    Merge(local.Upgrades, remote.Upgrades);
    Merge(local.Revive, remote.Revive);
    // Taken without comparison, so that after the merge both profiles name the same last sync.
    local.CloudSync.LastSync = remote.CloudSync.LastSync;
}

}  // namespace QARVO::Dunrail::Meta
