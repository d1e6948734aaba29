#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

#include <functional>
#include <string>

namespace Engine {
class CanvasGroup;
class RawImage;
class TextLabel;
}  // namespace Engine
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class MapCityIcon;
class MapConfig;

/// How many of the cities are the player's.
class MapCityMultiplier final : public Engine::Component {
public:
    static constexpr const char* OwnedCitiesFormat = "{0}/{1}";

    void SetValue(int ownedCities, int totalCities);
    void StartRefreshAnimation();  // it swells, and shows the new number on the way

private:
    friend void Describe(Engine::TypeBuilder<MapCityMultiplier>& type);
    Engine::Routine Pop();

    // Set in content.
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<Engine::TextLabel> _cityAmountLabel;

    Engine::RoutineHandle _pop;
};

/// Celebrates a city that has just become the player's own.
class CityRevealWidget final : public Engine::Component {
public:
    using Callback = std::function<void()>;

    void Initialize(const std::string& cityId);
    void DoCityUnlockRoutine(Callback onDone);
    void DoDismissRoutine(Callback onDone);  // also out of an unfinished celebration

private:
    friend void Describe(Engine::TypeBuilder<CityRevealWidget>& type);
    Engine::Routine Unlock(Callback onDone);
    Engine::Routine PlayStars();
    Engine::Routine Dismiss(Callback onDone);
    Engine::Routine DropIcon();

    // Set in content.
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<Engine::RawImage> _backgroundImage;
    Engine::Ref<Engine::CanvasGroup> _glowCanvasGroup;
    Engine::Ref<Engine::SceneObject> _starParticles;  // they fly when it is shown
    Engine::Ref<Engine::CanvasGroup> _nameLabelAndMultiplierGroup;
    Engine::Ref<MapCityMultiplier> _cityMultiplierWidget;
    Engine::Ref<Engine::CanvasGroup> _foregroundCanvasGroup;
    Engine::Ref<BaseLocalized> _cityNameLabel;
    Engine::Ref<MapCityIcon> _cityIconWidget;
    Engine::Ref<Common::EventChannel> _updateCityMultiplierEvent;
};

}  // namespace QARVO::Dunrail
