/*
 * Reads recipes of screens into trees of nodes and puts together the parts that they are made of.
 * Read takes a recipe line by line: Pieces cuts the text, Reader gathers each word with what its
 * form in ScreenWord asks for, and the indents decide where a node hangs. The trees are kept in
 * _heads as they were written. Only Of resolves the "like" words, on a copy, so a part may be used
 * above the place where it is read, as long as all is read before Of is called.
 */
#include "Workshop/ScreenParts.h"

#include "Workshop/Formula.h"
#include "Workshop/ScreenElement.h"

#include <algorithm>
#include <cctype>

namespace Workshop {

using Item = Screens::Item;
using Node = Screens::Node;

namespace {

/// Words, "texts" and {records} of a line. Commas between looks say nothing that the words don't.
std::vector<std::string> Pieces(const std::string& text) {
    // The line btn Lime, text 40 "Buy now" gives five pieces: btn, Lime, text, 40 and "Buy now"
    // with its quotes, by which later steps know a text.
    std::vector<std::string> pieces;
    for (std::size_t at = 0; at < text.size();) {
        if (text[at] == ' ' || text[at] == ',') {
            ++at;
            continue;
        }
        std::size_t end = at;
        if (text[at] == '"') {
            // There is no escape for a quote: the next one ends the text.
            end = text.find('"', at + 1);
            if (end == text.npos)
                throw RecipeError("a text has no end");
            ++end;
        } else if (text[at] == '{') {
            int depth = 0;
            do {
                // Braces are counted wherever they stand, even in texts within the record, so
                // those have to be balanced too.
                depth += text[end] == '{' ? 1 : text[end] == '}' ? -1 : 0;
                ++end;
            } while (depth > 0 && end < text.size());
            if (depth > 0)
                throw RecipeError("a record has no end: its \"}\" is missing");
        } else {
            // Only a space ends a plain word, so pairs such as 0,-44 stay whole. The comma at the
            // end of a word is taken off below.
            end = std::min(text.find(' ', at), text.size());
        }
        std::string piece = text.substr(at, end - at);
        while (piece.size() > 1 && piece.back() == ',')
            piece.pop_back();
        pieces.push_back(std::move(piece));
        at = end;
    }
    return pieces;
}

bool IsText(const std::string& piece) { return piece[0] == '"'; }
bool IsRecord(const std::string& piece) { return piece[0] == '{'; }
bool IsCapital(const std::string& piece) { return std::isupper(static_cast<unsigned char>(piece[0])) != 0; }
// Looks at the first digit only, behind a minus if there is one. So 88x88, 3x and -20,-20 count as
// numbers too.
bool IsNumber(const std::string& piece) {
    return std::isdigit(static_cast<unsigned char>(piece[piece[0] == '-' && piece.size() > 1 ? 1 : 0])) != 0;
}

/// Takes the words of a line one by one, each with all that belongs to it.
///
/// What may follow a word stands in its form, letter by letter. Small letters must be there.
///   n number   q text   w any word   c colour or other name with a capital   r record   s several texts
///   a left, right and a colour in any order   g "gap" and a number, "ends" and a number   m "middle"   v a value
///   x "when" and a word   p path to something inside, such as /Content
class Reader {
public:
    explicit Reader(std::vector<std::string> pieces) : _pieces(std::move(pieces)) {}

    bool IsAtEnd() const { return _at == _pieces.size(); }
    const std::string& Next() const {
        // Stands for the end of the line. No real piece is a space, as Pieces skips them, and the
        // checks can look at its first character without asking for the end.
        static const std::string none = " ";
        return IsAtEnd() ? none : _pieces[_at];
    }
    std::string Take() { return IsAtEnd() ? throw RecipeError("something is missing at the end") : _pieces[_at++]; }

    Item TakeItem() {
        Item item{Take(), {}, false};
        // The form drives the reading: each letter takes its pieces or, if it may be missing,
        // none. What is left over must be the next word, and a word that nobody knows throws here.
        for (const char* form = ScreenWord::Of(item.word).form; *form; ++form)
            TakeRest(item, *form);
        return item;
    }

private:
    void TakeRest(Item& item, char form) {
        const auto fits = [&] {
            // Setting this bit turns a capital into its small letter, so "n" and "N" are checked
            // alike. They differ only when nothing fits: the small one throws, the capital is
            // passed over.
            switch (form | 0x20) {
                case 'n':
                    return IsNumber(Next());
                case 'q':
                    return IsText(Next());
                case 'c':
                    return IsCapital(Next());
                case 'r':
                    return IsRecord(Next());
                case 'w':
                    return !IsAtEnd();
                case 'v':
                    // Looks back at the first piece of the item, so this letter can't be the first
                    // of a form. After "raise" anything goes.
                    return item.rest[0] == "raise" || IsNumber(Next()) || IsText(Next()) || Next() == "true" ||
                           Next() == "false";
                case 'm':
                    return Next() == "middle";
                case 'p':
                    return Next()[0] == '/';
                default:
                    return false;
            }
        };
        if (form == 's') {
            for (item.rest.push_back(IsText(Next()) ? Take() : throw RecipeError("a text should follow"));
                 IsText(Next());)
                item.rest.push_back(Take());
        } else if (form == 'A') {
            while (Next() == "left" || Next() == "right" || IsCapital(Next()))
                item.rest.push_back(Take());
        } else if (form == 'G' || form == 'X') {
            // Asked for in this order, so "gap" has to stand before "ends"; the other way round
            // "gap" would be read as a new word.
            const auto words = form == 'G' ? std::vector{"gap", "ends"} : std::vector{"when"};
            for (const char* const word : words)
                if (Next() == word) {
                    item.rest.push_back(Take());
                    // The piece behind the word is taken unchecked but must exist, as Take throws
                    // at the end of the line. AddOrder relies on that.
                    item.rest.push_back(Take());
                }
        } else if (form == '#') {
            if (Next()[0] == '#')
                item.rest.push_back(Take());
        } else if (fits()) {
            item.rest.push_back(Take());
        } else if (std::islower(static_cast<unsigned char>(form))) {
            throw RecipeError("\"" + item.word + "\" can't be followed by \"" + Next() + "\"");
        }
    }

    std::vector<std::string> _pieces;
    std::size_t _at = 0;
};

/// Whether both can't stand together: the later one takes the place of the earlier.
bool ExcludeEachOther(const Item& one, const Item& other) {
    using Kind = ScreenWord::Kind;
    const Kind kind = ScreenWord::Of(one.word).kind;
    // Relies on the order in the enum: the kinds before Other exist once in an element, so
    // different words of one such kind drive each other out. From Other on only the same word
    // does, and "is" and "as" may stand several times.
    if (kind < Kind::Other)
        return ScreenWord::Of(other.word).kind == kind;
    return one.word == other.word && one.word != "is" && one.word != "as";
}

}  // namespace

// With a node it first reads count, name and place, in this order, as in "3x Card TL 20,-20 88x88
// btn Glass"; the rest are items. Without a node, as for the line of a head, everything is items.
std::vector<Item> ScreenParts::ItemsIn(const std::string& text, Node* node) {
    Reader reader(Pieces(text));
    if (node) {
        // The x must be the last character, which tells the count 3x from the size 88x88. The
        // conversion stops at the x.
        if (const std::string& first = reader.Next(); IsNumber(first) && first.back() == 'x')
            node->count = std::stoi(reader.Take());
        // The name comes before the corner, and corners are capitals too: a line that began with
        // TR would be named TR.
        if (IsCapital(reader.Next()))
            node->name = reader.Take();
        static const std::string corners = " T B L R C TL TR BL BR ";
        const std::string& next = reader.Next();
        // These two take one more piece and no size, as in "S 12,0,12,0"; the corners below take a
        // position and a size.
        if (next == "S" || next == "M") {
            node->place.corner = reader.Take();
            node->place.at = reader.Take();
        } else if (corners.find(" " + next + " ") != corners.npos && next != " ") {
            node->place.corner = reader.Take();
            node->place.at = reader.Take();
            node->place.size = reader.Take();
        } else if (next == "full") {
            node->place.corner = reader.Take();
        } else if (IsNumber(next) && next.find('x') != next.npos) {
            node->place.size = reader.Take();
        }
    }
    std::vector<Item> items;
    while (!reader.IsAtEnd())
        items.push_back(reader.TakeItem());
    return items;
}

/// Takes over what a line of the same name says, look by look.
void ScreenParts::Change(Node& node, Node change) {
    // The place is replaced as a whole: a change that gives only a size also drops the old corner
    // and position.
    if (!change.place.corner.empty() || !change.place.size.empty())
        node.place = change.place;
    // Old items go first and the new ones are added afterwards, so that the new ones aren't
    // compared with each other.
    std::erase_if(node.items, [&](const Item& old) {
        return std::ranges::any_of(change.items, [&](const Item& item) { return ExcludeEachOther(item, old); });
    });
    node.items.insert(node.items.end(), change.items.begin(), change.items.end());
    // A change can raise the count but not lower it: 3 and 5 give 5, and so do 5 and 3.
    node.count = std::max(node.count, change.count);
    node.origin = change.origin;
    for (Node& child : change.children) {
        // Searches the children added in this loop as well, so two new lines of one name become
        // one child. Lines without a name are always added.
        const auto known = std::ranges::find(node.children, child.name, &Node::name);
        const bool isGone = !child.items.empty() && child.items[0].word == "gone";
        if (known == node.children.end() || child.name.empty())
            node.children.push_back(std::move(child));
        else if (isGone)
            node.children.erase(known);
        else
            Change(*known, std::move(child));
    }
}

Node ScreenParts::Expanded(Node node, int depth) const {
    // The depth grows with each part and with each level of children, so a circle of parts ends
    // here. A tree nested deeper than 16 ends here too.
    if (depth > 16)
        throw RecipeError("\"" + node.name + "\" is like itself");
    // What the whole of a part says goes to the element that is like it.
    while (true) {
        const auto like = std::ranges::find(node.items, "like", &Item::word);
        if (like == node.items.end())
            break;
        // Copied, because erasing the item ends the life of what the iterator points to. Each
        // round takes away one "like", and the part that comes back has none left, so the loop
        // ends.
        const Item asked = *like;
        node.items.erase(like);
        At(asked.origin, [&] { node = Like(asked, std::move(node), depth); });
    }
    // Only now, as Change may have brought in children with a "like" of their own. Those that came
    // from the part are already expanded and stay as they are.
    for (Node& child : node.children)
        child = Expanded(std::move(child), depth + 1);
    return node;
}
ScreenParts::Node ScreenParts::Like(const Item& asked, Node node, int depth) const {
    const auto part = _heads.find(asked.rest[0]);
    if (part == _heads.end())
        throw RecipeError("there is no part \"" + asked.rest[0] + "\"" + Nearest(asked.rest[0], _heads));
    // Works on a copy of the part with all its own "like" words resolved, so the changes below
    // leave the part itself untouched for others.
    Node made = Expanded(part->second.whole, depth + 1);
    if (asked.rest.size() > 1) {
        const auto type = std::ranges::find(made.items, "is", &Item::word);
        if (type == made.items.end())
            throw RecipeError("\"" + asked.rest[0] + "\" has no class for these fields");
        // The fields become a second "is" of the same class right behind the first, so "like Card
        // {...}" adds to the fields of the part and does not replace them.
        made.items.insert(type + 1, {"is", {type->rest[0], asked.rest[1]}, type->isOfWhole, asked.origin});
    }
    const bool isHead =
        std::ranges::any_of(node.items, [](const Item& each) { return each.word == "is" && each.isOfWhole; });
    // Drops every "is" of the part, also the one just inserted. It must happen before Change,
    // which would leave them beside the element's own.
    if (isHead)  // it has a class of its own
        std::erase_if(made.items, [](const Item& each) { return each.word == "is"; });
    made.name = node.name;
    // Set before Change, which keeps the larger count: the part's own count would otherwise win
    // over a smaller one here.
    made.count = node.count;
    Change(made, std::move(node));
    return made;
}

// Expands anew at each call and throws for a name that was not read.
Node ScreenParts::Of(const std::string& head) const { return Expanded(_heads.at(head).whole, 0); }

void Screens::Read(const Recipe& recipe) {
    Head* head = nullptr;
    // The way from the whole down to the latest node. The pointers lead into vectors of children,
    // which may move when they grow; that does no harm, as a node gets a new child only after its
    // earlier children have been taken off here.
    std::vector<std::pair<int, Node*>> open;  // with their indents
    recipe.ForEachLine([&](const Line& line) {
        const std::string kind = line.FirstWord();
        if (line.indent == 0 && (kind == "slice" || kind == "part" || kind == "over")) {
            std::string rest = line.AfterFirstWord();
            const std::string name = rest.substr(0, rest.find(' '));
            rest.erase(0, name.size());
            // Slices, parts and "over" screens share one table, so a name can be used once among
            // them all.
            const auto [entry, isNew] = _heads.try_emplace(name);
            if (!isNew)
                throw RecipeError("there is another \"" + name + "\"");
            head = &entry->second;
            head->kind = kind;
            head->file = recipe.file;
            if (kind == "over") {
                // The rest still begins with the space behind the name; without trimming, the
                // depth would be read as empty.
                rest = Trimmed(rest);
                const std::string depth = rest.substr(0, rest.find(' '));
                head->depth = static_cast<float>(Evaluate(depth));
                rest.erase(0, depth.size());
            }
            head->whole.name = name;
            head->whole.items = ScreenParts::ItemsIn(rest, nullptr);
            for (Item& item : head->whole.items)
                item.isOfWhole = true;
            // An indent of -1 is less than that of any line, so the whole is never taken off and
            // the list is never empty.
            open = {{-1, &head->whole}};
            return;
        }
        if (!head)
            throw RecipeError("a file begins with a slice, a part or an \"over\"");
        Node node;
        node.items = ScreenParts::ItemsIn(line.text, &node);
        // Closes all that isn't further out than this line. With indents 2, 4, 4 the second 4
        // closes the first, and both hang below the 2.
        while (open.back().first >= line.indent)
            open.pop_back();
        Node& above = *open.back().second;
        // A line without a name makes no node and isn't opened, so lines indented below it hang on
        // the element above as well. Its items count as said of the whole, which is what Like
        // looks for in an "is".
        if (node.name.empty()) {  // says what the one above is
            for (Item& item : node.items) {
                item.isOfWhole = true;
                above.items.push_back(std::move(item));
            }
            if (!node.place.size.empty())
                above.place = node.place;
            return;
        }
        above.children.push_back(std::move(node));
        open.emplace_back(line.indent, &above.children.back());
    });
}

}  // namespace Workshop
