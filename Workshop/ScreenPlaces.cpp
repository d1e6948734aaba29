/*
 * Works out where an element lies from the corner, offset and size written on its line, and
 * returns that as the JSON fields of a RectTransform. PlaceOf picks the case by the corner and
 * hands its numbers to Stretched or Rectangle. The written numbers are formulas that may contain
 * k, so the copies of one repeated line can each get a different place.
 */
#include "Workshop/ScreenPlaces.h"

#include "Workshop/Formula.h"

namespace Workshop {

ListOfValues Numbers(std::initializer_list<double> numbers) {
    const auto list = List();
    for (const double number : numbers)
        list->Add(Engine::Value(number));
    return list;
}
// With k = 2, "24,-280-184k" gives (24, -648). Anything but exactly two parts is an error.
Pair ReadPair(const std::string& text, char separator, double k) {
    const auto parts = Split(text, separator);
    if (parts.size() != 2)
        throw RecipeError("\"" + text + "\" should be two numbers");
    return {Evaluate(parts[0], {{"k", k}}), Evaluate(parts[1], {{"k", k}})};
}

Dict Rectangle(Pair min, Pair max, Pair pivot, Pair at, Pair size) {
    return Object({{"anchorMin", Numbers({min.first, min.second})},
                   {"anchorMax", Numbers({max.first, max.second})},
                   {"pivot", Numbers({pivot.first, pivot.second})},
                   {"anchoredPosition", Numbers({at.first, at.second, 0.0})},
                   {"sizeDelta", Numbers({size.first, size.second})}});
}
// The pivot is in the middle, so unequal margins shift it by half their difference: 24, 24, 24,
// 244 give the position (0, -110) and a size of (-48, -268) relative to the parent's.
Dict Stretched(double left, double bottom, double right, double top) {
    return Rectangle({0, 0}, {1, 1}, {0.5, 0.5}, {(left - right) / 2, (bottom - top) / 2},
                     {-left - right, -bottom - top});
}

static std::vector<double> MarginsOf(const Screens::Place& place, double k, std::size_t count, const char* rule) {
    std::vector<double> margins;
    for (const std::string& each : Split(place.at, ','))
        margins.push_back(Evaluate(each, {{"k", k}}));
    if (margins.size() != count)
        throw RecipeError(rule);
    return margins;
}

Dict PlaceOf(const Screens::Place& place, double k) {
    const std::string& corner = place.corner;
    if (corner == "S") {
        const auto margins = MarginsOf(place, k, 4, "S is followed by four margins: left, bottom, right, top");
        return Stretched(margins[0], margins[1], margins[2], margins[3]);
    }
    // The anchors meet at x = 0.5, so the width is absolute and only the height follows the
    // parent.
    if (corner == "M") {
        const auto margins = MarginsOf(place, k, 3, "M is followed by its width and two margins: bottom, top");
        const double width = margins[0], bottom = margins[1], top = margins[2];
        return Rectangle({0.5, 0}, {0.5, 1}, {0.5, 0.5}, {0, (bottom - top) / 2}, {width, -bottom - top});
    }
    if (corner.empty() || corner == "full")
        return place.size.empty() ? Stretched()
                                  : Rectangle({0.5, 0.5}, {0.5, 0.5}, {0.5, 0.5}, {0, 0}, ReadPair(place.size, 'x', k));
    // "TR" gives (1, 1) and "T" alone (0.5, 1), since a missing letter means the middle. The point
    // is anchor and pivot alike, so the offset runs between the same corner of parent and element.
    const auto has = [&](char letter) { return corner.find(letter) != corner.npos; };
    const Pair point{has('L') ? 0.0 : has('R') ? 1.0 : 0.5, has('B') ? 0.0 : has('T') ? 1.0 : 0.5};
    return Rectangle(point, point, point, ReadPair(place.at, ',', k), ReadPair(place.size, 'x', k));
}

}  // namespace Workshop
