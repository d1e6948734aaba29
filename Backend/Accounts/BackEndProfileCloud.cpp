#include "Backend/Accounts/BackEndProfileCloud.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/AppServices.h"

namespace QARVO::Dunrail::Meta {

bool BackEndProfileCloud::IsAllowToSyncToCloud() const { return AppManagers::Auth().IsAllowToSyncToCloud(); }
bool BackEndProfileCloud::IsAvailable() const { return AppCore::IsNetworkAvailable(); }
std::string BackEndProfileCloud::GetUserId() const { return AppManagers::Auth().GetUserId(); }

Engine::Task<IProfileCloud::Copy> BackEndProfileCloud::GetProfile() {
    const auto response = co_await AppServices::Instance().Profile.GetProfile();
    const bool isCertain = response->IsSuccess || response->StatusCode == HttpStatusCode::NotFound;
    co_return Copy{isCertain, response->Profile, response->Version};
}
Engine::Task<IProfileCloud::Receipt> BackEndProfileCloud::StoreProfile(std::string profile, int version) {
    const auto response =
        co_await AppServices::Instance().Profile.StoreProfile({std::move(profile), version});
    co_return Receipt{response->IsSuccess, response->RawResponse.value_or("")};
}

}  // namespace QARVO::Dunrail::Meta
