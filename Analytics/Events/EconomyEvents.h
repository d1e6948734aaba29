/*
 * Events for what the player spends, receives, unlocks, opens and redeems. The currency events are
 * filled in the source file because they need descriptions and product data; the others are filled
 * here. Where a thing came from is told by a RewardOrigin under the key "source".
 */
#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "GameData/Currency.h"

namespace QARVO::Dunrail::Meta {

namespace Data {
// Declared only, which is enough for a reference and keeps the product records out of every file
// that includes this one.
struct ProductData;
}

// The kinds of item that PermanentlyUnlockedEvent can name. CurrencySpentEvent takes its product
// type as text instead.
enum class AnalyticsProductType {
    None,
    Consumable,
    LootBox,
    Character,
    Outfit,
    Board,
    BoardAbility,
    City,
    Upgrade,
    Bundle,
};

class CurrencySpentEvent final : public AnalyticsDataEvent {
public:
    CurrencySpentEvent() : AnalyticsDataEvent("currency_spent") {}
    // For costs that have no product record; the quantity is 1 unless the caller gives another.
    CurrencySpentEvent& Configure(const Currency& cost, int balanceAfter, const std::string& productType,
                                  const std::string& productId, int quantity = 1);
    CurrencySpentEvent& Configure(const Data::ProductData& product, int balanceAfter);
};

class CurrencyReceivedEvent final : public AnalyticsDataEvent {
public:
    CurrencyReceivedEvent() : AnalyticsDataEvent("currency_received") {}
    CurrencyReceivedEvent& Configure(const Currency& received, int balanceAfter, RewardOrigin origin);
};

/// The player owns something that stays.
class PermanentlyUnlockedEvent final : public AnalyticsDataEvent {
public:
    PermanentlyUnlockedEvent() : AnalyticsDataEvent("permanently_unlocked") {}
    PermanentlyUnlockedEvent& Configure(AnalyticsProductType type, const std::string& id, RewardOrigin origin) {
        Clear();
        AddParameter("item_type", type);
        AddParameter("item_id", id);
        AddParameter("source", origin);
        return *this;
    }
};

class BoxOpenedEvent final : public AnalyticsDataEvent {
public:
    BoxOpenedEvent() : AnalyticsDataEvent("box_opened") {}
    BoxOpenedEvent& Configure(const std::string& boxId, RewardOrigin origin) {
        Clear();
        AddParameter("box_type", boxId);
        // A box picked up on the track is reported as coming from the run, so Pickup never appears
        // as a source here: Pickup becomes Run, and other origins pass unchanged.
        AddParameter("source", origin == RewardOrigin::Pickup ? RewardOrigin::Run : origin);
        return *this;
    }
};

class PromoCodeRedeemedEvent final : public AnalyticsDataEvent {
public:
    PromoCodeRedeemedEvent() : AnalyticsDataEvent("promocode_redeemed") {}
    // The code is sent just as it was passed in, with no change of case or blanks.
    PromoCodeRedeemedEvent& Configure(const std::string& code) {
        Clear();
        AddParameter("promocode", code);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
