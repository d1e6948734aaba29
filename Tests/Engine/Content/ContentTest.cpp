/*
 * Checks how JSON text becomes data objects, templates and the wiring between them. The types at
 * the top exist to be filled: a Describe overload names their fields and operations, and a
 * Described constant goes with each. A test loads its text into the current store, looks the
 * results up by name in the current world, and copies a template where it needs live objects. Log
 * lines above Info gather in mistakes, so a test can state both what was filled and what was
 * complained of.
 */
#include "Components/Events/EventTrigger.h"
#include "Engine/Audio/AudioClip.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Curve.h"
#include "Engine/Layers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Workers.h"
#include "Presentation/Audio/AudioClipInfo.h"
#include "Tests/Engine/Gate.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

using namespace Engine;
using QARVO::Dunrail::Gate;
using testing::ElementsAre;

namespace {

enum class Mood { Calm, Wild };

struct Prize {
    // Makes the type polymorphic, which the dynamic_cast to Cake in the first test needs.
    virtual ~Prize() = default;
    int worth = 1;
};
struct Cake final : Prize {
    Color icing;
};

/// Has a field of each kind that content can fill.
class Party final : public DataObject {
public:
    float loudness = 0.5f;
    std::string motto;
    Mood mood = Mood::Calm;
    Vec3 place;
    Color lights;
    Curve rise;
    std::vector<int> tables;
    OrderedMap<std::string, float> prices;
    std::vector<std::shared_ptr<Prize>> prizes;
    Ref<Party> previous;
    // Described with MayBeNone, unlike the other references, yet a bind can fill it just the same.
    Ref<Party> rival;
    Ref<Gate> entrance;  // a template, named by its component
    // No text and no bind names this field; it shows that a reference is filled when only one
    // object fits.
    Ref<Party> _hostSystem;
    std::vector<Ref<Party>> after;
    Event<> started;

    // Names in the order in which the objects were enabled, which shows who was ready before whom.
    static inline std::vector<std::string> Enabled;
    void Cheer() { ++cheers; }
    int cheers = 0;

protected:
    void OnEnabled() override { Enabled.push_back(Name()); }
};

// Barn and Hall share this base, so a copy from one to the other has a field that both have,
// seats, and one that only Barn has, horses.
class Venue : public DataObject {
public:
    int seats = 0;
};
class Barn final : public Venue {
public:
    int horses = 0;
};
class Hall final : public Venue {};

// Counts both hooks in one number, so that a live copy adds 2. The count is static because
// templates and their copies are different objects, and the test that reads it sets it to 0 first.
class CountsHooks final : public Component {
public:
    static inline int Calls = 0;
    Ref<SceneObject> other;

protected:
    void OnCreated() override { ++Calls; }
    void OnEnabled() override { ++Calls; }
};

void Describe(TypeBuilder<Prize>& type) { type.Field<&Prize::worth>(); }
void Describe(TypeBuilder<Cake>& type) { type.Base<Prize>().Field<&Cake::icing>(); }
// Enabled and cheers are left out, as they are the tests' own. Cheer is described as an operation
// so that an event in the content can call it by name.
void Describe(TypeBuilder<Party>& type) {
    type.Base<DataObject>()
        .Field<&Party::loudness>()
        .Field<&Party::motto>()
        .Field<&Party::mood>()
        .Field<&Party::place>()
        .Field<&Party::lights>()
        .Field<&Party::rise>()
        .Field<&Party::tables>()
        .Field<&Party::prices>()
        .Field<&Party::prizes>()
        .Field<&Party::previous>()
        .Field<&Party::rival>(MayBeNone())
        .Field<&Party::entrance>()
        .Field<&Party::_hostSystem>()
        .Field<&Party::after>()
        .Field<&Party::started>()
        .Operation("Cheer", &Party::Cheer);
}
void Describe(TypeBuilder<Venue>& type) { type.Base<DataObject>().Field<&Venue::seats>(); }
void Describe(TypeBuilder<Barn>& type) { type.Base<Venue>().Field<&Barn::horses>(); }
void Describe(TypeBuilder<Hall>& type) { type.Base<Venue>(); }
void Describe(TypeBuilder<CountsHooks>& type) { type.Base<Component>().Field<&CountsHooks::other>(); }
const Described<Prize> prize;
const Described<Cake> cake;
const Described<Party> party;
const Described<Venue> venue;
const Described<Barn> barn;
const Described<Hall> hall;
const Described<CountsHooks> countsHooks;

class ContentTest : public testing::Test {
protected:
    // The second argument is the name with which every complaint about the text begins.
    void Load(std::string_view text) { ContentStore::Current().Load(text, "Content/Test.json"); }
    template <class T>
    T& Data(const char* name) {
        // The name must be one that has been loaded, since the result is used without a check.
        return *World::Current().FindData<T>(name);
    }

    World world;
    std::vector<std::string> mistakes;
    // Declared after mistakes and therefore destroyed before it, because the callback writes to
    // that list.
    Subscription reading = ReadLog([this](const LogLine& line) {
        if (line.type != LogType::Info)
            mistakes.emplace_back(line.text);
    });
};

TEST_F(ContentTest, FillsEveryKindOfField) {
    // "Second" refers to "First", which comes later in the text: names are found whatever the
    // order, and the one referred to is enabled earlier.
    Load(R"([
        {"template": "Arch", "components": {"Gate": {"_reach": 90}}},
        {"type": "Party", "name": "Second", "loudness": 2, "motto": "Run!", "mood": "Wild", "place": [1, 2, 3],
         "lights": "#FF0000", "rise": [[0, 0], [2, 4]], "tables": [4, 5], "prices": {"tea": 1.5, "pie": 3},
         "prizes": [{"type": "Cake", "worth": 7, "icing": "#00FF00"}, {"worth": 2}],
         "previous": "First", "entrance": "Arch", "started": [{"on": "First", "call": "Cheer"}]},
        {"type": "Party", "name": "First"}])");

    ASSERT_THAT(mistakes, ElementsAre());
    const Party& second = Data<Party>("Second");
    EXPECT_EQ(second.loudness, 2.0f);
    EXPECT_EQ(second.motto, "Run!");
    EXPECT_EQ(second.mood, Mood::Wild);
    EXPECT_EQ(second.place, (Vec3{1, 2, 3}));
    EXPECT_EQ(second.lights, (Color{1, 0, 0, 1}));
    // The curve is a straight line between its keys (0, 0) and (2, 4), so at 0.5 it gives 4 * 0.5
    // / 2 = 1.
    EXPECT_FLOAT_EQ(second.rise.Evaluate(0.5f), 1.0f);
    EXPECT_THAT(second.tables, ElementsAre(4, 5));
    EXPECT_EQ(*second.prices.Find("pie"), 3.0f);
    ASSERT_EQ(second.prizes.size(), 2u);
    EXPECT_EQ(dynamic_cast<const Cake&>(*second.prizes[0]).icing, (Color{0, 1, 0, 1}));
    // This entry names no type and is made as a Prize, the class of the list itself.
    EXPECT_EQ(second.prizes[1]->worth, 2);
    // The content gives the name of the template, and the field receives the Gate on it.
    EXPECT_EQ(second.entrance->Name(), "Arch");
    second.started.Raise();
    EXPECT_EQ(Data<Party>("First").cheers, 1);
    EXPECT_THAT(Party::Enabled, ElementsAre("First", "Second")) << "who is referred to comes first";
}

TEST_F(ContentTest, CopiesOfDataObjectsSayOnlyWhatDiffers) {
    // The chain is written back to front: "Third" copies "Second", which copies "First". So
    // loudness comes from "Second" and the motto from "First", by way of "Second". A list that is
    // given replaces the copied one, which leaves 6 alone and not 4, 5, 6.
    Load(R"([
        {"type": "Party", "copyOf": "Second", "name": "Third", "tables": [6]},
        {"type": "Party", "copyOf": "First", "name": "Second", "loudness": 2},
        {"type": "Party", "name": "First", "loudness": 1, "motto": "Run!", "tables": [4, 5]}])");

    ASSERT_THAT(mistakes, ElementsAre());
    const Party& third = Data<Party>("Third");
    EXPECT_EQ(third.loudness, 2.0f);
    EXPECT_EQ(third.motto, "Run!");
    EXPECT_THAT(third.tables, ElementsAre(6));
}

TEST_F(ContentTest, CopiesOfAnotherClassTakeWhatBothHave) {
    // Hall takes seats and passes over horses without complaint. Party has no base in common with
    // Barn but DataObject, and there the copy is refused.
    Load(R"([
        {"type": "Barn", "name": "Old", "seats": 40, "horses": 2},
        {"type": "Hall", "copyOf": "Old", "name": "New"},
        {"type": "Party", "copyOf": "Old", "name": "First"}])");

    EXPECT_EQ(Data<Hall>("New").seats, 40);
    EXPECT_THAT(mistakes, ElementsAre(R"(Content/Test.json: "First": there is no other Party "Old" to copy)"));
}

TEST_F(ContentTest, CopiesOfTemplatesReferToTheirOwnParts) {
    // The count is shared by the whole program, so it must start at 0 for the two checks below to
    // mean anything.
    CountsHooks::Calls = 0;
    // "./Bulb" starts from the object that has the component, "/Far/Bulb" from the root of the
    // template, and a plain "Lamp" names another template. A list under a component's name puts
    // several of them on one object.
    Load(R"([
        {"template": "Lamp", "position": [1, 0, 0], "children": [{"name": "Bulb"}],
         "components": {"CountsHooks": {"other": "./Bulb"}}},
        {"template": "Street", "children": [
            {"copyOf": "Lamp", "name": "Near"},
            {"copyOf": "Lamp", "name": "Far", "position": [9, 0, 0]},
            {"name": "Watcher", "components": {"CountsHooks": [{"other": "/Far/Bulb"}, {"other": "Lamp"}]}}]}])");
    ASSERT_THAT(mistakes, ElementsAre());
    ASSERT_EQ(CountsHooks::Calls, 0) << "a template never lives";

    SceneObject& street = Copy(*ContentStore::Current().FindTemplate("Street"));

    const auto found = street.FindAll<CountsHooks>(Scope::WholeTree);
    // One each on Near and Far and two on Watcher, found in this order. Each is created and
    // enabled once, which makes the 8 calls.
    ASSERT_EQ(found.size(), 4u);
    EXPECT_EQ(CountsHooks::Calls, 8);
    Transform& far = street.GetTransform().Child(1);
    EXPECT_EQ(far.LocalPosition().x, 9.0f);
    // Far's own bulb, not the one of the template it was copied from: a reference within a
    // template follows the copy.
    EXPECT_EQ(&*found[1]->other, &far.Child(0).Object());
    EXPECT_EQ(&*found[2]->other, &far.Child(0).Object());
    EXPECT_TRUE(found[3]->other->IsTemplate()) << "what lies outside stays shared";
}

TEST_F(ContentTest, EventsShowAndSwitchWhatTheyAreWiredTo) {
    // An event's target is either a path to an object or, with a type, a component on the object
    // at that path; "." is the object that has the event.
    Load(
        R"({"template": "Shop", "children": [{"name": "Light"}], "components": {"CountsHooks": {}, "EventTrigger": {
        "_onCallback": [{"on": "./Light", "call": "SetActive", "with": false},
                        {"on": {"type": "CountsHooks", "name": "."}, "call": "SetEnabled", "with": false}]}}})");
    ASSERT_THAT(mistakes, ElementsAre());
    SceneObject& shop = Copy(*ContentStore::Current().FindTemplate("Shop"));

    shop.Find<QARVO::Components::Events::EventTrigger>()->Execute();

    EXPECT_FALSE(shop.GetTransform().Child(0).Object().IsActive());
    EXPECT_FALSE(shop.Find<CountsHooks>()->IsEnabled());
    // The entry names CountsHooks by its type, so the other component on the same object stays
    // switched on.
    EXPECT_TRUE(shop.Find<QARVO::Components::Events::EventTrigger>()->IsEnabled());
}

TEST_F(ContentTest, WiresFieldsThatContentLeavesOut) {
    // The bind gives "previous" its object, and "_hostSystem" is not mentioned anywhere. There is
    // just one Party, so it can only refer to itself in both.
    Load(R"([
        {"type": "Party", "name": "Only"},
        {"template": "Left", "components": {"Gate": {}}},
        {"bind": "Only", "type": "Party", "fields": ["Party.previous"]}])");
    EXPECT_EQ(Data<Party>("Only").previous->Name(), "Only");
    EXPECT_EQ(Data<Party>("Only")._hostSystem->Name(), "Only") << "there is only one that fits";
    EXPECT_THAT(mistakes, ElementsAre());
}

TEST_F(ContentTest, WiresAListToAllThatNameIt) {
    // A bind to a list adds to it, so two of them leave two entries in the order of the binds. The
    // star stands for any class. An empty list that is written out counts as an answer and is not
    // added to.
    Load(R"([
        {"type": "Party", "name": "First"}, {"type": "Party", "name": "Second"},
        {"type": "Party", "name": "Quiet", "after": []},
        {"bind": "First", "type": "Party", "fields": ["*.after"]},
        {"bind": "Second", "type": "Party", "fields": ["*.after"]}])");
    const auto& after = Data<Party>("First").after;
    ASSERT_EQ(after.size(), 2u);
    EXPECT_EQ(after[1]->Name(), "Second");
    EXPECT_TRUE(Data<Party>("Quiet").after.empty());
    EXPECT_THAT(mistakes, ElementsAre());
}

TEST_F(ContentTest, LeavesAloneWhatIsNoneOnPurpose) {
    // A null that is written out is an answer as well, so the star passes it over, while a field
    // that is left out, as in "Host", is wired.
    Load(R"([
        {"type": "Party", "name": "Host"},
        {"type": "Party", "name": "Alone", "previous": null},
        {"type": "Party", "name": "AloneToo", "copyOf": "Alone", "motto": "Run!"},
        {"bind": "Host", "type": "Party", "fields": ["*.previous", "*.rival"]}])");
    EXPECT_EQ(Data<Party>("Host").previous->Name(), "Host");
    EXPECT_FALSE(Data<Party>("Alone").previous);
    EXPECT_FALSE(Data<Party>("AloneToo").previous) << "a copy takes that over";
    EXPECT_EQ(Data<Party>("Host").rival->Name(), "Host") << "what may be none has a name, too";
    EXPECT_THAT(mistakes, ElementsAre());

    // Binds of an earlier load hold for objects that come later. "Late" therefore has "Host" as
    // its previous already, and a second star for the same field is a mistake. "Party.rival" names
    // the class and is taken over the earlier "*.rival" without complaint.
    Load(R"([{"type": "Party", "name": "Late"},
             {"bind": "Late", "type": "Party", "fields": ["Party.rival", "*.previous"]}])");
    EXPECT_EQ(Data<Party>("Late").rival->Name(), "Late");
    EXPECT_THAT(
        mistakes,
        ElementsAre(R"(Content/Test.json: "Late": "previous" is wired to "Host" already, in Content/Test.json)"));
}

TEST_F(ContentTest, KeepsAPieceOfMusicOnlyAsLongAsSomebodyNeedsIt) {
    // The process number in the name keeps test programs that run side by side out of each other's
    // folder.
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("music" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "OnDemand");
    for (const char* name : {"Song.wav", "Other.wav"})
        std::filesystem::copy_file(ContentStore::ShippedFolder() / "OnDemand/MusicKyoto.wav",
                                   folder / "OnDemand" / name);
    // Lets the work be done within the call that asks for it, so that lengths can be read right
    // after Bring without waiting. It is undone at the end, as it would hold for later tests too.
    WorkAtOnce();
    ContentStore& content = ContentStore::Current();
    // Must come before the folder is loaded: the pieces are then known by name but have a length
    // of 0 until somebody brings them.
    content.ReadLate();
    content.Load(folder);
    AudioClip& song = Data<AudioClip>("Song");
    const Ref<EngineObject> asset(song);
    // "Away" copies "Home" but names a clip of its own. Bringing it must fetch "Other", the clip
    // it refers to, and leave the copied "Song" alone.
    Load(R"([{"type": "AudioClipInfo", "name": "Home", "_clip": "Song"},
              {"type": "AudioClipInfo", "copyOf": "Home", "name": "Away", "_clip": "Other"}])");
    Detach(content.Bring(Ref<EngineObject>(Data<QARVO::Dunrail::AudioClipInfo>("Away"))));
    EXPECT_GT(Data<AudioClip>("Other").Length(), 60.0f);
    EXPECT_EQ(song.Length(), 0.0f);

    // Needed twice, so it must be given back twice: the first GiveBack leaves the samples in
    // place, the second lets them go, and a further Bring reads them again.
    Detach(content.Bring(asset));
    Detach(content.Bring(asset));
    const float whole = song.Length();
    EXPECT_GT(whole, 60.0f);
    content.GiveBack(asset);
    EXPECT_EQ(song.Length(), whole);
    content.GiveBack(asset);
    EXPECT_EQ(song.Length(), 0.0f);
    Detach(content.Bring(asset));
    EXPECT_EQ(song.Length(), whole);

    WorkAtOnce(false);
    std::filesystem::remove_all(folder);
}

TEST_F(ContentTest, SaysWhatIsWrongAndLoadsTheRest) {
    struct Case {
        const char* text;
        const char* mistake;
    };
    // Each text has exactly one mistake and a Party "A" whose motto must arrive in spite of it.
    // Where two of a name are given, the second "A" has no motto, so "kept" also shows that the
    // first one stays. The suggestions show that upper and lower case count, as "wild" is not
    // "Wild".
    const Case cases[] = {
        {R"({"type": "Party", "name": "A", "loudnes": 3, "motto": "kept"})",
         R"("Party" has no field "loudnes" (did you mean "loudness"?))"},
        {R"({"type": "Party", "name": "A", "mood": "wild", "motto": "kept"})",
         R"("Party", field "mood": there is no value "wild" (did you mean "Wild"?))"},
        {R"({"type": "Party", "name": "A", "previous": "AA", "motto": "kept"})",
         R"("Party", field "previous": there is no Party "AA" (did you mean "A"?))"},
        {R"([{"type": "Party", "name": "A", "entrance": "Arc", "motto": "kept"},
            {"template": "Arch", "components": {"Gate": {}}}])",
         R"("Party", field "entrance": there is no Gate "Arc" (did you mean "Arch"?))"},
        {R"([{"type": "Party", "name": "A", "motto": "kept"}, {"type": "Party", "name": "A"}])",
         R"(there is another Party "A")"},
        {R"([{"type": "Party", "name": "A", "motto": "kept"}, {"type": "Partie", "name": "B"}])",
         R"(there is no data object class "Partie" (did you mean "Party"?))"},
        {R"([{"type": "Party", "name": "A", "motto": "kept"}, {"template": "T"}, {"template": "T"}])",
         R"(there is another template "T")"},
        {R"([{"type": "Party", "name": "A", "motto": "kept"}, {"template": "T", "copyOf": "T"}])",
         R"("T", "copyOf": the template "T" contains itself)"},
        {R"([{"type": "Party", "name": "A", "motto": "kept", "copyOf": "A"}])",
         R"("A": there is no other Party "A" to copy)"},
        {R"([{"type": "Party", "name": "A", "motto": "kept"},
            {"template": "T", "components": {"CountsHooks": {"other": "./Nobody"}}}])",
         R"("CountsHooks", field "other": there is no object at "./Nobody")"},
        {R"([{"type": "Party", "name": "A", "motto": "kept"},
            {"bind": "A", "type": "Party", "fields": ["Partie.rival"]}])",
         R"("A": there is no class "Partie")"},
    };
    for (const Case& each : cases) {
        mistakes.clear();
        // A world for each case, because all of them make a Party "A" and the second case would
        // otherwise find one there already. Load and Data go by the current world and so work on
        // this one.
        World fresh;
        Load(each.text);
        // Asserts rather than expects, since the next line reads the first entry and needs it to
        // be there.
        ASSERT_EQ(mistakes.size(), 1u) << each.text << "\n" << testing::PrintToString(mistakes);
        EXPECT_EQ(mistakes[0], std::string("Content/Test.json: ") + each.mistake);
        EXPECT_EQ(Data<Party>("A").motto, "kept");
    }
}

}  // namespace
