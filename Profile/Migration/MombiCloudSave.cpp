/*
 * Tells the engine's reflection which members make up a MombiCloudSave and its two smaller parts,
 * so that a save can be read into these types. Fields are given as members alone, without a
 * separate text for the key. A static object for each type stands at the end.
 */
#include "Profile/Migration/MombiCloudSave.h"

namespace QARVO::Dunrail::Migration {

// Belongs to a part of the save and is local to this file, as is the next one.
static void Describe(Engine::TypeBuilder<AwardProgress>& type) {
    type.Field<&AwardProgress::activeTierType>()
        .Field<&AwardProgress::currentActiveAwardState>()
        .Field<&AwardProgress::statOffset>();
}
static void Describe(Engine::TypeBuilder<BoardThemeLevel>& type) {
    type.Field<&BoardThemeLevel::isOwned>().Field<&BoardThemeLevel::isActive>();
}
// Not static, unlike the two above, so it can be used from outside. The members' own spelling is
// the only name given here, so even hasUserRecievedFreeTokenMysteryBox must keep its letters.
void Describe(Engine::TypeBuilder<MombiCloudSave>& type) {
    using Save = MombiCloudSave;
    type.Field<&Save::obfuscatedCoins>()
        .Field<&Save::obfuscatedUnrewardedCoins>()
        .Field<&Save::obfuscatedKeys>()
        .Field<&Save::powerups>()
        .Field<&Save::upgrades>()
        .Field<&Save::boardThemeData>()
        .Field<&Save::unlockedCharacters>()
        .Field<&Save::collectedCharacterTokens>()
        .Field<&Save::selectedOutfits>()
        .Field<&Save::unlockedOutfits>()
        .Field<&Save::unlockedBoards>()
        .Field<&Save::missionSetCompletedCount>()
        .Field<&Save::currentMissionProgress>()
        .Field<&Save::highScore>()
        .Field<&Save::awardsProgress>()
        .Field<&Save::statValues>()
        .Field<&Save::mysteryBoxesOpened>()
        .Field<&Save::completedRunCount>()
        .Field<&Save::currentCharacterId>()
        .Field<&Save::currentBoardId>()
        .Field<&Save::wordHuntWordsInRow>()
        .Field<&Save::lastPurchasedBundle>()
        .Field<&Save::hasDoubleCoinsUpgrade>()
        .Field<&Save::inAppConsumablePurchaseCount>()
        .Field<&Save::inAppNonConsumablePurchaseCount>()
        .Field<&Save::inAppRestoredPurchaseCount>()
        .Field<&Save::inAppLegacyPurchaseCount>()
        .Field<&Save::hasUserRecievedFreeTokenMysteryBox>()
        .Field<&Save::isTutorialCompleted>()
        .Field<&Save::soundEffectsEnabled>()
        .Field<&Save::musicEnabled>();
}
// Used by nobody by name; they are there to be constructed. A new part type needs its own object
// beside its Describe.
static const Engine::Described<AwardProgress> awardProgress;
static const Engine::Described<BoardThemeLevel> boardThemeLevel;
static const Engine::Described<MombiCloudSave> mombiCloudSave;

}  // namespace QARVO::Dunrail::Migration
