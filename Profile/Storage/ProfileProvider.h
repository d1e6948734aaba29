#pragma once

#include "Profile/ProfileModel.h"

#include <memory>

namespace QARVO::Dunrail::Meta {

/// One of the places where this device may hold a profile, in the form of one release of the game.
///
/// Reading a profile takes some milliseconds and waits for nobody, so these are plain calls. Start-up makes
/// them on a worker.
class ProfileProvider {
public:
    virtual ~ProfileProvider() = default;
    virtual bool Load() = 0;                              // whether there is one; it is kept
    virtual std::unique_ptr<ProfileModel> Migrate() = 0;  // what was loaded, in today's form
};

}  // namespace QARVO::Dunrail::Meta
