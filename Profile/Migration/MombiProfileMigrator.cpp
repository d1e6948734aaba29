/*
 * Builds a new profile from a save of the first publisher. ToProfileModel fetches the id mappings,
 * sets the plain values itself and hands the rest to the Migrate functions, which read the save
 * and write into the profile. Characters and boards take two steps, from the old id to today's and
 * from there to the game data; an entry that fails in either is skipped with a warning. Of and At
 * turn a missing entry into zero or empty, so gaps in the save don't stop the migration.
 */
#include "Profile/Migration/MombiProfileMigrator.h"

#include "Engine/Guid.h"
#include "Engine/Platform/Log.h"
#include "Foundation/Settings/Settings.h"
#include "GameData/Records/Achievements.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/DunrailGameData.h"
#include "GameData/Records/MissionSets.h"
#include "Profile/Migration/MombiDataMappings.h"

#include <algorithm>
#include <limits>

namespace QARVO::Dunrail::Migration {
namespace {

using Meta::CurrencyType;
using Meta::ProfileModel;
using Meta::RewardOrigin;
using Meta::Data::AchievementData;

// Both are ids of the old save, not today's: the character still goes through the mappings, the
// board is looked for in `unlockedBoards`.
const std::string PurchaseBonusCharacter = "firstPurchaseBonusCharacter01", StarterBoard = "starterPackBoard01";
constexpr const char *AwardCollectible = "Collectible", *AwardFinished = "Finished";

// Gives a copy, or V() when the key is missing, such as 0 or an empty string. Where a missing
// entry must differ from a stored 0, use Find, as MigrateUpgrades does.
template <class K, class V, class Q>
V Of(const Engine::OrderedMap<K, V>& map, const Q& key) {
    const V* const found = map.Find(key);
    return found ? *found : V();
}
int At(const std::vector<int>& numbers, int index) {
    return index >= 0 && index < std::ssize(numbers) ? numbers[index] : 0;
}
template <class T>
bool Contains(const std::vector<T>& list, const T& item) {
    return std::ranges::find(list, item) != list.end();
}
template <class T>
void AddOnce(std::vector<T>& list, const T& item) {
    if (!Contains(list, item))
        list.push_back(item);
}

void MigrateCurrencies(Meta::WalletModel& wallet, const MombiCloudSave& save, const MombiDataMappings& ids) {
    const auto add = [&](CurrencyType type, int amount) { wallet.AddCurrency(type, amount, RewardOrigin::Default); };
    add(CurrencyType::Coins, save.obfuscatedUnrewardedCoins);
    add(CurrencyType::Coins, save.obfuscatedCoins);
    add(CurrencyType::Keys, save.obfuscatedKeys);
    add(CurrencyType::Hoverboards, Of(save.powerups, "hoverboard"));
    add(CurrencyType::HeadStarts, Of(save.powerups, "headstart2000"));
    add(CurrencyType::ScoreBoosters, Of(save.powerups, "scorebooster"));
    for (const auto& [character, count] : save.collectedCharacterTokens) {
        // The mapping holds the CurrencyType as a plain number, so renumbering that enum means
        // changing the settings too. 0 stands for no mapping, as Of gives it for a missing key.
        if (const int token = Of(ids.CharacterTokens, character))
            add(static_cast<CurrencyType>(token), count);
        else
            Engine::LogWarning("Failed to find currency type mapping for '" + character + "'");
    }
}

void MigrateUpgrades(Meta::UpgradesModel& upgrades, const MombiCloudSave& save) {
    constexpr std::pair<const char*, const char*> powerups[] = {
        {"jetpack", "jetpack"},
        {"supersneakers", "superSneakers"},
        {"coinmagnet", "magnet"},
        {"doubleMultiplier", "doubleScore"},
    };
    // Find and not Of: an upgrade the save doesn't have is left alone, while a stored level of 0
    // is still passed on.
    for (const auto& [earlier, now] : powerups)
        if (const int* const level = save.upgrades.Find(earlier))
            upgrades.UpgradePowerupLevel(now, *level, RewardOrigin::Default);
}

// Outfits are numbers in the save and ids today; the number is the position in
// `character.Outfits`. Numbers outside it are skipped.
void MigrateOutfits(Meta::OwnedCharacterState& state, Meta::Data::CharacterData& character, std::vector<int> unlocked,
                    int selected) {
    const auto outfit = [&](int index) -> const std::string* {
        return index >= 0 && index < std::ssize(character.Outfits) ? &character.GetOutfit(index)->ID : nullptr;
    };
    // {0, 2} becomes {0, 0, 2}; the HasOutfit check drops the second 0, so a repeated number does
    // no harm.
    unlocked.insert(unlocked.begin(), 0);  // everybody has the default one
    for (const int index : unlocked)
        if (const std::string* const id = outfit(index); id && !state.HasOutfit(*id))
            state.AddOutfit(*id);
    // An unknown selection falls back to the default outfit. If the character has no outfits at
    // all, LastSelectedOutfit stays as it was.
    if (const std::string* const id = outfit(selected) ? outfit(selected) : outfit(0))
        state.LastSelectedOutfit = *id;
}
// Several old characters may map to the same one today; they then share one state, and their
// outfits add up.
void MigrateCharacters(Meta::CharactersInventoryModel& inventory, const MombiCloudSave& save,
                       const Meta::Data::DunrailGameData& game, const MombiDataMappings& ids) {
    std::vector<std::string> characters = save.unlockedCharacters;
    if (save.HasDoneIAPPurchase())
        AddOnce(characters, PurchaseBonusCharacter);
    for (const std::string& earlier : characters) {
        const std::string id = Of(ids.Characters, earlier);
        auto* const character = game.Characters ? game.Characters->GetCharacter(id) : nullptr;
        if (!character) {
            Engine::LogWarning(
                (id.empty() ? "Failed to find character id mapping for '" : "Failed to find character data for '") +
                earlier + "'");
            continue;
        }
        auto state = inventory.GetCharacter(character->ID);
        if (!state) {
            state = std::make_shared<Meta::OwnedCharacterState>();
            state->ID = character->ID;
            inventory.OwnedCharacters.Set(state->ID, state);
        }
        std::vector<int> unlocked = Of(save.unlockedOutfits, earlier);
        // {4} becomes {1}, and MigrateOutfits makes {0, 1} of it: the default look and the second.
        // Longer lists are taken as they are.
        if (earlier == ids.CharacterWithSingleOutfit && unlocked.size() == 1)
            unlocked = {1};
        MigrateOutfits(*state, *character, std::move(unlocked), Of(save.selectedOutfits, earlier));
        // Has to come after MigrateOutfits, which sets the LastSelectedOutfit used here. A current
        // character that was skipped above leaves SelectedCharacter untouched.
        if (earlier == save.currentCharacterId)
            inventory.SelectedCharacter = Meta::CharacterOutfitIdentifier(state->ID, state->LastSelectedOutfit);
    }
}

void MigrateBoards(Meta::BoardsInventoryModel& inventory, const MombiCloudSave& save,
                   const Meta::Data::DunrailGameData& game, const MombiDataMappings& ids) {
    if (const std::string selected = Of(ids.Boards, save.currentBoardId); !selected.empty())
        inventory.SelectedBoard = selected;
    for (const std::string& earlier : save.unlockedBoards) {
        const std::string id = Of(ids.Boards, earlier);
        const auto* const board = game.Boards ? game.Boards->GetBoard(id) : nullptr;
        if (!board) {
            Engine::LogWarning(id.empty() ? "Failed to find board id mapping for " + earlier
                                          : "Failed to find board data for '" + earlier + "'");
            continue;
        }
        // A reference into the map, so the entry made below lands in it. A second old board with
        // the same id today adds its themes to the first one's entry.
        auto& owned = inventory.OwnedBoards[board->ID];
        if (!owned)
            owned = std::make_shared<Meta::OwnedBoardEntry>(Meta::OwnedBoardEntry{board->ID, {}});
        const auto special = Of(ids.ThemesOfBoard, earlier);
        for (const auto& [theme, level] : Of(save.boardThemeData, earlier)) {
            if (!level || !level->isOwned)
                continue;
            // The board's own mapping wins over the general one: a theme in both gets the upgrade
            // from `special`.
            const std::string* upgrade = special.Find(theme);
            if (!upgrade)
                upgrade = ids.BoardThemes.Find(theme);
            // The key says that the upgrade is owned, the value whether it is active, so an owned
            // but inactive theme is kept as false.
            if (upgrade)
                owned->OwnedUpgrades.Set(*upgrade, level->isActive);
            else
                Engine::LogWarning("Failed to find board theme id mapping for " + theme);
        }
    }
}

void MigrateMissions(Meta::MissionsModel& missions, const MombiCloudSave& save,
                     const Meta::Data::DunrailGameData& game) {
    // Their goals are others today.
    static const std::vector<int> notMigrated{7,   25,  30,  48,  54,  57,  68,  75,  79,  84,  88,  91,  100,
                                              101, 103, 118, 137, 139, 145, 152, 157, 162, 168, 175, 197, 200};
    // 5 completed sets give 4, and none gives 0 instead of -1.
    missions.CurrentMissionSet = std::max(save.missionSetCompletedCount - 1, 0);
    int set = missions.CurrentMissionSet;
    const int story = game.Missions ? static_cast<int>(game.Missions->StorySets.size()) : 0;
    const int repeated = game.Missions ? static_cast<int>(game.Missions->RepeatableSets.size()) : 0;
    // Only the local copy is reduced, for the mission numbers below; the profile keeps the full
    // one. With 60 story sets and 10 repeatable ones, 73 becomes 13 % 10 = 3. Testing `repeated`
    // avoids a remainder by 0.
    if (set > story)
        set = repeated > 0 ? (set - story) % repeated : set - story;
    for (int i = 0; i < std::ssize(save.currentMissionProgress); ++i) {
        const auto mission = std::make_shared<Meta::MissionEntry>();
        // Missions are numbered from 1, three to a set: set 2 with i = 0 gives 7, which is in the
        // list, so that mission keeps its default progress. Its entry is pushed all the same, to
        // leave the others in their places.
        if (!Contains(notMigrated, set * 3 + i + 1))
            mission->Progress = At(save.currentMissionProgress, i);
        missions.ActiveMissions.push_back(mission);
    }
}

// Ties an award of the save to an achievement type of today. Without a stat, progress comes only
// from the award's state or, for CompleteDailyInRow, from the word streak.
struct Award {
    const char* earlier;
    const char* type;
    Stat stat = Stat::NotSet;  // what it counts
};
// `earlier` is compared letter by letter with the keys of `awardsProgress`, so its odd spellings
// have to stay. An award without a row is passed over.
constexpr Award awards[] = {
    {"COLLECT_OLD_TROPHY_ITEMS_MB", "TrophySet1"},
    {"COLLECT_OLD_TROPHY_ITEMS_SMB", "TrophySet2"},
    {"COLLECT_X_COINS_FROM_FRIENDS", "CoinsFromFriends", Stat::CoinsFriends},
    {"OWN_X_CHARACTERS", "OwnCharacters"},
    {"COMPLETE_X_MISSIONS", "CompleteMissions", Stat::MissionCompleted},
    {"COMPLETE_DAILY_CHALLANGES_INROW", "CompleteDailyInRow"},
    {"OWN_X_BOARDS", "OwnBoards"},
    {"TOPRUN_RANK5_OR_BETTER", "TopRunMedal", Stat::TopRunRank5orBetter},
    {"PICKUP_POWERUPS", "PickupPowerups", Stat::PickupPowerup},
    {"OWN_CHARACTER_OUTFITS", "OwnOutfits"},
    {"SCORE_POINTS_SINGLE_RUN_NO_COINS", "ScoreNoCoinsSingleRun"},
    {"COMPLETE_MISSIONS_SINGLE_RUN", "MissionsSingleRun"},
    {"TOPRUN_RANK_1", "TopRunRank1", Stat::TopRunRank1},
    {"HAVE_SUPERSNICKERS_ACTIVE_X_MIN_IN_A_ROW", "SneakersActive"},
    {"COLLECT_COINS_SINGLE_RUN", "PickupCoinsSingleRun"},
    {"PICK_X_KEYS_INGAME", "PickupKeys", Stat::KeysCollected},
    {"OPEN_X_MYSTERY_BOXES", "OpenMysteryBoxes", Stat::MysteryBoxesOpened},
    {"SCORE_POINTS_SINGLE_RUN_NO_JUMP_OR_ROLL", "ScoreNoDodgeSingleRun"},
    {"COMPLETE_X_WORDY_WEEKEND_CHALLENGES", "WordysComplete", Stat::WordyWeekendChallengesCompleted},
    {"WIN_X_JACKPOTS", "Jackpots", Stat::JackpotsWon},
    {"COMPLETE_X_WORDY_WEEKEND_CHALLENGES_IN_ONE_WEEKEND", "WordysCompleteSingleEvent"},
    {"OPEN_X_SUPER_MYSTERY_BOXES", "OpenSuperMysteryBoxes", Stat::SuperMysteryBoxesOpened},
    {"TOPRUN_RANK_0", "TopRunRank0", Stat::TopRunRank0},
    {"SCORE_POINTS_SINGLE_LANE", "ScoreSingleLane"},
    {"WATCH_VIDEO_FOR_KEYS", "WatchAdForKeys", Stat::VideoAdsWatchedForKeys},
};
constexpr std::pair<Stat, const char*> trophies[] = {
    {Stat::GoldChainClock, "trophy.microphone"},     {Stat::Headphones, "trophy.headphones"},
    {Stat::TapeBlack, "trophy.tapeblack"},           {Stat::LpBlack, "trophy.lpblack"},
    {Stat::GoldChainDollar, "trophy.diamond_green"}, {Stat::GoldSkull, "trophy.diamond_yellow"},
    {Stat::Goldbar, "trophy.diamond_red"},           {Stat::Diamond, "trophy.diamond_purple"},
};

// 0 for a tier outside the list lets ProgressOf ask for the one before Bronze.
int GoalOf(const AchievementData& data, int tier) {
    return tier >= 0 && tier < std::ssize(data.Tiers) ? data.Tiers[tier].Goal : 0;
}
// The first case that fits decides: a collectible or finished tier gives its whole goal, then
// comes the daily streak, then the counted stat.
int ProgressOf(const Award& award, const AwardProgress& progress, const AchievementData& data,
               const MombiCloudSave& save) {
    const int tier = static_cast<int>(progress.activeTierType);
    if (progress.currentActiveAwardState == AwardCollectible || progress.currentActiveAwardState == AwardFinished)
        return GoalOf(data, tier);
    if (data.Type == "CompleteDailyInRow")
        return save.wordHuntWordsInRow;
    if (award.stat == Stat::NotSet)
        return 0;
    const int counted = At(save.statValues, static_cast<int>(award.stat));
    // Take goals of 10 and 50, Silver active and 30 counted. A type that keeps its progress gets
    // max(10, 30) = 30; otherwise Bronze's 10 is taken off and 20 remain. With only 4 counted the
    // results are 10 and 0.
    if (data.KeepsProgressBetweenTiers())
        return std::max(GoalOf(data, tier - 1), counted);
    int before = 0;
    for (int i = 0; i < tier; ++i)
        before += GoalOf(data, i);
    return std::max(0, counted - before);
}
// A trophy is earned if its stat has grown since the award began: 6 against an offset of 5 earns
// it, 5 doesn't. In a collectible award the counts don't matter.
void MigrateTrophies(Meta::TrophiesModel& model, const AwardProgress& progress, const MombiCloudSave& save) {
    for (const auto& [stat, offset] : progress.statOffset)
        for (const auto& [counted, trophy] : trophies)
            if (counted == stat && (At(save.statValues, static_cast<int>(stat)) - offset > 0 ||
                                    progress.currentActiveAwardState == AwardCollectible))
                AddOnce(model.TrophiesEarned, std::string(trophy));
}
void MigrateAchievements(ProfileModel& profile, const MombiCloudSave& save, const Meta::Data::DunrailGameData& game) {
    for (const auto& [id, progress] : save.awardsProgress) {
        const auto* const award = std::ranges::find(awards, id, &Award::earlier);
        const AchievementData* const data =
            award != std::end(awards) && game.Achievements ? game.Achievements->GetData(award->type) : nullptr;
        if (!data)
            continue;
        // Stands before the tier check below, so trophies come over even if the achievement itself
        // is passed over.
        if (data->Type == "TrophySet1" || data->Type == "TrophySet2")
            MigrateTrophies(profile.Trophies, *progress, save);
        auto state = profile.Achievements.GetByType(data->Type);
        if (!state) {
            state = std::make_shared<Meta::AchievementState>(Meta::AchievementState{data->Type});
            profile.Achievements.Achievements.push_back(state);
        }
        const int tier = static_cast<int>(progress->activeTierType);
        if (tier < state->Tier)
            continue;
        // Tiers count from 0, as in the enum: Gold is 2, and finished Gold gives 3.
        state->Tier = tier + (progress->currentActiveAwardState == AwardFinished ? 1 : 0);
        state->Progress = std::max(state->Progress, ProgressOf(*award, *progress, *data, save));
    }
}

void MigratePurchases(Meta::WalletModel& wallet, const MombiCloudSave& save) {
    constexpr const char* boxes[] = {"mystery_box", "super_mystery_box", "mini_mystery_box", "token_box"};
    // Boxes are matched by position, so `boxes` must keep the order of the save. The shorter list
    // ends the loop.
    for (int i = 0; i < std::ssize(boxes) && i < std::ssize(save.mysteryBoxesOpened); ++i)
        wallet.LootBoxesOpened.Set(boxes[i], At(save.mysteryBoxesOpened, i));
    if (Contains(save.unlockedBoards, StarterBoard))
        AddOnce(wallet.OwnedOnlyBuyOnceProducts, std::string("zestra_welcomepack_01"));
    // A bundle stands for those before it too: 3 adds the packs 3, 2 and 1, while 0 adds none.
    // Numbers above 5 count as 5.
    for (int pack = std::min(save.lastPurchasedBundle, 5); pack > 0; --pack)
        AddOnce(wallet.OwnedOnlyBuyOnceProducts, "zestra_value_pack_0" + std::to_string(pack));
}

}  // namespace

std::unique_ptr<ProfileModel> ToProfileModel(const MombiCloudSave& save, const Meta::Data::DunrailGameData& game,
                                             Engine::DateTime now) {
    const auto ids = Core::Settings::Settings::Fetch<MombiDataMappings>();
    auto profile = std::make_unique<ProfileModel>();
    profile->Identity.HasBeenMigratedFromMombi = true;
    profile->Identity.ProfileID = Engine::Guid::New().ToText();
    profile->Settings.MusicEnabled = save.musicEnabled;
    profile->Settings.SoundEnabled = save.soundEffectsEnabled;
    profile->Stats.Highscore = save.highScore;
    profile->Stats.TotalRuns = save.completedRunCount;
    // Says only whether there was a purchase; the counts of the save are not added up.
    profile->Stats.TotalIAPs = save.HasDoneIAPPurchase() ? 1 : 0;
    profile->Upgrades.DoubleCoinsActive = save.hasDoubleCoinsUpgrade;
    if (save.hasDoubleCoinsUpgrade)
        profile->Wallet.AddOwnedProduct("coin_doubler");
    profile->Shop.FreeTokenBoxClaimed = save.hasUserRecievedFreeTokenMysteryBox;
    // Counted from the runs already made, or a player with many runs would be past the number at
    // once.
    profile->RateApp.AskAfterRunNumber = save.completedRunCount + Meta::RateAppModel::RunsDelayWhenPostponing;
    if (save.isTutorialCompleted)
        profile->Tutorial.SkipTutorialOverride(now);
    profile->WordHunt.CurrentStreak = save.wordHuntWordsInRow;
    profile->WordHunt.LastCheckedDate = now.Date().AddDays(-1);

    MigrateCurrencies(profile->Wallet, save, *ids);
    MigrateUpgrades(profile->Upgrades, save);
    MigrateCharacters(profile->Characters, save, game, *ids);
    MigrateBoards(profile->Boards, save, game, *ids);
    MigrateMissions(profile->Missions, save, game);
    // Takes the whole profile, as the trophy sets write to Trophies as well as Achievements.
    MigrateAchievements(*profile, save, game);
    MigratePurchases(profile->Wallet, save);
    return profile;
}

}  // namespace QARVO::Dunrail::Migration
