/*
 * Builds the texts and the Version object from the numbers and the tag set in content. The display
 * text depends on where the game runs, the Version object does not.
 */
#include "Foundation/Versions/GameVersion.h"

#include "Engine/Application.h"
#include "Engine/Platform/Format.h"
#include "Engine/Types.h"

namespace QARVO::Common {

std::string GameVersion::GetCleanVersion() const {
    return Engine::Format("{0}.{1}.{2}", MajorVersion, MinorVersion, PatchVersion);
}
std::string GameVersion::GetGameVersion() const {
    // The editor wins over a debug build, and both replace the tag from content.
    const std::string tag = Engine::Application::IsEditor()       ? "editor"
                            : Engine::Application::IsDebugBuild() ? "dev"
                                                                  : VersionTag;
    std::string version = GetCleanVersion();
    if (!tag.empty())
        version += "-" + tag;
    // A build number of 0 is left out: 1.2.3 tagged "rc" gives "1.2.3-rc".
    if (BuildNumber != 0)
        version += Engine::Format(" ({0})", BuildNumber);
    return version;
}
Version GameVersion::GetVersion() const {
    // Passes the tag from content even in the editor.
    return Version(MajorVersion, MinorVersion, PatchVersion, VersionTag, BuildNumber);
}

void Describe(Engine::TypeBuilder<GameVersion>& type) {
    type.Base<Engine::DataObject>()
        .Field<&GameVersion::MajorVersion>()
        .Field<&GameVersion::MinorVersion>()
        .Field<&GameVersion::PatchVersion>()
        .Field<&GameVersion::BuildNumber>()
        .Field<&GameVersion::VersionTag>();
}
static const Engine::Described<GameVersion> version;

}  // namespace QARVO::Common
