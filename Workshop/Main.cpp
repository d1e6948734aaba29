#include "Workshop/Clips.h"
#include "Workshop/Figure.h"
#include "Workshop/Shapes.h"
#include "Workshop/Sounds.h"

#include <cstdio>

namespace {

namespace fs = std::filesystem;
using Workshop::Recipe;
using Workshop::WriteFile;

/// The files of a folder by ending, in the order of their names, so that every machine makes the same.
std::map<std::string, std::vector<fs::path>> FindFiles(const fs::path& folder) {
    std::map<std::string, std::vector<fs::path>> files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files[entry.path().extension()].push_back(entry.path());
    for (auto& [ending, list] : files)
        std::sort(list.begin(), list.end());
    return files;
}

void MakeContent(const fs::path& from, const fs::path& to) {
    std::map<std::string, std::vector<fs::path>> files = FindFiles(from);
    const fs::path meshes = to / "Meshes", clips = to / "Clips", sounds = to / "Sounds";

    Workshop::Shapes shapes;
    for (const fs::path& file : files[".palette"])
        shapes.ReadPalette(Recipe::Read(file));
    for (const fs::path& file : files[".shapes"])
        shapes.Read(Recipe::Read(file));
    for (const std::string& name : shapes.Names())
        WriteFile(meshes / (name + ".mesh"), shapes.Model(name).Mesh().ToBytes());

    std::map<std::string, Workshop::Figure> figures;
    for (const fs::path& file : files[".figure"]) {
        const auto& figure = figures.try_emplace(file.stem(), Recipe::Read(file), shapes).first->second;
        figure.Write(meshes);
    }
    for (const fs::path& file : files[".clips"])
        WriteClips(Recipe::Read(file), figures, clips);
    for (const fs::path& file : files[".sounds"])
        WriteSounds(Recipe::Read(file), sounds);

    for (const fs::path& file : files[".json"])  // objects that people wrote as the game loads them
        WriteFile(to / fs::relative(file, from), Workshop::ReadText(file));
}

}  // namespace

/// Turns what people write in Content/ into what the game loads.
int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: workshop CONTENT-FOLDER OUTPUT-FOLDER\n");
        return 2;
    }
    try {
        fs::remove_all(arguments[2]);  // what was taken out of Content/ must not live on
        MakeContent(arguments[1], arguments[2]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
