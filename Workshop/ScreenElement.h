#pragma once

#include "Workshop/ScreenParts.h"
#include "Workshop/ScreenPlaces.h"

#include <optional>

namespace Workshop {

class ScreenElement;

/// A word that may stand in the line of an element.
struct ScreenWord {
    enum class Kind {
        Ground,  // of this and the next three kinds an element has one word each
        Text,
        Icon,
        Order,
        Other,
        Class,
        Purpose
    };
    Kind kind;
    const char* form;                                                    // what follows it: see ScreenParts.cpp
    const char* original = nullptr;                                      // in Screens/Kit.json, that the element copies
    std::function<void(ScreenElement&, const Screens::Item&)> add = {};  // all else that it does

    static const ScreenWord& Of(std::string_view word);  // throws when nobody knows it
};

/// An element of a screen, made by the words of its line.
class ScreenElement {
public:
    using Item = Screens::Item;
    using Node = Screens::Node;
    enum class Ground { None, Light, White, Dark, Bar };  // what its texts are written on; a bar is dark and bright

    /// What all elements of one template share.
    struct Whole {
        const Shapes& palette;
        std::string file;   // by name
        ListOfValues back;  // what lies behind all else of a slice; none in a part
        bool hasModels = false;
    };
    /// What it needs to know of where it stands.
    struct Around {
        std::string path;
        Dict owner;  // the fields of the nearest class above
        Ground ground = Ground::None;
        bool isArranged = false;
        bool hasRadioGroup = false;  // which switches the toggles below it on and off
    };

    ScreenElement(Whole& whole, const Node& node, const Around& around, std::string path, double k);

    // What lies in it is written by others, and then becomes a part of it.
    const std::vector<Node>& Lines() const { return _lines; }
    Around Inside() const;
    Dict Written(const ListOfValues& lines);

private:
    friend struct ScreenWord;

    // Looks, by their words: ScreenLooks.cpp.
    void AddPage(const Item& item);
    void AddPopup(const Item& item);
    void AddCounter(const Item& item);
    void AddBar(const Item& item);
    void AddButton(const Item& item);
    void AddTile(const Item& item);
    void AddFilm(const Item& item);
    void AddToggle(const Item& item);
    void AddText(const Item& item);
    void AddTime(const Item& item);
    void AddPrice(const Item& item);
    void AddSign(const Item& item);
    void AddPicture(const Item& item);
    void AddSlider(const Item& item);
    void AddInput(const Item& item);
    void AddTabs(const Item& item);
    void AddModel(const Item& item);
    void AddLens(const Item& item);
    void AddImage(const Item& item);
    void AddRays(const Item& item);
    void AddConfetti(const Item& item);
    void AddCopy(const Item& item);
    void AddOrder(const Item& item);
    void AddScroll(const Item& item);
    void AddList(const Item& item);

    // Purposes.
    void AddClass(const Item& item);
    void AddField(const Item& item);
    void AddNamedField(const Item& item);
    void AddClick(const Item& item);
    void AddKey(const Item& item);
    void AddBadge(const Item& item);
    void AddFinger(const Item& item);
    void AddListener(const Item& item);

    Dict Fields(const std::string& component);
    bool Has(const char* component) const { return _components->Find(component) != nullptr; }
    bool Says(std::string_view word) const;
    Node LineInside(const std::string& text) const;
    void Paint(const std::string& color);
    void PutInto(const Item& item, const std::string& field, std::size_t firstOfRest);
    Dict FieldsOfButton();
    void TakeRoom(double k);
    void ShowIcon();
    Dict ScrollingPart(const ListOfValues& lines);
    std::string ColorOf(const std::string& name) const;
    Ground GroundOf(const std::string& color) const;
    Ground GroundOfTexts() const { return _ground != Ground::None ? _ground : _around.ground; }

    Whole& _whole;
    const Node& _node;
    const Around& _around;
    std::string _path;
    std::vector<Node> _lines;  // inside

    std::string _original;
    bool _isHidden = false;
    Dict _components = Object();
    ListOfValues _children = List();  // but for its lines
    Dict _own;                        // the fields of its own class
    Ground _ground = Ground::None;
    std::string _icon;
    double _iconSize = 0;
    bool _isTile = false;
    std::string _inside;  // where its lines lie, below it
    Dict _group;          // what arranges them
};

/// Adds the members of a record that stands in a line.
void AddRecord(Engine::JsonDict& to, const std::string& text);
/// The same tree with other texts; `change` gives none for those that stay.
Engine::Value WithTexts(const Engine::Value& value,
                        const std::function<std::optional<std::string>(const std::string&)>& change);

}  // namespace Workshop
