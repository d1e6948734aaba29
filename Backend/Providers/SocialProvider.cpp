#include "Backend/Providers/SocialProvider.h"

#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"

namespace QARVO::Dunrail::Meta {

using Engine::Task;

Task<std::string> SocialProvider::GetNameAsync(std::string userId) {
    if (const SocialProfile* const known = _friends.Find(userId))
        co_return known->Name;
    co_return co_await RequestNameAsync(std::move(userId));
}
Task<SocialProvider::Picture> SocialProvider::GetProfileImageAsync(std::string userId, ProfileImageSize size,
                                                                   Engine::CancellationToken cancellation) {
    const int pixels = size == ProfileImageSize::Big ? BigProfilePictureSize : SmallProfilePictureSize;
    return RequestProfileImageAsync(std::move(userId), pixels, std::move(cancellation));
}
void SocialProvider::ReportAchievementProgress(const std::string&, double,
                                               const std::function<void(bool)>& onReported) {
    if (onReported)
        onReported(true);
}

bool AreSocialProvidersAllowed() { return AppManagers::DataProtection().AreSocialProvidersAllowed(); }

bool PlainSocialProvider::IsAllowed() const { return AreSocialProvidersAllowed(); }
Task<std::vector<SocialProfile>> PlainSocialProvider::GetFriendsAsync() { co_return std::vector<SocialProfile>(); }
Task<std::string> PlainSocialProvider::RequestNameAsync(std::string) { co_return ""; }
Task<SocialProvider::Picture> PlainSocialProvider::RequestProfileImageAsync(std::string, int,
                                                                            Engine::CancellationToken cancellation) {
    cancellation.ThrowIfCancelled();
    co_return Picture();
}

}  // namespace QARVO::Dunrail::Meta
