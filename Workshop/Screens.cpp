#include "Workshop/Screens.h"

#include "Engine/Text.h"
#include "Workshop/Formula.h"
#include "Workshop/Json.h"
#include "Workshop/ScreenParts.h"

#include <algorithm>
#include <cctype>
#include <cstdio>

namespace Workshop {

using Engine::JsonDict;
using Engine::Value;
using Dict = std::shared_ptr<JsonDict>;
using ListOfValues = std::shared_ptr<Engine::JsonList>;

namespace {

std::string Unquoted(const std::string& text) { return Engine::Replaced(text.substr(1, text.size() - 2), "\\n", "\n"); }

ListOfValues Numbers(std::initializer_list<double> numbers) {
    const auto list = List();
    for (const double number : numbers)
        list->Add(Value(number));
    return list;
}
std::pair<double, double> Pair(const std::string& text, char separator, double k) {
    const auto parts = Split(text, separator);
    if (parts.size() != 2)
        throw RecipeError("\"" + text + "\" should be two numbers");
    return {Evaluate(parts[0], {{"k", k}}), Evaluate(parts[1], {{"k", k}})};
}

Dict Rectangle(std::pair<double, double> min, std::pair<double, double> max, std::pair<double, double> pivot,
               std::pair<double, double> at, std::pair<double, double> size) {
    return Object({{"anchorMin", Numbers({min.first, min.second})},
                   {"anchorMax", Numbers({max.first, max.second})},
                   {"pivot", Numbers({pivot.first, pivot.second})},
                   {"anchoredPosition", Numbers({at.first, at.second, 0.0})},
                   {"sizeDelta", Numbers({size.first, size.second})}});
}
Dict Stretched(double left = 0, double bottom = 0, double right = 0, double top = 0) {
    return Rectangle({0, 0}, {1, 1}, {0.5, 0.5}, {(left - right) / 2, (bottom - top) / 2}, {-left - right, -bottom - top});
}
std::pair<double, double> Corner(const std::string& name) {
    const auto has = [&](char letter) { return name.find(letter) != name.npos; };
    return {has('L') ? 0.0 : has('R') ? 1.0 : 0.5, has('B') ? 0.0 : has('T') ? 1.0 : 0.5};
}

/// Adds the members of a record that stands in a line.
void AddRecord(JsonDict& to, const std::string& text) {
    const Engine::JsonReading reading = Engine::ReadJson(text);
    if (reading.error)
        throw RecipeError(reading.error->ToText());
    for (const auto& [name, value] : *reading.value.Dict())
        to.Set(name, value);
}

/// The same tree with other texts; `change` gives none for those that stay.
Value WithTexts(const Value& value, const std::function<std::optional<std::string>(const std::string&)>& change) {
    if (const std::string* text = value.If<std::string>()) {
        const auto changed = change(*text);
        return changed ? Value(*changed) : value;
    }
    if (const auto list = value.List()) {
        const auto made = List();
        for (const Value& each : *list)
            made->Add(WithTexts(each, change));
        return made;
    }
    if (const auto dict = value.Dict()) {
        const auto made = Object();
        for (const auto& [name, each] : *dict)
            made->Set(name, WithTexts(each, change));
        return made;
    }
    return value;
}

}  // namespace

/// Writes the objects of one template.
class ScreenWriter {
public:
    using Item = Screens::Item;
    using Node = Screens::Node;

    explicit ScreenWriter(const Screens& screens, const std::filesystem::path& file)
        : _screens(screens), _file(file) {}

    Value Slice(Node whole, const std::string& kind, float depth);
    Value Part(const Node& whole);

private:
    enum class Ground { None, Light, White, Dark };

    /// What an element needs to know of where it stands.
    struct Around {
        std::string path;
        Dict owner;  // the fields of the nearest class above
        Ground ground = Ground::None;
        bool isArranged = false;
        bool hasRadioGroup = false;  // which switches the toggles below it on and off
    };
    /// One element while its words are read.
    struct Element {
        const Node& node;
        const Around& around;
        double k;
        std::string path;
        Dict object = Object(), components = Object();
        ListOfValues children = List();
        std::vector<Node> lines;  // inside
        Dict own;                 // the fields of its own class
        Ground ground = Ground::None;
        std::string icon = {};
        double iconSize = 0;
        bool isTile = false;
        std::string inside = {};  // where its lines lie, below it
        Dict group = {};          // what arranges them

        Dict Fields(const std::string& component) {
            return components->GetOrCreateDict(component);
        }
    };

    Dict Write(const Node& node, const Around& around, double k, int index);
    void WriteAll(const std::vector<Node>& lines, const Around& around, const ListOfValues& children);
    Dict PlaceOf(const Node& node, double k) const;
    void AddLook(Element& element, const Item& item);
    void AddPurpose(Element& element, const Item& item);
    void AddText(Element& element, const Item& item);
    void Arrange(Element& element, const Item& item);
    Dict ContentOf(Element& element, const ListOfValues& children);
    void AddClick(Element& element, const Item& item);
    void AddField(Element& element, const Item& item, std::string name, const Dict& owner);
    Value WithPaths(const Value& tree) const;  // in place of "#Name"

    std::string ColorOf(const std::string& name, float brightness = 1.0f) const;
    Ground GroundOf(const std::string& color) const;

    const Screens& _screens;
    const std::filesystem::path& _file;
    ListOfValues _back;                         // what lies behind all else of a slice
    bool _hasModels = false;
    std::map<std::string, std::string> _paths;  // of all lines by name
};

std::string ScreenWriter::ColorOf(const std::string& name, float brightness) const {
    const auto digits = std::min(name.find_first_of("0123456789"), name.size());
    const Engine::Color color = _screens._palette.FindColor(name.substr(0, digits));
    const int share = digits < name.size() ? std::stoi(name.substr(digits)) : 100;
    const auto byte = [&](float part) { return static_cast<unsigned>(part * brightness * 255.0f + 0.5f); };
    char text[16];
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b),
                  static_cast<unsigned>(share * 255 / 100));
    return text;
}
ScreenWriter::Ground ScreenWriter::GroundOf(const std::string& color) const {
    const std::string name = color.substr(0, color.find_first_of("0123456789"));
    if (name == "White")
        return Ground::White;
    const Engine::Color shade = _screens._palette.FindColor(name);
    return 0.3f * shade.r + 0.59f * shade.g + 0.11f * shade.b > 0.62f ? Ground::Light : Ground::Dark;
}

Dict ScreenWriter::PlaceOf(const Node& node, double k) const {
    const auto& [corner, at, size] = node.place;
    if (corner == "S") {
        const auto margins = Split(at, ',');
        if (margins.size() != 4)
            throw RecipeError("S is followed by four margins: left, bottom, right, top");
        const auto margin = [&](std::size_t which) { return Evaluate(margins[which], {{"k", k}}); };
        return Stretched(margin(0), margin(1), margin(2), margin(3));
    }
    if (corner == "M") {
        const auto margins = Split(at, ',');
        if (margins.size() != 3)
            throw RecipeError("M is followed by its width and two margins: bottom, top");
        const auto number = [&](std::size_t which) { return Evaluate(margins[which], {{"k", k}}); };
        return Rectangle({0.5, 0}, {0.5, 1}, {0.5, 0.5}, {0, (number(1) - number(2)) / 2}, {number(0), -number(1) - number(2)});
    }
    if (corner.empty() || corner == "full")
        return size.empty() ? Stretched()
                            : Rectangle({0.5, 0.5}, {0.5, 0.5}, {0.5, 0.5}, {0, 0}, Pair(size, 'x', k));
    const auto point = Corner(corner);
    return Rectangle(point, point, point, Pair(at, ',', k), Pair(size, 'x', k));
}

// Looks

void ScreenWriter::AddText(Element& element, const Item& item) {
    const double size = Evaluate(item.rest[0]);
    const bool isTitle = item.word == "title", isLocalized = isTitle || item.word == "text";
    const Dict label = element.Fields("TextLabel");
    label->Set("fontSize", size);
    label->Set("largest", size);
    label->Set("smallest", size * 0.8);
    label->Set("isAutoSize", true);
    label->Set("wraps", true);
    if (isLocalized) {
        const Dict localized = element.Fields("RichTextLocalized");
        localized->Set("_key", Unquoted(item.rest[1]));
        if (item.rest.size() > 2 && item.rest[2][0] == '"')
            localized->Set("_keyForKeys", Unquoted(item.rest[2]));
    } else {
        label->Set("sample", Unquoted(item.rest[1]));
    }
    const Ground ground = element.ground != Ground::None ? element.ground : element.around.ground;
    std::string color = isTitle ? "Gold" : ground == Ground::Light || ground == Ground::White ? "Navy" : "White";
    for (std::size_t i = 2; i < item.rest.size(); ++i)
        if (item.rest[i] == "left" || item.rest[i] == "right")
            label->Set("align", item.rest[i] == "left" ? "Left" : "Right");
        else if (item.rest[i][0] != '"')
            color = item.rest[i];
    label->Set("color", ColorOf(color));
    if (isTitle || ground == Ground::None)
        label->Set("fontMaterial", isTitle ? "TitleLetters" : "OutlinedLetters");
    if (item.word == "time") {
        element.Fields("UITimeIndicator")->Set("_textField", element.path);
        element.icon = "clock";
        element.iconSize = size;
    } else if (item.word == "price" && element.icon.empty()) {
        element.Fields("PriceDisplay")->Set("_priceText", element.path);
        element.icon = "icon_coins";
        element.iconSize = size * 1.3;
    }
}

void ScreenWriter::Arrange(Element& element, const Item& item) {
    const bool scrolls = item.word == "scroll" || item.word == "list";
    if (!element.group)
        element.group = Object({{"kind", "Column"}});
    if (scrolls) {
        element.inside = "/Content";
        element.object->Set("copyOf", "ScreenScroll");
        if (item.word == "list") {
            const Dict list = element.Fields("UIRecycleScrolling");
            list->Set("_scrollRect", element.path);
            list->Set("_scrollingSlotTemplate", "ListSlot");
            // Lists of one name may be there together.
            element.Fields("SpawnPool")->Set("poolName", _file.stem().string() + element.path);
            const Dict snapping = element.Fields("ScrollListSnapping");
            snapping->Set("_scrollRect", element.path);
            snapping->Set("_scrollListContents", element.path + "/Content");
            element.Fields("ScrollListFrozenElement")->Set("_scrollRect", element.path);
            element.Fields("UIElementSpawner")->Set("_elementsRoot", element.path + "/Content");
        }
    } else {
        element.group->Set("kind", item.word == "row"      ? "Row"
                                   : item.word == "column" ? "Column"
                                   : item.word == "flow"   ? "Flow"
                                                           : "Grid");
    }
    if (item.word == "flow")
        element.group->Set("align", Numbers({0.0, 1.0}));
    if (item.word == "grid") {
        const auto cell = Pair(item.rest[0], 'x', 0);
        element.group->Set("cellSize", Numbers({cell.first, cell.second}));
        element.group->Set("align", Numbers({0.0, 1.0}));
    }
    if (item.word == "list" && !item.rest.empty() && item.rest[0] != "gap") {
        const Dict grid = element.Fields("ScrollingGridController");
        grid->Set("_maxCellsPerRow", Evaluate(item.rest[0]));
        grid->Set("_recycleScrolling", element.path);
        grid->Set("_elementsRoot", element.path + "/Content");
        grid->Set("_emptyCellTemplate", "ListFiller");
        grid->Set("_scrollListSnapping", element.path);
        element.group->Set("kind", "Grid");
        element.group->Set("columns", Evaluate(item.rest[0]));
        if (item.rest.size() > 1 && item.rest[1] != "gap") {
            const auto cell = Pair(item.rest[1], 'x', 0);
            element.group->Set("cellSize", Numbers({cell.first, cell.second}));
        }
    }
    if (const auto gap = std::ranges::find(item.rest, "gap"); gap != item.rest.end()) {
        const double units = Evaluate(*(gap + 1));
        element.group->Set("spacing", Numbers({units, units}));
    }
}

/// The part that scrolls: as long as what lies in it, from the top or, in a row, from the left.
Dict ScreenWriter::ContentOf(Element& element, const ListOfValues& children) {
    const std::string content = element.path + "/Content";
    const bool isRow = element.group->GetString("kind") == "Row";
    const Dict view = element.Fields("ScrollView");
    view->Set("content", content);
    view->Set("horizontal", isRow);
    view->Set("vertical", !isRow);
    element.group->Set("align", isRow ? Numbers({0.0, 0.5}) : Numbers({0.5, 1.0}));
    const Dict place = isRow ? Rectangle({0, 0}, {0, 1}, {0, 0.5}, {0, 0}, {0, 0})
                             : Rectangle({0, 1}, {1, 1}, {0.5, 1}, {0, 0}, {0, 0});
    return Object({{"name", "Content"},
                   {"components", Object({{"RectTransform", place},
                                          {"LayoutGroup", element.group},
                                          {"FitToContent", Object({{"width", isRow}, {"height", !isRow}})}})},
                   {"children", children}});
}

/// As if it stood inside of that one.
static Screens::Node LineAt(const Screens::Node& above, const std::string& text) {
    Screens::Node node;
    node.line = above.line;
    node.items = ScreenParts::ItemsIn(text, &node);
    return node;
}

void ScreenWriter::AddLook(Element& element, const Item& item) {
    const std::string& word = item.word;
    const auto ground = [&](const char* original, const std::string& color) {
        element.object->Set("copyOf", original);
        element.Fields("Image")->Set("color", ColorOf(color));
        element.ground = GroundOf(color);
    };
    if (word == "page") {
        element.object->Set("copyOf", "ScreenPage");
        element.Fields("Image")->Set("color", ColorOf(item.rest[0]));
        element.Fields("Shade")->Set("foot", item.rest[0] == "Sky" ? ColorOf("Haze") : ColorOf(item.rest[0], 0.72f));
    } else if (word == "dim") {
        element.object->Set("copyOf", "ScreenDim");
    } else if (word == "panel" || word == "popup") {
        ground("ScreenPanel", word == "panel" && !item.rest.empty() ? item.rest[0] : "White");
        if (word == "popup") {
            if (item.rest[0] != "\"\"")
                element.lines.insert(element.lines.begin(), LineAt(element.node, "Headline T 0,-44 640x80 text 58 " + item.rest[0]));
            Node close = LineAt(element.node, "Close TR -20,-20 88x88 btn Glass, sign close");
            const auto click = std::ranges::find(element.node.items, "->", &Item::word);
            close.items.push_back(click != element.node.items.end() ? *click : Item{"->", {"back"}, false});
            element.lines.push_back(std::move(close));
            if (_back)
                _back->Add(Object({{"name", "Dim"},
                                   {"copyOf", "ScreenDim"},
                                   {"components", Object({{"RectTransform", Stretched()}})}}));
        }
    } else if (word == "card") {
        ground("ScreenCard", item.rest[0]);
    } else if (word == "pill" || word == "counter" || word == "bar") {
        ground(word == "bar" ? "ScreenBar" : "ScreenPill", "Navy69");
        if (word == "bar") {
            const Dict color = Object({{"color", ColorOf(item.rest[0])}});
            element.children->Add(Object({{"name", "Fill"},
                                          {"copyOf", "ScreenBarFill"},
                                          {"components", Object({{"FilledSlicedImage", color}})}}));
            element.Fields("ProgressBar")->Set("_fillImage", element.path + "/Fill");
            element.Fields("ProgressBar")->Set("_isInitializeOnAwake", true);
        }
        if (word == "counter") {
            const std::string& which = item.rest[0];
            AddText(element, {"num", {"44", which == "Coins" ? "\"1,250\"" : "\"8\""}, false});
            element.icon = which == "Coins" ? "icon_coins" : which == "Keys" ? "icon_keys" : "icon_hoverboard";
            element.iconSize = 60;
            const Dict value = element.Fields("IntValueWidget");
            value->Set("_currencyVariable", which);
            value->Set("_currencyValueText", element.path);
        }
    } else if (word == "ring") {
        element.object->Set("copyOf", "ScreenRing");
        element.Fields("Image")->Set("color", ColorOf(item.rest.empty() ? "White" : item.rest[0]));
    } else if (word == "btn" || word == "tile") {
        element.isTile = word == "tile";
        if (item.rest.empty() && !element.isTile) {
            element.object->Set("copyOf", "ScreenTouch");
        } else {
            const std::string color = element.isTile ? "White" : item.rest[0];
            ground("ScreenButton", color == "White" && element.around.ground == Ground::White ? "Glass" : color);
        }
    } else if (word == "film") {
        ground("ScreenFilm", "Violet");
        const std::string look = item.rest[1].starts_with("\"+") ? "num " : "text ";
        element.Fields("AdsButtonWidget")->Set("_enabledState", element.path + "/Ready");
        element.lines.insert(element.lines.begin(), LineAt(element.node, "Ready S 12,0,12,0 sign film, " + look + item.rest[0] + " " + item.rest[1]));
    } else if (word == "touch") {
        element.object->Set("copyOf", "ScreenHitArea");
    } else if (word == "toggle") {
        ground("ScreenToggle", element.around.ground == Ground::White ? "Glass" : "White");
        element.Fields("ToggleButton")->Set("_initializeOnAwake", !element.around.hasRadioGroup);
        Node word;  // an element of its own, over the colour of a chosen one
        word.name = "Word";
        word.line = element.node.line;
        word.items = {{"text", {"44", item.rest[0]}, false}};
        element.lines.insert(element.lines.begin(), std::move(word));
    } else if (word == "switch") {
        ground("ScreenSwitch", "Lime");
    } else if (word == "tabs") {
        element.object->Set("copyOf", "ScreenTabs");
        element.group = Object({{"kind", "Row"}, {"spacing", Numbers({12, 12})}});
        if (element.node.place.corner.empty())  // below the top bar
            element.components->Set("RectTransform", Rectangle({0.5, 1}, {0.5, 1}, {0.5, 1}, {0, -136}, {1032, 92}));
        const std::string view = item.rest.back()[0] == '"' ? "" : item.rest.back();
        for (const std::string& key : item.rest) {
            if (key == view)
                break;
            Node tab;
            tab.name = "Tab";
            tab.line = element.node.line;
            tab.items = {{"toggle", {key}, false}};
            if (!view.empty())
                tab.items.push_back({"is", {"TabSelectionReporter", R"({"_toggleButton": ".", "_viewConfig": ")" + view + R"(", "_tabName": ")" + Unquoted(key).substr(Unquoted(key).rfind('.') + 1) + "\"}"}, false});
            element.lines.push_back(std::move(tab));
        }
    } else if (word == "text" || word == "num" || word == "title" || word == "time" || word == "price") {
        AddText(element, item);
    } else if (word == "sign" || word == "picture") {
        const bool isSign = word == "sign";
        element.icon = isSign ? item.rest[0] : Unquoted(item.rest.back());
        element.iconSize = item.rest.size() > 1 ? Evaluate(item.rest[isSign ? 1 : 0]) : 0.0;
    } else if (word == "slider") {
        const auto range = Pair(item.rest[0], ',', 0);
        element.object->Set("copyOf", "ScreenSlider");
        element.Fields("Slider")->Set("minimum", range.first);
        element.Fields("Slider")->Set("maximum", range.second);
    } else if (word == "input") {
        ground("ScreenInput", "Glass");
        AddText(element, {"num", item.rest, false});
    } else if (word == "choice") {
        element.object->Set("copyOf", "ScreenChoice");
    } else if (word == "mask") {
        element.Fields("RectMask");
    } else if (word == "model") {
        _hasModels = true;
        element.inside = "/Stand/Models";
        const Dict window = element.Fields("ModelWindow");
        window->Set("stand", element.path + "/Stand");
        for (const std::string& each : item.rest)
            if (each == "middle")
                window->Set("isInMiddle", true);
            else if (each[0] == '{')
                AddRecord(*window, each);
            else
                window->Set("height", Evaluate(each));
    } else if (word == "lens") {
        const auto [distance, height] = Pair(item.rest[0], ',', 0);
        element.object->Set("copyOf", "ScreenLens");
        element.components->Remove("RectTransform");
        element.Fields("RenderLens")->Set("distance", distance);
        element.Fields("RenderLens")->Set("height", height);
        element.Fields("RenderLens")->Set("models", "./Models");
        element.inside = "/Models";
    } else if (word == "image") {
        element.Fields("RenderImage");
        if (!item.rest.empty())
            element.Fields("RenderImage")->Set("_target", item.rest[0]);
    } else if (word == "rays" || word == "confetti") {
        element.object->Set("copyOf", word == "rays" ? "ScreenRays" : "Confetti");
        if (word == "rays" && !item.rest.empty())
            element.Fields("Rays")->Set("color", ColorOf(item.rest[0]));
        if (word == "confetti" && !item.rest.empty())
            element.Fields("Confetti")->Set("_channel", item.rest[0]);
    } else if (word == "copy") {
        element.object->Set("copyOf", item.rest[0]);
        element.components->Remove("RectTransform");
        if (item.rest.size() > 1)
            AddRecord(*element.components, item.rest[1]);
    } else if (word == "hidden") {
        element.object->Set("active", false);
    } else if (word == "fades") {
        element.Fields("CanvasGroup");
    } else {
        Arrange(element, item);
    }
}

// Purposes

void ScreenWriter::AddField(Element& element, const Item& item, std::string name, const Dict& owner) {
    if (!owner)
        throw RecipeError("no class stands above \"" + name + "\"");
    if (name.ends_with("mageLoader") || name.ends_with("conLoader"))
        element.Fields("ImageLoader")->Set("_image", element.path);
    const bool isForContent = (name.ends_with("Root") && !element.inside.empty()) ||
                              (name.ends_with("ontent") && element.inside == "/Content");
    const bool isFillOfBar = element.components->Find("ProgressBar") && (name.ends_with("Image") || name.ends_with("Base"));
    Value value(element.path + (isForContent ? element.inside : isFillOfBar ? "/Fill" : ""));
    const Dict record = Object();
    for (std::size_t i = 0; i < item.rest.size(); ++i)
        if (item.rest[i][0] == '{') {
            AddRecord(*record, item.rest[i]);
        } else {  // when X
            const bool isButton = name == "_buttonStates";
            record->Set(isButton ? "StateType" : "State", item.rest[++i]);
            if (isButton) {
                record->Set("RootVisuals", ".");
                for (const auto& [original, kind] : {std::pair("ScreenToggle", "Toggle"), std::pair("ScreenButton", "Button")})
                    if (element.object->GetString("copyOf") == original)
                        record->Set(kind, ".");
            } else {
                record->Set("Elements", List({Value(".")}));
            }
        }
    if (record->Count() > 0)
        value = record;
    value = WithTexts(value, [&](const std::string& text) -> std::optional<std::string> {
        if (text != "." && !text.starts_with("./"))
            return {};
        return element.path + text.substr(1);  // "." in a record is this element
    });
    const Value* known = owner->Find(name);
    if (!known) {
        owner->Set(name, record->Count() > 0 ? Value(List({value})) : value);
    } else if (const auto list = known->List()) {
        list->Add(value);
    } else {
        const Value first = *known;
        owner->Set(name, List({first, value}));
    }
}

/// The class of its button.
static const char* ButtonOf(std::string_view original) {
    return original == "ScreenFilm" ? "AdsButtonWidget" : "QARVOButton";
}

void ScreenWriter::AddClick(Element& element, const Item& item) {
    const std::string& what = item.rest[0];
    Dict call;
    if (what == "raise") {
        call = Object({{"on", item.rest.at(1)}, {"call", "Raise"}});
    } else if (what == "back") {
        element.Fields("Navigation")->Set("_goBack", true);
        call = Object({{"on", element.path}, {"call", "ExecuteNavigation"}});
    } else if (std::isdigit(static_cast<unsigned char>(what[0]))) {
        call = Object({{"on", what}, {"call", "NavigateToHere"}});
    } else {
        const bool isOfWhole = what[0] == '/';
        call = Object({{"on", isOfWhole ? "/" : "^"}, {"call", isOfWhole ? what.substr(1) : what}});
        if (item.rest.size() > 1)
            call->Set("with", Engine::ReadJson(item.rest[1]).value);
    }
    // Without a look a finger meets nothing there, unless only a key is meant to do it.
    const bool hasKey = std::ranges::find(element.node.items, "key", &Item::word) != element.node.items.end();
    if (!hasKey && !element.object->Find("copyOf") && !element.components->Find("Image"))
        element.object->Set("copyOf", "ScreenTouch");
    const std::string original = element.object->GetString("copyOf").value_or("");
    if (original == "ScreenToggle" || original == "ScreenSwitch") {
        element.Fields("ToggleButton")
            ->Set("OnToggle", List({Value(Object({{"on", "GuiTap"}, {"call", "Raise"}})), Value(call)}));
        return;
    }
    const Dict button = element.Fields(ButtonOf(original));
    // A list of calls takes the place of that of the original, so the sound of a tap stands in each.
    if (!button->Find("OnClick"))
        button->Set("OnClick", List({Value(Object({{"on", "GuiTap"}, {"call", "Raise"}}))}));
    button->GetList("OnClick")->Add(call);
}

void ScreenWriter::AddPurpose(Element& element, const Item& item) {
    const std::string& word = item.word;
    const Dict& owner = item.isOfWhole && element.own ? element.own : element.around.owner;
    if (word[0] == '_') {
        AddField(element, item, word, owner);
    } else if (word == "as") {
        AddField(element, {word, {item.rest.begin() + 1, item.rest.end()}, false}, item.rest[0], owner);
    } else if (word == "->") {
        const bool isPopup =
            std::ranges::any_of(element.node.items, [](const Item& each) { return each.word == "popup"; });
        if (!isPopup)  // its "close" does it
            AddClick(element, item);
    } else if (word == "key") {
        const Dict keys = element.Fields("KeyButton");
        element.Fields(ButtonOf(element.object->GetString("copyOf").value_or("")));
        keys->GetOrCreateList("_keys")->Add(Value(item.rest[0]));
    } else if (word == "badge") {
        const Dict node = Object({{"BreadcrumbNotificationNode", Object({{"_nodePath", item.rest[0]}})}});
        element.children->Add(Object({{"name", "Badge"}, {"copyOf", "ScreenBadge"}, {"components", node}}));
    } else if (word == "down" || word == "up") {
        const auto triggers = element.components->GetOrCreateList("EventTrigger");
        triggers->Add(Object({{"_eventType", word == "down" ? "FingerDown" : "FingerUp"},
                              {"_onCallback", List({Value(Object({{"on", "^"}, {"call", item.rest[0]}}))})}}));
        if (!element.object->Find("copyOf"))
            element.object->Set("copyOf", "ScreenHitArea");
    } else if (word == "on") {
        element.Fields("EventChannelHandler")
            ->GetOrCreateList("_events")
            ->Add(Object({{"Channel", item.rest[0]},
                          {"Event", List({Value(Object({{"on", "^"}, {"call", item.rest[1]}}))})}}));
    }
}

// Elements

static bool IsPurpose(const std::string& word) {
    static const std::string_view purposes = " as -> down up on key badge is ";
    return word[0] == '_' || purposes.find(" " + word + " ") != purposes.npos;
}

/// Names the first of the keys. A single letter leaves room for the button's own sign.
static Value KeyCap(const ListOfValues& keys) {
    const Dict cap = Object({{"name", "Key"}, {"copyOf", "ScreenKey"}});
    if ((*keys)[0].If<std::string>()->size() == 1)
        cap->Set("components", Object({{"RectTransform", Object({{"anchoredPosition", Numbers({6, -6, 0})},
                                                                 {"sizeDelta", Numbers({56, 50})}})}}));
    return cap;
}

Dict ScreenWriter::Write(const Node& node, const Around& around, double k, int index) {
    const std::string path = around.path + "/" + node.name + (index > 0 ? "[" + std::to_string(index) + "]" : "");
    Element element{.node = node, .around = around, .k = k, .path = path, .lines = node.children, .own = nullptr};
    _paths.try_emplace(node.name, path);
    element.object->Set("name", node.name);
    element.components->Set("RectTransform", PlaceOf(node, k));
    const auto isGround = [](const Item& item) {
        static const std::string_view words = " page dim panel popup card pill ring btn film tile touch toggle switch counter bar ";
        return words.find(" " + item.word + " ") != words.npos;
    };
    if (around.isArranged && !node.place.size.empty()) {
        const auto [width, height] = Pair(node.place.size, 'x', k);
        element.Fields("LayoutElement")
            ->Set("values", Object({{"preferredWidth", width}, {"preferredHeight", height}}));
    } else if (around.isArranged && std::ranges::any_of(node.items, isGround)) {  // they share the room
        element.Fields("LayoutElement")->Set("values", Object({{"flexibleWidth", 1}, {"flexibleHeight", 1}}));
    }
    for (const Item& item : node.items)  // what texts are written on decides on their colour
        if (isGround(item))
            AddLook(element, item);
    for (const Item& item : node.items)
        if (!IsPurpose(item.word) && !isGround(item))
            AddLook(element, item);
    for (const Item& item : node.items)
        if (item.word == "is") {
            const Dict component = element.Fields(item.rest[0]);
            if (item.rest[0] != "LayoutElement")  // which only tells its size in a list
                element.own = component;
            for (std::size_t i = 1; i < item.rest.size(); ++i)
                AddRecord(*component, item.rest[i]);
        }
    for (const Item& item : node.items)
        if (item.word != "is" && IsPurpose(item.word))
            AddPurpose(element, item);

    if (!element.icon.empty()) {
        const bool isSign = std::islower(static_cast<unsigned char>(element.icon[0])) && !element.icon.starts_with("icon_") &&
                            std::ranges::none_of(node.items, [](const Item& each) { return each.word == "picture"; });
        if (element.components->Find("TextLabel") && !element.isTile) {
            const Dict label = element.Fields("TextLabel");
            label->Set("picture", element.icon);
            label->Set("pictureSize", element.iconSize > 0 ? element.iconSize : label->GetDouble("fontSize") * 1.2);
        } else {
            const Ground ground = element.ground != Ground::None ? element.ground : around.ground;
            const Dict image = Object({{"sprite", element.icon}, {"keepsShape", true}, {"takesHits", false}});
            image->Set("color", !isSign                 ? "#FFFFFF"
                                : ground == Ground::Dark || ground == Ground::None ? ColorOf("White")
                                                                                   : ColorOf("Navy"));
            if (element.object->Find("copyOf") || element.components->Find("Image")) {
                const double size = element.iconSize;
                const Dict place = element.isTile ? Rectangle({0.5, 1}, {0.5, 1}, {0.5, 1}, {0, -10}, {size, size})
                                   : size > 0     ? Rectangle({0.5, 0.5}, {0.5, 0.5}, {0.5, 0.5}, {0, 0}, {size, size})
                                                  : Stretched(14, 14, 14, 14);
                element.children->Add(Object({{"name", "Icon"},
                                              {"components", Object({{"RectTransform", place}, {"Image", image}})}}));
            } else {
                element.components->Set("Image", image);
            }
        }
    }
    if (element.isTile && element.components->Find("TextLabel"))
        element.Fields("TextLabel")->Set("stand", "Bottom");

    Around inside{path + element.inside, element.own ? element.own : around.owner,
                  element.ground != Ground::None ? element.ground : around.ground, static_cast<bool>(element.group),
                  around.hasRadioGroup || element.object->GetString("copyOf") == "ScreenTabs" ||
                      element.components->Find("RadioGroup")};
    if (element.inside.empty()) {
        if (element.group)
            element.components->Set("LayoutGroup", element.group);
        WriteAll(element.lines, inside, element.children);
    } else {
        const auto children = List();
        WriteAll(element.lines, inside, children);
        const Dict models = Object({{"name", "Models"}, {"children", children}});
        element.children->Add(element.inside == "/Content"  ? ContentOf(element, children)
                              : element.inside == "/Models" ? models
                                                            : Object({{"name", "Stand"}, {"children", List({models})}}));
    }
    if (element.components->Find("KeyButton") && !element.isTile &&
        (element.object->GetString("copyOf") == "ScreenButton" || element.object->GetString("copyOf") == "ScreenFilm"))
        element.children->Add(KeyCap(element.components->GetDict("KeyButton")->GetList("_keys")));

    // The original comes first, for what follows changes it.
    const Dict object = Object({{"name", node.name}});
    for (const char* const key : {"copyOf", "active"})
        if (const Value* value = element.object->Find(key))
            object->Set(key, *value);
    object->Set("components", element.components);
    if (element.children->Count() > 0)
        object->Set("children", element.children);
    return object;
}

void ScreenWriter::WriteAll(const std::vector<Node>& lines, const Around& around, const ListOfValues& children) {
    std::map<std::string, int> known;
    for (const Node& node : lines)
        AtLine(_file, node.line, [&] {
            for (int k = 0; k < node.count; ++k)
                children->Add(Write(node, around, k, known[node.name]++));
        });
}

Value ScreenWriter::WithPaths(const Value& tree) const {
    return WithTexts(tree, [&](const std::string& text) -> std::optional<std::string> {
        if (text.size() < 2 || text[0] != '#' || !std::isupper(static_cast<unsigned char>(text[1])) ||
            text.find_first_not_of("0123456789ABCDEFabcdef", 1) == text.npos)
            return {};  // colours begin like this, too
        const auto end = std::min(text.find('/'), text.size());
        const auto known = _paths.find(text.substr(1, end - 1));
        if (known == _paths.end())
            throw RecipeError("there is no line \"" + text.substr(1, end - 1) + "\"");
        return known->second + text.substr(end);
    });
}

// Templates

Value ScreenWriter::Part(const Node& whole) {
    const Value object = WithPaths(Write(whole, {}, 0, 0));
    const std::string own = "/" + whole.name;  // the root of a template is "/"
    const Value rooted = WithTexts(object, [&](const std::string& text) -> std::optional<std::string> {
        if (!text.starts_with(own) || (text.size() > own.size() && text[own.size()] != '/'))
            return {};
        return "/" + text.substr(std::min(own.size() + 1, text.size()));
    });
    const Dict made = Object({{"template", whole.name}});
    for (const auto& [key, value] : *rooted.Dict())
        if (key != "name")
            made->Set(key, value);
    made->Set("layer", "UI");
    return made;
}

Value ScreenWriter::Slice(Node whole, const std::string& kind, float depth) {
    const bool isSlice = kind == "slice";
    std::string type = isSlice ? "Slice" : "";
    const Dict fields = Object(), components = Object();
    bool isWide = false, isBroad = false;
    Node page;
    page.name = "Page";
    page.line = whole.line;
    for (Item& item : whole.items)
        if (item.word == "is") {
            type = item.rest[0];
            for (std::size_t i = 1; i < item.rest.size(); ++i)
                AddRecord(*fields, item.rest[i]);
        } else if (item.word == "wide") {
            isWide = true;
        } else if (item.word == "broad") {
            isBroad = true;
        } else {
            item.isOfWhole = false;
            page.items.push_back(std::move(item));
        }
    if (isSlice && !fields->Find("_sliceName"))
        fields->Set("_sliceName", "slice_" + whole.name);
    if (!type.empty())
        components->Set(type, fields);

    const auto back = List(), front = List();
    _back = back;
    const Dict owner = type.empty() ? nullptr : fields;
    if (!page.items.empty())
        WriteAll({page}, {"/Canvas/Back", owner}, back);
    // What covers the whole canvas doesn't stand in the column.
    std::vector<Node> full, inColumn;
    for (Node& node : whole.children)
        (node.place.corner == "full" ? full : inColumn).push_back(std::move(node));
    WriteAll(full, {"/Canvas/Front", owner}, front);
    const auto lines = List();
    WriteAll(inColumn, {"/Canvas/Front/Safe/Column", owner}, lines);
    const Dict column = Object(
        {{"RectTransform", isWide ? Stretched() : Rectangle({0.5, 0}, {0.5, 1}, {0.5, 0.5}, {0, 0}, {1080, 0})}});
    if (isBroad)
        column->Set("WholeColumns", Object());
    front->Add(Object({{"name", "Safe"},
                       {"copyOf", "ScreenSafeArea"},
                       {"children", List({Value(Object({{"name", "Column"},
                                                        {"components", column},
                                                        {"children", lines}}))})}}));

    const Dict camera = Object({{"name", "Camera"}, {"copyOf", "ScreenCamera"}});
    if (isSlice) {
        fields->Set("_cameraList", List({Value("/Camera")}));
        components->Set("AnimationTargets", Object({{"_backgroundPanel", "/Canvas/Back"},
                                                    {"_defaultPanel", "/Canvas/Front"},
                                                    {"_allTargets", List({Value("/Canvas/Back"), Value("/Canvas/Front")})}}));
        fields->Set("_animationTargets", "/");
    } else {
        camera->Set("components", Object({{"Camera", Object({{"depth", depth}})}}));
    }
    const Dict canvas =
        Object({{"name", "Canvas"},
                {"copyOf", "ScreenCanvas"},
                {"components", Object({{"Canvas", Object({{"camera", "/Camera"}})}})},
                {"children", List({Value(Object({{"name", "Back"}, {"copyOf", "ScreenLayer"}, {"children", back}})),
                                   Value(Object({{"name", "Front"}, {"copyOf", "ScreenLayer"}, {"children", front}}))})}});
    const auto children = List({Value(camera), Value(canvas)});
    if (_hasModels) {  // they are drawn over the canvas
        children->Add(Object({{"name", "ModelCamera"}, {"copyOf", "ScreenModelCamera"}}));
        fields->GetList("_cameraList")->Add(Value("/ModelCamera"));
    }
    const Dict object =
        Object({{"template", whole.name}, {"layer", "UI"}, {"components", components}, {"children", children}});
    return WithPaths(object);
}

std::vector<std::string> Screens::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, head] : _heads)
        if (head.kind != "part" || std::ranges::find(head.whole.items, "is", &Item::word) != head.whole.items.end())
            names.push_back(name);
    return names;
}
void Screens::Write(const std::string& name, const std::filesystem::path& folder) const {
    const Head& head = _heads.at(name);
    AtLine(head.file, head.whole.line, [&] {
        const Node whole = ScreenParts(_heads).Of(name);
        ScreenWriter writer(*this, head.file);
        WriteJsonFile(folder / (name + ".json"),
                      head.kind == "part" ? writer.Part(whole) : writer.Slice(whole, head.kind, head.depth));
    });
}

}  // namespace Workshop
