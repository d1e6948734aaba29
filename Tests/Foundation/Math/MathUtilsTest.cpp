/*
 * Checks the geometry, rounding and colour helpers with values that can be worked out by hand,
 * many of them at a border case. The last test needs a world with a camera and changes the screen
 * size, which is shared state and has to be put back.
 */
#include "Foundation/Math/MathUtils.h"

#include "Engine/Rendering/Camera.h"
#include "Engine/Screen.h"
#include "Foundation/Camera/CameraUtilities.h"
#include "Foundation/Math/ColorHelper.h"
#include "Tests/TestWorld.h"

using namespace Engine;
using QARVO::Common::MathUtils;

TEST(MathUtils, SplinesGoThroughTheirPoints) {
    // The times are unevenly spaced, which shows that t is measured on the nodes' own scale and
    // isn't an index.
    const Waypoint nodes[] = {{{0, 0, 0}, 0}, {{10, 0, 0}, 1}, {{10, 20, 0}, 3}, {{0, 20, 5}, 4}};
    for (const Waypoint& node : nodes) {
        Vec3 straight, smooth, tangent;
        MathUtils::LinearInterpolate(node.t, nodes, straight, tangent);
        MathUtils::CatmulRomInterpolate(node.t, nodes, smooth, tangent);
        EXPECT_TRUE(AreEqual(straight, node.p)) << node.t;
        EXPECT_TRUE(AreEqual(smooth, node.p)) << node.t;
    }
    std::vector<Vec3> points;
    const Vec3 corners[] = {{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 1, 0}};
    MathUtils::CatmulRomSubdivide(corners, 4, points);
    // Three spans between four corners, at four points each, give 12. Corner 2 therefore stands at
    // 2 * 4 = 8.
    ASSERT_EQ(points.size(), 12u);
    EXPECT_TRUE(AreEqual(points[8], corners[2]));
}

TEST(MathUtils, FindsWhatTouches) {
    float t = 0.0f;
    EXPECT_TRUE(MathUtils::RaySphereIntersect({{0, 0, -10}, {0, 0, 1}}, {0, 0, 0}, 2.0f, t));
    EXPECT_FLOAT_EQ(t, 8.0f);
    // From the centre the way out is 2 long, but the direction has length 2 as well, so t is 1: it
    // counts in lengths of the direction, not in units.
    EXPECT_TRUE(MathUtils::RaySphereIntersect({{0, 0, 0}, {0, 0, 2}}, {0, 0, 0}, 2.0f, t));
    EXPECT_FLOAT_EQ(t, 1.0f);  // out of it
    EXPECT_FALSE(MathUtils::RaySphereIntersect({{0, 0, 10}, {0, 0, 1}}, {0, 0, 0}, 2.0f, t));

    const Vec3 bottom{0, 0, 0}, top{0, 10, 0};
    EXPECT_TRUE(MathUtils::SphereCapsuleOverlap({2.5f, 5, 0}, 1, bottom, top, 2));  // beside its middle
    // The top end is at 10 and the radii add up to 3, so 13.1 is just out of reach.
    EXPECT_FALSE(MathUtils::SphereCapsuleOverlap({0, 13.1f, 0}, 1, bottom, top, 2));
    // Parallel axes have no single closest pair of points, a case that the general solution would
    // divide by zero on. They are 1.5 apart with radii adding up to 2.
    EXPECT_TRUE(MathUtils::CapsuleCapsuleOverlap(bottom, top, 1, {1.5f, 0, 0}, {1.5f, 10, 0}, 1));  // parallel
    // The box reaches to 1 on each axis. The distance of 2 equals the radius, and touching counts.
    EXPECT_TRUE(MathUtils::SphereAABBOverlap({3, 0, 0}, 2, Bounds::Around({}, One * 2)));
    // Each axis alone is within reach, but the corner is about 2.83 away.
    EXPECT_FALSE(MathUtils::SphereAABBOverlap({3, 3, 0}, 2, Bounds::Around({}, One * 2)));
}

TEST(MathUtils, RoundsToPowersOfTwo) {
    // Halfway goes up: 3 gives 4, 6 gives 8 and 48 gives 64. Zero gives 2 here, unlike
    // NextPowOfTwo below, which gives 1.
    for (const auto& [x, power] : {std::pair(0, 2), {1, 1}, {2, 2}, {3, 4}, {5, 4}, {6, 8}, {47, 32}, {48, 64}})
        EXPECT_EQ(MathUtils::NearestPowerOf2(x), power) << x;
    EXPECT_EQ(MathUtils::NextPowOfTwo(5), 8);
    EXPECT_EQ(MathUtils::NextPowOfTwo(0), 1);
}

TEST(ColorHelper, WritesWhatItReads) {
    using QARVO::Common::ColorHelper;
    EXPECT_EQ(ColorHelper::ConvertToHTMLColor({1, 0, 0, 1}), "FF0000FF");
    EXPECT_EQ(ColorHelper::ConvertToHTMLColor(ColorHelper::ParseHTMLColor("#12ab9F80")), "12AB9F80");
    EXPECT_EQ(ColorHelper::ParseHTMLColor("nonsense", {0, 1, 0, 1}), (Color{0, 1, 0, 1}));
}

TEST(CameraFov, GrowsOnTallScreens) {
    QARVO::Dunrail::TestWorld world;
    auto& camera = world.Spawn<Camera>("Camera");
    const Vec2 before = Screen::Size();
    // Up to 16:9 (1920 by 1080) the view stays at 70; beyond that it widens, to 90 at 2340.
    for (const auto& [height, view] : {std::pair(1440.0f, 70.0f), {1920.0f, 70.0f}, {2340.0f, 90.0f}}) {
        Screen::SetSize({1080, height});
        // A new adjuster for each size, spawned after the size is set, because it has to see the
        // new one.
        world.Spawn<QARVO::Common::CameraFovScreenAspectAdjuster>("Adjuster", {{"_camera", Ref(camera)}});
        EXPECT_NEAR(camera.FieldOfView(), view, 0.01f);
    }
    // The checks above don't end the test when they fail, so the size is put back in that case
    // too.
    Screen::SetSize(before);
}
