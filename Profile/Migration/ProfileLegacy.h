/*
 * Plain records into which ReadStored puts the saved text and from which the two FromLegacy
 * overloads build a ProfileModel. ProfileLegacy is the outermost one: it points to the progress in
 * ProfileLegacyState, which holds one record for each part of the game, and to the consent data.
 * The converters copy numbers and flags without asking whether the save had them, so the defaults
 * here end up in today's profile. They move many of the lists and maps out, so a record is good
 * for one conversion.
 */
#pragma once

#include "Profile/Migration/EarlierShapes.h"
#include "Profile/Models/CityInventoryModel.h"
#include "Profile/Models/DataConsentModel.h"
#include "Profile/Models/InGameNotificationsModel.h"
#include "Profile/Models/MissionsModel.h"

namespace QARVO::Dunrail::Meta {

// What the previous release kept of a player, all in one JSON text. These records are only ever read.

struct ProfileLegacyWallet {
    // Passes through MigrateCurrencies, while LootboxQueue is handed over as it is.
    Engine::OrderedMap<CurrencyType, int> CurrencyInventory;
    PendingLootboxes LootboxQueue;
};
// The selected board is copied as it stands; the owned ones pass through MigrateOwned, as the
// characters below do.
struct ProfileLegacyBoardsInventory {
    std::string SelectedBoard;
    std::vector<std::shared_ptr<OwnedBoardEntry>> OwnedBoards;
};
struct ProfileLegacyCharactersInventory {
    CharacterOutfitIdentifier SelectedCharacter;
    std::vector<std::shared_ptr<OwnedCharacterState>> OwnedCharacters;
};
struct ProfileLegacyCityInventory {
    // Moved over whole: today's city model uses the same entry type. The selected city isn't here
    // but in ProfileLegacy, as it belonged to the device.
    std::vector<std::shared_ptr<CityInventoryEntry>> CityStateEntries;
};
struct ProfileLegacyMissions {
    int CurrentMissionSet = 0;
    std::vector<std::shared_ptr<MissionEntry>> ActiveMissions;
    bool IsCurrentSetCompletedOnceWithAds = false;
    Engine::DateTime CurrentCompleteWithAdsMissionSetAt;
    // An index where -1 is the default. It is copied even when the save had no value, so -1
    // reaches MissionsModel.
    int CurrentSkipWithAdsMission = -1;
};
struct ProfileLegacyAchievementState {
    // The number is a place in the migrator's achievementTypes: 3 becomes "OwnCharacters". A
    // number without a place there loses its entry.
    int Type = 0;  // a number then, a name today
    int Progress = 0;
    int Tier = 0;
};
struct ProfileLegacyTrophyCase {
    // Kept below the achievements here, but moved to a trophies model of its own.
    std::vector<std::string> TrophiesEarned;
};
struct ProfileLegacyAchievements {
    std::vector<ProfileLegacyAchievementState> Achievements;
    ProfileLegacyTrophyCase TrophyCase;
};
struct ProfileLegacyTopRun {
    bool HasUnclaimedTopRunReward = false;
    std::string CurrentCountry;
    std::string NextCountry;
    std::int64_t CurrentScore = 0;
};
struct ProfileLegacySeasonHunt {
    int TokensPickedUpThisSeason = 0;
    // The save has the id of the season's time slot but no start date, so the migrator puts in the
    // time of the conversion as the start.
    std::string ThisSeasonTimeSlotId;
    std::vector<SeasonHuntRewardStateV1> RewardsThisSeason;
    bool ShownNewSeasonPopup = false;
};
struct ProfileLegacyWordHunt {
    // Only means something next to the occurrence of the day of the conversion: the difference
    // between the two is turned into a date.
    int LastCheckedWordIndex = 0;  // the hunt's occurrence on that day
    int CurrentStreak = 0;
    int CurrentLetterIndex = 0;
};
struct ProfileLegacyCharacterHunt {
    // Says to which event the progress belongs. The event's start date is set only if this same
    // occurrence is running at the conversion.
    int CurrentOccurrence = 0;
    int CurrentWordIndex = 0;
    int CurrentLetterIndex = 0;
    bool HasCompletedPreviousCharacter = false;
    std::vector<int> PendingCharacterRewards;
};
struct ProfileLegacyTutorial {
    bool RunTutorialCompleted = false;
    Engine::DateTime TutorialCompletionTime;
    bool HoverboardAllowed = false;
    bool FinalHoverboardNudgeShown = false;
};
struct ProfileLegacyBreadcrumbNotifications {
    std::vector<std::shared_ptr<InGameNotificationInstance>> CurrentNotifications;  // they are still the same
};
struct ProfileLegacyRateApp {
    int AskAfterRunNumber = 10;
    bool HasRated = false;
    bool NeverAskForRating = false;
};
struct ProfileLegacyAdPlacement {
    // Becomes the last cap reset of today's daily views, and DailyCount becomes the total for the
    // day.
    Engine::DateTime DailyCountDate;
    int DailyCount = 0;
};
struct ProfileLegacyRewardedPopup {
    bool IsSystemActive = false;
    Engine::OrderedMap<std::string, int> PopupsShownLifetime;
    Engine::OrderedMap<std::string, int> PopupsShownToday;
    int TotalPopupsShownToday = 0;
    Engine::DateTime LastCapReset;
    Engine::DateTime LastTimeShown;
    Engine::DateTime LastTimeOfflineEarningsGiven;
};
struct ProfileLegacyFreeContent {
    std::vector<std::string> SocialMediaRewardsClaimed;
    Engine::DateTime LastCollectedFreeLootboxTime;
    int LastWeekFacebookGiftWasCollected = 0;
    bool FreeTokenBoxClaimed = false;
};
struct ProfileLegacyUpgrades {
    bool DoubleCoinsActive = false;
    Engine::OrderedMap<std::string, int> PowerupLevels;
};
struct ProfileLegacyRevive {
    int RunsWithoutReviving = 0;
    int NumberOfIgnoredReviveBonuses = 0;
};

/// The player's progress. It was the whole cloud copy, too.
struct ProfileLegacyState {
    std::shared_ptr<ProfileLegacyWallet> Wallet;  // may be missing
    // This map and the two members after it go into today's wallet too, although they lie outside
    // Wallet. They are therefore kept when Wallet is missing.
    Engine::OrderedMap<CurrencyType, bool> CurrencyAllowedInRun;
    Engine::OrderedMap<std::string, int> LootBoxesOpened;
    std::vector<std::string> OwnedOnlyBuyOnceProducts;
    int TotalRuns = 0;
    int TotalIAPs = 0;
    float TotalTimeInRuns = 0.0f;
    std::int64_t Highscore = 0;
    bool IsFirstWelcome = false;
    std::string ProfileID;
    // The default is worked out anew for each record, so one whose date is never filled in counts
    // as created at the moment it was made.
    Engine::DateTime CreationDate = Engine::DateTime::UtcNow();
    std::string Device;
    std::vector<std::string> FTUEPopupsSeen;
    Engine::DateTime UpdateViewLastSeen;
    // Goes to the Top Run model, together with TopRunInfo.
    Engine::OrderedMap<std::string, int> FriendRuns;
    ProfileLegacyBoardsInventory BoardInventoryInfo;
    ProfileLegacyCharactersInventory CharactersInventoryInfo;
    ProfileLegacyCityInventory CityInventoryInfo;
    ProfileLegacyMissions MissionsInfo;
    ProfileLegacyAchievements AchievementInfo;
    ProfileLegacyTopRun TopRunInfo;
    ProfileLegacySeasonHunt SeasonHuntInfo;
    ProfileLegacyWordHunt WordHuntInfo;
    ProfileLegacyCharacterHunt CharacterHuntInfo;
    ProfileLegacyTutorial TutorialInfo;
    ProfileLegacyBreadcrumbNotifications BreadcrumbsNotificationsInfo;
    ProfileLegacyRateApp RateAppInfo;
    ProfileLegacyAdPlacement AdPlacementInfo;
    ProfileLegacyRewardedPopup RewardedPopupInfo;
    ProfileLegacyFreeContent FreeContentInfo;
    ProfileLegacyUpgrades UpgradesInfo;
    ProfileLegacyRevive ReviveInfo;
};

struct ProfileLegacyDataConsent {
    // Zero or less means that no birthday is known. It is used only while Age is 0.
    int BirthYear = 0;  // early versions asked for the birthday
    int BirthMonth = 0;
    int Age = 0;
    Engine::DateTime RegistrationDate;
    ConsentStatus Consent = ConsentStatus::Default;
};

/// The file on the device: the progress, and what belonged to the device alone.
struct ProfileLegacy {
    std::shared_ptr<ProfileLegacyState> LegacyProfile;  // these two may be missing
    std::shared_ptr<ProfileLegacyDataConsent> DataConsent;
    std::string Region;
    // These switches start as true, so a setting that isn't filled in stays on after the
    // conversion.
    bool MusicEnabled = true;
    bool SoundEffectsEnabled = true;
    bool RemindersEnabled = true;
    bool TopRunFriendsVisible = true;
    std::string SelectedCityID;
    std::string NewFeaturedCityPopupShownForID;
    // Goes into CloudSync.LastSync.
    std::string SavedRemoteHash;
};

}  // namespace QARVO::Dunrail::Meta
