/*
 * Evaluates a colour over time from two independent lists of keys, one for colour and one for
 * alpha. ValueAt serves both, and the type descriptions at the end register the keys and their
 * lists.
 */
#include "Engine/Gradient.h"

#include "Engine/Types.h"

#include <algorithm>

namespace Engine {

template <class Key>
static void SortByTime(std::vector<Key>& keys) {
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}
/// The value between the two keys around that time.
template <class Key, class T>
static T ValueAt(const std::vector<Key>& keys, float time, T Key::* value, T withoutKeys) {
    if (keys.empty())
        return withoutKeys;
    // Takes the first key that is strictly later, so next->time is above before.time and the
    // division below can't be by zero. Before the first key and from the last one on, that key's
    // value holds. With alpha 0 at time 0 and 1 at time 2, time 0.5 gives 0.25.
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
    if (next == keys.begin())
        return keys.front().*value;
    if (next == keys.end())
        return keys.back().*value;
    const Key& before = *std::prev(next);
    return LerpUnclamped(before.*value, (*next).*value, (time - before.time) / (next->time - before.time));
}

Gradient::Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas)
    : _colors(std::move(colors)), _alphas(std::move(alphas)) {
    SortByTime(_colors);
    SortByTime(_alphas);
}
Color Gradient::Evaluate(float time) const {
    Color color = ValueAt(_colors, time, &ColorKey::color, Color());
    // Replaces whatever alpha the colour keys hold; without alpha keys the colour is opaque.
    color.a = ValueAt(_alphas, time, &AlphaKey::alpha, 1.0f);
    return color;
}

static void Describe(TypeBuilder<Gradient::ColorKey>& type) {
    type.Field<&Gradient::ColorKey::color>().Field<&Gradient::ColorKey::time>();
}
static void Describe(TypeBuilder<Gradient::AlphaKey>& type) {
    type.Field<&Gradient::AlphaKey::alpha>().Field<&Gradient::AlphaKey::time>();
}
void Describe(TypeBuilder<Gradient>& type) {
    type.Field("colors", &Gradient::_colors).Field("alphas", &Gradient::_alphas);
}
static const Described<Gradient::ColorKey> gradientColorKey;
static const Described<Gradient::AlphaKey> gradientAlphaKey;
static const Described<Gradient> gradient;

}  // namespace Engine
