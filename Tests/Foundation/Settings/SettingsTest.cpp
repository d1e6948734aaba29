/*
 * Checks how settings are read from JSON files and how log channels get their names and levels. A
 * described type carries a key, a reader looks for the file of that key, and the manager keeps the
 * result for later calls. TestFolders gives each settings test its own application data, so files
 * must be put there before the first Fetch. Channels are kept by name for the whole process, and
 * their levels come from a settings file as well.
 */
#include "Foundation/Settings/Settings.h"

#include "Engine/Event.h"
#include "Engine/Json/JsonObject.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Log.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannelEngine.h"
#include "Foundation/Logging/LogChannels.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

namespace QARVO::Core::Settings {

// The initial values are the defaults of the code. Lamps starts at 3 but declares 5 below, so that
// a test can tell which of the two was used.
struct TunnelSettings {
    int Length = 40;
    int Lamps = 3;
    bool IsDark = true;
    std::string Name = "Northern tunnel";
    std::vector<int> Exits = {1, 2};
};
void Describe(Engine::TypeBuilder<TunnelSettings>& type) {
    // The slash of the key becomes an underscore in the file name: settings/city_tunnel.json.
    type.Marked(SettingsAttribute("city/tunnel"))
        .Field<&TunnelSettings::Length>()
        .Field<&TunnelSettings::Lamps>(Engine::DeclaredDefault(5))
        .Field<&TunnelSettings::IsDark>()
        .Field<&TunnelSettings::Name>()
        .Field<&TunnelSettings::Exits>();
}
static const Engine::Described<TunnelSettings> tunnelSettings;

// Described but without a key, so there is no file to look for and Fetch throws.
struct Unmarked {};
void Describe(Engine::TypeBuilder<Unmarked>&) {}
static const Engine::Described<Unmarked> unmarked;

namespace {

TEST(Settings, WithoutAFileAreTheDefaultsOfTheCode) {
    const TestFolders folders;
    SettingsManager manager(Settings::GetReadersForEnvironment());
    const auto settings = manager.Fetch<TunnelSettings>();
    EXPECT_EQ(settings->Length, 40);
    // Compares the pointers: the second call returns the kept object and doesn't read again.
    EXPECT_EQ(manager.Fetch<TunnelSettings>(), settings);

    folders.PutApplicationData("settings/city_tunnel.json", "{ half a text");
    // The flag forces a new reading. Text that can't be parsed counts like a missing file and
    // gives the defaults of the code.
    EXPECT_EQ(manager.Fetch<TunnelSettings>(true)->Length, 40);
}

TEST(Settings, AFileSetsAllNumbersAndFlagsButOnlyTheTextsThatItNames) {
    const TestFolders folders;
    folders.PutApplicationData("settings/city_tunnel.json", R"({"Length": 90})");
    const auto settings = SettingsManager(Settings::GetReadersForEnvironment()).Fetch<TunnelSettings>();
    EXPECT_EQ(settings->Length, 90);
    // Once a file exists, a number it leaves out takes its declared default, 5, and not the 3 of
    // the code.
    EXPECT_EQ(settings->Lamps, 5);
    // A flag without a declared default becomes false, although the code says true.
    EXPECT_FALSE(settings->IsDark);
    // Texts and lists are different: left out, they keep the value of the code.
    EXPECT_EQ(settings->Name, "Northern tunnel");
    EXPECT_THAT(settings->Exits, testing::ElementsAre(1, 2));
}

TEST(Settings, AnEmptyTextOrListIsAValueAndNullIsNone) {
    const TestFolders folders;
    const auto read = [&folders](const char* text) {
        folders.PutApplicationData("settings/city_tunnel.json", text);
        // A new manager for each text, as an old one would return what it has kept.
        return SettingsManager(Settings::GetReadersForEnvironment()).Fetch<TunnelSettings>();
    };
    EXPECT_EQ(read(R"({"Name": "", "Exits": []})")->Name, "");
    EXPECT_THAT(read(R"({"Name": "", "Exits": []})")->Exits, testing::IsEmpty());
    // Null counts as left out, so the name of the code stays.
    EXPECT_EQ(read(R"({"Name": null, "Lamps": null})")->Name, "Northern tunnel");
}

TEST(Settings, AFileThatDoesNotFitIsReportedOnce) {
    const TestFolders folders;
    folders.PutApplicationData("settings/city_tunnel.json", R"({"Length": "long"})");
    std::vector<std::string> lines;
    const auto reading = Engine::ReadLog([&](const Engine::LogLine& line) { lines.emplace_back(line.text); });

    SettingsManager manager(Settings::GetReadersForEnvironment());
    // One value of the wrong type is enough to give up the file and use the defaults.
    EXPECT_EQ(manager.Fetch<TunnelSettings>()->Length, 40);
    manager.Fetch<TunnelSettings>();

    // One line for two calls: the defaults are kept like a proper result, so the file isn't tried
    // again.
    EXPECT_THAT(lines, testing::ElementsAre(testing::HasSubstr("city/tunnel")));
    EXPECT_THROW(manager.Fetch<Unmarked>(), Engine::Exception);
    // A failure isn't kept, so asking again throws again.
    EXPECT_THROW(manager.Fetch<Unmarked>(), Engine::Exception);
}

using Logging::LogChannels;
using Logging::LogLevel;

TEST(LogChannels, KeepTheFirstChannelOfAName) {
    const auto first = LogChannels::Engine("Tunnel", LogLevel::Error | LogLevel::Info);
    // The level given here is ignored because the name is already taken.
    EXPECT_EQ(LogChannels::Engine("Tunnel", LogLevel::None), first);
    EXPECT_EQ(first->Level(), LogLevel::Error | LogLevel::Info);

    const auto second = std::make_shared<Logging::LogChannelEngine>("Tunnel", LogLevel::All);
    // Register hands back what it was given even when the name is taken, but a later lookup still
    // finds the first channel.
    EXPECT_EQ(LogChannels::Register(second), second);
    EXPECT_EQ(LogChannels::Engine("Tunnel", LogLevel::All), first);
}

TEST(Log, WritesWhatTheChannelsLevelLetsThrough) {
    std::vector<std::string> lines;
    const auto reading = Engine::ReadLog([&](const Engine::LogLine& line) { lines.emplace_back(line.text); });
    const Logging::Log log(std::make_shared<Logging::LogChannelEngine>("Tunnel", LogLevel::Error | LogLevel::Info));

    log.InfoFormat("{0} of {1} lamps", 3, 5);
    // Dropped, since the channel's level has errors and infos but no warnings.
    log.Warning("it is dark");
    log.Error("it is flooded");
    log.Exception(std::runtime_error("it fell in"));
    Logging::Log::Null.Error("nobody hears it");

    // An exception is written with its type, the scope marks turned into a dot, and without the
    // channel's name in front.
    EXPECT_THAT(lines, testing::ElementsAre("[Tunnel] 3 of 5 lamps", "[Tunnel] it is flooded",
                                            "std.runtime_error: it fell in"));
}

/// The levels are read once in a process, so this needs one of its own.
TEST(LogChannelsDeathTest, TakeTheirLevelsFromTheSettings) {
    // This style starts the test program anew for the child, so no earlier test there has caused
    // the levels to be read.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto readLevels = [] {
        const TestFolders folders;
        folders.PutApplicationData("settings/qarvo.logging.channels.json", R"({"Levels": {"ShopManager": 0}})");
        // The file's 0 overrides the level asked for in the code; UI, which the file doesn't name,
        // keeps its own.
        const bool isSilent = LogChannels::Engine("ShopManager", LogLevel::All)->Level() == LogLevel::None;
        const bool isAsInCode = LogChannels::Engine("UI", LogLevel::All)->Level() == LogLevel::All;
        // Leaves at once without running destructors; the exit code is all that the parent gets to
        // see.
        std::_Exit(isSilent && isAsInCode ? 0 : 1);
    };
    EXPECT_EXIT(readLevels(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace QARVO::Core::Settings
