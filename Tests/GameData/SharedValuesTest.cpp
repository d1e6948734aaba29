/*
 * Pins down three small value types without a running game: currencies parsed from text, values
 * that expire, and identifiers that join a character and an outfit with a dot. The tests share no
 * state; each sets up the log, world or clock that it needs as a local, which is gone when the
 * test ends.
 */
#include "GameData/Currency.h"
#include "GameData/ExpirableValue.h"
#include "GameData/ItemIdentifiers.h"

#include "Engine/Platform/DateTime.h"
#include "Engine/World.h"
#include "Tests/ErrorLog.h"

#include <gtest/gtest.h>

namespace QARVO::Dunrail::Meta {
namespace {

TEST(Currency, IsFoundByItsExactNameOrNumber) {
    ErrorLog log;
    EXPECT_EQ(Currency::ToCurrency("Coins"), CurrencyType::Coins);
    EXPECT_EQ(Currency::ToCurrency("UFO"), CurrencyType::UFO);
    // A number in text goes through the same parser as a name. 29 is the last token type here and
    // 30 is none, and neither logs an error.
    EXPECT_TRUE(Currency::IsTokenType(Currency::ToCurrency("29")));
    EXPECT_FALSE(Currency::IsTokenType(Currency::ToCurrency("30")));
    EXPECT_TRUE(log.Take().empty());

    EXPECT_EQ(Currency::ToCurrency("coins"), CurrencyType::None);
    EXPECT_EQ(log.Take(), std::vector<std::string>{"Failed to parse currency coins"});
}

TEST(ExpirableValue, OnlyOneWithATimeExpiresAndFromThatTimeOn) {
    const Engine::World world;
    // One day has 86'400'000 milliseconds, so the first value expires at this very moment and the
    // second one millisecond later. If Tokyo's local time slipped into the comparison, the result
    // would be nine hours off.
    const Engine::ChosenClock clock(*Engine::DateTime::From(1970, 1, 2), "Asia/Tokyo");
    EXPECT_TRUE((ExpirableValue<int>{5, 86'400'000, ExpirationType::Time}).IsExpired());
    EXPECT_FALSE((ExpirableValue<int>{5, 86'400'001, ExpirationType::Time}).IsExpired());
    EXPECT_FALSE((ExpirableValue<int>{5, 0, ExpirationType::None}).IsExpired());
}

TEST(CharacterOutfitIdentifier, IsSplitAtTheFirstDot) {
    struct Case {
        const char* id;
        const char* character;
        const char* outfit;
        bool isDefault;
    };
    for (const Case& c : {Case{"torvin", "torvin", "", true}, Case{"torvin.default", "torvin", "default", true},
                          Case{"torvin.sailor.blue", "torvin", "sailor.blue", false}}) {
        const auto read = CharacterOutfitIdentifier::FromID(c.id);
        EXPECT_EQ(read, CharacterOutfitIdentifier(c.character, c.outfit));
        EXPECT_EQ(read.IsDefault(), c.isDefault);
        EXPECT_EQ(read.ToString(), c.id);
        // A default outfit, named or left out, becomes a board without upgrades; "sailor.blue"
        // counts as one upgrade, although it has a dot.
        EXPECT_EQ(BoardUpgradeIdentifier::FromID(c.id).Upgrades().size(), c.isDefault ? 0 : 1);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
