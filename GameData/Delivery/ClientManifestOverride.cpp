/*
 * Converts, combines and saves the texts with which a developer overrides a client manifest. An
 * edited override is copied into the form that is kept, held in memory and written as JSON below
 * the persistent folder. The Apply functions settle which of two values holds, and for single
 * fields an empty text means that the manifest's own value stays.
 */
#include "GameData/Delivery/ClientManifestOverride.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Log.h"
#include "Engine/Text.h"
#include "Foundation/Logging/LogChannels.h"

namespace QARVO::Tolvar {

using Core::Logging::LogLevel;

// Stricter than the kept form: an edit with only Version filled in is not enabled here, but is
// once it has been converted.
bool MutableClientManifestOverride::IsEnabled() const {
    return !Game.empty() && !Secret.empty() && !Version.empty() && !Platform.empty() && !Lifecycle.empty() &&
           !GameData.empty() && !AssetBundle.empty();
}

// Experiment has no counterpart in the edited form and stays empty, so a trip through ToMutable
// and back loses it.
ClientManifestOverride::ClientManifestOverride(const MutableClientManifestOverride& edited)
    : Game(edited.Game),
      Secret(edited.Secret),
      Version(edited.Version),
      Platform(edited.Platform),
      Lifecycle(edited.Lifecycle),
      GameData(edited.GameData),
      AssetBundle(edited.AssetBundle) {}
MutableClientManifestOverride ClientManifestOverride::ToMutable() const {
    // Filled by position, so the order must follow the declaration. All seven are strings, and a
    // swapped pair would still compile.
    return {Game, Secret, Version, Platform, Lifecycle, GameData, AssetBundle};
}
bool ClientManifestOverride::IsEnabled() const {
    return !(Game + Secret + Version + Platform + Lifecycle + GameData + Experiment + AssetBundle).empty();
}

std::string ClientManifestOverride::Apply(const std::string& overrider, const std::string& own) {
    return overrider.empty() ? own : overrider;
}
ManifestLifecycle ClientManifestOverride::Apply(const std::string& overrider, ManifestLifecycle own) {
    // An empty or unknown name matches no entry and leaves the manifest's own lifecycle.
    for (const auto& lifecycle : Engine::EnumInfoOf<ManifestLifecycle>().entries)
        if (Engine::AreEqualInAnyCase(lifecycle.name, overrider))
            return static_cast<ManifestLifecycle>(lifecycle.value);
    return own;
}
ClientManifestOverride::Texts ClientManifestOverride::Apply(const std::optional<Texts>& overrider,
                                                            const std::optional<Texts>& own) {
    // Own entries come first and the overrider wins on equal keys: {a:1, b:2} with {b:3, c:4}
    // gives {a:1, b:3, c:4}. An empty value replaces too, unlike in the single texts.
    Texts joined = own.value_or(Texts());
    if (overrider)
        for (const auto& [key, value] : *overrider)
            joined.Set(key, value);
    return joined;
}

std::string ClientManifestOverrideHandler::StreamingAssetsFullPath() {
    return Engine::Folders::ApplicationData() + "/" + StreamingAssetsRelativePath();
}
void ClientManifestOverrideHandler::SaveOverride(const MutableClientManifestOverride& edited) {
    // Set before the file is written, so the override holds in this process even when saving
    // fails, which is only logged.
    _saved = Tolvar::ClientManifestOverride(edited);
    try {
        const Core::Logging::Log log(
            Core::Logging::LogChannels::Engine("storage", LogLevel::Error | LogLevel::Warning | LogLevel::Info));
        const Core::Storage::FileStorage storage(Engine::Folders::Persistent() + "/" + StorageFolder, log);
        Engine::MemoryStream text(Components::Json::JsonApi::Serialize(*_saved).value());
        storage.WriteTransactional(StorageKey, text);
    } catch (const std::exception& error) {
        Engine::LogException(error);
    }
}

static void Describe(Engine::TypeBuilder<ClientManifestOverride>& type) {
    type.Field("game", &ClientManifestOverride::Game)
        .Field("secret", &ClientManifestOverride::Secret)
        .Field("version", &ClientManifestOverride::Version)
        .Field("platform", &ClientManifestOverride::Platform)
        .Field("lifecycle", &ClientManifestOverride::Lifecycle)
        .Field("gameData", &ClientManifestOverride::GameData)
        .Field("experiment", &ClientManifestOverride::Experiment)
        .Field("assetBundle", &ClientManifestOverride::AssetBundle);
}
static const Engine::Described<ClientManifestOverride> clientManifestOverride;

}  // namespace QARVO::Tolvar
