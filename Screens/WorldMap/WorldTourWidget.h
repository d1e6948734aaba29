#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class UITimeIndicator;

/// The way from the home screen to the map, and how long the featured city stays open for everybody.
class WorldTourWidget final : public Engine::Component {
public:
    void RefreshFeaturedCityTimer();

protected:
    void OnCreated() override;
    void OnUpdate() override { RefreshFeaturedCityTimer(); }

private:
    friend void Describe(Engine::TypeBuilder<WorldTourWidget>& type);
    void FindEndTime();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _featuredCityTimerElements;
    Engine::Ref<UITimeIndicator> _featuredCityTimer;
    Engine::Ref<Engine::TextLabel> _featuredCityName;
    Engine::Ref<Engine::SceneObject> _worldMapButton;

    Engine::DateTime _featuredCityEndTime;
    Engine::Subscription _featuredCityChanged;
};

}  // namespace QARVO::Dunrail
