/*
 * Turns one line of a screen, with its words, into the JSON object of an element. The constructor
 * looks each word up in the table of ScreenWord::Of and runs its method; these fill the components
 * and children and choose the original to copy. Inside then tells what the lines below need to
 * know, and Written puts their objects together with this one. Both rest on what the words have
 * left behind, so they come after the constructor.
 */
#include "Workshop/ScreenElement.h"

#include "Engine/Input/Input.h"
#include "Workshop/Formula.h"

#include <algorithm>
#include <cctype>

namespace Workshop {

using Engine::Value;
using Item = Screens::Item;
using Node = Screens::Node;

const ScreenWord& ScreenWord::Of(std::string_view word) {
    using enum Kind;
    using E = ScreenElement;
    const auto colorIn = [](const Item& item) { return item.rest.empty() ? std::string("White") : item.rest[0]; };
    // Made at the first call and kept. The functions take colorIn by copy, since the local one is
    // gone when they run.
    static const std::map<std::string_view, ScreenWord> words = {
        {"page", {Ground, "c", "ScreenPage", &E::AddPage}},
        {"dim", {Ground, "", "ScreenDim"}},
        {"panel", {Ground, "C", "ScreenPanel", [=](E& e, const Item& item) { e.Paint(colorIn(item)); }}},
        {"popup", {Ground, "q", "ScreenPanel", &E::AddPopup}},
        {"card", {Ground, "c", "ScreenCard", [=](E& e, const Item& item) { e.Paint(colorIn(item)); }}},
        {"pill",
         {Ground, "C", "ScreenPill",
          [](E& e, const Item& item) { e.Paint(item.rest.empty() ? "Navy69" : item.rest[0]); }}},
        {"counter", {Ground, "c", "ScreenPill", &E::AddCounter}},
        {"bar", {Ground, "c", "ScreenBar", &E::AddBar}},
        {"ring",
         {Ground, "C", "ScreenRing",
          [=](E& e, const Item& item) { e.Fields("Image")->Set("color", e.ColorOf(colorIn(item))); }}},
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
    // Whatever begins with "_" is the name of a field, so all of these share one entry; AddField
    // takes the name from the item itself.
    const auto known = words.find(word.starts_with('_') ? "_" : word);
    if (known == words.end())
        throw RecipeError("nobody knows the word \"" + std::string(word) + "\"" + Nearest(word, words));
    return known->second;
}

/// What texts are written on decides on their colour, and purposes ask what an element is.
static int TurnOf(const Item* item) {
    const ScreenWord::Kind kind = ScreenWord::Of(item->word).kind;
    // Grounds come first, then all kinds before Class together, then Class and the later ones by
    // their value. So the order in the enum matters: AddClass must have run before PutInto asks
    // for the class.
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
    // Stable, so words of the same turn run as they were written.
    std::ranges::stable_sort(items, {}, TurnOf);
    for (const Item* item : items)
        At(item->origin, [&] {
            // The original is set before the method runs, for some methods look at it or choose
            // another. If several words bring one, the last in turn wins.
            const ScreenWord& word = ScreenWord::Of(item->word);
            if (word.original)
                _original = word.original;
            if (word.add)
                word.add(*this, *item);
        });
    if (!_icon.empty())
        ShowIcon();
    // Waits until all words have run, because the sign or picture and the text may stand in either
    // order on the line.
    if (_isTile && Has("TextLabel"))
        Fields("TextLabel")->Set("stand", "Bottom");
    if ((_isTile || Has("Image")) && Has("TextLabel"))
        Fields("TextLabel")->Set("margin", _isTile ? 4 : 10);
}

void ScreenElement::TakeRoom(double k) {
    const auto isGround = [](const Item& item) { return ScreenWord::Of(item.word).kind == ScreenWord::Kind::Ground; };
    // A size on the line is asked for as it is. A ground without one takes an equal share of what
    // is left, and elements without a ground get no LayoutElement here.
    if (!_node.place.size.empty()) {
        const auto [width, height] = ReadPair(_node.place.size, 'x', k);
        Fields("LayoutElement")->Set("values", Object({{"preferredWidth", width}, {"preferredHeight", height}}));
    } else if (std::ranges::any_of(_node.items, isGround)) {  // they share the room
        Fields("LayoutElement")->Set("values", Object({{"flexibleWidth", 1}, {"flexibleHeight", 1}}));
    }
}

Dict ScreenElement::Fields(const std::string& component) {
    // Asking for a component also adds it, which "mask" and "fades" use to get an empty one. Has
    // is the way to look without adding.
    if (!Has(component.c_str()))
        _components->Set(component, Object());
    return _components->GetDict(component);
}
bool ScreenElement::Says(std::string_view word) const {
    return std::ranges::find(_node.items, word, &Item::word) != _node.items.end();
}
Node ScreenElement::LineInside(const std::string& text) const {
    Node node;
    node.items = ScreenParts::ItemsIn(text, &node);
    return node;
}

// Purposes

void ScreenElement::AddClass(const Item& item) {
    const Dict component = Fields(item.rest[0]);
    // With several classes on one line, the last one owns the fields of this element and of those
    // inside it.
    if (item.rest[0] != "LayoutElement")  // which only tells its size in a list
        _own = component;
    for (std::size_t i = 1; i < item.rest.size(); ++i)
        AddRecord(*component, item.rest[i]);
}

void ScreenElement::AddField(const Item& item) { PutInto(item, item.word, 0); }
void ScreenElement::AddNamedField(const Item& item) { PutInto(item, item.rest[0], 1); }
void ScreenElement::PutInto(const Item& item, const std::string& field, std::size_t firstOfRest) {
    // The field goes to this element's own class only if the item speaks of the whole; else, or if
    // there is no such class, to the nearest class above.
    const Dict& owner = item.isOfWhole && _own ? _own : _around.owner;
    if (!owner)
        throw RecipeError("no class stands above \"" + field + "\"");
    std::string place = _path;
    const Dict record = Object();
    // The rest may lengthen the path, give a record, or name a state. "when Open" takes two words
    // and makes {"State": "Open", "Elements": ["."]}.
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
    const Value value =
        !isRecord ? Value(place) : WithTexts(record, [&](const std::string& text) -> std::optional<std::string> {
            if (text != "." && !text.starts_with("./"))
                return {};
            // With the path "/Menu", "." becomes "/Menu" and "./Icon" becomes "/Menu/Icon".
            return _path + text.substr(1);  // "." in a record is this element
        });
    const Value* known = owner->Find(field);
    if (!known) {
        // A single path is stored plain, but a record starts a list at once. When a second path
        // comes for the same field, "a" becomes ["a", "b"], and a third is added to that.
        SetFromHere(*owner, field, isRecord ? Value(List({value})) : value);
    } else if (const auto list = known->List()) {
        list->Add(value);
    } else {
        // Copied first, because Set replaces the value that `known` points to.
        const Value first = *known;
        owner->Set(field, List({first, value}));
    }
}

Dict ScreenElement::FieldsOfButton() { return Fields(_original == "ScreenFilm" ? "AdsButtonWidget" : "QARVOButton"); }

void ScreenElement::AddClick(const Item& item) {
    if (Says("popup"))  // its "close" does it
        return;
    // The first word chooses the call: "raise" needs a channel behind it, "back" calls this
    // element itself, and a name with a digit in front is opened. Other words are methods: "/Save"
    // is called on "/" and "Save" on "^".
    const std::string& what = item.rest[0];
    Dict call;
    if (what == "raise") {
        call = Object({{"on", item.rest.at(1)}, {"call", "Raise"}});
    } else if (what == "back") {
        Fields("Navigation")->Set("_goBack", true);
        call = Object({{"on", _path}, {"call", "ExecuteNavigation"}});
    } else if (std::isdigit(static_cast<unsigned char>(what[0]))) {
        call = Object({{"on", what}, {"call", "Open"}});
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
    const bool isCross = std::ranges::any_of(
        _node.items, [](const Item& each) { return each.word == "sign" && each.rest.at(0) == "close"; });
    // What goes back or shows the sign "close" sounds like closing, all else like a tap.
    const Value tap = Object({{"on", what == "back" || isCross ? "GuiClosePopup" : "GuiTap"}, {"call", "Raise"}});
    if (_original == "ScreenToggle" || _original == "ScreenSwitch") {
        Fields("ToggleButton")->Set("OnToggle", List({tap, Value(call)}));
        return;
    }
    const Dict button = FieldsOfButton();
    // The sound goes in once, before the first call. Two clicks on a line give the tap, the first
    // call, the second call.
    if (!button->Find("OnClick"))
        button->Set("OnClick", List({tap}));
    button->GetList("OnClick")->Add(call);
}

void ScreenElement::AddKey(const Item& item) {
    // Checked before the popup leaves, so a misspelt key is reported there as well.
    if (Engine::KeyNamed(item.rest[0]) == Engine::Key::None)
        throw RecipeError("there is no key \"" + item.rest[0] + "\"");
    if (Says("popup"))  // the same
        return;
    const Dict keys = Fields("KeyButton");
    // Called only to add the button's component, as a line may have a key without a click.
    FieldsOfButton();
    keys->GetOrCreateList("_keys")->Add(Value(item.rest[0]));
}
/// Names the first of the keys. A single letter leaves room for the button's own sign, and a word stands above one.
static Value KeyCap(const ListOfValues& keys, bool isOnSign) {
    const Dict cap = Object({{"name", "Key"}, {"copyOf", "ScreenKey"}});
    // So "E" gets a cap of 56 by 50, while "Space" keeps the size of the original and is only
    // moved if there is a sign. The list must hold a name already; AddKey adds one as soon as it
    // has made the component.
    if ((*keys)[0].If<std::string>()->size() == 1)
        cap->Set("components", Object({{"RectTransform", Object({{"anchoredPosition", Numbers({6, -6, 0})},
                                                                 {"sizeDelta", Numbers({56, 50})}})}}));
    else if (isOnSign)
        cap->Set("components", Object({{"RectTransform", Object({{"anchoredPosition", Numbers({44, 16, 0})}})}}));
    return cap;
}

void ScreenElement::AddBadge(const Item& item) {
    const Dict node = Object({{"BreadcrumbNotificationNode", Object({{"_nodePath", item.rest[0]}})}});
    _children->Add(Object({{"name", "Badge"}, {"copyOf", "ScreenBadge"}, {"components", node}}));
}
void ScreenElement::AddFinger(const Item& item) {
    // This component is a list itself, not a record, so "down" and "up" on one line each add an
    // entry.
    _components->GetOrCreateList("EventTrigger")
        ->Add(Object({{"_eventType", item.word == "down" ? "FingerDown" : "FingerUp"},
                      {"_onCallback", List({Value(Object({{"on", "^"}, {"call", item.rest[0]}}))})}}));
    // Purposes run after the grounds, so an empty original means that no word has brought one.
    if (_original.empty())
        _original = "ScreenHitArea";
}
void ScreenElement::AddListener(const Item& item) {
    // "on Coins Refresh" calls Refresh on "^" when the channel Coins is raised. Further listeners
    // join the same list.
    Fields("EventChannelHandler")
        ->GetOrCreateList("_events")
        ->Add(Object(
            {{"Channel", item.rest[0]}, {"Event", List({Value(Object({{"on", "^"}, {"call", item.rest[1]}}))})}}));
}

// The whole

ScreenElement::Around ScreenElement::Inside() const {
    // The path must lead through the same parts that Written puts around the lines, or fields
    // would point beside their elements. Without a class of its own, the element passes on the one
    // above.
    return {_path + _inside, _own ? _own : _around.owner, GroundOfTexts(), static_cast<bool>(_group),
            _around.hasRadioGroup || _original == "ScreenTabs" || Has("RadioGroup")};
}

Dict ScreenElement::Written(const ListOfValues& lines) {
    // Without an inner part, the lines become children of this object, which also gets the layout.
    // Else they go one level deeper, or two with Models inside Stand. The lines are added to the
    // element's own children, so this may run only once for each element.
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
    // Has comes first, since Fields alone would add a KeyButton to every element. Tiles and other
    // originals react to their key without showing it.
    if (Has("KeyButton") && !_isTile && (_original == "ScreenButton" || _original == "ScreenFilm"))
        _children->Add(KeyCap(Fields("KeyButton")->GetList("_keys"), Says("sign")));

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
    // The text must be a JSON object. Its members join those that are there already.
    for (const auto& [name, value] : *reading.value.Dict())
        SetFromHere(to, name, value);
}

Value WithTexts(const Value& value, const std::function<std::optional<std::string>(const std::string&)>& change) {
    if (const std::string* text = value.If<std::string>()) {
        // No answer from `change` means that the text stays as it is; a changed text isn't looked
        // at again.
        const auto changed = change(*text);
        return changed ? Value(*changed) : value;
    }
    if (const auto list = value.List()) {
        // Lists and records are built anew, so the value passed in stays untouched. Names of
        // members aren't offered to `change`, only their values: {"a": ["./x", 3]} may become
        // {"a": ["/Menu/x", 3]}.
        const auto made = List();
        for (const Value& each : *list)
            made->Add(WithTexts(each, change));
        return made;
    }
    if (const auto dict = value.Dict()) {
        const auto made = EmptyLike(*dict);
        for (const auto& [name, each] : *dict)
            AtMember(*dict, name, [&] { made->Set(name, WithTexts(each, change)); });
        return made;
    }
    return value;
}

}  // namespace Workshop
