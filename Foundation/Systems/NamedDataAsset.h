#pragma once

#include "Engine/DataObject.h"

#include <string>

namespace QARVO::Common {

/// A data object that serves as a key: two with one name are equal, also as references.
class NamedDataAsset : public Engine::DataObject {
public:
    const std::string& CachedName() const {  // a later rename is not seen
        if (_cacheName.empty())
            _cacheName = Name();
        return _cacheName;
    }

private:
    mutable std::string _cacheName;
};
class KeyDataAsset : public NamedDataAsset {};

/// For lists and maps of references to named data objects: none equals none.
template <class T>
bool AreSame(const Engine::Ref<T>& a, const Engine::Ref<T>& b) {
    return a && b ? a->CachedName() == b->CachedName() : !a && !b;
}
struct ByName {
    using is_transparent = void;
    template <class T>
    std::size_t operator()(const Engine::Ref<T>& key) const {
        return key ? std::hash<std::string>()(key->CachedName()) : 0;
    }
    template <class T, class U>
    bool operator()(const Engine::Ref<T>& a, const Engine::Ref<U>& b) const {
        return a && b ? a->CachedName() == b->CachedName() : !a && !b;
    }
};

}  // namespace QARVO::Common
