/*
 * Stores entries in a vector in the order they came, and finds them by a plain search while there
 * are at most eight. Beyond that, a hash table with linear probing maps each key to its place in
 * the vector. Lookups go through PlaceOf and new entries through Append, which keeps the two in
 * step. Removal shifts places and so rebuilds the table.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

/// A map that remembers in which order its keys came; written files keep that order.
///
/// An equal key replaces the value and keeps its place. References to values last until the next change.
template <class K, class V>
class OrderedMap {
public:
    using Key = K;
    using Entry = std::pair<K, V>;

    int Count() const { return static_cast<int>(_entries.size()); }
    bool IsEmpty() const { return _entries.empty(); }

    template <class Q>
    const V* Find(const Q& key) const {
        const std::uint32_t place = PlaceOf(key);
        return place == None ? nullptr : &_entries[place].second;
    }
    template <class Q>
    V* Find(const Q& key) {
        return const_cast<V*>(std::as_const(*this).Find(key));
    }
    template <class Q>
    bool Contains(const Q& key) const {
        return PlaceOf(key) != None;
    }

    // A missing key is added with a value-initialized V, so even reading through this can change
    // the map.
    V& operator[](const K& key) {
        if (V* known = Find(key))
            return *known;
        return Append(key, V());
    }
    V& Set(K key, V value) {
        if (V* known = Find(key))
            return *known = std::move(value);
        return Append(std::move(key), std::move(value));
    }
    V& Add(K key, V value) {
        if (Contains(key))
            throw std::invalid_argument("the map has this key already");
        return Append(std::move(key), std::move(value));
    }
    template <class Q>
    bool Remove(const Q& key) {
        const std::uint32_t place = PlaceOf(key);
        if (place == None)
            return false;
        // Later entries move down by one, which makes their places in the index wrong. The rebuild
        // makes each removal cost time in proportion to the whole map.
        _entries.erase(_entries.begin() + place);
        BuildIndex();
        return true;
    }
    void Clear() {
        _entries.clear();
        // Must go along with the entries, else PlaceOf would follow places that no longer exist.
        _index.clear();
    }
    void Reserve(int count) { _entries.reserve(count); }

    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }
    auto begin() { return _entries.begin(); }  // to change values, never keys
    auto end() { return _entries.end(); }

    // Order counts: the same pairs added in another order are not equal.
    friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._entries == b._entries; }

private:
    // Marks both a missing key and a free slot of the index.
    static constexpr std::uint32_t None = ~0u;
    static constexpr std::size_t ShortEnoughToSearch = 8;

    template <class Q>
    static std::size_t HashOf(const Q& key) {
        // Whatever converts to a string_view hashes as one, so a literal finds a std::string key
        // without a temporary string.
        if constexpr (std::is_convertible_v<const Q&, std::string_view>)
            return std::hash<std::string_view>()(key);
        else
            return std::hash<Q>()(key) * 0x9E3779B97F4A7C15u >> 16;  // hashes of numbers are often the numbers
    }

    template <class Q>
    std::uint32_t PlaceOf(const Q& key) const {
        if (_index.empty()) {
            for (std::uint32_t i = 0; i < _entries.size(); ++i)
                if (_entries[i].first == key)
                    return i;
            return None;
        }
        const std::size_t mask = _index.size() - 1;
        // Stops at a free slot, which exists because Append keeps the index at most half full. The
        // mask works as its size is a power of two.
        for (std::size_t i = HashOf(key) & mask; _index[i] != None; i = (i + 1) & mask)
            if (_entries[_index[i]].first == key)
                return _index[i];
        return None;
    }
    // The caller must have made sure that the key is absent; nothing here checks.
    V& Append(K key, V value) {
        _entries.emplace_back(std::move(key), std::move(value));
        if (_entries.size() > ShortEnoughToSearch) {
            // The ninth entry finds an empty index and builds one of 64 slots. That lasts up to 32
            // entries; the 33rd makes 66 > 64 and brings 256.
            if (_entries.size() * 2 > _index.size())
                BuildIndex();
            else
                Enter(static_cast<std::uint32_t>(_entries.size() - 1));
        }
        return _entries.back().second;
    }
    void BuildIndex() {
        _index.clear();
        // The empty index tells PlaceOf to search the entries directly.
        if (_entries.size() <= ShortEnoughToSearch)
            return;
        std::size_t size = 32;
        while (size < _entries.size() * 4)
            size *= 2;
        _index.assign(size, None);
        for (std::uint32_t i = 0; i < _entries.size(); ++i)
            Enter(i);
    }
    // Needs a free slot and an entry already in the vector, since it hashes the key stored there.
    void Enter(std::uint32_t place) {
        const std::size_t mask = _index.size() - 1;
        std::size_t i = HashOf(_entries[place].first) & mask;
        while (_index[i] != None)
            i = (i + 1) & mask;
        _index[i] = place;
    }

    std::vector<Entry> _entries;
    std::vector<std::uint32_t> _index;  // places by hash; empty while the map is short
};

}  // namespace Engine
