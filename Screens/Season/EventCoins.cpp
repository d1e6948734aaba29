#include "Screens/Season/EventCoins.h"

#include "App/Texts/LocalizedLabels.h"
#include "Engine/Types.h"
#include "Screens/Season/PresentSeason.h"
#include "UI/Controls/Buttons.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

void TutorialEventCoins::PrepareShow() {
    Slice::PrepareShow();
    _headlineText->SetKey(HeadlineKey);
    infoText1->SetKey(InfoText1Key);
    infoText2->SetKey(InfoText2Key);
    infoText3->SetKey(InfoText3Key);
    _closed = _closeButton->OnClick.Subscribe(
        {this, [] { UIManager::Instance()->NavigationManager().GoBack(); }});
    if (const auto season = PresentSeason()) {
        _iconLoader->Request(season->Data->CurrencyVisualsId);
        _timer->Init(season->TimeSlot.EndTime, true, {}, false);
    }
}

void Describe(Engine::TypeBuilder<TutorialEventCoins>& type) {
    using Self = TutorialEventCoins;
    type.Base<Slice>()
        .Field("_headlineText", &Self::_headlineText)
        .Field("infoText1", &Self::infoText1)
        .Field("infoText2", &Self::infoText2)
        .Field("infoText3", &Self::infoText3)
        .Field("_closeButton", &Self::_closeButton)
        .Field("_timer", &Self::_timer)
        .Field("_iconLoader", &Self::_iconLoader);
}
static const Engine::Described<TutorialEventCoins> tutorialEventCoins;

}  // namespace QARVO::Dunrail
