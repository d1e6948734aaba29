/*
 * Joins the account service to the social providers: a provider signs the player in, and its
 * credentials are then linked to the account. Setup builds the service and must come before
 * InitializeUser, which loads the stored identity or registers a new one and then asks for a
 * token. When the network comes back, the same start runs again, followed by the providers and
 * friends. Most failures of the service end here in the log, and callers get false or an empty
 * token; loading and deleting can still throw.
 */
#include "Backend/Accounts/AuthManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "Backend/Accounts/AuthErrors.h"
#include "Backend/Accounts/AuthServiceBuilder.h"
#include "Backend/Accounts/LegacyAuthMigrationStorage.h"
#include "Backend/Friends/FriendsManager.h"
#include "Engine/Application.h"
#include "Engine/Http/Url.h"
#include "Engine/Platform/TypeNames.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/Assets/AssetManager.h"
#include "Profile/ProfileManager.h"

#include <cassert>

namespace QARVO::Dunrail::Meta {

using namespace Auth::Meta;
using Core::Logging::LogLevel;
using Engine::Task;

namespace {

/// What a failure is, when something has still to be waited for before anybody can react to it.
template <class E>
bool Is(const std::exception_ptr& failure) {
    // An exception_ptr can only be looked into by throwing it again. Types derived from E match as
    // well. The pointer must not be null, so callers check for a failure first.
    try {
        std::rethrow_exception(failure);
    } catch (const E&) {
        return true;
    } catch (...) {
        return false;
    }
}
/// "Register IdentityAlreadyLoadedException: " and the failure's text. A kind that isn't known is an
/// "Exception".
template <class... Known>
std::string Told(const char* operation, const std::exception_ptr& failure) {
    // The known kinds are tried in the order given and the first match gives the name. A base
    // class would also match what derives from it, so put the narrower kind first.
    std::string kind;
    ((kind.empty() && Is<Known>(failure) ? void(kind = Engine::ShortNameOf(typeid(Known))) : void()), ...);
    std::string text;
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& each) {
        text = Engine::TypeAndMessage(each);
    }
    // Gives for example "ConnectProvider ProviderConflictException: " and then the type and
    // message.
    return std::string(operation) + " " + (kind.empty() ? "Exception" : kind) + ": " + text;
}

}  // namespace

// The social providers and, later, the HTTP back end share this one client and its time limit.
AuthManager::AuthManager()
    : _logger(Core::Logging::LogChannels::Engine("AuthManager", LogLevel::Error | LogLevel::Warning | LogLevel::Info)),
      _httpClient(std::make_shared<Engine::HttpClient>(
          Engine::HttpOptions{.milliseconds = HttpClientTimeout, .usesProxy = false})),
      _socialIntegration(_logger, _httpClient) {}

void AuthManager::Initialize() {
    AssetManager::Instance().SetProfileImages([this](const std::string& provider, std::string userId,
                                                     Dunrail::ProfileImageSize size,
                                                     Cancellation cancellation) -> Task<Engine::Ref<Engine::Texture>> {
        // Looked up at each request, so a provider that signs in or out later is taken into
        // account.
        SocialProvider* const service = _socialIntegration.GetSocialProvider(provider);
        if (service && service->IsConnected())
            return service->GetProfileImageAsync(std::move(userId), size, std::move(cancellation));
        // No picture is an empty reference, not a failure. The lambda captures nothing, because it
        // is gone before its coroutine may have ended.
        return []() -> Task<Engine::Ref<Engine::Texture>> { co_return Engine::Ref<Engine::Texture>(); }();
    });
    // The event can't wait for a coroutine, so the work is detached and runs on by itself.
    _network = AppCore::Network().AvailabilityChanged.Subscribe(
        {this, [this](bool isAvailable) { Engine::Detach(OnNetworkChanged(isAvailable)); }});
}

void AuthManager::Setup(const std::string& endpoint) {
    // Without a usable address the service is still built, with its storage but no HTTP back end.
    const bool hasBackEnd = Engine::IsAbsoluteUrl(endpoint);
    if (!hasBackEnd)
        _logger.Warning("There is no back end for accounts: \"" + endpoint + "\" is no address.");
    _service = DefaultAuthServiceBuilder::Build(_logger, [&](DefaultAuthServiceBuilder& builder) {
        if (hasBackEnd)
            builder.WithHttpBackend(endpoint, [this](HttpBackendBuilder& backEnd) { backEnd.Client = _httpClient; });
        builder.WithMigrationFromStorage(std::make_shared<LegacyAuthMigrationStorage>());
        builder.WithPersistentStorage("dunrail-prod");
    });
}

// The identity has to be there before a token can be asked for, and the user's ID is read after
// both. The flag comes last: until the first run is through, OnNetworkChanged does nothing.
Task<void> AuthManager::InitializeUser() {
    co_await LoadLocalIdentityToken({});
    co_await ProvideIdentityToken({});
    FirebaseCrashlyticsWrapper::SetAuthID(GetUserId());
    _hasBeenInitialized = true;
}

// Empty when there is no service yet or its user has no ID.
std::string AuthManager::GetUserId() const { return _service ? _service->User().ID.value_or("") : ""; }
std::vector<AuthUserLink> AuthManager::GetLinks() const {
    return _service && _service->User().Links ? *_service->User().Links : std::vector<AuthUserLink>();
}
// An anonymous user is refused even when online.
bool AuthManager::IsAllowToSyncToCloud() const {
    assert(Engine::Application::IsMainThread());
    return AppCore::IsNetworkAvailable() && _service && !_service->User().IsAnonymous() && _service->User().IsValid();
}
// A link on the account is enough for most providers. One that provides friends must also be
// signed in on this device.
bool AuthManager::IsConnectedToProvider(const SocialProvider& provider) const {
    return _service && _service->User().HasProvider(provider.ID()) &&
           (!provider.ProvidesFriends() || provider.IsConnected());
}
bool AuthManager::IsConnectedToProvider(const AuthProvider& provider) const {
    const SocialProvider* const found = _socialIntegration.GetSocialProvider(provider);
    return found && IsConnectedToProvider(*found);
}
// Asks only the allowed providers: a link to another one doesn't count here.
bool AuthManager::IsConnectedToAnyProvider() const {
    return std::ranges::any_of(_socialIntegration.GetAllowedProviders(),
                               [this](const SocialProvider* each) { return IsConnectedToProvider(*each); });
}

Task<void> AuthManager::LoadLocalIdentityToken(Cancellation cancellation) {
    const Task<void> load = _service->Load(cancellation);
    // Waits for the end without throwing. A catch block can't contain co_await, and registering
    // has to be awaited, so the failure is sorted afterwards.
    co_await load.Ended();
    const std::exception_ptr failure = load.Failure();
    if (!failure)
        co_return;
    if (Is<IdentityAlreadyLoadedException>(failure)) {
        _logger.Error(Told<IdentityAlreadyLoadedException>("LoadLocalIdentityToken", failure));
    } else if (Is<IdentityNotAvailableException>(failure)) {
        // Nothing stored is the usual case on a first start, so it is only a warning and leads to
        // a new user.
        _logger.Warning(Told<IdentityNotAvailableException>("LoadLocalIdentityToken", failure));
        co_await Register(std::move(cancellation));
    } else {
        // Everything else goes on to the caller and ends InitializeUser before its flag is set.
        std::rethrow_exception(failure);
    }
}
// A failed registration is only logged, so the start goes on without an identity.
Task<void> AuthManager::Register(Cancellation cancellation) {
    try {
        co_await _service->Register(std::move(cancellation));
    } catch (const std::exception&) {
        _logger.Error(Told<IdentityAlreadyLoadedException>("Register", std::current_exception()));
    }
}

// Failures give an empty token, so callers must look at what they got.
Task<AuthIdentityToken> AuthManager::ProvideIdentityToken(Cancellation cancellation) {
    assert(Engine::Application::IsMainThread());
    try {
        // Thrown inside the try on purpose: a missing service is logged the same way as a missing
        // identity.
        if (!_service)
            throw IdentityNotAvailableException("There is no account service yet.");
        co_return co_await _service->ProvideIdentityToken(std::move(cancellation));
    } catch (const std::exception&) {
        _logger.Error(Told<IdentityNotAvailableException>("ProvideIdentityToken", std::current_exception()));
    }
    co_return AuthIdentityToken();
}
// Tells the caller nothing about success; a failure is only in the log.
Task<void> AuthManager::RefreshIdentityToken(Cancellation cancellation) {
    try {
        if (!_service)
            throw IdentityNotAvailableException("There is no account service yet.");
        co_await _service->RefreshIdentityToken(std::move(cancellation));
    } catch (const std::exception&) {
        _logger.Error(Told<IdentityNotAvailableException>("RefreshIdentityToken", std::current_exception()));
    }
}

// Callers share one token as long as any of them holds it. The manager keeps only a weak pointer,
// so linking counts as over when the last holder lets go.
std::shared_ptr<void> AuthManager::KeepLinking() {
    auto link = _linkUnderWay.lock();
    // The local takes ownership first. Assigned straight to the weak pointer, the new object would
    // die at once.
    if (!link)
        _linkUnderWay = link = std::make_shared<char>();
    return link;
}

// Runs in three steps: sign out and in again at the provider, tell signedIn, then link the
// credentials to the account. A false from the first step raises no event; after it, exactly one
// of the two events follows unless something throws.
Task<bool> AuthManager::ConnectSocialProvider(AuthProvider provider, Cancellation cancellation,
                                              std::function<void()> signedIn) {
    SocialProvider* const service = _socialIntegration.GetSocialProvider(provider);
    if (!service || !_service) {
        co_await Engine::Yield();
        co_return false;
    }
    // Numbers each attempt so that a newer one replaces an older one. If attempt 1 still waits for
    // its sign-in when attempt 2 begins, 1 no longer equals 2 and the first ends with false.
    const int link = ++_linksBegun;
    // Ends an earlier session so that the sign-in below starts afresh.
    co_await service->DisconnectFromProvider();
    const bool isSignedIn = co_await service->ConnectToProvider();
    if (!isSignedIn || link != _linksBegun)
        co_return false;

    if (signedIn)
        signedIn();
    AuthProviderCredentials credentials = co_await service->GetAuthCredentials();
    const bool isLinked = co_await ConnectProvider(std::move(credentials), *service, std::move(cancellation));
    (isLinked ? OnProviderConnected : OnProviderFailed).Raise(provider);
    co_return isLinked;
}

// True means that the player now has an account with this provider: his own with the new link, or
// the one it already belonged to.
Task<bool> AuthManager::ConnectProvider(AuthProviderCredentials credentials, SocialProvider& provider,
                                        Cancellation cancellation) {
    const Task<void> connect = _service->ConnectProvider(std::move(credentials), cancellation);
    co_await connect.Ended();
    const std::exception_ptr failure = connect.Failure();
    if (!failure)
        co_return true;
    const std::string what =
        Told<ProviderConflictException, ProviderAlreadyLinkedException, ProviderCredentialsException,
             InvalidIdentityTokenException, InvalidUserException>("ConnectProvider", failure);
    // The provider's account belongs to another user, so the player is switched to that user. The
    // first credentials were moved into the failed call, hence the fresh ones.
    if (Is<ProviderConflictException>(failure)) {
        _logger.Warning(what);
        AuthProviderCredentials fresh = co_await provider.GetAuthCredentials();
        co_return co_await ResolveProvidersConflict(std::move(fresh), std::move(cancellation));
    }
    if (Is<ProviderAlreadyLinkedException>(failure))
        _logger.Warning(what);
    else
        _logger.Error(what);
    // Renews the refused token for later calls; this link isn't tried again.
    if (Is<InvalidIdentityTokenException>(failure))
        co_await RefreshIdentityToken(std::move(cancellation));
    co_return false;
}
Task<bool> AuthManager::ResolveProvidersConflict(AuthProviderCredentials credentials, Cancellation cancellation) {
    try {
        // The held identity must go first, since a login is refused while one is there.
        co_await _service->Unload(cancellation);
        co_await _service->LoginWithProvider(std::move(credentials), std::move(cancellation));
        co_return true;
    } catch (const std::exception&) {
        _logger.Error(Told<IdentityAlreadyLoadedException, ProviderCredentialsException, InvalidUserException>(
            "UnloadAndLoginWithProvider", std::current_exception()));
    }
    co_return false;
}

// Signs out at the provider first and then takes the link off the account. The sign-out stands
// even if the second step fails, but the event comes only when both are done.
Task<void> AuthManager::DisconnectProvider(AuthProvider provider, Cancellation cancellation) {
    SocialProvider* const service = _socialIntegration.GetSocialProvider(provider);
    if (!service || !_service) {
        co_await Engine::Yield();
        co_return;
    }
    co_await service->DisconnectFromProvider();
    const Task<void> disconnect = _service->DisconnectProvider(provider, cancellation);
    co_await disconnect.Ended();
    if (const std::exception_ptr failure = disconnect.Failure()) {
        _logger.Error(Told<InvalidIdentityTokenException, ProviderNotLinkedException>("DisconnectProvider", failure));
        if (Is<InvalidIdentityTokenException>(failure))
            co_await RefreshIdentityToken(std::move(cancellation));
        co_return;
    }
    OnProviderDisconnected.Raise(provider);
}
Task<void> AuthManager::DisconnectFromAllProviders(Cancellation cancellation) {
    std::vector<Task<void>> ends;
    // GetLinks returns a copy, so links may vanish from the user while this loop runs.
    for (const AuthUserLink& link : GetLinks())
        ends.push_back(DisconnectProvider(link.Provider, cancellation));
    return Engine::WhenAll(std::move(ends));
}
Task<void> AuthManager::Delete(Cancellation cancellation) {
    // Deleting also works before Setup, with a service built from the defaults. Failures go to the
    // caller and aren't logged here.
    if (!_service)
        _service = DefaultAuthServiceBuilder().Build();
    return _service->Delete(std::move(cancellation));
}

Task<void> AuthManager::OnNetworkChanged(bool isAvailable) {
    const ProfileModel* const profile = ProfileManager::Current();
    if (!isAvailable || !_hasBeenInitialized || !profile)
        co_return;
    // Read before the first wait, because the profile may be another one, or gone, when the
    // coroutine goes on.
    const bool isConsentGiven = profile->DataConsent.IsConsentGiven();
    // Each step needs the one before: the user's links come with the identity, and together with
    // the providers' sign-ins they decide whether there are friends to fetch.
    co_await InitializeUser();
    co_await _socialIntegration.InitializeProviders(isConsentGiven);
    if (IsConnectedToAnyProvider())
        co_await AppManagers::Friends().FetchAndCacheFriendsAsync();
}

}  // namespace QARVO::Dunrail::Meta
