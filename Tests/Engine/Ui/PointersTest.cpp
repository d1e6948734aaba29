/*
 * Checks which object hears about a finger or the mouse, in what order, and what counts as being
 * under a point. The listeners add a word to a string for each call, so one comparison covers both
 * the calls and their order. Input goes in through Finger, Tap or the Input part, the world steps,
 * and Heard() returns the words and empties the string for the next check. DragListener writes
 * into the button's string, so that drags and clicks show up in one sequence.
 */
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/RectMask.h"
#include "Tests/OnScreen.h"

namespace Engine {
namespace {

/// Writes down what it hears.
struct Listener : Component, PointerEnterHandler, PointerExitHandler, PointerDownHandler, PointerUpHandler {
    std::string heard;
    void OnPointerEnter(const PointerEvent&) override { heard += "enter "; }
    void OnPointerExit(const PointerEvent&) override { heard += "exit "; }
    void OnPointerDown(const PointerEvent&) override { heard += "down "; }
    void OnPointerUp(const PointerEvent&) override { heard += "up "; }
};
struct ClickListener final : Listener, PointerClickHandler {
    void OnPointerClick(const PointerEvent&) override { heard += "click "; }
};
struct DragListener final : Component, BeginDragHandler, DragHandler, EndDragHandler {
    // It has to be set before the first drag begins, since the handlers write through it
    // unchecked.
    std::string* heard = nullptr;
    Vec2 way;
    void OnBeginDrag(const PointerEvent&) override { *heard += "begin "; }
    void OnDrag(const PointerEvent& event) override { way = way + event.delta; }
    void OnEndDrag(const PointerEvent&) override { *heard += "end "; }
};
void Describe(TypeBuilder<Listener>& type) { type.Base<Component>(); }
void Describe(TypeBuilder<ClickListener>& type) { type.Base<Listener>(); }
void Describe(TypeBuilder<DragListener>& type) { type.Base<Component>(); }
const Described<Listener> listener;
const Described<ClickListener> clickListener;
const Described<DragListener> dragListener;

struct Touched : OnScreen {
    HitArea& area = Add<HitArea>({200.0f, 200.0f});
    ClickListener& button = area.Object().AddComponent<ClickListener>();
    std::string Heard() { return std::exchange(button.heard, {}); }
};

TEST_F(Touched, ButtonsHearEachFingerFromItsPressToItsEnd) {
    Tap({});
    EXPECT_EQ(Heard(), "enter down up click exit ");

    Finger(TouchPhase::Began, {});
    // The area ends at 100, so the finger has left it. The button still hears the end of its
    // press, but no click.
    Finger(TouchPhase::Moved, {300.0f, 0.0f});
    Finger(TouchPhase::Ended, {300.0f, 0.0f});
    EXPECT_EQ(Heard(), "enter down exit up ");

    Finger(TouchPhase::Began, {});
    world.Part<Input>().CancelFingers();
    world.Step(0.01f);
    EXPECT_EQ(Heard(), "enter down exit up ");

    Finger(TouchPhase::Began, {});
    // The finger doesn't move, yet the button hears an exit once something lies over it, and the
    // release brings no click.
    auto& blocker = Add<HitArea>({1080.0f, 1920.0f});  // comes while the finger rests
    world.Step(0.01f);
    EXPECT_EQ(Heard(), "enter down exit ");
    Finger(TouchPhase::Ended, {});
    EXPECT_EQ(Heard(), "up ");
    Destroy(blocker);

    Finger(TouchPhase::Began, {});
    // Nothing is heard while the button is off, so the first exit and the up are missing; when it
    // is back under the resting finger it is entered anew.
    button.Object().SetActive(false);
    world.Step(0.01f);
    button.Object().SetActive(true);
    Finger(TouchPhase::Ended, {});
    EXPECT_EQ(Heard(), "enter down enter exit ");  // whoever was away isn't clicked

    world.Part<Input>().Press(Key::Space);  // makes touches in the middle
    world.Run(0.1f);
    EXPECT_EQ(Heard(), "");
}

TEST_F(Touched, ADragBelongsToWhoHandlesIt) {
    auto& drag = button.Object().AddComponent<DragListener>();
    drag.heard = &button.heard;
    const auto slide = [&](Vec2 way) {
        Finger(TouchPhase::Began, {});
        Finger(TouchPhase::Moved, way * 0.5f);
        Finger(TouchPhase::Moved, way);
        Finger(TouchPhase::Ended, way);
    };
    slide({10.0f, 0.0f});  // five pixels: the finger shook
    EXPECT_EQ(Heard(), "enter down up click exit ");
    // This is 30 pixels, enough for a drag. The button sits on the same object as the drag handler
    // and so keeps its click. The sum of the deltas is the full 30, so the part before the drag
    // began isn't lost.
    slide({60.0f, 0.0f});
    EXPECT_EQ(Heard(), "enter down begin up click end exit ");
    EXPECT_EQ(drag.way, (Vec2{30.0f, 0.0f}));

    Destroy(drag);
    // The handler now sits on the canvas above the button. As the drag begins the button gets its
    // up early and loses the click.
    auto& list = canvas->Object().AddComponent<DragListener>();
    list.heard = &button.heard;
    slide({60.0f, 0.0f});
    EXPECT_EQ(Heard(), "enter down up begin end exit ");  // it meant the list
}

TEST_F(Touched, OnlyWhatCanBeSeenIsMet) {
    // Where nothing is hit, Under gives an empty reference, which is not equal to the area.
    const auto meets = [&](Vec2 units) { return Pointers::Under(Pixels(units)) == Ref<Graphic>(area); };
    EXPECT_TRUE(meets({90.0f, 0.0f}));
    EXPECT_FALSE(meets({110.0f, 0.0f}));

    auto& mask = canvas->Object().AddComponent<RectMask>();
    // The canvas reaches from -540 to 540, and 520 off the right side puts the edge at 20, between
    // the two points tried.
    mask.SetPadding({0.0f, 0.0f, 1080.0f - 560.0f, 0.0f});
    EXPECT_TRUE(meets({10.0f, 0.0f}));
    EXPECT_FALSE(meets({30.0f, 0.0f}));
    Destroy(mask);

    auto& group = canvas->Object().AddComponent<CanvasGroup>();
    group.SetAlpha(0.0f);
    EXPECT_FALSE(meets({}));
    group.SetAlpha(0.1f);
    EXPECT_TRUE(meets({}));
    canvas->GetTransform().SetLocalScale({});
    EXPECT_FALSE(meets({}));
    // The scale is put back so that the next check fails for the hits alone.
    canvas->GetTransform().SetLocalScale({1.0f, 1.0f, 1.0f});
    area.SetTakesHits(false);
    EXPECT_FALSE(Pointers::Under(Pixels({})));
}

TEST_F(Touched, TheMouseGoesOverThingsWithoutPressing) {
    auto& input = world.Part<Input>();
    input.Hover(Pixels({}));
    world.Step(0.01f);
    // The second step shows that a resting mouse is not announced again.
    world.Step(0.01f);
    EXPECT_EQ(Heard(), "enter ");
    // Hovering alone doesn't count as being over the UI; the press does.
    EXPECT_FALSE(Input::IsOverUi(0));
    Finger(TouchPhase::Began, {}, 0);
    EXPECT_TRUE(Input::IsOverUi(0));
    // Finger 0 is the mouse. The release and the new hover arrive in the same step, so no exit and
    // enter come between.
    input.Finger(0, TouchPhase::Ended, Pixels({}));
    input.Hover(Pixels({}));
    world.Step(0.01f);
    EXPECT_EQ(Heard(), "down up click ");  // it is still over it
    input.Hover(Pixels({300.0f, 0.0f}));
    world.Step(0.01f);
    EXPECT_EQ(Heard(), "exit ");
}

}  // namespace
}  // namespace Engine
