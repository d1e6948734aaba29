/*
 * Turns names and values listed in C++ code into shared tree nodes.
 */
#pragma once

#include "Engine/Json/JsonTree.h"

#include <initializer_list>

namespace Engine {

// Trees written by hand: `MakeDict({{"id", 1}, {"names", MakeList({"Ada", "Bo"})}})`.

inline std::shared_ptr<JsonDict> MakeDict(std::initializer_list<std::pair<const char*, Value>> members) {
    auto dict = std::make_shared<JsonDict>(static_cast<int>(members.size()));
    // Set runs in the written order, so a name given twice is set twice, the later value last.
    for (const auto& [name, value] : members)
        dict->Set(name, value);
    return dict;
}
inline std::shared_ptr<JsonList> MakeList(std::vector<Value> elements) {
    return std::make_shared<JsonList>(std::move(elements));
}

}  // namespace Engine
