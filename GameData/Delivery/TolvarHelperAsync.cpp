/*
 * Loads the game data in steps that depend on each other: the client manifest decides whether a
 * newer set is fetched, a fetched set is staged and checked before it is applied, and only then is
 * the set in use read into a JSON tree and mapped to typed data. The start does this on a
 * background thread, which hands its result over through `_firstData` and `_dataReady`; a refresh
 * loads and maps on the worker pool instead. `Initialize` has to come first, for it creates the
 * service that the rest works with. A chosen set that fails is dropped, and loading is tried once
 * more without it.
 */
#include "GameData/Delivery/TolvarHelperAsync.h"

#include "App/AppCore.h"
#include "Backend/Requests/AppServices.h"
#include "Backend/Requests/HttpRequester.h"
#include "Components/Json/JsonApi.h"
#include "Engine/Application.h"
#include "Engine/PerWorld.h"
#include "Engine/Workers.h"
#include "Engine/World.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Versions/GameVersion.h"
#include "GameData/Delivery/DefaultTolvarService.h"
#include "GameData/GameDataCheck.h"
#include "GameData/GameDataManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Core::Logging::LogLevel;

// The name under which the manifest's services list the back end's address; `MetaServiceUrl` looks
// it up.
static const std::string BackEndService = "dunrail-prod";

// What workers do needs nothing of the helper: a game that is closed meanwhile takes it along.

/// The exception that is being handled.
static void Report(const Core::Logging::Log& log, const char* message) {
    // Works only inside a catch block: elsewhere `std::current_exception()` is null and there is
    // nothing to report.
    log.Error(Engine::ToString(std::current_exception()));
    FirebaseCrashlyticsWrapper::LogException(DunrailException(message, std::current_exception()));
}

/// A set that can't be found or read would be chosen again at every start. Without what led to it, the one
/// that came with the game is in use.
static void ForgetChoices(Tolvar::DefaultTolvarService& service) {
    service.ClearExperiment();
    service.ClearOverride();
    service.ClearPin();
}

// Tries at most twice. Only a set that was not found leads to the second try, after the choices
// are forgotten; any other standard exception is reported and passed on, so that the caller
// decides. What the second try throws goes straight to the caller.
static Tolvar::GamedataObjects Load(Tolvar::DefaultTolvarService& service, const Core::Logging::Log& log,
                                    const Engine::CancellationToken& cancellation) {
    try {
        return service.LoadGamedata(cancellation).Objects;
    } catch (const Tolvar::NotfoundException&) {
        Report(log, "[TolvarHelperAsync::LoadGameData] - Not Found Exception");
    } catch (const std::exception&) {
        Report(log, "[TolvarHelperAsync::LoadGameData] - Default Exception");
        // A bare throw keeps the exception's own type, by which callers tell failures apart.
        throw;
    }
    ForgetChoices(service);
    return service.LoadGamedata(cancellation).Objects;
}

// Each world gets a helper of its own, made at the first call.
TolvarHelperAsync& TolvarHelperAsync::Instance() {
    static Engine::PerWorld<std::unique_ptr<TolvarHelperAsync>> instance;
    if (!*instance)
        *instance = std::make_unique<TolvarHelperAsync>();
    return **instance;
}

void TolvarHelperAsync::Initialize(std::shared_ptr<Engine::HttpClient> httpClient) {
    _logger = Core::Logging::Log(Core::Logging::LogChannels::Engine("tolvar", LogLevel::Error | LogLevel::Warning));
    // Quitting has to end the background thread as the destructor does, for that thread works on
    // this object's members.
    _onQuit = Engine::Application::OnQuit().Subscribe({this, &TolvarHelperAsync::StopLoading});
    _service = Tolvar::DefaultTolvarBuilder::FromLoadSettings(
        _logger, std::make_shared<HTTP::HttpRequester>(_logger, std::move(httpClient)));
}

Engine::Task<void> TolvarHelperAsync::SetupClientManifest(std::string experiment, std::string variant) {
    // A new source, as a cancelled one would stop the new work at once. The loads that follow take
    // their tokens from it, so one `Cancel` in `StopLoading` reaches them.
    _refreshCancellationToken = Engine::CancellationSource();
    const Tolvar::ClientExperiment target{std::move(experiment), std::move(variant)};
    // A replay works on the main thread, where no answer would ever come: what is on the device has to do.
    const bool isOnline = AppCore::IsNetworkAvailable() && !Engine::WorksAtOnce();
    Manifest = co_await Engine::RunOnPool([this, target, isOnline] { return FetchManifest(target, isOnline); });
    // `MetaServiceUrl` reads `Manifest`, so this has to follow the assignment. A manifest that
    // doesn't list the back end gives an empty address here.
    Meta::AppServices::Instance().SetupEndpoint(MetaServiceUrl());
    FirebaseCrashlyticsWrapper::SetGameDataVersion(Manifest->Gamedata);
}

std::shared_ptr<const Tolvar::ClientManifest> TolvarHelperAsync::FetchManifest(
    const Tolvar::ClientExperiment& experiment, bool isOnline) {
    // Runs on the pool. A failed answer from the service is not an error here, as the stored
    // manifest takes its place; only when that can't be loaded either does the exception reach
    // `SetupClientManifest`.
    const Engine::CancellationToken cancellation = _refreshCancellationToken.Token();
    if (isOnline) {
        try {
            _service->SetExperiment(experiment);
            auto [manifest, isOther] = _service->UpdateManifest(cancellation);
            // Set only after the service has answered. Offline or after a failure it keeps its
            // value, at first false, and then `LoadBackground` doesn't fetch.
            _isUpdateNeeded = isOther;
            return std::make_shared<Tolvar::ClientManifest>(std::move(manifest));
        } catch (const std::exception&) {  // the device has one, too
        }
    }
    return std::make_shared<Tolvar::ClientManifest>(_service->LoadManifest(cancellation));
}

// Where work is done at once, the data is ready or has failed by the time this returns. Otherwise
// the thread uses `this`, and `StopLoading` has to join it before the helper goes.
void TolvarHelperAsync::StartBackgroundLoading() {
    if (Engine::WorksAtOnce())
        return LoadBackground();
    _background = std::thread([this] { LoadBackground(); });
}
// Cancels before it joins, or it would wait for the whole download. It may run twice, at quitting
// and in the destructor: after a join the thread is no longer joinable. That join is also needed
// because destroying a joinable `std::thread` ends the program.
void TolvarHelperAsync::StopLoading() {
    _refreshCancellationToken.Cancel();
    if (_background.joinable())
        _background.join();
}

void TolvarHelperAsync::LoadBackground() {
    // Nothing may leave this function as an exception, for on a thread of its own that would end
    // the program. It goes into `_dataReady` instead, and whoever waits gets it.
    try {
        if (_isUpdateNeeded)
            FetchUpdate();
        // `_firstData` is written before `Settle`, as others may read it from then on.
        _firstData = LoadFirstData();
        _dataReady.Settle();
    } catch (...) {
        _dataReady.Fail(std::current_exception());
    }
}

/// Whatever goes wrong here, the set in use is still there.
void TolvarHelperAsync::FetchUpdate() {
    // Cancelling and running out of time are to be expected, so they are only logged as warnings;
    // their handlers must stand before the general one, which sends a crash report.
    try {
        const Engine::CancellationToken cancellation = _refreshCancellationToken.Token();
        _service->StageGamedataUpdate(cancellation);
        if (IsStagedSetSound(cancellation))
            _service->ApplyGamedataUpdate(cancellation);
    } catch (const Engine::CancelledException& error) {
        _logger.Warning(error.ToString());
    } catch (const HTTP::TimeoutException& error) {
        _logger.Warning(error.ToString());
    } catch (const std::exception&) {
        Report(_logger, "[TolvarHelperAsync::LoadBackground] - Default Exception");
    }
}

/// The game trusts its data to be whole: a hole would end a run, or the game.
bool TolvarHelperAsync::IsStagedSetSound(const Engine::CancellationToken& cancellation) const {
    // Text that is no JSON makes `Read` throw, which `FetchUpdate` catches, so such a set is not
    // applied either.
    const auto mistakes = Meta::CheckGameData(Read(_service->LoadStagedGamedata(cancellation)));
    // Lesser mistakes, such as a field that nobody reads, are logged but don't hold the set back.
    const bool isSound = std::ranges::none_of(mistakes, &Meta::GameDataMistake::breaksTheGame);
    if (!isSound)
        _logger.Error("The published game data has mistakes, so the game keeps what it has:");
    for (const auto& [what, breaksTheGame] : mistakes)
        breaksTheGame ? _logger.Error(what) : _logger.Warning(what);
    return isSound;
}

// `Load` deals with a set that isn't found, this with one that is found but can't be mapped. If
// the second round fails too, the exception goes on to `LoadBackground`, which fails `_dataReady`.
TolvarHelperAsync::GameData TolvarHelperAsync::LoadFirstData() {
    const Engine::CancellationToken cancellation = _refreshCancellationToken.Token();
    const Tolvar::GamedataObjects dataset = Load(*_service, _logger, cancellation);
    try {
        return Map(dataset);
    } catch (const std::exception&) {
        Report(_logger, "[TolvarHelperAsync::LoadGameData] - Default Exception");
    }
    ForgetChoices(*_service);
    return Map(Load(*_service, _logger, cancellation));
}

std::shared_ptr<Engine::JsonDict> TolvarHelperAsync::Read(const Tolvar::GamedataObjects& dataset) {
    const auto objects = std::make_shared<Engine::JsonDict>();
    for (const Tolvar::GamedataObject& object : dataset) {
        std::string_view text = object.Bytes;
        // The mark is three bytes that belong to no JSON value: a text of EF BB BF followed by {}
        // is parsed as {}.
        if (static constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF"; text.starts_with(ByteOrderMark))
            text.remove_prefix(ByteOrderMark.size());
        Engine::Value tree = Components::Json::JsonApi::DeserializeDom(text);
        if (tree.IsNone())  // else the game would take the whole object for missing
            throw Tolvar::ParsingException("The game-data object \"" + object.Identifier.Name + "\" is no JSON.");
        objects->Set(object.Identifier.Name, std::move(tree));
    }
    return objects;
}
TolvarHelperAsync::GameData TolvarHelperAsync::Map(const Tolvar::GamedataObjects& dataset) {
    return Components::Json::JsonApi::ReflectionDeserializeDom<Meta::Data::DunrailGameData>(Read(dataset));
}

// Asking too early is an error and doesn't wait. If the load failed, the wait throws its
// exception. The data is moved out, so only the first call gets it.
Engine::Task<TolvarHelperAsync::GameData> TolvarHelperAsync::FirstTimeDeserializeGameData() {
    if (!_dataReady.IsSettled())
        throw Engine::InvalidOperationException("The game data has not been loaded yet.");
    co_await _dataReady.Wait();
    co_return std::move(_firstData);
}
Engine::Task<Tolvar::GamedataObjects> TolvarHelperAsync::LoadGameData() {
    if (!_service)
        throw Engine::InvalidOperationException("The game data has not been set up yet.");
    // Takes copies and not `this`, so the work can go on without the helper; the shared pointer
    // keeps the service alive meanwhile.
    return Engine::RunOnPool([service = _service, log = _logger, token = _refreshCancellationToken.Token()] {
        return Load(*service, log, token);
    });
}
Engine::Task<TolvarHelperAsync::GameData> TolvarHelperAsync::DeserializeGameData(Tolvar::GamedataObjects dataset) {
    return Engine::RunOnPool([dataset = std::move(dataset)] { return Map(dataset); });
}

// The hash is that of the set the service loaded last, so data should be applied before another
// set is loaded. The last argument tells whether the manifest names a back end.
void TolvarHelperAsync::ApplyGameData(GameData gameData) const {
    Meta::GameDataManager::Instance().SetDataObject(std::move(gameData), GetGameDataHash(), !MetaServiceUrl().empty());
}

Tolvar::ClientExperiment TolvarHelperAsync::Experiment() const { return _service->ExperimentLoaded(); }
std::string TolvarHelperAsync::GetGameDataHash() const { return _service->GamedataLoaded().Key; }
Meta::GamedataReferenceIdentifier TolvarHelperAsync::GetGamedataReferenceIdentifier() const {
    // A world without a version gives an empty version text, not a failure.
    const auto version = Engine::World::Current().FindData<Common::GameVersion>("Version");
    return {GetGameDataHash(), version ? version->GetCleanVersion() : ""};
}
std::string TolvarHelperAsync::MetaServiceUrl() const {
    const std::string* const address = Manifest ? Manifest->Services.Find(BackEndService) : nullptr;
    return address ? *address : "";
}

}  // namespace QARVO::Dunrail
