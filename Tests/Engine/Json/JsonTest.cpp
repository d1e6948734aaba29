/*
 * Checks the JSON reader and writer, first against nlohmann's parser as a judge and then against
 * tables of expected texts and error positions. Strict rules refuse what the standard refuses,
 * lenient ones repair a good deal, yet a failed reading yields no value under either. The later
 * tests cover what a reading is made of: dictionaries, lists, the ordered map beneath and the
 * conversions of single values.
 */
#include "Engine/Json/Json.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

namespace Engine {
namespace {

// Reads a text and writes it again, or gives the complaint after a "!". No JSON text begins with
// that sign, so the first character tells the two apart.
std::string Reread(std::string_view text, JsonRules rules) {
    const JsonReading reading = ReadJson(text, rules);
    return reading.error ? "! " + reading.error->ToText() : WriteJson(reading.value).value();
}

TEST(StrictJson, AgreesWithTheJudgeOnWhatIsValid) {
    // Being well formed is not enough: 1E400 exceeds a double, so its list is refused, whereas
    // 1e-400 merely shrinks to zero. Several strings hold bytes that are not valid UTF-8.
    const std::string_view texts[] = {"{}",
                                      "[]",
                                      " [ 1 , -2.5e3 , 1E400 ] ",
                                      "[1,]",
                                      "[,1]",
                                      "[1 2]",
                                      "{\"a\":1,}",
                                      "{\"a\" 1}",
                                      "{a:1}",
                                      "01",
                                      "-",
                                      "-0",
                                      "1.",
                                      ".5",
                                      "1e",
                                      "1e+",
                                      "0x10",
                                      "+1",
                                      "1e6",
                                      "123456789012345678901234567890",
                                      "18446744073709551615",
                                      "1e-400",
                                      "true",
                                      "truex",
                                      "nul",
                                      "\"\\q\"",
                                      "\"\\u00g0\"",
                                      "\"\\u00e9\"",
                                      "\"\\ud83d\\ude00\"",
                                      "\"\\ud83d\"",
                                      "\"\\ude00\"",
                                      "\"\\ud83dx\"",
                                      "\"a\nb\"",
                                      "\"\xC3\xA9\"",
                                      "\"\xC3\"",
                                      "\"\xED\xA0\x80\"",
                                      "\"\xF4\x90\x80\x80\"",
                                      "\"\xC0\xAF\"",
                                      "",
                                      "  ",
                                      "[",
                                      "{\"a\":",
                                      "\"open",
                                      "1 2",
                                      "[[[[]]]]",
                                      "\xEF\xBB\xBF{}",
                                      "[\"\\\"\\\\\\/\\b\\f\\n\\r\\t\"]",
                                      "\f1",
                                      "Infinity",
                                      "NaN",
                                      "[0.1,100.0,1e-5]"};
    for (const std::string_view text : texts) {
        const auto judged = nlohmann::json::parse(text, nullptr, false);
        const std::string ours = Reread(text, JsonRules::Strict);
        EXPECT_EQ(ours[0] != '!', !judged.is_discarded()) << text << " reads as " << ours;
        // Compares values, not spelling, since the writer may choose another form for the same
        // number.
        if (!judged.is_discarded())
            EXPECT_EQ(nlohmann::json::parse(ours), judged) << text;
    }
}

TEST(StrictJson, TellsWhereATextIsWrong) {
    // Lines and columns count from 1, and columns count characters, not bytes: the two-byte letter
    // in the second case takes one column, which puts "oops" at 7. A repeated name is reported
    // where it stands the second time, an open string at its opening quote, and a text that ends
    // early just past its last character.
    const struct {
        std::string_view text, complaint;
    } cases[] = {
        {"{\n  \"size\": 3\n  \"\xC3\xA9\": 4\n}", "! line 3, column 3: expected ',' or '}'"},
        {"{\"\xC3\xA9\": oops}", "! line 1, column 7: expected a value"},
        {"{\n\"a\": 1,\n\"a\": 2}", "! line 3, column 1: the name \"a\" stands twice in this object"},
        {"[1,\n \"open", "! line 2, column 2: this text has no closing quote"},
        {"[1, 2", "! line 1, column 6: expected ',' or ']', but the text ends"},
        {"[1e999]", "! line 1, column 2: this number is too large"},
    };
    for (const auto& [text, complaint] : cases)
        EXPECT_EQ(Reread(text, JsonRules::Strict), complaint);
}

TEST(LenientJson, ForgivesWhatStoredDataHolds) {
    // Separators may be missing or doubled, and what follows the first whole value is ignored. Hex
    // digits are read as signed: 0xFFFFFFFF fills 32 bits and gives -1, while 0x100000000 needs
    // more and stays positive. A repeated name keeps its first place but takes the last value, and
    // an unknown escape such as \q vanishes.
    const struct {
        std::string_view text, written;
    } cases[] = {
        {"{\"a\":1 \"b\":2}", "{\"a\":1,\"b\":2}"},
        {"[,1,,2,]", "[1,2]"},
        {"[1] and more", "[1]"},
        {"[truefalse]", "[true,false]"},
        {"[0x10,0x100000000,0xFFFFFFFF,0xFFFFFFFFFFFFFFFF]", "[16,4294967296,-1,-1]"},
        {"[1e6,1E+20,1.5e3,1E-05]", "[1000000,1E+20,1500,1E-05]"},
        {"{\"b\":1,\"a\":2,\"b\":3}", "{\"b\":3,\"a\":2}"},
        {R"("\u00E9\q/")", R"("\u00e9/")"},
        {R"(["\ud800","\udc00x","\ud83d\ude00"])", R"(["\ud800","\udc00x","\ud83d\ude00"])"},  // lone halves survive
    };
    for (const auto& [text, written] : cases)
        EXPECT_EQ(Reread(text, JsonRules::Lenient), written);
}

TEST(LenientJson, FailsAsAWholeWhereverSomethingIsMalformed) {
    // Offsets count bytes from 0 and often lie behind the culprit. "[1-2]" gives 4 because the
    // whole run "1-2" is taken before it fails as a number, and the bad hex digit G at 5 gives 6.
    // The long hex number has 17 digits, one more than 64 bits hold, and is refused at its end,
    // 20.
    const struct {
        std::string_view text;
        std::size_t offset;
    } cases[] = {
        {"   ", 0},         {"{\"a\":{\"b\" 1},\"c\":2}", 9}, {"[1-2]", 4},      {"[\"a", 3}, {"[1", 2}, {"[0x1G]", 4},
        {"\"\\u00G0\"", 6}, {"[0x11112222333344445]", 20},    {"[\"\xFF\"]", 2},
    };
    for (const auto& [text, offset] : cases) {
        const JsonReading reading = ReadJson(text, JsonRules::Lenient);
        // Stops here without an error, as the next line reads through it.
        ASSERT_TRUE(reading.error) << text;
        EXPECT_EQ(reading.error->offset, offset) << text;
        // What was read before the failure is not handed out.
        EXPECT_TRUE(reading.value.IsNone());
    }
    // 71 is the character code of G.
    EXPECT_EQ(ReadJson("\"\\u00G0\"", JsonRules::Lenient).error->message, "Invalid Hex char G (71)");
}

TEST(Json, SurvivesAnyDepth) {
    for (const JsonRules rules : {JsonRules::Strict, JsonRules::Lenient}) {
        // So many open brackets must end in an error and not exhaust the stack, while 512 closed
        // levels are still accepted.
        EXPECT_TRUE(ReadJson(std::string(100'000, '['), rules).error);
        EXPECT_FALSE(ReadJson(std::string(512, '[') + std::string(512, ']'), rules).error);
    }
}

TEST(Json, WritesNumbersSoThatTheyReadBack) {
    // A float is widened to double first, so 0.1f shows the digits it really holds. Exponents
    // appear from 1e15 upwards and below 0.0001, and negative zero loses its sign.
    const struct {
        double number;
        const char* text;
    } cases[] = {{0.1f, "0.10000000149011612"},
                 {100.0, "100"},
                 {0.0001, "0.0001"},
                 {0.00001, "1E-05"},
                 {1e15, "1E+15"},
                 {1e14, "100000000000000"},
                 {0.1 + 0.2, "0.30000000000000004"},
                 {-0.0, "0"}};
    for (const auto& [number, text] : cases)
        EXPECT_EQ(WriteJson(number), text);
    // JSON has no spelling for infinity, so the writer throws.
    EXPECT_THROW(WriteJson(std::numeric_limits<double>::infinity()), JsonSerializationException);
}

TEST(Json, EscapesCharactersWhereverTheyStand) {
    for (const auto& [special, escaped] :
         {std::pair("\"", "\\\""), {"\\", "\\\\"}, {"\n", "\\n"}, {"\x7f", "\\u007f"}, {"\u00e9", "\\u00e9"}})
        for (std::size_t at = 0; at <= 40; ++at) {
            // The filler is 40 characters in all, so the special one moves from the first place to
            // the last. That catches a writer that looks at several characters at once and misses
            // one at some position. The fillers are the lowest and highest ASCII characters that
            // need no escape.
            const std::string before(at, '~'), after(40 - at, ' ');
            EXPECT_EQ(WriteJson(before + special + after), '"' + before + escaped + after + '"');
        }
}

TEST(Json, IndentsWithTabs) {
    JsonDict dict;
    dict.Set("a", std::make_shared<JsonList>());
    dict.Set("b", std::make_shared<JsonList>(std::vector<Value>{1, "x"}));
    dict.Set("c", std::make_shared<JsonDict>());
    // An empty list stays on one line, but an empty dictionary still gets its line break.
    EXPECT_EQ(WriteJson(dict, JsonLayout::Indented),
              "{\n\t\"a\":[],\n\t\"b\":[\n\t\t1,\n\t\t\"x\"\n\t],\n\t\"c\":{\n\t}\n}");
    EXPECT_EQ(WriteJson(dict), "{\"a\":[],\"b\":[1,\"x\"],\"c\":{}}");
}

TEST(JsonDict, ConvertsWhatItCanAndElseGivesTheDefault) {
    const auto dict =
        ReadJson(R"({"half":12.5,"more":13.5,"text":" 42 ","large":1e10,"flag":true,"null":null,"list":[]})")
            .value.Dict();
    // Halves go to the even neighbour: 12.5 gives 12 and 13.5 gives 14.
    EXPECT_EQ(dict->GetInt("half"), 12);
    EXPECT_EQ(dict->GetInt("more"), 14);
    EXPECT_EQ(dict->GetInt("text"), 42);
    // Ten thousand million does not fit 32 bits, so the default comes back; as a 64-bit number it
    // fits.
    EXPECT_EQ(dict->GetInt("large", 7), 7);
    EXPECT_EQ(dict->GetInt64("large", 7), 10'000'000'000);
    EXPECT_EQ(dict->GetInt("flag", 7), 1);
    // Null counts as a value, zero, and not as missing. A list cannot become a number and gives
    // the default.
    EXPECT_EQ(dict->GetInt("null", 7), 0);
    EXPECT_EQ(dict->GetInt("list", 7), 7);
    EXPECT_FALSE(dict->GetBool("half"));
    // Null is no string at all here, not the default, while a number is not turned into text and
    // does give the default.
    EXPECT_EQ(dict->GetString("null", "x"), std::nullopt);
    EXPECT_EQ(dict->GetString("half", "x"), "x");
    // A value of another kind is not replaced. An absent one is created and stored, so what is set
    // through the result shows up in the parent.
    EXPECT_THROW(dict->GetOrCreateDict("half"), std::invalid_argument);
    dict->GetOrCreateDict("new")->Set("in", 1);
    EXPECT_EQ(dict->GetDict("new")->GetInt("in"), 1);
}

TEST(JsonDict, TheSharedEmptyOneCannotBeFilled) {
    const Value first = ReadJson("{}").value;
    // Compares addresses: two separate readings give the same empty dictionary. A change to it
    // would appear in both, so Set throws.
    EXPECT_EQ(first.Dict(), ReadJson("[{}]").value.List()->GetDict(0));
    EXPECT_THROW(first.Dict()->Set("a", 1), std::logic_error);
}

TEST(JsonDict, AnAbsentListCanBeGoneThrough) {  // the address sanitizer watches
    const JsonDict dict;
    // The pointer from GetList is a temporary that is gone before the loop starts, so the list has
    // to live on without it. The shared empty list does.
    for (const Value& each : *dict.GetList("missing"))
        ADD_FAILURE() << each.As<std::string>();
    EXPECT_EQ(dict.GetList("missing"), JsonList::SharedEmpty());
    EXPECT_EQ(dict.GetDict("missing"), JsonDict::SharedEmpty());
}

TEST(OrderedMap, FindsEveryKeyAndKeepsTheOrder) {
    OrderedMap<std::string, int> map;
    // 7 and 1000 have no common factor, so this meets each key from 0 to 999 once, in scattered
    // order, while the values rise in order of insertion.
    for (int i = 0; i < 1000; ++i)
        map[std::to_string(i * 7 % 1000)] = i;
    map.Remove("7");
    // "0" came first and keeps that place with its new value. The removed "7" leaves 999 entries.
    map.Set("0", 5000);
    EXPECT_EQ(map.Count(), 999);
    EXPECT_EQ(map.begin()->second, 5000);
    int last = -1;
    for (const auto& [key, value] : map) {
        ASSERT_EQ(map.Find(key), &value);
        // Leaves out the changed 5000, which would be above all the others. exchange gives the
        // previous value and stores this one, so each must be larger than the one before.
        if (value != 5000)
            EXPECT_LT(std::exchange(last, value), value);
    }
    EXPECT_FALSE(map.Contains("7"));
}

TEST(Value, ChecksRangesAndKinds) {
    // Gives the reason as a number, so that -1 can stand for a conversion that did not throw.
    const auto why = [](auto convert) {
        try {
            convert();
        } catch (const ConversionError& error) {
            return static_cast<int>(error.Why());
        }
        return -1;
    };
    using Reason = ConversionError::Reason;
    // A byte ends at 255, and a float at about 3.4e38, below the 1e39 further down.
    EXPECT_EQ(why([] { Value(300).As<std::uint8_t>(); }), static_cast<int>(Reason::Overflow));
    EXPECT_EQ(why([] { Value(1e300).As<std::int64_t>(); }), static_cast<int>(Reason::Overflow));
    EXPECT_EQ(why([] { Value(1e39).As<float>(); }), static_cast<int>(Reason::Overflow));
    EXPECT_EQ(why([] { Value("4x").As<int>(); }), static_cast<int>(Reason::Format));
    // Numbers do not pass for flags, not even 1.
    EXPECT_EQ(why([] { Value(1).As<bool>(); }), static_cast<int>(Reason::Kind));
    EXPECT_EQ(why([] { Value(JsonDict::SharedEmpty()).As<float>(); }), static_cast<int>(Reason::Kind));
    // Written with a capital, unlike the true of JSON.
    EXPECT_EQ(Value(true).As<std::string>(), "True");
    EXPECT_EQ(ReadJson("[1,2,3]").value.As<Vec3>(), (Vec3{1, 2, 3}));
    EXPECT_EQ(Value(Vec2{1, 2}).As<Vec2>(), (Vec2{1, 2}));
}

}  // namespace
}  // namespace Engine
