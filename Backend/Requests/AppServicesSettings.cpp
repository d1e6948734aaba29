/*
 * Finds the settings of a service by its id, using the type descriptions instead of a chain of
 * comparisons. Describe marks each field with an id, and Get walks those fields until one matches,
 * so the descriptions decide what can be found.
 */
#include "Backend/Requests/AppServicesSettings.h"

#include "Engine/Json/JsonObject.h"
#include "Foundation/Settings/Settings.h"

namespace QARVO::Dunrail::Meta {

// The marker is used without a check, so each described field needs one. The result points into
// this object and lives no longer than it: "top_run" gives the address of TopRun.
const AppServiceSettings* AppServicesSettings::Get(const std::string& key) const {
    for (const Engine::FieldInfo& field : Engine::Types::Of<AppServicesSettings>().fields)
        if (field.markers.Find<AppServiceSettingIdAttribute>()->ID == key)
            return static_cast<const AppServiceSettings*>(field.In(this));
    return nullptr;
}

void Describe(Engine::TypeBuilder<AppServiceSettings>& type) {
    type.Field<&AppServiceSettings::Mock>()
        .Field<&AppServiceSettings::EnforceStatusCode>()
        .Field<&AppServiceSettings::DelayInMS>()
        .Field<&AppServiceSettings::DefaultStatusCode>(Engine::DeclaredDefault(200));
}
void Describe(Engine::TypeBuilder<AppServicesSettings>& type) {
    using Settings = AppServicesSettings;
    using ID = AppServiceSettingIdAttribute;
    // These ids must equal those that the services give to AppServiceBase. Mind "challenge", which
    // has no "s" although the field has.
    type.Marked(Core::Settings::SettingsAttribute("app_services_settings"))
        .Field<&Settings::MailBox>(ID("mailbox"))
        .Field<&Settings::Profile>(ID("profile"))
        .Field<&Settings::PromoCodes>(ID("promo_codes"))
        .Field<&Settings::TopRun>(ID("top_run"))
        .Field<&Settings::Friends>(ID("friends"))
        .Field<&Settings::Challenges>(ID("challenge"));
}
static const Engine::Described<AppServiceSettings> appServiceSettings;
static const Engine::Described<AppServicesSettings> appServicesSettings;

}  // namespace QARVO::Dunrail::Meta
