#include "Profile/Migration/MombiCloudSave.h"

namespace QARVO::Dunrail::Migration {

static void Describe(Engine::TypeBuilder<AwardProgress>& type) {
    type.Field("activeTierType", &AwardProgress::activeTierType)
        .Field("currentActiveAwardState", &AwardProgress::currentActiveAwardState)
        .Field("statOffset", &AwardProgress::statOffset);
}
static void Describe(Engine::TypeBuilder<BoardThemeLevel>& type) {
    type.Field("isOwned", &BoardThemeLevel::isOwned).Field("isActive", &BoardThemeLevel::isActive);
}
void Describe(Engine::TypeBuilder<MombiCloudSave>& type) {
    using Save = MombiCloudSave;
    type.Field("obfuscatedCoins", &Save::obfuscatedCoins)
        .Field("obfuscatedUnrewardedCoins", &Save::obfuscatedUnrewardedCoins)
        .Field("obfuscatedKeys", &Save::obfuscatedKeys)
        .Field("powerups", &Save::powerups)
        .Field("upgrades", &Save::upgrades)
        .Field("boardThemeData", &Save::boardThemeData)
        .Field("unlockedCharacters", &Save::unlockedCharacters)
        .Field("collectedCharacterTokens", &Save::collectedCharacterTokens)
        .Field("selectedOutfits", &Save::selectedOutfits)
        .Field("unlockedOutfits", &Save::unlockedOutfits)
        .Field("unlockedBoards", &Save::unlockedBoards)
        .Field("missionSetCompletedCount", &Save::missionSetCompletedCount)
        .Field("currentMissionProgress", &Save::currentMissionProgress)
        .Field("highScore", &Save::highScore)
        .Field("awardsProgress", &Save::awardsProgress)
        .Field("statValues", &Save::statValues)
        .Field("mysteryBoxesOpened", &Save::mysteryBoxesOpened)
        .Field("completedRunCount", &Save::completedRunCount)
        .Field("currentCharacterId", &Save::currentCharacterId)
        .Field("currentBoardId", &Save::currentBoardId)
        .Field("wordHuntWordsInRow", &Save::wordHuntWordsInRow)
        .Field("lastPurchasedBundle", &Save::lastPurchasedBundle)
        .Field("hasDoubleCoinsUpgrade", &Save::hasDoubleCoinsUpgrade)
        .Field("inAppConsumablePurchaseCount", &Save::inAppConsumablePurchaseCount)
        .Field("inAppNonConsumablePurchaseCount", &Save::inAppNonConsumablePurchaseCount)
        .Field("inAppRestoredPurchaseCount", &Save::inAppRestoredPurchaseCount)
        .Field("inAppLegacyPurchaseCount", &Save::inAppLegacyPurchaseCount)
        .Field("hasUserRecievedFreeTokenMysteryBox", &Save::hasUserRecievedFreeTokenMysteryBox)
        .Field("isTutorialCompleted", &Save::isTutorialCompleted)
        .Field("soundEffectsEnabled", &Save::soundEffectsEnabled)
        .Field("musicEnabled", &Save::musicEnabled);
}
static const Engine::Described<AwardProgress> awardProgress;
static const Engine::Described<BoardThemeLevel> boardThemeLevel;
static const Engine::Described<MombiCloudSave> mombiCloudSave;

}  // namespace QARVO::Dunrail::Migration
