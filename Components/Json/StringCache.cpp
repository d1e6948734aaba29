/*
 * Stores texts in a tree whose edges are numbers made from ten characters each. Add and GetValue
 * cut the text with the same builder and so walk the same path; the node at its end holds the
 * text.
 */
#include "Components/Json/StringCache.h"

#include <utility>

namespace QARVO::Components::Json {
namespace {

constexpr int ChunkLength = 10;

// Six bits per character, so ten take 60 and fit the signed 64. Characters 64 apart coincide: '1'
// (49) and 'q' (113) both give 49.
std::int64_t Folded(std::int64_t key, char16_t ch) { return key * 64 + ch % 64; }

}  // namespace

std::int64_t StringCacheStringTokenBuilder::GetKey() {
    std::int64_t key = 0;
    for (int i = 0; i < ChunkLength && !IsDone(); ++i)
        key = Folded(key, static_cast<unsigned char>(_data[_position++]));
    return key;
}

bool StringCacheCharTokenBuilder::AddKey(char16_t ch) {
    if (ch < u'A' || ch > 127) {
        GetKey();
        return true;
    }
    _key = Folded(_key, ch);
    // Take the key with GetKey before adding more, as that also resets the count.
    return ++_position == ChunkLength;
}
std::int64_t StringCacheCharTokenBuilder::GetKey() {
    _position = 0;
    return std::exchange(_key, 0);
}

void StringCache::Add(std::string data) {
    StringCache* node = this;
    for (StringCacheStringTokenBuilder chunks(data); !chunks.IsDone();)
        node = &node->GetOrCreate(chunks.GetKey());
    // Moved only after the loop, because `chunks` is a view into `data`.
    node->Value = std::move(data);
}
const std::string* StringCache::GetValue(std::string_view data) const {
    const StringCache* node = this;
    for (StringCacheStringTokenBuilder chunks(data); node && !chunks.IsDone();)
        node = node->Get(chunks.GetKey());
    // A node that is merely a prefix of longer texts has no value and gives null.
    return node && node->Value ? &*node->Value : nullptr;
}
StringCache* StringCache::Get(std::int64_t key) const {
    const auto found = _subNodes.find(key);
    return found == _subNodes.end() ? nullptr : found->second.get();
}
StringCache& StringCache::GetOrCreate(std::int64_t key) {
    auto& node = _subNodes[key];
    if (!node)
        node = std::make_unique<StringCache>();
    return *node;
}

}  // namespace QARVO::Components::Json
