#pragma once

#include "Engine/Task.h"

#include <string>

namespace QARVO::Dunrail::Meta {

/// The place in the cloud where a player's devices meet. Main thread.
struct IProfileCloud {
    struct Copy {
        bool WasAnswered = false;  // there is a copy, or for certain none
        std::string Profile;       // empty when there is none
        int Version = 1;           // of the copy's format
    };
    struct Receipt {
        bool IsSuccess = false;
        std::string RawResponse;  // says why not
    };

    virtual ~IProfileCloud() = default;
    virtual bool IsAllowToSyncToCloud() const = 0;  // the player is logged in with an account of his own
    virtual bool IsAvailable() const = 0;           // there is a network
    virtual std::string GetUserId() const = 0;
    virtual Engine::Task<Copy> GetProfile() = 0;
    virtual Engine::Task<Receipt> StoreProfile(std::string profile, int version) = 0;
};

}  // namespace QARVO::Dunrail::Meta
