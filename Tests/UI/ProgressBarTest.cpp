/*
 * Checks a progress bar that shows its value by padding a mask over the fill image. The fixture
 * builds a bar 200 wide and 40 high; the tests set values, let the world run and compare the
 * displayed value, the padding and the count of finished animations.
 */
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectMask.h"
#include "Engine/Ui/Sprite.h"
#include "Tests/OnScreen.h"
#include "UI/Readouts/ProgressBar.h"

namespace QARVO::Dunrail {
namespace {

using namespace Engine;

struct Bars : OnScreen {
    ProgressBar& Bar(TestWorld::Fields fields) {
        auto& mask = Add<RectMask>({200.0f, 40.0f});
        auto& image = mask.Object().AddComponent<Image>();
        image.SetSprite(world.CreateData<Sprite>("Fill"));
        auto& bar = mask.Object().AddComponent<ProgressBar>();
        TestWorld::Fill(bar,
                        {{"_updateVisualsOnValueChanged", true}, {"_fillImage", Ref(image)}, {"_rectMask", Ref(mask)}});
        // Filled after the common fields, so a test can override them, and before Initialize,
        // which needs them set.
        TestWorld::Fill(bar, fields);
        bar.Initialize();
        return bar;
    }
};

TEST_F(Bars, GrowTowardsANewValueForAsLongAsTheWayIs) {
    ProgressBar& bar = Bar({{"_value", 0.2f}});
    int done = 0;
    bar.OnDoneAnimating.Add({&bar, [&] { ++done; }});
    const auto padding = [&] { return bar.Object().Find<RectMask>()->Padding(); };
    // A value of 0.2 leaves 0.2 * 200 = 40 units visible, so the right side is padded by 160.
    EXPECT_EQ(padding(), (Vec4{0.0f, 0.0f, 160.0f, 0.0f}));
    bar.Set(0.7f);  // half of the way, in half of the time
    // The same value again must not restart the animation, or it would not be done after 0.275
    // seconds.
    bar.Set(0.7f);
    world.Run(0.125f);
    EXPECT_NEAR(bar.DisplayedValue(), 0.45f, 0.04f);
    EXPECT_EQ(done, 0);
    world.Run(0.15f);
    EXPECT_EQ(bar.DisplayedValue(), 0.7f);
    EXPECT_EQ(done, 1);

    bar.ForceAnimationTime(1.0f);
    bar.Set(1.0f);
    bar.ForceAnimationTime(0.0f);  // too late
    world.Run(0.5f);
    EXPECT_NEAR(bar.DisplayedValue(), 0.85f, 0.02f);
    // Jumps to the end of the running animation, which counts as done.
    bar.UpdateVisuals(true);
    EXPECT_EQ(done, 2);
    bar.Direction = ProgressBarGrowDirection::Up;
    bar.Set(0.25f);
    bar.UpdateVisuals(true);
    // Growing upwards, a quarter of the height of 40 stays visible, so the top is padded by 30.
    EXPECT_EQ(padding(), (Vec4{0.0f, 0.0f, 0.0f, 30.0f}));
}

TEST_F(Bars, ShareTheirValueByTheirEnds) {
    ProgressBar& bar = Bar({{"_minimumValue", 10.0f}, {"_maximumValue", 20.0f}, {"_value", 10.0f}});
    bar.SetValueNormalized(0.75f);
    EXPECT_EQ(bar.Value(), 15.0f);
    EXPECT_EQ(bar.ValueNormalized(), 0.5f);
    // Values past the end are held at the maximum.
    bar.SetValueNormalized(3.0f);
    EXPECT_EQ(bar.Value(), 20.0f);
    bar.SetMinimumValue(20.0f);
    // Both ends are now 20. The empty range reads as 0 instead of dividing by zero.
    EXPECT_EQ(bar.ValueNormalized(), 0.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
