/*
 * Loads themes by id through the AssetManager and tells listeners how it went. SelectTheme makes
 * its request the current one, and an answer to any other request is dropped. A success becomes
 * the present theme, while the requests before it stay in _held until Cleanup lets them go.
 */
#include "Presentation/Theme/ThemeSystem.h"

#include "Engine/Platform/Log.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "GameData/Assets/AssetManager.h"
#include "Presentation/Theme/ThemeConfig.h"

namespace QARVO::Dunrail {

// "NewYork" becomes "newyork_config". Choosing and comparing both go through here, so capitals in
// an id make no difference.
static std::string AssetIdOf(const std::string& theme) { return Engine::InSmallLetters(theme) + "_config"; }

void ThemeSystem::Initialize() { _held.clear(); }

void ThemeSystem::SelectTheme(const std::string& id) {
    _request = AssetManager::Instance().GetRequest<ThemeConfig>(AssetIdOf(id));
    // Noted once even if a theme is chosen twice, and before Load, so that an answer during Load
    // finds everything in place.
    Common::AddOnce(_held, _request);
    _request->Load(*this);
}
void ThemeSystem::SelectDefault() {
    // Compares ids only. Without this a listener that answers each error with the default would
    // ask for a failing default again and again.
    if (_request && _request->AssetId() == AssetIdOf(_defaultTheme))
        Engine::LogError("Theme " + _defaultTheme + " and default Theme are the same and it could not be found. " +
                         "Check the Theme Control Panel tool");
    else
        SelectTheme(_defaultTheme);
}

// Two cities may load at once: only the one asked for last counts.

void ThemeSystem::OnAssetLoadSuccess(AssetRequest& request) {
    if (&request != _request)
        return;
    // Both are set before the signal, so listeners already see the new theme through Theme().
    _theme = request.GetAsset<ThemeConfig>();
    _themeRequest = _request;
    ThemeLoadedSuccess.Raise(_theme);
}
void ThemeSystem::OnAssetLoadError(AssetRequest& request) {
    if (&request != _request)
        return;
    Release(request);  // else it would never be tried again
    // Comes after the release, else a listener that selects anew from here could have its request
    // taken away again.
    ThemeLoadedError.Raise();
}

void ThemeSystem::Cleanup() {
    // Goes through a copy, because Release erases from _held. With A shown, C still loading and B
    // left over, only B goes.
    for (AssetRequest* request : std::vector(_held))
        if (request != _request && request != _themeRequest)
            Release(*request);
}
void ThemeSystem::Release(AssetRequest& request) {
    std::erase(_held, &request);
    AssetManager::Instance().ReleaseRequest(request.AssetId(), *this);
}

// "NewYork_Config" gives "NewYork"; only the full id below is put in small letters.
std::string ThemeSystem::GetThemeBundleId(const ThemeConfig& config) {
    return Engine::Replaced(config.Name(), "_Config", "");
}
std::string ThemeSystem::GetThemeFullBundleId(const ThemeConfig& config) {
    return "theme/" + Engine::InSmallLetters(GetThemeBundleId(config));
}

void Describe(Engine::TypeBuilder<ThemeSystem>& type) {
    type.Base<Common::DataAssetSystem>().Field<&ThemeSystem::_defaultTheme>();
}
static const Engine::Described<ThemeSystem> themeSystem;

}  // namespace QARVO::Dunrail
