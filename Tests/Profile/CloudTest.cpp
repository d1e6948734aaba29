/*
 * Plays one player's profile on two simulated devices that share a single cloud copy, and checks
 * what is merged, uploaded or held back. Device::Play runs a whole session: it loads the profile,
 * lets the test change it, asks for a remote save and steps until nothing is pending. The fake
 * cloud can be out of reach, lose its answers or change the game in the middle of an upload. The
 * tests then compare coins, identity and the number of uploads, and some edit the stored text to
 * imitate other versions.
 */
#include "Engine/Application.h"
#include "Engine/Platform/Files.h"
#include "Foundation/Storage/Checksum.h"
#include "Foundation/Text/StringUtility.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Tests/Profile/ProfileStart.h"
#include "Tests/Screens.h"

#include <thread>

namespace QARVO::Dunrail::Meta {
namespace {

/// Keeps one copy, as the back end does for each player.
struct FakeCloud final : IProfileCloud {
    std::string copy;
    int version = 1;
    bool isReachable = true;
    bool losesAnswers = false;  // it stores, and nobody hears of it
    int uploads = 0;
    std::function<void()> meanwhile;  // happens during the next upload

    bool IsAllowToSyncToCloud() const override { return true; }
    bool IsAvailable() const override { return isReachable; }
    std::string GetUserId() const override { return "ann"; }
    Engine::Task<Copy> GetProfile() override { co_return Copy{isReachable, isReachable ? copy : "", version}; }
    // The copy is replaced before the callback runs and before the answer is given. So a change
    // made by the callback isn't in this upload, and a lost answer still leaves the new copy in
    // the cloud.
    Engine::Task<Receipt> StoreProfile(std::string profile, int format) override {
        if (!isReachable)
            co_return Receipt{false, "no network"};
        copy = std::move(profile);
        version = format;
        ++uploads;
        // The callback is taken out before it is called, so it runs for one upload only, even if
        // it leads to another.
        if (const auto happens = std::exchange(meanwhile, {}))
            happens();
        co_return Receipt{!losesAnswers, "time-out"};
    }
};

/// One of a player's devices. Each has folders of its own, and one plays at a time.
struct Device {
    Device(FakeCloud& shared, Engine::ChosenClock& time) : cloud(shared), clock(time) {}

    /// Starts the game, plays, and ends with the save point of the run's end.
    template <class F>
    void Play(F play, const char* error = nullptr) {
        // Sessions get different times, so that one played later also looks later to the code that
        // merges.
        clock.Advance(Engine::TimeSpan::Minutes(1));
        // The folder has to be set before the world and the profile exist, or the device would
        // load the other one's files.
        Engine::Folders::SetPersistent(folder);
        TestWorld world;
        if (error)
            world.errors.Expect(error);
        ProfileManager& profiles = AppManagers::Profiles();
        // The cloud is connected before the profile is loaded, so that loading can already take
        // its copy into account.
        profiles.ConnectCloud(&cloud);
        play(LoadProfile());
        profiles.ExecuteRemoteSavePoint();
        // The limit turns a save that never finishes into a failed expectation instead of a test
        // that hangs.
        for (int frame = 0; frame < 5000 && profiles.HasPendingSaves(); ++frame)
            Step(world);
        EXPECT_FALSE(profiles.HasPendingSaves());
    }

    FakeCloud& cloud;
    Engine::ChosenClock& clock;
    std::string folder = NewFolder();

    // Frames pass in game time, but the saving also needs real time on other threads, hence the
    // short sleep.
    static void Step(Engine::World& world) {
        AppManagers::Profiles().Update();
        world.Step(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the workers
    }

private:
    // The number is shared by the whole process, so two devices don't get the same folder. The
    // path is built when the device is constructed, before Play points the persistent folder
    // elsewhere.
    static std::string NewFolder() {
        static int number = 0;
        const std::string path = Engine::Folders::Persistent() + "/device" + std::to_string(++number);
        Engine::Files::MakeFolders(path);
        return path;
    }
};

// The order of the members matters: the folders must be in place before the devices make theirs,
// and the devices keep references to the clock and the cloud.
struct Cloud : testing::Test {
    const TestFolders folders;
    Engine::ChosenClock clock{*Engine::DateTime::From(2024, 5, 6, 12, 0, 0, Engine::DateTimeKind::Utc)};
    FakeCloud cloud;
    Device first{cloud, clock}, second{cloud, clock};

    static void Nothing(ProfileModel&) {}
    // The amount is captured by value, since the returned function outlives this call.
    static auto Earn(int coins) {
        return [coins](ProfileModel& profile) {
            profile.Wallet.AddCurrency(CurrencyType::Coins, coins, RewardOrigin::Run);
        };
    }
    static auto Expect(int coins) {
        return [coins](ProfileModel& profile) { EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), coins); };
    }
};

TEST_F(Cloud, BringsAPlayersProgressToHisNewDevice) {
    std::string id;
    first.Play([&](ProfileModel& profile) {
        Earn(500)(profile);
        id = profile.Identity.ProfileID;
    });
    // Both names have nine letters, so nothing else in the text moves. If the name weren't there,
    // replace would throw and the test would fail rather than pass by accident.
    cloud.copy.replace(cloud.copy.find("cloudSync"), 9, "cloudLost");  // its hash can't be read
    second.Play([&](ProfileModel& profile) {
        Expect(500)(profile);
        EXPECT_EQ(profile.Identity.ProfileID, id);
        EXPECT_TRUE(profile.Tutorial.RunTutorialCompleted);
    });
}

TEST_F(Cloud, IsNeverReplacedByADeviceThatHasNotSeenIt) {
    first.Play(Earn(500));
    cloud.isReachable = false;
    second.Play(Earn(20));
    // The one upload is that of the first device. The second has changes of its own, but holds
    // them back while it can't see the copy.
    EXPECT_EQ(cloud.uploads, 1);

    // The network is back in the middle of the game: it merges at the next save point, and then uploads.
    second.Play([&](ProfileModel& profile) {
        Expect(20)(profile);
        cloud.isReachable = true;
    });
    // The merged wallet holds 500 on both devices, neither the 20 of the second nor a sum of 520.
    EXPECT_EQ(cloud.uploads, 2);
    first.Play(Expect(500));
    second.Play(Expect(500));
}

/// Screens and goals are built anew then, which no run may see.
TEST_F(Cloud, IsMergedAfterAnHourAwayAndToldOfAfterTheRun) {
    second.Play(Earn(500));
    // The copy with 500 coins is put aside, so that the first device starts without it and meets
    // it only after its time in the background.
    const std::string later = std::exchange(cloud.copy, "");
    first.Play([&](ProfileModel& profile) {
        int told = 0;
        const auto merged =
            AppManagers::Profiles().OnProfileMerged.Subscribe({&told, [&told](ProfileModel&) { ++told; }});
        const auto waitFor = [](const auto& isSo) {  // however busy the machine is
            for (int frame = 0; frame < 5000 && !isSo(); ++frame)
                Device::Step(Engine::World::Current());
        };
        // This is a reference, so the assignments below switch the manager's own flag.
        bool& isInRun = AppManagers::CoreRunner().IsInActiveRun;
        isInRun = true;
        // Losing focus, two hours passing and getting focus back is what makes the profile look at
        // the cloud again in the middle of a session.
        Engine::Application::OnFocus().Raise(false);
        clock.Advance(Engine::TimeSpan::Hours(2));
        cloud.copy = later;
        Engine::Application::OnFocus().Raise(true);
        waitFor([&profile] { return profile.Wallet.GetCurrency(CurrencyType::Coins) == 500; });
        Expect(500)(profile);
        // The coins have already been merged at this point, but the event waits until the run is
        // over.
        EXPECT_EQ(told, 0);
        isInRun = false;
        waitFor([&told] { return told > 0; });
        EXPECT_EQ(told, 1);
    });
}

TEST_F(Cloud, IsNeverReplacedByADeviceThatCannotReadIt) {
    // A copy of format 3 is left alone without an error, while text that fails to parse as format
    // 2 is reported. In neither case may the device upload over it.
    for (const auto& [format, error] :
         {std::pair(3, static_cast<const char*>(nullptr)), std::pair(2, "Read Profile Failed")}) {
        cloud.copy = "what nobody here understands";
        cloud.version = format;
        first.Play(Earn(20), error);
        EXPECT_EQ(cloud.uploads, 0);
    }
    // Both sessions above kept their 20 coins locally, which makes 40. The error comes again
    // because the unreadable copy is still in the cloud.
    first.Play(Expect(40), "Read Profile Failed");
}

/// Two devices, of which one has been updated.
TEST_F(Cloud, KeepsTheModelsThatOnlyALaterVersionCanRead) {
    first.Play(Earn(500));
    const std::string ours = R"("wallet":{"version":2)", later = R"("wallet":{"version":3)";
    cloud.copy.replace(cloud.copy.find(ours), ours.size(), later);
    second.Play(Earn(20), "Failed to read version - 3");
    // Still the upload of the first device: the second keeps its 20 coins to itself rather than
    // overwrite a wallet it can't read.
    EXPECT_EQ(cloud.uploads, 1);

    cloud.copy.replace(cloud.copy.find(later), later.size(), ours);  // the other one is updated, too
    second.Play(Expect(500));
    EXPECT_EQ(cloud.uploads, 2);
}

TEST_F(Cloud, TakesWhatChangesDuringAnUploadWithTheNextOne) {
    first.Play([&](ProfileModel& profile) {
        Earn(100)(profile);
        // The cloud has stored its copy with 100 coins when this adds 20. The save point at the
        // end of Play must notice the difference and send 120.
        cloud.meanwhile = [&profile] { Earn(20)(profile); };
        AppManagers::Profiles().ExecuteRemoteSavePoint();
        for (int frame = 0; frame < 5000 && AppManagers::Profiles().HasPendingSaves(); ++frame)
            Device::Step(Engine::World::Current());
    });
    second.Play(Expect(120));
}

// The first device believes that its upload failed, though the cloud holds its 100 coins. The
// second adds 50 to them, and the first must then arrive at 150 and not count its own 100 twice.
TEST_F(Cloud, LosesNothingWhenAnAnswerIsLost) {
    cloud.losesAnswers = true;
    first.Play(Earn(100));
    cloud.losesAnswers = false;
    second.Play(Earn(50));
    first.Play(Expect(150));
    second.Play(Expect(150));
}

/// Other versions compare these hashes.
TEST_F(Cloud, CarriesTheHashOfItsTextWithTheHashBefore) {
    first.Play(Earn(5));
    // The models are stored as JSON text inside JSON, so their quotes are escaped, and the next
    // backslash marks the end of the hash. The copy is taken by value, which leaves the cloud's
    // text as it was.
    const auto lastSync = [](std::string copy, const std::string& replacement) {
        const std::string key = "\\\"lastSync\\\":\\\"";
        const auto begin = copy.find(key) + key.size(), end = copy.find('\\', begin);
        const std::string hash = copy.substr(begin, end - begin);
        return std::pair(hash, copy.replace(begin, end - begin, replacement));
    };
    // The hash can't cover itself. It is computed while the field still holds the previous value,
    // which is "default" before the first sync, so that value is put back before hashing.
    const auto [hash, before] = lastSync(cloud.copy, "default");
    EXPECT_EQ(hash, Components::Utilities::FormatUtilities::FormatLowercaseHex(
                        Common::Utility::Checksum::ComputeSHA1(before)));
}

TEST_F(Cloud, IsReadInTheFormOfThePreviousRelease) {
    cloud.copy = R"({"wallet":{"currencies":{"1":1200}},"profileID":"old-player","highscore":99,
                     "creationDate":"2018-05-06T07:08:09Z"})";
    first.Play([](ProfileModel& profile) {
        Expect(1200)(profile);
        EXPECT_EQ(profile.Identity.ProfileID, "old-player");
        EXPECT_EQ(profile.Stats.Highscore, 99);
        // The text above carries no hash of an earlier sync, so this fixed one takes its place.
        EXPECT_EQ(profile.CloudSync.LastSync, "legacy_hash_dummy");
    });
}

/// Many close the game while they look at their result.
TEST_F(Cloud, HoldsWhatARunHasBroughtAsSoonAsItEnds) {
    ScreenGame game;
    AppManagers::Profiles().ConnectCloud(&cloud);
    AppManagers::Profiles().ExecuteRemoteSavePoint();
    // Waits for the first upload, so that the one looked for below can only come from the run.
    for (int frame = 0; frame < 600 && cloud.uploads == 0; ++frame)
        game.Frame();
    game.StartRun();
    ProfileManager::Current()->Wallet.SetCurrency(CurrencyType::Coins, 500);
    AppManagers::CoreRunner().RunSessionData().AddCoins(4000);
    game.Runner().Stumble()->Kill({});
    game.Until("Reset", 10.0f);
    // 500 coins in the wallet and 4000 from the run make 4500. The test asks for no save point
    // after the run, so the end of the run has to bring one about.
    const auto isThere = [this] { return cloud.copy.find(R"({\"value\":4500,)") != std::string::npos; };
    for (int frame = 0; frame < 600 && !isThere(); ++frame)
        game.Frame();
    EXPECT_TRUE(isThere());
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
