/*
 * Turns the lines of one slice, part or overlay into a JSON template. Screens::Write has the parts
 * expanded, then gives the tree to a fresh ScreenWriter, whose Write and WriteAll call each other
 * down the tree with one ScreenElement for each copy of a line. On the way they note in _paths
 * where each name lies. "#Name" texts are replaced by WithPaths only when the whole tree is
 * written, so a line may refer to one that comes after it.
 */
#include "Workshop/Screens.h"

#include "Workshop/ScreenElement.h"

#include <algorithm>
#include <cctype>

namespace Workshop {

using Engine::Value;

/// Writes the objects of one template.
class ScreenWriter {
public:
    using Item = Screens::Item;
    using Node = Screens::Node;
    using Around = ScreenElement::Around;

    // The list for the back stays null for a part; Slice sets it before it writes any line.
    ScreenWriter(const Shapes& palette, const std::filesystem::path& file) : _whole{palette, file.stem(), nullptr} {}

    Value Slice(Node whole, const Screens::Head& head);
    Value Part(const Node& whole);

private:
    /// What a line without a name says of the whole slice.
    struct Head {
        std::string type;  // of its class; empty without one
        // Shared, not copied: Slice hands the same object to the component and to the lines, so
        // fields set later still reach the template.
        Dict fields = Object();
        bool isWide = false, isBroad = false;
        std::vector<Item> looks;
    };
    static Head HeadOf(const Node& whole, bool isSlice);

    Dict Write(const Node& node, const Around& around, double k, int index);
    ListOfValues WriteAll(const std::vector<Node>& lines, const Around& around);
    Value WithPaths(const Value& tree) const;  // in place of "#Name"

    ScreenElement::Whole _whole;
    std::map<std::string, std::string> _paths;  // of all lines by name
};

// A path is noted before the children are written, and try_emplace keeps the first one, so "#Name"
// means the first line written with that name, a parent before its children.
Dict ScreenWriter::Write(const Node& node, const Around& around, double k, int index) {
    const std::string path = around.path + "/" + node.name + (index > 0 ? "[" + std::to_string(index) + "]" : "");
    _paths.try_emplace(node.name, path);
    ScreenElement element(_whole, node, around, path, k);
    return element.Written(WriteAll(element.Lines(), element.Inside()));
}
// The index counts all earlier siblings of the same name, while k starts anew with each line: "3x
// Tile" makes Tile, Tile[1] and Tile[2] with k = 0, 1, 2, and a further Tile line beside it makes
// Tile[3] with k = 0.
ListOfValues ScreenWriter::WriteAll(const std::vector<Node>& lines, const Around& around) {
    const auto written = List();
    std::map<std::string, int> known;
    for (const Node& node : lines)
        At(node.origin, [&] {
            for (int k = 0; k < node.count; ++k)
                written->Add(Write(node, around, k, known[node.name]++));
        });
    return written;
}

// "#Tiers/Content" becomes the path of Tiers followed by "/Content". A text of hex digits alone,
// such as "#FACE" or "#Bed", passes as a colour and stays as it is, so a line with such a name
// can't be referred to by its bare name. An unknown name is an error.
Value ScreenWriter::WithPaths(const Value& tree) const {
    return WithTexts(tree, [&](const std::string& text) -> std::optional<std::string> {
        if (text.size() < 2 || text[0] != '#' || !std::isupper(static_cast<unsigned char>(text[1])) ||
            text.find_first_not_of("0123456789ABCDEFabcdef", 1) == text.npos)
            return {};  // colours begin like this, too
        const auto end = std::min(text.find('/'), text.size());
        const auto known = _paths.find(text.substr(1, end - 1));
        if (known == _paths.end())
            throw RecipeError("there is no line \"" + text.substr(1, end - 1) + "\"" +
                              Nearest(text.substr(1, end - 1), _paths));
        return known->second + text.substr(end);
    });
}

// Paths are first written below the name of the part, as for any line, and then shortened, because
// the part itself is the root here.
Value ScreenWriter::Part(const Node& whole) {
    const Value object = WithPaths(Write(whole, {}, 0, 0));
    const std::string own = "/" + whole.name;  // the root of a template is "/"
    const Value rooted = WithTexts(object, [&](const std::string& text) -> std::optional<std::string> {
        // For a part Card, "/Card" becomes "/" and "/Card/Icon" becomes "/Icon", but "/Cards"
        // stays, as no slash follows the name.
        if (!text.starts_with(own) || (text.size() > own.size() && text[own.size()] != '/'))
            return {};
        return "/" + text.substr(std::min(own.size() + 1, text.size()));
    });
    const Dict made = Object({{"template", whole.name}});
    // The name is left out because "template" already holds it.
    for (const auto& [key, value] : *rooted.Dict())
        if (key != "name")
            made->Set(key, value);
    made->Set("layer", "UI");
    return made;
}

// Sorts what the nameless lines say into class, fields, widths and looks. Without "is", a slice
// gets the class "Slice", while other kinds keep an empty type and so get no component.
ScreenWriter::Head ScreenWriter::HeadOf(const Node& whole, bool isSlice) {
    Head head{.type = isSlice ? "Slice" : "", .looks = {}};
    for (const Item& item : whole.items)
        if (item.word == "is") {
            head.type = item.rest[0];
            for (std::size_t i = 1; i < item.rest.size(); ++i)
                At(item.origin, [&] { AddRecord(*head.fields, item.rest[i]); });
        } else if (item.word == "wide") {
            head.isWide = true;
        } else if (item.word == "broad") {
            head.isBroad = true;
        } else {
            // No longer marked as of the whole, since Slice puts these looks on an element of
            // their own, the Page.
            head.looks.push_back({item.word, item.rest, false, item.origin});
        }
    // A name given in the recipe wins over this one.
    if (isSlice && !head.fields->Find("_sliceName"))
        head.fields->Set("_sliceName", "slice_" + whole.name);
    return head;
}

/// A camera and a canvas, on which the looks of the whole lie at the back, and its lines in a column within the safe
/// area.
Value ScreenWriter::Slice(Node whole, const Screens::Head& asked) {
    const bool isSlice = asked.kind == "slice";
    const Head head = HeadOf(whole, isSlice);
    const Dict components = Object();
    if (!head.type.empty())
        components->Set(head.type, head.fields);
    const Dict owner = head.type.empty() ? nullptr : head.fields;

    // Must exist before the first WriteAll, since _whole goes to every element. The same list
    // becomes the children of Back further down.
    const auto back = _whole.back = List();
    if (!head.looks.empty()) {
        Node page;
        page.name = "Page";
        page.items = head.looks;
        const ListOfValues written = WriteAll({page}, {"/Canvas/Back", owner});
        back->Add((*written)[0]);
    }
    // Has to be stable, as the order of the lines becomes the order of the children. The full
    // lines move to the front of the list, which is why the tree is taken by value.
    const auto inColumn = std::ranges::stable_partition(
        whole.children, [](const Node& node) { return node.place.corner == "full"; });  // which covers the whole canvas
    const ListOfValues front = WriteAll({whole.children.begin(), inColumn.begin()}, {"/Canvas/Front", owner});
    const ListOfValues lines = WriteAll({inColumn.begin(), inColumn.end()}, {"/Canvas/Front/Safe/Column", owner});
    const Dict column = Object(
        {{"RectTransform", head.isWide ? Stretched() : Rectangle({0.5, 0}, {0.5, 1}, {0.5, 0.5}, {0, 0}, {1080, 0})}});
    if (head.isBroad)
        column->Set("WholeColumns", Object());
    // Added after the full lines, so the safe area with its column is the last child of Front.
    front->Add(Object(
        {{"name", "Safe"},
         {"copyOf", "ScreenSafeArea"},
         {"children", List({Value(Object({{"name", "Column"}, {"components", column}, {"children", lines}}))})}}));

    const Dict camera = Object({{"name", "Camera"}, {"copyOf", "ScreenCamera"}});
    if (isSlice) {
        head.fields->Set("_cameraList", List({Value("/Camera")}));
        components->Set("AnimationTargets",
                        Object({{"_backgroundPanel", "/Canvas/Back"},
                                {"_defaultPanel", "/Canvas/Front"},
                                {"_allTargets", List({Value("/Canvas/Back"), Value("/Canvas/Front")})}}));
        head.fields->Set("_animationTargets", "/");
    } else {
        camera->Set("components", Object({{"Camera", Object({{"depth", asked.depth}})}}));
    }
    const Dict canvas = Object(
        {{"name", "Canvas"},
         {"copyOf", "ScreenCanvas"},
         {"components", Object({{"Canvas", Object({{"camera", "/Camera"}})}})},
         {"children", List({Value(Object({{"name", "Back"}, {"copyOf", "ScreenLayer"}, {"children", back}})),
                            Value(Object({{"name", "Front"}, {"copyOf", "ScreenLayer"}, {"children", front}}))})}});
    const auto children = List({Value(camera), Value(canvas)});
    // Read only now, after all lines are written with the shared _whole.
    if (_whole.hasModels) {  // they are drawn over the canvas
        children->Add(Object({{"name", "ModelCamera"}, {"copyOf", "ScreenModelCamera"}}));
        head.fields->GetList("_cameraList")->Add(Value("/ModelCamera"));
    }
    return WithPaths(
        Object({{"template", whole.name}, {"layer", "UI"}, {"components", components}, {"children", children}}));
}

// A part without "is" serves only the lines of others and gets no template of its own.
std::vector<std::string> Screens::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, head] : _heads)
        if (head.kind != "part" || std::ranges::find(head.whole.items, "is", &Item::word) != head.whole.items.end())
            names.push_back(name);
    return names;
}
// The name must be a known one, or at() throws. Each call uses a new writer, so names of one
// template never resolve to paths of another.
void Screens::Write(const std::string& name, const std::filesystem::path& folder) const {
    const Head& head = _heads.at(name);
    At(head.whole.origin, [&] {
        const Node whole = ScreenParts(_heads).Of(name);
        ScreenWriter writer(_palette, head.file);
        WriteJsonFile(folder / (name + ".json"), head.kind == "part" ? writer.Part(whole) : writer.Slice(whole, head));
    });
}

}  // namespace Workshop
