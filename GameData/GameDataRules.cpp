/*
 * Checks a loaded set of game data against the rules that its records rely on but can't express
 * themselves. CheckGameDataRules builds one RuleCheck on the data, lets Check run the groups of
 * rules in turn, and takes the collected mistakes out of it. A failed rule adds a line and the run
 * goes on, so one pass reports as much as it can. The exception is an absent top-level object,
 * which ends the run early, since the later groups read these objects without asking. The English
 * texts are loaded along with the checker, for the rules about what players read.
 */
#include "Engine/Content/ContentNames.h"
#include "Engine/Json/Json.h"
#include "Engine/Platform/Format.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Foundation/Settings/AssetReader.h"
#include "GameData/GameDataCheck.h"
#include "GameData/Records/Achievements.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Challenges.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Cities.h"
#include "GameData/Records/General.h"
#include "GameData/Records/Hunts.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/MissionSets.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/RewardedPopups.h"
#include "GameData/Records/Scheduler.h"
#include "GameData/Records/Shop.h"
#include "GameData/Records/SpawnData.h"
#include "GameData/Records/Tournaments.h"

#include <algorithm>
#include <map>
#include <set>

namespace QARVO::Dunrail::Meta {
namespace {

using namespace Data;

/// What each file has to say so that no player ever meets a hole. A set without one of its objects is a
/// mistake, too.
class RuleCheck {
public:
    // The body can already read _texts, as member initializers run before it. The keys are kept as
    // views, so _texts has to live as long as _textKeys, and the searches by halves in CheckKey
    // and CheckTexts need them sorted.
    explicit RuleCheck(DunrailGameData& data) : _data(data) {
        for (const auto& [key, text] : *_texts)
            _textKeys.push_back(key);  // in their order
    }
    std::vector<GameDataMistake> mistakes;

    void Check() {
        // Goes by the descriptions of the fields, so an object that is added to DunrailGameData is
        // asked for here without another line.
        for (const Engine::FieldInfo& part : Engine::Types::Of<DunrailGameData>().fields)
            Need(!part.type->isEmpty(part.In(&_data)), std::string(part.name) + ".json", "is missing");
        // Everything below follows pointers such as _data.Products and _data.Shop without a test.
        // With one of them absent the checker itself would crash, so it reports the absent ones
        // and stops.
        if (!mistakes.empty())
            return;
        CheckWhatCodeAsksFor();
        CheckProducts();
        CheckPrices();
        CheckExchange();
        CheckOffers();
        CheckLooks();
        CheckRewards();
        CheckLoot();
        CheckEvents();
        CheckSchedule();
        CheckSeasons();
        CheckChallenges();
        CheckGoals();
        CheckTexts();
        CheckAds();
        CheckSpawns();
    }

private:
    // Leaves breaksTheGame at its default of true. It only records and returns, so a caller that
    // goes on to use what it has just asked for must still test it.
    void Need(bool isRight, const std::string& place, const std::string& otherwise) {
        if (!isRight)
            mistakes.push_back({place + ": " + otherwise});
    }
    /// The game gets along without it.
    void Want(bool isRight, const std::string& place, const std::string& otherwise) {
        // The false is the whole difference from Need: the mistake is listed, but as one that the
        // game survives.
        if (!isRight)
            mistakes.push_back({place + ": " + otherwise, false});
    }
    // Most callers hand in the pointer that a lookup gave them; it turns into false when nothing
    // was found.
    void NeedId(bool isKnown, const std::string& file, const char* kind, const std::string& id) {
        Need(isKnown, file, Engine::Format("the game asks for the {0} \"{1}\", which isn't there", kind, id));
    }

    // These ids are written out here, and no reference within the data leads to them, so the other
    // checks wouldn't notice if one were renamed. An id that code begins to ask for has to be
    // added by hand.
    void CheckWhatCodeAsksFor() {
        for (const char* id :
             {"headstart_single", "scoreBooster_single", "hoverboard_single", "token_box", "coin_doubler"})
            NeedId(_data.Products->GetProduct(id), "products.json", "product", id);
        for (const char* id : {"characters", "boards"})
            NeedId(_data.Shop->GetProductGroup(id), "shop.json", "group", id);
        for (const char* id : {"mystery_box", "super_mystery_box", "mini_mystery_box", "token_box"})
            NeedId(_data.LootBoxes->GetLootBoxData(id), "lootboxes.json", "box", id);
        for (const char* id : {"mysteryBox_loottable", "super_mysteryBox_loottable"})
            NeedId(_data.LootTables->GetLootTableData(id), "loottables.json", "table", id);
        NeedId(_data.Characters->GetCharacter("torvin"), "characters.json", "character", "torvin");
        NeedId(_data.Boards->GetBoard("default"), "boards.json", "board", "default");
        NeedId(FirstWith(_data.Cities->CityData, &CityData::ID, "newyork"), "cities.json", "city", "newyork");
        for (const char* id :
             {"needHoverBoards", "needScoreBooster", "needHeadStart", "freeCoins", "skipCharacter", "skipMission",
              "reviveWithAds", "worldMapTryCity", "rewardDoubler", "rewardTripler", "rewardQuadrupler", "coinKing"})
            NeedId(FirstWith(_data.AdPlacements->AdPlacements, &AdPlacementData::ID, id), "adPlacements.json",
                   "placement", id);
        // CheckAds leaves quietly when this is absent, because it is reported here.
        Need(_data.AdPlacements->DailyVideoPlacement != nullptr, "adPlacements.json", "has no \"dailyVideo\"");
    }

    void CheckProducts() {
        // A Bundle may hold any number of items. For everything else the count is tested as well
        // as GetMainItem, so a second item is a mistake even when the main one is found.
        for (const auto& [id, product] : _data.Products->Products)
            Need(product->ProductType == ProductType::Bundle || (product->Items.size() == 1 && product->GetMainItem()),
                 "products.json: " + id, "should hold one item of its own kind, or be a Bundle");
        // Step i has to raise this very power to level i + 1: the third product, at i = 2, needs
        // the value 3. The size is tested first, and the loop ends at the first wrong step, so
        // each power gives one message at most.
        for (const auto& [power, steps] : _data.Shop->Boosts.Upgrades) {
            bool isLadder = steps.size() == 6;
            for (int i = 0; isLadder && i < std::ssize(steps); ++i)
                isLadder =
                    !steps[i]->Items.empty() && steps[i]->Items[0].ID == power && steps[i]->Items[0].Value == i + 1;
            Need(isLadder, "shop.json: boosts.upgrades." + power, "should be six products, of levels 1 to 6");
        }
    }

    /// Whoever sells for less has to say so with a sale, which changes the price wherever the thing is sold.
    void CheckPrices() {
        // Remembers the first product that sells a thing for a given currency. The currency is
        // part of the key, so a price in one currency is never compared with a price in another.
        std::map<std::pair<std::string, CurrencyType>, const ProductData*> sold;
        for (const auto& [id, product] : _data.Products->Products) {
            Want(product->Cost.CurrencyType == CurrencyType::None || product->Cost.Value > 0, "products.json: " + id,
                 "has no price. What is free has the currency \"None\"");
            // Only lasting things sold singly are compared. Packs of consumables may differ in
            // size and price, a bundle has no price for each item, and the steps of an upgrade
            // share one id while their levels differ.
            if (product->Items.size() != 1 || product->Items[0].IsConsumable() ||
                product->Items[0].Type == RewardType::Upgrade)
                continue;
            // emplace doesn't replace an entry that is there, so each later seller is measured
            // against the first. If the first asks 500 and another 400 in the same currency, the
            // second is reported. The first one meets itself here and passes.
            const auto& other =
                sold.emplace(std::pair(product->Items[0].ID, product->Cost.CurrencyType), product.get()).first->second;
            Want(product->Cost.Value == other->Cost.Value, "products.json: " + id,
                 Engine::Format("sells \"{0}\" at another price than \"{1}\"", product->Items[0].ID, other->Id));
        }
    }

    /// Whoever buys one money with another, and sells it again, has to lose, also on the best of days.
    void CheckExchange() {
        // For each pair of currencies, the most that one unit of the first can buy of the second,
        // and the product that gives it.
        std::map<std::pair<CurrencyType, CurrencyType>, std::pair<double, const ProductData*>> best;  // (pays, gets)
        for (const auto& [id, product] : _data.Products->Products) {
            const RewardItemData* const pack = product->GetMainItem();
            if (product->ProductType != ProductType::CurrencyPack || !pack || product->IsFree())
                continue;
            // A new entry begins with a rate of 0 and no seller, so the first pack that gives
            // anything takes the place.
            auto& [most, seller] = best[{product->Cost.CurrencyType, pack->GetCurrencyType()}];
            // Reckons with the lowest sale price, as the gain has to be impossible even then. The
            // price counts as at least 1, so a sale that brings it down to 0 doesn't divide by
            // zero.
            const double forOne = static_cast<double>(pack->Value) / std::max(LowestPrice(*product), 1);
            if (forOne > most)
                std::tie(most, seller) = std::pair(forOne, product.get());
        }
        // Both directions stand in the map, and the comparison of the currencies picks one of
        // them, so a pair is reported once. The two rates multiplied tell what comes back for one
        // unit: 100 for one and 0.005 on the way back give 0.5, a loss, while 0.02 on the way back
        // gives 2, a gain.
        for (const auto& [way, there] : best)
            if (const auto back = best.find({way.second, way.first}); way.first < way.second && back != best.end())
                Want(there.first * back->second.first < 1.0, "products.json: " + there.second->Id,
                     Engine::Format("sold again by \"{0}\", on the days of their sales, it brings a gain",
                                    back->second.second->Id));
    }
    // Starts from the regular price and takes the lowest that a sale of any promotion would make
    // of it. Whether or when the promotion is scheduled plays no part, so the answer errs on the
    // low side.
    int LowestPrice(const ProductData& product) const {
        int lowest = product.Cost.Value;
        for (const PromotionData& promotion : _data.Promotions->Promotions)
            for (const SalesData& sale : promotion.ProductSales) {
                const ProductGroupData* const group = _data.Shop->GetProductGroup(sale.ProductGroupID);
                // A sale concerns the product when it names it, or names a group of the shop that
                // contains it. An unknown group gives null and counts as no match.
                if (sale.ProductID != product.Id && !(group && group->ContainsProduct(&product)))
                    continue;
                // A fixed price goes before a percentage when a sale has both. The percentage is
                // the share that is still paid: 0.75 of a price of 1000 gives 750. Fractions are
                // cut off, not rounded.
                if (sale.DiscountPrice)
                    lowest = std::min(lowest, sale.DiscountPrice->Value);
                else if (sale.DiscountPercentage > 0.0f)
                    lowest = std::min(
                        lowest, static_cast<int>(sale.DiscountPercentage * static_cast<float>(product.Cost.Value)));
            }
        return lowest;
    }

    /// Whatever has a card for the shop stands on one of its pages while it is on.
    void CheckOffers() {
        // Gathers what both layouts show, in two ways: whole groups of promotions, and single
        // cards that a widget names together with their promotion.
        std::set<std::string> groups;
        std::set<std::pair<std::string, std::string>> named;  // widget, promotion
        for (const auto* layouts : {&_data.Shop->GetShopLayout(), &_data.Shop->GetOffersLayout()})
            for (const ShopLayoutData& layout : *layouts)
                for (const ShopWidgetData& widget : layout.Widgets) {
                    groups.insert(widget.PromotionGroupId);
                    named.insert({widget.Widget, widget.Promotion});
                }
        groups.erase("");
        // Stands before the loop because that goes through AllPromotions.
        _data.Promotions->CollectAllPromotions();
        for (const ScheduledPromotionData* scheduled : _data.Promotions->AllPromotions) {
            const PromotionData* const promotion = _data.Promotions->GetPromotionData(scheduled->ID);
            const auto isNamed = [&](const ShopPromotionDisplayData& card) {
                return named.contains({card.Widget, scheduled->ID});
            };
            // Passes when the promotion has no data of its own, when a widget shows its group, or
            // when each of its cards is named by a widget. One without cards passes too, as all_of
            // is true for an empty list.
            Want(!promotion || groups.contains(scheduled->PromotionGroupID) ||
                     std::ranges::all_of(promotion->ShopPromotionDisplayData, isNamed),
                 "promotions.json: " + scheduled->ID,
                 "has \"shopWidgets\", but no \"promotionGroupId\" that shop.json shows, so nobody sees them");
        }
    }

    /// An outfit, a board, a city: what rewards call it must be what its product sells.
    void CheckLook(const std::string& place, const std::string& reference, const std::string& expected,
                   const std::string& unlockProduct) {
        // The caller builds the expected id from where the look stands, such as "torvin.default",
        // so a record copied from another look and left with the old reference is caught.
        Need(reference == expected, place, "its \"referenceId\" should be \"" + expected + "\"");
        // A product that isn't found or holds nothing counts as selling the right thing, so a look
        // without a price passes here.
        const ProductData* const product = _data.Products->GetProduct(unlockProduct);
        const std::string sold = product && !product->Items.empty() ? product->Items[0].ID : expected;
        // A product may leave out the ".default" of a basic look: one that sells "torvin" fits the
        // expected "torvin.default". Any other look has to be named in full.
        Need(sold == expected || sold + ".default" == expected, place,
             Engine::Format("its product \"{0}\" sells \"{1}\"", unlockProduct, sold));
    }
    // Runners, boards and their upgrades all go through CheckLook, each with an id made of the
    // owner's id, a dot and its own.
    void CheckLooks() {
        const auto* const defaults = _data.Characters->DefaultCharacters.get();
        const CharacterData* const gift =
            defaults ? _data.Characters->GetCharacter(defaults->FacebookLoginCharacterID) : nullptr;
        // Only the first outfit counts here: with an UnlockProduct it would be for sale. No such
        // runner, or one without outfits, is no mistake.
        Want(!gift || gift->Outfits.empty() || gift->Outfits[0].UnlockProduct.empty(),
             "characters.json: defaultCharacters",
             "the runner for signing in has a price, at which nobody could buy him");
        for (const auto& [id, character] : _data.Characters->Characters)
            for (const OutfitData& outfit : character->Outfits)
                CheckLook("characters.json: " + id + "." + outfit.ID, outfit.ReferenceId, id + "." + outfit.ID,
                          outfit.UnlockProduct);
        for (const auto& [id, board] : _data.Boards->Boards) {
            // Need doesn't leave the function, hence the second test before the variation is read.
            Need(board->DefaultVariation != nullptr, "boards.json: " + id, "has no \"defaultVariation\"");
            if (board->DefaultVariation)
                CheckLook("boards.json: " + id, board->DefaultVariation->ReferenceId, id + ".default",
                          board->DefaultVariation->UnlockProduct);
            // An upgrade without a variation has no look of its own, so there is nothing to
            // compare.
            for (const BoardUpgradeData& upgrade : board->Upgrades)
                if (upgrade.Variation)
                    CheckLook("boards.json: " + id + "." + upgrade.ID, upgrade.Variation->ReferenceId,
                              id + "." + upgrade.ID, upgrade.Variation->UnlockProduct);
        }
        // An inactive city is as bad as an unknown one here, since this is the one to fall back
        // on.
        const CityData* const fallback =
            FirstWith(_data.Cities->CityData, &CityData::ID, _data.Cities->FallbackBundledCityID);
        Need(fallback && fallback->IsActive, "cities.json: fallbackBundledCityID", "names no active city");
    }

    // Takes the id of a whole set, which is what loot tables name. Rewards name a single trophy
    // instead, which IsTrophy looks for among the targets of all sets. The two are not
    // interchangeable.
    bool IsTrophySet(const std::string& id) const { return _data.TrophySets->GetDataById(id) != nullptr; }
    bool IsTrophy(const std::string& id) const {
        return std::any_of(_data.TrophySets->Sets.begin(), _data.TrophySets->Sets.end(), [&](const auto& set) {
            return std::find(set.Targets.begin(), set.Targets.end(), id) != set.Targets.end();
        });
    }
    // The name has to be one of the enum's, and not the one whose value is 0.
    static bool IsCurrency(const std::string& id) {
        const auto* named = Engine::EnumInfoOf<CurrencyType>().Find(id);
        return named && named->value != 0;
    }
    // Tells whether the thing that a reward names exists, each type being looked up in its own
    // collection. Types without a case of their own come out as true, so a new type of reward goes
    // unchecked until it gets one.
    bool IsSomebody(const RewardItemData& reward) const {
        const std::string& id = reward.ID;
        switch (reward.Type) {
            case RewardType::Currency:
                return IsCurrency(id);
            case RewardType::LootBox:
                return _data.LootBoxes->GetLootBoxData(id);
            // The id may name a runner alone or one of his outfits. For the default look the
            // runner is enough, for another the outfit has to exist as well. Boards work the same
            // way below.
            case RewardType::Character: {
                const auto look = reward.GetCharacterOutfitId();
                const CharacterData* const character = _data.Characters->GetCharacter(look.Character);
                return character && (look.IsDefault() || _data.Characters->GetOutfit(look.Character, look.Outfit));
            }
            case RewardType::Hoverboard: {
                const auto look = reward.GetBoardUpgradeId();
                BoardData* const board = _data.Boards->GetBoard(look.Board);
                return board && (look.IsDefault() || board->GetUpgrade(look.Upgrade));
            }
            case RewardType::City:
                return FirstWith(_data.Cities->CityData, &CityData::ID, id);
            case RewardType::Trophy:
                return IsTrophy(id);
            // "doubleCoins" is accepted by name; every other upgrade needs its steps in the shop.
            case RewardType::Upgrade:
                return id == "doubleCoins" || _data.Shop->Boosts.Upgrades.Contains(id);
            case RewardType::Default:
                break;
        }
        return true;
    }
    /// Rewards and the keys of texts stand in many records: whatever holds one is found along the descriptions.
    void CheckRewards() {
        // Each top-level object is the start of one walk, and the name of its file the start of
        // each place that the walk reports.
        for (const Engine::FieldInfo& part : Engine::Types::Of<DunrailGameData>().fields)
            Visit(*part.type, part.In(&_data), std::string(part.name) + ".json");
    }
    // Walks down through one value: wrappers and containers are opened, strings go to CheckKey,
    // and records are tested as rewards and then searched field by field. The place grows along
    // the way, so that a mistake can be found in the file.
    void Visit(const Engine::ValueType& type, const void* value, const std::string& place) {
        using Engine::Kind;
        // A pointer that doesn't own its record only refers to one that belongs elsewhere.
        // Following it would report the same mistake twice, and could go round in circles. Empty
        // values end here as well, before anything asks for their target.
        if ((type.kind == Kind::Pointer && !type.isOwner) || (type.isEmpty && type.isEmpty(value)))
            return;
        // An optional value adds nothing to the place, as it is no level of its own in the data.
        if (type.kind == Kind::Optional)
            return Visit(*type.element, type.target(value), place);
        if (type.kind == Kind::List || type.kind == Kind::Map) {
            // Elements are counted from 1 in the place, so the second of three adds " 2", and a
            // lone one adds nothing. Entries of a map are numbered as well, not named by their
            // keys. The const_cast is there for the signature of at; the walk itself changes
            // nothing.
            for (int i = 0; i < type.count(value); ++i)
                Visit(*type.element, type.at(const_cast<void*>(value), i),
                      place + (i == 0 && type.count(value) == 1 ? "" : " " + std::to_string(i + 1)));
            return;
        }
        if (type.id == typeid(std::string))
            return CheckKey(*static_cast<const std::string*>(value), place);
        if (type.kind != Kind::Record && type.kind != Kind::Pointer)
            return;
        // From here on a record held directly and one behind an owning pointer are treated alike.
        const void* const record = type.kind == Kind::Record ? value : type.target(value);
        const Engine::TypeInfo& info = *type.record();
        // A reward is recognised by its type, wherever it stands, so new records that hold rewards
        // are covered without a change here. Its own fields are still walked afterwards.
        if (info.id == typeid(RewardItemData)) {
            const auto& reward = *static_cast<const RewardItemData*>(record);
            Need(IsSomebody(reward), place, Engine::Format("there is no {0} \"{1}\"", reward.Type, reward.ID));
        }
        // The first field after the file name is set off by a colon, deeper ones by a dot.
        for (const Engine::FieldInfo* field : info.AllFields())
            Visit(*field->type, field->In(record),
                  place + (place.ends_with(".json") ? ": " : ".") + std::string(field->name));
    }

    /// What begins like the key of a text has to be one.
    void CheckKey(const std::string& key, const std::string& place) {
        const std::vector<std::string_view>& known = _textKeys;
        // The part up to and including the first dot: "characters.torvin.name" gives
        // "characters.". Without a dot, find returns npos, and npos + 1 wraps round to 0, so the
        // area is empty and the string is left alone.
        const std::string area = key.substr(0, key.find('.') + 1);
        // In sorted order the first key that isn't less than the area is also the first that could
        // begin with it. One look at it tells whether the area exists among the texts at all.
        const auto next = std::ranges::lower_bound(known, area);
        // Most strings in the data are no keys. Those with a space, or from an area that no text
        // has, are passed over rather than reported.
        if (area.empty() || key.find(' ') != key.npos || next == known.end() || !next->starts_with(area))
            return;
        if (!std::ranges::binary_search(known, key))  // a search for the nearest one takes long
            Want(false, place, "there is no text \"" + key + "\"" + Engine::Suggestion(key, known));
    }
    /// What players read of these things stands under their names. Without it they would see an empty row.
    void CheckTexts() {
        // Reports with Want, so a missing text never counts as breaking the game. The name of the
        // file serves the message alone; the key is searched among all texts.
        const auto need = [this](const std::string& place, const char* file, const std::string& key) {
            Want(std::ranges::binary_search(_textKeys, key), place,
                 "players read the text \"" + key + "\" there: write it in Content/Languages/" + file);
        };
        // The key is made of target and condition only, so missions that differ in nothing but
        // their goal share one text. The number in the place counts from 0, as the index in the
        // file does.
        for (const auto& [name, sets] :
             {std::pair("story", &_data.Missions->StorySets), {"repeatable", &_data.Missions->RepeatableSets}})
            for (std::size_t i = 0; i < sets->size(); ++i)
                for (const MissionData& mission : (*sets)[i].Missions)
                    need(Engine::Format("missions.json: {0}.{1}", name, i), "Missions.texts",
                         Engine::Format("missions.{0}_{1}.description", mission.Target, mission.Condition));
        // An award that is a trophy needs a title only, any other a description too.
        for (const AchievementData& award : _data.Achievements->Achievements)
            for (const char* text : {"title", "description"})
                if (!award.IsTrophy() || text == std::string_view("title"))
                    need("achievements.json: " + award.Type, "Awards.texts", "achievements." + award.Type + "." + text);
        // Dots within the id become underscores in the key: an id "a.b" is looked up as
        // "trophies.a_b.name".
        for (const TrophyData& set : _data.TrophySets->Sets)
            for (const std::string& id : set.Targets)
                need("trophies.json: " + id, "Things.texts", "trophies." + Engine::Replaced(id, ".", "_") + ".name");
        for (const auto& [id, character] : _data.Characters->Characters) {
            need("characters.json: " + id, "Runners.texts", "characters." + id + ".name");
            for (const OutfitData& outfit : character->Outfits)
                need("characters.json: " + id, "Runners.texts", "characters." + id + "." + outfit.ID);
        }
        for (const auto& [id, board] : _data.Boards->Boards)
            for (const char* text : {"name", "description"})
                need("boards.json: " + id, "Collection.texts", "boards." + id + "." + text);
        for (const CityData& city : _data.Cities->CityData)
            for (const char* text : {"name", "flavorText", "flavorSubText"})
                need("cities.json: " + city.ID, "Cities.texts", "cities." + city.ID + "." + text);
        // Only events of the daily group need this text, and only those without a DisplayNameKey
        // of their own.
        for (const auto& [id, event] : _data.LiveEvents->Events)
            if (const auto& defaults = _data.LiveEvents->DefaultEvents;
                defaults && event->EventGroupId == defaults->DailyEventsGroupId && event->DisplayNameKey.empty())
                need("liveEvents.json: " + id, "Collection.texts", "dailyEvents." + id + ".fullName");
    }

    // Tokens and trophies are the two types that can have nothing left to give. CheckLoot builds
    // its demands on fallbacks upon this.
    bool CanRunOut(const LootTableEntryData& entry) const {
        return entry.Type == LootTableEntryType::Token || entry.Type == LootTableEntryType::Trophy;
    }
    // Used for the entries of a table and for the rewards of its fallbacks alike. A token may
    // leave its id empty, but one that is given has to be a currency. Types that aren't listed
    // pass without a lookup.
    void CheckEntry(const LootTableEntryData& entry, const std::string& place) {
        const bool isKnown = entry.Type == LootTableEntryType::Currency ? IsCurrency(entry.ID)
                             : entry.Type == LootTableEntryType::Token  ? entry.ID.empty() || IsCurrency(entry.ID)
                             : entry.Type == LootTableEntryType::Trophy ? IsTrophySet(entry.ID)
                             : entry.Type == LootTableEntryType::LootBox
                                 ? _data.LootBoxes->GetLootBoxData(entry.ID) != nullptr
                                 : true;
        Need(isKnown, place, Engine::Format("there is no {0} \"{1}\"", entry.Type, entry.ID));
        // Equal bounds are fine and mean a fixed amount, which CheckAds even demands of the daily
        // video.
        Need(entry.Min <= entry.Max, place, "\"min\" is more than \"max\"");
    }
    void CheckLoot() {
        for (LootTableData& table : _data.LootTables->LootTables) {
            const std::string place = "loottables.json: " + table.ID;
            for (const LootTableEntryData& entry : table.Entries)
                CheckEntry(entry, place);
            // The order of the fallbacks matters below: the last one is the way out when the
            // others don't help.
            const auto& fallbacks = table.FallbackBehaviours;
            for (const RollFallbackData& fallback : fallbacks)
                if (fallback.Reward)
                    CheckEntry(*fallback.Reward, place);
            // Two questions with two consequences. If some entries can run out, the table must end
            // in a sure reward. If all can, rolling again may never find anything, so a Reroll is
            // forbidden as well. For a table without entries all_of is true and any_of false, so
            // only the second rule applies to it.
            const bool allCanRunOut = std::all_of(table.Entries.begin(), table.Entries.end(),
                                                  [this](const auto& entry) { return CanRunOut(entry); });
            const bool someCanRunOut = std::any_of(table.Entries.begin(), table.Entries.end(),
                                                   [this](const auto& entry) { return CanRunOut(entry); });
            Need(!someCanRunOut || (!fallbacks.empty() && fallbacks.back().Behaviour == RollFallbackBehaviour::Reward),
                 place, "tokens and trophies run out: the last fallback should be a Reward");
            Need(!allCanRunOut ||
                     FirstWith(fallbacks, &RollFallbackData::Behaviour, RollFallbackBehaviour::Reroll) == nullptr,
                 place, "all of it can run out, so a Reroll would go on for ever");
            Need(!LeadsTo(table, table, 0), place, "its \"rewardOverrides\" lead back to it");
        }
        // Stricter than CheckEntry, which lets a table name a box as long as it exists. Such a
        // table just can't be the one that a box opens with.
        for (const auto& [id, box] : _data.LootBoxes->LootBoxes)
            Need(!FirstWith(box->LootTable->Entries, &LootTableEntryData::Type, LootTableEntryType::LootBox),
                 "lootboxes.json: " + id, "a box in a box has neither model nor text");
        // Events can change tables while they are on, so their overrides have to match the tables
        // as they stand here.
        for (const auto& [id, event] : _data.LiveEvents->Events)
            for (const LootTableOverride& change : event->LootTableOverrides)
                CheckOverride(change, "liveEvents.json: " + id);
    }
    // Follows the overrides from table to table and compares addresses, so the wanted table must
    // be the very object in the collection, not a copy. The depth ends the search when it enters a
    // circle that doesn't contain the wanted table: from A to B, with B leading to itself, it
    // gives up after nine steps and A passes. B is reported on its own turn.
    static bool LeadsTo(const LootTableData& from, const LootTableData& wanted, int depth) {
        return std::any_of(from.RewardOverrides.begin(), from.RewardOverrides.end(), [&](const auto& change) {
            return change.LootTable == &wanted || (depth < 8 && LeadsTo(*change.LootTable, wanted, depth + 1));
        });
    }
    void CheckOverride(const LootTableOverride& change, const std::string& place) {
        const LootTableData* const table = _data.LootTables->GetLootTableData(change.LootTableId);
        // Without the table there is nothing to compare the entries with, so this one message
        // stands for the rest.
        if (!table)
            return Want(false, place, "there is no loot table \"" + change.LootTableId + "\"");
        // The entry is found by comparing it as a whole, not by its id alone. If the amounts of
        // the table are changed, the override has to follow.
        for (const LootTableEntryData& entry : change.ToOverride)
            Want(std::find(table->Entries.begin(), table->Entries.end(), entry) != table->Entries.end(), place,
                 change.LootTableId + " has no such entry to override");
        Want(change.ToOverride.size() == change.ToOverrideWith.size(), place,
             "\"toOverride\" and \"toOverrideWith\" should be of the same length");
    }

    // A bonus names a runner or a board. Each type other than Character is looked up among the
    // boards.
    void CheckEvents() {
        for (const auto& [id, event] : _data.LiveEvents->Events)
            for (const RecurringLiveEventData& day : event->RecurringData)
                for (const TemporaryMultiplierData& bonus : day.Multipliers)
                    Want(bonus.Type == TemporaryMultiplierType::Character
                             ? _data.Characters->GetCharacter(bonus.Id) != nullptr
                             : _data.Boards->GetBoard(bonus.Id) != nullptr,
                         "liveEvents.json: " + id, Engine::Format("there is no {0} \"{1}\"", bonus.Type, bonus.Id));
    }

    void CheckSchedule() {
        // One check for both lists; isEventBased tells from which list the slot comes, and its own
        // type has to agree.
        const auto check = [this](const TimeSlotData& slot, bool isEventBased) {
            const std::string place = "scheduler.json: " + slot.ID;
            Want((slot.TimeSlotType == TimeSlotType::EventBasedStartTime) == isEventBased, place,
                 "stands in the list for slots of another type");
            // A slot that waits for an event needs the event's id and can't repeat by the
            // calendar. Any other needs a start, and a default DateTime counts as none.
            Want(isEventBased ? !slot.EventId.empty() && !slot.RepetitionData : slot.StartTime != Engine::DateTime(),
                 place, isEventBased ? "should have an \"eventId\", and no repetition" : "has no \"startTime\"");
            Want(slot.DurationInSeconds > 0, place, "is over as soon as it begins");
            // Midnight is meant in UTC, whatever offset the start is written with. The length has
            // to be whole days of 86,400 seconds: 172,800 passes as two days, 90,000 leaves 3,600
            // over and is reported. Slots without repetition may begin and last as they like.
            Want(!slot.RepetitionData ||
                     (slot.StartTime.ToUtc().TimeOfDay() == Engine::TimeSpan() && slot.DurationInSeconds % 86'400 == 0),
                 place, "what repeats should begin and end at midnight");
        };
        for (const TimeSlotData& slot : _data.Scheduler->TimeSlots)
            check(slot, false);
        for (const TimeSlotData& slot : _data.Scheduler->EventBasedTimeSlots)
            check(slot, true);
    }

    void CheckSeasons() {
        for (const SeasonHuntData& season : _data.Hunts->SeasonHunts) {
            const std::string place = "hunts.json: " + season.TimeSlot->ID;
            // Begins below zero, so that the first tier may ask for 0 tokens. It isn't reset
            // between parts, so the tiers have to rise through the whole season.
            int tokens = -1;
            int tiers = 0;
            for (const SeasonPartData& part : season.SeasonParts)
                for (const SeasonHuntRewardData& tier : part.Rewards) {
                    const std::string which = "the tier of " + std::to_string(tier.TokensRequired) + " tokens ";
                    // As the count runs on, a part's TotalTokens is the sum up to its end. If the
                    // first part ends with a tier at 20, the next must begin above 20 and its
                    // total lies higher still.
                    Want(tokens < tier.TokensRequired && tier.TokensRequired <= part.TotalTokens, place,
                         which + "is out of order, or beyond its part");
                    // Fallbacks go by position, one for each reward. They may be left out
                    // altogether only when the tier holds nothing that a player can have already.
                    Want(tier.FallbackRewards.empty() ? !HoldsWhatIsOwnedOnce(tier)
                                                      : tier.FallbackRewards.size() == tier.TierRewards.size(),
                         place, which + "needs a fallback for each reward");
                    tokens = tier.TokensRequired;
                    ++tiers;
                }
            Need(tiers >= 2, place, "a season has at least two tiers");
            // Days are compared in seconds, so a day that has begun needs to be covered: a season
            // of 100,000 seconds needs an EndDay of 2, as one day is only 86,400.
            Want(season.SeasonParts.empty() ||
                     season.SeasonParts.back().EndDay * 86'400 >= season.TimeSlot->DurationInSeconds,
                 place, "its last part ends before the season");
        }
    }
    /// Or only while a season is on.
    static bool IsOwnedOnce(const RewardItemData& reward) {
        // Event coins are named on their own because the test for consumables alone wouldn't ask
        // for a fallback for them.
        return !reward.IsConsumable() || reward.ID == "EventCoins";
    }
    static bool HoldsWhatIsOwnedOnce(const SeasonHuntRewardData& tier) {
        return std::any_of(tier.TierRewards.begin(), tier.TierRewards.end(), IsOwnedOnce);
    }

    // Uses the same measure as the seasons, IsOwnedOnce, but here each reward carries its own
    // fallback.
    void CheckChallenges() {
        const DailyChallengeData& challenges = _data.Challenges->DailyChallenge;
        for (const Challenge& challenge : challenges.ChallengeDefinitions)
            for (const RewardTier& tier : challenge.RewardTiers)
                for (const RewardWithFallback& each : tier.Rewards)
                    Want(each.FallbackReward || !IsOwnedOnce(each.Reward), "challenges.json: " + challenge.ID,
                         "needs a fallbackReward for who has " + each.Reward.ID);
        for (const ChallengeSet& set : challenges.SeasonChallengeSets) {
            // The challenges of a set are added up as following one another: seven of 24 hours
            // make 168 hours, or 604,800 seconds, which just fits a slot of a week.
            int hours = 0;
            for (const Challenge* challenge : set.Challenges)
                hours += challenge->DurationHours;
            Want(hours * 3600 <= set.TimeSlot->DurationInSeconds, "challenges.json: the set of " + set.TimeSlot->ID,
                 "lasts longer than its time");
        }
    }

    void CheckGoals() {
        for (const AchievementData& achievement : _data.Achievements->Achievements) {
            const std::string place = "achievements.json: " + achievement.Type;
            Want(achievement.Tiers.size() == 4, place, "should have four tiers");
            int reached = 0;
            for (const AchievementTierData& tier : achievement.Tiers) {
                // Trophies are exempt from paying keys.
                Want(achievement.IsTrophy() || tier.Reward.ID == "Keys", place,
                     "should pay keys: its row shows nothing else");
                // Where progress is carried over, each goal has to exceed the one before. exchange
                // hands back the earlier goal and stores this one in the same step: with 10, 50
                // and 50 the third compares 50 with 50 and is reported. Otherwise each tier starts
                // afresh, and equal goals are fine.
                Want(!achievement.KeepsProgressBetweenTiers() || tier.Goal > std::exchange(reached, tier.Goal), place,
                     "has a tier that is done as soon as it begins");
            }
        }
        const auto checkSets = [this](const std::vector<MissionSetData>& sets, const char* name) {
            for (std::size_t i = 0; i < sets.size(); ++i) {
                const std::string place = Engine::Format("missions.json: {0}.{1}", name, i);
                // The number of missions breaks the game when it is wrong; a poor goal or target
                // below is only unwanted.
                Need(sets[i].Missions.size() == 3, place, "should have three missions");
                for (const MissionData& mission : sets[i].Missions) {
                    Want(mission.Goal > 0, place, "has a mission without a goal, which would be done at once");
                    Want(mission.Target != MissionTarget::None, place, "has a mission that nothing counts for");
                }
            }
        };
        // Only the repeatable sets must not be empty, as they are what remains once the story is
        // done. An empty story passes.
        Need(!_data.Missions->RepeatableSets.empty(), "missions.json: repeatable",
             "is empty, so nobody has missions after the story");
        checkSets(_data.Missions->StorySets, "story");
        checkSets(_data.Missions->RepeatableSets, "repeatable");

        // Compares plain characters, so capitals, digits, spaces and accented letters all fail.
        const auto isWord = [](const std::string& word) {
            return !word.empty() && std::all_of(word.begin(), word.end(), [](char c) { return c >= 'a' && c <= 'z'; });
        };
        Need(!_data.Hunts->WordHunt.Words.empty(), "hunts.json: wordHunt", "has no words");
        for (const std::string& word : _data.Hunts->WordHunt.Words)
            Need(isWord(word), "hunts.json: wordHunt", "\"" + word + "\" isn't made of the letters a to z");
        const CharacterHuntData& hunt = _data.Hunts->CharacterHunt;
        Need(hunt.FillerSet && !hunt.FillerSet->Characters.empty(), "hunts.json: characterHunt",
             "has no \"fillerCharacters\"");
        // A copy, so that the filler set can be added to the loop without changing the game data.
        std::vector<CharacterSetData> sets = hunt.Sets;
        if (hunt.FillerSet)
            sets.push_back(*hunt.FillerSet);
        for (const CharacterSetData& set : sets)
            for (const std::string& character : set.Characters)
                Need(character.empty() || (isWord(character) && _data.Characters->GetCharacter(character)),
                     "hunts.json: " + set.ID, "there is no character \"" + character + "\"");
    }

    void CheckAds() {
        const auto& placements = _data.AdPlacements->AdPlacements;
        // Compares with the AdPlacementID of the placements, not with the ID by which
        // CheckWhatCodeAsksFor finds them. A popup that names no placement is fine.
        for (const RewardedPopupData* popup : _data.RewardedPopups->GetAllPopups())
            Need(popup->AdPlacementID.empty() ||
                     FirstWith(placements, &AdPlacementData::AdPlacementID, popup->AdPlacementID),
                 "rewardedPopups.json: " + popup->ID, "no ad placement has its \"adPlacementId\"");
        if (!_data.AdPlacements->DailyVideoPlacement)
            return;
        LootTableData* const video =
            _data.LootTables->GetLootTableData(_data.AdPlacements->DailyVideoPlacement->RewardLootTable);
        // Without the table the two rules below have nothing to read. The message is the same
        // whether the id is empty or unknown.
        if (!video)
            return Need(false, "adPlacements.json: dailyVideo", "has no \"rewardLootTable\"");
        // With "min" equal to "max" in each entry, a roll can't give another amount than the offer
        // showed.
        Want(std::all_of(video->Entries.begin(), video->Entries.end(),
                         [](const LootTableEntryData& entry) { return entry.Min == entry.Max; }),
             "loottables.json: " + video->ID, "the daily video needs fixed amounts: its offer would change");
        Want(video->GetRewardOverrideAt(0) && video->GetRewardOverrideAt(1), "loottables.json: " + video->ID,
             "the daily video needs overrides 0 and 1");
    }

    void CheckSpawns() {
        // Serves the general sets and those that an event brings along; the file is passed in so
        // that the message names the right one.
        const auto check = [this](const SpawnSetData& set, const std::string& file) {
            for (const SpawnEntryData& entry : set.SpawnEntries)
                Want(!entry.Groups.empty(), file + ": " + set.ID + "." + entry.SpawnID,
                     "without \"groups\" it fits nowhere");
        };
        for (const SpawnSetData& set : _data.SpawnData->SpawnSets)
            check(set, "spawnChances.json");
        // An event without a spawn set of its own is skipped.
        for (const auto& [id, event] : _data.LiveEvents->Events)
            if (event->SpawnSetData)
                check(*event->SpawnSetData, "liveEvents.json: " + id);
    }

    // Only a reference, so the data has to outlive the checker. CheckGameDataRules sees to that by
    // keeping the checker as a local.
    DunrailGameData& _data;
    std::shared_ptr<Engine::JsonDict> _texts =  // English ones stand for all languages: none has gaps
        Engine::ReadJson(Core::Settings::AssetReader::Make().ReadString("Languages/localization_data_en.txt"))
            .value.Dict();
    // Declared after _texts, so it is destroyed first and its views never outlast the strings they
    // point into.
    std::vector<std::string_view> _textKeys;
};

}  // namespace

std::vector<GameDataMistake> CheckGameDataRules(DunrailGameData& data) {
    RuleCheck rules(data);
    rules.Check();
    // A member isn't moved out by a plain return, so without std::move the whole list would be
    // copied. The checker ends here and needs it no more.
    return std::move(rules.mistakes);
}

}  // namespace QARVO::Dunrail::Meta
