/*
 * Offers a read-only view of an ordered map, and an ordered map that can turn itself into two
 * parallel lists and back. The view shares ownership of its map and forwards reads to it, while
 * its changing methods throw. The serializable map needs OnBeforeSerialize to fill the lists
 * before they are stored, and OnAfterDeserialize to rebuild the entries after they are read.
 */
#pragma once

#include "Engine/OrderedMap.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Format.h"

#include <memory>
#include <vector>

namespace QARVO::Components::Utilities {

/// Shows a dictionary, also its later changes, and refuses to change it. Nothing uses it yet.
template <class TKey, class TValue>
class ReadOnlyDictionary {
public:
    using Dictionary = Engine::OrderedMap<TKey, TValue>;
    using Entry = typename Dictionary::Entry;

    // The dictionary must not be null, since the reads go straight through the pointer.
    explicit ReadOnlyDictionary(std::shared_ptr<const Dictionary> dictionary) : _dictionary(std::move(dictionary)) {}

    int Count() const { return _dictionary->Count(); }
    bool IsReadOnly() const { return true; }
    bool ContainsKey(const TKey& key) const { return _dictionary->Contains(key); }
    // Both key and value must match; a known key with another value gives false.
    bool Contains(const Entry& pair) const {
        const TValue* value = TryGetValue(pair.first);
        return value && *value == pair.second;
    }
    // Gives null for a missing key, which the index operator below turns into an exception.
    const TValue* TryGetValue(const TKey& key) const { return _dictionary->Find(key); }
    const TValue& operator[](const TKey& key) const {
        if (const TValue* value = TryGetValue(key))
            return *value;
        throw Engine::MissingKeyException("The dictionary has no such key.");
    }
    // Returns copies in the dictionary's order; unlike the view itself, they don't follow later
    // changes.
    std::vector<TKey> Keys() const {
        std::vector<TKey> keys;
        for (const Entry& each : *this)
            keys.push_back(each.first);
        return keys;
    }
    std::vector<TValue> Values() const {
        std::vector<TValue> values;
        for (const Entry& each : *this)
            values.push_back(each.second);
        return values;
    }
    void CopyTo(std::vector<Entry>& pairs, int index) const {
        // The list must already have room, as elements are overwritten and not inserted. With 5
        // places and 2 entries, index 3 fits (5 - 3 = 2) and index 4 throws.
        if (index < 0 || static_cast<int>(pairs.size()) - index < Count())
            throw Engine::ArgumentException("The pairs don't fit into the list.", "index");
        std::copy(begin(), end(), pairs.begin() + index);
    }
    auto begin() const { return _dictionary->begin(); }
    auto end() const { return _dictionary->end(); }

    [[noreturn]] void Add(const TKey&, const TValue&) { Refuse(); }
    [[noreturn]] void Add(const Entry&) { Refuse(); }
    [[noreturn]] void Set(const TKey&, const TValue&) { Refuse(); }
    [[noreturn]] void Remove(const TKey&) { Refuse(); }
    [[noreturn]] void Remove(const Entry&) { Refuse(); }
    [[noreturn]] void Clear() { Refuse(); }

private:
    [[noreturn]] static void Refuse() { throw Engine::NotSupportedException("This dictionary is read-only"); }

    std::shared_ptr<const Dictionary> _dictionary;
};

/// A dictionary that is stored as two lists. Nothing uses it yet.
template <class TKey, class TValue>
class SerializableDictionary : public Engine::OrderedMap<TKey, TValue> {
public:
    std::string ErrorMsgFormat =
        "There are {0} keys and {1} values after deserialization. Make sure"
        "that both key and value types are serializable.";

    // Clearing first keeps repeated calls from piling up entries. One pass fills both lists, so
    // equal positions belong together.
    void OnBeforeSerialize() {
        _keys.clear();
        _values.clear();
        for (const auto& [key, value] : *this) {
            _keys.push_back(key);
            _values.push_back(value);
        }
    }
    void OnAfterDeserialize() {
        // The old entries go before the checks, so unequal lists leave the dictionary empty. A
        // duplicate key leaves the entries added before it.
        this->Clear();
        if (_keys.size() != _values.size())
            throw Engine::Exception(Engine::Format(ErrorMsgFormat, _keys.size(), _values.size()));
        for (std::size_t i = 0; i < _keys.size(); ++i) {
            if (this->Contains(_keys[i]))
                throw Engine::DuplicateKeyException("The dictionary has this key already.");
            this->Add(_keys[i], _values[i]);
        }
    }

protected:
    // The value at a position belongs to the key at the same position.
    std::vector<TKey> _keys;
    std::vector<TValue> _values;
};

}  // namespace QARVO::Components::Utilities
