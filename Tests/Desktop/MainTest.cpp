#include "Tests/TestFolders.h"

#include <gtest/gtest.h>
#include <sys/wait.h>

#include <csignal>

namespace Desktop {
namespace {

/// The program that players start, on a folder that holds what it can't read, nor replace. What rights forbid to a
/// player root may do, and plays, too.
TEST(Main, PlaysInAFolderOfSomebodyElseAndAlone) {
    namespace fs = std::filesystem;
    const TestFolders folders;
    const fs::path data = folders.Persistent();
    Engine::Files::WriteText(data / "lock", "");
    Engine::Files::WriteText(data / "server.json", "{");
    fs::create_symlink("secure", data / "secure");  // a way in a circle
    fs::create_directory(data / "profile");
    fs::permissions(data / "profile", fs::perms::none);
    fs::permissions(data, fs::perms::owner_read | fs::perms::owner_exec);

    const std::string play = "'" + (fs::read_symlink("/proc/self/exe").parent_path() / "desktop").string() +
                             "' --offscreen --seconds 100 --data '" + data.string() + "' 2>&1";
    FILE* const game = popen(("echo $$; exec " + play).c_str(), "r");
    constexpr const char* lastStep = "Step Refresh - RunSystems";
    std::string log;
    for (char line[1000]; log.find(lastStep) == log.npos && fgets(line, sizeof line, game);)
        log += line;
    EXPECT_NE(log.find(lastStep), log.npos) << log;
    EXPECT_EQ(WEXITSTATUS(std::system(play.c_str())), 1) << "two would overwrite what the other one wins";
    kill(std::atoi(log.c_str()), SIGTERM);
    pclose(game);
    fs::permissions(data, fs::perms::owner_all);
    fs::permissions(data / "profile", fs::perms::owner_all);
}

TEST(Main, PlaysOnWhenWhoReadItsLogHasLeft) {
    const TestFolders folders;
    const std::filesystem::path data = folders.Persistent();
    const auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "desktop";
    // What the graphics driver leaks is no fault of the game.
    const std::string play = "{ ASAN_OPTIONS=detect_leaks=0 '" + game.string() + "' --offscreen --seconds 1 --data '" +
                             data.string() + "'; echo $? >'" + (data / "code").string() + "'; } 2>&1 | head -1";
    std::system(play.c_str());
    EXPECT_EQ(Engine::Files::ReadText(data / "code"), "0\n");
}

}  // namespace
}  // namespace Desktop
