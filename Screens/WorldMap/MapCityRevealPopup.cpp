/*
 * Leads the player through the celebration of one city. PrepareShow takes the city from the
 * navigation context and sets up the widget, Show starts the unlocking and lets the OK button grow
 * in when the widget calls back, and a click on OK dismisses the widget before navigation goes
 * back.
 */
#include "Screens/WorldMap/MapCityRevealPopup.h"

#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Effects/AnimationCurveTweens.h"
#include "Screens/WorldMap/CityRevealWidget.h"
#include "Screens/WorldMap/MapConfig.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

void MapCityRevealPopup::OnCreated() {
    _slice->OnPrepareShow.Add({this, &MapCityRevealPopup::PrepareShow});
    _slice->OnShow.Add({this, &MapCityRevealPopup::Show});
    _okButton->OnClick.Add({this, &MapCityRevealPopup::HandleOkClicked});
}
void MapCityRevealPopup::PrepareShow() {
    // Cleared at each opening, or the OK button would stay dead after the first closing.
    _isClosing = false;
    _cityRevealContext = _slice->NavigationContext()->TryGet<CityRevealContext>();
    if (!_cityRevealContext)
        return UiLog().Error(
            "Opened city reveal popup without sending data about which city to reveal, should never happen!");
    _cityRevealWidget->Initialize(_cityRevealContext->CityID);
    _okButton->Object().SetActive(false);
}
void MapCityRevealPopup::Show() {
    // Without a context PrepareShow has not initialized the widget, so nothing is played.
    if (_cityRevealContext)
        _cityRevealWidget->DoCityUnlockRoutine([this] {
            Engine::Start(*this,
                          AnimationCurveTweens::DoScale(_okButton->Object(), _mapConfig->OkButtonScaleAnimation));
        });
}
void MapCityRevealPopup::HandleOkClicked() {
    // Further clicks during the dismissal are ignored; otherwise GoBack would run once for each of
    // them.
    if (std::exchange(_isClosing, true))
        return;
    // Ends the button's growing if it is still under way.
    Engine::StopAll(*this);
    _cityRevealWidget->DoDismissRoutine([this] {
        // Calling an empty std::function throws, hence the second test. The callback runs before
        // navigation leaves the pop-up.
        if (_cityRevealContext && _cityRevealContext->OnPopupClosing)
            _cityRevealContext->OnPopupClosing();
        UIManager::Instance()->NavigationManager().GoBack();
    });
}

void Describe(Engine::TypeBuilder<MapCityRevealPopup>& type) {
    using Self = MapCityRevealPopup;
    type.Base<Engine::Component>()
        .Field<&Self::_slice>()
        .Field<&Self::_cityRevealWidget>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_okButton>();
}
static void Describe(Engine::TypeBuilder<CityRevealContext>& type) {  // for samples
    // OnPopupClosing is left out, so a context filled from this description alone has no callback.
    type.Base<StateInfo>().Field<&CityRevealContext::CityID>();
}
static const Engine::Described<CityRevealContext> cityRevealContextDescription;
static const Engine::Described<MapCityRevealPopup> mapCityRevealPopupDescription;

}  // namespace QARVO::Dunrail
