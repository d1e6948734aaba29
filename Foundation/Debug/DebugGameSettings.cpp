#include "Foundation/Debug/DebugGameSettings.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<DebugGameSettings>& type) {
    type.Base<Engine::DataObject>()
        .Field("ShowMetaDebugLogs", &DebugGameSettings::ShowMetaDebugLogs)
        .Field("DebugAndroidBackButtonInput", &DebugGameSettings::DebugAndroidBackButtonInput)
        .Field("_metaServer", &DebugGameSettings::_metaServer)
        .Field("_enforcedRegion", &DebugGameSettings::_enforcedRegion)
        .Field("_localMetaServerUrl", &DebugGameSettings::_localMetaServerUrl)
        .Field("_forceOffLineMode", &DebugGameSettings::_forceOffLineMode)
        .Field("_gameDataType", &DebugGameSettings::_gameDataType)
        .Field("_tutorialState", &DebugGameSettings::_tutorialState)
        .Field("_featuredCityPopupState", &DebugGameSettings::_featuredCityPopupState)
        .Field("_disablePauseOnFocusLoss", &DebugGameSettings::_disablePauseOnFocusLoss)
        .Field("_enableRouteTestInEditor", &DebugGameSettings::_enableRouteTestInEditor);
}
static const Engine::Described<DebugGameSettings> debugGameSettings;

}  // namespace QARVO::Dunrail
