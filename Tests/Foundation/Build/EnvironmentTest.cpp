/*
 * Checks how the environment handler loads a build and a client description from JSON files, and
 * how named values and type searches behave. The fixture writes the files, starts the load and
 * steps the world until it is done; answers to requests are gathered as text in the order they
 * come.
 */
#include "Foundation/Build/Details.h"
#include "Foundation/Build/EnvironmentHandler.h"
#include "Foundation/Build/ReflectionUtils.h"
#include "Foundation/Logging/LogChannelEngine.h"
#include "Tests/TestFolders.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>

#include <unistd.h>

namespace QARVO::Build::Environment {
namespace {

class EnvironmentHandlerTest : public testing::Test {
protected:
    // The build always names release as its client, so another clientId makes a pair that doesn't
    // match.
    void PutFiles(const char* clientId) const {
        folders.PutApplicationData("environments/environment_build",
                                   R"({"id": "store", "clientEnvironment": "release", "xcodeVersion": "",
                                       "androidSigning": {"id": "upload"}, "environmentScriptingDefine": "A"})");
        folders.PutApplicationData("environments/environment_client",
                                   R"({"showDebugLabels": true, "environmentScriptingDefine": "B",
                                       "additionalScriptingDefines": ["C"], "id": ")" +
                                       std::string(clientId) + "\"}");
    }
    // Loading needs real time and frames. This gives up quietly after 1000 rounds, so the tests
    // check the outcome themselves.
    void Load() {
        handler.LoadEnvironments();
        for (int i = 0; i < 1000 && !handler.IsEnvironmentsLoaded(); ++i) {
            usleep(1000);
            world.Step(0.001f);
        }
    }
    void Ask() {
        handler.RequestClientEnvironment(
            {&world, [this](const ClientEnvironment* client) { answers.push_back(client ? client->id : "none"); }});
    }

    // Members end in reverse order, so the folders outlast the world and the handler that reads
    // from them.
    TestFolders folders;
    Dunrail::TestWorld world;
    EnvironmentHandler handler{Core::Logging::Log(std::make_shared<Core::Logging::LogChannelEngine>(
                                   "Bootstrap", Core::Logging::LogLevel::All)),
                               std::make_shared<Core::Settings::AssetReader>(Core::Settings::AssetReader::Make())};
    std::vector<std::string> answers;
};

TEST_F(EnvironmentHandlerTest, AnswersWhoAskedBeforeAndAfterTheLoad) {
    PutFiles("release");
    Ask();
    EXPECT_TRUE(answers.empty());
    Load();
    // The first request was kept until the load ended; this one is answered within the call.
    Ask();
    EXPECT_THAT(answers, testing::ElementsAre("release", "release"));

    const BuildEnvironment* build = nullptr;
    handler.RequestBuildEnvironment({&world, [&](const BuildEnvironment& loaded) { build = &loaded; }});
    ASSERT_TRUE(build);
    // A comes from the build, B and C from the client. Further down, an empty Xcode version reads
    // as LATEST, and the product name, which the file leaves out, has its default.
    EXPECT_EQ(build->ScriptingDefineString(), "A,B,C");
    EXPECT_EQ(build->androidSigning.ToIndex(), 1);
    EXPECT_EQ(build->XCodeVersion(), "LATEST");
    EXPECT_EQ(build->productName, "Template");
}

TEST_F(EnvironmentHandlerTest, DropsAClientThatBelongsToAnotherBuild) {
    PutFiles("development");
    Load();
    Ask();
    EXPECT_THAT(answers, testing::ElementsAre("none"));
}

TEST_F(EnvironmentHandlerTest, CanTryAgainAfterAFailure) {
    handler.LoadEnvironments();
    handler.LoadEnvironments();  // only warns
    for (int i = 0; i < 50; ++i) {
        usleep(1000);
        world.Step(0.001f);
    }
    EXPECT_FALSE(handler.IsEnvironmentsLoaded());
    // Texts are compared when the log ends, so this may follow the failure it announces.
    world.errors.Expect("Folder not found");

    PutFiles("release");
    Load();
    EXPECT_TRUE(handler.IsEnvironmentsLoaded());
}

TEST(NamedValue, FallsBackForWhatItDoesNotKnow) {
    // Letter case doesn't matter, and the known spelling is returned. Unknown texts and indices
    // fall back, but a value built directly keeps its text and has index -1.
    EXPECT_EQ(Signing::AndroidSigning::FromText("Upload").id, "upload");
    EXPECT_EQ(CompressionType::FromText("lz4").id, "LZ4");
    EXPECT_EQ(CompressionType::FromText("zip").id, "Default");
    EXPECT_EQ(ScriptingImplementationType::FromIndex(3).ToIndex(), 1);
    EXPECT_EQ(CompressionType{{"zip"}}.ToIndex(), -1);
}

TEST(ReflectionUtils, FindsClassesByTheirBase) {
    Dunrail::TestWorld world;
    const auto& base = Engine::Types::Of<BaseEnvironment>();
    // The flag lets the base itself into the result, and the last argument limits the search to a
    // namespace.
    const auto found = Utilities::ReflectionUtils::GetAllDerivedTypes(base, true, "QARVO.Build");
    EXPECT_THAT(found, testing::ElementsAre(&Engine::Types::Of<BuildEnvironment>(),
                                            &Engine::Types::Of<ClientEnvironment>(), &base));
    EXPECT_TRUE(Utilities::ReflectionUtils::GetAllDerivedTypes(base, false, "QARVO.Ads").empty());
}

}  // namespace
}  // namespace QARVO::Build::Environment
