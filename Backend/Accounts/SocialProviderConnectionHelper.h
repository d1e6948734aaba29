#pragma once

#include "Backend/Accounts/AuthProvider.h"
#include "Engine/Task.h"

namespace QARVO::Dunrail::Meta {

/// Links a sign-in service to the player's account, with all that follows from it: his progress elsewhere,
/// his friends, his standing in competitions. Main thread.
class SocialProviderConnectionHelper {
public:
    using AuthProvider = Auth::Meta::AuthProvider;

    static Engine::Task<bool> ConnectToSocialProvider(AuthProvider provider);  // whether it is linked now
    static Engine::Task<void> DisconnectFromSocialProvider(AuthProvider provider);
};

}  // namespace QARVO::Dunrail::Meta
