/*
 * Waits for its slice to prepare for showing, then takes the city's name from the navigation
 * context and writes it on the label.
 */
#include "Screens/WorldMap/CityExpiredPopup.h"

#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Screens/StateInfos.h"
#include "UI/Log.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

void CityExpiredPopup::OnCreated() { _slice->OnPrepareShow.Add({this, &CityExpiredPopup::PrepareShow}); }
void CityExpiredPopup::PrepareShow() {
    // The name is shown just as the opener put it, without a lookup. Without a context the label
    // keeps its former text and an error is logged.
    if (const auto context = _slice->NavigationContext()->TryGet<CityExpirationContext>())
        _label->SetText(context->CityName);
    else
        UiLog().Error("CityExpirationPopup didn't get name of expired city!");
}

void Describe(Engine::TypeBuilder<CityExpiredPopup>& type) {
    type.Base<Engine::Component>().Field<&CityExpiredPopup::_slice>().Field<&CityExpiredPopup::_label>();
}
static void Describe(Engine::TypeBuilder<CityExpirationContext>& type) {  // for samples
    type.Base<StateInfo>().Field<&CityExpirationContext::CityName>();
}
static const Engine::Described<CityExpirationContext> cityExpirationContextDescription;
static const Engine::Described<CityExpiredPopup> cityExpiredPopupDescription;

}  // namespace QARVO::Dunrail
