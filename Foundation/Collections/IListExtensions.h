#pragma once

#include "Engine/Platform/Exception.h"

#include <algorithm>
#include <functional>
#include <vector>

/// Questions to a list that may be missing: that is an error which names the argument, not a crash.
///
/// A question may change the list: its length is read anew for every element.
namespace QARVO::Components::Utilities::IListExtensions {

namespace Detail {
template <class A>
void Require(const A& argument, const char* name, const char* what) {
    if constexpr (requires { !argument; })
        if (!argument)
            throw Engine::MissingArgumentException(name, std::string("supplied ") + what + " is null");
}
}  // namespace Detail

template <class T, class F>
bool All(const std::vector<T>* lst, const F& predicate) {
    Detail::Require(lst, "lst", "list");
    Detail::Require(predicate, "predicate", "predicate");
    for (std::size_t i = 0; i < lst->size(); ++i)
        if (!predicate((*lst)[i]))
            return false;
    return true;
}

template <class T>
T FirstOrDefault(const std::vector<T>* lst) {  // also when there is no list at all
    return lst && !lst->empty() ? lst->front() : T();
}
template <class T, class F>
T FirstOrDefault(const std::vector<T>* lst, const F& predicate) {
    Detail::Require(lst, "lst", "list");
    Detail::Require(predicate, "predicate", "predicate");
    for (std::size_t i = 0; i < lst->size(); ++i)
        if (predicate((*lst)[i]))
            return (*lst)[i];
    return T();
}

/// The first element whose key, which `predicate` gives, equals the wanted one.
template <class T, class K, class F>
T FindOrDefault(const std::vector<T>* lst, const K& findValue, const F& predicate) {
    Detail::Require(lst, "lst", "list");
    Detail::Require(predicate, "predicate", "predicate");
    return FirstOrDefault(lst, [&](const T& element) { return predicate(element) == findValue; });
}

template <class T>
bool Contains(const std::vector<T>* lst, const T& obj) {
    Detail::Require(lst, "lst", "list");
    return std::find(lst->begin(), lst->end(), obj) != lst->end();
}

/// `comparision` gives less than 0 when the first of its two comes first.
template <class T, class F>
void Sort(std::vector<T>* lst, const F& comparision) {
    Detail::Require(lst, "lst", "list");
    Detail::Require(comparision, "comparision", "comparision");
    std::sort(lst->begin(), lst->end(), [&](const T& a, const T& b) { return comparision(a, b) < 0; });
}

template <class T, class F>
int CountElements(const std::vector<T>* lst, const F& predicate) {
    Detail::Require(lst, "lst", "list");
    Detail::Require(predicate, "predicate", "predicate");
    int count = 0;
    for (std::size_t i = 0; i < lst->size(); ++i)
        count += predicate((*lst)[i]) ? 1 : 0;
    return count;
}

/// Of whole numbers or of floats, as the selector gives them.
template <class T, class F>
auto Sum(const std::vector<T>* lst, const F& selector) {
    Detail::Require(lst, "lst", "list");
    Detail::Require(selector, "selector", "selector");
    std::invoke_result_t<const F&, const T&> sum{};
    for (std::size_t i = 0; i < lst->size(); ++i)
        sum += selector((*lst)[i]);
    return sum;
}

}  // namespace QARVO::Components::Utilities::IListExtensions
