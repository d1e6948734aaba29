/*
 * Stores each text in a file named after it, in a folder for the current section. Names and
 * sections become parts of the path as they are.
 */
#include "Engine/Platform/SecureStore.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"

namespace Engine {

// Shared by all calls: changing it redirects later ones and moves nothing already stored.
static std::string secureSection;

static std::string SecureFolder() {
    return Folders::Persistent() + "/secure" + (secureSection.empty() ? "" : "/" + secureSection);
}

void SecureStore::SetSection(std::string section) { secureSection = std::move(section); }

// Only a missing file means "no value"; other failures reach the caller.
std::optional<std::string> SecureStore::Get(std::string_view name) {
    try {
        return Files::ReadText(SecureFolder() + "/" + std::string(name));
    } catch (const FileNotFoundException&) {
        return std::nullopt;
    }
}
void SecureStore::Set(std::string_view name, std::string_view text) {
    // The folder has to exist before the file is written, and both are limited to the owner.
    Files::MakeFolders(SecureFolder(), Access::Owner);
    Files::WriteText(SecureFolder() + "/" + std::string(name), text, Access::Owner);
}
void SecureStore::Remove(std::string_view name) { Files::Delete(SecureFolder() + "/" + std::string(name)); }

}  // namespace Engine
