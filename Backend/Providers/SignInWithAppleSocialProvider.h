#pragma once

#include "Backend/Providers/AppleSignInAuthentication.h"
#include "Backend/Providers/SocialProvider.h"

namespace QARVO::Dunrail::Meta {

/// Sign in with Apple. What it gave is kept among the device's secrets, and asked about at each start. Nothing uses it
/// yet.
class SignInWithAppleSocialProvider final : public PlainSocialProvider {
public:
    static constexpr const char* UserIDKey = "SignInWithAppleUserID";
    static constexpr const char* TokenKey = "SignInWithAppleUserToken";

    using PlainSocialProvider::PlainSocialProvider;

    AuthProvider ID() const override { return AuthProvider::Apple; }
    std::string PrettySocialProviderID() const override { return "Apple"; }
    std::string UserID() const override { return _userId; }

    Engine::Task<bool> InitializeProviderAsync(bool consentGiven) override;
    Engine::Task<bool> ConnectToProvider() override;
    Engine::Task<void> DisconnectFromProvider() override { co_return; }  // Apple keeps him signed in
    Engine::Task<Auth::Meta::AuthProviderCredentials> GetAuthCredentials() override;

private:
    Engine::Task<void> ValidateCredentials();
    void SetUserIdAndToken(std::string userID, std::string token);
    bool HasCredentials() const { return !_userId.empty() && !_identityToken.empty(); }

    std::string _userId;
    std::string _identityToken;
    std::unique_ptr<Auth::AppleSignIn::AppleSignInAuthentication> _authentication;
};

}  // namespace QARVO::Dunrail::Meta
