/*
 * Answers who the player is in contests by asking the auth manager anew on each call, so nothing
 * is kept here that could go stale. Shared scores and the name both hang on the Facebook
 * connection.
 */
#include "Meta/Competition/Account.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"

namespace QARVO::Dunrail::Meta {

std::string Account::UserId() { return AppManagers::Auth().GetUserId(); }
bool Account::IsScoreShared() { return AppManagers::Auth().IsConnectedToProvider(AuthManager::AuthProvider::Facebook); }
std::vector<MetaPlayerSocialID> Account::SocialIds() { return AppManagers::Auth().SocialIntegration().PackSocialIds(); }
std::string Account::Name() {
    return AppManagers::Auth().SocialIntegration().GetLocalProviderName(AuthManager::AuthProvider::Facebook);
}

}  // namespace QARVO::Dunrail::Meta
