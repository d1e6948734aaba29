#pragma once

#include "Backend/Accounts/AuthStorage.h"
#include "Foundation/Storage/FileStorage.h"

namespace QARVO::Auth::Meta {

/// Reads the identity that an earlier release of the game kept in a file of its own, and never writes it.
class LegacyAuthMigrationStorage final : public IAuthStorage {
public:
    static constexpr const char* AuthFile = "auth_storage.json";

    LegacyAuthMigrationStorage();
    Engine::Task<AuthStoredIdentity> FetchIdentity(Cancellation cancellation) override;
    Engine::Task<void> StoreIdentity(AuthStoredIdentity, Cancellation) override { co_return; }
    Engine::Task<void> Clear(Cancellation cancellation) override;

private:
    AuthStoredIdentity Read() const;

    std::unique_ptr<Core::Storage::FileStorage> _storage;
};

}  // namespace QARVO::Auth::Meta
