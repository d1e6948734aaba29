/*
 * Keeps texts in memory until Save writes them together. A text goes from Put into the waiting
 * map, is copied by Save, written to the journal if it isn't alone, then to its own file, and
 * leaves the map once the whole save has succeeded. Reads look in the map first, so they see what
 * isn't saved yet and what the journal of an interrupted save holds. One mutex lets saves follow
 * each other, one keeps a group of puts together, and one guards the map and is free during the
 * writing.
 */
#include "Profile/Storage/ProfileFiles.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"
#include "Profile/Storage/ProfileReports.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Components::Json::JsonApi;
using Core::Storage::Convert;

/// Releases that know no journal delete at their start whatever isn't called ".json". So none outlives a game that they
/// have saved.
static const std::string Journal = "journal";

ProfileFiles::ProfileFiles(const std::string& folder) : _storage(folder, ProfileLog()), _folder(folder) {
    try {
        _waiting = JsonApi::Deserialize<Texts>(Convert::ToString(_storage.ReadStream(Journal)));
    } catch (const Engine::FileNotFoundException&) {
        return;
    } catch (...) {  // or nobody can tell: the folder is closed
        ReportProfileFailure("[ProfileFiles]::Read::" + Journal, std::current_exception());
    }
    // An empty map here means that the journal couldn't be used. It needs another name, because
    // the next save of several files would write over it.
    if (_waiting.IsEmpty())  // it holds two files at least
        SetAside(Journal, false);
}

bool ProfileFiles::Exists(const std::string& file) const {
    const std::scoped_lock lock(_mutex);
    // IsThere takes no lock itself, so SetAside can use it while it holds the mutex; Exists would
    // lock the same mutex twice there.
    return IsThere(file);
}
std::string ProfileFiles::Read(const std::string& file) const {
    const std::scoped_lock lock(_mutex);
    const std::string* const waiting = _waiting.Find(file);
    return waiting ? *waiting : Convert::ToString(_storage.ReadStream(file));
}
void ProfileFiles::Put(const std::string& file, std::string text) {
    const std::scoped_lock lock(_mutex);
    _waiting.Set(file, std::move(text));
}

void ProfileFiles::Save() {
    const std::scoped_lock saving(_saving);
    if (_isUnread)
        throw Engine::FileException("What lies in " + _folder +
                                    " couldn't be read, so nothing takes its place until the next start.");
    const Texts texts = [this] {
        // Waits until a group of puts is complete, so that no half of it is saved. Both locks end
        // with the copy: others can read and put during the slow writing.
        const std::scoped_lock lock(_together, _mutex);
        return _waiting;
    }();
    // One file alone can't disagree with another, so it needs no journal.
    if (texts.Count() > 1)
        _storage.WriteTransactional(Journal, *Convert::ToStream(JsonApi::Serialize(texts).value()));
    std::exception_ptr failure;  // of one file: the others are written all the same
    for (const auto& [file, text] : texts) {
        try {
            _storage.WriteTransactional(file, *Convert::ToStream(text));
        } catch (...) {
            failure = std::current_exception();
        }
    }
    // This leaves before the journal is deleted and before a text is taken off the map, so the
    // next save, or the next start, has all of them again.
    if (failure)
        std::rethrow_exception(failure);
    // A power cut may bring it back, but not beside a younger file: the next name that reaches the disk takes this
    // deletion along.
    _storage.Delete(Journal);

    const std::scoped_lock lock(_mutex);
    // If wallet.json was written with text A while B was put, B stays for the next save.
    for (const auto& [file, text] : texts)
        if (const std::string* const waiting = _waiting.Find(file);
            waiting && *waiting == text)  // else a younger one waits
            _waiting.Remove(file);
}

void ProfileFiles::Delete(const std::string& file) {
    const std::scoped_lock lock(_mutex);
    // Else the next save would bring the file back.
    _waiting.Remove(file);
    _storage.Delete(file);
    std::erase(_setAside, file);
}

/// "wallet.later.json", "wallet.later-2.json", and so on.
static std::vector<std::string> NamesAside(const std::string& file, const char* why) {
    // A name without a dot stays whole: "journal" gives "journal.damaged.json".
    const std::string stem = file.substr(0, file.rfind('.')) + '.' + why;
    return {stem + ".json", stem + "-2.json", stem + "-3.json", stem + "-4.json", stem + "-5.json"};
}
void ProfileFiles::SetAside(const std::string& file, bool isLater) {
    const std::scoped_lock lock(_mutex);
    const auto names = NamesAside(file, isLater ? "later" : "damaged");
    const auto free = std::ranges::find_if_not(names, [this](const std::string& name) { return IsThere(name); });
    // With all five names taken the last one is used again, so the first four stay.
    const std::string& kept = free != names.end() ? *free : names.back();
    try {
        if (const std::string* const waiting = _waiting.Find(file)) {  // from a journal
            _waiting.Set(kept, std::string(*waiting));
            _waiting.Remove(file);
            // The copy on the disk is older than the journal's. Left there, it would be found
            // under this name again now that the waiting text has gone.
            _storage.Delete(file);
        } else {
            Engine::Files::Rename(_folder + "/" + file, _folder + "/" + kept);
        }
        _setAside.push_back(kept);
        ProfileLog().Error(file + (isLater ? " can't be read now" : " can't be understood") + ". It is kept as " +
                           kept);
    } catch (...) {
        _isUnread = true;
        ReportProfileFailure("[ProfileFiles]::SetAside::" + file, std::current_exception());
    }
}
std::vector<std::string> ProfileFiles::LaterFilesOf(const std::string& file) const {
    auto names = NamesAside(file, "later");
    std::erase_if(names, [this](const std::string& name) { return !Exists(name); });
    return names;
}
std::vector<std::string> ProfileFiles::FilesSetAside() const {
    const std::scoped_lock lock(_mutex);
    return _setAside;
}

void ProfileFiles::DeleteLeftovers() const {
    if (!Engine::Files::FolderExists(_folder))
        return;
    try {
        // The journal doesn't end in ".json" either, but it may hold the only whole copy of a
        // save. The first failure ends the loop, and the remaining names stay.
        for (const std::string& name : Engine::Files::List(_folder))
            if (!name.ends_with(".json") && name != Journal)
                _storage.Delete(name);
    } catch (...) {  // in a folder of somebody else, say
        ReportProfileFailure("[ProfileFiles]::DeleteLeftovers", std::current_exception());
    }
}

}  // namespace QARVO::Dunrail::Meta
