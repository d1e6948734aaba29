#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Tween.h"

namespace Engine {
class CanvasGroup;
}

namespace QARVO::Dunrail {

class UITimeIndicator;
namespace Meta {
class SeasonHunt;
}

/// Tells over the map how long the season lasts.
class MapInformationDisplays final : public Engine::Component {
public:
    void SetData(const Meta::SeasonHunt& seasonHunt);
    void Refresh();
    void Show();
    void Hide();

private:
    friend void Describe(Engine::TypeBuilder<MapInformationDisplays>& type);
    void FadeTo(float alpha);

    // Set in content.
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<Engine::CanvasGroup> _canvasGroup;  // without one it comes and goes at once
    Engine::Curve _fadeCurve = Engine::Curve::Linear();
    float _fadeDuration = 0.3f;  // seconds

    Engine::DateTime _seasonEndTime;  // long ago: there is no season
    Engine::Tween _currentTween;
    float _goal = 1.0f;  // opacity to which it fades
};

}  // namespace QARVO::Dunrail
