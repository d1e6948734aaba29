/*
 * Answers the questions of IProfileCloud from the game's managers and the profile requests of the
 * back end. It holds no state, so each answer is that of the moment. What needs care is to tell
 * "there is no copy" from "nobody knows", and SaysWhatLiesThere decides that for GetProfile.
 */
#include "Backend/Accounts/BackEndProfileCloud.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/AppServices.h"
#include "Engine/Json/Json.h"

namespace QARVO::Dunrail::Meta {

bool BackEndProfileCloud::IsAllowToSyncToCloud() const { return AppManagers::Auth().IsAllowToSyncToCloud(); }
bool BackEndProfileCloud::IsAvailable() const { return AppCore::IsNetworkAvailable(); }
std::string BackEndProfileCloud::GetUserId() const { return AppManagers::Auth().GetUserId(); }

/// A page about repairs, or an answer that was cut off, doesn't say that there is no copy.
static bool SaysWhatLiesThere(const GetProfileResponse& response) {
    // Not found is a clear answer too: nothing is stored.
    if (response.StatusCode == HttpStatusCode::NotFound)
        return true;
    const auto answer = Engine::ReadJson(response.RawResponse.value_or("")).value.Dict();
    // The raw text is compared with what the response made of it: "abc" in the one and "" in the
    // other means that the copy is unknown. A version may be missing, but not be there without a
    // value.
    return response.IsSuccess && answer && answer->Contains("profile") &&
           answer->GetString("profile").value_or("") == response.Profile &&  // else something in it can't be read
           !(answer->Contains("version") && (*answer)["version"].IsNone());
}
Engine::Task<IProfileCloud::Copy> BackEndProfileCloud::GetProfile() {
    const auto response = co_await AppServices::Instance().Profile.GetProfile();
    co_return Copy{SaysWhatLiesThere(*response), response->Profile, response->Version};
}
Engine::Task<IProfileCloud::Receipt> BackEndProfileCloud::StoreProfile(std::string profile, int version) {
    const auto response = co_await AppServices::Instance().Profile.StoreProfile({std::move(profile), version});
    co_return Receipt{response->IsSuccess, response->RawResponse.value_or("")};
}

}  // namespace QARVO::Dunrail::Meta
