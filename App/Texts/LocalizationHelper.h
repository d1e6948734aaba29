#pragma once

#include "GameData/Currency.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

namespace QARVO::Dunrail::Meta::Data {
struct RewardItemData;
}

namespace QARVO::Dunrail {

enum class HoverboardPowerType;

/// Knows under which keys the texts of each kind of thing stand, so that nobody else has to.
///
/// A text that is missing is empty.
struct LocalizationHelper {
    using Text = std::string;
    using Id = std::string_view;

    static Text GetString(Id key);
    static Text GetStringWithFallback(Id key, Text fallback);

    /// As texts and labels take it: in one line, without tags of his own, and never empty.
    static Text GetPlayerName(Text name);

    // What the game names.
    static Text GetCharacterName(Id characterId);
    static Text GetOutfitName(Id characterId, Id outfitId);
    static Text GetBoardName(Id boardId);
    static Text GetBoardDescription(Id boardId);
    static Text GetBoardPowerName(HoverboardPowerType powerType);
    static Text GetCityName(Id cityId);
    static Text GetCityFlavourText(Id cityId);
    static Text GetCityFlavourSubText(Id cityId);
    static Text GetCountryName(Id countryId);
    static Text GetTrophyName(Id trophyId);
    static Text GetAchievementTitle(Id titleId);
    static Text GetAchievementDescription(Id descriptionId);
    static Text GetAchievementTierName(Id tier);

    // Screens.
    static Text GetCommonText(Id id);
    static Text GetShortText(Id id);
    static Text GetUIFlowText(Id statusId);
    static Text GetUIDropdownText(Id id);
    static Text GetStoreText(Id id);
    static Text GetRewardDetailsText(Id id);
    static Text GetCharacterOutfitFormat();
    static Text GetNotEnoughOtherCurrencyText(Id id);
    static Text GetChallengeText(Id id);
    static Text GetReviveCommunicationText(Id id);
    static Text GetNumberOfCoinsButtonText();
    static Text GetLanguage(Id languageId);
    static Text GetMonthText(int month);  // 1 to 12
    static Text GetFtueText(Id entry, Id id);
    static bool IsLoadingTip(Id key);
    static std::pair<Text, Text> GetLoadingTip(int number);  // from 1 on: the tip, and who gave it

    // Numbers, currencies and rewards.
    static Text ToFormattedNumber(std::int64_t value);  // 1,234,567
    static Text ShortenValue(int value);                // 12.5k
    static Text GetCurrencyNameKey(Meta::CurrencyType type);
    static Text GetCurrencyName(Meta::CurrencyType type);
    static Text GetCurrencyName(Meta::CurrencyType type, int amount);  // as it stands behind that number
    static Text GetCurrencyRewardSubtitle(Meta::CurrencyType type);
    static Text GetCurrencyRewardText(Meta::CurrencyType type, int value);
    static Text GetCurrencyValue(const Meta::Data::RewardItemData& reward);
    static Text GetShortenCurrencyValue(const Meta::Data::RewardItemData& reward);
    static Text GetKeysValue(int value);
    static Text GetCoinsValue(int value);
    static Text GetTokenCollectToUnlockText(Meta::CurrencyType type, int missingTokens, Id characterId,
                                            Id outfitId);  // the outfit may be none
    static Text GetCharacterOutfitUnlockedText(Id characterId, Id outfitId);

    // What the device tells while the game is closed. Users may have no name.
    static Text GetNotificationTitle();
    static Text GetNotificationBodyInactivity();
    static Text GetNotificationBodyAppUpdate();
    static Text GetNotificationBodySeasonHuntStart();
    static Text GetNotificationBodySeasonHuntEnd(int tokensLeft);
    static Text GetNotificationBodyWordHunt(Id user, Id reward);
    static Text GetNotificationBodyTopRun(Id user);
    static Text GetNotificationBodyDailyGift(Id user);
    static Text GetNotificationBodyDailyVideo(Id user);
    static Text GetNotificationFallBackString();
    static Text GetLootBoxDescription(Id lootBoxId);
    static Text GetNotificationRewardDescription(const Meta::Data::RewardItemData& reward);

    // Parts of keys.
    static Text GetHoverboardPowerEntry(HoverboardPowerType powerType);
    static Text GetWeekDayEntry(int day);  // Sunday is 0
    static Text GetEventHeadlineKey(Id eventId);
    static Text GetEventDescriptionKey(Id eventId);
    static Text GetEventFullNameKey(Id eventId);
};

}  // namespace QARVO::Dunrail
