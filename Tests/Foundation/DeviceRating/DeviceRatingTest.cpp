/*
 * Checks how a device's score turns into a level, engine settings and available features, and how
 * scene objects follow those features. Start builds the data assets in a world of its own and
 * fills their hidden fields by name; Initialize then rates the device and applies the profile. The
 * rating outlives a Start, so two of them under one TestFolders act as two runs of the game. Scene
 * objects learn of the features only after OpenRegistry has made the system known.
 */
#include "Engine/Application.h"
#include "Engine/Json/JsonObject.h"
#include "Engine/Platform/Preferences.h"
#include "Foundation/Device/DeviceQualityRating.h"
#include "Foundation/DeviceRating/DeviceQualityFeatureController.h"
#include "Foundation/DeviceRating/DeviceRatingSystem.h"
#include "Foundation/Versions/GameVersion.h"
#include "Presentation/Effects/PickupEffects.h"
#include "Tests/Game.h"
#include "Tests/TestFolders.h"
#include "Tests/TestWorld.h"

namespace QARVO::Common::DeviceRating {
namespace {

using Components::Utilities::Device::DeviceQualityRating;

/// One start of the game on a device that scores 60 of 100.
class Start {
public:
    // A profile's level is the upper end of its band: 60 is above 50 and so falls to the profile
    // of 75. Its features, 52, are the bits 4, 16 and 32.
    explicit Start(const char* config = R"({"_deviceQualityProfiles": [
        {"_deviceLevel": 5}, {"_deviceLevel": 25}, {"_deviceLevel": 50, "_fpsCap": 3},
        {"_deviceLevel": 75, "_availableFeatures": 52, "_fpsCap": 1, "_qualityLevel": 2}, {"_deviceLevel": 100}],
        "_androidDevices": [{"_model": "Nokia", "_rating": 50}]})") {
        SetScore(60);
        Engine::OverwriteFromJson(_config, config);
        Set("_config", _config);
        Set("_version", version);
        Set("_deviceQualityRating", _rating);
        version.MajorVersion = 1;
    }
    // The other measures are set to zero so that they add nothing. With the interval 0 to 100, a
    // score of 60 needs 60 * 512 = 30720 of memory.
    void SetScore(int score) {  // of a scale from 0 to 100, by memory alone
        Engine::Device& device = Engine::Device::Current();
        device.graphicsMemory = device.graphicsShaderLevel = device.processorFrequency = 0;
        device.processorCount = 0;
        device.systemMemory = score * 512;
        Engine::OverwriteFromJson(_rating, R"({"_intervalMinScoreValue": 0, "_intervalMaxScoreValue": 100})");
    }

    void OpenRegistry() {
        Engine::SceneObject& object = world.CreateObject("Systems");
        // Inactive until the list is filled, so that the registry comes up with the system already
        // in it.
        object.SetActive(false);
        auto& registry = object.AddComponent<SystemProvider>();
        // The field is reached by name as a bare pointer, so the cast below must match its
        // declared type exactly.
        void* const systems = registry.Type().FindField("_systems")->In(&registry);
        *static_cast<std::vector<Engine::Ref<DataAssetSystem>>*>(systems) = {system};
        object.SetActive(true);
    }

    // Declared ahead of the assets because their initializers create them in it; members are built
    // in the order of declaration.
    Dunrail::TestWorld world;

private:
    void Set(const char* field, Engine::DataObject& object) {
        // The result is used unchecked, so the name must be that of an existing field.
        const Engine::FieldInfo* info = system.Type().FindField(field);
        info->type->set(info->In(&system), Engine::Ref<Engine::DataObject>(object));
    }
    DeviceQualityConfig& _config = world.CreateData<DeviceQualityConfig>("Config");
    DeviceQualityRating& _rating = world.CreateData<DeviceQualityRating>("Rating");

public:
    GameVersion& version = world.CreateData<GameVersion>("Version");
    DeviceRatingSystem& system = world.CreateData<DeviceRatingSystem>("DeviceRatingSystem");
};

TEST(DeviceRatingSystem, RatesTheDeviceOnceForEachVersion) {
    const TestFolders folders;
    {
        Start first;
        first.system.Initialize();
        EXPECT_EQ(first.system.DeviceRating, 60);
        EXPECT_EQ(first.system.DeviceLevel(), DeviceLevels::High);
        EXPECT_TRUE(first.system.HasSetRatingThisRun);
        EXPECT_EQ(Engine::Quality::TargetFrameRate(), 60);
        EXPECT_EQ(Engine::Quality::Level(), 2);
        EXPECT_TRUE(Engine::Quality::HasShaderKeyword("SHADER_QUALITY_HIGH"));
        EXPECT_TRUE(Engine::Quality::HasShaderKeyword("OBJECT_RIMLIGHT"));
    }
    // The assets are new but the version is still 1.0.0, so the stored 60 wins over the score of
    // 20 that the device would get now.
    Start second;
    second.SetScore(20);
    second.system.Initialize();
    EXPECT_EQ(second.system.DeviceRating, 60);
    EXPECT_FALSE(second.system.HasSetRatingThisRun);

    // Any other version makes the stored rating stale; here a new patch number is enough to have
    // the device measured again.
    second.version.PatchVersion = 4;
    second.system.Initialize();
    EXPECT_EQ(second.system.DeviceRating, 20);
    EXPECT_EQ(second.system.BootstrapTimeout(), 10);
    // The keywords of the first run have to be switched off, not merely left unset, since they
    // belong to the engine and outlive the system.
    EXPECT_FALSE(Engine::Quality::HasShaderKeyword("SHADER_QUALITY_HIGH"));
    EXPECT_FALSE(Engine::Quality::HasShaderKeyword("OBJECT_RIMLIGHT"));
    // The profile of 25 names no quality level, and the 2 set by the first run still stands.
    EXPECT_EQ(Engine::Quality::Level(), 2);
}

TEST(DeviceRatingSystem, KnowsSomeDevicesByName) {
    const TestFolders folders;
    Start start;
    Engine::Device::Current().platform = Engine::Platform::Android;
    // The entry "Nokia" matches as a part of the model name, and its rating of 50 replaces the
    // measured 60.
    Engine::Device::Current().model = "HMD Nokia 8";
    // A screen that reports no refresh rate must not pull the target frame rate down to zero.
    Engine::Device::Current().refreshRate = 0;
    start.system.Initialize();
    EXPECT_EQ(start.system.BootstrapTimeout(), 4);
    EXPECT_EQ(Engine::Quality::TargetFrameRate(), 60);
    EXPECT_TRUE(start.system.GetSystemInfo().starts_with(
        "Current Device Level: Medium[50]\n\nModel: HMD Nokia 8\nGPU Name: OpenGL ES\n"));
}

TEST(DeviceRatingSystem, GoesOnWithoutAProfile) {
    const TestFolders folders;
    // The only band ends at 25, so a score of 60 fits nowhere.
    Start start(R"({"_deviceQualityProfiles": [{"_deviceLevel": 25}]})");
    start.system.Initialize();
    start.OpenRegistry();
    // Without a profile no feature is available, and the rotator switches itself off.
    EXPECT_FALSE(start.world.Spawn<Dunrail::PickupRotator>("Coin").IsEnabled()) << "that is a feature";
    EXPECT_EQ(start.system.BootstrapTimeout(), 0);
    EXPECT_TRUE(start.system.IsSupportedDevice());
    // The gap is reported as an error, while Initialize itself returns normally.
    start.world.errors.Expect("has no profile for a device rated 60");
}

TEST(QualitySceneObjectToggler, ShowsItsObjectWhereAnyFeatureIsAvailable) {
    const TestFolders folders;
    Start start;
    start.system.Initialize();
    // Spawns a fresh toggler for the given features and lets the world take one short step before
    // looking, so that the toggler has had its turn.
    const auto isShown = [&](Features features) {
        auto& toggler = start.world.Spawn<QualitySceneObjectToggler>("Glow", {{"_toCheck", features}});
        start.world.Step(0.01f);
        return toggler.Object().IsActive();
    };
    EXPECT_TRUE(isShown(Features::WorldMap_VFX));  // nobody to ask yet

    start.OpenRegistry();
    EXPECT_FALSE(isShown(Features::WorldMap_VFX));
    // Of these two bits the profile has 4 but not 64 (52 = 4 + 16 + 32): one match is enough to
    // show the object.
    EXPECT_TRUE(isShown(static_cast<Features>(4 | 64)));
}

TEST(GameVersion, TellsItsTagAndBuild) {
    Dunrail::TestWorld world;
    auto& version = world.CreateData<GameVersion>("Version");
    version.MajorVersion = 5;
    version.MinorVersion = 2;
    version.PatchVersion = 1;
    version.VersionTag = "rc";
    // A debug build shows "dev" in place of the tag in the text for display, while GetVersion
    // keeps the tag that was set.
    const std::string tag = Engine::Application::IsDebugBuild() ? "dev" : "rc";
    EXPECT_EQ(version.GetGameVersion(), "5.2.1-" + tag);
    version.BuildNumber = 1234;
    EXPECT_EQ(version.GetGameVersion(), "5.2.1-" + tag + " (1234)");
    EXPECT_EQ(version.GetVersion().ToString(), "5.2.1-rc");
}

/// What only adorns would cost time that they don't have.
TEST(WeakDevices, DoWithoutAdornments) {
    Dunrail::Game game;
    for (const int rating : {5, 94}) {
        // Written straight to the preferences, so that Initialize takes this rating over instead
        // of measuring the machine that runs the test.
        Engine::Preferences::SetInt("deviceRating.Rating", rating);
        game.FindData<DeviceRatingSystem>("DeviceRating")->Initialize();
        for (const char* const name : {"BoardTail", "FlockModel", "ItemModel", "Petals"}) {
            Engine::SceneObject& made = Engine::Copy(*Engine::ContentStore::Current().FindTemplate(name));
            const auto adornment = made.Find<QualitySceneObjectToggler>(Engine::Scope::WholeTree);
            // Ends the test here if the template has lost its toggler, since the next line uses
            // it.
            ASSERT_TRUE(adornment) << name;
            EXPECT_EQ(adornment->Object().IsActive(), rating > 25) << name;
        }
    }
}

}  // namespace
}  // namespace QARVO::Common::DeviceRating
