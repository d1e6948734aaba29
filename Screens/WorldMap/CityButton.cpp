/*
 * Shows a city's name and a sprite that tells how the player stands to it. SetData must come
 * first, since the name and the state both read City. Refresh picks the sprite anew after the
 * selection or the ownership has changed.
 */
#include "Screens/WorldMap/CityButton.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Meta/Collection/CitiesManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

void CityButton::SetData(CityPointer city, Engine::Ref<Engine::Transform> target) {
    City = std::move(city);
    Target = std::move(target);
    SetupState();
    // The label gets a function, not a finished string, so the name is worked out from City
    // whenever the label asks.
    _cityNameLabel->SetText([this] { return GetLocalizedCityName(); });
}
std::string CityButton::GetLocalizedCityName() const { return LocalizationHelper::GetCityName(City->ID()); }

void CityButton::SetupState() {
    const auto selected = Meta::AppManagers::Cities().CurrentSelectedCity();
    // The order matters: a selected city shows as selected even when it is only lent, and a lent
    // one as temporary even if it also counts as owned.
    const CityUIState state = selected && selected->ID() == City->ID() ? CityUIState::Selected
                              : City->IsTemporarilyOwned()             ? CityUIState::TemporaryOwned
                              : City->IsOwned()                        ? CityUIState::PermanentlyOwned
                                                                       : CityUIState::Locked;
    // The first entry for the state wins; without one the button keeps its present sprite.
    const auto look = std::ranges::find(_states, state, &CityButtonState::State);
    if (look != _states.end())
        _buttonImage->SetSprite(look->ButtonSprite);
}
void CityButton::SetAlpha(float alpha) {
    if (_canvasGroup)
        _canvasGroup->SetAlpha(alpha);
}

void Describe(Engine::TypeBuilder<CityButton::CityButtonState>& type) {
    type.Field<&CityButton::CityButtonState::State>().Field<&CityButton::CityButtonState::ButtonSprite>();
}
void Describe(Engine::TypeBuilder<CityButton>& type) {
    type.Base<Engine::Component>()
        .Field<&CityButton::_canvasGroup>(Engine::MayBeNone())
        .Field<&CityButton::_buttonImage>()
        .Field<&CityButton::_states>()
        .Field<&CityButton::_cityNameLabel>()
        .Operation("Clicked", &CityButton::Clicked);
}
static const Engine::Described<CityButton::CityButtonState> cityButtonStateDescription;
static const Engine::Described<CityButton> cityButtonDescription;

}  // namespace QARVO::Dunrail
