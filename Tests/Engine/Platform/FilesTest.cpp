#include "Engine/Platform/Exception.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

TEST(AText, IsWrittenWholeOrLeavesNothingBehind) {
    const TestFolders folders;
    const std::string taken = folders.Persistent() + "/scores.json";
    Files::MakeFolders(taken);  // a file can't take the name of a folder

    EXPECT_THROW(Files::WriteText(taken, "12"), FileException);

    EXPECT_THAT(Files::List(folders.Persistent()), testing::IsEmpty());
}

}  // namespace
}  // namespace Engine
