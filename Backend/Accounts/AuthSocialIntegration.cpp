/*
 * Puts the sign-in services behind one list, so that callers needn't know which ones there are.
 * The constructor fills the list and nothing changes it afterwards. Where one of them has to be
 * picked, the first that fits wins, mostly in the order of this list. Some questions depend on
 * whether a service is allowed, those about names, pictures and ids on whether it is connected.
 */
#include "Backend/Accounts/AuthSocialIntegration.h"

#include "Backend/Providers/FacebookSocialProvider.h"
#include "Backend/Providers/PlayGamesSocialProvider.h"

namespace QARVO::Dunrail::Meta {

AuthSocialIntegration::AuthSocialIntegration(const Core::Logging::Log& logger,
                                             std::shared_ptr<Engine::HttpClient> httpClient) {
    // The order counts: when both are connected, Facebook is asked for the name and the picture
    // before Play Games.
    _providers.push_back(std::make_unique<FacebookSocialProvider>(logger, std::move(httpClient)));
    _providers.push_back(std::make_unique<PlayGamesSocialProvider>(logger));
}

Engine::Task<void> AuthSocialIntegration::InitializeProviders(bool consentGiven) {
    std::vector<Engine::Task<bool>> starts;
    for (const auto& provider : _providers)
        starts.push_back(provider->InitializeProviderAsync(consentGiven));
    // The task tells when all have finished, not which of them succeeded: their bools go no
    // further.
    return Engine::WhenAll(std::move(starts));
}

// The pointer still belongs to _providers, so it is good for as long as this object lives.
SocialProvider* AuthSocialIntegration::GetSocialProvider(const AuthProvider& provider) const {
    for (const auto& each : _providers)
        if (each->ID() == provider)
            return each.get();
    return nullptr;
}
bool AuthSocialIntegration::IsProviderAllowed(const AuthProvider& provider) const {
    const SocialProvider* const found = GetSocialProvider(provider);
    return found && found->IsAllowed();
}
std::vector<SocialProvider*> AuthSocialIntegration::GetAllowedProviders() const {
    std::vector<SocialProvider*> allowed;
    for (const auto& provider : _providers)
        if (provider->IsAllowed())
            allowed.push_back(provider.get());
    return allowed;
}

std::string AuthSocialIntegration::GetLocalProviderName() const {
    // A connected service without a name is passed over: if Facebook gives "" and Play Games
    // "Ann", the answer is "Ann".
    for (const auto& provider : _providers)
        if (provider->IsConnected() && !provider->Name().empty())
            return provider->Name();
    return "";
}
std::string AuthSocialIntegration::GetLocalProviderName(const AuthProvider& provider) const {
    const SocialProvider* const found = GetSocialProvider(provider);
    return found && found->IsConnected() ? found->Name() : "";
}
Engine::Task<std::string> AuthSocialIntegration::GetUserName(MetaPlayer::SocialIDMap socialIds) const {
    // Needs both an id of that user at the service and a connection of our own to it. With ids for
    // both services but only Play Games connected, Play Games is asked.
    for (const auto& provider : _providers)
        if (const std::string* const id = socialIds.Find(provider->ID().ID()); id && provider->IsConnected())
            return provider->GetNameAsync(*id);
    // The lambda captures nothing, so its coroutine doesn't depend on the closure, which is gone
    // after the return.
    return []() -> Engine::Task<std::string> { co_return ""; }();
}

std::optional<MetaPlayerSocialID> AuthSocialIntegration::GetValidProvider(const MetaPlayer& player) const {
    // For others there are only the ids in their record. For the player himself the live
    // connections count, and his SocialIds aren't looked at.
    if (!player.IsMe)
        return GetValidProvider(player.SocialIds);
    for (const auto& provider : _providers)
        if (provider->IsConnected() && provider->ProvidesProfileImage())
            return MetaPlayerSocialID{ToLegacySocialProviderId(provider->ID()), provider->UserID()};
    return std::nullopt;
}
std::optional<MetaPlayerSocialID> AuthSocialIntegration::GetValidProvider(
    const std::vector<MetaPlayerSocialID>& socialIds) const {
    // Here the order of the given ids decides, not that of _providers.
    for (const MetaPlayerSocialID& socialId : socialIds)
        if (const SocialProvider* const provider = GetSocialProvider(ToAuthProvider(socialId.provider));
            provider && provider->IsConnected())
            return socialId;
    return std::nullopt;
}

std::vector<MetaPlayerSocialID> AuthSocialIntegration::PackSocialIds() const {
    std::vector<MetaPlayerSocialID> ids;
    for (const auto& provider : _providers)
        if (provider->IsConnected())
            ids.push_back({ToLegacySocialProviderId(provider->ID()), provider->UserID()});
    return ids;
}

}  // namespace QARVO::Dunrail::Meta
