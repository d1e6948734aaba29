#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Assets/AssetRequest.h"

namespace QARVO::Dunrail {

class ThemeConfig;

/// Chooses the city in which the run takes place, and loads what it looks like.
///
/// The theme before stays loaded until Cleanup, for the world is changed step by step.
class ThemeSystem final : public Common::DataAssetSystem, public IAssetClient {
public:
    Engine::Signal<Engine::Ref<ThemeConfig>> ThemeLoadedSuccess;
    Engine::Signal<> ThemeLoadedError;  // the theme stays as it was

    void Initialize() override;
    void SelectTheme(const std::string& id);
    void SelectDefault();  // not when the default theme is what has just failed
    void Cleanup();        // lets go of all themes but the present one

    const Engine::Ref<ThemeConfig>& Theme() const { return _theme; }
    const std::string& DefaultThemeId() const { return _defaultTheme; }
    bool IsBeingDownloaded(const std::string& /*id*/) const { return false; }  // all come with the game

    static std::string GetThemeBundleId(const ThemeConfig& config);      // "newyork"
    static std::string GetThemeFullBundleId(const ThemeConfig& config);  // "theme/newyork"

    void OnAssetLoadSuccess(AssetRequest& request) override;
    void OnAssetLoadError(AssetRequest& request) override;

private:
    friend void Describe(Engine::TypeBuilder<ThemeSystem>& type);
    void Release(AssetRequest& request);

    std::string _defaultTheme = "newyork";  // set in content

    Engine::Ref<ThemeConfig> _theme;
    AssetRequest* _request = nullptr;       // the last one; after a failure, too
    AssetRequest* _themeRequest = nullptr;  // that of the present theme
    std::vector<AssetRequest*> _held;       // all that keep something loaded for us
};

}  // namespace QARVO::Dunrail
