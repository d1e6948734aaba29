/*
 * Drives the JSON mapper through small types whose Describe functions list their fields and
 * markers, and checks both the objects read and the exact text written. A read creates the records
 * first and notes the keys of the records they refer to; those references are filled when the
 * batch ends, and only then are objects told that they have been read. Other tests work on a
 * JsonContext directly, with its open batches, its store of known objects and its own converters.
 * The last test checks a cache of common strings, which needs no world.
 */
#include "Components/Json/JsonApi.h"
#include "Components/Json/StringCache.h"

#include "Engine/Guid.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/World.h"

#include <gtest/gtest.h>

namespace QARVO::Components::Json {
namespace {

enum class Mood : std::int32_t { Calm, Wild, Sleepy = 7 };

struct Animal {
    virtual ~Animal() = default;
    std::string name;  // the key
    int legs = 4;
};
struct Dog final : Animal, ISerializationCallback {
    // Copies the friend's name at the moment of the call, so a test can tell whether references
    // were already in place by then.
    void OnAfterDeserialize() override { friendWhenRead = bestFriend ? bestFriend->name : "nobody"; }

    Mood mood = Mood::Wild;
    std::shared_ptr<Animal> bestFriend;  // by key
    std::vector<Animal*> others;         // by key
    std::string friendWhenRead;
};
struct Stable {
    std::vector<std::shared_ptr<Animal>> animals;
    std::shared_ptr<Dog> guard;
    Engine::OrderedMap<Mood, int> visits;
    std::optional<double> price;
};
// Several fields start away from zero, so that a test can tell a field left alone from one that
// was reset: a null keeps flag true, while an object given for number turns 1 into 0.
struct Everything {
    std::uint8_t small = 1;
    int whole = 1;
    float number = 1.0f;
    bool flag = true;
    std::string text = "made";
    std::vector<int> list;
    std::array<int, 3> three{};
    std::shared_ptr<JsonDict> tree;
    Engine::Guid id;
    Engine::Vec3 place;
    Mood mood = Mood::Calm;
    Engine::DateTime date;
    std::int64_t hidden = 5;
};
struct Label {
    std::string cut, whole, file = "f";
    int zero = 0;
    Mood calm = Mood::Calm, calmByName = Mood::Calm;
    Stable stable;
};

void Describe(Engine::TypeBuilder<Animal>& type) {
    type.Field<&Animal::name>(JsonKeyAttribute()).Field<&Animal::legs>();
}
// Fields are written in the order of their description, the base's first: name, legs, mood,
// friend, others. The field friendWhenRead is not listed and so never reaches the text.
void Describe(Engine::TypeBuilder<Dog>& type) {
    type.Base<Animal>()
        .Implements<ISerializationCallback>()
        .Field<&Dog::mood>(EnumAsStringAttribute())
        .Field<&Dog::bestFriend>(JsonSerializeKeyOnlyAttribute(), SerializedAsAttribute("friend"))
        .Field<&Dog::others>(JsonSerializeKeyOnlyAttribute());
}
void Describe(Engine::TypeBuilder<Stable>& type) {
    type.Field<&Stable::animals>().Field<&Stable::guard>().Field<&Stable::visits>().Field<&Stable::price>();
}
void Describe(Engine::TypeBuilder<Everything>& type) {
    type.Field<&Everything::small>()
        .Field<&Everything::whole>()
        .Field<&Everything::number>()
        .Field<&Everything::flag>()
        .Field<&Everything::text>()
        .Field<&Everything::list>()
        .Field<&Everything::three>()
        .Field<&Everything::tree>()
        .Field<&Everything::id>()
        .Field<&Everything::place>()
        .Field<&Everything::mood>()
        .Field<&Everything::date>()
        .Field<&Everything::hidden>(NonSerializedAttribute());
}
void Describe(Engine::TypeBuilder<Label>& type) {
    using Common::IgnoreIfDefaultAttribute;
    type.Field<&Label::cut>(SerializedSizeLimitAttribute(5))
        .Field<&Label::whole>(SerializedSizeLimitAttribute(5, true), IgnoreIfDefaultAttribute())
        .Field<&Label::zero>(IgnoreIfDefaultAttribute())
        .Field<&Label::calm>(IgnoreIfDefaultAttribute())
        .Field<&Label::calmByName>(IgnoreIfDefaultAttribute(), EnumAsStringAttribute())
        .Field<&Label::stable>(SerializeFileAttribute("stable.json"));
}
/// Records held by value, which others name by key.
struct Herd {
    Engine::OrderedMap<std::string, Animal> animals;
    Engine::OrderedMap<std::string, std::vector<Animal*>> friends;
};
void Describe(Engine::TypeBuilder<Herd>& type) {
    type.Field<&Herd::animals>().Field<&Herd::friends>(JsonSerializeKeyOnlyAttribute());
}
struct Meal {
    Mood mood = Mood::Calm;  // the key
};
void Describe(Engine::TypeBuilder<Meal>& type) { type.Field<&Meal::mood>(JsonKeyAttribute()); }
struct Table {
    std::vector<Meal> meals;
    Meal* best = nullptr;
};
void Describe(Engine::TypeBuilder<Table>& type) {
    type.Field<&Table::meals>().Field<&Table::best>(JsonSerializeKeyOnlyAttribute());
}
struct Days {
    Engine::OrderedMap<Mood, Everything> byMood;
};
void Describe(Engine::TypeBuilder<Days>& type) { type.Field<&Days::byMood>(); }
const Engine::Described<Days> days;
const Engine::Described<Herd> herd;
const Engine::Described<Meal> meal;
const Engine::Described<Table> table;
const Engine::Described<Animal> animal;
const Engine::Described<Dog> dog;
const Engine::Described<Stable> stable;
const Engine::Described<Everything> everything;
const Engine::Described<Label> label;

// The fixture is built anew for each test, so no test sees the world of another.
struct JsonMapping : testing::Test {
    Engine::World world;
};

TEST_F(JsonMapping, ReadsWhatItWrote) {
    Everything made;
    made.small = 200;
    made.number = 0.1f;
    made.text = "h\xC3\xA9 \"you\"";
    made.list = {3, 1, 2};
    made.tree = std::make_shared<JsonDict>();
    made.tree->Set("free", Engine::Value());
    made.id = Engine::Guid::New();
    made.place = {1, 2, 3};
    made.mood = static_cast<Mood>(99);  // a value without a name is legal

    const std::string text = JsonApi::Serialize(made).value();
    const auto read = JsonApi::Deserialize<Everything>(text);

    // Comparing the second text with the first covers every described field at once, including the
    // 0.1f, which must come back as the same float, and the tree's entry with an empty value.
    EXPECT_EQ(JsonApi::Serialize(*read), text);
    EXPECT_EQ(read->text, made.text);
    EXPECT_EQ(read->id, made.id);
    EXPECT_EQ(read->place, made.place);
    EXPECT_EQ(read->mood, made.mood);
    EXPECT_EQ(text.find("hidden"), std::string::npos);
}

TEST_F(JsonMapping, StoresDatesInUtcWithTheirFraction) {
    const auto read = JsonApi::Deserialize<Everything>(R"({"date":"2026-03-01T12:00:00.5000Z"})");
    // The fraction .5000 adds 5,000,000 ticks, as a second has 10,000,000. The text is in UTC
    // while the date read is local, hence ToUtc() before the comparison. Writing goes back to UTC
    // and drops the trailing zeros, giving .5Z.
    const auto expected = Engine::DateTime::From(2026, 3, 1, 12, 0, 0, Engine::DateTimeKind::Utc)->Ticks() + 5'000'000;
    EXPECT_EQ(read->date.ToUtc().Ticks(), expected);
    EXPECT_EQ(read->date.Kind(), Engine::DateTimeKind::Local);
    EXPECT_NE(JsonApi::Serialize(*read)->find(R"("date":"2026-03-01T12:00:00.5Z")"), std::string::npos);
    // A day that does not exist, a blank instead of the T, a missing zone, and a dot without
    // digits: none of them throws, and each leaves the default date.
    for (const char* text :
         {"2026-02-30T12:00:00Z", "2026-03-01 12:00:00Z", "2026-03-01T12:00:00", "2026-03-01T12:00:00.Z "})
        EXPECT_EQ(JsonApi::Deserialize<Everything>("{\"date\":\"" + std::string(text) + "\"}")->date,
                  Engine::DateTime());
}

TEST_F(JsonMapping, ConvertsWhatFits) {
    // Lenient cases: 12.5 fits a byte as 12, the string "42" becomes a number and 7 becomes a
    // string. A list may come as one string split at commas, with blanks dropped, and names of
    // enumeration values ignore case. A null keeps the initial value, and an unknown key is
    // skipped.
    const auto read = JsonApi::Deserialize<Everything>(
        R"({"small":12.5,"whole":"42","number":{"no":1},"text":7,"list":"1, 2,3","three":[1,2,3],"mood":"SLEEPY",
            "flag":null,"unknown":1})");
    EXPECT_EQ(read->small, 12);
    EXPECT_EQ(read->whole, 42);
    EXPECT_EQ(read->number, 0.0f);
    EXPECT_EQ(read->text, "7");
    EXPECT_EQ(read->list, (std::vector{1, 2, 3}));
    EXPECT_EQ(read->three, (std::array{1, 2, 3}));
    EXPECT_EQ(read->mood, Mood::Sleepy);
    EXPECT_TRUE(read->flag);
}

TEST_F(JsonMapping, ALaterKeyReplacesAnEqualOne) {
    // "Wild" and "wild" name the same key. The second record replaces the first instead of being
    // merged into it, so whole is back at its initial 1 and not 9.
    const auto read = JsonApi::Deserialize<Days>(R"({"byMood":{"Wild":{"small":5,"whole":9},"wild":{"small":6}}})");
    EXPECT_EQ(read->byMood.Find(Mood::Wild)->small, 6);
    EXPECT_EQ(read->byMood.Find(Mood::Wild)->whole, 1);
}

// Leaves out the name, although it is Animal's key, so the text {"legs":3} proves that this
// converter was used and not the described fields. Both methods work on untyped pointers: the
// object passed in, and the one returned, must really be an Animal, because the casts check
// nothing.
struct LegsAlone final : JsonCustomSerializer {
    std::shared_ptr<JsonDict> Serialize(const void* object, JsonContext&) override {
        auto json = std::make_shared<JsonDict>();
        json->Set("legs", static_cast<const Animal*>(object)->legs);
        return json;
    }
    std::shared_ptr<void> Deserialize(const JsonDict* json, JsonContext&) override {
        const auto read = std::make_shared<Animal>();
        read->legs = json->GetInt("legs");
        return read;
    }
};
TEST_F(JsonMapping, AConverterAlsoServesAClassThatIsGivenAtRunTime) {
    JsonContext context;
    context.CustomSerializers.emplace().AddSerializer<Animal>(std::make_shared<LegsAlone>());
    const Engine::TypeInfo& type = Engine::Types::Of<Animal>();
    const auto read = std::static_pointer_cast<Animal>(JsonApi::Deserialize(R"({"legs":3})", type, &context));
    EXPECT_EQ(JsonApi::Serialize(read.get(), type, &context), R"({"legs":3})");
}

TEST_F(JsonMapping, RefusesWhatDoesNotFit) {
    // In order: 300 is above the 255 of a byte, "4x" has a rest after its number, a number is no
    // bool, an array is no dictionary, "x" is no id, an object is no list, four items are too many
    // for an array of three, and the root must be an object.
    for (const char* text : {R"({"small":300})", R"({"whole":"4x"})", R"({"flag":1})", R"({"tree":[]})",
                             R"({"id":"x"})", R"({"list":{}})", R"({"three":[1,2,3,4]})", R"([1])"})
        EXPECT_THROW(JsonApi::Deserialize<Everything>(text), Engine::ConversionError) << text;
}

TEST_F(JsonMapping, FillsReferencesByKeyWhenTheReadEnds) {
    // The guard stands before the animals in the text, so Tom and Kit are unknown when their names
    // are met; the links can only be made once the whole text has been read.
    const auto read = JsonApi::Deserialize<Stable>(
        R"({"guard":{"name":"Rex","mood":"wild","friend":"Tom","others":"Tom, Kit"},
            "animals":[{"name":"Tom"},{"name":"Kit","legs":3}],"visits":{"Wild":2,"nonsense":1,"7":3},"price":1.5})");
    EXPECT_EQ(read->guard->bestFriend, read->animals[0]);
    EXPECT_EQ(read->guard->others[1]->legs, 3);
    EXPECT_EQ(read->guard->friendWhenRead, "Tom");  // told after all references were in place
    // The map's keys are written as numbers, so "Wild" returns as "1", and "nonsense" was dropped
    // without an error. The others arrived as one string but are written as an array.
    EXPECT_EQ(JsonApi::Serialize(*read),
              R"({"animals":[{"name":"Tom","legs":4},{"name":"Kit","legs":3}],)"
              R"("guard":{"name":"Rex","legs":4,"mood":"Wild","friend":"Tom","others":["Tom","Kit"]},)"
              R"("visits":{"1":2,"7":3},"price":1.5})");
}

TEST_F(JsonMapping, RecordsInMapsKeepThePlaceThatOthersRememberAndAreWrittenByKey) {
    // The animals lie in the map by value and the friends point at them. With 26 records the map
    // has to grow during the read, so a pointer taken too early would no longer match; the first
    // and the last record are checked.
    std::string text = R"({"animals":{)";  // more than a map holds without moving
    for (char name = 'a'; name <= 'z'; ++name)
        text += std::string(name == 'a' ? "" : ",") + '"' + name + R"(":{"name":")" + name + R"(","legs":4})";
    text += R"(},"friends":{"x":["a","z"],"y":[]}})";

    const auto read = JsonApi::Deserialize<Herd>(text);

    EXPECT_EQ(read->friends["x"][0], read->animals.Find("a"));
    EXPECT_EQ(read->friends["x"][1], read->animals.Find("z"));
    EXPECT_EQ(JsonApi::Serialize(*read), text);
    EXPECT_EQ(JsonApi::Serialize(nullptr, Engine::Types::Of<Herd>()), "null");
}

TEST_F(JsonMapping, AKeyThatIsAnEnumerationIsWrittenByName) {
    // The key field itself is written as the number 7, but a reference to it by the name "Sleepy".
    // The pointer leads to the element inside the vector, so it holds only while meals is not
    // resized.
    const auto read = JsonApi::Deserialize<Table>(R"({"meals":[{"mood":7},{"mood":1}],"best":"Sleepy"})");
    EXPECT_EQ(read->best, &read->meals[0]);
    EXPECT_EQ(JsonApi::Serialize(*read), R"({"meals":[{"mood":7},{"mood":1}],"best":"Sleepy"})");
}

TEST_F(JsonMapping, RefusesKeysThatNobodyHasOrTwoHave) {
    // A record without its key, a key that no record has, and a key that two records share: the
    // first is a fault of the record, the other two are faults of reference.
    EXPECT_THROW(JsonApi::Deserialize<Stable>(R"({"animals":[{"legs":3}]})"), JsonReflectionException);
    EXPECT_THROW(JsonApi::Deserialize<Stable>(R"({"guard":{"name":"Rex","friend":"Tom"}})"), JsonReferenceException);
    EXPECT_THROW(JsonApi::Deserialize<Stable>(R"({"animals":[{"name":"a"},{"name":"a"}]})"), JsonReferenceException);
    Dog lonely;
    // This friend is not written anywhere in the same text, so naming it by key would leave a
    // reference that the text cannot resolve. It is refused unless the context tolerates that.
    lonely.bestFriend = std::make_shared<Animal>();
    EXPECT_THROW(JsonApi::Serialize(lonely), JsonReferenceException);
    JsonContext tolerant;
    tolerant.TolerateBlindReferencesOnSerialize = true;
    EXPECT_TRUE(JsonApi::Serialize(lonely, &tolerant));
}

TEST_F(JsonMapping, KnownReferencesCanBeResolvedWhileOthersWait) {
    JsonContext context;
    context.BeginDeserialize();
    const auto json = ReadDict(R"({"name":"Rex","friend":"Tom","others":"Rex, Kit"})");
    const auto rex = std::static_pointer_cast<Dog>(
        JsonApi::ReflectionDeserializeDomAsType(Engine::Types::Of<Dog>(), *json, context));
    const auto tom = std::make_shared<Animal>();
    // Tom enters the store by hand, so he is known while Kit is not. A single reference like
    // friend can be filled alone.
    context.ObjectStore.Set("Tom", tom);

    context.ResolveKnownReferences();

    EXPECT_EQ(rex->bestFriend, tom);
    EXPECT_TRUE(rex->others.empty());  // a list waits until all are known
    const auto unknown = context.CollectUnknownReferences();
    // Missing keys are grouped by the type of the field that asks for them, here Animal.
    EXPECT_EQ(unknown.at(&Engine::Types::Of<Animal>()), (std::set<std::string>{"Kit", "Rex"}));  // Rex is a Dog
}

TEST_F(JsonMapping, BatchesOfBothKindsDoNotMixAndEndSomewhere) {
    JsonContext context;
    EXPECT_THROW(context.EndDeserialize(), JsonSerializationException);
    // Batches may be nested up to 100 deep and the next one is refused. While a read is open no
    // write may begin, and an end without a beginning throws as well.
    for (int i = 0; i < 100; ++i)
        context.BeginDeserialize();
    EXPECT_THROW(context.BeginDeserialize(), JsonSerializationException);
    EXPECT_THROW(context.BeginSerialize(), JsonSerializationException);
}

TEST_F(JsonMapping, MarkersLimitAndLeaveOutMembers) {
    Label made;
    // The literal is in two parts because a hexadecimal escape takes in all hex digits that
    // follow: the b, c, d, e and f would otherwise become part of \xA9.
    made.cut =
        "\xC3\xA9"
        "bcdefg";
    // The limit of 5 counts characters, not bytes: the accented letter takes two bytes but counts
    // once, so "bcde" still fits behind it. The enumeration kept as a number is written even at
    // its default, while its twin written by name is left out. The field stable has a file of its
    // own and does not appear here.
    EXPECT_EQ(JsonApi::Serialize(made), R"({"cut":"\u00e9bcde","calm":0})");
    // The marker's second argument turns the cut into an error: these 8 characters exceed the
    // limit of 5.
    made.whole = "too long";
    EXPECT_THROW(JsonApi::Serialize(made), SizeLimitException);
}

TEST_F(JsonMapping, AFieldWithAFileOfItsOwnComesBackFromThere) {
    std::map<std::string, std::string> files;
    // The map plays the disk. Reading answers nullopt for a name that was never written, and both
    // callbacks hold the map by reference, so it must outlive the serializer.
    const JsonFileSerializer serializer(
        [&](const std::string& name) { return files.contains(name) ? std::optional(files[name]) : std::nullopt; },
        [&](const std::string& name, const std::string& text) { files[name] = text; });
    Label made;
    made.cut = "a";
    made.stable.price = 2.5;
    const auto& type = Engine::Types::Of<Label>();
    serializer.SerializeToMultipleFiles(type, &made, "main.json");
    EXPECT_EQ(files.at("main.json").find("price"), std::string::npos);

    const auto read = std::static_pointer_cast<Label>(serializer.DeserializeFromMultipleFiles(type, "main.json"));

    EXPECT_EQ(read->cut, "a");
    EXPECT_EQ(read->stable.price, 2.5);
}

TEST_F(JsonMapping, ABrokenTextGivesNothingAndLeavesItsPlace) {
    EXPECT_FALSE(JsonApi::Deserialize<Everything>("{\"text\":\"secret\" oops}"));
    // Counted from 0, the closing quote of "secret" is at 15, so 16 is the blank where a comma or
    // a brace was due. The excerpt begins 5 characters earlier, at 11, and can therefore hold part
    // of a value; OmitExcerpts keeps it empty.
    EXPECT_EQ(JsonApi::GetLastErrorIndex(), 16);
    EXPECT_EQ(JsonApi::GetLastErrorSnippet(), "cret\" oops}");
    JsonContext discreet;
    discreet.OmitExcerpts = true;
    EXPECT_FALSE(JsonApi::Deserialize<Everything>("{\"text\":\"secret\" oops}", &discreet));
    EXPECT_EQ(JsonApi::GetLastErrorSnippet(), "");
    EXPECT_EQ(JsonApi::DeserializeDom("").IsNone(), true);
    EXPECT_FALSE(JsonApi::LastDecodeSuccessful());  // an empty text is no read
    // A text of blanks, unlike the failures above, still yields an object.
    EXPECT_TRUE(JsonApi::Deserialize("   ", Engine::Types::Of<Everything>()));
}

TEST(CommonStrings, AreFoundByChunksWhoseLettersAreFolded) {
    StringCache cache;
    for (const char* name : {"", "reward", "rewardsOfTheDay", "rewardsOfTheWeek"})
        cache.Add(name);
    EXPECT_EQ(*cache.GetValue("rewardsOfTheDay"), "rewardsOfTheDay");
    EXPECT_EQ(*cache.GetValue(""), "");
    // The start of a stored string is not enough for a hit.
    EXPECT_FALSE(cache.GetValue("rewardsOfT"));
    // '2' is 0x32 and 'r' is 0x72, which differ only in bit 0x40. A lookup can therefore return a
    // string other than the one asked for.
    EXPECT_EQ(*cache.GetValue("2eward"), "reward");  // 'r' and '2' share their low bits
}

}  // namespace
}  // namespace QARVO::Components::Json
