/*
 * Builds the service from its settings, from the bottom up: the downloader, the storage folders
 * and the shipped assets come first, then the two managers that read through them, then the
 * service that owns the managers and the configuration. FromLoadSettings fetches the settings and
 * fills in a missing version before it hands over to FromSettings.
 */
#include "Engine/Platform/Files.h"
#include "Engine/World.h"
#include "Foundation/Storage/Paths.h"
#include "Foundation/Versions/GameVersion.h"
#include "GameData/Delivery/DefaultTolvarService.h"
#include "GameData/Delivery/DefaultTolvarSettings.h"
#include "GameData/Delivery/ReferenceGamedataResolver.h"

namespace QARVO::Tolvar {

std::unique_ptr<DefaultTolvarService> DefaultTolvarBuilder::FromLoadSettings(
    Core::Logging::Log logger, std::shared_ptr<HTTP::IHttpRequester> requester) {
    // A copy, so that the version filled in below doesn't change the fetched settings.
    DefaultTolvarSettings settings = *Core::Settings::Settings::Fetch<DefaultTolvarSettings>();
    // A version in the settings wins over the one of the game. When neither is there it stays
    // empty.
    if (settings.Version.empty())
        if (const auto version = Engine::World::Current().FindData<Common::GameVersion>("Version"))
            settings.Version = version->GetCleanVersion();
    return FromSettings(settings, std::move(logger), std::move(requester));
}

std::unique_ptr<DefaultTolvarService> DefaultTolvarBuilder::FromSettings(
    const DefaultTolvarSettings& settings, Core::Logging::Log logger, std::shared_ptr<HTTP::IHttpRequester> requester) {
    // Checked before the pointer is moved into the downloader, so a missing requester shows while
    // building and not at the first download.
    if (!requester)
        throw Engine::MissingArgumentException("requester", "IHttpRequester cannot be null");
    // Shared by the client manifest reader, the resolver and the remote game data reader, each of
    // which gets its own hostname.
    const auto downloader = std::make_shared<const HttpDownloader>(logger, std::move(requester));
    const Core::Storage::FileStorageFactory kept(
        logger, Core::Storage::Paths::Join({Engine::Folders::Persistent(), settings.PersistantPath}));
    const auto shipped = Core::Settings::AssetReader::MakeScoped(settings.BuiltinPath);

    auto manifests = std::make_unique<DefaultClientManifestManager>(
        std::make_unique<StoredClientManifestReader>(kept.Create({"client", "manifest"})),
        std::make_unique<StreamingAssetsClientsManifestReader>(shipped.ScopeTo("client")),
        std::make_unique<RemoteClientManifestReader>(downloader, settings.HostnameManifests));
    auto sets = std::make_unique<DefaultGamedataManager>(
        logger, std::make_unique<ReferenceGamedataResolver>(logger, downloader, settings.HostnameGamedataReferences),
        std::make_unique<StoredGamedataReadWriter>(kept.Create({"gamedata", "manifest"}),
                                                   kept.Create({"gamedata", "objects"})),
        std::make_unique<StreamingAssetsGamedataReader>(logger, shipped.ScopeTo("gamedata")),
        std::make_unique<RemoteGamedataReader>(downloader, settings.HostnameGamedata));
    // No variant is given: the service adds that of the current experiment whenever it asks for a
    // manifest.
    const ClientIdentifier client{settings.Game, settings.Version,
                                  DefaultTolvarSettingsPlatform::ToString(settings.Platform), settings.Secret};
    // Kept apart from the game data folders, which are the ones handed to the code that prunes.
    // The pin has to outlive that.
    auto configuration = std::make_unique<Configuration>(logger, kept.Create({"configuration"}));
    return std::make_unique<DefaultTolvarService>(std::move(logger), client, std::move(manifests), std::move(sets),
                                                  std::move(configuration));
}

}  // namespace QARVO::Tolvar
