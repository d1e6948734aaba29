/*
 * Turns requests for texts into dotted keys and reads them from the LocalizationManager, which is
 * fetched anew for each lookup, so no text of a former language is held here. Plain texts go
 * through Get, while those with gaps have their key built first and are filled by FormatString.
 * Enum values become parts of keys either through small tables or in the way Format writes them.
 * Rewards in a currency meet in RewardText, and several notifications choose between a text with
 * the user's name and one without.
 */
#include "App/Texts/LocalizationHelper.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Text.h"
#include "Engine/Ui/Font.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/RewardItemData.h"
#include "RunnerCore/Powers/Hoverboard.h"

namespace QARVO::Dunrail {

using Engine::Format;
using Meta::CurrencyType;
using Text = LocalizationHelper::Text;
using Id = LocalizationHelper::Id;

static Meta::LocalizationManager& Texts() { return Meta::AppManagers::Localization(); }
static Text Get(Id area, Id entry, Id field) { return Texts().GetString(area, entry, field); }
// Gives the same "area.entry.field" that Get looks up, for callers that need the key itself, such
// as FormatString and the plural forms.
static Text Key(Id area, Id entry, Id field) { return Format("{0}.{1}.{2}", area, entry, field); }
template <class T>
static Text NameOfValue(T value) {
    // The written form of the value becomes part of a key, so a change in how Format writes a
    // CurrencyType also changes which "currencies" texts are found.
    return Format("{0}", value);
}

Text LocalizationHelper::GetString(Id key) { return Texts().GetString(key); }
// Unlike GetString, a missing key is no error here: the fallback comes back and nothing is logged.
Text LocalizationHelper::GetStringWithFallback(Id key, Text fallback) {
    return Texts().GetOrDefault(key, std::move(fallback));
}

Text LocalizationHelper::GetPlayerName(Text name) {
    // Works byte by byte, which UTF-8 allows: these three values never occur inside a longer
    // character.
    std::ranges::replace_if(name, [](char c) { return c == '\n' || c == '\r' || c == '\t'; }, ' ');
    // A name of which the fonts can show nothing would look blank, so the common word for a player
    // takes its place.
    if (!Engine::Fonts::ShowAnyOf(name))
        return GetCommonText("player");
    return Engine::Replaced(std::move(name), "<", "<\u2060");  // a word joiner can't be seen, and begins no tag
}

// What the game names

Text LocalizationHelper::GetCharacterName(Id characterId) { return Get("characters", characterId, "name"); }
Text LocalizationHelper::GetOutfitName(Id characterId, Id outfitId) { return Get("characters", characterId, outfitId); }
Text LocalizationHelper::GetBoardName(Id boardId) { return Get("boards", boardId, "name"); }
Text LocalizationHelper::GetBoardDescription(Id boardId) { return Get("boards", boardId, "description"); }
// The power type is turned into its key part first: the entry at index 1 gives
// "boards.defaultPowers.Jumper".
Text LocalizationHelper::GetBoardPowerName(HoverboardPowerType powerType) {
    return Get("boards", "defaultPowers", GetHoverboardPowerEntry(powerType));
}
Text LocalizationHelper::GetCityName(Id cityId) { return Get("cities", cityId, "name"); }
Text LocalizationHelper::GetCityFlavourText(Id cityId) { return Get("cities", cityId, "flavorText"); }
Text LocalizationHelper::GetCityFlavourSubText(Id cityId) { return Get("cities", cityId, "flavorSubText"); }
Text LocalizationHelper::GetCountryName(Id countryId) { return Get("countries", countryId, "name"); }
Text LocalizationHelper::GetTrophyName(Id trophyId) {
    // A dot separates the parts of a key, so one inside the id must go: "a.b" is looked up as
    // "trophies.a_b.name".
    return Get("trophies", Engine::Replaced(std::string(trophyId), ".", "_"), "name");
}
Text LocalizationHelper::GetAchievementTitle(Id titleId) { return Get("achievements", titleId, "title"); }
Text LocalizationHelper::GetAchievementDescription(Id descriptionId) {
    return Get("achievements", descriptionId, "description");
}
Text LocalizationHelper::GetAchievementTierName(Id tier) { return Get("ui", "achievements", tier); }
// Screens

Text LocalizationHelper::GetCommonText(Id id) { return Get("ui", "common", id); }
Text LocalizationHelper::GetShortText(Id id) { return Get("ui", "shortTexts", id); }
Text LocalizationHelper::GetUIFlowText(Id statusId) { return Get("ui", "flow", statusId); }
Text LocalizationHelper::GetUIDropdownText(Id id) { return Get("ui", "dropdown", id); }
Text LocalizationHelper::GetStoreText(Id id) { return Get("ui", "store", id); }
Text LocalizationHelper::GetRewardDetailsText(Id id) { return Get("ui", "rewardDetails", id); }
// Returns the pattern with its gaps unfilled; NameOfOutfit fills the same text with a character
// and an outfit.
Text LocalizationHelper::GetCharacterOutfitFormat() { return GetRewardDetailsText("characterOutfitFormat"); }
Text LocalizationHelper::GetNotEnoughOtherCurrencyText(Id id) { return Get("ui", "noCurrency", id); }
Text LocalizationHelper::GetChallengeText(Id id) { return Get("ui", "dailyChallenge", id); }
Text LocalizationHelper::GetReviveCommunicationText(Id id) { return Get("ui", "reviveCommunication", id); }
Text LocalizationHelper::GetNumberOfCoinsButtonText() { return Get("ui", "endRun", "getNumCoins"); }
Text LocalizationHelper::GetLanguage(Id languageId) { return Get("ui", "languages", languageId); }
Text LocalizationHelper::GetMonthText(int month) {
    static constexpr const char* months[] = {"january", "february", "march",     "april",   "may",      "june",
                                             "july",    "august",   "september", "october", "november", "december"};
    // The table starts at 0, so month 1 reads "january" at index 0. A number outside 1 to 12 gives
    // an empty text and asks for no key.
    return month >= 1 && month <= 12 ? Get("ui", "months", months[month - 1]) : Text();
}
Text LocalizationHelper::GetFtueText(Id entry, Id id) { return Get("ftuePopups", entry, id); }
// Tells the tip itself from its companion field: "loadingTips.tip_03.tip" passes,
// "loadingTips.tip_03.user" does not.
bool LocalizationHelper::IsLoadingTip(Id key) { return key.starts_with("loadingTips") && key.ends_with("tip"); }
std::pair<Text, Text> LocalizationHelper::GetLoadingTip(int number) {
    // The number is padded to two digits, so 3 asks for "loadingTips.tip_03.tip" and
    // "loadingTips.tip_03.user".
    const auto key = [number](const char* field) { return Format("{0}.tip_{1:00}.{2}", "loadingTips", number, field); };
    // Asked beforehand because GetString logs a key that is missing. A number without a tip gives
    // two empty texts; a tip without a user keeps its text and leaves the second empty.
    if (!Texts().HasKey(key("tip")))
        return {};
    return {GetString(key("tip")), GetStringWithFallback(key("user"), {})};
}

// Numbers, currencies and rewards

Text LocalizationHelper::ToFormattedNumber(std::int64_t value) { return Texts().FormatNumber(value); }
// Divides by the largest unit that fits, then puts in the decimal sign of the current culture:
// 12500 becomes "12.5k", or "12,5k" where a comma is used. Values below 1000, negative ones of any
// size included, are written out in full by ToFormattedNumber.
Text LocalizationHelper::ShortenValue(int value) {
    const auto shortened = [value](int unit, const char* sign) {
        const Text quotient = Format("{0}", static_cast<float>(value) / static_cast<float>(unit));
        return Engine::Replaced(quotient, ".", Texts().CurrentCulture().decimal) + sign;
    };
    return value >= 1'000'000 ? shortened(1'000'000, "m")
           : value >= 1000    ? shortened(1000, "k")
                              : ToFormattedNumber(value);
}

// Coins give "products.coins.name". A type outside the table logs a warning and gives an empty
// key, for which GetString returns an empty text without a further error.
Text LocalizationHelper::GetCurrencyNameKey(CurrencyType type) {
    static constexpr std::pair<CurrencyType, const char*> names[] = {{CurrencyType::Coins, "coins"},
                                                                     {CurrencyType::Keys, "keys"},
                                                                     {CurrencyType::Hoverboards, "hoverboards"},
                                                                     {CurrencyType::HeadStarts, "headStarts"},
                                                                     {CurrencyType::ScoreBoosters, "scoreBoosters"}};
    for (const auto& [known, name] : names)
        if (known == type)
            return Key("products", name, "name");
    AppLegacyLoggers::Instance().Localization.WarningFormat("Could not find a localization entry for currency type {0}",
                                                            type);
    return {};
}
Text LocalizationHelper::GetCurrencyName(CurrencyType type) { return GetString(GetCurrencyNameKey(type)); }
Text LocalizationHelper::GetCurrencyName(CurrencyType type, int amount) {
    // The forms for different amounts stand together under a key of their own, such as
    // "products.coins.namePlural"; GetPluralForm picks one by the amount.
    return Texts().GetPluralForm(GetCurrencyNameKey(type) + "Plural", amount);
}
Text LocalizationHelper::GetCurrencyRewardSubtitle(CurrencyType type) {
    return Get("currencies", NameOfValue(type), "rewardSubtitle");
}

// Takes the value as finished text, so that callers choose its notation and share one pattern for
// each currency.
static Text RewardText(CurrencyType type, const Text& value) {
    return Texts().FormatString(Key("currencies", NameOfValue(type), "rewardText"), value);
}
// Writes bare digits without grouping, so 1500 stays "1500"; GetCurrencyValue groups them and
// GetShortenCurrencyValue gives "1.5k".
Text LocalizationHelper::GetCurrencyRewardText(CurrencyType type, int value) {
    return RewardText(type, std::to_string(value));
}
// Reads the reward's ID as a currency without looking at its Type, so the caller has to know that
// it is a currency reward. The same holds for GetShortenCurrencyValue.
Text LocalizationHelper::GetCurrencyValue(const Meta::Data::RewardItemData& reward) {
    return RewardText(Meta::Currency::ToCurrency(reward.ID), ToFormattedNumber(reward.Value));
}
Text LocalizationHelper::GetShortenCurrencyValue(const Meta::Data::RewardItemData& reward) {
    return RewardText(Meta::Currency::ToCurrency(reward.ID), ShortenValue(reward.Value));
}
Text LocalizationHelper::GetKeysValue(int value) { return GetCurrencyRewardText(CurrencyType::Keys, value); }
Text LocalizationHelper::GetCoinsValue(int value) { return GetCurrencyRewardText(CurrencyType::Coins, value); }

/// "Lia", or "Lia in her racing dress".
static Text NameOfOutfit(Id characterId, Id outfitId) {
    const Text character = LocalizationHelper::GetCharacterName(characterId);
    // With no outfit the bare name is enough and no outfit is looked up. Otherwise the character
    // is the first argument of the pattern and the outfit the second.
    return outfitId.empty() ? character
                            : Texts().FormatString("ui.rewardDetails.characterOutfitFormat", character,
                                                   LocalizationHelper::GetOutfitName(characterId, outfitId));
}
Text LocalizationHelper::GetTokenCollectToUnlockText(CurrencyType type, int missingTokens, Id characterId,
                                                     Id outfitId) {
    // Fills the same text that GetCurrencyRewardSubtitle returns unfilled: the missing tokens come
    // first, then the character with or without an outfit. A change to the order here has to be
    // made in the texts of all languages too.
    return Texts().FormatString(Key("currencies", NameOfValue(type), "rewardSubtitle"), missingTokens,
                                NameOfOutfit(characterId, outfitId));
}
Text LocalizationHelper::GetCharacterOutfitUnlockedText(Id characterId, Id outfitId) {
    return Texts().FormatString("ui.rewardDetails.unlockCharacter", NameOfOutfit(characterId, outfitId));
}

// Notifications

/// The text for somebody without a name, or the one that begins with it.
static Text ForUser(Id entry, Id user) {
    // For "dailyGift" the keys are "notifications.dailyGift.anonymous" and
    // "notifications.dailyGift.name"; only the second has a gap to fill.
    return user.empty() ? Get("notifications", entry, "anonymous")
                        : Texts().FormatString(Key("notifications", entry, "name"), user);
}

Text LocalizationHelper::GetNotificationTitle() { return Get("notifications", "common", "title"); }
Text LocalizationHelper::GetNotificationBodyInactivity() { return Get("notifications", "common", "inactivity"); }
Text LocalizationHelper::GetNotificationBodyAppUpdate() { return Get("notifications", "common", "appUpdate"); }
Text LocalizationHelper::GetNotificationBodySeasonHuntStart() { return Get("notifications", "seasonHunt", "start"); }
Text LocalizationHelper::GetNotificationBodySeasonHuntEnd(int tokensLeft) {
    return Texts().FormatString("notifications.seasonHunt.end", tokensLeft);
}
Text LocalizationHelper::GetNotificationBodyWordHunt(Id user, Id reward) {
    // The reward is the first argument without a user but the second with one, so the two texts
    // number their gaps differently.
    return user.empty() ? Texts().FormatString("notifications.wordHunt.anonymous", reward)
                        : Texts().FormatString("notifications.wordHunt.name", user, reward);
}
Text LocalizationHelper::GetNotificationBodyTopRun(Id user) { return ForUser("toprun", user); }
Text LocalizationHelper::GetNotificationBodyDailyGift(Id user) { return ForUser("dailyGift", user); }
Text LocalizationHelper::GetNotificationBodyDailyVideo(Id user) { return ForUser("dailyVideo", user); }
Text LocalizationHelper::GetNotificationFallBackString() { return Get("notifications", "characterFallback", "name"); }
Text LocalizationHelper::GetLootBoxDescription(Id lootBoxId) {
    const auto* const boxes = Meta::GameDataManager::Instance().LootBoxes();
    const auto* const box = boxes ? boxes->GetLootBoxData(lootBoxId) : nullptr;
    // The box's Name is itself a key and is looked up. When there is no table of boxes, or the id
    // isn't in it, the text is empty.
    return box ? GetString(box->Name) : Text();
}
Text LocalizationHelper::GetNotificationRewardDescription(const Meta::Data::RewardItemData& reward) {
    // A loot box is told by its own name and its Value is left out, a currency by its amount; a
    // reward of another type gives an empty text.
    if (reward.Type == Meta::Data::RewardType::LootBox)
        return GetLootBoxDescription(reward.ID);
    return reward.Type == Meta::Data::RewardType::Currency
               ? GetCurrencyRewardText(Meta::Currency::ToCurrency(reward.ID), reward.Value)
               : Text();
}

// Parts of keys

Text LocalizationHelper::GetHoverboardPowerEntry(HoverboardPowerType powerType) {
    // Indexed by the number of the enum value, so the order here has to follow
    // HoverboardPowerType. Index 0 has no entry.
    static constexpr const char* entries[] = {"",           "Jumper", "Lowrider", "HighSpeed", "Speed",
                                              "DoubleJump", "Glider", "Teleport", "Vanity"};
    const auto index = static_cast<std::size_t>(powerType);
    // A negative value turns into a huge index in the cast, so this one comparison catches both
    // ends.
    return index < std::size(entries) ? entries[index] : "";
}
Text LocalizationHelper::GetWeekDayEntry(int day) {
    // Both ends of the week share one entry: days 0 and 6 give "wordyWeekend". A day outside 0 to
    // 6 gives an empty part.
    static constexpr const char* entries[] = {"wordyWeekend",      "mysteryMonday",  "terrificTuesday", "wildWednesday",
                                              "characterThursday", "fabulousFriday", "wordyWeekend"};
    return day >= 0 && day < 7 ? entries[day] : "";
}
// This and the two below return the key and not its text, so the caller still has to look it up:
// an event "x" gives "dailyEvents.x.headline".
Text LocalizationHelper::GetEventHeadlineKey(Id eventId) { return Key("dailyEvents", eventId, "headline"); }
Text LocalizationHelper::GetEventDescriptionKey(Id eventId) { return Key("dailyEvents", eventId, "description"); }
Text LocalizationHelper::GetEventFullNameKey(Id eventId) { return Key("dailyEvents", eventId, "fullName"); }

}  // namespace QARVO::Dunrail
