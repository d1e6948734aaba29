/*
 * Turns the words of one screen line into what the element is made of: fields of components,
 * children, and further lines written as text through LineInside. The methods share state, so
 * their order counts: Paint settles _ground before AddText picks a colour by it, and AddPrice acts
 * differently when an icon is already noted. An icon is only kept as a name and a size, and
 * ShowIcon places it by the components that are there when it runs. In the same way AddOrder,
 * AddScroll and AddList fill _group and _inside, on which ScrollingPart builds.
 */
#include "Workshop/ScreenElement.h"

#include "Engine/Text.h"
#include "Workshop/Formula.h"

#include <algorithm>
#include <cctype>
#include <cstdio>

namespace Workshop {

using Item = Screens::Item;
using Node = Screens::Node;

// Colours

std::string ScreenElement::ColorOf(const std::string& name) const {
    // Digits behind the name are a share of opacity in percent: "Navy85" is the palette's Navy
    // with 85 * 255 / 100 = 216, so it ends in D8. Without digits the share is 100 and the end is
    // FF.
    const auto digits = std::min(name.find_first_of("0123456789"), name.size());
    const Engine::Color color = _whole.palette.FindColor(name.substr(0, digits));
    const int share = digits < name.size() ? std::stoi(name.substr(digits)) : 100;
    // The cast cuts off the fraction, so the added half makes it round: 0.5 gives 128 and not 127.
    const auto byte = [&](float part) { return static_cast<unsigned>(part * 255.0f + 0.5f); };
    char text[16];
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b),
                  static_cast<unsigned>(share * 255 / 100));
    return text;
}
// Judges the colour by its name alone: the share of opacity is cut off, so "White20" still counts
// as White.
ScreenElement::Ground ScreenElement::GroundOf(const std::string& color) const {
    const std::string name = color.substr(0, color.find_first_of("0123456789"));
    // White must be asked for before the brightness, which would make it merely Light: AddButton
    // and AddToggle need to tell the two apart.
    if (name == "White")
        return Ground::White;
    const Engine::Color shade = _whole.palette.FindColor(name);
    // Weighted brightness, from 0 to 1. A shade of 1.0, 0.8, 0.2 gives 0.3 + 0.472 + 0.022 = 0.794
    // and is Light; 0.2, 0.4, 0.9 gives 0.395 and is Dark.
    return 0.3f * shade.r + 0.59f * shade.g + 0.11f * shade.b > 0.62f ? Ground::Light : Ground::Dark;
}
// Besides the colour it sets _ground, which wins over the ground of the surroundings in
// GroundOfTexts. So it has to run before AddText and ShowIcon choose their colours.
void ScreenElement::Paint(const std::string& color) {
    Fields("Image")->Set("color", ColorOf(color));
    _ground = GroundOf(color);
}

// Grounds

void ScreenElement::AddPage(const Item& item) {
    // Sets the colour without Paint, so _ground stays as it was and texts on a page don't count as
    // written on a known ground.
    const std::string& color = item.rest[0];
    Fields("Image")->Set("color", ColorOf(color));
    Fields("Shade")->Set("foot", ColorOf(color == "Sky" ? "Haze" : "Navy"));
}
void ScreenElement::AddPopup(const Item& item) {
    Paint("White");
    // Pieces keep their quotes, so a popup without a headline is one whose text is just the two
    // quotes.
    if (item.rest[0] != "\"\"")
        _lines.insert(_lines.begin(), LineInside("Headline T 0,-44 640x80 text 58 " + item.rest[0]));
    Node close = LineInside("Close TR -20,-20 88x88 btn Glass, sign close");
    // The close button does what the popup's own "->" says, or goes back when there is none. Its
    // "key" words are copied too, so that those keys work the button as well.
    const auto click = std::ranges::find(_node.items, "->", &Item::word);
    close.items.push_back(click != _node.items.end() ? *click : Item{"->", {"back"}, false});
    std::ranges::copy_if(_node.items, std::back_inserter(close.items),
                         [](const Item& each) { return each.word == "key"; });
    _lines.push_back(std::move(close));
    // Only a slice has a list for what lies behind it; in a part it is null and no dimming is
    // added.
    if (_whole.back)
        _whole.back->Add(Object(
            {{"name", "Dim"}, {"copyOf", "ScreenDim"}, {"components", Object({{"RectTransform", Stretched()}})}}));
}
void ScreenElement::AddCounter(const Item& item) {
    Paint("Navy85");  // signs with letters may stand behind it
    const std::string& which = item.rest[0];
    // Handed on as "num", so the figure is only a sample and not the key of a translated text. It
    // must follow Paint, whose ground decides the colour of the letters.
    AddText({"num", {"44", which == "Coins" ? "\"1,250\"" : "\"8\""}, false});
    _icon = which == "Coins" ? "icon_coins" : which == "Keys" ? "icon_keys" : "icon_hoverboard";
    _iconSize = 60;
    // Both fields change what AddText has just set, so they have to come after it: for size 44 it
    // would stop shrinking at 35.2 and wrap.
    Fields("TextLabel")->Set("wraps", false);  // a million and more get smaller
    Fields("TextLabel")->Set("smallest", 22);
    const Dict value = Fields("IntValueWidget");
    value->Set("_currencyVariable", which);
    value->Set("_currencyValueText", _path);
}
void ScreenElement::AddBar(const Item& item) {
    Paint("Navy69");
    // Replaces the ground that Paint found by brightness. With Bar, AddText writes in white with
    // outlined letters, which can be read over the fill as well as beside it.
    _ground = Ground::Bar;
    const Dict color = Object({{"color", ColorOf(item.rest[0])}});
    _children->Add(Object(
        {{"name", "Fill"}, {"copyOf", "ScreenBarFill"}, {"components", Object({{"FilledSlicedImage", color}})}}));
    // The path must end in the name of the child added above, or the bar has nothing to fill.
    Fields("ProgressBar")->Set("_fillImage", _path + "/Fill");
    Fields("ProgressBar")->Set("_isInitializeOnAwake", true);
}
void ScreenElement::AddButton(const Item& item) {
    // Without a colour it copies "ScreenTouch" and paints nothing, so texts in it still go by the
    // ground around it. White on a white ground would not stand out and becomes Glass.
    if (item.rest.empty())
        _original = "ScreenTouch";
    else
        Paint(item.rest[0] == "White" && _around.ground == Ground::White ? "Glass" : item.rest[0]);
}
void ScreenElement::AddTile(const Item& item) {
    // Tells ShowIcon to put the icon at the top edge, even when there is a text before which it
    // would otherwise stand.
    _isTile = true;
    // A tile without a colour gets White, so it never takes the colourless way of AddButton.
    AddButton(item.rest.empty() ? Item{"btn", {"White"}, false} : item);
}
void ScreenElement::AddFilm(const Item& item) {
    Paint("Violet");
    // A text that begins with a plus, such as "+50", is an amount: it goes in as "num" and is not
    // looked up as a key. Others are keys of translated texts.
    const std::string look = item.rest[1].starts_with("\"+") ? "num " : "text ";
    Fields("AdsButtonWidget")->Set("_enabledState", _path + "/Ready");
    // The line has to be named Ready, as _enabledState points to that path.
    _lines.insert(_lines.begin(),
                  LineInside("Ready S 12,0,12,0 sign film, " + look + item.rest[0] + " " + item.rest[1]));
}
void ScreenElement::AddToggle(const Item& item) {
    Paint(_around.ground == Ground::White ? "Glass" : "White");
    // In a radio group the group does the switching, so the toggle must not set itself up on its
    // own.
    Fields("ToggleButton")->Set("_initializeOnAwake", !_around.hasRadioGroup);
    _lines.insert(_lines.begin(), LineInside("Word text 44 " + item.rest[0]));  // over the colour of a chosen one
}

// Texts and icons

static std::string Unquoted(const std::string& text) {
    // Drops the first and the last character unseen, so it needs a piece with both quotes, as
    // Pieces delivers it. A backslash followed by n becomes a line break.
    return Engine::Replaced(text.substr(1, text.size() - 2), "\\n", "\n");
}

// Serves several words: "title" and "text" carry a key for translation, all others a sample that
// is shown as it stands. The first piece is the size, the second the text, and what follows is
// alignment or colour.
void ScreenElement::AddText(const Item& item) {
    const double size = Evaluate(item.rest[0]);
    const bool isTitle = item.word == "title";
    const Dict label = Fields("TextLabel");
    label->Set("fontSize", size);
    label->Set("largest", size);
    // Below 45 the limit is 80% of the size, from there to 72 it is 36, and above that it is half:
    // 40 gives 32, 60 gives 36 and 100 gives 50.
    label->Set("smallest", std::min(size * 0.8, std::max(size * 0.5, 36.0)));  // large letters can give more
    label->Set("isAutoSize", true);
    label->Set("wraps", true);
    if (isTitle || item.word == "text")
        Fields("RichTextLocalized")->Set("_key", Unquoted(item.rest[1]));
    else
        label->Set("sample", Unquoted(item.rest[1]));
    const Ground ground = GroundOfTexts();
    std::string color = isTitle ? "Gold" : ground == Ground::Light || ground == Ground::White ? "Navy" : "White";
    // Whatever is neither "left" nor "right" is taken as a colour and replaces the one chosen by
    // the ground; the last one counts.
    for (std::size_t i = 2; i < item.rest.size(); ++i)
        if (item.rest[i] == "left" || item.rest[i] == "right")
            label->Set("align", item.rest[i] == "left" ? "Left" : "Right");
        else
            color = item.rest[i];
    label->Set("color", ColorOf(color));
    // Outlines are for grounds that are unknown or change beneath the letters; on a painted Light,
    // White or Dark one the colour is contrast enough.
    if (isTitle || ground == Ground::None || ground == Ground::Bar)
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
    // With an icon already noted it stays a plain text, without price display or coins. This works
    // only if the icon's word was handled before this one.
    if (!_icon.empty())
        return;
    Fields("PriceDisplay")->Set("_priceText", _path);
    Fields("PriceDisplay")->Set("_replacedPrice", _path + "/Replaced");
    // Looks for a word followed by Lime and nothing else, such as "btn Lime"; only then is the
    // element itself listed among the grounds.
    if (std::ranges::find(_node.items, std::vector<std::string>{"Lime"}, &Item::rest) != _node.items.end())
        Fields("PriceDisplay")->Set("_grounds", List({_path}));
    _children->Add(Object({{"name", "Replaced"}, {"copyOf", "ScreenReplacedPrice"}, {"active", false}}));
    _icon = "icon_coins";
    _iconSize = Evaluate(item.rest[0]) * 1.3;
}

void ScreenElement::AddSign(const Item& item) {
    _icon = item.rest[0];
    // Zero means that no size was given; ShowIcon then goes by the text or by the space there is.
    _iconSize = item.rest.size() > 1 ? Evaluate(item.rest[1]) : 0.0;
}
void ScreenElement::AddPicture(const Item& item) {
    _icon = Unquoted(item.rest.back());
    _iconSize = item.rest.size() > 1 ? Evaluate(item.rest[0]) : 0.0;
}
/// Before its text, in the middle of its ground, or as the element itself.
void ScreenElement::ShowIcon() {
    // A label draws the icon itself. Without a given size it is 1.2 times the font size, so 48
    // beside letters of 40.
    if (Has("TextLabel") && !_isTile) {
        const Dict label = Fields("TextLabel");
        label->Set("picture", _icon);
        label->Set("pictureSize", _iconSize > 0 ? _iconSize : label->GetDouble("fontSize") * 1.2);
        return;
    }
    const Dict image = Object({{"sprite", _icon}, {"keepsShape", true}, {"takesHits", false}});
    const Ground ground = GroundOfTexts();
    // Signs are names in small letters without "icon_", like "close", and are tinted to suit the
    // ground. All else, and whatever the word "picture" brings, stays in its own colours under a
    // neutral white.
    const bool isSign =
        std::islower(static_cast<unsigned char>(_icon[0])) && !_icon.starts_with("icon_") && !Says("picture");
    image->Set("color", !isSign                                            ? "#FFFFFF"
                        : ground == Ground::Dark || ground == Ground::None ? ColorOf("White")
                                                                           : ColorOf("Navy"));
    // An element with neither an original nor an Image becomes the icon itself. Otherwise its
    // Image is taken, as by a painted ground, and the icon has to be a child.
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
    // Keeps a group that an earlier word has begun, so "row" and "scroll" add to each other in
    // either order; only a fresh one starts as a Column.
    if (!_group)
        _group = Object({{"kind", "Column"}});
    if (item.word != "scroll" && item.word != "list") {
        std::string kind = item.word;
        kind[0] = Engine::InCapitals(kind[0]);
        _group->Set("kind", kind);
    }
    if (item.word == "grid") {
        const auto cell = ReadPair(item.rest[0], 'x');
        _group->Set("cellSize", Numbers({cell.first, cell.second}));
    }
    if (item.word == "grid" || item.word == "flow")
        _group->Set("align", Numbers({0.0, 1.0}));
    const auto unitsAfter = [&item](const char* word) {
        const auto found = std::ranges::find(item.rest, word);
        // The piece behind the found word exists, because the reader takes "gap" and "ends" each
        // together with the next piece. A missing word gives 0 and leaves the field unset.
        return found == item.rest.end() ? 0.0 : Evaluate(*(found + 1));
    };
    if (const double gap = unitsAfter("gap"); gap > 0.0)
        _group->Set("spacing", Numbers({gap, gap}));
    // The padding goes to the two ends of the direction: "row ends 20" gives 20, 0, 20, 0, left
    // and right, and a column 0, 20, 0, 20.
    if (const double ends = unitsAfter("ends"); ends > 0.0)
        _group->Set("padding", item.word == "row" ? Numbers({ends, 0, ends, 0}) : Numbers({0, ends, 0, ends}));
}
void ScreenElement::AddScroll(const Item& item) {
    // Must match the name of the child that ScrollingPart makes, since paths to the lines are
    // built from it.
    _inside = "/Content";
    AddOrder(item);
}
void ScreenElement::AddList(const Item& item) {
    // Comes first, because the lines below need the _inside and the _group that it sets.
    AddScroll(item);
    const std::string content = _path + _inside;
    const Dict list = Fields("UIRecycleScrolling");
    list->Set("_scrollRect", _path);
    list->Set("_scrollingSlotTemplate", "ListSlot");
    list->Set("_safeZoneArea", _path);
    list->Set("_doSimpleSafeZoneCheck", false);
    Fields("SpawnPool")->Set("poolName", _whole.file + _path);  // lists of one name may be there together
    const Dict snapping = Fields("ScrollListSnapping");
    snapping->Set("_scrollRect", _path);
    snapping->Set("_scrollListContents", content);
    Fields("ScrollListFrozenElement")->Set("_scrollRect", _path);
    Fields("UIElementSpawner")->Set("_elementsRoot", content);
    // Without a number of columns the list stays a single column or row, and no grid is set up.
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
    // With "list 3 200x240 gap 12" the second piece is the size of a cell; with "list 3 gap 12" it
    // is the gap, which AddOrder has already read.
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
    // Replaces any alignment from AddOrder, so that the content starts at the edge from which it
    // scrolls.
    _group->Set("align", isRow ? Numbers({0.0, 0.5}) : Numbers({0.5, 1.0}));
    // Stretched across the scrolling direction and of no length along it; FitToContent then gives
    // it the length, on that axis alone.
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
    // The last piece is the name of a view if it has no quotes. If all are quoted the view is
    // empty, which equals no key, so the loop below runs through them all.
    const std::string view = item.rest.back()[0] == '"' ? "" : item.rest.back();
    for (const std::string& key : item.rest) {
        if (key == view)
            break;
        // Searches backwards from before the closing quote for a dot or the opening quote:
        // "shop.daily" leaves daily with its closing quote, which then ends the text in the
        // record.
        const std::string name = key.substr(key.find_last_of(".\"", key.size() - 2) + 1);  // with the quote behind it
        const std::string reporter = R"( is TabSelectionReporter {"_toggleButton": ".", "_viewConfig": ")" + view +
                                     R"(", "_tabName": ")" + name + "}";
        _lines.push_back(LineInside("Tab toggle " + key + (view.empty() ? "" : reporter)));
    }
}
void ScreenElement::AddSlider(const Item& item) {
    // One piece holds both ends: "1,5" runs from 1 to 5.
    const auto [minimum, maximum] = ReadPair(item.rest[0], ',');
    Fields("Slider")->Set("minimum", minimum);
    Fields("Slider")->Set("maximum", maximum);
}
void ScreenElement::AddInput(const Item& item) {
    Paint("Glass");
    AddText(item);
}
void ScreenElement::AddModel(const Item& item) {
    // Noted for the whole template, not just for this element.
    _whole.hasModels = true;
    _inside = "/Stand/Models";
    const Dict window = Fields("ModelWindow");
    window->Set("stand", _path + "/Stand");
    // The pieces are told apart by their beginnings, so their order is free; what is neither
    // "middle" nor a record must be a number and is the height.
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
    // Has to name the same place as _inside below, where the lines of this element end up.
    lens->Set("models", "./Models");
    _inside = "/Models";
}
void ScreenElement::AddImage(const Item& item) {
    // Called even without a target, so that the component is there in any case; AddConfetti, in
    // contrast, asks for its component only when a channel is given.
    const Dict image = Fields("RenderImage");
    if (!item.rest.empty())
        image->Set("_target", item.rest[0]);
}
void ScreenElement::AddRays(const Item& item) {
    const Dict rays = Fields("Rays");
    // A record, a number of glints and a colour may come in any order; if two set the same field,
    // the later one wins.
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
    // Removed before the record is read, so a RectTransform written in the record stays. The
    // record holds whole components by name, not the fields of one.
    _components->Remove("RectTransform");
    if (item.rest.size() > 1)
        AddRecord(*_components, item.rest[1]);
}

}  // namespace Workshop
