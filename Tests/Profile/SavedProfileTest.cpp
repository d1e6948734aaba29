/*
 * Plays several starts of the game on one TestFolders and checks what the profile carries from one
 * to the next. An inner block is usually one run of the game: it loads what lies in the folder,
 * changes models and saves, while the folders outlive it. Between the blocks the tests delete,
 * cut, rename or block files, to stand for kills, lost files, other releases and full disks.
 * Changes reach the files by Update or a save point, and WaitForWrites has to come before a test
 * looks at the disk or takes an obstacle away again.
 */
#include "App/AppCore.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Preferences.h"
#include "GameData/Records/General.h"
#include "Tests/Profile/ProfileStart.h"
#include "Tests/Profile/Saved.h"

#include <sys/resource.h>
#include <atomic>
#include <csignal>
#include <filesystem>
#include <set>
#include <thread>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::Files;
using Engine::Preferences;

std::string FileOf(const TestFolders& folders, const std::string& name) {
    return folders.Persistent() + "/profile/" + name;
}

TEST(SavedProfile, ComesBackAtTheNextStart) {
    const TestFolders folders;
    // Lives outside the block, for the first start is gone when the second one is compared with
    // it.
    std::string id;
    {
        ProfileStart first;
        first.profile.Wallet.AddCurrency(CurrencyType::Coins, 1234, RewardOrigin::Run);
        first.profile.Boards.AddBoard("bouncer", "trail");
        // The run never ends in this start, so its 6 coins and its box stay in WalletOnRun. The
        // next start has to pay them out: 1234 + 6 = 1240.
        first.profile.WalletOnRun.SetCoins(6);
        Meta::PendingLootboxes boxes;
        boxes.AddPendingLootBox("mystery_box", RewardOrigin::Pickup, 1);
        first.profile.WalletOnRun.SetLootboxes(boxes);
        // A region that the device does not report, so that the second start has something to
        // replace.
        first.profile.DataConsent.Region = "nowhere";
        id = first.profile.Identity.ProfileID;
        EXPECT_TRUE(first.profile.Identity.IsNewAccount);
        first.Save();
    }
    ProfileStart second;
    EXPECT_EQ(second.profile.Identity.ProfileID, id);
    EXPECT_FALSE(second.profile.Identity.IsNewAccount);
    EXPECT_EQ(second.profile.Boards.GetBoardActiveUpgrades("bouncer"), std::vector<std::string>{"trail"});
    EXPECT_EQ(second.profile.Wallet.GetCurrency(CurrencyType::Coins), 1240);  // with those of the broken run
    EXPECT_EQ(second.profile.WalletOnRun.Coins, 0);
    // The box was added with Pickup, but once the broken run is paid out it waits in the wallet
    // under Run.
    EXPECT_TRUE(second.profile.Wallet.DequeueLootBox(RewardOrigin::Run));
    EXPECT_EQ(second.profile.DataConsent.Region, AppCore::Instance().Language.DeviceRegion()) << "he has moved";
    // The start has already emptied the run wallet into the wallet, so paying out once more must
    // add nothing.
    second.profile.ApplyOnRunWallet();
    EXPECT_FALSE(second.profile.Wallet.DequeueLootBox(RewardOrigin::Run)) << "the same box twice";
}

TEST(SavedProfile, PaysOnceForARunThatNeverEnded) {
    const TestFolders folders;
    {
        ProfileStart broken;
        broken.profile.WalletOnRun.SetCoins(6);
        broken.Save();
    }
    // The first of these starts pays the 6 coins, and the other two must find the run wallet
    // empty. Were the payment saved without the emptied run wallet, the second start would show
    // 12.
    for (int start = 0; start < 3; ++start) {
        ProfileStart next;
        EXPECT_EQ(next.profile.Wallet.GetCurrency(CurrencyType::Coins), 6);
        next.Save();
    }
}

TEST(SavedProfile, GivesANewcomerHisPresentsOnce) {
    const TestFolders folders;
    // The flag is also the expected answer: the first pass finds empty folders, the second one the
    // profile that the first has left.
    for (const bool isNew : {true, false}) {
        // A ProfileStart would load the profile while it is constructed, before the presents could
        // be put into the game data. So the world comes first, then the presents, then the load.
        TestWorld world;
        GameDataManager::Instance().General()->NewProfileRewards = {{Data::RewardType::Currency, "Coins", 500}};
        const ProfileModel& profile = LoadProfile();
        EXPECT_EQ(profile.Identity.IsNewAccount, isNew);
        // 500 in both passes: given in the first, read from the files in the second. Presents
        // given twice would make it 1000.
        EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 500);
        AppManagers::Profiles().Update();
    }
}

TEST(SavedProfile, GivesAPlayerOneNewIdentityWhenHisFileWasLost) {
    const TestFolders folders;
    {
        ProfileStart first;
        first.profile.Wallet.SetCurrency(CurrencyType::Coins, 500);
        first.Save();
    }
    // Only the identity goes. The other files still show that somebody has played here.
    Files::Delete(FileOf(folders, "identity.json"));
    std::set<std::string> identities;
    for (int start = 0; start < 2; ++start) {
        const ProfileStart game;
        identities.insert(game.profile.Identity.ProfileID);
        // The new identity has to get to the disk by itself, as nobody calls Save here.
        AppManagers::Profiles().Update();
    }
    // A set holds equal strings once. Had the first start not stored its new ProfileID, the second
    // would make another one and the size would be 2.
    EXPECT_EQ(identities.size(), 1u);
}

TEST(SavedProfile, TakesOverWhatLayAmongThePreferences) {
    const TestFolders folders;
    {
        const TestWorld earlier;
        // One number serves all three keys: it is the highscore itself, and for the other two it
        // only has to differ from 0. Muted is turned round on its way, so SoundEnabled must come
        // out false.
        for (const char* key : {"Highscore", "RunTutorialCompleted", "Muted"})
            Preferences::SetInt(key, 4711);
        Preferences::Save();
    }
    // The second start loses the folder that the first one may have written, and must still find
    // the old values. The third start goes on with what the second has left.
    for (const bool wasKilledBefore : {false, true, false}) {
        if (wasKilledBefore)  // before anything was written
            std::filesystem::remove_all(folders.Persistent() + "/profile");
        // Has to be asked before the start, which may bring the marker itself. Without a marker
        // the old keys must still be among the preferences, for they are the only copy. With a
        // marker they must be gone.
        const bool isFirst = !Files::Exists(FileOf(folders, "profile_flag.json"));
        const ProfileStart game;
        EXPECT_EQ(game.profile.Stats.Highscore, 4711);
        EXPECT_TRUE(game.profile.Tutorial.RunTutorialCompleted);
        EXPECT_FALSE(game.profile.Settings.SoundEnabled);
        EXPECT_EQ(Preferences::Has("Highscore"), isFirst);
    }
}

TEST(SavedProfile, ReachesTheDiskWithoutAnotherFrameWhenTheFocusGoes) {
    const TestFolders folders;
    {
        ProfileStart first;
        // Gets the first full save out of the way, so that what is found later can only come from
        // the changes below.
        first.Save();
        first.profile.Wallet.SetCurrency(CurrencyType::Keys, 3);
        first.profile.Stats.AddTimeInRuns(5.0f);  // only marks it dirty
        // No Update follows from here on. Whatever is not handed over by the loss of focus, or by
        // the change of the run wallet after it, would be missing at the next start.
        first.Focus(false);
        first.profile.WalletOnRun.SetKeys(1);  // as the run does when it pauses
        ProfileSaveProcessor::WaitForWrites();
    }
    ProfileStart second;
    // 3 from the wallet and 1 from the run wallet, which the second start pays out.
    EXPECT_EQ(second.profile.Wallet.GetCurrency(CurrencyType::Keys), 4);
    EXPECT_EQ(second.profile.Stats.TotalTimeInRuns, 5.0f);
}

TEST(SavedProfile, WritesAModelAgainThatChangesDuringItsWrite) {
    const TestFolders folders;
    {
        ProfileStart first;
        first.Save();
        first.profile.Wallet.SetCurrency(CurrencyType::Keys, 1);
        // Takes the wallet with 1 key and begins to write it. The change to 2 comes before anybody
        // waits for that write, so the end of the write must not pass the newer number off as
        // saved.
        AppManagers::Profiles().Update();
        first.profile.Wallet.SetCurrency(CurrencyType::Keys, 2);
        // One round can end the first write and begin the second, the next one can end that. The
        // third is to spare.
        for (int frame = 0; frame < 3; ++frame) {
            ProfileSaveProcessor::WaitForWrites();
            AppManagers::Profiles().Update();
        }
        ProfileSaveProcessor::WaitForWrites();
    }
    // The temporary start lives until the whole statement is done, so the profile is still there
    // when its keys are compared.
    EXPECT_EQ(ProfileStart().profile.Wallet.GetCurrency(CurrencyType::Keys), 2);
}

/// One of two files can't be written, which is as good as a game that is killed between them.
TEST(SavedProfile, IsSavedTogetherOrNotAtAll) {
    const TestFolders folders;
    const std::string boards = FileOf(folders, "boards_inventory.json"), before = folders.Persistent() + "/before";
    {
        ProfileStart first;
        first.Save();
        // A folder takes the name of the file, and it is not empty, so that no file can be moved
        // over it and it can't be cleared away as an empty one.
        std::filesystem::rename(boards, before);
        std::filesystem::create_directories(boards + "/in the way");
        // The report names the wallet, although it is the file of the boards that is blocked: both
        // changes belong to the same save.
        first.errors.Expect("[ProfileSaveProcessor]::Write Locally Failed::QARVO.Dunrail.Meta.WalletModel");
        first.profile.Wallet.SetCurrency(CurrencyType::Coins, 5);
        first.profile.Boards.AddBoard("bouncer", "trail");
        AppManagers::Profiles().Update();
        ProfileSaveProcessor::WaitForWrites();
    }
    // Brings back the boards as they were before the purchase. Now the files alone would lack the
    // bouncer, and it can only come from what the broken save has left behind.
    std::filesystem::remove_all(boards);
    std::filesystem::rename(before, boards);
    // Each start finds the number that the one before has set: 5, then 6, then 7. If the rest of
    // the broken save were applied again at each start, the coins would fall back to 5.
    for (const int coins : {5, 6, 7}) {  // at the next start, and at those after it, which find it in the files
        ProfileStart game;
        EXPECT_EQ(game.profile.Wallet.GetCurrency(CurrencyType::Coins), coins);
        EXPECT_TRUE(game.profile.Boards.OwnedBoards.Contains("bouncer"));
        game.profile.Wallet.SetCurrency(CurrencyType::Coins, coins + 1);
        game.Save();
        // The 27 models and the marker make 28, so anything left over from the broken save would
        // show.
        EXPECT_EQ(Files::List(folders.Persistent() + "/profile").size(), 28u);
    }
}

/// One save is still on its way while the next one is put together. Whatever a kill leaves on the disk between the two
/// holds all of a purchase, or nothing.
TEST(SavedProfile, TakesNoHalfOfTheNextSave) {
    const TestFolders folders;
    const std::string folder = folders.Persistent() + "/profile";
    ProfileStart game;
    game.Save();
    // A second view of the same folder, which the test drives by hand: TakeChanges puts changed
    // models into it on this thread, and Save writes them on the other.
    const auto files = std::make_shared<ProfileFiles>(folder);
    const ProfileLocalProvider provider(
        files, std::make_shared<const ModelStreamers>(files, std::make_shared<const ModelMigrators>()));
    // Gives the number that stands right behind the name, or 0 if the name isn't there. The names
    // carry backslashes because a model lies as quoted Json text within the Json of its file.
    const auto numberIn = [](const std::string& text, const std::string& name) {
        const std::size_t at = text.find(name);
        return at == text.npos ? 0 : std::atoi(text.c_str() + at + name.size());
    };
    std::atomic<bool> isOver = false;
    int torn = 0;
    std::thread writer([&] {
        for (int save = 0; save < 100; ++save) {
            files->Save();
            // A new object knows only what is on the disk, as the next start after a kill would,
            // and nothing that files still holds in memory.
            const ProfileFiles afterKill(folder);
            // Both models get the same number before each TakeChanges, so two different numbers
            // mean that one file is from another save than the other. The comparison adds 1 for
            // each such pair.
            torn += numberIn(afterKill.Read("wallet.json"), R"(\"1\":{\"value\":)") !=
                    numberIn(afterKill.Read("wallet_on_run.json"), R"(\"coins\":)");
        }
        isOver = true;
    });
    // Goes on until the writer has made its 100 saves, so that new changes keep arriving in the
    // midst of them.
    for (int number = 1; !isOver; ++number) {
        game.profile.Wallet.Currencies[CurrencyType::Coins].Value = game.profile.WalletOnRun.Coins = number;
        // The numbers were set in the fields directly, so the test marks both models itself.
        game.profile.Wallet.MarkAsDirty();
        game.profile.WalletOnRun.MarkAsDirty();
        provider.TakeChanges(game.profile);
    }
    // The writer alone touches torn until it has been joined, which is why torn needs no atomic
    // while isOver does.
    writer.join();
    EXPECT_EQ(torn, 0);
}

/// "Never" is a date like any other, and time zones would move it.
TEST(SavedProfile, IsTheSameWhereverThePlayerTravels) {
    const TestFolders folders;
    for (const char* const zone : {"UTC+5", "UTC", "UTC-2"}) {
        const Engine::ChosenClock clock(Engine::DateTime::UtcNow(), zone);
        ProfileStart game;
        EXPECT_EQ(game.profile.RewardedPopups.LastCapReset, Engine::DateTime()) << zone;
        EXPECT_EQ(game.profile.Missions.CurrentCompleteWithAdsMissionSetAt, Engine::DateTime()) << zone;
        // Has the dates of all models written anew in this zone, so that the next pass reads in
        // one zone what was written in another.
        for (ModelBase* const model : game.profile.Models())
            model->MarkAsDirty();
        game.Save();
    }
}

// One way to spoil wallet.json, with the report that its reading must give besides the one that
// tells where the file is kept.
struct DamagedWallet {
    const char* text;
    const char* report;  // none: there is nothing to report on
};

TEST(SavedProfile, LosesOnlyTheModelWhoseFileIsDamaged) {
    // The damage lies deeper from case to case: Json that breaks off, a version that is no number,
    // a value above 2147483647, the most that 32 bits with a sign can hold, and a list where
    // currencies are looked up by key.
    const DamagedWallet cases[] = {
        {"", nullptr},
        {"{\"version\":2,\"da", "Failed to parse Json"},
        {R"({"version":"x","data":"{}"})", "[ModelLocalStreamer]::Read::wallet.json"},
        {R"({"version":2,"data":"{\"currencies\":{\"1\":{\"value\":3000000000}}}"})",
         "[ModelLocalStreamer]::Read::wallet.json"},
        {R"({"version":2,"data":"{\"currencies\":[1]}"})", "[ModelLocalStreamer]::Read::wallet.json"},
    };
    for (const DamagedWallet& damaged : cases) {
        SCOPED_TRACE(damaged.text);
        const TestFolders folders;
        {
            ProfileStart first;
            // Lies in a file of its own, so it has to survive the loss of the wallet.
            first.profile.Stats.SetHighscore(12);
            first.profile.CloudSync.SetLastSync("abc");
            first.Save();
        }
        Files::WriteText(FileOf(folders, "wallet.json"), damaged.text);

        TestWorld world;
        if (damaged.report)
            world.errors.Expect(damaged.report);
        world.errors.Expect("wallet.json can't be understood. It is kept as wallet.damaged.json");
        const ProfileModel& profile = LoadProfile();

        EXPECT_EQ(profile.Stats.Highscore, 12);
        EXPECT_TRUE(profile.Wallet.Currencies.IsEmpty());
        EXPECT_EQ(profile.CloudSync.LastSync, "");  // this device has less than it had when it knew that copy
        // The damaged text is kept to the letter, so that it can still be examined or repaired.
        EXPECT_EQ(Files::ReadText(FileOf(folders, "wallet.damaged.json")), damaged.text);
    }
}

/// A save that is damaged again and again: the first copy may hold years, the last one is the latest.
TEST(SavedProfile, KeepsFiveCopiesOfADamagedFile) {
    const TestFolders folders;
    {
        ProfileStart().Save();
    }
    const std::vector<std::string> damages{"a", "b", "c", "d", "e", "f", "g"};
    // Each pass spoils the file again, and each load must set it aside under a name of its own as
    // long as there is one.
    for (const std::string& damage : damages) {
        Files::WriteText(FileOf(folders, "wallet.json"), damage);
        TestWorld world;
        world.errors.Expect("Failed to parse Json");
        // Ends before the number, as that differs from pass to pass.
        world.errors.Expect("wallet.json can't be understood. It is kept as wallet.damaged");
        EXPECT_FALSE(LoadProfile().Identity.IsNewAccount);
    }
    std::string kept;
    for (const char* number : {"", "-2", "-3", "-4", "-5"})
        kept += Files::ReadText(FileOf(folders, "wallet.damaged" + std::string(number) + ".json"));
    // The first four damages keep their places. The fifth place goes to e, then to f, and at last
    // to g.
    EXPECT_EQ(kept, "abcdg");
}

/// Somebody tries an older release, and comes back.
TEST(SavedProfile, TakesBackWhatOnlyALaterReleaseCouldRead) {
    const TestFolders folders;
    // The plain name is taken by the file below, so this one has to get the next number.
    const std::string file = FileOf(folders, "wallet.json"), kept = FileOf(folders, "wallet.later-2.json");
    const std::string stillLater = FileOf(folders, "wallet.later.json");  // he has done that before
    {
        ProfileStart first;
        first.profile.Wallet.SetCurrency(CurrencyType::Coins, 500);
        first.Save();
    }
    const std::string ours = Files::ReadText(file);
    // Replaces all before the first comma, which is the version alone. The data behind it stays as
    // this release has written it.
    Files::WriteText(file, R"({"version":3)" + ours.substr(ours.find(',')));
    Files::WriteText(stillLater, R"({"version":4)" + ours.substr(ours.find(',')));
    {
        ProfileStart older;
        older.errors.Expect("wallet.json can't be read now. It is kept as wallet.later-2.json");
        EXPECT_EQ(older.profile.Wallet.GetCurrency(CurrencyType::Coins), 0);
        // Something new is earned while the old wallet is set aside, so that the return has two
        // wallets to bring together.
        older.profile.Wallet.SetCurrency(CurrencyType::Keys, 7);
        older.Save();
    }
    Files::WriteText(kept, ours);  // what a release that knows version 3 sees in it
    ProfileStart later;
    EXPECT_EQ(later.profile.Wallet.GetCurrency(CurrencyType::Coins), 500);
    // The 500 coins come from the file set aside and the 7 keys from the wallet played with since.
    // Neither may replace the other.
    EXPECT_EQ(later.profile.Wallet.GetCurrency(CurrencyType::Keys), 7);
    EXPECT_FALSE(Files::Exists(kept));
    // Version 4 is still too new for this start, so its file has to wait for another one.
    EXPECT_TRUE(Files::Exists(stillLater));
    EXPECT_FALSE(later.profile.Tutorial.RunTutorialCompleted) << "a newcomer still needs his lessons";
}

TEST(SavedProfile, TakesBackWhatCouldNotBeReadOnce) {
    const TestFolders folders;
    const std::string file = FileOf(folders, "wallet.json"), kept = FileOf(folders, "wallet.later.json");
    const std::string whole = folders.Persistent() + "/whole";
    {
        ProfileStart first;
        first.profile.Wallet.SetCurrency(CurrencyType::Coins, 500);
        first.Save();
    }
    std::filesystem::rename(file, whole);
    std::filesystem::create_symlink("/proc/self/mem", file);  // opens for everybody, and nobody can read its begin
    {
        ProfileStart hiccup;
        hiccup.errors.Expect("Could not read");
        hiccup.errors.Expect("wallet.json can't be read now. It is kept as wallet.later.json");
        EXPECT_EQ(hiccup.profile.Wallet.GetCurrency(CurrencyType::Coins), 0);
        hiccup.Save();
    }
    // The link was set aside under this name. The real file takes its place, as if the same file
    // could be read again.
    std::filesystem::rename(whole, kept);
    EXPECT_EQ(ProfileStart().profile.Wallet.GetCurrency(CurrencyType::Coins), 500);
}

/// Somebody opens the folder while a newcomer plays, for the game had nothing else to read.
TEST(SavedProfile, IsNeverReplacedByAStartThatCouldNotReadIt) {
    const TestFolders folders;
    const std::string profile = folders.Persistent() + "/profile", whole = folders.Persistent() + "/whole";
    {
        ProfileStart first;
        first.profile.Wallet.SetCurrency(CurrencyType::Coins, 500);
        first.Save();
    }
    std::filesystem::rename(profile, whole);
    std::filesystem::create_symlink(profile, profile);  // a way in a circle: closed for everybody, root included
    {
        ProfileStart closed;
        closed.errors.Expect("[ProfileFiles]::Read::journal");
        closed.errors.Expect("[ProfileFiles]::SetAside::journal");
        closed.errors.Expect("nothing takes its place until the next start");
        // The folder is back while the game still runs on an empty profile. The change, the Update
        // and the wait below give it every chance to write its 3 coins over the 500.
        std::filesystem::remove(profile);
        std::filesystem::rename(whole, profile);
        closed.profile.Wallet.SetCurrency(CurrencyType::Coins, 3);
        AppManagers::Profiles().Update();
        ProfileSaveProcessor::WaitForWrites();
    }
    EXPECT_EQ(ProfileStart().profile.Wallet.GetCurrency(CurrencyType::Coins), 500);
}

TEST(SavedProfile, TellsOfALostSave) {
    const TestFolders folders;
    ProfileStart().Save();
    // The beginning of a journal whose end never got written.
    Files::WriteText(FileOf(folders, "journal"), R"({"wallet.json":"{)");
    ProfileStart game;
    game.errors.Expect("Failed to parse Json");
    game.errors.Expect("journal can't be understood. It is kept as journal.damaged.json");
    EXPECT_EQ(AppManagers::Profiles().FilesSetAside(), std::vector<std::string>{"journal.damaged.json"});
}

/// Who copies a folder by hand, or has a program do it, may leave a file behind.
TEST(SavedProfile, IsFoundWithoutTheMarker) {
    const TestFolders folders;
    {
        ProfileStart first;
        first.profile.Wallet.SetCurrency(CurrencyType::Coins, 5);
        first.Save();
    }
    Files::Delete(FileOf(folders, "profile_flag.json"));
    ProfileStart second;
    EXPECT_EQ(second.profile.Wallet.GetCurrency(CurrencyType::Coins), 5);
    // A save brings the marker back, though the start was found to have a profile without it.
    second.Save();
    EXPECT_TRUE(Files::Exists(FileOf(folders, "profile_flag.json")));
}

TEST(SavedProfile, CountsOnlyOnceAllItsFilesAreThere) {
    const TestFolders folders;
    const auto marker = FileOf(folders, "profile_flag.json");
    // A write beyond the limit sends this signal, which would end the process. Ignored, it lets
    // the write fail with an error instead, as a full disk does.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    ProfileStart game;
    game.errors.Expect("[ProfileLocalProvider]::Write Profile Failed");

    // Only the soft limit is lowered. The hard one stays, or the process might not be allowed to
    // raise the limit again.
    const rlimit full{40, before.rlim_max};  // bytes that a file may take: as good as a full disk
    setrlimit(RLIMIT_FSIZE, &full);
    AppManagers::Profiles().Update();
    ProfileSaveProcessor::WaitForWrites();
    // The limit holds for the whole process, so it is lifted once the writes are over and before
    // anything else is checked.
    setrlimit(RLIMIT_FSIZE, &before);
    // FromDefault has 11 bytes and would fit into the 40. The marker is absent only because it is
    // not written before the files that it vouches for.
    EXPECT_FALSE(Files::Exists(marker));

    AppManagers::Profiles().Update();
    game.Save();
    EXPECT_EQ(Files::ReadText(marker), "FromDefault");
    EXPECT_EQ(Files::List(folders.Persistent() + "/profile").size(), 28u);

    // What could not be written later on is written when there is room again.
    game.profile.Wallet.SetCurrency(CurrencyType::Keys, 3);
    setrlimit(RLIMIT_FSIZE, &full);
    AppManagers::Profiles().Update();
    ProfileSaveProcessor::WaitForWrites();
    setrlimit(RLIMIT_FSIZE, &before);
    // The failed change must still count as unsaved, for nothing changes the wallet again before
    // this Update.
    AppManagers::Profiles().Update();
    game.Save();
    EXPECT_NE(Files::ReadText(FileOf(folders, "wallet.json")).find(R"(:{\"value\":3,)"), std::string::npos);
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
