/*
 * Takes the player from the world map to the main menu or to the loading of another city. The
 * close button and the back action both ask for the selected city; SelectCityAndExitScreen
 * replaces a city that may not be played, unloads the globe and hands over to Travel or GoHome.
 * _isLeaving lets one exit through for each showing.
 */
#include "Screens/WorldMap/MapExitFlowHelper.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Collection/CitiesManager.h"
#include "Screens/WorldMap/CityLoading.h"
#include "Screens/WorldMap/WorldMapRecords.h"
#include "UI/Controls/Buttons.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void MapExitFlowHelper::OnCreated() {
    _slice->OnInitialize.Add({this, &MapExitFlowHelper::Initialize});
    _slice->OnPrepareShow.Add({this, &MapExitFlowHelper::PrepareShow});
    // Back is listened for from PrepareShow until here, so a hidden map doesn't answer it.
    _slice->OnPrepareHide.Add({this, [this] { _back.End(); }});
}
void MapExitFlowHelper::Initialize() { _closeButton->OnClick.Add({this, &MapExitFlowHelper::ExitWithSelectedCity}); }
void MapExitFlowHelper::PrepareShow() {
    if (const auto state = _slice->NavigationContext()->TryGet<WorldMapStateInfo>())
        _globeController = state->GlobeController;
    _isLeaving = false;
    _back = _slice->ListenOnTop(_backHandlingEvent, [this] { ExitWithSelectedCity(); });
}
// Travel finds this city selected already and goes home, unless it may not be played and a
// fallback is taken.
void MapExitFlowHelper::ExitWithSelectedCity() { SelectCityAndExitScreen(AppManagers::Cities().CurrentSelectedCity()); }

void MapExitFlowHelper::SelectCityAndExitScreen(std::shared_ptr<Meta::MapCity> requestedCity) {
    // A tap on the close button followed by back would otherwise unload and navigate twice.
    if (std::exchange(_isLeaving, true))
        return;
    const auto& cities = AppManagers::Cities();
    // The featured city may be played without being owned. Cities are compared by id, and there
    // may be no featured one.
    const auto mayBePlayed = [&](const Meta::MapCity& city) {
        return city.IsOwned() || (cities.FeaturedCity() && cities.FeaturedCity()->ID() == city.ID());
    };
    // An empty request passes by this and leads home, as does a fallback that turns out empty.
    if (requestedCity && !mayBePlayed(*requestedCity)) {
        const auto instead = cities.GetCurrentFallbackCity();
        Engine::LogInfo(
            Engine::Format("Requested city, ID: {0} is inaccessible! Will attempt to load {1} as a fallback.",
                           requestedCity->ID(), instead ? instead->ID() : std::string()));
        requestedCity = instead;
    }
    if (_globeController)
        _globeController->UnloadMap();
    if (requestedCity)
        Travel(*requestedCity);
    else
        GoHome();
}

void MapExitFlowHelper::Travel(const Meta::MapCity& city) {
    const auto selected = AppManagers::Cities().CurrentSelectedCity();
    // The city is in use already, so there is nothing to load.
    if (selected && selected->ID() == city.ID()) {
        GoHome();
        if (city.IsTemporarilyOwned())
            _startRunEvent->Raise();
        return;
    }
    auto state = std::make_shared<CityLoadingStateInfo>();
    state->CityData = city.MapCityData;
    // Stands in for the start event above: a city owned for a time goes straight into a run, here
    // by way of the loading view.
    state->AutoStartRun = city.IsTemporarilyOwned();
    _cityLoadingView->NavigateToHereAnyway(std::move(state));
}
/// Queued, for a run that starts in the same call opens its own view in place of this one.
void MapExitFlowHelper::GoHome() { _mainMenuView->NavigateToHereAnyway(); }

void Describe(Engine::TypeBuilder<MapExitFlowHelper>& type) {
    using Self = MapExitFlowHelper;
    type.Base<Engine::Component>()
        .Field<&Self::_slice>()
        .Field<&Self::_startRunEvent>()
        .Field<&Self::_closeButton>()
        .Field<&Self::_mainMenuView>()
        .Field<&Self::_cityLoadingView>()
        .Field<&Self::_backHandlingEvent>();
}
static const Engine::Described<MapExitFlowHelper> mapExitFlowHelperDescription;

}  // namespace QARVO::Dunrail
