/*
 * Tells whether a slice's view is the current one, spreads camera depths and passes slice events
 * on to callbacks wired in content. A slice is on top while the navigation manager's current
 * context equals the one stored in it, so SetNavigationContext must come before IsOnTop, CanGoBack
 * or a ListenOnTop handler can say yes. SliceEventTrigger hooks itself to the slice beside it on
 * creation and from then on raises the entries that match.
 */
#include "UI/Navigation/Slice.h"

#include "Engine/EnumNames.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "UI/Log.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/Transition.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

std::string Slice::ToString() const {
    return Engine::Format("[Slice (ID:{0}, Name:{1}, CacheType:{2})]", _identifier, _sliceName,
                          _cacheType == CacheType::Cached ? "Cached" : "Uncached");
}
void Slice::SetNavigationContext(std::shared_ptr<Dunrail::NavigationContext> navigationContext) {
    // A null is refused with a warning and the earlier context stays, so a slice that once had a
    // context keeps one.
    if (!navigationContext)
        return UiLog().WarningFormat("Slice {0} got a null NavigationContext parsed in.", _sliceName);
    _navigationContext = std::move(navigationContext);
}
// Depths run on in list order: three cameras and a first depth of 10 give 10, 11 and 12. The
// caller must leave CameraCount() depths free.
void Slice::SetRenderingDepth(int firstCameraDepth) {
    for (const auto& camera : _cameraList)
        camera->SetDepth(static_cast<float>(firstCameraDepth++));
}
bool Slice::IsOnTop() const {
    const auto manager = UIManager::Instance();
    return manager && _navigationContext && manager->NavigationManager().CurrentViewContext() == _navigationContext;
}
bool Slice::IsOnTop(const Engine::SceneObject& part) {
    // A part that stands in no slice counts as on top, so it isn't blocked.
    const auto slice = part.Find<Slice>(Engine::Scope::SelfAndParents);
    return !slice || slice->IsOnTop();
}
// IsOnTop has to stand first: it is false without a UIManager, which keeps the second call from
// going through null.
bool Slice::CanGoBack() const { return IsOnTop() && UIManager::Instance()->NavigationManager().IsReadyForNavigation(); }
Engine::Subscription Slice::ListenOnTop(const Engine::Ref<Common::EventChannel>& channel,
                                        std::function<void()> action) {
    // The test runs at each raise, not on subscribing, so one subscription serves while the slice
    // goes to and from the top.
    return channel->Subscribe({this, [this, answer = std::move(action)] {
                                   if (IsOnTop())
                                       answer();
                               }});
}

// Several entries may bear the same id; they are raised in list order.
void SliceEventTrigger::Execute(SliceEventTriggerType id) {
    for (std::size_t i = 0; i < _delegates.size(); ++i)
        if (_delegates[i].EventID == id)
            _delegates[i].Callback.Raise();
}
void SliceEventTrigger::OnCreated() {
    const Engine::Ref<Slice> slice = Object().Find<Slice>();
    // The names differ in two places: OnShow goes to OnShown, and OnHide to OnHidden.
    // OnUpdateSlice has no id and isn't passed on.
    const std::pair<Engine::Event<> Slice::*, SliceEventTriggerType> events[] = {
        {&Slice::OnInitialize, SliceEventTriggerType::OnInitialize},
        {&Slice::OnPrepareShow, SliceEventTriggerType::OnPrepareShow},
        {&Slice::OnShow, SliceEventTriggerType::OnShown},
        {&Slice::OnUpdateContext, SliceEventTriggerType::OnUpdateContext},
        {&Slice::OnViewFullyShown, SliceEventTriggerType::OnViewFullyShown},
        {&Slice::OnPrepareHide, SliceEventTriggerType::OnPrepareHide},
        {&Slice::OnHide, SliceEventTriggerType::OnHidden},
        {&Slice::OnCleanup, SliceEventTriggerType::OnCleanup}};
    // The id is copied into the handler, since the table it comes from is gone when this method
    // returns.
    for (const auto& [event, id] : events)
        ((*slice).*event).Add({this, [this, which = id] { Execute(which); }});
}

// The identifier and the context are left out: they are given at run time. This function can't be
// static, as the class names it as a friend.
void Describe(Engine::TypeBuilder<Slice>& type) {
    type.Base<Engine::Component>()
        .Field<&Slice::_sliceName>()
        .Field<&Slice::_cacheType>()
        .Field<&Slice::_cameraList>()
        .Field<&Slice::_animationTargets>();
}
static void Describe(Engine::TypeBuilder<SliceEventTrigger::Entry>& type) {
    type.Field<&SliceEventTrigger::Entry::EventID>().Field<&SliceEventTrigger::Entry::Callback>();
}
void Describe(Engine::TypeBuilder<SliceEventTrigger>& type) {
    type.Base<Engine::Component>().Field<&SliceEventTrigger::_delegates>();
}
static const Engine::Described<Slice> sliceDescription;
static const Engine::Described<SliceEventTrigger::Entry> sliceEventTriggerEntryDescription;
static const Engine::Described<SliceEventTrigger> sliceEventTriggerDescription;

}  // namespace QARVO::Dunrail
