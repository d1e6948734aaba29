/*
 * Checks navigation between views made of slices: which calls a slice gets and in what order, what
 * going back restores, how requests queue up, and where slices stand. The fixture loads its
 * slices, transitions and layers as JSON text, and each test adds the views it needs. Every slice
 * writes its calls into one shared string, which the fixture clears at the start and a test takes
 * out piece by piece. Tests then compare that string, the list of active slices or the current
 * view.
 */
#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Ui/RectTransform.h"
#include "Foundation/Logging/LogChannels.h"
#include "Tests/TestWorld.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {
namespace {

std::string story;  // what slices were told, each call as a word

/// A slice that tells what happens to it: "Top.Prepare".
class ToldSlice final : public Slice {
public:
    void Initialize() override { Tell("Initialize"); }
    void PrepareShow() override {
        // Told before the throw, so a failing slice still leaves its word in the story.
        Tell("Prepare");
        if (SliceName() == "Broken")
            throw std::runtime_error("no content");
    }
    void Show() override { Tell("Show"); }
    void UpdateContext() override { Tell("Update"); }
    void ViewFullyShown() override { Tell("Full"); }
    void PrepareHide() override { Tell("Leave"); }
    void Hide() override { Tell("Hide"); }
    void Cleanup() override { Tell("End"); }

private:
    void Tell(const char* what) { story += (story.empty() ? "" : " ") + SliceName() + "." + what; }
};
// The JSON below names this type as a component by its string, so it needs a description like the
// engine's own types.
void Describe(Engine::TypeBuilder<ToldSlice>& type) { type.Base<Slice>(); }
const Engine::Described<ToldSlice> toldSliceDescription;

/// Views of slices with one letter each; small letters are cached. "Slow" ones grow for half a second.
struct NavigationTest : testing::Test {
    // Must be declared before navigation: members are built in this order, and the constructor
    // asks UIManager for its instance when the world already stands.
    TestWorld world;
    NavigationManager& navigation;

    NavigationTest() : navigation(UIManager::Instance()->NavigationManager()) {
        story.clear();
        // Opens a JSON array that the loop below extends, each entry starting with a comma; the
        // closing bracket is added only when it is loaded.
        std::string content = R"([{"type": "InstantTransitionConfig", "name": "Instant"},
            {"type": "ScaleTransitionConfig", "name": "Slow", "_time": 0.5},
            {"type": "ScaleTransitionConfig", "name": "Late", "_time": 0.1, "_offset": 0.2})";
        // Each name becomes a template with a camera, a canvas drawn by that camera and a panel
        // for the transition to animate. Only "cached" gets another cache type.
        for (const std::string name : {"A", "B", "C", "D", "Top", "cached", "Broken"})
            content +=
                R"(, {"template": ")" + name + R"(", "components": {"ToldSlice": {"_sliceName": ")" + name +
                R"(", "_cacheType": ")" + (name == "cached" ? "Cached" : "Uncached") +
                R"(", "_cameraList": ["./Eye"], "_animationTargets": "."}, "AnimationTargets": {"_backgroundPanel": "./Panel",
                       "_defaultPanel": "./Panel", "_allTargets": ["./Panel"]}}, "children": [
                       {"name": "Eye", "components": {"Camera": {"layers": ["UI"]}}},
                       {"name": "Canvas", "components": {"RectTransform": {}, "Canvas": {"camera": "../Eye"}}},
                       {"name": "Panel", "components": {"RectTransform": {}}}]})";
        // Loaded before the slices, whose cameras refer to the layer "UI" by name.
        Engine::ContentStore::Current().Load(
            R"({"type": "LayerTable", "name": "Layers", "layers": [{"name": "Default"}, {"name": "UI"}]})",
            "Layers.json");
        Engine::ContentStore::Current().Load(content + "]", "Slices.json");
    }

    Engine::Ref<ViewConfig> View(const std::string& name, const std::vector<std::string>& slices,
                                 bool hidesPrevious = true, const std::string& transition = "Instant") {
        // Builds the view as JSON and uses one transition for both showing and hiding. The name
        // also serves as the file name and as the key to find the view again, so each view of a
        // test needs its own.
        std::string list;
        for (const std::string& slice : slices)
            list += (list.empty() ? "" : ", ") + ("{\"_slice\": \"" + slice + "\"}");
        Engine::ContentStore::Current().Load(
            R"({"type": "ViewConfig", "name": ")" + name + R"(", "_hidePrevious": )" +
                (hidesPrevious ? "true" : "false") + R"(, "_showTransitionConfig": ")" + transition +
                R"(", "_hideTransitionConfig": ")" + transition + R"(", "_sliceConfigList": [)" + list + "]}",
            name + ".json");
        return world.FindData<ViewConfig>(name);
    }
    // Empties the story as it is read, so each expectation sees only the calls since the one
    // before.
    std::string Told() { return std::exchange(story, {}); }
    // Lists the slices in the manager's order, with a space after each name, also after the last.
    std::string Active() {
        std::vector<Engine::Ref<Slice>> all;
        navigation.SliceManager().AddAllActiveSlices(all);
        std::string names;
        for (const auto& slice : all)
            names += slice->SliceName() + " ";
        return names;
    }
};

TEST_F(NavigationTest, ASliceOfBothViewsStaysAndHearsOfTheNewOne) {
    const auto home = View("Home", {"A", "Top"}), shop = View("Shop", {"B", "Top"});
    navigation.NavigateTo(home);
    // Full comes to all slices together once the last one is up. Top is that last one, and its
    // transition is instant, so its Full is told before its Show.
    EXPECT_EQ(Told(), "A.Initialize A.Prepare A.Show Top.Initialize Top.Prepare A.Full Top.Full Top.Show");
    navigation.NavigateTo(shop);
    // The new slice is shown before the old one leaves. Top belongs to both views and gets neither
    // Initialize nor Show again, only Update and Full.
    EXPECT_EQ(Told(), "B.Initialize B.Prepare B.Show Top.Update A.Leave A.Hide A.End B.Full Top.Full");
    EXPECT_EQ(Active(), "B Top ");

    navigation.GoBack();
    // A was not cached and got its End, so it starts again from Initialize.
    EXPECT_EQ(Told(), "A.Initialize A.Prepare A.Show Top.Update B.Leave B.Hide B.End A.Full Top.Full");
    EXPECT_EQ(navigation.CurrentView(), home);
    EXPECT_TRUE(navigation.CanNavigate());
}

TEST_F(NavigationTest, GoingBackRestoresAllDownToTheViewThatHidTheRest) {
    const auto home = View("Home", {"A"}), shop = View("Shop", {"B", "Top"});
    const auto first = View("First", {"C", "Top"}, false), second = View("Second", {"D"}, false);
    for (const auto& view : {home, shop, first, second})
        navigation.NavigateTo(view);
    // Shop hid A, while the two views above it hide nothing and pile up. Top is in both Shop and
    // First but is listed once, in the place that First gives it, after C.
    EXPECT_EQ(Active(), "B C Top D ");
    Engine::Ref<ViewConfig> started, done;
    const auto starts =
        navigation.OnNavigationStarted.Subscribe({&*home, [&](Engine::Ref<ViewConfig> view) { started = view; }});
    const auto ends =
        navigation.OnNavigationDone.Subscribe({&*home, [&](Engine::Ref<ViewConfig> view) { done = view; }});
    navigation.GoBack();
    // Only D has to go, yet the way back starts at Shop, the nearest view that hid what came
    // before, and opens the views above it in turn up to First.
    EXPECT_EQ(started, shop);
    EXPECT_EQ(done, first);
    EXPECT_EQ(Active(), "B C Top ");
    navigation.GoBack();
    navigation.GoBack();
    EXPECT_EQ(Active(), "A ");
    // Home is the last view left, so there is nothing to go back to.
    navigation.GoBack();  // refused
    EXPECT_EQ(navigation.CurrentView(), home);
    EXPECT_EQ(navigation.GetLastVisitedScreens(0).size(), 1u);
}

TEST_F(NavigationTest, QueuedViewsOpenOneAFrameAndOnlyWhenTheLastOneStands) {
    const auto home = View("Home", {"A"}), slow = View("Slow", {"B"}, true, "Slow"), last = View("Last", {"C"});
    navigation.NavigateTo(home);
    // Begins a new frame, so the requests below are the first ones made in it.
    world.Step(0.01f);
    slow->NavigateToHere();
    last->NavigateToHere();             // dropped: another one asked in this frame
    last->NavigateToHere(false, true);  // waits
    // A request only takes effect in the next frame, so the view is unchanged until the step.
    EXPECT_EQ(navigation.CurrentView(), home);
    world.Step(0.01f);
    EXPECT_EQ(navigation.CurrentView(), slow);
    EXPECT_FALSE(navigation.CanNavigate());
    navigation.NavigateTo(home);  // refused
    // The transition takes 0.5 seconds: after 0.4 it still holds the queue back, and after 0.6 the
    // waiting view has opened.
    world.Run(0.4f);
    EXPECT_EQ(navigation.CurrentView(), slow);
    world.Run(0.2f);
    EXPECT_EQ(navigation.CurrentView(), last);
    EXPECT_FALSE(navigation.HasNavigationQueued());
    navigation.NavigateWhenReady(slow);
    navigation.NavigateWhenReady(home);
    // Long enough for both queued views in turn: half a second for the slow one, then the instant
    // one.
    world.Run(0.7f);
    EXPECT_EQ(navigation.CurrentView(), home);
    slow->NavigateToHere();
    navigation.NavigateWhenReady(last);  // after the one that was asked for before
    world.Run(0.7f);
    EXPECT_EQ(navigation.CurrentView(), last);
}

TEST_F(NavigationTest, TransitionsThatWaitOrHaveNothingToMoveEndNevertheless) {
    const auto home = View("Home", {"A"}), late = View("Late", {"B", "Top"}, true, "Late");
    navigation.NavigateTo(home);
    navigation.NavigateTo(late);
    // The transition waits 0.2 seconds before its 0.1 seconds of movement. At 0.15 the old slice
    // is still the only one; at 0.45 everything is over.
    world.Run(0.15f);
    EXPECT_EQ(Active(), "A ");
    world.Run(0.3f);
    EXPECT_EQ(Active(), "B Top ");
    EXPECT_TRUE(navigation.CanNavigate());
    navigation.GoBack();
    world.Run(0.5f);
    EXPECT_EQ(Active(), "A ");
    EXPECT_TRUE(navigation.CanNavigate());
}

TEST_F(NavigationTest, ASliceThatFailsLocksNothing) {
    const auto broken = View("Broken view", {"Broken", "A"});
    navigation.NavigateTo(broken);
    // The exception stops neither the slice beside it nor the end of the navigation, which would
    // otherwise refuse every later request.
    EXPECT_EQ(Active(), "Broken A ");
    EXPECT_TRUE(navigation.CanNavigate());
    // The exception ends up among the world's errors, where this line declares it expected.
    world.errors.Expect("no content");
}

TEST_F(NavigationTest, CachedSlicesComeBackAsTheyWere) {
    const auto home = View("Home", {"cached"}), shop = View("Shop", {"B"});
    navigation.NavigateTo(home);
    navigation.NavigateTo(shop);
    Told();
    navigation.GoBack();
    // A cached slice gets no Initialize on its return, whereas B, which is not cached, is ended.
    EXPECT_EQ(Told(), "cached.Prepare cached.Show B.Leave B.Hide B.End cached.Full");
    // The search takes part of a name and ignores case.
    const auto slice = navigation.SliceManager().GetActiveSliceIfContains("CACH");
    EXPECT_EQ(slice->Identifier(), 0);
    EXPECT_TRUE(slice->Object().IsActiveInTree());
}

TEST_F(NavigationTest, SlicesStandFarApartAndAreDrawnInTheirOrder) {
    navigation.NavigateTo(View("Home", {"A", "B", "C"}));
    auto& slices = navigation.SliceManager();
    const auto at = [&](const char* name) {
        const auto slice = slices.GetActiveSlice(name);
        return std::pair(slice->GetTransform().LocalPosition().x,
                         slice->Object().Find<Engine::Camera>(Engine::Scope::WholeTree)->Depth());
    };
    // Place and depth follow from the position in the order: 5000 units and one step of depth for
    // each slice, starting at 0 and 10. C is third, so 2 * 5000 = 10000 and 10 + 2 = 12.
    EXPECT_EQ(at("A"), std::pair(0.0f, 10.0f));
    EXPECT_EQ(at("C"), std::pair(10000.0f, 12.0f));
    slices.PutBehindOf(slices.GetActiveSlice("C"), slices.GetActiveSlice("A"));
    EXPECT_EQ(Active(), "C A B ");
    slices.PutInFrontOf(slices.GetActiveSlice("C"), slices.GetActiveSlice("B"));
    EXPECT_EQ(Active(), "A B C ");
    // Moving a slice renumbers it too: B, now first, takes over the place and depth that A had
    // above.
    slices.SendToBack(slices.GetActiveSlice("B"));
    EXPECT_EQ(at("B"), std::pair(0.0f, 10.0f));
}

struct Kind final : StateInfo {
    int number = 0;
};
TEST_F(NavigationTest, AContextHoldsOneStateOfEachKind) {
    const auto home = View("Home", {"A"});
    NavigationContext context(home);
    EXPECT_EQ(context.TryGet<Kind>(), nullptr);
    EXPECT_THROW(context.Get<Kind>(), Engine::MissingKeyException);
    // Held as the base type on purpose: the context must file the state under its real type, so it
    // is found as Kind and not as StateInfo.
    const std::shared_ptr<StateInfo> state = std::make_shared<Kind>();
    context.Set(state);
    EXPECT_EQ(context.Get<Kind>(), state);
    EXPECT_EQ(context.TryGet<StateInfo>(), nullptr);
}

}  // namespace
}  // namespace QARVO::Dunrail
