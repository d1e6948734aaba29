/*
 * Keeps a stack of opened views and turns requests into slices that the slice manager shows and
 * hides. Going forwards, StartNavigation marks the manager busy, pushes the view and shows its
 * slices, at once or through the delayed list that OnUpdate works off. Going back, GoBack pops the
 * view, restores what lies below and then hides the popped slices. Both ways set
 * _expectedSliceAnimationCount before a slice can report, and finished slices count it down; at
 * zero FinishNavigation frees the manager for the next request.
 */
#include "UI/Navigation/NavigationManager.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "UI/Controls/ButtonFocus.h"
#include "UI/Controls/Glance.h"
#include "UI/Log.h"
#include "UI/Navigation/InteractionBlocker.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/TransitionConfigs.h"
#include "UI/Navigation/UIManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

static int ThisFrame() { return static_cast<int>(Engine::Time::Frame()); }

// The blocker may be none, as its users test it; the slice manager is used unchecked and must be
// there before the first navigation.
void NavigationManager::SetUp(Engine::Ref<Dunrail::SliceManager> sliceManager,
                              Engine::Ref<InteractionBlocker> interactionBlocker) {
    _sliceManager = std::move(sliceManager);
    _interactionBlocker = std::move(interactionBlocker);
}

Dunrail::SliceManager& NavigationManager::SliceManager() const { return *_sliceManager; }
// QueueNavigation and StartNavigation both stamp the frame, so a request that QueueNavigation
// takes in frame 10 starts in frame 11 at the earliest.
bool NavigationManager::IsReadyForNavigation() const {
    return _isReadyForNavigation && _lastNavigationFrame != ThisFrame();
}
NavigationManager::View NavigationManager::CurrentView() const {
    if (!_historyStack.empty())
        return _historyStack.back().view;
    UiLog().Warning(
        "CurrentView was requested at a time where no views are available in history. Will return null. You may want "
        "to check if a current view is available before trying to fetch it.");
    return {};
}
NavigationManager::Context NavigationManager::CurrentViewContext() const {
    return _historyStack.empty() ? nullptr : _historyStack.back().context;
}
bool NavigationManager::Knows(const Context& context) const {
    return std::ranges::find(_navigationQueue, context) != _navigationQueue.end() ||
           std::ranges::find(_historyStack, context, &HistoryInfo::context) != _historyStack.end();
}
std::vector<NavigationManager::View> NavigationManager::GetLastVisitedScreens(int n) const {
    // With A, B and C in the history, 2 gives C and B; zero or less gives all three.
    const std::size_t most = n > 0 ? n : _historyStack.size();
    std::vector<View> views;
    for (std::size_t i = _historyStack.size(); i-- > 0 && views.size() < most;)
        views.push_back(_historyStack[i].view);
    return views;
}

// Requests

void NavigationManager::QueueNavigation(const View& view, bool ignoreFrameCheck) {
    QueueNavigation(std::make_shared<NavigationContext>(view), ignoreFrameCheck);
}
void NavigationManager::QueueNavigation(Context context, bool ignoreFrameCheck) {
    // A refused request is dropped, not kept for the next frame.
    if (!ignoreFrameCheck && _lastNavigationFrame == ThisFrame())
        return UiLog().WarningFormat(
            "NavigationManager will not navigate to {0} because a navigation already happened in this frame.",
            context->ViewName());
    _lastNavigationFrame = ThisFrame();
    _navigationQueue.push_back(std::move(context));
    Glance::AtView().Begin();  // until it comes: a second tap would buy the same again
}
void NavigationManager::NavigateTo(const View& view) { StartNavigation(std::make_shared<NavigationContext>(view)); }
void NavigationManager::NavigateWhenReady(const View& view) {
    NavigateWhenReady(std::make_shared<NavigationContext>(view));
}
void NavigationManager::NavigateWhenReady(Context context) {
    if (!context->GetViewConfig())
        return;  // nobody has made that screen yet
    // Behind others that wait, it joins the queue too, so requests keep their order. Passing true
    // keeps it from being dropped when the frame already had a navigation.
    if (_isReadyForNavigation && _navigationQueue.empty())
        StartNavigation(std::move(context));
    else
        QueueNavigation(std::move(context), true);
}
void NavigationManager::QueueAndGoBack(const View& view) { QueueAndGoBack(std::make_shared<NavigationContext>(view)); }
void NavigationManager::QueueAndGoBack(Context context) {
    // With A and B open, going to A only swaps the context that GoBack will restore; going to C
    // puts C in the queue, and it opens once B is gone, leaving A and C.
    if (_historyStack.size() > 1 && (_historyStack.end() - 2)->view == context->GetViewConfig())
        (_historyStack.end() - 2)->context = std::move(context);  // a view that is open doesn't open again
    else
        _navigationQueue.push_back(std::move(context));
    GoBack();
}
void NavigationManager::ClearNavigationHistory() {
    if (_historyStack.size() > 1)
        _historyStack.erase(_historyStack.begin(), _historyStack.end() - 1);
}
void NavigationManager::ClearSliceCache() { _sliceManager->ClearSliceCache(); }
// Slices still waiting in the delayed lists stay there, so a navigation under way can finish.
void NavigationManager::ClearAll() {
    ClearNavigationHistory();
    ClearQueuedNavigations();
    ClearSliceCache();
}

template <class F>
void NavigationManager::StartDue(std::vector<OffsetSliceTransitionData>& list, F start) {
    // Runs backwards because entries are erased on the way and start may change the list. Slices
    // due in the same update therefore start last to first.
    for (std::size_t i = list.size(); i-- > 0;) {
        if (i >= list.size())  // a start may end others
            continue;
        // Time is added after the test: with an offset of 0.25 and updates 0.1 apart, the slice
        // starts on the fourth update.
        if (list[i].timeWaited < list[i].transitionConfig->Offset()) {
            list[i].timeWaited += Engine::Time::Delta();
            continue;
        }
        // Copied and erased before the call, since start may add to or shorten the list that holds
        // it.
        const OffsetSliceTransitionData due = list[i];
        list.erase(list.begin() + i);
        start(due);
    }
}
void NavigationManager::OnUpdate() {
    if (!_navigationQueue.empty() && IsReadyForNavigation()) {
        const Context next = _navigationQueue.front();
        _navigationQueue.erase(_navigationQueue.begin());
        StartNavigation(next);
    }
    StartDue(_showSliceDelayedList, [this](const OffsetSliceTransitionData& due) {
        NavigateToShowSlice(due.slice, due.transitionConfig, due.view, due.context);
        // Puts the view's active slices back in the order of its list, whatever order their
        // offsets brought them in.
        SendActiveSlicesInViewToFront(due.view, {});
    });
    StartDue(_hideSliceDelayedList,
             [this](const OffsetSliceTransitionData& due) { GoBackHideSlice(due.slice, due.transitionConfig); });
}

void NavigationManager::Block(const ViewConfig& view) {
    if (!view.BlockInteractionDuringTransition() || !_interactionBlocker)
        return;
    _interactionBlocker->SetActiveState(true);
    // Lets FinishNavigation switch off only what a navigation switched on.
    _didBlockInteractionInLatestNavigation = true;
}
void NavigationManager::FinishNavigation() {
    // A copy, as listeners may change the history during the loop. The manager is still busy while
    // the slices are told, so a NavigateTo from there is refused, and NavigateWhenReady waits in
    // the queue.
    const HistoryInfo last = _historyStack.back();
    for (const SliceConfig& each : last.view->SliceConfigList())
        _sliceManager->ViewFullyShown(each.SliceName(), last.context);
    if (std::exchange(_didBlockInteractionInLatestNavigation, false) && _interactionBlocker)
        _interactionBlocker->SetActiveState(false);
    _isReadyForNavigation = true;
    ButtonFocus::LetGo();  // Enter belongs to this view
}

// Forwards

void NavigationManager::StartNavigation(Context context) {
    const View view = context ? context->GetViewConfig() : View();
    if (!view)
        return;
    OnNavigationStarted.Raise(view);
    if (!_isReadyForNavigation)
        return UiLog().Warning("NavigationManager is not ready for navigation, a navigation is currently in progress.");
    if (!_historyStack.empty() && _historyStack.back().view == view)
        return UiLog().WarningFormat("Not opening {0} because it's already open and current.", view->Name());
    // Only finished slices end a navigation, so a view without any would leave the manager busy
    // for good.
    if (view->SliceConfigList().empty())
        return UiLog().WarningFormat(
            "NavigationManager will not navigate to {0} because the view has no associated slices.", view->Name());

    // All of this has to stand before the first slice is shown, because a reused slice finishes
    // inside the loop and counts down at once. With three slices, one of them reused, the count
    // goes from 3 to 2 there and reaches 0 when the other two are in.
    _lastNavigationFrame = ThisFrame();
    _isReadyForNavigation = false;
    Block(*view);
    _slicesRegisteredForHiding.clear();
    _sliceManager->AddAllActiveSlices(_slicesRegisteredForHiding);
    _expectedSliceAnimationCount = static_cast<int>(view->SliceConfigList().size());
    _historyStack.push_back({view, context});

    for (const SliceConfig& each : view->SliceConfigList()) {
        const std::string& name = each.SliceName();
        const auto known = std::ranges::find_if(_slicesRegisteredForHiding, [&](const Engine::Ref<Slice>& slice) {
            return slice && slice->SliceName() == name;
        });
        if (known != _slicesRegisteredForHiding.end()) {
            const Engine::Ref<Slice> reused = *known;
            _slicesRegisteredForHiding.erase(known);
            _sliceManager->UpdateSliceNavigationContext(reused, context);
            _sliceManager->SendToFront(reused);
            HandleFinishNavigateTo(view);
            continue;
        }
        // The slice's own transition wins over the view's. If the chosen one is missing, the slice
        // is shown at once without a transition.
        Engine::Ref<TransitionConfig> config = view->ShowTransitionConfig();
        if (!config)
            UiLog().Error(
                "The show transistion config for the requested view is null. Did you remember to set this on the view "
                "config?");
        if (each.OverridesShowTransition())
            config = each.ShowTransitionConfig();
        if (!config || config->Offset() <= 0.0f)
            NavigateToShowSlice(each, config, view, context);
        else
            _showSliceDelayedList.push_back({each, config, view, context});
    }
}
void NavigationManager::NavigateToShowSlice(const SliceConfig& slice, const Engine::Ref<TransitionConfig>& config,
                                            const View& view, Context context) {
    _sliceManager->ShowSlice(slice.Slice(), config ? config->GetShowTransition() : nullptr, std::move(context),
                             [this, view] { HandleFinishNavigateTo(view); });
}
void NavigationManager::HandleFinishNavigateTo(const View& openedView) {
    // Earlier slices stay until the last new one is in, then go with an instant transition. A view
    // that doesn't hide the previous one leaves them on.
    if (--_expectedSliceAnimationCount <= 0) {
        if (openedView->HidePrevious())
            for (const Engine::Ref<Slice>& slice : std::exchange(_slicesRegisteredForHiding, {}))
                if (slice)
                    _sliceManager->HideSlice(slice, MakeInstantHideTransition(), nullptr);
        Glance::AtView().Begin();
        FinishNavigation();
    }
    // On the last slice the manager is ready again by now, so a listener may navigate at once; on
    // the ones before, it would be refused.
    OnOcclusionUpdate.Raise(openedView->Occlusion());
    OnNavigationDone.Raise(openedView);
}

// Back

void NavigationManager::GoBack() {
    OnGoBack.Raise();
    if (!_isReadyForNavigation)
        return UiLog().Warning("NavigationManager is not ready for navigation, a navigation is currently in progress.");
    if (_historyStack.size() <= 1)
        return UiLog().Warning("Unable to GoBack because the current view is the last recorded one in history.");

    _isReadyForNavigation = false;
    const View poppedView = _historyStack.back().view;
    _historyStack.pop_back();
    Block(*poppedView);
    // Finds the lowest view that still shows, going down past views that don't hide the previous
    // one. If A lies below B and C, and neither B nor C hides what is below, base goes 2, 1, 0 and
    // all three are restored.
    std::size_t base = _historyStack.size() - 1;
    while (base > 0 && !_historyStack[base].view->HidePrevious())
        --base;
    OnNavigationStarted.Raise(_historyStack[base].view);

    const RestoreList restored = SlicesFrom(base);
    Restore(restored);
    Glance::AtView().Begin();                             // it is seen while the other one leaves
    SendActiveSlicesInViewToFront(poppedView, restored);  // what leaves lies on top meanwhile
    HideSlicesOf(poppedView, restored);
}

/// Each slice once, with the newest view that shows it.
NavigationManager::RestoreList NavigationManager::SlicesFrom(std::size_t base) const {
    RestoreList list;
    for (std::size_t i = base; i < _historyStack.size(); ++i)
        for (const SliceConfig& each : _historyStack[i].view->SliceConfigList()) {
            const std::string& name = each.SliceName();
            // The older entry gives way and the slice moves to the end. With X and Y in the lower
            // view and X again in the upper, the list is Y, X, and X has the upper context.
            std::erase_if(list, [&](const SliceGoBackInfo& other) { return other.slice.SliceName() == name; });
            list.push_back({each, _historyStack[i].context});
        }
    return list;
}
void NavigationManager::Restore(const RestoreList& list) {
    // In list order, so active slices of newer views end up in front. Nothing here counts towards
    // the running navigation, hence no callback for ShowSlice.
    for (const SliceGoBackInfo& each : list)
        if (const auto active = _sliceManager->GetActiveSlice(each.slice.SliceName())) {
            _sliceManager->UpdateSliceNavigationContext(active, each.context);
            _sliceManager->SendToFront(active);
        } else {
            _sliceManager->ShowSlice(each.slice.Slice(), MakeInstantShowTransition(), each.context, nullptr);
        }
}
static bool Holds(const auto& restored, const std::string& name) {
    return std::ranges::any_of(restored, [&](const auto& each) { return each.slice.SliceName() == name; });
}
void NavigationManager::HideSlicesOf(const View& poppedView, const RestoreList& restored) {
    _expectedSliceAnimationCount = static_cast<int>(poppedView->SliceConfigList().size());
    for (const SliceConfig& each : poppedView->SliceConfigList()) {
        // A slice that the views below also show stays, but still has to be counted. With all of
        // them shared, the navigation ends inside GoBack.
        if (Holds(restored, each.SliceName())) {
            HandleFinishGoBack();
            continue;
        }
        const Engine::Ref<TransitionConfig> config =
            each.OverridesHideTransition() ? each.HideTransitionConfig() : poppedView->HideTransitionConfig();
        if (!config || config->Offset() <= 0.0f)
            GoBackHideSlice(each, config);
        else
            _hideSliceDelayedList.push_back({each, config, poppedView, nullptr});
    }
}
void NavigationManager::GoBackHideSlice(const SliceConfig& slice, const Engine::Ref<TransitionConfig>& config) {
    _sliceManager->HideSlice(_sliceManager->GetActiveSlice(slice.SliceName()),
                             config ? config->GetHideTransition() : nullptr, [this] { HandleFinishGoBack(); });
}
void NavigationManager::HandleFinishGoBack() {
    if (--_expectedSliceAnimationCount > 0)
        return;
    FinishNavigation();
    const View current = CurrentView();
    OnOcclusionUpdate.Raise(current->Occlusion());
    OnNavigationDone.Raise(current);
}

void NavigationManager::SendActiveSlicesInViewToFront(const View& view, const RestoreList& exceptions) {
    // Later slices of the list end up in front of earlier ones. Exceptions are skipped, for
    // Restore has dealt with them already.
    for (const SliceConfig& each : view->SliceConfigList())
        if (const auto active = _sliceManager->GetActiveSlice(each.SliceName());
            active && !Holds(exceptions, active->SliceName()))
            _sliceManager->SendToFront(active);
}

void Navigation::ExecuteNavigation() {
    Dunrail::NavigationManager& manager = UIManager::Instance()->NavigationManager();
    // Going back wins over a target. With the frame check on, two taps in one frame queue only one
    // view.
    if (_goBack)
        manager.GoBack();
    else if (_navigationTarget)
        manager.QueueNavigation(_navigationTarget, false);
    else
        UiLog().Error(
            "Navigation component unable to execute navigation. Component is not flagged to GoBack, and no selection "
            "for navigation target has been made.");
}

void Describe(Engine::TypeBuilder<NavigationManager>& type) {
    type.Base<Engine::Component>()
        .Field<&NavigationManager::_sliceManager>()
        .Field<&NavigationManager::_interactionBlocker>()
        .UpdatedAt(-6);  // before the slices that it opens
}
// The target may be none because a component that goes back needs no view.
void Describe(Engine::TypeBuilder<Navigation>& type) {
    type.Base<Engine::Component>()
        .Field<&Navigation::_navigationTarget>(Engine::MayBeNone())
        .Field<&Navigation::_goBack>()
        .Operation("ExecuteNavigation", &Navigation::ExecuteNavigation);
}
static const Engine::Described<NavigationManager> navigationManagerDescription;
static const Engine::Described<Navigation> navigationDescription;

}  // namespace QARVO::Dunrail
