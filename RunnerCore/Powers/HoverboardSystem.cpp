/*
 * Loads boards for a run and turns each into a power. For the selected board, LoadRunBoard starts
 * a loader that calls back to build the Hoverboard, add its power and release whoever waits.
 * Borrowed boards come from a ring of loaders started ahead of time; a request takes one and
 * refills its slot at once. Both ways meet in AddHoverboardPower, which rewrites the effects and
 * groups of a shared PowerConfig before adding it, so that config describes the board set up last.
 */
#include "RunnerCore/Powers/HoverboardSystem.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Engine/Ui/Sprite.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/BoardsManager.h"
#include "Presentation/Board/HoverboardLoader.h"
#include "Presentation/Board/RunBoardController.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Powers/Power.h"
#include "RunnerCore/Powers/PowerSystem.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void HoverboardSystem::Initialize() {
    _selectedHoverboard = nullptr;
    Meta::BoardsManager& boards = AppManagers::Boards();
    boards.OnSelectedBoardChanged.Add({this, &HoverboardSystem::LoadRunBoard});
    boards.OnBoardUpgradeStateChanged.Add({this, &HoverboardSystem::HandleUpgradesChanged});
}
void HoverboardSystem::HandleUpgradesChanged(const std::shared_ptr<Meta::AvailableBoard>& board) {
    // Only the selected board matters to the run, and before its first load there is nothing to
    // refresh.
    if (board && board->ID() == AppManagers::Boards().SelectedBoard() && _runBoardLoader && !_isRunBoardLoading)
        LoadRunBoard();
}

// The selected board

void HoverboardSystem::LoadSelectedRunBoard(std::function<void()> callback) {
    // Stored before loading starts, so that a load which finishes at once still finds it.
    _onRunBoardLoaded = std::move(callback);
    LoadRunBoard();
}
/// Another board chosen meanwhile takes over the callback of the first load.
void HoverboardSystem::LoadRunBoard() {
    const auto* profile = Meta::ProfileManager::Current();
    // Without a profile the default set is loaded, with no upgrades.
    const std::string id = profile ? profile->Boards.SelectedBoard : _defaultSet;
    if (_runBoardLoader)
        _runBoardLoader->Release();
    _isRunBoardLoading = true;
    // The loader is kept in the member before Load is called, because HandleRunBoardLoaded reads
    // it from there. The second callback builds no board and only finishes, so a waiting caller is
    // released on that path too.
    _runBoardLoader = std::make_shared<HoverboardLoader>(
        id, BoardPurpose::Run, profile ? profile->Boards.GetSelectedBoardActiveUpgrades() : std::vector<std::string>(),
        [this] { HandleRunBoardLoaded(); }, [this] { FinishRunBoard(); });
    _runBoardLoader->Load();
}
void HoverboardSystem::HandleRunBoardLoaded() {
    const Meta::BoardsManager& boards = AppManagers::Boards();
    // Must be set before the power is added: ConfigureBoardPower takes the groups from this
    // member, not from the board passed along.
    _selectedHoverboard = MakeHoverboard(*_runBoardLoader, boards.GetSelectedBoard().get());
    AddHoverboardPower(*_selectedHoverboard, _defaultHoverboardPower, _defaultHoverboardPowerEffect);
    FinishRunBoard();
}
void HoverboardSystem::FinishRunBoard() {
    _isRunBoardLoading = false;
    // The callback is taken out before it runs. It may start another load with its own callback
    // without losing that one, and a later reload won't call it again.
    if (const auto loaded = std::exchange(_onRunBoardLoaded, {}))
        loaded();
}

HoverboardSystem::Board HoverboardSystem::MakeHoverboard(const HoverboardLoader& loader,
                                                         const Meta::AvailableBoard* board) const {
    auto made = std::make_shared<Hoverboard>();
    // Without a controller, or with one of another type, the cast gives null and the board goes
    // without animation data.
    if (const auto* controller = dynamic_cast<const RunBoardController*>(loader.GetBoardController().Get()))
        made->AnimationData =
            controller->GetRunAnimationData(loader.BoardUpgradeConfigs().value_or(BoardController::Configs()));
    // A default set without a board has no powers and rides with the base effect alone.
    if (board)
        made->Powers = board->GetSelectedPowers();
    return made;
}

void HoverboardSystem::AddHoverboardPower(const Hoverboard& board, const Engine::Ref<PowerConfig>& baseConfig,
                                          const Engine::Ref<PowerEffect>& powerEffect) {
    // The base effect comes first on every board, whatever powers follow.
    std::vector<Engine::Ref<PowerEffect>> effects{powerEffect};
    const auto addFirst = [&](const auto& mappings, auto fits) {
        // The first fitting entry counts. A power without one, or whose entry has no effect, adds
        // nothing: two powers with one match give two effects, base included.
        const auto found = std::ranges::find_if(mappings, fits);
        if (found != mappings.end() && found->PowerEffect)
            effects.push_back(found->PowerEffect);
    };
    for (const HoverboardPower& power : board.Powers) {
        // A custom id replaces the lookup by type altogether; if it is unknown, the effect of the
        // type is not used instead.
        if (power.CustomPowerEffectId.empty())
            addFirst(_powerEffects, [&](const auto& each) { return each.PowerType == power.PowerType; });
        else
            addFirst(_customPowerEffects, [&](const auto& each) { return each.Id == power.CustomPowerEffectId; });
    }
    // Replaces the list rather than adding to it, since the config is shared and would otherwise
    // keep the effects of the previous board.
    baseConfig->EffectTemplates = std::move(effects);
    ConfigureBoardPower(*baseConfig);
    _powerSystem->AddPower(baseConfig);
}
/// By the selected board, also for a borrowed one. The last power that has groups decides.
void HoverboardSystem::ConfigureBoardPower(PowerConfig& config) const {
    // Cleared first for the same reason: a board without groups must not inherit those of the last
    // one.
    config.PauseGroupName.clear();
    config.PausedByGroupName.clear();
    if (!_selectedHoverboard)
        return;
    for (const HoverboardPower& power : _selectedHoverboard->Powers) {
        const auto groups =
            std::ranges::find(_customPowerConfigs, power.PowerType, &CustomHoverboardPowerConfigMapping::PowerType);
        // A power without an entry leaves the groups of an earlier power standing.
        if (groups == _customPowerConfigs.end())
            continue;
        config.PauseGroupName = groups->PauseGroupName;
        config.PausedByGroupName = groups->PausedByGroupName;
    }
}

bool HoverboardSystem::HasActiveHoverboard() const { return _hoverboardDuration->Value() > 0.0f; }

// Borrowed boards

void HoverboardSystem::SetupRandomBoards() {
    for (std::size_t slot = 0; slot < NumberOfRandomBoardPreloads; ++slot)
        SetupRandomBoardLoader(slot, true);
}
void HoverboardSystem::SetupRandomBoardLoader(std::size_t slot, bool releasePrevious) {
    RandomBoard& random = _randomBoards[slot];
    random.Board = AppManagers::Boards().GetRandomOwnedBoard();
    // If no owned board is found, the slot loads the default set and its board stays null, which
    // later means no powers.
    const std::string id = random.Board ? random.Board->ID() : _defaultSet;
    if (releasePrevious && random.Loader)
        random.Loader->Release();
    const auto* profile = Meta::ProfileManager::Current();
    // Nobody waits for a preload, so the callbacks are empty; the request looks at the loader
    // itself to see whether the board has come.
    random.Loader = std::make_shared<HoverboardLoader>(
        id, BoardPurpose::Run, profile ? profile->Boards.GetBoardActiveUpgrades(id) : std::vector<std::string>(),
        HoverboardLoader::Callback(), HoverboardLoader::Callback());
    random.Loader->Load();
}
void HoverboardSystem::RequestRandomOwnedHoverboard() {
    // Without a preload the loading starts only now, so the board may well not be ready below.
    if (!_randomBoards[_nextRandomBoard].Loader)
        SetupRandomBoardLoader(_nextRandomBoard, false);
    // A copy, because the slot is refilled on the next line. That refill must not release the
    // previous loader: it is the one being taken, and the graphics may go on to show its board.
    const RandomBoard taken = _randomBoards[_nextRandomBoard];
    SetupRandomBoardLoader(_nextRandomBoard, false);
    // Goes round the slots: with three of them 0, 1, 2 and then 0 again.
    _nextRandomBoard = (_nextRandomBoard + 1) % NumberOfRandomBoardPreloads;

    const Board board = MakeHoverboard(*taken.Loader, taken.Board.get());
    // Rides in progress give way before the new power is added: the group of borrowed boards
    // expires, that of the runner's own is deactivated.
    _powerSystem->ExpireMutexGroup(_alternativeHoverboardPower->MutexGroupName);
    _powerSystem->DeactivateMutexGroup(_defaultHoverboardPower->MutexGroupName);
    AddHoverboardPower(*board, _alternativeHoverboardPower, _randomHoverboardPowerEffect);
    if (taken.Loader->GetBoardController())  // else it has not come in time, and he rides his own
        _mainCharacterSystem->MainCharacter()->Graphics()->ShowRandomHoverboard(board, taken.Loader);
}

// What screens ask

void HoverboardSystem::RefreshSelectedBoard(const std::function<void()>& /*onRefreshed*/) {
    Meta::BoardsManager& boards = AppManagers::Boards();
    if (boards.SelectedBoard().empty())
        Engine::LogError("No board is currently selected, this should never happen.");
    // A selection without a state can't be used, so the default set is chosen in its place.
    if (!boards.SelectedBoardState())
        boards.SelectBoard(_defaultSet);
}
void HoverboardSystem::TurnOnBoardUpgrade(const std::string& boardId, const std::string& upgradeId) {
    AppManagers::Boards().TurnOnUpgrade(boardId, upgradeId);
}
void HoverboardSystem::TurnOffBoardUpgrade(const std::string& boardId, const std::string& upgradeId) {
    AppManagers::Boards().TurnOffUpgrade(boardId, upgradeId);
}
const HoverboardPowerUIVisuals* HoverboardSystem::GetDefaultVisualsForPower(HoverboardPowerType powerType) const {
    // The result points into the list itself, so it holds only as long as the list is unchanged.
    // Callers have to expect null for a power without visuals.
    const auto found = std::ranges::find(_powerVisuals, powerType, &HoverboardPowerUIVisuals::PowerType);
    return found == _powerVisuals.end() ? nullptr : &*found;
}
std::string HoverboardSystem::IdToVariationConfig(const std::string& id, const std::string& variationId,
                                                  const std::string& visualMode) {
    // The order of the parts matters to whoever looks the key up: "a", "b" and "c" give "a_b_c".
    return id + "_" + variationId + "_" + visualMode;
}

void Describe(Engine::TypeBuilder<HoverboardPowerMapping>& type) {
    type.Field<&HoverboardPowerMapping::PowerType>().Field<&HoverboardPowerMapping::PowerEffect>();
}
static const Engine::Described<HoverboardPowerMapping> hoverboardPowerMapping;
void Describe(Engine::TypeBuilder<CustomHoverboardPowerMapping>& type) {
    type.Field<&CustomHoverboardPowerMapping::Id>().Field<&CustomHoverboardPowerMapping::PowerEffect>();
}
static const Engine::Described<CustomHoverboardPowerMapping> customHoverboardPowerMapping;
void Describe(Engine::TypeBuilder<CustomHoverboardPowerConfigMapping>& type) {
    using M = CustomHoverboardPowerConfigMapping;
    type.Field<&M::PowerType>().Field<&M::PauseGroupName>().Field<&M::PausedByGroupName>();
}
static const Engine::Described<CustomHoverboardPowerConfigMapping> customHoverboardPowerConfigMapping;
void Describe(Engine::TypeBuilder<HoverboardPowerUIVisuals>& type) {
    using V = HoverboardPowerUIVisuals;
    type.Field<&V::PowerType>().Field<&V::Icon>().Field<&V::BackgroundIconColor>().Field<&V::ForegroundIconColor>();
}
static const Engine::Described<HoverboardPowerUIVisuals> hoverboardPowerUIVisuals;

// Loaders, the selected board and the preload slots are left out, as they are made while the game
// runs.
void Describe(Engine::TypeBuilder<HoverboardSystem>& type) {
    using S = HoverboardSystem;
    type.Base<Common::DataAssetSystem>()
        .Field<&S::_defaultSet>()
        .Field<&S::_powerSystem>()
        .Field<&S::_defaultHoverboardPower>()
        .Field<&S::_alternativeHoverboardPower>()
        .Field<&S::_defaultHoverboardPowerEffect>()
        .Field<&S::_powerEffects>()
        .Field<&S::_customPowerEffects>()
        .Field<&S::_customPowerConfigs>()
        .Field<&S::_powerVisuals>()
        .Field<&S::_mainCharacterSystem>()
        .Field<&S::_randomHoverboardPowerEffect>()
        .Field<&S::_hoverboardDuration>();
}
static const Engine::Described<HoverboardSystem> hoverboardSystem;

}  // namespace QARVO::Dunrail
