/*
 * Writes save files of earlier formats to a temporary folder, loads the profile from them and
 * checks what has been carried over. The formats are the first version of today's models, the
 * single file of the previous release, and the binary file of the first publisher. Damaged files
 * have to cost no more than what can't be read, and at worst lead to a new account. The clock is
 * fixed because ages and dates are worked out from the current day.
 */
#include "Engine/Platform/Files.h"
#include "Tests/Profile/ProfileStart.h"

#include <filesystem>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::ChosenClock;
using Engine::DateTime;
using Engine::Files;

DateTime Day(int year, int month, int day) { return *DateTime::From(year, month, day); }

struct EarlierSaves : testing::Test {
    const ChosenClock clock{*DateTime::From(2020, 6, 15, 12, 0, 0, Engine::DateTimeKind::Utc)};
    const TestFolders folders;

    // Takes a path relative to the persistent folder and creates the folders above the file. It
    // has to be called before the profile is loaded, or the text isn't seen.
    void Put(const std::string& path, const std::string& text) const {
        const std::filesystem::path whole = std::filesystem::path(folders.Persistent()) / path;
        std::filesystem::create_directories(whole.parent_path());
        Files::WriteText(whole, text);
    }
};

TEST_F(EarlierSaves, OfTheFirstVersionOfAModelAreBroughtUpToDate) {
    // The text of the flag is arbitrary here, and the models beside it must still be read.
    Put("profile/profile_flag.json", "whatever");
    // The data of a model is itself JSON text within a string, hence the escaped quotes.
    Put("profile/identity.json", R"({"version":1,"data":"{\"profileID\":\"somebody\"}"})");
    Put("profile/wallet.json",
        R"({"version":1,"data":"{\"currencies\":{\"1\":500,\"2\":3},\"lootBoxesOpened\":{\"mystery_box\":7},)"
        R"(\"ownedOnlyBuyOnceProducts\":[\"zestra_coin_doubler_ios\",\"zestra_value_pack_01\"]}"})");
    // Of the four entries only one board may remain: the second repeats an id, the third has an
    // empty one and the last is null. The repeated entry has no upgrades and must not take away
    // the trail of the first.
    Put("profile/boards_inventory.json",
        R"({"version":1,"data":"{\"selected\":\"bouncer\",\"owned\":[{\"id\":\"bouncer\",\"ownedUpgrades\":)"
        R"({\"trail\":true}},{\"id\":\"bouncer\"},{\"id\":\"\"},null]}"})");
    Put("profile/season_hunt.json",
        R"({"version":1,"data":"{\"rewardsThisSeason\":[{\"tierIndex\":0,\"mainRewardStatus\":2}]}"})");

    ProfileStart game;
    const ProfileModel& profile = game.profile;
    EXPECT_FALSE(profile.Identity.IsNewAccount);
    EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 500);
    // The platform's own id of the coin doubler becomes a common one and goes to the end of the
    // list, while the value pack keeps its id.
    EXPECT_EQ(profile.Wallet.OwnedOnlyBuyOnceProducts,
              (std::vector<std::string>{"zestra_value_pack_01", "coin_doubler"}));
    EXPECT_EQ(profile.Boards.OwnedBoards.Count(), 1);
    EXPECT_TRUE(profile.Boards.GetOwnedBoard("bouncer")->IsUpgradeOn("trail"));
    EXPECT_TRUE(profile.SeasonHunt.Rewards.at(0)->IsClaimed());

    // Loading alone isn't what this checks: the next save has to write the model in its new
    // version.
    game.Save();
    EXPECT_TRUE(Files::ReadText(folders.Persistent() + "/profile/wallet.json").starts_with(R"({"version":2)"));
}

TEST_F(EarlierSaves, OfThePreviousReleaseAreConvertedOnce) {
    const std::string earlier = R"({"Profile":{"wallet":{"currencies":{"1":1200,"2":4}},
        "ownedOnlyBuyOnceProducts":["zestra_coin_doubler_ios"],
        "totalRuns":40,"highscore":123456,"profileID":"old-player","creationDate":"2018-05-06T07:08:09Z",
        "boardState":{"selectedBoard":"default","ownedBoards":[{"id":"default","ownedUpgrades":{"trail":true}}]},
        "characterState":{"selectedCharacter":{"character":"torvin","outfit":"default"},
            "ownedCharacters":[{"id":"torvin","ownedOutfits":["default"],"lastOutfit":"default"}]},
        "achievementsState":{"achievements":[{"type":19,"progress":3,"tier":1},{"type":26,"progress":1,"tier":0}]},
        "wordHuntState":{"lastCheckedWorkIndex":-2,"currentStreak":2,"currentLetterIndex":1}},
        "DataConsent":{"birthYear":2005,"birthMonth":6,"consent":2},
        "Region;":"de","MusicEnabled":false,"SavedRemoteHash":"abc"})";
    Put("Zestra/local_storage.json", earlier);
    {
        // The block ends the first game before the files are changed and a second one loads them.
        const ProfileStart game;
        const ProfileModel& profile = game.profile;
        EXPECT_EQ(profile.Identity.ProfileID, "old-player");
        EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 1200);
        EXPECT_TRUE(profile.Wallet.OwnsProduct("coin_doubler"));
        EXPECT_EQ(profile.Stats.Highscore, 123456);
        EXPECT_TRUE(profile.Characters.HasOutfit(CharacterOutfitIdentifier("torvin")));
        // Two achievements go in and one comes out, under a name instead of a number.
        ASSERT_EQ(profile.Achievements.Achievements.size(), 1u);
        EXPECT_EQ(profile.Achievements.Achievements[0]->Type, "WordysComplete");
        // The old save counts days relative to the present, so -2 on 15 June becomes 13 June.
        EXPECT_EQ(profile.WordHunt.LastCheckedDate, Day(2020, 6, 13));
        EXPECT_EQ(profile.DataConsent.GetAge(), 14);  // the month of birth isn't past
        // The old save has no date of registration, so the day of the conversion is used.
        EXPECT_EQ(profile.DataConsent.RegistrationDate, Day(2020, 6, 15));
        EXPECT_FALSE(profile.Settings.MusicEnabled);
        EXPECT_EQ(profile.CloudSync.LastSync, "abc");
    }
    EXPECT_EQ(Files::ReadText(folders.Persistent() + "/profile/profile_flag.json"), "FromLegacy");
    // The old file is only read. It stays exactly as it was, and the flag keeps it from being
    // converted again.
    EXPECT_EQ(Files::ReadText(folders.Persistent() + "/Zestra/local_storage.json"), earlier);

    Put("Zestra/local_storage.json", "{}");  // nobody reads it again
    EXPECT_EQ(ProfileStart().profile.Stats.Highscore, 123456);
}

// 3000000000 doesn't fit a 32-bit int, whose limit is 2147483647, and the 7 stands where an object
// belongs. Each is reported and skipped, while its neighbours in the same wallet and the same list
// survive.
TEST_F(EarlierSaves, OfThePreviousReleaseLoseOnlyWhatCantBeRead) {
    Put("Zestra/local_storage.json",
        R"({"Profile":{"wallet":{"currencies":{"1":1200,"2":3000000000}},"highscore":123456,
        "friendRuns":{"a-friend":3000000000},"characterState":{"ownedCharacters":[{"id":"torvin"},7]}}})");
    TestWorld world;
    world.errors.Expect("[ProfileLegacyLocalProvider]::Load");
    const ProfileModel& profile = LoadProfile();
    EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 1200);
    EXPECT_EQ(profile.Stats.Highscore, 123456);
    EXPECT_TRUE(profile.Characters.OwnedCharacters.Contains("torvin"));
}

// Expects pairs of hex digits with exactly one space between them, and so moves on by three
// characters. An empty text gives no bytes, and text that isn't hex makes stoi throw.
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

TEST_F(EarlierSaves, OfTheFirstPublisherAreConverted) {
    // No hash; 100 coins, the third value pack, 40 runs.
    Put("mombi/Save/cloud", Bytes("00 00 00 00 4a 00 00 00 10 6f 62 66 75 73 63 61 74 65 64 43 6f 69 6e 73 "
                                  "00 64 00 00 00 10 6c 61 73 "
                                  "74 50 75 72 63 68 61 73 65 64 42 75 6e 64 6c 65 00 03 00 00 00 10 63 6f "
                                  "6d 70 6c 65 74 65 64 52 75 "
                                  "6e 43 6f 75 6e 74 00 28 00 00 00 00"));
    const ProfileStart game;
    EXPECT_EQ(game.profile.Wallet.GetCurrency(CurrencyType::Coins), 100);
    // The save names only the third pack, but owning it implies the two before it.
    EXPECT_EQ(game.profile.Wallet.OwnedOnlyBuyOnceProducts,
              (std::vector<std::string>{"zestra_value_pack_03", "zestra_value_pack_02", "zestra_value_pack_01"}));
    // The 40 runs of the old save count towards the next request for a rating, which is due at 50
    // and not yet at 49.
    EXPECT_TRUE(game.profile.RateApp.ShouldAskForRating(50));
    EXPECT_FALSE(game.profile.RateApp.ShouldAskForRating(49));
    EXPECT_EQ(Files::ReadText(folders.Persistent() + "/profile/profile_flag.json"), "FromMombo");
}

TEST_F(EarlierSaves, ThatAreBrokenNeverKeepTheGameFromStarting) {
    const char* const broken[] = {
        "",
        "00 00 00 00",
        "14 00 00 00 01 02",
        "00 00 00 00 ff ff ff 7f",
        "00 00 00 00 0d 00 00 00 02 61 00 ff ff ff 7f 00 00",  // a text of 2 GB
        "00 00 00 00 0d 00 00 00 02 61 00 00 00 00 80 00 00",  // one of less than nothing
        "00 00 00 00 0c 00 00 00 0b 61 00 61 00 00 00 00",     // a kind that nobody reads
    };
    for (const char* const bytes : broken) {
        SCOPED_TRACE(bytes);
        Put("mombi/Save/cloud", Bytes(bytes));
        // The round before has left a new profile behind. Without removing it, the broken file of
        // this round wouldn't be read at all.
        std::filesystem::remove_all(folders.Persistent() + "/profile");
        TestWorld world;
        world.errors.Expect("[ProfileMombiLocalProvider]::Load");
        // An error alone isn't enough: loading must also return a usable profile, that of a new
        // player.
        EXPECT_TRUE(LoadProfile().Identity.IsNewAccount);
    }
}

/// Documents within documents, as deep as the file is long.
TEST_F(EarlierSaves, ThatNeverEndCostNoStack) {
    // The same seven bytes are repeated 100,000 times, each opening another level. A reader that
    // calls itself for each level would run out of stack, so the test expects it to give up with
    // an error.
    std::string bytes(4, '\0');
    for (int i = 0; i < 100'000; ++i)
        bytes += std::string("\xff\xff\xff\x7f\x03\x61\0", 7);
    Put("mombi/Save/cloud", bytes);
    TestWorld world;
    world.errors.Expect("nested too deeply");
    LoadProfile();
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
