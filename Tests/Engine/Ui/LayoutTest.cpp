/*
 * Checks how layout groups place and size their children, how masks cut off what is drawn, and how
 * a scroll view moves its content. The layout tests build a group with children that state their
 * wishes, run the layout by LayoutAllNow or a step of the world, and compare sizes and positions
 * with sums done by hand. Scrolled adds a ready view on top of the same screen and is driven by
 * fingers and the wheel. Changes to sizes or wishes have to be followed by a layout or a step
 * before they can be read back.
 */
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectMask.h"
#include "Engine/Ui/ScrollView.h"
#include "Engine/Ui/TextLabel.h"
#include "Tests/KeepsPicture.h"
#include "Tests/OnScreen.h"

namespace Engine {
namespace {

using World = QARVO::Dunrail::TestWorld;

struct LayoutTest : OnScreen {
    LayoutGroup& Group(Vec2 size, World::Fields fields) {
        auto& group = Add<LayoutGroup>(size);
        World::Fill(group, fields);
        return group;
    }
    LayoutElement& Child(const Component& group, LayoutValues values) {
        auto& child = Add<LayoutElement>(group.GetTransform(), {});
        child.SetValues(values);
        return child;
    }
    // A flexible height below zero, the default here, gives a child no share of the room left
    // over.
    static LayoutValues High(float minimum, float preferred, float flexible = -1.0f) {
        return {.minHeight = minimum, .preferredHeight = preferred, .flexibleHeight = flexible};
    }
};

TEST_F(LayoutTest, AColumnSharesItsHeightByWhatEachWants) {
    LayoutGroup& column = Group({100.0f, 300.0f}, {{"kind", 1}, {"spacing", Vec2{10.0f, 10.0f}}});
    const auto &a = Child(column, High(50, 100)), &b = Child(column, High(50, 300, 1));
    const struct {
        float height, a, b;
    } cases[] = {{300, 81.7f, 208.3f}, {500, 100, 390}, {100, 50, 50}};
    for (const auto& each : cases) {
        PlaceOf(column).SetSize(Axis::Vertical, each.height);
        LayoutAllNow();
        EXPECT_NEAR(PlaceOf(a).Size().y, each.a, 0.1f) << each.height;
        EXPECT_NEAR(PlaceOf(b).Size().y, each.b, 0.1f) << each.height;
    }
    // Now the column takes the height it prefers, 100 + 10 + 300, which leaves nothing over for b
    // to grow into.
    column.Object().AddComponent<FitToContent>();
    LayoutAllNow();
    EXPECT_EQ(PlaceOf(column).Size().y, 410.0f);
    EXPECT_EQ(PlaceOf(b).Size().y, 300.0f);
}

/// Wants more room when most of the frame is over, as lists do that have just made their rows.
struct GrowsLate final : Component {
    void OnLateUpdate() override { Object().Find<LayoutElement>()->SetValues(LayoutTest::High(300, 300)); }
};
void Describe(TypeBuilder<GrowsLate>& type) { type.Base<Component>(); }
const Described<GrowsLate> growsLate;

TEST_F(LayoutTest, IsDoneBeforeTheFrameIsDrawn) {
    const KeepsPicture graphics(world);
    // The group has no picture of its own, so the bounds of the canvas are those of the child's
    // image: 100 high before the late update, 300 if the layout ran again before drawing.
    auto& child = Child(Group({100.0f, 500.0f}, {{"kind", 1}}), High(100, 100));
    child.Object().AddComponent<Image>();
    child.Object().AddComponent<GrowsLate>();
    world.Step(0.01f);
    EXPECT_EQ(canvas->GetBounds().max.y - canvas->GetBounds().min.y, 300.0f);
}

TEST_F(LayoutTest, WhatIsHiddenIgnoredOrGoneLeavesNoGap) {
    LayoutGroup& column = Group({100.0f, 1000.0f}, {{"kind", 1}, {"align", Vec2{0.5f, 1.0f}}});
    std::vector<LayoutElement*> all;
    for (int i = 0; i < 5; ++i)
        all.push_back(&Child(column, High(100, 100)));
    // The column is 1000 high with its origin in the middle, so its top is at 500. With five
    // children of 100 the last has its middle at 400 + 50; each one that drops out brings it 100
    // nearer to the top.
    const auto last = [&] {
        world.Step(0.01f);
        return 500.0f - all[4]->GetTransform().LocalPosition().y;  // from the top to its middle
    };
    EXPECT_EQ(last(), 450.0f);
    all[0]->Object().SetActive(false);
    EXPECT_EQ(last(), 350.0f);
    // An ignored child stays in the column and active, but even its minimum height no longer
    // counts.
    all[1]->SetValues({.isIgnored = true, .minHeight = 100});
    EXPECT_EQ(last(), 250.0f);
    // The pointer in the list must not be used after this.
    Destroy(all[2]->Object());
    EXPECT_EQ(last(), 150.0f);
    all[3]->GetTransform().SetParent(&canvas->GetTransform(), false);
    EXPECT_EQ(last(), 50.0f);
    all[0]->Object().SetActive(true);
    EXPECT_EQ(last(), 150.0f);
}

TEST_F(LayoutTest, AGridBreaksIntoRowsAndGrowsWithThem) {
    LayoutGroup& grid = Group({330.0f, 0.0f}, {{"kind", 2},
                                               {"cellSize", Vec2{100.0f, 50.0f}},
                                               {"spacing", Vec2{10.0f, 10.0f}},
                                               {"padding", Vec4{5.0f, 5.0f, 5.0f, 5.0f}}});
    // Only the height is fitted, since the test sets the width itself to force the rows to break.
    World::Fill(grid.Object().AddComponent<FitToContent>(), {{"width", false}});
    std::vector<RectTransform*> cells;
    for (int i = 0; i < 7; ++i)
        cells.push_back(&PlaceOf(Child(grid, {})));
    // Padding leaves 320 of the 330, which is 3 * 100 + 2 * 10. Seven cells make three rows: 10 +
    // 3 * 50 + 2 * 10 = 180.
    LayoutAllNow();
    EXPECT_EQ(PlaceOf(grid).Size().y, 3 * 60.0f);  // three fit exactly side by side
    EXPECT_EQ(cells[3]->Size(), (Vec2{100.0f, 50.0f}));
    EXPECT_EQ(cells[3]->AnchoredPosition(), (Vec3{5.0f + 50.0f, -(5.0f + 60.0f + 25.0f), 0.0f}));
    // Now 310 are left, too few for three cells, so there are two in a row and four rows. The two
    // take up 210, and half of the remaining 100 moves them 50 to the right.
    PlaceOf(grid).SetSize(Axis::Horizontal, 320.0f);
    LayoutAllNow();
    EXPECT_EQ(PlaceOf(grid).Size().y, 4 * 60.0f);
    EXPECT_EQ(cells[6]->AnchoredPosition(), (Vec3{55.0f + 50.0f, -(5.0f + 180.0f + 25.0f), 0.0f}));  // in the middle
}

TEST_F(LayoutTest, AFlowIsAColumnUntilSeveralFitSideBySide) {
    LayoutGroup& flow = Group({100.0f, 0.0f}, {{"kind", 3}, {"spacing", Vec2{10.0f, 10.0f}}});
    World::Fill(flow.Object().AddComponent<FitToContent>(), {{"width", false}});
    const LayoutValues card{.preferredWidth = 100, .preferredHeight = 50};
    // Being flexible in width, the heading takes a row of its own across the whole flow, even
    // where a card would fit beside it.
    const auto& heading = Child(flow, {.preferredWidth = 100, .preferredHeight = 20, .flexibleWidth = 1});
    Child(flow, card);
    Child(flow, card);
    const auto& last = Child(flow, card);
    const struct {
        float width, height;
        Vec3 last;
    } cases[] = {{100, 200, {50, -175, 0}}, {330, 80, {270, -55, 0}}, {215, 140, {50, -115, 0}}};
    for (const auto& each : cases) {
        PlaceOf(flow).SetSize(Axis::Horizontal, each.width);
        LayoutAllNow();
        EXPECT_EQ(PlaceOf(flow).Size().y, each.height) << each.width;
        EXPECT_EQ(PlaceOf(heading).Size().x, each.width);
        EXPECT_EQ(PlaceOf(last).AnchoredPosition(), each.last) << each.width;
    }
}

TEST_F(LayoutTest, TextsAreAsHighAsTheirWidthMakesThem) {
    LayoutGroup& column = Group({420.0f, 0.0f}, {{"kind", 1}});
    World::Fill(column.Object().AddComponent<FitToContent>(), {{"width", false}});
    auto& label = Add<TextLabel>(column.GetTransform(), {});
    World::Fill(label, {{"wraps", true}, {"fontSize", 50.0f}});
    label.SetText("ab cdefg hi");
    LayoutAllNow();
    const float two = PlaceOf(column).Size().y;
    PlaceOf(column).SetSize(Axis::Horizontal, 300.0f);
    LayoutAllNow();
    // The text breaks into two lines at the first width and three at the second, so the height
    // grows by half.
    EXPECT_NEAR(PlaceOf(column).Size().y, two * 1.5f, 0.01f);
}

TEST_F(LayoutTest, ATextInARowStaysInOneLineAtAnySize) {
    auto& label = Add<TextLabel>(Group({1000.0f, 80.0f}, {}).GetTransform(), {});
    World::Fill(label, {{"wraps", true}});
    label.SetText("abcdefg");
    // The row gives the label the width it asked for. Uneven sizes bring out rounding, where a
    // width a hair too small would break the text into a second line.
    for (float size = 30.0f; size < 66.0f; size += 0.7f) {
        label.SetFontSize(size);
        LayoutAllNow();
        EXPECT_FALSE(label.IsCutOff()) << size;
    }
}

TEST_F(LayoutTest, AMaskShowsWhatLiesInside) {
    auto& mask = Add<RectMask>({200.0f, 100.0f});
    Add<Image>(mask.GetTransform(), {1000.0f, 1000.0f});
    EXPECT_EQ(Drawn(), (Rect{{-100.0f, -50.0f}, {100.0f, 50.0f}}));
    // The third number is the right side: 100 - 150 puts the right edge at -50, and the padding
    // moves along with the mask afterwards.
    mask.SetPadding({0.0f, 0.0f, 150.0f, 0.0f});
    EXPECT_EQ(Drawn(), (Rect{{-100.0f, -50.0f}, {-50.0f, 50.0f}}));
    PlaceOf(mask).SetAnchoredPosition({0.0f, 20.0f, 0.0f});
    EXPECT_EQ(Drawn(), (Rect{{-100.0f, -30.0f}, {-50.0f, 70.0f}}));
}

/// A view 600 high on a content of 2000.
struct Scrolled : OnScreen {
    // The order of these members matters, since MakeView uses the area and the content.
    HitArea& area = Add<HitArea>({600.0f, 600.0f});
    RectTransform& content = PlaceOf(Add<LayoutElement>(area.GetTransform(), {600.0f, 2000.0f}));
    ScrollView& view = MakeView();
    int changes = 0;

    ScrollView& MakeView() {
        // Anchors and pivot at the top make the anchored y the way scrolled: 0 at the top, 2000 -
        // 600 = 1400 at the end.
        content.SetAnchorMin({0.5f, 1.0f});
        content.SetAnchorMax({0.5f, 1.0f});
        content.SetPivot({0.5f, 1.0f});
        area.Object().SetActive(false);
        auto& made = area.Object().AddComponent<ScrollView>();
        World::Fill(made, {{"content", Ref(content)}});
        area.Object().SetActive(true);
        made.ValueChanged.Add({&made, [this](Vec2) { ++changes; }});
        world.Step(0.01f);
        return made;
    }
    float Up() const { return content.AnchoredPosition().y; }
};

TEST_F(Scrolled, ItTellsAndTakesItsPositionFromTheLowerEnd) {
    EXPECT_EQ(view.NormalizedPosition().y, 1.0f);
    EXPECT_EQ(changes, 0);
    content.SetAnchoredPosition({0.0f, 350.0f, 0.0f});
    world.Step(0.01f);
    world.Step(0.01f);
    // 350 of 1400 is a quarter of the way down, and the position counts from the lower end, so 1 -
    // 0.25. The second step brings no second message.
    EXPECT_EQ(view.NormalizedPosition().y, 0.75f);
    EXPECT_EQ(changes, 1);
    // NaN leaves its axis as it is, while the other axis is still set.
    view.SetNormalizedPosition({NAN, 0.5f});
    EXPECT_EQ(Up(), 700.0f);
    view.SetNormalizedPosition({0.0f, NAN});
    EXPECT_EQ(Up(), 700.0f);

    // Only 900 - 600 = 300 are left to scroll, so 700 is pulled back to 300. At 500 the content is
    // smaller than the view and rests at the top.
    content.SetSize(Axis::Vertical, 900.0f);  // it comes back into the view
    world.Step(0.01f);
    EXPECT_EQ(Up(), 300.0f);
    content.SetSize(Axis::Vertical, 500.0f);
    world.Step(0.01f);
    EXPECT_EQ(Up(), 0.0f);
    EXPECT_EQ(view.NormalizedPosition().y, 1.0f);
}

TEST_F(Scrolled, ItFollowsTheFingerRollsOnAndStopsWhenTouched) {
    Finger(TouchPhase::Began, {});
    for (int i = 1; i <= 10; ++i)
        Finger(TouchPhase::Moved, {0.0f, 20.0f * static_cast<float>(i)});
    EXPECT_NEAR(Up(), 200.0f, 0.1f);  // all the way from the press on
    Finger(TouchPhase::Ended, {0.0f, 200.0f});
    world.Run(0.1f);
    EXPECT_GT(Up(), 250.0f);
    Finger(TouchPhase::Began, {});
    const float stopped = Up();
    world.Run(0.1f);
    EXPECT_EQ(Up(), stopped);
    Finger(TouchPhase::Ended, {});
    EXPECT_EQ(view.Velocity(), Vec2{});

    Finger(TouchPhase::Began, {});
    Finger(TouchPhase::Moved, {0.0f, -900.0f});
    EXPECT_NEAR(Up(), 0.0f, 0.01f);  // never beyond its end
    Finger(TouchPhase::Ended, {0.0f, -900.0f});

    // The wheel turns what the mouse is over, so the mouse is placed first; one notch down moves
    // the content by 120.
    world.Part<Input>().Hover(Pixels({}));
    world.Part<Input>().TurnWheel({0.0f, -1.0f});
    world.Run(0.1f);
    EXPECT_NEAR(Up(), 120.0f, 0.01f);
}

TEST_F(Scrolled, ItRollsOnAlsoWhereFramesAreQuickerThanTheFinger) {
    std::vector<float> ways;
    // The finger moves 10 units in a sixtieth of a second either way. With four frames for a move,
    // three bring no movement, and a speed taken from the last frame alone would often be zero.
    for (const int frames : {1, 4}) {  // for each of its moves
        view.SetNormalizedPosition({0.0f, 1.0f});
        const auto tell = [&](TouchPhase phase, float up) {
            world.Part<Input>().Finger(1, phase, Pixels({0.0f, up}));
            for (int i = 0; i < frames; ++i)
                world.Step(1.0f / 60.0f / static_cast<float>(frames));
        };
        tell(TouchPhase::Began, 0.0f);
        for (float up = 10.0f; up <= 80.0f; up += 10.0f)
            tell(TouchPhase::Moved, up);
        tell(TouchPhase::Ended, 80.0f);
        world.Run(3.0f);
        // The 80 units dragged are taken off, so only the way it rolled by itself is compared.
        ways.push_back(Up() - 80.0f);
    }
    EXPECT_GT(ways[0], 200.0f);
    EXPECT_NEAR(ways[1], ways[0], 0.3f * ways[0]);
}

}  // namespace
}  // namespace Engine
