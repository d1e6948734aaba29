#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

namespace fs = std::filesystem;

namespace {

/// From the ground up. Folders of one floor know each other.
const std::vector<std::vector<std::string>> floors{
    {"Engine"},
    {"Foundation", "Components"},
    {"Server", "GameData"},
    {"Profile"},
    {"Backend"},
    {"Ads", "Analytics"},
    {"App"},
    {"Meta"},
    {"UI"},
    {"RunnerCore", "Presentation"},
    {"Screens"},
    {"Start"},
    {"DevTools"},
};

std::size_t FloorOf(const std::string& path) {
    const auto floor = std::ranges::find_if(floors, [&](const std::vector<std::string>& folders) {
        return std::ranges::find(folders, path.substr(0, path.find('/'))) != folders.end();
    });
    return static_cast<std::size_t>(floor - floors.begin());
}

/// Each include that looks upwards, as the file that has it and what it includes.
std::vector<std::pair<std::string, std::string>> LookingUp(std::string_view extension) {
    std::vector<std::pair<std::string, std::string>> found;
    const std::string_view start = "#include \"";
    for (const auto& folders : floors)
        for (const std::string& folder : folders)
            for (const auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE_FOLDER) / folder)) {
                if (entry.path().extension() != extension)
                    continue;
                const std::string file = fs::relative(entry.path(), SOURCE_FOLDER);
                std::ifstream in(entry.path());
                for (std::string line; std::getline(in, line);)
                    if (line.starts_with(start) && FloorOf(line.substr(start.size())) > FloorOf(file))
                        found.emplace_back(file, line.substr(start.size(), line.rfind('"') - start.size()));
            }
    return found;
}

/// What a low floor knows is rebuilt with it, so a header that looks upwards costs everybody.
TEST(Floors, HeadersIncludeOnlyTheirOwnFloorAndThoseBelow) { EXPECT_THAT(LookingUp(".h"), testing::IsEmpty()); }

/// Progress, its services, the run and what screens are made of call each other. Beyond that sources look down, too,
/// but for these: most of them open a screen.
TEST(Floors, FewSourcesKnowAScreenFromBelow) {
    std::set<std::string> knowing;
    for (const auto& [file, included] : LookingUp(".cpp"))
        if (FloorOf(file) < FloorOf("GameData") || FloorOf(included) >= FloorOf("Screens"))
            knowing.insert(file);
    EXPECT_THAT(knowing,
                testing::ElementsAre(
                    "Analytics/AnalyticsEventController.cpp", "Analytics/Events/RunEvents.cpp",
                    "RunnerCore/Powers/BoosterSystem.cpp", "RunnerCore/Run/EndGameCelebrationQueue.cpp",
                    "RunnerCore/Run/GameStateEventController.cpp", "RunnerCore/Run/PowerupEventController.cpp",
                    "Screens/Home/LoadingScreen.cpp", "UI/Banners/DropdownPanel.cpp", "UI/Navigation/UIManager.cpp"));
}

TEST(Floors, EachFolderOfTheGameStandsOnOne) {
    const std::set<std::string> programs{"Desktop", "Workshop", "Tests", "Content", "Pictures"};
    std::set<std::string> known = programs;
    for (const auto& floor : floors)
        known.insert(floor.begin(), floor.end());
    for (const auto& entry : fs::directory_iterator(SOURCE_FOLDER)) {
        const std::string name = entry.path().filename().string();
        if (entry.is_directory() && std::isupper(static_cast<unsigned char>(name[0])))
            EXPECT_TRUE(known.contains(name)) << "say in this test on which floor " << name << "/ stands";
    }
}

}  // namespace
