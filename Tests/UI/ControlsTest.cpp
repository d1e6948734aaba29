/*
 * Checks controls by what they report to their listeners. ButtonTest lays a button into a
 * scrolling list and sends whole finger gestures, counting the clicks of each, so that taps can be
 * told from drags, from stopping a rolling list and from touches on a blocked screen. The same
 * world serves a radio group, whose events are written into one string to fix their order. The
 * dialog test plays the full game instead and gathers the answers of several questions in turn.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Ui/ScrollView.h"
#include "Tests/OnScreen.h"
#include "Tests/Screens.h"
#include "UI/Controls/Buttons.h"
#include "UI/Controls/RadioGroup.h"
#include "UI/Navigation/DialogWindow.h"
#include "UI/Navigation/InteractionBlocker.h"
#include "UI/Navigation/ViewConfigLibrary.h"

namespace QARVO::Dunrail {
namespace {

using Engine::TouchPhase;

/// A button in the middle of a long list.
struct ButtonTest : Engine::OnScreen {
    // The order of these members matters: each is made from the ones above it. A view of 600 on a
    // content of 2000 leaves 1400 to scroll.
    Engine::ScrollView& list = Add<Engine::ScrollView>({400.0f, 600.0f});
    Engine::HitArea& content = Add<Engine::HitArea>(list.GetTransform(), {400.0f, 2000.0f});
    Engine::HitArea& area = Add<Engine::HitArea>(content.GetTransform(), {200.0f, 200.0f});
    QARVOButton& button = area.Object().AddComponent<QARVOButton>();
    int clicks = 0;

    ButtonTest() {
        TestWorld::Fill(list, {{"content", Engine::Ref(content.GetTransform().Rectangle())}});
        button.OnClick.Add({&button, [this] { ++clicks; }});
        // Lets a glance pass first, so that the first gesture of a test doesn't come too early to
        // count.
        world.Run(Glance::Seconds);
    }
    // Plays one gesture and returns its clicks alone. The finger moves in four equal steps, so a
    // way of -60 goes through -15, -30 and -45. Just 0.1 seconds pass after the release, so a
    // flung list may still be rolling when the next call begins; the tests below build on that.
    int ClicksAfter(Engine::Vec2 way) {
        clicks = 0;
        Finger(TouchPhase::Began, {});
        for (int step = 1; step <= 4; ++step)
            Finger(TouchPhase::Moved, way * (0.25f * static_cast<float>(step)));
        Finger(TouchPhase::Ended, way);
        world.Run(0.1f);
        return clicks;
    }
};

TEST_F(ButtonTest, ClicksUnlessTheListWasMeant) {
    EXPECT_EQ(ClicksAfter({}), 1);
    EXPECT_EQ(ClicksAfter({0.0f, 30.0f}), 1);
    EXPECT_EQ(ClicksAfter({0.0f, -60.0f}), 0);
    // The button is 200 wide, so its edge lies 100 from the middle and the finger is let go 50
    // beyond it.
    EXPECT_EQ(ClicksAfter({150.0f, 0.0f}), 0);  // off the button
    button.SetIsDisabled(true);
    EXPECT_EQ(ClicksAfter({}), 0);
    // Enabled again, or the zero below could come from the button and not from the blocker.
    button.SetIsDisabled(false);
    world.CreateObject("Blocker").AddComponent<InteractionBlocker>();
    InteractionBlocker::SetIsBlocking(true);
    EXPECT_EQ(ClicksAfter({}), 0);
}

TEST_F(ButtonTest, TakesNoTapThatOnlyStopsTheList) {
    PlaceOf(area).SetSizeDelta({200.0f, 1800.0f});  // it is always under the finger
    EXPECT_EQ(ClicksAfter({0.0f, 160.0f}), 0);
    // Makes sure the list still rolls: the next tap stops it and gives no click, and the one after
    // finds it at rest.
    EXPECT_GT(Engine::Length(list.Velocity()), 1000.0f);
    EXPECT_EQ(ClicksAfter({}), 0);
    EXPECT_EQ(ClicksAfter({}), 1);
    ClicksAfter({0.0f, -160.0f});
    // The way is worked out before the finger goes down, from the speed that the drag above has
    // left, and points against it.
    EXPECT_EQ(ClicksAfter(list.Velocity() * -Glance::Seconds), 0) << "he draws back what has rolled too far";

    EXPECT_EQ(ClicksAfter({160.0f, 6.0f}), 0);
    EXPECT_EQ(ClicksAfter({}), 1) << "it doesn't roll sideways";

    // At the top, a finger going down has no more list to pull into view.
    list.SetNormalizedPosition({0.0f, 1.0f});
    EXPECT_EQ(ClicksAfter({0.0f, -160.0f}), 0) << "a swipe is no tap, though nothing moves";
    EXPECT_EQ(ClicksAfter({}), 0) << "he hasn't seen yet that it has met its end";
    ClicksAfter({0.0f, -160.0f});
    // Together with the 0.1 seconds inside the gesture, 0.35 pass before the next tap, which is
    // then taken.
    world.Run(0.25f);
    EXPECT_EQ(ClicksAfter({}), 1);
}

TEST_F(ButtonTest, OfAGroupOneIsOn) {
    Engine::SceneObject& row = world.CreateObject("Row");
    auto& group = row.AddComponent<RadioGroup>();
    std::string story;
    std::vector<ToggleButton*> toggles;
    for (const char* name : {"a", "b", "c"}) {
        Engine::SceneObject& object = world.CreateObject(name, &row.GetTransform());
        // Stays inactive until its fields are set, so that its hooks don't run without the
        // animator.
        object.SetActive(false);
        auto& toggle = object.AddComponent<ToggleButton>();
        auto& animator = object.AddComponent<Engine::Animator>();
        TestWorld::Fill(toggle, {{"_initializeOnAwake", false}, {"_animator", Engine::Ref(&animator)}});
        object.SetActive(true);
        toggle.OnToggledOn.Add({&toggle, [&story, name] { story += std::string(name) + " on "; }});
        toggle.OnToggledOff.Add({&toggle, [&story, name] { story += std::string(name) + " off "; }});
        toggles.push_back(&toggle);
    }
    group.OnIndexChosen.Add({&group, [&story](int index) { story += std::to_string(index) + " "; }});
    // Three toggles have the indices 0 to 2, so 7 is out of range and 0 is chosen.
    group.Initialize(false, 7);  // the first one takes its place
    EXPECT_EQ(std::exchange(story, {}), "0 a on ");
    toggles[0]->Clicked();
    EXPECT_EQ(story, "");
    toggles[2]->Clicked();
    // The old toggle goes off first, then the index is told, and the new one comes on last.
    EXPECT_EQ(story, "a off 2 c on ");
    // The start index of 7 brings up an error line, which would fail the test if nobody asked for
    // it.
    world.errors.Expect("RadioGroup has Active Start Index");
}

TEST(Dialog, AnswersOnceAndGoesBack) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    std::vector<UIDialogWindowResult> answers;
    const auto ask = [&](UIDialogWindowType type) {
        auto state = std::make_shared<UIDialogWindowStateInfo>();
        state->DialogWindowType = type;
        state->HeaderText = "Leaving?";
        state->ShowCornerCloseButton = true;
        state->CornerCloseButtonResult = UIDialogWindowResult::Negative;
        state->OnResultCallback = [&](UIDialogWindowResult answer) { answers.push_back(answer); };
        game.FindData<ViewConfigLibrary>()->GetViewConfig("230_Dialog")->NavigateToHere(state);
        game.Settle();
        EXPECT_EQ(game.View(), "230_Dialog");
    };
    ask(UIDialogWindowType::Choice);
    EXPECT_EQ(game.Text("Dialog/Panel/Title"), "Leaving?");
    game.Back();  // as the corner button
    EXPECT_EQ(game.View(), "100_Home");
    ask(UIDialogWindowType::Choice);
    game.Tap("Yes");
    EXPECT_EQ(game.View(), "100_Home");
    ask(UIDialogWindowType::Message);
    EXPECT_FALSE(game.Find("No"));
    game.Tap("Panel/Close");
    ask(UIDialogWindowType::Choice);
    game.Press(Engine::Key('Q'));
    game.Settle();
    EXPECT_EQ(game.View(), "100_Home");

    ask(UIDialogWindowType::Choice);
    // Opens another screen over an unanswered question, so that the dialog stands in the history
    // twice. Yes answers the later question, Back leaves the settings, and the earlier one must
    // still have its own callback.
    game.FindData<ViewConfigLibrary>()->GetViewConfig("600_Settings")->NavigateToHere(false, false);
    game.Settle();
    ask(UIDialogWindowType::Choice);  // the same window serves both questions
    game.Tap("Yes");
    game.Back();
    game.Tap("Yes");
    EXPECT_EQ(game.View(), "100_Home");
    using enum UIDialogWindowResult;
    // In order: Back, Yes, the corner button, Q, then Yes to the later and Yes to the earlier
    // question.
    EXPECT_EQ(answers, (std::vector{Negative, Positive, Negative, Negative, Positive, Positive}));
}

}  // namespace
}  // namespace QARVO::Dunrail
