/*
 * Shows how long a power-up still lasts, and keeps its indicator up through a cooldown that
 * follows. ShowIndicator makes it visible; OnUpdate then reads the duration and cooldown variables
 * each frame and hides it when both have run out. Shown and Hidden pass the indicator itself to
 * the listeners, so that the screen can arrange those that are active.
 */
#include "Screens/Run/PowerupIndicator.h"

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Variables/Variables.h"
#include "UI/Line.h"
#include "UI/Readouts/ProgressBar.h"

namespace QARVO::Dunrail {

float PowerupIndicator::Duration() const { return _durationVariable->Value(); }
// A power-up without a cooldown variable never rests, so its indicator goes as soon as the
// duration is over.
bool PowerupIndicator::InCooldown() const { return _cooldownVariable && _cooldownVariable->Value() > 0.0f; }
bool PowerupIndicator::ShouldHideIndicator() const {
    // Asks for a visible canvas first, so that Hidden is raised once and not in every frame after
    // hiding.
    return _rootCanvas->Alpha() > 0.0f && !InCooldown() && Duration() <= 0.0f;
}
void PowerupIndicator::SetPosition(Engine::Vec2 place) {
    GetTransform().Rectangle()->SetAnchoredPosition({place.x, place.y, 0.0f});
}

void PowerupIndicator::Initialize() {
    _isShown = true;
    RefreshCount();
    ShowDuration();
    if (ShouldHideIndicator())
        HideIndicator();
}
void PowerupIndicator::ShowIndicator() {
    _isShown = true;
    _rootCanvas->SetAlpha(1.0f);
    RefreshCount();
    _durationBarCanvas->SetAlpha(1.0f);
    ShowDuration();
    // Raised last, when the indicator is fully set up. The screen sorts by Duration in response,
    // so the duration variable should hold its new value before ShowIndicator is called.
    Shown.Raise(*this);
}
void PowerupIndicator::HideIndicator() {
    _isShown = false;
    _rootCanvas->SetAlpha(0.0f);
    _durationBarCanvas->SetAlpha(0.0f);
    Hidden.Raise(*this);
}

void PowerupIndicator::RefreshCount() {
    // The count is read here and not in OnUpdate, so a change shows only with the next
    // ShowIndicator or Initialize.
    _countLabel->Object().SetActive(_powerUpCountVariable.Get() != nullptr);
    if (_powerUpCountVariable)
        _countLabel->SetText(Line(_powerUpCountVariable->Value()));
}
void PowerupIndicator::ShowDuration() {
    _durationBar->Set(Duration());
    _durationBar->UpdateVisuals(true);
    _durationBarBase->SetColor(_durationBarGradient.Evaluate(Duration()));
}
void PowerupIndicator::OnUpdate() {
    // Only ShowIndicator brings the bar back. With the duration at 0 and 3 left of the cooldown,
    // the bar goes but the root stays; at 0 for both, the root goes too.
    if (_durationBarCanvas->Alpha() > 0.0f) {
        ShowDuration();
        if (Duration() <= 0.0f)
            _durationBarCanvas->SetAlpha(0.0f);
    }
    if (ShouldHideIndicator())
        HideIndicator();
    const bool rests = InCooldown() && Duration() <= 0.0f;
    // Playing and resting already agree, so there is nothing to change. Without this the clip
    // would be started anew in every frame of the cooldown.
    if (!_cooldownAnimation || _cooldownAnimation->IsPlaying() == rests)
        return;
    if (rests)
        _cooldownAnimation->Play();
    else
        _cooldownAnimation->Stop();
}

void Describe(Engine::TypeBuilder<PowerupIndicator>& type) {
    using Self = PowerupIndicator;
    type.Base<Engine::Component>()
        .Field<&Self::_rootCanvas>()
        .Field<&Self::_durationBarCanvas>()
        .Field<&Self::_countLabel>()
        .Field<&Self::_durationBar>()
        .Field<&Self::_durationBarBase>()
        .Field<&Self::_durationBarGradient>()
        .Field<&Self::_powerUpCountVariable>(Engine::MayBeNone())
        .Field<&Self::_durationVariable>()
        .Field<&Self::_cooldownVariable>(Engine::MayBeNone())
        .Field<&Self::_cooldownAnimation>(Engine::MayBeNone())
        .Operation("ShowIndicator", &Self::ShowIndicator);
}
static const Engine::Described<PowerupIndicator> powerupIndicatorDescription;

}  // namespace QARVO::Dunrail
