#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// The first record whose field has that value, or none. Letters count as they stand, and an empty text names
/// nobody.
template <class Records, class Owner, class Field, class Wanted>
auto FirstWith(Records& records, Field Owner::* field, const Wanted& wanted) -> decltype(&*records.begin()) {
    if constexpr (std::is_convertible_v<Wanted, std::string_view>)
        if (std::string_view(wanted).empty())
            return nullptr;
    for (auto& record : records)
        if (record.*field == wanted)
            return &record;
    return nullptr;
}

/// The record under that key of a map, or none.
template <class Map>
auto At(const Map& records, std::string_view id) -> decltype(records.begin()->second.get()) {
    const auto* found = records.Find(id);
    return found ? found->get() : nullptr;
}

}  // namespace QARVO::Dunrail::Meta::Data
