/*
 * Shows the way to the map and counts down the featured city's time. OnCreated decides once
 * whether the button is seen and finds the end time; each update then only subtracts the present
 * time from it, and the slot is looked up again when the featured city changes.
 */
#include "Screens/WorldMap/WorldTourWidget.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void WorldTourWidget::OnCreated() {
    const bool isActive = AppManagers::Cities().IsWorldMapActive();
    _worldMapButton->SetActive(isActive);
    if (!isActive)
        return;
    // Subscribed only if the map is active at creation. The end time is found before the refresh,
    // which counts from it.
    _featuredCityChanged =
        AppManagers::Cities().OnFeaturedCityChanged.Subscribe({this, [this](const auto&, const auto&) {
                                                                   FindEndTime();
                                                                   RefreshFeaturedCityTimer();
                                                               }});
    FindEndTime();
}
void WorldTourWidget::FindEndTime() {
    const Meta::Data::TimeSlotData* const slot = AppManagers::Cities().FeaturedCityTimeSlot();
    // Without a slot the end is the present moment, which leaves no time to count.
    _featuredCityEndTime = slot ? AppManagers::Scheduler().GetTimeSlotStatus(slot).EndTime : AppCore::ClientTime();
}
void WorldTourWidget::RefreshFeaturedCityTimer() {
    const auto& cities = AppManagers::Cities();
    if (!cities.IsWorldMapActive())
        return;
    const bool isFeatured = cities.FeaturedCity() != nullptr;
    _featuredCityTimerElements->SetActive(isFeatured);
    if (!isFeatured)
        return;
    // With an end at 18:00 and a clock at 17:30, thirty minutes are shown.
    _featuredCityTimer->SetTimeSpan(_featuredCityEndTime - AppCore::ClientTime());
    _featuredCityName->SetText(LocalizationHelper::GetCityName(cities.FeaturedCity()->ID()));
}

void Describe(Engine::TypeBuilder<WorldTourWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&WorldTourWidget::_featuredCityTimerElements>()
        .Field<&WorldTourWidget::_featuredCityTimer>()
        .Field<&WorldTourWidget::_featuredCityName>()
        .Field<&WorldTourWidget::_worldMapButton>();
}
static const Engine::Described<WorldTourWidget> worldTourWidgetDescription;

}  // namespace QARVO::Dunrail
