/*
 * Describes the tools' settings to the engine's type system: the settings marker they carry and
 * the zip path list as a field.
 */
#include "Components/Settings/ToolSettings.h"

#include "Foundation/Settings/Settings.h"

namespace QARVO::Components {

void Describe(Engine::TypeBuilder<ComponentsManagerSettings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("components_manager_settings"))
        .Field<&ComponentsManagerSettings::_componentZipPath>();
}
static const Engine::Described<ComponentsManagerSettings> settings;

}  // namespace QARVO::Components
