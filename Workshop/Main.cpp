/*
 * Runs the whole workshop from the command line, in one of three modes that each fill their own
 * part of the output folder. Each mode sets up a Workplace, which sorts the content files by
 * ending, and then calls the makers kind by kind. Their work goes through Try, which gathers
 * mistakes for Finish to write at the end. Within MakeContent the steps share the shapes and the
 * mesh folder, so their order matters.
 */
#include "Engine/Json/Json.h"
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

/// Turns the files of one folder into those of another, kind by kind.
class Workplace {
public:
    Workplace(fs::path contentFolder, fs::path outputFolder)
        : from(std::move(contentFolder)), to(std::move(outputFolder)) {
        // Files without an ending land under "", and so do names such as ".name", whose only dot
        // comes first.
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(from))
            if (entry.is_regular_file())
                _files[entry.path().extension()].push_back(entry.path());
        // The order in which a folder is walked is not specified, and it differs between file
        // systems.
        for (auto& [ending, files] : _files)  // so that every machine makes the same
            std::sort(files.begin(), files.end());
    }
    const fs::path from, to;

    // An ending that no file has gives an empty list, which the map then keeps; hence this is not
    // const.
    const std::vector<fs::path>& Files(const std::string& ending) { return _files[ending]; }
    void ForEach(const std::string& ending, const std::function<void(const fs::path&)>& work) {
        // Each file has a Try of its own, so that a mistake is noted for that file alone, and At
        // gives the mistake its place.
        for (const fs::path& file : _files[ending])
            Try([&] { Workshop::At(file, [&] { work(file); }); });
    }
    void Try(const std::function<void()>& work) { _mistakes.Try(work); }
    // Must come last, since it writes just what has been gathered by then. It does not throw for
    // those mistakes, so the program still returns 0.
    void Finish() const {  // the game tells of mistakes when it loads
        if (!_mistakes.Lines().empty())
            WriteFile(to / "Mistakes.txt", _mistakes.Lines());
    }

private:
    std::map<std::string, std::vector<fs::path>> _files;  // by ending
    Workshop::Mistakes _mistakes;
};

/// "include Paint" in a shader stands for the lines of Paint.glsl, which lies beside it.
std::string ReadShader(const fs::path& file) {
    std::istringstream lines(Workshop::ReadText(file));
    std::string text;
    // The name is all that follows the first space. The included text goes in as it is: an
    // "include" within it is not replaced.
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
        // Takes the longest runs of letters, digits and "_": "Boat_2.mesh" gives "Boat_2" and
        // "mesh". A text that ends in some other sign also adds an empty word.
        for (auto at = text.begin(); at != text.end();) {
            const auto begin = std::find_if(at, text.end(), isInWord);
            at = std::find_if_not(begin, text.end(), isInWord);
            words.emplace(begin, at);
        }
    }
}

constexpr const char* SoundsAndFonts = "SoundsAndFonts";
constexpr const char* DrawnModels = "DrawnModels";
constexpr const char* OnDemand = "OnDemand";  // what the game reads only when it is asked for

bool IsForOneLanguage(const fs::path& file) { return file.parent_path().filename() == "Languages"; }

/// They take most of the time and seldom change, so they are made in a run of their own, into a folder of
/// their own.
void MakeSoundsAndFonts(const fs::path& from, const fs::path& to) {
    // Removes this run's own folder alone. OnDemand stays, because the run for the other content
    // writes there too.
    fs::remove_all(to);
    Workplace place(from, to);
    place.ForEach(".sounds",
                  [&](const fs::path& file) { WriteSounds(Recipe::Read(file), to, to.parent_path() / OnDemand); });
    place.ForEach(".fonts", [&](const fs::path& file) {
        if (!IsForOneLanguage(file))
            WriteFonts(Recipe::Read(file), to);
    });
    place.Finish();
}

// The order counts: when the first ".shapes" file is read, the colors and letters of all files are
// already there.
void ReadModels(Workplace& place, Workshop::Shapes& shapes) {
    place.ForEach(".palette", [&](const fs::path& file) { shapes.ReadPalette(Recipe::Read(file)); });
    place.ForEach(".glyphs", [&](const fs::path& file) { shapes.ReadLetters(file); });
    place.ForEach(".shapes", [&](const fs::path& file) { shapes.Read(Recipe::Read(file)); });
}

/// They take more time than all the rest, and hang on models alone.
void MakePictures(const fs::path& from, const fs::path& to) {
    fs::remove_all(to);
    Workplace place(from, to);
    Workshop::Shapes shapes;
    ReadModels(place, shapes);
    place.ForEach(".pictures", [&](const fs::path& file) { WritePictures(Recipe::Read(file), shapes, to); });
    place.Finish();
}

void MakeModels(Workplace& place, Workshop::Shapes& shapes, Workshop::MeshFolder& meshes) {
    ReadModels(place, shapes);
    place.ForEach(".glyphs", [&](const fs::path& file) { Workshop::WriteGlyphs(file, meshes); });
    std::set<std::string, std::less<>> words;
    // Only these two kinds are searched. A model that is named nowhere in them gets no mesh file
    // of its own.
    AddWords(words, place.Files(".json"));
    AddWords(words, place.Files(".screen"));
    for (const std::string& name : shapes.Names())
        place.Try([&] {
            // Asked for before the test, so that a mistake in a model is found even if nothing
            // uses its name.
            const Workshop::Sculptor& model = shapes.Model(name);
            if (words.contains(name))  // the others are only parts of models, or shown as pictures
                meshes.Write(name, model.Mesh());
        });
    place.ForEach(".globe", [&](const fs::path& file) { WriteGlobe(Recipe::Read(file), shapes, meshes); });
}

void MakeMovements(Workplace& place, Workshop::Shapes& shapes, Workshop::MeshFolder& meshes) {
    const fs::path clips = place.to / "Clips";
    std::map<std::string, Workshop::Figure> figures;
    // Figures come before clips, which are given the whole map and can look up any figure by its
    // file's name without the ending.
    place.ForEach(".figure", [&](const fs::path& file) {
        figures.try_emplace(file.stem(), Recipe::Read(file), shapes).first->second.Write(meshes);
    });
    place.ForEach(".clips", [&](const fs::path& file) { WriteClips(Recipe::Read(file), figures, clips); });
    place.ForEach(".animator", [&](const fs::path& file) { WriteController(Recipe::Read(file), clips); });
}

void MakeRun(Workplace& place) {
    place.ForEach(".chunks", [&](const fs::path& file) { Workshop::WriteChunks(file, place.to / "Chunks"); });
    place.ForEach(".channels", [&](const fs::path& file) { WriteChannels(Recipe::Read(file), place.to / "Channels"); });
    place.ForEach(".machine", [&](const fs::path& file) {
        Workshop::StateTable(Recipe::Read(file)).Write(place.to / "StateMachines");
    });
}

// True only for files directly in that folder, not in folders below it. The paths compare equal
// because the walk began at place.from and its entries keep that beginning.
bool IsGameData(const Workplace& place, const fs::path& file) { return file.parent_path() == place.from / "GameData"; }

void MakeTexts(Workplace& place) {
    Workshop::Texts texts;
    // All texts are read before the rest: the checks, the pages and the fonts of single languages
    // use the complete set.
    place.ForEach(".texts", [&](const fs::path& file) { texts.Read(Recipe::Read(file)); });
    for (const char* ending : {".screen", ".json"})
        place.ForEach(ending, [&](const fs::path& file) {
            if (!IsGameData(place, file))  // which is checked by the game
                texts.CheckNamesIn(Recipe::Read(file));
        });
    place.Try([&] { texts.Write(place.to / "Languages"); });
    place.ForEach(".html",
                  [&](const fs::path& look) { texts.WritePages(Workshop::ReadText(look), place.to / "Pages"); });
    place.ForEach(".fonts", [&](const fs::path& file) {
        if (IsForOneLanguage(file))
            WriteLanguageFont(Recipe::Read(file), texts, place.to / OnDemand);
    });
}

void MakeScreens(Workplace& place, const Workshop::Shapes& palette) {
    const fs::path folder = place.to / "Screens";
    Workshop::Views views;
    place.ForEach(".views", [&](const fs::path& file) { views.Read(Recipe::Read(file)); });
    place.Try([&] { views.Write(folder); });
    Workshop::Screens screens(palette);
    // All screens are read before the first is written, and then each is written under its own
    // Try.
    place.ForEach(".screen", [&](const fs::path& file) { screens.Read(Recipe::Read(file)); });
    for (const std::string& name : screens.Names())
        place.Try([&] { screens.Write(name, folder); });
}

/// What is written as the game loads it.
void CopyTheRest(Workplace& place) {
    // Keeps the place within the content folder: "Content/A/B.png" becomes "A/B.png" in the
    // output.
    const auto copyOf = [&](const fs::path& file) { return place.to / fs::relative(file, place.from); };
    place.ForEach(".shader", [&](const fs::path& file) { WriteFile(copyOf(file), ReadShader(file)); });
    for (const char* ending : {".json", ".png", ""})
        place.ForEach(ending, [&](const fs::path& file) {
            // WriteGameData below makes these into a set of its own, so they are not copied one by
            // one.
            if (IsGameData(place, file))
                return;
            const std::string text = Workshop::ReadText(file);
            if (file.extension() == ".json")  // or the game misses all that it holds: a hundred lines for one comma
                if (const auto error = Engine::ReadJson(text).error)
                    throw Workshop::PlacedError(file, error->line, error->message);
            WriteFile(copyOf(file), text);
        });
    place.Try([&] { Workshop::WriteGameData(place.from / "GameData", place.to / "tolvar"); });
}

void MakeContent(const fs::path& from, const fs::path& to) {
    // Must exist before the loop, since walking a missing folder throws.
    fs::create_directories(to);
    // Spares the folders that other runs fill, as this one could not make them again. An old
    // "Mistakes.txt" goes with the rest.
    for (const fs::directory_entry& old : fs::directory_iterator(to))  // what left Content/ must not live on
        if (old.path().filename() != SoundsAndFonts && old.path().filename() != DrawnModels &&
            old.path().filename() != OnDemand)
            fs::remove_all(old);
    Workplace place(from, to);
    Workshop::Shapes shapes;
    Workshop::MeshFolder meshes(to / "Meshes");
    // First, because it reads the palettes and shapes that the figures and screens below use.
    MakeModels(place, shapes, meshes);
    MakeMovements(place, shapes, meshes);
    // Only now, since both steps above add meshes to the list.
    place.Try([&] { meshes.WriteList(); });
    MakeRun(place);
    MakeTexts(place);
    MakeScreens(place, shapes);
    CopyTheRest(place);
    place.Finish();
}

}  // namespace

/// Turns what people write in Content/ into what the game loads.
int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const bool isForSoundsAndFonts = !words.empty() && words[0] == "--sounds-and-fonts";
    const bool isForPictures = !words.empty() && words[0] == "--pictures";
    // An option makes three words, otherwise there are two. An unknown option before two folders
    // thus ends in the usage line.
    if (words.size() != (isForSoundsAndFonts || isForPictures ? 3 : 2)) {
        std::fprintf(stderr, "usage: workshop [--sounds-and-fonts | --pictures] CONTENT-FOLDER OUTPUT-FOLDER\n");
        return 2;
    }
    try {
        // Both are made absolute before the current folder changes, or a relative output path
        // would then point elsewhere. The content folder must exist, or canonical throws; it also
        // drops a slash at the end, which would leave filename() empty.
        const fs::path from = fs::canonical(words[words.size() - 2]), to = fs::absolute(words.back());
        fs::current_path(from.parent_path());  // so that recipes have the short names by which messages call them
        if (isForSoundsAndFonts)
            MakeSoundsAndFonts(from.filename(), to / SoundsAndFonts);
        else if (isForPictures)
            MakePictures(from.filename(), to / DrawnModels);
        else
            MakeContent(from.filename(), to);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
