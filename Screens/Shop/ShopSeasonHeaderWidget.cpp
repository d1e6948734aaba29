/*
 * Shows the featured city's picture while a season is running and hides it otherwise, checking on
 * enabling and whenever game data has been processed.
 */
#include "Screens/Shop/ShopSeasonHeaderWidget.h"

#include "App/AppManagers.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void ShopSeasonHeaderWidget::OnEnabled() {
    _processed =
        Meta::GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &ShopSeasonHeaderWidget::Refresh});
    // The subscription ends while this is disabled, so what changed meanwhile must be caught up
    // here.
    Refresh();
}
void ShopSeasonHeaderWidget::Refresh() {
    const bool isOn = AppManagers::SeasonHunt().RunningSeason() != nullptr;
    _cityImageRoot->SetActive(isOn);
    // For a city called "rome" this requests "icon_city_rome_01".
    if (isOn)
        _seasonImageLoader->Request("icon_city_" + AppManagers::Cities().GetFeaturedOrDefault() + "_01");
}

void Describe(Engine::TypeBuilder<ShopSeasonHeaderWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&ShopSeasonHeaderWidget::_seasonImageLoader>()
        .Field<&ShopSeasonHeaderWidget::_cityImageRoot>();
}
static const Engine::Described<ShopSeasonHeaderWidget> shopSeasonHeaderWidget;

}  // namespace QARVO::Dunrail
