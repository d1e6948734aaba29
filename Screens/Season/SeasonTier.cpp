/*
 * Fills and animates one entry of the season's tier list. Populate stores the tier and its panel,
 * asks the panel for the visual state, shows the elements of that state and hands the displayed
 * rewards down to the item widgets. Clicks travel the other way, from the button through the entry
 * to the panel, which does the claiming or skipping. Unlocking is played over the populated entry:
 * a tween waits, then queues a clip, and OnUpdate starts it once the present one has ended.
 * Populate must therefore come before the unlock calls.
 */
#include "Screens/Season/SeasonTier.h"

#include "App/AppManagers.h"
#include "Components/Pools/SpawnPool.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/Season/PresentSeason.h"
#include "UI/Controls/Buttons.h"

namespace QARVO::Dunrail {

using TierState = SeasonHuntTierVisualState;

// Lets content leave out optional objects without a check at each call.
static void ShowIfThere(const Engine::Ref<Engine::SceneObject>& object, bool isShown) {
    if (object)
        object->SetActive(isShown);
}

// What is seen of it

void SeasonHuntTierLabel::SetData(const Meta::SeasonHuntTier& tier) {
    // Gift and label roots exclude each other, but the number is written in both cases.
    ShowIfThere(_giftRoot, tier.IsGift());
    ShowIfThere(_labelRoot, !tier.IsGift());
    _tierIndexText->SetText(std::to_string(tier.TierIndex));
}
void SeasonHuntTierVisuals::SetActive(bool isActive) const {
    for (const auto& element : Elements)
        ShowIfThere(element, isActive);
    if (Label)
        Label->Object().SetActive(isActive);
}
// Fills the label and turns it on without touching Elements, so a state's label can be made ready
// while the rest of that state stays hidden.
void SeasonHuntTierVisuals::UpdateLabel(const Meta::SeasonHuntTier& tier) const {
    if (!Label)
        return;
    Label->Object().SetActive(true);  // also for a clip that is still to turn to this state
    Label->SetData(tier);
}

// What it brings

void SeasonRewardItemWidget::SetData(const Meta::Data::RewardItemData& reward, bool showSpecialVisuals,
                                     const Engine::Ref<Engine::Camera>& renderCamera,
                                     const Engine::Ref<Engine::Transform>& modelRoot) {
    SetRenderElements(renderCamera, modelRoot);
    SetData(reward);
    // The widget may have shown a special reward before, so an ordinary one has to take the old
    // ornaments away.
    if (showSpecialVisuals)
        ShowSpecialVisuals();
    else
        DestroyCurrentVisuals();
}
// Only this overload sets the claimed and unclaimed roots and the item's own checkmark. SetRewards
// uses the shorter one and leaves the checkmark to the whole tier.
void SeasonRewardItemWidget::SetData(const Meta::Data::RewardItemData& reward, bool claimed, bool showSpecialVisuals,
                                     const Engine::Ref<Engine::Camera>& renderCamera,
                                     const Engine::Ref<Engine::Transform>& modelRoot) {
    SetData(reward, showSpecialVisuals, renderCamera, modelRoot);
    ShowIfThere(_claimedRoot, claimed);
    ShowIfThere(_unclaimedRoot, !claimed);
    SetIcon(claimed);
}
void SeasonRewardItemWidget::SetIcon(bool claimed) const { ShowIfThere(_checkmark, claimed); }

void SeasonRewardItemWidget::ShowSpecialVisuals() {
    // Ornaments from an earlier call are kept, so repeated calls don't stack up copies.
    // DestroyCurrentVisuals empties the list and thereby allows new ones.
    if (!_instantiatedSpecialVisuals.empty())
        return;
    for (const SpecialVisualElement& element : _specialVisualElements) {
        if (!element.Template)
            continue;
        Components::SpawnPool* const pool = Pool();
        // Taken from the pool if there is one, otherwise copied; either way it hangs under the
        // element's root.
        const auto made = pool ? pool->Spawn(*element.Template, element.Root.Get())
                               : Engine::Ref(&Engine::Copy(*element.Template, element.Root.Get()));
        if (!made)
            continue;
        // Puts the ornament at the origin of its root, wherever the template or an earlier use had
        // left it.
        made->GetTransform().SetLocalPosition({});
        _instantiatedSpecialVisuals.push_back(made);
    }
}
void SeasonRewardItemWidget::DestroyCurrentVisuals() {
    // The exchange empties the member before the loop runs, so the list never keeps references to
    // ornaments that were given back.
    for (const auto& each : std::exchange(_instantiatedSpecialVisuals, {}))
        if (Components::SpawnPool* const pool = Pool(); pool && each)
            pool->Despawn(*each);
        else
            Engine::Destroy(each);
}

void SeasonTierRewardItemsWidget::SetRewards(const Rewards& rewards, bool showSpecialVisuals,
                                             const Engine::Ref<Engine::Camera>& renderCamera,
                                             const Engine::Ref<Engine::Transform>& modelRoot) {
    // The number of widgets is the limit. With three widgets, two rewards hide the third widget,
    // while of four rewards the last is not shown.
    for (std::size_t i = 0; i < _rewardWidgets.size(); ++i) {
        if (i < rewards.size())
            _rewardWidgets[i]->SetData(rewards[i], showSpecialVisuals, renderCamera, modelRoot);
        _rewardWidgets[i]->Object().SetActive(i < rewards.size());
    }
}
void SeasonTierRewardItemsWidget::SetIcon(bool claimed) const { ShowIfThere(_checkmark, claimed); }
void SeasonTierRewardItemsWidget::Cleanup() {
    for (const auto& widget : _rewardWidgets)
        widget->Cleanup();
}

// The step itself

void SeasonHuntTierWidget::OnCreated() {
    if (!_tipAnchor)
        _tipAnchor = Engine::Ref(&GetTransform());
}
// The fallback to the rewards covers calls made before OnCreated has filled in the anchor.
Engine::Transform& SeasonHuntTierWidget::TipAnchor() { return _tipAnchor ? *_tipAnchor : _tierRewards->GetTransform(); }
void SeasonHuntTierWidget::OnEnabled() {
    _clicked = _tierRewarsdButton->OnClick.Subscribe({this, &SeasonHuntTierWidget::OnMainRewardClicked});
}
// Drops both the waiting tween and the queued clip, so an unlock that was still pending doesn't
// start when the entry is enabled again. Ending the subscription pairs with OnEnabled, which makes
// a new one.
void SeasonHuntTierWidget::OnDisabled() {
    if (_animation)
        _animation->Stop();
    _unlockSequence.Kill();
    _queuedClip = {};
    _clicked.End();
}

void SeasonHuntTierWidget::Populate(const SeasonTier& tier, const Engine::Ref<ISeasonHuntPanel>& panel,
                                    const Engine::Ref<Engine::Camera>& renderCamera,
                                    const Engine::Ref<Engine::Transform>& renderModelRoot) {
    // Tier and panel are stored first because SetTierState and SetupMainReward read them from the
    // members.
    _tier = tier;
    _panel = panel;
    _unlockSequence.Kill();  // it may have been unlocked for the tier that stood here before
    _queuedClip = {};
    const bool isCurrent = _panel->IsTierDisplayedAsCurrent(tier->TierIndex);
    for (const auto& element : _currentTierElements)
        ShowIfThere(element, isCurrent);
    SetTierState();
    SetupMainReward(renderCamera, renderModelRoot);
}
void SeasonHuntTierWidget::CleanupElement() {
    UIRecycleScrollingElement::CleanupElement();
    _tierRewards->Cleanup();
}

void SeasonHuntTierWidget::SetTierState() {
    _tierState = _panel->GetTierVisualState(_tier->TierIndex);
    RefreshVisualState();
}
void SeasonHuntTierWidget::RefreshVisualState() {
    const SeasonHuntTierVisuals* shown = nullptr;
    // Everything is hidden before anything is shown, since an object listed under two states would
    // otherwise be turned off again by the later one. If two entries have the same state, the last
    // is used; if none matches, all stay hidden.
    for (const SeasonHuntTierVisuals& visuals : _tierVisuals) {
        visuals.SetActive(false);
        if (visuals.State == _tierState)
            shown = &visuals;
    }
    if (shown) {
        shown->SetActive(true);
        shown->UpdateLabel(*_tier);
    }
    Play(_resetClip);
}
void SeasonHuntTierWidget::SetupMainReward(const Engine::Ref<Engine::Camera>& renderCamera,
                                           const Engine::Ref<Engine::Transform>& renderModelRoot) {
    // A claimed tier loses its special ornaments, gets the checkmark and has its button disabled.
    const bool claimed = _tier->IsMainRewardClaimed();
    _tierRewards->SetData(Meta::AppManagers::SeasonHunt().GetDisplayedTierRewards(_tier->TierIndex), claimed,
                          !claimed && _tier->HasSpecialVisuals(), renderCamera, renderModelRoot);
    _tierRewarsdButton->SetIsDisabled(claimed);
}

void SeasonHuntTierWidget::OnMainRewardClicked() {
    // Asks the tier again, because the button's disabled state dates from the last Populate and
    // the reward may have been claimed since.
    if (_tier && !_tier->IsMainRewardClaimed())
        _panel->HandleTryClaimReward(*this);
}
void SeasonHuntTierWidget::OnSkipTierClicked() {
    // There is no panel before the first Populate. The tier isn't passed on, so which one is
    // skipped is up to the panel.
    if (_panel)
        _panel->HandleTrySkipTier();
}

// While it is being unlocked

void SeasonHuntTierWidget::Play(const Clip& clip) const {
    // Without a player or a clip this does nothing, which is what lets content leave clips out.
    if (!_animation || !clip)
        return;
    _animation->Add(clip, clip->Name());
    _animation->Play(clip->Name());
}
void SeasonHuntTierWidget::OnUpdate() {
    // The exchange clears the queue as the clip starts, so it plays once. Without a player the
    // clip is taken from the queue and dropped by Play.
    if (_queuedClip && (!_animation || !_animation->IsPlaying()))
        Play(std::exchange(_queuedClip, {}));
}
void SeasonHuntTierWidget::PlayShowDividerAnimation(bool timeGated) {
    // A time-gated divider falls back to the ordinary clip when it has none of its own.
    Play(timeGated && _showDividerTimeGatedClip ? _showDividerTimeGatedClip : _showDividerClip);
}
void SeasonHuntTierWidget::PlayHideDividerAnimation() { Play(_hideDividerClip); }
void SeasonHuntTierWidget::PrepareForUnlockAnimation() {
    // An unlock clip can move between these three states, so their labels are all filled and
    // turned on beforehand. The next RefreshVisualState hides those that don't belong to the
    // state.
    for (const SeasonHuntTierVisuals& visuals : _tierVisuals)
        if (visuals.State == TierState::Claimable || visuals.State == TierState::Unlocked ||
            visuals.State == TierState::Locked)
            visuals.UpdateLabel(*_tier);
}
// After the delay the clip is only queued, so it doesn't cut off one that is still playing. With a
// delay of 0.5 seconds and a divider clip that ends at 0.8, the unlock starts on the first update
// after 0.8. The stored tier state is left as it was.
void SeasonHuntTierWidget::PlayUnlockAnimation(float delay, bool becomeClaimable) {
    _unlockSequence = Engine::TweenSequence(*this, {{.wait = delay, .then = [this, becomeClaimable] {
                                                         _queuedClip =
                                                             becomeClaimable ? _unlockClaimableClip : _unlockClip;
                                                     }}});
}

void Describe(Engine::TypeBuilder<SeasonHuntTierLabel>& type) {
    type.Base<Engine::Component>()
        .Field<&SeasonHuntTierLabel::_tierIndexText>()
        .Field<&SeasonHuntTierLabel::_labelRoot>(Engine::MayBeNone())
        .Field<&SeasonHuntTierLabel::_giftRoot>(Engine::MayBeNone());
}
static void Describe(Engine::TypeBuilder<SeasonHuntTierVisuals>& type) {
    type.Field<&SeasonHuntTierVisuals::State>()
        .Field<&SeasonHuntTierVisuals::Label>(Engine::MayBeNone())
        .Field<&SeasonHuntTierVisuals::Elements>();
}
static void Describe(Engine::TypeBuilder<SpecialVisualElement>& type) {
    type.Field<&SpecialVisualElement::Root>().Field<&SpecialVisualElement::Template>();
}
void Describe(Engine::TypeBuilder<SeasonRewardItemWidget>& type) {
    using Engine::MayBeNone;
    using Self = SeasonRewardItemWidget;
    type.Base<ModularRewardWidget>()
        .Field<&Self::_claimedRoot>(MayBeNone())
        .Field<&Self::_unclaimedRoot>(MayBeNone())
        .Field<&Self::_checkmark>(MayBeNone())
        .Field<&Self::_specialVisualElements>();
}
void Describe(Engine::TypeBuilder<SeasonTierRewardItemsWidget>& type) {
    using Self = SeasonTierRewardItemsWidget;
    type.Base<Engine::Component>().Field<&Self::_rewardWidgets>().Field<&Self::_checkmark>(Engine::MayBeNone());
}
// The rewards and the button are not marked MayBeNone, and the code above uses both without a
// check. The skip operation is listed by name for the button set up in content.
void Describe(Engine::TypeBuilder<SeasonHuntTierWidget>& type) {
    using Engine::MayBeNone;
    using Self = SeasonHuntTierWidget;
    type.Base<UIRecycleScrollingElement>()
        .Field<&Self::_tierVisuals>()
        .Field<&Self::_tipAnchor>(MayBeNone())
        .Field<&Self::_tierRewards>()
        .Field<&Self::_tierRewarsdButton>()
        .Field<&Self::_animation>(MayBeNone())
        .Field<&Self::_resetClip>(MayBeNone())
        .Field<&Self::_hideDividerClip>(MayBeNone())
        .Field<&Self::_showDividerClip>(MayBeNone())
        .Field<&Self::_showDividerTimeGatedClip>(MayBeNone())
        .Field<&Self::_unlockClip>(MayBeNone())
        .Field<&Self::_unlockClaimableClip>(MayBeNone())
        .Field<&Self::_currentTierElements>()
        .Operation("OnSkipTierClicked", &Self::OnSkipTierClicked);
}
static const Engine::Described<SeasonHuntTierLabel> seasonHuntTierLabel;
static const Engine::Described<SeasonHuntTierVisuals> seasonHuntTierVisuals;
static const Engine::Described<SpecialVisualElement> specialVisualElement;
static const Engine::Described<SeasonRewardItemWidget> seasonRewardItemWidget;
static const Engine::Described<SeasonTierRewardItemsWidget> seasonTierRewardItemsWidget;
static const Engine::Described<SeasonHuntTierWidget> seasonHuntTierWidget;

}  // namespace QARVO::Dunrail
