#pragma once

#include "Workshop/Recipe.h"
#include "Workshop/Shapes.h"

#include <map>

namespace Workshop {

/// Turns ".screen" files into the templates that the game opens: slices of screens, cards and rows.
///
///     slice Pause is PauseSlice {"_confirmView": "230_Dialog"}
///     dim
///     Title   T 0,-160 900x200   title 170 "ui.pause.title"
///     Resume  B 0,400 620x168    btn Gold, text 84 "ui.pause.resume"  key Enter  -> HandleOnResumeButtonClicked
///
/// **Heads.** `slice NAME is CLASS {fields}`; `part NAME` for lines to be used elsewhere, with `is CLASS` also a
/// template of its own; `over NAME 1050` for what lies over all slices, with a camera of that depth. `... like PART`
/// begins with the lines of that part.
///
/// **A line** is a name, a place, looks, purposes. What is set further in lies inside. A line without a name says what
/// the whole is. Units are those of a canvas that is 1080 wide.
///
/// **Places**
///
///     TR -36,-36 88x88                  its corner or edge (T B L R C TL TR BL BR) lies (x, y) from its parent's
///     S 24,24,24,244                    stretched over the parent with these margins: left, bottom, right, top
///     M 1032,24,244                     in the middle, so wide, with these margins: bottom, top
///     88x88                             the size wanted in a row, column or grid
///                                       without a place: the whole parent
///     full                              the whole canvas, outside of the safe area, too
///     3x Tile TL 24,-280-184k 168x168   three of them; k is 0, 1, 2
///
/// **Looks**
///
///     page Sky, dim                     covers the whole canvas, and takes hits
///     panel, panel Violet, card Lime, pill, ring
///                                       grounds
///     popup "key"                       a ground with a title and a button that closes it, as do the line's keys
///     btn Gold, tile                    buttons. On White "btn White" is Glass; "tile Navy69" is a dark one
///     btn, touch                        buttons without a look
///     film 56 "key", film 56 "+500"     offers a film for a prize; has signs for one that loads, and one that failed
///     toggle "key"                      is on or off
///     tabs "key" "key" 340_Missions     a row of toggles of which one is on, told with their view
///     switch                            a row that is grey while it is "on": it mutes or hides something
///     text 48 "key", num 48 "sample", title 170 "key"
///                                       may be followed by left, right and a colour
///     time 40 "2 d 4 h", price 44 "30", counter Coins
///                                       numbers with a sign or picture
///     sign mail 60, picture 84 "icon_shop"
///                                       before a text at its left, in a tile above it; alone it fills its element
///     picture "icon_shop", loaded       an example of those that an ImageLoader shows there
///     bar Gold, slider 0,65, input 40 "sample", choice
///     row gap 12, column gap 20, grid 328x420 gap 24, scroll, list, mask
///                                       what arranges the children. "gap 12 ends 50" also leaves room before the first
///                                       and after the last
///     flow gap 20                       a column that stands side by side in a wide window
///     list 5 198x290 gap 10             a grid that makes its cells as they come into sight, five in a row
///     model 12 middle, lens 20,5, image #Lens, rays Gold 12, confetti
///                                       windows to 3D models, and what surrounds them
///     copy TEMPLATE, like PART {fields}, gone
///                                       lines further in change those of the part look by look
///     wide, broad                       as wide as the safe area; as many columns as there is room for
///     hidden, fades                     stored inactive; with a CanvasGroup
///
/// **Purposes**
///
///     _title, as title                  goes into that field of the nearest "is" above; several make a list
///     _cells /Content                   the same with a part of it: what a scroll or list holds, /Fill of a bar,
///                                       /Stand/Models of a model
///     _list {...}, _states when X       a record for that list; "." in it is this element
///     is CLASS {fields}                 a component. "#Tiers" is the line of that name, "/" the slice or the part
///     -> Operation, -> /Operation true, -> 600_Settings, -> back, -> raise Channel
///                                       what a click does
///     down OP, up OP, on CHANNEL OP     when a finger goes down or up there; when the channel is raised
///     key Enter                         a key that clicks it
///     badge PATH                        a disc with the number of news
///
/// What the words make has its originals in Screens/Kit.json.
class Screens {
public:
    explicit Screens(const Shapes& palette) : _palette(palette) {}

    void Read(const Recipe& recipe);
    std::vector<std::string> Names() const;  // of slices, parts with a class, and what lies over all
    void Write(const std::string& name, const std::filesystem::path& folder) const;

    /// A look or purpose with all that belongs to it.
    struct Item {
        std::string word;
        std::vector<std::string> rest;
        bool isOfWhole = false;  // from a line without a name: it speaks of its element, not of the one above
        std::string origin = Here();
    };
    struct Place {
        std::string corner;  // "S" or "M" for a stretched one, "full"
        std::string at;      // offset or margins
        std::string size;
    };
    struct Node {
        std::string name;
        int count = 1;
        Place place;
        std::vector<Item> items;
        std::vector<Node> children;
        std::string origin = Here();
    };
    struct Head {
        std::string kind;
        float depth = 0.0f;
        Node whole;
        std::filesystem::path file;
    };

private:
    const Shapes& _palette;
    std::map<std::string, Head> _heads;
};

}  // namespace Workshop
