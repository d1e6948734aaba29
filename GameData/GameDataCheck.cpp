/*
 * Checks a set of game data while it is still a JSON tree, so that mistakes can be named by file
 * and place. `RecordCheck` walks the tree beside the type descriptions of the records: once to
 * gather the keys that exist, and once more to report wrong shapes, values and references.
 * `CheckGameData` maps the set to typed data for the further rules only if that walk found nothing
 * that breaks the game. `FindMissingContent` asks another question, namely whether the assets that
 * the data names are in the content.
 */
#include "GameData/GameDataCheck.h"

#include "Components/Json/JsonApi.h"
#include "Components/Json/JsonText.h"
#include "Engine/Content/ContentNames.h"
#include "Foundation/Settings/AssetReader.h"
#include "GameData/Assets/AssetCatalogue.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Cities.h"
#include "GameData/Records/Constraints.h"
#include "GameData/Records/Hunts.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/Marks.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/Shop.h"
#include "GameData/Records/SpawnData.h"
#include "RunnerCore/Track/Spawning/Spawner.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Components::Json::JsonApi;
using Components::Json::JsonClassInfo;
using Components::Json::JsonFieldInfo;
using Engine::JsonDict;
using Engine::Kind;
using Engine::Value;
using Engine::ValueType;

// Builds the same shape that a loaded set has, one tree under each object's name, so both can go
// through the same checks. The manifest's "objects" give the names, and the "filename" of each
// says where to read it.
std::shared_ptr<JsonDict> ReadShippedGameData() {
    const auto files = Core::Settings::AssetReader::MakeScoped("tolvar").ScopeTo("gamedata");
    const auto read = [&files](const std::string& file) {
        const auto object = JsonApi::DeserializeDom(files.ReadString(file)).Dict();
        // Names the file, as the parser's result alone wouldn't tell which one is wrong.
        if (!object)
            throw Engine::Exception("tolvar/gamedata/" + file + " is no JSON object.");
        return object;
    };
    auto set = std::make_shared<JsonDict>();
    const auto objects = (*read("manifest.json"))["objects"].Dict();
    for (const auto& [name, object] : *objects)
        set->Set(name, read(object.Dict()->GetString("filename").value_or("")));
    return set;
}

namespace {

/// Follows a set along what its records say of themselves.
class RecordCheck {
public:
    std::vector<GameDataMistake> mistakes;

    void Check(const JsonDict& set) {
        // A record may refer to one that stands later in the set. With a single pass such a
        // reference would be reported as unknown, though its key was about to come.
        for (const bool isCollecting : {true, false}) {  // first who is there, then who is named
            _isCollecting = isCollecting;
            // The empty path makes the first level ".products", ".shop" and so on, which is the
            // form that `Add` takes apart.
            CheckRecord(Engine::Types::Of<Data::DunrailGameData>(), set, "");
        }
    }

private:
    /// The path ".products.products.torvin.colour" begins with the file's name.
    void Add(const std::string& path, const std::string& what, bool breaksTheGame = true) {
        // In the first pass the keys are still incomplete, and whatever is really wrong will be
        // found again in the second.
        if (_isCollecting)
            return;
        // The search starts at 1 to skip the leading dot. For ".products.products.torvin.colour"
        // it finds the dot at 9, which gives "products.json: products.torvin.colour: " and the
        // message. A path such as ".shop" has no second dot, so the message follows the file's
        // name directly.
        const std::size_t dot = path.find('.', 1);
        const std::string place = dot == path.npos ? "" : path.substr(dot + 1) + ": ";
        mistakes.push_back({path.substr(1, dot - 1) + ".json: " + place + what, breaksTheGame});
    }

    // Looks from both sides: first from the type, for members that are missing or wrong, then from
    // the JSON, for members that the type doesn't know. A JSON null counts as missing, which is a
    // mistake only for key fields and those marked as required.
    void CheckRecord(const Engine::TypeInfo& type, const JsonDict& json, const std::string& path) {
        std::vector<std::string_view> names;
        for (const JsonFieldInfo& field : JsonClassInfo::GetJsonTypeReflection(type).CachedSerializedFields) {
            names.push_back(field.SerializedName);
            const Value* const member = json.Find(field.SerializedName);
            const bool isRequired =
                field.IsKeyField || field.Field->markers.Find<Components::JsonValidator::RequiredAttribute>();
            if (member && !member->IsNone())
                CheckMember(type, field, *member, path + "." + field.SerializedName);
            else if (isRequired)
                Add(path, "has no \"" + field.SerializedName + "\"");
        }
        // Needs the full list of names from the loop above. An unknown member is often a misspelt
        // one, hence the suggestion, but it doesn't break the game.
        for (const auto& [name, member] : json)
            if (std::find(names.begin(), names.end(), name) == names.end())
                Add(path + "." + name, "nobody reads this" + Engine::Suggestion(name, names), false);
    }

    void CheckMember(const Engine::TypeInfo& owner, const JsonFieldInfo& field, const Value& json,
                     const std::string& path) {
        // The key is entered under the type of the record that owns the field, because `LookUp`
        // searches by the type referred to.
        if (field.IsKeyField)
            Enter(owner, json, path);
        // A value that is no list at all is passed over here; `CheckList` reports it.
        if (const auto* least = field.Field->markers.Find<Components::JsonValidator::ArrayMinItemsAttribute>())
            if (json.List() && json.List()->Count() < least->Count())
                Add(path, "needs at least " + std::to_string(least->Count()));
        if (field.Field->markers.Find<Components::JsonValidator::DictionaryMinItemsAttribute>())
            if (json.Dict() && json.Dict()->Count() == 0)
                Add(path, "must not be empty");
        CheckValue(field, *field.Field->type, json, path);
    }

    // Lists, maps and optionals are opened first, and their elements come back here with the same
    // field. So what is marked on the field holds for each element: in a list that is serialized
    // by key, every entry is looked up.
    void CheckValue(const JsonFieldInfo& field, const ValueType& type, const Value& json, const std::string& path) {
        if (type.kind == Kind::List)
            return CheckList(field, type, json, path);
        if (type.kind == Kind::Map)
            return CheckMap(field, type, json, path);
        if (type.kind == Kind::Optional)
            return CheckValue(field, *type.element, json, path);
        // Has to come before the record is opened: the JSON holds only the key of a record that is
        // described elsewhere, not its members.
        if (field.SerializeByKey)
            return LookUp(*type.record(), json, path);
        if (type.kind == Kind::Enumeration)
            return CheckNames(*type.enumeration, json, path);
        if (!type.record)
            return CheckPlain(field, type, json, path);
        if (const auto dict = json.Dict())
            CheckRecord(*type.record(), *dict, path);
        else
            Add(path, "should be an object in braces");
    }
    void CheckList(const JsonFieldInfo& field, const ValueType& type, const Value& json, const std::string& path) {
        const auto list = json.List();
        if (!list)
            return Add(path, "should be a list in brackets");
        for (int i = 0; i < list->Count(); ++i) {
            const auto record = (*list)[i].Dict();
            // An entry with an "id" is named by it in messages, others by their index from 0:
            // ".torvin" is easier to find in a long list than ".17".
            const auto id = record ? record->GetString("id") : std::nullopt;
            CheckValue(field, *type.element, (*list)[i], path + "." + id.value_or(std::to_string(i)));
        }
    }
    void CheckMap(const JsonFieldInfo& field, const ValueType& type, const Value& json, const std::string& path) {
        const auto dict = json.Dict();
        if (!dict)
            return Add(path, "should be an object in braces");
        for (const auto& [name, member] : *dict) {
            const std::string place = path + "." + name;
            // In such a map the name itself is the key by which others refer to the record.
            if (field.Field->markers.Find<Common::ReferenceableDictionaryAttribute>())
                Enter(*type.element->record(), name, place);
            if (type.key->kind == Kind::Enumeration)
                CheckNames(*type.key->enumeration, name, place);
            const auto record = member.Dict();
            // A record without an "id" is compared with its own name and passes. Only an "id" that
            // exists and differs gets further, so reading it again in the message can't fail.
            if (record && record->GetString("id").value_or(name) != name)
                Add(place, "its \"id\" says \"" + *record->GetString("id") + "\"");
            CheckValue(field, *type.element, member, place);
        }
    }

    void CheckNames(const Engine::EnumInfo& names, const Value& json, const std::string& path) {
        std::vector<std::string_view> known;
        for (const auto& entry : names.entries)
            known.push_back(entry.name);
        // A number is turned into its name first if it can be; anything else is judged by its
        // text.
        const auto value = json.If<std::int64_t>() ? Components::Json::ParseEnum(names, json) : std::nullopt;
        const std::string text = value ? Engine::NameOf(names, *value) : json.As<std::string>();
        std::string_view rest = text;
        if (rest.empty())
            return Add(path, "should be one of the names, such as \"" + std::string(known.front()) + "\"");
        while (!rest.empty()) {
            // Only a flag set may hold several names. "Red, Blue" gives an end of 3, so "Red" is
            // checked and five characters are dropped, the separator included; then "Blue" runs to
            // the end. For other enumerations the whole text is one name, commas and all.
            const std::size_t end = names.isFlagSet ? std::min(rest.find(", "), rest.size()) : rest.size();
            const std::string_view name = rest.substr(0, end);
            if (!names.Find(name))
                Add(path, "there is no \"" + std::string(name) + "\"" + Engine::Suggestion(name, known));
            // After the last name there is no separator left, so the step is cut to what remains.
            rest.remove_prefix(std::min(end + 2, rest.size()));
        }
    }

    /// A moment may be written with more digits than it needs.
    static bool AreSame(const Value& json, const Value& read) {
        // Compared as floats, since a fraction such as 0.1 changes slightly when a field keeps it
        // as a float and would differ as a double. A number never equals a text, so "5" in quotes
        // is not the same as 5.
        if (json.IsNumber() || read.IsNumber())
            return json.IsNumber() && read.IsNumber() && json.As<float>() == read.As<float>();
        const auto text = json.As<std::string>(), other = read.As<std::string>();
        const auto moment = Components::Json::ParseDate(text);
        // Without the test for a moment, two different texts that are no dates would count as
        // equal, both being empty.
        return text == other || (moment && moment == Components::Json::ParseDate(other));
    }
    /// A value that would come back otherwise than it was written is a mistake.
    void CheckPlain(const JsonFieldInfo& field, const ValueType& type, const Value& json, const std::string& path) {
        using Components::Json::Internal::JsonReflectionParser;
        // Reads the value as the game would, writes it again and compares. An integer field can't
        // hold 1.5, so either the reading throws or something else comes back, and both are
        // reported.
        try {
            const std::shared_ptr<void> value = type.make();
            JsonReflectionParser::Deserialize(type, value.get(), json);
            const Value read = JsonReflectionParser::Serialize(type, value.get());
            if (!AreSame(json, read))
                return Add(path,
                           "\"" + json.As<std::string>() + "\" would be read as \"" + read.As<std::string>() + "\"");
        } catch (const std::exception& error) {
            return Add(path, error.what());
        }
        // Reached only by values that survived the round trip, so the rules don't add a second
        // message about a value that was misread.
        CheckRules(field, json, path);
    }
    void CheckRules(const JsonFieldInfo& field, const Value& json, const std::string& path) {
        const Engine::Markers& markers = field.Field->markers;
        // Both limits are allowed values themselves: with a minimum of 1, 0 is reported and 1 is
        // not.
        if (const auto* least = markers.Find<Data::AtLeast>();
            least && json.As<double>() < least->Minimum().As<double>())
            Add(path, json.As<std::string>() + " is less than " + least->Minimum().As<std::string>());
        if (const auto* most = markers.Find<Data::AtMost>(); most && json.As<double>() > most->Maximum().As<double>())
            Add(path, json.As<std::string>() + " is more than " + most->Maximum().As<std::string>());
        // The field holds plain text that must be the key of a record of that type, so it is
        // searched among the keys from the first pass.
        if (const auto* names = markers.Find<Common::TypedKeyReferenceAttribute>())
            LookUp(names->ReferencedType(), json, path);
        if (const auto* known = markers.Find<Data::EnumSchemaFromAttribute>()) {
            const std::vector<std::string_view> values(known->Values().begin(), known->Values().end());
            if (std::find(values.begin(), values.end(), json.As<std::string>()) == values.end())
                Add(path, "there is no \"" + json.As<std::string>() + "\"" +
                              Engine::Suggestion(json.As<std::string>(), values));
        }
    }

    // Collects in the first pass and compares in the second. Keys are kept with their repetitions,
    // as the count is what shows a duplicate: an id used twice is reported twice, once at each
    // place.
    void Enter(const Engine::TypeInfo& type, const Value& key, const std::string& path) {
        std::vector<std::string>& keys = _keys[&type];
        const auto text = key.As<std::string>();
        if (_isCollecting)
            keys.push_back(text);
        else if (std::count(keys.begin(), keys.end(), text) > 1)
            Add(path, "another " + std::string(type.ShortName()) + " has the id \"" + text + "\", too");
    }
    void LookUp(const Engine::TypeInfo& type, const Value& key, const std::string& path) {
        // A type for which no key was entered gets an empty list here, so each reference to it is
        // reported. The views point into `_keys`, which must not change while they are in use.
        const std::vector<std::string_view> known(_keys[&type].begin(), _keys[&type].end());
        const auto text = key.As<std::string>();
        if (std::find(known.begin(), known.end(), text) == known.end())
            Add(path,
                "there is no " + std::string(type.ShortName()) + " \"" + text + "\"" + Engine::Suggestion(text, known));
    }

    bool _isCollecting = true;
    // Kept by the address of the type's description, so equal ids of different types don't clash.
    std::map<const Engine::TypeInfo*, std::vector<std::string>> _keys;
};

}  // namespace

std::vector<GameDataMistake> CheckGameData(const std::shared_ptr<JsonDict>& set) {
    RecordCheck records;
    records.Check(*set);
    std::vector<GameDataMistake> mistakes = std::move(records.mistakes);
    // The rules work on typed data, and a set with serious mistakes might not map at all. Lesser
    // ones don't stop them and stay in front in the result.
    if (std::ranges::none_of(mistakes, &GameDataMistake::breaksTheGame))
        std::ranges::move(CheckGameDataRules(*JsonApi::ReflectionDeserializeDom<Data::DunrailGameData>(set)),
                          std::back_inserter(mistakes));
    return mistakes;
}

// Maps the set without checking it and relies on its parts being there, so it is meant for a set
// in which `CheckGameData` finds nothing that breaks the game. An id that is missing in several
// places is listed for each of them.
std::vector<std::string> FindMissingContent(const std::shared_ptr<JsonDict>& set) {
    const auto whole = JsonApi::ReflectionDeserializeDom<Data::DunrailGameData>(set);
    const Data::DunrailGameData& data = *whole;
    std::vector<std::string> missing;
    // By default an asset of any type will do, as long as the id is found.
    const auto need = [&missing](
                          const std::string& place, const std::string& id,
                          AssetCatalogue::Fits fits = [](Engine::EngineObject&) { return true; }) {
        if (!AssetCatalogue::Find(id, fits))
            missing.push_back(place + ": there is no \"" + id + "\" in the content");
    };
    // The ids are put together from parts: a bundle "torvin" with an outfit "gold" needs
    // "torvin_gold_run" and the same with "menu", "idle" and "thumbnail".
    for (const auto& [id, character] : data.Characters->Characters)
        for (const Data::OutfitData& outfit : character->Outfits)
            for (const char* use : {"run", "menu", "idle", "thumbnail"})
                need("characters.json: " + id, character->BundleID + "_" + outfit.ID + "_" + use);
    for (const auto& [id, board] : data.Boards->Boards)
        for (const char* use : {"run", "menu", "thumbnail"})
            need("boards.json: " + id, "board_" + board->BundleID + "_" + use);
    // The configuration goes by the city's bundle, but icon and postcard by its ID: "rio" needs
    // "icon_city_rio_01" and "postcard_rio".
    for (const Data::CityData& city : data.Cities->CityData)
        for (const std::string& id :
             {city.AssetBundle + "_config", "icon_city_" + city.ID + "_01", "postcard_" + city.ID})
            need("cities.json: " + city.ID, id);
    for (const auto* layouts : {&data.Shop->GetShopLayout(), &data.Shop->GetOffersLayout()})
        for (const Data::ShopLayoutData& layout : *layouts)
            for (const Data::ShopWidgetData& widget : layout.Widgets)
                need("shop.json", widget.Widget);
    for (const Data::PromotionData& promotion : data.Promotions->Promotions)
        for (const Data::ShopPromotionDisplayData& card : promotion.ShopPromotionDisplayData)
            need("promotions.json: " + promotion.ID, card.Widget);
    // An empty icon means that the product names none, so nothing is needed.
    for (const auto& [id, product] : data.Products->Products)
        if (!product->Icon.empty())
            need("products.json: " + id, product->Icon);
    for (const Data::SeasonHuntData& season : data.Hunts->SeasonHunts) {
        for (const char* use : {"icon_token_", "hunt_token_"})
            need("hunts.json", use + season.SeasonTokenId);
        if (!season.CurrencyVisualsId.empty())
            need("hunts.json", season.CurrencyVisualsId);
    }
    // The type matters here: an asset with the right id that is no `SpawnID` still counts as
    // missing.
    const auto needItems = [&need](const std::string& place, const Data::SpawnSetData& set) {
        for (const Data::SpawnEntryData& entry : set.SpawnEntries)
            need(place, entry.SpawnID, AssetCatalogue::Is<SpawnID>);
    };
    for (const Data::SpawnSetData& set : data.SpawnData->SpawnSets)
        needItems("spawnChances.json: " + set.ID, set);
    // An event's spawn set is optional; those without one are passed over.
    for (const auto& [id, event] : data.LiveEvents->Events)
        if (event->SpawnSetData)
            needItems("liveEvents.json: " + id, *event->SpawnSetData);
    return missing;
}

}  // namespace QARVO::Dunrail::Meta
