/*
 * Builds the addresses of the service's documents and describes the document types under their
 * JSON names. The URL functions differ only in the path parts they hand to Address, so scheme and
 * version prefix are settled in one place. Each Describe is followed by a static Described object
 * for the same type. The names given there are the format shared with the service and with files
 * already on devices, so they can't change as freely as the members.
 */
#include "GameData/Delivery/Documents.h"

#include "Components/Json/JsonClassInfo.h"
#include "Engine/Types.h"

namespace QARVO::Tolvar {

using Components::Json::EnumAsStringAttribute;

static std::string Address(const std::string& host, std::initializer_list<std::string_view> path) {
    std::string address = "https://" + host + "/v1.0";
    for (const std::string_view part : path)
        (address += '/') += part;
    return address;
}
// The secret becomes a part of the path, so the result mustn't go into logs or error texts as it
// is. DownloadAddress takes a separate text to show for such cases.
std::string URL::ForClientManifest(const std::string& host, const ClientIdentifier& client) {
    return Address(host, {client.Game, client.Version, client.Platform, client.Secret, "manifest.json"});
}
// The variant stands between the secret and the file name. "default" gets no special treatment
// here and would be put in like any other.
std::string URL::ForClientManifestVariant(const std::string& host, const ClientIdentifier& client) {
    return Address(host,
                   {client.Game, client.Version, client.Platform, client.Secret, client.Variant, "manifest.json"});
}
std::string URL::ForGamedataManifest(const std::string& host, const GamedataIdentifier& set) {
    return Address(host, {set.Game, set.Key, "manifest.json"});
}
// The address ends in the file's name, not its hash, so it doesn't tell which bytes are expected.
// The reader compares those with the object's hash after the download.
std::string URL::ForGamedataObject(const std::string& host, const GamedataObjectIdentifier& object) {
    return Address(host, {object.Game, object.Set, object.File});
}
// Key is a readable name here, and no file name follows it.
std::string URL::ForGamedataReference(const std::string& host, const GamedataIdentifier& reference) {
    return Address(host, {reference.Game, reference.Key});
}

// Gamedata isn't asked for, since a manifest may come without a set. The lifecycle is `unknown`
// until something sets it, so a manifest that got none fails.
bool ClientManifest::IsValid() const {
    return !Game.empty() && !Secret.empty() && !Version.empty() && !Platform.empty() &&
           Lifecycle != ManifestLifecycle::unknown;
}
// The first entry wins if a build identifier occurs twice. An empty result can also come from an
// entry whose tag is empty.
std::string ClientManifest::GetCatalogContentTag(const std::string& buildIdentifier) const {
    for (const CatalogVersion& catalog : CatalogVersions)
        if (catalog.BuildIdentifier == buildIdentifier)
            return catalog.ContentTag;
    return "";
}

static void Describe(Engine::TypeBuilder<CatalogVersion>& type) {
    type.Field("buildIdentifier", &CatalogVersion::BuildIdentifier).Field("contentTag", &CatalogVersion::ContentTag);
}
static const Engine::Described<CatalogVersion> catalogVersion;

// "addressables" fills CatalogVersions, so a search for the JSON name doesn't lead to the member's
// uses.
static void Describe(Engine::TypeBuilder<ClientManifest>& type) {
    type.Field("game", &ClientManifest::Game)
        .Field("secret", &ClientManifest::Secret)
        .Field("version", &ClientManifest::Version)
        .Field("platform", &ClientManifest::Platform)
        .Field("lifecycle", &ClientManifest::Lifecycle, EnumAsStringAttribute())
        .Field("gamedata", &ClientManifest::Gamedata)
        .Field("addressables", &ClientManifest::CatalogVersions)
        .Field("services", &ClientManifest::Services)
        .Field("metadata", &ClientManifest::Metadata);
}
static const Engine::Described<ClientManifest> clientManifest;

static void Describe(Engine::TypeBuilder<GamedataManifestObject>& type) {
    type.Field("filename", &GamedataManifestObject::Filename).Field("key", &GamedataManifestObject::Key);
}
static const Engine::Described<GamedataManifestObject> gamedataManifestObject;

// "variant" fills VariantOfSet, because Variant is the method that falls back to the experiment
// when this field is empty.
static void Describe(Engine::TypeBuilder<GamedataManifest>& type) {
    type.Field("game", &GamedataManifest::Game)
        .Field("spec", &GamedataManifest::Spec)
        .Field("version", &GamedataManifest::Version)
        .Field("variant", &GamedataManifest::VariantOfSet)
        .Field("experiment", &GamedataManifest::Experiment)
        .Field("objects", &GamedataManifest::Objects);
}
static const Engine::Described<GamedataManifest> gamedataManifest;

static void Describe(Engine::TypeBuilder<ClientExperiment>& type) {
    type.Field("experiment", &ClientExperiment::Experiment).Field("variant", &ClientExperiment::Variant);
}
static const Engine::Described<ClientExperiment> clientExperiment;

static void Describe(Engine::TypeBuilder<PinnedGamedata>& type) {
    type.Field("version", &PinnedGamedata::Version)
        .Field("key", &PinnedGamedata::Key)
        .Field("experiment", &PinnedGamedata::Experiment);
}
static const Engine::Described<PinnedGamedata> pinnedGamedata;

static void Describe(Engine::TypeBuilder<GamedataReference>& type) {
    type.Field("reference", &GamedataReference::Reference)
        .Field("version", &GamedataReference::Version)
        .Field("branch", &GamedataReference::Branch)
        .Field("lastModified", &GamedataReference::LastModified);
}
static const Engine::Described<GamedataReference> gamedataReference;

static void Describe(Engine::TypeBuilder<GamedataReferenceIndex>& type) {
    type.Field<&GamedataReferenceIndex::References>();
}
static const Engine::Described<GamedataReferenceIndex> gamedataReferenceIndex;

}  // namespace QARVO::Tolvar
