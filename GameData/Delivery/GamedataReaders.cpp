/*
 * Reads manifests and objects of game-data sets from the device's storage, from the assets shipped
 * with the game and from the service, all behind one interface. Shipped and downloaded bytes are
 * compared with the key they were asked for by, while stored ones are handed out as they are, so
 * whoever writes to storage must pass checked bytes. PrioritizedGamedataReader joins two readers
 * and turns to the second when the first throws. No reader here writes what it found into storage:
 * that is left to the caller.
 */
#include "GameData/Delivery/GamedataReaders.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Text.h"
#include "Foundation/Storage/Paths.h"
#include "GameData/Delivery/TolvarJson.h"

namespace QARVO::Tolvar {

using Engine::CancellationToken;

// Turns the storage's two errors for missing files into a NotfoundException that has `otherwise`
// as its message and keeps the cause. Other errors pass through unchanged.
static std::string ReadStored(const Core::Storage::FileStorage& storage, const std::string& key,
                              const std::string& otherwise) {
    try {
        return storage.ReadStream(key)->ReadText();
    } catch (const Engine::FileNotFoundException&) {
        throw NotfoundException(otherwise, std::current_exception());
    } catch (const Engine::DirectoryNotFoundException&) {
        throw NotfoundException(otherwise, std::current_exception());
    }
}
std::string StoredGamedataReadWriter::ReadManifest(const GamedataIdentifier& set, const CancellationToken&) const {
    return ReadStored(*_manifests, set.Key, "Stored gamedata manifest not found: " + set.ToString());
}
std::string StoredGamedataReadWriter::ReadObject(const GamedataObjectIdentifier& object,
                                                 const CancellationToken&) const {
    // The key joins hash and name: "ab" and "products" give "ab-products". Sets that share an
    // unchanged object therefore share its file.
    return ReadStored(*_objects, ObjectKey(object), "Stored gamedata object not found: " + object.ToString());
}

// A file that appears only when it is whole: the next pull takes whatever is there as present.
void StoredGamedataReadWriter::WriteManifest(const GamedataIdentifier& set, std::string bytes) const {
    Engine::MemoryStream stream(std::move(bytes));
    _manifests->WriteTransactional(set.Key, stream);
}
void StoredGamedataReadWriter::WriteObject(const GamedataObjectIdentifier& object, std::string bytes) const {
    Engine::MemoryStream stream(std::move(bytes));
    _objects->WriteTransactional(ObjectKey(object), stream);
}

// The storage knows only keys, so the sets are reduced to theirs. With an empty list no manifest
// is kept.
void StoredGamedataReadWriter::PruneManifests(const std::vector<GamedataIdentifier>& toKeep) const {
    std::vector<std::string> keys;
    for (const GamedataIdentifier& set : toKeep)
        keys.push_back(set.Key);
    _manifests->Prune(keys);
}
// The keys have to come from ObjectKey, as in WriteObject. Bare hashes would match no stored file,
// and the wanted objects would go as well.
void StoredGamedataReadWriter::PruneObjects(const std::vector<GamedataObjectIdentifier>& toKeep) const {
    std::vector<std::string> keys;
    for (const GamedataObjectIdentifier& object : toKeep)
        keys.push_back(ObjectKey(object));
    _objects->Prune(keys);
}

void StreamingAssetsGamedataReader::LoadManifest() const {
    // The first caller loads while others wait, and afterwards the fields are only read, so they
    // need no lock. Errors caught inside count as a finished load: it isn't tried again, and the
    // key stays empty.
    std::call_once(_isLoaded, [this] {
        try {
            _manifest = _assets.ReadStream("manifest.json")->ReadText();
            _manifestKey = KeyOf(_manifest);
        } catch (const Engine::FileNotFoundException&) {  // nothing was shipped
        } catch (const Engine::DirectoryNotFoundException&) {
        } catch (const std::exception& error) {
            _logger.Exception(error);
        }
    });
}
std::string StreamingAssetsGamedataReader::ReadManifestKey() const {
    LoadManifest();
    // A load that failed looks the same from here as a game without a shipped set.
    if (_manifestKey.empty())
        throw NotfoundException("No built-in gamedata available");
    return _manifestKey;
}
std::string StreamingAssetsGamedataReader::ReadManifest(const GamedataIdentifier& set, const CancellationToken&) const {
    LoadManifest();
    // There is one shipped set, so its key decides whether it is the one asked for. After a failed
    // load the empty key differs from any real one, and the request ends here too.
    if (set.Key != _manifestKey)
        throw NotfoundException("Built-in manifest hash mismatch, expected " + set.Key + ", got " + _manifestKey);
    return _manifest;
}
std::string StreamingAssetsGamedataReader::ReadObject(const GamedataObjectIdentifier& object,
                                                      const CancellationToken&) const {
    // Assets are sought in small letters: "Products.json" is read from "products.json". Files that
    // differ only in case can't be told apart.
    const std::string path = Engine::InSmallLetters(Core::Storage::Paths::Filename(object.File));
    std::string bytes;
    try {
        bytes = _assets.ReadStream(path)->ReadText();
    } catch (const std::exception&) {
        throw NotfoundException("Built-in gamedata object not found at path: " + path, std::current_exception());
    }
    // A file of the right name may belong to another set, so the bytes decide. A mismatch counts
    // as not found, because this place doesn't have the object that was meant.
    if (const std::string key = KeyOf(bytes); key != object.Hash)
        throw NotfoundException("Built-in gamedata object hash mismatch at path: " + path + ", expected " +
                                object.Hash + ", got " + key);
    return bytes;
}

/// The bytes, if they are those that the key names.
static std::string Checked(std::string bytes, const std::string& expected, const char* what) {
    // A mismatch is a ValidationException, so callers can tell wrong bytes from a document that
    // the service doesn't have.
    if (const std::string key = KeyOf(bytes); key != expected)
        throw ValidationException(std::string("Downloaded gamedata ") + what +
                                  " had invalid hash, expected: " + expected + " got: " + key);
    return bytes;
}
std::string RemoteGamedataReader::ReadManifest(const GamedataIdentifier& set,
                                               const CancellationToken& cancellation) const {
    // The key must already be the manifest's hash. A readable name would fail the comparison, so
    // ReferenceGamedataResolver has to turn it into a key first.
    return Checked(_downloader->Download(URL::ForGamedataManifest(_hostname, set), cancellation), set.Key, "manifest");
}
std::string RemoteGamedataReader::ReadObject(const GamedataObjectIdentifier& object,
                                             const CancellationToken& cancellation) const {
    return Checked(_downloader->Download(URL::ForGamedataObject(_hostname, object), cancellation), object.Hash,
                   "object");
}

std::string PrioritizedGamedataReader::ReadManifest(const GamedataIdentifier& set,
                                                    const CancellationToken& cancellation) const {
    // If both readers fail, the caller sees only the second one's error.
    try {
        return _first.ReadManifest(set, cancellation);
    } catch (const std::exception&) {
        return _second.ReadManifest(set, cancellation);
    }
}
std::string PrioritizedGamedataReader::ReadObject(const GamedataObjectIdentifier& object,
                                                  const CancellationToken& cancellation) const {
    // Decided anew for each object, so the objects of one set may come from both places.
    try {
        return _first.ReadObject(object, cancellation);
    } catch (const std::exception&) {
        return _second.ReadObject(object, cancellation);
    }
}

}  // namespace QARVO::Tolvar
