/*
 * Checks how a city's theme is chosen and loaded, and what a theme does to the render settings.
 * The fixture loads two small configs and writes each success or error that the theme system
 * reports into one string. Tests select themes, let time pass through Heard and compare that
 * string, so both the outcome and the number of reports count.
 */
#include "Presentation/Theme/ThemeSystem.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Rendering.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

class ThemeSystemTest : public testing::Test {
protected:
    ThemeSystemTest() {
        // The names differ in case on purpose to the lookup: Paris and Oslo must find both
        // spellings. No config exists for the default theme, Nowhere, so selecting it fails.
        Engine::ContentStore::Current().Load(
            R"([{"type": "ThemeConfig", "name": "paris_Config", "DistanceFromPlayer": 900},
                                                 {"type": "ThemeConfig", "name": "oslo_config"}])",
            "Content/Test.json");
        loaded = themes.ThemeLoadedSuccess.Subscribe(
            {&themes, [this](const Engine::Ref<ThemeConfig>& theme) { heard += theme->Name() + " "; }});
        failed = themes.ThemeLoadedError.Subscribe({&themes, [this] { heard += "error "; }});
    }
    std::string Heard() {
        // Gives the loading time to finish. The exchange empties the string, so the next call
        // returns just what came after this one.
        world.Run(0.5f);
        return std::exchange(heard, "");
    }

    TestWorld world;
    ThemeSystem& themes = world.Data<ThemeSystem>("Themes", {{"_defaultTheme", std::string("Nowhere")}});
    std::string heard, lastLine;
    // Declared after the strings that the callbacks write to, and so ended before those strings
    // are destroyed.
    Engine::Subscription loaded, failed;
    Engine::Subscription log = Engine::ReadLog([this](const Engine::LogLine& line) { lastLine = line.text; });
};

TEST_F(ThemeSystemTest, OnlyTheCityAskedForLastCounts) {
    // Paris is selected before any time passes, so the request for Oslo is overtaken and must not
    // be reported.
    themes.SelectTheme("Oslo");
    themes.SelectTheme("Paris");
    EXPECT_EQ(Heard(), "paris_Config ");
    EXPECT_EQ(ThemeSystem::GetThemeFullBundleId(*themes.Theme()), "theme/paris");
    themes.Cleanup();
    themes.SelectTheme("Oslo");
    EXPECT_EQ(Heard(), "oslo_config ");
}

TEST_F(ThemeSystemTest, AFailedDefaultThemeIsNotAskedForInCircles) {
    themes.SelectTheme("Paris");
    Heard();
    themes.SelectDefault();
    // The failure is reported once and leaves Paris in place. Asking for the default again is
    // refused with a log line and raises no second error.
    EXPECT_EQ(Heard(), "error ");
    EXPECT_EQ(themes.Theme()->Name(), "paris_Config");
    themes.SelectDefault();
    EXPECT_EQ(Heard(), "");

    themes.SelectTheme("Paris");  // the way out is open
    EXPECT_EQ(Heard(), "paris_Config ");
    EXPECT_THAT(lastLine, testing::HasSubstr("Theme Nowhere and default Theme are the same"));
}

TEST(ThemeConfig, SetsFogAndTheBackdropsPlace) {
    TestWorld world;
    BackgroundLayer near, far;
    near.Offset.z = -20.0f;
    far.Offset.z = 30.0f;
    auto& theme = world.Data<ThemeConfig>("x_config", {{"FogEndDistance", 700.0f}});
    theme.ApplyRenderSettings();
    EXPECT_EQ(Engine::GlobalFloat(ShaderConstants::_BGDistanceFromPlayer), 1000.0f);
    EXPECT_TRUE(Engine::GetRenderSettings().fog);
    EXPECT_EQ(Engine::GetRenderSettings().fogEnd, 700.0f);

    // The far layer stands first in the list, yet the smallest offset counts: 1000 - 20 = 980.
    theme.BackgroundLayers = {far, near};
    theme.ApplyRenderSettings();
    EXPECT_EQ(Engine::GlobalFloat(ShaderConstants::_BGDistanceFromPlayer), 980.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
