/*
 * Decides which view shows a reward and opens it, either at once or as part of a chain. The system
 * asks its providers for a view and packs reward and state into a navigation context. ShowView
 * opens that context directly, while AddToQueue hands it to the RewardViewQueue. There each view's
 * CloseCallback opens the next one, so the chain drives itself once StartQueue has made the first
 * step. When nothing is left, the queue opens a following view or else calls the listeners of
 * _onLastRewardShown.
 */
#include "Screens/Rewards/RewardViewSystem.h"

#include "Engine/Types.h"
#include "GameData/Records/Products.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::Data::RewardType;

static NavigationManager& RewardNavigation() { return UIManager::Instance()->NavigationManager(); }

// The queue

RewardViewQueue::Context RewardViewQueue::DisplayedContext() const {
    // A view may be gone without closing: "show the game" clears what waits and what lies below.
    return _displayedContext && RewardNavigation().Knows(_displayedContext) ? _displayedContext : nullptr;
}
void RewardViewQueue::QueueView(Context context) {
    if (!DisplayedContext())
        _firstView = true;  // of a new chain: the last one may have been cleared away before its end
    // The callback holds a bare pointer to this queue, so the queue has to outlive the views it
    // has opened. The context must already carry a RewardSliceStateInfo, which GetViewContext puts
    // in.
    context->Get<RewardSliceStateInfo>()->CloseCallback = [this] { GoThroughQueue(); };
    _queue.push(std::move(context));
}
// Runs once to start a chain and again whenever one of its views closes. With A and B queued, the
// first call opens A, closing A opens B, and closing B finds the queue empty and ends the chain.
void RewardViewQueue::GoThroughQueue() {
    if (!_queue.empty()) {
        _displayedContext = std::move(_queue.front());
        _queue.pop();
        Open(_displayedContext);
        // Open reads this flag, so it may change only afterwards.
        _firstView = false;
        return;
    }
    // All of it is over before anybody hears of it: who listens may begin another chain.
    _displayedContext = nullptr;
    // Both fields are emptied as they are read, so a chain begun by a listener does not find the
    // old values or have its own wiped out.
    const Engine::Ref<ViewConfig> next = std::exchange(_viewAfterQueue, {});
    const std::function<void()> ended = std::exchange(_queueEndedCallback, {});
    if (next)
        Open(std::make_shared<NavigationContext>(next, true));
    // Set back only after the following view was opened: that view still belongs to the chain and
    // should not be treated as a first one.
    _firstView = true;
    // Either a view follows or the callback is called, not both.
    if (!next && ended)
        ended();
}
/// The first one must not be lost to another request of the same frame; the others follow at once.
void RewardViewQueue::Open(Context context) {
    if (_firstView)
        RewardNavigation().QueueNavigation(std::move(context), true);
    else
        RewardNavigation().NavigateWhenReady(std::move(context));
}

// The system

void RewardViewSystem::OnEnabled() {
    // The list is rebuilt on each enabling, so nothing is in it twice. It points into the two
    // vectors, which therefore must not grow or shrink afterwards. Custom rules go in first
    // because GetRewardView takes the first match, so they win over the defaults.
    _viewProviders.clear();
    for (const RewardViewRule& rule : _customViewRules)
        _viewProviders.push_back(&rule);
    for (const RewardViewPair& pair : _defaultViews)
        _viewProviders.push_back(&pair);
}
RewardViewSystem::View RewardViewSystem::GetRewardView(const Reward& reward, RewardPlacement placement) const {
    const auto found = std::ranges::find_if(_viewProviders, [&](const IRewardViewProvider* provider) {
        return provider->ShouldUseView(reward.Type, placement);
    });
    // An empty view means that nobody shows this reward here. The callers test for it before they
    // build a context.
    return found == _viewProviders.end() ? View() : (*found)->View();
}

RewardViewSystem::Context RewardViewSystem::GetViewContext(const Reward& reward, const View& view, const View& nextView,
                                                           const State& additionalStateInfo) {
    auto state = std::make_shared<RewardSliceStateInfo>();
    state->RewardData = reward;
    state->NextView = nextView;
    auto context = std::make_shared<NavigationContext>(view, true);
    context->Set(std::move(state));
    context->Set(additionalStateInfo);
    return context;
}

// Rewards that are shown at once

RewardViewSystem::Context RewardViewSystem::ShowView(const Reward& reward, const View& view, const View& nextView,
                                                     const State& additionalStateInfo, bool queueNavigation) {
    // Without a view nothing is opened and the listeners are not called either.
    if (!view)
        return nullptr;
    const Context context = GetViewContext(reward, view, nextView, additionalStateInfo);
    if (queueNavigation)
        RewardNavigation().QueueNavigation(context, true);
    else
        RewardNavigation().NavigateWhenReady(context);
    // Works on a snapshot, so a listener that subscribes or unsubscribes others does not disturb
    // the loop. Whether an owner still lives is asked right before its call, as an earlier
    // listener may have ended it. Here they are called as soon as the view is requested, not when
    // it closes.
    const auto listeners = _onLastRewardShown->Now();
    for (std::size_t i = 0; i < listeners.Size(); ++i)
        if (listeners.HasLivingOwner(i))
            listeners.Call(i);
    return context;
}
RewardViewSystem::Context RewardViewSystem::ShowRewardView(const Reward& reward, RewardPlacement placement,
                                                           const View& nextView, const State& additionalStateInfo) {
    return ShowView(reward, GetRewardView(reward, placement), nextView, additionalStateInfo);
}
RewardViewSystem::Context RewardViewSystem::ShowQueuedLootboxRewardView(const std::string& lootboxId,
                                                                        Meta::RewardOrigin origin,
                                                                        RewardPlacement placement,
                                                                        const View& nextView) {
    // The box is itself wrapped as a reward, so it finds its view by the same rules. It goes
    // through ShowRewardView and does not enter the RewardViewQueue.
    const Reward box{RewardType::LootBox, lootboxId, 1, 0, origin};
    return ShowRewardView(box, placement, nextView, std::make_shared<OpenLootboxStateInfo>());
}

// Rewards that are shown one after the other

RewardViewQueue& RewardViewSystem::Queue(const View& nextView) {
    if (!_currentQueue)
        _currentQueue = std::make_unique<RewardViewQueue>(nextView);
    return *_currentQueue;
}
RewardViewSystem::Context RewardViewSystem::AddToQueue(const Reward& reward, const View& view, const View& nextView,
                                                       const State& additionalStateInfo) {
    // The context gets no next view, because the queue itself opens that one after the last
    // reward; otherwise each reward in the chain would name it.
    const Context context = GetViewContext(reward, view, {}, additionalStateInfo);
    Queue(nextView).QueueView(context);
    return context;
}
void RewardViewSystem::StartQueue() {
    using Snapshot = Engine::Listeners<>::Snapshot;
    // Taken when the chain starts, so whoever subscribes while it runs is not called at its end.
    // The shared pointer lets the callback be copied, as std::function demands, without copying
    // the snapshot.
    const std::shared_ptr<const Snapshot> listeners(new Snapshot(_onLastRewardShown->Now()));
    _currentQueue->SetQueueEndedCallback([listeners] {
        for (std::size_t i = 0; i < listeners->Size(); ++i)
            if (listeners->HasLivingOwner(i))
                listeners->Call(i);
    });
    // The callback has to be in place before this step, since an empty queue ends right here and
    // calls it.
    _currentQueue->GoThroughQueue();
}

RewardViewSystem::Context RewardViewSystem::QueueRewardView(const Reward& reward, RewardPlacement placement,
                                                            const View& nextView, const State& additionalStateInfo) {
    const View view = GetRewardView(reward, placement);
    const Context context = view ? AddToQueue(reward, view, nextView, additionalStateInfo) : nullptr;
    // If a reward of the chain is on display, the new one waits for it to close. Otherwise the
    // chain starts now, even when no view was found and the queue is empty: it then ends at once,
    // and the following view or the listeners still get their turn.
    if (!Queue(nextView).DisplayedContext())
        StartQueue();
    return context;
}
void RewardViewSystem::ShowMultipleRewardViews(const std::vector<Reward>& rewards, RewardPlacement placement,
                                               const View& nextView, const State& additionalStateInfo) {
    // All rewards are put in before the chain starts, so closing the first finds the second
    // waiting. Those without a view are left out.
    for (const Reward& reward : rewards)
        if (const View view = GetRewardView(reward, placement))
            AddToQueue(reward, view, nextView, additionalStateInfo);
    if (_currentQueue)
        StartQueue();
}
void RewardViewSystem::ShowRewardViewForProduct(const Meta::Data::ProductData& product, RewardPlacement placement,
                                                const View& nextView, Meta::RewardOrigin origin) {
    // A bundle shows its items one after the other; any other product shows only its first.
    if (product.ProductType == Meta::Data::ProductType::Bundle)
        return ShowMultipleRewardViews(product.Items, placement, nextView, nullptr);
    // Taking the front of an empty list would be undefined, so a product without items shows
    // nothing.
    if (product.Items.empty())
        return;
    // The product is not to be changed, so the origin is written into a copy.
    Reward first = product.Items.front();
    first.RewardOrigin = origin;
    QueueRewardView(first, placement, nextView, nullptr);
}

static void Describe(Engine::TypeBuilder<RewardSliceStateInfo>& type) {  // for samples
    // Only the reward is described; the next view and the close callback are set while running.
    type.Base<StateInfo>().Field<&RewardSliceStateInfo::RewardData>();
}
static void Describe(Engine::TypeBuilder<RewardDetailsStateInfo>& type) {
    type.Base<StateInfo>().Field<&RewardDetailsStateInfo::Reward>();
}
static void Describe(Engine::TypeBuilder<RewardViewRule>& type) {
    type.Field<&RewardViewRule::_rewardType>()
        .Field<&RewardViewRule::_placement>()
        .Field<&RewardViewRule::_viewConfig>();
}
static void Describe(Engine::TypeBuilder<RewardViewPair>& type) {
    type.Field<&RewardViewPair::_rewardType>().Field<&RewardViewPair::_viewConfig>();
}
void Describe(Engine::TypeBuilder<RewardViewSystem>& type) {
    // Only the two lists come from content. OnEnabled derives the providers from them, and the
    // queue is made on first use.
    type.Base<Common::DataAssetSystem>()
        .Field<&RewardViewSystem::_defaultViews>()
        .Field<&RewardViewSystem::_customViewRules>();
}
static const Engine::Described<RewardSliceStateInfo> rewardSliceStateInfo;
static const Engine::Described<RewardDetailsStateInfo> rewardDetailsStateInfo;
static const Engine::Described<RewardViewRule> rewardViewRule;
static const Engine::Described<RewardViewPair> rewardViewPair;
static const Engine::Described<RewardViewSystem> rewardViewSystem;

}  // namespace QARVO::Dunrail
