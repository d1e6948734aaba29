#include "Screens/Competition/ChangeTopRunCountrySlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Tournaments.h"
#include "Meta/Competition/TopRunManager.h"
#include "UI/Lists/UIRecycleScrolling.h"

#include <algorithm>

namespace QARVO::Dunrail {

static Meta::TopRunManager& Tournament() { return Meta::AppManagers::TopRun(); }

/// What a country is looked up by: its name, whose accents don't count. "États-Unis" stands before "France".
static std::string NameInOrder(const std::string& country) {
    constexpr std::string_view plain = "aaaaaaaceeeeiiiidnooooo*ouuuuyts";  // of À to ß, and of à on
    const std::string name = LocalizationHelper::GetCountryName(country);
    std::string result;
    for (std::string_view rest = name; !rest.empty();) {
        const char32_t letter = Engine::TakeLetter(rest);
        Engine::AppendLetter(result, letter >= U'À' && letter < U'ÿ' ? plain[(letter - U'À') % plain.size()]
                                     : letter == U'İ'                ? U'i'
                                                                     : letter);
    }
    return Engine::InSmallLetters(std::move(result));
}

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
    _countries = Meta::GameDataManager::Instance().TopRun()->Countries;
    std::ranges::sort(_countries, {}, NameInOrder);
    _recycleScrolling->SetProvider(Engine::Ref<IRecycleScrollingProvider>(this));
    _recycleScrolling->NotifyNewData();
}

int ChangeTopRunCountrySlice::GetNumberOfChildren(UIRecycleScrolling& /*list*/) {
    return static_cast<int>(_countries.size());
}
Engine::Transform* ChangeTopRunCountrySlice::GetElementParent(UIRecycleScrolling& /*list*/, int /*index*/) {
    return _widgetRoot.Get();
}
Engine::Ref<UIRecycleScrollingElement> ChangeTopRunCountrySlice::GetElementTemplate(UIRecycleScrolling& /*list*/,
                                                                                    int /*index*/) {
    return _button;
}
void ChangeTopRunCountrySlice::BuildElement(UIRecycleScrollingElement& element, int index) {
    auto& button = static_cast<TopRunCountryButtonWidget&>(element);
    const std::string& country = _countries.at(index);
    const std::string current = Tournament().CurrentCountry(), next = Tournament().NextCountry();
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
    _warningAnimation->Stop();
    _warningAnimation->Play();
    _recycleScrolling->RefreshElements();
}

void Describe(Engine::TypeBuilder<TopRunCountryButtonWidget>& type) {
    using Self = TopRunCountryButtonWidget;
    type.Base<SettingsButtonWidget>()
        .Field("_pendingImage", &Self::_pendingImage)
        .Field("_lastSelectionImage", &Self::_lastSelectionImage)
        .Field("_countryIconLoader", &Self::_countryIconLoader);
}
void Describe(Engine::TypeBuilder<ChangeTopRunCountrySlice>& type) {
    using Self = ChangeTopRunCountrySlice;
    type.Base<Slice>()
        .Field("_currentCountryLabel", &Self::_currentCountryLabel)
        .Field("_recycleScrolling", &Self::_recycleScrolling)
        .Field("_button", &Self::_button)
        .Field("_widgetRoot", &Self::_widgetRoot)
        .Field("_warningAnimation", &Self::_warningAnimation)
        .Field("_selectedCountryIcon", &Self::_selectedCountryIcon);
}
static const Engine::Described<TopRunCountryButtonWidget> topRunCountryButtonWidget;
static const Engine::Described<ChangeTopRunCountrySlice> changeTopRunCountrySlice;

}  // namespace QARVO::Dunrail
