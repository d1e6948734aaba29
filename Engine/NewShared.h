#pragma once

#include <memory>
#include <utility>

namespace Engine {

/// A new T for those who needn't know its type any more.
///
/// Unlike std::make_shared it costs the compiler next to nothing for each T, and there are thousands.
template <class T, class... A>
std::shared_ptr<void> NewShared(A&&... arguments) {
    T* const made = new T(std::forward<A>(arguments)...);
    if constexpr (requires { made->weak_from_this(); }) {
        return std::shared_ptr<T>(made);  // else it could give nobody a reference to itself
    } else {
        void (*const end)(void*) = [](void* object) { delete static_cast<T*>(object); };
        return {static_cast<void*>(made), end};
    }
}

}  // namespace Engine
