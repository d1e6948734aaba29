#include "Workshop/Channels.h"
#include "Workshop/Chunks.h"
#include "Workshop/Clips.h"
#include "Workshop/Controllers.h"
#include "Workshop/Figure.h"
#include "Workshop/Fonts.h"
#include "Workshop/GameData.h"
#include "Workshop/Globe.h"
#include "Workshop/Glyphs.h"
#include "Workshop/Pictures.h"
#include "Workshop/Screens.h"
#include "Workshop/Shapes.h"
#include "Workshop/Sounds.h"
#include "Workshop/StateTable.h"
#include "Workshop/Texts.h"
#include "Workshop/Views.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <set>
#include <sstream>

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

/// Does one piece of work. A mistake in it costs that piece only; the game tells of it when it loads.
class Workplace {
public:
    explicit Workplace(fs::path to) : _to(std::move(to)) {}

    void Try(const std::function<void()>& work) {
        try {
            work();
        } catch (const std::exception& mistake) {
            _mistakes += mistake.what() + std::string("\n");
        }
    }
    void Finish() const {
        if (!_mistakes.empty())
            WriteFile(_to / "Mistakes.txt", _mistakes);
    }

private:
    fs::path _to;
    std::string _mistakes;
};

/// "include Paint" in a shader stands for the lines of Paint.glsl, which lies beside it.
std::string ReadShader(const fs::path& file) {
    std::istringstream lines(Workshop::ReadText(file));
    std::string text;
    for (std::string line; std::getline(lines, line);)
        text += line.starts_with("include ")
                    ? Workshop::ReadText(file.parent_path() / (line.substr(line.find(' ') + 1) + ".glsl"))
                    : line + "\n";
    return text;
}

/// All words in these files, names of models among them.
void AddWords(std::set<std::string, std::less<>>& words, const std::vector<fs::path>& files) {
    const auto isInWord = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; };
    for (const fs::path& file : files) {
        const std::string text = Workshop::ReadText(file);
        for (auto at = text.begin(); at != text.end();) {
            const auto begin = std::find_if(at, text.end(), isInWord);
            at = std::find_if_not(begin, text.end(), isInWord);
            words.emplace(begin, at);
        }
    }
}

constexpr const char* SoundsAndFonts = "SoundsAndFonts";
constexpr const char* OnDemand = "OnDemand";  // what the game reads only when it is asked for

bool IsForOneLanguage(const fs::path& file) { return file.parent_path().filename() == "Languages"; }

/// They take most of the time and seldom change, so they are made in a run of their own, into a folder of
/// their own.
void MakeSoundsAndFonts(const fs::path& from, const fs::path& to) {
    fs::remove_all(to);
    std::map<std::string, std::vector<fs::path>> files = FindFiles(from);
    Workplace place(to);
    for (const fs::path& file : files[".sounds"])
        place.Try([&] { WriteSounds(Recipe::Read(file), to, to.parent_path() / OnDemand); });
    for (const fs::path& file : files[".fonts"])
        if (!IsForOneLanguage(file))
            place.Try([&] { WriteFonts(Recipe::Read(file), to); });
    place.Finish();
}

void MakeContent(const fs::path& from, const fs::path& to) {
    fs::create_directories(to);
    for (const fs::directory_entry& old : fs::directory_iterator(to))  // what left Content/ must not live on
        if (old.path().filename() != SoundsAndFonts && old.path().filename() != OnDemand)
            fs::remove_all(old);
    std::map<std::string, std::vector<fs::path>> files = FindFiles(from);
    const fs::path meshes = to / "Meshes", clips = to / "Clips";
    Workplace place(to);
    const auto each = [&](const char* ending, const std::function<void(const fs::path&)>& work) {
        for (const fs::path& file : files[ending])
            place.Try([&] { work(file); });
    };

    Workshop::Shapes shapes;
    each(".palette", [&](const fs::path& file) { shapes.ReadPalette(Recipe::Read(file)); });
    each(".glyphs", [&](const fs::path& file) { shapes.ReadLetters(file); });
    each(".shapes", [&](const fs::path& file) { shapes.Read(Recipe::Read(file)); });
    std::set<std::string, std::less<>> words;
    AddWords(words, files[".json"]);
    AddWords(words, files[".screen"]);
    for (const std::string& name : shapes.Names())
        place.Try([&] {
            const Workshop::Sculptor& model = shapes.Model(name);
            if (words.contains(name))  // the others are only parts of models, or shown as pictures
                Workshop::WriteMesh(meshes / (name + ".mesh"), model.Mesh());
        });

    each(".pictures",
         [&](const fs::path& file) { WritePictures(Recipe::Read(file), shapes, to / "Pictures"); });
    each(".globe", [&](const fs::path& file) { WriteGlobe(Recipe::Read(file), shapes, meshes); });
    std::map<std::string, Workshop::Figure> figures;
    each(".figure", [&](const fs::path& file) {
        figures.try_emplace(file.stem(), Recipe::Read(file), shapes).first->second.Write(meshes);
    });
    each(".glyphs", [&](const fs::path& file) { Workshop::WriteGlyphs(file, meshes); });
    each(".clips", [&](const fs::path& file) { WriteClips(Recipe::Read(file), figures, clips); });
    each(".animator", [&](const fs::path& file) { WriteController(Recipe::Read(file), clips); });
    each(".chunks", [&](const fs::path& file) { Workshop::WriteChunks(file, to / "Chunks"); });
    each(".channels", [&](const fs::path& file) { WriteChannels(Recipe::Read(file), to / "Channels"); });
    each(".machine",
         [&](const fs::path& file) { Workshop::StateTable(Recipe::Read(file)).Write(to / "StateMachines"); });

    Workshop::Texts texts;
    each(".texts", [&](const fs::path& file) { texts.Read(Recipe::Read(file)); });
    place.Try([&] { texts.Write(to / "Languages"); });
    each(".fonts", [&](const fs::path& file) {
        if (IsForOneLanguage(file))
            WriteLanguageFont(Recipe::Read(file), texts, to / OnDemand);
    });
    Workshop::Views views;
    each(".views", [&](const fs::path& file) { views.Read(Recipe::Read(file)); });
    place.Try([&] { views.Write(to / "Screens"); });
    Workshop::Screens screens(shapes);
    each(".screen", [&](const fs::path& file) { screens.Read(Recipe::Read(file)); });
    for (const std::string& name : screens.Names())
        place.Try([&] { screens.Write(name, to / "Screens"); });

    each(".shader",
         [&](const fs::path& file) { WriteFile(to / fs::relative(file, from), ReadShader(file)); });
    for (const char* ending : {".json", ".png", ".html", ""})  // written as the game loads them
        each(ending, [&](const fs::path& file) {
            if (file.parent_path() != from / "GameData")
                WriteFile(to / fs::relative(file, from), Workshop::ReadText(file));
        });
    place.Try([&] { Workshop::WriteGameData(from / "GameData", to / "tolvar"); });
    place.Finish();
}

}  // namespace

/// Turns what people write in Content/ into what the game loads.
int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const bool isForSoundsAndFonts = !words.empty() && words[0] == "--sounds-and-fonts";
    if (words.size() != (isForSoundsAndFonts ? 3 : 2)) {
        std::fprintf(stderr, "usage: workshop [--sounds-and-fonts] CONTENT-FOLDER OUTPUT-FOLDER\n");
        return 2;
    }
    try {
        if (isForSoundsAndFonts)
            MakeSoundsAndFonts(words[1], fs::path(words[2]) / SoundsAndFonts);
        else
            MakeContent(words[0], words[1]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
