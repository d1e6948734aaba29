#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "UI/Navigation/NavigationContext.h"

#include <functional>
#include <string>
#include <vector>

namespace Engine {
class Camera;
}

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class AnimationTargets;

enum class CacheType { Uncached, Cached };

/// One self-contained piece of screen: a top bar, a page, a pop-up.
///
/// Its operations stand in the order in which they are called. A slice that is on the screen already, or comes out of
/// the cache, isn't initialized again; one that the next view shows, too, hears only `UpdateContext`. Who overrides one
/// calls the base first, which raises the event of that name.
class Slice : public Engine::Component {
public:
    Engine::Event<> OnInitialize;
    Engine::Event<> OnPrepareShow;
    Engine::Event<> OnShow;
    Engine::Event<> OnUpdateContext;
    Engine::Event<> OnViewFullyShown;
    Engine::Event<> OnUpdateSlice;
    Engine::Event<> OnPrepareHide;
    Engine::Event<> OnHide;
    Engine::Event<> OnCleanup;

    virtual std::string ToString() const;
    virtual void Initialize() { OnInitialize.Raise(); }
    virtual void PrepareShow() { OnPrepareShow.Raise(); }  // reads its state here
    virtual void Show() { OnShow.Raise(); }                // its transition is over
    virtual void UpdateContext() { OnUpdateContext.Raise(); }
    virtual void ViewFullyShown() { OnViewFullyShown.Raise(); }  // all slices of the view are there
    virtual void UpdateSlice() { OnUpdateSlice.Raise(); }        // each frame, the frontmost slice first
    virtual void PrepareHide() { OnPrepareHide.Raise(); }
    virtual void Hide() { OnHide.Raise(); }
    virtual void Cleanup() { OnCleanup.Raise(); }

    /// Slices of one name are the same slice, wherever they are looked for.
    const std::string& SliceName() const { return _sliceName; }
    CacheType Cache() const { return _cacheType; }
    int Identifier() const { return _identifier; }
    void SetIdentifier(int identifier) { _identifier = identifier; }
    int CameraCount() const { return static_cast<int>(_cameraList.size()); }
    void SetRenderingDepth(int firstCameraDepth);
    const Engine::Ref<AnimationTargets>& GetAnimationTargets() const { return _animationTargets; }

    const std::shared_ptr<Dunrail::NavigationContext>& NavigationContext() const { return _navigationContext; }
    void SetNavigationContext(std::shared_ptr<Dunrail::NavigationContext> navigationContext);
    bool IsOnTop() const;                                  // its view is the current one
    static bool IsOnTop(const Engine::SceneObject& part);  // the slice around it, if there is one
    bool CanGoBack() const;  // it is on top, and no navigation is under way that would refuse
    /// Hears a channel that all screens share, such as that of the back key, only while its view is the current one.
    [[nodiscard]] Engine::Subscription ListenOnTop(const Engine::Ref<Common::EventChannel>& channel,
                                                   std::function<void()> action);

private:
    friend void Describe(Engine::TypeBuilder<Slice>& type);

    // Set in content.
    std::string _sliceName;
    CacheType _cacheType = CacheType::Uncached;  // whether a hidden one is kept for the next time
    std::vector<Engine::Ref<Engine::Camera>> _cameraList;
    Engine::Ref<AnimationTargets> _animationTargets;

    int _identifier = 0;
    std::shared_ptr<Dunrail::NavigationContext> _navigationContext;
};

enum class SliceEventTriggerType {
    OnInitialize,
    OnPrepareShow,
    OnShown,
    OnUpdateContext,
    OnViewFullyShown,
    OnPrepareHide,
    OnHidden,
    OnCleanup,
};

/// Lets content wire calls to the life of the slice on the same object. Nothing uses it yet.
class SliceEventTrigger final : public Engine::Component {
public:
    struct Entry {
        SliceEventTriggerType EventID = SliceEventTriggerType::OnInitialize;
        Engine::Event<> Callback;
    };
    std::vector<Entry>& Triggers() { return _delegates; }
    void Execute(SliceEventTriggerType id);

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<SliceEventTrigger>& type);
    std::vector<Entry> _delegates;
};

}  // namespace QARVO::Dunrail
