#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace QARVO::Components::Json {

/// Cuts a text into chunks of ten characters, each folded into one number.
class StringCacheStringTokenBuilder {
public:
    explicit StringCacheStringTokenBuilder(std::string_view data) : _data(data) {}
    std::int64_t GetKey();  // of the next chunk; 0 when none is left
    bool IsDone() const { return _position == _data.size(); }

private:
    std::string_view _data;
    std::size_t _position = 0;
};

/// Folds characters that arrive one by one into the same numbers.
class StringCacheCharTokenBuilder {
public:
    bool AddKey(char16_t ch);  // true when a chunk is complete
    std::int64_t GetKey();     // and begins the next one
    bool HasKey() const { return _position > 0; }

private:
    std::int64_t _key = 0;
    int _position = 0;
};

/// Names that stored data repeat, found chunk by chunk.
///
/// Two names may share a key, since letters are folded: whoever looks one up must compare the result.
class StringCache {
public:
    void Add(std::string data);
    const std::string* GetValue(std::string_view data) const;

    StringCache* Get(std::int64_t key) const;
    StringCache& GetOrCreate(std::int64_t key);
    std::optional<std::string> Value;

private:
    std::unordered_map<std::int64_t, std::unique_ptr<StringCache>> _subNodes;
};

}  // namespace QARVO::Components::Json
