#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Random.h"

#include <algorithm>
#include <span>
#include <vector>

/// What the game does with lists beyond the standard algorithms.
namespace QARVO::Common {

/// Removes in constant time; the last element takes the place.
template <class T>
void RemoveUnorderedAt(std::vector<T>& list, int index) {
    if (index < 0 || index >= std::ssize(list))
        throw Engine::RangeException("The list has no element " + std::to_string(index) + ".", "index");
    const auto place = static_cast<std::size_t>(index);
    if (place + 1 < list.size())
        list[place] = std::move(list.back());
    list.pop_back();
}
template <class T, class U>
bool RemoveUnordered(std::vector<T>& list, const U& element) {
    const auto found = std::find(list.begin(), list.end(), element);
    if (found == list.end())
        return false;
    RemoveUnorderedAt(list, static_cast<int>(found - list.begin()));
    return true;
}

/// For looks and small choices: the track shuffles with a generator of its own.
template <class T>
void Shuffle(std::vector<T>& list) {
    for (int n = static_cast<int>(list.size()); n > 1; --n)
        std::swap(list[Engine::Random::Range(0, n)], list[n - 1]);
}

template <class T>
T ElementAtOrDefault(std::span<const T> list, int index, T defaultValue) {
    return index >= 0 && index < std::ssize(list) ? list[index] : std::move(defaultValue);
}
template <class T, class U>
bool ContainsElement(const T& list, const U& element) {
    return std::find(std::begin(list), std::end(list), element) != std::end(list);
}
template <class T>
bool AddOnce(std::vector<T>& list, std::type_identity_t<T> element) {  // false: it is there already
    if (ContainsElement(list, element))
        return false;
    list.push_back(std::move(element));
    return true;
}

}  // namespace QARVO::Common
