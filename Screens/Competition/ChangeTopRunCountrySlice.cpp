/*
 * Lets the player choose the country that he runs for in the tournament. PrepareShow puts the
 * present country in the heading and hands the slice to the recycling list as its provider; the
 * list then asks for the count, the template and the content of rows by index. A tap passes the
 * wish to TopRunManager and has the rows refreshed. No choice is kept here: the marks on a row are
 * worked out from the manager's current and next country.
 */
#include "Screens/Competition/ChangeTopRunCountrySlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Tournaments.h"
#include "Meta/Competition/TopRunManager.h"
#include "UI/Lists/UIRecycleScrolling.h"

namespace QARVO::Dunrail {

static Meta::TopRunManager& Tournament() { return Meta::AppManagers::TopRun(); }
// Looked up at each call rather than kept, so the count and the rows follow the game data of the
// moment. A row's index is the position in this list.
static const std::vector<std::string>& Countries() { return Meta::GameDataManager::Instance().TopRun()->Countries; }

void TopRunCountryButtonWidget::SetCountrySprite(const std::string& country) { _countryIconLoader->Request(country); }
void TopRunCountryButtonWidget::SetPending(bool isPending) { _pendingImage->SetEnabled(isPending); }
void TopRunCountryButtonWidget::SetLastSelection(bool isLastSelection) {
    _lastSelectionImage->SetEnabled(isLastSelection);
}

void ChangeTopRunCountrySlice::PrepareShow() {
    Slice::PrepareShow();
    const std::string current = Tournament().CurrentCountry();
    _currentCountryLabel->SetText(LocalizationHelper::GetCountryName(current));
    _selectedCountryIcon->Request(current);
    _recycleScrolling->SetProvider(Engine::Ref<IRecycleScrollingProvider>(this));
    _recycleScrolling->NotifyNewData();
}

int ChangeTopRunCountrySlice::GetNumberOfChildren(UIRecycleScrolling& /*list*/) {
    return static_cast<int>(Countries().size());
}
Engine::Transform* ChangeTopRunCountrySlice::GetElementParent(UIRecycleScrolling& /*list*/, int /*index*/) {
    return _widgetRoot.Get();
}
Engine::Ref<UIRecycleScrollingElement> ChangeTopRunCountrySlice::GetElementTemplate(UIRecycleScrolling& /*list*/,
                                                                                    int /*index*/) {
    return _button;
}
void ChangeTopRunCountrySlice::BuildElement(UIRecycleScrollingElement& element, int index) {
    // The cast holds because GetElementTemplate gives _button for every index.
    auto& button = static_cast<TopRunCountryButtonWidget&>(element);
    const std::string& country = Countries().at(index);
    const std::string current = Tournament().CurrentCountry(), next = Tournament().NextCountry();
    // If A is current and B is next, A gets the last-selection mark and B the pending one, and no
    // row is selected. If next is empty, A is selected and nothing else is marked.
    const bool isChanging = !next.empty() && next != current;
    button.InitializeButton(LocalizationHelper::GetCountryName(country), country);
    button.SetCountrySprite(country);
    button.SetLastSelection(isChanging && country == current);
    button.SetSelected(!isChanging && country == current);
    button.SetPending(country == next);
    button.OnClicked = {};  // it may have served another country
    button.OnClicked.Add({this, &ChangeTopRunCountrySlice::HandleOnSelectCountry});
}
void ChangeTopRunCountrySlice::HandleOnSelectCountry(const std::string& country) {
    Tournament().SetWantedCountry(country);
    // Stopped first, so that a tap during the animation plays it anew.
    _warningAnimation->Stop();
    _warningAnimation->Play();
    // After SetWantedCountry, because BuildElement reads the next country from the manager. The
    // heading stays as it is: it names the current country, not the wanted one.
    _recycleScrolling->RefreshElements();
}

void Describe(Engine::TypeBuilder<TopRunCountryButtonWidget>& type) {
    using Self = TopRunCountryButtonWidget;
    type.Base<SettingsButtonWidget>()
        .Field<&Self::_pendingImage>()
        .Field<&Self::_lastSelectionImage>()
        .Field<&Self::_countryIconLoader>();
}
void Describe(Engine::TypeBuilder<ChangeTopRunCountrySlice>& type) {
    using Self = ChangeTopRunCountrySlice;
    type.Base<Slice>()
        .Field<&Self::_currentCountryLabel>()
        .Field<&Self::_recycleScrolling>()
        .Field<&Self::_button>()
        .Field<&Self::_widgetRoot>()
        .Field<&Self::_warningAnimation>()
        .Field<&Self::_selectedCountryIcon>();
}
static const Engine::Described<TopRunCountryButtonWidget> topRunCountryButtonWidget;
static const Engine::Described<ChangeTopRunCountrySlice> changeTopRunCountrySlice;

}  // namespace QARVO::Dunrail
