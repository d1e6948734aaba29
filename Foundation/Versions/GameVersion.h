#pragma once

#include "Engine/DataObject.h"
#include "Foundation/Versions/Version.h"

namespace QARVO::Common {

/// The version that this build of the game bears.
class GameVersion final : public Engine::DataObject {
public:
    // Set in content.
    int MajorVersion = 0;
    int MinorVersion = 0;
    int PatchVersion = 0;
    int BuildNumber = 0;
    std::string VersionTag;

    std::string GetCleanVersion() const;  // "1.2.3"
    std::string GetGameVersion() const;   // "1.2.3-rc (45)"; a debug build is tagged "dev"
    Version GetVersion() const;
};

}  // namespace QARVO::Common
