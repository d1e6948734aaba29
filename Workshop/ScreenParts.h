#pragma once

#include "Workshop/Screens.h"

namespace Workshop {

/// The lines of screens with all parts put in that they are like.
class ScreenParts {
public:
    using Item = Screens::Item;
    using Node = Screens::Node;

    explicit ScreenParts(const std::map<std::string, Screens::Head>& heads) : _heads(heads) {}

    Node Of(const std::string& head) const;

    static std::vector<Item> ItemsIn(const std::string& text, Node* node);  // also takes count, name and place off it

private:
    Node Expanded(Node node, int depth) const;
    Node Like(const Item& asked, Node node, int depth) const;
    static void Change(Node& node, Node change);

    const std::map<std::string, Screens::Head>& _heads;
};

}  // namespace Workshop
