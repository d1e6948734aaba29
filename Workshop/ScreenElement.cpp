#include "Workshop/ScreenElement.h"

#include "Engine/Text.h"
#include "Workshop/Formula.h"

#include <algorithm>
#include <cctype>
#include <cstdio>

namespace Workshop {

using Engine::Value;
using Item = Screens::Item;
using Node = Screens::Node;

const ScreenWord& ScreenWord::Of(std::string_view word) {
    using enum Kind;
    using E = ScreenElement;
    const auto colorIn = [](const Item& item) { return item.rest.empty() ? std::string("White") : item.rest[0]; };
    static const std::map<std::string_view, ScreenWord> words = {
        {"page", {Ground, "c", "ScreenPage", &E::AddPage}},
        {"dim", {Ground, "", "ScreenDim"}},
        {"panel", {Ground, "C", "ScreenPanel", [=](E& e, const Item& item) { e.Paint(colorIn(item)); }}},
        {"popup", {Ground, "q", "ScreenPanel", &E::AddPopup}},
        {"card", {Ground, "c", "ScreenCard", [=](E& e, const Item& item) { e.Paint(colorIn(item)); }}},
        {"pill", {Ground, "", "ScreenPill", [](E& e, const Item&) { e.Paint("Navy69"); }}},
        {"counter", {Ground, "c", "ScreenPill", &E::AddCounter}},
        {"bar", {Ground, "c", "ScreenBar", &E::AddBar}},
        {"ring", {Ground, "C", "ScreenRing", [=](E& e, const Item& item) { e.Fields("Image")->Set("color", e.ColorOf(colorIn(item))); }}},
        {"btn", {Ground, "C", "ScreenButton", &E::AddButton}},
        {"tile", {Ground, "C", "ScreenButton", &E::AddTile}},
        {"film", {Ground, "nq", "ScreenFilm", &E::AddFilm}},
        {"touch", {Ground, "", "ScreenHitArea"}},
        {"toggle", {Ground, "q", "ScreenToggle", &E::AddToggle}},
        {"switch", {Ground, "", "ScreenSwitch", [](E& e, const Item&) { e.Paint("Lime"); }}},

        {"text", {Text, "nsA", nullptr, &E::AddText}},
        {"num", {Text, "nqA", nullptr, &E::AddText}},
        {"title", {Text, "nsA", nullptr, &E::AddText}},
        {"time", {Text, "nqA", nullptr, &E::AddTime}},
        {"price", {Text, "nqA", nullptr, &E::AddPrice}},
        {"sign", {Icon, "wN", nullptr, &E::AddSign}},
        {"picture", {Icon, "Nq", nullptr, &E::AddPicture}},
        {"loaded", {Other, "", nullptr, [](E& e, const Item&) { e.Fields("ImageLoader")->Set("_image", e._path); }}},

        {"row", {Order, "G", nullptr, &E::AddOrder}},
        {"column", {Order, "G", nullptr, &E::AddOrder}},
        {"flow", {Order, "G", nullptr, &E::AddOrder}},
        {"grid", {Order, "wG", nullptr, &E::AddOrder}},
        {"scroll", {Order, "G", "ScreenScroll", &E::AddScroll}},
        {"list", {Order, "NNG", "ScreenScroll", &E::AddList}},

        {"tabs", {Other, "sN", "ScreenTabs", &E::AddTabs}},
        {"slider", {Other, "w", "ScreenSlider", &E::AddSlider}},
        {"input", {Other, "nq", "ScreenInput", &E::AddInput}},
        {"choice", {Other, "", "ScreenChoice"}},
        {"mask", {Other, "", nullptr, [](E& e, const Item&) { e.Fields("RectMask"); }}},
        {"model", {Other, "NMR", nullptr, &E::AddModel}},
        {"lens", {Other, "w", "ScreenLens", &E::AddLens}},
        {"image", {Other, "#", nullptr, &E::AddImage}},
        {"rays", {Other, "CNR", "ScreenRays", &E::AddRays}},
        {"confetti", {Other, "C", "Confetti", &E::AddConfetti}},
        {"copy", {Other, "wR", nullptr, &E::AddCopy}},
        {"hidden", {Other, "", nullptr, [](E& e, const Item&) { e._isHidden = true; }}},
        {"fades", {Other, "", nullptr, [](E& e, const Item&) { e.Fields("CanvasGroup"); }}},
        {"like", {Other, "wR"}},  // these four speak of the line or the slice: nothing is left to do here
        {"gone", {Other, ""}},
        {"wide", {Other, ""}},
        {"broad", {Other, ""}},

        {"is", {Class, "wR", nullptr, &E::AddClass}},

        {"_", {Purpose, "PRXR", nullptr, &E::AddField}},
        {"as", {Purpose, "wPRX", nullptr, &E::AddNamedField}},
        {"->", {Purpose, "wV", nullptr, &E::AddClick}},
        {"key", {Purpose, "w", nullptr, &E::AddKey}},
        {"badge", {Purpose, "w", nullptr, &E::AddBadge}},
        {"down", {Purpose, "w", nullptr, &E::AddFinger}},
        {"up", {Purpose, "w", nullptr, &E::AddFinger}},
        {"on", {Purpose, "ww", nullptr, &E::AddListener}},
    };
    const auto known = words.find(word.starts_with('_') ? "_" : word);
    if (known == words.end())
        throw RecipeError("nobody knows the word \"" + std::string(word) + "\"");
    return known->second;
}

/// What texts are written on decides on their colour, and purposes ask what an element is.
static int TurnOf(const Item* item) {
    const ScreenWord::Kind kind = ScreenWord::Of(item->word).kind;
    return kind == ScreenWord::Kind::Ground ? 0 : kind < ScreenWord::Kind::Class ? 1 : static_cast<int>(kind);
}

ScreenElement::ScreenElement(Whole& whole, const Node& node, const Around& around, std::string path, double k)
    : _whole(whole), _node(node), _around(around), _path(std::move(path)), _lines(node.children) {
    _components->Set("RectTransform", PlaceOf(node.place, k));
    if (around.isArranged)
        TakeRoom(k);
    std::vector<const Item*> items;
    for (const Item& item : node.items)
        items.push_back(&item);
    std::ranges::stable_sort(items, {}, TurnOf);
    for (const Item* item : items) {
        const ScreenWord& word = ScreenWord::Of(item->word);
        if (word.original)
            _original = word.original;
        if (word.add)
            word.add(*this, *item);
    }
    if (!_icon.empty())
        ShowIcon();
    if (_isTile && Has("TextLabel"))
        Fields("TextLabel")->Set("stand", "Bottom");
}

void ScreenElement::TakeRoom(double k) {
    const auto isGround = [](const Item& item) { return ScreenWord::Of(item.word).kind == ScreenWord::Kind::Ground; };
    if (!_node.place.size.empty()) {
        const auto [width, height] = ReadPair(_node.place.size, 'x', k);
        Fields("LayoutElement")->Set("values", Object({{"preferredWidth", width}, {"preferredHeight", height}}));
    } else if (std::ranges::any_of(_node.items, isGround)) {  // they share the room
        Fields("LayoutElement")->Set("values", Object({{"flexibleWidth", 1}, {"flexibleHeight", 1}}));
    }
}

bool ScreenElement::Says(std::string_view word) const {
    return std::ranges::find(_node.items, word, &Item::word) != _node.items.end();
}
Node ScreenElement::LineInside(const std::string& text) const {
    Node node;
    node.line = _node.line;
    node.items = ScreenParts::ItemsIn(text, &node);
    return node;
}

// Colours

std::string ScreenElement::ColorOf(const std::string& name) const {
    const auto digits = std::min(name.find_first_of("0123456789"), name.size());
    const Engine::Color color = _whole.palette.FindColor(name.substr(0, digits));
    const int share = digits < name.size() ? std::stoi(name.substr(digits)) : 100;
    const auto byte = [&](float part) { return static_cast<unsigned>(part * 255.0f + 0.5f); };
    char text[16];
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b),
                  static_cast<unsigned>(share * 255 / 100));
    return text;
}
ScreenElement::Ground ScreenElement::GroundOf(const std::string& color) const {
    const std::string name = color.substr(0, color.find_first_of("0123456789"));
    if (name == "White")
        return Ground::White;
    const Engine::Color shade = _whole.palette.FindColor(name);
    return 0.3f * shade.r + 0.59f * shade.g + 0.11f * shade.b > 0.62f ? Ground::Light : Ground::Dark;
}
void ScreenElement::Paint(const std::string& color) {
    Fields("Image")->Set("color", ColorOf(color));
    _ground = GroundOf(color);
}

// Grounds

void ScreenElement::AddPage(const Item& item) {
    const std::string& color = item.rest[0];
    Fields("Image")->Set("color", ColorOf(color));
    Fields("Shade")->Set("foot", ColorOf(color == "Sky" ? "Haze" : "Navy"));
}
void ScreenElement::AddPopup(const Item& item) {
    Paint("White");
    if (item.rest[0] != "\"\"")
        _lines.insert(_lines.begin(), LineInside("Headline T 0,-44 640x80 text 58 " + item.rest[0]));
    Node close = LineInside("Close TR -20,-20 88x88 btn Glass, sign close");
    const auto click = std::ranges::find(_node.items, "->", &Item::word);
    close.items.push_back(click != _node.items.end() ? *click : Item{"->", {"back"}, false});
    _lines.push_back(std::move(close));
    if (_whole.back)
        _whole.back->Add(Object({{"name", "Dim"},
                                 {"copyOf", "ScreenDim"},
                                 {"components", Object({{"RectTransform", Stretched()}})}}));
}
void ScreenElement::AddCounter(const Item& item) {
    Paint("Navy69");
    const std::string& which = item.rest[0];
    AddText({"num", {"44", which == "Coins" ? "\"1,250\"" : "\"8\""}, false});
    _icon = which == "Coins" ? "icon_coins" : which == "Keys" ? "icon_keys" : "icon_hoverboard";
    _iconSize = 60;
    const Dict value = Fields("IntValueWidget");
    value->Set("_currencyVariable", which);
    value->Set("_currencyValueText", _path);
}
void ScreenElement::AddBar(const Item& item) {
    Paint("Navy69");
    const Dict color = Object({{"color", ColorOf(item.rest[0])}});
    _children->Add(Object({{"name", "Fill"},
                           {"copyOf", "ScreenBarFill"},
                           {"components", Object({{"FilledSlicedImage", color}})}}));
    Fields("ProgressBar")->Set("_fillImage", _path + "/Fill");
    Fields("ProgressBar")->Set("_isInitializeOnAwake", true);
}
void ScreenElement::AddButton(const Item& item) {
    if (item.rest.empty())
        _original = "ScreenTouch";
    else
        Paint(item.rest[0] == "White" && _around.ground == Ground::White ? "Glass" : item.rest[0]);
}
void ScreenElement::AddTile(const Item& item) {
    _isTile = true;
    AddButton(item.rest.empty() ? Item{"btn", {"White"}, false} : item);
}
void ScreenElement::AddFilm(const Item& item) {
    Paint("Violet");
    const std::string look = item.rest[1].starts_with("\"+") ? "num " : "text ";
    Fields("AdsButtonWidget")->Set("_enabledState", _path + "/Ready");
    _lines.insert(_lines.begin(),
                  LineInside("Ready S 12,0,12,0 sign film, " + look + item.rest[0] + " " + item.rest[1]));
}
void ScreenElement::AddToggle(const Item& item) {
    Paint(_around.ground == Ground::White ? "Glass" : "White");
    Fields("ToggleButton")->Set("_initializeOnAwake", !_around.hasRadioGroup);
    _lines.insert(_lines.begin(), LineInside("Word text 44 " + item.rest[0]));  // over the colour of a chosen one
}

// Texts and icons

static std::string Unquoted(const std::string& text) {
    return Engine::Replaced(text.substr(1, text.size() - 2), "\\n", "\n");
}

void ScreenElement::AddText(const Item& item) {
    const double size = Evaluate(item.rest[0]);
    const bool isTitle = item.word == "title";
    const Dict label = Fields("TextLabel");
    label->Set("fontSize", size);
    label->Set("largest", size);
    label->Set("smallest", size * 0.8);
    label->Set("isAutoSize", true);
    label->Set("wraps", true);
    if (isTitle || item.word == "text") {
        const Dict localized = Fields("RichTextLocalized");
        localized->Set("_key", Unquoted(item.rest[1]));
        if (item.rest.size() > 2 && item.rest[2][0] == '"')
            localized->Set("_keyForKeys", Unquoted(item.rest[2]));
    } else {
        label->Set("sample", Unquoted(item.rest[1]));
    }
    const Ground ground = GroundOfTexts();
    std::string color = isTitle ? "Gold" : ground == Ground::Light || ground == Ground::White ? "Navy" : "White";
    for (std::size_t i = 2; i < item.rest.size(); ++i)
        if (item.rest[i] == "left" || item.rest[i] == "right")
            label->Set("align", item.rest[i] == "left" ? "Left" : "Right");
        else if (item.rest[i][0] != '"')
            color = item.rest[i];
    label->Set("color", ColorOf(color));
    if (isTitle || ground == Ground::None)
        label->Set("fontMaterial", isTitle ? "TitleLetters" : "OutlinedLetters");
}
void ScreenElement::AddTime(const Item& item) {
    AddText(item);
    Fields("UITimeIndicator")->Set("_textField", _path);
    _icon = "clock";
    _iconSize = Evaluate(item.rest[0]);
}
void ScreenElement::AddPrice(const Item& item) {
    AddText(item);
    if (!_icon.empty())
        return;
    Fields("PriceDisplay")->Set("_priceText", _path);
    _icon = "icon_coins";
    _iconSize = Evaluate(item.rest[0]) * 1.3;
}

void ScreenElement::AddSign(const Item& item) {
    _icon = item.rest[0];
    _iconSize = item.rest.size() > 1 ? Evaluate(item.rest[1]) : 0.0;
}
void ScreenElement::AddPicture(const Item& item) {
    _icon = Unquoted(item.rest.back());
    _iconSize = item.rest.size() > 1 ? Evaluate(item.rest[0]) : 0.0;
}
/// Before its text, in the middle of its ground, or as the element itself.
void ScreenElement::ShowIcon() {
    if (Has("TextLabel") && !_isTile) {
        const Dict label = Fields("TextLabel");
        label->Set("picture", _icon);
        label->Set("pictureSize", _iconSize > 0 ? _iconSize : label->GetDouble("fontSize") * 1.2);
        return;
    }
    const Dict image = Object({{"sprite", _icon}, {"keepsShape", true}, {"takesHits", false}});
    const Ground ground = GroundOfTexts();
    const bool isSign = std::islower(static_cast<unsigned char>(_icon[0])) && !_icon.starts_with("icon_") && !Says("picture");
    image->Set("color", !isSign                                              ? "#FFFFFF"
                        : ground == Ground::Dark || ground == Ground::None ? ColorOf("White")
                                                                             : ColorOf("Navy"));
    if (_original.empty() && !Has("Image")) {
        _components->Set("Image", image);
        return;
    }
    const Pair size{_iconSize, _iconSize};
    const Dict place = _isTile         ? Rectangle({0.5, 1}, {0.5, 1}, {0.5, 1}, {0, -10}, size)
                       : _iconSize > 0 ? Rectangle({0.5, 0.5}, {0.5, 0.5}, {0.5, 0.5}, {0, 0}, size)
                                       : Stretched(14, 14, 14, 14);
    _children->Add(Object({{"name", "Icon"}, {"components", Object({{"RectTransform", place}, {"Image", image}})}}));
}

// What arranges its lines

void ScreenElement::AddOrder(const Item& item) {
    if (!_group)
        _group = Object({{"kind", "Column"}});
    if (item.word != "scroll" && item.word != "list") {
        std::string kind = item.word;
        kind[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(kind[0])));
        _group->Set("kind", kind);
    }
    if (item.word == "grid") {
        const auto cell = ReadPair(item.rest[0], 'x');
        _group->Set("cellSize", Numbers({cell.first, cell.second}));
    }
    if (item.word == "grid" || item.word == "flow")
        _group->Set("align", Numbers({0.0, 1.0}));
    if (const auto gap = std::ranges::find(item.rest, "gap"); gap != item.rest.end()) {
        const double units = Evaluate(*(gap + 1));
        _group->Set("spacing", Numbers({units, units}));
    }
}
void ScreenElement::AddScroll(const Item& item) {
    _inside = "/Content";
    AddOrder(item);
}
void ScreenElement::AddList(const Item& item) {
    AddScroll(item);
    const std::string content = _path + _inside;
    const Dict list = Fields("UIRecycleScrolling");
    list->Set("_scrollRect", _path);
    list->Set("_scrollingSlotTemplate", "ListSlot");
    Fields("SpawnPool")->Set("poolName", _whole.file + _path);  // lists of one name may be there together
    const Dict snapping = Fields("ScrollListSnapping");
    snapping->Set("_scrollRect", _path);
    snapping->Set("_scrollListContents", content);
    Fields("ScrollListFrozenElement")->Set("_scrollRect", _path);
    Fields("UIElementSpawner")->Set("_elementsRoot", content);
    if (item.rest.empty() || item.rest[0] == "gap")
        return;
    const double columns = Evaluate(item.rest[0]);
    const Dict grid = Fields("ScrollingGridController");
    grid->Set("_maxCellsPerRow", columns);
    grid->Set("_recycleScrolling", _path);
    grid->Set("_elementsRoot", content);
    grid->Set("_emptyCellTemplate", "ListFiller");
    grid->Set("_scrollListSnapping", _path);
    _group->Set("kind", "Grid");
    _group->Set("columns", columns);
    if (item.rest.size() > 1 && item.rest[1] != "gap") {
        const auto cell = ReadPair(item.rest[1], 'x');
        _group->Set("cellSize", Numbers({cell.first, cell.second}));
    }
}
/// As long as what lies in it, from the top or, in a row, from the left.
Dict ScreenElement::ScrollingPart(const ListOfValues& lines) {
    const bool isRow = _group->GetString("kind") == "Row";
    const Dict view = Fields("ScrollView");
    view->Set("content", _path + _inside);
    view->Set("horizontal", isRow);
    view->Set("vertical", !isRow);
    _group->Set("align", isRow ? Numbers({0.0, 0.5}) : Numbers({0.5, 1.0}));
    const Dict place = isRow ? Rectangle({0, 0}, {0, 1}, {0, 0.5}, {0, 0}, {0, 0})
                             : Rectangle({0, 1}, {1, 1}, {0.5, 1}, {0, 0}, {0, 0});
    return Object({{"name", "Content"},
                   {"components", Object({{"RectTransform", place},
                                          {"LayoutGroup", _group},
                                          {"FitToContent", Object({{"width", isRow}, {"height", !isRow}})}})},
                   {"children", lines}});
}

// Other looks

void ScreenElement::AddTabs(const Item& item) {
    _group = Object({{"kind", "Row"}, {"spacing", Numbers({12, 12})}});
    if (_node.place.corner.empty())  // below the top bar
        _components->Set("RectTransform", Rectangle({0.5, 1}, {0.5, 1}, {0.5, 1}, {0, -136}, {1032, 92}));
    const std::string view = item.rest.back()[0] == '"' ? "" : item.rest.back();
    for (const std::string& key : item.rest) {
        if (key == view)
            break;
        const std::string name = key.substr(key.find_last_of(".\"", key.size() - 2) + 1);  // with the quote behind it
        const std::string reporter = R"( is TabSelectionReporter {"_toggleButton": ".", "_viewConfig": ")" + view +
                                     R"(", "_tabName": ")" + name + "}";
        _lines.push_back(LineInside("Tab toggle " + key + (view.empty() ? "" : reporter)));
    }
}
void ScreenElement::AddSlider(const Item& item) {
    const auto [minimum, maximum] = ReadPair(item.rest[0], ',');
    Fields("Slider")->Set("minimum", minimum);
    Fields("Slider")->Set("maximum", maximum);
}
void ScreenElement::AddInput(const Item& item) {
    Paint("Glass");
    AddText(item);
}
void ScreenElement::AddModel(const Item& item) {
    _whole.hasModels = true;
    _inside = "/Stand/Models";
    const Dict window = Fields("ModelWindow");
    window->Set("stand", _path + "/Stand");
    for (const std::string& each : item.rest)
        if (each == "middle")
            window->Set("isInMiddle", true);
        else if (each[0] == '{')
            AddRecord(*window, each);
        else
            window->Set("height", Evaluate(each));
}
void ScreenElement::AddLens(const Item& item) {
    const auto [distance, height] = ReadPair(item.rest[0], ',');
    _components->Remove("RectTransform");
    const Dict lens = Fields("RenderLens");
    lens->Set("distance", distance);
    lens->Set("height", height);
    lens->Set("models", "./Models");
    _inside = "/Models";
}
void ScreenElement::AddImage(const Item& item) {
    const Dict image = Fields("RenderImage");
    if (!item.rest.empty())
        image->Set("_target", item.rest[0]);
}
void ScreenElement::AddRays(const Item& item) {
    const Dict rays = Fields("Rays");
    for (const std::string& each : item.rest)
        if (each[0] == '{')
            AddRecord(*rays, each);
        else if (std::isdigit(static_cast<unsigned char>(each[0])))
            rays->Set("_glints", Evaluate(each));
        else
            rays->Set("color", ColorOf(each));
}
void ScreenElement::AddConfetti(const Item& item) {
    if (!item.rest.empty())
        Fields("Confetti")->Set("_channel", item.rest[0]);
}
void ScreenElement::AddCopy(const Item& item) {
    _original = item.rest[0];
    _components->Remove("RectTransform");
    if (item.rest.size() > 1)
        AddRecord(*_components, item.rest[1]);
}

// Purposes

void ScreenElement::AddClass(const Item& item) {
    const Dict component = Fields(item.rest[0]);
    if (item.rest[0] != "LayoutElement")  // which only tells its size in a list
        _own = component;
    for (std::size_t i = 1; i < item.rest.size(); ++i)
        AddRecord(*component, item.rest[i]);
}

void ScreenElement::AddField(const Item& item) { PutInto(item, item.word, 0); }
void ScreenElement::AddNamedField(const Item& item) { PutInto(item, item.rest[0], 1); }
void ScreenElement::PutInto(const Item& item, const std::string& field, std::size_t firstOfRest) {
    const Dict& owner = item.isOfWhole && _own ? _own : _around.owner;
    if (!owner)
        throw RecipeError("no class stands above \"" + field + "\"");
    std::string place = _path;
    const Dict record = Object();
    for (std::size_t i = firstOfRest; i < item.rest.size(); ++i)
        if (item.rest[i][0] == '/') {
            place += item.rest[i];
        } else if (item.rest[i][0] == '{') {
            AddRecord(*record, item.rest[i]);
        } else {  // when X
            record->Set("State", item.rest[++i]);
            record->Set("Elements", List({Value(".")}));
        }
    const bool isRecord = record->Count() > 0;
    const Value value = !isRecord ? Value(place) : WithTexts(record, [&](const std::string& text) -> std::optional<std::string> {
        if (text != "." && !text.starts_with("./"))
            return {};
        return _path + text.substr(1);  // "." in a record is this element
    });
    const Value* known = owner->Find(field);
    if (!known) {
        owner->Set(field, isRecord ? Value(List({value})) : value);
    } else if (const auto list = known->List()) {
        list->Add(value);
    } else {
        const Value first = *known;
        owner->Set(field, List({first, value}));
    }
}

Dict ScreenElement::FieldsOfButton() { return Fields(_original == "ScreenFilm" ? "AdsButtonWidget" : "QARVOButton"); }

void ScreenElement::AddClick(const Item& item) {
    if (Says("popup"))  // its "close" does it
        return;
    const std::string& what = item.rest[0];
    Dict call;
    if (what == "raise") {
        call = Object({{"on", item.rest.at(1)}, {"call", "Raise"}});
    } else if (what == "back") {
        Fields("Navigation")->Set("_goBack", true);
        call = Object({{"on", _path}, {"call", "ExecuteNavigation"}});
    } else if (std::isdigit(static_cast<unsigned char>(what[0]))) {
        call = Object({{"on", what}, {"call", "NavigateToHere"}});
    } else {
        const bool isOfWhole = what[0] == '/';
        call = Object({{"on", isOfWhole ? "/" : "^"}, {"call", isOfWhole ? what.substr(1) : what}});
        if (item.rest.size() > 1)
            call->Set("with", Engine::ReadJson(item.rest[1]).value);
    }
    // Without a look a finger meets nothing there, unless only a key is meant to do it.
    if (!Says("key") && _original.empty() && !Has("Image"))
        _original = "ScreenTouch";
    // A list of calls takes the place of that of the original, so the sound of a tap stands in each.
    const Value tap = Object({{"on", what == "back" ? "GuiClosePopup" : "GuiTap"}, {"call", "Raise"}});
    if (_original == "ScreenToggle" || _original == "ScreenSwitch") {
        Fields("ToggleButton")->Set("OnToggle", List({tap, Value(call)}));
        return;
    }
    const Dict button = FieldsOfButton();
    if (!button->Find("OnClick"))
        button->Set("OnClick", List({tap}));
    button->GetList("OnClick")->Add(call);
}

void ScreenElement::AddKey(const Item& item) {
    const Dict keys = Fields("KeyButton");
    FieldsOfButton();
    keys->GetOrCreateList("_keys")->Add(Value(item.rest[0]));
}
/// Names the first of the keys. A single letter leaves room for the button's own sign.
static Value KeyCap(const ListOfValues& keys) {
    const Dict cap = Object({{"name", "Key"}, {"copyOf", "ScreenKey"}});
    if ((*keys)[0].If<std::string>()->size() == 1)
        cap->Set("components", Object({{"RectTransform", Object({{"anchoredPosition", Numbers({6, -6, 0})},
                                                                 {"sizeDelta", Numbers({56, 50})}})}}));
    return cap;
}

void ScreenElement::AddBadge(const Item& item) {
    const Dict node = Object({{"BreadcrumbNotificationNode", Object({{"_nodePath", item.rest[0]}})}});
    _children->Add(Object({{"name", "Badge"}, {"copyOf", "ScreenBadge"}, {"components", node}}));
}
void ScreenElement::AddFinger(const Item& item) {
    _components->GetOrCreateList("EventTrigger")
        ->Add(Object({{"_eventType", item.word == "down" ? "FingerDown" : "FingerUp"},
                      {"_onCallback", List({Value(Object({{"on", "^"}, {"call", item.rest[0]}}))})}}));
    if (_original.empty())
        _original = "ScreenHitArea";
}
void ScreenElement::AddListener(const Item& item) {
    Fields("EventChannelHandler")
        ->GetOrCreateList("_events")
        ->Add(Object({{"Channel", item.rest[0]},
                      {"Event", List({Value(Object({{"on", "^"}, {"call", item.rest[1]}}))})}}));
}

// The whole

ScreenElement::Around ScreenElement::Inside() const {
    return {_path + _inside, _own ? _own : _around.owner, GroundOfTexts(), static_cast<bool>(_group),
            _around.hasRadioGroup || _original == "ScreenTabs" || Has("RadioGroup")};
}

Dict ScreenElement::Written(const ListOfValues& lines) {
    if (_inside.empty()) {
        if (_group)
            _components->Set("LayoutGroup", _group);
        for (const Value& line : *lines)
            _children->Add(line);
    } else {
        const Dict models = Object({{"name", "Models"}, {"children", lines}});
        _children->Add(_inside == "/Content"  ? ScrollingPart(lines)
                       : _inside == "/Models" ? models
                                              : Object({{"name", "Stand"}, {"children", List({models})}}));
    }
    if (Has("KeyButton") && !_isTile && (_original == "ScreenButton" || _original == "ScreenFilm"))
        _children->Add(KeyCap(Fields("KeyButton")->GetList("_keys")));

    const Dict object = Object({{"name", _node.name}});
    if (!_original.empty())  // it comes first, for what follows changes it
        object->Set("copyOf", _original);
    if (_isHidden)
        object->Set("active", false);
    object->Set("components", _components);
    if (_children->Count() > 0)
        object->Set("children", _children);
    return object;
}

void AddRecord(Engine::JsonDict& to, const std::string& text) {
    const Engine::JsonReading reading = Engine::ReadJson(text);
    if (reading.error)
        throw RecipeError(reading.error->ToText());
    for (const auto& [name, value] : *reading.value.Dict())
        to.Set(name, value);
}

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

}  // namespace Workshop
