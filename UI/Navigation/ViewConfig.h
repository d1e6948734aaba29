#pragma once

#include "Engine/DataObject.h"

#include <memory>
#include <typeindex>
#include <unordered_map>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

/// How much of the screen a view covers. The run's camera rests while one covers it all.
enum class ViewOcclusion { None, Popup, FullScreen };

/// What an opener tells the screen that he opens. Each kind has its own fields.
struct StateInfo {
    virtual ~StateInfo() = default;
};

/// One screen. Stand-in: it has no contents yet.
class ViewConfig final : public Engine::DataObject {
public:
    void NavigateToHere();
    ViewOcclusion Occlusion() const { return _occlusion; }

private:
    friend void Describe(Engine::TypeBuilder<ViewConfig>& type);

    ViewOcclusion _occlusion = ViewOcclusion::None;
};

/// A request for a view, with one state of each kind that its screens may read.
class NavigationContext {
public:
    NavigationContext(Engine::Ref<Dunrail::ViewConfig> view, bool /*applyDefaults*/)
        : _view(std::move(view)) {}

    const Engine::Ref<Dunrail::ViewConfig>& GetViewConfig() const { return _view; }

    template <class T>
    void Set(std::shared_ptr<T> state) {
        _states[typeid(T)] = std::move(state);
    }
    template <class T>
    std::shared_ptr<T> TryGet() const {  // of exactly this kind, or none
        const auto found = _states.find(typeid(T));
        return found == _states.end() ? nullptr : std::static_pointer_cast<T>(found->second);
    }

private:
    Engine::Ref<Dunrail::ViewConfig> _view;
    std::unordered_map<std::type_index, std::shared_ptr<StateInfo>> _states;
};

}  // namespace QARVO::Dunrail
