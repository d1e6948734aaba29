/*
 * Ties the members of the ProfileLegacy types to the keys under which they are stored; nothing is
 * converted here. ProfileLegacy is the root: it holds the player's state under `Profile`, and that
 * state branches into wallet, boards, characters, missions and the other parts. Where a key is
 * written out, the member may be renamed but the key may not, or stored data would no longer
 * match. Where none is written, the type builder has only the member to go by. A type needs both
 * its Describe function and its Described object at the end.
 */
#include "Profile/Migration/ProfileLegacy.h"

namespace QARVO::Dunrail::Meta {

// Holds just the currencies and the queue of boxes; opened boxes and one-time products lie beside
// the wallet, in ProfileLegacyState.
static void Describe(Engine::TypeBuilder<ProfileLegacyWallet>& type) {
    type.Field("currencies", &ProfileLegacyWallet::CurrencyInventory)
        .Field("lootboxQueue", &ProfileLegacyWallet::LootboxQueue);
}
static void Describe(Engine::TypeBuilder<ProfileLegacyBoardsInventory>& type) {
    type.Field("selectedBoard", &ProfileLegacyBoardsInventory::SelectedBoard)
        .Field("ownedBoards", &ProfileLegacyBoardsInventory::OwnedBoards);
}
static void Describe(Engine::TypeBuilder<ProfileLegacyCharactersInventory>& type) {
    type.Field("selectedCharacter", &ProfileLegacyCharactersInventory::SelectedCharacter)
        .Field("ownedCharacters", &ProfileLegacyCharactersInventory::OwnedCharacters);
}
// No key is written out, so renaming CityStateEntries may change what is looked for in stored
// data.
static void Describe(Engine::TypeBuilder<ProfileLegacyCityInventory>& type) {
    type.Field<&ProfileLegacyCityInventory::CityStateEntries>();
}
// These keys match their members but for the first letter. They are written out all the same, so a
// renamed member leaves the stored form alone.
static void Describe(Engine::TypeBuilder<ProfileLegacyMissions>& type) {
    type.Field("currentMissionSet", &ProfileLegacyMissions::CurrentMissionSet)
        .Field("activeMissions", &ProfileLegacyMissions::ActiveMissions)
        .Field("isCurrentSetCompletedOnceWithAds", &ProfileLegacyMissions::IsCurrentSetCompletedOnceWithAds)
        .Field("currentCompleteWithAdsMissionSetAt", &ProfileLegacyMissions::CurrentCompleteWithAdsMissionSetAt)
        .Field("currentSkipWithAdsMission", &ProfileLegacyMissions::CurrentSkipWithAdsMission);
}
static void Describe(Engine::TypeBuilder<ProfileLegacyAchievementState>& type) {
    type.Field("type", &ProfileLegacyAchievementState::Type)
        .Field("progress", &ProfileLegacyAchievementState::Progress)
        .Field("tier", &ProfileLegacyAchievementState::Tier);
}
// A type around a single list, which gives the stored form one more level: `achievementsState`,
// then `trophyCase`, then `trophiesEarned`.
static void Describe(Engine::TypeBuilder<ProfileLegacyTrophyCase>& type) {
    type.Field("trophiesEarned", &ProfileLegacyTrophyCase::TrophiesEarned);
}
// Trophies lie within the achievements here, while ProfileModel has Trophies as a part of its own;
// whoever carries them over has to fetch them from this level.
static void Describe(Engine::TypeBuilder<ProfileLegacyAchievements>& type) {
    type.Field("achievements", &ProfileLegacyAchievements::Achievements)
        .Field("trophyCase", &ProfileLegacyAchievements::TrophyCase);
}
static void Describe(Engine::TypeBuilder<ProfileLegacyTopRun>& type) {
    type.Field("hasUnclaimedTopRunReward", &ProfileLegacyTopRun::HasUnclaimedTopRunReward)
        .Field("currentCountry", &ProfileLegacyTopRun::CurrentCountry)
        .Field("nextCountry", &ProfileLegacyTopRun::NextCountry)
        .Field("currentScore", &ProfileLegacyTopRun::CurrentScore);
}
// `tokensThisSeason` is the key of TokensPickedUpThisSeason; look for the key, not the member, in
// stored data.
static void Describe(Engine::TypeBuilder<ProfileLegacySeasonHunt>& type) {
    type.Field("tokensThisSeason", &ProfileLegacySeasonHunt::TokensPickedUpThisSeason)
        .Field("thisSeasonTimeSlotId", &ProfileLegacySeasonHunt::ThisSeasonTimeSlotId)
        .Field("rewardsThisSeason", &ProfileLegacySeasonHunt::RewardsThisSeason)
        .Field("shownNewSeasonPopup", &ProfileLegacySeasonHunt::ShownNewSeasonPopup);
}
// The first key says `Work` where the member says Word. With a corrected key the index in stored
// data would no longer be found.
static void Describe(Engine::TypeBuilder<ProfileLegacyWordHunt>& type) {
    type.Field("lastCheckedWorkIndex", &ProfileLegacyWordHunt::LastCheckedWordIndex)  // stored so
        .Field("currentStreak", &ProfileLegacyWordHunt::CurrentStreak)
        .Field("currentLetterIndex", &ProfileLegacyWordHunt::CurrentLetterIndex);
}
// `currentLetterIndex` is a key of the word hunt too. They don't clash, since the state stores
// each hunt under a key of its own. `hasCompletedPrevious` leaves out the last word of its member.
static void Describe(Engine::TypeBuilder<ProfileLegacyCharacterHunt>& type) {
    type.Field("currentOccurrence", &ProfileLegacyCharacterHunt::CurrentOccurrence)
        .Field("currentWordIndex", &ProfileLegacyCharacterHunt::CurrentWordIndex)
        .Field("currentLetterIndex", &ProfileLegacyCharacterHunt::CurrentLetterIndex)
        .Field("hasCompletedPrevious", &ProfileLegacyCharacterHunt::HasCompletedPreviousCharacter)
        .Field("pendingCharacterRewards", &ProfileLegacyCharacterHunt::PendingCharacterRewards);
}
// The flag and the time of completion are separate values, so code that changes one has to think
// of the other.
static void Describe(Engine::TypeBuilder<ProfileLegacyTutorial>& type) {
    type.Field("runTutorialCompleted", &ProfileLegacyTutorial::RunTutorialCompleted)
        .Field("tutorialCompletionTime", &ProfileLegacyTutorial::TutorialCompletionTime)
        .Field("hoverboardAllowed", &ProfileLegacyTutorial::HoverboardAllowed)
        .Field("finalHoverboardNudgeShown", &ProfileLegacyTutorial::FinalHoverboardNudgeShown);
}
static void Describe(Engine::TypeBuilder<ProfileLegacyBreadcrumbNotifications>& type) {
    type.Field("currentNotifications", &ProfileLegacyBreadcrumbNotifications::CurrentNotifications);
}
static void Describe(Engine::TypeBuilder<ProfileLegacyRateApp>& type) {
    type.Field("askAfterRunNumber", &ProfileLegacyRateApp::AskAfterRunNumber)
        .Field("hasRated", &ProfileLegacyRateApp::HasRated)
        .Field("neverAskForRating", &ProfileLegacyRateApp::NeverAskForRating);
}
// The count goes with the date beside it; alone it wouldn't say which day was counted.
static void Describe(Engine::TypeBuilder<ProfileLegacyAdPlacement>& type) {
    type.Field("dailyCountDate", &ProfileLegacyAdPlacement::DailyCountDate)
        .Field("dailyCount", &ProfileLegacyAdPlacement::DailyCount);
}
// None of these fields has its key written out, so here a renamed member isn't shielded by a fixed
// key as in the types around it.
static void Describe(Engine::TypeBuilder<ProfileLegacyRewardedPopup>& type) {
    type.Field<&ProfileLegacyRewardedPopup::IsSystemActive>()
        .Field<&ProfileLegacyRewardedPopup::PopupsShownLifetime>()
        .Field<&ProfileLegacyRewardedPopup::PopupsShownToday>()
        .Field<&ProfileLegacyRewardedPopup::TotalPopupsShownToday>()
        .Field<&ProfileLegacyRewardedPopup::LastCapReset>()
        .Field<&ProfileLegacyRewardedPopup::LastTimeShown>()
        .Field<&ProfileLegacyRewardedPopup::LastTimeOfflineEarningsGiven>();
}
// `socialMediaLinksClicked` fills SocialMediaRewardsClaimed: the key speaks of clicks, the member
// of rewards.
static void Describe(Engine::TypeBuilder<ProfileLegacyFreeContent>& type) {
    type.Field("socialMediaLinksClicked", &ProfileLegacyFreeContent::SocialMediaRewardsClaimed)
        .Field("lastCollectedFreeLootboxTime", &ProfileLegacyFreeContent::LastCollectedFreeLootboxTime)
        .Field("lastWeekFacebookGiftWasCollected", &ProfileLegacyFreeContent::LastWeekFacebookGiftWasCollected)
        .Field("freeTokenBoxClaimed", &ProfileLegacyFreeContent::FreeTokenBoxClaimed);
}
// Doubled coins are a flag next to the levels, not an entry among them.
static void Describe(Engine::TypeBuilder<ProfileLegacyUpgrades>& type) {
    type.Field("doubleCoinsActive", &ProfileLegacyUpgrades::DoubleCoinsActive)
        .Field("powerupLevels", &ProfileLegacyUpgrades::PowerupLevels);
}
static void Describe(Engine::TypeBuilder<ProfileLegacyRevive>& type) {
    type.Field("runsWithoutReviving", &ProfileLegacyRevive::RunsWithoutReviving)
        .Field("numberOfIgnoredReviveBonuses", &ProfileLegacyRevive::NumberOfIgnoredReviveBonuses);
}
// The body of the legacy profile. Several values lie elsewhere in ProfileModel: opened boxes and
// one-time products in Wallet, runs, purchases and high score in Stats, the id in Identity. Some
// keys can't be guessed from their members: `rateDunrailGlidorsState` holds RateAppInfo, and
// `freeStuff` holds FreeContentInfo. IsFirstWelcome is the one field here without a written key.
static void Describe(Engine::TypeBuilder<ProfileLegacyState>& type) {
    type.Field("wallet", &ProfileLegacyState::Wallet)
        .Field("currencyAllowedInRun", &ProfileLegacyState::CurrencyAllowedInRun)
        .Field("lootBoxesOpened", &ProfileLegacyState::LootBoxesOpened)
        .Field("ownedOnlyBuyOnceProducts", &ProfileLegacyState::OwnedOnlyBuyOnceProducts)
        .Field("totalRuns", &ProfileLegacyState::TotalRuns)
        .Field("totalIAPs", &ProfileLegacyState::TotalIAPs)
        .Field("totalTimeInRuns", &ProfileLegacyState::TotalTimeInRuns)
        .Field("highscore", &ProfileLegacyState::Highscore)
        .Field<&ProfileLegacyState::IsFirstWelcome>()
        .Field("profileID", &ProfileLegacyState::ProfileID)
        .Field("creationDate", &ProfileLegacyState::CreationDate)
        .Field("device", &ProfileLegacyState::Device)
        .Field("ftuePopupsSeen", &ProfileLegacyState::FTUEPopupsSeen)
        .Field("updateViewLastSeen", &ProfileLegacyState::UpdateViewLastSeen)
        .Field("friendRuns", &ProfileLegacyState::FriendRuns)
        .Field("boardState", &ProfileLegacyState::BoardInventoryInfo)
        .Field("characterState", &ProfileLegacyState::CharactersInventoryInfo)
        .Field("cityState", &ProfileLegacyState::CityInventoryInfo)
        .Field("missionState", &ProfileLegacyState::MissionsInfo)
        .Field("achievementsState", &ProfileLegacyState::AchievementInfo)
        .Field("topRunState", &ProfileLegacyState::TopRunInfo)
        .Field("seasonHuntState", &ProfileLegacyState::SeasonHuntInfo)
        .Field("wordHuntState", &ProfileLegacyState::WordHuntInfo)
        .Field("characterHuntState", &ProfileLegacyState::CharacterHuntInfo)
        .Field("tutorialState", &ProfileLegacyState::TutorialInfo)
        .Field("notificationsState", &ProfileLegacyState::BreadcrumbsNotificationsInfo)
        .Field("rateDunrailGlidorsState", &ProfileLegacyState::RateAppInfo)
        .Field("adPlacementState", &ProfileLegacyState::AdPlacementInfo)
        .Field("rewardedPopupsState", &ProfileLegacyState::RewardedPopupInfo)
        .Field("freeStuff", &ProfileLegacyState::FreeContentInfo)
        .Field("upgradeState", &ProfileLegacyState::UpgradesInfo)
        .Field("reviveState", &ProfileLegacyState::ReviveInfo);
}
// The age is stored besides birth year and month, not worked out from them here.
static void Describe(Engine::TypeBuilder<ProfileLegacyDataConsent>& type) {
    type.Field("birthYear", &ProfileLegacyDataConsent::BirthYear)
        .Field("birthMonth", &ProfileLegacyDataConsent::BirthMonth)
        .Field("age", &ProfileLegacyDataConsent::Age)
        .Field("registrationDate", &ProfileLegacyDataConsent::RegistrationDate)
        .Field("consent", &ProfileLegacyDataConsent::Consent);
}
// The root of the stored form. `Profile` begins with a capital and `Region;` ends in a semicolon;
// both belong to the keys and have to stay. The switches for music, sound and reminders lie here,
// outside the state.
static void Describe(Engine::TypeBuilder<ProfileLegacy>& type) {
    type.Field("Profile", &ProfileLegacy::LegacyProfile)
        .Field<&ProfileLegacy::DataConsent>()
        .Field("Region;", &ProfileLegacy::Region)  // stored so
        .Field<&ProfileLegacy::MusicEnabled>()
        .Field<&ProfileLegacy::SoundEffectsEnabled>()
        .Field<&ProfileLegacy::RemindersEnabled>()
        .Field<&ProfileLegacy::TopRunFriendsVisible>()
        .Field<&ProfileLegacy::SelectedCityID>()
        .Field<&ProfileLegacy::NewFeaturedCityPopupShownForID>()
        .Field<&ProfileLegacy::SavedRemoteHash>();
}

// One object for each Describe above. Those functions are static and so belong to this file alone,
// which is why the objects stand here too. They are constructed from top to bottom, parts before
// the types that hold them.
static const Engine::Described<ProfileLegacyWallet> profileLegacyWallet;
static const Engine::Described<ProfileLegacyBoardsInventory> profileLegacyBoardsInventory;
static const Engine::Described<ProfileLegacyCharactersInventory> profileLegacyCharactersInventory;
static const Engine::Described<ProfileLegacyCityInventory> profileLegacyCityInventory;
static const Engine::Described<ProfileLegacyMissions> profileLegacyMissions;
static const Engine::Described<ProfileLegacyAchievementState> profileLegacyAchievementState;
static const Engine::Described<ProfileLegacyTrophyCase> profileLegacyTrophyCase;
static const Engine::Described<ProfileLegacyAchievements> profileLegacyAchievements;
static const Engine::Described<ProfileLegacyTopRun> profileLegacyTopRun;
static const Engine::Described<ProfileLegacySeasonHunt> profileLegacySeasonHunt;
static const Engine::Described<ProfileLegacyWordHunt> profileLegacyWordHunt;
static const Engine::Described<ProfileLegacyCharacterHunt> profileLegacyCharacterHunt;
static const Engine::Described<ProfileLegacyTutorial> profileLegacyTutorial;
static const Engine::Described<ProfileLegacyBreadcrumbNotifications> profileLegacyBreadcrumbNotifications;
static const Engine::Described<ProfileLegacyRateApp> profileLegacyRateApp;
static const Engine::Described<ProfileLegacyAdPlacement> profileLegacyAdPlacement;
static const Engine::Described<ProfileLegacyRewardedPopup> profileLegacyRewardedPopup;
static const Engine::Described<ProfileLegacyFreeContent> profileLegacyFreeContent;
static const Engine::Described<ProfileLegacyUpgrades> profileLegacyUpgrades;
static const Engine::Described<ProfileLegacyRevive> profileLegacyRevive;
static const Engine::Described<ProfileLegacyState> profileLegacyState;
static const Engine::Described<ProfileLegacyDataConsent> profileLegacyDataConsent;
// Comes last, after the state and the consent it holds.
static const Engine::Described<ProfileLegacy> profileLegacy;

}  // namespace QARVO::Dunrail::Meta
