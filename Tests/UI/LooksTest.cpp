/*
 * Checks how the interface adapts to a screen: panels anchored to the safe area, areas overridden
 * per phone model, counter text fitted to its label, and the test for being inside the viewport.
 * The tests set the state behind the static Screen and Device calls, let the world run or refresh
 * the provider by hand, and read back the anchors, areas or font sizes that result.
 */
#include "Engine/Platform/Device.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/TextLabel.h"
#include "Tests/OnScreen.h"
#include "UI/Looks/SafeAreaAnchoring.h"
#include "UI/Looks/SafeAreaProvider.h"
#include "UI/Looks/TextAutoSizeHelper.h"
#include "UI/Looks/UIExtensions.h"

namespace QARVO::Dunrail {
namespace {

using namespace Engine;

struct Looks : OnScreen {};

TEST_F(Looks, PanelsKeepClearOfNotches) {
    Screen::SetSize({1080.0f, 2340.0f});
    auto& provider = canvas->Object().AddComponent<SafeAreaProvider>();
    world.Step(0.01f);
    int changes = 0;
    // Added after the first step, so only changes made from here on are counted.
    SafeAreaProvider::OnSafeAreaChanged().Add({&provider, [&] { ++changes; }});
    const auto anchored = [&](SafeAreaAnchoringType vertical) -> RectTransform& {
        auto& object = world.CreateObject("Panel", &canvas->GetTransform());
        // The object stays inactive until its field is filled, so the anchoring is first activated
        // with the wanted type.
        object.SetActive(false);
        auto& place = object.AddComponent<RectTransform>();
        TestWorld::Fill(object.AddComponent<SafeAreaAnchoring>(), {{"_verticalAnchoring", static_cast<int>(vertical)}});
        object.SetActive(true);
        return place;
    };
    const RectTransform& panel = anchored(SafeAreaAnchoringType::Anchor);
    const RectTransform& mirrored = anchored(SafeAreaAnchoringType::AnchorMirrored);
    Screen::SetSafeArea(Rect{{0.0f, 50.0f}, {1080.0f, 2240.0f}});
    provider.RefreshArea();
    // The area is the same as a moment ago, so this second call must not raise the event again.
    provider.RefreshArea();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(panel.AnchorMin(), (Vec2{0.0f, 50.0f / 2340.0f}));
    EXPECT_EQ(panel.AnchorMax(), (Vec2{1.0f, 2240.0f / 2340.0f}));
    // Mirrored anchoring keeps both ends equally far in: the top inset is 2340 - 2240 = 100
    // pixels, so the bottom gets 100 too instead of its own 50.
    EXPECT_NEAR(mirrored.AnchorMin().y, 100.0f / 2340.0f, 1e-6f);
    EXPECT_NEAR(mirrored.AnchorMax().y, 2240.0f / 2340.0f, 1e-6f);

    Screen::SetOrientation(ScreenOrientation::PortraitUpsideDown);
    Screen::SetSafeArea(Rect{{0.0f, 100.0f}, {1080.0f, 2290.0f}});
    // Nobody calls RefreshArea now. The provider must notice the change by itself, later than 1
    // second but within 2.5 seconds in all.
    world.Run(1.0f);
    EXPECT_EQ(changes, 1);
    world.Run(1.5f);
    EXPECT_EQ(changes, 2);
}

/// In units of its canvas it is as large as before.
TEST_F(Looks, PanelsFillAWindowThatGrowsAndKeepsItsShape) {
    canvas->Object().AddComponent<SafeAreaProvider>();
    for (const Vec2 window : {Vec2{540.0f, 960.0f}, Vec2{1080.0f, 1920.0f}}) {
        Screen::SetSize(window);
        world.Run(0.1f);
        EXPECT_EQ(SafeAreaProvider::CurrentSafeArea(), (Rect{{}, window}));
    }
}

TEST_F(Looks, TheFirstProfileOfAPhoneOverridesWhatItSays) {
    // Both names are contained in "Pixie 4 XL", and the earlier entry wins over the longer match.
    // Profile rectangles give position and size, while Rect holds two corners: {0, 5, 10, 20}
    // becomes (0, 5) to (10, 25).
    auto& profiles = world.Data<SafeAreaProfiles>(
        "Profiles", {{"_profiles", std::vector<SafeAreaProfile>{{"Pix", {0, 0, 10, 20}, {0, 5, 10, 20}},
                                                                {"Pixie 4", {0, 0, 1, 1}, {}}}}});
    Device::Current().model = "Pixie 4 XL";
    EXPECT_EQ(profiles.GetSafeAreaForDevice(), (Rect{{0.0f, 0.0f}, {10.0f, 20.0f}}));
    Screen::SetOrientation(ScreenOrientation::LandscapeLeft);
    EXPECT_EQ(profiles.GetSafeAreaForDevice(), (Rect{{0.0f, 5.0f}, {10.0f, 25.0f}}));
    Device::Current().model = "Other";
    EXPECT_EQ(profiles.GetSafeAreaForDevice(), Screen::SafeArea());
    Device::Current() = {};
}

TEST_F(Looks, CountersAreFittedOnlyWhenTheyGrowLonger) {
    auto& label = Add<TextLabel>({200.0f, 100.0f});
    TestWorld::Fill(label, {{"smallest", 10.0f}, {"largest", 80.0f}});
    auto& helper = label.Object().AddComponent<TextAutoSizeHelper>();
    TestWorld::Fill(helper, {{"_text", Ref(label)}});
    helper.SetRapidNumberText("999");
    const float three = label.FontSize();
    // A size that no fitting would give, since the smallest is 10. If it survives the next text,
    // nothing was fitted.
    label.SetFontSize(1.0f);
    helper.SetRapidNumberText("998");
    EXPECT_EQ(label.FontSize(), 1.0f);
    // Four digits share the width that three had, so the size drops to about 3/4.
    helper.SetRapidNumberText("1000");
    EXPECT_EQ(label.Text(), "1000");
    EXPECT_NEAR(label.FontSize(), three * 0.75f, 0.5f);
}

TEST_F(Looks, TheEdgeOfTheScreenIsOnePixelInside) {
    canvas->Object().AddComponent<SafeAreaProvider>();
    auto& target = Add<LayoutElement>({100.0f, 100.0f});
    const auto isInside = [&](float pixelsFromTheLeft) {
        // The place is counted from the centre: 270 pixels is the middle of a window 540 wide, and
        // a pixel is two canvas units.
        PlaceOf(target).SetAnchoredPosition({(pixelsFromTheLeft - 270.0f) * 2.0f, 0.0f, 0.0f});
        return UIExtensions::IsInsideViewport(PlaceOf(target), *camera, nullptr);
    };
    // The target is 100 units or 50 pixels wide, so 25 is half of it. Its right edge lies at 1.1
    // here and at 0.9 below; further down its left edge lies at 538.9 and 539.5. The limits are
    // thus 1 and 539.
    EXPECT_TRUE(isInside(1.1f - 25.0f));
    EXPECT_FALSE(isInside(0.9f - 25.0f));
    EXPECT_TRUE(isInside(538.9f + 25.0f));
    EXPECT_FALSE(isInside(539.5f + 25.0f));
}

}  // namespace
}  // namespace QARVO::Dunrail
