#pragma once

#include "Engine/OrderedMap.h"
#include "Engine/Value.h"

namespace Engine {

/// A JSON object: members under their names, in the order in which they came.
///
/// Trees share their nodes. A node that several trees share by design is frozen: a change to it throws.
class JsonDict {
public:
    JsonDict() = default;
    explicit JsonDict(int capacity) { _members.Reserve(capacity); }
    virtual ~JsonDict() = default;

    int Count() const { return _members.Count(); }
    bool Contains(std::string_view name) const { return _members.Contains(name); }
    const Value* Find(std::string_view name) const { return _members.Find(name); }
    const Value& operator[](std::string_view name) const;  // none when there is no such member
    auto begin() const { return _members.begin(); }
    auto end() const { return _members.end(); }

    void Set(std::string name, Value value) { Changed().Set(std::move(name), std::move(value)); }
    void Add(std::string name, Value value) { Changed().Add(std::move(name), std::move(value)); }
    bool Remove(std::string_view name) { return Changed().Remove(name); }
    void Clear() { Changed().Clear(); }

    // A member of another kind counts as absent here: the answer is then the shared empty node.
    std::shared_ptr<JsonDict> GetDict(std::string_view name) const;
    std::shared_ptr<JsonList> GetList(std::string_view name) const;
    std::shared_ptr<JsonDict> GetOrCreateDict(std::string_view name);
    std::shared_ptr<JsonList> GetOrCreateList(std::string_view name);

    // Converted where that is possible, else the default.
    std::int32_t GetInt(std::string_view name, std::int32_t defaultValue = 0) const;
    std::int64_t GetInt64(std::string_view name, std::int64_t defaultValue = 0) const;
    float GetFloat(std::string_view name, float defaultValue = 0.0f) const;
    double GetDouble(std::string_view name, double defaultValue = 0.0) const;

    // Never converted. A null text is none, whatever the default.
    bool GetBool(std::string_view name, bool defaultValue = false) const;
    std::optional<std::string> GetString(std::string_view name, std::optional<std::string> defaultValue = {}) const;

    std::string Serialize() const;  // compact

    static const std::shared_ptr<JsonDict>& SharedEmpty();  // what every "{}" reads as; frozen

    /// Where it begins in the text that it was read from, in bytes: so messages can name the line.
    std::size_t Start() const { return _start; }
    void SetStart(std::size_t start) { _start = static_cast<std::uint32_t>(start); }

private:
    OrderedMap<std::string, Value>& Changed();

    OrderedMap<std::string, Value> _members;
    bool _isFrozen = false;
    std::uint32_t _start = 0;
};

/// A JSON array.
class JsonList {
public:
    JsonList() = default;
    explicit JsonList(int capacity) { _elements.reserve(capacity); }
    explicit JsonList(std::vector<Value> elements) : _elements(std::move(elements)) {}
    virtual ~JsonList() = default;

    int Count() const { return static_cast<int>(_elements.size()); }
    const Value& operator[](int index) const;  // throws std::out_of_range
    auto begin() const { return _elements.begin(); }
    auto end() const { return _elements.end(); }

    void Add(Value value) { Changed().push_back(std::move(value)); }
    void Set(int index, Value value);
    void RemoveAt(int index);
    void Clear() { Changed().clear(); }

    std::shared_ptr<JsonDict> GetDict(int index) const;
    std::shared_ptr<JsonList> GetList(int index) const;
    std::int32_t GetInt(int index, std::int32_t defaultValue = 0) const;
    std::int64_t GetInt64(int index, std::int64_t defaultValue = 0) const;
    float GetFloat(int index, float defaultValue = 0.0f) const;
    double GetDouble(int index, double defaultValue = 0.0) const;
    bool GetBool(int index, bool defaultValue = false) const;
    std::optional<std::string> GetString(int index, std::optional<std::string> defaultValue = {}) const;

    static const std::shared_ptr<JsonList>& SharedEmpty();

private:
    std::vector<Value>& Changed();

    std::vector<Value> _elements;
    bool _isFrozen = false;
};

}  // namespace Engine
