#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Screens/WorldMap/WorldMapRecords.h"

namespace Engine {
class CanvasGroup;
class Image;
class Sprite;
}  // namespace Engine

namespace QARVO::Dunrail {

class BaseLocalized;

/// The flat button of a city, above its marker on the globe.
class CityButton final : public Engine::Component {
public:
    struct CityButtonState {
        CityUIState State = CityUIState::None;
        Engine::Ref<Engine::Sprite> ButtonSprite;
    };
    using CityPointer = std::shared_ptr<Meta::MapCity>;
    Engine::Signal<const CityPointer&> OnClicked;

    Engine::Ref<Engine::Transform> Target;  // the marker that it follows
    CityPointer City;

    void SetData(CityPointer city, Engine::Ref<Engine::Transform> target);
    void Refresh() { SetupState(); }
    void SetAlpha(float alpha);
    void Clicked() { OnClicked.Raise(City); }
    std::string GetLocalizedCityName() const;

private:
    friend void Describe(Engine::TypeBuilder<CityButton>& type);
    void SetupState();

    // Set in content.
    Engine::Ref<Engine::CanvasGroup> _canvasGroup;
    Engine::Ref<Engine::Image> _buttonImage;
    std::vector<CityButtonState> _states;
    Engine::Ref<BaseLocalized> _cityNameLabel;
};

}  // namespace QARVO::Dunrail
