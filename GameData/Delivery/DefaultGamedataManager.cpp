/*
 * Loads, completes and prunes sets of game data, each described by a manifest that lists its
 * objects. Every operation first resolves the given identifier and from then on uses the resolved
 * one. Load reads through _loader, made of the device and the shipped files, while Pull checks the
 * device itself and gets what is missing or damaged through _source, made of the shipped files and
 * the remote reader. Pull spreads the objects over several threads, and Prune keeps only what the
 * manifest of one set lists.
 */
#include "GameData/Delivery/DefaultGamedataManager.h"

#include "Backend/Requests/HttpRequester.h"
#include "GameData/Delivery/TolvarJson.h"

#include <atomic>
#include <thread>

namespace QARVO::Tolvar {

using Engine::CancellationToken;

// The readers behind _loader and _source are taken from the members, not from the parameters,
// which are null once they have been moved from. This relies on the header declaring _stored,
// _shipped and _remote before the two.
DefaultGamedataManager::DefaultGamedataManager(Core::Logging::Log logger, std::unique_ptr<IGamedataResolver> resolver,
                                               std::unique_ptr<StoredGamedataReadWriter> stored,
                                               std::unique_ptr<StreamingAssetsGamedataReader> shipped,
                                               std::unique_ptr<IGamedataReader> remote)
    : _logger(std::move(logger)),
      _resolver(std::move(resolver)),
      _stored(std::move(stored)),
      _shipped(std::move(shipped)),
      _remote(std::move(remote)),
      _loader(*_stored, *_shipped),
      _source(*_shipped, *_remote) {}

static GamedataObjectIdentifier ObjectOf(const GamedataIdentifier& set, const std::string& name,
                                         const GamedataManifestObject& object) {
    return {set.Game, set.Key, name, object.Filename, object.Key};
}
static std::vector<GamedataObjectIdentifier> ObjectsOf(const GamedataSet& set) {
    std::vector<GamedataObjectIdentifier> objects;
    for (const auto& [name, object] : set.Manifest.Objects)
        objects.push_back(ObjectOf(set.Identifier, name, object));
    return objects;
}

GamedataManifest DefaultGamedataManager::LoadManifest(const GamedataIdentifier& set,
                                                      const CancellationToken& cancellation) const {
    try {
        return TolvarJson::DeserializeValid<GamedataManifest>(_loader.ReadManifest(set, cancellation));
    } catch (const std::exception& error) {
        _logger.ErrorFormat("Failing loading gamedata manifest: {0}, error was: {1}", set.ToString(), error.what());
        throw;
    }
}

std::pair<GamedataSet, GamedataObjects> DefaultGamedataManager::Load(
    const GamedataIdentifier& identifier, const std::optional<std::vector<std::string>>& objectNames,
    const CancellationToken& cancellation) {
    GamedataSet set{_resolver->Resolve(identifier, cancellation), {}};
    set.Manifest = LoadManifest(set.Identifier, cancellation);

    std::vector<GamedataObjectIdentifier> wanted;
    // No list means all objects, but an empty list means none: then only the manifest is loaded.
    if (!objectNames)
        wanted = ObjectsOf(set);
    else
        for (const std::string& name : *objectNames) {
            const GamedataManifestObject* const object = set.Manifest.Objects.Find(name);
            if (!object)
                throw ValidationException("Gamedata set does not contain object: " + name);
            wanted.push_back(ObjectOf(set.Identifier, name, *object));
        }

    GamedataObjects objects;
    // One unreadable object fails the whole load, so a caller never gets a set with objects
    // silently left out.
    for (const GamedataObjectIdentifier& object : wanted)
        try {
            objects.push_back({object, _loader.ReadObject(object, cancellation)});
        } catch (const std::exception& error) {
            _logger.ErrorFormat("Failing loading gamedata object: {0}, error was: {1}", object.ToString(),
                                error.what());
            throw;
        }
    return {std::move(set), std::move(objects)};
}

GamedataSet DefaultGamedataManager::Pull(const GamedataIdentifier& identifier, const CancellationToken& cancellation) {
    GamedataSet set{_resolver->Resolve(identifier, cancellation), {}};
    set.Manifest = PullManifest(set.Identifier, cancellation);

    const std::vector<GamedataObjectIdentifier> objects = ObjectsOf(set);
    // Workers watch this source instead of the caller's token, so that one failing object can stop
    // the others without cancelling anything of the caller's.
    const Engine::CancellationSource pulls(cancellation);
    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    std::exception_ptr firstFailure;
    const auto pullObjects = [&] {
        // The atomic counter hands each index to one thread only. With 3 objects and 2 threads, 0,
        // 1 and 2 are each pulled once, and the threads stop on drawing 3 and 4.
        for (std::size_t i; (i = next++) < objects.size() && !pulls.Token().IsCancelled();) {
            try {
                PullObject(objects[i], pulls.Token());
            } catch (...) {
                // An exception must not leave a thread's function, which would end the program, so
                // it is kept for the caller. It is recorded before the others are cancelled: the
                // cancellations that follow find firstFailure set and can't hide the cause.
                const std::scoped_lock lock(mutex);
                if (!firstFailure)
                    firstFailure = std::current_exception();
                pulls.Cancel();
            }
        }
    };
    {
        std::vector<std::jthread> helpers;  // not of the pool: its few threads may all be waiting for this
        // Counts from 1 because the calling thread pulls as well: a concurrency of 4 would make 3
        // helpers. The end of this block joins them, so firstFailure can be read afterwards
        // without the lock.
        for (int i = 1; i < HTTP::HttpRequester::DefaultConcurrency; ++i)
            helpers.emplace_back(pullObjects);
        pullObjects();
    }
    if (firstFailure)
        std::rethrow_exception(firstFailure);
    // A worker that sees the cancellation between two objects just leaves its loop, without an
    // exception. Without this check an incomplete set would be returned as if it were whole.
    cancellation.ThrowIfCancelled();
    return set;
}

/// Why the device hasn't it is told unless it simply isn't there.
template <class Read>
static bool TryStored(const Core::Logging::Log& logger, const char* what, const std::string& identifier, Read read) {
    // False sends the caller on to the sources. No standard exception from the device leaves this
    // function, since a bad copy can be replaced by fetching it again.
    try {
        return read();
    } catch (const NotfoundException&) {
    } catch (const ValidationException& error) {
        logger.WarningFormat("Stored gamedata {0} was invalid: {1}, error was: {2}", what, identifier, error.what());
    } catch (const std::exception& error) {
        logger.WarningFormat("No stored gamedata {0} available: {1}, error was: {2}", what, identifier, error.what());
    }
    return false;
}
/// A disk may damage what lies on it. Taken for present, it would keep the set away for good.
static const std::string& Checked(const std::string& bytes, const std::string& expected) {
    // The key is computed from the content, so a changed byte shows as a different key. TryStored
    // turns the exception into a warning, and the fetched copy is then written. The result refers
    // to the argument: when that is a temporary, use it within the same expression.
    if (const std::string key = KeyOf(bytes); key != expected)
        throw ValidationException("Its key should be " + expected + ", but is " + key);
    return bytes;
}
// These two are still thrown on, but not logged as errors by the pull methods.
static bool IsCancellation(const std::exception& error) {
    return dynamic_cast<const Engine::CancelledException*>(&error) ||
           dynamic_cast<const HTTP::TimeoutException*>(&error);
}

GamedataManifest DefaultGamedataManager::PullManifest(const GamedataIdentifier& set,
                                                      const CancellationToken& cancellation) const {
    GamedataManifest manifest;
    if (TryStored(_logger, "manifest", set.ToString(), [&] {
            // Filled from inside the lambda, and returned only when TryStored reports success. The
            // manifest's expected key is the key of the set itself.
            manifest = TolvarJson::DeserializeValid<GamedataManifest>(
                Checked(_stored->ReadManifest(set, cancellation), set.Key));
            return true;
        }))
        return manifest;
    try {
        const std::string bytes = _source.ReadManifest(set, cancellation);
        // Parsing comes before writing, so an invalid manifest isn't stored. The bytes are written
        // as they came, not serialized anew, because the next pull computes the key from them and
        // another layout would give another key.
        manifest = TolvarJson::DeserializeValid<GamedataManifest>(bytes);
        _stored->WriteManifest(set, bytes);
        return manifest;
    } catch (const std::exception& error) {
        if (!IsCancellation(error))
            _logger.ErrorFormat("Failed reading gamedata manifest from sources: {0}", set.ToString());
        throw;
    }
}

void DefaultGamedataManager::PullObject(const GamedataObjectIdentifier& object,
                                        const CancellationToken& cancellation) const {
    if (TryStored(_logger, "object", object.ToString(), [&] {
            // The content is read only to be checked, then dropped. A second pull of an intact set
            // thus reads each object from the device and asks the sources for none.
            Checked(_stored->ReadObject(object, cancellation), object.Hash);
            return true;
        }))
        return;
    try {
        _stored->WriteObject(object, _source.ReadObject(object, cancellation));
    } catch (const std::exception& error) {
        if (!IsCancellation(error))
            _logger.ErrorFormat("Failed reading source object: {0}, error was: {1}", object.ToString(), error.what());
        throw;
    }
}

void DefaultGamedataManager::Prune(const GamedataIdentifier& identifier, const CancellationToken& cancellation) {
    // The manifest starts out empty and stays so when LoadManifest throws. After an
    // UnavailableException both lists of things to keep are therefore empty, and everything goes.
    // An exception that isn't caught here leaves before anything is deleted.
    GamedataSet set{_resolver->Resolve(identifier, cancellation), {}};
    std::vector<GamedataIdentifier> manifests;
    try {
        set.Manifest = LoadManifest(set.Identifier, cancellation);
        manifests.push_back(set.Identifier);
    } catch (const UnavailableException&) {  // then nothing of it can be used
    }
    _stored->PruneManifests(manifests);
    _stored->PruneObjects(ObjectsOf(set));
}

}  // namespace QARVO::Tolvar
