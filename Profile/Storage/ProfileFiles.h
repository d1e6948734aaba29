#pragma once

#include "Engine/OrderedMap.h"
#include "Foundation/Storage/FileStorage.h"

#include <atomic>
#include <mutex>

namespace QARVO::Dunrail::Meta {

/// The files of the profile, which are saved together: after a kill or a power cut all of a save is there, or
/// nothing of it.
///
/// What several files shall hold is written into one first, the journal. It goes once each of them holds its text.
/// A start that finds a journal reads it instead of those files, and its first save completes them. Any thread.
class ProfileFiles {
public:
    explicit ProfileFiles(const std::string& folder);

    const std::string& Folder() const { return _folder; }
    bool Exists(const std::string& file) const;
    std::string Read(const std::string& file) const;

    void Put(const std::string& file, std::string text);  // waits in memory for the next save
    /// What is put while somebody holds this goes into one save.
    std::unique_lock<std::mutex> Together() { return std::unique_lock(_together); }
    /// Throws when it fails. What waits then goes with the next one.
    void Save();

    void Delete(const std::string& file);
    /// Gives what can't be read another name before something else takes its place: "wallet.later.json" when a later
    /// release may have written it, or a later start may read it, else "wallet.damaged.json". Five are kept of each;
    /// the first ones stay, for they may hold years.
    void SetAside(const std::string& file, bool isLater);
    std::vector<std::string> LaterFilesOf(const std::string& file) const;
    std::vector<std::string> FilesSetAside() const;  // the new names, since this start
    void DeleteLeftovers() const;  // a game that is killed while it writes leaves half a file under a name of its own

private:
    using Texts = Engine::OrderedMap<std::string, std::string>;  // by file

    bool IsThere(const std::string& file) const { return _waiting.Contains(file) || _storage.Exists(file); }

    Core::Storage::FileStorage _storage;
    std::string _folder;
    std::mutex _saving;         // one at a time
    std::mutex _together;       // taken before the next one
    mutable std::mutex _mutex;  // of what waits; nobody holds it while he writes
    Texts _waiting;             // also all that a journal on the disk holds
    std::vector<std::string> _setAside;
    std::atomic<bool> _isUnread = false;  // something is neither read nor set aside: whoever opens it wants it back
};

}  // namespace QARVO::Dunrail::Meta
