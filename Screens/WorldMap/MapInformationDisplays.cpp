/*
 * Shows the time left in a season and fades the display in or out. SetData supplies the end time,
 * which Show and Refresh compare with the client's clock. Show acts only while time remains, and
 * Refresh, meant to run again and again, hides the display once it is up. Both directions go
 * through FadeTo, which remembers its last goal.
 */
#include "Screens/WorldMap/MapInformationDisplays.h"

#include "App/AppCore.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Meta/Goals/SeasonHunt.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

void MapInformationDisplays::SetData(const Meta::SeasonHunt& seasonHunt) {
    _seasonEndTime = seasonHunt.TimeSlot.EndTime;
}
void MapInformationDisplays::Refresh() {
    const Engine::TimeSpan left = _seasonEndTime - AppCore::ClientTime();
    // Exactly zero counts as over. Refresh never fades back in, so after a later end time is set
    // Show has to be called.
    if (left > Engine::TimeSpan())
        _timeIndicator->SetTimeSpan(left);
    else
        Hide();
}
void MapInformationDisplays::Show() {
    if (_seasonEndTime > AppCore::ClientTime())
        FadeTo(1.0f);
}
void MapInformationDisplays::Hide() { FadeTo(0.0f); }

void MapInformationDisplays::FadeTo(float alpha) {
    if (!_canvasGroup)
        return Object().SetActive(alpha > 0.0f);
    // Without this check, repeated calls to Hide would restart the fade each time and it would
    // hardly advance. The goal starts at 1, so a first Show changes nothing.
    if (std::exchange(_goal, alpha) == alpha)  // it is asked in each frame
        return;
    // The old tween must end first, or two would write the opacity. The new one starts from the
    // present alpha, so a fade turned round halfway doesn't jump.
    _currentTween.Kill();
    _currentTween = Engine::TweenValue<float>(
        *this, [this] { return _canvasGroup->Alpha(); }, [this](float now) { _canvasGroup->SetAlpha(now); }, alpha,
        _fadeDuration, {.curve = _fadeCurve});
}

void Describe(Engine::TypeBuilder<MapInformationDisplays>& type) {
    using Self = MapInformationDisplays;
    type.Base<Engine::Component>()
        .Field<&Self::_timeIndicator>()
        .Field<&Self::_canvasGroup>(Engine::MayBeNone())
        .Field<&Self::_fadeCurve>()
        .Field<&Self::_fadeDuration>();
}
static const Engine::Described<MapInformationDisplays> mapInformationDisplaysDescription;

}  // namespace QARVO::Dunrail
