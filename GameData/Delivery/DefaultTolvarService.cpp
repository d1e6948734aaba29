/*
 * Chooses the set of game data to run on and leads a newer one from the manifest to the pin.
 * Loading or updating the manifest sets _gamedataLatest, staging pulls that set and records it in
 * _gamedataStaged, and applying writes the pin, which a later LoadGamedata reads. Override, pin
 * and experiment lie in the configuration and so survive a restart, while the latest, staged and
 * loaded identifiers live only in memory. The mutex is held for short copies of these fields, not
 * during downloads or file work.
 */
#include "GameData/Delivery/DefaultTolvarService.h"

#include "GameData/Delivery/Errors.h"

namespace QARVO::Tolvar {

// Keys of what the device remembers.
static const std::string ExperimentKey = "experiment";
static const std::string PinnedKey = "pinned";
static const std::string OverrideKey = "override";

// The variant is dropped from the client because each manifest request adds that of the current
// target. The target is read back through _configuration, which works because the header declares
// that member first.
DefaultTolvarService::DefaultTolvarService(Core::Logging::Log logger, const ClientIdentifier& client,
                                           std::unique_ptr<DefaultClientManifestManager> manifestManager,
                                           std::unique_ptr<DefaultGamedataManager> gamedataManager,
                                           std::unique_ptr<Configuration> configuration)
    : _logger(std::move(logger)),
      _client(client.WithoutVariant()),
      _manifestManager(std::move(manifestManager)),
      _gamedataManager(std::move(gamedataManager)),
      _configuration(std::move(configuration)),
      _experimentTarget(_configuration->Read<ClientExperiment>(ExperimentKey).value_or(ClientExperiment())) {}

ClientExperiment DefaultTolvarService::ExperimentLoaded() const {
    const std::scoped_lock lock(_mutex);
    return _experimentLoaded;
}
GamedataIdentifier DefaultTolvarService::GamedataLoaded() const {
    const std::scoped_lock lock(_mutex);
    return _gamedataLoaded;
}

// The first choice that holds a key wins. A pin counts only for the game version that wrote it:
// one written by 1.2 is passed over by 1.3, which falls back to the shipped set. Only a pin brings
// an experiment along; the other two choices leave it at its default.
DefaultTolvarService::Choice DefaultTolvarService::ChooseCurrent() const {
    const auto forced = _configuration->Read<GamedataReference>(OverrideKey);
    if (forced && !forced->Reference.empty())
        return {forced->Reference, {}, GamedataOrigin::Override};
    const auto pinned = _configuration->Read<PinnedGamedata>(PinnedKey);
    if (pinned && pinned->Version == _client.Version && !pinned->Key.empty())
        return {pinned->Key, pinned->Experiment, GamedataOrigin::Pinned};
    return {_gamedataManager->ReadManifestKey(), {}, GamedataOrigin::Static};
}
GamedataIdentifier DefaultTolvarService::CurrentSet() const {
    try {
        return {_client.Game, ChooseCurrent().key};
    } catch (const std::exception&) {
        // UpdateManifest then still gets an answer: an empty identifier differs from whichever set
        // the manifest names, so that set counts as new.
        return {};
    }
}

DefaultTolvarService::LoadedGamedata DefaultTolvarService::LoadGamedata(
    const Token& cancellation, const std::optional<std::vector<std::string>>& objectNames) {
    const Choice current = ChooseCurrent();
    const GamedataIdentifier identifier{_client.Game, current.key};
    // A pinned set was pulled when it was staged and a static one came with the game, so only an
    // override has to be fetched first.
    if (current.origin == GamedataOrigin::Override)
        PullOverride(identifier, cancellation);
    auto [set, objects] = _gamedataManager->Load(identifier, objectNames, cancellation);

    // Taken after the load, so a load that fails leaves the fields on the set that was loaded
    // before.
    const std::scoped_lock lock(_mutex);
    _gamedataLoaded = set.Identifier;
    _experimentLoaded = current.experiment;
    // Only fills a gap: a set that a manifest has already named must not be replaced by the one in
    // use.
    if (_gamedataLatest.IsEmpty())
        _gamedataLatest = set.Identifier;
    return {current.experiment, current.origin, std::move(set), std::move(objects)};
}

/// It may not be on the device yet. When it can't be fetched either, no start would ever get data.
void DefaultTolvarService::PullOverride(const GamedataIdentifier& set, const Token& cancellation) {
    try {
        _gamedataManager->Pull(set, cancellation);
    } catch (const Engine::CancelledException&) {  // the game ends: that says nothing about the set
        throw;
    } catch (const std::exception&) {
        throw NotfoundException("The override is not available: " + set.ToString(), std::current_exception());
    }
}

ClientManifest DefaultTolvarService::LoadManifest(const Token& cancellation) {
    ClientManifest manifest = _manifestManager->Load(_client.WithVariant(_experimentTarget.Variant), cancellation);
    const std::scoped_lock lock(_mutex);
    // A manifest from the device that names no set leaves the latest one as it is, whereas
    // UpdateManifest empties it.
    if (!manifest.Gamedata.empty())
        _gamedataLatest = {_client.Game, manifest.Gamedata};
    return manifest;
}

std::pair<ClientManifest, bool> DefaultTolvarService::UpdateManifest(const Token& cancellation) {
    ClientManifest manifest = _manifestManager->Pull(_client.WithVariant(_experimentTarget.Variant), cancellation);
    // Found before the lock is taken, because it may read files and the getters would have to
    // wait. With a set "a" in use, a manifest that names "b" gives true and one that names "a"
    // gives false.
    const GamedataIdentifier current = CurrentSet();
    const std::scoped_lock lock(_mutex);
    _gamedataLatest =
        manifest.Gamedata.empty() ? GamedataIdentifier() : GamedataIdentifier{_client.Game, manifest.Gamedata};
    return {std::move(manifest), _gamedataLatest != current};
}

GamedataSet DefaultTolvarService::StageGamedataUpdate(const Token& cancellation) {
    GamedataIdentifier latest;
    ClientExperiment target;
    {
        // Set and target are copied together and the lock is released before the pull, so that the
        // getters don't wait for a download. SetExperiment may change the target meanwhile; what
        // is staged keeps the one copied here.
        const std::scoped_lock lock(_mutex);
        latest = _gamedataLatest;
        target = _experimentTarget;
        if (latest.IsEmpty())
            throw TolvarException("No pending gamedata update");
        if (latest == _gamedataStaged)
            throw TolvarException("Update is already staged");
    }
    GamedataSet set = _gamedataManager->Pull(latest, cancellation);

    const std::scoped_lock lock(_mutex);
    _gamedataStaged = set.Identifier;
    _experimentStaged = target;
    // The staged experiment has to tell what the data really is. With a target variant "b" and a
    // manifest whose variant is "default", it is staged, and later pinned, as "default".
    if (target.Variant != set.Manifest.Variant())  // the service had nothing for this variant
        _experimentStaged.Variant = "default";
    return set;
}

GamedataObjects DefaultTolvarService::LoadStagedGamedata(const Token& cancellation) {
    GamedataIdentifier staged;
    {
        const std::scoped_lock lock(_mutex);
        staged = _gamedataStaged;
    }
    // The empty braces stand for no list of names, hence all objects. The fields of the loaded set
    // stay untouched, as this is only a preview.
    return _gamedataManager->Load(staged, {}, cancellation).second;
}

void DefaultTolvarService::ApplyGamedataUpdate(const Token& cancellation) {
    GamedataIdentifier staged;
    ClientExperiment experiment;
    {
        const std::scoped_lock lock(_mutex);
        staged = _gamedataStaged;
        experiment = _experimentStaged;
    }
    if (staged.IsEmpty())
        throw TolvarException("No staged gamedata update");

    // Pinned before anything is deleted: else the old pin would name a set that is gone.
    _configuration->Write(PinnedKey, PinnedGamedata{_client.Version, staged.Key, experiment});
    // A failed pruning is only logged: the pin already names the new set, and what stays behind
    // merely takes up space.
    try {
        _gamedataManager->Prune(staged, cancellation);
    } catch (const std::exception& error) {
        _logger.Warning("failed pruning gamedata while apply update for: " + staged.ToString());
        _logger.Exception(error);
    }
    // Emptied last. When the pin can't be written, the exception leaves before this point and the
    // set stays staged for another try.
    const std::scoped_lock lock(_mutex);
    _experimentStaged = {};
    _gamedataStaged = {};
}

void DefaultTolvarService::SetExperiment(const ClientExperiment& experiment) {
    {
        const std::scoped_lock lock(_mutex);
        // Set before the file is written, so the next manifest request uses the new variant even
        // if writing fails. The data in use doesn't change through this; only a later update
        // brings that of the variant.
        _experimentTarget = experiment;
    }
    _configuration->Write(ExperimentKey, experiment);
}
void DefaultTolvarService::ClearExperiment() {
    {
        const std::scoped_lock lock(_mutex);
        _experimentTarget = {};
    }
    _configuration->Clear(ExperimentKey);
}
// Like ClearPin, this leaves the loaded data alone. The next LoadGamedata chooses anew.
void DefaultTolvarService::ClearOverride() { _configuration->Clear(OverrideKey); }
void DefaultTolvarService::ClearPin() { _configuration->Clear(PinnedKey); }

}  // namespace QARVO::Tolvar
