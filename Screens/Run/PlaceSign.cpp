/*
 * Shows the localized name of a place when its channel delivers the key, hiding any older text on
 * enabling.
 */
#include "Screens/Run/PlaceSign.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "UI/Controls/FadingText.h"

namespace QARVO::Dunrail {

void PlaceSign::OnEnabled() {
    _fadingText->HideText();
    _hearing = _placeReached->Subscribe({this, &PlaceSign::Show});
}
void PlaceSign::Show(const std::string& name) {
    constexpr float secondsToFade = 0.4f;
    // With the default of 2 seconds the name is gone 2.4 seconds after the place was reached.
    _fadingText->ShowText(LocalizationHelper::GetString(name), _seconds, secondsToFade);
}

void Describe(Engine::TypeBuilder<PlaceSign>& type) {
    type.Base<Engine::Component>()
        .Field<&PlaceSign::_placeReached>()
        .Field<&PlaceSign::_fadingText>()
        .Field<&PlaceSign::_seconds>();
}
static const Engine::Described<PlaceSign> placeSignDescription;

}  // namespace QARVO::Dunrail
