/*
 * Turns a set of choices into an account service. The static Build hands a fresh builder to the
 * caller's function and then assembles: the storage is wrapped layer by layer, the back end comes
 * from the builder that was chosen, and both go into the service with the refresh margin. An
 * address is checked as soon as it is given, the timeout and the margin when the service is built.
 */
#include "Backend/Accounts/AuthServiceBuilder.h"

#include "Backend/Accounts/HttpBackend.h"
#include "Backend/Accounts/IdentityStorage.h"
#include "Engine/Http/Url.h"

namespace QARVO::Auth::Meta {

std::shared_ptr<IAuthBackend> HttpBackendBuilder::Build(const Core::Logging::Log& logger) const {
    if (Endpoint.empty())
        throw Engine::ArgumentException("Invalid endpoint uri in HttpBackendBuilder, please specificy a valid URI",
                                        "Endpoint");
    if (Timeout.ticks <= 0)
        throw Engine::ArgumentException(
            "Invalid timeout in HttpBackendBuilder, please specificy a non zero or negative value", "Timeout");
    // A client set by the caller is shared with him; without one, each Build makes another.
    return std::make_shared<HttpBackend>(logger, Client ? Client : std::make_shared<Engine::HttpClient>(), Endpoint,
                                         Timeout);
}

std::shared_ptr<DefaultAuthService> DefaultAuthServiceBuilder::Build(
    Core::Logging::Log logger, const Configure<DefaultAuthServiceBuilder>& configure) {
    DefaultAuthServiceBuilder builder;
    builder.Logger = std::move(logger);
    configure(builder);
    return builder.Build();
}

void DefaultAuthServiceBuilder::WithHttpBackend(const std::string& endpoint,
                                                const Configure<HttpBackendBuilder>& configure) {
    if (!Engine::IsAbsoluteUrl(endpoint))
        throw Engine::FormatException("\"" + endpoint + "\" is no absolute address");
    const auto builder = std::make_shared<HttpBackendBuilder>(endpoint);
    // Calling an empty std::function throws, so the default argument has to be passed over.
    if (configure)
        configure(*builder);
    // Comes last: if configure throws, the earlier choice of back end stays.
    _backendBuilder = builder;
}

std::shared_ptr<DefaultAuthService> DefaultAuthServiceBuilder::Build() const {
    std::shared_ptr<IAuthStorage> storage = std::make_shared<AuthPersistentStorage>(Logger, _workspace);
    // The cache goes outermost, so it also remembers an identity that came from the old place.
    if (_migrateFrom)
        storage = std::make_shared<AuthMigratingStorage>(std::move(storage), _migrateFrom);
    if (WithStorageCacheEnabled)
        storage = std::make_shared<AuthCachingStorage>(std::move(storage));
    auto backend = _backendBuilder->Build(Logger);
    if (RefreshIdentityMargin.ticks <= 0)
        throw Engine::ArgumentException(
            "Invalid RefreshIdentityMargin in DefaultAuthServiceBuilder, please specificy a non zero or "
            "negative "
            "value",
            "RefreshIdentityMargin");
    return std::make_shared<DefaultAuthService>(Logger, std::move(storage), std::move(backend), RefreshIdentityMargin);
}

}  // namespace QARVO::Auth::Meta
