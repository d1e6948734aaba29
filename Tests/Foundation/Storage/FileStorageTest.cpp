/*
 * Runs the storage on a real folder and checks what is left there after plain writes, failed
 * writes and writers killed by a signal. The fixture writes and reads through the storage but
 * lists the folder itself, so an unfinished file left beside the data shows up too. Forked
 * children do the dying, and the parent then looks at the same folder. The last test gets tasks
 * instead of results and steps a world until they are done.
 */
#include "Foundation/Storage/FileStorage.h"

#include "Engine/Platform/Exception.h"
#include "Engine/World.h"
#include "Foundation/Storage/Paths.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>

namespace QARVO::Core::Storage {
namespace {

namespace fs = std::filesystem;
using testing::UnorderedElementsAre;

class FileStorageTest : public testing::Test {
protected:
    TestFolders folders;
    std::string root = folders.Persistent();
    FileStorage storage{root};

    void Put(const std::string& key, std::string text) const { storage.Write(key, *Convert::ToStream(text)); }
    void PutWhole(const std::string& key, std::string text) const {
        storage.WriteTransactional(key, *Convert::ToStream(std::move(text)));
    }
    std::string Get(const std::string& key) const { return Convert::ToString(storage.ReadStream(key)); }
    std::vector<std::string> Names() const { return Engine::Files::List(root); }
};

TEST(Paths, JoinPartsWithSingleSlashes) {
    EXPECT_EQ(Paths::Join({"/data/", "profile", "/models/"}), "/data/profile/models");
    // An empty part keeps its place between two separators, and backslashes become slashes.
    EXPECT_EQ(Paths::Join({"a\\b", "", "c"}), "a/b//c");
}

TEST_F(FileStorageTest, KeepsEachKeyInAFileDirectlyInItsFolder) {
    // Slashes in a key become underscores, so this key is one file name and can't climb out of the
    // folder.
    Put("cities/../oslo", "tram");
    PutWhole("empty", "");
    EXPECT_THAT(Names(), UnorderedElementsAre("cities_.._oslo", "empty"));
    EXPECT_EQ(Get("cities/../oslo"), "tram");
    EXPECT_LT(Engine::DateTime::UtcNow() - storage.Stat("empty").ModifiedUtc, Engine::TimeSpan::Minutes(1));

    // Prune keeps the listed keys and removes the others, here "empty"; a listed key without a
    // file is no error.
    storage.Prune({"cities/../oslo", "unknown"});
    EXPECT_THAT(Names(), UnorderedElementsAre("cities_.._oslo"));
    storage.Delete("unknown");
    storage.Clear();
    EXPECT_THAT(Names(), UnorderedElementsAre());
    // Clearing a folder that doesn't exist must not throw.
    FileStorage(root + "/missing").Clear();
}

TEST_F(FileStorageTest, TakesNoFolderForAFile) {
    fs::create_directories(root + "/models/old");
    // Each of these leads to a folder: "models" to the one just made, "" and "." to the root, ".."
    // to its parent.
    for (const char* key : {"models", "", ".", ".."}) {
        EXPECT_FALSE(storage.Exists(key)) << key;
        EXPECT_THROW(storage.ReadStream(key), Engine::FileNotFoundException) << key;
        EXPECT_THROW(PutWhole(key, "text"), Engine::FileException) << key;
        storage.Delete(key);
    }
    storage.Clear();
    EXPECT_TRUE(fs::exists(root + "/models/old"));
    EXPECT_THAT(Names(), UnorderedElementsAre());
}

// Claims two full chunks and throws on the third read, as chunks goes from 2 to 1 to 0. The write
// thus fails when part of the data has already been taken.
struct BrokenStream final : Engine::Stream {
    int chunks = 2;
    std::size_t Read(std::span<std::byte> into) override {
        if (chunks-- == 0)
            throw std::runtime_error("the network is gone");
        return into.size();
    }
};

TEST_F(FileStorageTest, AFailedWriteLeavesTheOldData) {
    PutWhole("model", "old");

    BrokenStream broken;
    EXPECT_THROW(storage.WriteTransactional("model", broken), std::runtime_error);

    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // At the size limit the kernel sends SIGXFSZ, which by default ends the process. Ignored, it
    // lets the write fail with an error that the storage can turn into an exception.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    // The 300,000 bytes below cross this limit midway. Only the soft limit goes down, since an
    // ordinary process can't raise a lowered hard limit again.
    const rlimit full{100'000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_THROW(PutWhole("model", std::string(300'000, 'x')), Engine::FileException);
    // Limit and handler belong to the whole process, so both go back before anything else writes
    // files.
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);

    EXPECT_EQ(Get("model"), "old");
    EXPECT_THAT(Names(), UnorderedElementsAre("model"));
}

/// Gives a text of one letter, and kills the process in the middle of it.
struct DeadlyStream final : Engine::Stream {
    std::size_t readsLeft;
    explicit DeadlyStream(std::size_t reads) : readsLeft(reads) {}
    std::size_t Read(std::span<std::byte> into) override {
        // SIGKILL can't be caught, so no destructor tidies up in the writer. With readsLeft at 0
        // the first read kills; at 3, three chunks pass before.
        if (readsLeft-- == 0)
            raise(SIGKILL);
        std::ranges::fill(into, std::byte{'x'});
        return into.size();
    }
};

TEST_F(FileStorageTest, AWriterKilledAtAnyMomentLeavesWholeData) {
    constexpr std::size_t length = 400'000;
    PutWhole("model", std::string(length, 'a'));
    // Each text is one repeated letter, so a mix of two versions shows as a letter unlike the
    // first. Prune then removes what the dead writer left, so that the next round starts with one
    // file.
    const auto expectWhole = [&] {
        const std::string text = Get("model");
        ASSERT_EQ(text.size(), length);
        ASSERT_EQ(text.find_first_not_of(text[0]), std::string::npos);
        storage.Prune({"model"});
    };

    for (std::size_t reads = 0; reads < 20; ++reads) {
        const pid_t writer = fork();
        if (writer == 0) {
            // This stream doesn't report an end, so the child dies inside the write and doesn't go
            // on into the parent's part of the loop.
            DeadlyStream stream(reads);
            storage.WriteTransactional("model", stream);
        }
        waitpid(writer, nullptr, 0);
        // The two names are the old file and the unfinished one beside it.
        ASSERT_EQ(Names().size(), 2u) << "it was not killed while writing";
        expectWhole();
    }

    // Between two writes, while a file is closed or takes its name: whatever moment chance gives.
    for (std::size_t i = 0; i < 200; ++i) {
        const pid_t writer = fork();
        if (writer == 0)
            for (char letter = 'b';; letter = letter == 'z' ? 'a' : static_cast<char>(letter + 1))
                PutWhole("model", std::string(length, letter));
        // The waits spread over 500 to 3499 microseconds: i = 0 gives 500, i = 1 gives 500 + 1919
        // = 2419.
        usleep(500 + i * 7919 % 3000);
        kill(writer, SIGKILL);
        // Only when the writer has been waited for is it surely gone and the folder at rest.
        waitpid(writer, nullptr, 0);
        expectWhole();
    }
}

TEST_F(FileStorageTest, WorksInTheBackground) {
    Engine::World world;
    // Gives up after 2000 rounds of a millisecond or more, so a task that hangs fails the test
    // instead of blocking it.
    const auto finish = [&world](const auto& task) {
        for (int i = 0; i < 2000 && !task.IsDone(); ++i) {
            usleep(1000);
            world.Step(0.001f);
        }
        EXPECT_TRUE(task.IsDone());
    };
    Engine::CancellationSource cancelled;
    cancelled.Cancel();

    std::optional<Engine::Task<void>> writing;
    {
        // This storage is gone before the task is finished, so the task may not depend on it.
        const FileStorage shortLived(root);
        writing = shortLived.WriteTransactional("model", Convert::ToStream("new"), {});
    }
    finish(*writing);
    auto clearing = storage.Clear(cancelled.Token());
    finish(clearing);

    EXPECT_THROW(clearing.Result(), Engine::CancelledException);
    EXPECT_EQ(Convert::ToString(storage.ReadStream("model", {}).Result()), "new");
    // These two throw from the call itself, before there is a task to ask for its Result.
    EXPECT_THROW((void)storage.ReadStream("unknown", {}), Engine::FileNotFoundException);
    EXPECT_THROW((void)storage.ReadStream("model", cancelled.Token()), Engine::CancelledException);
}

}  // namespace
}  // namespace QARVO::Core::Storage
