#pragma once

#include "Engine/OrderedMap.h"
#include "Engine/Types.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Migration {

// What a save of the game's first publisher says, as far as anybody needs it. The names are those of the
// file.

enum class AwardTierType { Bronze, Silver, Gold, Diamond };

/// What was counted, by the number under which it lies in `statValues`. Those that nobody needs have no name.
enum class Stat {
    NotSet = 0,
    Diamond = 1,
    Goldbar = 2,
    GoldChainClock = 3,
    GoldChainDollar = 4,
    GoldSkull = 5,
    Headphones = 6,
    LpBlack = 7,
    TapeBlack = 8,
    CoinsFriends = 9,
    MissionCompleted = 13,
    TopRunRank1 = 14,
    TopRunRank5orBetter = 24,
    PickupPowerup = 25,
    KeysCollected = 27,
    TopRunRank0 = 28,
    MysteryBoxesOpened = 29,
    WordyWeekendChallengesCompleted = 31,
    JackpotsWon = 32,
    SuperMysteryBoxesOpened = 35,
    VideoAdsWatchedForKeys = 37,
};

struct AwardProgress {
    AwardTierType activeTierType = AwardTierType::Bronze;
    std::string currentActiveAwardState;       // "Collectible" and "Finished" matter
    Engine::OrderedMap<Stat, int> statOffset;  // what had been counted when the award began
};
struct BoardThemeLevel {
    bool isOwned = false;
    bool isActive = false;
};

struct MombiCloudSave {
    int obfuscatedCoins = 0;
    int obfuscatedUnrewardedCoins = 0;
    int obfuscatedKeys = 0;
    Engine::OrderedMap<std::string, int> powerups;
    Engine::OrderedMap<std::string, int> upgrades;
    Engine::OrderedMap<std::string, Engine::OrderedMap<std::string, std::shared_ptr<BoardThemeLevel>>>
        boardThemeData;  // by board and theme
    std::vector<std::string> unlockedCharacters;
    Engine::OrderedMap<std::string, int> collectedCharacterTokens;
    Engine::OrderedMap<std::string, int> selectedOutfits;
    Engine::OrderedMap<std::string, std::vector<int>> unlockedOutfits;
    std::vector<std::string> unlockedBoards;
    int missionSetCompletedCount = 0;
    std::vector<int> currentMissionProgress;
    int highScore = 0;
    Engine::OrderedMap<std::string, std::shared_ptr<AwardProgress>> awardsProgress;
    std::vector<int> statValues;
    std::vector<int> mysteryBoxesOpened;
    int completedRunCount = 0;
    std::string currentCharacterId;
    std::string currentBoardId;
    int wordHuntWordsInRow = 0;
    int lastPurchasedBundle = 0;  // 0: none, then 1 to 5
    bool hasDoubleCoinsUpgrade = false;
    int inAppConsumablePurchaseCount = 0;
    int inAppNonConsumablePurchaseCount = 0;
    int inAppRestoredPurchaseCount = 0;
    int inAppLegacyPurchaseCount = 0;
    bool hasUserRecievedFreeTokenMysteryBox = false;
    bool isTutorialCompleted = false;
    bool soundEffectsEnabled = false;
    bool musicEnabled = false;

    bool HasDoneIAPPurchase() const {
        return inAppConsumablePurchaseCount > 0 || inAppNonConsumablePurchaseCount > 0 ||
               inAppRestoredPurchaseCount > 0 || inAppLegacyPurchaseCount > 0;
    }
};
void Describe(Engine::TypeBuilder<MombiCloudSave>& type);

}  // namespace QARVO::Dunrail::Migration
