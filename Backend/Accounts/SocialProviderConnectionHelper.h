#pragma once

#include "Backend/Accounts/AuthProvider.h"
#include "Engine/Task.h"

#include <functional>

namespace QARVO::Dunrail::Meta {

/// Links a sign-in service to the player's account, with all that follows from it: his progress elsewhere,
/// his friends, his standing in competitions. Main thread.
class SocialProviderConnectionHelper {
public:
    using AuthProvider = Auth::Meta::AuthProvider;

    /// Whether it is linked now. `signedIn` is called in between: from then on, nobody is asked for anything.
    static Engine::Task<bool> ConnectToSocialProvider(AuthProvider provider, std::function<void()> signedIn = {});
    static Engine::Task<void> DisconnectFromSocialProvider(AuthProvider provider);
};

}  // namespace QARVO::Dunrail::Meta
