/*
 * Builds today's ProfileModel from the previous release's records. Both FromLegacy overloads send
 * the progress through Populate, which hands each part to a Fill overload or copies it directly;
 * the overload for the device's file then adds consent, settings and the cities seen. Values that
 * used to be counted in occurrences are turned into dates with the help of GameOnThatDay. Lists
 * and maps are mostly moved, so the records passed in are used up and mustn't be converted again.
 */
#include "Profile/Migration/ProfileLegacyModelMigrator.h"

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;

/// Their places are the numbers that the previous release gave them.
constexpr const char* achievementTypes[] = {"TrophySet1",
                                            "TrophySet2",
                                            "CoinsFromFriends",
                                            "OwnCharacters",
                                            "CompleteMissions",
                                            "CompleteDailyInRow",
                                            "OwnBoards",
                                            "TopRunMedal",
                                            "PickupPowerups",
                                            "OwnOutfits",
                                            "ScoreNoCoinsSingleRun",
                                            "MissionsSingleRun",
                                            "TopRunRank1",
                                            "SneakersActive",
                                            "PickupCoinsSingleRun",
                                            "PickupKeys",
                                            "OpenMysteryBoxes",
                                            "TopRunBeatFriends",
                                            "ScoreNoDodgeSingleRun",
                                            "WordysComplete",
                                            "WordysCompleteSingleEvent",
                                            "Jackpots",
                                            "OpenSuperMysteryBoxes",
                                            "TopRunRank0",
                                            "ScoreSingleLane",
                                            "WatchAdForKeys"};

// Takes the whole state because only two of the wallet's parts lie in the old Wallet record.
// Without that record, Currencies and LootboxQueue keep the model's own defaults and the rest is
// still filled.
void Fill(WalletModel& wallet, ProfileLegacyState& state) {
    if (state.Wallet) {
        wallet.Currencies = MigrateCurrencies(state.Wallet->CurrencyInventory);
        wallet.LootboxQueue = std::move(state.Wallet->LootboxQueue);
    }
    wallet.CurrencyAllowedInRun = std::move(state.CurrencyAllowedInRun);
    wallet.LootBoxesOpened = std::move(state.LootBoxesOpened);
    wallet.OwnedOnlyBuyOnceProducts = std::move(state.OwnedOnlyBuyOnceProducts);
    // Works on the list in its new place, so it has to come after the move above.
    MigrateCoinDoubler(wallet.OwnedOnlyBuyOnceProducts);
}
void Fill(MissionsModel& missions, ProfileLegacyMissions& earlier) {
    missions.CurrentMissionSet = earlier.CurrentMissionSet;
    missions.ActiveMissions = std::move(earlier.ActiveMissions);
    missions.IsCurrentSetCompletedOnceWithAds = earlier.IsCurrentSetCompletedOnceWithAds;
    missions.CurrentCompleteWithAdsMissionSetAt = earlier.CurrentCompleteWithAdsMissionSetAt;
    missions.CurrentSkipWithAdsMission = earlier.CurrentSkipWithAdsMission;
}
// Turns each number into its name: {Type 3, Progress 40, Tier 2} becomes {"OwnCharacters", 40, 2}.
// Numbers below 0 or past the end of the table are skipped, which also keeps the lookup inside the
// array. std::ssize is signed, so the comparison with an int is as well.
void Fill(AchievementsModel& achievements, const ProfileLegacyAchievements& earlier) {
    for (const ProfileLegacyAchievementState& state : earlier.Achievements)
        if (state.Type >= 0 && state.Type < std::ssize(achievementTypes))
            achievements.Achievements.push_back(std::make_shared<AchievementState>(
                AchievementState{achievementTypes[state.Type], state.Progress, state.Tier}));
}
// Takes the whole state, as FriendRuns lies beside TopRunInfo and not in it.
void Fill(TopRunModel& topRun, ProfileLegacyState& state) {
    topRun.CurrentCountry = state.TopRunInfo.CurrentCountry;
    topRun.NextCountry = state.TopRunInfo.NextCountry;
    topRun.CurrentScore = state.TopRunInfo.CurrentScore;
    topRun.HasUnclaimedReward = state.TopRunInfo.HasUnclaimedTopRunReward;
    topRun.FriendRuns = std::move(state.FriendRuns);
}
void Fill(SeasonHuntModel& hunt, const ProfileLegacySeasonHunt& earlier, const GameOnThatDay& game) {
    hunt.CollectedTokens = earlier.TokensPickedUpThisSeason;
    hunt.CurrentTimeSlotId = earlier.ThisSeasonTimeSlotId;
    // The old record has no start date, so the season counts as started at the moment of the
    // conversion.
    hunt.CurrentSeasonStart = game.Now;
    hunt.ShownNewSeasonPopup = earlier.ShownNewSeasonPopup;
    hunt.Rewards = MigrateRewardsState(earlier.RewardsThisSeason);
    // Not in the save itself, which is why the caller has to supply it.
    hunt.LastUnlockedTierSeen = game.LastSeasonTokenTierSeen;
}
void Fill(WordHuntModel& hunt, const ProfileLegacyWordHunt& earlier, const GameOnThatDay& game) {
    // The distance from today, counting one occurrence for each day: last checked 41 and today 43
    // gives -2.
    const int days = earlier.LastCheckedWordIndex - game.WordHuntOccurrence;
    hunt.CurrentStreak = earlier.CurrentStreak;
    hunt.CurrentLetterIndex = earlier.CurrentLetterIndex;
    // -2 becomes the date two days ago, and 0 becomes today. An occurrence ahead of today's can't
    // be placed, so it counts as yesterday and no date in the future is stored.
    hunt.LastCheckedDate = game.Now.Date().AddDays(days > 0 ? -1 : days);
}
void Fill(CharacterHuntModel& hunt, ProfileLegacyCharacterHunt& earlier, const GameOnThatDay& game) {
    hunt.CurrentWordIndex = earlier.CurrentWordIndex;
    hunt.CurrentLetterIndex = earlier.CurrentLetterIndex;
    hunt.HasCompletedPreviousCharacter = earlier.HasCompletedPreviousCharacter;
    hunt.PendingCharacterRewards = std::move(earlier.PendingCharacterRewards);
    // Ties the progress to the running event only if it was made in that event. With occurrence 7
    // saved and 8 running, the progress is still copied, but CurrentEventStart keeps its default.
    // The same happens when no event is on.
    if (game.CharacterHunt.Happening && game.CharacterHunt.Occurrence == earlier.CurrentOccurrence)
        hunt.CurrentEventStart = game.CharacterHunt.StartTime.Date();
}
void Fill(TutorialModel& tutorial, const ProfileLegacyTutorial& earlier) {
    tutorial.RunTutorialCompleted = earlier.RunTutorialCompleted;
    tutorial.TutorialCompletionTime = earlier.TutorialCompletionTime;
    tutorial.HoverboardAllowed = earlier.HoverboardAllowed;
    tutorial.FinalHoverboardNudgeShown = earlier.FinalHoverboardNudgeShown;
}
void Fill(RateAppModel& rateApp, const ProfileLegacyRateApp& earlier) {
    rateApp.AskAfterRunNumber = earlier.AskAfterRunNumber;
    rateApp.HasRated = earlier.HasRated;
    rateApp.NeverAskForRating = earlier.NeverAskForRating;
}
void Fill(RewardedPopupModel& popups, ProfileLegacyRewardedPopup& earlier) {
    popups.IsSystemActive = earlier.IsSystemActive;
    popups.PopupsShownLifetime = std::move(earlier.PopupsShownLifetime);
    popups.PopupsShownToday = std::move(earlier.PopupsShownToday);
    popups.TotalPopupsShownToday = earlier.TotalPopupsShownToday;
    popups.LastCapReset = earlier.LastCapReset;
    popups.LastTimeShown = earlier.LastTimeShown;
    popups.LastTimeOfflineEarningsGiven = earlier.LastTimeOfflineEarningsGiven;
}
void Fill(ShopModel& shop, ProfileLegacyFreeContent& earlier) {
    shop.SocialMediaRewardsClaimed = std::move(earlier.SocialMediaRewardsClaimed);
    shop.LastCollectedFreeLootboxTime = earlier.LastCollectedFreeLootboxTime;
    shop.LastWeekFacebookGiftWasCollected = earlier.LastWeekFacebookGiftWasCollected;
    shop.FreeTokenBoxClaimed = earlier.FreeTokenBoxClaimed;
}
/// Who only told his birthday gets the age of today, entered today: it grows from there by itself.
void Fill(DataConsentModel& consent, const ProfileLegacyDataConsent& earlier) {
    consent.Consent = earlier.Consent;
    consent.Age = earlier.Age;
    consent.RegistrationDate = earlier.RegistrationDate;
    // A known age wins, together with its registration date. With neither an age nor a birth year
    // there is nothing to work out, and the copied values stay.
    if (earlier.Age != 0 || earlier.BirthYear <= 0)
        return;
    const DateTime today = DateTime::Now().Date();
    // The day of birth isn't known, so the birthday counts as passed only from the following
    // month. Born in June 2010, a player is 13 in June 2024 and 14 in July 2024. With month 0
    // nothing is subtracted.
    consent.Age = today.Year() - earlier.BirthYear - (today.Month() <= earlier.BirthMonth ? 1 : 0);
    // Has to change along with the age, since the age is the one on this date.
    consent.RegistrationDate = today;
}

// Fills what both the device's file and the cloud copy contain. It moves from `state`, so each
// list may be taken only once; what isn't assigned keeps the defaults of the new ProfileModel.
void Populate(ProfileModel& profile, ProfileLegacyState& state, const GameOnThatDay& game) {
    Fill(profile.Wallet, state);
    // The progress alone carries no consent. The overload for the device's file sets this to true
    // afterwards.
    profile.HasDataConsent = false;
    profile.Stats.TotalRuns = state.TotalRuns;
    profile.Stats.TotalIAPs = state.TotalIAPs;
    profile.Stats.TotalTimeInRuns = state.TotalTimeInRuns;
    profile.Stats.Highscore = state.Highscore;
    profile.Identity.Device = state.Device;
    profile.Identity.ProfileID = state.ProfileID;
    profile.Identity.CreationDate = state.CreationDate;
    profile.UISeen.UpdateAppViewLastSeen = state.UpdateViewLastSeen;
    profile.UISeen.FTUEPopupsSeen = std::move(state.FTUEPopupsSeen);
    profile.UISeen.HasSeenFirstTimeWelcome = state.IsFirstWelcome;
    profile.Boards.SelectedBoard = state.BoardInventoryInfo.SelectedBoard;
    profile.Boards.OwnedBoards = MigrateOwned(state.BoardInventoryInfo.OwnedBoards);
    profile.Characters.SelectedCharacter = state.CharactersInventoryInfo.SelectedCharacter;
    profile.Characters.OwnedCharacters = MigrateOwned(state.CharactersInventoryInfo.OwnedCharacters);
    profile.Cities.Entries = std::move(state.CityInventoryInfo.CityStateEntries);
    Fill(profile.Missions, state.MissionsInfo);
    Fill(profile.Achievements, state.AchievementInfo);
    // The Fill above only reads the achievements and leaves the trophies for this line to move.
    profile.Trophies.TrophiesEarned = std::move(state.AchievementInfo.TrophyCase.TrophiesEarned);
    Fill(profile.TopRun, state);
    Fill(profile.SeasonHunt, state.SeasonHuntInfo, game);
    Fill(profile.WordHunt, state.WordHuntInfo, game);
    Fill(profile.CharacterHunt, state.CharacterHuntInfo, game);
    Fill(profile.Tutorial, state.TutorialInfo);
    profile.InGameNotifications.CurrentNotifications =
        std::move(state.BreadcrumbsNotificationsInfo.CurrentNotifications);
    Fill(profile.RateApp, state.RateAppInfo);
    // The old save had one count for all placements together. A DailyCount of 6 becomes a
    // TotalDailyCount of 6, while the counts for single placements aren't filled.
    profile.AdPlacement.TotalDailyCount = state.AdPlacementInfo.DailyCount;
    profile.AdPlacement.AdPlacementsDailyViews.LastCapReset = state.AdPlacementInfo.DailyCountDate;
    Fill(profile.RewardedPopups, state.RewardedPopupInfo);
    Fill(profile.Shop, state.FreeContentInfo);
    profile.Upgrades.DoubleCoinsActive = state.UpgradesInfo.DoubleCoinsActive;
    profile.Upgrades.PowerupLevels = std::move(state.UpgradesInfo.PowerupLevels);
    profile.Revive.RunsWithoutReviving = state.ReviveInfo.RunsWithoutReviving;
    profile.Revive.NumberOfIgnoredReviveBonuses = state.ReviveInfo.NumberOfIgnoredReviveBonuses;
}

}  // namespace

// HasDataConsent stays false here, and consent, settings and the selected city keep the model's
// defaults.
std::unique_ptr<ProfileModel> FromLegacy(ProfileLegacyState& state, const GameOnThatDay& game) {
    auto profile = std::make_unique<ProfileModel>();
    Populate(*profile, state, game);
    return profile;
}
std::unique_ptr<ProfileModel> FromLegacy(ProfileLegacy& legacy, const GameOnThatDay& game) {
    auto profile = std::make_unique<ProfileModel>();
    // Without progress the player starts with a new profile, but still keeps his consent and
    // settings from below.
    if (legacy.LegacyProfile)
        Populate(*profile, *legacy.LegacyProfile, game);
    // Must come after Populate, which sets it to false. It is true even if the consent record is
    // missing.
    profile->HasDataConsent = true;
    if (legacy.DataConsent)
        Fill(profile->DataConsent, *legacy.DataConsent);
    // Lies beside the consent record in the file, so it is taken even when that record is missing.
    profile->DataConsent.Region = legacy.Region;
    profile->Settings.MusicEnabled = legacy.MusicEnabled;
    profile->Settings.SoundEnabled = legacy.SoundEffectsEnabled;
    profile->Settings.RemindersEnabled = legacy.RemindersEnabled;
    profile->Settings.TopRunFriendsVisible = legacy.TopRunFriendsVisible;
    // The Cities model has two sources: the entries came with the progress, the selection and the
    // last popup shown come from the device.
    profile->Cities.SelectedCityID = legacy.SelectedCityID;
    profile->Cities.LastFeaturedCityShownId = legacy.NewFeaturedCityPopupShownForID;
    // What is kept here is the hash of the remote copy, not a time.
    profile->CloudSync.LastSync = legacy.SavedRemoteHash;
    return profile;
}

}  // namespace QARVO::Dunrail::Meta
