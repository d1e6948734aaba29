/*
 * Holds developers' wishes as fields set in content and answers for them through getters. Most of
 * the getters give a fixed answer whatever the field says. Only MetaServerType and
 * EnableRouteTestInEditor pass on what was set, as do the two public flags, which are read
 * directly.
 */
#pragma once

#include "Engine/DataObject.h"

namespace QARVO::Dunrail {

enum class MetaServer { External, Local, Production, Staging, Dev };
enum class GameDataType { Remote, Local };
enum class TutorialDebugState { SkipInEditor, Skip, Default, ForcePlay };
enum class FeaturedCityPopupDebugState { Default, AllowShowing, DisallowShowing };

/// What whoever builds the game may wish to be otherwise. A game for players hands it round, but grants
/// hardly any of these wishes.
class DebugGameSettings final : public Engine::DataObject {
public:
    bool ShowMetaDebugLogs = false;
    bool DebugAndroidBackButtonInput = false;

    MetaServer MetaServerType() const { return _metaServer; }
    std::string EnforcedRegion() const { return {}; }
    bool ForceOfflineMode() const { return false; }
    // The caller's own address comes back unchanged; _localMetaServerUrl has no part in it.
    std::string GetMetaServerUrlOverride(const std::string& current) const { return current; }
    // Inside the class this name means the method and hides the enum, so the type has to be
    // written with its namespace, here and at _gameDataType.
    Dunrail::GameDataType GameDataType() const { return Dunrail::GameDataType::Remote; }
    TutorialDebugState TutorialState() const { return TutorialDebugState::Default; }
    // Changes the field alone: TutorialState() answers Default before and after.
    void SetTutorialState(TutorialDebugState state) { _tutorialState = state; }
    FeaturedCityPopupDebugState FeaturedCityPopupState() const { return FeaturedCityPopupDebugState::Default; }
    bool EnableRouteTestInEditor() const { return _enableRouteTestInEditor; }
    bool DisablePauseOnFocusLoss() const { return false; }

private:
    friend void Describe(Engine::TypeBuilder<DebugGameSettings>& type);

    // Set in content.
    MetaServer _metaServer = MetaServer::External;
    std::string _enforcedRegion;
    std::string _localMetaServerUrl;
    bool _forceOffLineMode = false;
    Dunrail::GameDataType _gameDataType = GameDataType::Remote;
    TutorialDebugState _tutorialState = TutorialDebugState::Default;
    FeaturedCityPopupDebugState _featuredCityPopupState = FeaturedCityPopupDebugState::Default;
    bool _disablePauseOnFocusLoss = false;
    bool _enableRouteTestInEditor = false;
};

}  // namespace QARVO::Dunrail
