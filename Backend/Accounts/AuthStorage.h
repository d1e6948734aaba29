#pragma once

#include "Backend/Accounts/AuthRecords.h"
#include "Engine/Task.h"

namespace QARVO::Auth::Meta {

/// Where an identity is kept between two starts. When nothing is there, what it gives isn't valid.
struct IAuthStorage {
    using Cancellation = Engine::CancellationToken;

    virtual ~IAuthStorage() = default;
    virtual Engine::Task<AuthStoredIdentity> FetchIdentity(Cancellation cancellation) = 0;
    virtual Engine::Task<void> StoreIdentity(AuthStoredIdentity identity, Cancellation cancellation) = 0;
    virtual Engine::Task<void> Clear(Cancellation cancellation) = 0;
};

}  // namespace QARVO::Auth::Meta
