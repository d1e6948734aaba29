/*
 * Declares the provider for Login with Amazon. It keeps its own copy of the id, name and token
 * from a successful connect, so reading them needs no call to the login object.
 */
#pragma once

#include "Backend/Providers/AmazonAuthentication.h"
#include "Backend/Providers/SocialProvider.h"

namespace QARVO::Dunrail::Meta {

/// Login with Amazon. Nothing uses it yet.
class AmazonSocialProvider final : public PlainSocialProvider {
public:
    using PlainSocialProvider::PlainSocialProvider;

    std::string AuthToken;

    AuthProvider ID() const override { return AuthProvider::Amazon; }
    std::string PrettySocialProviderID() const override { return "Login with Amazon"; }
    std::string UserID() const override { return _userId; }

    Engine::Task<bool> InitializeProviderAsync(bool consentGiven) override;
    Engine::Task<bool> ConnectToProvider() override;
    Engine::Task<void> DisconnectFromProvider() override;
    Engine::Task<Auth::Meta::AuthProviderCredentials> GetAuthCredentials() override;

protected:
    Engine::Task<std::string> RequestNameAsync(std::string) override { co_return _name; }  // it knows nobody else

private:
    std::string _userId;
    // Null until InitializeProviderAsync has run; ConnectToProvider checks for that and reports it
    // as a failed login.
    std::unique_ptr<Auth::Amazon::AmazonAuthentication> _authentication;
};

}  // namespace QARVO::Dunrail::Meta
