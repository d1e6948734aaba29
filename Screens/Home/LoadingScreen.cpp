/*
 * Fills the start-up screen with texts and progress, and a separate label with the game's version.
 * The labels get functions instead of fixed strings, which fall back to English while a text is
 * missing. The tip's function fills `_tip` and `_giver`; the giver's function only reads them.
 * Progress comes from a state object in the navigation context. Subscriptions last from
 * PrepareShow to PrepareHide.
 */
#include "Screens/Home/LoadingScreen.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Random.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Versions/GameVersion.h"
#include "Start/BootstrapItemStateInfoAsync.h"
#include "UI/Readouts/ProgressBar.h"

#include <algorithm>

namespace QARVO::Dunrail {

void LoadingScreen::PrepareShow() {
    Slice::PrepareShow();
    _loadingText->SetText([] { return LocalizationHelper::GetStringWithFallback(LoadingKey, "Loading..."); });
    // The label above refreshes first, so both lines belong to the same tip.
    _playerTipText->SetText([this] {
        DrawTip();
        _playerTipName->SetLocalizedText(_giver);
        return _tip;
    });
    _playerTipName->SetText([this] { return _giver; });

    _bootstrapItemStateInfo =
        NavigationContext() ? NavigationContext()->TryGet<BootstrapItemStateInfoAsync>() : nullptr;
    // Without a context, or with one that lacks this state, nothing drives the bar. The handler is
    // subscribed only here, so it can use the pointer unchecked.
    if (_bootstrapItemStateInfo)
        _subscriptions.push_back(_bootstrapItemStateInfo->OnBootstrapItemChanged.Subscribe(
            {this, &LoadingScreen::HandleOnBootstrapItemChanged}));
    auto& localization = Meta::AppManagers::Localization();
    _subscriptions.push_back(localization.OnLocalizationLoaded.Subscribe({this, &LoadingScreen::OnLocalizationLoaded}));
    // The event tells only of loads still to come, so a language that is already there is handled
    // at once.
    if (localization.IsLoaded())
        OnLocalizationLoaded();
}
void LoadingScreen::PrepareHide() {
    Slice::PrepareHide();
    // PrepareShow appends to this list, so handlers left in it would run twice after the next
    // show.
    _subscriptions.clear();
}

void LoadingScreen::OnLocalizationLoaded() {
    for (const auto& item : _localizedItems)
        item->SetActive(true);
}
void LoadingScreen::HandleOnBootstrapItemChanged() {
    _progressBar->Set(_bootstrapItemStateInfo->Progress);
    _progressBar->UpdateVisuals(false);
}

void LoadingScreen::DrawTip() {
    const auto& texts = Meta::AppManagers::Localization().Locales();
    // The number of tip texts bounds the draw: with 5 of them Range(1, 6) is asked. With none,
    // both strings stay empty and the English tip stands without a giver.
    const auto count =
        std::ranges::count_if(texts, [](const auto& text) { return LocalizationHelper::IsLoadingTip(text.first); });
    const auto [tip, giver] =
        count > 0 ? LocalizationHelper::GetLoadingTip(Engine::Random::Range(1, static_cast<int>(count) + 1))
                  : std::pair<std::string, std::string>();
    _tip = tip.empty() ? "Run over the trains as far as you can\nand beat your best score!" : tip;
    _giver = giver.empty() ? "" : "- " + giver + " -";
}

void GameVersionLabel::OnReady() {
    if (!_versionText || !_gameVersion)
        return;
    const std::string version = _gameVersion->GetGameVersion();
    // "2.5.0-rc1" becomes "2.5.0"; without a dash find gives npos, and substr takes the whole
    // string.
    _versionText->SetText(version.substr(0, version.find('-')));  // players needn't know how it was built
}

void Describe(Engine::TypeBuilder<LoadingScreen>& type) {
    type.Base<Slice>()
        .Field<&LoadingScreen::_localizedItems>()
        .Field<&LoadingScreen::_playerTipText>()
        .Field<&LoadingScreen::_playerTipName>()
        .Field<&LoadingScreen::_loadingText>()
        .Field<&LoadingScreen::_progressBar>();
}
void Describe(Engine::TypeBuilder<GameVersionLabel>& type) {
    type.Base<Engine::Component>().Field<&GameVersionLabel::_versionText>().Field<&GameVersionLabel::_gameVersion>();
}
static const Engine::Described<LoadingScreen> loadingScreenDescription;
static const Engine::Described<GameVersionLabel> gameVersionLabelDescription;

}  // namespace QARVO::Dunrail
