/*
 * Shows the token of the present season in menus and in a run, and counts the pickups there. Both
 * loaders take the token id from PresentSeason, turn it into an address and request the
 * configuration; OnRequestSuccess then puts a copy of a model in place of the former one. The run
 * display also writes the count as text. When a pickup fills that count, a routine slides it out
 * and brings the next one in. Without a present season nothing is requested.
 */
#include "Screens/Season/SeasonTokens.h"

#include "App/AppManagers.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Routine.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Text/StringBuilderExtensions.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/Season/PresentSeason.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// In menus

void SeasonHuntTokenLoader::OnInnerEnabled() {
    if (_loadOnEnable)
        LoadToken();
}
void SeasonHuntTokenLoader::LoadToken() {
    const auto season = PresentSeason();
    // Leaving ahead of Destroy means that a token loaded earlier stays when there is no present
    // season.
    if (!season)
        return;
    Engine::Destroy(_currentSeasonToken);
    Clean();
    Request(SeasonTokenConfiguration::AddressOf(season->TokenId()));
}
void SeasonHuntTokenLoader::OnRequestSuccess(const Engine::Ref<SeasonTokenConfiguration>& asset) {
    Engine::Destroy(_currentSeasonToken);  // a request that was done before reports once more
    // The scale is set on this object, not on the copy, which takes it over as a child.
    GetTransform().SetLocalScale(_desiredScale);
    const auto& token = _useMenuToken ? asset->MenuToken() : asset->GameToken();
    _currentSeasonToken = Engine::Ref(&Engine::Copy(*token, &GetTransform()));
    OnTokenLoaded.Raise();
}

void SeasonTokenPicture::OnEnabled() {
    if (const auto season = PresentSeason())
        Object().Find<ImageLoader>()->Request("icon_token_" + season->TokenId());
}

// In a run

void SeasonTokenDisplayWidget::OnInnerEnabled() {
    const auto season = PresentSeason();
    // If the group is not hidden here, UpdateToken hides it until the asset has arrived.
    if (season && AppManagers::SeasonHunt().ShouldSpawnToken())
        UpdateToken(season->TokenId());
    else
        _seasonHuntGroup->SetActive(false);
}
void SeasonTokenDisplayWidget::UpdateToken(const std::string& tokenId) {
    _seasonHuntGroup->SetActive(false);
    Clean();
    Request(SeasonTokenConfiguration::AddressOf(tokenId));
}
void SeasonTokenDisplayWidget::OnRequestSuccess(const Engine::Ref<SeasonTokenConfiguration>& asset) {
    // The group comes first, so the count also appears where content has set no parent or image
    // for a model.
    _seasonHuntGroup->SetActive(true);
    if (!_seasonHuntTokenParent || !_seasonHuntImage)
        return;
    // A second report or another token id would otherwise leave two models below the same parent.
    Engine::Destroy(_token);
    _token = Engine::Ref(&Engine::Copy(*asset->MenuToken(), _seasonHuntTokenParent.Get()));
    // Turned on after the copy is made, so that the image does not appear ahead of its model.
    _seasonHuntImage->Object().SetActive(true);
}
void SeasonTokenDisplayWidget::OnRequestError() { _seasonHuntGroup->SetActive(false); }

void SeasonTokenDisplayWidget::UpdateSeasonHuntDisplay(bool isPickup) {
    const auto season = PresentSeason();
    if (!season)
        return _seasonHuntGroup->SetActive(false);
    // An expired season is gated even when complete; one that merely reached its time gate is not
    // gated once complete.
    const bool timeGated = season->IsExpired() || (season->ReachedTimeGate() && !season->IsComplete());
    UpdateText(*season, isPickup, false, timeGated);
    // A pickup leaves the gate as it is for now: the count it has just filled must stay readable
    // until AnimateInOut has slid it out.
    if (!isPickup)
        SetTimeGated(timeGated);
    else if (season->CurrentDisplayProgress() == 0)  // this token has brought a reward
        AnimateDisplay(timeGated);
}
void SeasonTokenDisplayWidget::UpdateText(const Meta::SeasonHunt& hunt, bool isPickup, bool afterAnimation,
                                          bool timeGated) {
    const bool showsPickup = isPickup && !afterAnimation;
    // A pickup is written even when gated; at the start of a run and after the animation a gated
    // season has no count.
    if (!showsPickup && timeGated)
        return _seasonHuntText->SetText("");
    // Outside a pickup the target is the span between two rewards: with the previous one at 10 and
    // the next at 30 it is 20.
    const int target =
        showsPickup ? hunt.RelativeDisplayTarget() : hunt.NextRewardTarget() - hunt.PreviousRewardTarget();
    int progress = hunt.CurrentDisplayProgress();
    // With a target of 20, the pickup that brings progress back to 0 shows 20/20. The call after
    // the animation has showsPickup false and writes 0 against the next span.
    if (hunt.IsComplete() || (showsPickup && progress == 0))
        progress = target;  // the count that was just filled reads as full
    if (_debug)
        Engine::LogInfo(Engine::Format("Current value {0} tarrget value {1} relative display target {2}", progress,
                                       target, hunt.RelativeDisplayTarget()));
    _scoreStringBuilder.clear();
    Components::Utilities::StringBuilderExtensions::Concat(_scoreStringBuilder, progress);
    _scoreStringBuilder += TokenSeparator;
    Components::Utilities::StringBuilderExtensions::Concat(_scoreStringBuilder, target);
    _seasonHuntText->SetText(_scoreStringBuilder);
}

void SeasonTokenDisplayWidget::AnimateDisplay(bool timeGated) {
    if (_rotationGlowAnimation)
        _rotationGlowAnimation->Play();
    Engine::Start(*this, AnimateInOut(Engine::Ref(this), timeGated));
}
// Static and with parameters by value, because a coroutine keeps its own copies of them across the
// waits.
Engine::Routine SeasonTokenDisplayWidget::AnimateInOut(Engine::Ref<SeasonTokenDisplayWidget> self, bool timeGated) {
    co_await Engine::Seconds(self->_slideOutDelay);
    self->_animation->Play(SlideOutAnimation);
    // Without such a state the wait is zero seconds, and the new count still follows.
    const auto* const slide = self->_animation->FindState(SlideOutAnimation);
    co_await Engine::Seconds(slide ? slide->Length() : 0.0f);
    // Gate and text change between the two slides, so the switch is not seen. The gate is the one
    // worked out at the pickup, not a fresh one.
    self->SetTimeGated(timeGated);
    // Asked anew, since the season may have ended during the waits; the old text then stays.
    if (const auto season = PresentSeason())
        self->UpdateText(*season, true, true, timeGated);
    self->_animation->Play(SlideInAnimation);
}
// Exactly one of the two groups is opaque. Both objects stay active, since just their alpha
// changes.
void SeasonTokenDisplayWidget::SetTimeGated(bool gated) const {
    _timeGatedGroup->SetAlpha(gated ? 1.0f : 0.0f);
    _progressTextGroup->SetAlpha(gated ? 0.0f : 1.0f);
}

void Describe(Engine::TypeBuilder<SeasonTokenConfiguration>& type) {
    type.Base<Common::KeyDataAsset>()
        .Field<&SeasonTokenConfiguration::_gameToken>()
        .Field<&SeasonTokenConfiguration::_menuToken>();
}
void Describe(Engine::TypeBuilder<SeasonHuntTokenLoader>& type) {
    using Self = SeasonHuntTokenLoader;
    type.Base<Engine::Component>()
        .Field<&Self::_desiredScale>()
        .Field<&Self::_useMenuToken>()
        .Field<&Self::_loadOnEnable>();
}
// The fields marked MayBeNone are the ones tested before use above; the others are used untested,
// so a field that becomes optional needs both the mark and a test.
void Describe(Engine::TypeBuilder<SeasonTokenDisplayWidget>& type) {
    using Engine::MayBeNone;
    using Self = SeasonTokenDisplayWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_seasonHuntTokenParent>(MayBeNone())
        .Field<&Self::_seasonHuntImage>(MayBeNone())
        .Field<&Self::_seasonHuntGroup>()
        .Field<&Self::_seasonHuntText>()
        .Field<&Self::_progressTextGroup>()
        .Field<&Self::_timeGatedGroup>()
        .Field<&Self::_animation>()
        .Field<&Self::_rotationGlowAnimation>(MayBeNone())
        .Field<&Self::_slideOutDelay>()
        .Field<&Self::_debug>();
}
static void Describe(Engine::TypeBuilder<SeasonTokenPicture>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<SeasonTokenPicture> seasonTokenPicture;
static const Engine::Described<SeasonTokenConfiguration> seasonTokenConfiguration;
static const Engine::Described<SeasonHuntTokenLoader> seasonHuntTokenLoader;
static const Engine::Described<SeasonTokenDisplayWidget> seasonTokenDisplayWidget;

}  // namespace QARVO::Dunrail
