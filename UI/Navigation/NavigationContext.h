#pragma once

#include "Engine/Platform/Exception.h"
#include "Engine/Ref.h"
#include "UI/Navigation/StateInfo.h"

#include <memory>
#include <string>
#include <type_traits>
#include <typeindex>
#include <unordered_map>

namespace QARVO::Dunrail {

class ViewConfig;

/// A request for a view, with one state of each kind that its screens may read.
///
/// Its opener, the history and the slices share it: it lives as long as one of them.
class NavigationContext {
public:
    explicit NavigationContext(Engine::Ref<ViewConfig> view, bool applyDefaults = false);

    const Engine::Ref<ViewConfig>& GetViewConfig() const { return _viewConfig; }
    const std::string& ViewName() const;

    /// Under the kind that the state itself has.
    void Set(const std::shared_ptr<StateInfo>& state) {
        if (const StateInfo* const value = state.get())
            _storage[typeid(*value)] = state;
    }
    /// Under the kind that the caller names, which he always does: `Set<T>(state)`.
    template <class T>
    void Set(std::type_identity_t<std::shared_ptr<T>> state) {
        _storage[typeid(T)] = std::move(state);
    }
    /// For states that an opener always brings.
    template <class T>
    std::shared_ptr<T> Get() const {
        if (auto state = TryGet<T>())
            return state;
        throw Engine::MissingKeyException(typeid(T).name());
    }
    template <class T>
    std::shared_ptr<T> TryGet() const {  // of exactly this kind, or none
        const auto found = _storage.find(typeid(T));
        return found == _storage.end() ? nullptr : std::static_pointer_cast<T>(found->second);
    }

private:
    Engine::Ref<ViewConfig> _viewConfig;
    std::unordered_map<std::type_index, std::shared_ptr<StateInfo>> _storage;
};

}  // namespace QARVO::Dunrail
