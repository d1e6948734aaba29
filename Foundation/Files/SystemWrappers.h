#pragma once

#include "Foundation/Files/WrappedSystem.h"

/// The device's own file system.
namespace QARVO::Components::Utilities::SystemWrappers::IO {

/// Folders, behind an interface. Nothing uses it yet: the game has Engine::Files and FileStorage.
struct SystemDirectory {
    static const Base::WrappedSystem::IO::IDirectory& GetWrapper();
};
/// Files, behind an interface. Nothing uses it yet: the game has Engine::Files and FileStorage.
struct SystemFile {
    static const Base::WrappedSystem::IO::IFile& GetWrapper();
};

std::unique_ptr<Base::WrappedSystem::IO::IDirectoryInfo> SystemDirectoryInfo(const std::string& path);
std::unique_ptr<Base::WrappedSystem::IO::IFileInfo> SystemFileInfo(const std::string& path);

}  // namespace QARVO::Components::Utilities::SystemWrappers::IO
