#pragma once

#include "Workshop/Json.h"
#include "Workshop/Screens.h"

namespace Workshop {

using Dict = std::shared_ptr<Engine::JsonDict>;
using ListOfValues = std::shared_ptr<Engine::JsonList>;
using Pair = std::pair<double, double>;

// Where elements of a screen lie, as the fields of their RectTransform.

/// `k` counts those that one line repeats.
Dict PlaceOf(const Screens::Place& place, double k);

/// Over the whole parent, but for these margins.
Dict Stretched(double left = 0, double bottom = 0, double right = 0, double top = 0);

/// Between two points of the parent, given as shares of its size. `at` and `size` are units, `pivot` is the point of
/// the element that lies there.
Dict Rectangle(Pair min, Pair max, Pair pivot, Pair at, Pair size);

Pair ReadPair(const std::string& text, char separator, double k = 0);
ListOfValues Numbers(std::initializer_list<double> numbers);

}  // namespace Workshop
