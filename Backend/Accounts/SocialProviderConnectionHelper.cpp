/*
 * Carries the linking and unlinking of a sign-in provider through the managers that depend on the
 * account. Connecting signs in, merges the remote profile, passes on the friends, brings the
 * competitions up to date and saves at the end; disconnecting leaves the provider first and
 * unlinks the friends after that. Each step is awaited before the next one starts.
 */
#include "Backend/Accounts/SocialProviderConnectionHelper.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Friends/FriendsManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

using Engine::Task;

/// The account may be another one now, so his copy comes first and is uploaded last.
static Task<void> LinkToSocialProvider(SocialProvider& provider) {
    // Set before the first await, so the mailbox counts as outdated while the merge is still
    // running.
    AppManagers::MailBox().NeedsRefresh = true;
    ProfileManager& profiles = AppManagers::Profiles();
    const bool merged = co_await profiles.LoadRemoteMigrateAndMerge();
    if (provider.ProvidesFriends()) {
        co_await AppManagers::Friends().LinkToFriends(provider.UserID(), provider.ID());
        co_await AppManagers::Friends().BefriendAllFriendsAsync();
    }
    co_await AppManagers::TopRun().FetchAndSetTournamentAsync(true);
    co_await AppManagers::Challenges().ProgressTracker.SubmitChallengesProgress();
    // Waits until friends and competitions are done, so that listeners find those up to date as
    // well.
    if (merged)
        profiles.NotifyProfileMerged();
    profiles.ExecuteRemoteSavePoint();
}

Task<bool> SocialProviderConnectionHelper::ConnectToSocialProvider(AuthProvider provider,
                                                                   std::function<void()> signedIn) {
    AuthManager& auth = AppManagers::Auth();
    // Declared outside the callback so that it lasts until this coroutine ends, through all of
    // LinkToSocialProvider.
    std::shared_ptr<void> underWay;
    if (!co_await auth.ConnectSocialProvider(provider, {}, [&] {
            underWay = auth.KeepLinking();
            if (signedIn)
                signedIn();
        }))
        co_return false;
    co_await LinkToSocialProvider(*auth.SocialIntegration().GetSocialProvider(provider));
    co_return true;
}

Task<void> SocialProviderConnectionHelper::DisconnectFromSocialProvider(AuthProvider provider) {
    AuthManager& auth = AppManagers::Auth();
    const SocialProvider* const known = auth.SocialIntegration().GetSocialProvider(provider);
    if (!known)
        co_return;
    const auto underWay = auth.KeepLinking();
    co_await auth.DisconnectProvider(provider, {});
    if (known->ProvidesFriends())
        co_await AppManagers::Friends().UnlinkFromFriends(provider);
}

}  // namespace QARVO::Dunrail::Meta
