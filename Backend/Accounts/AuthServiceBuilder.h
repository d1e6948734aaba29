/*
 * Lets a caller settle how the account service is made before it exists. The choices are fields
 * with defaults and a few With methods. The back end is chosen as a small factory, so its settings
 * are read when the service is built. Without any choice the service gets a NullBackend, the
 * workspace "default", a cache and no migration.
 */
#pragma once

#include "Backend/Accounts/AuthService.h"
#include "Engine/Http/HttpClient.h"

#include <functional>

namespace QARVO::Auth::Meta {

struct IBackendBuilder {
    virtual ~IBackendBuilder() = default;
    // The logger comes in here because Logger may still be changed until the service is built.
    virtual std::shared_ptr<IAuthBackend> Build(const Core::Logging::Log& logger) const = 0;
};
struct NullBackendBuilder final : IBackendBuilder {
    std::shared_ptr<IAuthBackend> Build(const Core::Logging::Log&) const override {
        return std::make_shared<NullBackend>();
    }
};
struct HttpBackendBuilder final : IBackendBuilder {
    explicit HttpBackendBuilder(std::string endpoint) : Endpoint(std::move(endpoint)) {}
    std::shared_ptr<IAuthBackend> Build(const Core::Logging::Log& logger) const override;

    std::string Endpoint;  // an absolute address
    Engine::TimeSpan Timeout = Engine::TimeSpan::Seconds(5);
    std::shared_ptr<Engine::HttpClient> Client;  // without it, a new one
};

/// Puts a service together: who answers, and where identities are kept.
class DefaultAuthServiceBuilder {
public:
    template <class T>
    using Configure = std::function<void(T&)>;

    static std::shared_ptr<DefaultAuthService> Build(Core::Logging::Log logger,
                                                     const Configure<DefaultAuthServiceBuilder>& configure);

    void WithHttpBackend(const std::string& endpoint, const Configure<HttpBackendBuilder>& configure = {});
    void WithPersistentStorage(std::string workspace) { _workspace = std::move(workspace); }
    void WithMigrationFromStorage(std::shared_ptr<IAuthStorage> storage) { _migrateFrom = std::move(storage); }

    // Leaves the choices as they are. Each service gets its own storage layers, but all share the
    // one in _migrateFrom.
    std::shared_ptr<DefaultAuthService> Build() const;

    Core::Logging::Log Logger = Core::Logging::Log::Null;
    // Must be above zero, else Build throws.
    Engine::TimeSpan RefreshIdentityMargin = Engine::TimeSpan::Seconds(10);
    bool WithStorageCacheEnabled = true;

private:
    std::shared_ptr<IBackendBuilder> _backendBuilder = std::make_shared<NullBackendBuilder>();
    std::string _workspace = "default";
    std::shared_ptr<IAuthStorage> _migrateFrom;
};

}  // namespace QARVO::Auth::Meta
