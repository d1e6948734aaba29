#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "UI/Navigation/ViewConfig.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail {

class InteractionBlocker;
class SliceManager;

/// Opens views, remembers them, and goes back through them.
///
/// One navigation runs at a time: while slices still come or go, the manager isn't ready, and refuses others. Requests
/// that are queued wait for it, and start one a frame. Listeners may open and close views in the middle of a
/// navigation.
class NavigationManager final : public Engine::Component {
public:
    using View = Engine::Ref<ViewConfig>;
    using Context = std::shared_ptr<NavigationContext>;

    Engine::Event<> OnGoBack;                 // also when it is refused
    Engine::Event<View> OnNavigationStarted;  // also when it is refused; going back, with the lowest view restored
    Engine::Event<ViewOcclusion> OnOcclusionUpdate;
    Engine::Event<View> OnNavigationDone;  // forwards, once for each slice

    bool CanNavigate() const { return _isReadyForNavigation; }  // no slice is on its way
    bool IsReadyForNavigation() const;                          // and nobody has asked for one in this frame
    bool HasCurrentView() const { return !_historyStack.empty(); }
    View CurrentView() const;            // with a warning when there is none
    Context CurrentViewContext() const;  // none when there is none
    bool HasNavigationQueued() const { return !_navigationQueue.empty(); }
    bool Knows(const Context& context) const;              // it waits in the queue, or is shown, or lies below
    std::vector<View> GetLastVisitedScreens(int n) const;  // the newest first; 0 for all

    void QueueNavigation(const View& view, bool ignoreFrameCheck);
    void QueueNavigation(Context context, bool ignoreFrameCheck);
    void NavigateTo(const View& view);  // at once, or never
    void NavigateTo(Context context) { StartNavigation(std::move(context)); }
    void NavigateWhenReady(const View& view);  // at once, or as soon as the present navigation is over
    void NavigateWhenReady(Context context);
    void QueueAndGoBack(const View& view);
    void QueueAndGoBack(Context context);
    void GoBack();

    void ClearNavigationHistory();  // but for the current view
    void ClearQueuedNavigations() { _navigationQueue.clear(); }
    void ClearSliceCache();
    void ClearAll();

    Dunrail::SliceManager& SliceManager() const;
    void SetUp(Engine::Ref<Dunrail::SliceManager> sliceManager, Engine::Ref<InteractionBlocker> interactionBlocker);

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<NavigationManager>& type);

    struct HistoryInfo {
        View view;
        Dunrail::NavigationManager::Context context;
    };
    /// A slice that waits for the offset of its transition.
    struct OffsetSliceTransitionData {
        SliceConfig slice;
        Engine::Ref<TransitionConfig> transitionConfig;
        View view;
        Dunrail::NavigationManager::Context context;  // none for those that leave
        float timeWaited = 0.0f;
    };
    struct SliceGoBackInfo {
        SliceConfig slice;
        Dunrail::NavigationManager::Context context;
    };
    using RestoreList = std::vector<SliceGoBackInfo>;

    void StartNavigation(Context context);
    void NavigateToShowSlice(const SliceConfig& slice, const Engine::Ref<TransitionConfig>& config, const View& view,
                             Context context);
    void HandleFinishNavigateTo(const View& openedView);

    RestoreList SlicesFrom(std::size_t base) const;
    void Restore(const RestoreList& list);
    void HideSlicesOf(const View& poppedView, const RestoreList& restored);
    void GoBackHideSlice(const SliceConfig& slice, const Engine::Ref<TransitionConfig>& config);
    void HandleFinishGoBack();

    void Block(const ViewConfig& view);
    void FinishNavigation();  // tells the slices of the current view, and lets the player touch it
    void SendActiveSlicesInViewToFront(const View& view, const RestoreList& exceptions);
    template <class F>
    static void StartDue(std::vector<OffsetSliceTransitionData>& list, F start);

    // Set in content.
    Engine::Ref<Dunrail::SliceManager> _sliceManager;
    Engine::Ref<InteractionBlocker> _interactionBlocker;

    std::vector<HistoryInfo> _historyStack;  // the last one is shown
    std::vector<Context> _navigationQueue;
    std::vector<Engine::Ref<Slice>> _slicesRegisteredForHiding;  // of earlier views, unless this one shows them, too
    std::vector<OffsetSliceTransitionData> _showSliceDelayedList;
    std::vector<OffsetSliceTransitionData> _hideSliceDelayedList;
    int _expectedSliceAnimationCount = 0;
    int _lastNavigationFrame = -1;
    bool _isReadyForNavigation = true;
    bool _didBlockInteractionInLatestNavigation = false;
};

/// Opens a view, or goes back, when a button is tapped.
class Navigation final : public Engine::Component {
public:
    void ExecuteNavigation();

private:
    friend void Describe(Engine::TypeBuilder<Navigation>& type);
    Engine::Ref<ViewConfig> _navigationTarget;
    bool _goBack = false;
};

}  // namespace QARVO::Dunrail
