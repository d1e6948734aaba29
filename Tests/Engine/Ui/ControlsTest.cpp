/*
 * Drives a slider and a text line through simulated fingers and keys and checks the values and
 * texts that result. Components are filled through their described fields, then input is sent in
 * and the world steps so that they can react.
 */
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Slider.h"
#include "Engine/Ui/TextInput.h"
#include "Engine/Ui/TextLabel.h"
#include "Tests/OnScreen.h"

namespace Engine {
namespace {

using Fields = QARVO::Dunrail::TestWorld;

struct ControlsTest : OnScreen {};

TEST_F(ControlsTest, ASliderFollowsTheFingerInItsSteps) {
    auto& track = Add<HitArea>({400.0f, 40.0f});
    auto& handle = Add<HitArea>(track.GetTransform(), {40.0f, 40.0f});
    // The track is switched off so that the slider's fields are filled before it becomes active.
    track.Object().SetActive(false);
    auto& slider = track.Object().AddComponent<Slider>();
    Fields::Fill(slider,
                 {{"maximum", 4.0f}, {"inWholeSteps", true}, {"value", 9.0f}, {"handle", Ref(PlaceOf(handle))}});
    track.Object().SetActive(true);
    std::vector<float> values;
    slider.ValueChanged.Add({&slider, [&](float value) { values.push_back(value); }});
    EXPECT_EQ(slider.Value(), 4.0f);
    // The track reaches from -200 to 200 for values from 0 to 4, so a step is 100 units. -95 gives
    // 1.05 and so 1, -70 gives 1.3 and no new value, 20 gives 2, and 900 is held at 4.
    Finger(TouchPhase::Began, {-95.0f, 0.0f});
    Finger(TouchPhase::Moved, {-70.0f, 0.0f});
    Finger(TouchPhase::Moved, {20.0f, 0.0f});
    Finger(TouchPhase::Ended, {900.0f, 0.0f});
    EXPECT_EQ(values, (std::vector{1.0f, 2.0f, 4.0f}));
    slider.SetValue(3.2f);
    // NaN changes nothing, so the value stays 3 and the handle at -200 + 300 = 100.
    slider.SetValue(NAN);
    EXPECT_EQ(values.back(), 3.0f);
    EXPECT_EQ(PlaceOf(handle).GetTransform().LocalPosition().x, 100.0f);
}

TEST_F(ControlsTest, ALineTakesWhatIsTypedWhileItHasTheKeyboard) {
    auto& area = Add<HitArea>({400.0f, 40.0f});
    auto& label = Add<TextLabel>(area.GetTransform(), {400.0f, 40.0f});
    auto& line = area.Object().AddComponent<TextInput>();
    Fields::Fill(line, {{"label", Ref(label)}, {"longest", 12}});
    auto& input = world.Part<Input>();
    const auto type = [&](std::string_view text) {
        input.Type(text);
        world.Step(0.01f);
    };
    type("nobody");
    EXPECT_EQ(line.Text(), "");
    Tap({});
    type("<b>K\u00e9");
    input.Press(Key('P'));
    world.Step(0.01f);
    EXPECT_FALSE(Input::WentDown(Key('P')));
    EXPECT_EQ(line.Text(), "<b>K\u00e9");
    // The accented letter takes two bytes in UTF-8 and has to go as a whole.
    input.Erase();
    type("im ");
    EXPECT_EQ(line.Text(), "<b>Kim ");
    // Seven letters and eight more would exceed the 12 allowed, and the whole piece is refused
    // instead of being cut.
    type("too long");
    EXPECT_EQ(line.Text(), "<b>Kim ");
    input.Press(Key::Enter);
    world.Step(0.01f);
    EXPECT_EQ(label.Text(), "<b>Kim ");
    type("x");
    EXPECT_EQ(line.Text(), "<b>Kim ");
    Tap({});
    Tap({0.0f, 300.0f});
    EXPECT_FALSE(Input::IsWriting());
}

}  // namespace
}  // namespace Engine
