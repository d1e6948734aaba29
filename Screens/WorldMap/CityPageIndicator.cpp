/*
 * Fills a page dot with one city: the dot takes the city's id as its name, passes the id to its
 * icon widget for the picture and the label, and turns its marker on if that city is the selected
 * one.
 */
#include "Screens/WorldMap/CityPageIndicator.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/Collection/CitiesManager.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

void CityIconWidget::SetCity(const std::string& id) {
    _cityId = id;
    _imageLoader->Request("icon_city_" + id + "_01");
    // The label gets a function instead of a finished string. It reads _cityId through this, so it
    // yields the name of the city that was set last.
    if (_cityNameLabel)
        _cityNameLabel->SetText([this] { return GetLocalizedCityName(); });
}
void CityIconWidget::Cleanup() { _imageLoader->Clean(); }
std::string CityIconWidget::GetLocalizedCityName() const { return LocalizationHelper::GetCityName(_cityId); }

void CityPageIndicator::SetCity(const std::string& cityId) {
    SetName(cityId);
    _cityIconWidget->SetCity(cityId);
    // The selection is read once per call, so a later change of it shows only after another
    // SetCity. With no city selected the marker goes off.
    const auto selected = Meta::AppManagers::Cities().CurrentSelectedCity();
    if (_selectedCityIndicator)
        _selectedCityIndicator->SetActive(selected && selected->ID() == cityId);
}

void Describe(Engine::TypeBuilder<CityIconWidget>& type) {
    type.Base<Engine::Component>().Field<&CityIconWidget::_imageLoader>().Field<&CityIconWidget::_cityNameLabel>(
        Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<CityPageIndicator>& type) {
    type.Base<PageIndicator>()
        .Field<&CityPageIndicator::_cityIconWidget>()
        .Field<&CityPageIndicator::_selectedCityIndicator>(Engine::MayBeNone());
}
static const Engine::Described<CityIconWidget> cityIconWidgetDescription;
static const Engine::Described<CityPageIndicator> cityPageIndicatorDescription;

}  // namespace QARVO::Dunrail
