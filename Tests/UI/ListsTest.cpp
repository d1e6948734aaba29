/*
 * Checks long lists that build rows just for what is in view, and the controls that work on top of
 * them. ListTest puts together a scroll view of 500 with a recycling list, and Rows is its
 * provider: the list asks it for count, parent and template, and has it fill in each row. Tests
 * change the provider's data, notify the list, step the world and read slots and rows. As rows are
 * 100 high, positions can be worked out from the item's index. Snapping, grid, selector and pinned
 * row all reuse this fixture.
 */
#include "Components/Pools/PoolManager.h"
#include "Engine/Input/Input.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/ScrollView.h"
#include "Tests/OnScreen.h"
#include "UI/Lists/ScrollListFrozenElement.h"
#include "UI/Lists/ScrollListSnapping.h"
#include "UI/Lists/ScrollingGridController.h"
#include "UI/Lists/ScrollingSelector.h"
#include "UI/Lists/UIElementSpawner.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

namespace QARVO::Dunrail {
namespace {

using namespace Engine;

// Remembers which item it shows and how often its hooks ran, so that a test can tell a reused row
// from a new one.
struct Row final : UIRecycleScrollingElement {
    int item = -1;
    int initialized = 0;
    int cleanedUp = 0;
    void InitializeElement() override { ++initialized; }
    void CleanupElement() override { ++cleanedUp; }
};
void Describe(TypeBuilder<Row>& type) { type.Base<UIRecycleScrollingElement>(); }
const Described<Row> row;

/// Owns a list of rows 100 high, in a view of 500.
struct Rows final : Component, IRecycleScrollingProvider {
    int count = 0;
    Ref<Transform> content;
    Ref<UIRecycleScrollingElement> original;
    // Grows with every row filled in and is not reset, so tests compare it before and after.
    int built = 0;

    int GetNumberOfChildren(UIRecycleScrolling&) override { return count; }
    Transform* GetElementParent(UIRecycleScrolling&, int) override { return content.Get(); }
    Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling&, int) override { return original; }
    void BuildElement(UIRecycleScrollingElement& element, int index) override {
        static_cast<Row&>(element).item = index;
        ++built;
    }
};
void Describe(TypeBuilder<Rows>& type) { type.Base<Component>(); }
const Described<Rows> rows;

struct ListTest : OnScreen {
    Ref<ScrollView> view;
    Ref<RectTransform> content;
    Ref<UIRecycleScrolling> list;
    Ref<Rows> owner;

    ListTest() {
        auto& area = Add<HitArea>({600.0f, 500.0f});
        // Off while parts are added and fields filled, so that no hook sees a half-made list. The
        // provider is set once all is active.
        area.Object().SetActive(false);
        content = PlaceOf(Add<LayoutGroup>(area.GetTransform(), {600.0f, 0.0f}));
        // Anchors and pivot at the top middle make the anchored y the distance scrolled down from
        // the top.
        content->SetAnchorMin({0.5f, 1.0f});
        content->SetAnchorMax({0.5f, 1.0f});
        content->SetPivot({0.5f, 1.0f});
        TestWorld::Fill(*content->Object().Find<LayoutGroup>(), {{"kind", 1}});
        TestWorld::Fill(content->Object().AddComponent<FitToContent>(), {{"width", false}});
        view = area.Object().AddComponent<ScrollView>();
        TestWorld::Fill(*view, {{"content", content}});
        list = area.Object().AddComponent<UIRecycleScrolling>();
        TestWorld::Fill(*list, {{"_safeZoneArea", Ref(PlaceOf(area))},
                                {"_scrollingSlotTemplate", Ref(Original<UIRecycleScrollingSlot>("Slot"))}});
        owner = area.Object().AddComponent<Rows>();
        owner->content = content->GetTransform();
        owner->original = Original<Row>("Row");
        area.Object().SetActive(true);
        list->SetProvider(*owner);
    }

    template <class T>
    T& Original(const char* name) {
        SceneObject& object = world.CreateTemplate(name);
        object.AddComponent<RectTransform>();
        auto& layout = object.AddComponent<LayoutElement>();
        layout.SetValues({.preferredHeight = 100.0f, .flexibleWidth = 1.0f});
        T& made = object.AddComponent<T>();
        TestWorld::Fill(made, {{"_layoutElement", Ref(layout)}});
        return made;
    }
    void Show(int count) {
        owner->count = count;
        // The list learns of the new count by this call; the steps after it give layout and rows
        // time to settle.
        list->NotifyNewData(true);
        world.Step(0.01f);
        world.Step(0.01f);
    }
    /// The items of all rows that there are, in order.
    std::vector<int> Items() const {
        // A slot exists for each item, but most hold no row, and a removed one is null; both are
        // left out.
        std::vector<int> items;
        for (const auto& slot : list->RecycleScrollingSlots())
            if (slot && slot->IsFilled())
                items.push_back(static_cast<Row&>(*slot->Element).item);
        return items;
    }
    Ref<UIRecycleScrollingSlot> Slot(std::size_t index) const { return list->RecycleScrollingSlots().at(index); }
};

TEST_F(ListTest, OnlyRowsThatCanBeSeenExist) {
    world.Part<Input>().SetHasKeyboard(false);  // arrows would look for the next ones
    Show(1000);
    // The content has its full height, 1000 times 100, though just five rows fill the view of 500.
    EXPECT_EQ(content->Size().y, 100'000.0f);
    EXPECT_EQ(Slot(7)->Name(), "RecycleSlot - Item 7");
    EXPECT_EQ(Items(), (std::vector{0, 1, 2, 3, 4}));
    const auto first = Slot(0)->Element;
    EXPECT_EQ(first->GetTransform().Rectangle()->Size(), (Vec2{600.0f, 100.0f}));

    // Items 0 and 1 end at 200, above the view that now begins at 230, so their rows are free for
    // items 5 and 6.
    content->SetAnchoredPosition({0.0f, 230.0f, 0.0f});
    world.Step(0.01f);
    EXPECT_EQ(Items(), (std::vector{2, 3, 4, 5, 6}));
    EXPECT_EQ(Slot(5)->Element, first);  // the same row again, or that of item 1
    // Reuse cleans a row up, but doesn't initialize it a second time.
    EXPECT_EQ(static_cast<Row&>(*first).initialized, 1);
    EXPECT_EQ(static_cast<Row&>(*first).cleanedUp, 1);

    const int built = owner->built;
    world.Run(0.1f);
    EXPECT_EQ(owner->built, built);  // nothing moves, nothing is done
}

TEST_F(ListTest, NewDataOfTheSameLengthKeepsItsSlots) {
    Show(3);
    const auto slot = Slot(1);
    const auto element = slot->Element;
    Show(3);
    EXPECT_EQ(Slot(1)->Element, element);
    // Another template means that the rows no longer fit: they are exchanged, while their slots
    // stay.
    owner->original = Original<Row>("OtherRow");
    Show(3);
    EXPECT_EQ(Slot(1), slot);
    EXPECT_NE(Slot(1)->Element, element);

    // Indices outside the list are ignored. Removing slot 0 leaves a gap, so the others keep their
    // indices and the size stays 3.
    list->RemoveSpecificSlot(-1);
    list->RemoveSpecificSlot(3);
    list->RemoveSpecificSlot(0);
    EXPECT_EQ(list->RecycleScrollingSlots().size(), 3u);
    EXPECT_FALSE(Slot(0));
    EXPECT_EQ(Items(), (std::vector{1, 2}));

    owner->count = 5;
    list->NotifyNewData(false);
    world.Run(0.1f);
    EXPECT_EQ(Items(), std::vector<int>());  // until somebody scrolls
    // Without a parent to put it in, no slot is made.
    owner->content = {};
    owner->count = 1;
    list->NotifyNewData(true);
    EXPECT_FALSE(Slot(0));
}

TEST_F(ListTest, ALostRowIsMadeAgainAndAListThatGoesTakesItsOwn) {
    Show(3);
    // The row is destroyed behind the list's back; the next update has to notice the empty
    // reference and build item 1 again.
    Destroy(Slot(1)->Element->Object());
    list->UpdateRecycleScrolling();
    EXPECT_EQ(Items(), (std::vector{0, 1, 2}));

    // Both references are taken now, since the list can't be asked for them once it is gone.
    const auto slot = Slot(1);
    const auto element = slot->Element;
    Destroy(list);
    world.Step(0.01f);
    EXPECT_FALSE(element);
    ASSERT_TRUE(slot);  // back in the pool of all lists, and empty
    EXPECT_EQ(slot->GetTransform().ChildCount(), 0);
}

TEST_F(ListTest, RowsKeepTheirSizeWhileTheirScreenPopsUp) {
    // The rows are made while the view has a hundredth of its size. One that kept its world scale
    // would get a local scale of 100 and be far too large once the view has grown.
    PlaceOf(*view).GetTransform().SetLocalScale(One * 0.01f);
    Show(3);
    PlaceOf(*view).GetTransform().SetLocalScale(One);
    const Transform& place = Slot(1)->Element->GetTransform();
    EXPECT_EQ(place.LocalScale(), One);
    EXPECT_EQ(place.Rectangle()->Size(), (Vec2{600.0f, 100.0f}));
    EXPECT_EQ(Slot(1)->GetTransform().LocalScale(), One);
}

TEST_F(ListTest, SnappingBringsAnElementToTheMiddle) {
    Show(20);
    auto& snapping = view->Object().AddComponent<ScrollListSnapping>();
    TestWorld::Fill(snapping, {{"_scrollListContents", content}, {"_scrollRect", view}, {"_minScrollTime", 0.5f}});
    const auto place = [&](std::size_t item) -> RectTransform& { return PlaceOf(*Slot(item)); };
    // With no time to take, it jumps at once and returns false, as no movement is left to wait
    // for.
    EXPECT_FALSE(snapping.ScrollToElement(place(9), 0.0f));
    // Item 9 reaches from 900 to 1000. Its middle at 950, less half the view, gives 700.
    EXPECT_NEAR(content->AnchoredPosition().y, 950.0f - 250.0f, 0.1f);
    EXPECT_FALSE(snapping.ScrollToElement(place(0), 0.0f));
    // The middle of item 0 would need 50 - 250 = -200, so the list stops at its upper end.
    EXPECT_NEAR(content->AnchoredPosition().y, 0.0f, 0.1f);
    EXPECT_EQ(snapping.GetScrollTime(0.25f, 0.5f), 1.0f);
    EXPECT_EQ(snapping.GetScrollTime(0.0f, 0.9f), 1.5f);
    EXPECT_TRUE(snapping.ScrollToElement(place(9)));
    // Longer than the 1.5 seconds that even the long way above takes, so the movement has ended.
    world.Run(1.6f);
    EXPECT_NEAR(content->AnchoredPosition().y, 700.0f, 0.1f);
    // Two rows are 200 high and fit into the view of 500.
    Show(2);
    EXPECT_FALSE(snapping.ScrollToElement(place(1)));  // nothing to scroll
    EXPECT_EQ(view->NormalizedPosition().y, 1.0f);
}

TEST_F(ListTest, AGridIsFilledUpWithEmptyCells) {
    const struct {
        // For 7 items with five to a row, the second row is filled up to 10 cells and the least of
        // three rows makes it 15. With no least numbers, the 7 stay 7.
        int count, most, least, rows, cells;
    } cases[] = {{7, 5, 5, 3, 15}, {7, 5, 0, 0, 7}, {10, 5, 5, 0, 15}, {3, 0, 0, 0, 3}};
    for (const auto& each : cases) {
        auto& grid = view->Object().AddComponent<ScrollingGridController>();
        TestWorld::Fill(grid, {{"_recycleScrolling", list},
                               {"_elementsRoot", owner->content},
                               {"_emptyCellTemplate", Ref<UIRecycleScrollingElement>(Original<Row>("Empty"))},
                               {"_maxCellsPerRow", each.most},
                               {"_minCellsPerRow", each.least},
                               {"_minRows", each.rows}});
        int built = 0;
        grid.Setup(each.count, owner->original, [&](UIRecycleScrollingElement&, int index) {
            // The callback is for real items; empty cells must not reach it.
            EXPECT_LT(index, each.count);
            ++built;
        });
        world.Step(0.01f);
        EXPECT_EQ(list->RecycleScrollingSlots().size(), static_cast<std::size_t>(each.cells)) << each.count;
        EXPECT_GT(built, 0);
        grid.ScrollToSlot(-1);
        // The list outlives the grid, so it gives up its cells before the next case sets it up
        // again.
        list->CleanupElements(true);
        Destroy(grid);
    }
}

TEST_F(ListTest, ASelectorRestsWithAnEntryInItsFrame) {
    const auto entry = Ref<UIRecycleScrollingElement>(Original<ScrollingSelectorElement>("Entry"));
    entry->Object().AddComponent<HitArea>();
    auto& frame = Add<LayoutElement>({600.0f, 100.0f});
    // The view is just one entry high, so the scrolled distance is the index of the resting entry
    // times 100.
    PlaceOf(*view).SetSizeDelta({600.0f, 100.0f});
    view->Object().SetActive(false);
    auto& selector = view->Object().AddComponent<ScrollingSelector>();
    TestWorld::Fill(selector, {{"_scrollRect", view},
                               {"_recycleScrolling", list},
                               {"_elementsRoot", owner->content},
                               {"_entryTemplate", entry},
                               {"_selectedElementFrame", Ref(PlaceOf(frame))}});
    TestWorld::Fill(*list, {{"_ignoreSafeZone", true}});
    view->Object().SetActive(true);
    const auto ready = selector.Setup(10, {}, 4);
    world.Run(0.3f);
    ASSERT_TRUE(ready.IsDone());
    // Setup was asked to start at entry 4, which lies at 4 times 100.
    EXPECT_NEAR(content->AnchoredPosition().y, 400.0f, 0.1f);

    Finger(TouchPhase::Began, {});
    // The finger goes up by 130 and then rests there, so that it lets go without a swing. From 400
    // that is about 530, and entry 5 at 500 is the nearest.
    for (const float way : {30.0f, 70.0f, 130.0f, 130.0f, 130.0f, 130.0f, 130.0f, 130.0f, 130.0f, 130.0f, 130.0f})
        Finger(TouchPhase::Moved, {0.0f, way});
    Finger(TouchPhase::Ended, {0.0f, 130.0f});
    world.Run(3.0f);
    EXPECT_EQ(selector.SelectedElementIndex(), 5);
    EXPECT_NEAR(content->AnchoredPosition().y, 500.0f, 0.1f);
    selector.SelectNext();
    world.Run(0.3f);
    EXPECT_NEAR(content->AnchoredPosition().y, 600.0f, 0.1f);
    // Tapping the entry that is already in the frame keeps it selected.
    Tap({0.0f, 0.0f});
    EXPECT_EQ(selector.SelectedElementIndex(), 6);
}

TEST_F(ListTest, APinnedRowStandsInForOneThatIsScrolledAway) {
    Show(20);
    auto& pinned = Add<LayoutElement>({600.0f, 100.0f});
    auto& freezer = view->Object().AddComponent<ScrollListFrozenElement>();
    TestWorld::Fill(freezer, {{"_scrollRect", view}, {"_frozenElement", Ref(pinned.Object())}});
    const struct {
        // Row 8 lies from 800 to 900: below the view when nothing is scrolled, inside it at 600,
        // above it at 1500. Mode 0 pins it on either side, mode 1 while it is below, mode 2 while
        // it is above.
        int mode;
        float scrolled;
        bool isPinned;
    } cases[] = {{0, 0, true},     {0, 600, false}, {0, 1500, true}, {1, 0, true},
                 {1, 1500, false}, {2, 0, false},   {2, 1500, true}};
    for (const auto& each : cases) {
        TestWorld::Fill(freezer, {{"_mode", each.mode}});
        freezer.Initialize(PlaceOf(*Slot(8)));
        // One off the target first, so that the position changes even if the list already stands
        // there, as in the first case.
        content->SetAnchoredPosition({0.0f, each.scrolled + 1.0f, 0.0f});
        world.Step(0.01f);
        content->SetAnchoredPosition({0.0f, each.scrolled, 0.0f});
        world.Step(0.01f);
        EXPECT_EQ(pinned.Object().IsActive(), each.isPinned) << each.mode << " " << each.scrolled;
    }

    TestWorld::Fill(freezer, {{"_mode", 0}});
    content->SetAnchoredPosition({0.0f, 600.0f, 0.0f});
    world.Step(0.01f);
    EXPECT_FALSE(pinned.Object().IsActive());
    // The view now ends at 600 + 150 = 750, before row 8 begins, so the pinned one must appear
    // without any scrolling.
    PlaceOf(*view).SetSizeDelta({600.0f, 150.0f});  // another window
    world.Step(0.01f);
    EXPECT_TRUE(pinned.Object().IsActive());
}

}  // namespace
}  // namespace QARVO::Dunrail
