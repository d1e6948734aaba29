#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>

/// One shared object of each class, as long as the process lasts. Nothing uses it yet.
class Session {
public:
    struct ISessionData {
        virtual ~ISessionData() = default;
    };

    template <std::derived_from<ISessionData> T>
    static T& GetSessionData() {
        auto& item = _sessionItems[typeid(T)];
        if (!item)
            item = std::make_unique<T>();
        return static_cast<T&>(*item);
    }

private:
    static inline std::unordered_map<std::type_index, std::unique_ptr<ISessionData>> _sessionItems;
};

namespace QARVO::Common {

/// Holds one value of each class that derives from T. A value may be none and still be there.
template <class T>
class Context {
public:
    template <std::derived_from<T> U>
    void Set(std::shared_ptr<U> value) {
        _storage[typeid(U)] = std::move(value);
    }
    template <std::derived_from<T> U>
    bool TryGet(std::shared_ptr<U>& data) const {
        const auto found = _storage.find(typeid(U));
        data = found == _storage.end() ? nullptr : std::dynamic_pointer_cast<U>(found->second);
        return found != _storage.end();
    }
    template <std::derived_from<T> U>
    std::shared_ptr<U> Get() const {
        std::shared_ptr<U> data;
        TryGet(data);
        return data;
    }
    template <std::derived_from<T> U, class F>
    std::shared_ptr<U> GetOrCreate(F create) {
        if (!_storage.contains(typeid(U)))
            Set<U>(create());
        return Get<U>();
    }
    /// Remembers that there was none, so that nobody makes one later.
    template <std::derived_from<T> U>
    std::shared_ptr<U> GetOrDefault() {
        return GetOrCreate<U>([] { return nullptr; });
    }
    void Clear() { _storage.clear(); }

private:
    std::unordered_map<std::type_index, std::shared_ptr<T>> _storage;
};

}  // namespace QARVO::Common
