/*
 * Reads client manifests from the device, from the files shipped with the game and from the
 * service, and picks among them. Load asks the device first and the shipped files second, without
 * touching the service. Pull downloads, parses, then stores the text that the next Load will find.
 * Both file readers go through ReadFile, so a missing manifest reaches callers as a
 * NotfoundException that carries the file error.
 */
#include "GameData/Delivery/ClientManifests.h"

#include "Engine/Platform/Exception.h"
#include "GameData/Delivery/TolvarJson.h"

namespace QARVO::Tolvar {

using Engine::CancellationToken;

/// What isn't there is told in one way, whether the file or its folder is missing.
template <class Read>
static std::string ReadFile(const std::string& otherwise, Read read) {
    // Opening and reading both happen inside the try, so either of the two file exceptions is
    // translated wherever it arises. Other errors pass through unchanged.
    try {
        return read()->ReadText();
    } catch (const Engine::FileNotFoundException&) {
        throw NotfoundException(otherwise, std::current_exception());
    } catch (const Engine::DirectoryNotFoundException&) {
        throw NotfoundException(otherwise, std::current_exception());
    }
}

std::string StoredClientManifestReader::ReadClientManifest(const ClientIdentifier& client,
                                                           const CancellationToken&) const {
    return ReadFile("Stored client manifest not found: " + client.ToString(),
                    [&] { return _storage->ReadStream(ManifestKey(client)); });
}
void StoredClientManifestReader::WriteClientManifest(const ClientIdentifier& client,
                                                     const std::string& manifest) const {
    Engine::MemoryStream bytes(manifest);
    _storage->WriteTransactional(ManifestKey(client), bytes);
}

std::string StreamingAssetsClientsManifestReader::ReadClientManifest(const ClientIdentifier& client,
                                                                     const CancellationToken&) const {
    return ReadFile("Client manifest not found streaming assets: " + client.ToString(),
                    [&] { return _assets.ReadStream("manifest.json"); });
}

std::string RemoteClientManifestReader::ReadClientManifest(const ClientIdentifier& client,
                                                           const CancellationToken& cancellation) const {
    const auto address = client.IsVariant() ? &URL::ForClientManifestVariant : &URL::ForClientManifest;
    ClientIdentifier withoutSecret = client;
    withoutSecret.Secret.clear();
    std::string shown = address(_hostname, withoutSecret);
    shown.erase(shown.rfind("//"), 1);  // where the secret stood
    return _downloader->Download({address(_hostname, client), shown, client.Secret}, cancellation);
}

ClientManifest DefaultClientManifestManager::Load(const ClientIdentifier& client,
                                                  const CancellationToken& cancellation) const {
    const auto read = [&](const IClientManifestReader& from) {
        return TolvarJson::DeserializeValid<ClientManifest>(from.ReadClientManifest(client, cancellation));
    };
    try {
        return read(*_stored);
    } catch (const std::exception&) {  // missing or damaged: the shipped one does
        return read(*_shipped);
    }
}

ClientManifest DefaultClientManifestManager::Pull(const ClientIdentifier& client,
                                                  const CancellationToken& cancellation) const {
    const std::string downloaded = DownloadAnyVersion(client, cancellation);
    // Parsed before it is stored: a text that isn't a valid manifest throws here, and the device
    // keeps the one it had.
    ClientManifest manifest = TolvarJson::DeserializeValid<ClientManifest>(downloaded);
    _stored->WriteClientManifest(client, downloaded);
    return manifest;
}

std::string DefaultClientManifestManager::DownloadAnyVersion(const ClientIdentifier& client,
                                                             const CancellationToken& cancellation) const {
    // Only a NotfoundException leads on to the plain manifest. Other failures, such as a broken
    // connection, reach the caller, who would otherwise take the plain manifest for the answer to
    // the variant.
    if (client.IsVariant()) {
        try {
            return _source->ReadClientManifest(client, cancellation);
        } catch (const NotfoundException&) {  // the service doesn't know this variant
        }
    }
    return _source->ReadClientManifest(client.WithoutVariant(), cancellation);
}

}  // namespace QARVO::Tolvar
