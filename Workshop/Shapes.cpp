/*
 * Turns recipe text into meshes. Read only sorts lines under the name of their model; Model builds
 * a model when it is first asked for and keeps it for later calls. AddShape unfolds the repeats,
 * alternatives and signs of a line into plain shapes, and AddOne works out their numbers and calls
 * the Sculptor, or Model again for "use". Palette and letters are looked up while building, so
 * they must be read first: a later change does not reach a model that is already kept.
 */
#include "Workshop/Shapes.h"

#include "Workshop/Glyphs.h"

namespace Workshop {

using Engine::Vec3;

// A single number fills all three places, so "2" becomes 2,2,2. Two numbers, or more than three,
// throw.
Vec3 ReadVector(std::string_view text, const Variables& variables) {
    const auto numbers = Split(text, ',');
    const auto number = [&](std::size_t i) { return static_cast<float>(Evaluate(numbers[i], variables)); };
    if (numbers.size() == 1)
        return Engine::One * number(0);
    if (numbers.size() != 3)
        throw RecipeError("\"" + std::string(text) + "\" should be three numbers");
    return {number(0), number(1), number(2)};
}

void Shapes::ReadPalette(const Recipe& recipe) {
    Mistakes mistakes;  // a wrong colour still has a name, and hides no other: else each use of them would be told
    for (const Line& line : recipe.lines)
        mistakes.Try([&] {
            AtLine(recipe.file, line.number, [&] {
                // The entry must be made before the parse can throw, as FindColor asks only
                // whether the name is there.
                Engine::Color& color = _palette[line.FirstWord()];
                const auto read = Engine::ParseHtmlColor(line.AfterFirstWord());
                if (!read)
                    throw RecipeError("a colour is written as in \"Coral #FF6F59\"");
                color = *read;
            });
        });
    mistakes.Throw();
}

Engine::Color Shapes::FindColor(const std::string& name) const {
    if (const auto found = _palette.find(name); found != _palette.end())
        return found->second;
    if (const auto color = Engine::ParseHtmlColor(name); color && name[0] == '#')
        return *color;
    throw RecipeError("the palette has no colour \"" + name + "\"" + Nearest(name, _palette));
}

void Shapes::ReadLetters(const std::filesystem::path& glyphs) { _letters = ReadGlyphs(glyphs); }

void Shapes::Read(const Recipe& recipe) {
    Recipe* model = nullptr;
    recipe.ForEachLine([&](const Line& line) {
        if (line.indent == 0) {
            if (_written.contains(line.text))
                throw RecipeError("there is another model \"" + line.text + "\"");
            // Entries of a std::map stay where they are when others are added, so this pointer
            // holds for the indented lines that follow.
            model = &_written[line.text];
            model->file = recipe.file;
        } else if (model) {
            model->lines.push_back(line);
        } else {
            throw RecipeError("a model begins with its name, at the start of a line");
        }
    });
}

std::vector<std::string> Shapes::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, written] : _written)
        names.push_back(name);
    return names;
}

std::vector<std::pair<Engine::Color, Engine::Color>> Shapes::PairsIn(const std::vector<std::string>& words) const {
    std::vector<std::pair<Engine::Color, Engine::Color>> colors;
    for (std::size_t i = 1; i + 1 < words.size(); i += 2)
        colors.emplace_back(FindColor(words[i]), FindColor(words[i + 1]));
    return colors;
}

// The reference points into a map whose entries stay put, so it outlives the building of further
// models. A model is stored only once it is finished.
const Sculptor& Shapes::Model(const std::string& name) {
    if (const auto made = _models.find(name); made != _models.end())
        return made->second;
    const auto written = _written.find(name);
    if (written == _written.end())
        throw RecipeError("there is no model \"" + name + "\"" + Nearest(name, _written));
    // If A uses B and B uses A, the second insert of A fails here instead of recursing without
    // end. The throw comes before the guard exists, so the outer call's entry stays.
    if (!_inWork.insert(name).second)
        throw RecipeError("the model \"" + name + "\" uses itself");
    const struct End {
        std::set<std::string>& inWork;
        const std::string& name;
        ~End() { inWork.erase(name); }
    } end{_inWork, name};

    Sculptor model;
    float darkened = 0.0f;
    Vec3 moved;
    bool hasBacks = true, isPassedClosely = false;
    // Bevel, paint and "next material" act at their place in the text. The other settings are only
    // noted and carried out after the last line, wherever they stand, and a repeated "move" or
    // "darken" replaces the earlier one.
    written->second.ForEachLine([&](const Line& line) {
        const std::string first = line.FirstWord();
        if (first == "bevel")
            model.bevel = static_cast<float>(Evaluate(line.AfterFirstWord()));
        else if (first == "darken")
            darkened = static_cast<float>(Evaluate(line.AfterFirstWord()));
        else if (first == "move")
            moved = ReadVector(line.AfterFirstWord());
        else if (first == "paint")
            model.Paint(PairsIn(line.Words()));
        else if (line.text == "passed closely")
            isPassedClosely = true;
        else if (line.text == "fronts only")
            hasBacks = false;
        else if (line.text == "next material")
            ++model.part;
        else
            AddShape(model, line);
    });
    // Darken and LeaveOutBacks both measure from height 0, so they must come before Move. A model
    // brought in by "use" has been through these steps already, and goes through them again as a
    // piece of this one.
    if (darkened > 0.0f)
        model.Darken(darkened, 0.42f);
    if (!hasBacks)
        model.LeaveOutBacks();
    model.Move(moved);
    model.CutForBend(isPassedClosely ? 11.25f : 22.5f);
    return _models[name] = std::move(model);
}

void Shapes::AddShape(Sculptor& to, const Line& line) {
    std::vector<std::string> words = line.Words();
    int repeats = 1;
    // Only digits before a closing "x" make a repeat: in "12x" the first other character is at 2,
    // and 2 + 1 is the size. In "cx" it is at 0, so that stays a shape.
    if (words[0].size() > 1 && words[0].back() == 'x' &&
        words[0].find_first_not_of("0123456789") + 1 == words[0].size()) {
        repeats = std::stoi(words[0]);
        words.erase(words.begin());
    }
    const auto replaced = [](std::string text, std::string_view what, char by) {
        for (std::size_t at; (at = text.find(what)) != text.npos;)
            text.replace(at, what.size(), 1, by);
        return text;
    };

    // Each value behind a "/" inside of a place makes one shape.
    std::vector<std::vector<std::string>> variants{words};
    // Each further number multiplies the places made so far by its values: "@1/2,0,5/6" grows to
    // "@1,0,5", "@1,0,6", "@2,0,5" and "@2,0,6". As a "/" splits here, a place cannot hold a
    // division.
    for (std::size_t word = 1; word < words.size(); ++word) {
        if (words[word][0] != '@')
            continue;
        std::vector<std::string> places{""};
        for (const std::string& number : Split(words[word].substr(1), ',')) {
            std::vector<std::string> longer;
            for (const std::string& place : places)
                for (const std::string& value : Split(number, '/'))
                    longer.push_back(place + (place.empty() ? "@" : ",") + value);
            places = std::move(longer);
        }
        variants.clear();
        for (const std::string& place : places) {
            variants.push_back(words);
            variants.back()[word] = place;
        }
    }

    // The whole line is searched, so an angle can make a pair as well: "@+-5,2,0 /z -+10" gives
    // "@+5,2,0 /z -10" and then "@-5,2,0 /z +10".
    const bool isPair = line.text.find("+-") != line.text.npos || line.text.find("-+") != line.text.npos;
    for (const auto& variant : variants)
        for (int k = 0; k < repeats; ++k)
            for (int sign = 0; sign < (isPair ? 2 : 1); ++sign) {
                std::vector<std::string> signedWords = variant;
                for (std::string& word : signedWords)
                    word = replaced(replaced(word, "+-", sign ? '-' : '+'), "-+", sign ? '+' : '-');
                AddOne(to, signedWords, {{"k", k}});
            }
}

namespace {
/// How a shape lies there, as the words behind its size say.
struct Placed {
    Pose pose;
    std::string color;
    bool isPrinted = false;
};
// Words 0 and 1 are kind and size. Whatever is no option counts as the colour, and the last such
// word wins, so a misspelt option behind the colour replaces it.
Placed ReadPlace(const std::vector<std::string>& words, const Variables& variables) {
    Placed placed;
    Pose& pose = placed.pose;
    bool isMirrored = false;
    for (std::size_t i = 2; i < words.size(); ++i) {
        const std::string& word = words[i];
        const bool hasNext = i + 1 < words.size();
        if (word[0] == '@')
            pose.position = ReadVector(std::string_view(word).substr(1), variables);
        else if (word[0] == '/' && word.size() == 2 && hasNext)
            pose.rotation =
                pose.rotation * Engine::Quat::AboutAxis(word[1] == 'x'   ? Engine::Right
                                                        : word[1] == 'y' ? Engine::Up
                                                                         : Engine::Forward,
                                                        static_cast<float>(Evaluate(words[++i], variables)));
        else if (word == "scale" && hasNext)
            pose.scale = ReadVector(words[++i], variables);
        else if (word == "mirrored")
            isMirrored = true;
        else if (word == "printed")
            placed.isPrinted = true;
        else
            placed.color = word;
    }
    // Waits until after the loop, as "scale" overwrites the whole vector: "mirrored scale 2" and
    // "scale 2 mirrored" both end with x at -2.
    if (isMirrored)
        pose.scale.x = -pose.scale.x;
    return placed;
}
}  // namespace

void Shapes::AddOne(Sculptor& to, const std::vector<std::string>& words, const Variables& variables) {
    const auto [pose, color, isPrinted] = ReadPlace(words, variables);
    const std::string& kind = words[0];
    const std::size_t first = to.TriangleCount();
    if (words.size() < 2)
        throw RecipeError("a shape is written as in \"b 17,23,44 @0,15.2,22 Denim\"");
    if (kind == "use") {
        to.Add(Model(words[1]), pose);
        return;
    }
    const auto numbers = Split(words[1], ',');
    // Works a number out only when a shape asks for it, which lets "t LISBOA,3" carry a word in
    // first place.
    const auto number = [&](std::size_t i) {
        if (i >= numbers.size())
            throw RecipeError("\"" + words[1] + "\" has too few numbers");
        return static_cast<float>(Evaluate(numbers[i], variables));
    };
    if (kind == "b") {
        AddBox(to, ReadVector(words[1], variables), pose, color);
    } else if (kind == "c" || kind == "cx" || kind == "cz") {
        const int sides = numbers.size() > 2 ? static_cast<int>(number(2)) : 0;
        to.AddCylinder(kind == "cx" ? 0 : kind == "cz" ? 2 : 1, number(0), number(1), pose, FindColor(color), sides);
    } else if (kind == "s") {
        const int rings = numbers.size() > 1 ? static_cast<int>(number(1)) : 0;
        to.AddSphere(number(0), pose, FindColor(color), rings);
    } else if (kind == "t") {
        PaintWord(to, _letters, numbers[0], number(1), pose, FindColor(color));
    } else {
        throw RecipeError("\"" + kind + "\" is no shape: there are b, c, cx, cz, s, t and use");
    }
    if (isPrinted)
        to.Print(first);
}

void Shapes::AddBox(Sculptor& to, Vec3 size, const Pose& pose, const std::string& color) const {
    const auto bar = color.find('|');
    if (bar == color.npos) {
        to.AddBox(size, pose, FindColor(color));
        return;
    }
    const auto colon = color.find(':');
    const int fields = colon == color.npos ? 5 : std::stoi(color.substr(colon + 1));
    const int along = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    Sculptor box;  // one body, so that it stays whole when it's seen from afar
    box.bevel = to.bevel;
    box.AddBox(size, {}, FindColor(color.substr(0, bar)));
    // In "Signal|White:5" the bar is at 6 and the colon at 12, so 12 - 6 - 1 = 5 characters give
    // "White". Without a colon the length is huge, and substr stops at the end.
    box.Stripe(along, size[along], fields, FindColor(color.substr(bar + 1, colon - bar - 1)));
    // The pose comes last because Stripe cuts around 0 along an axis, which fits the box only
    // while it is unmoved and unturned.
    to.Add(box, pose);
}

}  // namespace Workshop
