/*
 * Lists the fields of the debug settings for the engine's type description, reaching the private
 * ones as a friend of the class.
 */
#include "Foundation/Debug/DebugGameSettings.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

// Fields whose getters give a fixed answer are listed as well, so content can hold a value that
// its getter does not show.
void Describe(Engine::TypeBuilder<DebugGameSettings>& type) {
    type.Base<Engine::DataObject>()
        .Field<&DebugGameSettings::ShowMetaDebugLogs>()
        .Field<&DebugGameSettings::DebugAndroidBackButtonInput>()
        .Field<&DebugGameSettings::_metaServer>()
        .Field<&DebugGameSettings::_enforcedRegion>()
        .Field<&DebugGameSettings::_localMetaServerUrl>()
        .Field<&DebugGameSettings::_forceOffLineMode>()
        .Field<&DebugGameSettings::_gameDataType>()
        .Field<&DebugGameSettings::_tutorialState>()
        .Field<&DebugGameSettings::_featuredCityPopupState>()
        .Field<&DebugGameSettings::_disablePauseOnFocusLoss>()
        .Field<&DebugGameSettings::_enableRouteTestInEditor>();
}
static const Engine::Described<DebugGameSettings> debugGameSettings;

}  // namespace QARVO::Dunrail
