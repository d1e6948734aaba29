#pragma once

#include "Engine/DataObject.h"
#include "UI/Navigation/NavigationContext.h"

#include <string>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

class Slice;
class TransitionConfig;

/// How much of the screen a view covers. The run's camera rests while one covers it all.
enum class ViewOcclusion { None, Popup, FullScreen };

/// Makes a state with which a view starts when its opener says nothing else.
class DefaultNavigationContextBase : public Engine::DataObject {
public:
    virtual std::shared_ptr<StateInfo> GetStateInfo() = 0;
};

/// A slice in a view, and how it comes and goes there.
class SliceConfig {
public:
    const Engine::Ref<Dunrail::Slice>& Slice() const;  // the template
    void SetSlice(Engine::Ref<Dunrail::Slice> slice) { _slice = std::move(slice); }
    const std::string& SliceName() const;

    bool OverridesShowTransition() const { return _overrideViewShowTransition; }
    bool OverridesHideTransition() const { return _overrideViewHideTransition; }
    const Engine::Ref<TransitionConfig>& ShowTransitionConfig() const { return _showTransitionConfig; }
    const Engine::Ref<TransitionConfig>& HideTransitionConfig() const { return _hideTransitionConfig; }

private:
    friend void Describe(Engine::TypeBuilder<SliceConfig>& type);

    Engine::Ref<Dunrail::Slice> _slice;
    bool _overrideViewShowTransition = false;
    bool _overrideViewHideTransition = false;
    Engine::Ref<TransitionConfig> _showTransitionConfig;  // asked only when it overrides the view's
    Engine::Ref<TransitionConfig> _hideTransitionConfig;
};

/// One screen: its slices, back to front, and how they come and go.
class ViewConfig final : public Engine::DataObject {
public:
    ViewOcclusion Occlusion() const { return _occlusion; }
    bool HidePrevious() const { return _hidePrevious; }
    bool BlockInteractionDuringTransition() const { return _blockInteractionDuringTransition; }
    const Engine::Ref<TransitionConfig>& ShowTransitionConfig() const { return _showTransitionConfig; }
    const Engine::Ref<TransitionConfig>& HideTransitionConfig() const { return _hideTransitionConfig; }
    const std::vector<SliceConfig>& SliceConfigList() const { return _sliceConfigList; }
    const std::vector<Engine::Ref<DefaultNavigationContextBase>>& DefaultContexts() const { return _defaultContexts; }

    /// Opens the view as soon as one can. Of two requests in one frame the second is dropped, unless it is made anyway.
    void NavigateToHere() { NavigateToHere(false); }
    void Open() { NavigateToHere(true); }  // as a button does: on the view's own tab
    void NavigateToHere(bool applyDefaults, bool skipFrameCheck = false);
    template <class T>
    void NavigateToHere(std::shared_ptr<T> data, bool applyDefaults = false) {  // true: with them, without the data
        Queue(applyDefaults ? Request(true) : With(std::move(data), false), false);
    }
    void NavigateToHereAnyway() { NavigateToHere(false, true); }
    template <class T>
    void NavigateToHereAnyway(std::shared_ptr<T> data) {
        Queue(With(std::move(data), false), true);
    }
    template <class T>
    void Open(std::shared_ptr<T> data) {
        Queue(With(std::move(data), true), false);
    }

private:
    friend void Describe(Engine::TypeBuilder<ViewConfig>& type);
    std::shared_ptr<NavigationContext> Request(bool applyDefaults) {
        return std::make_shared<NavigationContext>(Engine::Ref(this), applyDefaults);
    }
    template <class T>
    std::shared_ptr<NavigationContext> With(std::shared_ptr<T> data, bool applyDefaults) {
        auto context = Request(applyDefaults);
        if (data)
            context->template Set<T>(std::move(data));
        return context;
    }
    static void Queue(std::shared_ptr<NavigationContext> context, bool ignoreFrameCheck);

    // Set in content.
    ViewOcclusion _occlusion = ViewOcclusion::None;
    bool _hidePrevious = true;  // earlier views disappear when this one is fully shown
    bool _blockInteractionDuringTransition = true;
    Engine::Ref<TransitionConfig> _showTransitionConfig;
    Engine::Ref<TransitionConfig> _hideTransitionConfig;
    std::vector<SliceConfig> _sliceConfigList;  // the last one lies on top
    std::vector<Engine::Ref<DefaultNavigationContextBase>> _defaultContexts;
};

}  // namespace QARVO::Dunrail
