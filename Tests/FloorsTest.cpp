#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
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
    {"Meta"},
    {"RunnerCore", "Presentation"},
    {"UI"},
    {"Screens"},
    {"App"},
    {"DevTools"},
};

std::vector<std::string> FoldersIncludedBy(const fs::path& header) {
    std::vector<std::string> folders;
    std::ifstream in(header);
    const std::string_view start = "#include \"";
    for (std::string line; std::getline(in, line);)
        if (line.starts_with(start))
            folders.push_back(line.substr(start.size(), line.find('/') - start.size()));
    return folders;
}

/// What a low floor knows is rebuilt with it, so a header that looks upwards costs everybody. Sources may
/// look anywhere.
TEST(Floors, HeadersIncludeOnlyTheirOwnFloorAndThoseBelow) {
    std::map<std::string, std::size_t> floorOf;
    for (std::size_t floor = 0; floor < floors.size(); ++floor)
        for (const std::string& folder : floors[floor])
            floorOf[folder] = floor;

    int headers = 0;
    for (const auto& [folder, floor] : floorOf) {
        if (!fs::exists(fs::path(SOURCE_FOLDER) / folder))
            continue;  // not built yet
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE_FOLDER) / folder)) {
            if (entry.path().extension() != ".h")
                continue;
            ++headers;
            for (const std::string& included : FoldersIncludedBy(entry.path())) {
                const auto found = floorOf.find(included);
                EXPECT_TRUE(found != floorOf.end() && found->second <= floor)
                    << entry.path() << " includes a header of " << included;
            }
        }
    }
    EXPECT_GT(headers, 300);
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
