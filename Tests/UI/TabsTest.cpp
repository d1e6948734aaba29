/*
 * Checks which tab of a view is open after navigating to it, going back to it or pressing a button
 * that leads to it. The fixture builds its views from JSON text and opens the home view, so that
 * there is something to go back to. Tests then navigate and read the open panels as a string of
 * digits.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Content/ContentStore.h"
#include "Tests/TestWorld.h"
#include "UI/Controls/Buttons.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/TabbedSlice.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {
namespace {

/// A home view, and one with four tabs that opens on its third.
struct Tabs : testing::Test {
    // Stands first because members are built in this order, and the next one already asks for
    // UIManager::Instance().
    TestWorld world;
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    Engine::Ref<ViewConfig> home, tabbed;

    Tabs() {
        std::string toggles, panels, names;
        for (const char* number : {"0", "1", "2", "3"}) {
            // Must be taken before toggles grows: it is empty only in the first round, and all
            // three lists share it.
            const std::string comma = toggles.empty() ? "" : ", ";
            toggles +=
                comma + R"({"name": "Tab)" + number +
                R"(", "components": {"Animator": {}, "ToggleButton": {"_initializeOnAwake": false, "_animator": "."}}})";
            panels += comma + R"({"name": "Panel)" + number + R"(", "components": {"TabbedPanel": {}}})";
            names += comma + "\"/Panel" + number + "\"";
        }
        // The names fill _tabPanels, the toggles become children of Bar, and the panels stand
        // beside Bar, where paths such as "/Panel2" lead. _tabIndex counts from 0, so 2 is the
        // third tab.
        Engine::ContentStore::Current().Load(
            R"([{"type": "InstantTransitionConfig", "name": "Instant"},
               {"template": "Plain", "components": {"Slice": {"_sliceName": "Plain"}}},
               {"template": "Tabbed", "components": {"TabbedSlice": {"_sliceName": "Tabbed", "_radioGroup": "/Bar",
                    "_tabPanels": [)" +
                names + R"(], "_forceSingleActiveTabOnAwake": true}},
                "children": [{"name": "Bar", "components": {"RadioGroup": {}}, "children": [)" +
                toggles + "]}, " + panels +
                R"(]},
               {"type": "TabbedNavigationContext", "name": "OnTheThird", "_tabIndex": 2},
               {"type": "ViewConfig", "name": "Home", "_sliceConfigList": [{"_slice": "Plain"}],
                "_showTransitionConfig": "Instant", "_hideTransitionConfig": "Instant"},
               {"type": "ViewConfig", "name": "Tabbed", "_sliceConfigList": [{"_slice": "Tabbed"}],
                "_showTransitionConfig": "Instant", "_hideTransitionConfig": "Instant", "_defaultContexts": ["OnTheThird"]}])",
            "Tabs.json");
        home = world.FindData<ViewConfig>("Home");
        tabbed = world.FindData<ViewConfig>("Tabbed");
        Open(home, false);
    }
    void Open(const Engine::Ref<ViewConfig>& view, bool applyDefaults) {
        world.Step(0.01f);
        view->NavigateToHere(applyDefaults);
        world.Step(0.01f);
    }
    /// The panels that are open, by number.
    std::string OpenPanels() const {
        // Two open panels would give two digits, such as "02", so comparing with one digit also
        // proves that the others are closed. This needs names that end in a single digit.
        std::string open;
        for (const auto& panel : Slice()->Object().FindAll<TabbedPanel>(Engine::Scope::ActiveTree))
            open += panel->Name().back();
        return open;
    }
    Engine::Ref<Dunrail::Slice> Slice() const { return navigation.SliceManager().GetActiveSlice("Tabbed"); }
    // Counts only active toggles, so the index fits the tab's number only while all four are
    // active.
    void Choose(int tab) const { Slice()->Object().FindAll<ToggleButton>(Engine::Scope::ActiveTree)[tab]->Clicked(); }
};

TEST_F(Tabs, OpenWhereTheyWereAskedForAndComeBackWhereTheyWereLeft) {
    Open(tabbed, true);
    EXPECT_EQ(OpenPanels(), "2");
    Choose(3);
    EXPECT_EQ(OpenPanels(), "3");
    // Going back brings the tab chosen last. The second GoBack ends that visit, so opening the
    // view anew without its default contexts starts at 0, neither at the 3 of before nor at the 2
    // of OnTheThird.
    Open(home, false);
    navigation.GoBack();
    EXPECT_EQ(OpenPanels(), "3");
    navigation.GoBack();
    Open(tabbed, false);
    EXPECT_EQ(OpenPanels(), "0");
    EXPECT_EQ(Slice()->NavigationContext()->Get<TabbedSliceStateInfo>()->SelectedIndex, 0);
}

TEST_F(Tabs, AButtonOpensOneOfThemWhateverTheViewPrefers) {
    // The default context of the target view asks for 2; the 1 of the button must win.
    auto& button = world.Spawn<TabbedNavigation>("Button", {{"_navigationTarget", tabbed}, {"_targetTab", 1}});
    world.Step(0.01f);
    button.ExecuteNavigation();
    world.Step(0.01f);
    EXPECT_EQ(OpenPanels(), "1");
}

}  // namespace
}  // namespace QARVO::Dunrail
