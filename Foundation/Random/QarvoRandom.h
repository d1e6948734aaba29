#pragma once

#include "Foundation/Random/MTRandomGen.h"

#include <iterator>
#include <memory>
#include <stdexcept>
#include <utility>

/// Something that can be picked in proportion to its `Weight`: a record, or a pointer to one.
template <class T>
concept IWeightedElement = requires(const T& element) { std::int32_t{element.Weight}; } ||
                           requires(const T& element) { std::int32_t{element.Weight()}; };

/// The random decisions of the game, over any source of draws.
///
/// What a seed gives depends on how many draws each of these takes, so that is part of their promise.
class QarvoRandom {
public:
    QarvoRandom() : QarvoRandom(MakeRandomGen()) {}
    explicit QarvoRandom(std::shared_ptr<IRandomGen> generator) : _randomGen(std::move(generator)) {}
    void SetGenerator(std::shared_ptr<IRandomGen> generator) { _randomGen = std::move(generator); }
    static std::shared_ptr<IRandomGen> MakeRandomGen();  // seeded by the clock

    std::uint32_t NextUint() { return _randomGen->NextUint(); }
    float Value() { return static_cast<float>(NextUint()) * 0x1p-32f; }  // 0 to 1, both possible
    float NextFloat() { return Value(); }
    bool Bool() { return Value() > 0.5f; }
    int Range(int min, int max);  // without max. No draw, and min, when there is nothing between them
    float Range(float min, float max);

    /// Of a list that isn't empty.
    template <class List>
    decltype(auto) RandomElement(List&& list) {
        return std::forward<List>(list)[RandomElementIndex(list)];
    }
    template <class List>
    std::size_t RandomElementIndex(const List& list) {
        if (std::empty(list))
            throw std::out_of_range("There is nothing to choose from.");
        return Range(0, static_cast<int>(std::size(list)));
    }
    /// Another one than the last time. The elements must differ from each other.
    template <class List, class T>
    decltype(auto) RandomElementNoRepeats(List&& list, const T& lastPick) {
        std::size_t index = std::size(list) == 1 ? 0 : RandomElementIndex(list);
        while (std::size(list) > 1 && list[index] == lastPick)
            index = RandomElementIndex(list);
        return std::forward<List>(list)[index];
    }

    template <class List>
    void Shuffle(List& list) {
        for (int n = static_cast<int>(std::size(list)); n > 1;) {
            const int i = Range(0, n--);
            using std::swap;
            swap(list[i], list[n]);
        }
    }

    /// Points into the list. None when it is empty, or when no element has any weight.
    template <class List>
    auto WeightedElement(List& list) -> decltype(&*std::begin(list)) {
        if (std::size(list) == 1)
            return &*std::begin(list);
        int total = 0;
        for (const auto& element : list)
            total += WeightOf(element);
        if (std::empty(list))
            return nullptr;
        int rest = Range(0, total) + 1;
        for (auto& element : list)
            if ((rest -= WeightOf(element)) <= 0)
                return &element;
        return nullptr;
    }

private:
    template <class T>
    static int WeightOf(const T& element) {
        if constexpr (requires { element.Weight(); })
            return element.Weight();
        else if constexpr (IWeightedElement<T>)
            return element.Weight;
        else
            return WeightOf(*element);
    }

    std::shared_ptr<IRandomGen> _randomGen;  // shared with who wants to know how many draws it made
};

/// The engine's global source: for looks, which don't follow the seed of the run.
class EngineRandomGen final : public IRandomGen {
public:
    std::uint32_t NextUint() override;
    static float NextFloat();
    static QarvoRandom& DefaultRandom();
};
