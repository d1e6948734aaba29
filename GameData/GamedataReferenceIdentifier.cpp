/*
 * Turns a reference text into either a key or a branch with its version. Text of exactly 40
 * hexadecimal digits is kept as the key, under the default branch and with the version the caller
 * gave. Other text is cut at its last slash.
 */
#include "GameData/GamedataReferenceIdentifier.h"

#include "Engine/Platform/Log.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

bool GamedataReferenceIdentifier::IsValidSHA1(std::string_view text) {
    return text.size() == 40 && std::all_of(text.begin(), text.end(), [](char c) {
               return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f') || (c >= 'A' && c <= 'F');
           });
}

GamedataReferenceIdentifier::GamedataReferenceIdentifier(const std::string& reference, const std::string& version) {
    if (IsValidSHA1(reference)) {
        Reference = reference;
        Branch = DefaultBranch;
        Version = version;
        return;
    }
    const std::size_t slash = reference.rfind('/');
    // Searching from the end lets the text before the version hold slashes of its own:
    // "team/live/1.2.3" gives "1.2.3". Without a slash the whole text becomes the version.
    Version = slash == reference.npos ? reference : reference.substr(slash + 1);
    if (version.empty())
        Engine::LogError("The gamedata reference provided has a non-valid format " + reference +
                         ". Unable to get the branch name");
    else
        Branch = reference.substr(0, slash);  // without a slash, the whole of it
}

}  // namespace QARVO::Dunrail::Meta
