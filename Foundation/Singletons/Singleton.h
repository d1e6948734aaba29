#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <type_traits>

namespace QARVO::Components::Singletons {

/// A plain object of which there is one, made when any thread first asks for it. It lives as long as the
/// game.
///
/// T's only constructor is private and takes nothing; T befriends this class.
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;
    virtual ~Singleton() = default;

    static T& Instance() {
        static_assert(!std::is_constructible_v<T>, "a singleton's constructor is private");
        if (T* const ready = _ready.load(std::memory_order_acquire))
            return *ready;
        const std::scoped_lock lock(_lock);  // `Initialize` may ask again; other threads wait for its end
        if (!_instance) {
            _instance.reset(new T);
            try {
                static_cast<Singleton&>(*_instance).Initialize();
            } catch (...) {
                _instance.reset();  // else the next who asks would get it half made
                throw;
            }
            _ready.store(_instance.get(), std::memory_order_release);
        }
        return *_instance;
    }
    static T& GetInstance() { return Instance(); }

protected:
    Singleton() = default;
    virtual void Initialize() {}  // once, when `Instance` can be asked already

private:
    static inline std::recursive_mutex _lock;
    static inline std::unique_ptr<T> _instance;
    static inline std::atomic<T*> _ready = nullptr;
};

}  // namespace QARVO::Components::Singletons
