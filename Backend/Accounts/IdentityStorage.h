#pragma once

#include "Backend/Accounts/AuthStorage.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Storage/FileStorage.h"

namespace QARVO::Auth::Meta {

/// Keeps an identity in the device's secure store. Each workspace has its own.
///
/// Earlier installs had it in a file. That file is read, too, and goes once the identity has been stored
/// anew. One that can't be read may well be whole: it counts as none, and nothing takes its place.
class AuthPersistentStorage final : public IAuthStorage {
public:
    AuthPersistentStorage(Core::Logging::Log logger, std::string workspace);

    Engine::Task<AuthStoredIdentity> FetchIdentity(Cancellation cancellation) override;
    Engine::Task<void> StoreIdentity(AuthStoredIdentity identity, Cancellation cancellation) override;
    Engine::Task<void> Clear(Cancellation cancellation) override;

private:
    Core::Logging::Log _logger;
    std::string _workspace;
    std::unique_ptr<Core::Storage::FileStorage> _storage;  // of the earlier installs
    bool _isUnread = false;                                // there is an identity, but not for this start
};

/// Remembers what the storage underneath holds.
class AuthCachingStorage final : public IAuthStorage {
public:
    explicit AuthCachingStorage(std::shared_ptr<IAuthStorage> storage) : _storage(std::move(storage)) {}

    Engine::Task<AuthStoredIdentity> FetchIdentity(Cancellation cancellation) override;
    Engine::Task<void> StoreIdentity(AuthStoredIdentity identity, Cancellation cancellation) override;
    Engine::Task<void> Clear(Cancellation cancellation) override;

private:
    std::shared_ptr<IAuthStorage> _storage;
    std::optional<AuthStoredIdentity> _identity;  // not valid: there is nothing underneath
};

/// Asks where an earlier release kept the identity when the present store has none.
class AuthMigratingStorage final : public IAuthStorage {
public:
    AuthMigratingStorage(std::shared_ptr<IAuthStorage> primary, std::shared_ptr<IAuthStorage> migrateFrom)
        : _sourcePrimary(std::move(primary)), _sourceMigrateFrom(std::move(migrateFrom)) {}

    Engine::Task<AuthStoredIdentity> FetchIdentity(Cancellation cancellation) override;
    Engine::Task<void> StoreIdentity(AuthStoredIdentity identity, Cancellation cancellation) override;
    Engine::Task<void> Clear(Cancellation cancellation) override;

private:
    std::shared_ptr<IAuthStorage> _sourcePrimary;
    std::shared_ptr<IAuthStorage> _sourceMigrateFrom;
};

}  // namespace QARVO::Auth::Meta
