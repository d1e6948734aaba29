/*
 * Turns a request to open a view into a NavigationContext and hands it to the navigation manager.
 * NavigateToHere builds the context through Request, which sets the view's default states when
 * asked, and Queue passes it on along with the choice to skip the frame check. The slice getters
 * serve whoever builds the view, and the descriptions at the end list the fields that content
 * fills in.
 */
#include "UI/Navigation/ViewConfig.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "UI/Log.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/Transition.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

// A missing slice is logged but still returned as an empty reference, so callers have to test the
// result as SliceName does.
const Engine::Ref<Dunrail::Slice>& SliceConfig::Slice() const {
    if (!_slice)
        UiLog().Error("Attempted to fetch a null slice, a reference may have been lost.");
    return _slice;
}
const std::string& SliceConfig::SliceName() const {
    // Static because the function returns a reference, which must outlive the call.
    static const std::string none;
    const auto& slice = Slice();
    return slice ? slice->SliceName() : none;
}

NavigationContext::NavigationContext(Engine::Ref<ViewConfig> view, bool applyDefaults) : _viewConfig(std::move(view)) {
    // Reads the member, since the parameter has been moved from. The defaults go in during
    // construction, so data that With adds comes after them.
    if (applyDefaults && _viewConfig)
        for (const auto& each : _viewConfig->DefaultContexts())
            Set(each->GetStateInfo());
}
const std::string& NavigationContext::ViewName() const { return _viewConfig->Name(); }

void ViewConfig::Queue(std::shared_ptr<NavigationContext> context, bool ignoreFrameCheck) {
    UIManager::Instance()->NavigationManager().QueueNavigation(std::move(context), ignoreFrameCheck);
}
void ViewConfig::NavigateToHere(bool applyDefaults, bool skipFrameCheck) {
    Queue(Request(applyDefaults), skipFrameCheck);
}

static void Describe(Engine::TypeBuilder<StateInfo>&) {}
static void Describe(Engine::TypeBuilder<SimpleCallbackStateInfo>& type) { type.Base<StateInfo>(); }
static void Describe(Engine::TypeBuilder<DefaultNavigationContextBase>& type) { type.Base<Engine::DataObject>(); }
void Describe(Engine::TypeBuilder<SliceConfig>& type) {
    type.Field<&SliceConfig::_slice>()
        .Field<&SliceConfig::_overrideViewShowTransition>()
        .Field<&SliceConfig::_overrideViewHideTransition>()
        .Field<&SliceConfig::_showTransitionConfig>(Engine::MayBeNone())
        .Field<&SliceConfig::_hideTransitionConfig>(Engine::MayBeNone());
}
// NavigateToHere and Open are overloaded, so the casts pick the forms without arguments. Called
// this way, NavigateToHere leaves the default states out and Open applies them.
void Describe(Engine::TypeBuilder<ViewConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&ViewConfig::_occlusion>()
        .Field<&ViewConfig::_hidePrevious>()
        .Field<&ViewConfig::_blockInteractionDuringTransition>()
        .Field<&ViewConfig::_showTransitionConfig>()
        .Field<&ViewConfig::_hideTransitionConfig>()
        .Field<&ViewConfig::_sliceConfigList>()
        .Field<&ViewConfig::_defaultContexts>()
        .Operation("NavigateToHere", static_cast<void (ViewConfig::*)()>(&ViewConfig::NavigateToHere))
        .Operation("Open", static_cast<void (ViewConfig::*)()>(&ViewConfig::Open));
}
static const Engine::Described<StateInfo> stateInfoDescription;
static const Engine::Described<SimpleCallbackStateInfo> simpleCallbackStateInfoDescription;
static const Engine::Described<DefaultNavigationContextBase> defaultNavigationContextBaseDescription;
static const Engine::Described<SliceConfig> sliceConfigDescription;
static const Engine::Described<ViewConfig> viewConfigDescription;

}  // namespace QARVO::Dunrail
