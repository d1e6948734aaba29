/*
 * Answers what a live event does on a given occurrence, and binds the event records to the field
 * names of the game data. An event is found by id in the collection, the number of the occurrence
 * picks one of its recurring entries, and that entry tells which multipliers and product groups it
 * brings. The lookups change nothing and report a miss as null or false, so a caller checks each
 * step before the next.
 */
#include "GameData/Records/LiveEvents.h"

#include "GameData/Records/Hunts.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/Marks.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Scheduler.h"
#include "GameData/Records/Shop.h"
#include "GameData/Records/SpawnData.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::Data {

// Type and id must both match, so one id may stand under Character and Hoverboard with different
// values. If a pair occurs twice, the first entry wins.
const TemporaryMultiplierData* RecurringLiveEventData::FindMultiplier(TemporaryMultiplierType type,
                                                                      std::string_view id) const {
    // FirstWith compares a single field, hence the search by hand. It also lacks that helper's
    // rule for empty text: an empty id here matches an entry whose id is empty.
    const auto found = std::find_if(Multipliers.begin(), Multipliers.end(),
                                    [&](const auto& each) { return each.Type == type && each.Id == id; });
    return found == Multipliers.end() ? nullptr : &*found;
}
// Tells only that some group gets the product, not which one. An empty id gives false, since
// FirstWith refuses empty text.
bool RecurringLiveEventData::IsAddingProduct(std::string_view productId) const {
    return FirstWith(ProductToGroups, &AddProductToGroupData::ProductId, productId) != nullptr;
}

// Entries are taken in turn and start over after the last, so an event can recur more often than
// it has entries. The pointer leads into RecurringData, which the event keeps.
RecurringLiveEventData* LiveEventData::GetRecurringData(int occurrenceIndex) {
    // Both tests must come before the remainder below. An empty list would mean dividing by zero,
    // and a negative number would turn into a huge unsigned one and pick an arbitrary entry.
    if (RecurringData.empty() || occurrenceIndex < 0)
        return nullptr;
    // With 3 entries, occurrences 0, 1, 2 and 3 take entries 0, 1, 2 and 0, and occurrence 7 takes
    // entry 1.
    return &RecurringData[occurrenceIndex % RecurringData.size()];
}
// The map keeps ownership. Though the method is const, the event it returns can be changed, and
// such a change is seen by everyone who looks it up.
LiveEventData* LiveEventDataCollection::GetLiveEventData(std::string_view id) const { return At(Events, id); }

static void Describe(Engine::TypeBuilder<AddProductToGroupData>& type) {
    // Both fields stay plain text; the marks tell which record type has that key.
    type.Field("product", &AddProductToGroupData::ProductId, Names<ProductData>, Required)
        .Field("group", &AddProductToGroupData::GroupId, Names<ProductGroupData>, Required);
}
static const Engine::Described<AddProductToGroupData> addProductToGroupData;

static void Describe(Engine::TypeBuilder<TemporaryMultiplierData>& type) {
    // The value is added to a score multiplier, so the check demands at least 1; the 0 a record
    // starts with does not pass.
    type.Field("type", &TemporaryMultiplierData::Type, ByName, Required)
        .Field("id", &TemporaryMultiplierData::Id, Required)
        .Field("value", &TemporaryMultiplierData::Value, Required, AtLeast(1));
}
static const Engine::Described<TemporaryMultiplierData> temporaryMultiplierData;

static void Describe(Engine::TypeBuilder<CharacterSetSelectionData>& type) {
    type.Field("set", &CharacterSetSelectionData::Set, Names<CharacterSetData>, Required)
        .Field("fillerIndex", &CharacterSetSelectionData::Index);
}
static const Engine::Described<CharacterSetSelectionData> characterSetSelectionData;

static void Describe(Engine::TypeBuilder<RecurringLiveEventData>& type) {
    // No field is required: a day may bring products, multipliers, a character set, or none of
    // them. Without a selection the pointer is null.
    type.Field("addProductToGroup", &RecurringLiveEventData::ProductToGroups)
        .Field("multipliers", &RecurringLiveEventData::Multipliers)
        .Field("characterSetSelection", &RecurringLiveEventData::CharacterSetSelection);
}
static const Engine::Described<RecurringLiveEventData> recurringLiveEventData;

static void Describe(Engine::TypeBuilder<ReviveBonusData>& type) {
    type.Field("id", &ReviveBonusData::Id)
        .Field("localizationKey", &ReviveBonusData::LocalizationKey)
        .Field("weight", &ReviveBonusData::Weight);
}
static const Engine::Described<ReviveBonusData> reviveBonusData;

static void Describe(Engine::TypeBuilder<ReviveWithBonusData>& type) {
    // Two lists need at least one item: the revive numbers at which the offer appears, and the
    // bonuses it can give.
    type.Field("bonusOfferAppearsAtReviveNumbers", &ReviveWithBonusData::BonusOfferAppearsAtReviveNumbers, NotEmpty)
        .Field("unrevivedRunsBeforeBonusOffer", &ReviveWithBonusData::UnrevivedRunsBeforeBonusOffer)
        .Field("maxAmountOfIgnoresBeforeUnrevivedReset", &ReviveWithBonusData::MaxAmountOfIgnoresBeforeUnrevivedReset)
        .Field("reviveTimeoutOverride", &ReviveWithBonusData::ReviveTimeoutOverride)
        .Field("reviveDelayBeforeInputOverride", &ReviveWithBonusData::ReviveDelayBeforeInputOverride)
        .Field("bonuses", &ReviveWithBonusData::Bonuses, NotEmpty);
}
static const Engine::Described<ReviveWithBonusData> reviveWithBonusData;

static void Describe(Engine::TypeBuilder<LiveEventData>& type) {
    // Here the time slot is kept as the text of its key, not as a pointer like in the hunts, so it
    // has to be looked up.
    type.Field("timeSlot", &LiveEventData::TimeSlot, Names<TimeSlotData>, Required)
        .Field("groupId", &LiveEventData::EventGroupId)
        .Field("notificationText", &LiveEventData::NotificationText)
        .Field("displayName", &LiveEventData::DisplayNameKey)
        .Field("description", &LiveEventData::DescriptionKey)
        .Field("spawnSet", &LiveEventData::SpawnSetData)
        .Field("lootTableOverrides", &LiveEventData::LootTableOverrides)
        .Field("reviveWithBonus", &LiveEventData::ReviveWithBonusData)
        .Field("recurringData", &LiveEventData::RecurringData, NotEmpty);
}
static const Engine::Described<LiveEventData> liveEventData;

static void Describe(Engine::TypeBuilder<DefaultEventsConfigurationData>& type) {
    type.Field("dailyEventsGroup", &DefaultEventsConfigurationData::DailyEventsGroupId)
        .Field("characterThursdayEvent", &DefaultEventsConfigurationData::CharacterThursdayEventId);
}
static const Engine::Described<DefaultEventsConfigurationData> defaultEventsConfigurationData;

static void Describe(Engine::TypeBuilder<LiveEventDataCollection>& type) {
    // LiveEventData has no id field of its own: the map key is its name, so code that needs the id
    // must carry it along with the event.
    type.Field("defaultEventsConfiguration", &LiveEventDataCollection::DefaultEvents)
        .Field("liveEvents", &LiveEventDataCollection::Events, NamedByKeys);
}
static const Engine::Described<LiveEventDataCollection> liveEventDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
