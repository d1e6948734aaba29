/*
 * Reads an identity stored in an older form and turns it into an AuthStoredIdentity. The structs
 * mirror the old JSON, and the Describe functions tell the JSON code which fields they have. Read
 * parses and converts, and throws when it can't. FetchIdentity catches that, reports it and
 * answers as if nothing were there, so a broken old file doesn't keep the player from starting.
 */
#include "Backend/Accounts/LegacyAuthMigrationStorage.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

namespace QARVO::Auth::Meta {

struct LegacyAuthLink {
    std::string id;
    Text type;
};
struct LegacyAuthUser {
    std::string id;
    std::vector<LegacyAuthLink> links;
};
// In the old JSON a token is an object with the text in Data, not a bare text.
struct LegacyAuthRefreshToken {
    Text Data;
};
struct LegacyAuthIdentityToken {
    Text Data;
};
// Each pointer is null when its part is missing. Read insists on the user only, the tokens may be
// absent.
struct LegacyAuthStoredData {
    std::shared_ptr<LegacyAuthUser> legacyAuthUser;
    std::shared_ptr<LegacyAuthRefreshToken> legacyAuthRefreshToken;
    std::shared_ptr<LegacyAuthIdentityToken> legacyAuthIdentityToken;
    Engine::DateTime Expiration;
};

void Describe(Engine::TypeBuilder<LegacyAuthLink>& type) {
    type.Field<&LegacyAuthLink::id>().Field<&LegacyAuthLink::type>();
}
void Describe(Engine::TypeBuilder<LegacyAuthUser>& type) {
    type.Field<&LegacyAuthUser::id>().Field<&LegacyAuthUser::links>();
}
void Describe(Engine::TypeBuilder<LegacyAuthRefreshToken>& type) { type.Field<&LegacyAuthRefreshToken::Data>(); }
void Describe(Engine::TypeBuilder<LegacyAuthIdentityToken>& type) { type.Field<&LegacyAuthIdentityToken::Data>(); }
void Describe(Engine::TypeBuilder<LegacyAuthStoredData>& type) {
    using Components::Json::SerializedAsAttribute;
    using Data = LegacyAuthStoredData;
    // These three have other names in the file than here, so the attribute has to keep the old
    // one. Expiration goes by its own name.
    type.Field<&Data::legacyAuthUser>(SerializedAsAttribute("User"))
        .Field<&Data::legacyAuthRefreshToken>(SerializedAsAttribute("RefreshToken"))
        .Field<&Data::legacyAuthIdentityToken>(SerializedAsAttribute("IdentityToken"))
        .Field<&Data::Expiration>();
}
// Nothing refers to these by name: they are there for what making them does with the Describe
// functions above.
static const Engine::Described<LegacyAuthLink> legacyAuthLink;
static const Engine::Described<LegacyAuthUser> legacyAuthUser;
static const Engine::Described<LegacyAuthRefreshToken> legacyAuthRefreshToken;
static const Engine::Described<LegacyAuthIdentityToken> legacyAuthIdentityToken;
static const Engine::Described<LegacyAuthStoredData> legacyAuthStoredData;

LegacyAuthMigrationStorage::LegacyAuthMigrationStorage()
    : _storage(Core::Storage::FileStorageFactory(Engine::Folders::Persistent()).Create({"Zestra"})) {}

AuthStoredIdentity LegacyAuthMigrationStorage::Read() const {
    Components::Json::JsonContext context;
    context.OmitExcerpts = true;  // there are tokens in it
    const std::string text = Core::Storage::Convert::ToString(_storage->ReadStream(AuthFile));
    const auto stored = Components::Json::JsonApi::Deserialize<LegacyAuthStoredData>(text, &context);
    // A file without a user is treated like one that can't be parsed: the exception ends in
    // FetchIdentity, which reports it.
    if (!stored || !stored->legacyAuthUser)
        throw Engine::FormatException("There is no user in " + std::string(AuthFile));

    AuthStoredIdentity identity;
    identity.User = {stored->legacyAuthUser->id, std::vector<AuthUserLink>()};
    // As in the answers of the back end, a link without a type is kept with an empty AuthProvider.
    for (const LegacyAuthLink& link : stored->legacyAuthUser->links)
        identity.User.Links->push_back({link.type ? AuthProvider(*link.type) : AuthProvider(), link.id});
    // Without this part the identity goes out with no refresh token, and it is up to the one who
    // asked to test whether it is valid.
    if (stored->legacyAuthRefreshToken)
        identity.RefreshToken.Token = stored->legacyAuthRefreshToken->Data;
    // The old form kept the end of the identity token beside it, not in it, so it is taken over
    // only together with a token. It is turned into UTC, the time in which HttpBackend sets it as
    // well.
    if (stored->legacyAuthIdentityToken)
        identity.IdentityToken = {stored->legacyAuthIdentityToken->Data, stored->Expiration.ToUtc()};
    return identity;
}

Engine::Task<AuthStoredIdentity> LegacyAuthMigrationStorage::FetchIdentity(Cancellation) {
    try {
        // No file is the usual case for a new player, so it is no failure and isn't reported.
        if (_storage->Exists(AuthFile))
            co_return Read();
    } catch (const std::exception& failure) {
        constexpr const char* what = "[LegacyAuthMigrationStorage] Cannot load local storage.";
        Engine::LogError(what + std::string(" ") + failure.what());
        // The report has a fixed text and carries the caught exception along.
        // std::current_exception gives it only while the handler runs.
        Dunrail::FirebaseCrashlyticsWrapper::LogException(Dunrail::DunrailException(what, std::current_exception()));
    }
    // Reached without a file and after a failure. It stands behind the try block because co_await
    // isn't allowed in a catch handler.
    co_await Engine::Yield();
    co_return AuthStoredIdentity();
}
Engine::Task<void> LegacyAuthMigrationStorage::Clear(Cancellation cancellation) {
    // Having nothing to delete is fine, so Clear may be called again.
    if (_storage->Exists(AuthFile))
        co_await _storage->Delete(AuthFile, std::move(cancellation));
    else
        co_await Engine::Yield();
}

}  // namespace QARVO::Auth::Meta
