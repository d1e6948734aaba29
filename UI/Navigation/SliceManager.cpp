/*
 * Brings slices onto the screen and takes them off again, with their transitions and hooks in a
 * fixed order. ShowSlice gets an instance from the cache or a fresh copy, puts it on the stack and
 * starts its transition; HideSlice takes it off the stack first and caches or destroys it once the
 * transition is done. The order in _activeSlices decides place and camera depth, which
 * UpdateRendering works out anew after a move. Slice hooks run inside Guard, so that a failing one
 * doesn't keep the steps after it from running.
 */
#include "UI/Navigation/SliceManager.h"

#include "Engine/PerWorld.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "UI/Log.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/Transition.h"

#include <algorithm>

namespace QARVO::Dunrail {

using SliceRef = Engine::Ref<Slice>;

// Lets the error messages below be written for a null slice too.
static std::string NameOf(const SliceRef& slice) { return slice ? slice->SliceName() : std::string(); }

/// Calls into a slice's own code.
template <class F>
static void Guard(F call) {
    // What isn't derived from std::exception passes through to the caller.
    try {
        call();
    } catch (const std::exception& error) {
        UiLog().Exception(error);
        // The current exception can be fetched only inside the handler, so the report is made
        // here.
        FirebaseCrashlyticsWrapper::LogException(DunrailException(std::current_exception()));
    }
}

Engine::Event<SliceRef>& SliceManager::OnSliceViewFullyShown() {
    static Engine::PerWorld<Engine::Event<SliceRef>> event;
    return *event;
}

// A cached slice is found by name, not by the template it was copied from, and the one hidden last
// is taken. It keeps its identifier and skips Initialize; a new copy gets the next number.
SliceRef SliceManager::GetSlice(const Slice& original) {
    // Destroyed entries have to go first, as the search below reads the name of each one left.
    std::erase_if(_sliceCache, [](const SliceRef& each) { return !each; });
    const auto newest = std::find_if(_sliceCache.rbegin(), _sliceCache.rend(),
                                     [&](const SliceRef& each) { return each->SliceName() == original.SliceName(); });
    if (newest != _sliceCache.rend()) {
        // Copied before the erase, which makes the iterator invalid.
        const SliceRef cached = *newest;
        // The base of a reverse iterator lies one past its element, hence the step. With three
        // entries and a hit on the last, newest.base() is the end, and std::next(newest).base() is
        // index 2.
        _sliceCache.erase(std::next(newest).base());
        cached->GetTransform().SetParent(_sliceRoot ? &_sliceRoot->GetTransform() : nullptr, false);
        cached->Object().SetActive(true);
        return cached;
    }
    const SliceRef made = Engine::Copy(original, _sliceRoot ? &_sliceRoot->GetTransform() : nullptr);
    if (!made)  // its own first hook has destroyed it
        return {};
    made->SetIdentifier(_sliceIdentifier++);
    Guard([&] { made->Initialize(); });
    return made;
}

void SliceManager::ShowSlice(const SliceRef& slice, std::shared_ptr<Transition> transition,
                             std::shared_ptr<NavigationContext> navigationContext, Done onTransitionDone) {
    const SliceRef instance = slice ? GetSlice(*slice) : SliceRef();
    if (!instance) {
        // With nothing to show, the caller is still told at once that it is done, so a navigation
        // that waits for it goes on.
        if (onTransitionDone)
            onTransitionDone();
        return;
    }
    // It must be on the stack before SendToFront, which refuses slices that aren't active, and
    // before the transition ends, which resets the animation targets of active slices only.
    _activeSlices.push_back(instance);
    Guard([&] {
        // The context comes first because PrepareShow may read it, as TabbedSlice does.
        instance->SetNavigationContext(std::move(navigationContext));
        instance->PrepareShow();
    });
    // The slice is normally the last one already, so nothing moves; the call is needed for the
    // layout that PutInSpot does in any case.
    SendToFront(instance);
    DoSliceTransition(instance, std::move(transition), [instance, done = std::move(onTransitionDone)] {
        if (done)
            done();
        // The slice is tested after done() has run, since that callback may have destroyed it.
        if (instance)
            Guard([&] { instance->Show(); });
    });
}

void SliceManager::HideSlice(const SliceRef& slice, std::shared_ptr<Transition> transition, Done onClosed) {
    if (!slice) {
        UiLog().Warning("Trying to close null slice");
        if (onClosed)
            onClosed();
        return;
    }
    // The caller's reference may be an element of _activeSlices, which the erase below would
    // change; the copy stays put.
    const SliceRef instance = slice;
    Guard([&] { instance->PrepareHide(); });
    // From here on the slice gets no updates and isn't found by name, though its transition still
    // runs. DoSliceTransition also tells by this that it is leaving.
    std::erase(_activeSlices, instance);
    DoSliceTransition(instance, std::move(transition), [this, instance, done = std::move(onClosed)] {
        if (instance)
            Guard([&] { instance->Hide(); });
        // Hide is the slice's own code and may have destroyed it, so it is tested again, as it is
        // after Cleanup.
        if (instance && instance->Cache() == CacheType::Cached) {
            Engine::Transform& place = instance->GetTransform();
            instance->Object().SetActive(false);
            // Targets and transform go back to neutral before caching, so that the next showing
            // doesn't start from where the last transition ended.
            if (const auto targets = instance->GetAnimationTargets())
                targets->Reset();
            place.SetLocalPosition({});
            place.SetLocalScale(Engine::One);
            place.SetLocalRotation({});
            _sliceCache.push_back(instance);
        } else if (instance) {
            Guard([&] { instance->Cleanup(); });
            if (instance)
                Engine::Destroy(instance->Object());
        }
        // Reached even if the slice was destroyed meanwhile, so whoever waits for the closing
        // hears of it.
        if (done)
            done();
    });
}

void SliceManager::DoSliceTransition(const SliceRef& slice, std::shared_ptr<Transition> transition, Done onDone) {
    const std::int32_t id = slice ? slice->InstanceId() : 0;
    // The old entry is taken out before the stop. If the old transition reports while stopping,
    // its handler finds no entry and returns without calling its onDone.
    if (const auto running = _activeTransitions.extract(id); !running.empty())
        running.mapped()->StopTransition();
    // Without a transition the steps that follow run at once, before this method returns.
    if (!transition || !slice)
        return onDone();

    // The entry must stand before StartTransition: a transition that ends at once is heard only if
    // its handler finds itself here.
    _activeTransitions[id] = transition;
    const Engine::Ref<AnimationTargets> targets = slice->GetAnimationTargets();
    // The handler is kept by the transition itself, so it holds just a weak pointer to it; a
    // shared one would keep the transition alive for good.
    transition->OnDone.Add(
        {this, [this, id, slice, targets, own = std::weak_ptr(transition), done = std::move(onDone)] {
             // One that couldn't be stopped may report late: its successor stays.
             const auto running = _activeTransitions.find(id);
             if (running == _activeTransitions.end() || running->second != own.lock())
                 return;
             _activeTransitions.erase(running);
             if (targets && IndexOf(slice) >= 0)  // one that leaves would open once more
                 targets->Reset();
             done();
         }});
    transition->Initialize(targets);
    transition->StartTransition();
}

// The search runs from the back, so of two active slices with one name the backmost is returned.
SliceRef SliceManager::GetActiveSlice(const std::string& sliceName) const {
    for (const SliceRef& slice : _activeSlices)
        if (slice && slice->SliceName() == sliceName)
            return slice;
    return {};
}
SliceRef SliceManager::GetActiveSliceIfContains(const std::string& sliceName) const {
    // Both sides are put into small letters and a part is enough: "shop" finds "MainShopPage".
    const std::string wanted = Engine::InSmallLetters(sliceName);
    for (const SliceRef& slice : _activeSlices)
        if (slice && Engine::InSmallLetters(slice->SliceName()).find(wanted) != std::string::npos)
            return slice;
    return {};
}
// Adds to what the list already holds. A slice destroyed since the last OnUpdate may still be
// among them as an empty reference.
void SliceManager::AddAllActiveSlices(std::vector<SliceRef>& list) const {
    list.insert(list.end(), _activeSlices.begin(), _activeSlices.end());
}
int SliceManager::IndexOf(const SliceRef& slice) const {
    const auto own = std::ranges::find(_activeSlices, slice);
    // Null gives -1 even when an emptied entry in the list equals it, so a result of 0 or more
    // also means that the slice may be used.
    return !slice || own == _activeSlices.end() ? -1 : static_cast<int>(own - _activeSlices.begin());
}

void SliceManager::UpdateSliceNavigationContext(const SliceRef& slice, std::shared_ptr<NavigationContext> context) {
    if (IndexOf(slice) < 0)
        return UiLog().Error("Attempting to update the context of a non active slice is not allowed.");
    slice->SetNavigationContext(std::move(context));
    Guard([&] { slice->UpdateContext(); });
}
void SliceManager::ViewFullyShown(const std::string& sliceName, std::shared_ptr<NavigationContext> context) {
    const SliceRef slice = GetActiveSlice(sliceName);
    if (!slice)
        return UiLog().Error("Attempting to inform slice is fully shown, but the slice is not active.");
    // The context is renewed before the hook, and listeners of the shared event hear of it after
    // the slice itself, even if its hook failed.
    slice->SetNavigationContext(std::move(context));
    Guard([&] { slice->ViewFullyShown(); });
    OnSliceViewFullyShown().Raise(slice);
}

// The stack

void SliceManager::Move(const SliceRef& slice, int to) {
    // The target index counts in the list without the slice: in A B C D, moving A to 2 gives B C A
    // D. Callers pass a copy, because a reference into the list would change with the erase.
    std::erase(_activeSlices, slice);
    _activeSlices.insert(_activeSlices.begin() + to, slice);
}
void SliceManager::SendToFront(const SliceRef& slice) {
    if (IndexOf(slice) < 0)
        return UiLog().ErrorFormat("Unable to perform SendToFront on slice: {0} because the slice is not active.",
                                   NameOf(slice));
    PutInSpot(slice, static_cast<int>(_activeSlices.size()) - 1);
}
void SliceManager::SendToBack(const SliceRef& slice) {
    if (IndexOf(slice) < 0)
        return UiLog().ErrorFormat("Unable to perform SendToBack on slice: {0} because the slice is not active.",
                                   NameOf(slice));
    PutInSpot(slice, 0);
}
void SliceManager::PutInSpot(const SliceRef& slice, int spot) {
    const int index = IndexOf(slice);
    if (index < 0)
        return UiLog().ErrorFormat("Unable to perform PutInSpot on slice: {0} because the slice is not active.",
                                   NameOf(slice));
    // Spots out of range end up at the nearest end: with four slices, 9 becomes 3.
    if (spot != index)
        Move(SliceRef(slice), std::clamp(spot, 0, static_cast<int>(_activeSlices.size()) - 1));
    UpdateRendering();
}
void SliceManager::PutBehindOf(const SliceRef& slice, const SliceRef& otherSlice) {
    const int index = IndexOf(slice), other = IndexOf(otherSlice);
    if (index < 0 || other < 0)
        return UiLog().ErrorFormat("Unable to perform PutBehindOf on slice: {0} because the slice is not active.",
                                   NameOf(slice));
    if (index == other || index == other - 1)
        return;
    // A slice that comes from further back leaves a gap that shifts the other down by one. In A B
    // C D, A behind D goes to 2 and gives B C A D; D behind B goes to 1 and gives A D B C.
    Move(SliceRef(slice), index < other ? other - 1 : other);
    UpdateRendering();
}
void SliceManager::PutInFrontOf(const SliceRef& slice, const SliceRef& otherSlice) {
    const int index = IndexOf(slice), other = IndexOf(otherSlice);
    if (index < 0 || other < 0)
        return UiLog().ErrorFormat("Unable to perform PutInFrontOf on slice: {0} because the slice is not active.",
                                   NameOf(index < 0 ? slice : otherSlice));
    if (index == other || index == other + 1)
        return;
    // The same shift the other way round: in A B C D, A in front of C goes to 2 and gives B C A D,
    // while D in front of A goes to 1 and gives A D B C.
    Move(SliceRef(slice), index < other ? other : other + 1);
    UpdateRendering();
}
// With the default values, a backmost slice with two cameras stands at 0 with depths 10 and 11,
// and the next at 5000 from depth 12. An emptied entry keeps its place but uses up no depth.
void SliceManager::UpdateRendering() {
    int depth = _renderingDepthStartAt;
    for (std::size_t i = 0; i < _activeSlices.size(); ++i)
        if (const SliceRef& slice = _activeSlices[i]) {
            slice->GetTransform().SetLocalPosition({static_cast<float>(i) * _offsetBetweenSlices, 0.0f, 0.0f});
            slice->SetRenderingDepth(depth);
            depth += slice->CameraCount();
        }
}

void SliceManager::ClearSliceCache() {
    // The cache is emptied before the first slice is destroyed, so code that runs meanwhile finds
    // a new, empty list.
    for (const SliceRef& slice : std::exchange(_sliceCache, {}))
        if (slice)
            Engine::Destroy(slice->Object());
}

void SliceManager::OnUpdate() {
    std::erase_if(_activeSlices, [](const SliceRef& each) { return !each; });  // destroyed by somebody else
    // A slice may open and close others meanwhile.
    for (int i = static_cast<int>(_activeSlices.size()) - 1; i >= 0; --i) {
        // Pulls the index back when the list has shrunk: if the frontmost of five closes three,
        // the next index of 3 becomes 1. An empty list gives -1 and ends the loop.
        i = std::min(i, static_cast<int>(_activeSlices.size()) - 1);
        if (i < 0)
            break;
        // A copy, as the update may change the list that holds the reference.
        if (const SliceRef slice = _activeSlices[i])
            Guard([&] { slice->UpdateSlice(); });
    }
}

// The cache, the stack and the running transitions are left out, being built at run time.
void Describe(Engine::TypeBuilder<SliceManager>& type) {
    type.Base<Engine::Component>()
        .Field<&SliceManager::_sliceRoot>()
        .Field<&SliceManager::_renderingDepthStartAt>()
        .Field<&SliceManager::_offsetBetweenSlices>()
        .UpdatedAt(-5);  // what was just opened is up to date before it is drawn
}
static const Engine::Described<SliceManager> sliceManagerDescription;

}  // namespace QARVO::Dunrail
