#pragma once

#include "Engine/Ref.h"

#include <string>
#include <string_view>

namespace Engine {
template <class T>
class TypeBuilder;
}
namespace QARVO::Common {
class IntVariable;
}

namespace QARVO::Dunrail::Meta {

/// What players collect and spend. Tokens, from 20 to 29, unlock characters.
enum class CurrencyType {
    None = 0,
    Coins = 1,
    Keys = 2,
    Hoverboards = 3,
    HeadStarts = 4,
    ScoreBoosters = 5,
    EventCoins = 6,
    SprayCan = 20,
    Boombox = 21,
    Hat = 22,
    Guitar = 23,
    UFO = 24,
};

/// Why something was granted or spent. Stored and reported, so the numbers keep their gaps.
enum class RewardOrigin {
    Default = 0,
    Pickup = 1,
    SeasonHunt = 2,
    WordHunt = 3,
    Mission = 4,
    Shop = 5,
    Mailbox = 6,
    Promocodes = 7,
    Box = 8,
    BoxDuplication = 9,
    IngameCurrencyPurchase = 11,
    Achievement = 12,
    RewardedVideo = 13,
    SocialTwitter = 15,
    SocialFacebook = 16,
    SocialYoutube = 17,
    FacebookConnect = 18,
    SocialUnlock = 19,
    FreeUnlock = 20,
    TokenUnlock = 21,
    DailyGift = 22,
    FTUE = 23,
    WordyWeekend = 24,
    Run = 25,
    SurpriseGift = 26,
    OfflineEarnings = 27,
    SocialInstagram = 28,
    SocialTiktok = 29,
    TopRun = 30,
    MissionSkip = 31,
    DailyChallenge = 32,
    CurrencyExchange = 33,
};

/// An amount of one currency: a price, a grant or a shortfall. A price in no currency is free.
struct Currency {
    Meta::CurrencyType CurrencyType = Meta::CurrencyType::None;
    int Value = 0;

    static Meta::CurrencyType ToCurrency(std::string_view name);  // in the exact case, else None
    static constexpr bool IsTokenType(Meta::CurrencyType type) {
        return static_cast<int>(type) >= 20 && static_cast<int>(type) < 30;
    }
    static constexpr bool IsNormalCurrencyOrScoreBooster(Meta::CurrencyType type) {
        return type == Meta::CurrencyType::Coins || type == Meta::CurrencyType::Keys ||
               type == Meta::CurrencyType::ScoreBoosters || type == Meta::CurrencyType::EventCoins;
    }

    constexpr bool IsToken() const { return IsTokenType(CurrencyType); }
    constexpr bool IsExpirable() const { return CurrencyType == Meta::CurrencyType::EventCoins; }
    std::string ToString() const;  // "[Type: Coins, Amount: 5]"

    friend bool operator==(const Currency&, const Currency&) = default;
};
void Describe(Engine::TypeBuilder<Currency>& type);

/// Ties a currency to the variable in which screens read its balance.
struct CurrencyVariableMapping {
    CurrencyType Type = CurrencyType::None;
    Engine::Ref<Common::IntVariable> CurrencyVariable;
};
void Describe(Engine::TypeBuilder<CurrencyVariableMapping>& type);

}  // namespace QARVO::Dunrail::Meta
