#pragma once

#include "Backend/Requests/HttpStatusCode.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail::Meta {

/// Says for which service a field holds the settings.
struct AppServiceSettingIdAttribute final : Engine::Marker {
    explicit AppServiceSettingIdAttribute(std::string id) : ID(std::move(id)) {}
    std::string ID;
};

enum class AppServiceMockStrategy { None, HttpClient, Resolver };

/// What answers in place of one service, when somebody tries the game without it.
struct AppServiceSettings {
    AppServiceMockStrategy Mock = AppServiceMockStrategy::None;
    bool EnforceStatusCode = false;  // answer with the default status even when there is a canned answer
    std::int32_t DelayInMS = 0;
    HttpStatusCode DefaultStatusCode = HttpStatusCode::OK;
};
void Describe(Engine::TypeBuilder<AppServiceSettings>& type);

class AppServicesSettings {
public:
    const AppServiceSettings* Get(const std::string& key) const;  // by the service's id; none for an unknown one

    AppServiceSettings MailBox;
    AppServiceSettings Profile;
    AppServiceSettings PromoCodes;
    AppServiceSettings TopRun;
    AppServiceSettings Friends;
    AppServiceSettings Challenges;
};
void Describe(Engine::TypeBuilder<AppServicesSettings>& type);

}  // namespace QARVO::Dunrail::Meta
