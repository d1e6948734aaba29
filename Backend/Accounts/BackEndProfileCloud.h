#pragma once

#include "Profile/Storage/ProfileCloud.h"

namespace QARVO::Dunrail::Meta {

/// Lets the player's devices meet at the back end, once he has linked an account.
class BackEndProfileCloud final : public IProfileCloud {
public:
    bool IsAllowToSyncToCloud() const override;
    bool IsAvailable() const override;
    std::string GetUserId() const override;
    Engine::Task<Copy> GetProfile() override;
    Engine::Task<Receipt> StoreProfile(std::string profile, int version) override;
};

}  // namespace QARVO::Dunrail::Meta
