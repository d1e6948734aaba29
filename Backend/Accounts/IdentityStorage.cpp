/*
 * Keeps the identity across starts, in layers that share one interface. The lowest reads and
 * writes the device, and the others wrap a storage to remember its answer or to look in a second
 * place. Both "nothing there" and "can't be read" come out as an identity that isn't valid. Only
 * _isUnread keeps the two apart, and it holds back later writes.
 */
#include "Backend/Accounts/IdentityStorage.h"

#include "Backend/Accounts/AuthErrors.h"
#include "Backend/Accounts/AuthJson.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/SecureStore.h"

namespace QARVO::Auth::Meta {

static constexpr const char* identityFile = "identity";

AuthPersistentStorage::AuthPersistentStorage(Core::Logging::Log logger, std::string workspace)
    : _logger(std::move(logger)),
      _workspace(std::move(workspace)),
      _storage(Core::Storage::FileStorageFactory(Engine::Folders::Persistent()).Create({"auth", _workspace})) {}

Engine::Task<AuthStoredIdentity> AuthPersistentStorage::FetchIdentity(Cancellation) {
    std::string text;
    try {
        const auto entry = Engine::SecureStore::Get(_workspace);
        // The file counts only when the secure store has no entry, so a newer identity wins over
        // an old file.
        text = entry ? *entry : Core::Storage::Convert::ToString(_storage->ReadStream(identityFile));
    } catch (const Engine::FileNotFoundException&) {
        // Neither an entry nor a file is no failure: nothing is logged, and StoreIdentity may
        // write.
        co_return AuthStoredIdentity();
    } catch (const Engine::FileException& failure) {
        _isUnread = true;
        _logger.Error("Who the player is can't be read, so he is somebody else until the next start: " +
                      std::string(failure.what()));
        co_return AuthStoredIdentity();
    }

    // Text that was read but makes no sense is treated differently from text that couldn't be
    // read: _isUnread stays false, so the next StoreIdentity replaces it.
    std::string mistake;
    try {
        co_return AuthJson::Deserialize<AuthStoredIdentity>(text);
    } catch (const ParseException& failure) {
        mistake = failure.Message();
    } catch (const Engine::InvalidOperationException& failure) {  // null where a record belongs
        mistake = failure.Message();
    }
    _logger.Error("Failed parsing stored identity, error was: (" + mistake + ")");
    co_return AuthStoredIdentity();
}

// On the calling thread, so that two writes happen in the order of their calls: the later token must win.
Engine::Task<void> AuthPersistentStorage::StoreIdentity(AuthStoredIdentity identity, Cancellation) {
    if (_isUnread)
        co_return;
    // Written before the file is deleted: if this throws, the old copy is still there.
    Engine::SecureStore::Set(_workspace, AuthJson::Serialize(identity));
    if (_storage->Exists(identityFile))
        _storage->Delete(identityFile);
    co_return;
}
Engine::Task<void> AuthPersistentStorage::Clear(Cancellation cancellation) {
    // Both places have to be emptied, else FetchIdentity would fall back to the file and find the
    // player again. _isUnread doesn't hold this back.
    Engine::SecureStore::Remove(_workspace);
    co_await _storage->Clear(std::move(cancellation));
}

Engine::Task<AuthStoredIdentity> AuthCachingStorage::FetchIdentity(Cancellation cancellation) {
    // An identity that isn't valid is remembered too, so an empty storage is asked once and not at
    // each fetch. If the fetch throws, nothing is remembered and the next call asks again.
    if (!_identity)
        _identity = co_await _storage->FetchIdentity(std::move(cancellation));
    co_return *_identity;
}
Engine::Task<void> AuthCachingStorage::StoreIdentity(AuthStoredIdentity identity, Cancellation cancellation) {
    // Set before the write, so the new identity holds for this run even when the storage
    // underneath skips it.
    _identity = identity;
    return _storage->StoreIdentity(std::move(identity), std::move(cancellation));
}
Engine::Task<void> AuthCachingStorage::Clear(Cancellation cancellation) {
    _identity.reset();
    return _storage->Clear(std::move(cancellation));
}

// Only looks: an identity found in the old place gets into the primary one by a later
// StoreIdentity, and from then on the old place isn't asked.
Engine::Task<AuthStoredIdentity> AuthMigratingStorage::FetchIdentity(Cancellation cancellation) {
    auto identity = co_await _sourcePrimary->FetchIdentity(cancellation);
    if (!identity.IsValid())
        identity = co_await _sourceMigrateFrom->FetchIdentity(cancellation);
    co_return identity.IsValid() ? identity : AuthStoredIdentity();
}
Engine::Task<void> AuthMigratingStorage::StoreIdentity(AuthStoredIdentity identity, Cancellation cancellation) {
    return _sourcePrimary->StoreIdentity(std::move(identity), std::move(cancellation));
}
// The old place is cleared as well, else the next fetch would bring back the identity just
// removed.
Engine::Task<void> AuthMigratingStorage::Clear(Cancellation cancellation) {
    return Engine::WhenAll(std::vector{_sourcePrimary->Clear(cancellation), _sourceMigrateFrom->Clear(cancellation)});
}

}  // namespace QARVO::Auth::Meta
