/*
 * Plays the celebration of a newly owned city, with its counter, and the dismissal that ends it.
 * Initialize sets the starting look, DoCityUnlockRoutine runs background, icon, name and counter
 * in turn with the stars on a clock of their own, and DoDismissRoutine drops the icon and then
 * fades the foreground and the background. Times and curves come from MapConfig. An effect that is
 * awaited holds up the next step, while one that is merely started runs beside it.
 */
#include "Screens/WorldMap/CityRevealWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Collection/CitiesManager.h"
#include "Presentation/Effects/AnimationCurveTweens.h"
#include "Screens/WorldMap/MapCityIcon.h"
#include "Screens/WorldMap/MapConfig.h"

namespace QARVO::Dunrail {

static int OwnedCities() { return Meta::AppManagers::Cities().OwnedCitiesAmount(); }
static int AllCities() { return static_cast<int>(Meta::AppManagers::Cities().GetCities().size()); }

// The counter

void MapCityMultiplier::SetValue(int ownedCities, int totalCities) {
    _cityAmountLabel->SetText(Engine::Format(OwnedCitiesFormat, ownedCities, totalCities));
}
// A pop still under way is stopped first, or two of them would set the scale of the same label.
void MapCityMultiplier::StartRefreshAnimation() {
    _pop.Stop();
    _pop = Engine::Start(*this, Pop());
}
Engine::Routine MapCityMultiplier::Pop() {
    const AnimationCurveSet& curves = _mapConfig->PopMultiplierAnimation;
    const float duration = curves.Duration();
    bool isRefreshed = false;
    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        // Swaps the number in the first frame past a share of the duration: with 2 seconds and a
        // share of 0.5, once 1 second is over. The exchange keeps later frames from setting it
        // again.
        if (elapsed > duration * _mapConfig->RefreshMultiplierValueTime && !std::exchange(isRefreshed, true))
            SetValue(OwnedCities(), AllCities());
        _cityAmountLabel->GetTransform().SetLocalScale(
            {curves.ScaleX.Evaluate(elapsed), curves.ScaleY.Evaluate(elapsed), 1.0f});
        co_await Engine::NextFrame();
    }
    // The curves need not end at 1, so the label is put back to its plain size.
    _cityAmountLabel->GetTransform().SetLocalScale(Engine::One);
}

// The celebration

void CityRevealWidget::Initialize(const std::string& cityId) {
    // The id is copied into the function, as the label may call it after the caller's string is
    // gone.
    _cityNameLabel->SetText([cityId] { return LocalizationHelper::GetCityName(cityId); });
    _cityIconWidget->SetCity(cityId);
    _cityIconWidget->SetHidden();
    _cityIconWidget->Object().SetActive(false);
    _glowCanvasGroup->SetAlpha(0.0f);
    _nameLabelAndMultiplierGroup->SetAlpha(0.0f);
    _starParticles->SetActive(false);
    // The new city already counts among the owned ones, so one is taken off: with 4 of 9 owned the
    // counter starts at 3/9, and Pop later turns it into 4/9.
    _cityMultiplierWidget->SetValue(OwnedCities() - 1, AllCities());
}

void CityRevealWidget::DoCityUnlockRoutine(Callback onDone) {
    Engine::Start(*this, PlayStars());
    Engine::Start(*this, Unlock(std::move(onDone)));
}
Engine::Routine CityRevealWidget::PlayStars() {
    co_await Engine::Seconds(_mapConfig->StarVFXStartTime);
    _starParticles->SetActive(true);
    co_await Engine::Seconds(_mapConfig->StarVFXDuration);
    _starParticles->SetActive(false);
}
Engine::Routine CityRevealWidget::Unlock(Callback onDone) {
    using Tweens = AnimationCurveTweens;
    if (_backgroundImage)
        co_await Tweens::DoImageFade(_backgroundImage, _mapConfig->FadeBackgroundInCurve);
    Engine::Start(*this, Tweens::DoCanvasGroupFade(_glowCanvasGroup, _mapConfig->GlowLifeTimeFadeCurve));
    co_await Tweens::DoScale(_cityIconWidget->Object(), _mapConfig->CityIconScaleInAnimation);
    Engine::Start(*this,
                  Tweens::DoCanvasGroupFade(_nameLabelAndMultiplierGroup, _mapConfig->FadeInLableAndMultiplierCurve));
    co_await _cityIconWidget->DoRevealAndShineAnimation();
    Common::Raise(_updateCityMultiplierEvent);
    _cityMultiplierWidget->StartRefreshAnimation();
    // StartRefreshAnimation returns at once, so the length of the pop is waited for here before
    // onDone is called.
    co_await Engine::Seconds(_mapConfig->PopMultiplierAnimation.Duration());
    if (onDone)
        onDone();
}

void CityRevealWidget::DoDismissRoutine(Callback onDone) {
    // Stops what this widget has running, or an unfinished celebration would go on beside the
    // dismissal; its onDone is then not called. This has to come before Dismiss is started, which
    // would otherwise be stopped as well.
    Engine::StopAll(*this);
    Engine::Start(*this, Dismiss(std::move(onDone)));
}
Engine::Routine CityRevealWidget::Dismiss(Callback onDone) {
    co_await DropIcon();
    co_await AnimationCurveTweens::DoCanvasGroupFade(_foregroundCanvasGroup, _mapConfig->FadeOutForegroundCanvasCurve);
    if (_backgroundImage)
        co_await AnimationCurveTweens::DoImageFade(_backgroundImage, _mapConfig->FadeBackgroundOutCurve);
    if (onDone)
        onDone();
}
// The curve gives the height itself, not a distance from the start, so the icon's own y plays no
// part; x and z are kept.
Engine::Routine CityRevealWidget::DropIcon() {
    const Engine::Curve& curve = _mapConfig->CityIconFallCurve;
    const float duration = curve.Length();
    Engine::Transform& icon = _cityIconWidget->GetTransform();
    const Engine::Vec3 start = icon.LocalPosition();
    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        icon.SetLocalPosition({start.x, curve.Evaluate(elapsed / duration), start.z});
        co_await Engine::NextFrame();
    }
    icon.SetLocalPosition({start.x, curve.Evaluate(duration), start.z});
}

void Describe(Engine::TypeBuilder<MapCityMultiplier>& type) {
    type.Base<Engine::Component>()
        .Field<&MapCityMultiplier::_mapConfig>()
        .Field<&MapCityMultiplier::_cityAmountLabel>();
}
void Describe(Engine::TypeBuilder<CityRevealWidget>& type) {
    using Self = CityRevealWidget;
    const Engine::MayBeNone mayBeNone;
    type.Base<Engine::Component>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_backgroundImage>(mayBeNone)
        .Field<&Self::_glowCanvasGroup>()
        .Field<&Self::_starParticles>()
        .Field<&Self::_nameLabelAndMultiplierGroup>()
        .Field<&Self::_cityMultiplierWidget>()
        .Field<&Self::_foregroundCanvasGroup>()
        .Field<&Self::_cityNameLabel>()
        .Field<&Self::_cityIconWidget>()
        .Field<&Self::_updateCityMultiplierEvent>(mayBeNone);
}
static const Engine::Described<MapCityMultiplier> mapCityMultiplierDescription;
static const Engine::Described<CityRevealWidget> cityRevealWidgetDescription;

}  // namespace QARVO::Dunrail
